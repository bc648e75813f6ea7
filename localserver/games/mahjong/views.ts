/** The records that tell of a hand. */
import { type Fan, hasFan, isEmptyMask } from '../../../src/mahjong/common/fanMask.ts';
import { fanCount } from '../../../src/mahjong/common/fanTable.ts';
import { GAME_PLAYER, MAH_COUNT, perChair } from '../../../src/mahjong/common/GameData.ts';
import * as M from '../../../src/mahjong/common/GameMessage.ts';
import { STAND_MAH_BLANK } from '../../../src/mahjong/MJDef.ts';
import type { Viewer } from '../../room/game.ts';
import type { Hand, Offer } from './hand.ts';
import { balances, type Ledger } from './ledger.ts';

/**
 * The row is the first index of the result and the column the second; callers here use them as
 * receiver and payer.
 */
const square = (cell: (row: number, column: number) => number) =>
  perChair((row) => perChair((column) => cell(row, column)));

/** The wall stands in stacks of two, and the tail gives the upper, even place first. */
export function wall({ wall, taken: { head, tail } }: Hand) {
  // With head 53 and 55 tiles left, nEnd is 106, the upper place of the last stack. One tile from
  // the tail leaves 54 and gives 107, the lower place; a second leaves 53 and gives 104, the next
  // stack. An empty wall ends just before its start.
  const nEnd = wall.length ? head + wall.length - 2 + 2 * (tail % 2) : head - 1;
  return new M.CMD_S_WallMah({ nStart: head % MAH_COUNT, nEnd, nWall: wall.length });
}

export function ownTiles({ seats }: Hand, { chair, isWatching, mayLook }: Viewer) {
  const { tiles, laidOpen, won } = seats[chair];
  // The slice is a copy, so filling it leaves the seat's own tiles alone. With 13 tiles and 4 laid
  // open it gives 9 backs, and the count of the hand stays true.
  const backs = tiles.slice(laidOpen.length).fill(STAND_MAH_BLANK);
  return new M.CMD_S_HandMah({
    nCount: tiles.length,
    bMah: isWatching && !mayLook && !won ? [...laidOpen, ...backs] : tiles,
  });
}

/**
 * No viewer is asked for here: the faces go out as they are, so the caller has to decide who may
 * get them.
 */
export function openTiles({ seats }: Hand, nChair: number) {
  const { tiles } = seats[nChair];
  return new M.CMD_S_MingMah2({ nChair, bMah: tiles, nCount: tiles.length });
}

export const allTiles = ({ seats }: Hand) =>
  new M.CMD_S_MingMah({ bMah: seats.map(({ tiles }) => tiles), nCount: seats.map(({ tiles }) => tiles.length) });

/**
 * nCount counts melds and not tiles, since each entry stands for a whole meld.
 */
export function melds({ seats }: Hand, nChair: number) {
  const { melds } = seats[nChair];
  return new M.CMD_S_ComboMah({ nChair, bMah: melds, nCount: melds.length });
}

export function discards({ seats }: Hand, nChair: number) {
  const { discards } = seats[nChair];
  return new M.CMD_S_PlayedMah({ nChair, bMah: discards, nCount: discards.length });
}

export function dance({ seats }: Hand, nChair: number) {
  const { laidOpen, waits } = seats[nChair];
  return new M.CMD_S_JiaoMah({
    nChair,
    bMah: laidOpen,
    nCount: laidOpen.length,
    bTingMah: waits,
    nTingCount: waits.length,
  });
}

export const declarations = ({ seats }: Hand) =>
  new M.CMD_S_TingState({ bState: seats.map(({ declared }) => declared) });
export const statuses = ({ seats }: Hand) =>
  new M.CMD_S_UserStatus({ dwUserStatus: seats.map(({ status }) => status) });
/**
 * This has to reach a guest before the winning tile does, as the series test reads the right to
 * see that tile from it.
 */
export const wins = ({ seats }: Hand) => new M.CMD_S_HuState({ bHu: seats.map(({ won }) => won) });

/**
 * Discards decide bCanPlay alone, so an offer to claim another's tile carries actions with a 0
 * there.
 */
export const power = ({ actions, kongs, discards, hints }: Offer) =>
  new M.CMD_S_ActionPower({
    bCanPlay: +(discards.length > 0),
    dwActionType: actions,
    bKong: kongs,
    nKong: kongs.length,
    bTing: hints.map(({ discard }) => discard),
    nTing: hints.length,
  });

/**
 * All lists run in step: entry i of each belongs to the i-th possible discard, and inside it tile,
 * fan and count share an index. The count is taken from the asking chair's view.
 */
export const hints = (hand: Hand, chair: number, { hints }: Offer) =>
  new M.CMD_S_JiaoInfo2({
    nJiao: hints.length,
    bMah: hints.map(({ discard }) => discard),
    nTingCount: hints.map(({ waits }) => waits.length),
    sJiaoInfo2: hints.map(({ waits }) => ({
      tingmah: waits.map(({ tile }) => tile),
      fan: waits.map(({ mask }) => fanCount(mask)),
      leftcnt: waits.map(({ tile }) => hand.unseen(chair, tile)),
    })),
  });

/**
 * A chair without a win has an empty mask and gets 0 here, without a call to fanCount.
 */
const fanCounts = (ledger: Ledger) =>
  perChair((chair) => ledger.maskOf(chair)).map((mask) => (isEmptyMask(mask) ? 0 : fanCount(mask)));

export const end = ({ banker }: Hand, ledger: Ledger) =>
  new M.CMD_S_GameEnd({ nWinLoseGold: ledger.gold, nBanker: banker, nFanNum: fanCounts(ledger) });

export function settlement(ledger: Ledger) {
  // A 1 at [receiver][payer] says that this debt carries the fan, and a 0 that there is none.
  const paidFor = (fan: Fan) =>
    square(
      (receiver, payer) =>
        +!!ledger.wins.find((debt) => debt.receiver === receiver && debt.payer === payer && hasFan(debt.mask, fan)),
    );
  return new M.CMD_S_GameEnd2({
    nWinLoseGold: ledger.gold,
    nHuaZhu: paidFor('HT_HU_CHAHUAZHU'),
    nDaJiao: paidFor('HT_HU_CHAJIAO'),
    dwHuType: perChair((chair) => ledger.maskOf(chair)),
  });
}

/** One chair's own account of the hand. */
export function account(ledger: Ledger, asker: number) {
  // The first win found speaks for all payers, and a chair that won nothing gets 0.
  const ownMultiple = ledger.wins.find(({ receiver }) => receiver === asker)?.multiple ?? 0;
  // In nHuFan the asker's own entry is positive and a debt to another chair negative. Subtracting
  // from 0 keeps an absent debt at 0, where a minus sign would make it -0. Kongs are left out
  // there and enter through nGangFan and nAllFan.
  return {
    nWinLose: ledger.gold[asker],
    nHuType: perChair((chair) => ledger.maskOf(chair, asker)),
    nGangFan: balances(ledger.kongs)[asker],
    nHuFan: perChair((chair) => (chair === asker ? ownMultiple : 0 - (ledger.between(chair, asker)?.multiple ?? 0))),
    nAllFan: balances([...ledger.kongs, ...ledger.wins])[asker],
    bTing: square((receiver, payer) => ledger.between(receiver, payer)?.payerFactor ?? 0),
  };
}

/** With the winners first. */
export function orderedAccount({ winners }: Hand, ledger: Ledger, asker: number) {
  // A Set keeps the first place of each value, so winners [2, 0] give [2, 0, 1, 3], and every
  // chair appears once.
  const bHuOrder = [...new Set([...winners, ...Array(GAME_PLAYER).keys()])];
  return new M.CMD_S_RespHuLog2({ ...account(ledger, asker), bHuOrder, nFanNum: fanCounts(ledger) });
}

/** A three-player hand as the records that one viewer is sent. */
import { INVALID_BYTE_CHAIR } from '../../../src/landlord3/logic/GameDefine106.ts';
import * as M from '../../../src/landlord3/logic/GameMessage106.ts';
import type { Viewer } from '../../room/game.ts';
import { countsOf, endOf, heldBy, trickOf, turnOf } from '../landlord/views.ts';
import type { Bid, Hand, Step } from './hand.ts';

/** A step goes by the number of the message that reports it. */
export const STEP_NUMBERS: Record<Step, number> = {
  look: M.SUB_S_KANPAI_MENZHUA,
  grab: M.SUB_S_ZHUALAND,
  double: M.SUB_S_DAO,
  redouble: M.SUB_S_LA,
  settled: M.SUB_S_LA,
  play: M.SUB_S_GAME_START,
  over: M.SUB_S_GAME_START,
};

/** To be obliged gives away a mighty hand, so only its holder is told. */
const isObliged = (hand: Hand, viewer: Viewer, step: Step) =>
  +(hand.step === step && hand.turn === viewer.chair && !viewer.isWatching && hand.obliged);

export const counts = (hand: Hand) => new M.CMD_S_HandCardCount({ bHandCardCount: countsOf(hand) });

/**
 * At most one of the two flags is 1, since the hand is at one step at a time. For everybody but
 * the obliged chair itself, watchers included, both are 0.
 */
export const obligations = (hand: Hand, viewer: Viewer) =>
  new M.CMD_S_ZhuaDaoStatus({
    bIsMustZhuaLand: isObliged(hand, viewer, 'grab'),
    bIsMustDao: isObliged(hand, viewer, 'double'),
  });

/** The report of a bid that the hand has just taken. */
export function bidReport(hand: Hand, viewer: Viewer, bid: Bid, chair: number, yes: boolean) {
  // The hand has already moved on, so the obligations concern the next question: the report of a
  // look tells its own chair whether it must now grab.
  const turn = { bActionUser: chair, bCurrentUser: hand.turn ?? INVALID_BYTE_CHAIR, ...obligations(hand, viewer) };
  const { bCardData, bCardCount } = heldBy(hand, viewer);
  // The cards go along only to the chair that said yes, such as the 20 of a new landlord. For the
  // others the record keeps its defaults, which show no faces.
  const taken = yes && viewer.chair === chair ? { bHandCardData: bCardData, bHandCardCount: bCardCount } : {};
  // Wrapped in functions so that just the record of the bid at hand is built.
  const reports = {
    look: () => new M.CMD_S_KanPai_MenZhua({ ...turn, ...taken, bAction: yes ? M.ACTION_GRAB_BLIND : M.ACTION_LOOK }),
    grab: () => new M.CMD_S_ZhuaLand({ ...turn, ...taken, bZhuaLand: +yes, noPlayerCatchLand: +hand.unclaimed }),
    double: () =>
      new M.CMD_S_Dao({ ...turn, bDao: +yes, bIsNextActionLa: +(hand.step === 'redouble'), bBankUser: hand.landlord }),
    redouble: () => new M.CMD_S_La({ ...turn, bLa: +yes }),
  };
  return reports[bid]();
}

const stateOf = (hand: Hand) => ({ ...turnOf(hand), bIsMenZhua: +hand.blind });

export const opening = (hand: Hand) => new M.CMD_S_GameStart({ ...stateOf(hand), bBackCard: hand.bottom });

/**
 * The multiples come in from outside because their cap belongs to the table, not to the hand.
 * `hasKanPaiMenZhua` goes by the viewer's chair, so it can differ between viewers while the
 * bidding runs.
 */
export const biddingScene = (hand: Hand, viewer: Viewer, dwGameMultiple: number[]) =>
  new M.CMD_S_StatusScore({
    ...stateOf(hand),
    ...heldBy(hand, viewer),
    wGameStatus: STEP_NUMBERS[hand.step],
    dwGameMultiple,
    hasKanPaiMenZhua: +hand.seen[viewer.chair],
    noPlayerCatchLand: +hand.unclaimed,
    hasDao: +hand.doubled.includes(true),
  });

/**
 * Has no step number, unlike the bidding scene; a finished hand shows by having no chair on turn.
 */
export const playingScene = (hand: Hand, viewer: Viewer, dwGameMultiple: number[]) =>
  new M.CMD_S_StatusPlay({
    ...stateOf(hand),
    wBombTime: hand.bombs,
    dwGameMultiple,
    ...trickOf(hand, viewer),
  });

export const result = (hand: Hand, lGameScore: number[]) => new M.CMD_S_GameEnd({ ...endOf(hand), lGameScore });

/** For the recording alone. */
export function openHand({ cards, bottom }: Hand, nChair: number) {
  // Holds a chair's faces and the bottom cards without asking who is looking, so it must not be
  // told to a viewer.
  return new M.CMD_S_MingPai({ nChair, bMah: cards[nChair], nCount: cards[nChair].length, nBackCard: bottom });
}

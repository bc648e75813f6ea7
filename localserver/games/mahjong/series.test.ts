/** Bare clients play whole series by chance, under every rule, and check what they are told. */

import { expect, test } from 'vitest';
import { SUB_GF_REQ_DISS_TABLE } from '../../../src/base/messages/frame/GlobalFrame.ts';
import { gbkText } from '../../../src/base/text/textCodings.ts';
import { hasFan } from '../../../src/mahjong/common/fanMask.ts';
import * as D from '../../../src/mahjong/common/GameData.ts';
import * as M from '../../../src/mahjong/common/GameMessage.ts';
import { act, gamePackets, seatGuests, spareTiles } from '../../../test/fixtures/mahjongGuests.ts';
import { forget, type Guest, read } from '../../../test/fixtures/roomGuests.ts';
import { seeded } from '../../chance.ts';
import { sum } from '../../sum.ts';
import { DISCARD } from './hand.ts';
import { copies, meldTiles } from './judge.ts';
import { STAGES } from './staged.ts';

/**
 * An even table of limits holds here: no account may show a multiple above 8, while singing and
 * dancing multiply on top of that.
 */
const CAP = 8;
const LENGTH = 2;
/**
 * The index is the style of a rule: 1 seats four, 2 seats three, and 3 seats two at chairs 0 and
 * 2. RULES has no style 0, so that row stays empty.
 */
const CHAIRS = [[], [0, 1, 2, 3], [0, 1, 2], [0, 2]];
/**
 * Three values of que, two of bkd, three of style and two of mj make 36 rules. The place of a rule
 * in this list is also its seed, so a value put in between changes the play of the rules behind
 * it.
 */
const RULES = [0, 1, 2].flatMap((que) =>
  [0, 1].flatMap((bkd) =>
    [1, 2, 3].flatMap((style) => [10, 11].map((mj) => ({ que, bkd, style, mj, fd: CAP, js: LENGTH, base: 5 }))),
  ),
);

const subsOf = (guest: Guest) => gamePackets(guest).map(({ sub }) => sub);
const row = ({ bMah, nCount }: { bMah: number[]; nCount: number }) => bMah.slice(0, nCount);
/**
 * A Map keeps the last value set for a key, so a later record of a chair replaces its earlier
 * ones. A chair without a record is absent from the result.
 */
const latest = <R extends { nChair: number }>(records: R[]) => [
  ...new Map(records.map((each) => [each.nChair, each])).values(),
];

/** Answers the standing offer, if any. What it tries may be refused. */
function answer(guest: Guest, whim: () => number) {
  const { bCanPlay, dwActionType, bKong, bTing, nTing } = guest.last(100, M.ASS_ACTION_POWER, M.CMD_S_ActionPower);
  const pick = (choices: number[]) => choices[Math.floor(whim() * choices.length)];
  // The order is the preference: a win is tried before the kongs, and those before a pung. A bit
  // that is not offered uses up no chance.
  const wanted = [D.AT_HU, D.AT_MKONG, D.AT_AKONG, D.AT_BKONG, D.AT_PENG].find(
    (bit) => dwActionType & bit && whim() < 0.8,
  );
  if (dwActionType & D.AT_BAOJIAO)
    return guest.game(M.ASS_BAO_JIAO, new M.CMD_C_BAOJIAO({ bAction: pick([0, 1, 2, 3]) }));
  if (wanted) return act(guest, wanted, bKong[0]);
  // DISCARD stands twice among the four, so half of the picks discard without a declaration and a
  // quarter go to each of the two declarations.
  if (nTing) return act(guest, pick([DISCARD, DISCARD, D.AT_TING, D.AT_MTING]), bTing[0]);
  if (!bCanPlay) return dwActionType && act(guest, D.AT_NONE);
  const spare = spareTiles(row(guest.last(100, M.ASS_HAND_MAH, M.CMD_S_HandMah)));
  act(guest, DISCARD, whim() < 0.9 ? spare[0] : pick(spare));
}

/** At a hand's end all tiles lie open, but for the wall. */
function expectWholeSet(guest: Guest, size: number) {
  const { bMah, nCount } = guest.last(100, M.ASS_MING_MAH, M.CMD_S_MingMah);
  const hands = bMah.map((tiles, chair) => tiles.slice(0, nCount[chair]));
  const melds = latest(guest.all(100, M.ASS_COMBO_MAH, M.CMD_S_ComboMah)).flatMap((each) =>
    meldTiles(each.bMah.slice(0, each.nCount)),
  );
  const discards = latest(guest.all(100, M.ASS_PLAYED_MAH, M.CMD_S_PlayedMah)).flatMap(row);
  // Winners that are announced together share their last tile.
  const packets = gamePackets(guest);
  // Two such packets in a row mean one tile that stands in both hands. The later winner's copy is
  // taken out, or the set would count one tile too many. The first win needs some packet before
  // it.
  for (const [at, packet] of packets.entries())
    if (packet.sub === M.ASS_HU_MAH && packets[at - 1].sub === M.ASS_HU_MAH)
      hands[read(M.CMD_S_HuMah, packet).nChair].pop();
  const all = [...hands.flat(), ...melds, ...discards];
  expect(all.length + guest.last(100, M.ASS_WALL_MAH, M.CMD_S_WallMah).nWall).toBe(size);
  expect(all.filter((tile) => copies(all, tile) > 4)).toEqual([]);
}

/** Tiles come only for the player's own chair, a dancer and a winner, and to a watcher only when they lie open. */
function expectNoLeak(guest: Guest, chair: number, isWatching: boolean) {
  // These follow the packets in their order, so each check uses only what the guest had been told
  // by then. A win's tile that came before its ASS_HU_STATE would fail.
  let [won, declared, laidOpen]: number[][] = [[], [], []];
  for (const packet of gamePackets(guest)) {
    if (packet.sub === M.ASS_HU_STATE) won = read(M.CMD_S_HuState, packet).bHu;
    if (packet.sub === M.ASS_TING_STATE) declared = read(M.CMD_S_TingState, packet).bState;
    if (packet.sub === M.ASS_HU_MAH) expect(won[read(M.CMD_S_HuMah, packet).nChair]).toBeTruthy();
    if (packet.sub === M.ASS_JIAO_MAH) {
      const dance = read(M.CMD_S_JiaoMah, packet);
      expect({
        state: declared[dance.nChair],
        sets: row(dance).filter((tile) => copies(row(dance), tile) > 2),
      }).toEqual({ state: D.DANCED, sets: [] });
      if (dance.nChair === chair) laidOpen = row(dance);
    }
    // Backs and unused places are zeros, which the filter drops. What is left must be just the
    // tiles laid open by a dance, and before a dance that is nothing.
    if (packet.sub === M.ASS_HAND_MAH && isWatching && !won[chair])
      expect(read(M.CMD_S_HandMah, packet).bMah.filter(Boolean)).toEqual(laidOpen);
  }
  const barred = [M.ASS_MING_MAH2, ...(isWatching ? [M.ASS_ACTION_POWER, M.ASS_JIAO_INFO2] : [])];
  expect(subsOf(guest).filter((sub) => barred.includes(sub))).toEqual([]);
}

/** The figures of the account multiply out to what was paid. */
function expectAccount(guest: Guest, chair: number, mj: number) {
  guest.game(M.ASS_REQ_HULOG, new M.CMD_C_ReqHuLog());
  const log =
    mj === 10
      ? guest.last(100, M.ASS_RESP_HULOG2, M.CMD_S_RespHuLog2)
      : guest.last(100, M.ASS_RESP_HULOG, M.CMD_S_RespHuLog);
  const factors = log.nHuType.map((mask) => (hasFan(mask, 'HT_HU_TIAOWU') ? 4 : hasFan(mask, 'HT_HU_CHANGGE') ? 2 : 1));
  // A winner collects from each payer, so the own row is summed; another's row counts only at this
  // chair, and its multiple is negative. A multiple of 4 with a song and payer factors 1 and 2
  // gives 4 * 2 * 3 = 24, and the second payer reads -4 * 2 * 2 = -16.
  const wins = log.nHuFan.map(
    (multiple, at) => multiple * factors[at] * (at === chair ? sum(log.bTing[at]) : log.bTing[at][chair]),
  );
  expect({ fans: log.nAllFan, gold: log.nWinLose }).toEqual({ fans: sum(wins) + log.nGangFan, gold: 5 * log.nAllFan });
  expect(Math.max(...log.nHuFan.map(Math.abs))).toBeLessThanOrEqual(CAP);
}

test.each(RULES)('que $que, bkd $bkd, style $style, mj $mj', (rule) => {
  const seed = RULES.indexOf(rule);
  const chairs = CHAIRS[rule.style];
  const { players, pass, enter, world } = seatGuests({ rule, people: chairs.length, seed });
  const watcher = enter().watch(players[1]).look();
  const whim = seeded(seed);
  const totals = [0, 0, 0, 0];
  // The pattern wants the cap of 8 and bars the character for gold everywhere, so a series settled
  // in points must not be announced as one for gold.
  const ruleText = gbkText(players[0].last(100, M.SUB_S_GAMERULEMESSAGE, M.CMD_S_GameRuleMessage).szMessage);
  expect(ruleText).toMatch(/^[^金]*8倍封顶[^金]*$/);

  for (let hand = 1; hand <= LENGTH; hand++) {
    // The watcher's packets are forgotten between hands, so an end found here belongs to the
    // running hand.
    for (let seconds = 0; seconds < 600 && !subsOf(watcher).includes(M.SUB_S_GAMEEND2); seconds++) {
      pass(1);
      for (const player of players)
        if (player.packets.some(({ sub }) => sub === M.ASS_ACTION_POWER)) answer(player, whim);
    }
    for (const [chair, gold] of watcher.last(100, M.SUB_S_GAMEEND2, M.CMD_S_GameEnd2).nWinLoseGold.entries())
      totals[chair] += gold;
    expect(watcher.last(100, M.SUB_S_CLOCK, M.CMD_S_Clock)).toMatchObject({ nID: M.IDC_PLAYING_MAH, nSec: 0 });
    expectWholeSet(watcher, rule.style === 1 ? 108 : 72);
    // The watcher comes last and has no entry in chairs, so it falls back to chairs[1], the chair
    // of the player it watches.
    for (const [at, guest] of [...players, watcher].entries()) {
      expectNoLeak(guest, chairs[at] ?? chairs[1], guest === watcher);
      expectAccount(guest, chairs[at] ?? chairs[1], rule.mj);
    }
    // The last hand is not forgotten, because the bill of the series is read from its packets
    // below.
    if (hand === LENGTH) break;
    forget(...players, watcher);
    for (const player of players) player.ready();
  }

  const [bill] = world.bills.all;
  expect(players[0].last(100, M.SUB_S_GAMEEND3, M.CMD_S_GameEnd3)).toMatchObject({
    nWinLose: totals,
    nTime: bill.key,
  });
  expect(sum(totals)).toBe(0);
  // A missing tape gives undefined, which fails the comparison with LENGTH.
  const recorded = (...subs: number[]) =>
    bill.tapes.get(players[0].id)?.filter(([main, sub]) => main === 100 && subs.includes(sub)).length;
  expect([recorded(M.ASS_RESP_HULOG, M.ASS_RESP_HULOG2), recorded(M.ASS_MING_MAH2)]).toEqual([
    LENGTH,
    recorded(M.ASS_HAND_MAH2),
  ]);
});

test('a dissolve stops the running hand, and what was paid in it stands', () => {
  const { players, pass } = seatGuests({ rule: {}, stage: STAGES.threeKongs });
  pass(2);
  act(players[0], D.AT_AKONG, '1d');
  for (const player of players) player.frame(SUB_GF_REQ_DISS_TABLE);
  // The kong alone has been paid: 2 from each of three players, so 6 for its owner.
  expect(players[1].last(100, M.SUB_S_GAMEEND3, M.CMD_S_GameEnd3).nWinLose).toEqual([6, -2, -2, -2]);
  forget(...players);
  pass(60);
  expect(players.flatMap(subsOf)).toEqual([]);
});

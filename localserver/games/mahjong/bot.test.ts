/*
 * Plays 400 seeded hands among bots, moving the clock on a minute at a time, and gathers into one
 * set what a watcher of the host is sent. Action types go in as numbers, and payments, pigs and
 * unready hands as text, so a single comparison at the end can ask for them all beside the share
 * of hands won.
 */
import { expect, test } from 'vitest';
import { US_SIT } from '../../../src/base/messages/def/GlobalDef.ts';
import * as D from '../../../src/mahjong/common/GameData.ts';
import * as M from '../../../src/mahjong/common/GameMessage.ts';
import { openRooms } from '../../../test/fixtures/roomGuests.ts';

const HANDS = 400;

test(`of ${HANDS} hands among bots nine in ten are won, and every claim and check occurs`, () => {
  const { world, enter, roomOf } = openRooms({ bots: true, seed: 298 });
  const room = roomOf(M.KIND_ID);
  const host = room.bring(world.accounts.create({ gold: 1e9 }), { isHost: true });
  room.sitAnywhere(host, US_SIT);
  const watcher = enter(1, {}, { kind: M.KIND_ID }).watch(host).look();
  const seen = new Set<number | string>();
  let [ended, won] = [0, 0];
  // At most 2000 minutes, so that a game that stalls fails on the count instead of looping for
  // ever.
  for (let minutes = 0; ended < HANDS && minutes < 5 * HANDS; minutes++) {
    world.clock.advance(60);
    for (const { dwActionType } of watcher.all(100, M.ASS_ACTION_TYPE, M.CMD_S_ActionType)) seen.add(dwActionType);
    for (const { type } of watcher.all(100, M.ASS_WIN_LOSE, M.CMD_S_WinLose)) seen.add(`payment ${type % M.END}`);
    for (const { nHuaZhu, nDaJiao } of watcher.all(100, M.SUB_S_GAMEEND2, M.CMD_S_GameEnd2)) {
      if (nHuaZhu.flat().some(Boolean)) seen.add('pig');
      if (nDaJiao.flat().some(Boolean)) seen.add('unready');
    }
    for (const { nCount } of watcher.all(100, M.ASS_MING_MAH, M.CMD_S_MingMah)) {
      ended += 1;
      // A count of 14 or 11 leaves 2 when divided by three, where 13 or 10 leaves 1. A hand with
      // several winners still adds one.
      won += +nCount.some((count) => count % 3 === 2);
    }
    watcher.news();
  }
  expect(ended).toBeGreaterThanOrEqual(HANDS);
  expect(won / ended).toBeGreaterThanOrEqual(0.9);
  const actions = [D.AT_PENG, D.AT_MKONG, D.AT_AKONG, D.AT_BKONG, D.AT_TING, D.AT_MTING];
  const payments = [M.GUAFENG, M.XIAYU, M.FANGPAO, M.ZIMO].map((type) => `payment ${type}`);
  expect([...seen]).toEqual(expect.arrayContaining([...actions, ...payments, 'pig', 'unready']));
});

/*
 * Plays hands to their end and reads the bill and the tapes that were kept. Both tests compare the
 * tape with what happened on the live line: the first has a reconnect that must not show in it,
 * the second a winner who leaves before the end.
 */
import { expect, test } from 'vitest';
import { US_FREE } from '../../src/base/messages/def/GlobalDef.ts';
import { CMD_GR_UserStatus, SUB_GR_USER_STANDUP_REQ } from '../../src/base/messages/game/CMD_Game.ts';
import { AT_HU } from '../../src/mahjong/common/GameData.ts';
import { CMD_S_GameEnd2 } from '../../src/mahjong/common/GameMessage.ts';
import { act, gamePackets, seatGuests } from '../../test/fixtures/mahjongGuests.ts';
import { openRooms } from '../../test/fixtures/roomGuests.ts';
import { STAGES } from '../games/mahjong/staged.ts';

test('each gold hand is a visit of its own, without other tables and without the scene of a reconnect', () => {
  const { enter, world } = openRooms();
  const players = [0, 1, 2].map(() => enter(2).sit().look().ready());
  // The three chairs are taken, so this guest opens another table, whose arrival must not reach
  // the tape.
  enter(2).sit();
  const [{ account }] = players;
  const { gold } = account;
  // The same account comes back on a new line and gets the scene again.
  enter(2, account).look();
  expect(world.bills.all).toEqual([]);
  for (let step = 0; step < 500 && !world.bills.of(account.id).length; step++) world.clock.advance(5);

  const [bill] = world.bills.of(account.id);
  // Room 2 is billed as station 1.
  expect({ station: bill.station, score: bill.players[0].score }).toEqual({ station: 1, score: account.gold - gold });
  const numbers = bill.tapes.get(account.id)?.map(([main, sub]) => `${main}/${sub}`) ?? [];
  const count = (wanted: string) => numbers.filter((number) => number === wanted).length;
  // One logon, three arrivals for the three players, and one scene in spite of the reconnect.
  expect(['1/100', '2/100', '101/101'].map(count)).toEqual([1, 3, 1]);
  expect(world.roomUsers.get(account.id)?.tape).toBeUndefined();
});

test("a mahjong winner who leaves early has the hand's end in their recording, and not their own leaving", () => {
  const { players, world, pass } = seatGuests({ stage: STAGES.heavenly });
  const [winner] = players;
  pass(8);
  act(winner, AT_HU);
  winner.ask(SUB_GR_USER_STANDUP_REQ);
  expect(winner.placeOf()?.[2]).toBe(US_FREE);
  const tapeOf = () => world.bills.of(winner.id)[0]?.tapes.get(winner.id);
  // Reads off what has come so far, so that the last check sees only what follows the leaving.
  winner.news();
  for (let step = 0; step < 500 && !tapeOf(); step++) pass(5);

  const bodies = tapeOf()?.map(([, , body]) => body) ?? [];
  // Heard by the double that took over the tape when the winner left.
  expect(bodies.filter((body) => body instanceof CMD_S_GameEnd2)).toHaveLength(1);
  expect(bodies.filter((body) => body instanceof CMD_GR_UserStatus && body.cbUserStatus === US_FREE)).toEqual([]);
  expect(gamePackets(winner)).toEqual([]);
});

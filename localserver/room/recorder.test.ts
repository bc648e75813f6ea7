import { expect, test } from 'vitest';
import { openRooms } from '../../test/fixtures/roomGuests.ts';

test('each gold hand is a visit of its own, without other tables and without the scene of a reconnect', () => {
  const { enter, world } = openRooms();
  const players = [0, 1, 2].map(() => enter(2).sit().look().ready());
  enter(2).sit();
  const [{ account }] = players;
  const { gold } = account;
  enter(2, account).look();
  expect(world.bills.all).toEqual([]);
  for (let step = 0; step < 500 && !world.bills.of(account.id).length; step++) world.clock.advance(5);

  const [bill] = world.bills.of(account.id);
  expect([bill.station, bill.players[0].score]).toEqual([1, account.gold - gold]);
  const numbers = bill.tapes.get(account.id)?.map(([main, sub]) => `${main}/${sub}`) ?? [];
  const count = (wanted: string) => numbers.filter((number) => number === wanted).length;
  expect(['1/100', '2/100', '101/101'].map(count)).toEqual([1, 3, 1]);
  expect(world.roomUsers.get(account.id)?.tape).toBeUndefined();
});

/*
 * Checks the people whom the server plays: their identity, looks and portraits, and the world's
 * chance and switches on which they depend. Most tests build a world with speed 0 and compare
 * whole troupes with counts that follow from the tables in `cast.ts`. A change to a troupe's size
 * or to its badges therefore changes the numbers here.
 */
import { loadImage } from '@napi-rs/canvas';
import { expect, onTestFinished, test } from 'vitest';
import { failOnFaults } from '../../test/fixtures/faults.ts';
import { startLocalServer } from '../run/start.ts';
import { readSwitches } from '../switches.ts';
import { createWorld } from '../world.ts';
import { membership } from './accounts.ts';

const TROUPES = ['tables', 'regulars', 'crowd', 'friends', 'packets'] as const;

test('played people have names of their own, are found by id, and cannot log on', () => {
  const { accounts } = createWorld({ speed: 0 });
  const played = TROUPES.flatMap((troupe) => accounts.troupe(troupe));
  // `filter` leaves the played people out, so the two lists do not overlap.
  const everybody = [...played, ...accounts.filter(() => true)];
  expect(new Set(everybody.map(({ nickname }) => nickname)).size).toBe(everybody.length);
  expect(played.filter((person) => accounts.byId(person.id) !== person || person.nickname.length > 6)).toEqual([]);
  // Even the right digest fails, because `verify` looks only among the accounts that are not
  // played.
  expect(accounts.verify(played[0].id, played[0].digest)).toBeUndefined();
  // In turn: just below the first played id, a third regular where there are two, a fraction, a
  // troupe that does not exist, and no number.
  for (const id of [900_000, 901_003, 900_001.5, 999_999, Number.NaN]) expect(accounts.byId(id)).toBeUndefined();
});

test('one table bot in four is a member, and the crowd shows every badge and frame', () => {
  const { accounts, clock } = createWorld({ speed: 0 });
  const badges = (troupe: 'tables' | 'crowd') =>
    accounts.troupe(troupe).flatMap((person) => membership(person, clock.now()).order || []);
  // Two of every eight people are members, which makes 250 of 1000.
  expect({ members: badges('tables').length, badges: new Set(badges('tables')) }).toEqual({
    members: 250,
    badges: new Set([0x83, 1, 5]),
  });
  // There are 12 yearly and 11 monthly badges, and the crowd's 150 members go through them in
  // turn.
  expect(new Set(badges('crowd')).size).toBe(23);
  const crowd = accounts.troupe('crowd');
  // The default, three for members and six fancy ones make 10.
  expect(new Set(crowd.flatMap(({ dress }) => dress.filter((item) => item < 6000))).size).toBe(10);
  expect(crowd.filter(({ dress, items }) => dress.length !== 5 || dress.some((item) => !items[item]))).toEqual([]);
});

test('a person has a picture at their face address, and an unknown id has none', async () => {
  const server = await startLocalServer({ speed: 0, report: failOnFaults() });
  onTestFinished(() => server.stop());
  const get = (path: string) => fetch(`http://${server.host}${path}`);
  const [one, other] = await Promise.all(
    server.world.accounts.troupe('regulars').map(async ({ faceUrl }) => (await get(faceUrl)).arrayBuffer()),
  );
  expect((await loadImage(Buffer.from(one))).width).toBe(192);
  expect(Buffer.from(one).equals(Buffer.from(other))).toBe(false);
  expect((await get('/portraits/199999.png')).status).toBe(404);
});

test("a family's chance follows the seed, and moves nobody else's", () => {
  const [busy, idle, other] = [1, 1, 2].map((seed) => createWorld({ seed, speed: 0 }));
  const [first, second] = [busy.chanceOf('crowd')(), busy.chanceOf('crowd')()];
  // `busy` has already drawn twice for the crowd. With one stream for all names, its draw here
  // would differ from that of `idle`.
  expect(busy.chanceOf('regulars')()).toBe(idle.chanceOf('regulars')());
  expect(idle.chanceOf('crowd')()).toBe(first);
  expect([second, other.chanceOf('crowd')(), idle.chanceOf('packets')()]).not.toContain(first);
});

test('switches are read by their kind, and an empty one is not set', () => {
  // The same '0' becomes false for the bots and the number 0 for the speed.
  const switches = readSwitches({ LOCAL_BOTS: '0', LOCAL_SPEED: '0', LOCAL_SEED: '', LOCAL_UPDATE: '1.0.1' });
  expect(switches).toStrictEqual({ bots: false, speed: 0, update: '1.0.1' });
  expect(createWorld(switches).company).toBe(false);
});

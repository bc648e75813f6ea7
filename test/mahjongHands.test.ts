/** Four real clients, each in a process of its own, play seeded hands. `HANDS=100` plays more than the first ten. */

import { expect, test } from 'vitest';
import { copies } from '../localserver/games/mahjong/judge.ts';
import { sum } from '../localserver/sum.ts';
import { MAH_COUNT, SELF_DRAWN } from '../src/mahjong/common/GameData.ts';
import { useLocalServer } from './fixtures/localServer.ts';
import type { commands } from './remote/mahjong.ts';
import { spawnClient } from './remote/spawn.ts';

const HANDS = Number(process.env.HANDS ?? 10);
const SPEED = 10;
const NAMES = ['player1', 'player2', 'player3', 'player4'];
const GOLD = 50_000_000;

type Seats = Awaited<ReturnType<typeof commands.playHand>>['shared']['seats'];

/** Two who won on the same kind from the same chair may have won on one tile, so the count is a range. */
function expectWholeSet(seats: Seats, wall: number) {
  const claims = seats.flatMap(({ won, hand }) =>
    won && won !== SELF_DRAWN ? { won, tile: hand[hand.length - 1] } : [],
  );
  const mayShare = claims.filter((claim, at) =>
    claims.slice(0, at).some(({ won, tile }) => won === claim.won && tile === claim.tile),
  );
  const all = seats.flatMap(({ hand, melds, discards }) => [...hand, ...melds, ...discards]);
  expect(all.length + wall).toBeGreaterThanOrEqual(MAH_COUNT);
  expect(all.length + wall).toBeLessThanOrEqual(MAH_COUNT + mayShare.length);
  const shared = mayShare.map(({ tile }) => tile);
  expect(all.filter((tile) => copies(all, tile) > 4 + copies(shared, tile))).toEqual([]);
}

test(`${HANDS} hands end, keep their tiles, and the gold adds up`, { timeout: 120_000 + HANDS * 20_000 }, async () => {
  const { host, world } = await useLocalServer({ seed: 298, speed: SPEED, patient: 1, bots: false });
  const accounts = NAMES.flatMap((name) => world.accounts.byName(name) ?? []);
  for (const account of accounts) account.gold = GOLD;
  const clients = NAMES.map(() => spawnClient<typeof commands>('mahjong', host));
  for (const [i, client] of clients.entries()) await client.sitDown(NAMES[i]);

  const purses = NAMES.map(() => GOLD);
  const refused: string[] = [];
  for (let hand = 0; hand < HANDS; hand++) {
    const results = await Promise.all(clients.map((client) => client.playHand(SPEED)));
    const { gains, seats, wall } = results[0].shared;
    expect(sum(gains)).toBe(0);
    expectWholeSet(seats, wall);
    for (const [i, { shared, refusals, account, chair, gold }] of results.entries()) {
      purses[i] += gains[chair];
      refused.push(...refusals);
      expect(shared).toEqual(results[0].shared);
      expect(account).toEqual({ reckoned: gains[chair], shown: gains[chair] });
      expect({ shown: gold, held: accounts[i].gold }).toEqual({ shown: purses[i], held: purses[i] });
    }
  }
  // On a busy machine a move may come after its clock has run out. More would mean that the two sides differ on a rule.
  expect(refused.length, refused.join()).toBeLessThan(HANDS / 2);
});

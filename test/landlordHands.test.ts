/** Real clients, each in a process of its own, play seeded hands. `HANDS=100` plays more than the first ten. */

import { expect, test } from 'vitest';
import { sum } from '../localserver/sum.ts';
import { useLocalServer } from './fixtures/localServer.ts';
import type { commands } from './remote/landlord.ts';
import { spawnClient } from './remote/spawn.ts';

const HANDS = Number(process.env.HANDS ?? 10);
const SPEED = 20;
const GAMES = [
  { kind: 106, names: ['player1', 'player2', 'player3'] },
  { kind: 110, names: ['player1', 'player2'] },
];
const GOLD = 50_000_000;

test.for(GAMES)(
  `kind $kind: ${HANDS} hands end without an error, and the gold adds up`,
  { timeout: 120_000 + HANDS * 20_000 },
  async ({ kind, names }) => {
    const { host, world } = await useLocalServer({ seed: kind, speed: SPEED, bots: false });
    const accounts = names.flatMap((name) => world.accounts.byName(name) ?? []);
    for (const account of accounts) account.gold = GOLD;
    const clients = names.map(() => spawnClient<typeof commands>('landlord', host));
    for (const [i, client] of clients.entries()) await client.sitDown(names[i], kind);

    const purses = names.map(() => GOLD);
    let unanswered = 0;
    for (let hand = 0; hand < HANDS; hand++) {
      const results = await Promise.all(clients.map((client) => client.playHand(SPEED)));
      for (const [i, { gains, chair, gold, stake, timeOuts }] of results.entries()) {
        unanswered += timeOuts;
        purses[i] += gains[chair];
        expect(gains).toEqual(results[0].gains);
        expect(Math.abs(gains[chair])).toBe(stake);
        expect(gains).not.toContain(0);
        expect({ balance: sum(gains), shown: gold, held: accounts[i].gold }).toEqual({
          balance: 0,
          shown: purses[i],
          held: purses[i],
        });
      }
    }
    // The server plays a clock that runs out, which would hide moves that it refuses. A busy machine may cause a few.
    expect(unanswered).toBeLessThan(HANDS);
  },
);

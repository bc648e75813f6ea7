/*
 * Plays the past of one account under four seeds and checks the bills that it leaves: scores that
 * sum to nought, no number and key twice, a win above a million, one dissolved series and one bill
 * without the player's tape.
 */
import { expect, test } from 'vitest';
import { failOnFaults } from '../../test/fixtures/faults.ts';
import { createWorld } from '../world.ts';
import { playPast } from './past.ts';

test.for([1, 2, 3, 4])('the past of seed %i costs nothing, adds up, and has its three oddities', (seed) => {
  const world = createWorld({ seed, speed: 0, report: failOnFaults() });
  const account = world.accounts.ready('player2');
  // A deep copy, since `playPast` gets the live account and a mere reference would change along
  // with it.
  const before = structuredClone(account);
  playPast(world, account);
  const bills = world.bills.of(account.id);
  const scores = bills.map(({ players }) => players.map(({ score }) => score));

  expect({ account, people: world.roomUsers.size }).toEqual({ account: before, people: 0 });
  expect(new Set(scores.map((row) => row.reduce((sum, score) => sum + score)))).toEqual(new Set([0]));
  expect(new Set(bills.map(({ number, key }) => `${number} ${key}`)).size).toBe(bills.length);
  expect(Math.max(...scores.flat())).toBeGreaterThan(1e6);
  expect(bills.filter(({ dissolver }) => dissolver)).toMatchObject([{ played: 3, length: 4 }]);
  expect(bills.filter(({ tapes }) => !tapes.has(account.id))).toHaveLength(1);
});

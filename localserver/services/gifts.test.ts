/*
 * Plays 400 random presents among three accounts through the sendgift handler and keeps its own
 * reckoning of their diamonds. After each one the real balances must equal that reckoning, which
 * changes only when the reply's rescode is 0. The fixed seed makes each run draw the same
 * presents.
 */
import { expect, test } from 'vitest';
import { PRESENTS } from '../../src/base/vocabulary/props.ts';
import { seeded } from '../chance.ts';
import { presentOf } from '../friends/people.ts';
import { createWorld } from '../world.ts';
import { service } from './gifts.ts';

test('over many presents diamonds only change hands, and a refusal moves nothing', () => {
  const world = createWorld({ speed: 0 });
  const { gate } = service(world);
  const people = (['player1', 'player4', 'collector'] as const).map((name) => world.accounts.ready(name));
  const random = seeded(5);
  const below = (count: number) => Math.floor(random() * count);
  const codes = new Set<number>();
  for (let i = 0; i < 400; i++) {
    // Index 3 of three people is undefined, which stands for an unknown user, and pid runs from -1
    // to 8 to reach invalid presents too.
    const [giver, receiver, pid] = [people[below(3)], people.at(below(4)), below(10) - 1];
    const expected = people.map(({ diamonds }) => diamonds);
    let reply = { rescode: -1 };
    gate?.sendgift?.({ userid: receiver?.id ?? 5, pid }, { account: giver, send: (sent) => (reply = Object(sent)) });
    codes.add(reply.rescode);
    if (!reply.rescode && receiver) {
      expected[people.indexOf(giver)] -= PRESENTS[pid].price;
      expected[people.indexOf(receiver)] += PRESENTS[pid].price;
      expect(reply).toMatchObject({ fromdiamond: giver.diamonds, todiamond: receiver.diamonds });
      expect({ present: presentOf(receiver).pid, isSolvent: giver.diamonds >= 0 }).toEqual({
        present: pid,
        isSolvent: true,
      });
    }
    expect(people.map(({ diamonds }) => diamonds)).toEqual(expected);
  }
  // Proves that the draws reached success and all four refusals.
  expect([...codes].sort()).toEqual([0, 1, 2, 3, 4]);
});

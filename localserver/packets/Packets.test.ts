/*
 * Sends packets in a world whose clock the tests move by hand, then checks how the gold is split,
 * when bots claim and what blocks the owner's next packet.
 */
import { expect, test } from 'vitest';
import { createWorld } from '../world.ts';
import { Packets } from './Packets.ts';

function house() {
  const world = createWorld({ seed: 7, speed: 0 });
  return { world, packets: new Packets(world), owner: world.accounts.ready('player1') };
}

test('the parts are uneven and add up to the whole, and nobody takes two', () => {
  const { world, packets, owner } = house();
  const sent = Array.from({ length: 200 }, () => packets.send(owner));
  // Five claims 15 seconds apart and a last one 120 seconds later end at second 195, so 200
  // empties every packet.
  world.clock.advance(200);
  for (const { claims } of sent) {
    const golds = claims.map(({ gold }) => gold);
    expect({
      sum: golds.reduce((sum, gold) => sum + gold),
      people: new Set(claims.map(({ user }) => user)).size,
    }).toEqual({ sum: 6000, people: 6 });
    expect({ areFair: Math.min(...golds) >= 100, areMixed: new Set(golds).size > 1 }).toEqual({
      areFair: true,
      areMixed: true,
    });
  }
});

test('bots leave the last part for two minutes; the next packet waits for the reward and for two hours', () => {
  const { world, packets, owner } = house();
  const packet = packets.send(owner);
  const takenAfter = (seconds: number) => {
    world.clock.advance(seconds);
    return packet.claims.length;
  };
  // The clock stands at 14, 16, 76, 194 and 196 seconds in turn, on either side of the first claim
  // at 15 and the last at 195.
  expect([14, 2, 60, 118, 2].map(takenAfter)).toEqual([0, 1, 5, 5, 6]);
  packet.rewarded = true;
  expect(packets.ownOf(owner)).toBe(packet);
  world.clock.advance(7200);
  expect(packets.ownOf(owner)).toBeUndefined();
  packet.rewarded = false;
  expect(packets.ownOf(owner)).toBe(packet);
});

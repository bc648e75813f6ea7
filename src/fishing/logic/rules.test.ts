/*
 * Checks the arithmetic of the fishing table against worked numbers: a packed message, swim paths,
 * the boss's walk, bearings and bounces, the tree of points and the hit test. The cases call the
 * logic directly and compare plain values. Paths, bounces and hits share a square sea of 1000 with
 * its origin in the middle, so its walls lie at 500 either way; the tree's own case starts from a
 * corner instead. The hit test is made and filled anew for each case, after the game's data is set
 * up.
 */
import { describe, expect, test } from 'vitest';
import { encode } from '../../base/codec/index.ts';
import { GameData } from './GameData311.ts';
import * as M from './GameMessage311.ts';
import { HitTest, type Target } from './HitTest.ts';
import { bossPointOn, fishPathOf } from './paths.ts';
import { QuadTree } from './QuadTree.ts';
import { getVectorRadians, Shot } from './shots.ts';

const SIZE = { width: 1000, height: 1000 };
const rounded = (points: { x: number; y: number }[]) =>
  points.flatMap(({ x, y }) => [Math.round(x), Math.round(y)]).join(' ');

test('a score is packed without gaps', () => {
  // The seat takes one byte and the score four, the lowest first: −3 is 0xfffffffd, so fd leads.
  expect([...encode(new M.CMD_S_Sub_Score({ chair_id: 2, sub_score: -3 }))]).toEqual([2, 0xfd, 0xff, 0xff, 0xff]);
});

// Kind 10 is 118 wide, so its ends lie at (1000 + 118) / 2 = 559, just out of sight. A direction
// of 7 acts as 0 does: only 1 turns a path round.
test.each([
  ['a curve to the right', 10, 1, 0, [10, 0, 20, 50], '-559 344 160 379 -150 62 559 -280'],
  ['a curve to the left', 10, 1, 1, [10, 0, 20, 50], '559 -280 160 62 -150 379 -559 344'],
  ['the crab to the left', 21, 0, 1, [10, 50], '585 -280 -585 344'],
  ['a fish upwards', 10, 0, 7, [65, 75], '-500 -559 -84 559'],
  ['a fish downwards', 10, 0, 1, [65, 75], '-84 559 -500 -559'],
])('the path of %s', (_, fishType, traceType, nDirection, nPointIndex, places) => {
  const { start, points, heading } = fishPathOf({ fishType, traceType, nDirection, nPointIndex }, SIZE);
  const wanted = places.split(' ').map(Number);
  // The wanted places are whole numbers, but a control point can fall on 378.5 or 62.5, hence the
  // tolerance.
  for (const [i, value] of [start, ...points].flatMap(({ x, y }) => [x, y]).entries())
    expect(Math.abs(value - wanted[i])).toBeLessThan(1);
  expect(heading).toBe(nDirection !== 1);
});

test('the boss walks to the middle, stands and walks on, also without any time for it', () => {
  const path = { start: { x: -600, y: 100 }, points: [{ x: 600, y: 20 }], heading: true };
  const walk = { move1: 12, stay: 16, move2: 12, middleY: 20 };
  // After 6 of 12 seconds he is halfway, at y (100 + 20) / 2 = 60; 99 seconds are held at the end.
  expect(rounded([0, 6, 12, 28, 34, 99].map((time) => bossPointOn(path, walk, time)))).toBe(
    '-600 100 -300 60 0 20 0 20 300 20 600 20',
  );
  // Leaving for 1 second of 0 gives Infinity, which is capped to a share of 1: he is at the end,
  // not at NaN.
  expect(bossPointOn(path, { move1: 0, stay: 0, move2: 0, middleY: 0 }, 1)).toEqual({ x: 600, y: 20 });
});

test('bearings count clockwise from straight up', () => {
  const ways = [
    [0, 1],
    [1, 0],
    [-1, 0],
    [0, -1],
    [-1, -1],
    [0, 0],
  ];
  expect(ways.map(([x, y]) => getVectorRadians(5, 5, 5 + x, 5 + y))).toEqual([0, 90, -90, 180, -135, 0]);
});

test.each([
  [495, 0, [330, 330]],
  [0, 495, [150, 150]],
  [495, 495, [330, -150]],
])('a bullet at %i, %i bounces off one wall a step', (x, y, bearings) => {
  const shot = Object.assign(new Shot(), { x, y });
  shot.turnTo(30);
  for (const bearing of bearings) {
    shot.step(SIZE);
    expect(shot.bearing).toBe(bearing);
  }
  // In the corner the first step holds x only and leaves y at about 516.7; the second brings it
  // back to 500. So the limit holds after both steps, not after each.
  expect(Math.max(shot.x, shot.y)).toBeLessThanOrEqual(500);
});

test('the tree splits at the fifth point, to a depth of four, and forgets all of it', () => {
  const tree = new QuadTree({ x: 0, y: 0, width: 160, height: 160 }, true);
  const points = [
    { x: 80, y: 80 },
    { x: 81, y: 80 },
    { x: 80, y: 81 },
    { x: -50, y: 0 },
  ];
  tree.insert(points);
  expect(tree.retrieve({ x: 150, y: 150 })).toEqual(points);
  tree.insert({ x: 900, y: 900 });
  // The midline of 80 belongs to the smaller side, so (80, 80) shares the first quarter with (−50,
  // 0).
  expect(tree.retrieve({ x: 1, y: 1 })).toEqual([points[0], points[3]]);

  tree.clear();
  expect(tree.retrieve({ x: 1, y: 1 })).toEqual([]);
  tree.insert(Array.from({ length: 6 }, () => ({ x: 5, y: 5 })));
  // Equal points cannot be parted, so the splitting ends with a cell of 160 / 16 = 10 that holds
  // all six. 10 is still inside it, 11 is next door.
  expect([tree.retrieve({ x: 10, y: 10 }).length, tree.retrieve({ x: 11, y: 10 }).length]).toEqual([6, 0]);
});

describe('the hit test', () => {
  // This runs while the tests are collected, before the first case.
  GameData.init();
  const fish = (fishType: number, more?: Partial<Target>): Target => ({
    fishType,
    x: 0,
    y: 0,
    facing: 90,
    bCaught: false,
    ...more,
  });

  // Kind 28 has an anchor 66 × 1.5 = 99 from its middle. 186 is 87 beyond that, just within 135 /
  // 2 + 20 = 87.5.
  test.each([
    ['within the radius', fish(1), 39, 0, true],
    ['on the radius', fish(1), 40, 0, false],
    ['a dying fish', fish(1, { bCaught: true }), 0, 0, false],
    ['an anchor, turned and scaled', fish(28), 0, -186, true],
    ['beside a long fish', fish(28), 90, 0, false],
    ["the blood shark's nose", fish(34), 0, 204, true],
    ["the blood shark's fin", fish(34), 100, 0, false],
    ["the octopus's arm", fish(33), 0, 120, false],
  ])('%s', (_, target, x, y, hits) => {
    const hitTest = new HitTest(SIZE);
    hitTest.fill([target], []);
    expect(hitTest.fishAt({ x, y })).toBe(hits ? target : undefined);
  });

  test('only ten long fish get anchors', () => {
    const bullet = { x: 60, y: 100 };
    const long = fish(28, { x: -20, y: 100, facing: 0 });
    const hitAmong = (others: number) => {
      const hitTest = new HitTest(SIZE);
      hitTest.fill([...Array.from({ length: others }, () => fish(28, { x: -300, y: -300 })), long], [bullet]);
      return hitTest.fishAt(bullet);
    };
    // The wanted fish is filled in last, so it is the tenth long one and then the eleventh. Its
    // anchor would lie at −20 + 99 = 79, close to the bullet at 60.
    expect([hitAmong(9), hitAmong(10)]).toEqual([long, undefined]);
  });
});

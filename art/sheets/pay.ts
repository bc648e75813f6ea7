/** What is sold for money: the tile, heaps of five sizes, and the signs of the two ways to pay. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { coinHeap, ingot } from '../kit/lobby.ts';
import { box, disc, type Marks, piece, shape } from '../kit/pen.ts';
import { coin, diamond } from '../kit/people.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * Height and thickness are fixed and the radius alone varies, so heaps of different sizes rest on
 * the same line. It has to be the first mark of a heap, or it would lie over the goods.
 */
const ground = (r: number) => disc({ y: 39, r, ry: 8, fill: palette.sand, alpha: 0.6 });

/**
 * The keys end the paths, so 0 to 4 give pay/heap/gold0 to gold4, and the ground widens with them
 * from 38 to 92. In the last heap the ingot at y -14 is painted before the two at y 22, which
 * makes it look stacked behind them.
 */
const gold = {
  0: [ground(38), coinHeap({ y: 22, size: 58, count: 1 })],
  1: [ground(56), coinHeap({ y: 24, size: 52, count: 2 })],
  2: [ground(68), coinHeap({ y: 27, size: 46, count: 4 })],
  3: [ground(76), coinHeap({ y: 30, size: 38, count: 6 }), ingot({ x: 56, y: 28, size: 52 })],
  4: [
    ground(92),
    coinHeap({ x: -62, y: 22, size: 34, count: 2 }),
    coinHeap({ x: 62, y: 22, size: 34, count: 2 }),
    ingot({ y: -14, size: 82 }),
    ingot({ x: -36, y: 22, size: 74 }),
    ingot({ x: 36, y: 22, size: 74 }),
  ],
};

/** Rows of stones from the top down, each row before the one above it. */
const pile = (size: number, ...rows: number[]) => [
  ground(Math.max(...rows) * size * 0.44),
  rows.map((count, row) =>
    Array.from({ length: count }, (_, i) =>
      diamond({ x: (i - (count - 1) / 2) * size * 0.8, y: 42 - size * (0.42 + (rows.length - 1 - row) * 0.42), size }),
    ),
  ),
];

/**
 * First the size of a stone, then the stones per row from the top: 1, 3, 6, 9 and 18 in total. For
 * pile(48, 1, 2, 3) the ground is 3 x 48 x 0.44, about 63. The bottom row is at y 42 - 48 x 0.42,
 * about 22, with stones at x -38.4, 0 and 38.4; the top stone is at about -18. Stones shrink as
 * rows are added, to keep the pile within the frame's height.
 */
const diamonds = {
  0: pile(70, 1),
  1: pile(58, 1, 2),
  2: pile(48, 1, 2, 3),
  3: pile(48, 2, 3, 4),
  4: pile(40, 3, 4, 5, 6),
};

/**
 * One frame for gold and diamonds alike, running from -52 to 52 in height; the ground ends at 39 +
 * 8 = 47, just above its lower edge.
 */
const heap = (marks: Marks) => centred({ w: 180, h: 104 }, marks);
/**
 * The face must come after the spread, otherwise ivory's own face would win. The other tones stay
 * those of ivory.
 */
const cream = { ...material.ivory, face: palette.cream };

/**
 * In chat the tail precedes the bubble and has the same ivory, so the two merge into one outline.
 * In wallet the coin comes first: it reaches from y -44 to 0 and the box starts at -20, so the
 * lower part of the coin vanishes into the purse.
 */
export default {
  'pay/tile': picture({ w: 42, h: 52, slice: [20, 22, 20, 29] }, piece({ w: 42, h: 48, look: cream })),
  ...each('pay/heap/gold', gold, heap),
  ...each('pay/heap/diamond', diamonds, heap),
  'pay/chat': centred(
    { w: 96 },
    shape({ d: 'M-24 24 L-30 44 L-2 26 Z', fill: palette.ivory, stroke: palette.ivory, width: 4 }),
    box({ x: -46, y: -38, w: 92, h: 68, r: 22, fill: palette.ivory }),
    coin({ y: -4, size: 48 }),
  ),
  'pay/wallet': centred(
    { w: 96 },
    coin({ x: -8, y: -22, size: 44 }),
    box({ x: -44, y: -20, w: 88, h: 62, r: 14, fill: palette.ivory }),
    box({ x: 14, y: -1, w: 34, h: 24, r: 10, fill: palette.sand }),
    disc({ x: 27, y: 11, r: 5, fill: palette.amber }),
  ),
} satisfies Sheet;

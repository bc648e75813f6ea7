/** The shop window: the signs of its tabs, and the fund's chest and marks. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { mark } from '../kit/controls.ts';
import { ingot } from '../kit/lobby.ts';
import { box, disc, icon, ramp, shape } from '../kit/pen.ts';
import { coin, diamond } from '../kit/people.ts';
import { centred, each, type Sheet } from '../sheet.ts';

const { gold, lacquer } = material;

/**
 * The values are finished marks, since coin and diamond are not plain icons. Sizes differ a little
 * within the common frame of 36, and the crown, at 38, is raised by 2.
 */
const signs = {
  gold: coin({ size: 34 }),
  diamond: diamond({ size: 34 }),
  vip: icon({ y: -2, size: 38, name: 'crown' }),
  dress: icon({ size: 36, name: 'top-hat' }),
  prop: icon({ size: 36, name: 'wrapped-gift' }),
};

/**
 * The treasure is painted after the open lid and before the body, whose top at y 4 cuts off its
 * lower part. The first two coins are the outer ones and lie 10 lower than the inner pair. Two
 * body boxes share a top, but the bright one is 7 shorter, so the dark one shows as a foot.
 */
const chest = [
  box({ x: -62, y: -66, w: 124, h: 74, r: 22, fill: gold.base }),
  box({ x: -54, y: -58, w: 108, h: 66, r: 16, fill: lacquer.base }),
  [-44, 46, -24, 26].map((x, i) => coin({ x, y: i < 2 ? -4 : -14, size: 34 })),
  diamond({ x: 26, y: -30, size: 40 }),
  ingot({ x: -10, y: -14, size: 68 }),
  box({ x: -68, y: 4, w: 136, h: 66, r: 12, fill: lacquer.base }),
  box({ x: -68, y: 4, w: 136, h: 59, r: 12, fill: lacquer.face }),
  [-52, 38].map((x) => box({ x, y: 4, w: 14, h: 66, fill: ramp(gold.face, gold.base) })),
  box({ x: -72, y: 0, w: 144, h: 15, r: 7, fill: ramp(gold.light, gold.face) }),
  box({ x: -15, y: 8, w: 30, h: 34, r: 9, fill: gold.face }),
  disc({ y: 22, r: 5, fill: gold.ink }),
  shape({ d: 'M0 24 V33', stroke: gold.ink, width: 4 }),
];

/**
 * The ivory disc is 2 wider all round than the coloured one and is left showing as a ring. The
 * mark is white, so `fill` has to be dark enough to carry it.
 */
const seal = (name: 'lock' | 'check', fill: string) =>
  centred(
    { w: 28 },
    disc({ r: 14, fill: palette.ivory }),
    disc({ r: 12, fill }),
    mark({ name, size: 18, fill: '#FFFFFF' }),
  );

/**
 * Tab signs arrive as ready marks and only need a frame, while the two seals bring their own.
 */
export default {
  ...each('shop/tab/', signs, (marks) => centred({ w: 36 }, marks)),
  'shop/level': centred({ w: 36 }, icon({ size: 36, name: 'glowing-star' })),
  'shop/chest': centred({ w: 150 }, chest),
  'shop/lock': seal('lock', palette.inkSoft),
  'shop/claimed': seal('check', palette.leaf),
} satisfies Sheet;

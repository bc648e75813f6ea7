/** The safe box's window: the purse, the safe, and the way between them. */
import { material } from '../../src/Public/kit/palette.ts';
import { coinHeap } from '../kit/lobby.ts';
import { box, disc, icon, piece, place, ramp, shape } from '../kit/pen.ts';
import { centred, type Sheet } from '../sheet.ts';

const { gold, jade } = material;
/**
 * It is drawn twice, in dark gold 4 lower and then in bright gold, so the lower copy shows as the
 * arrow's thickness. Sharing one path keeps the two in line.
 */
const ARROW = 'M-52 -11 H18 V-26 L54 0 L18 26 V11 H-52 Z';

/**
 * The safe is built from back to front: its feet start at y 46, above the body's lower edge at 54,
 * and are covered there. The hinges straddle the door's left edge at x -54. Each bar of the wheel
 * runs through the centre, so three bars turned by 0, 60 and 120 degrees make six spokes, and the
 * hub hides where they cross.
 */
export default {
  'safe/purse': centred(
    { w: 170, h: 130 },
    icon({ x: -18, y: -2, size: 128, name: 'money-bag' }),
    coinHeap({ x: 46, y: 46, size: 40, count: 2 }),
  ),
  'safe/box': centred(
    { w: 150, h: 130 },
    [-52, 28].map((x) => box({ x, y: 46, w: 24, h: 18, r: 5, fill: gold.base })),
    piece({ x: -68, y: -62, w: 136, h: 116, look: jade, depth: 7 }),
    box({ x: -54, y: -49, w: 108, h: 85, r: 12, fill: jade.base }),
    box({ x: -51, y: -46, w: 102, h: 78, r: 10, fill: ramp(jade.light, jade.face) }),
    [-36, 6].map((y) => box({ x: -59, y, w: 12, h: 17, r: 4, fill: gold.face })),
    place(
      { x: 4, y: -7 },
      [0, 60, 120].map((turn) => place({ turn }, shape({ d: 'M-29 0 H29', stroke: gold.base, width: 8 }))),
      disc({ y: 2, r: 22, fill: gold.base }),
      disc({ r: 21, fill: ramp(gold.light, gold.face) }),
      box({ x: -6, y: -6, w: 12, h: 12, r: 2, fill: gold.ink }),
    ),
  ),
  'safe/arrow': centred(
    { w: 120, h: 64 },
    place({ y: 4 }, shape({ d: ARROW, fill: gold.base, stroke: gold.base, width: 6 })),
    shape({ d: ARROW, fill: gold.face, stroke: gold.face, width: 6 }),
  ),
} satisfies Sheet;

/** The bill list's marks and its empty page, and the signs of the replay bar. */
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { pandaHead } from '../kit/panda.ts';
import { box, disc, piece, place, shape, text } from '../kit/pen.ts';
import { centred, type Sheet } from '../sheet.ts';

/**
 * The stroke has the fill's colour, so a sign grows by 1.5 on every side. Paths must allow for
 * that within the half width of 16: the tip of `faster` at x 14 comes to 15.5.
 */
const solid = (d: string, fill: string) => centred({ w: 32 }, shape({ d, fill, stroke: fill, width: 3 }));

/**
 * The plate takes its surface and the words their ink from the same `look`, so the two stay
 * matched. The words sit at y -2, near the middle of a face that runs from -13 to 10.
 */
const tag = (look: Material, words: string) =>
  centred(
    { w: 48, h: 28 },
    piece({ x: -23, y: -13, w: 46, h: 23, r: 8, look, depth: 2 }),
    text({ y: -2, size: 16, fill: look.ink, words }),
  );

/** The host looks over a score pad with nothing on it. */
const emptyPad = centred(
  { w: 200, h: 210 },
  disc({ y: 94, r: 84, ry: 9, fill: palette.sand, alpha: 0.5 }),
  pandaHead({ y: -40, size: 128, turn: -6 }),
  place(
    { y: 46, turn: 3 },
    piece({ x: -72, y: -44, w: 144, h: 84, r: 12, look: { ...material.ivory, face: palette.cream }, depth: 5 }),
    [-14, 4, 22].map((y) => box({ x: -50, y, w: 100, h: 4, r: 2, fill: palette.sand })),
    [-48, 48].map((x) => disc({ x, y: -42, r: 17, ry: 14, fill: '#2B2F3A' })),
  ),
);

/**
 * The path of `slower` is that of `faster` with every x negated, so a change to one has to be
 * mirrored in the other. The exit sign is given a stroke and no fill, being made of open lines.
 */
export default {
  'replay/play': solid('M-6 -10 L11 0 L-6 10 Z', material.gold.ink),
  'replay/pause': solid('M-8 -9 H-4 V9 H-8 Z M4 -9 H8 V9 H4 Z', material.gold.ink),
  'replay/faster': solid('M-11 -8 L0 0 L-11 8 Z M3 -8 L14 0 L3 8 Z', palette.ink),
  'replay/slower': solid('M11 -8 L0 0 L11 8 Z M-3 -8 L-14 0 L-3 8 Z', palette.ink),
  'replay/exit': centred(
    { w: 32 },
    shape({ d: 'M0 -11 H-10 V11 H0 M-2 0 H12 M7 -6 L13 0 L7 6', stroke: palette.ivory, width: 3.6 }),
  ),
  'replay/owner': tag(material.gold, '房主'),
  'replay/dissolver': tag(material.plum, '解散'),
  'replay/empty': emptyPad,
} satisfies Sheet;

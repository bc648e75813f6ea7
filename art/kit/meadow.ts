/** The meadow of the zodiac table, its holes, and the mallets. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { star } from './animals.ts';
import { box, disc, glow, icon, place, ramp, shape } from './pen.ts';

/** Scatters evenly, and the same at every build. */
const spread = (i: number, step: number) => (i * step) % 1;

/**
 * The opacity belongs to the group, so the overlapping white parts fade as one and show no seams.
 * Both discs end above 26, the bottom of the box, which keeps the base flat.
 */
const cloud = (x: number, y: number, scale: number) =>
  place(
    { x, y, scale, alpha: 0.92 },
    box({ x: -60, w: 130, h: 26, r: 13, fill: '#FFFFFF' }),
    disc({ x: -18, y: 4, r: 20, fill: '#FFFFFF' }),
    disc({ x: 16, y: -2, r: 27, fill: '#FFFFFF' }),
  );

/**
 * `x`, `y` is the foot of the trunk, so trees of different scale stand on the ground where they
 * are put. The crown's list reuses the names `x` and `y` for places relative to that foot. Its
 * largest disc comes last and overlaps the two at the sides.
 */
const tree = (x: number, y: number, scale: number) =>
  place(
    { x, y, scale },
    disc({ r: 44, ry: 9, fill: material.leaf.base, alpha: 0.25 }),
    box({ x: -7, y: -46, w: 14, h: 48, r: 5, fill: '#8A5228' }),
    [
      [-28, -58, 27],
      [28, -58, 27],
      [0, -80, 36],
    ].map(([x, y, r]) => disc({ x, y, r, fill: ramp('#6CC24A', '#2F8A3A') })),
    [-26, 4, 28].map((x, i) => disc({ x, y: i % 2 ? -88 : -58, r: 5, fill: '#FF7A59' })),
  );

/**
 * `x`, `y` is the foot of the middle blade. For (100, 200) the blades start at (93, 192), (100,
 * 188) and (107, 192) and run down to y = 200, at x = 97, 100 and 103.
 */
const tuft = (x: number, y: number, stroke = '#4C9E35') =>
  shape({ d: `M${x - 7} ${y - 8} l4 8 M${x} ${y - 12} v12 M${x + 7} ${y - 8} l-4 8`, stroke, width: 3 });

/**
 * Petals sit 4.5 from the middle with a radius of 3.4, so neighbours overlap but leave a small gap
 * at the centre. The gold disc covers it and must come last.
 */
const daisy = (x: number, y: number, fill: string) =>
  place(
    { x, y },
    [0, 72, 144, 216, 288].map((turn) => place({ turn }, disc({ y: -4.5, r: 3.4, fill }))),
    disc({ r: 2.6, fill: palette.gold }),
  );

/**
 * Pickets are 14 wide and repeat every 40. Their feet reach 182, while the lawn starts at 178 and
 * is painted after them, so it hides the lower ends.
 */
const fence = Array.from({ length: 36 }, (_, i) =>
  shape({ d: `M${i * 40 + 4} 182 v-32 l7 -8 l7 8 v32 Z`, fill: '#FFF6DF', stroke: '#D9C199', width: 1.5 }),
);

/** 1400 x 640. */
export const meadow = () => [
  box({ w: 1400, h: 200, fill: ramp('#62C3F0', '#D6F4FA') }),
  disc({ x: 700, y: 50, r: 190, fill: glow('#FFF6B8') }),
  disc({ x: 700, y: 56, r: 36, fill: '#FFE873' }),
  [cloud(110, 60, 1), cloud(600, 66, 0.6), cloud(810, 40, 0.5), cloud(1290, 50, 0.9)],
  shape({ d: 'M0 130 Q160 70 360 122 T760 118 T1120 108 T1400 112 V220 H0 Z', fill: '#9AD9A0' }),
  shape({ d: 'M0 150 Q260 110 520 146 T1000 140 T1400 136 V220 H0 Z', fill: '#7CCB6E' }),
  [156, 170].map((y) => box({ y, w: 1400, h: 5, fill: '#E8D5AC' })),
  fence,
  box({ y: 178, w: 1400, h: 462, fill: ramp('#B4E264', '#7CC443', '#58AB38') }),
  disc({ x: 700, y: 370, r: 560, ry: 230, fill: glow('#E4F78C'), alpha: 0.6 }),
  Array.from({ length: 70 }, (_, i) => tuft(spread(i, 0.618) * 1400, 205 + spread(i, 0.377) * 420)),
  Array.from({ length: 44 }, (_, i) =>
    daisy(spread(i + 3, 0.755) * 1400, 200 + spread(i + 3, 0.57) * 370, i % 3 ? '#FFFFFF' : '#FFB3C7'),
  ),
  [tree(70, 236, 1.25), tree(262, 208, 0.9), tree(1150, 204, 0.8), tree(1335, 240, 1.3)],
  [icon({ x: 150, y: 420, size: 64, name: 'sunflower' }), icon({ x: 96, y: 452, size: 48, name: 'tulip' })],
  [icon({ x: 1296, y: 440, size: 46, name: 'mushroom' }), icon({ x: 1344, y: 400, size: 56, name: 'sunflower' })],
  shape({ d: 'M0 562 Q350 540 700 556 T1400 552 V640 H0 Z', fill: '#4A9A33' }),
  shape({ d: 'M0 570 Q350 548 700 564 T1400 560 V640 H0 Z', fill: ramp('#F2DDA8', '#DFC083') }),
];

/** Around the middle of its opening. */
export const hole = () => [
  disc({ y: 12, r: 84, ry: 32, fill: material.leaf.base, alpha: 0.3 }),
  disc({ y: 3, r: 77, ry: 32, fill: ramp('#D39A55', '#A86A32') }),
  disc({ r: 62, ry: 22, fill: ramp('#5B3216', '#21100A') }),
];

/** The front of that hole, which hides an animal's lower end. */
export const lip = () => [
  shape({ d: 'M-77 3 A77 36 0 0 0 77 3 L62 0 A62 17 0 0 1 -62 0 Z', fill: ramp('#C98A48', '#96592A') }),
  shape({ d: 'M-61 4 A63 18 0 0 0 61 4', stroke: '#E8B673', width: 3.5 }),
  [-42, -8, 30].map((x, i) => disc({ x, y: i === 1 ? 30 : 26, r: 5, ry: 3, fill: '#7F4820' })),
  [tuft(-66, 30, '#3F9130'), tuft(58, 36, '#3F9130')],
];

/**
 * The index is the grade, so the order matters. `colours` holds light, dark and edge; the first
 * two go through `ramp`, which cuts off the first character, so they must be hex colours with a
 * leading #.
 */
const HEADS = [
  { colours: ['#EDBE7F', '#C0803E', '#6E3F17'], band: '#9A5F28' },
  { colours: ['#D5D9DB', '#8B9499', '#464E54'], band: '#6B747A' },
  { colours: ['#8BE8C8', '#22907A', '#0B4A43'], band: '#E9FFF6' },
  { colours: ['#D3A8F2', '#7C4C9F', '#3F2159'], band: '#F1F3FA' },
  { colours: ['#FFF3B0', '#FFB81F', '#A85F08'], band: palette.lacquer },
];

/** Upright, in a field of 110 x 130 around the origin. `grade` is 0 for wood and 4 for gold. */
export function mallet(grade: number) {
  // A grade without an entry throws here.
  const { colours, band } = HEADS[grade];
  const [light, dark, edge] = colours;
  // The head grows from 72 x 42 at grade 0 to 100 x 54 at grade 4. With the outline of 2 on each
  // side that makes 104, still within the field of 110; one more step would give 111.
  const [w, h] = [72 + grade * 7, 42 + grade * 3];
  const block = (x: number, w: number, h: number, r: number, fill: string) => [
    box({ x: x - w / 2 - 2, y: -h / 2 - 2, w: w + 4, h: h + 4, r: r + 2, fill: edge }),
    box({ x: x - w / 2, y: -h / 2, w, h, r, fill }),
  ];
  // The handle reaches up to -21 and the smallest head down to -11, so the head must be painted
  // later to cover the handle's end. The shine starts 23 in from each side, just inside the bands,
  // which end at 20. Grades 0 and 1 yield false instead of a star, and `place` drops it.
  return [
    place({ y: 20 }, block(0, 12, 82, 6, grade > 3 ? palette.lacquer : '#C98A48')),
    place({ y: 48 }, block(0, 16, 26, 6, dark)),
    place(
      { y: -32 },
      block(0, w, h, 12, ramp(light, dark)),
      [-1, 1].map((side) => block(side * (w / 2 - 14), 8, h + 3, 3, band)),
      box({ x: 23 - w / 2, y: 5 - h / 2, w: w - 46, h: 5, r: 2.5, fill: '#FFFFFF', alpha: 0.55 }),
      grade > 1 && place({ y: 3 }, star(6 + grade * 2, band, edge)),
    ),
  ];
}

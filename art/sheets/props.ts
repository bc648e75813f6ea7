/** The eight charm props, and what their flights are made of. */
import { palette } from '../../src/Public/kit/palette.ts';
import { box, disc, glow, icon, type Marks, place, ramp, shape, text } from '../kit/pen.ts';
import { centred, each, type Sheet } from '../sheet.ts';

/**
 * Spreads the drawings evenly round the origin: a count of 3 turns them by 0, 120 and 240 degrees.
 * Each must be drawn away from the origin, pointing up, or the copies would pile up in the middle.
 * A count of 0 gives an empty list.
 */
const turns = (count: number, draw: (i: number) => Marks) =>
  Array.from({ length: count }, (_, i) => place({ turn: (i * 360) / count }, draw(i)));

/**
 * Drawn about the origin because it is used twice: alone under the key `note`, whose size of 42 is
 * the width of the outer box, and three times in `qian`, where each copy gets its own shift, turn
 * and scale.
 */
const note = [
  box({ x: -21, y: -11, w: 42, h: 22, r: 3, fill: '#C2363F' }),
  box({ x: -19, y: -9, w: 38, h: 18, r: 2, fill: ramp('#FFB9B4', '#F58384') }),
  disc({ r: 7.5, fill: '#FFE9E0' }),
  text({ size: 12, weight: 900, fill: '#C2363F', words: '¥' }),
];

/**
 * The order is from back to front. Stock, grip and barrel run a little way under the body (the
 * stock ends at x -18, the body begins at -20), so the body hides their joints. The round drum
 * comes last and lies over everything.
 */
const gun = place(
  { turn: -8 },
  shape({ d: 'M-35 -7 L-18 -6 V5 L-35 12 Z', fill: ramp('#C9763C', '#7A3320'), stroke: '#5B2414' }),
  shape({ d: 'M-15 3 H-7 L-10 19 H-18 Z', fill: palette.wood, stroke: '#5B2414' }),
  box({ x: 8, y: -7, w: 26, h: 7, r: 2, fill: ramp('#B8C4CF', '#4A5663') }),
  [15, 20, 25].map((x) => box({ x, y: -8.5, w: 2.5, h: 10, r: 1, fill: '#37414C' })),
  box({ x: 31, y: -12, w: 5, h: 13, r: 1.5, fill: '#37414C' }),
  box({ x: -20, y: -11, w: 33, h: 16, r: 4, fill: ramp('#8B99A8', '#37414C') }),
  box({ x: -15, y: -8, w: 22, h: 2.5, r: 1, fill: '#D5DEE6' }),
  disc({ x: 4, y: 10, r: 11, fill: palette.amber }),
  disc({ x: 4, y: 9, r: 9, fill: ramp('#FFEBA3', '#FFC93C') }),
  disc({ x: 4, y: 9, r: 3, fill: palette.amber }),
);

/**
 * Each petal is a dark disc under a slightly smaller light one. With r 42 the dark one spans y
 * -42.84 to -0.84 and the light one -41.16 to -0.84, so the rim shows at the outer end and closes
 * up at the heart.
 */
const petals = (r: number, count: number, turn: number, light: string, dark: string) =>
  place(
    { turn },
    turns(count, () => [
      disc({ y: -r * 0.52, r: r * 0.56, ry: r * 0.5, fill: '#8C0F2A' }),
      disc({ y: -r * 0.5, r: r * 0.53, ry: r * 0.48, fill: ramp(light, dark) }),
    ]),
  );

/**
 * Leaves come first, since only their tips, out to 54, should show beyond petals that reach about
 * 43. The petal rings then go from large to small, each lying on the one before, and their
 * differing counts and turns keep the petals from lining up.
 */
const bloom = [
  place(
    { turn: 30 },
    turns(3, () => shape({ d: 'M0 -20 Q20 -38 0 -54 Q-20 -38 0 -20', fill: ramp('#8FD060', '#2C6522') })),
  ),
  petals(42, 6, 0, '#FF6B81', '#C4173C'),
  petals(31, 5, 30, '#FF5570', '#B01234'),
  petals(20, 4, 10, '#F9435F', '#A00F2E'),
  shape({ d: 'M1 1 a2 2 0 1 1 2 -3 a5 5 0 1 1 -8 -1', stroke: '#7A0A22' }),
];

/**
 * Marks are drawn about the origin, and the size is the width of the frame they must fit. In
 * `cloud` the outer loop paints all five dark discs, 3 lower, before any light one, so the dark
 * shows only along the foot; swapping the loops would put dark edges between the puffs. In `bow`
 * the widths 8 and 4.5 leave an amber edge round the gold.
 */
const drawn: Record<string, [size: number, marks: Marks]> = {
  qian: [72, [-26, -4, 18].map((turn, i) => place({ x: i * 3 - 3, y: i * 10 - 10, turn, scale: 1.45 }, note))],
  jiqiang: [72, gun],
  poshui: [72, [icon({ size: 66, y: 3, name: 'bucket' }), icon({ x: 20, y: -20, size: 32, name: 'sweat-droplets' })]],
  note: [42, note],
  bloom: [108, bloom],
  petal: [20, shape({ d: 'M0 9 Q-14 -2 -5 -9 Q0 -6 5 -9 Q14 -2 0 9', fill: ramp('#FF8FA0', '#D81E45') })],
  bow: [
    84,
    [
      shape({ d: 'M-12 -38 V38', stroke: palette.ivory, width: 1.5 }),
      [palette.amber, palette.gold].map((stroke, i) =>
        shape({ d: 'M-16 -41 Q-6 -36 6 -26 Q18 -12 8 0 Q18 12 6 26 Q-6 36 -16 41', stroke, width: 8 - i * 3.5 }),
      ),
    ],
  ],
  arrow: [
    96,
    [
      shape({ d: 'M-42 0 H36', stroke: palette.gold, width: 4 }),
      shape({ d: 'M47 0 L32 -8 L35 0 L32 8 Z', fill: '#FFEBA3', stroke: palette.amber, width: 1.5 }),
      shape({ d: 'M-28 0 L-36 -8 H-47 L-41 0 L-47 8 H-36 Z', fill: '#FFD3DE', stroke: '#F0628A', width: 1.5 }),
    ],
  ],
  cloud: [
    110,
    [3, 0].map((y) =>
      [
        [-32, 6, 19],
        [-8, -8, 25],
        [18, -2, 22],
        [36, 8, 16],
        [0, 9, 17],
      ].map(([x, top, r]) => disc({ x, y: top + y, r, fill: y ? '#2B3350' : ramp('#8B95B8', '#4C5678') })),
    ),
  ],
  drench: [
    104,
    [
      shape({
        d: 'M-14 -52 Q-48 -40 -46 10 V34 q6 12 12 0 q5 -10 9 0 V44 q7 12 14 0 V34 q5 -9 10 0 q7 12 14 0 q4 -8 8 0 V42 q6 12 12 0 V30 q7 8 13 -2 Q48 -40 10 -52 Z',
        fill: ramp('#C9F3FF', '#3AAEE6'),
        stroke: '#E9FBFF',
      }),
      shape({ d: 'M-28 -18 Q-34 0 -33 18 M-6 -34 V-6 M22 -22 Q30 -4 29 12', stroke: '#FFFFFF', width: 4, alpha: 0.8 }),
    ],
  ],
  flash: [96, [disc({ r: 48, fill: glow('#FFE27A') }), disc({ r: 30, fill: glow('#FFFFFF') })]],
  ji: [72, icon({ size: 72, name: 'rooster' })],
};

/**
 * Here the second member is an icon's name instead of marks, and the one size serves as both the
 * frame's width and the icon's size.
 */
const icons: Record<string, [size: number, name: string]> = {
  qiubite: [72, 'heart-with-arrow'],
  hua: [72, 'rose'],
  dian: [72, 'high-voltage'],
  tuoxie: [72, 'thong-sandal'],
  heart: [44, 'red-heart'],
  star: [26, 'star'],
  bang: [56, 'collision'],
  drop: [22, 'droplet'],
  feather: [28, 'feather'],
  fist: [64, 'right-facing-fist'],
};

/**
 * Both tables share one prefix, so a key used in both would keep only the picture from `icons`,
 * which is spread last.
 */
export default {
  ...each('props/', drawn, ([w, marks]) => centred({ w, scale: 2.5 }, marks)),
  ...each('props/', icons, ([size, name]) => centred({ w: size, scale: 2.5 }, icon({ size, name }))),
} satisfies Sheet;

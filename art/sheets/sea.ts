/** The fish table but for its creatures: water, cannons, shells, rewards and signs. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, glow, icon, lettering, type Marks, piece, place, ramp, ring, shape, text } from '../kit/pen.ts';
import { both, count } from '../kit/sea/brush.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

const GOLD = ramp('#FFEBA3', '#FFC93C', '#E8A020');
/**
 * Sets copies evenly round the origin, 30 degrees apart for 12. The callers draw one copy reaching
 * up from the origin or lying above it, and the turn does the rest.
 */
const around = (times: number, draw: (i: number) => Marks) =>
  count(times).map((i) => place({ turn: (i * 360) / times }, draw(i)));
/**
 * The brackets round `from + i` matter: without them the numbers would be joined as text, and the
 * second picture from 1 would end in 11 instead of 2.
 */
const numbered = (prefix: string, from: number, pictures: Sheet[string][]) =>
  Object.fromEntries(pictures.map((one, i) => [prefix + (from + i), one]));

/**
 * Layers go from far to near: water, light, ridges, sand, then what lies on the sand. The specks
 * take their places from remainders of `i` and not from chance, so each drawing is the same: speck
 * 5 has x 1555 % 1400 = 155 and y 652 + 185 % 60 = 657. The remainder by 60 keeps their centres
 * between y 652 and 711, on the sand.
 */
const water = [
  box({ w: 1400, h: 720, fill: ramp('#45C6D2', '#2399BE', '#1673A4', '#11608F') }),
  disc({ x: 700, y: -40, r: 760, ry: 420, fill: glow('#B8FFF2'), alpha: 0.35 }),
  shape({ d: 'M0 470 Q120 430 250 500 T520 560 T860 545 T1150 490 T1400 440 V720 H0Z', fill: '#12608F', alpha: 0.4 }),
  shape({
    d: 'M0 410 Q130 380 190 470 Q290 480 340 660 H0Z M1400 420 Q1250 400 1200 500 Q1100 520 1060 660 H1400Z',
    fill: '#0F5480',
    alpha: 0.6,
  }),
  shape({ d: 'M0 530 Q200 500 280 660 H0Z M1400 540 Q1200 510 1140 660 H1400Z', fill: '#0D4A73' }),
  shape({ d: 'M0 630 Q200 612 420 640 T840 642 T1400 622 V720 H0Z', fill: '#C9B68A' }),
  shape({ d: 'M0 662 Q260 644 520 668 T1000 664 T1400 656 V720 H0Z', fill: '#E6D3A0' }),
  count(46).map((i) =>
    disc({
      x: (i * 311) % 1400,
      y: 652 + ((i * 37) % 60),
      r: 2 + (i % 3),
      ry: 1.4 + (i % 3) / 2,
      fill: '#B39E70',
      alpha: 0.6,
    }),
  ),
  icon({ x: 205, y: 540, size: 112, name: 'coral' }),
  icon({ x: 1200, y: 552, size: 100, name: 'coral', flip: true }),
  icon({ x: 668, y: 655, size: 34, name: 'spiral-shell', turn: 20 }),
  place(
    { x: 742, y: 660, turn: 14 },
    around(5, () => shape({ d: 'M-5 0 L0 -15 L5 0Z', fill: '#F58A5C', stroke: '#F58A5C', width: 4 })),
  ),
];

/**
 * This is one string of raw SVG, because the beams need a gradient of their own, found by the id
 * `fall`. The three beams lie inside one another, so the middle is brightest, and the gradient
 * fades them towards the foot. Without the `join`, adding the array to a string would put commas
 * between the shapes.
 */
const shaft =
  '<linearGradient id="fall" x2="0" y2="1"><stop stop-color="#FFF"/><stop offset="1" stop-color="#FFF" stop-opacity="0"/></linearGradient>' +
  [0, 12, 24]
    .map((inset) =>
      shape({ d: `M${50 + inset} 0 H${150 - inset} L${200 - inset} 600 H${inset}Z`, fill: 'url(#fall)', alpha: 0.4 }),
    )
    .join('');

/**
 * Coordinates start at the frame's corner here, not at its middle. The foot ends at y 170, the
 * frame's lower edge, and the second path is the vein, laid over the blade.
 */
const weed = [
  shape({ d: 'M14 170 Q-6 120 14 80 T18 6 Q44 50 32 90 T34 170Z', fill: ramp('#4FD6A0', '#13806B') }),
  shape({ d: 'M20 6 Q30 50 22 86 T24 170', stroke: '#0E6B5C', width: 1.5, alpha: 0.5 }),
];

/**
 * The order is the rank: the index sets the width, mouths and fins in `barrel` and the size in
 * `shell`, and index 0 becomes picture 1. Moving an entry therefore changes its shape as well as
 * its colour, and `barrel` also singles out index 5.
 */
const LEVELS = [
  material.sea,
  material.jade,
  material.leaf,
  material.plum,
  material.lacquer,
  { ...material.gold, face: '#FFB01F' },
];

/** It points up, and turns about (0, 22). Higher levels are wider, and have more mouths and fins. */
function barrel({ light, face, base }: (typeof LEVELS)[number], i: number) {
  // Half the width goes from 17 to 25 over the six levels, and the mouths go 1, 1, 2, 2, 3, 3.
  const [half, mouths] = [17 + i * 1.6, 1 + Math.floor(i / 2)];
  // The mouths share the body's width less 3 on either side. At index 4 that is (46.8 - 6) / 3 =
  // 13.6 each.
  const bore = (2 * half - 6) / mouths;
  // Fins come first, then mouths, then the body, which covers the inner edges of the fins and the
  // feet of the tubes; the collar at y -12 hides the seam. Only odd indexes, the second, fourth
  // and sixth levels, have fins. At index 5 they reach x 40, close to the frame's 42, so a wider
  // barrel would need a wider frame.
  return [
    i % 2 === 1 &&
      both((side) =>
        shape({
          d: `M${side * half} -12 L${side * (half + 15)} 10 V30 L${side * half} 22Z`,
          fill: GOLD,
          stroke: palette.amber,
        }),
      ),
    count(mouths).map((k) => {
      // Taking half of `mouths` from `k` centres the row: three mouths of 13.6 start at -20.4,
      // -6.8 and 6.8. With three, the outer two begin 6 lower, so the middle one stands out; one
      // or two mouths are all of full height.
      const [x, top] = [(k - mouths / 2) * bore, mouths === 3 && k !== 1 ? -46 : -52];
      return [
        shape({ d: `M${x + 1} ${top + 6} h${bore - 2} V10 H${x + 1}Z`, fill: face, stroke: base }),
        box({ x: x + bore * 0.2, y: top + 12, w: bore * 0.18, h: 36, r: 2, fill: light, alpha: 0.8 }),
        box({ x: x - 2, y: top, w: bore + 4, h: 13, r: 5, fill: palette.amber }),
        box({ x: x - 2, y: top, w: bore + 4, h: 10, r: 5, fill: GOLD }),
      ];
    }),
    shape({
      d: `M${2 - half} -8 H${half - 2} Q${half + 8} 44 0 46 Q${-half - 8} 44 ${2 - half} -8Z`,
      fill: ramp(light, face, face),
      stroke: base,
    }),
    box({ x: -half - 2, y: -12, w: 2 * half + 4, h: 11, r: 5, fill: palette.amber }),
    box({ x: -half - 2, y: -12, w: 2 * half + 4, h: 8, r: 4, fill: GOLD }),
    disc({ y: 18, r: 10, fill: palette.amber }),
    disc({ y: 17, r: 8.5, fill: i === 5 ? palette.lacquer : GOLD }),
  ];
}

/**
 * The nose points up and the flame trails below, matching the barrel's direction. The scale covers
 * the whole group, from 1.05 at the first level to 1.45 at the sixth, so every part keeps its
 * proportions.
 */
const shell = ({ light, face }: (typeof LEVELS)[number], i: number) =>
  place(
    { scale: 1.05 + i * 0.08 },
    disc({ r: 19, ry: 24, fill: glow('#FFE27A') }),
    shape({ d: 'M-7 2 L0 30 L7 2Z', fill: light, alpha: 0.6 }),
    shape({ d: 'M0 -17 Q11 -4 8 5 Q0 14 -8 5 Q-11 -4 0 -17Z', fill: face, stroke: '#FFF6D0', width: 2 }),
    disc({ y: -1, r: 3.6, ry: 7, fill: '#FFFFFF' }),
  );

/**
 * Each of the 12 sectors draws one spoke and the threads to the next. A thread ends at (25,
 * -43.3), which is (0, -50) turned by 30 degrees, so another number of sectors would need another
 * end point. Dividing the stroke by the scale cancels the shrinking: 1.6 / 0.36 drawn at 0.36 is
 * 1.6 again.
 */
const net = [
  disc({ r: 52, fill: glow('#FFFFFF'), alpha: 0.3 }),
  around(12, () => [
    shape({ d: 'M0 -5 V-50', stroke: '#F2FDFF', width: 1.6 }),
    [0.36, 0.68, 1].map((scale) =>
      place({ scale }, shape({ d: 'M0 -50 Q11.5 -43 25 -43.3', stroke: '#F2FDFF', width: 1.6 / scale })),
    ),
    disc({ y: -50, r: 3.4, fill: palette.gold }),
  ]),
];

/**
 * Everything follows from `r` and `width`, so one drawing serves the large aim and the small tool
 * sign. The ticks cross the ring, from 0.55 to 1.28 of its radius; at r 52 they end at 66.6,
 * inside the aim's half width of 70. The aim lays a red copy of width 5 over a white one of 9,
 * which leaves a white edge of 2.
 */
const sights = (r: number, stroke: string, width: number) => [
  ring({ r, stroke, width }),
  around(4, () => shape({ d: `M0 ${-r * 0.55} V${-r * 1.28}`, stroke, width })),
  disc({ r: width * 0.8, fill: stroke }),
];

/** Turned by so many eighths of a half turn. */
function coin(eighths: number) {
  // The cosine narrows the coin as it turns: 1 at 0, about 0.71 at 2. At 4 it would be nothing, so
  // the floor of 0.12 keeps a sliver of the coin seen edge on.
  const face = Math.max(0.12, Math.abs(Math.cos((eighths * Math.PI) / 8)));
  // The dark rim slides out by up to 3, furthest when the coin is edge on, and stands for its
  // thickness. From 0 to 7 the sine is not negative, so the rim stays on one side, and the step
  // after 7 comes back to the look of 0.
  const edge = 3 * Math.sin((eighths * Math.PI) / 8);
  return [
    disc({ x: edge, y: 1, r: 24 * face + 1, ry: 24, fill: palette.amber }),
    disc({ r: 23 * face, ry: 23, fill: GOLD }),
    ring({ r: 17 * face, ry: 17, stroke: palette.amber, width: 1.6 }),
    box({ x: -6 * face, y: -6, w: 12 * face, h: 12, r: 1.5, fill: '#8A4A0C' }),
  ];
}

/**
 * The lid and coins are painted before the front, which hides the lower parts of the coins and
 * makes them lie inside. Each coin's `x` is also its turn, so the one at -42 leans 42 degrees one
 * way and the one at 42 as far the other.
 */
const chest = [
  shape({ d: 'M-62 -6 L-54 -54 Q0 -72 54 -54 L62 -6Z', fill: palette.wine, stroke: palette.gold, width: 6 }),
  [
    [-42, -8],
    [42, -8],
    [-22, -18],
    [22, -20],
    [0, -28],
    [-6, -8],
    [18, -4],
  ].map(([x, y]) => place({ x, y, scale: 0.7, turn: x }, coin(1))),
  box({ x: -66, y: -4, w: 132, h: 62, r: 10, fill: palette.amber }),
  box({ x: -61, w: 122, h: 52, r: 6, fill: ramp('#F0603C', '#A82C1A') }),
  [-48, 36].map((x) => box({ x, y: -4, w: 12, h: 60, fill: GOLD })),
  box({ x: -68, y: -6, w: 136, h: 12, r: 6, fill: GOLD }),
  disc({ y: 18, r: 14, fill: GOLD }),
  shape({ d: 'M0 14 V25', stroke: palette.wine, width: 6 }),
];

/**
 * The sign is drawn about its own origin and lifted by 13 here, leaving room for the words at y
 * 18. The result is already a framed picture, which is why the export hands these on unchanged.
 */
function tool(look: typeof material.ivory, words: string, sign: Marks) {
  return centred(
    { w: 76 },
    piece({ x: -36, y: -38, w: 72, h: 76, r: 26, look }),
    place({ y: -13 }, sign),
    text({ y: 18, size: 18, fill: look.ink, words }),
  );
}

/**
 * The middle shell has x 0, which counts as false, so it starts at -15 while its neighbours start
 * at -10. Each is 9 wide at the foot, leaving gaps of 3 there.
 */
const salvo = (fill: string) =>
  [-12, 0, 12].map((x) => shape({ d: `M${x} ${x ? -10 : -15} q7 8 4.5 22 h-9 q-2.5 -14 4.5 -22Z`, fill }));
/**
 * The bars cover x -11 to -3 and 3 to 11, even about the middle.
 */
const pause = (fill: string) => [-11, 3].map((x) => box({ x, y: -12, w: 8, h: 23, r: 3, fill }));

/**
 * Marks in `centred` are placed from the middle of the frame and those in `picture` from its
 * corner, which is why the clock's ring alone is given the centre (42, 42). Coins are numbered
 * from 0 to 7, one for each eighth, but barrels and shells from 1 to 6. The grey tools repeat the
 * signs of the live ones in stone, so a changed sign carries over to both.
 */
export default {
  'sea/water': picture({ w: 1400, h: 720, scale: 1, whole: true }, water),
  'sea/shaft': picture({ w: 200, h: 600, scale: 0.25, whole: true }, shaft),
  'sea/weed': picture({ w: 48, h: 170 }, weed),
  'sea/bubble': centred(
    { w: 20 },
    disc({ r: 9, fill: '#FFFFFF', alpha: 0.15 }),
    ring({ r: 9, stroke: '#FFFFFF', width: 1.2, alpha: 0.7 }),
    disc({ x: -3, y: -3, r: 2, fill: '#FFFFFF' }),
  ),
  'sea/mount': centred(
    { w: 88 },
    disc({ y: 3, r: 43, fill: palette.amber }),
    disc({ r: 43, fill: GOLD }),
    disc({ r: 33, fill: palette.wood }),
    around(10, () => disc({ y: -38, r: 2, fill: palette.amber })),
  ),
  'sea/flash': centred(
    { w: 64 },
    disc({ r: 32, fill: glow('#FFE27A') }),
    around(7, () => shape({ d: 'M-5 0 L0 -25 L5 0Z', fill: '#FFFBE0' })),
  ),
  'sea/net': centred({ w: 108 }, net),
  'sea/clock': picture({ w: 84, whole: true }, ring({ x: 42, y: 42, r: 36, stroke: palette.gold, width: 8 })),
  'sea/rays': centred(
    { w: 220, scale: 1 },
    disc({ r: 110, fill: glow('#FFE27A') }),
    around(12, () => shape({ d: 'M0 0 L-11 -104 Q0 -110 11 -104Z', fill: '#FFF3B8', alpha: 0.45 })),
  ),
  'sea/chest': centred({ w: 140, h: 130 }, chest),
  'sea/gift': centred({ w: 96 }, icon({ size: 96, name: 'wrapped-gift' })),
  'sea/warning': centred({ w: 64 }, icon({ size: 64, name: 'warning' })),
  'sea/boss': centred(
    { w: 400, h: 90 },
    lettering({ size: 76, fill: ramp('#FFFBE0', '#FFC93C'), edge: palette.wine, spacing: 4, words: '金蟾来袭' }),
  ),
  'sea/pointer': centred(
    { w: 36 },
    shape({ d: 'M-7 -15 H7 V-2 H15 L0 15 L-15 -2 H-7Z', fill: GOLD, stroke: palette.wine, width: 2.5 }),
  ),
  ...numbered(
    'sea/coin/',
    0,
    count(8).map((i) => centred({ w: 52 }, coin(i))),
  ),
  ...numbered(
    'textures/fish/image/pao',
    1,
    LEVELS.map((look, i) => centred({ w: 84, h: 108 }, barrel(look, i))),
  ),
  ...numbered(
    'textures/fish/image/fire',
    1,
    LEVELS.map((look, i) => centred({ w: 48, h: 64 }, shell(look, i))),
  ),
  'textures/fish/image/aim': centred({ w: 140 }, sights(52, '#FFFFFF', 9), sights(52, '#F0341F', 5)),
  ...each(
    'textures/fish/image/tools_',
    {
      ai_1: tool(material.ivory, '自动', salvo(palette.sea)),
      ai_3: tool(material.gold, '停止', pause(material.gold.ink)),
      ai_gray: tool(material.stone, '自动', salvo(material.stone.ink)),
      ai_3_gray: tool(material.stone, '停止', pause(material.stone.ink)),
      aim_1: tool(material.ivory, '锁定', sights(13, palette.lacquer, 3.4)),
    },
    (drawn) => drawn,
  ),
  ...each(
    'sea/tool/',
    { table: 'counterclockwise-arrows-button', book: 'open-book', gear: 'gear', door: 'door' },
    (name) => centred({ w: 44 }, icon({ size: 44, name })),
  ),
} satisfies Sheet;

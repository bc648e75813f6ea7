/** What can be bought or won, and the curtain and rays of its ceremony. */
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, icon, lettering, type Marks, piece, place, ramp, shape, text } from '../kit/pen.ts';
import { rays } from '../kit/play.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

const { gold, jade, lacquer, sea } = material;

/** A medal on two ribbons. The dearer the membership, the more `teeth` its rim has. */
function emblem(words: string, look: Material, teeth: number, crest?: Marks) {
  // The teeth are discs of radius 9 set on a circle of 44, so they reach 53, or 7 beyond the rim.
  // Twelve stand 30 degrees apart, and 0 leaves a plain disc. It is called twice, the darker gold
  // 4 lower, which gives the medal its thickness.
  const rim = (y: number, fill: string) => [
    disc({ y, r: 46, fill }),
    Array.from({ length: teeth }, (_, i) => place({ y, turn: (i * 360) / teeth }, disc({ y: -44, r: 9, fill }))),
  ];
  // A ribbon is drawn hanging straight down and then swung about the medal's centre, by 28 degrees
  // to either side. Its top at y 20 lies inside the rim's radius of 46, so it must be painted
  // before the rim to look tucked behind it.
  const tail = (turn: number) =>
    place(
      { turn },
      shape({ d: 'M-14 20 H14 V68 L0 58 L-14 68 Z', fill: gold.light }),
      box({ x: -4, y: 20, w: 8, h: 38, fill: look.face }),
    );
  // A crest pushes the medal down from y -2 to 4 to make room. The crest itself stays outside that
  // `place`, so it keeps the position its caller gave it, and it is painted over the rim.
  return [
    place({ y: crest ? 4 : -2 }, tail(28), tail(-28), rim(4, gold.base), rim(0, gold.face), [
      disc({ r: 38, fill: gold.base }),
      disc({ y: 1, r: 35, fill: ramp(look.light, look.face, look.base) }),
      lettering({ words, size: 44, edge: look.base }),
    ]),
    crest,
  ];
}

/**
 * The sand box is 2 larger than the white one on every side and shows as the card's border. The
 * figure sits up and to the left, where a neighbour or the panel in front hides less of it.
 */
const card = (x: number, turn: number, words: string, fill: string) =>
  place(
    { x, y: -18, turn },
    box({ x: -27, y: -38, w: 54, h: 76, r: 10, fill: palette.sand }),
    box({ x: -25, y: -36, w: 50, h: 72, r: 8, fill: '#FFFFFF' }),
    text({ x: -7, y: -17, size: 26, words, fill, weight: 900 }),
  );

/**
 * In `counter` the jade panel begins at y 4 and covers the feet of the cards. Its tiles step by 34
 * from x -49, and each figure is put at its tile's middle, 15 across and 16 down, so tile and text
 * offsets must change together.
 */
const things = {
  day: emblem('日', jade, 0),
  month: emblem('月', sea, 12),
  year: emblem('年', lacquer, 18, icon({ y: -52, size: 52, name: 'crown' })),
  counter: [
    card(-30, -16, 'A', palette.lacquer),
    card(0, 0, 'K', palette.ink),
    card(30, 16, '2', palette.lacquer),
    piece({ x: -58, y: 4, w: 116, h: 52, r: 14, look: jade }),
    ['4', '2', '3'].map((words, i) => [
      box({ x: -49 + i * 34, y: 12, w: 30, h: 32, r: 7, fill: jade.base }),
      text({ x: -34 + i * 34, y: 28, size: 24, words, fill: palette.gold, weight: 900 }),
    ]),
  ],
  kick: place(
    { turn: -8 },
    piece({ x: -46, y: -60, w: 92, h: 118, r: 14, look: lacquer }),
    box({ x: -38, y: -51, w: 76, h: 96, r: 9, fill: palette.ivory }),
    icon({ y: -4, size: 72, name: 'hiking-boot', turn: 18 }),
  ),
};

/** The right half: folds of red velvet, and a golden hem where the halves meet. */
const curtain = [
  box({ w: 900, h: 8, fill: '#6E1A12' }),
  Array.from({ length: 10 }, (_, fold) =>
    [0, 1, 2, 3, 4, 5].map((i) =>
      box({ x: fold * 90 + 4 + i * 6, w: 82 - i * 13, h: 8, fill: lacquer.face, alpha: 0.13 }),
    ),
  ),
  box({ w: 8, h: 8, fill: gold.base }),
  box({ x: 2, w: 3, h: 8, fill: gold.face }),
];

/**
 * The curtain varies only from left to right, so 8 units of height hold all of it. Its ten folds
 * of 90 fill the 900, and in each the six faint strips narrow from 82 to 17 inside one another,
 * adding up to a highlight near the fold's middle.
 */
export default {
  ...each('rewards/', things, (marks) => centred({ w: 140 }, marks)),
  'rewards/curtain': picture({ w: 900, h: 8, scale: 1, whole: true }, curtain),
  'rewards/rays': centred({ w: 600, scale: 0.5, whole: true }, rays({ alpha: 0.9 })),
} satisfies Sheet;

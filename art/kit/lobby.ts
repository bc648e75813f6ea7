/** The lobby, the rooms and the shop: pictures of the games, cards of the rooms, things on the shelf, goods. */
import { type Game, games } from '../../src/base/vocabulary/games.ts';
import { type Material, material, palette, radius, type } from '../../src/Public/kit/palette.ts';
import { playingCard, type Suit } from './cards.ts';
import { die, standingTile } from './mahjong.ts';
import { pandaHead } from './panda.ts';
import {
  box,
  disc,
  type Given,
  glow,
  icon,
  lettering,
  type Marks,
  piece,
  place,
  ramp,
  ring,
  shape,
  text,
  together,
} from './pen.ts';
import { landlordHat } from './people.ts';

type Lit = { scene: string[] };

/** What stands behind a picture: the colours of a material, lit from the middle. */
const backdrop = ({ x, y, w, h, r = radius.control, look }: Omit<Given<'w' | 'h'>, 'look'> & { look: Lit }) =>
  place(
    { x, y },
    box({ w, h, r, fill: ramp(...look.scene) }),
    box({ w, h: h * 0.88, r, fill: glow('#FFFFFF'), alpha: 0.42 }),
  );

/** Cards spread like in a hand. `x`, `y` is where they are held. */
const fan = ({ x, y, w, step = 16, cards }: Given<'x' | 'y' | 'w'> & { step?: number; cards: [Suit, string][] }) =>
  place(
    { x, y },
    cards.map(([suit, rank], i) =>
      place({ turn: (i - (cards.length - 1) / 2) * step }, playingCard({ x: -w / 2, y: -w * 1.9, w, suit, rank })),
    ),
  );

const bubble = ({ x, y, r }: Given<'x' | 'y' | 'r'>) =>
  disc({ x, y, r, fill: palette.ivory, alpha: 0.35 }) +
  disc({ x: x - r * 0.3, y: y - r * 0.3, r: r * 0.3, fill: palette.ivory });

const bush = () =>
  shape({
    d:
      'M12 130 C6 120 8 116 9 108 C9 96 16 90 26 92 C32 80 50 82 56 94 C66 78 98 76 112 94 C128 76 160 78 170 94 C178 82 196 82 200 92' +
      ' C214 90 222 104 214 130 Z',
    fill: ramp('#4FA23E', '#4A983A', '#4F9F3C00'),
  });

/** What stands for the games: a material, and a picture of about 226 x 120 that may rise over its upper edge. */
export const subjects = {
  mahjong: {
    look: material.jade,
    picture: () => [
      place({ x: 34, y: 34, turn: -15 }, standingTile({ w: 58, suit: 'circle', rank: 1 })),
      place({ x: 136, y: 18, turn: 15 }, standingTile({ w: 58, suit: 'bamboo', rank: 1 })),
      standingTile({ x: 80, y: 2, w: 66, suit: 'character', rank: 9 }),
      die({ x: 42, y: 102, size: 28, value: 5, turn: -14 }),
      die({ x: 188, y: 102, size: 28, value: 1, turn: 18 }),
    ],
  },
  landlord: {
    look: material.lacquer,
    picture: () => [
      fan({
        x: 150,
        y: 146,
        w: 60,
        cards: [
          ['spade', 'A'],
          ['heart', '2'],
          ['joker', 'big'],
        ],
      }),
      icon({ x: 58, y: 72, size: 84, name: 'man-beard-light' }),
      landlordHat({ x: 55, y: 42, scale: 1.1, turn: -8 }),
    ],
  },
  duel: {
    look: { ...material.gold, base: '#A3560B' },
    picture: () => [
      fan({
        x: 113,
        y: 122,
        w: 58,
        step: 22,
        cards: [
          ['heart', 'K'],
          ['spade', 'K'],
        ],
      }),
      icon({ x: 50, y: 66, size: 82, name: 'fox' }),
      icon({ x: 176, y: 64, size: 82, name: 'rabbit-face' }),
      landlordHat({ x: 44, y: 36, scale: 0.8, turn: -12 }),
    ],
  },
  stare: {
    look: material.plum,
    picture: () => [
      fan({
        x: 156,
        y: 142,
        w: 58,
        cards: [
          ['club', '3'],
          ['diamond', '4'],
          ['spade', '5'],
        ],
      }),
      icon({ x: 64, y: 44, size: 112, name: 'owl' }),
    ],
  },
  fishing: {
    look: material.sea,
    picture: () => [
      icon({ x: 72, y: 48, size: 118, name: 'shark', flip: true }),
      icon({ x: 174, y: 40, size: 66, name: 'tropical-fish' }),
      icon({ x: 150, y: 88, size: 56, name: 'octopus' }),
      [
        [204, 84, 7],
        [192, 98, 4],
        [126, 22, 6],
        [24, 92, 6],
      ].map(([x, y, r]) => bubble({ x, y, r })),
    ],
  },
  animals: {
    look: material.leaf,
    picture: () => [
      icon({ x: 48, y: 66, size: 72, name: 'monkey-face' }),
      icon({ x: 178, y: 66, size: 72, name: 'lion' }),
      icon({ x: 113, y: 50, size: 92, name: 'tiger-face' }),
      bush(),
    ],
  },
  poker: {
    look: material.sea,
    picture: () =>
      fan({
        x: 113,
        y: 128,
        w: 62,
        cards: [
          ['spade', '10'],
          ['heart', 'J'],
          ['club', 'Q'],
          ['diamond', 'K'],
          ['spade', 'A'],
        ],
      }),
  },
  contest: {
    look: material.plum,
    picture: () => [
      icon({ x: 50, y: 76, size: 70, name: 'rose', turn: -24 }),
      icon({ x: 176, y: 76, size: 70, name: 'rose', turn: 24, flip: true }),
      icon({ x: 113, y: 54, size: 116, name: 'crown' }),
    ],
  },
};

export type Subject = Game['picture'];

/** A game on a small piece, for lists. 144 x 112. */
export const gameToken = (subject: Subject, frame: Material) => [
  piece({ w: 144, h: 108, look: frame }),
  backdrop({ x: 5, y: 5, w: 134, h: 93, r: 15, look: subjects[subject].look }),
  place({ x: 5, y: 15, scale: 134 / 226 }, subjects[subject].picture()),
];

/** The wall of a room's card with what stands before it. 186 x 214. */
export const cardWall = (look: Lit, ...subject: Marks[]) => [
  backdrop({ w: 186, h: 214, look }),
  disc({ x: 93, y: 146, r: 56, ry: 9, fill: palette.night, alpha: 0.14 }),
  subject,
];

/** The card of a room, 200 x 350, with a wall in its upper part. */
export const roomCard = (wall: Marks) => [piece({ w: 200, h: 350, r: 27, depth: 8 }), place({ x: 7, y: 7 }, wall)];

/** A card that says itself where it leads. */
export const posterCard = (look: Lit & Material, words: string, lines: string[], ...subject: Marks[]) => [
  roomCard(cardWall(look, subject)),
  lettering({ x: 100, y: 190, size: Math.min(40, 170 / words.length), edge: palette.ink, words }),
  lines.map((line, i) => text({ x: 100, y: 263 + i * 34, size: 22, words: line })),
];

/** Three friends around a little table. About 170 across, drawn around its middle. */
export const friendsAtTable = () => [
  icon({ x: -52, y: -2, size: 68, name: 'boy-light', turn: -8 }),
  icon({ x: 52, y: -2, size: 68, name: 'girl-light', turn: 8 }),
  pandaHead({ y: -20, size: 88 }),
  disc({ y: 48, r: 84, ry: 25, fill: palette.wood }),
  disc({ y: 42, r: 84, ry: 25, fill: '#A8532F' }),
  disc({ y: 41, r: 75, ry: 19, fill: ramp('#2AA088', palette.jade) }),
  die({ x: -16, y: 38, size: 22, value: 5, turn: -14 }),
  die({ x: 16, y: 40, size: 22, value: 1, turn: 18 }),
];

const chip = ({ x, y, look }: Given<'x' | 'y'> & { look: Lit }) =>
  piece({ x: x - 12, y: y - 12, w: 25, h: 25, r: 8, look, depth: 3 });

/** What stands on the lobby's shelf, each about 62 across and drawn around its middle. */
export const things = {
  shop: () => icon({ size: 62, name: 'shopping-bags' }),
  props: () => icon({ size: 58, name: 'magic-wand' }),
  friends: () => [
    icon({ x: 13, y: -3, size: 44, name: 'boy-light' }),
    icon({ x: -12, y: 4, size: 50, name: 'girl-light' }),
  ],
  events: () => icon({ size: 58, name: 'party-popper' }),
  gifts: () => icon({ size: 58, name: 'wrapped-gift' }),
  daily: () => icon({ size: 58, name: 'spiral-calendar' }),
  news: () => icon({ size: 58, name: 'megaphone' }),
  bills: () => icon({ size: 56, name: 'ledger' }),
  capsule: () => icon({ size: 58, name: 'crystal-ball' }),
  promote: () => icon({ size: 60, name: 'money-bag' }),
  packet: () => icon({ size: 60, name: 'red-envelope' }),
  bank: () => icon({ size: 62, name: 'locked-with-key' }),
  gear: () => icon({ size: 62, name: 'gear' }),
  sort: () =>
    shape({ d: 'M-12 20 V-20 M-25 -7 L-12 -20 L1 -7 M12 -20 V20 M-1 7 L12 20 L25 7', stroke: '#FFFFFF', width: 7 }),
  more: () => [
    chip({ x: -14, y: -14, look: material.gold }),
    chip({ x: 14, y: -14, look: material.jade }),
    chip({ x: -14, y: 14, look: material.sea }),
    chip({ x: 14, y: 14, look: material.lacquer }),
  ],
};

/** The disabled look of a thing: as solid as before, but of stone with a trace of its colours. */
export const inStone = (marks: Marks) =>
  '<filter id="stone" filterUnits="userSpaceOnUse" x="-40.01" y="-40.01" width="80.03" height="80.03" color-interpolation-filters="sRGB">' +
  '<feColorMatrix values=".38 .26 .03 0 .29  .08 .55 .03 0 .27  .08 .25 .31 0 .23  0 0 0 1 0"/></filter>' +
  `<g filter="url(#stone)">${together(marks)}</g>`;

/** One character of the house's name on a tile of its own. 104 x 132. */
export function titleTile({ words, fill }: Given<'words' | 'fill'>) {
  const layer = (h: number, fill: string) => box({ w: 104, h, r: radius.control, fill });
  return place(
    {},
    box({ y: 6, w: 104, h: 132, r: radius.control, fill: palette.night, alpha: 0.3 }),
    layer(132, palette.jadeDeep),
    layer(126, material.jade.light),
    layer(119, palette.sand),
    layer(114, ramp('#FFFFFF', '#FBF0D9')),
    text({ x: 52, y: 59, size: 80, weight: 900, face: 'Noto Serif SC', fill: palette.sand, words }),
    text({ x: 52, y: 57, size: 80, weight: 900, face: 'Noto Serif SC', fill, words }),
  );
}

/** The notice of age. 88 x 62. */
export const ageMark = ({ x = 0, y = 0, age = 18 }: Given & { age?: number }) =>
  place(
    { x, y },
    piece({ w: 88, h: 62, r: radius.chip, look: material.sea, depth: 4 }),
    text({ x: 44, y: 19, size: type.label, weight: 900, fill: palette.ivory, words: `${age}+` }),
    text({ x: 44, y: 43, size: type.small, fill: palette.ivory, words: '适龄提示' }),
  );

/** Columns of coins, from the front: [x, number], in widths of a coin. */
const columns = [
  [0, 2],
  [-0.8, 3],
  [0.8, 2],
  [-0.4, 5],
  [0.45, 4],
  [0, 6],
];

const flatCoin = ({ x, y, size }: Given<'x' | 'y' | 'size'>) =>
  place(
    { x, y, scale: size / 40 },
    disc({ y: 5.6, r: 20, ry: 9.6, fill: palette.amber }),
    disc({ r: 20, ry: 9.6, fill: palette.gold }),
    ring({ r: 14.4, ry: 6.6, stroke: palette.amber, width: 1.8 }),
    box({ x: -4, y: -2, w: 8, h: 4, fill: material.gold.ink }),
  );

/** A heap of coins: the more columns, the dearer. count: 1 to 6. `x`, `y` is the middle of its foot. */
export const coinHeap = ({ x = 0, y = 0, size = 40, count = 3 }: Given & { count?: number }) =>
  place(
    { x: count === 2 ? x + size * 0.4 : x, y },
    columns
      .slice(0, count)
      .reverse()
      .map(([part, high], back) =>
        Array.from({ length: high }, (_, i) =>
          flatCoin({ x: part * size, y: ((back - count + 1) * 0.14 - i * 0.2) * size, size }),
        ),
      ),
  );

/** A gold ingot, worth a shelf of coins. `x`, `y` is its middle. */
export const ingot = ({ x = 0, y = 0, size = 80 }: Given) =>
  place(
    { x, y, scale: size / 80 },
    disc({ y: -12, r: 21, ry: 17, fill: palette.amber }),
    disc({ y: -14, r: 20, ry: 16, fill: ramp('#FFEBA3', palette.gold) }),
    shape({ d: 'M-40 -16 C-30 -2 30 -2 40 -16 C42 8 28 24 0 24 C-28 24 -42 8 -40 -16 Z', fill: palette.amber }),
    shape({
      d: 'M-40 -16 C-30 -2 30 -2 40 -16 C41 5 27 19 0 19 C-27 19 -41 5 -40 -16 Z',
      fill: ramp('#FFDB6E', '#F5B025'),
    }),
    shape({ d: 'M-33 -3 C-22 6 22 6 33 -3', stroke: '#FFF1BF', width: 3, alpha: 0.9 }),
  );

/** The subject of each kind. */
export const pictured = Object.fromEntries(games.map(({ kind, picture }) => [kind, picture]));

/** The lobby, the rooms and the shop: pictures of the games, cards of the rooms, things on the shelf, goods. */
import { material, palette, radius, type } from '../../src/Public/kit/palette.ts';
import { playingCard, type Suit } from './cards.ts';
import { tag } from './controls.ts';
import { die, standingTile } from './mahjong.ts';
import { box, disc, type Given, glow, icon, lettering, piece, place, ramp, ring, shape, text } from './pen.ts';
import { landlordHat } from './people.ts';

type Lit = { scene: string[] };

/** What stands behind a picture: the colours of a material, lit from the middle. */
export const backdrop = ({ x, y, w, h, look }: Given<'x' | 'y' | 'w' | 'h'> & { look: Lit }) =>
  place(
    { x, y },
    box({ w, h, r: radius.control, fill: ramp(...look.scene) }),
    box({ w, h: h * 0.88, r: radius.control, fill: glow('#FFFFFF'), alpha: 0.42 }),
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
      'M7 112 C14 88 40 86 52 98 C62 78 96 76 112 94 C128 76 164 78 174 98 C188 86 212 90 219 112' +
      ' V137 A20 20 0 0 1 199 157 H27 A20 20 0 0 1 7 137 Z',
    fill: ramp('#5DAE45', '#3C8430'),
  });

/** The six games: name, material, and a picture of about 226 x 110 that may rise over its upper edge. */
export const games = {
  mahjong: {
    words: '麻将',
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
    words: '斗地主',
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
      icon({ x: 58, y: 72, size: 84, name: 'man-beard' }),
      landlordHat({ x: 55, y: 42, scale: 1.1, turn: -8 }),
    ],
  },
  duel: {
    words: '二人斗地主',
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
    words: '干瞪眼',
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
    words: '捕鱼',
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
    words: '动物世界',
    look: material.leaf,
    picture: () => [
      icon({ x: 48, y: 66, size: 72, name: 'monkey-face' }),
      icon({ x: 178, y: 66, size: 72, name: 'lion' }),
      icon({ x: 113, y: 50, size: 92, name: 'tiger-face' }),
      bush(),
    ],
  },
};

/** The tile of a game. game: mahjong, landlord, duel, stare, fishing, animals. `hint` is a word for its corner. 226 x 172. */
export function gameTile({ x = 0, y = 0, game, hint }: Given & { game: keyof typeof games; hint?: string }) {
  const { words, look, picture } = games[game];
  return place(
    { x, y },
    piece({ w: 226, h: 172, r: radius.panel, depth: 8 }),
    backdrop({ x: 7, y: 7, w: 212, h: 150, look }),
    picture(),
    lettering({ x: 113, y: 132, edge: look.base, words }),
    hint && tag({ x: 232, y: -8, words: hint }),
  );
}

const chip = ({ x, y, look }: Given<'x' | 'y'> & { look: Lit }) =>
  piece({ x: x - 12, y: y - 12, w: 25, h: 25, r: 8, look, depth: 3 });

/** What stands on the lobby's shelf, each about 62 across and drawn around its middle. */
export const things = {
  shop: { words: '商城', picture: () => icon({ size: 62, name: 'shopping-bags' }) },
  friends: {
    words: '好友',
    picture: () => [icon({ x: 13, y: -3, size: 44, name: 'boy' }), icon({ x: -12, y: 4, size: 50, name: 'girl' })],
  },
  events: { words: '活动', picture: () => icon({ size: 60, name: 'party-popper' }) },
  daily: { words: '每日', picture: () => icon({ size: 58, name: 'spiral-calendar' }) },
  news: { words: '公告', picture: () => icon({ size: 60, name: 'megaphone' }) },
  more: {
    words: '更多',
    picture: () => [
      chip({ x: -14, y: -14, look: material.gold }),
      chip({ x: 14, y: -14, look: material.jade }),
      chip({ x: -14, y: 14, look: material.sea }),
      chip({ x: 14, y: 14, look: material.lacquer }),
    ],
  },
};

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

/** Playing cards, drawn in a field of 70 x 96. */
import { palette } from '../../src/Public/kit/palette.ts';
import { box, type Given, icon, place, shape, text } from './pen.ts';

const suits = {
  spade:
    'M12 1.8C13.5 5.5 21 9.5 21 14.6 21 17.4 18.9 19.2 16.6 19.2 15 19.2 13.8 18.5 13.1 17.5 13.2 19.4 14 21.2 15.4 22.2H8.6' +
    'C10 21.2 10.8 19.4 10.9 17.5 10.2 18.5 9 19.2 7.4 19.2 5.1 19.2 3 17.4 3 14.6 3 9.5 10.5 5.5 12 1.8Z',
  heart:
    'M12 21.6C5.6 16.6 2 12.9 2 8.5 2 5.2 4.4 2.9 7.3 2.9 9.2 2.9 11 3.9 12 5.6 13 3.9 14.8 2.9 16.7 2.9' +
    ' 19.6 2.9 22 5.2 22 8.5 22 12.9 18.4 16.6 12 21.6Z',
  club:
    'M12 1.8a4.9 4.9 0 0 1 4 7.7 4.9 4.9 0 1 1-2.9 8.4c.2 1.7 1 3.4 2.3 4.3H8.6c1.3-.9 2.1-2.6 2.3-4.3' +
    'A4.9 4.9 0 1 1 8 9.5 4.9 4.9 0 0 1 12 1.8Z',
  diamond: 'M12 1.6C14 5.4 17 9.2 20.6 12 17 14.8 14 18.6 12 22.4 10 18.6 7 14.8 3.4 12 7 9.2 10 5.4 12 1.6Z',
};
export type Suit = keyof typeof suits | 'joker';

const inkOf = ({ suit = 'joker', rank = '' }: { suit?: Suit; rank?: string }) =>
  ['heart', 'diamond'].includes(suit) || rank === 'big' ? palette.lacquer : palette.night;

/** The sign of a suit. `x`, `y` is its middle. */
const suitMark = ({ x = 0, y = 0, size = 24, suit }: Given & { suit: keyof typeof suits }) =>
  place({ x: x - size / 2, y: y - size / 2, scale: size / 24 }, shape({ d: suits[suit], fill: inkOf({ suit }) }));

const WHITE = '#FFFEFA';

const paper = () =>
  box({ y: 2, w: 70, h: 97, r: 8, fill: palette.night, alpha: 0.3 }) +
  box({ w: 70, h: 96, r: 8, fill: palette.sand }) +
  box({ x: 0.8, y: 0.8, w: 68.4, h: 93.6, r: 7.4, fill: WHITE });

/** A card's picture stays out of the lowest sixth, which shows under a raised neighbour. */
const figure = { x: 44, y: 60 };

const courts: Record<string, () => string> = {
  J: () => icon({ ...figure, size: 37, name: 'prince' }),
  Q: () => icon({ ...figure, size: 37, name: 'princess' }),
  K: () => place(figure, icon({ y: 2, size: 34, name: 'man-beard' }), icon({ y: -14, size: 20, name: 'crown' })),
};

/** The middle of the strip that stays in view when twenty cards are fanned across the narrowest screen. */
const indexX = 13;

function suited({ suit, rank }: { suit: keyof typeof suits; rank: string }) {
  const index = text({ y: 17, size: 27, weight: 800, fill: inkOf({ suit }), words: rank });
  const narrowed = rank === '10' ? `<g transform="scale(0.76 1)" letter-spacing="-2.5">${index}</g>` : index;
  return place(
    {},
    place({ x: indexX - (rank === '10' ? 0.6 : 0) }, narrowed),
    suitMark({ x: indexX, y: 41, size: 17, suit }),
    courts[rank] ? courts[rank]() : suitMark({ ...figure, y: 63, size: 32, suit }),
  );
}

const joker = ({ rank }: { rank: string }) =>
  place(
    {},
    [...(rank === 'big' ? '大王' : '小王')].map((words, i) =>
      text({ x: indexX, y: 15 + i * 21, size: 19, weight: 900, fill: inkOf({ rank }), words }),
    ),
    icon({ ...figure, size: 33, name: rank === 'big' ? 'dragon-face' : 'tiger-face' }),
  );

/** A face. suit: spade, heart, club, diamond; rank: A, 2 to 10, J, Q, K. Or suit joker; rank: small, big. */
export const playingCard = ({ x = 0, y = 0, w = 70, suit, rank }: Given & { suit: Suit; rank: string }) =>
  place({ x, y, scale: w / 70 }, paper(), suit === 'joker' ? joker({ rank }) : suited({ suit, rank }));

/** Bare paper over the place of a face's large picture. */
export const cardBlank = ({ w = 70 }: Given) =>
  place({ scale: w / 70 }, box({ x: 26, y: 32, w: 38, h: 51, fill: WHITE }));

/** The back, the same for all. */
export const cardBack = ({ x = 0, y = 0, w = 70 }: Given) =>
  place(
    { x, y, scale: w / 70 },
    paper(),
    box({ x: 4.5, y: 4.5, w: 61, h: 86, r: 5, fill: palette.lacquer }),
    shape({
      d:
        'M35 16 L56 47.5 L35 79 L14 47.5 Z M35 27 L48.5 47.5 L35 68 L21.5 47.5 Z' +
        ' M4.5 24 L14 10 M65.5 24 L56 10 M4.5 71 L14 85 M65.5 71 L56 85',
      stroke: '#FFC98A',
      width: 1.8,
      alpha: 0.8,
    }),
    box({ x: 30.5, y: 43, w: 9, h: 9, r: 2, fill: palette.gold }),
  );

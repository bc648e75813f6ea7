/** Mahjong tiles and dice. A face is a field of 60 x 80; a tile shows 10 of its thickness. */
import { palette } from '../../src/Public/kit/palette.ts';
import { box, disc, type Given, place, shape, text } from './pen.ts';

const green = '#17805F';
const blue = '#1F5C96';
/**
 * Dice use this red for their one and four, so changing it recolours them along with the tiles.
 */
const red = palette.lacquer;
/**
 * Wheels, sticks and feathers paint their openings in this colour instead of cutting holes, so
 * they look pierced only on a layer of the same ivory.
 */
const { ivory } = palette;
/**
 * `light` is the thin upper rim of a tile seen from behind, `face` its surface, `inner` the panel
 * on a tile that lies face down, and `edge` the darker layer that shows beyond the surface.
 */
const back = { light: '#A5EBD3', face: '#62CFAE', inner: '#4FBD9C', edge: '#2C9B7E' };

/**
 * `x` and `y` are the middle of the mark, and `turn` is in degrees, clockwise. Circles ignore
 * `turn`; where a bamboo leaves it out, `stick` falls back to 0.
 */
type Spot = [x: number, y: number, fill: string, turn?: number];

// Characters

const brush = { x: 30, weight: 900, face: 'Noto Serif SC' };

/**
 * `rank` counts from 1 and the string from 0, so rank 3 takes index 2, 三. A rank outside 1 to 9
 * would print the word "undefined". The x of 30 centres both signs, because `text` anchors in the
 * middle by default.
 */
const characters = (rank: number) =>
  text({ ...brush, y: 22, size: 33, fill: blue, words: '一二三四五六七八九'[rank - 1] }) +
  text({ ...brush, y: 58, size: 36, fill: red, words: '萬' });

// Circles

const wheel = ({ x, y, r, fill }: Given<'x' | 'y' | 'r' | 'fill'>) =>
  place(
    { x, y },
    disc({ r, fill }),
    disc({ r: r * 0.72, fill: ivory }),
    disc({ r: r * 0.5, fill }),
    disc({ r: r * 0.17, fill: ivory }),
  );

/**
 * Each dot is drawn 15.5 below the centre and then turned around it in steps of 30 degrees. The
 * dots cover radii 12.8 to 18.2, which keeps them clear of the red wheel at 10.5 and of the green
 * rim at 19.5. Their number must stay even for the two colours to alternate all the way round.
 */
const greatWheel = () =>
  place(
    { x: 30, y: 40 },
    disc({ r: 23, fill: green }),
    disc({ r: 19.5, fill: ivory }),
    Array.from({ length: 12 }, (_, i) =>
      place({ turn: i * 30 }, disc({ y: 15.5, r: 2.7, fill: i % 2 ? blue : green })),
    ),
    wheel({ x: 0, y: 0, r: 10.5, fill: red }),
  );

/** Where the wheels of each number lie: their size, then [x, y, colour]. */
const wheels: Record<number, [number, ...Spot[]]> = {
  2: [14, [30, 22, green], [30, 58, blue]],
  3: [11.5, [15, 17, blue], [30, 40, red], [45, 63, green]],
  4: [11.5, [17, 22, blue], [43, 22, green], [17, 58, green], [43, 58, blue]],
  5: [10.5, [15, 18, blue], [45, 18, green], [30, 40, red], [15, 62, green], [45, 62, blue]],
  6: [9.8, [18, 16, green], [42, 16, green], [18, 42, red], [42, 42, red], [18, 64, red], [42, 64, red]],
  7: [
    8.4,
    [13, 13, green],
    [30, 20, green],
    [47, 27, green],
    [18, 46, red],
    [42, 46, red],
    [18, 66, red],
    [42, 66, red],
  ],
  8: [
    8.4,
    ...[13, 31, 49, 67].flatMap((y): Spot[] => [
      [19, y, blue],
      [41, y, blue],
    ]),
  ],
  9: [8.4, ...[green, red, blue].flatMap((fill, i) => [12, 30, 48].map((x): Spot => [x, 16 + i * 24, fill]))],
};

function circles(rank: number) {
  // Rank 1 has no entry in `wheels`, so it must leave here; the destructuring below throws on a
  // missing entry.
  if (rank === 1) return greatWheel();
  // One radius serves all wheels of a rank. For 9 it is 8.4, so wheels are 16.8 wide at a spacing
  // of 18 and just stay apart.
  const [r, ...spots] = wheels[rank];
  return place(
    {},
    spots.map(([x, y, fill]) => wheel({ x, y, r, fill })),
  );
}

// Bamboos

const stick = ({ x, y, w, h, fill, turn = 0 }: Given<'x' | 'y' | 'w' | 'h' | 'fill'>) =>
  place(
    { x, y, turn },
    box({ x: -w * 0.34, y: -h / 2, w: w * 0.68, h, r: w * 0.3, fill }),
    [-h / 2, -w * 0.2, h / 2 - w * 0.4].map((knot) => box({ x: -w / 2, y: knot, w, h: w * 0.4, r: w * 0.2, fill })),
    [-h / 2 + w * 0.5, w * 0.3].map((gap) =>
      box({ x: -w * 0.09, y: gap, w: w * 0.18, h: h / 2 - w * 0.8, r: w * 0.09, fill: ivory }),
    ),
  );

/**
 * The columns are 17 apart, so sticks 10 wide leave gaps of 7.
 */
const three = [13, 30, 47];
/**
 * Colours repeat when there are fewer of them than places: one colour fills the whole row, while
 * three give each column its own. At least one is needed, or the fill is undefined.
 */
const row = (y: number, xs: number[], ...fills: string[]): Spot[] => xs.map((x, i) => [x, y, fills[i % fills.length]]);
/**
 * The inner two sticks lean against each other. With 28 their tops move about 7.3 inwards and meet
 * near x = 30; with -28 their feet meet instead. Eight thus shows an M above a W.
 */
const slanted = (y: number, fill: string, turn: number): Spot[] => [
  [11, y, fill],
  [23.5, y, fill, turn],
  [36.5, y, fill, -turn],
  [49, y, fill],
];

/** Where the sticks of each number stand: their width and height, then [x, y, colour, turn]. */
const sticks: Record<number, [number, number, ...Spot[]]> = {
  2: [10, 33, ...row(21, [30], blue), ...row(59, [30], green)],
  3: [10, 33, ...row(21, [30], blue), ...row(59, [18, 42], green)],
  4: [10, 33, ...row(21, [18, 42], blue, green), ...row(59, [18, 42], green, blue)],
  5: [10, 33, ...row(21, [13, 47], green, blue), ...row(40, [30], red), ...row(59, [13, 47], blue, green)],
  6: [10, 33, ...row(21, three, green), ...row(59, three, blue)],
  7: [8, 22, ...row(14, [30], red), ...row(41, three, green), ...row(66, three, blue)],
  8: [7.4, 31, ...slanted(22, green, 28), ...slanted(58, blue, -28)],
  9: [8.6, 22, ...[15, 40, 65].flatMap((y) => row(y, three, green, red, blue))],
};

/**
 * The path starts at the root and hangs down, so `turn` swings the tip to the left around a fixed
 * root. The bird's three feathers share that root and fan out by 26 degrees each; its body is
 * painted later and covers the point where they join.
 */
const feather = ({ turn, fill }: Given<'turn' | 'fill'>) =>
  place(
    { x: -7, y: 4, turn },
    shape({ d: 'M0 0 C7 8 8 20 0 31 C-8 20 -7 8 0 0 Z', fill }),
    disc({ y: 22, r: 3.6, fill: ivory }),
    disc({ y: 22, r: 2, fill: red }),
  );

/** The first bamboo is a bird. */
const bird = () =>
  place(
    { x: 33, y: 39, scale: 0.92 },
    feather({ turn: 62, fill: green }),
    feather({ turn: 36, fill: blue }),
    feather({ turn: 10, fill: green }),
    shape({ d: 'M4 12 V25 M4 25 L-1 29 M4 25 L9 29 M10 10 V23 M10 23 L15 27', stroke: palette.amber, width: 2.4 }),
    shape({ d: 'M13 -21 C21 -10 21 13 5 15 C-8 16 -16 8 -14 0 C-6 2 1 -6 2 -18 Z', fill: green }),
    shape({ d: 'M-7 3 C-2 10 9 8 12 -2', stroke: ivory, width: 2.4 }),
    disc({ x: 8, y: -21, r: 7.6, fill: red }),
    disc({ x: 10, y: -22.5, r: 1.9, fill: ivory }),
    shape({ d: 'M14.4 -25 L24 -20.5 L14.6 -17.4 Z', fill: palette.amber }),
    shape({ d: 'M5 -27 L1 -34 M9 -28 L9 -36', stroke: red, width: 2.6 }),
  );

function bamboos(rank: number) {
  if (rank === 1) return bird();
  // Width and height hold for every stick of the rank, and the spots are middles. The rows of 7,
  // at 14, 41 and 66 with a height of 22, therefore span 3 to 25, 30 to 52 and 55 to 77.
  const [w, h, ...spots] = sticks[rank];
  return place(
    {},
    spots.map(([x, y, fill, turn]) => stick({ x, y, w, h, fill, turn })),
  );
}

// Tiles

const suits = { character: characters, circle: circles, bamboo: bamboos };
/**
 * A key added to `suits` becomes a valid suit here by itself. `rank` is a plain number, so the
 * compiler does not hold it to the nine that have drawings.
 */
export type Face = { suit: keyof typeof suits; rank: number };

/** A layer of a tile: from `y` down to `y + h`. */
const layer = ({ y = 0, w = 60, h, fill, alpha = 1 }: Given<'h' | 'fill'>) => box({ y, w, h, r: 8, fill, alpha });
/**
 * It has the height of the tile but starts 3 lower and is 1 wider, so it shows only below and at
 * the right. Draw it first, or it darkens the tile.
 */
const shadow = ({ w = 60, h }: Given<'h'>) => layer({ y: 3, w: w + 1, h, fill: palette.night, alpha: 0.32 });

/** A tile of one's own hand: it stands, so its upper edge is seen. suit: character, circle, bamboo; rank: 1 to 9. 60 x 90. */
export const standingTile = ({ x = 0, y = 0, w = 60, suit, rank }: Given & Face) =>
  place(
    { x, y, scale: w / 60 },
    shadow({ h: 90 }),
    layer({ h: 90, fill: back.edge }),
    layer({ y: 5, h: 85, fill: palette.sand }),
    layer({ y: 10, h: 80, fill: ivory }),
    place({ y: 10 }, suits[suit](rank)),
  );

/** A tile that lies face up, 60 x 90; turned by a quarter for a player at the side, 80 x 70. Without a face: its back. */
export function lyingTile({ turn = 0, face }: Given & { face?: Face }) {
  // Any turn but 0 selects the sideways outline, so the value should be 90 or -90; a half turn
  // would put an upright field on a wide tile.
  const [w, h] = turn ? [80, 60] : [60, 80];
  // Listed from the table upwards. Each layer ends 5 above the one below it, so the outer two show
  // as bands along the lower edge.
  const [lowest, middle, top] = face ? [back.edge, palette.sand, ivory] : [palette.sand, back.edge, back.face];
  // The face is first shifted by (-30, -40) to bring its middle to the origin, then turned, then
  // moved to the middle of the top. At 90 degrees its upper left corner goes from (-30, -40) to
  // (40, -30) and lands at (80, 0). Turning before centring would swing it off the tile.
  return place(
    {},
    shadow({ w, h: h + 10 }),
    layer({ w, h: h + 10, fill: lowest }),
    layer({ w, h: h + 5, fill: middle }),
    layer({ w, h, fill: top }),
    face
      ? place({ x: w / 2, y: h / 2, turn }, place({ x: -30, y: -40 }, suits[face.suit](face.rank)))
      : box({ x: 7, y: 7, w: w - 14, h: h - 14, r: 5, fill: back.inner }),
  );
}

/** A standing tile from behind. 60 x 90. */
export const tileFromBehind = () =>
  place(
    {},
    shadow({ h: 90 }),
    layer({ h: 90, fill: back.edge }),
    layer({ h: 86, fill: ivory }),
    layer({ y: 11, h: 75, fill: back.light }),
    layer({ y: 14, h: 72, fill: back.face }),
  );

/** A standing tile from the side, 40 x 100. Its ivory half, which its owner sees, begins at `x`. */
export const tileFromTheSide = ({ x }: Given<'x'>) =>
  place(
    {},
    shadow({ w: 40, h: 100 }),
    layer({ w: 40, h: 100, fill: back.edge }),
    place({ x }, layer({ w: 20, h: 100, fill: palette.sand })),
    layer({ w: 40, h: 60, fill: back.face }),
    place({ x }, layer({ w: 20, h: 60, fill: ivory })),
    box({ w: 40, h: 2.5, r: 1, fill: palette.night, alpha: 0.35 }),
  );

/** The 27 faces of the set, by the two digits of their tile byte. */
export const faces = Object.fromEntries(
  (['circle', 'character', 'bamboo'] as const).flatMap((suit, i) =>
    Array.from({ length: 9 }, (_, k): [string, Face] => [`${i + 1}${k + 1}`, { suit, rank: k + 1 }]),
  ),
);

// Dice

const corners = [
  [-1, -1],
  [1, 1],
  [1, -1],
  [-1, 1],
];
/**
 * Positions are in steps from the middle, which `die` multiplies by 11 and 10.5 and lifts by 2, to
 * the centre of the ivory top: [1, 1] lands at (11, 8.5). Two and three take the first two
 * corners, so these must remain diagonal opposites. A value without an entry makes `die` throw.
 */
const pips: Record<number, number[][]> = {
  1: [[0, 0]],
  2: corners.slice(0, 2),
  3: [[0, 0], ...corners.slice(0, 2)],
  4: corners,
  5: [[0, 0], ...corners],
  6: [...corners, [-1, 0], [1, 0]],
};

/** `x`, `y` is its middle. */
export const die = ({ x = 0, y = 0, size = 44, value = 1, turn = 0 }: Given & { value?: number }) =>
  place(
    { x, y, scale: size / 44, turn },
    box({ x: -22, y: -18, w: 44, h: 44, r: 11, fill: palette.night, alpha: 0.3 }),
    box({ x: -22, y: -22, w: 44, h: 44, r: 11, fill: palette.sand }),
    box({ x: -22, y: -22, w: 44, h: 40, r: 11, fill: ivory }),
    pips[value].map(([px, py]) =>
      disc({
        x: px * 11,
        y: py * 10.5 - 2,
        r: value === 1 ? 8 : 4.4,
        fill: value === 1 || value === 4 ? red : palette.night,
      }),
    ),
  );

/** What advertises: confetti, red envelopes and posters. */
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { picture } from '../sheet.ts';
import { box, disc, type Given, glow, lettering, type Marks, piece, place, ramp, ring, shape, text } from './pen.ts';
import { rays } from './play.ts';
import { lantern } from './scenes.ts';

const { gold, lacquer } = material;
const SCRAPS = [gold.face, palette.ivory, gold.light, palette.celadon];

/** Scraps of paper all over a field. */
export const confetti = ({ w, h, count }: Given<'w' | 'h'> & { count: number }) =>
  Array.from({ length: count }, (_, i) =>
    place(
      { x: 16 + ((i * 0.618) % 1) * (w - 32), y: 14 + ((i + 0.5) / count) * (h - 28), turn: i * 47, alpha: 0.55 },
      box({ x: -5, y: -3, w: 10, h: i % 3 ? 5 : 10, r: i % 3 ? 2 : 5, fill: SCRAPS[i % SCRAPS.length] }),
    ),
  );

/** A golden seal. `x`, `y` is its middle. */
export const seal = ({ x = 0, y = 0, r }: Given<'r'>) =>
  place(
    { x, y, scale: r / 64 },
    disc({ y: 9, r: 65, fill: palette.wine, alpha: 0.45 }),
    disc({ y: 5, r: 64, fill: gold.base }),
    disc({ r: 64, fill: ramp(gold.light, gold.face) }),
    ring({ r: 53, stroke: gold.base, width: 3, alpha: 0.6 }),
  );

/** A closed envelope whose flap ends at `tip` in the middle. */
export function envelope({ w, h, tip }: Given<'w' | 'h'> & { tip: number }) {
  const [r, dip] = [w * 0.075, w * 0.16];
  const hem = (drop: number) => `M0 ${tip - dip + drop} Q${w / 2} ${tip + dip + drop} ${w} ${tip - dip + drop}`;
  return [
    piece({ w, h, r, look: { ...lacquer, face: ramp('#C93A24', '#B52E1C') }, depth: w / 50 }),
    shape({ d: `${hem(w / 36)} V${r} H0 Z`, fill: palette.wine, alpha: 0.55 }),
    shape({ d: `${hem(w / 80)} V${r} H0 Z`, fill: gold.face }),
    shape({ d: `${hem(0)} V${r} Q${w} 0 ${w - r} 0 H${r} Q0 0 0 ${r} Z`, fill: ramp('#F2704F', lacquer.face) }),
  ];
}

/** A small sealed envelope, 100 x 132 around its middle. */
export const redPacket = (given: Given) =>
  place(given, place({ x: -50, y: -66 }, envelope({ w: 100, h: 132, tip: 58 })), seal({ y: -8, r: 22 }), [
    lettering({ y: -8, size: 24, words: '福', fill: palette.wine }),
  ]);

/** A rounded field in a material's light, with rays that stay inside it. */
export const litField = (
  { w, h, r = 0, x = w / 2, y = h / 2 }: Given<'w' | 'h'>,
  look: Material & { scene: string[] },
) => [
  `<clipPath id="field">${box({ w, h, r, fill: '#000' })}</clipPath>`,
  box({ w, h, r, fill: ramp(look.scene[1], look.base) }),
  `<g clip-path="url(#field)">${disc({ x, y, r: w * 0.6, fill: glow(look.scene[0]) })}${rays({ x, y, r: w * 0.7, alpha: 0.55 })}</g>`,
  confetti({ w, h, count: Math.round((w * h) / 7000) }),
];

interface Poster {
  look: Material & { scene: string[] };
  title: string;
  line: string;
  /** On a button, if touching it leads anywhere. */
  call?: string;
}

/** 620 x 420. The subject is drawn around the middle of the lower part, about 440 x 190. */
export const poster = ({ look, title, line, call }: Poster, ...subject: Marks[]) =>
  picture(
    { w: 620, h: 420, scale: 1.5, whole: true },
    litField({ w: 620, h: 420, r: 20, y: 260 }, look),
    [58, 562].map((x) => lantern({ x, scale: 0.8, cord: 26 })),
    lettering({
      x: 310,
      y: 66,
      size: 72,
      spacing: 4,
      words: title,
      fill: ramp('#FFFFFF', gold.light),
      edge: look.base,
    }),
    box({ x: 286 - line.length * 12, y: 111, w: 48 + line.length * 24, h: 38, r: 19, fill: look.base, alpha: 0.6 }),
    text({ x: 310, y: 130, size: 24, words: line, fill: palette.ivory }),
    place({ x: 310, y: call ? 256 : 280 }, subject),
    call && [
      piece({ x: 200, y: 344, w: 220, h: 56, r: 28, look: gold }),
      text({ x: 310, y: 369, size: 26, words: call, fill: gold.ink, weight: 900 }),
    ],
  );

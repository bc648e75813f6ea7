/** What players wear: frames around their heads, clocks, speech bubbles and tablecloths, each in several themes. */
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, type Given, icon, piece, place, ramp, ring, shape } from './pen.ts';
import { crown, gem, leaves } from './people.ts';

export interface Theme {
  look: Material;
  /** About 40 across, drawn around its middle. */
  ornament(): string;
}

const emblem = (name: string) => () => icon({ y: -4, size: 40, name });

export const themes = {
  plain: { look: material.ivory, ornament: () => '' },
  month: { look: material.jade, ornament: leaves },
  year: { look: material.lacquer, ornament: crown },
  year5: { look: material.plum, ornament: crown },
  dragon: { look: material.gold, ornament: emblem('dragon-face') },
  snake: { look: material.leaf, ornament: emblem('snake') },
  charmKing: { look: material.plum, ornament: gem },
  wealth: { look: material.lacquer, ornament: emblem('money-bag') },
  moon: { look: material.sea, ornament: emblem('full-moon') },
  richSoon: { look: material.gold, ornament: emblem('horse-face') },
} satisfies Record<string, Theme>;

const rounded = (x: number, y: number, side: number, r: number) =>
  `M${x + r} ${y} h${side - 2 * r} a${r} ${r} 0 0 1 ${r} ${r} v${side - 2 * r} a${r} ${r} 0 0 1 ${-r} ${r}` +
  ` h${2 * r - side} a${r} ${r} 0 0 1 ${-r} ${-r} v${2 * r - side} a${r} ${r} 0 0 1 ${r} ${-r} Z`;

/** A frame of 76 that lies over a face of 64, and hides the corners of a square photo. */
export function headFrame({ look, ornament }: Theme) {
  const band = (y: number, fill: string) =>
    `<path fill-rule="evenodd" fill="${fill}" d="${rounded(0, y, 76, 20)} ${rounded(6.5, 6.5, 63, 15)}"/>`;
  return place(
    {},
    band(3.5, look.base),
    band(0, ramp(look.light, look.face, look.face, look.face)),
    place({ x: 38, y: 1, scale: 0.8 }, ornament()),
  );
}

/** The face of a turn's clock, without ring and figures. 68 across, drawn around its middle. */
export const clockFace = ({ look, ornament }: Theme) =>
  place(
    {},
    [-20, 20].map((x) => disc({ x, y: -29, r: 8, fill: look.base })),
    disc({ y: 4, r: 34, fill: palette.night, alpha: 0.3 }),
    disc({ y: 1, r: 33, fill: look.base }),
    disc({ r: 33, fill: look.face }),
    disc({ r: 27, fill: palette.ivory }),
    place({ y: -34, scale: 0.62 }, ornament()),
  );

/** A speech bubble of 96 x 60 with a coloured rim. Its ornament keeps to the corner at `x`, so it stretches. */
export const speechBubble = ({ look, ornament }: Theme, x: number) =>
  place(
    {},
    piece({ w: 96, h: 56, look, depth: 4 }),
    box({ x: 4, y: 4, w: 88, h: 44, r: 16, fill: palette.ivory }),
    place({ x, y: 12, scale: 0.48 }, ornament()),
  );

/** A tablecloth in small. */
export const clothSample = ({ look, ornament, w, h }: Theme & Given<'w' | 'h'>) =>
  place(
    {},
    piece({ w, h, look: { ...material.lacquer, light: '#A4502F', face: palette.wood, base: '#4E1D12' } }),
    box({ x: 6, y: 6, w: w - 12, h: h - 17, r: 14, fill: ramp(look.face, look.base) }),
    ring({ x: w / 2, y: h / 2 - 2, r: 24, stroke: look.light, alpha: 0.6 }),
    place({ x: w / 2, y: h / 2 + 1, scale: 0.8 }, ornament()),
  );

export const bubbleTail = (fill: string) =>
  shape({ d: 'M0 3 L12 18 L24 3 Z', fill }) + shape({ d: 'M3 0 L12 12 L21 0 Z', fill: palette.ivory });

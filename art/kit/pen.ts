/** The pen: the few marks that every drawing is made of. */

import { type Material, material, palette, radius, type } from '../../src/Public/kit/palette.ts';
import { iconBody, SUNK } from './icons.ts';

/** The values that most drawings take. `x`, `y` is the upper left corner unless a drawing says otherwise. */
type Values = Record<'x' | 'y' | 'w' | 'h' | 'r' | 'ry' | 'size' | 'scale' | 'turn' | 'alpha' | 'width', number> &
  Record<'fill' | 'stroke' | 'd' | 'words', string> & { look: Material };

/** Any of the common values, and those that are named for certain. */
export type Given<Needed extends keyof Values = never> = Partial<Values> & Pick<Values, Needed>;

/** Fragments may come in lists and may be missing, so that a drawing can say: hat && landlordHat({ ... }). */
export type Marks = string | false | undefined | readonly Marks[];

export const together = (marks: Marks): string =>
  typeof marks === 'object' ? marks.map(together).join('') : marks || '';

const opacity = (alpha: number) => (alpha === 1 ? '' : ` opacity="${alpha}"`);

/** Moves, turns, scales or fades what is inside. */
export function place({ x = 0, y = 0, turn = 0, scale = 1, alpha = 1 }: Given, ...inside: Marks[]) {
  const moves = [`translate(${x} ${y})`, turn && `rotate(${turn})`, scale !== 1 && `scale(${scale})`];
  return `<g transform="${moves.filter(Boolean).join(' ')}"${opacity(alpha)}>${together(inside)}</g>`;
}

/** Draws one half, and the other as its mirror image. */
export const mirrored = (...half: Marks[]) => place({}, half, `<g transform="scale(-1 1)">${together(half)}</g>`);

export const box = ({ x = 0, y = 0, w, h, r = 0, fill, alpha = 1 }: Given<'w' | 'h' | 'fill'>) =>
  `<rect x="${x}" y="${y}" width="${w}" height="${h}" rx="${r}" fill="${fill}"${opacity(alpha)}/>`;

/** A disc, or an ellipse when `ry` is given. `x`, `y` is its middle. */
export const disc = ({ x = 0, y = 0, r, ry = r, fill, alpha = 1 }: Given<'r' | 'fill'>) =>
  `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${ry}" fill="${fill}"${opacity(alpha)}/>`;

export const ring = ({ x = 0, y = 0, r, ry = r, stroke, width = 2, alpha = 1 }: Given<'r' | 'stroke'>) =>
  `<ellipse cx="${x}" cy="${y}" rx="${r}" ry="${ry}" fill="none" stroke="${stroke}" stroke-width="${width}"${opacity(alpha)}/>`;

/** Any path, filled or drawn with a round pen. */
export const shape = ({ d, fill = 'none', stroke = 'none', width = 2, alpha = 1 }: Given<'d'>) =>
  `<path d="${d}" fill="${fill}" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"` +
  `${opacity(alpha)}/>`;

/** A paint that runs through colours from above to below: light comes from above. */
export const ramp = (...colours: string[]) => `url(#ramp-${colours.map((colour) => colour.slice(1)).join('-')})`;

/** A paint that is full in the middle and fades outwards. */
export const glow = (colour: string) => `url(#glow-${colour.slice(1)})`;

const paints: Record<string, (id: string, colours: string[]) => string> = {
  ramp: (id, colours) =>
    `<linearGradient id="${id}" x2="0" y2="1">${colours
      .map((colour, i) => `<stop offset="${i / (colours.length - 1)}" stop-color="#${colour}"/>`)
      .join('')}</linearGradient>`,
  glow: (id, [colour]) =>
    `<radialGradient id="${id}"><stop stop-color="#${colour}"/>` +
    `<stop offset="1" stop-color="#${colour}" stop-opacity="0"/></radialGradient>`,
};

/** A whole SVG document: what is inside, and the paints that it asks for. */
export function svgDocument({ x = 0, y = 0, w, h, scale = 1 }: Given<'w' | 'h'>, ...inside: Marks[]) {
  const drawing = together(inside);
  const ids = new Set(drawing.match(/(?<=url\(#)(ramp|glow)-[^)]+/g));
  const defs = [...ids].map((id) => {
    const [kind, ...colours] = id.split('-');
    return paints[kind](id, colours);
  });
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="${w * scale}" height="${h * scale}" viewBox="${x} ${y} ${w} ${h}">` +
    `<defs>${defs.join('')}</defs>${drawing}</svg>`
  );
}

/** Words to read. `y` is the middle of the line. */
export const text = ({
  x = 0,
  y = 0,
  size = type.body,
  weight = 700,
  fill = palette.ink,
  align = 'middle',
  face = 'Noto Sans SC',
  words,
}: Given<'words'> & { weight?: number; align?: 'start' | 'middle' | 'end'; face?: string }) =>
  `<text x="${x}" y="${y + size * 0.365}" font-family="${face}" font-weight="${weight}" font-size="${size}"` +
  ` text-anchor="${align}" fill="${fill}">${words}</text>`;

const figures = /^[-+×\d.万亿]+$/;

/** Lettering for names, titles and results: round and thick, with an `edge`. Figures keep the plain face. */
export function lettering({
  x = 0,
  y = 0,
  size = type.title,
  fill = palette.ivory,
  edge,
  align = 'middle',
  spacing = 0,
  words,
}: Given<'words'> & { edge?: string; align?: 'start' | 'middle' | 'end'; spacing?: number }) {
  const face = figures.test(words) ? 'font-family="Noto Sans SC" font-weight="900"' : 'font-family="ZCOOL KuaiLe"';
  const line = (colour: string, width: number, drop: number) =>
    `<text x="${x}" y="${y + size * 0.36 + drop}" ${face} font-size="${size}" letter-spacing="${spacing}"` +
    ` text-anchor="${align}" fill="${colour}" stroke="${colour}" stroke-width="${width}" stroke-linejoin="round">` +
    `${words}</text>`;
  return (edge ? line(edge, size * 0.2, size * 0.04) : '') + line(fill, size * 0.035, 0);
}

/** A picture of the icon set. `x`, `y` is its middle. Keep it inside the document. */
export const icon = ({
  x = 0,
  y = 0,
  size,
  name,
  flip = false,
  turn = 0,
}: Given<'size'> & { name: string; flip?: boolean }) =>
  `<g transform="translate(${x} ${y}) rotate(${turn}) scale(${(flip ? -size : size) / 32} ${size / 32}) translate(-16 ${-16 - (SUNK[name] ?? 0)})">` +
  `${iconBody(name)}</g>`;

/** The body of every solid thing: a face on a thicker base. Its middle is plain, so it stretches. */
export const piece = ({
  x = 0,
  y = 0,
  w,
  h,
  r = radius.control,
  look = material.ivory,
  depth = 5,
}: Given<'w' | 'h'> & { depth?: number }) =>
  place(
    { x, y },
    box({ y: 4, w, h, r, fill: palette.ink, alpha: 0.2 }),
    box({ w, h, r, fill: look.base }),
    box({ w, h: h - depth, r, fill: look.light }),
    box({ y: 2, w, h: h - depth - 2, r, fill: look.face }),
  );

/** A hollow in a surface: its upper edge is dark, because the light comes from above. */
export const well = ({
  x = 0,
  y = 0,
  w,
  h,
  r = radius.control,
  fill = palette.cream,
  edge = palette.sand,
}: Given<'w' | 'h'> & { edge?: string }) =>
  place({ x, y }, box({ w, h, r, fill: edge }), box({ y: 2, w, h: h - 2, r, fill }));

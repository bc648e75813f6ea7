/** The look in numbers: colours, materials, type sizes, radii and motion, for screens and for the pictures in art/. */

/** One palette for everything. Take colours from here; only pictures and scenes may mix shades between them. */
export const palette = {
  ink: '#3A2A20', // text on ivory
  inkSoft: '#7D6650', // second-rank text on ivory
  ivory: '#FFF9EC', // panels, tiles, cards; text on dark
  cream: '#F4E8CF', // wells and rows sunk into ivory
  sand: '#D9C199', // edge of ivory
  celadon: '#9FDCC5', // second-rank text on dark
  jade: '#14705F', // felt
  jadeDeep: '#0B4A43', // edge of jade, the room around the table
  night: '#062F2E', // glass, shade, black suits
  gold: '#FFC93C', // what to press next, what is chosen, money
  amber: '#C97A12', // edge of gold
  lacquer: '#D9472F', // titles, hints, danger, red suits
  wine: '#8E2619', // edge of lacquer
  wood: '#7A3320', // table rim, shelf
  sea: '#1E8DB8', // water
  plum: '#7C4C9F', // charm
  leaf: '#4F9F3C', // on, ready, on line
};

/** For words: lacquer would not read on glass or the night sky. */
export const RED_ON_DARK = '#FF7A66';

export interface Material {
  light: string;
  face: string;
  base: string;
  ink: string;
}

/**
 * Materials. Every solid thing is a game piece: a face with a light upper edge, resting on a thicker base.
 * `ink` is the colour of words on the face; `scene` is what stands behind a picture, from above to below.
 */
export const material = {
  ivory: { light: '#FFFFFF', face: '#FFF9EC', base: '#D9C199', ink: '#3A2A20' },
  gold: { light: '#FFEBA3', face: '#FFC93C', base: '#C97A12', ink: '#5B2F08', scene: ['#FFD07A', '#D8741A'] },
  jade: { light: '#74CDB2', face: '#22907A', base: '#0B4A43', ink: '#FFFFFF', scene: ['#4CC3A0', '#14705F'] },
  lacquer: { light: '#F79A7D', face: '#D9472F', base: '#8E2619', ink: '#FFF9EC', scene: ['#F8996A', '#C93A24'] },
  sea: { light: '#7FD0EA', face: '#1E8DB8', base: '#0F5878', ink: '#FFFFFF', scene: ['#7FDDF0', '#1673A4'] },
  plum: { light: '#B98FD6', face: '#7C4C9F', base: '#4C2A68', ink: '#FFFFFF', scene: ['#C49BE0', '#6A3C8E'] },
  leaf: { light: '#A4D873', face: '#4F9F3C', base: '#2C6522', ink: '#FFFFFF', scene: ['#D6F08F', '#4F9F3C'] },
  stone: { light: '#E4DDCF', face: '#CFC6B4', base: '#A79D89', ink: '#847A68' },
};

/** What a button is for: one primary on a screen, plain on dark scenes, danger for closing and for what cannot be undone. */
export const kinds = {
  primary: material.gold,
  secondary: material.jade,
  danger: material.lacquer,
  plain: material.ivory,
};
export type Kind = keyof typeof kinds;

/** Type sizes in units of the 640-high design. Nothing is smaller than `small`. */
export const type = { small: 18, body: 20, label: 24, button: 28, title: 36, name: 42, banner: 84 };

/** Corner radii: the larger the thing, the rounder. */
export const radius = { chip: 12, control: 20, panel: 28 };

/** How far the face of a button sinks under the finger. */
export const sinking = 4;

/** Seconds for what the look itself moves. */
export const motion = { press: 0.08, dialog: 0.22, banner: 0.6, rays: 20 };

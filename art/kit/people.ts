/** What goes with players: ornaments, the empty seat, money, lamps, the landlord's hat. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { mark, type marks } from './controls.ts';
import { box, disc, type Given, glow, icon, place, ramp, ring, shape, text } from './pen.ts';

/**
 * Both leaves start and end at the stem, (0, 4), so one path holds the pair. Like `gem` and
 * `crown` it takes no position and is drawn around the origin; wrap it in `place` to move or scale
 * it.
 */
export const leaves = () =>
  shape({
    d: 'M0 4 C-12 2 -18 -8 -18 -16 C-8 -16 0 -8 0 4 C0 -8 8 -16 18 -16 C18 -8 12 2 0 4 Z',
    fill: '#7FD6A8',
    stroke: palette.jadeDeep,
  });
/**
 * The second path has no fill, so its facet lines lie over the body without hiding it. Its level
 * line ends at -19 and 19, on the corners of the outline; change both together.
 */
export const gem = () =>
  shape({ d: 'M-12 -12 H12 L19 -3 L0 13 L-19 -3 Z', fill: '#E3B8F5', stroke: material.plum.base }) +
  shape({ d: 'M-19 -3 H19 M-7 -3 L0 13 L7 -3 L0 -12 Z', stroke: material.plum.base, width: 1.5, alpha: 0.5 });
/**
 * The middle point rises to -18, the outer two to -12. The jewel ends at 6, just above the base at
 * 8.
 */
export const crown = () =>
  shape({ d: 'M-20 8 L-24 -12 L-11 -3 L0 -18 L11 -3 L24 -12 L20 8 Z', fill: '#FFE27A', stroke: palette.amber }) +
  disc({ y: 2, r: 4, fill: palette.lacquer });

/** An empty place at a table. */
export const emptySeat = ({ x = 0, y = 0, size = 76, name = 'plus' }: Given & { name?: keyof typeof marks }) =>
  place(
    { x, y },
    box({ w: size, h: size, r: size * 0.28, fill: palette.night, alpha: 0.45 }),
    mark({ x: size / 2, y: size / 2, size: size / 2, name, fill: palette.celadon }),
  );

/** Gold: a cash coin with a square hole. `x`, `y` is its middle. */
export const coin = ({ x = 0, y = 0, size = 32 }: Given) =>
  place(
    { x, y, scale: size / 32 },
    disc({ y: 0.7, r: 15.9, fill: palette.amber }),
    disc({ r: 14.8, fill: material.gold.light }),
    disc({ y: 0.7, r: 14.1, fill: palette.gold }),
    ring({ r: 10.6, stroke: palette.amber, width: 1.6, alpha: 0.7 }),
    box({ x: -4.4, y: -4.4, w: 8.8, h: 8.8, r: 1.4, fill: palette.amber }),
    box({ x: -3.2, y: -2.6, w: 6.4, h: 5.8, r: 0.8, fill: material.gold.ink }),
  );

/**
 * The icon is drawn larger than asked and a little higher: at 32 it gets 35.84 and moves up by
 * 1.92. Only position and size are used; a turn or scale passed in has no effect.
 */
export const diamond = ({ x = 0, y = 0, size = 32 }: Given) =>
  icon({ x, y: y - size * 0.06, size: size * 1.12, name: 'gem-stone' });

/**
 * The sides are notched by half circles of radius 4. Their sweep flag of 0 bends them inwards;
 * with 1 they would bulge out. `ticket` uses the outline twice, the darker copy 3 lower as its
 * thickness, so both always match.
 */
const TICKET =
  'M-17 -13 H17 Q21 -13 21 -9 V-4 A4 4 0 0 0 21 4 V9 Q21 13 17 13 H-17 Q-21 13 -21 9 V4 A4 4 0 0 0 -21 -4 V-9 Q-21 -13 -17 -13 Z';

/** The gift ticket. */
export const ticket = ({ x = 0, y = 0, size = 32 }: Given) =>
  place(
    { x, y: y - size / 48, turn: -14, scale: size / 48 },
    place({ y: 3 }, shape({ d: TICKET, fill: material.lacquer.base })),
    shape({ d: TICKET, fill: material.lacquer.face }),
    box({ x: -14, y: -10, w: 28, h: 20, r: 3, fill: material.gold.light }),
    text({ size: 16, weight: 900, words: '礼', fill: material.lacquer.base }),
  );

/**
 * Enlarged by 1.08 but, unlike `diamond`, not raised.
 */
export const charm = ({ x = 0, y = 0, size = 32 }: Given) => icon({ x, y, size: size * 1.08, name: 'rose' });

/**
 * The keys are also the states that `lamp` accepts. It skips the halo only for `away`, so any
 * state added here will glow, and its colour must then be a hex value with a leading #, because
 * `glow` cuts off the first character.
 */
export const lamps = { online: palette.leaf, playing: palette.amber, away: material.stone.base };

/** The lamp beside a friend's name. state: online, playing, away. `x`, `y` is its middle. */
export const lamp = ({ x = 0, y = 0, state = 'online' }: Given & { state?: keyof typeof lamps }) =>
  place(
    { x, y },
    state !== 'away' && disc({ r: 9, fill: glow(lamps[state]), alpha: 0.6 }),
    disc({ r: 6.5, fill: lamps[state] }),
  );

/** The landlord's hat. `x`, `y` is the middle of its brim. */
export const landlordHat = ({ x = 0, y = 0, scale = 1, turn = -14 }: Given) =>
  place(
    { x, y, scale, turn },
    shape({ d: 'M-30 0 C-30 -28 -16 -38 0 -38 C16 -38 30 -28 30 0 Z', fill: ramp('#5A4B80', '#2E2450') }),
    shape({
      d: 'M0 -38 V0 M-13 -35 C-18 -24 -18 -12 -17 0 M13 -35 C18 -24 18 -12 17 0',
      stroke: '#8F7FBD',
      width: 1.6,
      alpha: 0.7,
    }),
    disc({ y: -40, r: 6.5, fill: palette.lacquer }),
    box({ x: -37, y: -8, w: 74, h: 17, r: 8.5, fill: '#2E2450' }),
    box({ x: -35, y: -6, w: 70, h: 13, r: 6.5, fill: palette.amber }),
    box({ x: -35, y: -6, w: 70, h: 10, r: 5, fill: palette.gold }),
    disc({ r: 6, fill: palette.jadeDeep }),
    disc({ y: -0.6, r: 4.6, fill: '#67C9A6' }),
  );

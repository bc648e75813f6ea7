/** The profile page, the choice of a face and the update prompt. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { pandaHead } from '../kit/panda.ts';
import { box, disc, glow, icon, place, ramp, ring, shape } from '../kit/pen.ts';
import { sparkle, stamp } from '../kit/trinkets.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * The frame is as large as the icon, with no margin. Every result lands under profile/ whatever
 * its size, so a name must not occur in two of the calls below: the later one would replace the
 * earlier.
 */
const signs = (size: number, names: Record<string, string>) =>
  each('profile/', names, (name) => centred({ w: size }, icon({ size, name })));

/** Jade, with a light and rings behind the head. */
const portrait = [
  box({ w: 316, h: 488, r: 22, fill: ramp(palette.jade, palette.night) }),
  disc({ x: 158, y: 140, r: 138, fill: glow(material.jade.light), alpha: 0.7 }),
  [116, 132].map((r, i) => ring({ x: 158, y: 140, r, stroke: palette.celadon, width: 2, alpha: 0.3 - i * 0.15 })),
  [
    [40, 46, 11],
    [282, 70, 8],
    [30, 208, 7],
  ].map(sparkle),
  shape({ d: 'M40 302 H276', stroke: palette.celadon, width: 1.5, alpha: 0.3 }),
];

/**
 * The thin ivory line, 2 wide and centred 1 from the edge, fills exactly the outermost 2. The gold
 * corners come after it and cover it, up to 32 from one side and from 48 on. They lie wholly
 * within the slice of 38, so stretching affects only the middle 4, where there is just the thin
 * line.
 */
const square = [
  shape({ d: 'M1 1 H79 V79 H1 Z', stroke: palette.ivory, width: 2, alpha: 0.8 }),
  shape({ d: 'M3 32 V3 H32 M48 3 H77 V32 M77 48 V77 H48 M32 77 H3 V48', stroke: palette.gold, width: 6 }),
];

/**
 * Painted from back to front: the disc, the rocket, the panda over its lower left, then the
 * sparkles. The triples reach sparkle straight from map, which also passes the index as a second
 * argument, so giving sparkle a second parameter would change these pictures and the portrait.
 */
const update = [
  disc({ r: 104, fill: ramp(...material.sea.scene) }),
  icon({ x: 26, y: -34, size: 150, name: 'rocket' }),
  place({ x: -34, y: 52 }, pandaHead({ size: 132, turn: -8 })),
  [
    [-70, -48, 12],
    [76, 48, 10],
    [-34, -80, 7],
  ].map(sparkle),
];

/**
 * The three calls of signs make icons of 36, 56 and 108, and the larger drawings follow. The two
 * rings of the portrait fade outwards, with alpha 0.3 at radius 116 and 0.15 at 132. In change,
 * the sand disc is 2 lower than the ivory one of the same radius and shows as a thin lower edge.
 */
export default {
  ...signs(36, {
    member: 'crown',
    phone: 'mobile-phone',
    gender: 'restroom',
    identity: 'identification-card',
  }),
  ...signs(56, { rose: 'rose', heart: 'heart-with-ribbon', cup: 'trophy' }),
  ...signs(108, { camera: 'camera', album: 'framed-picture' }),
  'profile/portrait': picture({ w: 316, h: 488, scale: 1.5 }, portrait),
  'profile/change': centred(
    { w: 48 },
    disc({ y: 2, r: 23, fill: palette.sand }),
    disc({ r: 23, fill: palette.ivory }),
    icon({ size: 30, name: 'camera' }),
  ),
  'profile/stamp': centred({ w: 104, h: 48 }, stamp('已认证', palette.lacquer)),
  'profile/square': picture({ w: 80, slice: 38 }, square),
  'profile/update': centred({ w: 220, h: 240 }, update),
} satisfies Sheet;

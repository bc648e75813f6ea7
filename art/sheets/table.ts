/** What card tables share: the felt, the marks of a seat, the clock's ring, great plays and results. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { disc, glow, icon, lettering, place, ramp, ring, shape, text } from '../kit/pen.ts';
import { landlordHat } from '../kit/people.ts';
import { arc, rays, resultBanner, stars } from '../kit/play.ts';
import { tableScene, weave } from '../kit/scenes.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

const white = '#FFFFFF';
/**
 * Both the number of ring pictures and the whole that each is a part of, so changing it keeps the
 * last ring full but changes how many names exist.
 */
const RING_STEPS = 30;

/**
 * The dark brim lies under the straw and shows below it as a shaded edge. Ribs and band are
 * strokes on top, and the whole hat is tilted as one.
 */
const strawHat = place(
  { y: 8, turn: -12 },
  disc({ y: 3, r: 39, ry: 9, fill: '#9A6B22' }),
  shape({ d: 'M-39 1 Q-16 -10 0 -29 Q16 -10 39 1 Q0 15 -39 1 Z', fill: ramp('#FBE3A0', '#DDAE55') }),
  shape({ d: 'M0 -27 L-20 5 M0 -27 V7 M0 -27 L20 5', stroke: '#B98630', width: 1.4, alpha: 0.8 }),
  shape({ d: 'M-15 -12 Q0 -5 15 -12', stroke: palette.leaf, width: 4.5 }),
);

/**
 * These values are the words to letter, and the keys end the pictures' names.
 */
const words = { oneline: '顺子', liandui: '连对', aircraft: '飞机', bomb: '炸弹', rocket: '王炸' };
/**
 * Here the key does double duty as the icon's name and the end of the picture's name, and the
 * value is the size; renaming a key would ask for another icon.
 */
const things = {
  airplane: 120,
  rocket: 130,
  'cherry-blossom': 34,
  robot: 48,
  eyes: 40,
  gear: 40,
  'open-book': 40,
  door: 40,
  handshake: 40,
};

/** A jagged star whose points are of three lengths. */
function blast(r: number, fill: string, turn: number) {
  // There are 24 corners, 15 degrees apart, by turns a point and a notch.
  const corners = Array.from({ length: 24 }, (_, i) => {
    // Odd corners are notches at 0.56 of the radius. Even ones take the three lengths in turn, `i
    // / 2` being whole for them: with r 78 the points reach 78, 62.4 and 71.8, then 78 again.
    const reach = r * (i % 2 ? 0.56 : [1, 0.8, 0.92][(i / 2) % 3]);
    return `${Math.cos((i * Math.PI) / 12) * reach} ${Math.sin((i * Math.PI) / 12) * reach}`;
  });
  // `L` between the corners and `Z` at the end make one closed outline. The stroke in the same
  // colour adds 1.5 all round.
  return place({ turn }, shape({ d: `M${corners.join('L')}Z`, fill, stroke: fill, width: 3 }));
}

/**
 * A step of 15 draws half the ring. At 0 there is no arc to draw, and the frame stays empty.
 */
const ringLeft = (step: number) =>
  centred({ w: 72 }, step > 0 && shape({ d: arc({ r: 32, part: step / RING_STEPS }), stroke: white, width: 6 }));

/**
 * Ring pictures are named from 1 to 30, hence `i + 1` in both the name and the step, and 30 is the
 * full ring. The blast stacks three stars of falling size, each turned differently, so that their
 * points do not line up and every colour shows. For the stars the key becomes part of the name and
 * the value is how many to draw.
 */
export default {
  'table/felt': picture({ w: 960, h: 640, scale: 1.5, slice: [170, 190, 170, 4] }, tableScene({ w: 960 })),
  'table/weave': centred({ w: 244, scale: 1.5 }, weave({ x: 0, y: 0 })),
  'table/hat/landlord': centred({ w: 80, h: 60 }, landlordHat({ y: 16, scale: 0.92 })),
  'table/hat/farmer': centred({ w: 80, h: 60 }, strawHat),
  'table/score': centred(
    { w: 32 },
    disc({ r: 16, fill: material.sea.base }),
    disc({ y: -1, r: 15, fill: material.sea.face }),
    text({ y: -1, size: 19, weight: 900, fill: white, words: '分' }),
  ),
  ...Object.fromEntries(Array.from({ length: RING_STEPS }, (_, i) => [`table/ring/${i + 1}`, ringLeft(i + 1)])),

  ...each('table/icon/', things, (size, name) => centred({ w: size }, icon({ size, name }))),
  ...each('table/word/', words, (word) =>
    centred({ w: 190, h: 100 }, lettering({ size: 80, spacing: 4, fill: '#FFE27A', edge: palette.wine, words: word })),
  ),
  'table/blast': centred({ w: 160 }, blast(78, palette.lacquer, 0), blast(60, '#FF9A2E', 14), blast(40, '#FFEBA3', 4)),
  'table/shock': centred({ w: 200, scale: 1.5 }, ring({ r: 94, stroke: '#FFE9AE', width: 7 })),
  'table/fire': centred(
    { w: 96, scale: 1, whole: true },
    disc({ r: 48, fill: glow('#FF6A2A') }),
    disc({ r: 40, fill: glow('#FFB02E') }),
    disc({ r: 24, fill: glow('#FFF6C8') }),
  ),
  'table/spark': centred({ w: 28 }, shape({ d: 'M0 -14Q2 -2 14 0Q2 2 0 14Q-2 2 -14 0Q-2 -2 0 -14Z', fill: '#FFE27A' })),
  'table/streak': centred({ w: 160, h: 40, scale: 1, whole: true }, disc({ r: 80, ry: 20, fill: glow('#FFE9AE') })),

  'table/result/win': picture({ w: 472, h: 108 }, resultBanner({ x: 236, w: 380, result: 'win' })),
  'table/result/lose': picture({ w: 472, h: 108 }, resultBanner({ x: 236, w: 380, result: 'lose' })),
  ...each('table/result/stars', { 1: 1, 2: 2, 3: 3 }, (count) =>
    centred({ w: 170, h: 70 }, stars({ size: 48, count })),
  ),
  'table/result/rays': centred({ w: 600, scale: 0.6, whole: true }, rays({ alpha: 0.8 })),
} satisfies Sheet;

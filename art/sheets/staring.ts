/** What only the staring table has: its plum cloth, its clock, and the marks of a seat. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, icon, lettering, ring, shape, text } from '../kit/pen.ts';
import { tableScene } from '../kit/scenes.ts';
import { centred, picture, type Sheet } from '../sheet.ts';

/**
 * Handed to `tableScene` to colour this table; the shared felt calls the same function without a
 * cloth. The lists are runs of colour from light to dark, two for the room and three for the felt.
 */
const cloth = {
  room: ['#33204F', '#1D1230'],
  seam: '#2A1845',
  felt: ['#7457A8', '#5D428F', '#48327A'],
  light: '#D5B8FF',
};
const { gold, lacquer } = material;

/**
 * The felt has the size and slices of `table/felt`, so the two can be cut in the same way. In the
 * dial the ivory is 1 smaller and 1 lower than the dark disc behind it: both end at y 35, and the
 * dark shows only above, as if the face were sunk. The halo's three faint squares overlap, so it
 * thickens inwards, and each corner radius shrinks with its square to keep the corners even.
 */
export default {
  'staring/felt': picture({ w: 960, h: 640, scale: 1.5, slice: [170, 190, 170, 4] }, tableScene({ w: 960, cloth })),
  'staring/dial': centred(
    { w: 88 },
    disc({ y: 4, r: 43, fill: gold.base }),
    disc({ r: 43, fill: gold.face }),
    ring({ r: 41.5, stroke: gold.light, width: 1.5 }),
    disc({ r: 35, fill: gold.base }),
    disc({ y: 1, r: 34, fill: palette.ivory }),
  ),
  'staring/pointer': centred(
    { w: 60, h: 150 },
    shape({ d: 'M0 -70 L21 -36 H-21 Z', fill: lacquer.base, stroke: lacquer.base, width: 7 }),
    shape({ d: 'M0 -69 L20 -36 H-20 Z', fill: lacquer.face, stroke: lacquer.light, width: 2 }),
  ),
  'staring/halo': centred(
    { w: 100 },
    [50, 47, 44].map((half) =>
      box({ x: -half, y: -half, w: 2 * half, h: 2 * half, r: half - 20, fill: gold.face, alpha: 0.22 }),
    ),
    box({ x: -41, y: -41, w: 82, h: 82, r: 22, fill: gold.face }),
  ),
  'staring/banker': centred(
    { w: 36 },
    disc({ y: 2, r: 17, fill: lacquer.base }),
    disc({ r: 17, fill: gold.face }),
    disc({ r: 14.5, fill: lacquer.face }),
    text({ size: 19, weight: 900, fill: palette.ivory, words: '庄' }),
  ),
  'staring/crown': centred({ w: 38 }, icon({ size: 38, name: 'crown' })),
  'staring/spring': centred(
    { w: 240, h: 120 },
    lettering({ size: 104, spacing: 6, fill: '#FFD3E4', edge: '#A32A62', words: '春天' }),
  ),
} satisfies Sheet;

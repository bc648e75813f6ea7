/** The honours of a series' bill, and the code on its picture. */
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, icon, lettering, piece, place, ramp, ring, shape } from '../kit/pen.ts';
import { rays } from '../kit/play.ts';
import { centred, type Sheet } from '../sheet.ts';

const silver = { light: '#FFFFFF', face: '#CBD6DE', base: '#74858F', ink: '#FFFFFF' };
const bronze = { light: '#F8CDA2', face: '#D98B4C', base: '#8A4A1E', ink: '#FFFFFF' };

/**
 * Marks count from the middle, so y runs from -42 to 42. `side` mirrors one ribbon tail, and the
 * discs painted afterwards hide the tops of both. The base disc ends at y 25 and the bright one at
 * 20, which leaves a darker rim of 5 below.
 */
const medal = (look: Material, words: string) =>
  centred(
    { w: 68, h: 84 },
    [-1, 1].map((side) =>
      shape({
        d: `M${side * 2} 8 L${side * 20} 2 L${side * 28} 38 L${side * 17} 33 L${side * 9} 42 Z`,
        fill: palette.lacquer,
        stroke: palette.wine,
      }),
    ),
    disc({ y: -6, r: 31, fill: look.base }),
    disc({ y: -9, r: 29, fill: ramp(look.light, look.face) }),
    ring({ y: -9, r: 22, stroke: look.base, alpha: 0.5 }),
    lettering({ y: -10, size: 32, fill: '#FFFFFF', edge: look.base, words }),
  );

/** Spokes of dots around the house's sign, with three eyes. */
function code() {
  // The pattern is plain arithmetic and carries no data; being fixed, it also keeps the sheet's
  // digest stable between builds. Remainders 2 to 4 draw a dot, 0 and 1 leave a gap: spoke 1 gives
  // 1, 4, 2, 0, 3, so steps 1, 2 and 4 are drawn. Dots are 4.8 long but 4.6 apart, so neighbours
  // merge into a bar.
  const spokes = Array.from({ length: 36 }, (_, spoke) =>
    place(
      { turn: spoke * 10 },
      [0, 1, 2, 3, 4].map(
        (step) =>
          (spoke * spoke + step * (spoke + 3) * 7) % 5 > 1 &&
          box({ x: -1.2, y: 21 + step * 4.6, w: 2.4, h: 4.8, r: 1.2, fill: palette.night }),
      ),
    ),
  );
  // These must follow the spokes, since the white disc clears the dots between 28 and 44 from the
  // middle. The fourth diagonal, 315, stays without an eye.
  const eyes = [135, 225, 45].map((turn) =>
    place(
      { turn },
      disc({ y: 36, r: 8, fill: '#FFFFFF' }),
      ring({ y: 36, r: 5, stroke: palette.night }),
      disc({ y: 36, r: 2, fill: palette.night }),
    ),
  );
  // The icon reaches 16 to each side, short of the 21 where the dots begin.
  return centred({ w: 96 }, disc({ r: 48, fill: '#FFFFFF' }), spokes, eyes, icon({ size: 32, name: 'panda' }));
}

export default {
  'textures/lobby/rank/first': medal(material.gold, '1'),
  'textures/lobby/rank/second': medal(silver, '2'),
  'textures/lobby/rank/third': medal(bronze, '3'),
  'textures/lobby/rank/fourth': medal(material.jade, '4'),
  'bill/winner': centred(
    { w: 96, h: 84 },
    icon({ y: -18, size: 56, name: 'crown' }),
    piece({ x: -46, y: 2, w: 92, h: 34, r: 12, look: material.lacquer, depth: 3 }),
    lettering({ y: 17, size: 24, fill: '#FFE27A', words: '大赢家' }),
  ),
  'bill/rays': centred({ w: 210, scale: 1 }, rays({ r: 104, alpha: 0.8 })),
  'bill/code': code(),
} satisfies Sheet;

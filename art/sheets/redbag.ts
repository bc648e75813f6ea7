/** The red packet, closed and opened. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { confetti, envelope, redPacket, seal } from '../kit/festive.ts';
import { coinHeap, ingot } from '../kit/lobby.ts';
import { box, piece, ramp, shape } from '../kit/pen.ts';
import { coin } from '../kit/people.ts';
import { centred, picture, type Sheet } from '../sheet.ts';

const { gold, lacquer } = material;

/** Golden waves along a foot. */
const waves = (w: number, y: number) =>
  Array.from({ length: Math.floor(w / 40) - 1 }, (_, i) =>
    [18, 10].map((r) => {
      // Half of what 40 leaves over goes before the first wave, which keeps the row in the middle.
      // For w 380 there are 8 waves and 20 left over, so x runs from 50 to 330, even about 190.
      const x = (w % 40) / 2 + 40 * (i + 1);
      // A half circle over the foot line. The radii 18 and 10 share a centre, and outer arcs 40
      // apart leave a gap of 4.
      return shape({ d: `M${x - r} ${y} a${r} ${r} 0 0 1 ${2 * r} 0`, stroke: gold.face, alpha: 0.4 });
    }),
  );

/**
 * Left open on purpose: stroked alone it is the pocket's rim, and with `V480 H0 Z` added it
 * encloses the pocket for the clip. It has to run from the left edge to the right one for both
 * uses.
 */
const MOUTH = 'M0 150 Q150 214 300 150';

/**
 * In the opened packet the flap, coins and ingot are painted before the pocket, which then covers
 * their lower parts. The raw `<g>` must be closed by the `</g>` string after the rim, and it trims
 * both the panel, whose own top at y 100 is above the mouth, and the upper half of the rim's
 * stroke.
 */
export default {
  'redbag/closed': picture(
    { w: 380, h: 510, scale: 1.5 },
    envelope({ w: 380, h: 510, tip: 279 }),
    confetti({ w: 380, h: 56, count: 9 }),
    waves(380, 490),
  ),
  'redbag/opened': picture(
    { w: 300, h: 470, scale: 1.5 },
    shape({
      d: 'M2 152 Q6 130 24 112 L132 14 Q150 0 168 14 L276 112 Q294 130 298 152 V220 H2 Z',
      fill: ramp(lacquer.face, palette.wine),
      stroke: gold.face,
      width: 3,
    }),
    [62, 238, 104, 196].map((x, i) => coin({ x, y: i < 2 ? 156 : 160, size: 62 })),
    ingot({ x: 150, y: 118, size: 132 }),
    `<clipPath id="pocket">${shape({ d: `${MOUTH} V480 H0 Z`, fill: '#000' })}</clipPath><g clip-path="url(#pocket)">`,
    piece({ y: 100, w: 300, h: 370, r: 24, look: { ...lacquer, face: ramp('#EE6644', '#B52E1C') }, depth: 7 }),
    shape({ d: MOUTH, stroke: gold.face, width: 10 }),
    '</g>',
  ),
  'redbag/seal': centred({ w: 136 }, seal({ r: 64 })),
  'redbag/gold': centred(
    { w: 160 },
    redPacket({ x: -14, y: -8, turn: -10 }),
    coinHeap({ x: 30, y: 66, size: 44, count: 3 }),
  ),
  'redbag/nobody': centred(
    { w: 200, h: 170 },
    box({ x: -70, y: 66, w: 140, h: 12, r: 6, fill: palette.cream }),
    redPacket({ turn: -8, alpha: 0.5 }),
  ),
} satisfies Sheet;

/** The zodiac table: meadow, animals, mallets and what flies about. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { ANIMALS } from '../../src/zodiac/logic/odds.ts';
import { animal, star } from '../kit/animals.ts';
import { hole, lip, mallet, meadow } from '../kit/meadow.ts';
import { disc, glow, icon, place, ramp, ring, shape } from '../kit/pen.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * Fixes the hit state and returns a drawer for `each`. The value is ignored; the key picks the
 * animal and goes through Number first, since object keys are strings.
 */
const pose = (isHit: boolean) => (_: unknown, number: unknown) =>
  picture({ w: 150, h: 170 }, place({ x: 75, y: 88 }, animal(Number(number), isHit)));

const arrow = ({ light, face, base }: typeof material.sea) => {
  const d = 'M-8 -18 H8 V-2 H18 L0 18 L-18 -2 H-8 Z';
  // The same outline twice, and the order matters: the wide white stroke lies underneath, so that
  // it shows only as a rim around the filled arrow.
  return [shape({ d, stroke: '#FFFFFF', width: 8 }), shape({ d, fill: ramp(light, face), stroke: base })];
};

/**
 * Six discs 30 from the centre with radius 25 overlap their neighbours and reach out to 55, just
 * inside the 112 wide picture. They leave a small gap in the middle, which the white disc of
 * 'zodiac/puff' covers.
 */
const puff = [0, 60, 120, 180, 240, 300].map((turn) => place({ turn }, disc({ y: -30, r: 25, fill: palette.ivory })));
/**
 * Twelve wedges, 30 degrees apart and about 15 wide, so gaps of equal width stay between them.
 * Their corners lie 117 from the centre, within the half width of 120.
 */
const rays = Array.from({ length: 12 }, (_, i) =>
  place({ turn: i * 30 }, shape({ d: 'M0 0 L-15 -116 H15 Z', fill: ramp('#FFE87300', '#FFE873') })),
);

export default {
  'zodiac/meadow': picture({ w: 1400, h: 640, scale: 1.4, whole: true }, meadow()),
  'zodiac/hole': centred({ w: 170, h: 90 }, hole()),
  'zodiac/lip': centred({ w: 170, h: 90 }, lip()),
  ...each('zodiac/animal/', ANIMALS, pose(false)),
  ...each('zodiac/hit/', ANIMALS, pose(true)),
  ...each('textures/game_scene315/chuizi/chuizi', { 1: 0, 2: 1, 3: 2, 4: 3, 5: 4 }, (grade) =>
    centred({ w: 110, h: 130 }, mallet(grade)),
  ),
  ...each('zodiac/arrow/', { 0: material.sea, 1: material.gold, 2: material.plum }, (look) =>
    centred({ w: 44 }, arrow(look)),
  ),
  'zodiac/star': centred({ w: 36 }, star(16, ramp('#FFF3B0', '#FFC93C'), palette.amber)),
  'zodiac/puff': centred({ w: 112 }, puff, disc({ r: 34, fill: '#FFFFFF' })),
  'zodiac/rays': centred({ w: 240, scale: 1 }, disc({ r: 110, fill: glow('#FFF6B8') }), rays),
  'zodiac/clock': centred({ w: 76, whole: true }, ring({ r: 33, stroke: palette.gold, width: 8 })),
  ...each('zodiac/icon/', { robot: 0, gear: 0, door: 0, 'open-book': 0, chair: 0, trophy: 0 }, (_, name) =>
    centred({ w: 44 }, icon({ size: 44, name })),
  ),
} satisfies Sheet;

/** Talking at a table: the plain bubble, the waves of a voice message, and the microphone. */
import { palette } from '../../src/Public/kit/palette.ts';
import { bubbleTail } from '../kit/dress.ts';
import { box, disc, icon, place, ramp, shape } from '../kit/pen.ts';
import { centred, picture, type Sheet } from '../sheet.ts';

/**
 * Draws the pictures of table talk. The list of microphone marks is shared: it stands alone as the
 * microphone and again, at half strength under a warning sign, as the picture for a message that
 * is too short. A change to the marks shows in both.
 */
const microphone = [
  shape({ d: 'M-32 -6 A32 32 0 0 0 32 -6 M0 27 V46 M-18 47 H18', stroke: palette.ivory, width: 7 }),
  box({ x: -20, y: -52, w: 40, h: 66, r: 20, fill: ramp('#FFEBA3', '#FFC93C', '#E09A1C') }),
  [-32, -21, -10].map((y) => shape({ d: `M-9 ${y} H9`, stroke: palette.amber, width: 4 })),
];

/**
 * The ivory box of the bubble is 3 shorter than the sand one under it, which leaves a sand edge
 * along the bottom. The tail is sand as well, so keep the two colours together.
 */
export default {
  'chat/bubble': picture(
    { w: 40, slice: [16, 16, 16, 18] },
    box({ w: 40, h: 40, r: 15, fill: palette.sand }),
    box({ w: 40, h: 37, r: 15, fill: palette.ivory }),
  ),
  'chat/tail': picture({ w: 24, h: 18 }, bubbleTail(palette.sand)),
  'chat/waves': centred(
    { w: 28 },
    disc({ x: -9, r: 3, fill: '#FFFFFF' }),
    shape({ d: 'M-2 -6 Q3 0 -2 6 M5 -11 Q14 0 5 11', stroke: '#FFFFFF', width: 3.4 }),
  ),
  'chat/microphone': centred({ w: 110 }, microphone),
  'chat/tooShort': centred(
    { w: 110 },
    place({ alpha: 0.5 }, microphone),
    icon({ x: 30, y: 26, size: 60, name: 'warning' }),
  ),
} satisfies Sheet;

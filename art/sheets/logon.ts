/** The log-on scene. */
import { palette } from '../../src/Public/kit/palette.ts';
import { ageMark, titleTile } from '../kit/lobby.ts';
import { icon } from '../kit/pen.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * Spreading the string yields its four characters, so the paths run from logon/title0 to
 * logon/title3. Even indexes take lacquer and odd ones jade, which makes neighbours differ.
 */
const title = [...'熊猫棋牌'].map((words, i) => [
  `logon/title${i}`,
  picture({ w: 104, h: 132 }, titleTile({ words, fill: i % 2 ? palette.jade : palette.lacquer })),
]);

/**
 * The key ends the path and the value names the icon: phone becomes logon/phone, drawn with
 * mobile-phone. Renaming a key therefore renames a picture.
 */
const icons = {
  phone: 'mobile-phone',
  account: 'identification-card',
  chat: 'speech-balloon',
  guest: 'waving-hand',
  service: 'headphone',
  terms: 'scroll',
  privacy: 'shield',
};

/** The lake's hills as a pale wash, for the foot of a panel. */
const hills = [
  ['#EAF0DC', 'M0 96C30 92 44 30 78 30S118 84 150 84 196 6 238 6 284 78 318 78 356 22 388 22 424 70 440 76V200H0Z'],
  ['#D3E8D0', 'M0 128C24 126 34 92 62 92S110 136 160 136 240 84 286 84 340 124 376 124 420 100 440 98V200H0Z'],
  ['#B7DFC6', 'M0 166C60 146 110 150 170 166S300 178 350 160 420 148 440 150V200H0Z'],
].map(([fill, d]) => `<path d="${d}" fill="${fill}"/>`);

/**
 * The three hills go in as raw SVG paths and are painted in array order. Each is filled down to
 * the foot at 200, so the tallest and palest, whose crest reaches y 6, must stay first or it would
 * cover the lower ones. Their right edge at 440 matches the frame.
 */
export default {
  ...each('logon/', icons, (name) => centred({ w: 44 }, icon({ size: 44, name }))),
  'logon/hills': picture({ w: 440, h: 200, scale: 1.4 }, hills),
  'logon/tail': picture({ w: 30, h: 18 }, `<path d="M0 0H24Q24 10 30 18Q10 16 0 0Z" fill="${palette.jade}"/>`),
  ...Object.fromEntries(title),
  'logon/age': picture({ w: 88, h: 62 }, ageMark({})),
} satisfies Sheet;

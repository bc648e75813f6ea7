/** The signs of the settings page's rows. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { icon, piece, place, text } from '../kit/pen.ts';
import { centred, each, type Sheet } from '../sheet.ts';

/**
 * A key ends the picture's name and its value is the icon to draw, so either can change without
 * the other.
 */
const signs = {
  music: 'musical-notes',
  effects: 'speaker-high-volume',
  voice: 'microphone',
  edit: 'memo',
  password: 'locked-with-key',
  phone: 'mobile-phone',
  chat: 'speech-balloon',
  display: 'control-knobs',
  service: 'headphone',
  copyright: 'blue-book',
  terms: 'scroll',
  gender: 'restroom',
  counter: 'abacus',
  blessing: 'red-paper-lantern',
};

/**
 * The award's plate and words share one `place`, so they tilt together by 8 degrees; turned apart,
 * the words would no longer run along the plate.
 */
export default {
  ...each('settings/', signs, (name) => centred({ w: 36 }, icon({ size: 36, name }))),
  'settings/award': centred(
    { w: 56, h: 34 },
    place(
      { turn: 8 },
      piece({ x: -26, y: -15, w: 52, h: 30, r: 12, depth: 3, look: material.lacquer }),
      text({ y: -2, size: 18, fill: palette.ivory, words: '有奖' }),
    ),
  ),
} satisfies Sheet;

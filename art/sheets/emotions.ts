/** The 24 emotions, in the order of their numbers, and the little things that fly around them. */
import { icon } from '../kit/pen.ts';
import { centred, each, type Sheet } from '../sheet.ts';

/**
 * Draws the faces by number and the small flying things by name, all under emotions/. The place in
 * this list is the number, counted from zero, so the pictures run from 0_se to 23_se and
 * thinking-face is 12_se. Add new faces at the end: one put in between would shift the number of
 * each face after it.
 */
const faces = [
  'smiling-face-with-smiling-eyes',
  'grinning-squinting-face',
  'face-with-tears-of-joy',
  'smiling-face-with-heart-eyes',
  'face-blowing-a-kiss',
  'smiling-face-with-sunglasses',
  'winking-face-with-tongue',
  'face-with-hand-over-mouth',
  'money-mouth-face',
  'partying-face',
  'star-struck',
  'smirking-face',
  'thinking-face',
  'face-with-rolling-eyes',
  'anxious-face-with-sweat',
  'face-screaming-in-fear',
  'pleading-face',
  'loudly-crying-face',
  'face-with-steam-from-nose',
  'pouting-face',
  'face-with-spiral-eyes',
  'sleeping-face',
  'shushing-face',
  'saluting-face',
];

/**
 * Keys say what the thing stands for and need not match the icon, as steam is drawn with a cloud.
 */
const things = {
  tear: 'droplet',
  heart: 'red-heart',
  sparkle: 'sparkles',
  coin: 'coin',
  confetti: 'confetti-ball',
  star: 'star',
  question: 'red-question-mark',
  steam: 'cloud',
  fire: 'fire',
  sleep: 'zzz',
  blossom: 'cherry-blossom',
};

export default {
  ...Object.fromEntries(faces.map((name, i) => [`emotions/${i}_se`, centred({ w: 88 }, icon({ size: 88, name }))])),
  ...each('emotions/', things, (name) => centred({ w: 28 }, icon({ size: 28, name }))),
} satisfies Sheet;

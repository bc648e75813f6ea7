/** How each of the 24 emotions moves. */
import { ease, type Node, times } from '../../engine/index.ts';
import { between, clip, put, seen } from '../kit/posing.ts';

const { abs, cos, max, PI, sin } = Math;

export const EMOTION_SECONDS = 2.2;
/**
 * How many copies of its thing an emotion has in the air, evenly spaced along the way.
 */
const THINGS = 4;

/** Changes the face, which stands at rest. */
type Mime = (face: Node, time: number) => void;
/** Places the thing number `i`, at a share of its way. */
type Path = (thing: Node, age: number, i: number) => void;

/**
 * Like the other mimes, it changes the pose it finds instead of setting one, so several can act on
 * a face in the same frame. The rate is in radians a second: 10 gives a swing about every 0.63
 * seconds.
 */
const nod =
  (rate: number, way: number): Mime =>
  (face, time) =>
    (face.y += way * sin(time * rate));
/**
 * The absolute value keeps the face from sinking below its rest and makes two hops out of each
 * swing.
 */
const hop =
  (rate: number, way: number): Mime =>
  (face, time) =>
    (face.y += way * abs(sin(time * rate)));
const shake =
  (rate: number, way: number): Mime =>
  (face, time) =>
    (face.x += way * sin(time * rate));
const rock =
  (rate: number, degrees: number): Mime =>
  (face, time) =>
    (face.angle += degrees * sin(time * rate));
/**
 * The negative half of the wave is cut off, so the face swells, rests and never shrinks: a share
 * of 0.16 reaches 1.16 times its size.
 */
const throb =
  (rate: number, share: number): Mime =>
  (face, time) =>
    (face.scale *= 1 + share * max(0, sin(time * rate)));
const squash =
  (rate: number, share: number): Mime =>
  (face, time) =>
    (face.scaleY *= 1 - share * abs(sin(time * rate)));
/**
 * Starts at 0.3 seconds, when the face has its full size, and holds the tilt from 0.8 on.
 */
const lean =
  (degrees: number): Mime =>
  (face, time) =>
    (face.angle += degrees * ease.back(between(time, 0.3, 0.8)));
const loom =
  (share: number): Mime =>
  (face, time) =>
    (face.scale *= 1 + share * ease.soft(between(time, 0.3, 1.1)));

const side = (i: number) => (i % 2 ? 1 : -1);
/**
 * Opaque for the first two thirds of the way, then falling to 0 at its end: at age 0.9 it is 255 *
 * 0.3 = 76.5.
 */
const fading = (age: number) => 255 * Math.min(1, 3 * (1 - age));
const rise: Path = (thing, age, i) =>
  put(thing, side(i) * (32 + 16 * age), 14 + 46 * age, 0.5 + 0.6 * age, fading(age));
const drift: Path = (thing, age) => put(thing, 26 + 34 * age, 4 + 46 * age, 0.4 + 0.8 * age, fading(age));
const fall: Path = (thing, age, i) => put(thing, side(i) * 22, -8 - 52 * age * age, 0.7, fading(age));
/**
 * The height 50a - 80a² peaks at about 7.8 near age 0.31 and ends at -30, so the drop flies up a
 * little and then falls.
 */
const spurt: Path = (thing, age, i) =>
  put(thing, side(i) * (34 + 30 * age), 50 * age - 80 * age * age, 0.7, fading(age), side(i) * (120 - 110 * age));
const rain: Path = (thing, age, i) => put(thing, (i - 1.5) * 32, 62 - 110 * age, 0.85, fading(age), 200 * age);
/**
 * Needs no fading, since age 1 meets age 0 at the same point of the ellipse.
 */
const orbit: Path = (thing, age) => put(thing, 44 * cos(age * 2 * PI), 40 + 11 * sin(age * 2 * PI), 0.7, 255);
/**
 * The four things take the four corners, the first two above. The sine is their size here, which
 * is 0 at both ends and hides the jump to a new round.
 */
const twinkle: Path = (thing, age, i) => put(thing, side(i) * 42, i < 2 ? 34 : -26, sin(age * PI), 255);
const puff: Path = (thing, age, i) => put(thing, side(i) * (14 + 42 * age), -16 - 26 * age, 0.4 + age, fading(age));

/**
 * The place in this list is the emotion's number, which names both its picture and its clip. An
 * entry that moves without its picture would move the wrong face.
 */
const EMOTIONS: readonly (readonly [mimes: Mime[], thing?: string, path?: Path])[] = [
  [[rock(5, 9), nod(10, 2)], 'blossom', rise], // smiles
  [[hop(13, 9), rock(26, 6)]], // laughs
  [[rock(12, 20), squash(12, 0.08)], 'tear', spurt], // laughs to tears
  [[throb(11, 0.16)], 'heart', rise], // adores
  [[lean(-14), throb(6, 0.1)], 'heart', drift], // kisses
  [[nod(9, 5), lean(8)], 'sparkle', twinkle], // is cool
  [[shake(8, 12), rock(8, -16)]], // teases
  [[squash(18, 0.08), lean(12)]], // giggles
  [[hop(7, 10)], 'coin', rain], // is rich
  [[hop(8, 16), rock(8, 14)], 'confetti', rain], // celebrates
  [[loom(0.18), rock(14, 3)], 'star', twinkle], // admires
  [[lean(-16), shake(3, 6)]], // smirks
  [[rock(2.6, 14)], 'question', drift], // thinks
  [[shake(4, 8), (face, time) => (face.y += 8 * cos(time * 4))]], // rolls the eyes
  [[shake(34, 2), loom(-0.12)], 'tear', rain], // sweats
  [[loom(0.32), shake(52, 4)]], // screams
  [[nod(7, 3), lean(10), loom(0.12)], 'sparkle', rise], // begs
  [[squash(9, 0.12), shake(18, 2)], 'tear', fall], // cries
  [[squash(4.7, 0.14)], 'steam', puff], // snorts
  [[shake(44, 5), throb(9, 0.12)], 'fire', rise], // rages
  [[rock(6, 24), shake(3, 8)], 'star', orbit], // is dizzy
  [[lean(18), throb(3.5, 0.07)], 'sleep', drift], // sleeps
  [[loom(0.24), shake(6, 4)]], // hushes
  [[(face, time) => (face.y += 16 * sin(PI * between(time, 0.3, 0.7))), lean(-8)], 'star', rise], // salutes
];

export const MAX_EMOTION_COUNT = EMOTIONS.length;
export const emotionPicture = (index: number) => `emotions/${index}_se`;

export const EMOTION_CLIPS = EMOTIONS.map(([mimes, thing, path], index) => {
  const things = thing ? times(THINGS, () => `emotions/${thing}`) : [];
  const name = `anim_emotion${String(index).padStart(2, '0')}`;
  return clip(name, EMOTION_SECONDS, [emotionPicture(index), ...things], (time, parts) => {
    const opacity = seen(time, -1, EMOTION_SECONDS);
    // Sets the whole pose anew in each frame. It must come before the mimes, whose additions would
    // otherwise pile up from frame to frame.
    put(parts[0], 0, 0, 0.4 + 0.6 * ease.back(between(time, 0, 0.3)), opacity);
    for (const mime of mimes) mime(parts[0], time);
    for (let i = 0; i < things.length; i++) {
      // Things set off from 0.25 seconds on, each a quarter of the way behind the last. At 1.25
      // seconds thing 0 is at 1.1, so 0.1 into its second round, and thing 2 is at 0.6.
      const age = (time - 0.25) * 1.1 - i / THINGS;
      path?.(parts[i + 1], max(0, age) % 1, i);
      // Hides a thing that has not set off yet, which the path has already put at its start, and
      // lets the others fade with the face.
      parts[i + 1].opacity *= age > 0 ? opacity / 255 : 0;
    }
  });
});

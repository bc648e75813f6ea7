/** The few bodies that every effect is played on. Each is a function of the time since it was hit. */
import { RATE } from './recipe.ts';

const { exp, PI, sin } = Math;
const RING = 2.4 * RATE;
/** A tone that has fallen by e to this power lies 120 dB down. */
const DEAD = 14;

type Tone = [pitch: number, loudness: number, fall: number];

/** A struck thing whose tones each die at their own speed. */
export function struck(t: number, ...tones: Tone[]) {
  let sum = 0;
  if (t < 0) return sum;
  for (const [pitch, loud, fall] of tones) if (t * fall < DEAD) sum += loud * exp(-t * fall) * sin(2 * PI * pitch * t);
  return sum;
}

/** Small bells, one after the other. */
export const bells =
  (gap: number, ...pitches: number[]) =>
  (t: number) =>
    pitches.reduce((sum, f, i) => sum + struck(t - i * gap, [f, 0.6, 5], [f * 2, 0.25, 8], [f * 3.01, 0.1, 14]), 0);

/** Noise without its upper part: `soft` is 0 for all of it, near 1 for a rumble. It has a memory: one for each effect. */
export function air() {
  let last = 0;
  let seed = 1;
  return (soft: number) => {
    seed = (seed * 16807) % 2147483647;
    last = last * soft + (seed / 1073741824 - 1) * (1 - soft);
    return last;
  };
}

/** Rises from nothing and sinks back within the length. */
export const swell = (t: number, length: number) => (t < 0 || t > length ? 0 : sin((PI * t) / length) ** 2);

/** Air that passes by, turning from one softness to another. */
export function whoosh(length: number, from: number, to: number) {
  const [wind, muffle] = [air(), lowPass(0.6)];
  return (t: number) => muffle(wind(from + (to - from) * Math.min(1, t / length))) * 4 * swell(t, length);
}

/** A blast with a falling thump under it. */
export function blast() {
  const wind = air();
  return (t: number) =>
    t < 0
      ? 0
      : wind(0.86 + 0.13 * Math.min(1, t)) * 6 * exp(-t * 3.5) +
        exp(-t * 4) * sin(2 * PI * (35 * t + 9 * (1 - exp(-t * 9))));
}

/** A step of the pentatonic scale on D. */
export const pitch = (step: number) => 146.83 * 2 ** ([0, 2, 4, 7, 9][step % 5] / 12 + Math.floor(step / 5));

/** A string whose high tones die first. What rings on at the end of the loop sounds at its start. */
export function pluck(out: Float32Array, from: number, f: number, loud: number) {
  for (let k = 1; k < 7; k += 1) {
    const fall = Math.exp(-(1.4 + k * 1.3) / RATE);
    // Each sample of a sine follows from the two before it, at a fraction of the cost.
    const turn = (2 * PI * f * k) / RATE;
    const twice = 2 * Math.cos(turn);
    let before = -sin(turn);
    let wave = 0;
    for (let i = 0, level = loud / k ** 1.4; i < RING; i += 1, level *= fall) {
      out[(from + i) % out.length] += level * wave * Math.min(1, i / 80, (RING - i) / 4000);
      const next = twice * wave - before;
      before = wave;
      wave = next;
    }
  }
}

function lowPass(soft: number) {
  let last = 0;
  return (value: number) => {
    last = last * soft + value * (1 - soft);
    return last;
  };
}

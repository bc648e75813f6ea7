/** Background music: a plucked pentatonic tune that runs in a circle. */
import { pitch, pluck } from '../instruments.ts';
import { type Bank, RATE } from '../recipe.ts';

const BEAT = 60 / 76;
/** Half a beat to a sign: a step of the scale, or a point for silence. */
const phrases = ['7.8.9.8.7.5...4.', '5.7.8.7.5.4.....', '7.8.9.A.9.8...7.', '5.4.5.7.5.......'];
const order = [0, 1, 0, 3, 2, 1, 2, 3];
const bass = [0, 3, 0, 0, 2, 3, 4, 0];

function tune() {
  const out = new Float32Array(order.length * 8 * BEAT * RATE);
  for (const [bar, phrase] of order.entries()) {
    const at = (half: number) => Math.round((bar * 16 + half) * (BEAT / 2) * RATE);
    for (const [i, sign] of [...phrases[phrase]].entries())
      if (sign !== '.') pluck(out, at(i), pitch(Number.parseInt(sign, 16)), i % 4 ? 0.5 : 0.65);
    for (const [i, over] of [1, 1.5, 2, 1.5].entries()) pluck(out, at(i * 4), (pitch(bass[bar]) / 2) * over, 0.35);
  }
  return out;
}

export default { bgm: { samples: tune, loudness: -24, loops: true } } satisfies Bank;

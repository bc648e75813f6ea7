/** The charm room's music: a quick dance of strings and bells over a drum. */
import { pitch, pluck, struck } from '../instruments.ts';
import { type Bank, RATE } from '../recipe.ts';

const HALF_BEAT = 30 / 124;
/** Half a beat to a sign: a step of the scale, or a point for silence. */
const phrases = ['A.A9A.8.99878...', '7.78A.9.88757...', 'ABC.BAB.A989A...', '9.8.7.8.9A875...'];
const order = [0, 1, 0, 3, 2, 1, 2, 3];
const bass = [0, 4, 0, 3, 4, 2, 3, 0];

function strike(out: Float32Array, from: number, at: (t: number) => number) {
  for (let i = 0; i < RATE / 2; i += 1) out[(from + i) % out.length] += at(i / RATE) * (1 - (2 * i) / RATE);
}

const drum = (t: number) => struck(t, [72, 0.7, 14], [140, 0.25, 30]);
const clapper = (t: number) => struck(t, [1180, 0.16, 70], [1870, 0.08, 90]);

function tune() {
  const out = new Float32Array(Math.round(order.length * 16 * HALF_BEAT * RATE));
  for (const [bar, phrase] of order.entries())
    for (const [i, sign] of [...phrases[phrase]].entries()) {
      const from = Math.round((bar * 16 + i) * HALF_BEAT * RATE);
      const f = sign === '.' ? 0 : pitch(Number.parseInt(sign, 16));
      if (f) pluck(out, from, f, 0.4);
      if (f && i % 4 === 0) strike(out, from, (t) => struck(t, [2 * f, 0.16, 5], [6.02 * f, 0.03, 12]));
      if (i % 2) continue;
      pluck(out, from, (pitch(bass[bar]) / 2) * (i % 4 ? 1.5 : 1), 0.26);
      strike(out, from, i % 4 ? clapper : drum);
    }
  return out;
}

export default { tune: { samples: tune, loudness: -24, loops: true } } satisfies Bank;

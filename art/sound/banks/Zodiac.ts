/** The zodiac table: five blows of growing weight, coins, and a hopping tune on wooden bars. */
import { air, bells, struck } from '../instruments.ts';
import { type Bank, effect, RATE } from '../recipe.ts';

/** A knock, a thump that falls in pitch, and from the third mallet on a ring. */
function blow(weight: number) {
  const dust = air();
  const low = 210 - weight * 32;
  const at = (t: number) =>
    struck(t, [880 - weight * 110, 0.5, 60], [1500 + weight * 90, weight > 1 ? 0.06 * weight : 0, 16]) +
    Math.exp(-t * (30 - weight * 4.5)) * Math.sin(2 * Math.PI * low * (t + 0.03 * (1 - Math.exp(-t * 45)))) +
    dust(0.6 + weight * 0.07) * Math.exp(-t * 70);
  return effect(0.2 + weight * 0.06, at, -23 + weight);
}

const EIGHTH = Math.round((30 / 132) * RATE);
/** An eighth to a sign: a step of the five-tone scale, or a point for silence. */
const BARS = ['5.578.7.', '5.434.3.', '2.234.57', '8.7.5...', '8.89A.9.', '8.757.5.', '4.457.43', '2.3.5...'];
const ORDER = [0, 1, 2, 3, 0, 1, 6, 7, 4, 5, 4, 3, 0, 1, 6, 7];
const ROOTS = [0, 4, 0, 3, 0, 3, 4, 0];

const pitch = (step: number) => 261.63 * 2 ** ([0, 2, 4, 7, 9][step % 5] / 12 + Math.floor(step / 5));

function tune() {
  const out = new Float32Array(ORDER.length * 8 * EIGHTH);
  function hit(eighth: number, f: number, loud: number, fall: number) {
    for (let i = 0; i < 0.7 * RATE; i++)
      out[(eighth * EIGHTH + i) % out.length] +=
        Math.min(1, i / 40) * struck(i / RATE, [f, loud, fall], [f * 4, loud / 4, fall * 4]);
  }
  for (const [place, bar] of ORDER.entries())
    for (const [i, sign] of [...BARS[bar]].entries()) {
      const [at, root] = [place * 8 + i, pitch(ROOTS[bar])];
      if (sign !== '.') hit(at, pitch(Number.parseInt(sign, 16)), 0.6, 9);
      if (i % 2) hit(at, root * 0.75, 0.16, 26);
      else hit(at, root * (i % 4 ? 0.375 : 0.25), 0.5, 10);
    }
  return out;
}

export default {
  ...Object.fromEntries([0, 1, 2, 3, 4].map((weight) => [`fire${weight + 1}`, blow(weight)])),
  btn: effect(0.12, (t) => struck(t, [784, 0.6, 45]) + struck(t - 0.04, [1175, 0.5, 55])),
  coin: effect(0.9, bells(0.045, 1568, 2093, 2637, 2093, 3136), -24),
  bgm: { samples: tune, loudness: -26, loops: true },
} satisfies Bank;

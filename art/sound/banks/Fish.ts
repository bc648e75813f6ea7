/** The fish table's effects, soft enough for four shots a second, and the cries of its big creatures. */
import { CRY_COUNT, crySeconds } from '../../../src/fishing/logic/cries.ts';
import { air, bells, struck, swell, whoosh } from '../instruments.ts';
import { type Bank, effect } from '../recipe.ts';

const { exp, floor, PI, sin } = Math;

/** A tone that slides from one pitch towards another while it dies. */
const drop = (t: number, from: number, to: number, fall: number) =>
  t < 0 ? 0 : exp(-t * fall) * sin(2 * PI * (to * t + ((from - to) * (1 - exp(-t * 30))) / 30));

const [puff, thud, mesh] = [air(), air(), whoosh(0.2, 0.4, 0.85)];

function horn(t: number) {
  const phase = 2 * PI * (floor(t * 2) % 2 ? 196 : 261.6) * t;
  return swell(t % 0.5, 0.5) ** 0.3 * (sin(phase) + 0.5 * sin(2 * phase) + 0.3 * sin(3 * phase));
}

/** A call that rises and sinks among bubbles. Its number gives it pitch, tremor and syllables. */
function cry(number: number) {
  const seconds = crySeconds(number);
  const [pitch, tremor] = [95 + ((number * 67) % 260), 4 + ((number * 5) % 13)];
  const syllable = seconds / (1 + (number % 3));
  return effect(
    seconds,
    (t) => {
      const own = t % syllable;
      const glide = (syllable / PI) * (1 - Math.cos((PI * own) / syllable)) * (number % 2 ? 0.5 : -0.3);
      const phase = 2 * PI * pitch * (own + glide) + 1.6 * sin(2 * PI * tremor * t);
      const voice = sin(phase) + 0.6 * sin(2 * phase + sin(phase)) + 0.25 * sin(3 * phase);
      const bubbles = drop(t % 0.13, 300, 700 + 130 * ((floor(t / 0.13) * number) % 5), 40);
      return (voice * swell(own, syllable) ** 0.6 + 0.4 * bubbles * swell(t, seconds)) * (1 - (0.5 * t) / seconds);
    },
    -22,
  );
}

export default {
  btnClick: effect(0.12, (t) => drop(t, 380, 900, 42), -24),
  fireNormal: effect(0.16, (t) => drop(t, 620, 190, 32) + puff(0.7) * exp(-t * 60), -28),
  fireSuper: effect(0.22, (t) => drop(t, 420, 90, 22) + thud(0.82) * 2.5 * exp(-t * 35), -26),
  net: effect(0.2, (t) => mesh(t) * 0.5 + drop(t, 260, 520, 36) * 0.5, -32),
  dropCoins: effect(0.9, bells(0.055, 2093, 2637, 2349, 3136), -27),
  lampBegin: effect(0.4, (t) => struck(t, [420, 0.7, 50]) + struck(t - 0.07, [1175, 0.6, 14], [1760, 0.3, 18]), -23),
  warming: effect(4, (t) => horn(t) * (t < 3.5 ? 0.5 : 0) + drop(t % 1, 140, 52, 6), -19),
  ...Object.fromEntries(Array.from({ length: CRY_COUNT }, (_, i) => [`die${i + 1}`, cry(i + 1)])),
} satisfies Bank;

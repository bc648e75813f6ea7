/** The charm props, each from the moment at which it strikes. */
import { air, bells, blast, struck, swell, whoosh } from '../instruments.ts';
import { type Bank, effect } from '../recipe.ts';

const { exp, floor, PI, sin } = Math;

/**
 * Each air() keeps a last value and a seed that move on with every call. One for each effect keeps
 * the noise of a clip independent of which others were rendered before it.
 */
const [rustle, crackle, shot, gush, slap, wings] = [air(), air(), air(), air(), air(), air()];
const [thunder, pour] = [blast(), whoosh(1.6, 0.5, 0.8)];
const [smitten, till, harp] = [
  bells(0.16, 784, 1046.5, 1568),
  bells(0.09, 2093, 2637),
  bells(0.11, 523.3, 587.3, 659.3, 784, 880, 1046.5, 1318.5),
];

/** A nasal cry that breaks upwards. */
function squawk(t: number, length: number, pitch: number) {
  // The quadratic term lifts the frequency steadily to 1.7 times its start, so 520 ends near 884;
  // the last term makes it tremble 45 times a second.
  const phase = 2 * PI * pitch * (t + (0.35 * t * t) / length) + 2 * sin(2 * PI * 45 * t);
  // swell is 0 outside the length, so calls shifted in time can simply be added up. The power
  // below 1 makes the cry rise sooner and stay full for longer.
  return (
    swell(t, length) ** 0.4 * (0.5 * sin(phase) + 0.6 * sin(2 * phase) + 0.4 * sin(3 * phase) + 0.2 * sin(5 * phase))
  );
}

/**
 * A remainder of t restarts a decay: `t % (1 / 12)` gives twelve shots a second. In `poshui` the
 * drops step through 700, 870, 1040 and 1210 Hz, then begin again.
 */
export default {
  qiubite: effect(
    1.5,
    (t) => struck(t, [150, 1, 30]) + struck(t, [310, 0.6, 7]) * sin(2 * PI * 22 * t) + smitten(t - 0.25),
  ),
  qian: effect(1.8, (t) => till(t) + rustle(0.3) * 0.3 * swell(t, 1.8) * exp(-(t % 0.085) * 40), -22),
  hua: effect(1.9, harp, -22),
  dian: effect(
    2,
    (t) => (t < 1.6 ? crackle(0.1) * exp(-(t % 0.55) * 9) * (floor(t * 120) % 2) : 0) + thunder(t) * 0.7,
    -18,
  ),
  jiqiang: effect(1.6, (t) => shot(0.6) * 2 * exp(-(t % (1 / 12)) * 55) + struck(t % (1 / 12), [120, 0.9, 50])),
  poshui: effect(
    1.9,
    (t) =>
      gush(0.5) * 2 * exp(-t * 6) + pour(t) * 0.3 + struck(t % 0.19, [700 + 170 * (floor(t / 0.19) % 4), 0.25, 45]),
  ),
  tuoxie: effect(1.4, (t) => slap(0.25) * 2 * exp(-(t % 0.35) * 60) + struck(t % 0.35, [240, 0.8, 45])),
  ji: effect(
    1.8,
    (t) =>
      squawk(t, 0.14, 520) +
      squawk(t - 0.2, 0.14, 560) +
      squawk(t - 0.42, 0.5, 640) +
      squawk(t - 1.2, 0.3, 700) +
      wings(0.85) * swell(t % 0.12, 0.12) * swell(t, 1.8),
  ),
} satisfies Bank;

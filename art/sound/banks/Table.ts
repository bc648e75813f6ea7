/** Cards, the clock and the great moments of a table. */
import { bells, blast, struck, swell, whoosh } from '../instruments.ts';
import { type Bank, effect } from '../recipe.ts';

/**
 * whoosh and blast hold noise that moves on with each call, so `bomb` makes its own blast instead
 * of sharing `burst`.
 */
const [flick, launch, burst] = [whoosh(0.09, 0.8, 0.8), whoosh(0.6, 0.97, 0.6), blast()];

/**
 * `deal` restarts its tap every 0.053 s, about 17 times in 0.9 s. In `rocket` the burst gives 0
 * until 0.5 s, because a blast is silent for negative times.
 */
export default {
  card: effect(0.14, (t) => flick(t) + struck(t - 0.07, [190, 0.5, 60]), -24),
  select: effect(0.05, (t) => struck(t, [1750, 0.4, 140], [520, 0.4, 110]), -29),
  deal: effect(0.9, (t) => struck(t % 0.053, [1500, 0.4, 170], [330, 0.4, 110]) * (0.6 + 0.4 * swell(t, 0.9)), -28),
  tick: effect(0.08, (t) => struck(t, [980, 0.7, 70], [2450, 0.2, 120]), -22),
  bomb: effect(1.4, blast(), -17),
  rocket: effect(1.9, (t) => launch(t) * 0.6 + burst(t - 0.5), -17),
  plane: effect(1.1, whoosh(1.1, 0.9, 0.98), -22),
  win: effect(1.8, bells(0.13, 523.3, 659.3, 784, 1046.5, 1318.5)),
  lose: effect(1.6, bells(0.24, 440, 392, 329.6, 261.6)),
} satisfies Bank;

/** The three ceremonies: water in a basin, a temple bowl, and a gong with falling gold. */
import { bells, struck, whoosh } from '../instruments.ts';
import { type Bank, effect } from '../recipe.ts';

/** A drop's tone rises as it dies. */
const drip = (t: number, pitch: number) => struck(t, [pitch * (1 + 7 * t), 0.5, 26]);
const DRIPS = [620, 840, 700, 980, 760, 1100, 880];
const COINS = [2093, 2637, 2349, 3136, 2637, 3520, 3136, 4186];

const [splash, wish] = [whoosh(0.7, 0.55, 0.85), bells(0.14, 784, 880, 1174.7)];
const bowl = (t: number) => struck(t, [293.7, 0.6, 1.6], [296, 0.3, 1.6], [802, 0.3, 2.6], [1490, 0.12, 5]);
const gong = (t: number) => struck(t, [147, 0.6, 2], [233, 0.4, 2.4], [351, 0.3, 3], [527, 0.2, 4], [790, 0.1, 7]);
const fanfare = bells(0.12, 523.3, 587.3, 659.3, 784, 1046.5);

export default {
  Xishou: effect(2.2, (t) =>
    DRIPS.reduce((sum, pitch, n) => sum + drip(t - 0.25 - n * 0.13, pitch), 0.3 * splash(t) + 0.5 * wish(t - 0.7)),
  ),
  Xianglu: effect(2.6, (t) => bowl(t) + 0.6 * bowl(t - 0.7) + 0.25 * wish(t - 0.7)),
  Caishen: effect(2.4, (t) =>
    COINS.reduce(
      (sum, pitch, n) => sum + struck(t - 0.7 - n * 0.11, [pitch, 0.2, 18]),
      gong(t) + 0.5 * fanfare(t - 0.3),
    ),
  ),
} satisfies Bank;

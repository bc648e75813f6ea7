/** Tiles, dice, and what a payment at the mahjong table sounds like. */
import { air, bells, struck, swell, whoosh } from '../instruments.ts';
import { type Bank, effect } from '../recipe.ts';

const knock = (t: number) => struck(t, [2300, 0.5, 150], [1180, 0.5, 110], [310, 0.5, 70]);
const gong = (t: number) => struck(t, [147, 0.7, 2.2], [221, 0.4, 2.8], [389, 0.25, 3.6], [612, 0.12, 5]);
/**
 * Seconds at which the dice hit, used for loudness too: a hit at 0.82 sounds at 0.18. Values must
 * stay below 1, where the loudness reaches zero and the clip ends.
 */
const BOUNCES = [0, 0.05, 0.17, 0.24, 0.36, 0.41, 0.52, 0.6, 0.66, 0.73, 0.78, 0.82];

const [wind, rain] = [whoosh(1.2, 0.97, 0.88), air()];
const fanfare = bells(0.09, 587.3, 740, 880, 1174.7, 1480, 1760, 2349.3);

/**
 * struck gives 0 before its time, so shifted copies add up without a check. In `windy_rainy` the
 * rain swells from 0.4 s for one second and so ends with the clip.
 */
export default {
  clack: effect(0.12, (t) => knock(t) + 0.35 * knock(t - 0.035), -21),
  shaizi: effect(
    1,
    (t) => BOUNCES.reduce((sum, at, i) => sum + struck(t - at, [2600 + (i % 3) * 420, 1 - at, 130]), 0),
    -24,
  ),
  windy_rainy: effect(1.4, (t) => wind(t) + 0.25 * rain(0.2) * swell(t - 0.4, 1), -23),
  win_normal: effect(1.3, bells(0.11, 587.3, 880, 1174.7)),
  win_self: effect(1.5, bells(0.1, 587.3, 740, 880, 1174.7, 1480)),
  special_win: effect(2.2, (t) => gong(t) + fanfare(t - 0.2), -18),
  triplet: effect(1.8, (t) => 0.5 * (gong(t) + gong(t - 0.22)) + gong(t - 0.44)),
} satisfies Bank;

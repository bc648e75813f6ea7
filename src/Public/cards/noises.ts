/** What cards, clock and great plays sound like, beside the voices. */
import { get_effects_volume } from '../../base/global/preferences.ts';
import { sound } from '../../engine/index.ts';

export const NOISES = 'sound/Table';

export type Noise = 'card' | 'select' | 'deal' | 'tick' | 'bomb' | 'rocket' | 'plane' | 'win' | 'lose';

export function playNoise(noise: Noise) {
  sound.play(`${NOISES}/${noise}`, false, get_effects_volume());
}

/** What cards, clock and great plays sound like, beside the voices. */
import { playEffect } from '../sounds.ts';

export const NOISES = 'sound/Table';

export type Noise = 'card' | 'select' | 'deal' | 'tick' | 'bomb' | 'rocket' | 'plane' | 'win' | 'lose';

export function playNoise(noise: Noise) {
  playEffect(`${NOISES}/${noise}`);
}

/** Crowns on red. */
import { cloth } from '../kit/cloth.ts';
import { themes } from '../kit/dress.ts';

/**
 * Builds the nian1 cloth from the year theme, not from year5.
 */
export default cloth('nian1', themes.year, {
  felt: ['#9A3A32', '#7E2926', '#5F1B1D'],
  seam: '#431114',
  light: '#FFB08A',
});

/** Money bags on vermilion. */
import { cloth } from '../kit/cloth.ts';
import { themes } from '../kit/dress.ts';

/**
 * Builds the wealth cloth from felts running light to dark and a darker seam.
 */
export default cloth('caishen', themes.wealth, {
  felt: ['#B04424', '#93311A', '#702212'],
  seam: '#4E160B',
  light: '#FFD070',
});

/** Crowns on violet. */
import { cloth } from '../kit/cloth.ts';
import { themes } from '../kit/dress.ts';

/**
 * Builds the nian2 cloth from the year5 theme, not from year.
 */
export default cloth('nian2', themes.year5, {
  felt: ['#5A449A', '#45327E', '#31225F'],
  seam: '#201543',
  light: '#CDB4FF',
});

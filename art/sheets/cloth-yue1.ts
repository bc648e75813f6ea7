/** Leaves on teal. */
import { cloth } from '../kit/cloth.ts';
import { themes } from '../kit/dress.ts';

/**
 * Builds the month cloth, its felts darkening in order before the seam.
 */
export default cloth('yue1', themes.month, {
  felt: ['#1C8088', '#13656F', '#0D4D58'],
  seam: '#08363F',
  light: '#8FE6E0',
});

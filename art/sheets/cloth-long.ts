/** Dragons on old gold. */
import { cloth } from '../kit/cloth.ts';
import { themes } from '../kit/dress.ts';

/**
 * Builds the dragon cloth, with felts from light to dark.
 */
export default cloth('long', themes.dragon, {
  felt: ['#8F6420', '#744C16', '#573610'],
  seam: '#3C2409',
  light: '#FFDB85',
});

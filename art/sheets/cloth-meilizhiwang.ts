/** Gems on purple. */
import { cloth } from '../kit/cloth.ts';
import { themes } from '../kit/dress.ts';

/**
 * Builds the charmKing cloth, its felts ordered from light to dark.
 */
export default cloth('meilizhiwang', themes.charmKing, {
  felt: ['#8F3D7C', '#742C68', '#561F50'],
  seam: '#3B1338',
  light: '#FFAEE0',
});

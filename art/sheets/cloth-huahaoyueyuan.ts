/** Moons on night blue. */
import { cloth } from '../kit/cloth.ts';
import { themes } from '../kit/dress.ts';

/**
 * Builds the moon cloth, its three felts darkening towards the seam colour.
 */
export default cloth('huahaoyueyuan', themes.moon, {
  felt: ['#27598F', '#1B4274', '#122E57'],
  seam: '#0B1E3D',
  light: '#A9D4FF',
});

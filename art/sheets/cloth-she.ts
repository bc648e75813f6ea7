/** Snakes on green. */
import { cloth } from '../kit/cloth.ts';
import { themes } from '../kit/dress.ts';

/**
 * Builds the snake cloth, its seam darker than the darkest felt.
 */
export default cloth('she', themes.snake, {
  felt: ['#467F35', '#336629', '#244D20'],
  seam: '#173516',
  light: '#C8EE8C',
});

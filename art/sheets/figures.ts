/** The signs of tallies: white to be tinted, and gilt. */
import { palette } from '../../src/Public/kit/palette.ts';
import { TALLY_CELL, TALLY_SIGNS } from '../../src/Public/kit/tallySigns.ts';
import { ramp, text } from '../kit/pen.ts';
import { centred, type Sheet } from '../sheet.ts';

/**
 * Draws every tally sign twice, plain and gilt. The two numbers are the text sizes and, times
 * TALLY_CELL, the widths of the pictures, so letter and cell grow together.
 */
const [PLAIN, GILT] = [25, 45];

/**
 * The wine copy goes first, 1 lower and with a stroke of 8, about half of which falls outside the
 * letter. The gilt face then covers the middle and leaves a dark rim.
 */
function gilt(words: string) {
  const edge = text({ words, y: 1, size: GILT, weight: 900, fill: palette.wine });
  return [
    `<g stroke="${palette.wine}" stroke-width="8" stroke-linejoin="round">${edge}</g>`,
    text({ words, size: GILT, weight: 900, fill: ramp('#FFFBE0', '#FFE27A', '#FFC93C', '#F59A1B') }),
  ];
}

const plain = (words: string) => text({ words, size: PLAIN, weight: 800, fill: '#FFFFFF' });

/**
 * Pictures are named by the place of the sign in TALLY_SIGNS, so reordering that list renumbers
 * them.
 */
export default Object.fromEntries(
  TALLY_SIGNS.flatMap(([sign], i) => [
    [`figures/plain/${i}`, centred({ w: PLAIN * TALLY_CELL }, plain(sign))],
    [`figures/gilt/${i}`, centred({ w: GILT * TALLY_CELL }, gilt(sign))],
  ]),
) satisfies Sheet;

/** Clocks, speech bubbles and tablecloths that players can wear. */
import { material } from '../../src/Public/kit/palette.ts';
import { bubbleTail, clockFace, clothSample, speechBubble, type Theme, themes } from '../kit/dress.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * Turns the shared themes into clocks, cloth samples, speech bubbles and bubble tails. Each table
 * below maps the end of a picture name to a theme, and the export runs the table through the
 * matching drawer. The tables stay apart because the same theme goes by different names in them:
 * snake is shenian for clocks, she for cloths and 2025 for bubbles.
 */
const folder = 'textures/sprite_public/dress/';
const { plain, month, year, year5, dragon, snake, charmKing, wealth, moon } = themes;

const clocks = {
  yuehuiyuan: month,
  neihuiyuan1: year,
  neihuiyuan2: year5,
  long: dragon,
  shenian: snake,
  meilizhiwang: charmKing,
  caishen: wealth,
  huahaoyueyuan: moon,
};
/**
 * moren keeps the plain theme but swaps its look for jade. The whole table is drawn twice, under
 * zhuobu_ and SJ_, so an entry added here yields two pictures.
 */
const cloths = {
  moren: { ...plain, look: material.jade },
  yuehuiyuan: month,
  nianhuiyuan1: year,
  nianhuiyuan2: year5,
  long: dragon,
  she: snake,
  meilizhiwang: charmKing,
  caishen: wealth,
  huahaoyueyuan: moon,
};
const bubbleSamples = {
  moren: plain,
  yue: month,
  nian1: year,
  nian: year5,
  long: dragon,
  she: snake,
  meilizhiwang: charmKing,
  caishen: wealth,
  huahaoyueyuan11: moon,
};
/**
 * Each entry gives a left and a right picture, unlike bubbleSamples, which gives one. The two
 * tables share the qipao_ prefix, and the _left and _right endings keep their names apart.
 */
const bubbles = {
  yue: month,
  nian_red: year,
  nian: year5,
  long: dragon,
  2025: snake,
  mlking: charmKing,
  caishen: wealth,
  huahaoyueyuan: moon,
};
/** The tails "yue" and "2025" each serve bubbles of several colours, and gold goes with all. */
const tails = { yue: dragon, nian_red: year, nian: year5, 2025: dragon, meilizhiwang: charmKing };

const clock = (theme: Theme) => centred({ w: 68 }, clockFace(theme));
const cloth = (theme: Theme) => picture({ w: 112, h: 80 }, clothSample({ ...theme, w: 112, h: 80 }));
/**
 * The ornament stands at 14 or at its mirror image, 96 - 14 = 82. Both lie within the 28 that the
 * slice keeps at each end, outside the middle of 40 that stretches.
 */
const bubble = (theme: Theme, ornamentAt: number) =>
  picture({ w: 96, h: 60, slice: [28, 26, 28, 30] }, speechBubble(theme, ornamentAt));

/**
 * each hands its callback the key after the value. clock and cloth take the theme alone and can be
 * passed directly, but bubble has to be wrapped, or the key would arrive as its ornamentAt.
 */
export default {
  [`${folder}clock`]: clock({ ...plain, look: material.gold }),
  ...each(`${folder}naozhong_`, clocks, clock),
  ...each(`${folder}zhuobu_`, cloths, cloth),
  ...each(`${folder}SJ_`, cloths, cloth),
  ...each(`${folder}qipao_`, bubbleSamples, (theme) => bubble(theme, 14)),
  ...Object.fromEntries(
    Object.entries(bubbles).flatMap(([name, theme]) => [
      [`${folder}qipao_${name}_left`, bubble(theme, 82)],
      [`${folder}qipao_${name}_right`, bubble(theme, 14)],
    ]),
  ),
  ...each(`${folder}arrow_`, tails, ({ look }) => picture({ w: 24, h: 18 }, bubbleTail(look.base))),
} satisfies Sheet;

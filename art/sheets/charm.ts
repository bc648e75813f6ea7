/** The charm room: signs of its tasks and the strips behind its flying comments. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { box, icon } from '../kit/pen.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * Draws one icon for each charm task and one stretchable strip for each fill colour, all under
 * textures/charm. The keys become the ends of the picture names, so renaming a key renames its
 * picture.
 */
const tasks = { 1: 'alarm-clock', 2: 'speech-balloon', 3: 'wrapped-gift' };
const strips = { putongdi: palette.night, yuedi: material.jade.face, nian1di: palette.lacquer, niandi: palette.plum };

/**
 * A strip is a gold box of 42 with the fill inset by 2. The inner radius drops from 20 to 18 with
 * it, so the gold rim keeps an even width round the corners.
 */
export default {
  ...each('textures/charm/charmTask', tasks, (name) => centred({ w: 56 }, icon({ size: 56, name }))),
  ...each('textures/charm/qiangweisai_danmu', strips, (fill) =>
    picture(
      { w: 42, slice: 20 },
      box({ w: 42, h: 42, r: 20, fill: palette.gold }),
      box({ x: 2, y: 2, w: 38, h: 38, r: 18, fill }),
    ),
  ),
} satisfies Sheet;

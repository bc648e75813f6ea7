/** What only the two-player landlord table shows: the marked card's ring, robs, bonuses, hint plates and the battery. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, lettering, ramp, ring, shape, text } from '../kit/pen.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * Draws the signs of the duel table through four small drawers: flag, robs, plate and battery. The
 * export feeds each of them a table whose keys name the pictures and whose values are the words,
 * count or colour to draw. The ring of the marked card is drawn directly.
 */
const BONUSES = {
  danwang: '单王',
  duizi: '对子',
  shunzi: '顺子',
  santiao: '三条',
  shuangwang: '双王',
  quanxiao: '全小',
  tonghua: '同花',
};

/**
 * Both ends are notched 8 deep, from 65 in to 57. The words sit 20 left of the middle, so the
 * right part of the flag stays bare.
 */
const flag = (words: string) =>
  centred(
    { w: 132, h: 28 },
    shape({
      d: 'M-65 -13H65L57 0L65 13H-65L-57 0Z',
      fill: ramp(material.lacquer.face, palette.wine),
      stroke: palette.gold,
      width: 1.5,
    }),
    text({ x: -20, size: 20, weight: 900, fill: palette.ivory, words }),
  );

/**
 * The wine disc lies 2 lower than the red one of the same radius and shows only as a thin crescent
 * below it.
 */
const robs = (count: number) =>
  centred(
    { w: 64 },
    disc({ y: 2, r: 30, fill: palette.wine }),
    disc({ r: 30, fill: material.lacquer.face }),
    ring({ r: 26, stroke: palette.gold }),
    lettering({ y: -1, size: 38, fill: '#FFE27A', words: `${count}` }),
  );

/**
 * The inner box is smaller by 2 on every side and its radius by 2 as well, 16 to 14, so the rim
 * keeps its width round the corners.
 */
const plate = (rim: string) =>
  picture(
    { w: 184, h: 68 },
    box({ w: 184, h: 68, r: 16, fill: rim }),
    box({ x: 2, y: 2, w: 180, h: 64, r: 14, fill: palette.jadeDeep }),
  );

/**
 * Bars are 4 wide and start every 5, so the fifth spans 23.5 to 27.5 inside the case, whose wall
 * is at 30. A sixth would end at 32.5 and break through it. A single bar turns red; two or more
 * are celadon.
 */
const battery = (bars: number) =>
  picture(
    { w: 34, h: 18 },
    shape({ d: 'M1 1H30V17H1Z M33 7V11', stroke: palette.celadon }),
    Array.from({ length: bars }, (_, i) =>
      box({ x: 3.5 + i * 5, y: 4, w: 4, h: 10, fill: bars > 1 ? palette.celadon : '#FF7A66' }),
    ),
  );

export default {
  'duel/ring': centred(
    { w: 40 },
    disc({ r: 17, fill: palette.gold }),
    ring({ r: 17, stroke: palette.lacquer, width: 3 }),
    text({ size: 20, weight: 900, fill: palette.wine, words: '明' }),
  ),
  ...each('duel/bonus/', BONUSES, flag),
  ...each('duel/robs/', { 1: 1, 2: 2, 3: 3, 4: 4 }, robs),
  ...each('duel/hint/', { landlord: palette.gold, farmer: '#7FD6A8' }, plate),
  ...each('duel/battery/', { 1: 1, 2: 2, 3: 3, 4: 4, 5: 5 }, battery),
} satisfies Sheet;

/** What the mahjong table's windows show: a series' results, the missions, and the shared picture. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { band } from '../kit/band.ts';
import { standingTile } from '../kit/mahjong.ts';
import { disc, glow, lettering, piece, place } from '../kit/pen.ts';
import { centred, each, type Sheet } from '../sheet.ts';

/**
 * The key ends the path; the pair holds the suit handed to standingTile and the words beside it.
 * The const assertion keeps the suits as literal values and the pairs as tuples, where plain
 * strings would be too wide a type.
 */
const suits = { tongzi: ['circle', '全筒子'], wanzi: ['character', '全万子'], tiaozi: ['bamboo', '全条子'] } as const;
/**
 * The tile is drawn above its own origin, and that origin is moved to y 70, just below the 128
 * frame, whose lower edge is at 64. Turning about that point spreads the tiles like a hand of
 * cards. Upright, the top edge is at 70 - 106 = -36. The type lets callers set suit and rank, not
 * the position.
 */
const tile = (turn: number, face: Pick<Parameters<typeof standingTile>[0], 'suit' | 'rank'>) =>
  place({ y: 70, turn }, standingTile({ x: -22, y: -106, w: 44, ...face }));

/**
 * In shareLogo the upright tile comes last so that it lies over the two tilted ones, and the glow
 * precedes the tiles to stay behind them.
 */
export default {
  'textures/scmj/roundEnd': band('牌局总结算', 46, material.lacquer),
  'mahjong/chz': band('查花猪', 22, material.plum),
  'mahjong/cdj': band('查叫', 22, material.sea),
  ...each('textures/scmj/mission/', { 32: '32倍', 64: '64倍' }, (words) => band(words, 30, material.lacquer)),
  ...each('textures/scmj/mission/', suits, ([suit, words]) =>
    centred(
      { w: 140, h: 54 },
      standingTile({ x: -68, y: -26, w: 34, suit, rank: 5 }),
      lettering({ x: 22, size: 30, fill: '#FFE27A', edge: material.jade.base, words }),
    ),
  ),
  'mahjong/shareLogo': centred(
    { w: 128 },
    piece({ x: -64, y: -64, w: 128, h: 128, r: 30, look: material.lacquer }),
    disc({ r: 60, fill: glow(palette.gold) }),
    tile(-22, { suit: 'circle', rank: 1 }),
    tile(22, { suit: 'bamboo', rank: 1 }),
    tile(0, { suit: 'character', rank: 8 }),
  ),
} satisfies Sheet;

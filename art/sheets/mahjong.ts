/** The mahjong table: tiles from every side, dice, the middle, the marks of a seat, calls, fans and results. */
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { band } from '../kit/band.ts';
import { die, faces, lyingTile, standingTile, tileFromBehind, tileFromTheSide } from '../kit/mahjong.ts';
import { box, disc, glow, icon, lettering, piece, place, ring, shape, text } from '../kit/pen.ts';
import { resultBanner, stars } from '../kit/play.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * Shared by the calls hu and zimo, so those two keep the same fill while the others have tints of
 * their own.
 */
const bright = '#FFE27A';
/**
 * One frame for the faces and for the tile seen from behind, so that handmah_00 can take the place
 * of a face without a change of size.
 */
const standing = { w: 60, h: 90, scale: 2.2 };
/**
 * For tiles lying on their side, turned by 90 for west and by -90 for east, hence wider than high.
 */
const across = { w: 80, h: 70, scale: 1.2 };

/** The four sides of the middle, by view direction. */
const sides = [
  'M-88 -59 H88 L66 -43 H-66 Z',
  'M110 -48 V46 L91 32 V-34 Z',
  'M-88 57 H88 L66 41 H-66 Z',
  'M-110 -48 V46 L-91 32 V-34 Z',
];
/**
 * The dull plate and the four lit sides share this frame. Since both are drawn from its middle, a
 * turn picture laid over mahjong/middle at the same spot falls exactly on its side.
 */
const middle = { w: 240, h: 140 };
/**
 * The outline has the colour of the fill and is 6 wide, half of it outside the path, so the shape
 * grows by 3 all round: the top side, drawn from y -59 to -43, covers -62 to -40. Dull and lit
 * sides both come from here and so keep one outline.
 */
const side = (d: string, fill: string) => shape({ d, fill, stroke: fill, width: 6 });
/**
 * A look made for this plate, with the tones that are handed to piece. It has no scene, so it
 * cannot stand in where a look's scene is spread into a ramp.
 */
const slate = { light: '#3D6C66', face: '#123F3C', base: palette.night, ink: palette.ivory };

/** Around a tile of 64 x 96. */
const rim = 'M-24 -50 H24 Q34 -50 34 -40 V40 Q34 50 24 50 H-24 Q-34 50 -34 40 V-40 Q-34 -50 -24 -50 Z';

/**
 * The same path twice. The wine outline reaches 5 beyond the path and the gold one 2, which leaves
 * a dark edge of 3 around the arrow. In the other order the wine would cover the gold.
 */
const arrow = (d: string) => [
  shape({ d, fill: palette.wine, stroke: palette.wine, width: 10 }),
  shape({ d, fill: palette.gold, stroke: palette.gold, width: 4 }),
];

/** A word on a small piece, to be pinned to a head. */
function badge([words, look]: [string, Material]) {
  // 19 for each character, the same as the text size, and 12 for both margins together: 庄 gives 31
  // and 天叫 gives 50. This counts on characters as wide as they are high; narrow letters would
  // leave the piece too wide.
  const w = 12 + 19 * words.length;
  return picture(
    { w, h: 32 },
    piece({ w, h: 32, r: 11, look, depth: 4 }),
    text({ x: w / 2, y: 14.5, size: 19, weight: 900, fill: look.ink, words }),
  );
}

/**
 * The frame follows the words: their number times the size, plus a fifth of the size to spare for
 * the edge, and 1.2 sizes in height. 碰 at 100 needs 120 by 120, 自摸 at 100 needs 220 by 120, and
 * 查花猪 at 62 about 198 by 74. The table of calls below is checked against this parameter's type, so
 * a change of the tuple shows up there.
 */
const call = ([words, size, fill, edge]: [string, number, string, string]) =>
  centred({ w: size * (words.length + 0.2), h: size * 1.2, scale: 1.5 }, lettering({ size, fill, edge, words }));

/**
 * Laid out for two characters. The icon takes -78 to -22, and two characters of 46 centred on 26
 * take -20 to 72, inside a frame that ends at 80. A third character would run over the icon and
 * past the frame.
 */
const declaration = ([words, name, look]: [string, string, Material]) =>
  centred(
    { w: 160, h: 70 },
    icon({ x: -50, size: 56, name }),
    lettering({ x: 26, size: 46, fill: palette.ivory, edge: look.base, words }),
  );

/**
 * The key ends the path under mahjong/fan/ and the value is the caption written on the band, so
 * the keys must stay as they are when a caption is reworded.
 */
const fans = {
  tianhu: '天和',
  tianjiao: '天叫',
  shibaxueshi: '十八学士',
  qinglongfengdui: '清龙凤对',
  jianglongfengdui: '将龙凤对',
  jianglongqidui: '将龙七对',
  qinglongqidui: '清龙七对',
  jiangqidui: '将七对',
  longfengdui: '龙凤对',
  qingshoubayi: '清手把一',
  qingyaojiu: '清幺九',
  qingqidui: '清七对',
  longqidui: '龙七对',
  jiangdui: '将对',
  qingdui: '清对',
};

/**
 * Several groups here depend on order. The position in sides becomes the number in the path, so
 * sides[0] is turn0, and reordering that array would light another side. In the plate, h: 142 must
 * follow the spread of middle to replace its 140. The path for a defeat ends in lost, while the
 * banner is asked for lose. That banner is centred on 236 before shrinking, and 236 x 0.7 is about
 * 165, the middle of its frame of 330. Arrow numbers are quarter turns: 1 is 90, 3 is 270.
 */
export default {
  ...each('mahjong/handmah_', faces, (face) => picture(standing, standingTile(face))),
  ...each('mahjong/west/mingmah_', faces, (face) => picture(across, lyingTile({ face, turn: 90 }))),
  ...each('mahjong/east/mingmah_', faces, (face) => picture(across, lyingTile({ face, turn: -90 }))),
  'mahjong/handmah_00': picture(standing, tileFromBehind()),
  'mahjong/west/hidden': picture({ w: 40, h: 100, scale: 1.2 }, tileFromTheSide({ x: 0 })),
  'mahjong/east/hidden': picture({ w: 40, h: 100, scale: 1.2 }, tileFromTheSide({ x: 20 })),
  'mahjong/cover': picture({ w: 20, slice: 9 }, box({ w: 20, h: 20, r: 8, fill: palette.night, alpha: 0.36 })),
  'mahjong/rim': centred(
    { w: 88, h: 120 },
    shape({ d: rim, stroke: palette.night, width: 11, alpha: 0.45 }),
    shape({ d: rim, stroke: palette.gold, width: 6 }),
  ),
  'mahjong/pointer': centred({ w: 30, h: 26 }, arrow('M-10 -8 H10 L0 7 Z')),
  ...each('mahjong/Arrows', { 0: 0, 1: 90, 2: 180, 3: 270 }, (turn) =>
    centred({ w: 36 }, place({ turn }, arrow('M0 -13 L11 0 H4 V12 H-4 V0 H-11 Z'))),
  ),
  ...each('mahjong/shaizi', { 1: 1, 2: 2, 3: 3, 4: 4, 5: 5, 6: 6 }, (value) => centred({ w: 48 }, die({ value }))),

  'mahjong/middle': centred(
    middle,
    piece({ x: -120, y: -70, ...middle, h: 142, r: 26, look: slate, depth: 7 }),
    sides.map((d) => side(d, '#1D5A54')),
  ),
  ...Object.fromEntries(sides.map((d, view) => [`mahjong/turn${view}`, centred(middle, side(d, palette.gold))])),

  ...each(
    'mahjong/',
    {
      banker: ['庄', material.gold],
      que: ['缺', material.sea],
      logo_cg: ['唱', material.sea],
      logo_tw: ['舞', material.plum],
      tj: ['天叫', material.lacquer],
      moda: ['摸打', material.jade],
    } satisfies Record<string, [string, Material]>,
    badge,
  ),
  'mahjong/robot': picture(
    { w: 64, whole: true },
    box({ w: 64, h: 64, r: 14, fill: palette.celadon }),
    icon({ x: 32, y: 21, size: 34, name: 'robot' }),
    text({ x: 32, y: 49, size: 18, words: '托管' }),
  ),
  'mahjong/rehu': band('胡牌', 26, material.lacquer),
  'mahjong/rezimo': band('自摸', 26, material.lacquer),

  'mahjong/aniback': centred(
    { w: 220, scale: 1 },
    disc({ r: 110, fill: glow('#FFE9AE') }),
    disc({ r: 72, fill: palette.night, alpha: 0.7 }),
    ring({ r: 72, stroke: palette.gold, width: 5 }),
    ring({ r: 82, stroke: palette.gold, alpha: 0.7 }),
  ),
  ...each(
    'mahjong/call/',
    {
      peng: ['碰', 100, '#DDF3EA', material.jade.face],
      gang: ['杠', 100, '#DDF6FF', material.sea.face],
      hu: ['胡', 124, bright, palette.lacquer],
      zimo: ['自摸', 100, bright, palette.lacquer],
      chahuazhu: ['查花猪', 62, '#FFD6E4', material.plum.base],
      chadajiao: ['查叫', 62, '#DDF6FF', material.sea.base],
    } satisfies Record<string, Parameters<typeof call>[0]>,
    call,
  ),
  'textures/scmj/anim_cg': declaration(['唱歌', 'microphone', material.sea]),
  'textures/scmj/anim_tw': declaration(['跳舞', 'woman-dancing', material.plum]),
  ...each('mahjong/fan/', fans, (words) => band(words, 30, material.plum)),

  ...each('textures/scmj/mission/', { win: 'win', lost: 'lose' } as const, (result) =>
    picture({ w: 330, h: 76 }, place({ scale: 0.7 }, resultBanner({ x: 236, w: 380, result }))),
  ),
  ...each('textures/scmj/mission/', { onestar: 1, twostar: 2, threestar: 3 }, (count) =>
    centred({ w: 140, h: 58 }, stars({ size: 40, count })),
  ),
} satisfies Sheet;

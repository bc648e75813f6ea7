/** The middle of the table with clock and dice, and the signs around its edge. */
import { animation, bind, type Clip, ClipPlayer, ease, Label, mix, node, Sprite, sprite } from '../../engine/index.ts';
import { figures, glass, glassPill, label, note, palette, pill, type } from '../../Public/kit/index.ts';
import { DelayLabel } from '../../Public/table/DelayLabel.ts';
import { WallClock } from '../../Public/table/WallClock.ts';
import { AnimNodeUI } from '../AnimNodeUI.ts';
import { ClockNode } from '../ClockNode.ts';
import { g_GameData } from '../common/GameClientData.ts';
import { InfoNode } from '../InfoNode.ts';
import { ABOVE_BANNER, MIDDLE_Y } from './plan.ts';

/**
 * By view, from the top clockwise, as in SEATS. The index also picks the picture, so names and
 * pictures must keep the same order.
 */
const ARROWS = ['ImageUp', 'ImageRight', 'ImageDown', 'ImageLeft'];
/** Where the two dice come to rest. */
const DICE = [
  { x: -30, y: -92, angle: 12 },
  { x: 30, y: -88, angle: -9 },
];

/** Each die shows so many faces on its way, the last of them as it was thrown. */
const FACES = 12;

const diceClip: Clip = {
  name: 'ShaiZiClip',
  length: 1,
  parts: ['mahjong/shaizi1', 'mahjong/shaizi1'],
  // Computes everything from share alone, so a skipped frame does no harm and share 1 gives the
  // exact resting place.
  pose(_node, share, dice) {
    const way = ease.out(share);
    // Faces still to come: 12 at the start, 0 at the end. Because way slows down, the faces change
    // more slowly towards the end.
    const left = Math.floor(FACES * (1 - way));
    const thrown = [g_GameData.m_bDice1, g_GameData.m_bDice2];
    for (const [i, die] of dice.entries()) {
      // Starts at 1 and fades to 0. The factor 3.5 + i brings the first die to the ground four
      // times and the second five, so they do not hop in step.
      const bounce = Math.abs(Math.cos(share * (3.5 + i) * Math.PI)) * (1 - share) ** 2;
      // The first die travels from x = -120 to -30, and from y = 90 + 50 to -92.
      die.setPosition(mix(DICE[i].x * 4, DICE[i].x, way), mix(90, DICE[i].y, way) + 50 * bounce);
      die.scale = 1 + 0.7 * bounce;
      // The dice spin in opposite directions: the first from -528 to 12 degrees, the second from
      // 611 to -9.
      die.angle = DICE[i].angle + (1 - way) * (i ? 620 : -540);
      // Adding 5 stands for subtracting 1 without going below zero. At the end a thrown 4 gives (4
      // + 5) % 6 = 3, so face 4. One face earlier the first die shows 5, while a second die thrown
      // as 5 shows 4, since steps of 5 count the other way round.
      die.need(Sprite).load(`mahjong/shaizi${1 + ((thrown[i] + 5 + left * (i ? 5 : 1)) % 6)}`);
    }
  },
};

/**
 * The arrows are handed over in view order, so the component can index them by the seat whose turn
 * it is.
 */
const clock = () =>
  bind(
    node('ClockNode', { y: MIDDLE_Y, active: false, isolated: true }, [
      ARROWS.map((name, view) => sprite(name, { picture: `mahjong/turn${view}` })),
      figures('TextClock', { y: 14, size: type.name }),
    ]),
    ClockNode,
    (at) => ({ m_pTextClock: at('TextClock', Label), arrows: ARROWS.map((name) => at(name)) }),
  );

/**
 * The still dice take their places and angles from DICE, where the clip ends, so changing from the
 * moving dice to these shows no jump.
 */
const info = () =>
  bind(
    node('InfoNode', { isolated: true }, [
      label('TextLeft', { y: MIDDLE_Y - 22, size: type.small, weight: 500, color: palette.celadon }),
      glassPill('ImageBaseBack', { x: -404, y: 37, w: 132, h: 30, edge: 'left', active: false }, [
        label('TextBase', { size: type.small, color: palette.gold }),
      ]),
      glass('ImageRoomPassBack', { x: -404, y: -14, w: 132, h: 62, edge: 'left', active: false }, [
        note('TextRoomPass', { wrap: 116, lineHeight: 20, color: palette.ivory }),
      ]),
      DICE.map((at, i) => sprite(`ImageDice${i}`, at)),
    ]),
    InfoNode,
    (at) => ({
      m_pTextLeft: at('TextLeft', Label),
      m_pImgBaseBack: at('ImageBaseBack'),
      m_pTextBase: at('TextBase', Label),
      m_pImgRoomPassBack: at('ImageRoomPassBack'),
      m_pTextRoomPass: at('TextRoomPass', Label),
      dice: DICE.map((_, i) => at(`ImageDice${i}`, Sprite)),
    }),
  );

/**
 * The base, room and rule plates start hidden, as not every table has something to put there.
 * Clock time and delay are labels that their own components keep up.
 */
export const middle = () => [
  sprite('Middle', { picture: 'mahjong/middle', y: MIDDLE_Y }),
  clock(),
  info(),
  node('RuleLine', {}, [
    pill('ImageRoomInfoBack', { x: -16, y: 235, h: 24, color: '#11604F', edge: 'top', active: false }, [
      note('TextRoomInfo', { color: palette.celadon }),
    ]),
  ]),
  glass('ImageTimeBack', { x: -350, y: 276, w: 80, h: 52, edge: 'top left', isolated: true }, [
    bind(figures('TextTime', { y: 10, size: type.small, color: palette.celadon }), WallClock),
    bind(note('TextDelay', { y: -11 }), DelayLabel),
  ]),
];

/**
 * A layer of its own, because its order must be that of the banner while the rest of the middle
 * stays below. The sprite is hidden until a clip plays.
 */
export const animations = () =>
  bind(
    node('AnimNode', { order: ABOVE_BANNER, isolated: true }, [
      animation('AnimationSprite', { clips: [diceClip], active: false }),
    ]),
    AnimNodeUI,
    (at) => ({ player: at('AnimationSprite', ClipPlayer) }),
  );

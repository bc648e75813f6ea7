/** A seat: its cannon, its panel and its marks. */
import {
  act,
  bind,
  designSize,
  ease,
  Figures,
  type Finder,
  Label,
  type Node,
  type NodeProps,
  node,
  Sprite,
  sprite,
} from '../../engine/index.ts';
import {
  chip,
  glass,
  glassPill,
  head,
  label,
  type Press,
  palette,
  patch,
  pill,
  pressable,
  roundButton,
  tally,
  type,
} from '../../Public/kit/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { Cannon } from '../Cannon.ts';
import type { GameScene311 } from '../GameScene311.ts';
import type { Seat } from '../HeadNode.ts';
import { UIZOrder } from '../logic/GameDefine311.ts';
import { cannonPlace, isLeftSeat, isUpperSeat } from '../logic/shots.ts';

/** The mini-game runtime keeps the upper right corner for its own menu: how far the seat there gives way. */
const dropOf = (chair: number) => (chair === 2 && isWeChatGame() ? 74 : 0);

/** So far from the cannon's pivot towards the side of the screen, and towards its middle line. */
function beside(chair: number, outwards: number, inwards: number): NodeProps {
  // The signs of the pivot tell the way out and in, so one pair of distances serves all four
  // seats. For chair 0, at x −200, 188 outwards gives −388 and 100 inwards raises y by 100; for
  // chair 2 they give 388 and lower y by 100.
  const { x, y } = cannonPlace(chair, designSize);
  const edge = isUpperSeat(chair) ? 'top' : 'bottom';
  return { x: x + Math.sign(x) * outwards, y: y - Math.sign(y) * inwards, edge };
}

function bobbing(made: Node) {
  // The two moves cancel out, so the mark does not drift however long it runs.
  made.run(act.forever(act.moveBy(0.4, { y: 9 }, ease.inOut), act.moveBy(0.4, { y: -9 }, ease.inOut)));
  return made;
}

export function cannon(chair: number, table: GameScene311) {
  // The sign of the way to the middle of the screen: 1 from the lower seats, −1 from the upper
  // ones.
  const up = isUpperSeat(chair) ? -1 : 1;
  // Shared by the barrel and the picture that replaces it, so both turn about the same point, 0.3
  // up from the foot.
  const barrel = { picture: 'textures/fish/image/pao1', anchor: [0.5, 0.3] } as const;
  const level = (name: string, isUp: boolean) =>
    roundButton(name, {
      mark: isUp ? 'plus' : 'minus',
      size: 50,
      x: isUp ? 73 : -73,
      y: -4 * up - 3,
      onClick: () => table.gunner.send_bullet_info(isUp),
    });
  // An upper cannon has its turret turned by 180 degrees to face down. The price and the level
  // buttons are outside the turret, so they stay upright and do not turn with the aim.
  const tree = node(`cannon${chair}`, { ...beside(chair, 0, 0), order: UIZOrder.CANNON_Z_ORDER, active: false }, [
    sprite('Mount', { picture: 'sea/mount' }),
    node('Turret', { angle: up > 0 ? 0 : -180 }, [
      sprite('Flash', { picture: 'sea/flash', y: 80, opacity: 0 }),
      sprite('Barrel', barrel),
      sprite('Change', { ...barrel, active: false }),
    ]),
    pill('Price', { y: -25 * up, w: 76, h: 26, color: palette.night }, [
      tally('Cost', { length: 6, size: type.body, color: palette.gold }),
    ]),
    node('Levels', { active: false }, [level('LevelDown', false), level('LevelUp', true)]),
  ]);
  // The chair's number doubles as the cannon's, and the paths must match the node names above. The
  // cannon and its level buttons both start switched off, so showing the one does not show the
  // other.
  return bind(tree, Cannon, (at) => ({
    cannonId: chair,
    fireAnimNode: at('Turret'),
    barrel: at('Barrel', Sprite),
    flash: at('Flash'),
    anim_lvUp: at('Change', Sprite),
    bulletScore: at('Cost', Figures),
    levelButtons: at('Levels'),
  }));
}

export function seatPanel(chair: number, table: GameScene311) {
  // The face takes the outer end of the panel. On the left it spans −83 to −27 and the words start
  // at −20; on the right it spans 27 to 83 and they start at −78.
  const [faceX, wordsX] = isLeftSeat(chair) ? [-55, -20] : [55, -78];
  const press: Press = { sound: 'scene', onClick: () => table.OnClickHead(chair) };
  // Sits 3 nearer to the edge than the pivot. Where the seat gives way to the runtime's menu, that
  // becomes 74 − 3 = 71 inwards.
  return node(
    `Seat${chair}`,
    { ...beside(chair, 188, dropOf(chair) - 3), order: UIZOrder.HEAD_Z_ORDER, active: false },
    [
      patch('Rim', { w: 180, h: 70, color: palette.gold }, [patch('Inside', { w: 174, h: 64, color: palette.night })]),
      glass('Plate', { w: 174, h: 64 }),
      pressable(head('Head', { x: faceX, size: 56 }), press),
      label('Name', { x: wordsX, y: 14, align: 'left', size: type.small, weight: 500, color: palette.ivory }),
      sprite('Coin', { picture: 'ui/coin', x: wordsX + 10, y: -13, w: 22, h: 22 }),
      tally('Gold', { x: wordsX + 24, y: -13, length: 7, size: type.body, align: 'left', color: palette.gold }),
    ],
  );
}

export function seatMarks(chair: number) {
  // Turns the pointer over for the upper seats and puts its words on the inner side: y is 35 below
  // and −41 above.
  const up = isUpperSeat(chair) ? -1 : 1;
  const hidden = (order: number) => ({ order, active: false });
  // The waiting mark starts switched on and the other two off. The one for missing money takes the
  // same drop as the panel, so it stays 54 + 3 = 57 inwards of it.
  return [
    glassPill(`Wait${chair}`, { ...beside(chair, 0, 0), w: 148, order: UIZOrder.WAIT_FLAG_Z_ORDER }, [
      label('Label', { text: '等待加入…', color: palette.ivory }),
    ]),
    node(`Here${chair}`, { ...beside(chair, 0, 100), ...hidden(UIZOrder.HINT_SELF_Z_ORDER) }, [
      bobbing(
        node('Hint', {}, [
          sprite('Pointer', { picture: 'sea/pointer', scale: [1, up] }),
          chip('Words', { text: '您的位置', look: 'gold', y: 38 * up - 3 }),
        ]),
      ),
    ]),
    chip(`NoMoney${chair}`, {
      ...beside(chair, 188, dropOf(chair) + 54),
      text: '金币不足',
      ...hidden(UIZOrder.NO_MONEY_FLAG_Z_ORDER),
    }),
  ];
}

/**
 * The chair's number in each name keeps the seats apart, so a single finder over the whole table
 * can serve them all. The names are those made by the panel and the marks above, which must be in
 * the tree before this is called.
 */
export const seatMembers = (at: Finder, chair: number): Seat => ({
  panelInfo: at(`Seat${chair}`),
  playerHead: at(`Seat${chair}/Head/Face`, Sprite),
  playerName: at(`Seat${chair}/Name`, Label),
  playerGold: at(`Seat${chair}/Gold`, Figures),
  ownRim: at(`Seat${chair}/Rim`),
  waitFlag: at(`Wait${chair}`),
  noMoneyFlag: at(`NoMoney${chair}`),
  anim_position: at(`Here${chair}`),
});

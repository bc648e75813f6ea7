/** What the heads of the card tables are built from. */
import {
  act,
  animation,
  ClipPlayer,
  Component,
  ease,
  type Finder,
  Label,
  type NodeProps,
  row,
  Sprite,
  sprite,
} from '../../engine/index.ts';
import { figures, glass, label, palette, type } from '../kit/index.ts';

/** Springs up whenever its node is switched on. */
export class Spring extends Component {
  override onEnable() {
    this.node.stopActions();
    this.node.scale = 0.3;
    this.node.run(act.scaleTo(0.28, 1, ease.back));
  }
}

/** The face "ImageHead" in its plain frame, under the two nodes for a worn one. */
export function portrait(size: number) {
  const [face, frame] = [
    { w: (size * 64) / 76, h: (size * 64) / 76 },
    { w: size, h: size },
  ];
  return [
    sprite('ImageHead', face),
    sprite('offLine', { ...face, picture: 'textures/sprite_public/offline', active: false }),
    sprite('Frame', { ...frame, picture: 'textures/lobby/userinfo/morenkuang' }),
    sprite('TXK', { ...frame, active: false }),
    animation('TXKAni', { ...frame, clips: [], active: false }),
  ];
}

export const memberBadge = (props: NodeProps) =>
  sprite('VipInfoBg', { w: 48, h: 30, active: false, ...props }, [figures('VipLevel', { y: 3, size: type.small })]);

export const dressMembers = (at: Finder) => ({
  m_pImgTKX: at('TXK', Sprite),
  m_pTKXAni: at('TXKAni', ClipPlayer),
  m_pVipInfoBg: at('VipInfoBg', Sprite),
  m_pTxtVipLevel: at('VipLevel', Label),
});

/** "HeadFrame", 132 x 58: name and purse, with the membership badge at `badge`. */
export const namePlate = (props: NodeProps, badge: NodeProps) =>
  glass('HeadFrame', { w: 132, h: 58, ...props }, [
    label('Name', { y: 13, size: type.small, weight: 500 }),
    row('Purse', { y: -12, gap: 4 }, [
      sprite('Icon', { w: 22, h: 22 }),
      figures('Score', { size: type.body, color: palette.gold }),
    ]),
    memberBadge(badge),
  ]);

/** The members of a `SeatHead`, in a tree with a portrait, a name plate, "SeatBtn" and "RoomerFlag". */
export const headMembers = (at: Finder) => ({
  ...dressMembers(at),
  m_btn: at('SeatBtn', Sprite),
  m_pImgHead: at('ImageHead', Sprite),
  m_offLine: at('offLine'),
  headFrame: at('HeadFrame'),
  m_pTextNick: at('Name', Label),
  m_pTextGold: at('Score', Label),
  purseIcon: at('Purse/Icon', Sprite),
  m_pRoomerFlag: at('RoomerFlag'),
});

/** The missions' button, and their panel, which opens over the far pile: that is empty at the deal. */
import { Button, bind, Label, node, row, Sprite, sprite, times } from '../../engine/index.ts';
import { figures, note, palette, piece, smallButton } from '../../Public/kit/index.ts';
import { AudioUtils } from '../AudioUtils.ts';
import { MissionNode } from './MissionNode.ts';

const BUTTON = { x: -404, y: -12 };
const SLOTS = 3;

const slot = (i: number) =>
  piece(`ImageMBack${i}`, { w: 172, h: 124 }, [
    sprite(`ImageMission${i}`, { y: 24 }),
    row('Reward', { y: -26, gap: 6 }, [
      note('Caption', { text: '胡了奖' }),
      sprite('Ticket', { picture: 'ui/ticket', w: 38, h: 38 }),
      figures(`TextGift${i}`, { size: 28, color: palette.lacquer }),
    ]),
  ]);

export function missionPrefab() {
  const missions = new MissionNode();
  const open = () => {
    AudioUtils.playMusic('btn');
    missions.ShowLayer(true);
  };
  const back = node('MissionBack', { ...BUTTON, w: 540, h: 124, scale: 0 }, [
    row('Slots', { gap: 8 }, times(SLOTS, slot)),
  ]);
  const tree = node('MissionNode', { order: 30, active: false, isolated: true }, [
    smallButton('ButtonMission', {
      ...BUTTON,
      w: 112,
      text: '礼券',
      icon: 'ui/ticket',
      edge: 'left',
      onClick: open,
    }),
    bind(back, Button, { onClick: () => missions.ShowLayer(false) }),
  ]);
  return bind(tree, missions, (at) => ({
    button: at('ButtonMission'),
    m_pImgBack: back,
    openAt: { x: 0, y: 152 },
    slots: times(SLOTS, (i) => ({
      node: at(`ImageMBack${i}`),
      picture: at(`ImageMission${i}`, Sprite),
      reward: at(`TextGift${i}`, Label),
    })),
  }));
}

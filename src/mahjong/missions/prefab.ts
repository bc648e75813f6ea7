/** The missions' button, and their panel, which opens above it and so covers no tile. */

import { state } from '../../base/global/state.ts';
import { Button, bind, column, Label, type Node, node, row, Sprite, sprite, times } from '../../engine/index.ts';
import { figures, note, palette, piece, smallButton } from '../../Public/kit/index.ts';
import { REPLAY_ORDER } from '../../Public/replay/ReplayLayer.ts';
import { MissionNode } from './MissionNode.ts';

const BUTTON = { x: -404, y: -12 };
/**
 * One for each entry that SetMissionInfo goes through. With fewer, it would reach for a slot that
 * does not exist and throw.
 */
const SLOTS = 3;

/**
 * The index in each name is what missionPrefab later finds the parts by.
 */
const slot = (i: number) =>
  piece(`ImageMBack${i}`, { w: 136, h: 74 }, [
    sprite(`ImageMission${i}`, { y: 16, scale: 0.68 }),
    row('Reward', { y: -16, gap: 3 }, [
      note('Caption', { text: '胡了奖' }),
      sprite('Ticket', { picture: 'ui/ticket', w: 28, h: 28 }),
      figures(`TextGift${i}`, { size: 22, color: palette.lacquer }),
    ]),
  ]);

/**
 * The neighbour's head comes from the caller, as it lies outside this tree. The whole starts
 * inactive until announce, and in a replay it stands one above the replay layer so that it can
 * still be pressed.
 */
export function missionPrefab(covered: Node) {
  const missions = new MissionNode();
  // Scale 0 is the closed state. Anchored at its foot, the panel grows upwards from the button.
  const back = column('MissionBack', { w: 136, anchor: [0.5, 0], gap: -6, scale: 0 }, times(SLOTS, slot));
  const order = state._bool_replay ? REPLAY_ORDER + 1 : 30;
  const tree = node('MissionNode', { ...BUTTON, edge: 'left', order, active: false, isolated: true }, [
    smallButton('ButtonMission', {
      w: 112,
      text: '礼券',
      icon: 'ui/ticket',
      sound: 'scene',
      // Shows the last missions again and starts the 5 seconds anew. A press on the panel itself
      // closes it early.
      onClick: () => missions.ShowLayer(true),
    }),
    bind(back, Button, { onClick: () => missions.ShowLayer(false) }),
  ]);
  return bind(tree, missions, (at) => ({
    covered,
    button: at('ButtonMission'),
    m_pImgBack: back,
    openAt: { x: 0, y: 26 },
    slots: times(SLOTS, (i) => ({
      node: at(`ImageMBack${i}`),
      picture: at(`ImageMission${i}`, Sprite),
      reward: at(`TextGift${i}`, Label),
    })),
  }));
}

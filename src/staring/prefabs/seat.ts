/** A seat of the staring table, and where the six of them stand. */
import { bind, Label, type NodeProps, node, sprite } from '../../engine/index.ts';
import { cardRow } from '../../Public/cards/prefabs.ts';
import {
  chip,
  figures,
  lettering,
  material,
  type Press,
  palette,
  pictureButton,
  pill,
  pressable,
} from '../../Public/kit/index.ts';
import { headMembers, namePlate, portrait, Spring } from '../../Public/table/headParts.ts';
import type { GameScene107 } from '../GameScene107.ts';
import { HeadNodeUI } from '../HeadNodeUI107.ts';
import { MAX_HAND_CARDS } from '../logic/CardDefine107.ts';

type At = { x: number; y: number };

interface SeatPlan {
  head: At & Pick<NodeProps, 'edge'>;
  /** From the head. */
  plate: At;
  stack: At;
  /** Where the plays and words lie: their first, middle or last card, as `align` says. */
  play: At & Pick<NodeProps, 'edge'>;
  align: number;
  cardWidth: number;
}

/** The line of the player's own plays, and of the buttons in their turn. */
export const OWN_Y = -100;

/** `side` is 1 on the right and -1 on the left. A bubble opens beside the face, above the plays. */
function sideSeat(side: number, y: number): SeatPlan {
  const edge = side > 0 ? 'right' : 'left';
  return {
    head: { x: side * 384, y, edge },
    plate: { x: 0, y: -65 },
    stack: { x: side * 60, y: 4 },
    play: { x: side * 280, y: y - 38, edge },
    align: (side + 1) / 2,
    cardWidth: 58,
  };
}

/** By view seat. */
export const SEATS: SeatPlan[] = [
  {
    head: { x: 0, y: 266, edge: 'top' },
    plate: { x: 166, y: 6 },
    stack: { x: 66, y: 4 },
    play: { x: 0, y: 160, edge: 'top' },
    align: 0.5,
    cardWidth: 58,
  },
  sideSeat(-1, 168),
  sideSeat(-1, 18),
  {
    head: { x: -396, y: -206, edge: 'bottom left' },
    plate: { x: 0, y: -65 },
    stack: { x: -60, y: 4 },
    play: { x: 0, y: OWN_Y + 4, edge: 'bottom' },
    align: 0.5,
    cardWidth: 68,
  },
  sideSeat(1, 18),
  sideSeat(1, 168),
];

/** The middle of a play of a few cards. */
export const middleOf = ({ play, align }: SeatPlan) => ({ ...play, x: play.x + (0.5 - align) * 60 });

export function playRow({ head, play, align, cardWidth }: SeatPlan, view: number) {
  const source = { x: head.x - play.x, y: head.y - play.y };
  const places = { cardWidth, places: MAX_HAND_CARDS, blanks: true };
  return cardRow(`outCard${view}`, { ...play, ...places }, { align, source, step: cardWidth * 0.48 });
}

export const passMark = (plan: SeatPlan, view: number) =>
  bind(
    lettering(`Pass${view}`, {
      ...middleOf(plan),
      text: '不出',
      size: 38,
      color: '#EBDDF7',
      rim: '#2A1640',
      active: false,
    }),
    Spring,
  );

function stack(at: At) {
  const back = { picture: 'cards/00', w: 34, h: 47 };
  return node('CardBack', { ...at, active: false }, [
    sprite('Under', { ...back, x: -3, angle: 9 }),
    sprite('Top', back),
    sprite('Image_2', { ...back, active: false }),
    pill('Alarm', { y: -16, w: 28, h: 28 }, [figures('CardNum', { size: 22, color: palette.ivory })]),
  ]);
}

/** "Player_<view>", with its `HeadNodeUI`. */
export function seat(table: GameScene107, plan: SeatPlan, view: number) {
  const press = (action: 'OnClickHead' | 'OnClickSeat'): Press => ({
    sound: 'scene',
    onClick: () => table[action](view),
  });
  // The face's side that the stack leaves to the banker's mark and the badge.
  const free = -Math.sign(plan.stack.x);
  const ready = { text: '准备', size: 30, color: material.leaf.scene[0], rim: material.leaf.base };
  const tree = node(`Player_${view}`, { ...plan.head, isolated: true }, [
    pictureButton('SeatBtn', { w: 72, h: 72, ...press('OnClickSeat'), active: false }),
    node('Seated', { active: false }, [
      sprite('Halo', { picture: 'staring/halo', active: false }),
      pressable(node('Portrait', { w: 72, h: 72 }, portrait(72)), press('OnClickHead')),
      namePlate(plan.plate, { x: free * 46 - plan.plate.x, y: -22 - plan.plate.y }),
      bind(sprite('Image_bank', { picture: 'staring/banker', x: free * 32, y: 26, active: false }), Spring),
      chip('RoomerFlag', { text: '房主', y: 38, active: false }),
      stack(plan.stack),
    ]),
    bind(lettering('Ready', { ...ready, y: -18, active: false }), Spring),
    chip('Image_wait', { text: '等待中', look: 'sea', y: -46, active: false }),
  ]);
  return bind(tree, HeadNodeUI, (at) => ({
    ...headMembers(at),
    viewChair: view,
    m_pheadFrame: at('Seated'),
    m_pImgReady: at('Ready'),
    m_pImgBanker: at('Image_bank'),
    m_pImageWait: at('Image_wait'),
    m_pCardBack: at('CardBack'),
    m_pSingleCard: at('Image_2'),
    cardNum: at('CardNum', Label),
    alarm: at('Alarm'),
    halo: at('Halo'),
  }));
}

/** A seat of a landlord table: the player, and around them what they say and hold. */
import { bind, Label, type NodeProps, node, row, Sprite, sprite } from '../../engine/index.ts';
import {
  chip,
  figures,
  glassPill,
  label,
  lettering,
  material,
  type Press,
  palette,
  pictureButton,
  pill,
  pressable,
  type,
} from '../../Public/kit/index.ts';
import { headMembers, namePlate, portrait, Spring } from '../../Public/table/headParts.ts';
import { HeadNodeUI } from '../HeadNodeUI.ts';
import { SeatMarks } from '../SeatMarks.ts';
import { ClockFace } from '../TableClock.ts';

type At = readonly [x: number, y: number];

/**
 * Where the things of a seat lie, from the middle of the screen; `plate`, `pile` and `multiple` from the head,
 * `badge` from the plate.
 */
export interface SeatPlan
  extends Record<'head' | 'plate' | 'pile' | 'badge' | 'multiple' | 'clock' | 'word' | 'ready', At> {
  /** Where `word` is the clock's place too: a bidder's clock may run again while the bid still stands. */
  bid?: At;
  /** What the whole seat keeps to, and what its head keeps to besides. */
  edge: NodeProps['edge'];
  headEdge?: NodeProps['edge'];
}

const xy = ([x, y]: At) => ({ x, y });

/** How the words look that raise the stake, and those that do not. */
export const bold = (text: string) => ({ text, color: '#FFE27A', rim: palette.wine });
export const meek = (text: string) => ({ text, color: '#DDF3EA', rim: palette.night });
type WordLook = Record<'text' | 'color' | 'rim', string>;

/** A game's bids, by the names of their nodes. */
export type Words<Name extends string = string> = Record<Name, WordLook>;

/** The skins shrink it by a quarter at most. */
export const clockFace = (props: NodeProps) =>
  bind(
    sprite('Clock', { w: 96, h: 96, active: false, isolated: true, ...props }, [
      sprite('Ring', { w: 72, h: 72 }),
      figures('Num', { size: 36 }),
    ]),
    ClockFace,
    (at) => ({ ring: at('Ring', Sprite), clockNum: at('Num', Label) }),
  );

/** The count stands below the back, whose pattern would swallow it. */
function pile(props: NodeProps) {
  const y = -44;
  const warning = (count: number) =>
    pill(`JumpNum${count}`, { y, w: 26, h: 26, color: palette.ivory, active: false }, [
      figures('Label', { text: count, size: 22, color: palette.lacquer }),
    ]);
  return sprite('CardBack', { picture: 'cards/00', w: 40, h: 55, active: false, ...props }, [
    figures('CardNum', { y, size: 26, color: palette.gold, rim: palette.jadeDeep }),
    warning(1),
    warning(2),
  ]);
}

const multiple = (props: NodeProps) =>
  bind(
    glassPill('beiSp', { w: 72, h: 30, active: false, ...props }, [
      row('Line', { gap: 2 }, [
        figures('beiNum', { size: type.body, color: palette.gold }),
        label('Unit', { text: '倍', size: type.small, color: palette.celadon }),
      ]),
    ]),
    Spring,
  );

function head(view: number, plan: SeatPlan, press: Press) {
  const hat = (name: string, picture: string) => bind(sprite(name, { picture, x: -4, y: 50, active: false }), Spring);
  return node('Head', { active: false }, [
    namePlate(xy(plan.plate), xy(plan.badge)),
    pressable(node('Portrait', { w: 80, h: 80 }, portrait(80)), { data: `head${view}`, ...press }),
    hat('LandFlag', 'table/hat/landlord'),
    hat('FarmerFlag', 'table/hat/farmer'),
    chip('RoomerFlag', { text: '房主', y: 44, active: false }),
    pile(xy(plan.pile)),
    multiple(xy(plan.multiple)),
  ]);
}

/** "Player_<view>", with `SeatMarks`; its "Head" has the `HeadNodeUI`. */
export function seat(view: number, plan: SeatPlan, bids: Words, press: Press) {
  const words = { ...bids, BuChu: meek('不出') };
  const word = (name: string, look: WordLook & { size?: number }, at = plan.word) =>
    bind(lettering(name, { ...xy(at), size: 46, spacing: 2, active: false, ...look }), Spring);
  const widget = head(view, plan, press);
  const tree = node(`Player_${view}`, { edge: plan.edge, isolated: true }, [
    node('Chair', { ...xy(plan.head), edge: plan.headEdge }, [
      pictureButton('SeatBtn', { w: 80, h: 80, data: `invite${view}`, ...press, active: false }),
      widget,
    ]),
    word(
      'Ready',
      { text: '准备', size: type.title, color: material.leaf.scene[0], rim: material.leaf.base },
      plan.ready,
    ),
    Object.entries(words).map(([name, look]) => word(name, look, name in bids ? plan.bid : plan.word)),
    clockFace(xy(plan.clock)),
  ]);
  return bind(tree, SeatMarks, (at) => {
    widget.addComponent(HeadNodeUI, {
      ...headMembers(at),
      viewChair: view,
    });
    return {
      view,
      words: Object.keys(words).map((name) => at(name)),
      m_pLandFlag: at('LandFlag'),
      m_pFarmerFlag: at('FarmerFlag'),
      m_MutipleIcon: at('beiSp'),
      m_MutipleNum: at('beiNum', Label),
      cardBack: at('CardBack'),
      m_shengyuCard: at('CardNum', Label),
      jumpNum1: at('JumpNum1'),
      jumpNum2: at('JumpNum2'),
    };
  });
}

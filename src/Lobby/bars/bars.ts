/** The lobby's upper and lower edges: the player, the purse, the marquee and the things on the shelf. */
import { state } from '../../base/global/state.ts';
import {
  bind,
  type Children,
  ClipPlayer,
  finder,
  Label,
  type Node,
  type NodeProps,
  node,
  row,
  Sprite,
  sprite,
} from '../../engine/index.ts';
import {
  chip,
  figures,
  glassPill,
  hintDot,
  hostCorner,
  label,
  material,
  type Press,
  palette,
  pill,
  pressable,
  pressableWith,
  roundButton,
  smallButton,
  topRight,
  type,
} from '../../Public/kit/index.ts';
import type { ButtonText } from '../buttons.ts';
import { ON_WOOD } from '../colors.ts';
import { Broadcast } from './Broadcast.ts';

const TOP = 276;
const SLOT = 88;
const SHELF_Y = -264;

/** Takes presses without ever looking disabled: for what is there to be read, whether or not it opens a window. */
const readable = (name: string, props: NodeProps, data: ButtonText, press: Press, children: Children) =>
  node(name, props, [
    children,
    pressable(node('Press', { ...props, x: 0, y: 0, edge: undefined }), { data, ...press }),
  ]);

export function player(press: Press) {
  const frame = { w: 76, h: 76 };
  const memberEntry = (name: string, x: number, w: number, text: string) =>
    smallButton(name, { x, y: -15, w, h: 38, size: type.small, text, data: '会员', ...press });
  return node('Player', { x: -418, y: 266, edge: 'top left' }, [
    readable('Head', frame, '个人信息', press, [
      node('Frames', {}, [
        sprite('ImageFace', { picture: 'textures/lobby/man', w: 64, h: 64 }),
        sprite('ImageHeadBack', { picture: 'textures/lobby/userinfo/morenkuang', ...frame }),
        sprite('ImageTXK', { ...frame, active: false }),
        bind(node('ImageTXKAni', { ...frame, active: false }), ClipPlayer),
      ]),
    ]),
    label('TextNick', { x: 50, y: 23, size: type.label, align: 'left' }),
    sprite('VipInfo', { x: 79, y: -15, w: 58, h: 36 }, [label('Level', { y: 4, size: type.small })]),
    memberEntry('ButtonVip', 140, 56, '特权'),
    memberEntry('ButtonNotVip', 99, 98, '开通会员'),
  ]);
}

const MONEY = { Gold: 'ui/coin', Diamond: 'ui/diamond', Charm: 'ui/charm' };

/** A counter with a sign and figures for each money, of which one is shown, and the safe box beside it. */
export const purse = (monies: (keyof typeof MONEY)[], onBuy: Press, onBank: Press) =>
  node('Purse', topRight(228, TOP), [
    glassPill('Counter', { w: 184 }, [
      monies.map((money) => [
        sprite(`Image${money}Logo`, { picture: MONEY[money], x: -74, w: 46, h: 46 }),
        figures(`Text${money}`, { x: -45, align: 'left', color: palette.ivory }),
      ]),
      roundButton('ButtonAddGold', {
        kind: 'secondary',
        mark: 'plus',
        size: 35,
        x: 70,
        y: -2,
        data: '充值',
        ...onBuy,
      }),
    ]),
    roundButton('ButtonBank', { icon: 'lobby/thing/bank', size: 56, x: 132, y: -3, data: '保险箱', ...onBank }),
  ]);

export const settingsButton = (press: Press) =>
  roundButton('ButtonSet', {
    icon: 'lobby/thing/gear',
    size: 56,
    ...topRight(428, TOP - 3),
    data: '设置',
    ...press,
  });

/** Between the player and the purse, as wide as the screen lets it be. It is also the way to the lines of before. */
export function marquee(press: Press) {
  const lost = hostCorner();
  const band = { x: -24 - lost / 2, y: TOP, w: 280 - lost, h: 40, edge: 'top left right' } as const;
  const tree = node('BroadcastNode', { active: state.m_qBCData.Size() > 0 }, [
    glassPill('Glass', band),
    node('Strip', { ...band, x: 102 - lost, w: 226 - lost, anchor: [1, 0.5], clip: true, isolated: true }, [
      label('Item', { align: 'left', weight: 500, color: '#FFFFFF' }),
    ]),
    sprite('Horn', { picture: 'lobby/thing/news', x: -143, y: TOP + 1, w: 34, h: 34, edge: 'top left' }),
    pressable(node('Press', { ...band, h: 56 }), { data: 'ClickBroad', ...press }),
  ]);
  return bind(tree, Broadcast, (at) => ({ item: at('Item', Label) }));
}

const THINGS = {
  ButtonShop: ['shop', '商城', '充值'],
  ButtonProp: ['props', '道具', '道具'],
  ButtonFriend: ['friends', '好友', '好友'],
  ButtonActive: ['events', '活动', 'OnClickActive'],
  ButtonGift: ['gifts', '夺宝', '礼券夺宝'],
  ButtonMore: ['more', '更多', '更多'],
  ButtonBill: ['bills', '账单', '金币账单'],
  ButtonND: ['capsule', '扭蛋', '扭蛋机'],
  ButtonDay: ['daily', '每日', '每日必做'],
  ButtonNotice: ['news', '公告', '公告'],
} satisfies Record<string, [picture: string, words: string, data: ButtonText]>;

type Thing = keyof typeof THINGS;
const WITH_DOT: Thing[] = ['ButtonFriend', 'ButtonDay', 'ButtonNotice'];

/** A picture with words below it. Disabled, as only the news can be, it turns to stone. */
function labelled(made: Node, picture: string, data: ButtonText, press: Press) {
  const at = finder(made);
  return pressableWith(made, { data, ...press }, (disabled) => {
    at('Icon', Sprite).load(`lobby/thing/${disabled ? 'disabled/' : ''}${picture}`);
    at('Label').color = disabled ? material.stone.base : ON_WOOD;
  });
}

function thing(name: Thing, press: Press) {
  const [picture, text, data] = THINGS[name];
  const made = node(name, { w: SLOT, h: 104 }, [
    sprite('Shadow', { picture: 'lobby/shadow', y: 2 }),
    sprite('Icon', { y: 28 }),
    label('Label', { y: -28, text, size: 22 }),
    WITH_DOT.includes(name) && hintDot('Hint', { x: 27, y: 50, active: false }),
  ]);
  return labelled(made, picture, data, press);
}

const onShelf = (name: string, right: number, things: Children) =>
  row(name, { x: right, y: SHELF_Y, anchor: [1, 0.5], edge: 'bottom right' }, things);

/** They close up to the right, towards the two daily things. */
export const shelfThings = (names: Thing[], press: Press) =>
  onShelf(
    'Things',
    456 - 2 * SLOT,
    names.map((name) => thing(name, press)),
  );

/** Twice, for the mini-game runtime's have dots of their own. */
export const dailyThings = (onDay: Press, onNotice: Press) =>
  ['PanelSet2', 'PanelSetH5'].map((name) =>
    onShelf(name, 456, [thing('ButtonDay', onDay), thing('ButtonNotice', onNotice)]),
  );

/** Below the player. Each platform shows one of the two. */
export function offers(press: Press) {
  const offer = (name: string, picture: string, data: ButtonText) => {
    const made = node(name, { x: -418, y: 164, w: 76, h: 84, edge: 'top left' }, [
      sprite('Icon', { y: 14, scale: 0.9 }),
      pill('Plate', { y: -28, w: 90, h: 28, color: palette.night }),
      label('Label', { y: -28, text: data, size: type.small }),
      chip('Badge', { x: 42, y: 30, text: '奖', active: false }),
    ]);
    return labelled(made, picture, data, press);
  };
  return [offer('Button_Promote', 'promote', '推广有奖'), offer('ButtonRedBag', 'packet', '送红包')];
}

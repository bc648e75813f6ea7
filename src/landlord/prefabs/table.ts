/** The node tree of a landlord table, around the parts that a game hands in. */
import {
  bind,
  type Children,
  ClipPlayer,
  canvas,
  type Finder,
  Label,
  type Node,
  type NodeProps,
  node,
  row,
  sprite,
  Toggle,
  times,
} from '../../engine/index.ts';
import { CardRow } from '../../Public/cards/CardRow.ts';
import { PlayEffects } from '../../Public/cards/PlayEffects.ts';
import { cardAtlas, cardRow, ownHand } from '../../Public/cards/prefabs.ts';
import {
  button,
  checkbox,
  figures,
  glass,
  glassPill,
  type Kind,
  label,
  note,
  PopIn,
  type Press,
  palette,
  patch,
  pill,
  shade,
  smallButton,
  topRight,
  type,
} from '../../Public/kit/index.ts';
import { ButtonBar } from '../../Public/table/ButtonBar.ts';
import { cardTableOverlayMembers, cardTableOverlays, USUAL_PLACES } from '../../Public/table/index.ts';
import { toolbar } from '../../Public/table/toolbar.ts';
import { WallClock } from '../../Public/table/WallClock.ts';
import { AudioUtils, type OwnVoices } from '../AudioUtils.ts';
import { JPQInfo } from '../counter/JPQInfo.ts';
import { counterPrefab, type Opponents } from '../counter/prefab.ts';
import { HeadNodeUI } from '../HeadNodeUI.ts';
import type { LandlordScene } from '../LandlordScene.ts';
import { MAX_HAND_CARD } from '../logic/vocabulary.ts';
import { ResultPanel } from '../ResultPanel.ts';
import { SeatMarks } from '../SeatMarks.ts';
import { TableCards } from '../TableCards.ts';
import { ClockFace, TableClock } from '../TableClock.ts';
import { PLAY_EFFECTS, playClips } from './effects.ts';
import { type SeatPlan, seat, type Words } from './seat.ts';

/**
 * The order is the one that `buttons` takes apart. `kind` also settles the width there: a primary
 * button is 172 wide, the others 140.
 */
type Choice = readonly [node: string, data: string, text: string, kind: Kind];

/**
 * What one game adds to the shared tree. Its nodes go into the canvas before members are looked
 * up, so their names must fit the paths that `landlordTable` and the finders below use.
 */
export interface TablePlan {
  /** By view seat, as are the places of the great plays' clips. */
  seats: SeatPlan[];
  /**
   * Needs a place for each entry of `seats`, since the members look up an `AniNode` for each view.
   */
  effectPlaces: NodeProps[];
  words: Words;
  /**
   * They stand in one row with the moves, ahead of them.
   */
  bids: readonly Choice[];
  opponents: Opponents;
  voices: OwnVoices;
  /** What lies below the cards, and what above them. */
  signs: Children;
  /**
   * Placed after the cards, the seats, the buttons and the shared notices, but before the effects
   * and the result.
   */
  notices: Children;
  /** "pokerui", with the game's `TableCards`. */
  cards: Node;
  /**
   * Must itself carry the game's `ResultPanel`: it is asked of this node, not searched for by
   * name.
   */
  result: Node;
  /** Buttons beside those for a new hand and a new table. */
  betweenHands?: Children;
}

/** One page has the rules of both landlord games. */
const RULES_PAGE = 110;
/** The line of the player's own head and buttons, above the hand. */
const OWN_Y = -66;

/**
 * The head and the clock are reckoned from `OWN_Y`, as the buttons are, so the whole line moves
 * together: the head lies at -66 and the clock at -64.
 */
export const OWN_SEAT: SeatPlan = {
  edge: 'bottom',
  headEdge: 'left',
  head: [-416, OWN_Y],
  plate: [110, -4],
  badge: [42, 44],
  pile: [0, 0],
  multiple: [80, 43],
  clock: [-168, OWN_Y + 2],
  // Above the buttons: who has looked at their cards chooses again at once.
  word: [0, 0],
  ready: [0, -200],
};

/**
 * Added to the bids of whichever game is played. "out" is the one primary move, and so the widest.
 */
const MOVES: Choice[] = [
  ['pass', 'pass', '不出', 'secondary'],
  ['hint', 'hint', '提示', 'secondary'],
  ['out', 'out', '出牌', 'primary'],
];

/**
 * First child of the canvas, so that all else lies on it.
 */
const felt = () =>
  sprite('Felt', { picture: 'table/felt', edge: 'all', w: 960, h: 640 }, [
    sprite('Weave', { picture: 'table/weave', y: 40 }),
  ]);

/** The base score, room for the bottom cards, and on the right what the game puts there. Below it the rule. */
export const topBar = (right: Children) => [
  patch('TopBar', { y: 275, w: 432, h: 74, color: palette.jadeDeep, edge: 'top' }, [
    glass('Glass', { w: 440, h: 82 }),
    node('MutipleBack', { x: -146 }, [label('Mutiple', { size: 22, color: palette.gold })]),
    right,
  ]),
  node('RuleLine', USUAL_PLACES.banner, [
    pill('RuleBack', { h: 28, color: '#11604F', active: false }, [note('Rule', { color: palette.celadon })]),
  ]),
];

/**
 * `props` is spread after `isolated`, so a caller can override that too.
 */
export const wallClock = (props: NodeProps, beside: Children = []) =>
  node('BatteryBack', { isolated: true, ...props }, [
    bind(figures('Time', { size: 22, color: palette.celadon }), WallClock),
    beside,
  ]);

/** The player's own hand and play, and the bottom cards. */
export const ownCards = () => [
  ownHand(MAX_HAND_CARD),
  cardRow('dipai', { cardWidth: 46, places: 3, y: 275, edge: 'top' }, { step: 52 }),
  cardRow(
    'outCard1',
    { cardWidth: 76, places: MAX_HAND_CARD, y: -38, edge: 'bottom' },
    { step: 27, source: { x: 0, y: -130 } },
  ),
];

/**
 * Finds the rows by number, from `outCard0` on. With two seats it looks for `outCard0` and
 * `outCard1`; `ownCards` makes only the latter, so the game has to supply the other under exactly
 * that name.
 */
export const cardMembers = (at: Finder, seats: number) => ({
  cardAtlas,
  touchArea: at('touchArea'),
  selfHandNode: at('selfHand'),
  outCardNode: times(seats, (view) => at(`outCard${view}`, CardRow)),
  dipaiNode: at('dipai', CardRow),
});

/**
 * Builds the buttons for all phases at once. Those made here start inactive and wait for other
 * code to show them; `betweenHands` comes from the game and keeps the state it was given.
 */
function buttons({ bids, betweenHands = [] }: TablePlan, press: Press) {
  const choices = [...bids, ...MOVES].map(([name, data, text, kind]) =>
    button(name, { text, kind, data, ...press, w: kind === 'primary' ? 172 : 140, active: false }),
  );
  // Shared by the row of bids and moves and by the row between hands, which therefore cover the
  // same place and are not meant to show together. The left-hand anchor lets a row grow to the
  // right from -116, clear of the clock at -168, however many buttons it shows.
  const besideClock = { x: -116, y: OWN_Y, anchor: [0, 0.5], gap: 14, edge: 'bottom' } as const;
  // Both dissolve buttons get this one place, so showing both would lay one over the other.
  const corner = { x: 281, y: 274, w: 112, edge: 'top right', kind: 'plain', active: false, ...press } as const;
  return [
    bind(row('btnNode', { ...besideClock, isolated: true }, choices), ButtonBar),
    row('FreeButtons', besideClock, [
      button('ChangeTableBtn', { text: '换桌', kind: 'plain', w: 140, data: 'change', ...press, active: false }),
      button('ReadyBtn', { text: '准备', w: 232, data: 'ready', ...press, active: false }),
      betweenHands,
    ]),
    button('CancelTuo', {
      text: '取消托管',
      icon: 'table/icon/robot',
      y: -266,
      w: 240,
      edge: 'bottom',
      data: 'cancelTuo',
      ...press,
      active: false,
    }),
    smallButton('ButtonDiss', { ...corner, text: '解散房间', data: 'disroom' }),
    smallButton('ButtonDissMatch', { ...corner, text: '解散比赛', data: 'dismatch' }),
  ];
}

/**
 * These start hidden. `NoOutCard` and `RoomNumber` lie at the same height as `CancelTuo`, -266
 * from the bottom edge's side of the layout, so they would overlap if shown at once.
 */
function notices() {
  const words = (text: string, x = 0, size = type.label) => label('Label', { text, x, size, color: palette.ivory });
  return [
    bind(
      glassPill('NoOutCard', { y: -266, w: 320, h: 56, edge: 'bottom', active: false }, [words('没有牌能大过上家')]),
      PopIn,
    ),
    glassPill('RoomNumber', { y: -266, w: 320, h: 64, edge: 'bottom', active: false }, [
      words('房号', -96),
      figures('Digits', { x: 36, size: 44, color: palette.gold }),
    ]),
    note('tip', { ...topRight(430, 211), text: '菜单中可解散', color: palette.ivory, active: false }),
    glassPill('guanzhanzhong', { x: 266, y: OWN_Y + 50, w: 144, edge: 'bottom right', active: false }, [
      sprite('Icon', { picture: 'table/icon/eyes', x: -42, w: 32, h: 32 }),
      words('旁观中', 18, type.body),
    ]),
    checkbox('CheckBoxApplyLook', {
      sound: 'scene',
      text: '申请看牌',
      ink: palette.ivory,
      x: 274,
      y: OWN_Y - 4,
      edge: 'bottom right',
      active: false,
    }),
  ];
}

/**
 * `ReadyBtn` needs its path, because a result panel can have a button of the same name under
 * `Buttons`. A lookup with `Label` yields that component, one without a class the node.
 */
const statusMembers = (at: Finder) => ({
  m_pBtnStart: at('FreeButtons/ReadyBtn'),
  m_pBtnChange: at('ChangeTableBtn'),
  dissolveButton: at('ButtonDiss'),
  dissolveMatchButton: at('ButtonDissMatch'),
  dissolveTip: at('tip'),
  watchingSign: at('guanzhanzhong'),
  m_Mutiple: at('Mutiple', Label),
  numberPlate: at('RoomNumber'),
  roomNumber: at('RoomNumber/Digits', Label),
  m_RuleBack: at('RuleBack'),
  rule: at('RuleBack/Rule', Label),
});

/**
 * Builds the whole tree first and then binds three components to its root, the scene last.
 * `table.tricks`, `table.status` and `table.client` must exist by then, as they are only handed on
 * here.
 */
export function landlordTable(table: LandlordScene, plan: TablePlan) {
  // The seats and the buttons share this one handler, so their clicks all end in `onClickBtns`,
  // which has to tell them apart by what it is passed.
  const press: Press = { sound: 'scene', onClick: (sender, name) => table.onClickBtns(sender, name) };
  // Two seats give 0 and 1, and so the names `Player_0` and `Player_1`. The member arrays below
  // keep this order, so a view is an index into each of them.
  const views = [...plan.seats.keys()];
  // The order is that of depth, from the felt upwards: a node moved up this list ends up beneath
  // those that follow it.
  const tree = canvas([
    felt(),
    plan.signs,
    plan.cards,
    plan.seats.map((each, view) => seat(view, each, plan.words, press)),
    buttons(plan, press),
    notices(),
    plan.notices,
    counterPrefab(table, plan.opponents),
    node('Effects', {}, [
      shade('Flash', { color: '#FFE9AE', opacity: 0, block: false, active: false }),
      plan.effectPlaces.map((place, view) => playClips(view, place)),
    ]),
    plan.result,
    toolbar(table, { rulesPage: RULES_PAGE }),
    cardTableOverlays(),
    bind(node('游戏音效'), AudioUtils, { voices: plan.voices }),
  ]);
  bind(tree, table.tricks);
  bind(tree, table.status, statusMembers);
  // Gathering these members also adds `TableClock` to the root and `PlayEffects` to its node, so a
  // second run would add both again. The cards and the result are taken from the plan's own nodes,
  // which may hold a game's subclass.
  return bind(tree, table, (at) => ({
    ...cardTableOverlayMembers(at),
    headNode: views.map((view) => at(`Player_${view}/Chair/Head`, HeadNodeUI)),
    marks: views.map((view) => at(`Player_${view}`, SeatMarks)),
    clockFaces: views.map((view) => at(`Player_${view}/Clock`, ClockFace)),
    m_pImgReady: views.map((view) => at(`Player_${view}/Ready`)),
    cardMgr: plan.cards.need(TableCards),
    buttons: at('btnNode', ButtonBar),
    freeButtons: at('FreeButtons'),
    clock: tree.addComponent(TableClock, { time: table.client }),
    effects: at('Effects').addComponent(PlayEffects, {
      players: views.map((view) => at(`AniNode${view}`).getComponentsBelow(ClipPlayer)),
      effects: PLAY_EFFECTS,
      shaken: plan.cards,
      flash: at('Flash'),
    }),
    m_pSettlementLayer: plan.result.need(ResultPanel),
    m_pJPQInfo: at('JPQInfo', JPQInfo),
    m_pBtnTuo: at('CancelTuo'),
    m_noCardBig: at('NoOutCard'),
    m_applyLookBtn: at('CheckBoxApplyLook', Toggle),
  }));
}

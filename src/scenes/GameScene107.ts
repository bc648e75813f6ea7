/** The staring table. View seats run from the top, 0, down the left to the player's own seat, 3, and up the right. */
import { bind, ClipPlayer, canvas, Label, node, row, sprite, Toggle, times } from '../engine/index.ts';
import { CardRow } from '../Public/cards/CardRow.ts';
import { PlayEffects } from '../Public/cards/PlayEffects.ts';
import { cardAtlas, ownHand } from '../Public/cards/prefabs.ts';
import {
  button,
  checkbox,
  figures,
  glass,
  glassPill,
  hostCorner,
  label,
  PopIn,
  type Press,
  palette,
  shade,
  type,
} from '../Public/kit/index.ts';
import { ButtonBar } from '../Public/table/ButtonBar.ts';
import { DelayLabel } from '../Public/table/DelayLabel.ts';
import { cardTableOverlayMembers, cardTableOverlays, type TablePlaces, USUAL_PLACES } from '../Public/table/index.ts';
import { WallClock } from '../Public/table/WallClock.ts';
import { CardMgr107 } from '../staring/CardMgr107.ts';
import { ClockNode } from '../staring/ClockNode107.ts';
import { EndPanelNode } from '../staring/EndPanelNode.ts';
import { GameScene107 } from '../staring/GameScene107.ts';
import { HeadNodeUI } from '../staring/HeadNodeUI107.ts';
import { MAX_HAND_CARDS } from '../staring/logic/CardDefine107.ts';
import { PLAY_EFFECTS, playClips } from '../staring/prefabs/effects.ts';
import { resultPanel } from '../staring/prefabs/result.ts';
import { middleOf, OWN_Y, passMark, playRow, SEATS, seat } from '../staring/prefabs/seat.ts';
import { toolbarPrefab } from '../staring/ToolbarLayer107.ts';
import { withTableWindows } from './windows.ts';

/**
 * Lays out the staring table from small local builders for felt, cards, signs, clock, buttons and
 * notices, joined with imported seats, result and toolbar. build() stacks them into one tree, then
 * binds the named nodes to the scene and to its ownTurn and hands parts. The view seat number ties
 * it together: it is part of the node names and is also the index into each list of seats, so both
 * must run in the order of SEATS. Clicks come back through a single callback into the scene's
 * onClickEvent.
 */
export const sheets = ['common', 'heads', 'dress', 'cards', 'table', 'panels', 'staring'];

/**
 * The base line for all that stands at the hand. The count panel uses it as it is, the free
 * buttons sit 6 above at -244 - (-12) = -232 less 12, that is at -244, and the trust button at
 * -268, so a change here moves them together with the cards.
 */
const HAND_Y = -238;
/**
 * Shared by the clock and by the weave on the felt, which keeps the pattern centred behind the
 * dial.
 */
const CLOCK_Y = 40;
const SOFT_INK = '#DCC8F0';

/**
 * The entries after the spread replace the usual ones of the same name; places not listed here
 * keep their usual position.
 */
const PLACES: TablePlaces = {
  ...USUAL_PLACES,
  friend: { x: -432, y: 274, edge: 'top left' },
  look: { x: -372, y: 274, edge: 'top left' },
  voice: { x: 432, y: -206, edge: 'bottom right' },
  chat: { x: 432, y: -270, edge: 'bottom right' },
  banner: { x: 0, y: 215, edge: 'top' },
};

/**
 * Each key names the figure node that build() later binds to table.hands, and each value is the
 * caption beside it. The order is the order of the lines: the first stands at y 45, the next at
 * 15, then -15, and the fourth at 45 - 30 * 3 = -45. A fifth would fall at -75, outside a panel
 * whose height of 132 reaches only 66 down.
 */
const COUNTS = { FontLabelLeftcards: '余牌', FontLabelBeishu: '倍数', FontLabelTurns: '轮数', FontLabelBase: '底分' };

const felt = () =>
  sprite('Felt', { picture: 'staring/felt', edge: 'all', w: 960, h: 640 }, [
    sprite('Weave', { picture: 'table/weave', y: CLOCK_Y, scale: 0.72 }),
  ]);

/** Beside the menu button; where the host's menu has pushed that in, beside the buttons on the left. */
const statusPlace = () =>
  hostCorner() ? ({ x: -290, y: 272, edge: 'top left' } as const) : ({ x: 342, y: 272, edge: 'top right' } as const);

/**
 * The place of the status box is worked out when this runs, so it follows the host's corner as it
 * is at that moment and does not move afterwards.
 */
const signs = () => [
  glass('LeftCardsBg', { x: 328, y: HAND_Y, w: 136, h: 132, edge: 'bottom right' }, [
    Object.entries(COUNTS).map(([name, text], k) => [
      label(`Caption${k}`, { text, x: -54, y: 45 - 30 * k, align: 'left', size: type.small, color: SOFT_INK }),
      figures(name, { x: 54, y: 45 - 30 * k, align: 'right', size: 22, color: palette.gold }),
    ]),
  ]),
  glass('Status', { ...statusPlace(), w: 92, h: 54, isolated: true }, [
    bind(figures('TextTime', { y: 11, size: type.body, color: SOFT_INK }), WallClock),
    bind(figures('TextDelay', { y: -12, size: type.small }), DelayLabel),
  ]),
];

/**
 * Only the nodes are made here. The component that drives them is added in build(), because it
 * also needs the halos of the seats and the Countdown label, which lie outside this branch.
 */
const clock = () =>
  node('ClockNode', { y: CLOCK_Y, active: false, isolated: true }, [
    sprite('Pointer', { picture: 'staring/pointer' }),
    sprite('Dial', { picture: 'staring/dial' }),
    figures('Num', { y: 1, size: 38 }),
  ]);

/**
 * Binds its own branch before it joins the canvas, so the finder has only the card nodes to
 * search. The rows of played cards are collected by view seat, which relies on playRow naming them
 * outCard0, outCard1 and so on.
 */
function cards() {
  const tree = node('pokerui', {}, [ownHand(MAX_HAND_CARDS, { y: HAND_Y, scale: 0.86 }), SEATS.map(playRow)]);
  return bind(tree, CardMgr107, (at) => ({
    cardAtlas,
    touchArea: at('touchArea'),
    selfHandNode: at('selfHand'),
    outCardNode: SEATS.map((_, view) => at(`outCard${view}`, CardRow)),
  }));
}

/**
 * The three choices send short codes such as 'pass', while the two free buttons send their Chinese
 * caption, so onClickEvent has to know both forms. The free buttons have order 51, one less than
 * the Effects node in build(), so that effects still pass over them.
 */
function buttons(onClick: Press['onClick']) {
  const hidden = { sound: 'scene', onClick, active: false } as const;
  // The choices are inactive one by one while their row is not, so a turn can offer some of them
  // without the rest.
  const choices = [
    button('pass', { ...hidden, text: '不出', data: 'pass', kind: 'secondary', w: 120 }),
    button('hint', { ...hidden, text: '提示', data: 'hint', kind: 'secondary', w: 120 }),
    button('out', { ...hidden, text: '出牌', data: 'out', w: 152 }),
  ];
  const onHand = { y: HAND_Y - 30, edge: 'bottom' } as const;
  return [
    // Off the middle, to keep clear of the player's own bubble.
    bind(row('btnNode', { x: 36, y: OWN_Y - 2, gap: 12, edge: 'bottom', isolated: true }, choices), ButtonBar),
    // Above the result, for their clock runs behind it.
    // No row, in which one would slide under the finger that has just got ready.
    node('FreeButtons', { y: HAND_Y - 6, edge: 'bottom', order: 51 }, [
      button('ChangeTableBtn', { ...hidden, text: '换桌', data: '换桌', kind: 'plain', x: -200, w: 140 }),
      button('ReadyBtn', { ...hidden, text: '准备', data: '准备', w: 232 }),
    ]),
    button('Image_trust', {
      ...hidden,
      ...onHand,
      text: '取消托管',
      icon: 'table/icon/robot',
      data: 'cancelTuo',
      w: 240,
      order: 1,
    }),
    checkbox('CheckBoxApplyLook', {
      sound: 'scene',
      text: '申请看牌',
      ink: palette.ivory,
      x: 300,
      y: -136,
      edge: 'bottom right',
      active: false,
    }),
  ];
}

function notices() {
  // Makes a sign that starts hidden and carries PopIn. The pill is 300 wide and so runs from -150
  // to 150, with the icon at -118 and the text centred at 20; a much longer text needs a wider
  // pill.
  const sign = (name: string, text: string, place: { x: number; y: number }) =>
    bind(
      glassPill(name, { ...place, w: 300, h: 52, edge: 'bottom', active: false }, [
        sprite('Icon', { picture: 'table/icon/eyes', x: -118 }),
        label('Label', { text, x: 20, size: type.label, color: palette.ivory }),
      ]),
      PopIn,
    );
  return [
    // Beside the pass button, which stands alone then.
    sign('NoOutCard', '没有牌能大过上家', { x: 266, y: OWN_Y - 8 }),
    sign('Image_lookwait', '本局结束后即可入座', { x: 0, y: -160 }),
  ];
}

export function build() {
  const table = new GameScene107();
  // Calls make with 0 up to the last view seat, so each list made with it can be indexed by view
  // seat.
  const bySeat = <T>(make: (view: number) => T) => times(SEATS.length, make);
  // The click handler is wrapped in an arrow function because a bare reference to the method would
  // lose its `this`. The two SEATS.map calls for seats and pass marks keep all marks above all
  // seats.
  const tree = canvas([
    felt(),
    cards(),
    signs(),
    clock(),
    SEATS.map((plan, view) => seat(table, plan, view)),
    SEATS.map(passMark),
    buttons((sender, data) => table.onClickEvent(sender, data)),
    notices(),
    resultPanel(),
    node('Effects', { order: 52 }, [
      shade('Flash', { color: '#FFE9AE', opacity: 0, block: false, active: false }),
      SEATS.map((plan, view) => playClips(view, middleOf(plan))),
    ]),
    toolbarPrefab(table),
    cardTableOverlays(),
  ]);
  bind(tree, table.ownTurn, (at) => ({ btnNode: at('btnNode', ButtonBar), m_noCardBig: at('NoOutCard') }));
  // These four names are the keys of COUNTS. The member names do not all match them: the figure
  // captioned 倍数 is held as m_pLableFontBombTimes.
  bind(tree, table.hands, (at) => ({
    m_pLableFontLessCards: at('FontLabelLeftcards', Label),
    m_pLableFontBombTimes: at('FontLabelBeishu', Label),
    m_pLableFontTurns: at('FontLabelTurns', Label),
    m_pLableFontBase: at('FontLabelBase', Label),
  }));
  // The clock and the effects are added to their nodes while the members are gathered, since their
  // own members come from all over the tree and can be found only once it is whole. Paths such as
  // 'Player_0/Seated/Halo' tell apart nodes that bear the same name at each seat. The effects get
  // a list of clip players for each seat, here with one entry.
  bind(tree, table, (at) => ({
    ...cardTableOverlayMembers(at),
    places: PLACES,
    headNode: bySeat((view) => at(`Player_${view}`, HeadNodeUI)),
    m_pPass: bySeat((view) => at(`Pass${view}`)),
    m_pPKuiLayer: at('pokerui', CardMgr107),
    m_pClockNode: at('ClockNode').addComponent(ClockNode, {
      m_pClockLable: at('ClockNode/Num', Label),
      m_pClockDir: at('Pointer'),
      halos: bySeat((view) => at(`Player_${view}/Seated/Halo`)),
      echo: at('Countdown', Label),
    }),
    m_pEndPanelNode: at('EndPanel', EndPanelNode),
    effects: at('Effects').addComponent(PlayEffects, {
      effects: PLAY_EFFECTS,
      players: bySeat((view) => [at(`AniNode${view}`, ClipPlayer)]),
      shaken: at('pokerui'),
      flash: at('Flash'),
    }),
    freeButtons: at('FreeButtons'),
    m_pBtnStart: at('ReadyBtn'),
    m_pBtnChange: at('ChangeTableBtn'),
    m_pTrustImage: at('Image_trust'),
    lookWait: at('Image_lookwait'),
    m_applyLookBtn: at('CheckBoxApplyLook', Toggle),
  }));
  return withTableWindows(table);
}

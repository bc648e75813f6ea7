/** The three-player landlord table. View seat 0 is on the right, the own seat 1 below, seat 2 on the left. */
import { quickChat } from '../base/vocabulary/quickChat.ts';
import {
  type Button,
  bind,
  ClipPlayer,
  canvas,
  type Finder,
  Label,
  node,
  row,
  sprite,
  Toggle,
} from '../engine/index.ts';
import { AudioUtils } from '../landlord3/AudioUtils106.ts';
import { CardMgr } from '../landlord3/CardMgr.ts';
import { JPQInfo } from '../landlord3/counter/JPQInfo.ts';
import { counterPrefab, type Opponents } from '../landlord3/counter/prefab.ts';
import { DDZScene } from '../landlord3/DDZScene.ts';
import { HeadNodeUI } from '../landlord3/HeadNodeUI106.ts';
import { g_GameData } from '../landlord3/logic/GameClientData106.ts';
import { MAX_HAND_CARD } from '../landlord3/logic/vocabulary.ts';
import { PLAY_EFFECTS, playClips } from '../landlord3/prefabs/effects.ts';
import { resultPanel } from '../landlord3/prefabs/result.ts';
import { type SeatPlan, seat } from '../landlord3/prefabs/seat.ts';
import { SeatMarks } from '../landlord3/SeatMarks.ts';
import { SettlementLayer } from '../landlord3/SettlementLayer.ts';
import { ClockFace, TableClock } from '../landlord3/TableClock.ts';
import { CardRow } from '../Public/cards/CardRow.ts';
import { PlayEffects } from '../Public/cards/PlayEffects.ts';
import { cardAtlas, cardRow, ownHand } from '../Public/cards/prefabs.ts';
import {
  button,
  checkbox,
  figures,
  glass,
  glassPill,
  label,
  note,
  PopIn,
  palette,
  patch,
  pill,
  shade,
  smallButton,
  spinner,
  type,
} from '../Public/kit/index.ts';
import { ButtonBar } from '../Public/table/ButtonBar.ts';
import { cardTableOverlayMembers, cardTableOverlays } from '../Public/table/index.ts';
import { toolbar } from '../Public/table/toolbar.ts';
import { WallClock } from '../Public/table/WallClock.ts';
import { withTableWindows } from './windows.ts';

export const sheets = ['common', 'heads', 'dress', 'cards', 'table', 'panels'];

type Press = Button['onClick'];

/** One page has the rules of both landlord games. */
const RULES_PAGE = 110;
const VIEWS = [0, 1, 2];
const OPPONENTS: Opponents = [
  [2, '左家'],
  [0, '右家'],
];
/** The line of the own head and buttons, above the hand. */
const OWN_Y = -66;

/** `side` is 1 on the right and -1 on the left. */
const sideSeat = (side: number): SeatPlan => ({
  edge: side > 0 ? 'right' : 'left',
  head: [side * 384, 150],
  plate: [0, -70],
  badge: [side * -62, 14],
  pile: [side * -72, 20],
  multiple: [0, -117],
  clock: [side * 236, 108],
  word: [side * 226, 110],
  // On the portrait: the cards left from the last hand lie beside it.
  ready: [side * 384, 126],
});

const SEATS: SeatPlan[] = [
  sideSeat(1),
  {
    edge: 'bottom',
    headEdge: 'left',
    head: [-416, OWN_Y],
    plate: [110, -4],
    badge: [42, 44],
    pile: [0, 0],
    multiple: [80, 43],
    clock: [-168, OWN_Y + 2],
    // Above the buttons: who has looked at his cards chooses again at once.
    word: [0, 0],
    ready: [0, -200],
  },
  sideSeat(-1),
];

/** In the order in which they stand: what raises the stake is on the right, in gold. */
const CHOICES = [
  ['BtnKanPai', 'kanpai', '看牌', 'secondary'],
  ['BtnMenZhua', 'menzhua', '闷抓', 'primary'],
  ['BtnBuZhua', 'buzhua', '不抓', 'secondary'],
  ['BtnZhuaLand', 'zhualand', '抓', 'primary'],
  ['BtnBiZhua', 'bizhua', '必抓', 'primary'],
  ['BtnBuDao', 'budao', '不倒', 'secondary'],
  ['BtnDao', 'dao', '倒', 'primary'],
  ['BtnBiDao', 'bidao', '必倒', 'primary'],
  ['BtnBuLa', 'bula', '不拉', 'secondary'],
  ['BtnLa', 'la', '拉', 'primary'],
  ['pass', 'pass', '不出', 'secondary'],
  ['hint', 'hint', '提示', 'secondary'],
  ['out', 'out', '出牌', 'primary'],
] as const;

const felt = () =>
  sprite('Felt', { picture: 'table/felt', edge: 'all', w: 960, h: 640 }, [
    sprite('Weave', { picture: 'table/weave', y: 40 }),
  ]);

const signs = () => [
  patch('TopBar', { y: 275, w: 432, h: 74, color: palette.jadeDeep, edge: 'top' }, [
    glass('Glass', { w: 440, h: 82 }),
    node('MutipleBack', { x: -146 }, [label('Mutiple', { size: 22, color: palette.gold })]),
    node('BatteryBack', { x: 146, isolated: true }, [
      bind(figures('Time', { size: 22, color: palette.celadon }), WallClock),
    ]),
  ]),
  pill('RuleBack', { y: 220, h: 28, color: '#11604F', edge: 'top', active: false }, [
    note('Rule', { color: palette.celadon }),
  ]),
];

/** A side's plays grow towards the middle, ten to a line. Its open hand lies below them. */
function sideCards(view: number, side: number) {
  const [edge, align] = side > 0 ? (['right', 1] as const) : (['left', 0] as const);
  const plays = { align, perLine: 10, step: 22, source: { x: side * 70, y: 44 } };
  return [
    cardRow(`outCard${view}`, { cardWidth: 66, places: MAX_HAND_CARD, x: side * 249, y: 108, edge }, plays),
    cardRow(
      `otherHand${view}`,
      { cardWidth: 42, places: MAX_HAND_CARD, x: side * 290, y: 30, edge },
      { align, step: 14 },
    ),
  ];
}

function cards() {
  const tree = node('pokerui', {}, [
    ownHand(MAX_HAND_CARD),
    cardRow('dipai', { cardWidth: 46, places: 3, y: 275, edge: 'top' }, { step: 52 }),
    sideCards(0, 1),
    sideCards(2, -1),
    cardRow(
      'outCard1',
      { cardWidth: 76, places: MAX_HAND_CARD, y: -38, edge: 'bottom' },
      { step: 27, source: { x: 0, y: -130 } },
    ),
  ]);
  return bind(tree, CardMgr, (at) => ({
    cardAtlas,
    touchArea: at('touchArea'),
    selfHandNode: at('selfHand'),
    outCardNode: VIEWS.map((view) => at(`outCard${view}`, CardRow)),
    ohterHand0: at('otherHand0', CardRow),
    ohterHand2: at('otherHand2', CardRow),
    dipaiNode: at('dipai', CardRow),
  }));
}

const effects = () =>
  node('Effects', {}, [
    shade('Flash', { color: '#FFE9AE', opacity: 0, block: false, active: false }),
    playClips(0, { x: 206, y: 96, edge: 'right' }),
    playClips(1, { y: -20, edge: 'bottom' }),
    playClips(2, { x: -206, y: 96, edge: 'left' }),
  ]);

function buttons(onClick: Press) {
  const choices = CHOICES.map(([name, data, text, kind]) =>
    button(name, { text, kind, data, onClick, w: kind === 'primary' ? 172 : 140, active: false }),
  );
  const besideClock = { x: -116, y: OWN_Y, anchor: [0, 0.5], gap: 14, edge: 'bottom' } as const;
  const corner = { x: 281, y: 274, w: 112, edge: 'top right', kind: 'plain', active: false, onClick } as const;
  return [
    bind(row('btnNode', { ...besideClock, isolated: true }, choices), ButtonBar),
    row('FreeButtons', besideClock, [
      button('ChangeTableBtn', { text: '换桌', kind: 'plain', w: 140, data: 'change', onClick, active: false }),
      button('ReadyBtn', { text: '准备', w: 232, data: 'ready', onClick, active: false }),
    ]),
    button('CancelTuo', {
      text: '取消托管',
      icon: 'table/icon/robot',
      y: -266,
      w: 240,
      edge: 'bottom',
      data: 'cancelTuo',
      onClick,
      active: false,
    }),
    smallButton('ButtonDiss', { ...corner, text: '解散房间', data: 'disroom' }),
    smallButton('ButtonDissMatch', { ...corner, text: '解散比赛', data: 'dismatch' }),
  ];
}

function notices() {
  const words = (text: string, x = 0, size = type.label) => label('Label', { text, x, size, color: palette.ivory });
  return [
    bind(
      glassPill('NoOutCard', { y: -266, w: 320, h: 56, edge: 'bottom', active: false }, [words('没有牌能大过上家')]),
      PopIn,
    ),
    glassPill('ImageMatchTableHint', { y: 60, w: 340, h: 60, active: false }, [
      spinner('Spinner', { x: -132, size: 36 }),
      words('正在为您匹配牌友', 20),
    ]),
    note('tip', { text: '菜单中可解散', x: 281, y: 276, color: palette.ivory, edge: 'top right', active: false }),
    glassPill('guanzhanzhong', { x: 320, y: OWN_Y + 50, w: 144, edge: 'bottom right', active: false }, [
      sprite('Icon', { picture: 'table/icon/eyes', x: -42, w: 32, h: 32 }),
      words('观战中', 18, type.body),
    ]),
    checkbox('CheckBoxApplyLook', {
      text: '申请看牌',
      ink: palette.ivory,
      x: 274,
      y: OWN_Y - 4,
      edge: 'bottom right',
      active: false,
    }),
  ];
}

function sounds() {
  const voices = 'sound/landlord3';
  const phrases = (voice: number) => quickChat.cardTable.map((_, i) => `${voices}/talk_${i}_${voice}`);
  return bind(node('游戏音效'), AudioUtils, {
    voices,
    noises: 'sound/Table',
    bgm: 'sound/Music/bgm',
    btnClick: 'sound/Effect/button',
    win: 'sound/Table/win',
    lose: 'sound/Table/lose',
    talk_woman: phrases(0),
    talk_man: phrases(1),
  });
}

const statusMembers = (at: Finder) => ({
  m_pBtnStart: at('FreeButtons/ReadyBtn'),
  m_pBtnChange: at('ChangeTableBtn'),
  dissolveButton: at('ButtonDiss'),
  dissolveMatchButton: at('ButtonDissMatch'),
  dissolveTip: at('tip'),
  waitingHint: at('ImageMatchTableHint'),
  watchingSign: at('guanzhanzhong'),
  m_Mutiple: at('Mutiple', Label),
  m_RuleBack: at('RuleBack'),
  rule: at('RuleBack/Rule', Label),
});

export function build() {
  const table = new DDZScene();
  const onClick: Press = (sender, name) => table.onClickBtns(sender, name);
  const tree = canvas([
    felt(),
    signs(),
    cards(),
    SEATS.map((plan, view) => seat(view, plan, onClick)),
    buttons(onClick),
    notices(),
    counterPrefab(table, OPPONENTS),
    effects(),
    resultPanel(SEATS.length),
    toolbar(table, { rulesPage: RULES_PAGE }),
    cardTableOverlays(),
    sounds(),
  ]);
  bind(tree, table.tricks);
  bind(tree, table.status, statusMembers);
  bind(tree, table, (at) => {
    const headNode = VIEWS.map((view) => at(`Player_${view}/Chair/Head`, HeadNodeUI));
    const m_pSettlementLayer = at('SettlementLayer', SettlementLayer);
    for (const head of headNode) head.waitingHint = table.status.waitingHint;
    m_pSettlementLayer.freeButtons = at('FreeButtons');
    return {
      ...cardTableOverlayMembers(at),
      headNode,
      marks: VIEWS.map((view) => at(`Player_${view}`, SeatMarks)),
      clockFaces: VIEWS.map((view) => at(`Player_${view}/Clock`, ClockFace)),
      m_pImgReady: VIEWS.map((view) => at(`Player_${view}/Ready`)),
      cardMgr: at('pokerui', CardMgr),
      buttons: at('btnNode', ButtonBar),
      clock: tree.addComponent(TableClock, { time: g_GameData }),
      effects: at('Effects').addComponent(PlayEffects, {
        players: VIEWS.map((view) => at(`AniNode${view}`).getComponentsBelow(ClipPlayer)),
        effects: PLAY_EFFECTS,
        shaken: at('pokerui'),
        flash: at('Flash'),
      }),
      m_pSettlementLayer,
      m_pJPQInfo: at('JPQInfo', JPQInfo),
      m_pBtnTuo: at('CancelTuo'),
      m_noCardBig: at('NoOutCard'),
      m_applyLookBtn: at('CheckBoxApplyLook', Toggle),
    };
  });
  return withTableWindows(table);
}

/** The three-player landlord table. View seat 0 is on the right, the player's own seat 1 below, seat 2 on the left. */

import { bind, bindLater, node } from '../engine/index.ts';
import type { Opponents } from '../landlord/counter/prefab.ts';
import { EndLayer } from '../landlord/EndLayer.ts';
import { MAX_HAND_CARD } from '../landlord/logic/vocabulary.ts';
import { billPrefab } from '../landlord/prefabs/bill.ts';
import { billButton, resultPanel } from '../landlord/prefabs/result.ts';
import { bold, meek, type SeatPlan, type Words } from '../landlord/prefabs/seat.ts';
import { cardMembers, landlordTable, OWN_SEAT, ownCards, topBar, wallClock } from '../landlord/prefabs/table.ts';
import { VOICES } from '../landlord3/AudioUtils106.ts';
import type { Word } from '../landlord3/Bidding.ts';
import { CardMgr } from '../landlord3/CardMgr.ts';
import { DDZScene } from '../landlord3/DDZScene.ts';
import { SettlementLayer } from '../landlord3/SettlementLayer.ts';
import { CardRow } from '../Public/cards/CardRow.ts';
import { cardRow } from '../Public/cards/prefabs.ts';
import { glassPill, label, palette, spinner, type } from '../Public/kit/index.ts';
import { withTableWindows } from './windows.ts';

export const sheets = ['common', 'heads', 'dress', 'cards', 'table', 'panels'];

const OPPONENTS: Opponents = [
  [2, '左家'],
  [0, '右家'],
];

/** `side` is 1 on the right and -1 on the left. */
const sideSeat = (side: number): SeatPlan => ({
  edge: side > 0 ? 'right' : 'left',
  head: [side * 366, 146],
  plate: [0, -70],
  badge: [side * 62, 12],
  // On the outer side: bubbles and emotions take the others.
  pile: [side * 65, 24],
  multiple: [0, -121],
  clock: [side * 236, 108],
  word: [side * 226, 110],
  bid: [side * 136, 110],
  // On the portrait: the cards left from the last hand lie beside it.
  ready: [side * 366, 122],
});

const SEATS: SeatPlan[] = [sideSeat(1), OWN_SEAT, sideSeat(-1)];

/** In the order in which they stand: what raises the stake is on the right, in gold. */
const BIDS = [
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
] as const;

/** A side's plays grow towards the middle, ten to a line. Its open hand lies below them. */
function sideCards(view: number, side: number) {
  const [edge, align] = side > 0 ? (['right', 1] as const) : (['left', 0] as const);
  const plays = { align, perLine: 10, step: 22, source: { x: side * 70, y: 44 } };
  return [
    cardRow(`outCard${view}`, { cardWidth: 66, places: MAX_HAND_CARD, x: side * 249, y: 108, edge }, plays),
    cardRow(
      `otherHand${view}`,
      { cardWidth: 42, places: MAX_HAND_CARD, x: side * 272, y: 30, edge },
      { align, step: 14 },
    ),
  ];
}

const cards = () =>
  bind(node('pokerui', {}, [ownCards(), sideCards(0, 1), sideCards(2, -1)]), CardMgr, (at) => ({
    ...cardMembers(at, SEATS.length),
    ohterHand0: at('otherHand0', CardRow),
    ohterHand2: at('otherHand2', CardRow),
  }));

const WORDS: Words<Word> = {
  KanPai: meek('看牌'),
  MenZhua: bold('闷抓'),
  ZhuaLand: bold('抓'),
  BuZhua: meek('不抓'),
  Dao: bold('倒'),
  BuDao: meek('不倒'),
  La: bold('拉'),
  BuLa: meek('不拉'),
};

export function build() {
  const table = new DDZScene();
  const waitingHint = glassPill('ImageMatchTableHint', { y: 60, w: 340, h: 60, active: false }, [
    node('Seeking', {}, [
      spinner('Spinner', { x: -132, size: 36 }),
      label('Label', { text: '正在为您匹配牌友', x: 20, size: type.label, color: palette.ivory }),
    ]),
    label('ReadyFirst', { text: '准备后为您匹配牌友', size: type.label, color: palette.ivory, active: false }),
  ]);
  landlordTable(table, {
    seats: SEATS,
    words: WORDS,
    bids: BIDS,
    opponents: OPPONENTS,
    effectPlaces: [
      { x: 206, y: 96, edge: 'right' },
      { y: -20, edge: 'bottom' },
      { x: -206, y: 96, edge: 'left' },
    ],
    voices: VOICES,
    signs: topBar([wallClock({ x: 146 })]),
    cards: cards(),
    notices: [waitingHint],
    result: resultPanel(new SettlementLayer(), SEATS.length, billButton(table)),
  });
  for (const part of [table.status, ...table.headNode]) part.waitingHint = waitingHint;
  bindLater(table, { m_pEndLayer: () => billPrefab(table, SEATS.length).need(EndLayer) });
  return withTableWindows(table);
}

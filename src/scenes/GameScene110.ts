/** The two-player landlord table. The opponent, view seat 0, sits across from the player's own seat 1. */
import { bind, bindLater, node, sprite, times } from '../engine/index.ts';
import { EndLayer } from '../landlord/EndLayer.ts';
import { billPrefab } from '../landlord/prefabs/bill.ts';
import { billButton, resultPanel } from '../landlord/prefabs/result.ts';
import { bold, meek, type SeatPlan, type Words } from '../landlord/prefabs/seat.ts';
import { landlordTable, OWN_SEAT, topBar, wallClock } from '../landlord/prefabs/table.ts';
import { VOICES } from '../landlord2/AudioUtils110.ts';
import { Battery } from '../landlord2/Battery.ts';
import type { Bid } from '../landlord2/Bidding110.ts';
import { ERDDZScene } from '../landlord2/ERDDZScene.ts';
import { duelCards, OTHER_Y, unusedLine } from '../landlord2/prefabs/cards.ts';
import { gameInfo, stakeMembers, stakeSigns } from '../landlord2/prefabs/stakes.ts';
import { SettlementLayer } from '../landlord2/SettlementLayer110.ts';
import { USUAL_PLACES } from '../Public/table/places.ts';
import { withTableWindows } from './windows.ts';

/**
 * Describes the duel as data, namely seat plans, bids and spoken words, and passes it to
 * landlordTable, which builds the tree that landlord tables share. build() adds what is particular
 * to two players: the stake signs, the line of unused cards, a battery and a second bill button.
 * Afterwards it binds the stakes and leaves the end layer to be made later.
 */
export const sheets = ['common', 'heads', 'dress', 'cards', 'table', 'panels', 'duel'];

/**
 * Ready stands 24 below the middle of the head, 20 against -4, so the two have to be moved
 * together.
 */
const OPPONENT: SeatPlan = {
  edge: 'top',
  head: [300, OTHER_Y + 20],
  plate: [0, -70],
  badge: [62, 12],
  // Bubbles and emotions take the other side.
  pile: [65, 24],
  multiple: [0, 0],
  clock: [192, 50],
  word: [0, 52],
  ready: [300, OTHER_Y - 4],
};

/** In the order in which they stand. */
const BIDS = [
  ['BtnBuJiao', 'bujiao', '不叫', 'secondary'],
  ['BtnJiao', 'jiao', '叫地主', 'primary'],
  ['BtnBuQiang', 'buqiang', '不抢', 'secondary'],
  ['BtnQiang', 'qiang', '抢地主', 'primary'],
] as const;

/**
 * The keys are the same codes as in the second column of BIDS. Bids that claim are bold, refusals
 * meek.
 */
const WORDS: Words<Bid> = {
  jiao: bold('叫地主'),
  bujiao: meek('不叫'),
  qiang: bold('抢地主'),
  buqiang: meek('不抢'),
};

function battery() {
  // The same five sprites are the children and the battery's list, so index 0 is battery_1 and
  // index 4 is battery_5. They lie on one spot and start inactive.
  const levels = times(5, (i) => sprite(`battery_${i + 1}`, { picture: `duel/battery/${i + 1}`, active: false }));
  return bind(node('BatterySp', { y: -24 }, levels), Battery, { m_pImgBatteryArr: levels });
}

export function build() {
  const table = new ERDDZScene();
  // A function, because two buttons are needed: one node cannot stand both in the result panel and
  // between hands.
  const toBill = () => billButton(table);
  // Made once and given to both the cards and the result panel, so that they share the same line.
  const unused = unusedLine();
  // The counter makes way for the opponent's head.
  const { counter } = USUAL_PLACES;
  // Copies both levels, since writing x into the usual places would shift the counter on other
  // tables that use them.
  table.places = { ...USUAL_PLACES, counter: { ...counter, x: -40 } };
  const tree = landlordTable(table, {
    seats: [OPPONENT, OWN_SEAT],
    words: WORDS,
    bids: BIDS,
    opponents: [[0, '对手']],
    effectPlaces: [{ y: 40 }, { y: -20, edge: 'bottom' }],
    voices: VOICES,
    signs: [topBar([gameInfo()]), wallClock({ x: -396, y: 212, edge: 'top left' }, [battery()])],
    cards: duelCards(table.client, unused),
    notices: stakeSigns(),
    result: resultPanel(new SettlementLayer(), 2, toBill(), [unused]),
    betweenHands: [toBill()],
  });
  // The path picks the bill button between hands and not its twin in the result panel.
  bind(tree, table.stakes, (at) => {
    table.billButton = at('FreeButtons/BillBtn');
    return stakeMembers(at);
  });
  bindLater(table, { m_pEndLayer: () => billPrefab(table, 2).need(EndLayer) });
  return withTableWindows(table);
}

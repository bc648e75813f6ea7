/** The exchange centre: three pages of goods, the history and the address. */
import * as Goods from '../../base/vocabulary/goods.ts';
import { bind, Component, type Node, node, Toggle } from '../../engine/index.ts';
import * as Page from '../../Public/Constant.ts';
import type { Press } from '../../Public/kit/index.ts';
import { PAGE } from '../pay/page.ts';
import { shelfTab } from '../pay/shelfWindow.ts';
import { addressPrefab, ExchangeAddressLayer } from './ExchangeAddressLayer.ts';
import { ExchangeHistoryLayer, historyPrefab } from './ExchangeHistoryLayer.ts';
import { GoodsCard, goodsPage } from './GoodsCard.ts';
import type { MissionLayer } from './MissionLayer.ts';

export class GiftExchangeLayer extends Component {
  /**
   * Keyed by page id. Tab and page are kept together so that SwitchPage can change both in one
   * pass.
   */
  m_mapPages = new Map<number, { tab: Toggle; page: Node }>();
  /** The cards of all three pages, by goods id. */
  goods = new Map<number, GoodsCard>();
  m_pExchangeHistoryLayer!: ExchangeHistoryLayer;
  m_pExchangeAddressLayer!: ExchangeAddressLayer;
  /** As the server has it. */
  m_rExchangeInfo = new Goods.ExchangeInfo();

  /**
   * Goes through all the pages, so one is left active whichever was open before. The tabs are set
   * silently because this method is itself what a press on a tab calls. An id that is not in the
   * map would hide every page.
   */
  SwitchPage(id: number) {
    for (const [other, { tab, page }] of this.m_mapPages) {
      page.active = other === id;
      tab.setSilently(other === id);
    }
  }

  /**
   * Keeps the address and fills the form from it, so the two agree after each answer. The stored
   * copy is what forgetEdits goes back to.
   */
  takeAddress(info: Goods.ExchangeInfo) {
    this.m_rExchangeInfo = info;
    this.m_pExchangeAddressLayer.SetValue(info);
  }

  /** The goods go to the address that was saved, and no other greets the next visit. */
  forgetEdits() {
    // The boxes are emptied before they are filled again. SetValue still compares edited boxes
    // after filling them, so typed text can outlast a fill and would otherwise stay in the form.
    for (const [, box] of this.m_pExchangeAddressLayer.fields) box.text = '';
    this.takeAddress(this.m_rExchangeInfo);
  }
}

/**
 * The order here is the order of the tabs, and the first entry is the one open at the start. An
 * entry has either goods, which become cards, or a build function that makes its page.
 */
const PAGES = [
  {
    id: Page.EXCHANGE_PHONECARD,
    name: 'PhoneCard',
    text: '话费',
    goods: [Goods.PHONECARD_20, Goods.PHONECARD_50, Goods.DIAMOND_10],
  },
  {
    id: Page.EXCHANGE_DIGITALPRODUCT,
    name: 'DigitalProduct',
    text: '数码',
    goods: [Goods.POWERBANK, Goods.XIAOMI_PHONE, Goods.IPAD_MINI2, Goods.IPHONE_7],
  },
  { id: Page.EXCHANGE_DAILYUSE, name: 'DailyUse', text: '日用', goods: [Goods.RICE, Goods.OIL] },
  { id: Page.EXCHANGE_HISTORY, name: 'History', text: '记录', build: historyPrefab },
  { id: Page.EXCHANGE_ADDRESS, name: 'Address', text: '地址', build: addressPrefab },
];

export function centrePrefab(exchange: MissionLayer) {
  const centre = new GiftExchangeLayer();
  // One array shared by all five tabs, which makes them a single group.
  const group: Toggle[] = [];
  const press = (id: number): Press => ({ sound: 'click', onClick: () => centre.SwitchPage(id) });
  const tree = node(
    'GiftExchangeLayer',
    {},
    PAGES.map(({ id, name, text, goods = [], build }, i) => [
      shelfTab(`Tab_${name}`, i, { text, sign: `exchange/tab/${name}`, group, checked: i === 0, ...press(id) }),
      node(name, { ...PAGE, active: i === 0 }, [build ? build(exchange) : goodsPage(exchange, goods)]),
    ]),
  );
  // Pages, tabs and cards are found by the names given in the tree above, so a renamed node has to
  // be renamed here too. Entries without goods add no cards, and a goods id may stand on just one
  // page because it is the key.
  return bind(tree, centre, (at) => ({
    m_mapPages: new Map(PAGES.map(({ id, name }) => [id, { tab: at(`Tab_${name}`, Toggle), page: at(name) }])),
    goods: new Map(PAGES.flatMap(({ goods = [] }) => goods.map((id) => [id, at(`Goods${id}`, GoodsCard)] as const))),
    m_pExchangeHistoryLayer: at('ExchangeHistoryLayer', ExchangeHistoryLayer),
    m_pExchangeAddressLayer: at('ExchangeAddressLayer', ExchangeAddressLayer),
  }));
}

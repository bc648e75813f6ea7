/** What the dress store and the prop store have in common: tabs over shelves, and one aux request for each deed. */
import { auxFor } from '../../../base/auxServer/class_game_aux.ts';
import { base64_decode } from '../../../base/text/textCodings.ts';
import type { Node, Toggle } from '../../../engine/index.ts';
import { AuxPanel } from '../../../Public/dialogs/AuxPanel.ts';
import { tabs } from '../../../Public/kit/index.ts';
import { PAGE, type ShopPage } from '../page.ts';
import type { ShopLayer } from '../ShopLayer.ts';

const REQUESTS = {
  initPropData: 'get_prop_data',
  useDress: 'use_dress',
  exchangeDress: 'exchange_prop',
  exchangeProp: 'exchange_prop',
} as const;

/** Control signs, and the mark of bytes that were no text. */
const UNREADABLE = /[\p{Cc}\uFFFD]/u;

export abstract class StorePage extends AuxPanel implements ShopPage {
  /** By tab. */
  checkNodes: Toggle[] = [];
  shelves: Node[] = [];
  /** The panel on which one item is bought. */
  charmBuyNode!: Node;
  /** The tab on show, from 1. */
  checkContentId = 1;

  constructor(readonly shop: ShopLayer) {
    super();
  }

  get host() {
    return this.shop.m_pParentComponent;
  }

  setVisible(show: boolean) {
    this.node.active = show;
    if (!show) return;
    this.charmBuyNode.active = false;
    this.showCheckNodes(1);
    this.doConnectAux('initPropData');
  }

  showCheckNodes(tab: number) {
    this.checkContentId = tab;
    this.checkNodes[tab - 1].setSilently(true);
    for (const [i, shelf] of this.shelves.entries()) shelf.active = i === tab - 1;
  }

  hideCharmBuyNode() {
    this.charmBuyNode.active = false;
  }

  doConnectAux(action: keyof typeof REQUESTS) {
    this.ask()[REQUESTS[action]]();
  }

  /** What was bought must show as owned, or the player would pay for it twice. It comes by an event, and nobody waits. */
  override on_notice_exchange_prop(result: number, errMsg: string, product: number) {
    if (result !== 0) return this.on_notice_error(base64_decode(errMsg), true);
    this.answered();
    this.onBought(product);
    this.charmBuyNode.active = false;
    auxFor(null).get_prop_data();
  }

  override on_notice_error(text: string, isDeed = false) {
    const words = text.trim();
    super.on_notice_error(words && !UNREADABLE.test(words.replace(/\s/g, '')) ? words : '操作失败，请重试', isDeed);
  }

  protected override review() {
    this.charmBuyNode.active = false;
    this.doConnectAux('initPropData');
  }

  protected abstract onBought(product: number): void;
}

const TABS_HEIGHT = 52;
/** The upper edge of the room below the tabs. */
const SHELF_TOP = PAGE.h / 2 - TABS_HEIGHT - 8;

/** "checkNode1" and so on, along the top of the page. */
export const familyTabs = (store: StorePage, families: readonly { name: string }[]) =>
  tabs('Families', {
    y: (PAGE.h - TABS_HEIGHT) / 2,
    w: PAGE.w,
    h: TABS_HEIGHT,
    size: 22,
    sound: 'button',
    tabs: families.map(({ name }, i) => [`checkNode${i + 1}`, name]),
    onChange: (_, place) => store.showCheckNodes(Number(place) + 1),
  });

/** The place of a cell on a shelf of the page's width, whose cells are `h` high. */
export function cellAt(i: number, columns: number, h: number, gap: number) {
  const pitch = (PAGE.w + gap) / columns;
  const [column, line] = [(i % columns) - (columns - 1) / 2, Math.floor(i / columns)];
  return { x: column * pitch, y: SHELF_TOP - h / 2 - line * (h + gap), w: pitch - gap, h };
}

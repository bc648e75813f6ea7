/** The shop window: five pages behind five tabs. */
import { addObservers, type Observers, removeObservers } from '../../base/events/observers.ts';
import { RELOAD_ALWAYS, RELOAD_IF_LONG } from '../../base/frame/background.ts';
import { g_the_global_data, PLAZA_DIAMOND, PLAZA_GOLD } from '../../base/global/class_global_data.ts';
import { PAY_TYPE } from '../../base/lobby_define.ts';
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { MSG_UPDATE_SELF_DIAMOND, MSG_UPDATE_SELF_GOLD } from '../../base/vocabulary/index.ts';
import { act, type Button, ease, ifBuilt, type Label, type Toggle, visibleSize } from '../../engine/index.ts';
import { openCustomerService } from '../../Public/customerService.ts';
import { isMarketBuild } from '../../Public/edition.ts';
import { runtimeMayPay } from '../../Public/pay/builds.ts';
import { class_payment } from '../../Public/pay/class_payment.ts';
import { type PayHost, Seller } from '../../Public/pay/Seller.ts';
import type { SuccessCard } from '../../Public/rewards/SuccessCard.ts';
import { isAndroid, isH5, isIOS, isWeChatGame, platform } from '../../platform/index.ts';
import type { LobbyHost } from '../host.ts';
import { DRESS_PRODUCT, PROP_PRODUCT, VIP_PRODUCT } from '../LobbyWindows.ts';
import type { Diamond2GoldLayer } from './Diamond2GoldLayer.ts';
import { type MoneyPage, productAt } from './MoneyPage.ts';
import type { ShopPage } from './page.ts';
import type { StorePage } from './stores/StorePage.ts';

const SLIDE_SECONDS = 0.5;

/** A page is built when it is first shown. */
export const TABS = [
  { data: 'gold', text: '金币', page: PLAZA_GOLD, member: 'goldContentNode' },
  { data: 'diamond', text: '钻石', page: PLAZA_DIAMOND, member: 'diamondContentNode' },
  { data: 'vip', text: '会员', page: VIP_PRODUCT, member: 'exchangeVipNode' },
  { data: 'dress', text: '装扮', page: DRESS_PRODUCT, member: 'exchangeDressNode' },
  { data: 'prop', text: '道具', page: PROP_PRODUCT, member: 'exchangePropNode' },
] as const;

type Tab = (typeof TABS)[number];

export interface ShopHost extends PayHost, LobbyHost {
  readonly m_pFriendLayer: { closePanels(): void };
  readonly m_pVipIntroduceLayer: { showLayer(show: boolean): void };
  OnEventPlaza(sender: null, text: string): void;
  showSyncWXNode(show: boolean, closable: number): void;
}

export class ShopLayer extends Seller<ShopHost> {
  static override id = 'ShopLayer';

  m_pTxtGoldCount!: Label;
  m_pTxtDiamondCount!: Label;
  m_pTxtCharmCount!: Label;
  /** In the order of `TABS`. */
  toggles: Toggle[] = [];
  goldContentNode!: MoneyPage;
  diamondContentNode!: MoneyPage;
  exchangeVipNode!: ShopPage;
  exchangeDressNode!: StorePage;
  exchangePropNode!: StorePage;
  m_pD2GLayer!: Diamond2GoldLayer;
  /** For all the pages. */
  successCard!: SuccessCard;

  /** A store was opened from outside and still waits for its list: the two stores' tabs rest until then. */
  isFromOutside = false;
  /** None until the window is first shown. */
  private tab: Tab | undefined;

  private readonly observers: Observers = {
    [MSG_UPDATE_SELF_GOLD]: this.showPurse,
    [MSG_UPDATE_SELF_DIAMOND]: this.showPurse,
  };

  override onEnable() {
    addObservers(this, this.observers);
    this.showPurse();
    if (runtimeMayPay()) return;
    platform.miniGame?.checkPaymentSupport?.().then(this.alive(this.onPaymentSupport), () => {});
  }

  /** The market's build wakes the window only for its payment to get ready. */
  override start() {
    this.node.active = !!this.tab;
  }

  /** However the wait ends, by an answer, an error or a time-out, the overlay goes. */
  override update() {
    this.isFromOutside &&= this.m_pParentComponent.m_pLoadingLayer.node.active;
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  show(withConversion = false) {
    // They lie above the shop.
    this.m_pParentComponent.m_pFriendLayer.closePanels();
    // For a purchase that was answered after the window had been closed.
    const card = ifBuilt(this, 'successCard');
    if (card) card.node.active = false;
    if (!this.node.active) this.node.y = visibleSize.height;
    this.node.active = true;
    this.node.stopActions();
    this.node.run(act.moveTo(SLIDE_SECONDS, { y: 0 }, ease.soft));
    class_payment.canTouch = true;
    if (!this.tab) this.ShowPage(PLAZA_GOLD);
    if (withConversion) this.m_pD2GLayer.ShowLayer(true);
  }

  /** Unless a page is named, that of the lobby's plaza. */
  Update(page = 0) {
    this.showPurse();
    this.ShowPage(page || g_the_global_data._int_curr_plaza);
  }

  ShowPage(page: number) {
    const tab = TABS.find((tab) => tab.page === page) ?? TABS[0];
    for (const { member } of TABS) ifBuilt(this, member)?.setVisible(false);
    this.tab = tab;
    this.tick();
    this[tab.member].setVisible(true);
  }

  /** For a page whose price is more than the player has. `onLeaving` runs before the diamond page shows. */
  offerDiamonds(onLeaving?: () => void) {
    this.m_pParentComponent.m_pTIpNodeComponent.confirm('钻石数量不足！是否立即购买？', () => {
      onLeaving?.();
      this.ShowPage(PLAZA_DIAMOND);
    });
  }

  onClick(_event: Button | null, data: string) {
    const tab = TABS.find((tab) => tab.data === data);
    if (data === 'return') this.close();
    else if (data === 'service') openCustomerService();
    else if (this.isFromOutside && (data === 'dress' || data === 'prop')) this.tick();
    else if (tab) this.ShowPage(tab.page);
  }

  OnClickButtonBuy(_event: Button | null, data: string) {
    if (data === 'diamond2Gold') return this.m_pD2GLayer.ShowLayer(true);
    if (g_the_global_data.isVisitorPlayer()) return this.m_pParentComponent.showSyncWXNode(true, 1);
    if (isH5()) this.m_pParentComponent.reloadFlag = RELOAD_ALWAYS;
    const index = Number.parseInt(data, 10);
    const product = productAt(index);
    if (!product || !this.choose(product)) return;
    if (isMarketBuild()) this.order(PAY_TYPE.PT_HUAWEI);
    else if (isAndroid()) this.m_pPayTypeNode.showLayer(index);
    else if (isIOS()) this.m_pPayTypeNode.showLayer();
    else if (isWeChatGame()) this.order(PAY_TYPE.PT_WEIXIN, product._str_product_id);
    else this.order(PAY_TYPE.PT_ZHIFUBAO);
  }

  override order_success() {
    this.m_pParentComponent.m_pToastLayer.ShowMsg('订单创建成功');
  }

  close(seconds = SLIDE_SECONDS, then?: () => void) {
    this.m_pParentComponent.reloadFlag = RELOAD_IF_LONG;
    this.node.stopActions();
    this.node.run([act.moveTo(seconds, { y: visibleSize.height }, ease.inOut), act.hide(), act.call(() => then?.())]);
    // The back key can close the window over an open panel, whose shade would stay behind while it slides.
    for (const panel of [this.m_pPayTypeNode, ifBuilt(this, 'm_pD2GLayer'), ifBuilt(this, 'successCard')])
      if (panel) panel.node.active = false;
    for (const store of [ifBuilt(this, 'exchangeDressNode'), ifBuilt(this, 'exchangePropNode')])
      if (store) store.charmBuyNode.active = false;
  }

  private tick() {
    if (this.tab) this.toggles[TABS.indexOf(this.tab)].setSilently(true);
  }

  private showPurse() {
    this.m_pTxtGoldCount.text = convert_gold_tostring2(g_the_global_data.get_self_gold());
    this.m_pTxtDiamondCount.text = g_the_global_data.get_self_diamond();
    this.m_pTxtCharmCount.text = convert_gold_tostring2(g_the_global_data.get_self_charm());
  }

  private onPaymentSupport(isAllowed: boolean) {
    if (!isAllowed) return;
    g_the_global_data.m_bIOSIsSupportMidasPayment = true;
    for (const page of ['goldContentNode', 'diamondContentNode'] as const) ifBuilt(this, page)?.letter();
  }
}

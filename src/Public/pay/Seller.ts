/** The base of the windows that sell for money: it starts a purchase, and reports in its host's overlay and box. */
import { RELOAD_IF_LONG } from '../../base/frame/background.ts';
import { PAY_CHANNEL } from '../../base/lobby_define.ts';
import type { Product } from '../../base/vocabulary/products.ts';
import { isAndroid } from '../../platform/index.ts';
import type { BusyHost } from '../dialogs/LoadingLayer.ts';
import { class_payment, class_payment_callback } from './class_payment.ts';
import type { PayTypeNode } from './PayTypeNode.ts';

export interface PayHost extends BusyHost {
  reloadFlag: number;
}

/** A player may take their time at a host's till. */
const PAYING_SECONDS = 1000;

export class Seller<Host extends PayHost = PayHost> extends class_payment_callback {
  m_pParentComponent!: Host;
  m_pPayTypeNode!: PayTypeNode;

  override onLoad() {
    class_payment.initalize();
    class_payment.set_callback(this);
  }

  override order_start() {
    this.m_pParentComponent.m_pLoadingLayer.ShowLoading(true, PAYING_SECONDS);
  }

  override order_fail(_productId: string, message: string) {
    // Nothing was bought, and a reload at the return from the blank window would take the message away.
    this.m_pParentComponent.reloadFlag = RELOAD_IF_LONG;
    this.finish(message);
  }

  override payment_success() {
    this.finish('购买成功');
  }

  override payment_fail(productId: string, message: string) {
    this.order_fail(productId, message || '购买失败');
  }

  override payment_left() {
    this.m_pParentComponent.m_pLoadingLayer.ShowLoading(false);
  }

  /** Makes the product the current one and this window the listener. False while another purchase is under way. */
  protected choose(product: Product) {
    if (!class_payment.canTouch && !isAndroid()) return false;
    class_payment.canTouch = false;
    class_payment.m_tProductData = product;
    class_payment.set_callback(this);
    return true;
  }

  protected order(payType: number, productId = '') {
    const { _int_gold } = class_payment.m_tProductData;
    class_payment.get_instance().create_order(_int_gold, PAY_CHANNEL.PC_WFTPAY, payType, productId);
  }

  private finish(message: string) {
    this.payment_left();
    this.m_pParentComponent.m_pTIpNodeComponent.notice(message);
  }
}

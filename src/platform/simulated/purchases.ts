/** The simulated Android host's payments. What is bought in the app market stays owned until it is consumed. */
import { bytesToBase64 } from '../bytes.ts';
import { type Device, randomHex } from './device.ts';
import type { Tell } from './tcp.ts';

interface Purchase {
  pid: string;
  token: string;
  orderid: string;
}

const MARKET_CHANNEL = 'HWPay';

export class Purchases {
  /** Who pays, as the script has told. */
  payer = { userId: '', appKey: '' };

  constructor(
    private readonly device: Device,
    private readonly tell: Tell,
  ) {}

  /**
   * Read from the device at each use, so a purchase that is not yet consumed is found again by
   * whoever reads the same device later.
   */
  private get owned() {
    return this.device.recall<Purchase[]>('purchases', []);
  }

  /** `order` is the server's signed text, or at the market the order's id. */
  pay(pid: string, order: string, channel: string) {
    const question = `用户 ${this.payer.userId} 购买商品 ${pid}？`;
    return channel === MARKET_CHANNEL ? this.payAtMarket(question, pid, order) : this.payAtOnce(question, order);
  }

  /**
   * Each owned purchase is reported in a call of its own. With none owned the script hears
   * nothing, while a failure is one report without a purchase.
   */
  query() {
    if (this.device.fails('queryPurchases')) return this.report('fail', 'deliver');
    for (const purchase of this.owned) this.report('success', 'deliver', purchase);
  }

  consume(orderid: string) {
    const purchase = this.owned.find((owned) => owned.orderid === orderid);
    if (!purchase || this.device.fails('consumeOwnedPurchase')) return this.report('fail', 'consume');
    // The order id finds the purchase, but the token removes it: of two purchases with the same
    // order id, one call consumes the first and leaves the other.
    const left = this.owned.filter(({ token }) => token !== purchase.token);
    this.device.keep('purchases', left);
    this.report('success', 'consume', purchase);
  }

  /**
   * Nothing is kept here, so `query` does not deliver such a payment again. The script gets an
   * outcome with an empty parameter.
   */
  private async payAtOnce(question: string, text: string) {
    const outcome = await this.device.pay('payMoney', question, 'host', { text });
    this.tell((script) => script.nativePayCallBack(outcome === 'ok' ? 'success' : outcome, ''));
  }

  private async payAtMarket(question: string, pid: string, orderid: string) {
    const purchase = { pid, token: randomHex(8), orderid };
    const outcome = await this.device.pay('payMoney', question, 'market', purchase);
    if (outcome !== 'ok') return this.report(outcome, 'buy');
    // The list is read after the answer has come, so purchases made or consumed while the question
    // was open are respected. It is kept before the report, so that a script which consumes at
    // once finds its purchase.
    this.device.keep('purchases', [...this.owned, purchase]);
    this.report('success', 'buy', purchase);
  }

  /**
   * The parameter is base64 of UTF-8 JSON, such as `{"type":"buy","pid":…}`. Without a purchase it
   * holds the type alone.
   */
  private report(result: string, type: string, purchase?: Purchase) {
    const param = bytesToBase64(new TextEncoder().encode(JSON.stringify({ type, ...purchase })));
    this.tell((script) => script.nativePayCallBack(result, param));
  }
}

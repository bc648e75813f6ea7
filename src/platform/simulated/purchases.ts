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

  private get owned() {
    return this.device.recall<Purchase[]>('purchases', []);
  }

  async pay(pid: string, orderid: string, channel: string) {
    const outcome = await this.device.consent('payMoney', '模拟支付', `用户 ${this.payer.userId} 购买商品 ${pid}`);
    if (outcome !== 'ok') return this.report(outcome, 'buy');
    const purchase = { pid, token: randomHex(8), orderid };
    if (channel === MARKET_CHANNEL) this.device.keep('purchases', [...this.owned, purchase]);
    this.report('success', 'buy', purchase);
  }

  query() {
    if (this.device.fails('queryPurchases')) return this.report('fail', 'deliver');
    for (const purchase of this.owned) this.report('success', 'deliver', purchase);
  }

  consume(orderid: string) {
    const purchase = this.owned.find((owned) => owned.orderid === orderid);
    if (!purchase || this.device.fails('consumeOwnedPurchase')) return this.report('fail', 'consume');
    const left = this.owned.filter(({ token }) => token !== purchase.token);
    this.device.keep('purchases', left);
    this.report('success', 'consume', purchase);
  }

  private report(result: string, type: string, purchase?: Purchase) {
    const param = bytesToBase64(new TextEncoder().encode(JSON.stringify({ type, ...purchase })));
    this.tell((script) => script.nativePayCallBack(result, param));
  }
}

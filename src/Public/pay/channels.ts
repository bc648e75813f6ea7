/** Hands an order to the channel that the server has named. The credentials in `ext` are passed on unread. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { PAY_CHANNEL } from '../../base/lobby_define.ts';
import { asObject, type JsonObject, textOf } from '../../base/text/json.ts';
import { withCode } from '../../base/text/texts.ts';
import { IosHelper } from '../../ios/IosHelper.ts';
import { type PlatformKind, platform } from '../../platform/index.ts';
import { runtimeMayPay } from './builds.ts';

/** An order on its way to its channel, and the ways in which that ends for the client. */
export interface HandOver {
  orderId: string;
  ext: JsonObject;
  /** The web page's blank window, if it could open one. */
  window: Window | null;
  payAtHost(order: string, channel: string): void;
  succeed(): void;
  fail(text: string): void;
  /** The player pays elsewhere, and no result comes back. `mayBuyAgain` arms the guard. */
  leave(mayBuyAgain: boolean): void;
}

type Channel = (order: HandOver) => void;

export const CANNOT_START = '解析创建订单时发生错误...';

const pageOf = (page: string, { orderId }: HandOver) =>
  `${g_the_global_data._str_h5pay_url}/PaySite/${page}?orderid=${encodeURIComponent(orderId)}`;

const needing =
  (key: string, channel: Channel): Channel =>
  (order) =>
    textOf(order.ext[key]) ? channel(order) : order.fail('orderinfo获取失败');

const atHost = (key: string, name: string) => needing(key, (order) => order.payAtHost(textOf(order.ext[key]), name));

const inBrowser =
  (page: string): Channel =>
  (order) => {
    IosHelper.openURL(pageOf(page, order));
    order.leave(false);
  };

const inWindow: Channel = (order) => {
  if (order.window?.closed) return order.fail(CANNOT_START);
  if (order.window) order.window.location.href = pageOf('alipay', order);
  else platform.navigate(pageOf('alipay', order));
  order.leave(false);
};

const inRuntime: Channel = ({ ext, succeed, fail }) =>
  platform.miniGame
    ?.requestItemPayment({
      signData: JSON.stringify(ext.signData),
      paySig: textOf(ext.paySig),
      signature: textOf(ext.signature),
    })
    .then(succeed, (failure) => fail(withCode('购买失败', asObject(failure)?.code)));

const inConversation: Channel = ({ orderId, leave }) => {
  const about = { MsgType: 'Pay', OrderId: orderId, OpenId: g_the_global_data.get_openid_value('openid') };
  const end = () => leave(true);
  platform.miniGame?.openCustomerServiceConversation({ sessionFrom: JSON.stringify(about) }).then(end, end);
};

/** What each build can serve, by the reply's channel type. */
export const CHANNELS: Record<PlatformKind, Partial<Record<number, Channel>>> = {
  web: { [PAY_CHANNEL.PC_ZIFBPAY]: inWindow },
  ios: {
    [PAY_CHANNEL.PC_ZIFBPAY]: inBrowser('alipay'),
    [PAY_CHANNEL.PC_WEXPAY]: needing('orderinfo', inBrowser('weixinPay')),
  },
  android: {
    [PAY_CHANNEL.PC_ZIFBPAY]: atHost('signstr', 'ALIPay'),
    [PAY_CHANNEL.PC_WEXPAY]: atHost('orderinfo', 'WXPay'),
    [PAY_CHANNEL.PC_HWPAY]: (order) => order.payAtHost(order.orderId, 'HWPay'),
  },
  minigame: { [PAY_CHANNEL.PC_WEXZGPAY]: (order) => (runtimeMayPay() ? inRuntime : inConversation)(order) },
};

/** The one flow of every purchase for money: order, hand-over, result. The server credits, and the gate tells of it. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_DELIVER, struct_product_data, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { asObject, type JsonObject, parseObject, textOf, wholeOf } from '../../base/text/json.ts';
import type { Product } from '../../base/vocabulary/products.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { living, TIMED_OUT } from '../../base/wire/listeners.ts';
import { Component, offApp, onApp } from '../../engine/index.ts';
import { isAndroid, isH5, platform } from '../../platform/index.ts';
import { isMarketBuild } from '../edition.ts';
import { thisBuild } from './builds.ts';
import { CANNOT_START, CHANNELS } from './channels.ts';

const PATIENCE_SECONDS = 10;

const ORDER_WORDS: ReplyWords = {
  relay: '创建订单失败...({flag})',
  parse: '解析创建订单失败...',
  shape: CANNOT_START,
};
const UNDELIVERED = '发货失败，下次进入游戏时将自动补发';
const DELIVERY_WORDS: ReplyWords = {
  relay: UNDELIVERED,
  parse: UNDELIVERED,
  refused: '发货失败：{msg}({code})',
  shape: UNDELIVERED,
};

/** The steps of a purchase, in their order. */
export class class_payment_callback extends Component {
  order_start?(productId: string, message: string): void;
  order_success?(productId: string, orderId: string): void;
  order_fail?(productId: string, message: string): void;
  payment_start?(productId: string, message: string): void;
  payment_success?(productId: string, message: string): void;
  payment_fail?(productId: string, message: string): void;
  /** The player pays outside the game, and no result will come. */
  payment_left?(productId: string, message: string): void;
}

type Step = Exclude<keyof class_payment_callback, keyof Component>;

function tell(step: Step, message = '') {
  if (step === 'order_fail' || step === 'payment_fail') class_payment.canTouch = true;
  living(class_payment.m_pPayCallback)?.[step]?.(class_payment.m_tProductData._str_product_id, message);
}

/** The relay has no time-out of its own. Gives the handler for its answer, which drops one that comes too late. */
function inTime(onReply: (reply: struct_receive_web_msg) => void, onTimeout: () => void) {
  const clock = new Component();
  let isOver = false;
  function end(outcome: () => void) {
    if (isOver) return;
    isOver = true;
    clock.unscheduleAll();
    offApp('hide', countUnseen);
    outcome();
  }
  // The blank window takes the web page off the screen, where the engine's time stands still.
  const countUnseen = () => setTimeout(() => end(onTimeout), PATIENCE_SECONDS * 1000);
  if (isH5()) onApp('hide', countUnseen);
  clock.scheduleOnce(() => end(onTimeout), PATIENCE_SECONDS);
  return (_: unknown, reply: struct_receive_web_msg) => end(() => onReply(reply));
}

/** `isAwaited`: by a player who has just bought. What the lobby looks for by itself it seeks again at its next start. */
const hostAnswer = (isAwaited = true) => ({
  ptr: class_payment,
  fun: (result: string, text: string) => class_payment.JavaPayCallBack(result, text, isAwaited),
});

export class class_payment {
  static m_pPayCallback: class_payment_callback | null = null;
  /** Set it before `create_order`. */
  static m_tProductData: Product = new struct_product_data();
  /** The guard: whether a new purchase may start. */
  static canTouch = true;
  /** A host's till leaves the methods in reach until the order is there. */
  private static isOrdering = false;

  /** A page may open a window only inside a tap, long before the address is known. */
  private readonly winRef = isH5() ? platform.openWindow() : null;

  /** At the market this also asks for the purchases that were paid and never delivered. */
  static initalize() {
    class_payment.m_pPayCallback = null;
    if (!isAndroid()) return;
    AndroidHelper.setUserInfo(`${g_the_global_data._the_user_data._int_user_id}`, g_the_global_data._str_app_key);
    if (isMarketBuild()) AndroidHelper.checkProduct(hostAnswer());
  }

  static set_callback(listener: class_payment_callback) {
    class_payment.m_pPayCallback = listener;
  }

  /** A new flow. Call it inside the tap that starts the purchase. */
  static get_instance() {
    return new class_payment();
  }

  create_order(number: number, channel: number, payType: number, productId = '') {
    if (class_payment.isOrdering) return this.winRef?.close();
    class_payment.isOrdering = true;
    tell('order_start');
    const { _int_price: parprice, _str_type: proptype } = class_payment.m_tProductData;
    const { template, params } = thisBuild();
    const own = params({ number, payType, productId });
    const onReply = inTime(
      (reply) => this.on_http_order(reply),
      () => this.fail('order_fail', TIMED_OUT),
    );
    const send = (login = {}) => {
      const all = { chnltype: channel, parprice, proptype, 'ext[paytype]': payType, ...own, ...login };
      g_the_web_socket.sendWeb(g_the_global_data.make_url3(template, all), this, onReply);
    };
    if (!platform.miniGame) return send();
    // Without a code nothing is sent, and the time-out tells of it.
    platform.miniGame.login().then(
      (code) => code && send({ 'ext[code]': UrlEncodeString(code) }),
      () => {},
    );
  }

  private on_http_order(message: struct_receive_web_msg) {
    class_payment.isOrdering = false;
    const reply = readWebReply(message, ORDER_WORDS);
    if (reply.fault) return this.fail('order_fail', reply.text);
    const [orderId, ext] = [textOf(reply.data.orderid), asObject(reply.data.ext)];
    if (!orderId || !ext) return this.fail('order_fail', CANNOT_START);
    tell('order_success', orderId);
    tell('payment_start');
    this.buy_product(class_payment.m_tProductData._str_product_id, orderId, ext);
  }

  private buy_product(productId: string, orderId: string, ext: JsonObject) {
    const channel = CHANNELS[platform.kind][wholeOf(ext.channeltype)];
    if (!channel) return this.fail('order_fail', CANNOT_START);
    channel({
      orderId,
      ext,
      window: this.winRef,
      payAtHost: (order, name) => AndroidHelper.payMoney(productId, order, '', name, hostAnswer()),
      succeed() {
        class_payment.canTouch = true;
        tell('payment_success');
      },
      fail: (text) => this.fail('payment_fail', text),
      leave(mayBuyAgain) {
        class_payment.canTouch ||= mayBuyAgain;
        tell('payment_left');
      },
    });
  }

  private fail(step: 'order_fail' | 'payment_fail', text: string) {
    class_payment.isOrdering = false;
    tell(step, text);
    this.winRef?.close();
  }

  /** The Android host's answer. Only the market's has a text: a purchase is bought, delivered, and then consumed. */
  static JavaPayCallBack(result: string, text: string, isAwaited = true) {
    if (!text) return tell(result === 'success' ? 'payment_success' : 'payment_fail');
    const answer = parseObject(text);
    if (!answer) return;
    // The host answers its latest caller, whoever that is.
    const isOwn = answer.type === 'buy' || (isAwaited && answer.type !== 'deliver');
    if (result !== 'success') return isOwn ? tell('payment_fail') : undefined;
    const [pid, token, orderId] = [answer.pid, answer.token, answer.orderid].map((value) => textOf(value));
    if (answer.type === 'buy') g_the_global_data.set_orderid2(pid, token, orderId);
    if (answer.type === 'buy' || answer.type === 'deliver')
      return class_payment.deliver_product(orderId || g_the_global_data.get_orderid2(pid, token), pid, token, isOwn);
    g_the_global_data.del_orderid2(pid, token);
    tell('payment_success');
  }

  static deliver_product(orderId: string, productId: string, token: string, isAwaited = true) {
    if (!isMarketBuild()) return;
    const address = g_the_global_data.make_url3(HTTP_DELIVER, {
      orderid: UrlEncodeString(orderId),
      productId: UrlEncodeString(productId),
      purchaseToken: UrlEncodeString(token),
    });
    const fail = (text: string) => isAwaited && tell('payment_fail', text);
    const onReply = (message: struct_receive_web_msg) => {
      const reply = readWebReply(message, DELIVERY_WORDS);
      const delivered = reply.fault ? '' : textOf(reply.data.orderid);
      if (delivered) AndroidHelper.consumeProduct(delivered, hostAnswer(isAwaited));
      else fail(reply.fault ? reply.text : UNDELIVERED);
    };
    g_the_web_socket.sendWeb(
      address,
      class_payment,
      inTime(onReply, () => fail(UNDELIVERED)),
    );
  }
}

/** Orders for gold and diamonds, and the tills at which they are paid. No real money is ever taken. */
import { type JsonObject, parseObject, textOf } from '../../src/base/text/json.ts';
import { PAY_CHANNEL, PAY_TYPE } from '../../src/base/vocabulary/codes.ts';
import { CATALOGUES, type Catalogue, IOS_STORE_CHANNEL, type Product } from '../../src/base/vocabulary/products.ts';
import { closeOrder, credit, findOrder, type Order, openOrder, signedBy, type Till } from '../pay/orders.ts';
import { payPage } from '../pay/page.ts';
import type { Account } from '../people/accounts.ts';
import { forPlayer, granted, refused, type Service } from '../service.ts';

const { PC_ZIFBPAY, PC_WEXPAY, PC_WEXZGPAY, PC_HWPAY } = PAY_CHANNEL;
const { PT_WEIXIN, PT_ZHIFUBAO, PT_HUAWEI } = PAY_TYPE;

/** Where an order is paid, and the `ext` that leads the client there. */
type Way = [till: Till, ext: (order: Order) => object];

/**
 * The host till takes the text before the first dot as the order's id and then compares the whole
 * text with what this gives. Id and signature must therefore stay in this order, and an id must
 * hold no dot.
 */
const hostText = (order: Order) => `${order.id}.${signedBy(order, 'host')}`;
const withOrderInfo = (order: Order) => ({ channeltype: PC_WEXPAY, orderinfo: hostText(order) });

/**
 * Signs the JSON text of the order twice, once behind "pay&" and once bare. The runtime till
 * checks both signatures against the text it receives, so the client has to post the very same
 * serialisation, key order included.
 */
function runtimeData(order: Order) {
  const signData = { outTradeNo: order.id, productId: order.product._str_product_id, price: order.product._int_price };
  const text = JSON.stringify(signData);
  return {
    channeltype: PC_WEXZGPAY,
    signData,
    paySig: signedBy(order, `pay&${text}`),
    signature: signedBy(order, text),
  };
}

// By pay type
const PAGE_WAYS: Partial<Record<number, Way>> = {
  [PT_WEIXIN]: ['page', withOrderInfo],
  [PT_ZHIFUBAO]: ['page', () => ({ channeltype: PC_ZIFBPAY })],
};
/**
 * A pay type without an entry, here or in the table for pages, yields undefined, which `order`
 * turns into refusal 3.
 */
const ANDROID_WAYS: Partial<Record<number, Way>> = {
  [PT_WEIXIN]: ['host', withOrderInfo],
  [PT_ZHIFUBAO]: ['host', (order) => ({ channeltype: PC_ZIFBPAY, signstr: hostText(order) })],
  [PT_HUAWEI]: ['market', () => ({ channeltype: PC_HWPAY })],
};

/** The mini-game's "ext[channel]" on iOS without the runtime's own payment. */
const BY_PAGE = '2';

const allOf = ({ gold, diamond, quick }: Catalogue) => [...gold, ...diamond, ...quick];

/**
 * An order is opened for one till, and each later step looks it up under that till's name. The
 * page, host and runtime tills close it in a single request; a market order also takes a token
 * there, which '/pay/deliver' must show before anything is credited.
 */
export const service: Service = ({ accounts }) => {
  /** `named` are the products that fit the request's "propid". */
  function order(account: Account, params: URLSearchParams, named: readonly Product[], way: Way | undefined) {
    // The type is sifted before the price to tell two refusals apart: nothing of this type gives
    // 1, a known product at another price gives 2. For a product priced 6, "7" ends in refusal 2,
    // and so does "06", because prices are compared as text.
    const ofType = named.filter(({ _str_type }) => _str_type === params.get('proptype'));
    const product = ofType.find(({ _int_price }) => `${_int_price}` === params.get('parprice'));
    if (!product) return ofType.length ? refused(2, '商品价格有误') : refused(1, '商品不存在');
    // Checked before the order is opened, so that an unsupported way of paying leaves no order
    // behind.
    if (!way) return refused(3, '不支持这种支付方式');
    const [till, ext] = way;
    // The order must exist before `ext` runs, which may sign its id, product and price.
    const made = openOrder(accounts, account, product, till);
    return granted({ orderid: made.id, ext: ext(made) });
  }

  // The id is read from the query even for a POST, so the form's body needs to carry nothing but
  // "do".
  const orderOfPage = ({ url }: Request) => findOrder(accounts, 'page', new URL(url).searchParams.get('orderid') ?? '');

  function showPage(request: Request) {
    const order = orderOfPage(request);
    // An unknown order still gets a page: `payPage` receives undefined for it, and the nickname
    // falls back to an empty text if no account is found.
    return payPage(order, accounts.byId(order?.userId ?? 0)?.nickname ?? '');
  }

  /** Answers by sending the browser back to the page, so that a reload posts nothing. */
  async function submitPage(request: Request) {
    // Any "do" other than "pay" and "cancel" closes nothing, yet the browser is redirected all the
    // same.
    const deed = new URLSearchParams(await request.text()).get('do');
    const order = orderOfPage(request);
    if (order && (deed === 'pay' || deed === 'cancel'))
      closeOrder(accounts, order, deed === 'pay' ? 'paid' : 'cancelled');
    // Status 303 makes the browser fetch the page with GET. A location that is only a query keeps
    // the path, so alipay and weixinPay each return to themselves; the bare "?" serves a request
    // that had no query.
    return new Response(null, { status: 303, headers: { location: new URL(request.url).search || '?' } });
  }

  /** A till of the simulated hosts. `proven` gives the order for which the shown proof is good. */
  const till = (proven: (proof: JsonObject) => Order | undefined) => async (request: Request) => {
    // The empty object stands in for a body that does not parse, because each `proven`
    // destructures its argument at once. Its fields are then undefined and have to fail the proof.
    const order = proven(parseObject(await request.text()) ?? {});
    if (order) closeOrder(accounts, order, 'paid');
    return new Response(null, { status: order ? 200 : 403 });
  };

  return {
    relay: {
      '/pay/createorder': forPlayer(({ account, params }) => {
        // Only the presence of "isbox" counts, not its value. Without it the Android catalogue and
        // the Android ways apply, whatever "channel" says.
        const byPage = params.has('isbox');
        const pageBuild = params.get('channel') === `${IOS_STORE_CHANNEL}` ? 'iosStore' : 'app';
        const products = allOf(CATALOGUES[byPage ? pageBuild : 'android']);
        // Here "propid" is an amount of gold, not a product's id as in '/pay/miniCreateOrder'.
        // Several products may share it, and type and price then decide in `order`.
        const named = products.filter(({ _int_gold }) => `${_int_gold}` === params.get('propid'));
        return order(account, params, named, (byPage ? PAGE_WAYS : ANDROID_WAYS)[Number(params.get('ext[paytype]'))]);
      }),

      '/pay/miniCreateOrder': forPlayer(({ account, params }) => {
        // This one flag picks both catalogue and till, and the two must agree. The `ext` is the
        // same for both tills.
        const byPage = params.get('ext[channel]') === BY_PAGE;
        const { gold, diamond, quick } = CATALOGUES[byPage ? 'miniGameByPage' : 'miniGame'];
        const id = params.get('propid');
        // The quick top-up names no product: its price does.
        const named = id ? [...gold, ...diamond].filter(({ _str_product_id }) => _str_product_id === id) : quick;
        return order(account, params, named, [byPage ? 'page' : 'runtime', runtimeData]);
      }),

      '/pay/deliver': forPlayer(({ account, params }) => {
        // Finding no order leaves `userId` undefined, so an unknown order and somebody else's get
        // the same refusal.
        const order = findOrder(accounts, 'market', params.get('orderid') ?? '');
        if (order?.userId !== account.id || order.product._str_product_id !== params.get('productId'))
          return refused(1, '订单不存在');
        // The market till stored this token when the order was paid there; delivery needs the same
        // text back.
        if (order.token !== params.get('purchaseToken')) return refused(2, '订单尚未支付');
        credit(accounts, order);
        return granted({ orderid: order.id });
      }),
    },

    direct: {
      'GET /PaySite/alipay': showPage,
      'GET /PaySite/weixinPay': showPage,
      'POST /PaySite/alipay': submitPage,
      'POST /PaySite/weixinPay': submitPage,

      'POST /PaySite/host': till(({ text }) => {
        const order = findOrder(accounts, 'host', textOf(text).split('.')[0]);
        // The id alone proves nothing: the whole text, signature included, must equal what was
        // handed out for this order.
        return order && text === hostText(order) ? order : undefined;
      }),
      'POST /PaySite/market': till(({ orderid, token }) => {
        const order = findOrder(accounts, 'market', textOf(orderid));
        // Only an open order takes a token, so a later payment cannot replace the one that
        // delivery is going to compare. An empty token is no proof either.
        if (order?.state !== 'open' || !textOf(token)) return undefined;
        order.token = textOf(token);
        return order;
      }),
      'POST /PaySite/runtime': till(({ signData, paySig, signature }) => {
        // Both signatures are checked over the text as it came. Parsing serves only to find the
        // order's id, since serialising anew could change the text and spoil a good signature.
        const text = textOf(signData);
        const order = findOrder(accounts, 'runtime', textOf(parseObject(text)?.outTradeNo));
        const isSigned = order && paySig === signedBy(order, `pay&${text}`) && signature === signedBy(order, text);
        return isSigned ? order : undefined;
      }),
    },
  };
};

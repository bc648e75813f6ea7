/** Purchases for money on every host, by real touches against the local server. */
import { expect, onTestFinished, test, vi } from 'vitest';
import { go, logOnToLobby, offlineLobby, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { isShown, pass, settle, shown, tap, texts, until } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { SHOW_FASTPAY, struct_receive_web_msg } from '../../base/lobby_define.ts';
import { setBackground } from '../../engine/index.ts';
import { ELMSBY } from '../../Public/edition.ts';
import { class_payment } from '../../Public/pay/class_payment.ts';
import { type PlatformKind, platform } from '../../platform/index.ts';
import { settings } from '../../settings.ts';
import { g_pRoomScene } from '../LobbyScene.ts';

type Visit = Awaited<ReturnType<typeof logOnToLobby>>;

/** On Android this edition is the market's build. Call it before the application starts. */
function asElmsby() {
  // The settings are one object shared by the whole module graph, so the old edition is kept and
  // put back when the test ends, even if it fails.
  const { edition } = settings;
  onTestFinished(() => void Object.assign(settings, { edition }));
  settings.edition = ELMSBY;
}

const onIosRuntime = () => Object.assign(platform.miniGame ?? {}, { system: 'ios' });

/** The browser windows that the web page opens. */
function watchWindows() {
  // Each call of the replaced `openWindow` records a blank window. `push` returns the new length,
  // so one less is the index of the window just added.
  const opened: { location: { href: string }; close: () => void }[] = [];
  const openWindow = () => opened[opened.push({ location: { href: '' }, close: vi.fn() }) - 1];
  Object.assign(platform, { openWindow });
  return opened;
}

async function payOnPage(address: string) {
  const page = await fetch(address, { method: 'POST', body: 'do=pay' });
  expect(await page.text()).toContain('订单已支付');
}

/**
 * `pop` takes the address away, so the next purchase waits for its own page instead of paying the
 * previous one again.
 */
const onDevicePage = async ({ device }: Visit) => payOnPage(await until(() => device.opened.pop()));
const succeeds = ({ isTold }: Visit) => isTold('购买成功');
/**
 * Wraps a way of paying for hosts that may first ask for the method. The choice is still open
 * after the payment, so it is closed here; otherwise it would cover the next tile.
 */
const choosing = (method: string, then: (visit: Visit) => Promise<unknown>) => async (visit: Visit) => {
  // The quick top-up asks only on Android, and the market's shop does not ask.
  if (!isShown('PayTypeNode')) return then(visit);
  pass(0.3);
  tap(method);
  await then(visit);
  go('PayTypeNode/ImageBack/Close');
};

/** What the five diamond tiles, the four gold tiles and the three quick offers give; gold in thousands. */
const APP = [110, 12, 38, 764, 1354, 330, 680, 60, 1130, 10, 60, 330];
const IOS_STORE = [154, 14, 44, 504, 910, 220, 770, 70, 2520, 10, 60, 220];
const MINI = [132, 12, 38, 432, 936, 190, 660, 60, 2160, 6, 36, 190];

interface Build {
  name: string;
  kind: PlatformKind;
  gives: number[];
  build?(): void;
  prepare?(visit: Visit): unknown;
  /** From the tap on a price to the end of paying. */
  pay(visit: Visit, windows: ReturnType<typeof watchWindows>): Promise<unknown>;
}

/**
 * Each build is run through the same purchases. `build` acts before the application starts and
 * `prepare` after the log-on, because the latter needs the running visit or its data.
 */
const BUILDS: Build[] = [
  {
    name: 'the web page',
    kind: 'web',
    gives: APP,
    pay: async (_, windows) => payOnPage(await until(() => windows.at(-1)?.location.href)),
  },
  {
    name: 'Android, first method',
    kind: 'android',
    gives: APP,
    prepare: () => (data.m_nOpenWXPay = 1),
    pay: choosing('ButtonWX', succeeds),
  },
  { name: 'Android, second method', kind: 'android', gives: APP, pay: choosing('ButtonAli', succeeds) },
  {
    name: 'the market',
    kind: 'android',
    gives: APP,
    build: asElmsby,
    pay: choosing('ButtonAli', succeeds),
  },
  { name: 'iOS', kind: 'ios', gives: APP, pay: choosing('ButtonWX', onDevicePage) },
  {
    name: 'iOS, channel 2',
    kind: 'ios',
    gives: IOS_STORE,
    prepare: () => data.set_channel_id(2),
    pay: choosing('ButtonAli', onDevicePage),
  },
  { name: 'the mini-game', kind: 'minigame', gives: MINI, pay: succeeds },
  { name: 'the mini-game on iOS', kind: 'minigame', gives: MINI, prepare: onIosRuntime, pay: succeeds },
  {
    name: 'the mini-game on iOS without support',
    kind: 'minigame',
    gives: [...APP.slice(0, 9), ...MINI.slice(9)],
    // Without support the tiles are paid on a page and give the app's amounts, hence the first
    // nine figures of `APP`. The three quick offers keep the mini-game's amounts.
    prepare({ device }) {
      onIosRuntime();
      device.plan('checkPaymentSupport', 'fail');
    },
    pay: onDevicePage,
  },
];

/** Of a tile's words: amount, price and bonus. */
function promiseOf(tile: string) {
  // Reads the first number of each matching text and multiplies it by 10,000 where 万 follows:
  // "6万金币" is 60,000. A matching text without digits counts as 0, since `Number(null)` is 0.
  const figures = (pattern: RegExp) =>
    texts(tile)
      .filter((text) => pattern.test(text))
      .map((text) => Number(/[\d.]+/.exec(text)) * (text.includes('万') ? 10_000 : 1));
  // Amount and bonus are added up: 30万 with a bonus of 3万 promises 330,000. With no initial value,
  // `reduce` throws for a tile that names no amount, so such a tile cannot pass as zero.
  return { amount: figures(/金币|钻石|送/).reduce((a, b) => a + b), price: figures(/￥/)[0] };
}

test.each(BUILDS)(
  'on $name every tile and offer credits what it shows',
  async ({ kind, gives, build, prepare, pay }) => {
    build?.();
    const visit = await logOnToLobby({}, kind);
    const [{ account }, windows, given] = [visit, watchWindows(), [] as number[]];
    prepare?.(visit);
    async function buy(tile: string, money: 'gold' | 'diamonds') {
      // `account` is the server's live record, so it is copied before the purchase, and the tile
      // is read before the tap.
      const [before, { amount, price }] = [{ ...account }, promiseOf(tile)];
      expect(boxText()).toBeUndefined();
      tap(`${tile}/ButtonBuy`);
      await pay(visit, windows);
      // The client learns of the credit after the server has booked it. Waiting for both totals to
      // agree also proves that the client shows the new balance.
      await until(() => data.get_self_gold() === account.gold && data.get_self_diamond() === account.diamonds);
      expect({
        given: account[money] - before[money],
        paid: account.pay - before.pay,
        isBusy: isShown('LoadingLayer'),
      }).toEqual({ given: amount, paid: price, isBusy: false });
      // In thousands for gold, to match the tables above.
      given.push(money === 'gold' ? amount / 1000 : amount);
    }

    tap('ButtonAddGold');
    // The window starts above the screen and has arrived when its y is 0.
    await until(() => shown('商城').y === 0, { speed: 8 });
    // This order is that of the tables: five diamond tiles, whose indexes start at 10, then four
    // gold tiles. `given` is compared by position, so the two must change together.
    for (const index of [10, 12, 11, 13, 14, 0, 1, 2, 4]) {
      g_pRoomScene.m_pShopLayer.show();
      tap(index < 10 ? 'Tab_gold' : 'Tab_diamond');
      await buy(`Tile${index}`, index < 10 ? 'gold' : 'diamonds');
    }
    // The three shortfalls reach the three quick offers. On the app 10,000 is met by 10,000 and
    // 60,000 by 60,000, while 60,001 is just too much for the second and brings the offer of
    // 330,000.
    const base = kind === 'minigame' ? 6000 : 10_000;
    for (const shortfall of [base, 6 * base, 6 * base + 1]) {
      g_pRoomScene.m_pFastPayLayer.ShowLayer(true, SHOW_FASTPAY, shortfall);
      pass(0.3);
      await buy('Offer', 'gold');
    }
    // The check in `buy` only compares a tile with its own words; this one pins the amounts
    // themselves.
    expect(given).toEqual(gives);
  },
  40_000,
);

// The first two calls of the payment method are planned to be cancelled and to fail. The third has
// no plan and succeeds, which is why the loop adds 购买成功 to the two failure texts.
test.each<[PlatformKind, string, string[], (() => unknown)?]>([
  ['android', 'payMoney', ['购买失败', '购买失败']],
  ['android', 'payMoney', ['购买失败', '购买失败'], asElmsby],
  ['minigame', 'requestItemPayment', ['购买失败(-2)', '购买失败(-1)']],
])('on %s a cancelled and a failed %s credit nothing, and the next one sells', async (kind, method, words, build) => {
  build?.();
  const { account, device, isTold } = await logOnToLobby({ gold: 0 }, kind);
  device.plan(method, 'cancel', 'fail');
  go('ButtonAddGold');
  for (const text of [...words, '购买成功']) {
    // Checked at the start of every round, so also after both failures and just before the
    // purchase that succeeds.
    expect(account.gold).toBe(0);
    // Where a method is chosen, the choice stays open after a failure and the tile is not tapped
    // again. Elsewhere each round starts at the tile.
    if (!isShown('PayTypeNode')) tap('Tile2/ButtonBuy');
    if (isShown('PayTypeNode')) tap('ButtonAli');
    await isTold(text);
    expect(isShown('LoadingLayer')).toBe(false);
  }
  expect(account.gold).toBe(60_000);
});

test.each(['android', 'ios'] as const)(
  'on %s the tap after a purchase called off at the choice of method buys',
  async (kind) => {
    const visit = await logOnToLobby({ gold: 0 }, kind);
    // The first tile is given up at the choice of method. The gold at the end tells which product
    // was sold: 60,000 belongs to Tile2, whereas Tile0 would have given 330,000.
    go('ButtonAddGold', 'Tile0/ButtonBuy', 'PayTypeNode/ImageBack/Close', 'Tile2/ButtonBuy', 'ButtonAli');
    await (kind === 'ios' ? onDevicePage : succeeds)(visit);
    expect(visit.account.gold).toBe(60_000);
  },
);

test('a market purchase that could not be delivered arrives at the next start, once', async () => {
  asElmsby();
  const { account, device, isTold, launch } = await logOnToLobby({ gold: 0 }, 'android');
  go('ButtonAddGold');
  tap('Tile2/ButtonBuy');
  // Swallows the request that reports the purchase, so the store has sold but the server knows
  // nothing. The wait makes sure that the request was really attempted before the relay is
  // restored.
  const cut = vi.spyOn(g_the_web_socket, 'sendWeb').mockImplementation(() => {});
  await until(() => cut.mock.calls.length);
  cut.mockRestore();
  // Just beyond the ten seconds after which an unanswered delivery is given up.
  pass(10.1);
  await isTold(/发货失败/);
  expect({ gold: account.gold, isBusy: isShown('LoadingLayer') }).toEqual({ gold: 0, isBusy: false });

  // The first start credits it but cannot consume it, so the second delivers it again. Only success is told.
  device.plan('consumeOwnedPurchase', 'fail');
  // Nothing on the screen shows that consuming failed, so the spy tells when it was attempted.
  // Settling afterwards gives an unwanted message time to appear.
  const failed = vi.spyOn(device, 'fails');
  await launch();
  await reaches('LobbyScene');
  await until(() => failed.mock.calls.flat().includes('consumeOwnedPurchase'));
  await settle();
  expect({ gold: account.gold, told: device.screen.dialog?.text }).toEqual({ gold: 60_000, told: undefined });
  // The purchase is still unconsumed and is delivered again. The gold stays at 60,000 instead of
  // becoming 120,000, so the same purchase is credited once; this time it is consumed, and no
  // purchase remains on the device.
  await launch();
  await reaches('LobbyScene');
  await isTold('购买成功');
  expect({ gold: account.gold, isShopOpen: isShown('商城') }).toEqual({ gold: 60_000, isShopOpen: false });
  expect(device.recall('purchases', ['unread'])).toEqual([]);
});

/** Takes the relay's place, and gives the function that answers the latest request. */
function answerByHand() {
  const sent = vi.spyOn(g_the_web_socket, 'sendWeb').mockImplementation(() => {});
  onTestFinished(() => sent.mockRestore());
  // Calls the handler that came with the last request. An object is sent as JSON, a string as it
  // stands, which allows answers that are not JSON. A `flag` other than 0 stands for a failed
  // request.
  return (reply: object | string, flag = 0) => {
    const result = typeof reply === 'string' ? reply : JSON.stringify(reply);
    sent.mock.lastCall?.[2]?.call({}, null, Object.assign(new struct_receive_web_msg(), { flag, result }));
  };
}

/**
 * The ampersand in the order's id shows whether the address is encoded. Without `ext`,
 * `JSON.stringify` drops the key altogether.
 */
const ordered = (ext?: object) => ({ rescode: '0', resdata: { orderid: 'a&b', ext } });

test('an order that fails on the web page frees the player and closes its window; one that succeeds leads there', async () => {
  const lobby = await offlineLobby();
  const [windows, answer] = [watchWindows(), answerByHand()];
  go('ButtonAddGold');
  // A valid answer that arrives after the timeout. The expected empty address shows that it no
  // longer leads the window anywhere.
  const late = () => {
    pass(10.1);
    answer(ordered({ channeltype: 2 }));
  };
  // In turn: a failed request, an answer that is not JSON, a refusal with its reason, an order
  // without payment details, one with a channel the page does not take, and a late answer.
  const failures: [() => unknown, string][] = [
    [() => answer('', 3), '创建订单失败...(3)'],
    [() => answer('<html>'), '解析创建订单失败...'],
    [() => answer({ rescode: 1, resmsg: '不行' }), '不行(1)'],
    [() => answer(ordered()), '解析创建订单时发生错误...'],
    [() => answer(ordered({ channeltype: 12 })), '解析创建订单时发生错误...'],
    [late, '网络超时，请重试'],
  ];
  for (const [fail, words] of failures) {
    tap('Tile0/ButtonBuy');
    fail();
    // Removing the window leaves the list empty for the success below, where `windows[0]` has to
    // be that purchase's window.
    const blank = windows.pop();
    expect({
      box: boxText(),
      isBusy: isShown('LoadingLayer'),
      reloadFlag: lobby.reloadFlag,
      address: blank?.location.href,
    }).toEqual({ box: words, isBusy: false, reloadFlag: 0, address: '' });
    expect(blank?.close).toHaveBeenCalled();
    go('btn_sure');
  }

  tap('Tile0/ButtonBuy');
  // The channel comes as text here and as a number further down; both are accepted.
  answer(ordered({ channeltype: '2' }));
  // A second tap while the first order is being paid must open nothing, so the list below still
  // holds a single window.
  go('Tile1/ButtonBuy');
  expect(windows.map(({ location }) => location.href)).toEqual([`${data._str_h5pay_url}/PaySite/alipay?orderid=a%26b`]);
  expect({ isBusy: isShown('LoadingLayer'), reloadFlag: lobby.reloadFlag, mayBuy: class_payment.canTouch }).toEqual({
    isBusy: false,
    reloadFlag: 2,
    mayBuy: false,
  });

  // Closing and reopening the shop allows buying again. A window that the player has already
  // closed then counts as a failed order.
  go('Window/Close', 'ButtonAddGold');
  Object.assign(platform, { openWindow: () => ({ closed: true, close() {} }) });
  tap('Tile0/ButtonBuy');
  answer(ordered({ channeltype: 2 }));
  expect(boxText()).toBe('解析创建订单时发生错误...');

  go('btn_sure');
  // A browser that blocks the window returns null. The page itself then goes to the address that
  // the window would have had.
  Object.assign(platform, { openWindow: () => null, navigate: vi.fn() });
  tap('Tile0/ButtonBuy');
  answer(ordered({ channeltype: 2 }));
  expect(platform.navigate).toHaveBeenCalledWith(windows[0].location.href);
});

test('an unanswered order closes its blank window also while that hides the page', async () => {
  await offlineLobby();
  const [windows, restart] = [watchWindows(), vi.spyOn(platform, 'restart')];
  answerByHand();
  go('ButtonAddGold', 'Tile0/ButtonBuy');
  // The fake clock must be in place before the page goes to the background: advancing it fires
  // only timers that were set on it. Frames are not passed here, so the timeout has to come from
  // `setTimeout`.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  setBackground(true);
  vi.advanceTimersByTime(10_000);
  vi.useRealTimers();
  setBackground(false);
  expect(windows[0].close).toHaveBeenCalled();
  expect({ box: boxText(), restarts: restart.mock.calls }).toEqual({ box: '网络超时，请重试', restarts: [] });
});

test('Android withholds one method for the dearest products, and tells of an order without its text', async () => {
  await offlineLobby(undefined, 'android');
  // The answer names a channel but lacks the text that Android's payment needs, so the player gets
  // a notice and the busy layer goes away.
  const [answer, failed] = [answerByHand(), vi.spyOn(g_pRoomScene.m_pTIpNodeComponent, 'notice')];
  go('ButtonAddGold', 'Tab_diamond', 'Tile14/ButtonBuy');
  expect(isShown('ButtonWX')).toBe(false);
  tap('ButtonAli');
  answer(ordered({ channeltype: 2 }));
  expect({ failed: failed.mock.calls, isBusy: isShown('LoadingLayer') }).toEqual({
    failed: [['orderinfo获取失败']],
    isBusy: false,
  });
  // A cheaper product afterwards shows the method again, so its visibility has to be set for each
  // product and not just switched off.
  go('PayTypeNode/ImageBack/Close', 'Tile12/ButtonBuy');
  expect(isShown('ButtonWX')).toBe(true);
});

test('a mini-game whose login fails is told after ten seconds, and a visitor reaches no order', async () => {
  const { device } = await logOnToLobby({}, 'minigame');
  // The order never gets as far as a request, yet the busy layer must still end after ten seconds.
  device.plan('login', 'fail');
  go('ButtonAddGold', 'Tile0/ButtonBuy');
  pass(10);
  expect({ box: boxText(), isBusy: isShown('LoadingLayer') }).toEqual({ box: '网络超时，请重试', isBusy: false });
  go('btn_sure');
  // Turns the player into a visitor. The same tap now offers to link an account and starts no
  // waiting.
  data._the_user_data._int_user_type = 1;
  go('Tile0/ButtonBuy');
  expect({ offersSync: isShown('syncWXTip'), isBusy: isShown('LoadingLayer') }).toEqual({
    offersSync: true,
    isBusy: false,
  });
  go('qiangweisai_goumaidi/closeBtn');
  expect(isShown('syncWXTip')).toBe(false);
});

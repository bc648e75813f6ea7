/** What the local server checks before it credits an order or grants a reward. */
import { expect, test } from 'vitest';
import { newAccount } from '../localserver/people/accounts.ts';
import { giveMembership, runningMembership } from '../localserver/people/grants.ts';
import { g_the_web_socket } from '../src/base/gate/class_web_socket.ts';
import { g_the_global_data } from '../src/base/global/class_global_data.ts';
import { FUND_SLOTS } from '../src/base/vocabulary/fund.ts';
import * as Web from '../src/base/web/serviceTemplates.ts';
import { rewardPicture } from '../src/Public/rewards/pictures.ts';
import { signIn, useLocalServer } from './fixtures/localServer.ts';

/**
 * Places orders, posts proofs of payment and claims rewards, then reads the account in the
 * server's world to see what was credited. `customer` starts a server and signs one account in;
 * from there `ask` sends the game's own requests, while `visit` and `post` reach the pay site by
 * plain HTTP. Credit shows in the gold: player4 begins with 500, and one order for six yuan makes
 * it 60,500. The last test needs no server and works on a bare account.
 */
const DAY = 86_400;
const SIX_YUAN = { propid: 6, parprice: 6, proptype: 'gold' };

/**
 * Wraps the callback of `sendWeb` in a promise and parses the text that it is given.
 */
const ask = async (template: string, extras = {}) =>
  JSON.parse(
    await new Promise((resolve) =>
      g_the_web_socket.sendWeb(g_the_global_data.make_url3(template, extras), {}, (_, { result }) => resolve(result)),
    ),
  );

async function customer(name: 'player4' | 'collector' = 'player4') {
  const server = await useLocalServer({ speed: 0 });
  // Looked up on each call, because a restart may put another world, with other account objects,
  // behind `server`.
  const account = () => server.world.accounts.ready(name);
  await signIn(account());
  // A connection that is kept would be dead after a restart.
  const visit = (path: string, how: RequestInit = {}) =>
    fetch(`http://${server.host}/PaySite/${path}`, { headers: { connection: 'close' }, ...how });
  const post = (path: string, body: string | object) =>
    visit(path, { method: 'POST', body: typeof body === 'string' ? body : JSON.stringify(body) });
  // `more` comes last, so a test can overwrite the product, price or type. A refused order gives
  // undefined.
  const order = async (more: object) => (await ask(Web.HTTP_CREATEORDER, { ...SIX_YUAN, ...more })).resdata;
  return { server, account, visit, post, order };
}

test('the pay page credits once, whatever is posted twice or restarted; a cancelled order stays so', async () => {
  const { server, account, visit, post, order } = await customer();
  // The markup in the name has to reach the page escaped, as `&#60;b&#62;`.
  account().nickname = '<b>小满';
  const onPage = async () => `alipay?orderid=${(await order({ isbox: 1, 'ext[paytype]': 3 })).orderid}`;
  const [paid, cancelled] = [await onPage(), await onPage()];
  const read = async (path: string) => (await visit(path)).text();
  const page = await read(`${paid}&do=pay`);
  expect(page).toMatch(/不会扣除任何真实费用.*&#60;b&#62;小满.*6万金币.*￥6.*确认支付/s);
  // `__proto__` is a key that a lookup in a plain object would find, yet no such order exists.
  expect(await read('alipay?orderid=__proto__')).toContain('订单不存在');
  await post(cancelled, 'do=cancel');

  // Each round restarts the server first, so orders have to outlive its memory. Then the paid
  // order is posted twice at once beside the cancelled one. The first round gives 500 + 60,000 =
  // 60,500, and the second must leave it there.
  for (let i = 0; i < 2; i++) {
    await server.stop();
    await server.start();
    await Promise.all([paid, paid, cancelled].map((path) => post(path, 'do=pay')));
    expect({ gold: account().gold, pay: account().pay }).toEqual({ gold: 60_500, pay: 6 });
  }
  expect(await read(cancelled)).toContain('订单已取消');
});

test('an unknown product, another price, a forged proof and an unpaid token credit nothing', async () => {
  const { account, post, order } = await customer();
  // Each entry spoils one member of an order that would otherwise be accepted.
  for (const wrong of [{ propid: 7 }, { parprice: 1 }, { proptype: 'diamond' }, { 'ext[paytype]': 2 }])
    expect(await order({ 'ext[paytype]': 3, ...wrong })).toBeUndefined();

  const atHost = await order({ 'ext[paytype]': 3 });
  const { ext } = (await ask(Web.HTTP_CREATEORDER_WX_MINIGAME, { ...SIX_YUAN, propid: '' })).resdata;
  const signData = JSON.stringify(ext.signData);
  // In turn: an order made without `isbox` at the pay page, a made-up host proof, signed data
  // whose price went from 6 to 1, and untouched data with `signature` where `paySig` belongs.
  const tries = await Promise.all([
    post(`alipay?orderid=${atHost.orderid}`, 'do=pay'),
    post('host', { text: `${atHost.orderid}.0` }),
    post('runtime', { ...ext, signData: signData.replace('"price":6', '"price":1') }),
    post('runtime', { ...ext, signData, paySig: ext.signature }),
  ]);
  expect(tries.map(({ status }) => status)).toEqual([404, 403, 403, 403]);

  const { orderid } = await order({ 'ext[paytype]': 4 });
  const deliver = async (purchaseToken: string) =>
    (await ask(Web.HTTP_DELIVER, { orderid, productId: 6, purchaseToken })).rescode;
  // The market has not reported this token yet, so delivery has to fail; the post below ties it to
  // the order.
  expect(await deliver('t')).not.toBe(0);
  await post('market', { orderid, token: 't' });
  expect({ result: await deliver('u'), gold: account().gold }).toEqual({ result: 2, gold: 500 });
  // Members are evaluated in order, so the gold is read after both deliveries. The second also
  // answers 0 but adds nothing.
  expect({ first: await deliver('t'), again: await deliver('t'), gold: account().gold }).toEqual({
    first: 0,
    again: 0,
    gold: 60_500,
  });

  account().diamonds = 5;
  // With 5 diamonds, 6 is too many. '1e0' equals 1 as a number, so it has to be refused for its
  // form.
  for (const count of [0, -1, 1.5, 6, '1e0'])
    expect((await ask(Web.HTTP_DIAMOND_2_GOLD, { count })).rescode).not.toBe(0);
});

test('each of the fund’s rewards is granted once, to a running membership, and the second ones with the fund', async () => {
  const { server, account } = await customer('collector');
  const claim = async (m_nFundType: 'free' | 'vip', m_nFundKey: number) => {
    // The request takes type and key from this shared data, so claims have to run one after
    // another.
    Object.assign(g_the_global_data, { m_nFundType, m_nFundKey });
    return (await ask(Web.HTTP_GET_FUND)).rescode === 0;
  };
  expect([await claim('vip', 1), await claim('free', 13)]).toEqual([false, false]);
  // Bought twice but paid for once: 50,000 - 88 = 49,912.
  for (let i = 0; i < 2; i++) await ask(Web.HTTP_BUY_FUND);
  expect(account().diamonds).toBe(50_000 - 88);

  const { memberUntil } = account();
  // A membership that ends at this very moment no longer counts as running.
  account().memberUntil = server.world.clock.now();
  expect(await claim('free', 1)).toBe(false);
  Object.assign(account(), { memberUntil, memberOrder: 11 });
  expect(await claim('free', 144)).toBe(false);

  account().memberOrder = 12;
  const before = new Set(Object.keys(account().items));
  for (const { key } of FUND_SLOTS)
    for (const type of ['free', 'vip'] as const)
      expect([await claim(type, key), await claim(type, key)]).toEqual([true, false]);
  // Items that are new count, and so do those with an id below 5000, which the account may have
  // held before.
  const won = Object.keys(account().items).filter((id) => !before.has(id) || Number(id) < 5000);
  expect(new Set(won.map((id) => rewardPicture(Number(id)))).size).toBe(13);
});

// The last two columns are the result. With a day left, 11 months on order 3 keep year 3 and 12
// months make year 4; a day after the end, 2 months start afresh as month 2.
test.each([
  [0, 0, 'month', 12, 'year', 1],
  [0x80 | 11, 1, 'month', 1, 'year', 1],
  [0x80 | 11, 1, 'year', 2, 'year', 2],
  [3, 1, 'month', 11, 'year', 3],
  [3, 1, 'month', 12, 'year', 4],
  [3, 1, 'day', 1, 'year', 3],
  [3, -1, 'month', 2, 'month', 2],
] as const)(
  'order %i with %i days left and a %s x %i becomes %s %i',
  (memberOrder, days, term, count, vipType, level) => {
    // Now is day 10, so 1 day left ends on day 11 and -1 ended on day 9.
    const account = newAccount(1, { memberOrder, memberUntil: (10 + days) * DAY });
    giveMembership(account, term, count, 10 * DAY);
    expect(runningMembership(account, 10 * DAY)).toEqual({ vipType, level });
  },
);

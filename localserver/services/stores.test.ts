/*
 * Buys from the store over a wire client and checks replies, purse, wardrobe and stock of items.
 * `shopper` builds a server whose clock stands still, one account and the functions that send an
 * order and wait for its answer; the first two tests work through it. The other two need no wire:
 * they call the account and goods code on worlds made directly. The last one hands the same
 * in-memory files to two worlds in turn, which stands for a restart.
 */
import { expect, test } from 'vitest';
import type { ExchangeCommand } from '../../src/base/gate/commands.ts';
import * as Plaza from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { MEMBER_MONTHLY } from '../../src/base/model/membership.ts';
import { base64_decode } from '../../src/base/text/textCodings.ts';
import { DRESSES } from '../../src/base/vocabulary/dress.ts';
import { STORE_PROPS } from '../../src/base/vocabulary/propStore.ts';
import { useLocalServer } from '../../test/fixtures/localServer.ts';
import { wireClient } from '../../test/fixtures/wireClient.ts';
import { filesInMemory } from '../files.ts';
import { type Account, wear } from '../people/accounts.ts';
import { ownedItems, wornDress } from '../people/wardrobe.ts';
import { createWorld, type World } from '../world.ts';
import { service as goods } from './goods.ts';

const DAY = 86_400;

/**
 * `given` is spread last, so a test can override the 10,000 diamonds and the day of membership.
 * Speed 0 keeps the clock where it is, so times bought one after another add up to exact days.
 */
async function shopper(given: Partial<Account>) {
  const { host, world } = await useLocalServer({ speed: 0 });
  const now = Math.floor(world.clock.now());
  const account = world.accounts.create({ diamonds: 10_000, memberUntil: now + DAY, ...given });
  const aux = await wireClient(host, 'aux');
  // The account's own digest is the default password; a test passes another to be turned away.
  // Each order asks for `use: 1`, so a dress is put on as soon as it is bought.
  const ask = (itemid: number, cnt: number, szPassWord1 = account.digest) =>
    aux.send(4, 122, new Plaza.CMD_Auxi_ReqExchangeItem({ userid: account.id, szPassWord1, itemid, cnt, use: 1 }));
  const buy = (itemid: number, cnt = 1) => {
    ask(itemid, cnt);
    return aux.take(7, 123, Plaza.CMD_Auxi_RespExchangeItem);
  };
  return { account, aux, ask, buy, daysOf: (item: number) => (account.items[item].until - now) / DAY };
}

test('each of the 63 dress products and 20 props is sold at its price', async () => {
  const { account, buy, daysOf } = await shopper({ memberOrder: 1 });
  // A dress has one product for each of its prices, numbered upwards from the dress's own id.
  // Dress 5019 with three prices is sold as 5019, 5020 and 5021.
  const products = DRESSES.flatMap(({ id, prices }) =>
    prices.map((price, i) => ({ id: id + i, price, currency: 'diamonds' as const })),
  );
  expect({ products: products.length, props: STORE_PROPS.length }).toEqual({ products: 63, props: 20 });
  for (const { id, price, currency } of [...products, ...STORE_PROPS]) {
    // Reckoned before the order goes out, for the sale changes this same account object.
    const left = account[currency] - price;
    expect(await buy(id)).toMatchObject({ result: 0, itemid: id, use: id > 5000 ? 1 : 0 });
    expect(account[currency]).toBe(left);
  }
  // Lengths of one dress add up under the dress's id, so 5019 ends with 333 days although it was
  // bought as several products. Item 4001 is kept as a count, not as a time.
  expect([daysOf(5019), daysOf(7004), daysOf(1001), account.items[4001].count]).toEqual([333, 333, 431, 61]);
  expect({ diamonds: account.diamonds, gold: account.gold }).toEqual({ diamonds: 10_000 - 2240 - 1552, gold: 56_000 });
  // Each purchase was worn at once and replaced the one before it of its kind, so one id remains
  // in each of the five ranges from 5000 to 9000.
  expect(account.dress.toSorted()).toEqual([5019, 6016, 7016, 8016, 9016]);
});

test('a refusal changes nothing, and its text arrives whole', async () => {
  const { account, aux, ask, buy } = await shopper({ memberOrder: MEMBER_MONTHLY | 3, diamonds: 200, gold: 999 });
  const before = structuredClone(account);
  // A wrong password is answered by a message box and not by an exchange reply, so it is taken
  // here, before the loop begins to wait for exchange replies.
  ask(3001, 1, 'f'.repeat(32));
  await aux.take(7, Plaza.SUB_GP_MESSAGEBOX, Plaza.CMD_GP_LogonError);
  const refusals = {
    购买数量有误: [
      [3001, 0],
      [3001, -1],
      [3001, 100],
      [5004, 2],
      [1001, 2],
    ],
    没有这件商品: [5001, 5002, 5010, 5011, 5022, 6019, 11001, 0].map((id) => [id, 1]),
    只有年会员才能购买: [[4001, 1]],
    钻石不足: [
      [5021, 1],
      [2003, 99],
    ],
    金币不足: [[3005, 1]],
  };
  // Each request breaks one rule while passing those checked before it. So 2003 is asked for 99
  // times: that count is still allowed, and the price is what fails. 4001 fails on the monthly
  // membership before its price matters.
  for (const [text, requests] of Object.entries(refusals))
    for (const [id, count] of requests) {
      const { result, use, errMsg } = await buy(id, count);
      expect({ id, result, use, text: base64_decode(errMsg) }).toEqual({ id, result: 1, use: 0, text });
    }
  // Compared once after all the requests, so a single booking or item left behind by one refusal
  // would show.
  expect(account).toEqual(before);
});

test.each([
  [MEMBER_MONTHLY | 11, [5001, 5002]],
  [4, [5001, 5002, 5003]],
  [5, [5001, 5002, 5003, 5022]],
])('membership %i brings its dress for as long as it runs', (memberOrder, frames) => {
  // The membership ends at second 100. Second 50 lies within it, and at 100 itself it is already
  // over, so the end does not count as a member's time.
  const account = createWorld({ speed: 0 }).accounts.create({ memberOrder, memberUntil: 100 });
  // Ids below 6000 are taken for frames. This holds because the new account has no props, whose
  // ids are lower still.
  const framesAt = (now: number) => ownedItems(account, now).flatMap(({ id }) => (id < 6000 ? id : []));
  wear(account, 5002);
  expect({ frames: framesAt(50), worn: wornDress(account, 50) }).toEqual({
    frames,
    worn: expect.arrayContaining([5002]),
  });
  // Must follow the look at second 50, for `wornDress` takes off what has run out. The worn 5002
  // then gives way to 5001, and the basic piece of each kind remains.
  expect({ frames: framesAt(100), worn: wornDress(account, 100).toSorted() }).toEqual({
    frames: [5001],
    worn: [5001, 6001, 7001, 8001, 9001],
  });
});

test('goods need stock and an address; stock, address and history outlast a restart', () => {
  // Makes the service anew for each command, so whatever one command leaves for the next must lie
  // in the world and its accounts. A handler that sends nothing gives an empty reply.
  function asking(world: World, name: 'collector' | 'player1', cmd: ExchangeCommand, message = {}) {
    let reply: Record<string, unknown> = {};
    goods(world).gate?.[cmd]?.(message, { account: world.accounts.ready(name), send: (sent) => (reply = { ...sent }) });
    return reply;
  }
  const files = filesInMemory();
  const first = createWorld({ speed: 0, files });
  const addr = { sf: '浙江', cs: '温州', dz: '江滨路1号', xm: '李四', qq: '1', sj: '13700000000' };
  // One good address, then a blank name, a street of 61 signs and something that is no address.
  // The refused ones must not replace the first, which is read back after the restart.
  const saved = [addr, { ...addr, xm: ' ' }, { ...addr, dz: '路'.repeat(61) }, 5];
  expect(saved.map((addr) => asking(first, 'collector', 'modaddr', { addr }).rescode)).toEqual([0, 1, 2, 1]);
  // Gift 4 can be had twice and is then refused; the second world still reports its `cnt` as 0.
  expect([4, 4, 4, 8, 9].map((id) => asking(first, 'collector', 'dhgift', { id }).rescode)).toEqual([0, 0, 2, 2, 1]);
  expect(asking(first, 'player1', 'dhgift', { id: 1 }).resmsg).toBe('请先填写收货地址');
  // Closed before the second world is made, for that one learns of the accounts through the files
  // alone.
  first.accounts.close();

  const second = createWorld({ speed: 0, files });
  expect(asking(second, 'collector', 'getaddr').addr).toEqual(addr);
  expect(asking(second, 'player1', 'getaddr').addr).toMatchObject({ dz: '' });
  expect(asking(second, 'player1', 'dhconfig').dhconfig).toMatchObject({ 4: { price: 300, cnt: 0 } });
  // Page 2 of 27 entries holds 7, so the first page takes 20.
  expect(asking(second, 'collector', 'dhhis', { page: 2 })).toMatchObject({ all: 27, page: 2, list: { length: 7 } });
});

/** Trades gift tickets for goods, and keeps each player's address and history. Only diamonds are ever delivered. */
import type { Offer } from '../../src/base/gate/commands.ts';
import { asWhole } from '../../src/base/text/json.ts';
import * as Goods from '../../src/base/vocabulary/goods.ts';
import type { Account } from '../people/accounts.ts';
import { accountShare, worldShare } from '../people/shares.ts';
import { granted, refused, type Service } from '../service.ts';

/**
 * Entries on one page of the history.
 */
const PAGE = 10;
/**
 * In seconds, the unit of the clock's time here.
 */
const DAY = 86_400;

/** The price in gift tickets, and the stock at the start. */
const OFFERS = [
  { id: Goods.DIAMOND_10, price: 20, stock: 999 },
  { id: Goods.PHONECARD_20, price: 200, stock: 50 },
  { id: Goods.PHONECARD_50, price: 480, stock: 20 },
  { id: Goods.RICE, price: 300, stock: 2 },
  { id: Goods.OIL, price: 400, stock: 10 },
  { id: Goods.POWERBANK, price: 800, stock: 5 },
  { id: Goods.XIAOMI_PHONE, price: 7000, stock: 1 },
  { id: Goods.IPAD_MINI2, price: 20_000, stock: 1 },
  { id: Goods.IPHONE_7, price: 45_000, stock: 0 },
];

/**
 * One stock for the whole world, keyed by offer id. The counts in OFFERS are only its starting
 * values, so what is left must be read from here.
 */
const stockOf = worldShare('stock', () => Object.fromEntries(OFFERS.map(({ id, stock }) => [id, stock])));

/** The history has its newest entry first. */
const dealingsOf = accountShare('goods', (): { address: Goods.ExchangeInfo; history: Goods.ExchangeEntry[] } => ({
  address: new Goods.ExchangeInfo(),
  history: [],
}));

/**
 * Puts one exchange at the front of the history. The phone number is copied as it is now, so a
 * later change of address leaves old entries as they were.
 */
function record(account: Account, { id, price }: (typeof OFFERS)[number], now: number) {
  const { address, history } = dealingsOf(account);
  // Date wants milliseconds. The Swedish format reads like 2024-05-01 13:45:30, and its first 16
  // characters end at the minutes.
  const date = new Date(now * 1000).toLocaleString('sv').slice(0, 16);
  history.unshift({ date, id, price, phone: address.sj, state: Goods.needsAddress(id) ? '试玩，不发货' : '已发放' });
}

function seedCollector(collector: Account, now: number) {
  const address = { sf: '四川', cs: '成都', dz: '竹林路8号', xm: '张三', qq: '10001', sj: '13800000008' };
  dealingsOf(collector).address = address;
  // Goes from the oldest to the newest, since record puts each entry in front. The first pass has
  // ago at 25: it takes OFFERS[1] and a time 82.5 days back. Only the first six offers appear, and
  // the stock is left alone.
  for (let ago = 25; ago > 0; ago--) record(collector, OFFERS[ago % 6], now - ago * 3.3 * DAY);
}

export const service: Service = ({ accounts, clock }) => {
  accounts.seedOnce('goods', () => seedCollector(accounts.ready('collector'), clock.now()));

  // Checks the offer, its stock and the address before any ticket is taken. The stock falls and
  // the history grows only after the booking has succeeded, so a refusal changes nothing.
  function exchange(account: Account, id: number | undefined) {
    const offer = OFFERS.find((offer) => offer.id === id);
    const stock = stockOf(accounts);
    if (!offer) return refused(1, '没有这件礼品');
    const isSent = Goods.needsAddress(offer.id);
    if (stock[offer.id] < 1) return refused(2, '该礼品已兑完');
    if (isSent && !Goods.IsSelfInfoCompleted(dealingsOf(account).address)) return refused(3, '请先填写收货地址');
    // Tickets and diamonds move in one booking: an offer that needs no address pays out 10
    // diamonds, one that needs it pays none.
    if (!accounts.book(account, { gifts: -offer.price, diamonds: isSent ? 0 : 10 })) return refused(4, '礼券不足');
    stock[offer.id]--;
    record(account, offer, clock.now());
    return granted();
  }

  function saveAddress(account: Account, address: Goods.ExchangeInfo) {
    if (!Goods.IsSelfInfoCompleted(address)) return refused(1, '请填写完整的收货信息');
    // Spreading the text counts whole code points, so a character made of two UTF-16 units counts
    // as one sign.
    if (Goods.ADDRESS_FIELDS.some(({ key, signs }) => [...address[key]].length > signs))
      return refused(2, '收货信息过长');
    if (!/^\d{11}$/.test(address.sj)) return refused(3, '请填写11位手机号码');
    dealingsOf(account).address = address;
    accounts.save();
    return granted();
  }

  return {
    gate: {
      dhconfig(_, session) {
        const entries = OFFERS.map(({ id, price }): [number, Offer] => [id, { id, price, cnt: stockOf(accounts)[id] }]);
        session.send({ cmd: 'dhconfig', dhconfig: Object.fromEntries(entries) });
      },
      dhgift: ({ id }, session) => session.send({ cmd: 'dhgift', ...exchange(session.account, asWhole(id)) }),
      getaddr: (_, session) => session.send({ cmd: 'getaddr', addr: dealingsOf(session.account).address }),
      modaddr: ({ addr }, session) =>
        session.send({ cmd: 'modaddr', ...saveAddress(session.account, new Goods.ExchangeInfo(addr)) }),
      dhhis(message, session) {
        const { history } = dealingsOf(session.account);
        // Pages count from 0, and a negative or unreadable page becomes 0. With 25 entries, page 2
        // holds the last 5 and page 3 is empty, while all still tells 25.
        const page = Math.max(0, asWhole(message.page) ?? 0);
        session.send({ cmd: 'dhhis', all: history.length, page, list: history.slice(page * PAGE, (page + 1) * PAGE) });
      },
    },
  };
};

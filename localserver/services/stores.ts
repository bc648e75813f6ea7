/** Sells dress and props. */
import {
  CMD_Auxi_ReqExchangeItem,
  CMD_Auxi_RespExchangeItem,
  SUB_AUXI_REQ_EXCHANGE_ITEM,
  SUB_AUXI_RESP_EXCHANGE_ITEM,
} from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { DRESSES, dressProduct } from '../../src/base/vocabulary/dress.ts';
import { CHAT_BUBBLE_LONG, CLOCK_2025, CLOCK_ML_KING, TXK_MOON } from '../../src/base/vocabulary/items.ts';
import { lackingFor, MOST_PROPS, type StoreProp, storeProp } from '../../src/base/vocabulary/propStore.ts';
import { onVerified } from '../auxServer.ts';
import { type Account, wear } from '../people/accounts.ts';
import { giveItem, runningMembership } from '../people/grants.ts';
import { addTime, wornDress } from '../people/wardrobe.ts';
import type { Service } from '../service.ts';
import { base64 } from '../texts.ts';

const DAY = 86_400;
// A refusal has 15 signs at most, for its Base64 must fit 64 bytes.
const BAD_COUNT = '购买数量有误';
/**
 * Looked up both by the currency that ran short and by what `lackingFor` names, so its keys must
 * match both.
 */
const LACKS = { diamonds: '钻石不足', gold: '金币不足', member: '只有会员才能购买', year: '只有年会员才能购买' };

function seedCollector(collector: Account, now: number) {
  // Goes before the line below, which overwrites `until` on a record that must exist by then.
  for (const { id, source } of DRESSES) if (source === 'king') addTime(collector, id, 30 * DAY, now);
  collector.items[CLOCK_ML_KING].until = 0;
  // A little over the round figure, so that the store still reads it some time after the first start.
  addTime(collector, TXK_MOON, 70 * 3600, now);
  // 5 hours 50 minutes, and the bubble below gets 3 minutes 55 seconds.
  addTime(collector, CLOCK_2025, 350 * 60, now);
  addTime(collector, CHAT_BUBBLE_LONG, 235, now);
}

export const service: Service = ({ accounts, clock, roomUsers }) => {
  // Seeds under the name 'dress', so that a later start does not give the collector the same times
  // again.
  accounts.seedOnce('dress', () => seedCollector(accounts.ready('collector'), clock.now()));

  // Both give the reason for a refusal, or the empty text.

  function sellDress(account: Account, { itemid, cnt, use }: CMD_Auxi_ReqExchangeItem) {
    // The product id stands for a dress and a length together: 5021 is the third length of dress
    // 5019.
    const product = dressProduct(itemid);
    if (!product) return '没有这件商品';
    if (cnt !== 1) return BAD_COUNT;
    // `book` both tests the purse and takes the price, so it is the last step that may refuse. A
    // refusal after it would keep the diamonds.
    if (!accounts.book(account, { diamonds: -product.price })) return LACKS.diamonds;
    // What has run out comes off first, or buying it again would put it back on unasked.
    wornDress(account, clock.now());
    // Booked under the dress's id and not the product's, so that different lengths of one dress
    // add up.
    addTime(account, product.dress.id, product.days * DAY, clock.now());
    if (use === 1) wear(account, product.dress.id);
    return '';
  }

  function sellProp(account: Account, prop: StoreProp, count: number) {
    const { currency, price, size, unit } = prop;
    // Membership is judged at the moment of the sale and before count and price, so a monthly
    // member who asks for a yearly prop hears of that first.
    const lacking = lackingFor(prop, runningMembership(account, clock.now()));
    if (lacking) return LACKS[lacking];
    // A prop with a `size` is a pack and is sold singly; others go up to MOST_PROPS. The lower
    // bound must hold before the booking: a count of -1 would turn the price into a gain.
    if (count < 1 || count > (size ? 1 : MOST_PROPS)) return BAD_COUNT;
    // Somebody in no room has no entry here and may spend gold freely.
    if (currency === 'gold' && roomUsers.get(account.id)?.hasGoldAtStake) return '牌局还没有结束，不能使用金币';
    if (!accounts.book(account, { [currency]: -price * count })) return LACKS[currency];
    // With a `unit`, the amount goes to the item `stock`: a pack's size, or else the count bought.
    if (unit) giveItem(account, prop.stock, size ?? count, clock.now());
    else giveItem(account, prop.id, 1, clock.now());
    return '';
  }

  return {
    aux: {
      [SUB_AUXI_REQ_EXCHANGE_ITEM]: onVerified(accounts, CMD_Auxi_ReqExchangeItem, (request, { account, reply }) => {
        const { itemid, cnt } = request;
        const prop = storeProp(itemid);
        // Props are looked up first; an id that is no prop is tried as a dress, which also refuses
        // unknown ids.
        const refusal = prop ? sellProp(account, prop, cnt) : sellDress(account, request);
        // The empty text is falsy and so means sold. `use` is 1 just for a dress that was put on,
        // since props are not worn.
        const outcome = refusal
          ? { result: 1, errMsg: base64(refusal) }
          : { num: cnt, use: +(!prop && request.use === 1) };
        // The diamonds are read after the sale, so the client gets the new total, or the unchanged
        // one after a refusal.
        reply(
          SUB_AUXI_RESP_EXCHANGE_ITEM,
          new CMD_Auxi_RespExchangeItem({ itemid, diamond: account.diamonds, ...outcome }),
        );
      }),
    },
  };
};

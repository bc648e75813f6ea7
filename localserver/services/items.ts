/** The items that a player owns, and the dress that they wear. */
import {
  CMD_Auxi_ReqSetItem,
  CMD_Auxi_ReqUserItem,
  CMD_Auxi_RespSetItem,
  CMD_Auxi_RespUserItem,
  SUB_AUXI_REQ_SET_ITEM,
  SUB_AUXI_REQ_USER_ITEM,
  SUB_AUXI_RESP_SET_ITEM,
  SUB_AUXI_RESP_USER_ITEM,
} from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { itemFamily } from '../../src/base/vocabulary/items.ts';
import { type Account, wear } from '../accounts.ts';
import { onVerified } from '../auxServer.ts';
import type { Service } from '../service.ts';

/** So many of the longest entries fit the reply's 1024 bytes. */
const PAGE = 32;
/** In place of the seconds left. */
const NO_END = -999;

/** Head frames, tablecloths, chat bubbles and clocks. */
const isDress = (item: number) => itemFamily(item) >= 5 && itemFamily(item) <= 9;

/** What is neither used up nor run out. */
export const ownedItems = (account: Account, now: number) =>
  Object.entries(account.items)
    .map(([id, held]) => ({ id: Number(id), ...held }))
    .filter(({ count, until }) => count > 0 && (!until || until > now));

/** Adds to what is left of an item that runs out. One without an end keeps none. */
export function addTime(account: Account, item: number, seconds: number, now: number) {
  const left = ownedItems(account, now).find(({ id }) => id === item);
  if (left?.until !== 0) account.items[item] = { count: 1, until: Math.floor(left?.until ?? now) + seconds };
}

/** The owned items, each as id, count and seconds left, in the pieces in which the aux and room servers list them. */
export function itemPages(account: Account, now: number) {
  const entries = ownedItems(account, now).map(({ id, count, until }) => [
    id,
    count,
    until ? Math.ceil(until - now) : NO_END,
  ]);
  const sendCount = Math.max(1, Math.ceil(entries.length / PAGE));
  return Array.from({ length: sendCount }, (_, index) => {
    const page = entries.slice(index * PAGE, (index + 1) * PAGE);
    return { nUserID: account.id, size: page.length, sendCount, index, items: page.join('|') };
  });
}

export const service: Service = ({ accounts, clock }) => ({
  aux: {
    [SUB_AUXI_REQ_USER_ITEM]: onVerified(accounts, CMD_Auxi_ReqUserItem, (_, { account, reply }) => {
      for (const page of itemPages(account, clock.now()))
        reply(SUB_AUXI_RESP_USER_ITEM, new CMD_Auxi_RespUserItem(page));
    }),

    [SUB_AUXI_REQ_SET_ITEM]: onVerified(accounts, CMD_Auxi_ReqSetItem, ({ itemid }, { account, reply, refuse }) => {
      const isOwned = ownedItems(account, clock.now()).some(({ id }) => id === itemid);
      if (!isDress(itemid) || !isOwned) return refuse('您还没有这件装扮');
      const olditemid = wear(account, itemid);
      accounts.save();
      reply(SUB_AUXI_RESP_SET_ITEM, new CMD_Auxi_RespSetItem({ itemid, olditemid }));
    }),
  },
});

/** Tells players what they own and wear, and changes their dress. */
import {
  CMD_AUXI_UsingItemsResp,
  CMD_Auxi_ReqSetItem,
  CMD_Auxi_ReqUserItem,
  CMD_Auxi_RespSetItem,
  CMD_Auxi_RespUserItem,
  SUB_AUXI_REQ_SET_ITEM,
  SUB_AUXI_REQ_USER_ITEM,
  SUB_AUXI_RESP_SET_ITEM,
  SUB_AUXI_RESP_USER_ITEM,
  SUB_AUXI_USING_ITEMS_RESP,
} from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { dressById } from '../../src/base/vocabulary/dress.ts';
import { onVerified } from '../auxServer.ts';
import { wear } from '../people/accounts.ts';
import { itemPages, ownedItems, wornDress } from '../people/wardrobe.ts';
import type { Service } from '../service.ts';

/**
 * Both handlers run through onVerified, which hands them the account along with the means to
 * reply.
 */
export const service: Service = ({ accounts, clock }) => ({
  aux: {
    [SUB_AUXI_REQ_USER_ITEM]: onVerified(accounts, CMD_Auxi_ReqUserItem, (_, { account, reply }) => {
      // The worn dress goes out first as ids joined by commas, then the owned items follow, one
      // message for each page.
      const items = wornDress(account, clock.now()).join();
      reply(SUB_AUXI_USING_ITEMS_RESP, new CMD_AUXI_UsingItemsResp({ userId: account.id, items }));
      for (const page of itemPages(account, clock.now()))
        reply(SUB_AUXI_RESP_USER_ITEM, new CMD_Auxi_RespUserItem(page));
    }),

    [SUB_AUXI_REQ_SET_ITEM]: onVerified(accounts, CMD_Auxi_ReqSetItem, ({ itemid }, { account, reply, refuse }) => {
      // Ownership is judged at the present time of the clock.
      const isOwned = ownedItems(account, clock.now()).some(({ id }) => id === itemid);
      const dress = dressById(itemid);
      // A default dress may be worn without owning it, while an id that names no dress is refused
      // like one that is not owned.
      if (!dress || !(isOwned || dress.source === 'default')) return refuse('您还没有这件装扮');
      // The reply needs what wear returns as the old item, so the change comes before the answer.
      const olditemid = wear(account, itemid);
      accounts.save();
      reply(SUB_AUXI_RESP_SET_ITEM, new CMD_Auxi_RespSetItem({ itemid, olditemid }));
    }),
  },
});

/** The presents that fly across a table: what they cost, and what they do to the receiver's charm. */
import {
  CMD_GF_SendTableItem,
  MDM_GF_FRAME,
  SUB_GF_SEND_TABLE_ITEM,
} from '../../src/base/messages/frame/GlobalFrame.ts';
import * as Item from '../../src/base/vocabulary/items.ts';
import * as Cost from '../../src/base/vocabulary/prices.ts';
import { type Price, showWealth } from './spending.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

const PRESENTS: Partial<Record<number, Price & { charm: number }>> = {
  [Item.MLDJ_CUPID_1_TIME]: { currency: 'diamonds', amount: Cost.MLDJ_CUPID_DIAMOND, charm: 1000 },
  [Item.MLDJ_MONEY_1_TIME]: { currency: 'diamonds', amount: Cost.MLDJ_MONEY_DIAMOND, charm: 1000 },
  [Item.MLDJ_CHICKEN_1_TIME]: { currency: 'diamonds', amount: Cost.MLDJ_CHICKEN_DIAMOND, charm: -1000 },
  [Item.MLDJ_GUN_1_TIME]: { currency: 'diamonds', amount: Cost.MLDJ_GUN_DIAMOND, charm: -1000 },
  [Item.MLDJ_ROSE_1_TIME]: { currency: 'gold', amount: Cost.MLDJ_ROSE_GOLD, charm: 200 },
  [Item.MLDJ_BOLT_1_TIME]: { currency: 'gold', amount: Cost.MLDJ_BOLT_GOLD, charm: 200 },
  [Item.MLDJ_WATER_1_TIME]: { currency: 'gold', amount: Cost.MLDJ_WATER_GOLD, charm: -200 },
  [Item.MLDJ_SLIPPER_1_TIME]: { currency: 'gold', amount: Cost.MLDJ_SLIPPER_GOLD, charm: -200 },
};

export function givePresent(table: Table, giver: User, receiver: User, itemId: number) {
  const present = PRESENTS[itemId];
  if (!present || !giver.spend(itemId, 1, present)) return;
  // Charm stops at nothing.
  const charmAdd = Math.max(present.charm, 0 - receiver.account.charm);
  table.room.world.accounts.book(receiver.account, { charm: charmAdd });
  const ends = { fromChairId: giver.chair, toChairId: receiver.chair, fromUserId: giver.id, toUserId: receiver.id };
  table.send([MDM_GF_FRAME, SUB_GF_SEND_TABLE_ITEM, new CMD_GF_SendTableItem({ ...ends, itemId, charmAdd })]);
  showWealth(receiver);
}

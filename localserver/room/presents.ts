/** The presents that fly across a table: what they cost, and what they do to the receiver's charm. */
import {
  CMD_GF_SendTableItem,
  MDM_GF_FRAME,
  SUB_GF_SEND_TABLE_ITEM,
} from '../../src/base/messages/frame/GlobalFrame.ts';
import { propOf } from '../../src/base/vocabulary/props.ts';
import { showWealth } from './spending.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

export function givePresent(table: Table, giver: User, receiver: User, itemId: number) {
  const present = propOf(itemId);
  if (!present || !giver.spend(itemId, 1, { currency: present.currency, amount: present.price })) return;
  // Charm stops at nothing.
  const charmAdd = Math.max(present.charm, 0 - receiver.account.charm);
  table.room.world.accounts.book(receiver.account, { charm: charmAdd });
  const ends = { fromChairId: giver.chair, toChairId: receiver.chair, fromUserId: giver.id, toUserId: receiver.id };
  table.send([MDM_GF_FRAME, SUB_GF_SEND_TABLE_ITEM, new CMD_GF_SendTableItem({ ...ends, itemId, charmAdd })]);
  showWealth(receiver);
}

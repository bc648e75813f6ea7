/** The presents that fly across a table: what they cost, and what they do to the receiver's charm. */
import {
  CMD_GF_BroadCharm,
  CMD_GF_SendTableItem,
  MDM_GF_FRAME,
  SUB_GF_BROAD_CHARM,
  SUB_GF_SEND_TABLE_ITEM,
} from '../../src/base/messages/frame/GlobalFrame.ts';
import { propOf } from '../../src/base/vocabulary/props.ts';
import { changeCharm, logCharm } from '../people/charm.ts';
import { showWealth } from './spending.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

/** Of a kind present's charm. */
const GIVERS_SHARE = 0.1;
/** The first flight has landed by then. */
const RETURN_SECONDS = 3;

export function givePresent(table: Table, giver: User, receiver: User, itemId: number) {
  const present = propOf(itemId);
  if (!present || !giver.spend(itemId, 1, { currency: present.currency, amount: present.price })) return;
  const charmAdd = changeCharm(table.world, giver.account, receiver.account, present.charm);
  logCharm(receiver.account, table.info.kind, charmAdd);
  const ends = { fromChairId: giver.chair, toChairId: receiver.chair, fromUserId: giver.id, toUserId: receiver.id };
  table.send([MDM_GF_FRAME, SUB_GF_SEND_TABLE_ITEM, new CMD_GF_SendTableItem({ ...ends, itemId, charmAdd })]);
  showWealth(receiver);
  if (charmAdd > 0) reward(table, giver, charmAdd * GIVERS_SHARE);
  if (receiver.isBot && !giver.isBot && table.world.company) returnPresent(table, receiver, giver, itemId);
}

function reward(table: Table, giver: User, charm: number) {
  table.world.accounts.book(giver.account, { charm });
  logCharm(giver.account, table.info.kind, charm);
  table.send([
    MDM_GF_FRAME,
    SUB_GF_BROAD_CHARM,
    new CMD_GF_BroadCharm({ chairId: giver.chair, userId: giver.id, charm }),
  ]);
  showWealth(giver);
}

/** Like for like, out of the bot's own purse. */
function returnPresent(table: Table, bot: User, person: User, itemId: number) {
  table.after(RETURN_SECONDS + table.world.chanceOf('presents')(), () => {
    if (table.players.includes(bot) && person.table === table) givePresent(table, bot, person, itemId);
  });
}

/** A day of the card counter, bought at the table. */
import { JPQ_1_DAY } from '../../src/base/vocabulary/items.ts';
import { JPQ_1_DAY_DIAMOND } from '../../src/base/vocabulary/prices.ts';
import { giveItem } from '../people/grants.ts';
import * as say from './messages.ts';
import { NO_DIAMONDS, showWealth } from './spending.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

export function buyCounterDay(table: Table, player: User) {
  const { accounts, clock } = table.world;
  if (!accounts.book(player.account, { diamonds: -JPQ_1_DAY_DIAMOND })) return player.notify(NO_DIAMONDS);
  giveItem(player.account, JPQ_1_DAY, 1, clock.now());
  showCounterDay(player);
}

/** Also after a membership, which is bought elsewhere and brings a day, or the opponents' plays. */
export function showCounterDay(player: User) {
  for (const message of say.items(player)) player.send(message);
  showWealth(player);
  player.table?.game.showCounter?.(player);
}

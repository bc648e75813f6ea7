/** Blessings: paid for and shown to the table, and without any effect on the game. */
import { CMD_GF_OpenBlessing, MDM_GF_FRAME, SUB_GF_OPEN_BLESSING } from '../../src/base/messages/frame/GlobalFrame.ts';
import { BLESSING_STEP, BLESSINGS, MOST_BLESSINGS } from '../../src/base/vocabulary/blessings.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

/** In so many of the hands a bot takes one, after up to so many seconds. */
const BOTS_SHARE = 0.4;
const BOTS_SECONDS = 12;
const CHOOSING_SECONDS = 3;

export function showBlessing(table: Table, { chair, id }: User, type: number) {
  table.send([MDM_GF_FRAME, SUB_GF_OPEN_BLESSING, new CMD_GF_OpenBlessing({ chairId: chair, userId: id, type })]);
}

/** Does nothing for another item. */
export function takeBlessing(table: Table, player: User, itemId: number, count: number) {
  const blessing = BLESSINGS.find(({ item }) => item === itemId);
  if (!blessing || count < 1 || count > MOST_BLESSINGS) return;
  if (player.spend(itemId, count, { currency: 'diamonds', amount: blessing.price }))
    showBlessing(table, player, BLESSING_STEP.ends);
}

/** At the start of a hand. */
export function letBotBless(table: Table) {
  if (!table.world.company) return;
  const chance = table.world.chanceOf('blessings');
  const bots = table.players.filter(({ isBot }) => isBot);
  const bot = bots.at(Math.floor(chance() * bots.length));
  if (!bot || chance() >= BOTS_SHARE) return;
  const show = (seconds: number, type: number) =>
    table.after(seconds, () => bot.table === table && showBlessing(table, bot, type));
  const begins = chance() * BOTS_SECONDS;
  show(begins, BLESSING_STEP.begins);
  show(begins + CHOOSING_SECONDS, BLESSING_STEP.ends);
}

/** The company that a lone player gets: when the bots sit down and when they are ready. */
import { US_NULL, US_READY, US_SIT } from '../../src/base/messages/def/GlobalDef.ts';
import { builtInFace } from '../../src/base/pictures/builtInFaces.ts';
import type { Account } from '../accounts.ts';
import { idsOf } from '../cast.ts';
import type { Table } from './table.ts';
import { User } from './user.ts';

const BOTS = idsOf('tables');
/** The search for a free bot begins among the first so many. */
const FAMILIAR = 24;

const SIT_SECONDS = 0.9;
const READY_SECONDS = 0.7;
/** A bot reads the result before it is ready again. */
const REST_SECONDS = 1.6;
/** The empty chairs of a friend table are the friends', until those present have been ready for so long. */
const FRIENDS_SECONDS = 30;

const areAlike = (a: Account, b: Account) => builtInFace(a.face, a.gender) === builtInFace(b.face, b.gender);

function seatBot(table: Table) {
  const { room, players } = table;
  const start = Math.floor(room.random() * FAMILIAR);
  for (const id of BOTS.slice(start)) {
    const account = room.world.accounts.byId(id);
    if (!account || room.users.has(id) || table.bars(id)) continue;
    if (players.some((player) => areAlike(player.account, account))) continue;
    const least = Math.max(table.series?.minGold ?? room.info.minGold, table.base * 200, 20_000);
    account.gold = Math.min(Math.round((least * (1 + 3 * room.random())) / 10) * 10, room.info.maxGold || Infinity);
    const bot = new User(account, room, true);
    room.users.set(id, bot);
    return table.admit(bot, table.seats.indexOf(undefined), US_SIT);
  }
}

/** What the bots do next at a table between hands, and how soon. */
export function nextBotMove(table: Table) {
  const { room, players, people, series } = table;
  if (series?.isOver) return undefined;
  const resting = players.find(({ isBot, state }) => isBot && state === US_SIT);
  if (resting) return { seconds: table.hands ? REST_SECONDS : READY_SECONDS, make: () => table.ready(resting) };

  const { players: needed } = room.module;
  if (!room.world.bots || players.length >= needed || needed > room.chairs) return undefined;
  if (series && people.some(({ state }) => state !== US_READY)) return undefined;
  const isFirstGuest = series && people.length === players.length;
  return { seconds: isFirstGuest ? FRIENDS_SECONDS : SIT_SECONDS, make: () => seatBot(table) };
}

/** Empties the chair if a bot has it, for a person who wants it. */
export function makeWay(table: Table, chair: number) {
  const bot = table.seats[chair];
  if (bot?.isBot) table.release(bot, US_NULL);
}

/** The company that a lone player gets: when the bots sit down, are ready and get up. */
import { US_SIT } from '../../src/base/messages/def/GlobalDef.ts';
import { builtInFace } from '../../src/base/pictures/builtInFaces.ts';
import type { Account } from '../people/accounts.ts';
import { idsOf } from '../people/cast.ts';
import type { Room } from './room.ts';
import type { Series } from './series.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

const BOTS = idsOf('tables');
/** The search for a free bot begins among the first so many. */
const FAMILIAR = 24;

const SIT_SECONDS = 0.9;
const READY_SECONDS = 0.7;
/** A bot reads the result before it is ready again. */
const REST_SECONDS = 1.6;
/** The empty chairs of a friend table are the friends', until those present have been ready for so long. */
const FRIENDS_SECONDS = 30;
/** Where a game runs on, the bots take turns to get up, after so long without a change. */
const STAY_SECONDS = 90;

const areAlike = (a: Account, b: Account) => builtInFace(a.face, a.gender) === builtInFace(b.face, b.gender);

/** Brings in a free bot that looks like none of the players and is barred by none, with a purse for the stakes. */
export function bringBot(room: Room, players: User[], series?: Series) {
  const { base, minGold } = series ?? room.info;
  const start = Math.floor(room.random() * FAMILIAR);
  for (const id of BOTS.slice(start)) {
    const account = room.world.accounts.byId(id);
    if (!account || room.users.has(id)) continue;
    if (players.some((player) => player.account.blacklist.includes(id) || areAlike(player.account, account))) continue;
    const least = Math.max(minGold, base * 200, 20_000);
    account.gold = Math.min(Math.round((least * (1 + 3 * room.random())) / 10) * 10, room.info.maxGold || Infinity);
    return room.bring(account);
  }
}

function seatBot(table: Table) {
  const bot = bringBot(table.room, table.players, table.series);
  if (bot) table.admit(bot, table.emptyChairs[0], US_SIT);
}

/** The bots who may be asked to go. */
export const fillers = ({ players, series }: Table) =>
  players.filter(({ id, isBot, isHost }) => isBot && !isHost && id !== series?.owner);

function nextArrival(table: Table) {
  const { players, people, series } = table;
  if (!table.world.bots || players.length >= table.seating.fill || !table.emptyChairs.length) return undefined;
  if (series && people.some(({ isReady }) => !isReady)) return undefined;
  const isFirstGuest = series && people.length > 0 && !fillers(table).length;
  return { seconds: isFirstGuest ? FRIENDS_SECONDS : SIT_SECONDS, make: () => seatBot(table) };
}

function nextDeparture(table: Table) {
  const bots = fillers(table);
  const make = () => table.release(bots[Math.floor(table.room.random() * bots.length)]);
  return bots.length ? { seconds: STAY_SECONDS, make } : undefined;
}

/** What the bots do next at a table where no hand is being played, and how soon. */
export function nextBotMove(table: Table) {
  if (!table.game.start) return nextArrival(table) ?? nextDeparture(table);
  const resting = table.players.find(({ isBot, isReady }) => isBot && !isReady);
  if (!resting) return nextArrival(table);
  return { seconds: table.hands ? REST_SECONDS : READY_SECONDS, make: () => table.ready(resting) };
}

/** Empties the chair if a bot has it, for a person who wants it. */
export function makeWay(table: Table, chair: number) {
  const bot = table.seats[chair];
  if (bot?.isBot) table.release(bot);
}

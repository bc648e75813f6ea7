/** A past to look at: bots play it for a person, under the real rules, in a world of its own that costs nobody anything. */
import { gamesOf } from '../../src/base/vocabulary/editions.ts';
import { gameHas, games } from '../../src/base/vocabulary/games.ts';
import { DEFAULT_EDITION } from '../../src/editions.ts';
import { moduleOf } from '../games/index.ts';
import type { Account } from '../people/accounts.ts';
import { createWorld, type World } from '../world.ts';
import type { Bill } from './bills.ts';
import { Room } from './room.ts';
import { roomInfo } from './rooms.ts';

const FRIEND_ROOM = 5;
const MILLION = 1_000_000;
const STEP_SECONDS = 5;
/** No series takes so many steps. */
const MOST_STEPS = 5000;

/** Four bombs and the rocket for chair 0, which the highest room pays with millions. */
const GREAT_HAND = [3, 5, 7, 9].flatMap((rank) => [0x00, 0x10, 0x20, 0x30].map((suit) => suit | rank));

/**
 * One bill to be made. `room` is the id within the game, and `twist` marks an oddity: a series
 * dissolved after three hands, a win of more than a million, or a bill without tapes.
 */
interface Visit {
  kind: number;
  room: number;
  daysAgo: number;
  twist?: 'dissolved' | 'great' | 'unrecorded';
}

const PLAYED = games.filter(({ kind, chairs }) => chairs && gameHas(kind, 'bills'));
const everyGame = (room: number, daysAgo: number) => PLAYED.map(({ kind }): Visit => ({ kind, room, daysAgo }));
const bothSorts = (kind: number, daysAgo: number) => [FRIEND_ROOM, 2].map((room): Visit => ({ kind, room, daysAgo }));

/** The oldest first. */
const VISITS: Visit[] = [
  ...bothSorts(110, 12),
  ...bothSorts(106, 5),
  ...bothSorts(298, 1),
  ...bothSorts(299, 1),
  { kind: 110, room: FRIEND_ROOM, daysAgo: 0, twist: 'unrecorded' },
  { kind: 106, room: FRIEND_ROOM, daysAgo: 0, twist: 'dissolved' },
  { kind: 106, room: 4, daysAgo: 0, twist: 'great' },
  ...everyGame(3, 0),
  ...everyGame(FRIEND_ROOM, 0),
  ...everyGame(1, 0),
];

/** The local midnight that begins a day, in seconds. */
export function midnight(now: number, daysAgo: number) {
  const day = new Date(now * 1000);
  // The Date constructor carries days over months: the 3rd less 12 days falls in the month before,
  // and `daysAgo` of -1 gives tomorrow's midnight. Subtracting 86400 seconds instead would miss on
  // days when the clocks change.
  return new Date(day.getFullYear(), day.getMonth(), day.getDate() - daysAgo).getTime() / 1000;
}

/**
 * Plays one visit to its bill. A great visit starts over until chair 0 has won more than a
 * million.
 */
function play(stage: World, account: Account, visit: Visit): Bill {
  const { kind, room: id, twist } = visit;
  const room = new Room(roomInfo(kind, id), stage, moduleOf(kind));
  // A poor account is lent enough to sit down: with a minimum of 1000 and 500 in the purse it
  // plays with 2000. The clone keeps wins and losses away from the real account.
  const gold = Math.max(account.gold, 2 * room.info.minGold);
  const user = room.bring(structuredClone({ ...account, gold }), { isHost: true });
  user.isStandIn = true;
  if (twist === 'great')
    stage.fixedDeals.push({ kind, first: 0, heaps: [[...GREAT_HAND, 0x41], [], [], [0x42, 0x0b, 0x1b]] });
  const refusal = id === FRIEND_ROOM ? room.openFriendTable(user, '{}') : room.sitAtNumber(user, 0, 0);
  const { table } = user;
  if (!table) throw new Error(`No seat in the past: ${refusal}`);

  // Ends as soon as the recorder has kept a bill; the bound stops a table that never gets there,
  // after 25,000 seconds of play.
  for (let step = 0; step < MOST_STEPS && !stage.bills.all.length; step++) {
    if (twist === 'dissolved' && table.hands === 3) table.dissolve(table.players.at(-1));
    else stage.clock.advance(STEP_SECONDS);
  }
  table.close('');
  // Empties the stage's bills as well, because the loop above would end at once in the next visit
  // if one were left.
  const [bill] = stage.bills.all.splice(0);
  if (twist === 'unrecorded') bill.tapes.clear();
  // The bots do not always make the most of their bombs.
  return twist === 'great' && bill.players[0].score <= MILLION ? play(stage, account, visit) : bill;
}

export function playPast(world: World, account: Account) {
  const edition = world.editions.get(account.id) ?? DEFAULT_EDITION;
  const visits = VISITS.filter(({ kind }) => gamesOf(edition).some((game) => game.kind === kind && game.bill));
  const now = world.clock.now();
  const seed = world.chanceOf(`past ${account.id}`)() * 2 ** 32;
  // Without `company` the stage announces no great wins and its bots return no presents.
  const stage = createWorld({ seed, speed: 0, company: false, report: world.report });
  for (const [i, visit] of visits.entries()) {
    // Today's span ends now and not at midnight, so that no bill lies in the future.
    const [from, to] = [midnight(now, visit.daysAgo), Math.min(now, midnight(now, visit.daysAgo - 1))];
    // Spreads the bills by their place in the whole list: of nine visits the third ends at 3/10 of
    // its day. Later entries of one day thus end later, and none falls on either edge.
    const endedAt = from + ((to - from) * (i + 1)) / (visits.length + 1);
    // `endedAt` comes last to replace the time of the stage's own clock.
    world.bills.keep({ ...play(stage, account, visit), endedAt });
  }
  stage.accounts.close();
}

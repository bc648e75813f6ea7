/**
 * The people whom the server plays. `Accounts` hands them out like any account, but they cannot log on, and only their
 * shares are saved: all else is as given here at each start, and a family may then adjust its own troupe.
 */
import { MEMBER_MONTHLY } from '../../src/base/model/membership.ts';
import * as Item from '../../src/base/vocabulary/items.ts';
import type { Account } from './accounts.ts';
import { nicknameOf } from './nicknames.ts';

/** How many each has. A troupe takes the next thousand ids, so a new one goes last. */
const TROUPES = {
  /** Sit and watch at the tables. Whoever seats one gives them the purse for that room. */
  tables: 1000,
  /** Keep a lone player company as friends. */
  regulars: 2,
  /** The charm contest's. */
  crowd: 600,
  /** Fill a long list of friends. */
  friends: 300,
  /** Send and claim red packets. */
  packets: 12,
};
export type Troupe = keyof typeof TROUPES;

const FIRST_ID = 900_001;
const IDS_A_TROUPE = 1000;
/** Of the built-in faces, the odd ones are men. */
const FACES = 20;
const MEMBER_SECONDS = 300 * 86_400;
export const PORTRAITS = '/portraits/';
export const portraitOf = (id: number) => `${PORTRAITS}${id}.png`;

const range = (length: number, first: number) => Array.from({ length }, (_, n) => first + n);

const TABLE_BADGES = [MEMBER_MONTHLY | 3, 1, 5];
const ALL_BADGES = [...range(12, 1), ...range(11, MEMBER_MONTHLY | 1)];
const FANCY_DRESS = [
  [Item.TXK_LONG, Item.CHAT_BUBBLE_LONG],
  [Item.TXK_MOON, Item.CHAT_BUBBLE_MOON],
  [Item.TXK_2025, Item.CHAT_BUBBLE_2025],
  [Item.TXK_RICH_SOON],
  [Item.TXK_CAISHEN, Item.CHAT_BUBBLE_CAISHEN],
  [Item.TXK_ML_KING, Item.CHAT_BUBBLE_ML_KING],
];

function membersDress(order: number) {
  if (order & MEMBER_MONTHLY) return [Item.TXK_MONTH, Item.CHAT_BUBBLE_MONTH];
  return order < 5 ? [Item.TXK_YEAR, Item.CHAT_BUBBLE_YEAR] : [Item.TXK_YEAR_5, Item.CHAT_BUBBLE_YEAR_5];
}

/** Of eight people in a row a woman and a man are members, and another wears something fancy. */
function looksOf(n: number, badges: number[]) {
  const [row, place] = [Math.floor(n / 8), n % 8];
  const member = [2, 5].indexOf(place);
  if (member < 0) return { memberOrder: 0, wears: place === row % 2 ? FANCY_DRESS[row % FANCY_DRESS.length] : [] };
  const memberOrder = badges[(2 * row + member) % badges.length];
  return { memberOrder, wears: membersDress(memberOrder) };
}

/** Where their voice messages are: `reply_<number>_<gender>.mp3`. */
export const BOT_VOICES = '/storage/VOICE/company/';

export const isPlayed = (id: number) => id >= FIRST_ID;

export const isPlayedName = (nickname: string) =>
  Array.from({ length: Object.values(TROUPES).reduce((sum, size) => sum + size) }, (_, serial) =>
    nicknameOf(serial),
  ).includes(nickname);

export const idsOf = (troupe: Troupe) =>
  range(TROUPES[troupe], FIRST_ID + Object.keys(TROUPES).indexOf(troupe) * IDS_A_TROUPE);

/** What sets a played person apart from a newcomer; nothing for an id that is nobody's. */
export function playedPerson(id: number, now: number) {
  const sizes = Object.values(TROUPES);
  const troupe = Math.floor((id - FIRST_ID) / IDS_A_TROUPE);
  const n = (id - FIRST_ID) % IDS_A_TROUPE;
  if (!Number.isInteger(id) || !isPlayed(id) || !(n < sizes[troupe])) return undefined;
  const serial = sizes.slice(0, troupe).reduce((sum, size) => sum + size, n);
  const { memberOrder, wears } = looksOf(n, troupe ? ALL_BADGES : TABLE_BADGES);
  const given: Partial<Account> = {
    nickname: nicknameOf(serial),
    gender: serial % 2,
    face: serial % FACES || FACES,
    faceUrl: portraitOf(id),
    gold: 20_000 + ((serial * 7919) % 900) * 530,
    diamonds: 20 + ((serial * 37) % 300),
    charm: 3000,
    experience: 300,
    wins: 60 + ((serial * 53) % 240),
    losses: 60 + ((serial * 71) % 220),
    memberOrder,
    memberUntil: memberOrder && Math.floor(now) + MEMBER_SECONDS,
  };
  return { given, wears };
}

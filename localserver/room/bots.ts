/** The company that a lone player gets: who the bots are, when they sit down and when they are ready. */
import { US_NULL, US_READY, US_SIT } from '../../src/base/messages/def/GlobalDef.ts';
import { builtInFace } from '../../src/base/pictures/builtInFaces.ts';
import { type Account, newAccount } from '../accounts.ts';
import type { Table } from './table.ts';
import { User } from './user.ts';

const FIRST_ID = 900_001;
/** Women and men in turn. */
const NAMES = (
  '小桥流水 半盏清茶 糖醋小排 南山老翁 栀子花开 云游四海 月下海棠 隔壁王叔 红豆汤圆 江畔听风 桃花酿 一苇渡江 ' +
  '杨枝甘露 松间明月 初夏微凉 青石巷 晚风轻轻 老街棋王 芝麻糖 长安少年 荷塘月色 醉卧东篱 橘子汽水 踏雪寻梅'
).split(' ');
/** Of the built-in faces, the odd ones are men. */
const FACES = 20;
const BOT_COUNT = 2400;

const SIT_SECONDS = 0.9;
const READY_SECONDS = 0.7;
/** A bot reads the result before it is ready again. */
const REST_SECONDS = 1.6;
/** The empty chairs of a friend table are the friends', until those present have been ready for so long. */
const FRIENDS_SECONDS = 30;

/** The account of a bot, without its purse; none for any other id. */
export function botAccount(id: number) {
  const n = id - FIRST_ID;
  if (n < 0 || n >= BOT_COUNT) return undefined;
  const record = { wins: 60 + ((n * 53) % 240), losses: 60 + ((n * 71) % 220), experience: 300 };
  return newAccount(id, {
    nickname: NAMES[n % NAMES.length],
    gender: n % 2,
    face: n % FACES || FACES,
    charm: 3000,
    ...record,
  });
}

const areAlike = (a: Account, b: Account) =>
  a.nickname === b.nickname || builtInFace(a.face, a.gender) === builtInFace(b.face, b.gender);

function seatBot(table: Table) {
  const { room, players } = table;
  const start = Math.floor(room.random() * NAMES.length);
  for (let id = FIRST_ID + start; ; id++) {
    const account = botAccount(id);
    if (!account) return;
    if (room.users.has(id) || table.bars(id)) continue;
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

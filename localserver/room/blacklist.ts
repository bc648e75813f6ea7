/** Kicking a user off the table, and the blacklist that keeps one away for good. */
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import { TXK_MOREN } from '../../src/base/vocabulary/index.ts';
import { itemFamily, TRK_1_TIME } from '../../src/base/vocabulary/items.ts';
import { TRK_1_TIME_DIAMOND } from '../../src/base/vocabulary/prices.ts';
import { base64 } from '../texts.ts';
import * as say from './messages.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

const KICK_CARDS = 1;
const BLACKLIST_CARDS = 3;
const YEAR = 12;
const PAGE = 4;
/** What an answer has the client do. */
const [REFILLS_LIST, CLOSES_CARD] = [0, 1];

/** Yearly members count by whole years. */
const rankOf = (months: number) => (months < YEAR ? months : months - (months % YEAR));

/** How many a blacklist takes. */
const limitOf = ({ memberMonths }: User) => 10 + 10 * Math.floor(memberMonths / YEAR);

function refusalOf(table: Table, kicker: User, target: User, forGood: boolean) {
  const [own, other] = [kicker, target].map(({ memberMonths }) => rankOf(memberMonths));
  if (forGood && own < YEAR) return '只有年会员才能拉黑他人！';
  if (own <= other) return `只能${forGood ? '拉黑' : '踢'}比自己会员等级低的用户！`;
  if (target.isBound) return '牌局还没有结束，请稍后再试';
  if (target.id === table.series?.owner) return '不能请房主离开';
  return forGood && kicker.account.blacklist.length >= limitOf(kicker) ? '您的黑名单已满' : undefined;
}

/** The number of cards says which it is: a kick, or the blacklist as well. */
export function kick(table: Table, kicker: User, target: User, { cnt }: GF.CMD_GF_DeductItem) {
  if (cnt !== KICK_CARDS && cnt !== BLACKLIST_CARDS) return;
  const { account } = kicker;
  const forGood = cnt === BLACKLIST_CARDS;
  const refusal = refusalOf(table, kicker, target, forGood);
  if (refusal) return kicker.notify(refusal);
  if (!kicker.spend(TRK_1_TIME, cnt, { currency: 'diamonds', amount: TRK_1_TIME_DIAMOND })) return;
  if (forGood) account.blacklist = [...new Set(account.blacklist).add(target.id)];
  table.room.world.accounts.save();
  target.sendAway(`${account.nickname}不想和你同桌，你已被请出牌桌`);
  for (const viewer of table.viewers) viewer.notify(`${target.account.nickname}被${account.nickname}请出了牌桌`);
  const closeCard = new GF.CMD_GF_ManageUserResp({ targetUserId: target.id, falg: CLOSES_CARD });
  kicker.send([GF.MDM_GF_FRAME, GF.SUB_GF_MANAGE_USER_RESP, closeCard]);
}

/** A page beyond the end gives the last one, which is what is left to show after a removal. */
export function blacklistPage(user: User, { type, pageNum: asked }: GF.CMD_GF_ManageList) {
  const own = user.account;
  const { accounts, clock } = user.room.world;
  const listed =
    type === GF.BARRING_ME
      ? accounts.filter(({ blacklist }) => blacklist.includes(own.id))
      : own.blacklist.flatMap((id) => accounts.byId(id) ?? []);
  const totalPage = Math.ceil(listed.length / PAGE);
  const pageNum = Math.max(1, Math.min(asked, totalPage));
  const rows = listed.slice((pageNum - 1) * PAGE, pageNum * PAGE);
  const texts = rows.flatMap(({ nickname, faceUrl }, row) => [
    [`nickName${row}`, base64(nickname)],
    [`faceUrl${row}`, faceUrl],
  ]);
  return new GF.CMD_GF_ManageListResp({
    type,
    pageNum,
    totalPage,
    count: rows.length,
    blackCount: own.blacklist.length,
    blackLimit: limitOf(user),
    userId: rows.map(({ id }) => id),
    diamond: rows.map(({ diamonds }) => diamonds),
    gold: rows.map(({ gold }) => Math.min(gold, 2 ** 31 - 1)),
    charm: rows.map(({ charm }) => charm),
    frameItemId: rows.map(({ dress }) => dress.find((item) => itemFamily(item) === itemFamily(TXK_MOREN)) ?? 0),
    memberOrder: rows.map((account) => say.memberMonths(account, clock.now())),
    ...Object.fromEntries(texts),
  });
}

/** Takes a user off the player's blacklist. Nobody gets on it this way: that costs cards. */
export function pardon({ account, room }: User, request: GF.CMD_GF_ManageUser) {
  const { type, isAdd, targetUserId } = request;
  const isDone = type === GF.BARRED_BY_ME && !isAdd && account.blacklist.includes(targetUserId);
  if (isDone) account.blacklist = account.blacklist.filter((id) => id !== targetUserId);
  room.world.accounts.save();
  return new GF.CMD_GF_ManageUserResp({ ...request, falg: isDone ? REFILLS_LIST : CLOSES_CARD });
}

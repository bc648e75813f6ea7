/*
 * Sends table requests as guests of a room and checks the packets and account values that come of
 * them. `company` seats two players with a watcher behind the second. `give`, `kick` and `use`
 * then send frames for one of the guests, and the tests read the last packet of a kind, all of
 * them, or the sum of `news()`. Many bodies carry false senders, chairs, lengths or amounts, so
 * that an expected value also shows whose word counted. Stock and prices run through the tests in
 * order, so a request often depends on what the ones before it used up.
 */
import { expect, test } from 'vitest';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import { CMD_GR_UserInfo, CMD_GR_UserItem } from '../../src/base/messages/game/CMD_Game.ts';
import * as Items from '../../src/base/vocabulary/items.ts';
import { forget, type Guest, openRooms } from '../../test/fixtures/roomGuests.ts';
import type { Account } from '../people/accounts.ts';

/**
 * Joined to an order by `|`, so `MONTHLY | 11` is 139. The kick table below expects such a member
 * to fail against a plain order of 1, so the raw numbers can't be compared.
 */
const MONTHLY = 0x80;
/**
 * `memberUntil` counts seconds, hence the division; one day ahead keeps the membership running
 * throughout a test.
 */
const member = (memberOrder: number) => ({ memberOrder, memberUntil: Date.now() / 1000 + 86_400 });

/**
 * The order of entering matters: `me` gets chair 0 and `you` chair 1, and the expected chairs
 * below rest on that.
 */
function company(first: Partial<Account> = {}, second: Partial<Account> = {}) {
  const rooms = openRooms();
  const [me, you] = [first, second].map((who) => rooms.enter(1, who).sit().look());
  const watcher = rooms.enter().watch(you).look();
  // The packets of sitting down must be gone, or exact lists such as [19, 22, 20] would begin with
  // arrivals.
  forget(me, you, watcher);
  return { ...rooms, me, you, watcher };
}

/**
 * Sender, chair and `charmAdd` are false on purpose. The server takes only `toUserId` and `itemId`
 * from this body, so a million of charm must not show up anywhere.
 */
const give = (from: Guest, toUserId: number, itemId: number) =>
  from.frame(310, new GF.CMD_GF_SendTableItem({ fromUserId: 1, fromChairId: 9, toUserId, itemId, charmAdd: 1e6 }));
/**
 * `cnt` is the number of cards: 1 asks for a kick, 3 for one that puts the target on the blacklist
 * as well.
 */
const kick = (from: Guest, target: Guest, cnt: number) =>
  from.frame(313, new GF.CMD_GF_DeductItem({ itemId: 4001, cnt, toUserId: target.id }));

test('chat, voice and gifts reach the whole table under the true sender', () => {
  const { me, you, watcher } = company();
  me.frame(200, new GF.CMD_GF_UserChat({ dwSendUserID: you.id, wChatLength: 400, szChatMessage: 'hi' }), 19);
  me.frame(309, new GF.CMD_GF_Voice({ userid: you.id, chair: 1, sec: 3, url: 'a.mp3', urllen: 99 }), 22);
  me.frame(303, new GF.CMD_GF_SendGift({ from: 1, to: 77, fromuserid: you.id, touserid: you.id, gift: 3001 }));
  for (const guest of [me, you, watcher]) {
    // The sender hears their own messages too, and the full list proves that nothing else was
    // sent.
    expect(guest.packets.map(({ size }) => size)).toEqual([19, 22, 20]);
    // The claimed length of 400 is replaced: 'hi' goes out as 3, one more than its characters,
    // while the voice address 'a.mp3' goes out as exactly 5.
    expect(guest.last(101, 200, GF.CMD_GF_UserChat)).toMatchObject({ dwSendUserID: me.id, wChatLength: 3 });
    expect(guest.last(101, 309, GF.CMD_GF_Voice)).toMatchObject({ userid: me.id, chair: 0, urllen: 5 });
    expect(guest.last(101, 303, GF.CMD_GF_SendGift)).toMatchObject({ from: 0, to: 1, fromuserid: me.id });
  }
});

test('a present takes the item, then its price, and then is refused', () => {
  // Enough for two presents of this item: one from stock, one for the single diamond.
  const { me, you } = company({ diamonds: 1, items: { 3001: { count: 1, until: 0 } } });
  give(me, you.id, 3001);
  expect({ diamonds: me.account.diamonds, left: me.last(2, 320, CMD_GR_UserItem).size }).toEqual({
    diamonds: 1,
    left: 0,
  });
  give(me, you.id, 3001);
  expect(me.last(2, 110, CMD_GR_UserInfo).diamond).toBe(0);
  // Neither stock nor diamonds are left now. The refused present leaves no echo, so four requests
  // give only three entries below.
  expect(give(me, you.id, 3001).notice.text).toContain('钻石数量不足');
  // This one is priced in gold, so it works with no diamonds: 60,000 falls to 59,000.
  give(me, you.id, 3008);
  expect(you.all(101, 310, GF.CMD_GF_SendTableItem)).toMatchObject(
    [1000, 1000, -200].map((charmAdd) => ({ fromUserId: me.id, fromChairId: 0, toChairId: 1, charmAdd })),
  );
  // 1000 + 1000 - 200 makes the charm of 1800.
  expect({ gold: me.account.gold, charm: you.last(2, 110, CMD_GR_UserInfo).charm }).toEqual({
    gold: 59_000,
    charm: 1800,
  });
});

test('no present goes to oneself or to a stranger, from a watcher, or is any other item', () => {
  const { me, you, watcher, enter } = company();
  give(me, me.id, 3005);
  // This guest has entered the room but is at no table, so the search among the table's users
  // finds nobody.
  give(me, enter().id, 3005);
  give(watcher, you.id, 3005);
  give(me, you.id, 4001);
  expect({ news: you.news(), gold: me.account.gold, watchersGold: watcher.account.gold }).toEqual({
    news: '',
    gold: 60_000,
    watchersGold: 60_000,
  });
});

test("a request to look goes from a player's own watcher to that player alone", () => {
  const { me, you, watcher } = company();
  // Refused because the watcher is behind chair 1, not 0. The next request fails as well, since
  // players have no handler for it.
  watcher.frame(305, new GF.CMD_GF_ApplyLook({ chairid: 0, userid: me.id }));
  me.frame(305, new GF.CMD_GF_ApplyLook({ chairid: 1, userid: you.id }));
  watcher.frame(305, new GF.CMD_GF_ApplyLook({ chairid: 1, userid: you.id }));
  expect([me, you, watcher].map((guest) => guest.news())).toEqual(['', '101/305', '']);
});

// Each row gives the kicker, the target, the number of cards and a part of the refusal. A
// `memberUntil` of 5 is long past. Three cards cost 12 diamonds, so 11 are one too few.
test.each<[string, Partial<Account>, Partial<Account>, number, string]>([
  ['without membership', {}, {}, 1, '等级低'],
  ['with one that has run out', { memberOrder: 3, memberUntil: 5 }, {}, 1, '等级低'],
  ['of an equal', member(1), member(1), 1, '等级低'],
  ['of a yearly member by a monthly one', member(MONTHLY | 11), member(1), 1, '等级低'],
  ['for good by a monthly member', member(MONTHLY | 2), {}, 3, '年会员'],
  ['without the diamonds', { ...member(1), diamonds: 11 }, {}, 3, '钻石数量不足'],
])('a kick %s is refused and costs nothing', (_, kicker, target, cards, text) => {
  const { me, you } = company(kicker, target);
  expect(kick(me, you, cards).notice).toEqual({ closes: false, text: expect.stringContaining(text) });
  // Accounts start with 20 diamonds unless a row says otherwise. The empty blacklist shows that a
  // refused kick for good leaves no entry behind.
  expect({ news: you.news(), diamonds: me.account.diamonds, blacklist: me.account.blacklist }).toEqual({
    news: '',
    diamonds: kicker.diamonds ?? 20,
    blacklist: [],
  });
});

test('a kick that has nobody to kick, or comes from a watcher, is answered', () => {
  const { me, you, watcher } = company(member(1));
  you.channel.close();
  expect([me, watcher].map((kicker) => kick(kicker, you, 1).notice.text)).toEqual([
    '对方已经不在牌桌上了',
    '旁观玩家不能踢人或拉黑他人',
  ]);
});

test('nobody is kicked out of a running hand', () => {
  const { me, you, enter } = company(member(1));
  // A hand needs enough players, all ready, so a third guest joins. The kicker outranks the
  // target, which leaves the running hand as the only reason to refuse.
  for (const player of [me, you, enter().sit().look()]) player.ready();
  expect(kick(me, you, 1).notice.text).toContain('没有结束');
});

test('the blacklist keeps a user from the table until they are taken off it', () => {
  const { me, you, enter } = company({ ...member(1), items: { 4001: { count: 1, until: 0 } } });
  // Type 2 lists whom the user has barred, type 3 who has barred the user. Page 9 doesn't exist,
  // and the answer falls back to page 1.
  const list = (guest: Guest, type: number) =>
    guest.frame(337, new GF.CMD_GF_ManageList({ type, pageNum: 9 })).last(101, 338, GF.CMD_GF_ManageListResp);
  const manage = (isAdd: number) =>
    me
      .frame(335, new GF.CMD_GF_ManageUser({ type: 2, isAdd, targetUserId: you.id }))
      .last(101, 336, GF.CMD_GF_ManageUserResp);

  // One of the three cards is in stock and two are bought at 4 diamonds each: 20 - 8 = 12.
  kick(me, you, 3);
  expect({ closes: you.notice.closes, diamonds: me.account.diamonds }).toEqual({ closes: true, diamonds: 12 });
  expect(enter(1, you.account).watch(me).refusal).toContain('不想和你同桌');
  // The same account may still play in this room, but is seated at table 1 instead of 0.
  const again = enter(1, you.account).sit().look();
  expect(again.placeOf()?.[0]).toBe(1);
  expect(list(me, 2)).toMatchObject({ pageNum: 1, totalPage: 1, count: 1, userId: [you.id, 0, 0, 0] });
  expect(list(again, 3)).toMatchObject({ userId: [me.id, 0, 0, 0], memberOrder: [12, 0, 0, 0] });

  // A `falg` of 0 means done. Adding is refused here, the first pardon works, and the second finds
  // nobody left to pardon; the calls must run in this order.
  expect([manage(1).falg, manage(0).falg, manage(0).falg]).toEqual([1, 0, 1]);
  expect(again.sit(1).placeOf()?.[0]).toBe(0);
});

const use = (from: Guest, itemId: number, cnt: number) => from.frame(313, new GF.CMD_GF_DeductItem({ itemId, cnt }));
const blessingsSeen = (guest: Guest) => guest.all(101, 334, GF.CMD_GF_OpenBlessing);

// `stock` always counts item 2002, of which there are two at the start. Five of them take both and
// buy three at 3 diamonds: 20 - 9 = 11. Item 2001 costs 2, so ten use up all 20 diamonds and
// eleven are refused. Two counter days at once are no valid order.
test.each([
  { item: 2002, count: 2, stock: 0, diamonds: 20, isTaken: true },
  { item: 2002, count: 5, stock: 0, diamonds: 11, isTaken: true },
  { item: 2001, count: 10, stock: 2, diamonds: 0, isTaken: true },
  { item: 2003, count: 6, stock: 2, diamonds: 20, isTaken: false },
  { item: 2001, count: 11, stock: 2, diamonds: 20, isTaken: false },
  { item: 2002, count: -1, stock: 2, diamonds: 20, isTaken: false },
  { item: 1001, count: 2, stock: 2, diamonds: 20, isTaken: false },
])('$count of item $item leave $stock in stock and $diamonds diamonds', ({ item, count, stock, diamonds, isTaken }) => {
  const { me, you } = company({ items: { 2002: { count: 2, until: 0 } } });
  use(me, item, count);
  expect({ stock: me.account.items[2002].count, diamonds: me.account.diamonds }).toEqual({ stock, diamonds });
  expect(blessingsSeen(you)).toMatchObject(isTaken ? [{ chairId: 0, userId: me.id, type: 2 }] : []);
});

test('only a player opens a blessing, under their true name, and none ends unpaid', () => {
  const { me, you, watcher } = company();
  // Of these four requests only the player's type 1 is shown. Type 2 tells of a paid blessing and
  // comes from the server alone.
  for (const guest of [me, watcher])
    for (const type of [1, 2]) guest.frame(334, new GF.CMD_GF_OpenBlessing({ chairId: 1, userId: you.id, type }));
  use(watcher, 2001, 1);
  expect(blessingsSeen(you)).toMatchObject([{ chairId: 0, userId: me.id, type: 1 }]);
  expect(watcher.account.diamonds).toBe(20);
});

test('days of the counter add up as seconds left, until the diamonds run out', () => {
  const { me, world } = company({ diamonds: 17 });
  use(me, 1001, 1);
  world.clock.advance(400);
  // A day costs 6: 17 falls to 11, then to 5, and the third is refused. Two days less the 400
  // seconds gone by are left.
  use(use(me, 1001, 1), 1001, 1);
  expect(me.last(2, 320, CMD_GR_UserItem).items.split('|')).toContain(`1001,1,${2 * 86_400 - 400}`);
  expect({ diamonds: me.account.diamonds, notice: me.notice.text }).toEqual({
    diamonds: 5,
    notice: '钻石数量不足，请前往商城购买',
  });
});

test("a day's charm is limited up and down alike, may fall below zero, and a kind giver gains a tenth", () => {
  const { me, you, world } = company({ diamonds: 1000 });
  const [cupid, gun] = [Items.MLDJ_CUPID_1_TIME, Items.MLDJ_GUN_1_TIME];
  // Ups and downs count together: 1000 and nine times 1000 make 10,000, after which the tenth gun
  // and the last cupid add 0. The receiver ends at 1000 - 9000 = -8000.
  for (const item of [cupid, ...Array(10).fill(gun), cupid]) give(me, you.id, item);
  const echoes = you.all(101, 310, GF.CMD_GF_SendTableItem).map(({ charmAdd }) => charmAdd);
  expect(echoes).toEqual([1000, ...Array(9).fill(-1000), 0, 0]);
  expect(you.all(101, 339, GF.CMD_GF_BroadCharm)).toMatchObject([{ chairId: 0, userId: me.id, charm: 100 }]);
  expect({ giver: me.account.charm, receiver: you.account.charm }).toEqual({ giver: 100, receiver: -8000 });
  world.clock.advance(86_400);
  give(me, you.id, gun);
  expect(you.account.charm).toBe(-9000);
});

test('a bot returns a present, once', () => {
  const { enter, world } = openRooms({ bots: true, company: true });
  const me = enter().sit().look();
  world.clock.advance(3);
  const bot = [...world.roomUsers.values()].filter(({ isBot }) => isBot)[0];
  give(me, bot.id, Items.MLDJ_ROSE_1_TIME);
  world.clock.advance(15);
  // Exactly two presents: the bot's answer must not set off another.
  expect(me.all(101, 310, GF.CMD_GF_SendTableItem).map(({ toUserId }) => toUserId)).toEqual([bot.id, me.id]);
});

test('a watcher, who sees the badge too, gets the day of the counter that they agree to buy', () => {
  const { watcher } = company();
  use(watcher, 1001, 1);
  expect(watcher.account.diamonds).toBe(14);
  expect(watcher.last(2, 320, CMD_GR_UserItem).items).toContain('1001,1,86400');
});

/*
 * Seats several simulated players at a bare table and checks what passes between them: presents,
 * blessings, kicks, the blacklist, invitations and clock skins. A test posts the notification that
 * a panel would post, or pushes a server message, lets `flow` settle the exchange, and then reads
 * spies, box texts and accounts. What is expected before `flow` must happen at once on the client.
 * `me` is the account on the server's side, so comparing it with the global data checks that both
 * sides agree.
 */
import { expect, test, vi } from 'vitest';
import type { Account } from '../../../localserver/people/accounts.ts';
import { flow, headAt, useBareTable } from '../../../test/fixtures/bareTable.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { isShown, pass, resize, tap, texts } from '../../../test/stage.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { MEMBER_MONTHLY } from '../../base/lobby_define.ts';
import * as GF from '../../base/messages/frame/GlobalFrame.ts';
import * as GR from '../../base/messages/game/CMD_Game.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { frameOf, loadSheets, Sprite, sprite } from '../../engine/index.ts';
import { GameBlessLayer } from '../blessing/GameBlessLayer.ts';
import { HN_MODE_INVITE, HN_MODE_NORMAL, HN_MODE_SIT } from '../Constant.ts';

/**
 * Called without its object, so the method must not depend on a `this` given by the call.
 */
const post = NotificationCenter.postNotification;
/**
 * Gives an account one kind of item. Spreading two of these into one account would leave just the
 * second, because `items` is replaced whole.
 */
const owning = (item: number, count: number) => ({ items: { [item]: { count, until: 0 } } });
/**
 * The end is in seconds and lies a day ahead, so the membership cannot run out during a test.
 */
const years = (memberOrder: number) => ({ memberOrder, memberUntil: Date.now() / 1000 + 86_400 });
/**
 * The monthly mark is a flag on top of the order, so orders cannot be compared as plain numbers: a
 * yearly 1 outranks a monthly 11.
 */
const months = (count: number) => years(count | MEMBER_MONTHLY);

/** The player on chair 0 at view seat 1; the others follow at view seats 2 and 0. */
async function company(own: Partial<Account>, ...others: Partial<Account>[]) {
  // The guests come after the player's own visit and in the order given, which is what puts them
  // on chairs 1 and 2. The `flow` at the end lets the scene hear of them before the test acts.
  const stage = useBareTable(own);
  const scene = await stage.visit(1);
  const guests = others.map((who) => stage.enter(1, who).sit().look());
  await flow();
  return { ...stage, scene, guests };
}

// Two receivers and five rounds make ten presents, of which nine go out. Four come from the stock
// and the other five cost one diamond each, so 6 diamonds become 1.
test('five in a row to the whole table go out in waves a second apart, and skip who has left', async () => {
  const { me, scene, guests } = await company({ diamonds: 6, ...owning(3003, 4) }, { charm: 9000 }, { charm: 9000 });
  const PlayAnim = vi.spyOn(scene.m_pGameAnimationLayer, 'PlayAnim');
  post(Words.GAMEPROPSENDALL, { m_iNumID: 0, m_nSelIndex: 3003, m_nSendTimes: 5 });
  const flown: number[] = [];
  for (let second = 0; second < 6; second++) {
    await flow();
    flown.push(PlayAnim.mock.calls.length);
    // The guest leaves after the fourth wave has been counted, so the fifth is the first to lack a
    // receiver.
    if (second === 3) guests[1].channel.close();
    await flow();
    pass(1);
  }
  // Four waves of two make 8, the last wave adds 1, and the sixth second adds nothing.
  expect(flown).toEqual([2, 4, 6, 8, 9, 9]);
  expect(PlayAnim.mock.calls.slice(0, 2)).toEqual([2, 0].map((view) => [headAt(1), headAt(view), 7, -1000]));
  expect({ held: me.diamonds, shown: g_the_global_data.get_self_diamond() }).toEqual({ held: 1, shown: 1 });
});

// Each row sits at the edge of what can be paid for. Five rounds to two players need ten presents;
// with 4 in stock, 6 must be bought. At one diamond each, 5 are too few; at 1000 gold each, 5999
// falls short by one and 6000 is enough. The last row owns no presents and buys both.
test.each([
  [{ diamonds: 5, ...owning(3001, 4) }, 3001, 5, '钻石数量不足，请前往商城购买', 0],
  [{ gold: 5999, ...owning(3005, 4) }, 3005, 5, '金币数量不足，请前往商城购买', 0],
  [{ gold: 6000, ...owning(3005, 4) }, 3005, 5, undefined, 2],
  [{ diamonds: 2 }, 3001, 1, undefined, 2],
])('%j gives %i × %i to two others', async (own, m_nSelIndex, m_nSendTimes, refusal, flown) => {
  const { scene } = await company(own, {}, {});
  const PlayAnim = vi.spyOn(scene.m_pGameAnimationLayer, 'PlayAnim');
  post(Words.GAMEPROPSENDALL, { m_iNumID: 0, m_nSelIndex, m_nSendTimes });
  // No time passes here, so an order of five rounds shows just its first wave of two.
  await flow();
  expect({ box: boxText(), flown: PlayAnim.mock.calls.length }).toEqual({ box: refusal, flown });
});

test('presents, charm and blessings show at their seats; an odd one skips only itself', async () => {
  // Spied on the prototype before the table exists, so calls made while the scene is being set up
  // are counted as well.
  const [blessed, finished, placed] = (
    ['showPlayerBlessing', 'showBlessingFinishAni', 'setSelfUseAniPosition'] as const
  ).map((name) => vi.spyOn(GameBlessLayer.prototype, name));
  const { me, scene, serverSays, line } = await company({}, {});
  const flown = vi.spyOn(scene.m_pGameAnimationLayer, 'PlayAnim');
  const charmed = vi.spyOn(scene.m_pGameAnimationLayer, 'playCharmAni');
  // Chair 1 holds the guest, while 3 and -1 are no chairs of this table. The single calls expected
  // below show that the odd ones are passed over without stopping the messages that follow.
  for (const chairId of [1, 3, -1]) {
    await serverSays(310, new GF.CMD_GF_SendTableItem({ fromUserId: me.id, toChairId: chairId, itemId: 77 }));
    await serverSays(339, new GF.CMD_GF_BroadCharm({ chairId, charm: 200 }));
    await serverSays(334, new GF.CMD_GF_OpenBlessing({ chairId, userId: 5, type: 1 }));
    await serverSays(334, new GF.CMD_GF_OpenBlessing({ chairId, type: 2 }));
  }
  await serverSays(334, new GF.CMD_GF_OpenBlessing({ chairId: 0, type: 2 }));
  // Bodies of two zero bytes, to show that a malformed message neither adds an animation nor cuts
  // the line.
  for (const sub of [306, 307, 310, 334, 336, 338, 339, 402, 403]) await serverSays(sub, new Uint8Array(2));

  expect(flown.mock.calls).toEqual([[headAt(1), headAt(2), 77, 0]]);
  expect(charmed.mock.calls).toEqual([[200, headAt(2), 2]]);
  expect(blessed.mock.calls).toEqual([[5, 2, headAt(2)]]);
  expect(finished.mock.calls).toEqual([[2, { ...headAt(2), y: 310 }]]);
  expect(placed.mock.calls).toEqual([[{ ...headAt(1), y: 310 }, 1]]);
  resize(1386, 640);
  pass(0.2);
  resize();
  // No time passes after the size is put back, so the last call is still the one for the wide
  // stage: x has moved by 213 and y has stayed at 310.
  expect(placed.mock.lastCall).toEqual([{ x: headAt(1).x + 213, y: 310 }, 1]);
  expect({ toast: texts('ToastLayer'), isCut: line().closed }).toEqual({
    toast: ['单用户魅力值加减已达今日上限'],
    isCut: false,
  });
});

const [KICK, BAR] = [1, 2];
// Rank is checked before price. The first four rows fail on rank, or on barring without a yearly
// membership. The others reach the price of 4 diamonds a card: a kick takes one card, barring
// takes three for 12, and with one card in hand the two missing cost 8. Both players remaining
// shows that nothing was done yet.
test.each([
  [KICK, months(3), months(5), '该用户会员等级比您高，只能踢比自己会员等级低的用户！'],
  [KICK, months(11), years(1), '该用户会员等级比您高，只能踢比自己会员等级低的用户！'],
  [BAR, years(2), years(2), '该用户会员等级与您相同，只能拉黑比自己会员等级低的用户！'],
  [BAR, months(11), {}, '只有年会员才能拉黑他人！'],
  [KICK, months(3), months(2), '踢人卡不足，是否花4颗钻石购买一张踢人卡？'],
  [BAR, years(1), months(11), '踢人卡不足，是否花12颗钻石购买三张踢人卡？'],
  [BAR, { ...years(1), ...owning(4001, 1) }, {}, '拉黑用户需要3张踢人卡，是否花8颗钻石补齐3张踢人卡？'],
])('deed %i of %j on %j is refused or priced', async (type, own, other, text) => {
  const { guests, scene } = await company(own, other);
  post(Words.MSG_TIREN_ACTION, { type, userid: guests[0].id });
  await flow();
  expect({ box: boxText(), players: scene.players().length }).toEqual({ box: text, players: 2 });
});

test('a kick spends the card, then asks about diamonds, and stops when they are gone too', async () => {
  // One card and 7 diamonds cover exactly two kicks: the card, then 4 diamonds. The 3 that are
  // left do not buy another.
  const { me, scene, guests, enter } = await company({ ...months(1), ...owning(4001, 1), diamonds: 7 }, {}, {});
  const kick = async (userid: number, button?: string) => {
    post(Words.MSG_TIREN_ACTION, { type: KICK, userid });
    // The tap comes before `flow`, so the question must be up as soon as the notification has been
    // posted.
    if (button) tap(button);
    await flow();
  };
  await kick(guests[0].id);
  expect({ box: boxText(), diamonds: me.diamonds, players: scene.players().length }).toEqual({
    box: undefined,
    diamonds: 7,
    players: 2,
  });
  g_the_global_data.setSelfProps(0, '4001,0,0', 1);
  await kick(guests[1].id, 'btn_ok');
  expect({ diamonds: me.diamonds, players: scene.players().length }).toEqual({ diamonds: 3, players: 1 });
  // A third guest is needed because both others are gone by now. This kick still asks, and is
  // refused after the OK.
  const third = enter().sit().look();
  await flow();
  await kick(third.id, 'btn_ok');
  expect({ box: boxText(), players: scene.players().length }).toEqual({
    box: '钻石数量不足，请前往商城购买',
    players: 2,
  });
  await kick(me.id);
  expect(boxText()).toBe('不能踢自己！');
});

test('a kick may be answered only by who goes, and a blessing only by its showing', async () => {
  const { me, scene, guests, line, serverSays } = await company({}, {}, {});
  // Swallows the frame requests, so that no ordinary answer can end the wait and the events below
  // are tested alone.
  line().route(GF.MDM_GF_FRAME, () => {});
  const isWaiting = () => ({ isBusy: isShown('LoadingLayer'), isUnanswered: scene.spending.isUnanswered });
  // The wait belongs to guests[0]. Another player's leaving must not end it, which is why
  // guests[1] goes first.
  scene.spend(Words.TRK_1_TIME, 1, guests[0].id);
  guests[1].channel.close();
  await flow();
  expect(isWaiting()).toEqual({ isBusy: true, isUnanswered: true });
  guests[0].channel.close();
  await flow();
  expect(isWaiting()).toEqual({ isBusy: false, isUnanswered: false });

  scene.send_deduct_item(2001, 1);
  // The other player's blessing is shown first, since the player's own ends the wait and would
  // hide a wrong match.
  for (const [userId, isUnanswered] of [
    [guests[0].id, true],
    [me.id, false],
  ] as const) {
    await serverSays(334, new GF.CMD_GF_OpenBlessing({ userId, type: 2 }));
    expect(scene.spending.isUnanswered).toBe(isUnanswered);
  }
});

test('without membership a kick closes the player card and offers one', async () => {
  const { scene, guests } = await company({}, {});
  const offered = vi.spyOn(scene.m_pVipTipNode ?? expect.unreachable(), 'showNode');
  const heard: string[] = [];
  // The array serves as the observer's identity as well as the record of what was heard.
  NotificationCenter.addAutoObserver(Words.MSG_HIDE_FRIEND_INFO_LAYER, heard, () => heard.push('card closed'));
  // There is no `flow` after this: the card closes and the offer appears within the post itself,
  // without asking the server.
  post(Words.MSG_TIREN_ACTION, { type: KICK, userid: guests[0].id });
  expect({ heard, offered: offered.mock.calls }).toEqual({ heard: ['card closed'], offered: [[true, false]] });
});

test('a blacklisted user is on the first page, which is fetched again once they are pardoned', async () => {
  const { scene, guests } = await company({ ...years(1), ...owning(4001, 3) }, {});
  const listed = vi.spyOn(scene.m_pLHInfoLayer ?? expect.unreachable(), 'setValue');
  const userid = guests[0].id;
  post(Words.MSG_TIREN_ACTION, { type: BAR, userid });
  // Sent right behind the barring without waiting, so the list is right only if the server deals
  // with the two in order.
  post(Words.MSG_LAHEI_MANAGE_LIST, { type: 2, page: 1 });
  expect(isShown('LoadingLayer')).toBe(true);
  await flow();
  post(Words.MSG_LAHEI_MANAGE_USER, { userid, page: 1 });
  await flow();
  // The entries past `count` are not part of the page, so they are cut off before comparing.
  const pages = listed.mock.calls.map(([page]) => page.userId.slice(0, page.count));
  expect({ pages, isBusy: isShown('LoadingLayer') }).toEqual({ pages: [[userid], []], isBusy: false });
});

test('the list that follows a pardon stays away from the other tab', async () => {
  // Six cards pay for barring both guests at three each.
  const { scene, guests } = await company({ ...years(1), ...owning(4001, 6) }, {}, {});
  for (const { id } of guests) {
    post(Words.MSG_TIREN_ACTION, { type: BAR, userid: id });
    await flow();
  }
  scene.m_pLHInfoLayer?.ShowLayer(true, 'xiangqing');
  await flow();
  pass(0.3);
  expect(isShown('User0')).toBe(true);
  tap('User0/Delete');
  // Both taps fall before any answer, so the list that follows the pardon arrives while the other
  // tab is open and must not be drawn there.
  tap('LHW');
  await flow();
  expect({ users: texts('Users'), note: isShown('Empty') }).toEqual({ users: [], note: true });
});

test('a seat that falls empty invites; a watcher who goes changes nothing; a head opens its card', async () => {
  const { scene, guests, enter } = await company({}, {}, {});
  const { InviteLayer, FriendInfoLayer } = scene.m_pFriendLayer ?? expect.unreachable();
  const [invited, card] = [vi.spyOn(InviteLayer, 'ShowLayer'), vi.spyOn(FriendInfoLayer, 'ShowLayer')];
  // The watcher holds no chair, so this leaving must not turn a seat into an invitation.
  enter().watch(guests[0]).channel.close();
  guests[1].channel.close();
  await flow();
  expect(scene.headNode.map((seat) => seat.m_nMode)).toEqual([HN_MODE_INVITE, HN_MODE_NORMAL, HN_MODE_NORMAL]);
  expect(['Head0', 'Ready0', 'Head2', 'Ready2'].map(isShown)).toEqual([false, false, true, true]);
  // View 0 is the empty chair 2 and view 2 is the remaining guest. Both clicks go to both seats,
  // yet one invitation and one card result: the seat click counts where nobody sits, the head
  // click where somebody does.
  for (const view of [0, 2]) {
    scene.OnClickSeat(view);
    scene.OnClickHead(view);
  }
  expect({ chair: scene.m_nInviteChair, invited: invited.mock.calls }).toEqual({ chair: 2, invited: [[true]] });
  expect(card.mock.calls).toEqual([[true, guests[0].id]]);
});

test('a watcher gives no presents, and takes a seat that falls empty', async () => {
  // `company` does not fit here, because the player to be watched must be seated before the visit
  // begins.
  const { me, visit, enter } = useBareTable();
  const [watched, leaver] = [enter().sit().look(), enter().sit().look()];
  const scene = await visit(1, GR.SUB_GR_USER_REQ_LOOK_USER, watched.id);
  post(Words.GAMEPROPSEND, { m_iNumID: watched.id, m_nSelIndex: 3005, m_nSendTimes: 1 });
  expect(texts('ToastLayer')).toEqual(['旁观不能赠送礼物']);
  leaver.channel.close();
  await flow();
  expect(scene.headNode[2].m_nMode).toBe(HN_MODE_SIT);
  // The argument is a view seat. View 2 is chair 1 here, which the leaver has just given up.
  scene.OnClickSeat(2);
  await flow();
  expect({ isWatching: scene.is_look_mode(), atChair: scene.get_user_data(1)?.dwUserID }).toEqual({
    isWatching: false,
    atChair: me.id,
  });
});

test("a clock wears its owner's skin, and an empty chair leaves it as it is", async () => {
  const { me, scene } = await company({}, { dress: [Words.CLOCK_CAISHEN], ...owning(Words.CLOCK_CAISHEN, 1) });
  // The sheets must be loaded before frames are compared, or the pictures would not be there to
  // look up.
  await loadSheets(['dress']);
  const clock = sprite('Clock');
  // The empty chair 2 comes after a dressed one, so that keeping the old skin can be told from a
  // reset to the default. The last row finds the player by user id and falls back to the default
  // scale of 0.75.
  for (const [who, scale, picture] of [
    [1, 0.85, Words.CLOCK_CAISHEN_PATH],
    [2, 0.85, Words.CLOCK_CAISHEN_PATH],
    [me.id, 0.75, Words.CLOCK_MOREN_PATH],
  ] as const) {
    scene.setClockDress(who, clock);
    expect({ scale: clock.scale, wearsPicture: clock.need(Sprite).frame === frameOf(picture) }).toEqual({
      scale,
      wearsPicture: true,
    });
  }
});

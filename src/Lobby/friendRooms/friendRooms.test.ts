/** The forms, the keypad and the shared cards, by real touches. */
import { expect, onTestFinished, test, vi } from 'vitest';
import { go, logOnToLobby, offlineLobby, openLobby, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { isShown, pass, shown, texts, until } from '../../../test/stage.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { KeyedSet, SHOW_BANK, SHOW_DIAMOND2GOLD, SHOW_FASTPAY_6, struct_room_data } from '../../base/lobby_define.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { OPENROOMMESSAGE } from '../../base/vocabulary/index.ts';
import { Button } from '../../engine/index.ts';
import { settings } from '../../settings.ts';
import { roomAt } from '../plaza/roomList.ts';
import { FriendRoads } from './FriendRoads.ts';

/**
 * Opens the form that belongs to the edition. `enter_friend_room` is replaced, so confirming
 * stores the record and hides the form but enters no room, and `opened` keeps what the lobby was
 * asked for.
 */
async function forms(edition = 298) {
  const lobby = await offlineLobby(undefined, 'web', edition);
  const opened = vi.spyOn(lobby, 'enter_friend_room').mockReturnValue(true);
  const open = (kind: number) => {
    if (edition === 205) lobby.m_pAllRuleLayer.show(true, kind);
    else lobby.m_pRule298Layer.ShowLayer(true, false, kind);
    pass(0.4);
  };
  // Presses the real button and then reads the record that it stored under the kind. The kind must
  // be the one that the page in view opens.
  const confirmed = (kind: number) => {
    go('Sure');
    return JSON.parse(g_the_global_data.get_rule_value(kind));
  };
  return { opened, open, confirmed };
}

const tick = (...options: string[]) => go(...options.map((option) => `${option}/Toggle`));
const typeDigits = (digits: string) => go(...[...digits].map((digit) => `Key_${digit}`));

test('the mahjong page follows its variant, takes a base of its own, and comes back as it was confirmed', async () => {
  const { open, confirmed } = await forms();
  open(298);
  // Ticked under the first variant, to see what is left of it after the change of tab: `style`
  // ends as 1 and `bkd` as 0, while the cap is still recorded, as 32.
  tick('bkd', 'cap_2', 'style_3');
  go('TabMMJ');
  expect({ hasStyle: isShown('style_3'), hasRule: isShown('bkd'), cap: texts('cap_2') }).toEqual({
    hasStyle: false,
    hasRule: false,
    cap: ['32倍'],
  });
  tick('base_custom');
  // One above the limit is refused with a message; 100 itself is accepted further down.
  typeDigits('101');
  go('Key_sure');
  expect(boxText()).toBe('输入数字不能大于100');
  go('btn_sure', 'Key_delete');
  typeDigits('100');
  go('Key_sure');
  const record = confirmed(298);
  expect(record).toMatchObject({ mj: 11, style: 1, que: 2, bkd: 0, fd: 32, base: 100 });
  // Confirming again without a touch must give the same record, which shows that each stored value
  // finds its way back to the page.
  open(298);
  expect(confirmed(298)).toEqual(record);
});

test('chosen friends hold for one opening, and only a member forbids the counter', async () => {
  const { open, opened, confirmed } = await forms();
  // The stored counter ban belongs to somebody who is no member here. The hands and the cap come
  // back from this record, but `jpq` is confirmed as 0.
  g_the_global_data.set_rule_value(110, '{"fd":16,"js":8,"jpq":1}');
  const friends = new KeyedSet<number>();
  friends.add(7);
  // Friends reach the form by this notification, which opens it for kind 106 in place of `open`.
  NotificationCenter.postNotification(OPENROOMMESSAGE, { m_iSelectKindID: 106, m_sSelectNumids: friends });
  pass(0.4);
  // Ticking the members' option brings up the tip, which is closed before Sure is pressed. The
  // switch has gone back to 0 by then.
  tick('jpq');
  go('vipTipNode/qiangweisai_goumaidi/Close');
  expect(confirmed(106)).toMatchObject({ jpq: 0, js: 4, pwd: 4 });
  open(110);
  expect(confirmed(110)).toMatchObject({ jpq: 0, js: 8, fd: 16, pwd: 5 });
  // The second opening names no friends and must not inherit the 7 of the first.
  expect(opened.mock.calls).toEqual([
    [106, [7]],
    [110, []],
  ]);
});

test('a room costs what the configuration names for its game, and a game without a fee shows none', async () => {
  const { open } = await forms();
  // The first digit is the price of four hands, the second that of eight. Kind 106 is left without
  // an entry on purpose, so its page shows the hands alone.
  g_the_global_data.m_MapGameDiamondFee.add(298, '24');
  g_the_global_data.m_MapGameDiamondFee.add(110, '13');
  const prices = () => ['js_4', 'js_8'].flatMap(texts);
  open(298);
  expect(prices()).toEqual(['4局（2钻石）', '8局（4钻石）']);
  go('TabDDZ');
  expect(prices()).toEqual(['4局', '8局']);
  // Two players turn the landlord page into kind 110, so the prices change from none to the 1 and
  // 3 of '13' without a change of tab.
  tick('players_2');
  expect(prices()).toEqual(['4局（1钻石）', '8局（3钻石）']);
});

test('the Drumlow form takes the chosen friends too, and its landlord page starts with the game that has a table', async () => {
  const { opened, open } = await forms(205);
  const friends = new KeyedSet<number>();
  friends.add(7);
  NotificationCenter.postNotification(OPENROOMMESSAGE, { m_iSelectKindID: 110, m_sSelectNumids: friends });
  pass(0.4);
  go('Sure');
  // Asked for 102, the form opens 110, the landlord game that has a table. The friends of the
  // first opening are gone here too.
  open(102);
  go('Sure');
  expect(opened.mock.calls).toEqual([
    [110, [7]],
    [110, []],
  ]);
  open(102);
  // Three players mean kind 102 itself, which has no table, so the line says so and Sure is
  // disabled.
  tick('players_3');
  expect({ words: texts('TextDesc'), maySubmit: shown('Sure').need(Button).enabled }).toEqual({
    words: ['该游戏暂未开放，敬请期待'],
    maySubmit: false,
  });
});

test('the Drumlow form keeps a restored counter and the kind for two, and hides the tabs of a beginner', async () => {
  const { open, confirmed } = await forms(205);
  // Unlike the other form, this one keeps a stored `jpq` of 1 for a player without membership.
  g_the_global_data.set_rule_value(110, '{"js":8,"jpq":1,"df":5}');
  open(110);
  expect({ hasOwnTab: isShown('Tab205'), hasOtherTab: isShown('Tab108') }).toEqual({
    hasOwnTab: true,
    hasOtherTab: false,
  });
  // `limit`, `pwd` and `feetype` were not in the stored record; they are added when the rule is
  // written.
  expect(confirmed(110)).toEqual({ limit: 15_000, js: 8, jpq: 1, df: 5, pwd: 5, feetype: 1 });
});

test('a refused number gives way to the next, or is mended on the pad', async () => {
  await logOnToLobby();
  go('CheckBoxDiamond', 'ButtonFJoin');
  // No key is pressed to delete between the two numbers, so the first digit typed after a refusal
  // has to start a new number.
  for (const number of ['450008', '450009']) {
    typeDigits(number);
    await until(() => isShown('TipNode'));
    expect(boxText()).toContain('房间不存在');
    go('btn_sure');
  }
  // The refused 450009 is still there to be mended: deleting its last digit and typing 0 makes
  // 450000.
  go('Key_del', 'Key_0');
  await reaches('GameScene106');
  expect(g_the_game_room._the_table_info2.pass).toBe('450000');
});

test('who has used up the quota buys a day on the tip and is let in', async () => {
  const { account } = await logOnToLobby();
  // The account's name is what makes the test server report the quota as used up.
  account.name = 'quotamonth';
  go('CheckBoxDiamond', 'ButtonFJoin');
  typeDigits('450000');
  await until(() => isShown('JuShuVipTipNode'));
  pass(0.4);
  go('JuShuVipTipNode/Panel/Buy');
  await until(() => isShown('TipNode'));
  expect({ box: boxText(), diamonds: account.diamonds }).toEqual({ box: '兑换成功', diamonds: 88 });
  // Buying the day does not resume the interrupted attempt, so the keypad is opened and the number
  // typed again.
  go('btn_sure', 'ButtonFJoin');
  typeDigits('450000');
  await reaches('GameScene106');
});

test('a dead room server leaves the way to the keypad open', async () => {
  await logOnToLobby();
  // Nothing answers on this port, so the attempt to join fails on the connection and not on the
  // room number.
  Object.assign(roomAt(106_005) ?? {}, { _int_port: 1 });
  go('CheckBoxDiamond', 'ButtonFJoin');
  typeDigits('450000');
  expect(await until(boxText)).toContain('连接');
  go('btn_sure', 'KeyboardLayer/Panel/Close', 'ButtonFJoin');
  // The leading digit selects another game: 4 stands for kind 106, whose room is dead, and 5 for
  // 110, which can be reached.
  typeDigits('550000');
  await reaches('GameScene110');
});

// The rule asks for eight hands in gold at `df` 2, and the player carries 5000 of the 24000. A
// safe with 19000 covers the gap exactly. With an empty safe, 22 diamonds bring the offer to
// exchange and 21 the offer to recharge, while the mini game names the amount and offers nothing.
test.each([
  ['web', 19_000, 0, '至少需要24000金币才能创建房间，是否使用保险箱取出金币？', SHOW_BANK],
  ['web', 0, 22, '至少需要24000金币才能创建房间，是否去兑换金币？', SHOW_DIAMOND2GOLD],
  ['web', 0, 21, '至少需要24000金币才能创建房间，是否去充值？', SHOW_FASTPAY_6],
  ['minigame', 0, 22, '创建房间失败！(24000)', undefined],
] as const)(
  'a gold fee that is too high, %s, %i in the safe, %i diamonds',
  async (kind, safe, diamonds, text, offer) => {
    const lobby = await offlineLobby(undefined, kind);
    const offered = vi.spyOn(lobby.entry, 'on_recharge_ok').mockReturnValue();
    Object.assign(g_the_global_data._the_user_data, { _long_gold: 5000, _int_diamond: diamonds });
    g_the_global_data.m_nSelfBankGold = safe;
    g_the_global_data.set_rule_value(106, '{"js":8,"feetype":2,"df":2}');
    expect({ enters: lobby.enter_friend_room(106), box: boxText() }).toEqual({ enters: false, box: text });
    pass(0.4);
    // A box with an offer is accepted by another button than one that merely informs, and the box
    // without an offer must report none.
    go(offer === undefined ? 'btn_sure' : 'btn_ok');
    expect(offered.mock.lastCall?.[0]).toBe(offer);
  },
);

// The gold before the top-up is compared with the gold now: 60000 is 9999 more than 50001, which
// is too little, and 10000 more than 50000, which is enough. With nothing noted before, no room is
// joined.
test.each([
  ['50001', []],
  ['', []],
  ['50000', ['451000']],
])('with 60000 gold after a top-up from "%s", the next lobby joins %j', async (before, numbers) => {
  const joined = vi.spyOn(FriendRoads.prototype, 'enter_room_for_invite').mockReturnValue(true);
  onTestFinished(() => joined.mockRestore());
  await offlineLobby(() => g_the_global_data.set_self_gold(60_000));
  g_the_global_data.set_config_value('self_gold', before);
  g_the_global_data.set_config_value('room_id', '451000');
  pass(1);
  // The lobby already open must leave the noted room alone; the next one to open takes it up.
  expect(joined).not.toHaveBeenCalled();
  await openLobby();
  pass(1);
  expect(joined.mock.calls.map(([, number]) => number)).toEqual(numbers);
});

test('only a top-up for the friend room itself leads back there, and not once its window is closed', async () => {
  const lobby = await offlineLobby(() => g_the_global_data.set_self_gold(5000), 'android');
  vi.spyOn(g_the_game_room, 'init_game_room2').mockReturnValue(true);
  onTestFinished(() => void vi.restoreAllMocks());
  const pending = () => g_the_global_data.get_config_value('room_id');
  // Gives the noted room number twice, after the purchase was started and after its window was
  // closed. The second must be empty in each case.
  const toppedUpFor = (enter: () => unknown) => {
    enter();
    lobby.m_pFastPayLayer.ShowLayer(true);
    lobby.m_pFastPayLayer.OnClickButtonBuy();
    const number = pending();
    lobby.m_pFastPayLayer.close();
    return [number, pending()];
  };
  // Having just 5000 gold, the player attempts this room first in all four cases, so that there is
  // a number which a later step could wrongly keep.
  const join = () => lobby.friendRoads.OnFriendJoinRoom({ m_strPassword: '450008' });
  g_the_global_data.set_rule_value(106, '{"js":8,"feetype":2,"df":2}');
  // In the first case the purchase follows the friend room directly and notes its number. In the
  // others the player turns to an ordinary room, a room to create or a quick start in between, and
  // the number must be forgotten.
  const numbers = [
    toppedUpFor(join),
    toppedUpFor(() => [join(), lobby.enter_room(roomAt(106_001) ?? new struct_room_data())]),
    toppedUpFor(() => [join(), lobby.enter_friend_room(106)]),
    toppedUpFor(() => [join(), lobby.StartGame()]),
  ];
  expect(numbers).toEqual([
    ['450008', ''],
    ['', ''],
    ['', ''],
    ['', ''],
  ]);
});

test('a Drumlow client is shown all four tabs, and opens a table for two', async () => {
  // Stands in for the edition before the log-on, since the lobby is built for whichever edition it
  // finds.
  vi.spyOn(settings, 'edition', 'get').mockReturnValue(205);
  onTestFinished(() => void vi.restoreAllMocks());
  await logOnToLobby({ experience: 10 });
  go('CheckBoxDiamond', 'ButtonFCreate');
  expect(['205', '108', '212', '102'].filter((kind) => !isShown(`Tab${kind}`))).toEqual([]);
  go('Tab102');
  // Choosing two players moves the page from the landlord game to kind 110, so the price and the
  // scene reached are those of 110.
  tick('players_2', 'df_5');
  expect(texts('js_8')).toEqual(['8局（4钻石）']);
  go('Sure');
  await reaches('GameScene110');
  // The base chosen on the form has come through the rule record to the table, where it is
  // displayed as 5.
  await until(() => isShown('RuleBack') && texts('RuleBack').join().includes('底分5'));
});

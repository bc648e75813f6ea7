/*
 * Drives the blessing, card counter, blacklist, ranking, banner, rules and settings at the
 * three-player table. Apart from the counter's time texts, the tests sit down at a table of the
 * local server and act through taps on node paths, messages fed in with hear, and notifications.
 * They then compare what is on the screen with the account the server keeps. Panels take time to
 * open and close, so short passes of time stand between the taps. Configuration values go through
 * store, which empties them again, so that one test leaves nothing behind for the next.
 */
import { describe, expect, onTestFinished, test } from 'vitest';
import { gbk } from '../../localserver/texts.ts';
import { observe } from '../../test/fixtures/freshClient.ts';
import { table } from '../../test/fixtures/landlordPlayer.ts';
import { FRIEND_ROOM, listen, sitDown } from '../../test/fixtures/landlordTable.ts';
import { go } from '../../test/fixtures/lobbyVisit.ts';
import { flow } from '../../test/fixtures/memoryLines.ts';
import { boxText } from '../../test/fixtures/messageBox.ts';
import { A_YEAR_MEMBER, broadcast, sitDownAs } from '../../test/fixtures/tablePanels.ts';
import { isShown, pass, press, resize, shown, tap, texts } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { SUB_GR_USER_REQ_NEW_TABLE } from '../base/messages/game/CMD_Game.ts';
import * as Words from '../base/vocabulary/index.ts';
import { Button, finder, type Point, times } from '../engine/index.ts';
import { cancelAllTouches } from '../engine/touch.ts';
import { counterTimeText } from '../landlord/counter/JPQInfo.ts';
import * as M from './logic/GameMessage106.ts';

const MIXED = '3 44 55 6 7 88 9 TT J QQ K A | 2 w | 22 | A 2 W';
const TOO_FEW = '钻石数量不足，请前往商城购买';
const A_MONTH_MEMBER = { ...A_YEAR_MEMBER, memberOrder: 0x81 };
/**
 * An until of 0 does not mean expired: whoever sits down with this item has the counter.
 */
const COUNTER = { items: { 1001: { count: 1, until: 0 } } };

const at = (path: string) => finder(table().node)(path);
const says = (path: string) => texts(path).join(' ');

/**
 * Must be called inside a running test, since the cleanup is tied to it. The key is emptied
 * afterwards, not put back to what it held before.
 */
function store(key: string, value: string) {
  g_the_global_data.set_config_value(key, value);
  onTestFinished(() => void g_the_global_data.set_config_value(key, ''));
}

/**
 * The time passes before the finger moves, and that decides the outcome: after 0.1 seconds the
 * movement still counts as a tap, after 0.25 it can be a drag.
 */
function hold(path: string, seconds: number, way: Partial<Point>) {
  const finger = press(path);
  pass(seconds);
  finger.moveBy(way);
  finger.release();
}

describe('the blessing', () => {
  const KNOB = 'GameBlessLayer/Move';

  test('button moves only when held, stays on the screen, and is found where it was left', async () => {
    await sitDown();
    store('blessPos106', '');
    onTestFinished(() => resize());
    expect(isShown('Move/changan')).toBe(true);
    hold(KNOB, 0.1, { x: -10 });
    expect({ x: at(KNOB).x, isOpen: isShown('GameBlessLayer/Bg') }).toEqual({ x: 368, isOpen: true });
    pass(0.3);
    tap('Bg/Panel/Close');

    // A slow tap shakes.
    hold(KNOB, 0.25, { x: 8, y: 8 });
    expect({ x: at(KNOB).x, isOpen: isShown('GameBlessLayer/Bg') }).toEqual({ x: 368, isOpen: true });
    pass(0.3);
    tap('Bg/Panel/Close');

    resize(1138, 640);
    hold(KNOB, 0.25, { x: 190, y: -200.5 });
    expect({ isOpen: isShown('GameBlessLayer/Bg'), isHinting: isShown('Move/changan') }).toEqual({
      isOpen: false,
      isHinting: false,
    });
    // 368 + 190 = 558 lies beyond the limit of 543, which is 26 short of half the width of 1138,
    // so 543 is stored. The height 276 - 200.5 = 75.5 is stored as 75.
    expect(g_the_global_data.get_config_value('blessPos106')).toBe('{"x":543,"y":75}');
    resize();
    // The narrower screen has its limit at 454, so the button is pulled in from the stored 543.
    expect(at(KNOB).position).toEqual({ x: 454, y: 75 });
    // The place is stored under a key with the game's number. Another game has none yet, so the
    // hint comes back.
    table().m_pGameBlessLayer?.setGameIdAndPos(110);
    expect(isShown('Move/changan')).toBe(true);

    // The value must be stored before the notification is posted, since the button goes by what is
    // stored at that moment.
    store('hideBless', '1');
    NotificationCenter.postNotification(Words.MSG_HIDE_BLESS_UPDATE);
    expect(isShown(KNOB)).toBe(false);
  });

  test('button keeps the place of a drag that ends outside the window, and none of a press that has not moved it', async () => {
    await sitDown();
    store('blessPos106', '');
    const stored = () => g_the_global_data.get_config_value('blessPos106');
    hold(KNOB, 0.1, { x: 300 });
    press(KNOB);
    pass(0.25);
    cancelAllTouches();
    // Neither press has left a place: the first was too short to be a drag, the second was
    // cancelled without having moved.
    expect(stored()).toBe('');
    hold(KNOB, 0.25, { x: 300 });
    // 368 + 300 = 668 is held back to the limit of 454, while the height stays as it was.
    expect(stored()).toBe('{"x":454,"y":276}');
  });

  test('prices what the stock lacks, refuses what is too dear, and is paid for once', async () => {
    const sitting = await sitDownAs({ diamonds: 9, items: { 2002: { count: 1, until: 0 } } });
    // Both listeners have to be in place before the first blessing is taken, or it would go
    // uncounted.
    const [heard, toolbar] = [listen(/Blessings/), observe(Words.MSG_SHOW_TOOLBAR)];
    const enabled = () => ['Dec', 'Add'].map((name) => at(`Count/${name}`).need(Button).enabled);
    tap(KNOB);
    await sitting.wait(0.3);
    expect({ words: says('Xianglu'), enabled: enabled() }).toEqual({
      words: '焚香祈福 好运 150% 已拥有: 1 使 用',
      enabled: [false, true],
    });
    // Twelve taps from 1 would give 13, but the count stops at 10 and the Add button goes off.
    times(12, () => tap('Count/Add'));
    expect({ count: says('Count'), enabled: enabled() }).toEqual({ count: '10', enabled: [true, false] });
    times(6, () => tap('Count/Dec'));
    // 10 - 6 leaves 4 blessings, at 150% each 600%. One is in stock, so only three are charged: 9
    // diamonds.
    expect(says('Xianglu')).toBe('焚香祈福 好运 600% 已拥有: 1 9');

    await sitting.press('Caishen/Take');
    // The refused purchase has taken nothing, so the 9 diamonds are still there for Xianglu.
    expect({ box: boxText(), diamonds: sitting.me.diamonds }).toEqual({ box: TOO_FEW, diamonds: 9 });
    pass(0.3);
    tap('btn_sure');
    await sitting.press('Xianglu/Take');
    // The one in stock and the diamonds for the other three go together, and the blessing is
    // announced a single time.
    expect({ diamonds: sitting.me.diamonds, stock: sitting.me.items[2002].count, heard }).toEqual({
      diamonds: 0,
      stock: 0,
      heard: ['Xianglu'],
    });
    await sitting.wait(2.4);
    expect({
      isPlaying: isShown('Ceremony'),
      isBlessed: isShown('Blessed1'),
      toolbar: toolbar.mock.calls.length,
    }).toEqual({ isPlaying: false, isBlessed: true, toolbar: 1 });
  });
});

describe('the card counter', () => {
  // The larger unit starts only past its full length: 86,400 seconds still read as 24 hours and
  // 3600 as 60 minutes. Less than a minute reads as one minute, not zero, and -999 stands for no
  // end at all.
  test.each([
    [90_000, '1天'],
    [86_400, '24小时'],
    [3601, '1小时'],
    [3600, '60分钟'],
    [59, '1分钟'],
    [-999, '永久'],
  ])('with %i seconds left reads %s', (seconds, text) => expect(counterTimeText(seconds)).toBe(text));

  test('is bought in a running hand and counts at once; a tap folds it, also over a gap, a drag does not', async () => {
    const sitting = await (await sitDownAs({ ...A_MONTH_MEMBER, diamonds: 7 })).becomeLandlord(MIXED);
    // This is not valid JSON, and a stored place that cannot be read must not keep the counter
    // from showing.
    store('jpqPos106', 'no place');
    tap('noJPQFlag');
    await sitting.wait(0.3);
    await sitting.press('btn_ok');
    expect({ diamonds: sitting.me.diamonds, isOffered: isShown('noJPQFlag'), left: says('jpqFlag') }).toEqual({
      diamonds: 1,
      isOffered: false,
      left: '24小时',
    });
    // The player's own 20 cards are taken off: one two leaves 3, two aces leave 2, and the W from
    // the bottom cards leaves 大 at 0.
    expect(says('cardLeft')).toBe('大 0 小 1 2 3 A 2 K 3 Q 2 J 3 10 2 9 3 8 2 7 3 6 3 5 2 4 2 3 3');
    // Held for 0.25 seconds and moved by 100, this is a drag, so the counter stays unfolded.
    hold('jpqFlag', 0.25, { y: -100 });
    expect(isShown('cardLeft')).toBe(true);

    tap('cardLeft/Details');
    await sitting.wait(0.3);
    // The list of plays takes more than the counter just bought. It is offered for 1268 diamonds,
    // and with 1 left the purchase is refused.
    expect(boxText()).toContain('1268颗钻石');
    await sitting.press('btn_ok');
    expect({ box: boxText(), isOpen: isShown('cardBg') }).toEqual({ box: TOO_FEW, isOpen: false });
    pass(0.3);
    tap('btn_sure');
    // The tap folds the counter, and it must still be folded after the reconnect.
    tap('jpqFlag');
    await sitting.reconnect();
    expect([isShown('jpqFlag'), isShown('cardLeft')]).toEqual([true, false]);
  });

  test("lists the opponents' plays, and goes and comes with its panels when it is hidden or forbidden", async () => {
    const sitting = await sitDownAs({ ...A_YEAR_MEMBER, ...COUNTER }, FRIEND_ROOM, SUB_GR_USER_REQ_NEW_TABLE);
    await sitting.becomeLandlord(MIXED);
    tap('cardLeft/Details');
    // Chair 0 is the player and 77 is no chair at this table, so neither may appear in the lists.
    // Chair 1 is shown in Plays2.
    for (const _chair_id of [0, 1, 77]) {
      const _recd_cards = [[0x03, 0x13], [0x42], [0x0a, 0x0f]];
      // The stated number of 200 is far above the three plays that are given, and the list must
      // not run past them.
      await sitting.hear(M.SUB_S_RECD_CARDS, new M.struct_spec_recdcards({ _chair_id, _card_num: 200, _recd_cards }));
    }
    // The 0x0f beside the 10 leaves nothing on the screen.
    expect(['Plays0', 'Plays2'].map((path) => says(path).trim())).toEqual(['右家', '左家 33 大 10']);

    const parts = () => ['jpqFlag', 'noJPQFlag', 'cardLeft', 'cardBg'].filter(isShown);
    const hide = (value: string) => {
      store('hideJPQ', value);
      NotificationCenter.postNotification(Words.MSG_HIDE_JPQ_UPDATE, 0);
      return parts();
    };
    // Properties are evaluated from left to right, so the counter is first hidden and then brought
    // back with its open panels.
    expect({ on: hide('1'), off: hide('0') }).toEqual({ on: [], off: ['jpqFlag', 'cardLeft', 'cardBg'] });
    await sitting.hear(M.SUB_S_GAMERULEMESSAGE, new M.CMD_S_Message({ szMessage: gbk('禁用记牌器') }));
    // Once the table's rule forbids the counter, the player's own switch no longer brings it back.
    expect(hide('0')).toEqual([]);
  });
});

test('a gold table offers a day of membership for diamonds only, and says why it could not be bought', async () => {
  const sitting = await sitDown();
  tap('noJPQFlag');
  pass(0.3);
  expect(says('vipTipNode')).toBe('是否花12颗钻石获得： 月会员 1天 记牌器 1天 12 提示');
  tap('Buttons/Diamond');
  await sitting.until(boxText, 12);
  // The 20 diamonds would have covered the price of 12, so the failure has another reason. Nothing
  // is taken, and the offer stays open for another try.
  expect({
    isBusy: isShown('LoadingLayer'),
    offersMembership: isShown('vipTipNode'),
    diamonds: sitting.me.diamonds,
  }).toEqual({ isBusy: false, offersMembership: true, diamonds: 20 });
});

test('the blacklist asks once for each opening, turns its pages and refills after a pardon', async () => {
  const sitting = await sitDown(1, A_YEAR_MEMBER);
  const { accounts } = sitting.world;
  // Five names are one more than a page holds, so the second page has a single entry.
  sitting.me.blacklist = times(5, (n) => accounts.create({ nickname: `甲${n}` }).id);
  accounts.create({ nickname: '乙', blacklist: [sitting.me.id] });
  const asked = observe(Words.MSG_LAHEI_MANAGE_LIST);
  const page = () => [
    times(4, (n) => (isShown(`User${n}`) ? texts(`User${n}`)[0] : '')).join(''),
    says('Image_base/Bottom').replace(/ TIPS.*/, ''),
  ];
  const open = async () => {
    NotificationCenter.postNotification(Words.MSG_LAHEI_ACTION, 'xiangqing');
    await sitting.wait(0.3);
  };
  await open();
  expect(page()).toEqual(['甲0甲1甲2甲3', '下一页 已拉黑人数: 5 /20']);
  await sitting.press('nextYe');
  expect(page()).toEqual(['甲4', '上一页 已拉黑人数: 5 /20']);
  // A finger that meant the one who was there before.
  tap(shown('User0/Delete').toWorld());
  await sitting.wait(0.4);
  // The tap came right after the page had turned and is ignored; the same button works 0.4 seconds
  // later.
  expect(page()).toEqual(['甲4', '上一页 已拉黑人数: 5 /20']);
  await sitting.press('User0/Delete');
  // The pardon empties the second page, so the list falls back to the first, and the links between
  // pages go.
  expect(page()).toEqual(['甲0甲1甲2甲3', '已拉黑人数: 4 /20']);
  await sitting.press('Tabs/LHW');
  // This tab lists those who have blacklisted the player, who cannot pardon on their behalf.
  expect([...page(), isShown('User0/Delete')]).toEqual(['乙', '1/1', false]);
  table().m_pLHInfoLayer?.ShowLayer(false, '');
  asked.mockClear();
  await open();
  // The earlier requests were cleared, so this is what one opening asks for: the first page, once.
  expect(asked.mock.calls.map(([request]) => request)).toEqual([{ type: 2, page: 1 }]);
});

test('the ranking needs a friend table for gold, follows the scores, and its buttons outlive any haste', async () => {
  const sitting = await (await sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE)).deal();
  const rule = (text: string) => sitting.hear(M.SUB_S_GAMERULEMESSAGE, new M.CMD_S_Message({ szMessage: gbk(text) }));
  // A friend room alone is not enough: the button waits for the rule that says the table settles
  // in gold.
  expect(isShown('RankBtn')).toBe(false);
  await rule('金币结算');
  tap('RankBtn');
  pass(0.1);
  // The rule arrives again while the panel is still opening, and two quick taps beside it follow.
  // The button must still work after that.
  await rule('金币结算');
  times(2, () => tap({ x: 480, y: 20 }));
  pass(0.3);
  tap('RankBtn');
  pass(0.3);
  const players = table().players();
  for (const [n, player] of players.entries()) player.lScore = [0, 30, -10][n];
  // Writing lScore tells the panel nothing; this status call makes it read the scores again.
  table().on_game_user_status(players[0], 0, false);
  // Sorted from the highest down, and only a gain carries a sign of its own: 0 stays bare.
  expect(times(3, (n) => texts(`Rank${n}/WinLose`)[0])).toEqual(['+30', '0', '-10']);
  expect({ first: says('Rank1/Nick'), hasThird: isShown('Rank3'), height: at('RankBg').y }).toEqual({
    first: '小雨点',
    hasThird: false,
    height: 46,
  });
  tap('RankBg/closeBtn');
  pass(0.3);
  expect(isShown('RankBg')).toBe(false);
  tap('RankBtn');
  await rule('积分结算');
  // A change to settling in points takes the open panel away along with its button.
  expect(['RankBtn', 'RankBg', 'GameRankLayer/Space'].filter(isShown)).toEqual([]);
});

test('the banner runs its lines in order, comes back for a late one, and leaves after the last', async () => {
  await sitDown();
  table().removeClock();
  broadcast('一\n行');
  pass(0.1);
  broadcast('二', '小满');
  pass(0.3);
  // The line break has become a space, so the text stays on one line.
  expect(texts('GameBroadcast')).toEqual(['【系统消息】一 行', '小满 说：二']);
  // Small steps catch the moment when the last text has just gone, so that the next line arrives
  // while the banner is still leaving.
  while (texts('GameBroadcast').length) pass(0.05);
  pass(0.1);
  table().showBroadcast('三');
  pass(1);
  expect({ line: texts('GameBroadcast'), height: at('GameBroadcast/Bar').y }).toEqual({ line: ['三'], height: 0 });
  pass(8);
  expect({ isShown: isShown('GameBroadcast'), rule: at('RuleBack').y }).toEqual({ isShown: false, rule: 0 });
});

test('beside a running banner there is room for the rule only while the counter is folded', async () => {
  await (await sitDownAs({ ...A_YEAR_MEMBER, ...COUNTER })).becomeLandlord(MIXED);
  broadcast('恭喜晚风轻轻');
  // The opacity is read before the tap, so the three rounds see the counter open, folded and open
  // again. The 0.4 seconds let the change finish first.
  const opacities = times(3, () => {
    pass(0.4);
    const { opacity } = at('RuleBack');
    tap('jpqFlag');
    return opacity;
  });
  expect(opacities).toEqual([0, 255, 0]);
});

test("the menu opens the landlord's rules", async () => {
  await sitDown();
  tap('ToolbarLayer/Toggle');
  pass(0.3);
  tap('Menu/Entries/robot');
  await flow();
  pass(0.3);
  expect(says('GameRuleLayer')).toContain('★ 抓地主');
});

test("the settings' switches hide counter and blessing at once", async () => {
  const sitting = await sitDownAs(COUNTER);
  await sitting.becomeLandlord(MIXED);
  // Both keys start out empty and are emptied again afterwards, because the switches below change
  // them.
  for (const key of ['hideJPQ', 'hideBless']) store(key, '');
  const parts = () => ['jpqFlag', 'GameBlessLayer/Move'].map(isShown);
  expect(parts()).toEqual([true, true]);
  go('ToolbarLayer/Toggle', 'Menu/Entries/set', 'Button_GameSet', 'jipaiqi/Switch', 'bless/Switch');
  go('gameSetLayer/ImageInfoBack/Header/Return');
  // Nothing happens at the table between the switches and this check, so they must have taken
  // effect by themselves.
  expect(parts()).toEqual([false, false]);
});

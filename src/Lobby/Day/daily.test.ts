/*
 * Plays the daily panel against the local server: signing in, sharing, relief, tasks and
 * announcements. Most tests open a lobby as a ready account, act through buttons or the rows' own
 * methods, and wait until the exchange is over. Then they compare what the player is shown with
 * what the account holds, since a reward has to arrive on both sides. Days pass by moving the
 * server's clock, the device's time or both. The last group needs no server and hands faulty
 * answers straight to the handlers.
 */
import { describe, expect, test, vi } from 'vitest';
import type { ReadyName } from '../../../localserver/people/readyAccounts.ts';
import { dailyOf } from '../../../localserver/services/daily.ts';
import { go, offlineLobby, openLobby } from '../../../test/fixtures/lobbyVisit.ts';
import { ownUser, sees } from '../../../test/fixtures/logonVisit.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { inLobbyAs, logsOnAgain } from '../../../test/fixtures/ownAccount.ts';
import { webReply } from '../../../test/fixtures/webReply.ts';
import { away, isShown, pass, shown, tap, texts, until } from '../../../test/stage.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import type { struct_receive_web_msg } from '../../base/lobby_define.ts';
import { platform } from '../../platform/index.ts';
import { g_pRoomScene } from '../LobbyScene.ts';
import { on_http_notice } from '../notices/announcement.ts';
import { MissionNode } from './GameMissionNode.ts';

/**
 * In seconds, the unit of the server's clock: the clock divided by this and rounded down gives the
 * number of the day.
 */
const DAY = 86_400;

function panel() {
  return g_pRoomScene.m_pDayLayer;
}
const toasted = (text: string) => until(() => texts().includes(text));
/**
 * The line is built of five labels, so they are joined before comparing: 您已连续签到, 4, 天，今日签到可获得,
 * 3000, 金币.
 */
const sentence = () => texts('SignNode/Sentence').join('');

/** Whatever was sent before has been answered, and the purse is the server's again. */
async function roundTrip() {
  const answered = vi.fn();
  // The function serves as both receiver and callback. Its question goes out last, so its answer
  // marks the end of what was sent before it.
  g_the_web_socket.sendWeb(data.make_url('/game/notice?{KINDID}'), answered, answered);
  await until(() => answered.mock.calls.length);
}

/**
 * The sign-in button is there only while today is unsigned, so this fits accounts that have yet to
 * sign in. The 0.3 seconds let the opening panel settle before anything is pressed.
 */
async function greeted() {
  await sees('ButtonDo');
  pass(0.3);
}

test('a double press signs in once; the next day goes on with the streak, and a missed day ends it', async () => {
  const { account, server } = await inLobbyAs('player1', 'web', { signed: false });
  const { gold } = account;
  await greeted();
  expect({ sentence: sentence(), hasDot: g_pRoomScene.dayHintH5.active }).toEqual({
    sentence: '您已连续签到4天，今日签到可获得3000金币',
    hasDot: true,
  });
  // The direct call disables the button before the tap comes. Should a second answer arrive all
  // the same, on_http_dosign drops it because m_bSignToday is set by then.
  panel().m_pSignNode.HttpDoSign();
  tap('ButtonDo');
  await toasted('签到成功，获得3000金币');
  await roundTrip();
  expect({ shown: ownUser()._long_gold, held: account.gold, box: boxText() }).toEqual({
    shown: gold + 3000,
    held: gold + 3000,
    box: undefined,
  });
  // The reward stays at 3000 although the streak rose: 4 reads entry 4, and 5 is held to entry 4
  // as well, the last of the table.
  expect({ sentence: sentence(), hasDot: g_pRoomScene.m_pNormalRoomLayer.m_pImgDayHintH5.active }).toEqual({
    sentence: '您已连续签到5天，明日签到可获得3000金币',
    hasDot: false,
  });

  await openLobby();
  await roundTrip();
  expect(isShown('DayLayer')).toBe(false);
  // The days add up, as each pass starts from the time the pass before has set. One day after the
  // sign-in the streak of 5 still counts. Nobody signs in on that day, so one day later it is 0
  // and the reward falls back to the first entry, 500.
  for (const [days, line] of [
    [1, '您已连续签到5天，今日签到可获得3000金币'],
    [1, '您已连续签到0天，今日签到可获得500金币'],
  ] as const) {
    vi.spyOn(server.world.clock, 'now').mockReturnValue(server.world.clock.now() + days * DAY);
    await openLobby();
    await greeted();
    expect(sentence()).toBe(line);
  }
});

// Each row gives the account, the reward and the way to claim it. The share and the relief call
// their methods directly, after a round trip has let the row's opening questions be answered.
test.each<[string, ReadyName, number, () => Promise<unknown>]>([
  ['a sign-in', 'player1', 3000, () => greeted().then(() => tap('ButtonDo'))],
  ['a share', 'player2', 1000, () => roundTrip().then(() => panel().m_pWXShareNode.onclickevent())],
  ['relief', 'player4', 2000, () => roundTrip().then(() => panel().m_pDiBaoNode.HttpDoDiBao())],
])('%s is added to the purse, not put in its place', async (_, name, reward, claim) => {
  const { account } = await inLobbyAs(name, 'ios', { signed: false, repeatsPurse: false });
  const { gold } = account;
  await claim();
  await until(() => account.gold !== gold);
  // The account is paid before its answer reaches the lobby. Without this wait the purse on show
  // could still be the old one.
  await roundTrip();
  expect({ shown: ownUser()._long_gold, held: account.gold }).toEqual({ shown: gold + reward, held: gold + reward });
});

test.each(['android', 'ios', 'web'] as const)('on %s a share that went through pays once a day', async (kind) => {
  const { account, device } = await inLobbyAs('player2', kind);
  const { gold } = account;
  // Gives the gain since the start of the test, shown and held, and not the gain of the one share.
  // A share takes two exchanges, the question for the state and the claim sent from its answer, so
  // a single round trip would look too early.
  const share = async () => {
    panel().ShowLayer(true);
    pass(0.3);
    tap('ButtonShare');
    await roundTrip();
    await roundTrip();
    return [ownUser()._long_gold - gold, account.gold - gold];
  };
  await roundTrip();
  device.plan('wxShareImg', 'cancel');
  // A share that does not go through ends onclickevent before any question is sent, so neither
  // purse moves. The ios run leaves this pass out.
  if (kind !== 'ios') expect(await share()).toEqual([0, 0]);
  vi.spyOn(platform, 'copyText').mockReturnValue(true);
  expect(await share()).toEqual([1000, 1000]);
  // The total stays at 1000. The paid claim has set the share day to today and cleared the mark of
  // an open share, so the next press sets no mark and stops before asking.
  expect(await share()).toEqual([1000, 1000]);
  expect([boxText(), device.screen.dialog]).toEqual([undefined, undefined]);
});

test('on Android a share may take longer than a lobby outlasts in the background', async () => {
  const { account, device } = await inLobbyAs('player2', 'android');
  const { gold } = account;
  const restart = vi.spyOn(platform, 'restart').mockReturnValue();
  await roundTrip();
  // The dialog now waits for the test to press it, which leaves time to spend in the background
  // while shareGame is still pending.
  device.attended = true;
  panel().ShowLayer(true);
  pass(0.3);
  tap('ButtonShare');
  away(70);
  await until(() => device.screen.dialog);
  // The gate is lost while the friend is being chosen. The state question waits for a new one,
  // which is why the reward still arrives after the press.
  g_the_web_socket.close();
  device.screen.press('确定');
  await until(() => account.gold === gold + 1000);
  expect(restart).not.toHaveBeenCalled();
  // The same 70 seconds now do restart the lobby, for onclickevent has put the flag back to
  // RELOAD_IF_LONG once the share returned.
  away(70);
  expect(restart).toHaveBeenCalledOnce();
});

test('a lobby that stays open over midnight pays the next share', async () => {
  const { account, server } = await inLobbyAs('player2', 'ios');
  const { gold } = account;
  // Lets this one lobby come through a whole day away, so that the second share is made from the
  // same objects.
  g_pRoomScene.backTime = Infinity;
  for (const total of [1000, 2000]) {
    await roundTrip();
    await panel().m_pWXShareNode.onclickevent();
    await roundTrip();
    await roundTrip();
    expect({ shown: ownUser()._long_gold - gold, held: account.gold - gold }).toEqual({ shown: total, held: total });
    // Both sides have to cross midnight. The row compares its stored share day with the present
    // one, and the service keeps its own record of the day it paid.
    away(DAY);
    vi.spyOn(server.world.clock, 'now').mockReturnValue(server.world.clock.now() + DAY);
  }
});

test('an open panel follows the server over midnight, and a later look opens none', async () => {
  const { server } = await inLobbyAs('player1', 'web', { signed: false });
  await greeted();
  vi.spyOn(server.world.clock, 'now').mockReturnValue(server.world.clock.now() + 2 * DAY);
  // The row looks every 10 seconds and asks once more than 60 have passed since the last question,
  // so 75 seconds are enough for one new answer.
  pass(75);
  await until(() => sentence() === '您已连续签到0天，今日签到可获得500金币');
  panel().ShowLayer(false);
  pass(0.3);
  // The row already knows a streak, so this answer is not its first and CheckDone is told so. The
  // dot still comes on, as today is unsigned.
  panel().m_pSignNode.HttpGetSignInfo();
  await roundTrip();
  expect({ isOpen: isShown('DayLayer'), hasDot: g_pRoomScene.dayHintH5.active }).toEqual({
    isOpen: false,
    hasDot: true,
  });
});

test('who signs in just after midnight reads the streak that the service counts', async () => {
  const { server } = await inLobbyAs('player1', 'web', { signed: false });
  await greeted();
  vi.spyOn(server.world.clock, 'now').mockReturnValue(server.world.clock.now() + 2 * DAY);
  tap('ButtonDo');
  // The row first counts on from what it knew, 4 + 1 = 5, and only the question sent after the
  // sign-in brings the service's 1. Hence the wait for the text instead of a single look.
  await until(() => sentence().startsWith('您已连续签到1天，明日'));
});

test('a share whose answer was missed bars none of that day', async () => {
  const { account, server } = await inLobbyAs('player2', 'ios');
  await roundTrip();
  // The device holds a share as unpaid while the account has today down as paid, the state left
  // behind when only the answer was lost.
  data.set_share_today(1);
  dailyOf(account).shareDay = Math.floor(server.world.clock.now() / DAY);
  // In the first pass the service says the reward was had, and markHad clears the marks without a
  // claim. In the second the stored day already stops the press before any question.
  for (const _ of 'ab') {
    await panel().m_pWXShareNode.onclickevent();
    await roundTrip();
    await roundTrip();
    const { m_bIsWXShareSuccess: isUnpaid } = data;
    expect({ box: boxText(), sharedToday: data.get_share_today(), isUnpaid }).toEqual({
      box: undefined,
      sharedToday: 0,
      isUnpaid: false,
    });
  }
});

test('the panel grows out of the day button, lies under an announcement, and closed takes no touch', async () => {
  await inLobbyAs('player2', 'web', { signed: false, notice: 2 });
  await greeted();
  go('Image_Active_Back/ButtonClose');
  expect(['NoticeLayer', 'DayLayer'].map(isShown)).toEqual([false, true]);
  go('DayLayer/Back/Close');
  const button = shown('PanelSetH5/ButtonDay');
  // The closed panel's body has shrunk to the middle of the day button. Its position is measured
  // within the panel node, so both points are turned into world coordinates to compare them.
  expect(panel().node.toWorld(panel().m_pBack.position)).toEqual(button.toWorld(button.middle));
  // A closed panel whose shade still took touches would swallow this press.
  go('ButtonMore');
  expect(isShown('MoreLayer')).toBe(true);
});

test('the follow row opens a conversation whose card has a picture, and the tasks have theirs', async () => {
  await inLobbyAs('player2', 'minigame', { signed: false });
  await greeted();
  await until(() => panel().m_mapTaskID2Name.size === 3);
  const icons = () =>
    panel()
      .node.getComponentsBelow(MissionNode)
      .map(({ m_pImgIcon }) => m_pImgIcon.frame?.label);
  // The pictures load after the list has arrived, and until then a frame may be missing. Task 1
  // has to end up with 1.png, and so on in order.
  await until(() => icons().every((label, i) => label?.endsWith(`/tasks/${i + 1}.png`)));
  const opened = platform.miniGame && vi.spyOn(platform.miniGame, 'openCustomerServiceConversation');
  tap('ButtonFollow');
  await until(() => !isShown('DayLayer'));
  const card = opened?.mock.lastCall?.[0];
  const picture = await fetch(card?.sendMessageImg ?? '');
  expect({ from: card?.sessionFrom, picture: picture.headers.get('content-type') }).toEqual({
    from: 'follow',
    picture: 'image/png',
  });
});

test('a task is launched without the digest, and paid once after the new logon', async () => {
  const { account, device } = await inLobbyAs('player2', 'minigame', { repeatsPurse: false });
  const { gold } = account;
  await until(() => panel().m_mapTaskID2Name.size === 3);
  panel().node.getComponentsBelow(MissionNode)[1].onclickevent();
  await until(() => data.get_mission_id() === 2);
  expect(device.opened[0]).toMatch(/^local2\/.*&gameCustom=\{"kindid":298,"numid":"100002","sign":"\d+-\w{64}"\}$/);
  expect(device.opened[0]).not.toContain(account.digest);
  // Task 2 is still open, so another one is refused with a toast that names the open task, and
  // nothing more is launched.
  panel().node.getComponentsBelow(MissionNode)[0].onclickevent();
  expect({ toast: texts('ToastLayer'), opened: device.opened.length }).toEqual({
    toast: ['请先完成荷塘钓鱼'],
    opened: 1,
  });

  device.screen.press('返回游戏');
  await logsOnAgain();
  await until(() => data.get_mission_id() === 0);
  // A further lobby after the payment would show a second one: the purse has to stay at 2000 above
  // the start, with the paid task gone from the list.
  await openLobby();
  await until(() => panel().m_mapTaskID2Name.size === 2);
  expect({ shown: ownUser()._long_gold, held: account.gold }).toEqual({ shown: gold + 2000, held: gold + 2000 });
});

test('a veteran of the mini-game runtime has no follow row, and is shown the recommendation page', async () => {
  const { account } = await inLobbyAs('player1', 'minigame', { signed: false, veteran: true });
  await roundTrip();
  [account.userType, dailyOf(account).signDay] = [7, 0];
  await openLobby();
  await greeted();
  await roundTrip();
  const shown = vi.spyOn(g_pRoomScene, 'showRecommend');
  // The page is called for within the press itself, without waiting for the answer, so the count
  // can be read at once. It takes a streak of at least 5 and an experience of at least 10.
  tap('ButtonDo');
  expect({
    hasFollow: isShown('GZHNode'),
    hasRelief: isShown('DiBaoNode'),
    recommended: shown.mock.calls.length,
  }).toEqual({ hasFollow: false, hasRelief: false, recommended: 1 });
});

test('relief is paid for a video that was watched to its end', async () => {
  const { account, device } = await inLobbyAs('player4', 'minigame');
  await roundTrip();
  panel().ShowLayer(true);
  panel().m_pDiBaoNode.node.active = true;
  pass(0.3);
  // The first video is broken off and the account stays at 500. The second runs to its end and
  // adds 2000, which makes 2500 and one relief of three.
  device.plan('watchVideo', 'cancel');
  tap('ButtonRelief');
  await roundTrip();
  expect(account.gold).toBe(500);
  tap('ButtonRelief');
  await until(() => texts('TextInfo')[0] === '(1/3)');
  expect({ shown: ownUser()._long_gold, held: account.gold, reliefs: dailyOf(account).reliefs }).toEqual({
    shown: 2500,
    held: 2500,
    reliefs: 1,
  });
});

test('an announcement is asked for once a day and dotted once; one of another type opens by itself', async () => {
  const { server } = await inLobbyAs('player2');
  await until(() => g_pRoomScene.noticeHintH5.active);
  g_pRoomScene.toggleNotices();
  expect({
    heading: texts('Detail/view/content/Heading'),
    hasDot: g_pRoomScene.m_pNormalRoomLayer.m_pImgNoticeHintH5.active,
  }).toEqual({ heading: ['欢迎来到熊猫棋牌'], hasDot: false });

  // The announcement now has the type that opens by itself, yet the next lobby shows neither page
  // nor dot, as today's question has been asked. A day later it is asked again and the page opens.
  server.world.switches.notice = 2;
  await openLobby();
  await roundTrip();
  expect({ isOpen: isShown('NoticeLayer'), hasDot: g_pRoomScene.noticeHintH5.active }).toEqual({
    isOpen: false,
    hasDot: false,
  });
  g_pRoomScene.backTime = Infinity;
  away(DAY);
  await openLobby();
  await sees('NoticeLayer');
  expect(texts('Detail/view/content/Heading')).toEqual(['例行维护通知']);
});

test('a sign-in service that is down is told of once', async () => {
  await inLobbyAs('player1', 'web', { signed: false });
  await roundTrip();
  const row = panel().m_pSignNode;
  // Puts the row back to not yet told, so the failure counts as a first answer and is shown. With
  // −1 refresh never asks, even over the 130 seconds below.
  row.m_nSignDay = -1;
  row.on_http_signinfo(null, { ...webReply({}), flag: 3 });
  go('btn_sure');
  const asked = vi.spyOn(row, 'HttpGetSignInfo');
  panel().ShowLayer(true);
  pass(130);
  expect(asked).not.toHaveBeenCalled();
});

describe('a service that fails says so, and changes nothing', () => {
  // A task's answer needs a row to receive it, so a list of one task is handed in first.
  const task = () => {
    panel().on_http_gamelist(null, webReply([{ id: 1 }]));
    return panel().node.getComponentsBelow(MissionNode)[0];
  };
  // The strings stand in the order of the faults below. A row with only three expects no box for
  // the fourth.
  test.each<[string, (message: struct_receive_web_msg) => void, ...string[]]>([
    [
      'sign-in state',
      (it) => panel().m_pSignNode.on_http_signinfo(null, it),
      '获取签到信息失败(3)',
      '解析签到信息失败...(0)',
      '不行',
      '解析签到信息时发生错误...',
    ],
    [
      'sign-in',
      (it) => panel().m_pSignNode.on_http_dosign(null, it),
      '签到失败(3)',
      '解析签到失败...(0)',
      '不行',
      '解析签到信息时发生错误...',
    ],
    [
      'share state',
      (it) => panel().m_pWXShareNode.on_http_shareinfo(null, it),
      '获取分享信息失败(3)',
      '解析分享信息失败...(0)',
      '不行(7)',
      '解析分享信息时发生错误...',
    ],
    [
      'share',
      (it) => panel().m_pWXShareNode.on_http_doshare(null, it),
      '分享失败(3)',
      '解析分享失败...(0)',
      '不行(7)',
      '解析分享时发生错误...',
    ],
    [
      'relief',
      (it) => panel().m_pDiBaoNode.on_http_dibaoinfo(null, it),
      '获取低保信息失败(3)',
      '解析低保信息失败...(0)',
      '不行',
    ],
    [
      'task list',
      (it) => panel().on_http_gamelist(null, it),
      '获取任务列表失败(3)',
      '解析任务列表失败...(0)',
      '不行(7)',
    ],
    [
      'task',
      (it) => task().on_http_upgametask(null, it),
      '获取任务奖励失败(3)',
      '解析获取任务奖励失败...(0)',
      '不行(7)',
      '解析获取任务奖励时发生错误...',
    ],
    [
      'announcement',
      (it) => on_http_notice.call(g_pRoomScene, null, it),
      '获取公告信息失败...(3)',
      '解析公告信息失败...',
      '不行(7)',
      '解析公告信息时发生错误...',
    ],
  ])('%s', async (_, answer, ...told) => {
    await offlineLobby();
    // In turn: a failed relay, a reply that is no JSON, a refusal by the service, and one that
    // parses but holds unusable values. For the sign-in state the last fails on its table: a
    // streak of 0 needs at least one entry, and gold has none.
    const faults = [
      { ...webReply({}), flag: 3 },
      { ...webReply({}), result: '<html>' },
      { ...webReply({}), result: '{"rescode":7,"resmsg":"不行"}' },
      webReply({ changegold: '很多', award: -1, gold: [], sign_today: false, sign_count: 0 }),
    ];
    for (const [i, fault] of faults.entries()) {
      answer(fault);
      expect(boxText()).toBe(told[i]);
      // The box has to go before the next fault, or its text would be read again.
      if (told[i]) go('btn_sure');
    }
    expect({
      gold: ownUser()._long_gold,
      shareDay: data.get_share_day(),
      noticeDay: data.get_notice_day(),
      isOpen: isShown('DayLayer'),
    }).toEqual({ gold: 0, shareDay: 0, noticeDay: 0, isOpen: false });
  });
});

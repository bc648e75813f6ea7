/*
 * Plays the charm room through a real client against the local server, and compares what stands on
 * the stage with what the server holds. A `CharmVisit` signs an account in, presses buttons and
 * waits; `hearFrame` hands the room a message directly, for cases that the server would not
 * produce on demand. Flights are read from a spy on the animation layer. The last tests break the
 * line, to see which requests are repeated afterwards and which are not.
 */
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { ranking } from '../../localserver/games/charm/ranking.ts';
import { boxOf, isOver } from '../../test/fixtures/boxes.ts';
import { CharmVisit } from '../../test/fixtures/charmRoom.ts';
import { startClient } from '../../test/fixtures/freshClient.ts';
import { boxText } from '../../test/fixtures/messageBox.ts';
import { useNoon } from '../../test/fixtures/noon.ts';
import { listen } from '../../test/fixtures/sitting.ts';
import { isShown, pass, shown, texts, type } from '../../test/stage.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import * as GF from '../base/messages/frame/GlobalFrame.ts';
import { g_the_face_manager } from '../base/pictures/class_face_manager.ts';
import { convert_gold_tostring2 as money } from '../base/text/moneyText.ts';
import { base64_encode } from '../base/text/textCodings.ts';
import { frameRate, rgb, sceneName } from '../engine/index.ts';
import { listedTasks } from './CharmTaskLayer.ts';
import { readGameLog } from './logic/gameLog.ts';

// The room counts throws and tasks by the day.
beforeEach(() => useNoon());

const CHAT = 'qiangweisai_icon_liaotianshi';
/**
 * The same point that `Throws` uses as the start or end of a flight, so both can be compared
 * exactly.
 */
const faceAt = (head: string) => shown(`${head}/Portrait/Face`).toWorld();

/** The start and the end of each flight from now on. */
function watchFlights({ room }: CharmVisit) {
  // The spy still lets the real animation run.
  const { mock } = vi.spyOn(room.m_pGameAnimationLayer, 'PlayAnim');
  // Reading empties the record, so a second call returns just the flights since the first.
  return () => mock.calls.splice(0).map(([from, to]) => [from, to]);
}

/**
 * The button decides what becomes of the text: `ButtonSend` makes it a chat line, `ButtonDanMu` a
 * flying comment.
 */
async function say(visit: CharmVisit, button: string, text: string) {
  // The panel takes two quick presses for one.
  await visit.wait(2);
  type('CharmChatLayer/Line', text);
  await visit.go(button);
}

// The player is fourth in the ranking and yet third among those present, because the holder of
// rank 2 is away.
test("the room shows the player's standing, the first fifteen, the best three present and their count", async () => {
  await new CharmVisit().as('king');
  expect(frameRate()).toBe(30);
  expect(texts('Own')).toEqual(['万人迷', '240万', '我的排名', '4']);
  expect(texts('Rank4')).toEqual(['万人迷', '240万', '排名4']);
  expect(['Rank1', 'Rank2', 'Rank4'].map((head) => isShown(`${head}/Portrait/Online`))).toEqual([true, false, true]);
  expect({ best: texts('Top3')[1], present: texts('OnLine/Count')[0], last: texts('Rank15').at(-1) }).toEqual({
    best: '万人迷',
    present: '24',
    last: '排名15',
  });
});

test('the tune is begun once, and plays on over a lost line', async () => {
  const heard = listen(/Gala/);
  const visit = await new CharmVisit().as('king');
  await visit.reconnect();
  await visit.wait(1);
  // A second start after the reconnect would add a second entry.
  expect(heard).toEqual(['tune']);
});

test('a head shortens a long name, and passes neither badge nor red name on; odd ranks change no head', async () => {
  const visit = await new CharmVisit().as('player4');
  const name = () => shown('Rank5/NameLine/Name');
  // Feeds a row to the fifth head, unless the given fields name another rank.
  const hear = (row: Partial<GF.CMD_GF_RankList>) => visit.hearFrame(311, new GF.CMD_GF_RankList({ rank: 5, ...row }));
  // Read before the red row comes, to tell later whether the colour went back.
  const plain = name().color;
  // This row brings a badge, a red name and a name that is too long. The short one after it sets
  // none of these, and must clear what was left on the same head.
  await hear({ memberOrder: 60, charm: -2000, nickName: base64_encode('长'.repeat(16)) });
  expect({ color: name().color, texts: texts('Rank5') }).toEqual({
    color: rgb(255, 0, 0),
    texts: [expect.stringMatching(/^长+\.\.$/), '年5', '-2000', '排名5'],
  });
  await hear({ nickName: base64_encode('短') });
  // These ranks give the indexes -1, -2 and 15, where no head stands. The odd charm of 777 would
  // betray a row that landed anywhere in the room.
  for (const rank of [0, -1, 16]) await hear({ rank, charm: 777 });
  expect({ color: name().color, texts: texts('Rank5') }).toEqual({ color: plain, texts: ['短', '0', '排名5'] });
  expect(texts()).not.toContain('777');
  // No rows are given, so `size` alone decides which heads are visible.
  await visit.hearFrame(322, new GF.CMD_GF_CrowdTopThree({ size: 2 }));
  expect({ hasSecond: isShown('Top2'), hasThird: isShown('Top3'), ownRank: texts('Own/Rank') }).toEqual({
    hasSecond: true,
    hasThird: false,
    ownRank: ['500+'],
  });
});

test('a head asks for its face once, and again when it was hidden meanwhile', async () => {
  const visit = await new CharmVisit().as('player4');
  const { mock } = vi.spyOn(g_the_face_manager, 'getCharmUrlFaceImg');
  // The second row has the same user with another charm, and must not fetch the picture again.
  for (const charm of [1, 2]) await visit.hearFrame(311, new GF.CMD_GF_RankList({ rank: 5, userId: 7, charm }));
  expect(mock.calls).toHaveLength(1);
  await visit.go('Rank5', 'CharmUserInfoLayer/Panel/Close', 'Rank5');
  // One call from the ranked head, and one from each of the two openings of the card, which was
  // hidden in between.
  expect(mock.calls).toHaveLength(3);
});

test('a burst takes the stock, then the price, flies from head to head, and ends at the daily limit', async () => {
  const visit = await new CharmVisit().as('player1');
  const { me, crowd } = visit;
  const flights = watchFlights(visit);
  await visit.go('Rank1');
  expect(texts('Item3001')).toContain('已拥有: 2');
  // Five throws with two in stock: two are taken from it and three are paid for in diamonds.
  await visit.go('Burst', 'Item3001');
  await visit.wait(4);
  expect(flights()).toEqual(Array(5).fill([faceAt('Own'), faceAt('Rank1')]));
  // Five throws at 1000 charm each lift the target from 3,000,000 to 3,005,000. The diamonds are
  // compared on both sides, in the server's account and in the client's copy.
  expect({ diamonds: me.diamonds, shownDiamonds: g_the_global_data.get_self_diamond(), charm: crowd[0].charm }).toEqual(
    { diamonds: 657, shownDiamonds: 657, charm: 3_005_000 },
  );
  await visit.go('Rank1');
  // The price appears once the stock is used up.
  expect(isShown('Item3001/Price')).toBe(true);
  await visit.go('Item3003');
  await visit.wait(4);
  // The same user is now opened from another head, so the flight must end at `Top1` and no longer
  // at `Rank1`.
  await visit.go('Top1', 'Burst', 'Item3005');
  expect(texts('ToastLayer')).toEqual(['单用户魅力值加减已达今日上限']);
  expect(flights().at(-1)).toEqual([faceAt('Own'), faceAt('Top1')]);
  // The ranked head follows too, although the last throw was made from `Top1`.
  expect(visit.room.m_pCharmRankNode[0].user.m_nCharm).toBe(3_000_000);
});

test("throws of others show at ranked heads only, and the player's at a hidden target ends in the middle", async () => {
  const visit = await new CharmVisit().as('player1');
  const { crowd, me, room } = visit;
  const flights = watchFlights(visit);
  // Feeds the room a throw as the server would report it, with 200 charm, so that neither stock
  // nor daily limit plays a part.
  const hear = (fromUserId: number, toUserId: number, itemId = 3005) =>
    visit.hearFrame(314, new GF.CMD_GF_SendRoomItem({ fromUserId, toUserId, itemId, charmAdd: 200 }));
  await hear(crowd[1].id, crowd[0].id);
  // This sender has no ranked head, so the flight starts from the count of those present.
  await hear(crowd[90].id, crowd[0].id);
  // The player has no ranked head, so nothing flies, but the charm is still added.
  await hear(crowd[1].id, me.id);
  // An unknown item has no flight, but its charm counts as well.
  await hear(crowd[1].id, crowd[0].id, 77);
  // No card was opened for this user, so `Throws` has no origin for them and lets the item end in
  // the middle of the room.
  await hear(me.id, crowd[90].id);
  expect(flights()).toEqual([
    [faceAt('Rank2'), faceAt('Rank1')],
    [shown('OnLine/Count').toWorld(), faceAt('Rank1')],
    [faceAt('Own'), room.node.toWorld()],
  ]);
  // Three of the five throws went to the first user: 3 × 200 = 600 on top of 3,000,000.
  expect({ charm: room.m_pLookRankNode[0].user.m_nCharm, ownCharm: texts('Own/CharmPill') }).toEqual({
    charm: 3_000_600,
    ownCharm: ['1400'],
  });
});

test.each([2, 16])('a throw’s charm rises over its target, who has rank %i by then, or not at all', async (rank) => {
  const visit = await new CharmVisit().as('player1');
  const place = (rank: number, userId: number) => visit.hearFrame(311, new GF.CMD_GF_RankList({ rank, userId }));
  // User 7 must hold a head before the card is opened from it, because that click sets the origin
  // of the throw.
  await place(5, 7);
  await visit.go('Rank5', 'Item3001');
  const echo = { fromUserId: visit.me.id, toUserId: 7, itemId: 3001, charmAdd: 1000 };
  await visit.hearFrame(314, new GF.CMD_GF_SendRoomItem(echo));
  // Gives the old head to user 8 while the item is in the air. Otherwise user 7 would still be
  // found there when the new rank is 16.
  await place(5, 8);
  await place(rank, 7);
  // Opens a card of another origin during the flight. The throw must keep to the one noted for
  // user 7.
  await visit.go('Top1');
  // Sixty looks at intervals of 0.1 seconds. The set keeps one entry per place, so a value that
  // rose over two heads would leave two.
  const risenAt = new Set<number>();
  for (let i = 0; i < 60; i++) {
    await visit.wait(0.1);
    if (isShown('CharmValue')) risenAt.add(shown('CharmValue').toWorld().x);
  }
  // Rank 16 has no head, so no value may appear at all.
  expect([...risenAt]).toEqual(rank === 2 ? [faceAt('Rank2').x - 50] : []);
});

test('the crowd’s throws keep behind an open panel, and the player’s lies before it while it plays', async () => {
  const visit = await new CharmVisit().as('player1');
  const { crowd, me } = visit;
  // Sends a throw and tells at once whether the flights are now drawn above the open record panel.
  const liesBefore = async (fromUserId: number) => {
    await visit.hearFrame(314, new GF.CMD_GF_SendRoomItem({ fromUserId, toUserId: crowd[0].id, itemId: 3005 }));
    return shown('GameAnimationLayer').order > shown('CharmRecordLayer').order;
  };
  await visit.go('Log');
  const other = crowd[1].id;
  // The three throws are made in the order of these keys, and the order matters: the last one
  // comes while the player's own throw still holds the layer in front.
  expect({
    crowd: await liesBefore(other),
    own: await liesBefore(me.id),
    crowdBesideOwn: await liesBefore(other),
  }).toEqual({ crowd: false, own: true, crowdBesideOwn: true });
  // Just longer than the 5 seconds for which the player's own throw keeps the layer in front.
  await visit.wait(5.1);
  expect(await liesBefore(other)).toBe(false);
});

test('what the crowd throws and says behind a hidden page does not all come when it shows again', async () => {
  const visit = await new CharmVisit().as('king', true);
  const { node } = visit.room;
  // Counts the flights and comments that are visible at the moment.
  const moving = () =>
    node.subtree().filter(({ name, activeInTree }) => /^(Flight|DanChatNode)$/.test(name) && activeInTree).length;
  const before = moving();
  await visit.hide(300);
  // A backlog from the time in hiding would raise the number at once.
  expect(moving()).toBe(before);
});

test('an empty purse gets its message for items and for words, and the logs are empty', async () => {
  const visit = await new CharmVisit().as('player4');
  // One item for each currency, since each has its own message.
  for (const [item, text] of [
    ['Item3004', '钻石'],
    ['Item3008', '金币'],
  ]) {
    await visit.go('Rank6', item);
    expect(boxText()).toBe(`${text}数量不足，请前往商城购买`);
    await visit.go('btn_sure');
  }
  await visit.go('Log');
  // An empty page is an answer too, and must take the loading layer down.
  expect({ saysEmpty: isShown('Items/Empty'), isBusy: isShown('LoadingLayer'), total: texts('Total') }).toEqual({
    saysEmpty: true,
    isBusy: false,
    total: ['0'],
  });
  await visit.go('GameTab');
  expect(isShown('Games/Empty')).toBe(true);
  await visit.go('CharmRecordLayer/Panel/Close', CHAT);
  await say(visit, 'ButtonSend', '你好');
  await visit.go('btn_ok');
  // Gold stays at 500, so the failed purchases cost nothing.
  expect({ toast: texts('ToastLayer'), gold: visit.me.gold }).toEqual({
    toast: ['钻石数量不足，请前往商城购买'],
    gold: 500,
  });
});

test('a diamond buys five lines or one comment; a comment closes the panel, counts for a task, and is pooled', async () => {
  const visit = await new CharmVisit().as('player2');
  const { me, room } = visit;
  await visit.go(CHAT);
  await say(visit, 'ButtonSend', '大家好');
  await visit.go('btn_ok');
  // One diamond bought five lines, and the line just sent used one of them, which leaves four.
  expect({ diamonds: me.diamonds, linesLeft: texts('ButtonSendGroup/Left/Num'), history: texts('History') }).toEqual({
    diamonds: 99,
    linesLeft: ['4'],
    history: ['桂花糕', '大家好'],
  });
  await say(visit, 'ButtonDanMu', '冲呀');
  await visit.go('btn_ok');
  // The comment costs a second diamond, whatever lines are left.
  expect({
    diamonds: g_the_global_data.get_self_diamond(),
    isOpen: isShown('ChatLayer2'),
    comment: texts('DanChatNode'),
  }).toEqual({ diamonds: 98, isOpen: false, comment: ['桂花糕', '冲呀'] });
  // Long enough for the comment to cross the room and go back to the pool.
  await visit.wait(16.2);
  expect({ isFlying: isShown('DanChatNode'), pooled: room.bullets.m_pDanMuList.length }).toEqual({
    isFlying: false,
    pooled: 1,
  });
  // Both texts reuse the pooled comment, one in wide Latin letters and one in Chinese. The bubble
  // must grow with each and leave more than 70 beyond the text.
  for (const text of ['W'.repeat(20), '好'.repeat(10)]) {
    room.bullets.launch(new GF.CMD_GF_UserRankChatResp(), text);
    expect(texts('DanChatNode')).toContain(text);
    expect(shown('DanChatNode').width).toBeGreaterThan(shown('DanChatNode/Text').width + 70);
    await visit.wait(16.2);
  }

  await visit.go('Tasks');
  // The comment has fulfilled this task, which moves it to the top of the list.
  expect(shown('List/view/content').children[0].name).toBe('Task3');
  await visit.go('Task3/Take');
  // Claims that the panel would not offer: one already taken, one not fulfilled and one that does
  // not exist. None may add to the 100 charm.
  for (const again of [3, 4, 99]) room.send_charm_taskaward(again);
  await visit.wait(0.2);
  expect({ isTaken: isShown('Task3/Taken'), charm: me.charm, shownCharm: texts('Own/CharmPill') }).toEqual({
    isTaken: true,
    charm: 100,
    shownCharm: ['100'],
  });
  await visit.go('CharmTaskLayer/ImageInfoBack/Header/Return', 'Log', 'GameTab');
  expect(texts('Games')).toEqual(['福袋任务', '+100']);
});

test('comments that come once a second cover neither each other nor the upper bar', async () => {
  const { room } = await new CharmVisit().as('player1');
  for (let i = 0; i < 12; i++) {
    room.bullets.launch(new GF.CMD_GF_UserRankChatResp(), '冲呀');
    pass(1);
  }
  // The upper bar is the first box, so the same comparison covers it along with the twelve
  // comments.
  const boxes = [shown('Present'), ...room.node.children.filter(({ name }) => name === 'DanChatNode')].map(boxOf);
  // Comparing a box with the later ones alone checks each pair once, and no box against itself.
  const covered = boxes.filter((box, i) => boxes.slice(i + 1).some((later) => isOver(box, later)));
  // The count of 13 shows that no comment had left before the boxes were compared.
  expect({ count: boxes.length, covered }).toEqual({ count: 13, covered: [] });
});

test('the lookup checks an entry at its key, asks for anything, and its card follows a throw', async () => {
  const visit = await new CharmVisit().as('player1');
  // Clears the old entry first, because the digits outlast a closing of the panel.
  const enter = (digits: string, last: string) =>
    visit.go('Entry', 'Key_delete', ...[...digits].map((digit) => `Key_${digit}`), last);
  await visit.go('Lookup');
  // `Key_sure` judges the entry on the keypad, while `Check` sends it as it stands. So 501 gets
  // two different messages. The last entry is 2^32 + 1, which would turn into rank 1 if it were
  // cut to 32 bits.
  for (const [digits, button, text] of [
    ['', 'Key_sure', '输入有效数字'],
    ['05', 'Key_sure', '输入数字开头不能为0'],
    ['501', 'Key_sure', '输入数字不能大于500'],
    ['501', 'Check', '当前排名玩家不存在！'],
    ['', 'Check', '当前排名玩家不存在！'],
    [`${2 ** 32 + 1}`, 'Check', '当前排名玩家不存在！'],
  ]) {
    await enter(digits, button);
    expect(boxText()).toBe(text);
    await visit.go('btn_sure');
  }
  // The leading zero is no hindrance to `Check`, and the holder of rank 12 is found.
  await enter('012', 'Check');
  expect({ isOnline: isShown('Result/Portrait/Online'), rank: texts('Result/Rank') }).toEqual({
    isOnline: true,
    rank: ['12'],
  });
  await visit.go('Result', 'Item3007');
  // The throw was made from the result, so its charm must be added there.
  expect(texts('Result/Charm')).toEqual(['魅力值:93600']);
  await visit.go('CharmEnqureLayer/Panel/Close', 'Lookup');
  // Reopening drops the result but keeps the digits.
  expect({ hasResult: isShown('Result'), digits: texts('Digits') }).toEqual({ hasResult: false, digits: ['012'] });
});

test('the user list and the item log turn their pages, and a thank flies to its row', async () => {
  const visit = await new CharmVisit().as('player1');
  const flights = watchFlights(visit);
  await visit.go('OnLine', 'Next', 'Next', 'Next', 'Next');
  // Five users a page: the four full pages before hold 20, so the last has 4 of the 24 and its
  // fifth row is hidden.
  expect({ pages: texts('Pages'), lastUser: texts('User3/Index'), hasMore: isShown('User4') }).toEqual({
    pages: ['上一页', '5/5'],
    lastUser: ['24'],
    hasMore: false,
  });
  await visit.go('Header/Return', 'Log');
  expect({ pages: texts('Items/Pages'), total: texts('Total'), hasRevenge: isShown('Entry1/RevengeBtn') }).toEqual({
    pages: ['1/3', '下一页'],
    total: ['1000'],
    hasRevenge: true,
  });
  await visit.go('Entry2/ThankBtn', 'Item3005');
  // The thrown item lands on the row of the log from which the card was opened, and that row takes
  // the new charm.
  expect({ target: flights()[0][1], charm: texts('Entry2/Charm') }).toEqual({
    target: faceAt('Entry2'),
    charm: [money(visit.crowd[14].charm)],
  });
  await visit.go('Items/Pages/Next', 'Items/Pages/Next');
  expect(shown('Rows').children).toHaveLength(1);
});

test.each([
  ['web', [2, 3, 1, 0]],
  ['minigame', [2, 1, 0]],
] as const)(
  'on %s tasks stand by state and number, without the unknown and the impossible ones',
  async (kind, expected) => {
    // Later tests need the usual client again, even if this one fails.
    onTestFinished(() => void startClient());
    await startClient(kind);
    // State, number and type, with the index as the id. On the web, task 2 leads with state 1,
    // then come 3 and 1 of state 0 by number, and 0 of state 2 is last. The mini game also leaves
    // out task 3, which has type 2. The seventh item lies beyond the `size` of 6.
    const items = [
      [2, 1],
      [0, 3],
      [1, 2],
      [0, 1, 2],
      [3, 0],
      [1, 0, 9],
      [1, 0],
    ].map(([state, num, type = 1], taskId) => new GF.task({ taskId, state, num, type }));
    expect(listedTasks(new GF.CMD_GF_TaskList({ size: 6, items })).map(({ taskId }) => taskId)).toEqual(expected);
  },
);

test('the game log is sorted by charm, and leaves out what cannot be read', () => {
  // Entries are separated by bars, each with a number and its charm. The one with a letter, the
  // empty ones and the one without charm are dropped. The two with 120 keep the order in which
  // they came.
  const entries = readGameLog('298,120|0,-30|x,1|106,120||107,|311,5|');
  expect(entries.map(({ name, charm }) => name + charm)).toEqual([
    'Corvale麻将120',
    '四川斗地主120',
    '捕鱼5',
    '福袋任务-30',
  ]);
});

test('after ten minutes with the crowd and a lost line, the room shows what the server holds', async () => {
  const visit = await new CharmVisit().as('king', true);
  const { me, world, room } = visit;
  // The server's own first fifteen, worked out afresh at each call.
  const order = () => ranking(world).slice(0, 15);
  const before = order();
  for (let minute = 0; minute < 10; minute++) {
    await visit.go(`Rank${minute + 5}`, minute % 2 ? 'Item3006' : 'Item3004');
    if (minute === 4) await visit.reconnect();
    // Twelve rounds of 4.8 + 0.2 = 5 seconds make up the minute. Most of it passes on the server's
    // clock alone, and the short wait lets the room take in what was sent.
    for (let i = 0; i < 12; i++) {
      world.clock.advance(4.8);
      await visit.wait(0.2);
    }
  }
  const standing = ({ user }: typeof room.ownHead) => [user.m_NumId, user.m_nCharm];
  // Had the ranking not moved, the comparison below would prove little.
  expect(order()).not.toEqual(before);
  // The own head and the fifteen ranked ones must match the server in both user and charm,
  // although a reconnect fell into the fifth minute.
  expect([room.ownHead, ...room.m_pCharmRankNode].map(standing)).toEqual(
    [me, ...order()].map(({ id, charm }) => [id, charm]),
  );
  expect({ gold: me.gold, diamonds: me.diamonds }).toEqual({ gold: 995_000, diamonds: 2995 });
  await visit.go('Log');
  expect(isShown('Entry0')).toBe(true);
  await visit.go('CharmRecordLayer/Panel/Close', 'Leave');
  expect({ scene: sceneName(), gold: g_the_global_data.get_self_gold() }).toEqual({
    scene: 'LobbyScene',
    gold: 995_000,
  });
});

// The last press of each row sends the request under test, and those before it open the way to it.
test.each([
  ['Tasks', 'CharmTaskLayer'],
  ['OnLine Next', 'CharmLookOnLayer'],
  ['Log Items/Pages/Next', 'CharmRecordLayer'],
  ['Log GameTab', 'CharmRecordLayer'],
  ['Lookup Entry Key_1 Key_2 Check', 'CharmEnqureLayer'],
])('what %s asks for in a gap comes after it', async (presses, panel) => {
  const buttons = presses.split(' ');
  const [first, last] = [buttons.slice(0, -1), buttons.slice(-1)];
  const visit = await new CharmVisit().as('player1');
  await visit.go(...buttons);
  // A first run on a sound line gives the texts that the second must reach.
  const expected = texts(panel);
  await visit.as('player1');
  await visit.go(...first);
  const startServers = await visit.stopServers();
  await visit.go('btn_sure', ...last);
  // Without this check the test would also pass if the answer had come before the gap.
  expect(texts(panel)).not.toEqual(expected);
  startServers();
  // Time to reconnect and repeat the open question.
  await visit.wait(4);
  expect(texts(panel)).toEqual(expected);
});

test('a lost answer comes after the gap, though that to the page before has come', async () => {
  const visit = await new CharmVisit().as('player1');
  await visit.go('OnLine');
  // From here on the server leaves frame requests unanswered, until the reconnect.
  visit.line.route(GF.MDM_GF_FRAME, () => {});
  await visit.go('Next', 'Next');
  // The answer to the first `Next` arrives by hand. It must not pass for the answer to the second,
  // which asked for page 3.
  await visit.hearFrame(317, new GF.CMD_GF_RankRoomUserListResp({ pageNum: 2, allPageCount: 5, pageTotal: 5 }));
  await visit.reconnect();
  await visit.wait(0.2);
  // With five users a page, the third begins at 2 × 5 + 1 = 11.
  expect({ pages: texts('Pages'), first: texts('User0/Index') }).toEqual({
    pages: ['上一页', '3/5', '下一页'],
    first: ['11'],
  });
});

test('after a gap nothing is asked that was answered, or whose panel is closed', async () => {
  const visit = await new CharmVisit().as('player1');
  const reconnect = async () => {
    await visit.reconnect();
    await visit.wait(0.2);
    return boxText();
  };
  // The lookup without digits is answered by a message box, so a repeated question would show
  // itself as a new box.
  await visit.go('Lookup', 'Check', 'btn_sure');
  const afterAnswer = await reconnect();
  visit.line.route(GF.MDM_GF_FRAME, () => {});
  // This question stays unanswered, but its panel is closed before the line comes back.
  await visit.go('Check', 'CharmEnqureLayer/Panel/Close');
  expect({ afterAnswer, afterClose: await reconnect() }).toEqual({ afterAnswer: undefined, afterClose: undefined });
});

test('a line that is sent in a gap stays in its box', async () => {
  const visit = await new CharmVisit().as('player2');
  await visit.go(CHAT);
  const startServers = await visit.stopServers();
  await visit.go('btn_sure');
  await say(visit, 'ButtonSend', '大家好');
  await visit.go('btn_ok');
  // The text is cleared only when the line has gone out, so the player need not type it again.
  expect(texts('CharmChatLayer/Line')).toEqual(['大家好']);
  startServers();
  await visit.wait(4);
  // Sent again without typing. The box then shows its hint, and the history holds the line once.
  await visit.go('ButtonSend', 'btn_ok');
  expect({ line: texts('CharmChatLayer/Line'), history: texts('History') }).toEqual({
    line: ['点击输入聊天'],
    history: ['桂花糕', '大家好'],
  });
});

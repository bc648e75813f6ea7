/*
 * Plays whole hands at the three-player table against a simulated server, and checks what the
 * player sees from the ready button to the result or the bill. Many tests cut the line, change the
 * table or enter as a watcher, because the table then has to be rebuilt from the server's messages
 * and from what the client still remembers. Time is simulated: waiting on the sitting moves clocks
 * and messages on together, while pass moves the time alone and flow delivers what is pending. The
 * game data and the room are shared objects, so several tests check that nothing of one table
 * reaches the next.
 */
import { isDeepStrictEqual } from 'node:util';
import { expect, onTestFinished, test, vi } from 'vitest';
import { cards, faces } from '../../test/fixtures/cards.ts';
import { choices, table, takeTurn, tapCards } from '../../test/fixtures/landlordPlayer.ts';
import { FRIEND_ROOM, GOLD_ROOM, listen, NO_CHEAT_ROOM, Sitting, sitDown } from '../../test/fixtures/landlordTable.ts';
import { flow } from '../../test/fixtures/memoryLines.ts';
import { away, isShown, pass, settle, tap, texts } from '../../test/stage.ts';
import { state } from '../base/global/state.ts';
import { MDM_GF_FRAME, SUB_GF_SCENE } from '../base/messages/frame/GlobalFrame.ts';
import { SUB_GR_USER_REQ_LOOK_USER, SUB_GR_USER_REQ_NEW_TABLE } from '../base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { canvas, registerScenes, sceneName } from '../engine/index.ts';
import { platform } from '../platform/index.ts';
import { Bidding } from './Bidding.ts';
import { g_GameData } from './logic/GameClientData106.ts';
import * as M from './logic/GameMessage106.ts';

/** The player plays these out without the others getting a word in. */
const MIGHTY = '3456789TJQKA 222 wW | | | 2 AA';
const COUNTER = { items: { 1001: { count: 1, until: 0 } } };
/**
 * The first heap is a full hand of 17. The last has three cards, as many as the landlord adds. The
 * strong cards are spread over the heaps, so the others get their turns and the hand takes longer
 * than with MIGHTY.
 */
const MIXED = '3 44 55 6 7 88 9 TT J QQ K A | 2 w | 22 | A 2 W';

// A bare lobby stands in for the real one, so that leaving the table has somewhere to go and
// sceneName() can tell.
registerScenes({ LobbyScene: async () => ({ build: () => canvas([]) }) });

/**
 * Returns the visible ones among the given paths, in the order given. An empty string means that
 * none is shown.
 */
const allShown = (...paths: string[]) => paths.filter(isShown).join(' ');
/**
 * The ways out of the pause between two hands. The result depends on the room: a gold room offers
 * another table and a clock, a friend room offers to dissolve.
 */
const betweenHands = () => allShown('FreeButtons/ReadyBtn', 'ChangeTableBtn', 'ButtonDiss', 'Player_1/Clock');
/**
 * Counts what is really visible, so cards in a hidden row do not count.
 */
const cardsIn = (row: string) =>
  table()
    .cardMgr.node.child(row)
    ?.children.filter((card) => card.activeInTree).length;

/**
 * Wins a hand as the landlord and returns 1.5 seconds after the result has appeared. Tests that
 * read the ready clock afterwards have to add this time to their own waiting.
 */
async function won() {
  const sitting = await (await sitDown(GOLD_ROOM, { gold: 5000, ...COUNTER })).becomeLandlord(MIGHTY);
  await sitting.playUntil(() => isShown('SettlementLayer'));
  await sitting.wait(0.2);
  // A late tap on the play button's place would skip the result.
  expect(isShown('FreeButtons/ReadyBtn')).toBe(false);
  // Gives the result time to bring up its own buttons, which the callers press next.
  await sitting.wait(1.3);
  return sitting;
}

test('a hand ends in its result, and the next one begins on a clean table', async () => {
  const heard = listen(/win|lose/);
  const sitting = await won();
  expect(texts('ImageBack/Player1')).toEqual(['小雨点', '800']);
  // The blind grab gives 4 and the spring doubles it: 8. With a base of 100 that is 800, and the
  // 5000 gold at the start becomes 5800.
  expect(texts('Breakdown')).toEqual(['闷抓', '+ 4', '春天', 'x 2', '倍数', '8']);
  expect([...texts('DiFen'), ...texts('ShengNum'), ...texts('Mutiple')]).toEqual(['100', '5800', '底分：0']);
  expect({ signs: allShown('Win', 'Lose', 'Star2', 'Star3', 'ShareBtn'), heard }).toEqual({
    signs: 'Win Star3 ShareBtn',
    heard: ['win'],
  });
  // Neither farmer has played a card, which is what makes it a spring, so both hands of 17 lie
  // open and the winner's row is empty.
  expect(['outCard0', 'outCard1', 'outCard2'].map(cardsIn)).toEqual([17, 0, 17]);
  // On the left the second line does not reach the card that ends the first, which keeps its picture.
  expect(['outCard0/card9/blank', 'outCard2/card9/blank'].map(isShown)).toEqual([true, false]);

  // A plain tap does not wait for the server, so the next expectation sees the moment between the
  // request and its answer.
  tap('Buttons/ReadyBtn');
  // The server has yet to answer, and the table must not ask again.
  expect(allShown('SettlementLayer', 'FreeButtons/ReadyBtn', 'Player_1/Clock')).toBe('');
  await sitting.wait(0.1);
  expect(allShown('SettlementLayer', 'Player_1/Clock', 'Player_1/Ready')).toBe('Player_1/Ready');
  // Waits until a status other than 0 tells that the next hand has begun.
  await sitting.until(() => table().get_game_status());
  expect(allShown('LandFlag', 'beiSp', 'Ready', 'ChangeTableBtn', 'JumpNum1')).toBe('');
  // Seventeen zeros are a full hand that still lies face down.
  expect({ lying: cardsIn('outCard0'), held: table().cardMgr.gethanddata() }).toEqual({
    lying: 0,
    held: Array(17).fill(0),
  });
});

test('the share button passes the hand on', async () => {
  const sitting = await won();
  const copied = vi.spyOn(platform, 'copyText').mockReturnValue(true);
  // Keeps the share button from really opening a page. The copying is replaced too, and reports
  // success, so that the toast can be checked.
  vi.spyOn(platform, 'navigate').mockReturnValue();
  await sitting.press('ShareBtn');
  expect({ copied: copied.mock.lastCall?.[0], toast: texts('ToastLayer') }).toEqual({
    copied: expect.stringContaining('8倍'),
    toast: ['复制成功'],
  });
});

test('who is not ready within twenty seconds is told so, and taken to the lobby', async () => {
  const sitting = await won();
  // With the 1.5 seconds of won() this makes 19.5 of the 20, so the clock still shows 1.
  await sitting.wait(18);
  expect(texts('Buttons/Clock')).toEqual(['1']);
  await sitting.wait(1);
  expect(texts('TipNode')[0]).toContain('长时间未准备');
  await sitting.press('btn_sure');
  await sitting.wait(0.2);
  expect(sceneName()).toBe('LobbyScene');
});

test('who has run out of gold is told so, and no clock takes the message away', async () => {
  const sitting = await sitDown();
  // The gold is lowered only after sitting down, so it is the ready request that gets refused, not
  // the entry.
  sitting.me.gold = 10;
  await sitting.press('FreeButtons/ReadyBtn');
  // Longer than the twenty seconds of the ready clock. If that clock were still running, its own
  // message would replace this one.
  await sitting.wait(25);
  expect({ box: texts('TipNode')[0], buttons: betweenHands() }).toEqual({
    box: expect.stringContaining('金币不足'),
    buttons: '',
  });
  await sitting.press('btn_cancel');
  await sitting.wait(0.2);
  expect(sceneName()).toBe('LobbyScene');
});

test('changing table brings other company, a fresh clock and no counts, even as the old clock runs out', async () => {
  const sitting = await won();
  const company = () => table().headNode.map((head) => head.node.active);
  await sitting.press('CloseBtn');
  // 1.5 + 17 = 18.5 seconds have gone, so the clock shows 2.
  await sitting.wait(17);
  expect({ clock: texts('Player_1/Clock'), hasCounts: isShown('Face0/Num') }).toEqual({
    clock: ['2'],
    hasCounts: true,
  });
  tap('ChangeTableBtn');
  // Lets the time pass the end of the old clock before any answer is delivered. The old clock must
  // not send the player away while the change is under way.
  pass(3);
  await flow();
  expect({
    company: company(),
    lying: cardsIn('outCard0'),
    clock: texts('Player_1/Clock'),
    hasCounts: isShown('Face0/Num'),
  }).toEqual({ company: [false, true, false], lying: 0, clock: ['20'], hasCounts: false });
  // The two other seats are filled again by the time the cards are dealt.
  await sitting.deal();
  expect({ company: company(), choices: choices() }).toEqual({
    company: [true, true, true],
    choices: 'kanpai menzhua',
  });
});

test('after a reconnect the hand goes on where it stopped: leading, and following with hints', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIXED);
  // A snapshot of both opponents, the own hand, the cards on the table and the buttons. It is
  // compared as a whole before and after the cut.
  const seen = () => [
    texts('Player_0'),
    texts('Player_2'),
    table().cardMgr.gethanddata(),
    cardsIn('outCard0'),
    choices(),
  ];
  // The first cut comes while the player leads, when neither passing nor a hint is possible.
  await sitting.reconnect();
  expect(choices()).toBe('(pass) (hint) (out)');
  tapCards(cards('44'));
  await sitting.press('out');
  await sitting.until(choices);

  const before = seen();
  await sitting.reconnect();
  expect({ seen: seen(), toast: texts('ToastLayer') }).toEqual({
    seen: before,
    toast: ['重新连接游戏成功'],
  });
  // Restored buttons come up disabled and accept a tap only after a moment.
  await sitting.wait(0.4);
  tap('hint');
  expect(choices()).toBe('pass hint out');
  await sitting.playUntil(() => isShown('SettlementLayer'));
  // How the landlord came to the place is still known at the end, although the line was cut twice
  // since.
  expect(texts('Breakdown')[0]).toBe('闷抓');
});

test('a cut at any step of a hand gives the same table back', async () => {
  const sitting = await (await sitDown()).deal();
  // Includes the doubled stakes and preCombo from the game data, not only what is on the stage, as
  // an error there would show up only at the result.
  const seen = () => ({
    seats: [0, 1, 2].map((view) => [texts(`Player_${view}/Chair`), isShown(`Player_${view}/Clock`)]),
    roles: table().marks.map((seat) => [seat.m_pLandFlag.active, seat.m_pFarmerFlag.active]),
    hand: [table().cardMgr.gethanddata(), table().cardMgr.bSelfCardCanTouch, isShown('NoOutCard'), choices()],
    stakes: [texts('Mutiple'), g_GameData.m_nGameMul, table().gameData.preCombo],
  });
  let before: unknown;
  while (!isShown('SettlementLayer')) {
    // Cuts the line only when something has changed since the last cut. On the first round nothing
    // has been recorded yet, so that one cuts as well.
    if (!isDeepStrictEqual(seen(), before)) {
      before = seen();
      await sitting.reconnect();
      expect(seen()).toEqual(before);
    }
    // The player has to act whenever there are choices, or the hand would stand still until a
    // clock runs out.
    if (choices()) takeTurn(0.5);
    await sitting.wait(0.3);
  }
});

test('who must grab still must after a cut, though the server does not say so again', async () => {
  const sitting = await (await sitDown()).deal();
  await sitting.press('BtnKanPai');
  // This report sets m_bIsBiZhua in the client's data, which Bidding.resume reads when it restores
  // the grab.
  await sitting.hear(M.SUB_S_ZHUADAOSTATUS, new M.CMD_S_ZhuaDaoStatus({ bIsMustZhuaLand: 1 }));
  // Silences the handler, so that a repeated report cannot set the duty again. If the single
  // button appears after the reconnect, it comes from the client's own memory.
  const repeated = vi.spyOn(Bidding.prototype, 'OnSubZhaoDaoStatus').mockReturnValue();
  onTestFinished(() => repeated.mockRestore());
  await sitting.reconnect();
  expect(choices()).toBe('bizhua');
});

test('a trusteeship whose hand has ended during the cut is over', async () => {
  const sitting = await sitDown();
  await sitting.hear(M.SUB_S_TUOGUAN, new M.CMD_S_TuoGuan({ bTuoGuan: [1, 0, 0] }));
  expect(isShown('CancelTuo')).toBe(true);
  // Sends the scene of a table without a running hand, as a server would after a hand that ended
  // unheard.
  sitting.line.send(MDM_GF_FRAME, SUB_GF_SCENE, new M.CMD_S_StatusFree());
  await flow();
  expect(isShown('CancelTuo')).toBe(false);
});

// No question at all, undefined, means that the player may leave at once.
test('leaving asks from the deal on, and between hands no more', async () => {
  const sitting = await sitDown();
  expect(table().leavingQuestion()).toBeUndefined();
  await sitting.deal();
  expect(table().leavingQuestion()).toContain('托管');
  await sitting.playUntil(() => isShown('SettlementLayer'));
  expect(table().leavingQuestion()).toBeUndefined();
});

test('who leaves in mid-hand finds the server playing for them when they come back', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIXED);
  await sitting.press('Leave');
  await sitting.wait(0.5);
  // Confirms the question that leaving in mid-hand brings up.
  await sitting.press('btn_ok');
  await sitting.wait(3);
  expect(sceneName()).toBe('LobbyScene');
  // Enters as the same user, which leads back to the seat in the running hand.
  await sitting.enter(GOLD_ROOM, sitting.me);
  expect({ isTrusted: isShown('CancelTuo'), choices: choices() }).toEqual({ isTrusted: true, choices: '' });
  // The landlord held 20 cards, so fewer show that the server has played in the meantime.
  expect(table().cardMgr.gethanddata().length).toBeLessThan(20);
});

test('a watcher sees backs and no choices, follows to the result, and sees who is offline', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIXED);
  // Enters as a second user behind the left neighbour. From that seat the former player sits at
  // Player_0 and, having no client any more, is marked offline.
  await sitting.enter(GOLD_ROOM, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, table().headNode[2].m_nUserID);
  expect(allShown('guanzhanzhong', 'Player_0/Chair/Head/Portrait/offLine').split(' ')).toHaveLength(2);
  const stayQuiet = () =>
    expect({ choices: choices(), faces: table().cardMgr.gethanddata().filter(Boolean) }).toEqual({
      choices: '',
      faces: [],
    });
  // The check runs along the way until the result, not only at its end, so a face or a button that
  // flashes up briefly would be caught.
  await sitting.until(() => isShown('SettlementLayer'), 300, stayQuiet);
});

test('a watcher is offered no other table, and a seat that they take is clear of the hand before', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIXED);
  const watched = table().headNode[2].m_nUserID;
  // A host's table stands also when the only player has gone.
  Object.assign(sitting.world.roomUsers.get(watched) ?? {}, { isHost: true });
  await sitting.enter(GOLD_ROOM, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, watched);
  await sitting.until(() => isShown('SettlementLayer'), 300);
  await sitting.wait(1.2);
  expect(allShown('Buttons/ReadyBtn', 'ShareBtn', 'Buttons/Clock', 'CancelTuo')).toBe('');
  await sitting.press('CloseBtn');
  // Unequal rows prove that cards of the last hand are still lying there, which the next step
  // needs: taking the seat has to clear them.
  expect({ hasChange: isShown('ChangeTableBtn'), isTrickKept: cardsIn('outCard0') === cardsIn('outCard2') }).toEqual({
    hasChange: false,
    isTrickKept: false,
  });
  // From here on the watcher is a player, with the ready button, the change of table and a clock
  // of their own.
  await sitting.press('Chair/SeatBtn');
  expect(betweenHands()).toBe('FreeButtons/ReadyBtn ChangeTableBtn Player_1/Clock');
  expect(table().headNode[1].m_nUserID).toBe(sitting.me.id);
  expect(['outCard0', 'outCard1', 'outCard2'].map(cardsIn)).toEqual([0, 0, 0]);
});

test('a watcher whose line is cut, and cut again at once, comes back behind the same player', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIXED);
  const watched = table().headNode[2].m_nUserID;
  await sitting.enter(GOLD_ROOM, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, watched);
  away(3);
  sitting.line.close();
  await settle();
  // The second cut comes before the client has had time to get back to its seat. It must still
  // know whom it was watching.
  sitting.line.close();
  await sitting.wait(4);
  expect({ isWatching: isShown('guanzhanzhong'), head: table().headNode[1].m_nUserID }).toEqual({
    isWatching: true,
    head: watched,
  });
});

test('a watcher who has too little gold for a free seat is told so, and may top up', async () => {
  // Comes as a watcher from the start, with less gold than the room asks for.
  const sitting = await new Sitting().watch(GOLD_ROOM, { gold: 100 });
  await sitting.press('Player_0/Chair/SeatBtn');
  await sitting.wait(1);
  expect({ box: texts('TipNode')[0], hasToast: isShown('ToastLayer') }).toEqual({
    box: '您的金币不足，这里至少需要1000金币',
    hasToast: false,
  });
  // Accepting the box opens the payment layer but does not give up the place behind the watched
  // player.
  await sitting.press('btn_ok');
  expect({ isOffered: isShown('FastPayLayer'), isWatching: isShown('guanzhanzhong') }).toEqual({
    isOffered: true,
    isWatching: true,
  });
});

test('a trusteeship that the server has ended unheard is over after a reconnect', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIXED);
  // Only the client hears of this trusteeship; the simulated server has not begun one. After the
  // reconnect the server's view counts, and the player leads again.
  await sitting.hear(M.SUB_S_TUOGUAN, new M.CMD_S_TuoGuan({ bTuoGuan: [1, 0, 0], currentUser: 0 }));
  expect({ isTrusted: isShown('CancelTuo'), choices: choices() }).toEqual({ isTrusted: true, choices: '' });
  await sitting.reconnect();
  expect({ isTrusted: isShown('CancelTuo'), choices: choices() }).toEqual({
    isTrusted: false,
    choices: '(pass) (hint) (out)',
  });
});

// Both patterns are anchored at the end, so the short sentence of the second row does not match
// the long one with the gold.
test.each([
  ['tells how it went', true, /^上一局已结束，您(赢|输)了\d+金币$/],
  ['that knows nothing of it leaves the client to say so', false, /^上一局已结束$/],
])('of a hand that ends while the player is cut off, a server that %s', async (_, remembers, word) => {
  const sitting = await (await sitDown()).becomeLandlord(MIXED);
  const { gold } = sitting.me;
  const start = await sitting.stopServers();
  // The hand goes on without the client, and the change in the player's gold tells that it has
  // been settled.
  await sitting.until(() => sitting.me.gold !== gold, 300);
  // Removes what the server has kept for the absent player, so that it has nothing to report after
  // the reconnect.
  if (!remembers) for (const { missedResults } of sitting.world.rooms) missedResults.clear();
  start();
  await sitting.until(() => isShown('ToastLayer') && word.test(texts('ToastLayer')[0]), 10);
});

test('a friend room counts score, has no clock between hands, and its end does not reach the next table', async () => {
  // Asks for a new table, which makes the player its owner.
  const sitting = await sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE);
  expect({ buttons: betweenHands(), isOwner: isShown('RoomerFlag') }).toEqual({
    buttons: 'FreeButtons/ReadyBtn ButtonDiss',
    isOwner: true,
  });
  expect(texts('RuleBack')[0]).toContain(`|房号${g_the_game_room._the_table_info2.pass}`);
  await sitting.becomeLandlord(MIGHTY);
  // The base score is checked after a cut, so it also has to survive being restored.
  await sitting.reconnect();
  expect(texts('Mutiple')).toEqual(['底分：1']);
  await sitting.playUntil(() => isShown('SettlementLayer'));
  // The others may double their stakes.
  const [right, own, left] = g_GameData.m_nWinLoseScore;
  // The scores of a table cancel out. MIGHTY wins at least 4 x 2 = 8 with a base of 1, and more if
  // an opponent has doubled, so the exact number is left open.
  expect({ sum: right + own + left, hasWon: own >= 8, score: texts('ShengNum') }).toEqual({
    sum: 0,
    hasWon: true,
    score: [`${own}`],
  });
  expect(allShown('ScoreIcon', 'GoldIcon', 'Buttons/Clock', 'RoomerFlag')).toBe('ScoreIcon');

  // Announces the end of the series. It has to outlast a reconnect to the same table, but entering
  // another room must clear it together with the scores.
  await sitting.hear(M.SUB_S_GAMEEND2, new M.CMD_S_GameEnd2());
  await sitting.reconnect();
  expect({ isOver: g_GameData.m_bDiss, mayReady: isShown('ReadyBtn') }).toEqual({ isOver: true, mayReady: false });
  await sitting.enter(GOLD_ROOM);
  expect({ isOver: g_GameData.m_bDiss, results: g_GameData.m_nWinLoseScore }).toEqual({
    isOver: false,
    results: [0, 0, 0],
  });
  expect(betweenHands()).toBe('FreeButtons/ReadyBtn ChangeTableBtn Player_1/Clock');
});

test('the last hand of a series leads to the bill, which may still be on its way', async () => {
  const sitting = await sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_NEW_TABLE);
  // The ways that lead on from a result: another hand, the felt behind it, or the bill.
  const ways = () => allShown('Buttons/ReadyBtn', 'FreeButtons/ReadyBtn', 'Buttons/BillBtn', 'ImageBack/CloseBtn');
  const offered: string[] = [];
  await sitting.deal();
  while (!offered.at(-1)?.includes('Bill')) {
    await sitting.until(() => table().isInHand());
    // Lets the server play for the user, as only the end of each hand matters here.
    table().handOverPlay();
    await sitting.until(() => isShown('SettlementLayer'), 300);
    await sitting.wait(1.2);
    // Recorded after each hand. The first three offer another hand, the fourth only the bill,
    // which also ends the loop.
    offered.push(ways());
    if (isShown('Buttons/ReadyBtn')) await sitting.press('Buttons/ReadyBtn');
  }
  const another = 'Buttons/ReadyBtn ImageBack/CloseBtn';
  expect({ offered, words: texts('Buttons/BillBtn') }).toEqual({
    offered: [another, another, another, 'Buttons/BillBtn'],
    words: ['查看账单'],
  });
  await sitting.press('Buttons/BillBtn');
  // The bill has not arrived at the moment of the press, so a loading layer bridges the time until
  // it does.
  expect(allShown('LoadingLayer', 'EndLayer')).toBe('LoadingLayer');
  await sitting.wait(3);
  expect(allShown('LoadingLayer', 'EndLayer')).toBe('EndLayer');
});

test('a name that the seat cuts stands whole on the result and on the bill, also when its player has left', async () => {
  const nickname = '七个字的名字呀';
  const sitting = await sitDown(FRIEND_ROOM, { nickname }, SUB_GR_USER_REQ_NEW_TABLE);
  await sitting.becomeLandlord(MIGHTY);
  // The seat cuts the long name and ends it in two dots.
  expect(texts('Player_1/Chair')[0]).toMatch(/\.\.$/);
  await sitting.playUntil(() => isShown('SettlementLayer'));
  expect(texts('ImageBack/Player1')[0]).toBe(nickname);

  // Both are read before the user is removed, since the name has to be compared after its owner
  // has gone.
  const [left, gone] = [table().get_user_data(1), g_GameData.m_strNickName[1]];
  // Makes chair 1 unknown to the room. The bill can then take the name only from the game data,
  // which kept it from the hand.
  g_the_game_room._map_user_data_ex.remove(left?.dwUserID ?? 0);
  await sitting.hear(M.SUB_S_GAMEEND2, new M.CMD_S_GameEnd2({ nWinLoseScore: [1, -1, 0] }));
  expect(texts('Players/Player0')).toContain(nickname);
  expect(texts('Players/Player1')).toContain(gone);
  // A gain is written with its plus sign, and there is one line per player.
  expect(table().m_pEndLayer.m_strBill).toContain(`[${nickname}]: +1\n[${gone}]: -1`);
  expect(table().sharedRule()).not.toContain('房号');
});

test('until the table’s state has come, a no-cheat room says only that it looks for company', async () => {
  const sitting = new Sitting();
  // Slows the server's answers down, which leaves a moment in which the table's state is still
  // unknown.
  sitting.world.switches.delay = 0.2;
  await sitting.enter(NO_CHEAT_ROOM);
  await sitting.until(() => isShown('ImageMatchTableHint'));
  expect(texts('ImageMatchTableHint')).toEqual(['正在为您匹配牌友']);
});

test('a no-cheat room shows the others only during a hand, and finds new company for the next', async () => {
  const sitting = await sitDown(NO_CHEAT_ROOM);
  // At most one of the two should be visible: the neighbour during a hand, the hint between hands.
  const company = () => allShown('Player_0', 'ImageMatchTableHint');
  expect({ company: company(), buttons: betweenHands() }).toEqual({ company: 'ImageMatchTableHint', buttons: '' });
  await sitting.until(() => table().get_game_status());
  expect(company()).toBe('Player_0');
  await sitting.playUntil(() => isShown('SettlementLayer'));
  await sitting.wait(1.5);
  // Closes the result without getting ready. The hint then asks the player to do so first, and
  // only the ready button changes it to the search.
  sitting.user.showScore();
  await flow();
  expect(texts('ImageMatchTableHint')).toEqual(['准备后为您匹配牌友']);
  await sitting.press('Buttons/ReadyBtn');
  expect(texts('ImageMatchTableHint')).toEqual(['正在为您匹配牌友']);
  expect({ company: company(), buttons: betweenHands() }).toEqual({ company: 'ImageMatchTableHint', buttons: '' });
  await sitting.until(() => table().get_game_status());
  expect(company()).toBe('Player_0');
});

test('no message throws the player off the table, whatever its length, its bytes and its moment', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIXED);
  const complaint = vi.spyOn(console, 'error').mockImplementation(() => {});
  onTestFinished(() => complaint.mockRestore());
  await sitting.hearNoise([46, 71]);
  // Random cards may well exceed the places of a row, and a complaint about that is expected. Any
  // other error on the console fails the test.
  expect(complaint.mock.calls.filter(([text]) => !/places/.test(text))).toEqual([]);
  expect(sitting.line.closed).toBe(false);
});

test('a hand shown open lies at its seat until the table is cleared', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIGHTY);
  await sitting.hear(M.SUB_S_MING_CARDS, new M.CMD_S_MingPai({ nChair: 1, bMah: cards('345'), nCount: 3 }));
  // The player's own chair goes into the hand itself, not into a row beside a seat: chair 1 lies
  // on the left, and the row on the right stays empty.
  await sitting.hear(M.SUB_S_MING_CARDS, new M.CMD_S_MingPai({ nChair: 0, bMah: cards('2A'), nCount: 2 }));
  expect({
    left: cardsIn('otherHand2'),
    right: cardsIn('otherHand0'),
    own: faces(table().cardMgr.gethanddata()),
  }).toEqual({ left: 3, right: 0, own: '2A' });
  // Gives the bottom cards time to finish turning over, so that a scale other than 1 could only
  // come from a second turn.
  pass(0.5);
  await sitting.hear(M.SUB_S_MING_CARDS, new M.CMD_S_MingPai({ nChair: 1, bMah: cards('34'), nCount: 2 }));
  expect(table().cardMgr.dipaiNode.node.scaleY, 'the same bottom cards do not turn over again').toBe(1);
  table().hands.ClearTableFlag();
  expect(cardsIn('otherHand2')).toBe(0);
});

test('what is left of a hand, shown open after the end of a recorded one, leaves the result', async () => {
  const sitting = await (await sitDown()).becomeLandlord(MIGHTY);
  // The replay flag is global. Left on, it would change the tests that follow.
  onTestFinished(() => {
    state._bool_replay = false;
  });
  state._bool_replay = true;
  await sitting.hear(M.SUB_S_GAME_END, new M.CMD_S_GameEnd());
  // The open cards arrive after the end of the hand, when the result is already up and must stay.
  await sitting.hear(M.SUB_S_MING_CARDS, new M.CMD_S_MingPai({ nChair: 1, bMah: cards('345'), nCount: 3 }));
  expect(isShown('SettlementLayer')).toBe(true);
});

test('the menu opens its pages, and closes after each choice or a tap beside it', async () => {
  await sitDown();
  // If the table has no such layer, the test fails here and not later with a less helpful message.
  const Show = vi.spyOn(table().m_pGameRuleLayer ?? expect.unreachable(), 'Show').mockReturnValue();
  const ShowLayer = vi.spyOn(table().m_pSetLayer ?? expect.unreachable(), 'ShowLayer').mockReturnValue();
  for (const choice of ['Menu/Entries/set', 'Menu/Entries/robot', 'ToolbarLayer/Back']) {
    tap('Toggle');
    pass(0.3);
    tap(choice);
    expect(isShown('Menu')).toBe(false);
  }
  // Each layer is opened exactly once in three rounds, so the tap beside the menu has closed it
  // without opening anything.
  expect({ cards: ShowLayer.mock.calls, panel: Show.mock.calls }).toEqual({ cards: [[true]], panel: [[110]] });
});

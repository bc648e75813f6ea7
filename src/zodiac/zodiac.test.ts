/*
 * Plays the zodiac table as a seated player or a watcher, and checks what the screen shows, what
 * the client sends and what is heard. A test sits down, feeds messages to the client through the
 * sitting, moves the clock with `pass` or `wait`, and then reads scene nodes by name, `g_GameData`
 * or the overheard messages. Several checks fall in the middle of an animation, so the lengths of
 * the pauses matter as much as the order of the messages. The game data is shared with the running
 * client, so it tells what the client believes, not what the server knows.
 */
import { expect, test } from 'vitest';
import { boxText } from '../../test/fixtures/messageBox.ts';
import { listen } from '../../test/fixtures/sitting.ts';
import { A_YEAR_MEMBER } from '../../test/fixtures/tablePanels.ts';
import { animalAt, sitDown, standing, table, watch } from '../../test/fixtures/zodiacTable.ts';
import { isShown, pass, press, shown, tap, texts } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { setMemberOverTime } from '../base/global/ownUser.ts';
import { set_music_volume } from '../base/global/preferences.ts';
import { SMT_BROADCAST_INFO } from '../base/messages/game/CMD_Game.ts';
import { MEMBER_MONTHLY } from '../base/model/membership.ts';
import { MSG_MUSIC_VOLUME_UPDATE, MSG_PLAY_CLICK_BTN } from '../base/vocabulary/index.ts';
import { Button, sceneName, times } from '../engine/index.ts';
import { autoHitSeconds, g_GameData } from './logic/GameClientData315.ts';
import * as M from './logic/GameMessage315.ts';

/**
 * The index is the hole and the value the animal in it. 0 is an animal like the others, the lowest
 * number; an empty hole reads as undefined. Animal 11 stands twice, in holes 1 and 6, which the
 * auto-hit test relies on.
 */
const BOARD = [0, 11, 2, 3, 4, 5, 11, 7, 8, 0];
/**
 * These numbers also end the node names: `HeadNode_1` is the head of SOUTH, the player's own seat,
 * and `arrow3_0` is the arrow of NORTH at hole 3.
 */
const [NORTH, SOUTH] = [0, 1];
const { fills, replaces } = M.REFRESH;

/** At a board that only the test moves. */
async function atBoard() {
  const sitting = await sitDown();
  await sitting.wait(2.2);
  // The board comes last, so that it overwrites whatever the table has shown during the wait.
  await sitting.board(BOARD);
  return sitting;
}

/**
 * Gives the last two characters of each visible tile's frame label, so tile 0x21 reads as '21'.
 * Hidden tiles yield an empty array, which `flatMap` drops, so the length is the number of tiles
 * in sight.
 */
const tray = () => table().tray.m_pMjSprite.flatMap(({ node, frame }) => (node.active ? frame?.label?.slice(-2) : []));
/**
 * Counts the coins in flight; they leave `Winnings` when they have landed.
 */
const coins = () => shown('Winnings').children.filter(({ name }) => name === 'CoinNode').length;

async function startAutoHit(sitting: Awaited<ReturnType<typeof sitDown>>, ...animals: number[]) {
  await sitting.press('ZdBtn');
  // With no animal ticked there is nothing to confirm. As this also holds when the panel is opened
  // a second time in one test, the former choice must not linger in the boxes.
  expect(shown('Button_confirm').need(Button).enabled).toBe(false);
  for (const animal of animals) tap(`CheckBox_${animal}`);
  await sitting.press('Button_confirm');
}

test('holes sink, pause and rise side by side, and a pause ends with the newest animal', async () => {
  const sitting = await atBoard();
  await sitting.refresh(0, 5, replaces);
  await sitting.refresh(1, 6, replaces);
  // The old animal stops counting as standing as soon as it begins to sink, not when it is out of
  // sight.
  expect({ standing: standing(0), goesDown: isShown('hole_0/AniNodeDown') }).toEqual({
    standing: undefined,
    goesDown: true,
  });
  pass(0.5);
  // Hole 1 gets a second animal while its first change is still under way. The 9 takes the place
  // of the 6, which must not come up at all.
  await sitting.refresh(1, 9, replaces);
  pass(0.15);
  // About 0.65 s after the first refresh neither hole may have begun to raise its animal.
  expect(isShown('AniNodeUp')).toBe(false);
  pass(1.2);
  expect({ first: standing(0), second: standing(1) }).toEqual({ first: 5, second: 9 });
});

test('an animal that is killed on its way up stays dead, and a new board starts clean', async () => {
  const sitting = await atBoard();
  const heard = listen(/Zodiac/);
  await sitting.refresh(0, 11, fills);
  // No time passes between the refresh and the kill, so the animal is hit before it has come up.
  await sitting.kills(NORTH, 0);
  expect({ coins: coins(), heard }).toEqual({ coins: 10, heard: ['fire2', 'coin'] });
  // Long enough for the rise to have ended and the coins to have landed: a rise that outlived the
  // kill would leave 11 standing here.
  pass(2);
  expect({ standing: standing(0), coins: coins(), won: texts('BfontScore0') }).toEqual({
    standing: undefined,
    coins: 0,
    won: ['+500'],
  });

  await sitting.refresh(1, 3, replaces);
  pass(0.4);
  // The new board arrives while hole 1 is still changing to 3. It must drop that change, or 3
  // would turn up later where the board says 11.
  await sitting.board(BOARD.with(0, 11));
  const sent = sitting.overhear();
  pass(0.65);
  expect(times(10, standing)).toEqual(BOARD.with(0, 11));
  // Hole 0 held the killed animal before. That exactly one hit goes out shows that its death does
  // not carry over to the new board.
  await sitting.press(animalAt(0));
  expect(sent).toEqual([M.SUB_C_GAME_HIT_MARK]);
});

test('what is won behind a hidden page does not fly all at once when it shows again', async () => {
  const sitting = await atBoard();
  const before = coins();
  await sitting.hide(55);
  // The count has to be what it was before, so a heap of coins for wins made in the meantime would
  // fail here.
  expect(coins()).toBe(before);
});

test('quick taps all swing and go out, but sound once; another seat’s blow is silent', async () => {
  const sitting = await atBoard();
  const [sent, heard] = [sitting.overhear(), listen(/Zodiac/)];
  tap(animalAt(2));
  const thumb = press(animalAt(3));
  // A second finger strikes the same hole while the thumb is still down. Each press counts by
  // itself, which makes three hits with the tap on hole 2.
  press(animalAt(3), 1).release();
  thumb.release();
  await sitting.hits(NORTH, 3, 4);
  expect({ hits: sent.length, heard }).toEqual({ hits: 3, heard: ['fire1'] });
  // The first digit is the hole and the last one the seat, so hole 3 shows the mallets of both
  // seats at once.
  expect(['chuizi2_1', 'chuizi3_1', 'chuizi3_0', 'arrow3_0'].every(isShown)).toBe(true);
  await sitting.hits(SOUTH, 3);
  // A hole shows the arrow of the seat that struck last: the own blow takes it over from NORTH.
  expect(['arrow3_0', 'arrow3_1'].map(isShown)).toEqual([false, true]);
});

test('a number out of range skips its message alone', async () => {
  const sitting = await atBoard();
  // Animals run from 0 to 11, so 12 spoils the message. The valid change of hole 0 to 1 is there
  // to show that such a board is refused as a whole and not applied in part.
  await sitting.board(BOARD.with(4, 12).with(0, 1));
  await sitting.refresh(10, 1, fills);
  await sitting.refresh(0, -1, replaces);
  await sitting.hits(NORTH, 0, 6);
  await sitting.hear(M.SUB_S_GAME_HIT_ANI, new M.struct_game_hit_ani({ int_chair_id: 3, int_mallet_type: 1 }));
  // Chair 3 is not at this table. Were the loss booked on the player's own seat, the box about
  // missing gold would come up.
  await sitting.hear(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ chair_id: 3, sub_score: -1e9 }));
  // A set has four tiles, so five are one too many.
  await sitting.tiles([0x21, 0x21, 0x21, 0x21, 0x21], 0);
  await sitting.tiles([0x21], 10);
  expect({ board: times(10, standing), tray: tray(), box: boxText(), isCut: sitting.line.closed }).toEqual({
    board: BOARD,
    tray: [],
    box: undefined,
    isCut: false,
  });
});

test('the tray follows the mallet in hand, and a set shows its prize', async () => {
  const sitting = await atBoard();
  await sitting.tiles([0x21, 0x22, 0x23]);
  expect(tray()).toEqual(['21', '22', '23']);
  // Going left from the first mallet, which costs 100, wraps round to the one for 1000. Each
  // mallet has its own tray, and this one is still empty.
  await sitting.press('Button_lefft');
  expect({ tray: tray(), price: texts('Price') }).toEqual({ tray: [], price: ['1000'] });
  await sitting.press('Button_right');
  await sitting.tiles([0x21, 0x22, 0x23, 0x24], 5);
  await sitting.prize(80);
  // The prize is the multiple times the price of the mallet in hand: 80 × 100 = 8000.
  expect({ tiles: tray().length, won: texts('MjBg') }).toEqual({ tiles: 4, won: ['80倍', '+8000'] });
  // The first tile of a new set clears the four old ones and takes their prize off the screen.
  await sitting.tiles([0x26], 5);
  expect({ tray: tray(), hasAward: isShown('AwardBg') }).toEqual({ tray: ['26'], hasAward: false });
  // It may be told before the last tile.
  await sitting.prize(0);
  // The result was told early and has waited: it is shown only now that the fourth tile is there.
  await sitting.tiles([0x26, 0x27, 0x28, 0x29], 5);
  expect({ won: texts('BfontBei'), hasAward: isShown('AwardBg') }).toEqual({ won: ['未中奖'], hasAward: true });
  // The room knows of no tiles, as after a set that is paid.
  await sitting.reconnect();
  expect({ tiles: tray().length, hasAward: isShown('AwardBg') }).toEqual({ tiles: 4, hasAward: true });
  await sitting.tiles([0x21, 0x22, 0x23]);
  await sitting.reconnect();
  // An unfinished set is dropped when the room knows nothing of it, whereas the finished one above
  // stayed on show through the same reconnect.
  expect(tray()).toEqual([]);
});

test('auto-hit keeps at the dearest chosen animal until its hole is refreshed, and a tap ends it', async () => {
  const sitting = await atBoard();
  const sent = sitting.overhear();
  await startAutoHit(sitting, 0, 11);
  pass(1);
  await sitting.kills(NORTH, 1);
  pass(1);
  await sitting.hits(NORTH, 0);
  // The clock has gone from 30 to 28 in two seconds. The aim is still on hole 1 although its
  // animal is dead, and NORTH's blow at hole 0 has not drawn it away.
  expect({ hits: sent.length, hole: g_GameData.m_nHoleId, clock: texts('aim_clock_label') }).toEqual({
    hits: 3,
    hole: 1,
    clock: ['28'],
  });
  await sitting.refresh(1, 2, fills);
  pass(0.3);
  // Hole 1 now holds a 2, which was not chosen. The other 11 stands in hole 6 and goes before the
  // 0 in holes 0 and 9.
  expect(g_GameData.m_nHoleId).toBe(6);
  await sitting.press(animalAt(4));
  expect({ isAutoPlay: g_GameData.m_bAutoPlay, hasMallet: isShown('ZdzNode') }).toEqual({
    isAutoPlay: false,
    hasMallet: false,
  });

  await startAutoHit(sitting, 0);
  // Just over the 30 seconds that a player without membership gets, so this time the run ends by
  // itself.
  await sitting.wait(30.1);
  expect({ isAutoPlay: g_GameData.m_bAutoPlay, hasMallet: isShown('ZdzNode') }).toEqual({
    isAutoPlay: false,
    hasMallet: false,
  });
});

test('a member’s auto-hit lasts longer, and keeps its scale, mallet and table over a cut', async () => {
  // Four levels more bring 400 seconds more, from 600 to 1000.
  expect([1, 5].map((level) => autoHitSeconds({ vipType: 'year', level }))).toEqual([600, 1000]);
  const sitting = await atBoard();
  setMemberOverTime(MEMBER_MONTHLY | 1, 86_400);
  await startAutoHit(sitting, 0);
  await sitting.press('Button_right');
  table().haltPlay();
  expect(isShown('ZdzNode')).toBe(false);
  const before = sitting.user.table;
  await sitting.reconnect();
  await sitting.wait(1);
  expect({ isSameTable: sitting.user.table === before, price: texts('Price') }).toEqual({
    isSameTable: true,
    price: ['200'],
  });
  // The label counts down from 300 and has lost a few seconds, while `aimKeepTime` below stays at
  // the full 300: it holds the length of the run, not the rest of it.
  expect(texts('aim_clock_label')).toEqual([expect.stringMatching(/^29\d$/)]);
  expect({
    isAutoPlay: g_GameData.m_bAutoPlay,
    secondsLeft: g_GameData.aimKeepTime,
    isBusy: isShown('LoadingLayer'),
  }).toEqual({ isAutoPlay: true, secondsLeft: 300, isBusy: false });
});

test('gold that no longer pays for a hit ends auto-hit, and its box leads out', async () => {
  const sitting = await atBoard();
  await startAutoHit(sitting, 0);
  const change = (sub_score: number) =>
    sitting.hear(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ chair_id: g_GameData.GetMyChair(), sub_score }));
  await change(-sitting.me.gold);
  // The gold drops to 0 and is back at 200 before any time passes. A shortage that is over so soon
  // must not raise the box.
  await change(200);
  pass(0.4);
  expect(boxText()).toBeUndefined();
  // 200 − 101 leaves 99, one less than the first mallet costs.
  await change(-101);
  pass(0.4);
  expect({ box: boxText(), hasMallet: isShown('ZdzNode') }).toEqual({
    box: '金币不足，请前往商城充值',
    hasMallet: false,
  });
  expect(texts('HeadNode_1')).toContain('99');
  // It has come up under a finger that is still hammering.
  tap(shown('btn_sure').toWorld());
  expect(boxText()).toBeDefined();
  pass(0.5);
  await sitting.press('btn_sure');
  expect(sceneName()).toBe('LobbyScene');
});

test("an arrival brings their own gold, and leaves the others'", async () => {
  const sitting = await atBoard();
  const purse = (seat: number) => texts(`HeadNode_${seat}`)[1];
  // Sets the shown gold to 99 whatever the account holds. If the arrival made the client read
  // everyone's gold afresh, the 99 would be lost.
  const change = new M.CMD_S_Sub_Score({ chair_id: g_GameData.GetMyChair(), sub_score: 99 - sitting.me.gold });
  await sitting.hear(M.SUB_S_SUB_SCORE, change);
  const neighbour = sitting.world.roomUsers.get(table().headNode[NORTH].m_nUserID);
  if (neighbour) sitting.user.table?.release(neighbour);
  await sitting.wait(2);
  expect({ own: purse(SOUTH), hasOther: isShown('HeadNode_0'), other: purse(NORTH) }).toEqual({
    own: '99',
    hasOther: true,
    other: expect.stringMatching(/^\d{2}/),
  });
});

test('another table begins with the first mallet and its tiles, and without auto-hit', async () => {
  const sitting = await atBoard();
  await sitting.press('Button_right');
  await startAutoHit(sitting, 0);
  const before = table().get_self_user_data()?.wTableID;
  await sitting.press('Button_arrow');
  await sitting.press('Button_exchange');
  expect(table().get_self_user_data()?.wTableID).not.toBe(before);
  expect(['HeadNode_0', 'HeadNode_1', 'ZdzNode', 'Tools'].map(isShown)).toEqual([false, true, false, false]);
  // Back from the second mallet, which costs 200, to the first.
  expect(texts('Price')).toEqual(['100']);
  // `atBoard` had put up a board of the test's own; after the move the client must show that of
  // the server.
  expect(times(10, standing)).toEqual(sitting.serversBoard);
});

test("the table's buttons have its own click, and a message box the usual one", async () => {
  const sitting = await atBoard();
  const heard = listen(/btn|button/);
  await sitting.press('Button_arrow');
  table().m_pTIpNodeComponent.notice('');
  // A message box takes no press right after it opens.
  pass(0.5);
  await sitting.press('btn_sure');
  expect(heard).toEqual(['btn', 'button']);
});

test('a kick without membership gets a box, and the blessing panel hides the toolbar', async () => {
  await atBoard();
  table().doTiRenAction({ type: 1, userid: table().headNode[NORTH].m_nUserID });
  expect(boxText()).toBe('只有会员才能踢人！');
  // The click without data lies between opening and closing, and must leave the toolbar hidden.
  for (const data of ['open', undefined, 'close']) {
    NotificationCenter.postNotification(MSG_PLAY_CLICK_BTN, data);
    expect(isShown('ToolbarLayer')).toBe(data === 'close');
  }
});

test.each([
  ['a kick', 1, 4],
  ['the blacklist', 2, 12],
])('%s costs diamonds and frees the seat', async (_, type, price) => {
  const sitting = await sitDown(1, { ...A_YEAR_MEMBER, memberOrder: 9, diamonds: 20 });
  await sitting.wait(2.2);
  const userid = table().headNode[NORTH].m_nUserID;
  table().doTiRenAction({ type, userid });
  expect(boxText()).toContain(`花${price}颗钻石`);
  // Nothing is paid yet: the seat is freed and the diamonds go only after the question is
  // answered.
  pass(0.5);
  await sitting.press('btn_ok');
  expect({ hasHead: isShown('HeadNode_0'), diamonds: sitting.me.diamonds }).toEqual({
    hasHead: false,
    diamonds: 20 - price,
  });
  // Both ways empty the seat, but only type 2 puts the player on the list.
  expect(sitting.me.blacklist).toEqual(type === 2 ? [userid] : []);
});

test("a blessing is paid, ends at the player's own seat and gives the toolbar back", async () => {
  const sitting = await sitDown(1, { diamonds: 100 });
  await sitting.wait(0.5);
  await sitting.press('GameBlessLayer/Move');
  await sitting.wait(0.5);
  await sitting.press('Caishen/Take');
  expect({ hasToolbar: isShown('ToolbarLayer'), isPaid: sitting.me.diamonds < 100 }).toEqual({
    hasToolbar: false,
    isPaid: true,
  });
  // The payment is taken at the start, but the toolbar stays away until the blessing has reached
  // the head.
  await sitting.until(() => isShown(`Blessed${SOUTH}`));
  expect({ hasToolbar: isShown('ToolbarLayer'), blessedAt: shown(`Blessed${SOUTH}`).toWorld() }).toEqual({
    hasToolbar: true,
    blessedAt: shown('HeadNode_1').toWorld(),
  });
});

test('the tune waits for a volume, and is not begun again after a silence', async () => {
  await sitDown();
  const heard = listen(/bgm/);
  set_music_volume(0);
  table().changeTable();
  expect(heard).toEqual([]);
  // The first volume above zero starts the tune. The silence and the 0.3 after it must not start
  // it anew, so it is heard once in all.
  for (const volume of [0.5, 0, 0.3]) {
    set_music_volume(volume);
    NotificationCenter.postNotification(MSG_MUSIC_VOLUME_UPDATE);
  }
  expect(heard).toEqual(['bgm']);
});

test('a broadcast runs on the banner and stays in the list', async () => {
  const sitting = await atBoard();
  for (const text of ['一条', '两条']) {
    sitting.user.notify(text, SMT_BROADCAST_INFO);
    await sitting.wait(0.1);
    // The list is not closed between the rounds, so the second text has to get into a list that is
    // already open.
    table().m_pBroadcastLayer?.ShowLayer(true);
    pass(0.1);
    expect(texts('BroadcastLayer').join()).toContain(text);
  }
});

test('a watcher sees the board live, but has no seats, sends nothing and is never short of gold', async () => {
  const sitting = await watch();
  const sent = sitting.overhear();
  await sitting.press(animalAt(0));
  // No chair is named in this message, and the loss is far beyond any purse; a watcher must not be
  // told to top up because of it.
  await sitting.hear(M.SUB_S_SUB_SCORE, new M.CMD_S_Sub_Score({ sub_score: -1e9 }));
  await sitting.wait(16);
  expect({ sent, box: boxText() }).toEqual({ sent: [], box: undefined });
  expect(table().headNode.some(({ node }) => node.active)).toBe(false);
  // They differ while a hole awaits its refill.
  await sitting.until(() => `${g_GameData.m_nTotalData}` === `${sitting.serversBoard}`);
});

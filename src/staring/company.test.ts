/** What the staring table does besides the hand: gifts, words, the player card, and the ways of a friend room. */
import { expect, test, vi } from 'vitest';
import { flow } from '../../test/fixtures/memoryLines.ts';
import { boxText } from '../../test/fixtures/messageBox.ts';
import { listen } from '../../test/fixtures/sitting.ts';
import { FOUR_SEATS, type Sitting, sitDown, table } from '../../test/fixtures/staringTable.ts';
import { isShown, shown, tap, texts } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { STATION_FRIEND } from '../base/messages/def/GlobalDef.ts';
import * as GF from '../base/messages/frame/GlobalFrame.ts';
import { SUB_GR_USER_REQ_LOOK_USER } from '../base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { GAMEPROPSEND, GAMEPROPSENDALL } from '../base/vocabulary/index.ts';
import { quickChat } from '../base/vocabulary/quickChat.ts';
import { Button, finder, sceneName } from '../engine/index.ts';
import { sceneRoot } from '../engine/scenes.ts';
import { nodeAt } from '../engine/touch.ts';
import { ChatNode } from '../Public/chat/ChatNode.ts';
import * as M from './logic/GameMessage107.ts';

const post = NotificationCenter.postNotification;
const bubbles = () => table().node.getComponentsBelow(ChatNode);
/**
 * The view seats whose bubble is active, taking the bubbles to be found in seat order: [3] is the
 * player's own seat, DIR_SELF.
 */
const talking = () => bubbles().flatMap(({ node }, view) => (node.active ? view : []));
const inHand = async () => (await sitDown()).deal();

/**
 * Says a quick phrase through the chat panel as a finger would: open it, give it 0.4 seconds,
 * choose the phrase tab, then press the phrase by its index.
 */
async function say(sitting: Sitting, phrase: number) {
  await sitting.press('ChatBtn');
  await sitting.wait(0.4);
  await sitting.press('CheckBoxTalk');
  await sitting.press(`ImageChat_${phrase}`);
}

test('the microphone tells a player without a membership why it is silent', async () => {
  const sitting = await inHand();
  await sitting.press('VoiceBtn');
  expect(boxText()).toBe('该功能仅限会员使用');
});

// Three others sit at a table of four, so the gift to all sounds 'ji' three times although
// m_nSendTimes asks for 5. The one 'hua' comes from the gift to chair 0; the gift to chair 9,
// which is no chair of this table, must stay without a sound. The sounds are sorted because their
// order does not matter here.
test('a gift goes once to each of the others, is free, and shows no charm', async () => {
  const sitting = await inHand();
  const heard = listen(/Prop/);
  post(GAMEPROPSENDALL, { m_iNumID: 0, m_nSelIndex: 3003, m_nSendTimes: 5 });
  await sitting.hearFrame(GF.SUB_GF_SENDGIFT, new GF.CMD_GF_SendGift({ from: 1, to: 0, gift: 2 }));
  await sitting.hearFrame(GF.SUB_GF_SENDGIFT, new GF.CMD_GF_SendGift({ from: 1, to: 9, gift: 2 }));
  await sitting.wait(3.4);
  expect({ heard: heard.toSorted(), hasCharm: isShown('CharmValue'), gold: sitting.me.gold }).toEqual({
    heard: ['hua', 'ji', 'ji', 'ji'],
    hasCharm: false,
    gold: 123_456,
  });
});

// The last two characters of the sound's name are cut off before it is compared, so the test holds
// whichever ending was played.
test('a phrase is shown and spoken, and a voice message marks its seat for its length', async () => {
  const sitting = await inHand();
  const heard = listen(/talk/);
  await say(sitting, 2);
  expect({ talking: talking(), words: texts('Bubbles'), voice: heard[0].slice(0, -2) }).toEqual({
    talking: [3],
    words: [quickChat.staring[2]],
    voice: 'talk_2',
  });
  // The message lasts 7 seconds: after 6.5 its bubble is the only one left, the phrase's own
  // having gone, and after 7.5 there is none.
  const voice = { userid: table().headNode[4].m_nUserID, sec: 7, url: '/storage/word.mp3' };
  await sitting.hearFrame(GF.SUB_GF_VOICE, new GF.CMD_GF_Voice(voice));
  await sitting.wait(6.5);
  expect(talking()).toEqual([4]);
  await sitting.wait(1);
  expect(talking()).toEqual([]);
});

// The player comes in again as a watcher of the user at view seat 4. Listening to what is sent
// starts only after that, so the entry's own messages are not counted, and `sent` must stay empty
// through both attempts. The last toast is read for the phrase, since the one about the gift may
// still be showing.
test('a watcher behind a player may neither give nor speak', async () => {
  const sitting = await inHand();
  const watched = table().headNode[4].m_nUserID;
  await sitting.enter(FOUR_SEATS, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, watched);
  const sent = sitting.overhear();
  post(GAMEPROPSEND, { m_iNumID: watched, m_nSelIndex: 3005, m_nSendTimes: 1 });
  expect(texts('ToastLayer')).toEqual(['旁观不能赠送礼物']);
  await say(sitting, 0);
  expect({ toast: texts('ToastLayer').at(-1), sent }).toEqual({ toast: '旁观不能发送表情', sent: [] });
});

test('the player card can neither kick nor blacklist', async () => {
  await (await inHand()).press('Player_4/Seated/Portrait');
  const at = finder(table().node);
  const buttons = ['Kick', 'Blacklist', 'shuoming', 'xiangqing'].map((name) => at(`AtTable/${name}`, Button).enabled);
  expect({ isOpen: isShown('FriendInfoLayer'), buttons }).toEqual({
    isOpen: true,
    buttons: [false, false, false, false],
  });
});

// Any digit in the gift panel counts as a promise, which covers prices and numbers of charm alike.
// The gift's box must hold its name and nothing more, and sending it must sound exactly once.
test('the player card promises a gift neither price nor charm nor a burst, and throws it', async () => {
  const sitting = await inHand();
  await sitting.press('Player_4/Seated/Portrait');
  await sitting.wait(0.5);
  await sitting.press('TabProps');
  expect({
    promises: texts('GamePropLayer').filter((text) => /魅力|连发|\d/.test(text)),
    gift: texts('CheckBoxGift_2'),
  }).toEqual({ promises: [], gift: ['玫瑰'] });
  const heard = listen(/Prop/);
  await sitting.press('CheckBoxGift_2');
  await sitting.press('ButtonSend');
  await sitting.wait(3.4);
  expect(heard).toEqual(['hua']);
});

/** No local room of this game is one. */
async function inFriendRoom(handsPlayed: number) {
  // The station and the number of hands are written after sitting down, so they count only for
  // what the test does next. With 0 hands played the way out offers to dissolve the room; with 1
  // it warns that the others will have to wait.
  const sitting = await sitDown();
  g_the_game_room._the_room_data._int_station = STATION_FRIEND;
  g_the_game_room._the_table_info2.wTablePlayRanderTimes = handsPlayed;
  return sitting;
}

// The result is up without a clock, so nothing presses the player to get ready. Confirming the
// warning must reach the lobby within a second without a call of leave_game, which the spy
// watches.
test('a friend room waits for a player as long as they like, and warns them when they leave its series', async () => {
  const sitting = await inFriendRoom(1);
  await sitting.hear(M.CMD_GAME_END, new M.CMD_GameEnd());
  expect({ hasResult: isShown('EndPanel'), hasClock: isShown('ClockNode') }).toEqual({
    hasResult: true,
    hasClock: false,
  });
  const standUp = vi.spyOn(table(), 'leave_game');
  table().LeaveGame();
  expect(boxText()).toBe('现在离开将导致其他玩家等待，确定要离开？');
  await sitting.press('btn_ok');
  await sitting.until(() => sceneName() === 'LobbyScene', 1);
  expect(standUp).not.toHaveBeenCalled();
});

// Each frame message that goes out is noted by its sub number. Refusing to keep the room must send
// the request to dissolve it and nothing else, and the player stays in the scene meanwhile.
test('before its first hand a friend room can be dissolved on the way out', async () => {
  const sitting = await inFriendRoom(0);
  const sent: number[] = [];
  sitting.line.route(GF.MDM_GF_FRAME, ({ sub }) => void sent.push(sub));
  table().LeaveGame();
  expect(texts('DialogLayer')).toEqual(expect.arrayContaining(['保留房间', '解散房间']));
  await sitting.press('Button_No');
  expect({ sent, scene: sceneName() }).toEqual({ sent: [GF.SUB_GF_REQ_DISS_TABLE], scene: 'GameScene107' });
});

// The place of the third card is taken while the hand is still held, since the cards are gone by
// the end; trusteeship then plays the hand out. The ready button does lie under that place, yet
// the first tap must leave the result panel open. After 0.4 seconds the same tap works, which
// shows that the button was only held back for a moment.
test('a finger that is still on a card when the hand ends presses none of the buttons that come up there', async () => {
  const sitting = await inHand();
  const place = table().m_pPKuiLayer.selfHandCardArr[2].toWorld();
  table().SendTrust(true);
  await sitting.until(() => isShown('EndPanel'), 600);
  const reached = nodeAt(sceneRoot(), place)?.name;
  tap(place);
  expect({ reached, isReady: !isShown('EndPanel') }).toEqual({ reached: 'ReadyBtn', isReady: false });
  await sitting.wait(0.4);
  tap(place);
  expect(isShown('EndPanel')).toBe(false);
});

test('a hasty second tap on the ready button does not change the table', async () => {
  const sitting = await sitDown();
  const before = sitting.user.table;
  // Taken once, before the first tap, so both taps hit the same spot of the screen whatever the
  // buttons do in between.
  const finger = shown('ReadyBtn').toWorld({ x: -100, y: 0 });
  tap(finger);
  await flow();
  tap(finger);
  await flow();
  expect(sitting.user.table).toBe(before);
  // Changing the table on purpose must still work; without this the comparison above would also
  // pass if the table could never change.
  await sitting.press('ChangeTableBtn');
  expect(sitting.user.table).not.toBe(before);
});

/** The shared services at the mahjong table: where bubbles lie, voice, kick, blessing and seats. */
import { expect, onTestFinished, test, vi } from 'vitest';
import { boxOf, isOver } from '../../test/fixtures/boxes.ts';
import { FRIEND_ROOM } from '../../test/fixtures/mahjongGuests.ts';
import { openSeries, watchSeries } from '../../test/fixtures/mahjongSeries.ts';
import { MahjongSitting, sitDown, table } from '../../test/fixtures/mahjongTable.ts';
import { flow } from '../../test/fixtures/memoryLines.ts';
import { boxText } from '../../test/fixtures/messageBox.ts';
import { A_YEAR_MEMBER } from '../../test/fixtures/tablePanels.ts';
import { isShown, pass, resize, shown, texts } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { CMD_GF_Voice, MDM_GF_FRAME, SUB_GF_VOICE } from '../base/messages/frame/GlobalFrame.ts';
import { SUB_GR_USER_REQ_JOIN_TABLE } from '../base/messages/game/CMD_Game.ts';
import * as Words from '../base/vocabulary/index.ts';
import { quickChat } from '../base/vocabulary/quickChat.ts';
import type { Node } from '../engine/index.ts';
import { ChatNode } from '../Public/chat/ChatNode.ts';
import { ChatNode2 } from '../Public/chat/ChatNode2.ts';
import { TYPE_FRIEND_INVITE } from '../Public/invitations/Invitations.ts';
import { nicknameOf } from '../Public/table/index.ts';
import * as M from './common/GameMessage.ts';

/**
 * Looked up afresh at each use, so the list belongs to the table that is open now.
 */
const bubbles = () => table().node.getComponentsBelow(ChatNode);

/** Every place for a tile, taken or not, and the claim buttons' line. */
function placesUnder(cover: Node) {
  // Names are matched up to their first digit, which takes in the places of all four seats.
  const places = table()
    .node.subtree()
    .filter(({ name }) => /^(Hand|Ming|Combo|Played)Mah\d/.test(name));
  // Guards against an empty success: if the names stopped matching, no place could clash and the
  // tests would pass without having compared a tile.
  expect(places.length).toBeGreaterThan(300);
  const box = boxOf(cover);
  // The claim buttons are added by hand, for their node is not among the names matched above.
  return [...places, table().m_pActionNode.node]
    .map(boxOf)
    .filter((place) => isOver(place, box))
    .map(({ name }) => name);
}

/**
 * The half second after each press lets a panel open or close before the next path is looked for.
 */
async function pressAll(sitting: MahjongSitting, ...paths: string[]) {
  for (const path of paths) {
    await sitting.press(path);
    await sitting.wait(0.5);
  }
}

test.each([
  [960, 640],
  [1138, 640],
  [960, 720],
])('at %i x %i neither a bubble nor the missions cover a tile, and every phrase is whole', async (w, h) => {
  // The size is set before the table is built, so that its layout starts from it.
  resize(w, h);
  // Registered at once, so that the usual size returns even when an expectation fails.
  onTestFinished(() => resize());
  const sitting = await sitDown();
  await sitting.pretend();
  await sitting.hear(
    M.ASS_MISSION_INFO,
    new M.CMD_S_MissionInfo({ nFanTypeGift: 5, nFanCountGift: 8, nMahTypeGift: 3 }),
  );
  pass(0.4);
  // The height shows that the panel is open with all its missions; a folded one would avoid the
  // tiles too easily.
  expect({ isLong: shown('MissionBack').height > 200, clashes: placesUnder(shown('MissionBack')) }).toEqual({
    isLong: true,
    clashes: [],
  });
  // Of phrases with equal length the first is kept.
  const longest = quickChat.corvaleMahjong.reduce((a, b) => (b.length > a.length ? b : a));
  // The longest phrase comes second on purpose: it is what the bubbles still hold when their texts
  // are read after the loops. The other text is 8 * 12 = 96 characters long.
  for (const text of ['今天手气真不错，'.repeat(12), longest])
    for (const dress of [Words.CHAT_BUBBLE_MOREN, Words.CHAT_BUBBLE_MOON]) {
      for (const seat of bubbles()) seat.SetChat(true, text, dress);
      pass(0.4);
      const bodies = bubbles().map(({ m_pImgChat }) => m_pImgChat.node);
      // A bubble could avoid every tile by shrinking to nothing, so its scale is tested along with
      // the clashes.
      expect({
        clashes: bodies.flatMap(placesUnder),
        areLarge: bodies.every(({ scaleX }) => scaleX > 0.8),
      }).toEqual({ clashes: [], areLarge: true });
    }
  expect(texts('Bubbles')).toEqual(Array(4).fill(longest));
});

test("the player's voice message and one of the east mark their seats, and join the history", async () => {
  const sitting = await (await sitDown()).deal();
  const sends = vi.spyOn(table(), 'send_voice');
  // The player's own message starts as a notification within the program, while that of the east
  // arrives over the line.
  NotificationCenter.postNotification(Words.RECORDINFOMESSAGE, { src: table(), url: '/storage/own.mp3', sec: 3 });
  const east = new CMD_GF_Voice({ userid: table().seats.playerAt(1)?.dwUserID, sec: 3, url: '/storage/east.mp3' });
  sitting.line.send(MDM_GF_FRAME, SUB_GF_VOICE, east);
  // Lets the message from the line arrive before the seats are read.
  await flow();
  expect([0, 1, 2, 3].map((view) => isShown(`ChatNode${view}/Bubble/Body/Voice`))).toEqual([false, true, true, false]);
  // One send for two bubbles: the message of the east joins the history without being sent on.
  expect({ sent: sends.mock.calls, bubbles: table().node.getComponentsBelow(ChatNode2).length }).toEqual({
    sent: [['/storage/own.mp3', 3]],
    bubbles: 2,
  });
});

test('a member kicks the west, and then gets a blessing', async () => {
  const sitting = await sitDown(1, { ...A_YEAR_MEMBER, memberOrder: 9, diamonds: 20 });
  // The table has to be full first, or there might be nobody in the west to kick.
  await sitting.until(() => table().players().length === M.GAME_PLAYER);
  const west = table().seats.playerAt(3)?.dwUserID;
  // This merely opens the question; the kick follows when btn_ok is pressed.
  NotificationCenter.postNotification(Words.MSG_TIREN_ACTION, { type: 1, userid: west });
  await pressAll(sitting, 'btn_ok');
  // The kick costs 4 diamonds, from 20 to 16, and the blessing below 3 more, down to 13.
  expect({
    isStillThere: table()
      .players()
      .some(({ dwUserID }) => dwUserID === west),
    diamonds: sitting.me.diamonds,
  }).toEqual({ isStillThere: false, diamonds: 16 });

  await pressAll(sitting, 'GameBlessLayer/Move');
  // The toolbar makes way while the blessing is open, and is expected back when it has been taken.
  expect(isShown('ToolbarLayer')).toBe(false);
  await pressAll(sitting, 'Xianglu/Take');
  await sitting.until(() => isShown('Blessed2'));
  expect({ hasToolbar: isShown('ToolbarLayer'), diamonds: sitting.me.diamonds }).toEqual({
    hasToolbar: true,
    diamonds: 13,
  });
});

test('a watcher who takes a seat may dissolve and get ready, and no longer asks to see a hand', async () => {
  const sitting = new MahjongSitting();
  // Without bots the other seats stay empty, so there is one to take and the two at the sides can
  // be checked afterwards.
  sitting.world.bots = false;
  await watchSeries(sitting);
  const [account] = sitting.world.accounts.troupe('regulars');
  const buttons = () => ['ButtonDiss', 'ButtonReady', 'CheckBoxApplyLook'].map(isShown);
  // Just the first two are compared, as the third may or may not be offered before the watcher
  // sits down.
  expect(buttons().slice(0, 2)).toEqual([false, false]);
  await pressAll(sitting, 'Player0/Head/SeatBtn');
  expect(buttons()).toEqual([true, true, false]);
  // Views turn with the player: whoever sits down is in view 2, and the regular is now opposite,
  // in view 0.
  expect([2, 0].map((view) => table().headNode[view].m_nUserID)).toEqual([sitting.me.id, account.id]);
  expect([1, 3].map((view) => isShown(`Player${view}/Head`))).toEqual([false, false]);
  expect({
    isNamed: texts('Player2').includes('小雨点'),
    isHostNamed: texts('Player0').includes(account.nickname),
  }).toEqual({ isNamed: true, isHostNamed: true });
});

test('while the gate is down an invitation goes nowhere, and the table plays on', async () => {
  const sitting = await openSeries({ style: 3 });
  // The spy is set before the invitation, so that an attempt to send it would be recorded.
  const sends = vi.spyOn(g_the_web_socket, 'send');
  await pressAll(sitting, 'Player0/Head/SeatBtn');
  NotificationCenter.postNotification(Words.INVITEMESSAGE, { m_iInviteType: TYPE_FRIEND_INVITE, m_iNumid: 100_002 });
  expect(sends.mock.calls.filter(([text]) => text?.includes('finvite'))).toEqual([]);
  // The invitation panel is closed before the deal, as it would otherwise lie over the table.
  await pressAll(sitting, 'InviteLayer/ImageInfoBack/Header/Return');
  await sitting.deal();
  // The failed invitation must not leave a message box over the game either.
  expect(boxText()).toBeUndefined();
});

test('alone at the table 351000, the ranking names all four', async () => {
  const sitting = await sitDown(FRIEND_ROOM, {}, SUB_GR_USER_REQ_JOIN_TABLE, 0, '351000');
  await pressAll(sitting, 'ButtonReady', 'Button_Yes');
  // A tile in slot 12 of the player's hand shows that the deal is complete, and so that the other
  // seats have been filled.
  await sitting.until(() => isShown('HandMah2_12'), 60);
  await pressAll(sitting, 'RankBtn');
  const names = table()
    .players()
    .map(({ dwUserID }) => nicknameOf(dwUserID));
  // The layer has other texts too, so it is filtered by the players' names before counting.
  expect(texts('GameRankLayer').filter((text) => names.includes(text))).toHaveLength(4);
});

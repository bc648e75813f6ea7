/*
 * Plays chat through a simulated table and checks what the player would see. Most tests sit down
 * first, directly or through withBots, then tap and type as a player does or feed messages in, and
 * read the outcome from the tree with seats(), rows() and talking(). Time moves only by steps such
 * as pass() and sitting.wait(), so the waits around a bubble's end are chosen just short of it or
 * just past it. The charm room needs no table and gets a mocked source instead.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { table } from '../../../test/fixtures/landlordPlayer.ts';
import { listen, NO_CHEAT_ROOM, setMonths, sitDown } from '../../../test/fixtures/landlordTable.ts';
import { flow } from '../../../test/fixtures/memoryLines.ts';
import { isShown, pass, resize, show, shown, tap, texts, type } from '../../../test/stage.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { CMD_GF_Voice, MDM_GF_FRAME, SUB_GF_VOICE } from '../../base/messages/frame/GlobalFrame.ts';
import { SUB_GR_USER_REQ_LOOK_USER } from '../../base/messages/game/CMD_Game.ts';
import { UTF82GBK } from '../../base/text/textCodings.ts';
import { quickChat } from '../../base/vocabulary/quickChat.ts';
import { clamp, type Node, node, visibleSize } from '../../engine/index.ts';
import * as M from '../../landlord3/logic/GameMessage106.ts';
import { TipNode, tipPrefab } from '../dialogs/TipScript.ts';
import { charmChatPrefab } from './CharmChatLayer.ts';
import { ChatLayer2 } from './ChatLayer2.ts';
import { ChatNode } from './ChatNode.ts';
import { ChatNode2 } from './ChatNode2.ts';

const rows = () => table().node.getComponentsBelow(ChatNode2);
const seats = () => table().node.getComponentsBelow(ChatNode);
/**
 * The views whose bubble is up now. The index in seats() is the view, so [1] means that the player
 * alone is talking.
 */
const talking = () => seats().flatMap(({ node }, view) => (node.active ? [view] : []));

function open(tab: string) {
  tap('ChatBtn');
  pass(0.3);
  tap(tab);
}

/**
 * Waits three seconds after sitting down, so that tests find others at the table beside the
 * player.
 */
async function withBots(...visit: Parameters<typeof sitDown>) {
  const sitting = await sitDown(...visit);
  await sitting.wait(3);
  return sitting;
}

// The third column holds functions, because the bubbles exist only once the test has sat down. The
// typed line carries tags to show that they come out as plain text.
test.each([
  ['CheckBoxEmotion', 'ImageEmotion_17', () => seats()[1].m_pAimationNode.clip?.name, 'anim_emotion17'],
  ['CheckBoxTalk', 'ImageChat_2', () => seats()[1].m_pText.text, quickChat.cardTable[2]],
  ['CheckBoxChat', 'ChatLayer/ButtonSend', () => seats()[1].m_pText.text, '<b>你好</b>'],
])("what is sent from %s shows at the player's own seat, and a bot answers", async (tab, button, read, expected) => {
  const sitting = await withBots();
  sitting.world.company = true;
  open(tab);
  if (tab === 'CheckBoxChat') type('ChatLayer/Line', expected);
  await sitting.press(button);
  expect({ talking: talking(), line: read() }).toEqual({ talking: [1], line: expected });
  await sitting.wait(1.8);
  // The player's bubble is still up when the second one appears.
  expect(talking()).toHaveLength(2);
  // Only typed lines leave rows: the player's own and then the bot's answer. Emotions and phrases
  // stay at the seats.
  expect(rows().map(({ m_bSelf }) => m_bSelf)).toEqual(tab === 'CheckBoxChat' ? [true, false] : []);
  // The answer was there after 1.8 seconds, so 5.1 more outlast even its five seconds.
  await sitting.wait(5.1);
  expect(talking()).toEqual([]);
});

test('an emoji, which no table can carry, reads for its sender as for the others', async () => {
  const sitting = await withBots();
  open('CheckBoxChat');
  type('ChatLayer/Line', '好啊 😀');
  await sitting.press('ChatLayer/ButtonSend');
  // The emoji takes two code units in a string but must come out as one question mark, both in the
  // bubble and in the row.
  expect({ seat: seats()[1].m_pText.text, row: rows()[0].m_pText.text }).toEqual({ seat: '好啊 ?', row: '好啊 ?' });
});

test('a line replaces an emotion and has its own five seconds; what is unknown shows nothing', async () => {
  const sitting = await withBots();
  // Number 24 is one past the last emotion, as they count from 0; chair 9 has no seat at this
  // table, though its number 1 is a valid one.
  for (const [Chair, id] of [
    [0, 24],
    [9, 1],
  ]) {
    await sitting.hear(M.SUB_S_EMOTION, new M.CMD_S_Emotion({ Chair, bEmotionID: id }));
    await sitting.hear(M.SUB_S_SOUNDCHAT, new M.CMD_S_SoundChat({ Chair, bSoundChatID: id }));
  }
  expect(talking()).toEqual([]);
  table().chat?.PlayEmotion(0, 3);
  pass(1);
  table().chat?.PlayChat(0, 1);
  // This is 5.9 seconds after the emotion but 4.9 after the phrase, so the bubble can only be up
  // if the phrase counts its own time.
  pass(4.9);
  expect({ hasBubble: isShown('ChatNode1/Bubble'), hasEmotion: isShown('ChatNode1/Emotion') }).toEqual({
    hasBubble: true,
    hasEmotion: false,
  });
});

test('the history keeps the newest twenty on the same rows, and nothing of a sender before', async () => {
  await withBots(1, { memberOrder: 5, memberUntil: 2 ** 32 });
  const [me, other] = table().players();
  const say = (user: typeof me, first: number) => {
    for (let i = first; i < first + 20; i++) table().chat?.hearLine(user, `${i}`);
  };
  // Gives the other player another face than the player's own; with equal faces the comparison of
  // frames below would prove nothing.
  other.wFaceID = 9;
  say(me, 0);
  // The row components themselves are kept, so that the check below can tell reused rows from new
  // ones.
  const made = new Set(rows());
  const ownFace = rows()[0].speaker.m_pImgHead.frame;
  say(other, 20);
  table().chat?.hearLine(me, '40');
  expect(rows().map(({ m_pText }) => Number(m_pText.text))).toEqual(Array.from({ length: 20 }, (_, i) => 21 + i));
  expect(rows().every((row) => made.has(row))).toBe(true);
  const [{ speaker, m_bSelf }] = rows();
  expect({
    isOwn: m_bSelf,
    wearsOwnFace: speaker.m_pImgHead.frame === ownFace,
    color: speaker.m_pTextName.color,
  }).toEqual({ isOwn: false, wearsOwnFace: false, color: speaker.nameColor });
});

test.each([
  [960, 640],
  [1138, 640],
  [960, 720],
])("at %i x %i no bubble leaves the screen or lies on the player's buttons", async (w, h) => {
  resize(w, h);
  await (await sitDown()).becomeLandlord('');
  const [buttons, clock] = [shown('btnNode/out'), shown('Player_1/Clock')].map((each) => each.toWorld());
  for (const text of ['好', '好'.repeat(100), '好'.repeat(250)])
    for (const dress of [8001, 8002, 8016])
      for (const [view, seat] of seats().entries()) {
        seat.SetChat(view > 0, text, dress);
        // Lets the bubble settle before it is measured.
        pass(0.3);
        const body = seat.m_pImgChat.node;
        const { x, y } = body.toWorld();
        // Beside the clock it may reach down to the foot of the buttons' line.
        const floor = buttons.y + (x + body.width / 2 < clock.x - 36 ? -50 : 34);
        // The room left over on the left, on the right, below and above. A body 200 wide whose
        // middle is at x = 90 gives 90 - 100 = -10 on the left, and a negative number fails the
        // test.
        const room = [
          x - body.width / 2,
          visibleSize.width - x - body.width / 2,
          y - body.height / 2 - floor,
          h - y - body.height / 2,
        ];
        expect(Math.min(...room), `${text.length} signs in ${dress} at ${view}`).toBeGreaterThanOrEqual(0);
      }
  resize();
});

/** The part of a node that another hides, from 0 to 1. */
function hidden(node: Node, by: Node) {
  const [at, over] = [node.toWorld(), by.toWorld()];
  // The overlap along one axis as a share of the node's size. For a node 100 wide and a cover 60
  // wide, 50 apart, it is (80 - 50) / 100 = 0.3. Without overlap the number is negative and is
  // clamped to 0.
  const share = (distance: number, size: number, cover: number) =>
    clamp(((size + cover) / 2 - Math.abs(distance)) / size);
  // The shares of both axes are multiplied to a share of the area. The cover's size is taken with
  // its scale, since a bubble may be scaled.
  return (
    share(at.x - over.x, node.width, by.width * by.scaleX) * share(at.y - over.y, node.height, by.height * by.scaleY)
  );
}

test.each([960, 1386])(
  '%i wide, a phrase lies on no counter or multiple, a name shows whole or not at all, and a long line is not cut',
  async (w) => {
    resize(w, 640);
    // Registered beforehand, so that the size is put back even if an expectation fails.
    onTestFinished(() => resize());
    await (await sitDown()).becomeLandlord('');
    for (const { m_nUserID } of table().headNode) setMonths(m_nUserID, 12);
    const nodes = table().node.subtree();
    // The node cardLeft is taken even while it is hidden, the others only while they are active.
    const [kept, labels] = [/^(cardLeft|beiSp)$/, /^(Name|VipInfoBg|Purse)$/].map((name) =>
      nodes.filter((each) => name.test(each.name) && (each.activeInTree || each.name === 'cardLeft')),
    );
    const inSeats = labels.filter(({ path }) => path.includes('/Player_'));
    // Guards the checks below: if the names matched nothing, the empty lists would pass every one
    // of them.
    expect({ kept: kept.length, inSeats: inSeats.length }).toEqual({ kept: 4, inSeats: 8 });
    for (const [view, seat] of seats().entries()) {
      const body = seat.m_pImgChat.node;
      for (const phrase of quickChat.cardTable)
        for (const dress of [8001, 8016]) {
          seat.SetChat(view > 0, phrase, dress);
          pass(0.3);
          expect(kept.filter((node) => hidden(node, body)).map(({ path }) => path)).toEqual([]);
          // Cut means hidden by more than 0.05 and less than 0.95. A share of 0.3 is 0.2 away from
          // the middle and counts as cut; 0.97 is 0.47 away and counts as covered whole.
          const cut = inSeats.filter((node) => Math.abs(hidden(node, body) - 0.5) < 0.45);
          expect(cut.map(({ path }) => path)).toEqual([]);
        }
      seat.SetChat(view > 0, '好'.repeat(40), 8001);
      // All forty signs must be there, and at full size: neither shortened nor shrunk to fit.
      expect({ letters: seat.m_pText.text.length, scale: body.scaleX }).toEqual({ letters: 40, scale: 1 });
    }
  },
);

test('a bubble of two lines breaks no word', async () => {
  await sitDown();
  const widthOf = (words: string) => {
    seats()[0].SetChat(true, words, 0);
    return seats()[0].m_pText.textWidth;
  };
  const word = 'panda_parlour';
  // If the word were broken over two lines, the widest line would be narrower than the word by
  // itself.
  expect(widthOf(`加我微信${word}`)).toBeGreaterThanOrEqual(widthOf(word));
});

test('a voice message marks its seat for its length, and plays by a tap, or at once if so set', async () => {
  const sitting = await withBots();
  const heard = listen(/storage/);
  const speak = (name: string, userid = table().players()[1].dwUserID) => {
    sitting.line.send(MDM_GF_FRAME, SUB_GF_VOICE, new CMD_GF_Voice({ userid, sec: 12, url: `/storage/${name}.mp3` }));
    return flow();
  };
  // Neither of the first two may leave a row: the player's own message is shown when it is sent,
  // and nobody at the table has the id 5. That leaves one row, for the third.
  await speak('own', sitting.me.id);
  await speak('stranger', 5);
  await speak('first');
  // One second short of the message's twelve, so its seat is still marked. With the 1.1 seconds
  // below, the twelve are over.
  pass(11);
  expect({ rows: rows().length, heard }).toEqual({ rows: 1, heard: [] });
  // A tap on the bubble opens the panel at the list and plays nothing; the row's button tapped
  // below does that.
  tap(seats()[talking()[0]].m_pBtnVoice);
  pass(1.1);
  expect(talking()).toEqual([]);
  tap(rows()[0].m_pBtnVoice);
  // Set only now, so that the first message had to wait for a tap and the second plays on arrival.
  g_the_global_data.set_config_value('autoRecord', '1');
  await speak('second');
  expect(heard).toEqual(['first.mp3', 'second.mp3']);
});

test('an anti-cheat room keeps the line in its box', async () => {
  await sitDown(NO_CHEAT_ROOM);
  open('CheckBoxChat');
  type('ChatLayer/Line', '我有王炸', 'enter');
  expect(texts('TipNode')).toContain('防作弊房间不允许发送文字聊天');
  expect(texts('ChatLayer/Line')).toEqual(['我有王炸']);
});

test('in the second hand two bots watch; only the one behind the player can be allowed, and both leave', async () => {
  const sitting = await sitDown();
  await sitting.playUntilWatched();
  await sitting.wait(2.1);
  // One watcher has said something: it is listed, but as a watcher's line it gets no bubble.
  expect({ rows: rows().length, talking: talking() }).toEqual({ rows: 1, talking: [] });
  tap('LookBtn');
  pass(0.3);
  const [asker, greeter] = table()._list_look_user_data.map(({ dwUserID }) => dwUserID);
  expect([`${asker}/Allow`, `${greeter}/Allow`, 'LookBtn/ImageLookRedPoint'].map((path) => isShown(path))).toEqual([
    true,
    false,
    false,
  ]);
  await sitting.press(`${asker}/Allow`);
  expect(sitting.world.roomUsers.get(asker)?.mayLook).toBe(true);
  tap('LookOnLayer/ImageBack');
  pass(0.3);
  await sitting.playUntil(() => !table()._list_look_user_data.length);
  // With both watchers gone, the three at the table are left.
  expect(sitting.world.roomUsers.size).toBe(3);
});

test('a watcher may not send emotions or phrases, and asks for the cards by a tick that goes again', async () => {
  const sitting = await (await sitDown()).becomeLandlord('');
  // Enters as a watcher of the player at view 2, not as a player.
  await sitting.enter(1, { nickname: '看客' }, SUB_GR_USER_REQ_LOOK_USER, table().headNode[2].m_nUserID);
  await sitting.press('CheckBoxApplyLook');
  expect(table().m_applyLookBtn.checked).toBe(true);
  // The tick shows the request, not the permission: after five seconds it is gone, while mayLook
  // is true.
  await sitting.wait(5.1);
  expect({
    isTicked: table().m_applyLookBtn.checked,
    mayLook: sitting.world.roomUsers.get(sitting.me.id)?.mayLook,
  }).toEqual({ isTicked: false, mayLook: true });
  const toast = vi.spyOn(table().m_pTastLayer, 'ShowMsg');
  // The panel opens at the emotions, so an emotion can be tapped here where other tests tap a tab.
  open('ImageEmotion_0');
  tap('CheckBoxTalk');
  tap('ImageChat_0');
  expect(toast.mock.calls.flat()).toEqual(['旁观不能发送表情', '旁观不能发送语音']);
});

// A letter counts half a Chinese sign: ten signs and a letter make 21 halves and are refused, nine
// signs and two letters make 20 and pass. The last column is the kind the line is sent as, or
// undefined if it is refused.
test.each([
  ['', 'ButtonSend', '输入的内容不能为空！', undefined],
  ['一二三四五六七八九十a', 'ButtonSend', '输入的内容不能超过10个汉字！', undefined],
  ['一二三四五六七八九ab', 'ButtonSend', '兑换5次聊天次数', 1],
  ['飞', 'ButtonDanMu', '兑换1次弹幕次数', 2],
])('the charm room answers "%s" at %s with %s', (line, button, words, sentAs) => {
  const source = { send_user_charm_chat: vi.fn(), m_pTIpNodeComponent: tipPrefab().need(TipNode) };
  const panel = charmChatPrefab(source);
  show(node('Room', {}, [panel, source.m_pTIpNodeComponent.node]));
  panel.need(ChatLayer2).ShowLayer(true);
  pass(1.1);
  type('Line', line);
  tap(button);
  expect(texts('TipNode').join()).toContain(words);
  // A line that passes is sent only after its price is confirmed; a refusal has just a button to
  // close it.
  tap(sentAs ? 'btn_ok' : 'btn_sure');
  // The line leaves in GBK, and a refused one must not reach the source at all.
  expect(source.send_user_charm_chat.mock.calls).toEqual(sentAs ? [[UTF82GBK(line), sentAs]] : []);
});

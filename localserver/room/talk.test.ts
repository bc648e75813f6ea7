/*
 * Seats test guests at tables, lets them send a client's frame messages, moves the world's clock
 * by hand, and checks what each guest was sent or what the server holds about them. The scenes
 * with bots start from `watchedHand`, which gives a player, a chair to look at and a watcher
 * behind it.
 */
import { expect, test } from 'vitest';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import * as M from '../../src/landlord3/logic/GameMessage106.ts';
import { type Guest, openRooms } from '../../test/fixtures/roomGuests.ts';
import { BOT_VOICES } from '../people/cast.ts';
import { service as voice } from '../services/voice.ts';

/**
 * Reads what the watcher's client was last told, as 0 or 1, and not the server's own `mayLook`, so
 * a change that is never sent fails the test.
 */
const seesCards = (watcher: Guest) => watcher.last(100, M.SUB_S_LOOKONDATA, M.CMD_S_LookOnData).bAllow;

function watchedHand(chair: number) {
  const rooms = openRooms({ bots: true });
  const me = rooms.enter().sit().look().ready();
  rooms.world.clock.advance(6);
  // The clock has to move first: the id is taken once, and a chair still empty would leave 0 here.
  const watched = { id: rooms.world.roomUsers.get(me.id)?.table?.seats[chair]?.id ?? 0 };
  return { ...rooms, me, watched, watcher: rooms.enter().watch(watched).look() };
}

test('a watcher sees the hand only while allowed, and a return after a cut takes that back', () => {
  const { me, watcher, enter } = watchedHand(0);
  const seen = [seesCards(watcher)];
  for (const look of [1, 0, 1]) {
    me.frame(GF.SUB_GF_ALLOWLOOK, new GF.CMD_GF_AllowLook({ userid: watcher.id, look }));
    seen.push(seesCards(watcher));
  }
  // The last leave given was 1, so the closing 0 can only come from the cut and the return.
  me.channel.close();
  enter(1, me.account).look();
  expect([...seen, seesCards(watcher)]).toEqual([0, 1, 0, 1, 0]);
});

test('the leave to see a hand ends with the player who gave it', () => {
  const { world, enter } = openRooms();
  const [host, stays] = [enter().sit().look(), enter().sit().look()];
  const watchers = [host, stays].map((player) => enter().watch(player).look());
  for (const [i, player] of [host, stays].entries())
    player.frame(GF.SUB_GF_ALLOWLOOK, new GF.CMD_GF_AllowLook({ userid: watchers[i].id, look: 1 }));
  // Looked up afresh by id, so `false` also shows that the watcher is still in the room: one who
  // had gone would give undefined.
  const allowed = () => watchers.map(({ id }) => world.roomUsers.get(id)?.mayLook);
  expect(allowed()).toEqual([true, true]);
  host.channel.close();
  expect(allowed()).toEqual([false, true]);
});

test('a bot allows a look after two seconds', () => {
  const { world, watcher, watched } = watchedHand(1);
  watcher.frame(GF.SUB_GF_APPLYLOOK, new GF.CMD_GF_ApplyLook({ chairid: 1, userid: watched.id }));
  // The steps add up: the first look is at 1.9 seconds and the second at 2.1, on either side of
  // the bot's two.
  const seen = [1.9, 0.2].map((seconds) => {
    world.clock.advance(seconds);
    return seesCards(watcher);
  });
  expect(seen).toEqual([0, 1]);
});

test('a bot answers a voice message, once it is heard out, with a clip that the store has', async () => {
  const { world, me } = watchedHand(0);
  world.company = true;
  me.frame(GF.SUB_GF_VOICE, new GF.CMD_GF_Voice({ url: 'a.mp3', sec: 3 }));
  // The clip of three seconds is unanswered after 4 and answered after 5. Speakers get their own
  // message back first, so the answer stands at index 1.
  const answers = [4, 1].map((seconds) => {
    world.clock.advance(seconds);
    return me.all(101, GF.SUB_GF_VOICE, GF.CMD_GF_Voice).at(1)?.url;
  });
  expect(answers[0]).toBeUndefined();
  const clip = await voice(world).direct?.[`GET ${BOT_VOICES}`](new Request(`http://localhost${answers[1]}`));
  expect({ status: clip?.status, type: clip?.headers.get('content-type') }).toEqual({
    status: 200,
    type: 'audio/mpeg',
  });
});

test('bots answer lines and emotions in turn, and in neither kind repeat the answer just given', () => {
  const { world, me } = watchedHand(0);
  world.company = true;
  // The kinds alternate, so a memory of just the latest answer, whatever its kind, would let
  // repeats through.
  for (let round = 0; round < 20; round++) {
    me.frame(GF.SUB_GF_USER_CHAT, new GF.CMD_GF_UserChat({ szChatMessage: 'A' }));
    world.clock.advance(2);
    me.game(M.SUB_C_EMOTION, new M.CMD_C_Emotion({ bEmotionID: 99 }));
    world.clock.advance(2);
  }
  const lines = me.all(101, GF.SUB_GF_USER_CHAT, GF.CMD_GF_UserChat).map(({ szChatMessage }) => szChatMessage);
  const emotions = me.all(100, M.SUB_S_EMOTION, M.CMD_S_Emotion).map(({ bEmotionID }) => bEmotionID);
  const answers = [lines.filter((line) => line !== 'A'), emotions.filter((emotion) => emotion !== 99)];
  // Without the count, bots that say nothing would pass the check below.
  expect(answers.map(({ length }) => length)).toEqual([20, 20]);
  for (const kind of answers) expect(kind.filter((answer, i) => answer === kind[i - 1])).toEqual([]);
});

test('an anti-cheat room relays no typed line', () => {
  const me = openRooms().enter(6).sit().look();
  me.frame(GF.SUB_GF_USER_CHAT, new GF.CMD_GF_UserChat({ szChatMessage: 'AAKK' }));
  expect(me.all(101, GF.SUB_GF_USER_CHAT, GF.CMD_GF_UserChat)).toEqual([]);
  expect(me.notice.text).toBe('防作弊房间不允许发送文字聊天');
});

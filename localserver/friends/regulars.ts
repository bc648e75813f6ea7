/** The played people as friends: what the ready accounts start with, and the habits of the two regulars. */
import type { Words } from '../../src/base/gate/commands.ts';
import type { Account, Accounts } from '../people/accounts.ts';
import { BOT_VOICES, isPlayed } from '../people/cast.ts';
import { TABLE_COUNT } from '../room/rooms.ts';
import type { World } from '../world.ts';
import { ASKING, type Circle, circleOf, FRIEND, tie } from './Circle.ts';

/** Landlord for two, which all editions have. */
const GAME = 110;
const [ANSWER_SECONDS, JOIN_SECONDS, WAIT_SECONDS] = [2, 3, 60];
const LEAST_GOLD = 50_000;
/** They fit any words, a greeting too. */
const REPLIES = ['今天手气怎么样？', '哈哈，跟你聊天真开心！', '想打牌就跟我说“来一局”。', '我一直都在，随时奉陪。'];

const voiceOf = ({ gender }: Account) => ({ url: `${BOT_VOICES}reply_0_${gender}.mp3`, time: 2 });

/**
 * Uses `tie` itself and not a `Circle`, so nobody is notified and nothing is saved here. The first
 * player starts with three friends, two requests to answer, and lines both written and spoken.
 */
export function seedFriends(accounts: Accounts) {
  const [first, second] = [accounts.ready('player1'), accounts.ready('player2')];
  const [talker, gambler] = accounts.troupe('regulars');
  const many = accounts.troupe('friends');
  for (const friend of [second, talker, gambler]) tie(first, friend, FRIEND);
  for (const asker of [many[2], many[5]]) tie(first, asker, ASKING);
  for (const friend of many) tie(accounts.ready('popular'), friend, FRIEND);
  circleOf(first).waiting.push(
    { userid: second.id, msg: '晚上一起打麻将吗？' },
    { userid: talker.id, ...voiceOf(talker) },
    { userid: talker.id, msg: REPLIES[2] },
  );
  circleOf(second).waiting.push({ userid: first.id, msg: '好久不见，有空来两把！' });
}

/**
 * Hangs the regulars' habits on events of the gate and the circle. Call it once for a circle: a
 * second call would answer everything twice.
 */
export function playRegulars(world: World, circle: Circle) {
  const { accounts, clock, gate, rooms, roomUsers } = world;
  const [talker, gambler] = accounts.troupe('regulars');
  let replies = 0;
  const soon = (act: () => unknown) => clock.after(ANSWER_SECONDS, act);

  /** Whether they are free now. A running hand holds them. */
  function standUp({ id }: Account) {
    const user = roomUsers.get(id);
    if (user?.isBound) return false;
    user?.table?.release(user);
    user?.room.forget(user);
    return true;
  }

  /** At one of the last tables, which the room hands out last. */
  function keepTable(host: Account, number: number) {
    const room = rooms.find(({ info }) => info.kind === GAME);
    if (!room || !standUp(host)) return undefined;
    // Each seat starts with the same purse, cut to what the room allows: 50000, or 20000 where
    // `maxGold` is 20000. A `maxGold` of 0 sets no bound.
    host.gold = Math.min(LEAST_GOLD, room.info.maxGold || Infinity);
    const user = room.bring(host, { isHost: true });
    // Any result but an empty one is a refusal; the room then forgets the user, and the caller
    // gets `undefined`.
    if (!room.sitAtNumber(user, number, 0)) return user;
    room.forget(user);
  }

  function inviteToTable(guest: Account) {
    // One below the gambler's table, so the two do not compete for it.
    const number = TABLE_COUNT - 2;
    const user = keepTable(talker, number);
    if (!user) return circle.say(talker, guest, { msg: '等我打完这一局。' });
    const { kind, id } = user.room.info;
    // Must follow the seat: `Circle.invite` drops an invitation whose host does not sit in that
    // room.
    circle.invite(talker, guest, kind, id, [kind, id, talker.id, number, 0, 1].join('.'));
    const leaveIfAlone = () => {
      // Another user, or none, means that the talker has left this seat, so these checks end.
      if (roomUsers.get(talker.id) !== user) return;
      // `standUp` is tried only at a table without people, and fails while a hand holds the
      // talker. In both cases the next check is 60 seconds away.
      if (user.table?.people.length || !standUp(talker)) clock.after(WAIT_SECONDS, leaveIfAlone);
    };
    clock.after(WAIT_SECONDS, leaveIfAlone);
  }

  // A voice gets a voice back, and the words for a game count anywhere in a text. All friends
  // share one counter for the other replies, so the fifth is the first again.
  function reply(friend: Account, words: Words) {
    if (!('msg' in words)) circle.say(talker, friend, voiceOf(talker));
    else if (words.msg.includes('来一局')) inviteToTable(friend);
    else circle.say(talker, friend, { msg: REPLIES[replies++ % REPLIES.length] });
  }

  // Seats the gambler when user data go out, and again at a later time if the seat has been lost.
  gate.on('userdata', () => roomUsers.has(gambler.id) || keepTable(gambler, TABLE_COUNT - 1));

  circle.on('asked', (from, to) => {
    if (!isPlayed(to.id)) return;
    soon(() => {
      // Played people accept, except the gambler. If the request was taken back during the pause,
      // this is a refusal and no greeting follows.
      const refusal = circle.answer(to, from, to !== gambler);
      if (!refusal && to === talker) circle.say(talker, from, { msg: '你好！很高兴认识你。' });
    });
  });

  // Only lines to the talker count, so the talker's own replies do not set off more.
  circle.on('said', (from, to, words) => to === talker && soon(() => reply(from, words)));

  // The talker keeps a lonely player company, and leaves two people alone.
  circle.on('joined', (num) => {
    const members = circle.members(num);
    if (members.length > 2 && members.includes(talker)) circle.leave(talker);
    clock.after(JOIN_SECONDS, () => circle.members(num).length === 1 && circle.join(talker, num));
  });

  circle.on('invited', (guest, host, pwd) => {
    if (guest !== talker) return;
    soon(() => {
      const room = roomUsers.get(host.id)?.room;
      if (!room || !standUp(talker)) return;
      // Matches the host's gold, but with at least 50000 and at most `maxGold`: a host with 30000
      // meets 50000, and one with 200000 meets 200000 if the room allows it.
      talker.gold = Math.min(Math.max(host.gold, LEAST_GOLD), room.info.maxGold || Infinity);
      const user = room.bring(talker);
      if (room.join(user, pwd)) room.forget(user);
    });
  });
}

/** The friend service's commands. The sender is always the session's player. */
import type { Answer, FriendCommand, GateMessage, Keys } from '../../src/base/gate/commands.ts';
import { type Suspect, textOf, wholeOf } from '../../src/base/text/json.ts';
import { ASKING, Circle, circleOf, FRIEND, tieOf } from '../friends/Circle.ts';
import { gamesOf } from '../friends/gameRecord.ts';
import { cardOf } from '../friends/people.ts';
import { playRegulars, seedFriends } from '../friends/regulars.ts';
import type { Session } from '../gate/presence.ts';
import type { Account } from '../people/accounts.ts';
import { type Roads, refused, type Service } from '../service.ts';

/**
 * The most friends that one flist message carries; a longer list goes out as several messages.
 */
const SLICE = 20;

/** By command, what is done about the user whom it names. A text is a refusal. */
type Deeds = {
  /**
   * Undefined is a plain success. An object is a success too, and its fields are merged into the
   * answer beside rescode 0.
   */
  [Cmd in FriendCommand]?: (
    own: Account,
    other: Account,
    message: Suspect<Keys<Cmd>>,
  ) => string | undefined | (Answer<Cmd> & object);
};

export const service: Service = (world) => {
  const { accounts, clock, gate, roomUsers } = world;
  const circle = new Circle(world);
  const [talker] = accounts.troupe('regulars');
  accounts.seedOnce('friends', () => seedFriends(accounts));
  if (world.company) playRegulars(world, circle);

  // The keys of ties are texts, so each is turned back into a number. An id without an account
  // drops out of the list instead of leaving a hole.
  const known = (own: Account) => Object.keys(circleOf(own).ties).flatMap((id) => accounts.byId(Number(id)) ?? []);

  // At a table the value names the room: kind 200 with room id 15 gives 200015. Otherwise it is 1
  // for a player with a session and 0 for one without. While the world keeps company, the first of
  // the regulars counts as online even without a session.
  function onlineValue({ id }: Account) {
    const { table, room } = roomUsers.get(id) ?? {};
    if (table && room) return room.info.kind * 1000 + room.info.id;
    return Number(!!gate.sessionOf(id) || (world.company && id === talker.id));
  }

  // Wraps each deed into a gate handler that looks up the named user, runs the deed and sends
  // exactly one answer under the same command. A deed therefore never meets an unknown user and
  // never sends its own reply.
  const about = (deeds: Deeds): Roads['gate'] =>
    Object.fromEntries(
      Object.entries(deeds).map(([cmd, act]) => [
        cmd,
        (message: Suspect<{ userid: number }>, session: Session) => {
          const other = accounts.byId(wholeOf(message.userid));
          const outcome = other ? act(session.account, other, message) : '用户不存在';
          const answer = typeof outcome === 'string' ? refused(1, outcome) : { rescode: 0, ...outcome };
          session.send({ cmd, ...answer } as GateMessage);
        },
      ]),
    );

  gate.on('logOff', ({ account }) => circle.leave(account));
  // Sends the counts of waiting chats and open friend requests, and stays silent when both are 0.
  gate.on('userdata', (session) => {
    const { ties, waiting } = circleOf(session.account);
    const [chat, addf] = [waiting.length, Object.values(ties).filter((status) => status === ASKING).length];
    if (chat || addf) session.send({ cmd: 'fnew', chat, addf });
  });

  return {
    gate: {
      ...about({
        findid: (_, other) => ({ friendinfo: circle.describe(other) }),
        finfo: (own, other) => ({
          friendinfo: { ...cardOf(other, clock.now()), isf: Number(tieOf(own, other) === FRIEND) },
        }),
        reqgamedata: (_, other) => ({ gamedata: gamesOf(other) }),
        addid: (own, other) => circle.ask(own, other),
        // Any opcode other than 1 is taken as a no.
        opreq: (own, other, { opcode }) => circle.answer(own, other, opcode === 1),
        delf: (own, other) => circle.remove(own, other),
        fchat: (own, other, { msg }) => (textOf(msg) ? circle.say(own, other, { msg: textOf(msg) }) : '消息不能为空'),
        fsound: (own, other, { url, time }) => circle.say(own, other, { url: textOf(url), time: wholeOf(time) }),
        // Any opcode other than 1 takes a point of charm away.
        goodbad(own, other, { opcode }) {
          if (own === other) return '不能评价自己';
          accounts.book(other, { charm: opcode === 1 ? 1 : -1 });
        },
      }),

      flist(_, session) {
        const all = known(session.account).map((other) => ({
          ...circle.describe(other),
          ftype: tieOf(session.account, other),
        }));
        // The test for 0 lets an empty list still send one message, so the client gets its answer.
        // With 45 friends the slices start at 0, 20 and 40 and hold 20, 20 and 5, each with all
        // set to 45.
        for (let from = 0; from === 0 || from < all.length; from += SLICE)
          session.send({ cmd: 'flist', rescode: 0, all: all.length, friendlist: all.slice(from, from + SLICE) });
      },
      fstat(_, session) {
        const friends = known(session.account).filter((other) => tieOf(session.account, other) === FRIEND);
        const slist = friends.map((friend) => ({ userid: friend.id, online: onlineValue(friend) }));
        // Offline friends have the value 0, which is falsy, so they are left out.
        session.send({ cmd: 'fstat', rescode: 0, slist: slist.filter(({ online }) => online) });
      },
      reqchat(_, session) {
        // The splice empties the waiting list in place and hands over what it held, so a message
        // is delivered once. The save must follow it to keep the emptied list.
        session.send({ cmd: 'reqchat', rescode: 0, chatlist: circleOf(session.account).waiting.splice(0) });
        accounts.save();
      },
      find4num({ num, action }, session) {
        // The code stays a text, so leading zeros count: 0042 is a valid code of four digits.
        if (action !== 1) circle.leave(session.account);
        else if (/^\d{4}$/.test(textOf(num))) circle.join(session.account, textOf(num));
        else session.send({ cmd: 'find4num', ...refused(1, '请输入4位数字') });
      },
      add4num: (_, { account }) => circle.befriendGroup(account),
      finvite({ userids, kindid, serverid, pwd }, { account }) {
        // Ids are made whole before the Set sees them, so a repeated guest gets one invitation. A
        // value that is no array gives no guests, and unknown ids are skipped.
        const guests = [...new Set(Array.isArray(userids) ? userids.map(wholeOf) : [])].flatMap(
          (id) => accounts.byId(id) ?? [],
        );
        for (const guest of guests) circle.invite(account, guest, wholeOf(kindid), wholeOf(serverid), textOf(pwd));
      },
    },
  };
};

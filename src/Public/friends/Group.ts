/** A face-to-face group: players who stand together type the same four digits, and become friends in one step. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { Heard, Listening } from '../../base/gate/commands.ts';
import type { struct_friend_info } from '../../base/model/users.ts';
import { rowsIn, wholeOf } from '../../base/text/json.ts';
import type { FriendCommands } from './FriendCommands.ts';
import * as Friends from './friendState.ts';
import { personFrom } from './records.ts';

export class Group {
  /** Its digits; empty outside one. */
  number = '';
  /** Its other members. */
  readonly m_MapSendUserInfo = new Map<number, struct_friend_info>();

  constructor(private readonly friends: FriendCommands) {}

  readonly heard = {
    // An emptied number drops the answers that arrive after leave or end. A refusal empties it
    // too, but the members stay in the map until the next join or end clears them.
    find4num: (message) => {
      if (!this.number) return;
      if (this.friends.isRefusal(message)) this.number = '';
      else this.takeMembers(message);
    },
    add4num: (message) => this.friends.isRefusal(message) || this.befriend(message),
  } satisfies Listening;

  /**
   * The number is set without waiting for the reply, because find4num ignores messages while it is
   * empty. The members of an earlier group go at the same time.
   */
  join(num: string) {
    g_the_web_socket.ask('find4num', { num, action: 1 });
    this.number = num;
    this.m_MapSendUserInfo.clear();
  }

  leave() {
    if (this.number) g_the_web_socket.ask('find4num', { num: this.number, action: 0 });
    this.number = '';
  }

  befriendAll() {
    g_the_web_socket.ask('add4num', { num: this.number });
  }

  /**
   * Unlike leave, this sends nothing to the service.
   */
  end() {
    this.number = '';
    this.m_MapSendUserInfo.clear();
    this.friends.view?.onGroup(false);
  }

  private takeMembers({ friendlist, del }: Heard<'find4num'>) {
    for (const member of rowsIn(friendlist).map(personFrom))
      if (member._int_numid !== Friends.ownId()) this.m_MapSendUserInfo.set(member._int_numid, member);
    // A message without a list takes out the one member named by del, and an id that is not in the
    // map changes nothing.
    if (!friendlist) this.m_MapSendUserInfo.delete(wholeOf(del));
    this.friends.view?.onGroup(true);
  }

  private befriend({ userids }: Heard<'add4num'>) {
    if (!Array.isArray(userids)) return;
    // A person already known is preferred to the group's own record, and an id found in neither
    // place is dropped. This has to run before end, which clears the map.
    const people = userids.map(wholeOf).flatMap((id) => Friends.personOf(id) ?? this.m_MapSendUserInfo.get(id) ?? []);
    if (!people.length) return this.friends.refused('还没有其他朋友加入，请稍候');
    for (const person of people) Friends.enter(person, Friends.FRIEND);
    this.end();
    this.friends.peopleChanged();
    this.friends.view?.toast('已互加好友');
  }
}

/** What the friend service's commands do to the friend state, also while no scene shows friends. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { Acquaintance, Heard, Line, Listening, Presence, Refusal, Words } from '../../base/gate/commands.ts';
import { ownWords } from '../../base/gate/questions.ts';
import { g_config } from '../../base/global/class_config.ts';
import { state } from '../../base/global/state.ts';
import type { struct_friend_info, struct_history_msg } from '../../base/model/users.ts';
import { asObject, asText, type JsonObject, rowsIn, type Suspect, textOf, wholeOf } from '../../base/text/json.ts';
import { FriendLine, refusalIn } from './FriendLine.ts';
import * as Friends from './friendState.ts';
import { type Card, cardFrom, personFrom, type struct_invite_info } from './records.ts';

const { FRIEND, ASKED, ASKING, NEW_REQUEST } = Friends;
/** Its table invites, although it has no friend rooms. */
const STARING = 107;

export interface FriendView {
  /** People, their states or their conversations have changed. */
  refresh(): void;
  tell(text: string): void;
  toast(text: string): void;
  onListFetched(): void;
  /** The members of the face-to-face group have changed, or it has ended. */
  onGroup(isOn: boolean): void;
  onLine(line: struct_history_msg, hasFailed?: boolean): void;
  /** Lines have come that stand before others. */
  onOlderLines(peer: number): void;
  isReading(peer: number): boolean;
  onInvitation(nickname: string, game: string, invitation: struct_invite_info): void;
}

function wordsIn({ msg, url, time }: Suspect<Words>): Words | undefined {
  const [text, address] = [asText(msg), asText(url)];
  if (text !== undefined) return { msg: text };
  return address === undefined ? undefined : { url: address, time: wholeOf(time) };
}

/** A friend's line, filed under the sender whom the server names. */
function lineIn(message: Suspect<Line & Refusal>) {
  const [peer, words] = [wholeOf(message.userid), wordsIn(message)];
  return peer && words && refusalIn(message) === undefined ? Friends.lineOf(peer, peer, words) : undefined;
}

export class FriendCommands extends FriendLine {
  /** The digits of the player's face-to-face group; empty outside one. */
  groupNumber = '';
  /** Its other members. */
  readonly m_MapSendUserInfo = new Map<number, struct_friend_info>();
  /** Who has come so far of the list that is asked for. */
  private readonly listed = new Set<number>();
  /** Who was known when it was asked for; nothing while it is not. */
  private doubted: struct_friend_info[] | undefined;
  /** Who is online, as last told. The list does not say it. */
  private states = new Map<number, number>();
  /** The log-on under which a line was heard or said. */
  private readonly logOnOf = new WeakMap<struct_history_msg, number>();
  private view: FriendView | undefined;

  /** From the log-on on, so that nothing is lost between the scenes with friends. */
  listen(view?: FriendView) {
    this.view = view;
    g_the_web_socket.SetWSFriendCallBack(this);
    // After a restart the store knows what is unread.
    Friends.reviewUnread();
  }

  /** The others would befriend one who has gone to a table. */
  leave(view: FriendView) {
    this.leaveGroup();
    if (this.view === view) this.view = undefined;
  }

  /** False for what comes unasked, and for a part. */
  OnWSMessage(cmd: string, message: JsonObject) {
    this.watchGate();
    return this.heard[cmd]?.(message);
  }

  readonly refused = (reason: string) => this.view?.tell(reason);

  /** Until it is complete, nobody's conversation is dropped. The states come with it, or all would be offline. */
  fetchList() {
    state.m_bIsFirstOpenFriendLayer = true;
    this.doubted ??= Friends.everybody();
    this.SendFriendWSMessage('flist', {});
    this.askStates();
  }

  askStates() {
    this.SendFriendWSMessage('fstat', {});
  }

  /** Accepts where the other has asked first. */
  befriend(person: struct_friend_info, onAsked: () => void) {
    const userid = person._int_numid;
    if (Friends.statusOf(userid) === ASKING) return this.answerRequest(userid, true);
    const isNew = !Friends.personOf(userid) && userid !== Friends.ownId();
    const entry = structuredClone(person);
    if (isNew) Friends.enter(entry, ASKED);
    const refused = (reason: string) => {
      if (Friends.personOf(userid) === entry && entry._int_status === ASKED) Friends.forget(userid);
      this.view?.refresh();
      this.disagree(reason);
    };
    this.view?.refresh();
    this.SendFriendWSMessage('addid', { userid }, { granted: onAsked, refused });
  }

  answerRequest(userid: number, accepts: boolean) {
    const granted = () => this.settle(userid, accepts);
    this.SendFriendWSMessage('opreq', { userid, opcode: +accepts }, { granted, refused: this.disagree });
  }

  remove(userid: number) {
    const granted = () => {
      Friends.DeleteHistoryConersation(userid);
      this.settle(userid, false);
    };
    this.SendFriendWSMessage('delf', { userid }, { granted, refused: this.disagree });
  }

  joinGroup(num: string) {
    this.SendFriendWSMessage('find4num', { num, action: 1 });
    this.groupNumber = num;
    this.m_MapSendUserInfo.clear();
  }

  leaveGroup() {
    if (this.groupNumber) this.SendFriendWSMessage('find4num', { num: this.groupNumber, action: 0 });
    this.groupNumber = '';
  }

  addGroup() {
    this.SendFriendWSMessage('add4num', { num: this.groupNumber });
  }

  /** The line is shown at once, and enters the history with the server's reply. */
  say(userid: number, words: Words) {
    const line = Friends.lineOf(userid, Friends.ownId(), words);
    const refused = (reason: string, code: number) => {
      this.view?.onLine(line, true);
      if (!ownWords(code)) this.disagree(reason);
      // For a line that did not get through its mark is enough, where the player sees it.
      else if (!this.view?.isReading(userid)) this.refused(reason);
    };
    const outcomes = { granted: () => this.keep(line), refused };
    this.view?.onLine(line);
    if ('msg' in words) this.SendFriendWSMessage('fchat', { userid, ...words }, outcomes);
    else this.SendFriendWSMessage('fsound', { userid, ...words }, outcomes);
  }

  /** Gives nothing for a refusal. The user's row takes the fresh values. */
  askCard(userid: number, take: (card: Card | undefined) => void) {
    const granted = ({ friendinfo }: Heard<'finfo'>) => {
      const wire = asObject(friendinfo);
      const [card, known] = [wire && cardFrom(wire), Friends.personOf(userid)];
      if (card && known)
        Object.assign(known, card.person, { _int_status: known._int_status, _int_online: known._int_online });
      this.view?.refresh();
      take(card);
    };
    const refused = (reason: string) => {
      take(undefined);
      this.refused(reason);
    };
    this.SendFriendWSMessage('finfo', { userid }, { granted, refused }, this.view);
  }

  /** The server takes a lost connection out of its group, and what it pushes meanwhile nobody hears. */
  protected override onLogOnLost() {
    state.m_bIsFirstOpenFriendLayer = true;
    this.listed.clear();
    if (this.groupNumber) this.endGroup();
  }

  /** After a refusal the client and the server may see a friendship differently. */
  private readonly disagree = (reason: string) => {
    this.refused(reason);
    this.fetchList();
  };

  private readonly heard: Partial<Record<string, (message: JsonObject) => unknown>> = {
    flist: (message) => this.takeSlice(message),
    fstat: (message) => this.isRefusal(message) || this.takeStates(message),
    find4num: (message) => {
      if (!this.groupNumber) return;
      if (this.isRefusal(message)) this.groupNumber = '';
      else this.takeMembers(message);
    },
    add4num: (message) => this.isRefusal(message) || this.takeGroup(message),
    addreq: (message) => this.takeRequest(message),
    opreq: ({ userid, opcode }) => {
      if (userid === undefined || opcode === undefined) return;
      this.settle(wholeOf(userid), wholeOf(opcode) === 1);
      return false;
    },
    fchat: (message) => this.hear(message),
    fsound: (message) => this.hear(message),
    reqchat: ({ chatlist }) => this.takeWaiting(rowsIn(chatlist).flatMap((entry) => lineIn(entry) ?? [])),
    fnew: ({ chat, addf }) => this.takeNews(wholeOf(chat), wholeOf(addf)),
    finvite: (message) => this.takeInvitation(message),
  } satisfies Listening;

  private isRefusal(message: Suspect<Refusal>) {
    const refusal = refusalIn(message);
    if (refusal !== undefined) this.refused(refusal);
    return refusal !== undefined;
  }

  /** What has waited is asked for at once, so that it is older than all that is heard from now on. */
  private takeNews(lines: number, requests: number) {
    if (requests > 0) Friends.setNews(NEW_REQUEST, true);
    if (lines > 0) this.SendFriendWSMessage('reqchat', {});
    if (Friends.isFetched() && requests > Friends.withStatus(ASKING).length) this.fetchList();
  }

  private takeSlice({ all, friendlist }: Heard<'flist'>) {
    for (const wire of rowsIn<Acquaintance>(friendlist)) {
      const person = personFrom(wire);
      person._int_online = this.states.get(person._int_numid) ?? 0;
      Friends.enter(person, wholeOf(wire.ftype));
      this.listed.add(person._int_numid);
    }
    if (all === undefined || this.listed.size < wholeOf(all)) return false;
    // Whoever has been entered anew meanwhile is another record.
    for (const person of this.doubted ?? []) {
      const id = person._int_numid;
      if (!this.listed.has(id) && Friends.personOf(id) === person) Friends.forget(id);
    }
    this.doubted = undefined;
    this.listed.clear();
    state.m_bIsFirstOpenFriendLayer = false;
    this.view?.onListFetched();
    this.peopleChanged();
    return true;
  }

  private takeStates({ slist }: Heard<'fstat'>) {
    if (!Array.isArray(slist)) return;
    this.states = new Map(rowsIn<Presence>(slist).map(({ userid, online }) => [wholeOf(userid), wholeOf(online)]));
    for (const person of Friends.everybody()) person._int_online = this.states.get(person._int_numid) ?? 0;
    this.view?.refresh();
  }

  private takeMembers({ friendlist, del }: Heard<'find4num'>) {
    for (const member of rowsIn(friendlist).map(personFrom))
      if (member._int_numid !== Friends.ownId()) this.m_MapSendUserInfo.set(member._int_numid, member);
    if (!friendlist) this.m_MapSendUserInfo.delete(wholeOf(del));
    this.view?.onGroup(true);
  }

  private takeGroup({ userids }: Heard<'add4num'>) {
    if (!Array.isArray(userids)) return;
    const people = userids.map(wholeOf).flatMap((id) => Friends.personOf(id) ?? this.m_MapSendUserInfo.get(id) ?? []);
    if (!people.length) return this.refused('还没有其他朋友加入，请稍候');
    for (const person of people) Friends.enter(person, FRIEND);
    this.endGroup();
    this.peopleChanged();
    this.view?.toast('已互加好友');
  }

  private endGroup() {
    this.groupNumber = '';
    this.m_MapSendUserInfo.clear();
    this.view?.onGroup(false);
  }

  private takeRequest({ friendinfo }: Heard<'addreq'>) {
    const wire = asObject(friendinfo);
    if (!wire) return;
    Friends.enter(personFrom(wire), ASKING, state.m_MapNoticeAddFriend);
    this.peopleChanged();
  }

  private settle(userid: number, isFriend: boolean) {
    const person = Friends.personOf(userid);
    if (person && isFriend) Friends.enter(person, FRIEND);
    else Friends.forget(userid);
    this.peopleChanged();
  }

  private peopleChanged() {
    Friends.reviewRequests();
    this.view?.refresh();
  }

  private hear(message: Heard<'fchat' | 'fsound'>) {
    const line = lineIn(message);
    if (!line) return;
    this.notice(line._int_numid);
    this.keep(line);
    return false;
  }

  private takeWaiting(lines: struct_history_msg[]) {
    const isHeardSince = (line: struct_history_msg) => this.logOnOf.get(line) === g_the_web_socket.logOns;
    for (const peer of new Set(lines.map(({ _int_numid }) => _int_numid))) {
      this.notice(peer);
      Friends.keepLines(
        lines.filter(({ _int_numid }) => _int_numid === peer),
        isHeardSince,
      );
      this.view?.onOlderLines(peer);
    }
    Friends.reviewUnread();
    this.view?.refresh();
  }

  /** A line from a stranger proves the list stale: nobody has heard them accept. */
  private notice(author: number) {
    if (!this.view?.isReading(author)) Friends.markUnread(author);
    if (Friends.isFetched() && Friends.statusOf(author) !== FRIEND) this.fetchList();
  }

  private keep(line: struct_history_msg) {
    this.logOnOf.set(line, g_the_web_socket.logOns);
    Friends.keepLines([line]);
    this.view?.onLine(line);
    this.view?.refresh();
  }

  private takeInvitation({ userid, nick, kindid, serverid, pwd }: Heard<'finvite'>) {
    const m_iKindID = wholeOf(kindid);
    const game = (m_iKindID === STARING ? g_config.m_MapProfile : g_config.m_MapSelectGame).find(m_iKindID);
    const invitation = { m_iNumID: wholeOf(userid), m_iKindID, m_iServerID: wholeOf(serverid), m_strPwd: textOf(pwd) };
    if (game) this.view?.onInvitation(textOf(nick), game, invitation);
  }
}

export const friendCommands = new FriendCommands();

/** What the friend service's commands do to the friend state, also while no scene shows friends. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { addObservers } from '../../base/events/observers.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { Acquaintance, Heard, Listening, Presence, Refusal } from '../../base/gate/commands.ts';
import { g_config } from '../../base/global/class_config.ts';
import { state } from '../../base/global/state.ts';
import type { struct_friend_info, struct_history_msg } from '../../base/model/users.ts';
import { asObject, type JsonObject, rowsIn, type Suspect, textOf, wholeOf } from '../../base/text/json.ts';
import { MSG_SHOW_TIP_MESSAGE, SCENE_GAME } from '../../base/vocabulary/index.ts';
import { NO_CONNECTION } from '../../base/wire/listeners.ts';
import * as Friends from './friendState.ts';
import { Group } from './Group.ts';
import { type Card, cardFrom, personFrom, type struct_invite_info } from './records.ts';
import { refusalIn, SendFriendWSMessage } from './requests.ts';
import { Talk } from './Talk.ts';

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

const NONE = -1;

const currentLogOn = () => (g_the_web_socket.m_bIsAuthSuccess ? g_the_web_socket.logOns : NONE);

export class FriendCommands {
  readonly talk = new Talk(this);
  readonly group = new Group(this);
  /** That of the current scene, if it shows friends. */
  view: FriendView | undefined;
  private logOn = NONE;
  /** Whose records have come so far of the list that is asked for. Who asks and is asked may have two. */
  private readonly listed: number[] = [];
  /** Who was known when it was asked for; nothing while it is not. */
  private doubted: struct_friend_info[] | undefined;
  /** Who is online, as last told. The list does not say it. */
  private states = new Map<number, number>();

  /** From the log-on on, so that nothing is lost between the scenes with friends. */
  listen(view?: FriendView) {
    this.view = view;
    g_the_web_socket.SetWSFriendCallBack(this);
    // The log-on asks for it, and no scene takes it along when it goes.
    if (!view) addObservers(this.talk, this.talk.voices);
    // After a restart the store knows what is unread.
    Friends.reviewUnread();
  }

  /** The others would befriend one who has gone to a table. */
  leave(view: FriendView) {
    this.group.leave();
    if (this.view === view) this.view = undefined;
  }

  /**
   * Call it every frame. In the background a log-on can be lost and made anew between two frames. The server takes a
   * lost connection out of its group, and what it pushes meanwhile nobody hears.
   */
  watchGate() {
    const before = this.logOn;
    this.logOn = currentLogOn();
    if (before === this.logOn || before === NONE) return;
    state.m_bIsFirstOpenFriendLayer = true;
    this.listed.length = 0;
    if (!this.group.number) return;
    this.group.end();
    // Who has logged on elsewhere is asked about that.
    if (!g_the_web_socket.isElsewhere) this.view?.toast(NO_CONNECTION);
  }

  /** False for what comes unasked, and for a part. */
  OnWSMessage(cmd: string, message: JsonObject) {
    this.watchGate();
    return this.heard[cmd]?.(message);
  }

  /** Until it is complete, nobody's conversation is dropped. The states come with it, or all would be offline. */
  fetchList() {
    state.m_bIsFirstOpenFriendLayer = true;
    this.doubted ??= Friends.everybody();
    g_the_web_socket.ask('flist', {});
    this.askStates();
  }

  askStates() {
    g_the_web_socket.ask('fstat', {});
  }

  /** Accepts where the other has asked first. */
  befriend(person: struct_friend_info, onAsked: () => void) {
    const userid = person._int_numid;
    if (Friends.statusOf(userid) === ASKING) return this.answerRequest(userid, true);
    const isNew = !Friends.personOf(userid) && userid !== Friends.ownId();
    const entry = { ...person };
    if (isNew) Friends.enter(entry, ASKED);
    const refused = (reason: string) => {
      if (Friends.personOf(userid) === entry && entry._int_status === ASKED) Friends.forget(userid);
      this.view?.refresh();
      this.disagree(reason);
    };
    this.view?.refresh();
    SendFriendWSMessage('addid', { userid }, { granted: onAsked, refused });
  }

  answerRequest(userid: number, accepts: boolean) {
    const granted = () => this.settle(userid, accepts);
    SendFriendWSMessage('opreq', { userid, opcode: +accepts }, { granted, refused: this.disagree });
  }

  remove(userid: number) {
    const granted = () => {
      Friends.DeleteHistoryConersation(userid);
      this.settle(userid, false);
    };
    SendFriendWSMessage('delf', { userid }, { granted, refused: this.disagree });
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
    SendFriendWSMessage('finfo', { userid }, { granted, refused }, this.view);
  }

  // Also for the talk and the group

  /** A table tells it itself: it may show no friends, and once it is closed its box is the way out. */
  readonly refused = (reason: string) => {
    if (state._int_curr_scene === SCENE_GAME) NotificationCenter.postNotification(MSG_SHOW_TIP_MESSAGE, reason);
    else this.view?.tell(reason);
  };

  /** After a refusal the client and the server may see a friendship differently. */
  readonly disagree = (reason: string) => {
    this.refused(reason);
    this.fetchList();
  };

  isRefusal(message: Suspect<Refusal>) {
    const refusal = refusalIn(message);
    if (refusal !== undefined) this.refused(refusal);
    return refusal !== undefined;
  }

  peopleChanged() {
    Friends.reviewRequests();
    this.view?.refresh();
  }

  private readonly heard: Partial<Record<string, (message: JsonObject) => unknown>> = {
    ...this.talk.heard,
    ...this.group.heard,
    flist: (message) => this.takeSlice(message),
    fstat: (message) => this.isRefusal(message) || this.takeStates(message),
    addreq: (message) => this.takeRequest(message),
    opreq: ({ userid, opcode }) => {
      if (userid === undefined || opcode === undefined) return;
      this.settle(wholeOf(userid), wholeOf(opcode) === 1);
      return false;
    },
    fnew: ({ chat, addf }) => this.takeNews(wholeOf(chat), wholeOf(addf)),
    finvite: (message) => this.takeInvitation(message),
  } satisfies Listening;

  /** What has waited is asked for at once, so that it is older than all that is heard from now on. */
  private takeNews(lines: number, requests: number) {
    if (requests > 0) Friends.setNews(NEW_REQUEST, true);
    if (lines > 0) g_the_web_socket.ask('reqchat', {});
    if (Friends.isFetched() && requests > Friends.withStatus(ASKING).length) this.fetchList();
  }

  private takeSlice({ all, friendlist }: Heard<'flist'>) {
    for (const wire of rowsIn<Acquaintance>(friendlist)) {
      const [person, status] = [personFrom(wire), wholeOf(wire.ftype)];
      const id = person._int_numid;
      person._int_online = this.states.get(id) ?? 0;
      // The request that the player can answer is the one to show.
      if (status !== ASKED || !this.listed.includes(id)) Friends.enter(person, status);
      this.listed.push(id);
    }
    if (all === undefined || this.listed.length < wholeOf(all)) return false;
    // Whoever has been entered anew meanwhile is another record.
    for (const person of this.doubted ?? []) {
      const id = person._int_numid;
      if (!this.listed.includes(id) && Friends.personOf(id) === person) Friends.forget(id);
    }
    this.doubted = undefined;
    this.listed.length = 0;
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

  private takeInvitation({ userid, nick, kindid, serverid, pwd }: Heard<'finvite'>) {
    const m_iKindID = wholeOf(kindid);
    const game = (m_iKindID === STARING ? g_config.m_MapProfile : g_config.m_MapSelectGame).find(m_iKindID);
    const invitation = { m_iNumID: wholeOf(userid), m_iKindID, m_iServerID: wholeOf(serverid), m_strPwd: textOf(pwd) };
    if (game) this.view?.onInvitation(textOf(nick), game, invitation);
  }
}

export const friendCommands = new FriendCommands();

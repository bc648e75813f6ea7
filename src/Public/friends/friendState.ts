/** Who is a friend, what was said and what is new. It lives in the global data, and so outlasts the scenes. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import type { Words } from '../../base/gate/commands.ts';
import { state } from '../../base/global/state.ts';
import { add_history_msg, delete_history_msg, set_history_msg, set_unread_peers } from '../../base/global/store.ts';
import { type struct_friend_info, struct_history_msg } from '../../base/model/users.ts';
import { gettimestamp } from '../../base/util/time.ts';
import { MSG_UPDATE_FRIEND_RED_FLAG } from '../../base/vocabulary/index.ts';

/** `_int_status`: the player has asked (`ASKED`), or the other one has (`ASKING`). */
export const [FRIEND, ASKED, ASKING] = [0, 1, 2];
const [USER_STATUS_OFFLINE, USER_STATUS_ONLINE, USER_STATUS_ONGAME] = [0, 1, 2];
/** The bits of `m_iNewMessageType`. */
export const [NEW_CHAT, NEW_REQUEST] = [1, 2];
export const [TEXT, VOICE] = [1, 2];
export const VOICE_TEXT = '[语音]';

export const ownId = () => state._the_user_data._int_user_id;
export const isFetched = () => !state.m_bIsFirstOpenFriendLayer;

// People

/** A pushed request stands in `m_MapNoticeAddFriend`, everybody else in the friend map; nobody is in both. */
export const everybody = () => [...state.m_MapNoticeAddFriend.values(), ...state.m_MapFriendInfo.values()];
export const personOf = (id: number) => state.m_MapNoticeAddFriend.find(id) ?? state.m_MapFriendInfo.find(id);
export const statusOf = (id: number) => personOf(id)?._int_status;
export const withStatus = (status: number) => everybody().filter(({ _int_status }) => _int_status === status);
export const friends = () => withStatus(FRIEND);

export function forget(id: number) {
  state.m_MapFriendInfo.remove(id);
  state.m_MapNoticeAddFriend.remove(id);
}

export function enter(person: struct_friend_info, status: number, map = state.m_MapFriendInfo) {
  forget(person._int_numid);
  person._int_status = status;
  map.add(person._int_numid, person);
}

/** The room of one who sits at a table; zeros where it is not known. */
export function positionOf({ _int_online: online }: struct_friend_info) {
  const kind = Math.floor(online / 1000);
  return kind > 100 ? { m_iKindID: kind, m_iServerID: online % 1000 } : { m_iKindID: 0, m_iServerID: 0 };
}

export const presenceOf = ({ _int_online }: struct_friend_info) =>
  _int_online > USER_STATUS_ONLINE ? USER_STATUS_ONGAME : Math.max(_int_online, USER_STATUS_OFFLINE);

/** Requests, then those who play, those who are online and the rest. */
export function byStatus(people: struct_friend_info[]) {
  const rank = (person: struct_friend_info) => (person._int_status === ASKING ? 3 : presenceOf(person));
  return people.toSorted((a, b) => rank(b) - rank(a));
}

// News

export const hasNews = (bit: number) => (state.m_iNewMessageType & bit) !== 0;

export function setNews(bit: number, isNew: boolean) {
  state.m_iNewMessageType = isNew ? state.m_iNewMessageType | bit : state.m_iNewMessageType & ~bit;
  NotificationCenter.postNotification(MSG_UPDATE_FRIEND_RED_FLAG, 0);
}

/** Only the whole list tells that no request is left. */
export function reviewRequests() {
  const isAsked = withStatus(ASKING).length > 0;
  if (isAsked || isFetched()) setNews(NEW_REQUEST, isAsked);
}

export const reviewUnread = () => setNews(NEW_CHAT, state.m_sNoticeConv.size() > 0);

export function markUnread(peers: readonly number[], isUnread = true) {
  const { m_sNoticeConv: unread } = state;
  const changed = peers.filter((peer) => unread.has(peer) !== isUnread);
  for (const peer of changed) {
    if (isUnread) unread.add(peer);
    else unread.remove(peer);
  }
  if (changed.length) set_unread_peers(unread.values());
  reviewUnread();
}

// Conversations

export function lineOf(peer: number, author: number, words: Words): struct_history_msg {
  const said =
    'msg' in words
      ? { _int_chattype: TEXT, _str_msg: words.msg }
      : { _int_chattype: VOICE, _str_msg: VOICE_TEXT, _str_path: words.url, _int_voicetime: words.time };
  return Object.assign(new struct_history_msg(), said, {
    _int_numid: peer,
    _int_fromnumid: author,
    _int_chattime: gettimestamp(),
  });
}

/** So many lines of a conversation are shown. */
export const SHOWN_LINES = 30;

/** The oldest first. */
export const linesWith = (peer: number) => state.m_MapHistoryMsg.find(peer) ?? [];

/**
 * Files lines, in each conversation before those that are `newer`. What is unread is stored whole, for it may have come
 * to a page that nobody looks at; of what is read the latest line is enough.
 */
export function keepLines(fresh: struct_history_msg[], newer: (line: struct_history_msg) => boolean = () => false) {
  const added: struct_history_msg[] = [];
  for (const peer of new Set(fresh.map(({ _int_numid }) => _int_numid))) {
    const own = fresh.filter(({ _int_numid }) => _int_numid === peer);
    const lines = [...linesWith(peer)];
    const place = lines.findIndex(newer);
    lines.splice(place < 0 ? lines.length : place, 0, ...own);
    // Not at each line, for then the whole conversation is stored anew.
    const isLong = lines.length >= 2 * SHOWN_LINES;
    if (isLong) lines.splice(0, lines.length - SHOWN_LINES);
    state.m_MapHistoryMsg.add(peer, lines);
    if (!state.m_sNoticeConv.has(peer)) set_history_msg(...lines.slice(-1));
    else if (isLong || place >= 0) set_history_msg(...lines);
    else added.push(...own);
  }
  // All at once, for most stores write the whole table each time.
  if (added.length) add_history_msg(...added);
}

export function DeleteHistoryConersation(peer: number) {
  if (state.m_MapHistoryMsg.has(peer)) delete_history_msg(peer);
  state.m_MapHistoryMsg.remove(peer);
  markUnread([peer], false);
}

/** Half a list would take the conversations of the other half. */
export function dropStrangersConversations() {
  if (!isFetched()) return;
  for (const peer of state.m_MapHistoryMsg.keys().map(Number))
    if (statusOf(peer) !== FRIEND) DeleteHistoryConersation(peer);
}

/** The friends who have a conversation, the newest first. */
export function conversations() {
  const timeOf = ({ _int_numid }: struct_friend_info) => linesWith(_int_numid).at(-1)?._int_chattime ?? 0;
  return friends()
    .filter(({ _int_numid }) => linesWith(_int_numid).length)
    .sort((a, b) => timeOf(b) - timeOf(a));
}

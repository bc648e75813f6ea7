// What the room server's messages about users do to the room, and what the table's frame hears of them.

import { type MessageTable, on, onWhole } from '../codec/dispatch.ts';
import { HEAD_SIZE, record, sizeof, text } from '../codec/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import {
  INVALID_CHAIR,
  INVALID_TABLE,
  NAME_LEN,
  tagUserInfoHead,
  US_FREE,
  US_LOOKON,
  US_NULL,
} from '../messages/def/GlobalDef.ts';
import { IPC_SUB_CLOSE_FRAME, IPC_SUB_SEAT_REFUSED } from '../messages/frame/GlobalFrame.ts';
import * as Tail from '../messages/GlobalField.ts';
import * as Game from '../messages/game/CMD_Game.ts';
import { base64_decode, gbkText } from '../text/textCodings.ts';
import { gameUserBlessMemberOrder, MSG_UPDATE_SELF_MEMBER_INFO } from '../vocabulary/index.ts';
import { CODE_LOGON_ERROR, ERROR_SEAT_REFUSED } from '../wire/listeners.ts';
import type { LiveRoom } from './liveRoom.ts';
import { isAtTable, isWatching, scoreOf, tagUserDataEx } from './users.ts';

/**
 * Keeps the room's user records and seats in step with the server, and passes on to the channel
 * what concerns the player's own table. An arrival fills a blank record and seats it, a status
 * moves or deletes it, and a score overwrites its figures. Handlers look users up by id and
 * compare them with room.own to decide what goes out. A record holds the old place until it is
 * overwritten, so whatever depends on that place is worked out first.
 */
const STATUS_BITS = 0x0f;

const NOWHERE = { wTableID: INVALID_TABLE, wChairID: INVALID_CHAIR, cbUserStatus: US_FREE };

/** The front of `CMD_GR_SitFailed`: its body may end with the text, before the numbers that follow it. */
class SitFailedText extends record(256, { szFailedDescribe: text(0, 256) }) {}

export function userMessages(room: LiveRoom): MessageTable {
  return {
    [Game.SUB_GR_USER_COME]: onWhole(tagUserInfoHead, (head, size, data) => arrive(room, head, data, size)),
    [Game.SUB_GR_USER_STATUS]: onWhole(Game.CMD_GR_UserStatus, (status) => {
      // A player at table 3 who is reported at table 5 is handled twice: the first call takes them
      // off table 3 with an invalid table and chair, the second seats them at table 5 as if newly
      // come.
      if (isChangeOfPlace(room, status)) changeStatus(room, new Game.CMD_GR_UserStatus({ ...status, ...NOWHERE }));
      changeStatus(room, status);
    }),
    [Game.SUB_GR_USER_SCORE]: onWhole(Game.CMD_GR_UserScore, (score) => changeScore(room, score)),
    [Game.SUB_GR_SIT_FAILED]: on(SitFailedText, ({ szFailedDescribe }) => refuseSeat(room, gbkText(szFailedDescribe))),
    [Game.SUB_GR_USER_ITEM]: on(Game.CMD_GR_UserItem, ({ result, index, items, size }) => {
      if (result === 0 && !room._bool_start_play_record_tag) g_the_global_data.setSelfProps(index, items, size);
    }),
    [Game.SUB_GR_USER_DATA]: onWhole(Game.CMD_GR_UserInfo, ({ userId, diamond, charm, gold }) => {
      // The global data describes the player alone, so other users' figures are dropped, and so
      // are all figures while the play-record tag is set.
      if (room.own?.dwUserID !== userId || room._bool_start_play_record_tag) return;
      g_the_global_data.set_self_diamond(diamond);
      g_the_global_data.set_self_charm(charm);
      g_the_global_data.set_self_gold(gold);
    }),
  };
}

function arrive(room: LiveRoom, head: tagUserInfoHead, data: DataView, size: number) {
  const { dwUserID, wTableID, wChairID, dwUserRight, dwMasterRight, wFaceID, cbGender, cbMember, dwGroupID } = head;
  room._temp_come_user_id = dwUserID;
  // blank may hand out a reused record with its fields reset, so whatever is not set here or by
  // the tail keeps its blank value. Only the low four bits of the status survive: 0x12 becomes 2.
  const user = Object.assign(
    room.users.blank(),
    { dwUserID, wTableID, wChairID, dwUserRight, dwMasterRight, wFaceID, cbGender, cbMember, dwGroupID },
    { cbUserStatus: head.cbUserStatus & STATUS_BITS },
    scoreOf(head.UserScoreInfo),
  );
  const name = new tagUserDataEx();
  const dress = new gameUserBlessMemberOrder();
  // The view begins with the packet head while size counts the body alone, hence HEAD_SIZE in both
  // bounds. The tail fills the space between the fixed record and the end of the body.
  Tail.readTail(data, HEAD_SIZE + sizeof(head), HEAD_SIZE + size, {
    [Tail.DTP_USER_GROUP_NAME]: Tail.textItem(NAME_LEN, (text) => (user.szGroupName = text)),
    [Tail.DTP_USER_NICKNAME]: Tail.textItem(NAME_LEN, (text) => (user.szName = text)),
    [Tail.DTP_USER_UTF8NICKNAME]: Tail.textItem(
      Tail.UTF8_NICKNAME_LEN,
      (text) => (name.utf8nick = base64_decode(text)),
    ),
    [Tail.DTP_USER_USE_ITEMS]: Tail.textItem(Infinity, (text) => (dress.game_str_now_useing_dress = text)),
    [Tail.DTP_USER_MEMBER_ORDER]: Tail.numberItem('int', Infinity, (order) => {
      dress.game_member_order = order;
      if (!room._bool_start_play_record_tag) takeOwnMembership(dwUserID, order);
    }),
  });
  // Has to follow readTail, which sets both names. The GBK name steps in when the UTF-8 one is
  // absent or decodes to an empty text.
  name.utf8nick ||= gbkText(user.szName);
  // insert comes before seat because it unseats a former record with the same id. In the other
  // order, a user announced again for the same chair would be removed from it.
  room.users.insert(user, name, dress);
  room.users.seat(user);

  const viewer = room.viewpointUser();
  // isAtTable keeps two users who are both at no table from counting as neighbours.
  if (viewer !== user && isAtTable(viewer) && viewer.wTableID === wTableID)
    room.channel.send_table_user_to_client(user);
}

function takeOwnMembership(userId: number, order: number) {
  const own = g_the_global_data._the_user_data;
  if (userId !== own._int_user_id) return;
  own._int_member_over_time = order === 0 ? 0 : g_the_global_data.m_nSelfOverTime;
  if (order !== 0) NotificationCenter.postNotification(MSG_UPDATE_SELF_MEMBER_INFO, userId);
}

/**
 * The room need not say "free" in between, but to a table it is a leaving and a coming. Who only begins or ends to watch
 * there has stayed.
 */
function isChangeOfPlace(room: LiveRoom, { dwUserID, wTableID, wChairID, cbUserStatus }: Game.CMD_GR_UserStatus) {
  const user = room.select_user_data(dwUserID);
  if (!user || !isAtTable(user) || wTableID === INVALID_TABLE || cbUserStatus === US_NULL) return false;
  // True if the user watches both before and after, or neither time. A seated player going from
  // chair 2 to chair 4 thus changes place, but one who leaves chair 2 to watch from chair 4 of the
  // same table does not.
  const watchesAsBefore = isWatching(user) === (cbUserStatus === US_LOOKON);
  return wTableID !== user.wTableID || (wChairID !== user.wChairID && watchesAsBefore);
}

function changeStatus(room: LiveRoom, change: Game.CMD_GR_UserStatus) {
  const { users, channel, own } = room;
  const { wTableID, wChairID, wNetDelay, cbUserStatus } = change;
  const user = room.select_user_data(change.dwUserID);
  if (!user) return;
  if (!own) throw new Error('a status came before the player');

  const oldTable = user.wTableID;
  // Must be read before the record is overwritten: user may be own itself, whose table number
  // would then already be the new one.
  const leavesOwnTable = isAtTable(own) && own.wTableID === oldTable;
  if (cbUserStatus === US_NULL) {
    if (leavesOwnTable) channel.sendStatus({ ...change, wNetDelay: user.wNetDelay });
    // The frame may have closed the room meanwhile, and with it freed the record.
    if (room.select_user_data(change.dwUserID) === user) users.delete(user);
    return;
  }

  const moves = wTableID !== oldTable || wChairID !== user.wChairID;
  const watches = cbUserStatus === US_LOOKON;
  const changesPlace = moves || watches !== isWatching(user);
  // unseat finds the seat through the record's table and chair, so it must run before
  // Object.assign replaces them.
  if (changesPlace) users.unseat(user);
  Object.assign(user, { wTableID, wChairID, wNetDelay, cbUserStatus });
  // A watcher whose table number is out of range is recorded but not seated, since seat would
  // throw. For a player it does throw, unless the number is INVALID_TABLE.
  if (changesPlace && (!watches || wTableID < users.tables.length)) users.seat(user);

  const isOwn = user === own;
  if (isOwn && changesPlace) room.placeAsked = undefined;
  const atOwnTable = isAtTable(own) && own.wTableID === wTableID;
  // When the player comes to a table, everyone there is sent; when another user joins it, just
  // that one. A new chair at the same table sends no user again.
  if (atOwnTable && wTableID !== oldTable) {
    if (isOwn) {
      room.tablesJoined += 1;
      channel.send_table_users_to_client();
    } else channel.send_table_user_to_client(user);
  }
  const takesOwnSeat = isOwn && atOwnTable && moves;
  if (takesOwnSeat) channel.sendStartFinish();
  // leavesOwnTable covers a user who has just left the player's table and so no longer passes
  // atOwnTable.
  if (isOwn || atOwnTable || leavesOwnTable) channel.sendStatus(change);
  // Comes last, after the users, the start-finish notice and the status have gone to the channel.
  if (takesOwnSeat) room.start_game_client();
}

function changeScore(room: LiveRoom, { dwUserID, UserScore }: Game.CMD_GR_UserScore) {
  const { own } = room;
  const user = room.select_user_data(dwUserID);
  if (!user) return;
  Object.assign(user, scoreOf(UserScore));
  if (own && isAtTable(own) && own.wTableID === user.wTableID) room.channel.sendScore(dwUserID, UserScore);
}

/** Who has a place keeps it: a request for another may have crossed the news of a hand, or of the seat itself. */
function refuseSeat(room: LiveRoom, text: string) {
  const { own } = room;
  const hasPlace = own && isAtTable(own);
  room._the_game_socket.socket_close();
  // With a callback set, the refusal goes there alone and the channel hears nothing.
  if (room.callback) room.callback.on_enter_room_finish(CODE_LOGON_ERROR, text, ERROR_SEAT_REFUSED);
  else room.channel.sendEnd(hasPlace ? IPC_SUB_SEAT_REFUSED : IPC_SUB_CLOSE_FRAME, text);
}

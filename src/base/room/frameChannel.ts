// The in-process messages by which the room tells the table's frame what happens at its table.

import { sizeof } from '../codec/index.ts';
import { NAME_LEN, type tagUserData, tagUserInfoHead, type tagUserScore } from '../messages/def/GlobalDef.ts';
import * as Frame from '../messages/frame/GlobalFrame.ts';
import {
  DTP_USER_COMPANION,
  DTP_USER_GROUP_NAME,
  DTP_USER_NICKNAME,
  type TailItem,
  withTail,
} from '../messages/GlobalField.ts';
import type { LiveRoom } from './liveRoom.ts';
import { scoreOf } from './users.ts';

export class FrameChannel {
  /** One wrapper serves all packets: the frame has read it by the time the next one comes. */
  private readonly wrapper = new Frame.IPC_SocketPackage();

  constructor(private readonly room: LiveRoom) {}

  /** Passes a packet of the table on, uncopied. Whatever becomes of it is no fault of the connection. */
  relay(main: number, sub: number, packet: DataView, size: number) {
    const { wrapper } = this;
    wrapper.Command.wMainCmdID = main;
    wrapper.Command.wSubCmdID = sub;
    wrapper.dataview = size > 0 ? packet : undefined;
    this.room.send_data_to_client2(Frame.IPC_MAIN_SOCKET, Frame.IPC_SUB_SOCKET_RECV, wrapper, sizeof(wrapper) + size);
    return true;
  }

  send_game_info_to_client() {
    const { own, _the_room_data_ext, _the_room_data, _the_game_data } = this.room;
    if (!own) return false;
    const { wKindID, wGameGenre, wChairCount } = _the_room_data_ext;
    const info = new Frame.IPC_GF_ServerInfo({
      dwUserID: own.dwUserID,
      wTableID: own.wTableID,
      wChairID: own.wChairID,
      wKindID,
      wGameGenre,
      wChairCount,
      wServerID: _the_room_data._int_room_id,
      szKindName: _the_game_data._str_name,
      szServerName: _the_room_data._str_name,
    });
    return this.room.send_data_to_client2(Frame.IPC_MAIN_CONFIG, Frame.IPC_SUB_SERVER_INFO, info, sizeof(info));
  }

  send_table_users_to_client() {
    const { own, users } = this.room;
    const table = own && users.tables[own.wTableID];
    for (const user of table?.everybody() ?? []) this.send_table_user_to_client(user);
    return Boolean(table);
  }

  /** As bytes, so that the frame makes a record of its own and never shares the room's. */
  send_table_user_to_client(user: tagUserData) {
    const items: TailItem[] = [[DTP_USER_COMPANION, user.cbCompanion, 1]];
    if (user.szName) items.unshift([DTP_USER_NICKNAME, user.szName, NAME_LEN]);
    if (user.szGroupName) items.push([DTP_USER_GROUP_NAME, user.szGroupName, NAME_LEN]);
    const bytes = withTail(new tagUserInfoHead({ ...user, UserScoreInfo: scoreOf(user) }), items);
    return this.room.send_data_to_client2(Frame.IPC_MAIN_USER, Frame.IPC_SUB_USER_COME, bytes, bytes.length);
  }

  sendStatus({ dwUserID, wChairID, wNetDelay, cbUserStatus }: Pick<tagUserData, StatusField>) {
    const status = new Frame.IPC_UserStatus({ dwUserID, wChairID, wNetDelay, cbUserStatus });
    this.room.send_data_to_client2(Frame.IPC_MAIN_USER, Frame.IPC_SUB_USER_STATUS, status, sizeof(status));
  }

  sendScore(dwUserID: number, UserScore: tagUserScore) {
    const score = new Frame.IPC_UserScore({ dwUserID, UserScore });
    this.room.send_data_to_client2(Frame.IPC_MAIN_USER, Frame.IPC_SUB_USER_SCORE, score, sizeof(score));
  }

  sendPlaying(playing: boolean) {
    this.room.send_data_to_client(Frame.IPC_MAIN_USER, playing ? Frame.IPC_SUB_GAME_START : Frame.IPC_SUB_GAME_FINISH);
  }

  /** The frame answers this by asking the server for the table's state. */
  sendStartFinish() {
    this.room.send_data_to_client(Frame.IPC_MAIN_CONCTROL, Frame.IPC_SUB_START_FINISH);
  }

  /** One of the three ends of a visit, with its text. False when no frame took it. */
  sendEnd(sub: number, text: string) {
    return this.room.send_data_to_client2(Frame.IPC_MAIN_CONCTROL, sub, text, text.length);
  }
}

type StatusField = 'dwUserID' | 'wChairID' | 'wNetDelay' | 'cbUserStatus';

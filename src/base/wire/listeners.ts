// The chain of listeners that the record, match and room clients report to: one object can serve all three.
import { Component } from '../../engine/component.ts';
import type { CMD_Command } from '../messages/def/GlobalDef.ts';
import type {
  IPC_GF_ServerInfo,
  IPC_SocketPackage,
  IPC_UserScore,
  IPC_UserStatus,
} from '../messages/frame/GlobalFrame.ts';
import type * as Match from '../messages/match/CMD_Match.ts';

/** What a client reports when no address could be reached. */
export const NO_CONNECTION = '网络连接异常，请重试';
export const TIMED_OUT = '网络超时，请重试';
/** For what spends, moves or hands out something: it may have been done all the same. */
export const RESULT_UNKNOWN = '没有收到答复，结果未知，请先查看余额和物品';

/** A listener outlives its scene in the client that holds it; from then on it hears nothing. */
export const living = <T extends object>(listener: T | null | undefined) =>
  listener instanceof Component && listener.destroyed ? null : (listener ?? null);

export class class_record_callback extends Component {
  on_notice_connect_success?(): void;
  on_notice_resprecord?(): void;
  on_notice_socket_close?(code: unknown): void;
  on_notice_socket_timeout?(code: number): void;
  on_notice_error?(text: string): void;
}

export class class_match_callback extends class_record_callback {
  on_notice_create_match?(reply: Match.CMD_GR_RespCreateMatch): void;
  on_notice_logon_finish?(reply: Match.CMD_GR_RespLogonMatch): void;
  on_notice_join_match?(reply: Match.CMD_GR_RespJoinMatch): void;
  on_notice_quit_match?(reply: Match.CMD_GR_RespQuitMatch): void;
  on_notice_stop_match?(reply: Match.CMD_GR_RespStopMatch): void;
  on_notice_start_match?(reply: Match.CMD_GR_RespStartMatch): void;
  on_notice_opt_user?(reply: Match.CMD_GR_RespOperateUser): void;
  on_notice_match_info?(info: Match.MatchInfo): void;
  on_notice_match_round_info?(info: Match.MatchRoundInfo): void;
  on_notice_match_user_state?(state: Match.MatchUserState): void;
  on_notice_player_list_info?(reply: Match.CMD_GR_RespMatchPlayerList): void;
  on_notice_rank_info?(reply: Match.CMD_GR_RespRankInfo): void;
  on_notice_add_match_round?(reply: Match.CMD_GR_RespAddMatchCount): void;
  on_notice_match_record?(reply: Match.CMD_GR_RespMatchRecord): void;
  on_notice_match_message?(message: Match.CMD_GR_MatchMessage): void;
  on_notice_rich_change?(info: Match.CMD_GR_RichInfo): void;
  on_notice_player_info?(info: Match.CMD_GR_NoticeMatchPlayerInfo): void;
  on_notice_patch_info_start?(info: Match.NoticePatchInfo): void;
  on_notice_patch_info_end?(info: Match.NoticePatchInfo): void;
}

/** Logged on to the room, not yet seated. */
export const CODE_SUCCESS = 0;
export const CODE_NOCONNECT = 1;
/** A refused logon, re-entry or seat. */
export const CODE_LOGON_ERROR = 2;
/** Never reported: a refused seat comes as `CODE_LOGON_ERROR` with `ERROR_SEAT_REFUSED`. */
export const CODE_SIT_ERROR = 3;
export const CODE_CONNECT_CLOSE = 4;

// The client's own errors beside `CODE_LOGON_ERROR`; the server's are 0 and up.
export const ERROR_SEAT_REFUSED = -666;
export const ERROR_FRIEND_TABLE_GONE = -5;

/** Hears how entering a room goes: the lobby, a table that reconnects, a bill row that starts a replay. */
export class class_game_room_callback extends class_match_callback {
  /** Before every packet of the room; false skips the packet. */
  on_socket_receive_before(_main: number, _sub: number, _data: DataView, _size: number): boolean {
    return true;
  }

  on_socket_receive_after(_main: number, _sub: number, _data: DataView, _size: number): boolean {
    return true;
  }

  on_enter_room_start(): void {}

  /** The line is up, and the logon on its way. On a slow line this alone takes long. */
  on_enter_room_connect(): void {}

  /** An error above 100 names the room in which the user still plays: kind × 1000 + 100 + room id. */
  on_enter_room_finish(_code: number, _text: string, _error: number): void {}

  /** The player is at a table. The room forgets its callback after this call. */
  StartGame(): void {}
}

/** What travels with a message from the room to the frame: a record, the bytes of an arrival, a text or nothing. */
export type ChannelData =
  IPC_SocketPackage | IPC_GF_ServerInfo | IPC_UserStatus | IPC_UserScore | Uint8Array | string | undefined;

export abstract class class_game_frame_callback extends class_game_room_callback {
  abstract on_channel_message(command: CMD_Command, data: ChannelData, size: number): boolean;
}

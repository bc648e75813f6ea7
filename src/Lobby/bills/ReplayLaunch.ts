/** The road from a bill's replay button to its table: fetches the recording, and lets the room play it. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { STATION_FRIEND } from '../../base/messages/def/GlobalDef.ts';
import { class_game_room_callback, g_the_game_room } from '../../base/room/class_game_room.ts';
import { g_the_class_record, PORT_RECORD_SERVER } from '../../base/room/class_record.ts';
import { MSG_RECORD_PLAY_GAME, MSG_SHOW_VIP_TIP_NODE } from '../../base/vocabulary/index.ts';
import { INTERCEPT_MODE } from '../../Public/Constant.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';
import { CORVALE, DRUMLOW } from '../../Public/edition.ts';
import { editionSettings, isEditionKind } from '../../settings.ts';
import { tableSceneOf } from '../plaza/roomList.ts';
import { GOLD_BILLS, type struct_payment_data } from './paymentData.ts';

const PATIENCE_SECONDS = 30;
const STATION_GOLD = 1;

export interface LaunchHost extends BusyHost {
  readonly m_pGameLoadingLayer: { loadGame(kind: number, scene: string): void };
}

/** The Elmsby edition shares Corvale's. */
function recordHost() {
  const edition = g_the_global_data.get_kind_id();
  if (g_the_global_data._bool_TestLogin) return g_the_global_data._str_login_addr_test;
  return isEditionKind(edition) ? editionSettings(edition === DRUMLOW ? DRUMLOW : CORVALE).recordHost : undefined;
}

function requestFor({ password, kindid, time }: struct_payment_data): [number, number, number, number] {
  const data = g_the_global_data;
  if (!data.m_bool_look_replay) return [data._the_user_data._int_user_id, password, kindid, time];
  return [data.m_nLook_userid, data.m_nLook_password, data.m_nLook_gameid, data.m_nLook_dwRoundKey];
}

export class ReplayLaunch extends class_game_room_callback {
  /** From the press until the loader takes over. */
  private isWaiting = false;

  constructor(private readonly lobby: LaunchHost) {
    super();
  }

  OnClickRecord(bill: struct_payment_data) {
    if (!g_the_global_data.getVIPLevel()) return NotificationCenter.postNotification(MSG_SHOW_VIP_TIP_NODE);
    const [host, request] = [recordHost(), requestFor(bill)];
    this.isWaiting = true;
    g_the_game_room.beginReplay(request[2], bill.gameType === GOLD_BILLS ? STATION_GOLD : STATION_FRIEND);
    this.lobby.m_pLoadingLayer.setMode(INTERCEPT_MODE);
    this.lobby.m_pLoadingLayer.ShowLoading(true, PATIENCE_SECONDS);
    NotificationCenter.removeObserver(MSG_RECORD_PLAY_GAME, this);
    NotificationCenter.addObserver(MSG_RECORD_PLAY_GAME, this, this.RecordPlayGame);
    g_the_class_record.set_record_callback(this);
    g_the_class_record.set_record_data(...request);
    if (host) g_the_class_record.init_record(host, PORT_RECORD_SERVER);
  }

  /** Every failure takes the overlay away, its own time-out too, and the launch goes with it. */
  override update() {
    g_the_class_record.update();
    if (this.isWaiting && !this.lobby.m_pLoadingLayer.node.active) this.giveUp();
  }

  override onDisable() {
    if (!this.isWaiting) return;
    this.lobby.m_pLoadingLayer.ShowLoading(false);
    this.giveUp();
  }

  RecordPlayGame() {
    NotificationCenter.removeObserver(MSG_RECORD_PLAY_GAME, this);
    g_the_game_room.start_play_record(this);
  }

  /** The recording has seated its player. */
  override StartGame() {
    const kind = g_the_game_room._the_room_data._int_game_id;
    const scene = tableSceneOf(kind);
    if (!scene) return;
    this.isWaiting = false;
    this.lobby.m_pLoadingLayer.ShowLoading(false);
    this.lobby.m_pGameLoadingLayer.loadGame(kind, scene);
  }

  override on_notice_error(text: string) {
    this.lobby.m_pLoadingLayer.ShowLoading(false);
    this.lobby.m_pTIpNodeComponent.notice(text);
  }

  /** Once the table is on its way, it plays what has come. */
  override on_notice_socket_timeout() {
    if (this.isWaiting) this.lobby.m_pLoadingLayer.OnTimeout();
  }

  /** A stream that is cut short is played as far as it goes. */
  override on_notice_socket_close() {
    if (!g_the_game_room._bool_start_play_record_tag) this.on_notice_socket_timeout();
  }

  private giveUp() {
    this.isWaiting = false;
    NotificationCenter.removeObserver(MSG_RECORD_PLAY_GAME, this);
    g_the_game_room.endReplay();
  }
}

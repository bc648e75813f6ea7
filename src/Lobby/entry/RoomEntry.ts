/** The road from a chosen room to its table: limits, the room's answers, and the hand-over to the loader. */

import { g_the_global_data } from '../../base/global/class_global_data.ts';
import {
  SHOW_BANK,
  SHOW_DIAMOND2GOLD,
  SHOW_FASTPAY,
  SHOW_FASTPAY_30,
  SHOW_SHOP,
  struct_room_data,
} from '../../base/lobby_define.ts';
import { STATION_FRIEND } from '../../base/messages/def/GlobalDef.ts';
import { SUB_GR_USER_SIT_REQ } from '../../base/messages/game/CMD_Game.ts';
import {
  CODE_CONNECT_CLOSE,
  CODE_LOGON_ERROR,
  CODE_NOCONNECT,
  CODE_SUCCESS,
  g_the_game_room,
  NO_ACTION,
} from '../../base/room/class_game_room.ts';
import { g_the_class_match } from '../../base/room/class_match.ts';
import { gbkText } from '../../base/text/textCodings.ts';
import { gameHas } from '../../base/vocabulary/games.ts';
import { ifBuilt, noteChange } from '../../engine/index.ts';
import { maySell } from '../../Public/edition.ts';
import { setPendingRejoin } from '../../Public/pay/FastPayLayer.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { NO_TABLE, positionOf, roomAt, tableSceneOf } from '../plaza/roomList.ts';
import { limitRefusal, QUOTA_OFFERS, type Refusal, serverRefusal } from './refusals.ts';

/** A refusal's number above this names the room in which the player still plays: its position plus this. */
const ELSEWHERE = 100;

export class RoomEntry {
  /** A join from a shared invitation is under way. */
  m_bGettingShareParm = false;

  constructor(private readonly lobby: LobbyScene) {}

  /** While it is, the room client's record is the room being entered, whatever position the gate reports. */
  get isUnderWay() {
    const socket = g_the_game_room._the_game_socket;
    return this.m_bGettingShareParm || socket.isConnecting || socket.get_connect_status();
  }

  /** Whether the room client has begun to connect. The room that it holds already is not checked again. */
  enter_room(room: struct_room_data) {
    const isCurrent = positionOf(room) === positionOf(g_the_game_room._the_room_data);
    return (isCurrent || this.CheckRoomLimit(room)) && this.connect(room);
  }

  enter_room_for_recon(room: struct_room_data) {
    if (!this.enter_room(room)) return false;
    g_the_game_room.set_action_type(SUB_GR_USER_SIT_REQ);
    return true;
  }

  CheckRoomLimit(room: struct_room_data) {
    const refusal = limitRefusal(room);
    if (refusal) this.tell(refusal);
    return !refusal;
  }

  on_enter_room_finish(code: number, text: string, error: number) {
    if (code === CODE_SUCCESS) return this.lobby.m_pLoadingLayer.awaitNext();
    this.lobby.m_pLoadingLayer.ShowLoading(false);
    this.m_bGettingShareParm = false;
    // Or the join button would lead to a room that was never reached, or no more to the friend room that is kept.
    g_the_game_room.takePosition(roomAt(g_the_global_data.m_nIsInGame) ?? new struct_room_data());
    // What has been told already comes without words.
    if (code !== CODE_LOGON_ERROR) return text && this.tell({ text });
    // A refused seat leaves the line open, and its end would later be told as a failure.
    g_the_game_room._the_game_socket.socket_close();
    if (error > ELSEWHERE) this.offerWayBack(text, error);
    else this.takeRefusal(text);
    setPendingRejoin();
  }

  /** The busy overlay has told of a time-out. A room that answers after it must not open its table by itself. */
  giveUp() {
    if (!this.isUnderWay || g_the_game_room.callback !== this.lobby) return;
    g_the_game_room._the_game_socket.socket_close();
    g_the_game_room.failEntry(CODE_CONNECT_CLOSE, '', 0);
  }

  /** Past the limits: the gold may have fallen below them during the very game that the player returns to. */
  on_btn_relink_ok(error: number) {
    const room = roomAt(error - ELSEWHERE);
    if (room) this.connect(room);
  }

  /** After a reload, or on another device, a hand goes on for the player's gold. Who has just left the table knows. */
  remindOfHand(room: struct_room_data) {
    const isHand = room._int_room_id !== 0 && room._int_station !== STATION_FRIEND;
    if (!isHand || gameHas(room._int_game_id, 'freeLeaving') || this.isUnderWay) return;
    if (!g_the_global_data.isHandUntold) return;
    g_the_global_data.isHandUntold = false;
    this.askBack(`您正在${placeName(room)}中游戏`, positionOf(room) + ELSEWHERE);
    // It comes unasked, just when players reach for a game.
    noteChange(this.lobby.m_pTIpNodeComponent.node);
  }

  doShowFastPayLayer(text: string) {
    this.tell(serverRefusal(text));
  }

  on_recharge_ok(offer: number) {
    const { lobby } = this;
    // It lies above the windows that are offered.
    lobby.m_pFriendLayer.closePanels();
    if (offer === SHOW_BANK) lobby.m_pBankLayer.setVisible(true);
    else if (offer === SHOW_DIAMOND2GOLD) lobby.m_pShopLayer.show(true);
    else if (offer === SHOW_SHOP && maySell()) lobby.m_pShopLayer.show();
    else if (offer >= SHOW_FASTPAY && offer <= SHOW_FASTPAY_30 && maySell())
      lobby.m_pFastPayLayer.ShowLayer(true, offer);
  }

  StartGame() {
    const room = g_the_game_room._the_room_data;
    const kind = room._int_game_id;
    g_the_class_match.set_match_callback(null);
    g_the_global_data._bool_replay = false;
    this.lobby.m_pLoadingLayer.ShowLoading(false);
    this.m_bGettingShareParm = false;
    g_the_global_data._str_room_id = '';
    setPendingRejoin();
    const scene = tableSceneOf(kind);
    if (!scene) return this.giveUpSeat(NO_TABLE);
    this.lobby.m_pGameLoadingLayer.loadGame(kind, scene);
    g_the_global_data.set_self_position(positionOf(room));
  }

  /** For a table that cannot be shown: nobody stays seated in the lobby. A replay has no seat, and just ends. */
  giveUpSeat(reason: string) {
    if (g_the_global_data._bool_replay) g_the_game_room.endReplay();
    else {
      this.lobby.leave_game();
      g_the_global_data.set_self_position(0);
    }
    this.tell({ text: reason });
  }

  private connect(room: struct_room_data) {
    g_the_global_data._str_room_id = '';
    g_the_game_room.set_game_room_callback(this.lobby);
    // A watcher may have left the last room while the table was renewing its line.
    g_the_game_room.set_action_type(NO_ACTION);
    const hasTable = !!tableSceneOf(room._int_game_id);
    const hasBegun = hasTable && g_the_game_room.init_game_room2(g_the_global_data._the_game_data, room);
    if (!hasBegun) this.on_enter_room_finish(CODE_NOCONNECT, hasTable ? '连接游戏服务失败' : NO_TABLE, 0);
    return hasBegun;
  }

  private offerWayBack(text: string, error: number) {
    const room = roomAt(error - ELSEWHERE);
    if (!room) return this.tell({ text });
    this.askBack(`您已经在${placeName(room)}中游戏，无法进入该房间`, error);
  }

  private askBack(reason: string, error: number) {
    const question = `${reason}，是否重连进入原房间？`;
    this.lobby.m_pTIpNodeComponent.insist(question, () => this.on_btn_relink_ok(error));
  }

  private takeRefusal(text: string) {
    const offer = QUOTA_OFFERS.get(text);
    const keypad = ifBuilt(this.lobby, 'm_pKeyboardLayer');
    if (offer) {
      g_the_global_data.m_bJuShuFlig = true;
      if (keypad) keypad.node.active = false;
      this.lobby.m_pJuShuVipTipNode.showNode(offer);
    } else this.doShowFastPayLayer(text);
  }

  tell({ text, offer }: Refusal) {
    const box = this.lobby.m_pTIpNodeComponent;
    if (offer === undefined) box.notice(text);
    else box.confirm(text, () => this.on_recharge_ok(offer));
  }
}

/** Several games have a room of the same name. */
const placeName = ({ _int_game_id, _str_name }: struct_room_data) =>
  (g_the_global_data.m_MapGameName.find(_int_game_id) ?? '') + gbkText(_str_name);

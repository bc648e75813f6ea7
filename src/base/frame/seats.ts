// The frame's first job: its own records of who sits and watches, and where each chair is on the screen.

import { g_the_global_data } from '../global/class_global_data.ts';
import {
  INVALID_CHAIR,
  MAX_CHAIR,
  type tagUserData,
  type tagUserScore,
  US_FREE,
  US_LOOKON,
  US_OFFLINE,
} from '../messages/def/GlobalDef.ts';
import { IPC_GF_ServerInfo } from '../messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../room/class_game_room.ts';
import { isAtTable, isWatching, scoreOf } from '../room/users.ts';
import { ReportData } from '../web/ReportData.ts';
import { class_game_frame_callback } from '../wire/listeners.ts';

const EVENT_NO_SERVER_INFO = 3;
/** The view of the player's own chair. Only tables of up to eight put it in the middle. */
const ownView = (chairs: number) => (chairs <= 8 ? Math.floor(chairs / 2) : 0);

export abstract class FrameSeats extends class_game_frame_callback {
  /** Empty, with no chairs, until the frame has registered with the room. */
  _the_server_info = new IPC_GF_ServerInfo();
  /** The players by chair. */
  _ptr_user_data: (tagUserData | undefined)[] = [];
  /** In order of arrival; a watcher's `wChairID` is the chair that they watch. */
  _list_look_user_data: tagUserData[] = [];
  _bool_look_mode = false;
  _int_user_id = 0;

  /** A watcher who sits down, or a player who turns watcher, enters with the former status and chair in the record. */
  on_game_user_enter(_user: tagUserData, _chair: number, _watching: boolean): void {}

  /** The record is as it was, and a user who leaves the table can still be looked up. */
  on_game_user_left(_user: tagUserData, _chair: number, _watching: boolean): void {}

  /** The record has the new status and chair; `chair` is the former one. */
  on_game_user_status(_user: tagUserData, _chair: number, _watching: boolean): void {}

  /** The user's gold or score has changed. Scenes call this one first. */
  on_game_user_data(user: tagUserData, _chair: number, _watching: boolean): void {
    const { _the_user_data, _bool_replay } = g_the_global_data;
    if (user.dwUserID === _the_user_data._int_user_id && !_bool_replay) g_the_global_data.set_self_gold(user.lGold);
  }

  get_server_data() {
    return this._the_server_info;
  }

  is_look_mode() {
    return this._bool_look_mode;
  }

  /** The player on a chair or, when it is empty, its first watcher. Any number may be asked for. */
  get_user_data(chair: number): tagUserData | null {
    if (!this.hasChair(chair)) return null;
    return this._ptr_user_data[chair] ?? this._list_look_user_data.find((user) => user.wChairID === chair) ?? null;
  }

  get_user_data_by_user_id(userId: number): tagUserData | null {
    const matches = (user?: tagUserData) => user?.dwUserID === userId;
    return this._ptr_user_data.find(matches) ?? this._list_look_user_data.find(matches) ?? null;
  }

  /** The room's record stands in while the frame has none. */
  get_self_user_data(): tagUserData | null {
    return this.get_user_data_by_user_id(this._int_user_id) ?? g_the_game_room.own;
  }

  get_self_chair_id() {
    return this.get_self_user_data()?.wChairID ?? -1;
  }

  /** The seated users in chair order. */
  players() {
    return this._ptr_user_data.filter((user) => user !== undefined);
  }

  /** The screen seat of a chair; −1 without a record of the player. */
  switch_to_view_id(chair: number) {
    return this.turn(chair, 1);
  }

  switch_to_chair_id(view: number) {
    return this.turn(view, -1);
  }

  insert_user_data(user: tagUserData) {
    const { dwUserID, wChairID } = user;
    const isOwn = dwUserID === this._int_user_id;
    if (!isAtTable(user)) {
      if (!isOwn) return false;
      this._ptr_user_data = [];
    }
    if (this.destroyed) {
      ReportData(g_the_global_data.getAppid(), EVENT_NO_SERVER_INFO, dwUserID, 'no server info', `${wChairID}`);
      return false;
    }
    if (!this.hasChair(wChairID)) return false;

    const watching = isWatching(user);
    if (watching) this.addWatcher(user);
    else this._ptr_user_data[wChairID] = user;
    if (isOwn) this._bool_look_mode = watching;
    this.on_game_user_enter(user, wChairID, watching);
    return true;
  }

  delete_user_data(userId: number) {
    const user = this.get_user_data_by_user_id(userId);
    if (!user) return false;
    const slot = this._ptr_user_data.indexOf(user);
    this.on_game_user_left(user, user.wChairID, slot < 0);
    if (slot < 0) this.removeWatcher(userId);
    else this._ptr_user_data[slot] = undefined;
    return true;
  }

  update_user_data(userId: number, score: tagUserScore) {
    const user = this.get_user_data_by_user_id(userId);
    if (!user) return false;
    Object.assign(user, scoreOf(score), { lBeauty: score.lBeauty, lRose: score.lRose, gametime: score.logonattime });
    this.on_game_user_data(user, user.wChairID, isWatching(user));
    return true;
  }

  update_user_data2(userId: number, chair: number, status: number, netDelay: number) {
    const user = this.get_user_data_by_user_id(userId);
    if (!user) return false;
    const oldChair = user.wChairID;
    const watching = status === US_LOOKON;
    user.wNetDelay = netDelay;
    if (watching && !isWatching(user)) this.startWatching(user, chair);
    else if (!watching && isWatching(user) && oldChair !== INVALID_CHAIR) this.startPlaying(user, chair);
    user.cbUserStatus = status;
    user.wChairID = chair;
    this.on_game_user_status(user, oldChair, watching);
    return true;
  }

  /** After a reconnect the other players of the last visit are gone, until the room announces them again. */
  protected takeServerInfo(info: IPC_GF_ServerInfo) {
    this._the_server_info = info;
    this._int_user_id = info.dwUserID;
    this._ptr_user_data.forEach((user, slot) => {
      if (!user || user.dwUserID === info.dwUserID) return;
      const status = user.cbUserStatus;
      this.on_game_user_left(user, user.wChairID, false);
      user.cbUserStatus = US_FREE;
      this.on_game_user_status(user, user.wChairID, false);
      user.cbUserStatus = status;
      this._ptr_user_data[slot] = undefined;
    });
  }

  /** A hand starts or ends: one player after the other changes, and whoever is offline stays so. */
  protected setPlayersStatus(status: number) {
    for (const user of this.players()) {
      if (user.cbUserStatus === US_OFFLINE) continue;
      user.cbUserStatus = status;
      this.on_game_user_status(user, user.wChairID, false);
    }
  }

  protected forgetUsers() {
    this._ptr_user_data = [];
    this._list_look_user_data = [];
    this._bool_look_mode = false;
  }

  private hasChair(chair: number) {
    return chair >= 0 && chair < Math.min(this._the_server_info.wChairCount, MAX_CHAIR);
  }

  private turn(place: number, direction: 1 | -1) {
    const own = this.get_self_user_data();
    const chairs = this._the_server_info.wChairCount;
    if (!own || chairs === 0) return -1;
    return (place + chairs + direction * (ownView(chairs) - own.wChairID)) % chairs;
  }

  private addWatcher(user: tagUserData) {
    this.removeWatcher(user.dwUserID);
    this._list_look_user_data.push(user);
  }

  private removeWatcher(userId: number) {
    const index = this._list_look_user_data.findIndex((user) => user.dwUserID === userId);
    if (index >= 0) this._list_look_user_data.splice(index, 1);
    return index >= 0;
  }

  private startPlaying(user: tagUserData, chair: number) {
    const known = this.hasChair(chair);
    if (known) this._ptr_user_data[chair] = user;
    if (this.removeWatcher(user.dwUserID)) this.on_game_user_left(user, user.wChairID, true);
    if (user.dwUserID === this._int_user_id) this._bool_look_mode = false;
    if (known) this.on_game_user_enter(user, chair, false);
  }

  private startWatching(user: tagUserData, chair: number) {
    if (this._ptr_user_data[user.wChairID] === user) {
      this.on_game_user_left(user, user.wChairID, false);
      this._ptr_user_data[user.wChairID] = undefined;
      this.addWatcher(user);
    }
    if (user.dwUserID === this._int_user_id) this._bool_look_mode = true;
    this.on_game_user_enter(user, chair, true);
  }
}

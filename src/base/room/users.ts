// The users of a room and the tables at which they sit or watch.

import { KeyedMap } from '../lobby_define.ts';
import { INVALID_TABLE, tagUserData, US_LOOKON } from '../messages/def/GlobalDef.ts';
import type { gameUserBlessMemberOrder } from '../vocabulary/index.ts';

export class tagUserDataEx {
  /** The nickname, ready to show. */
  utf8nick = '';
}

export const isAtTable = (user: tagUserData) => user.wTableID !== INVALID_TABLE;
export const isWatching = (user: tagUserData) => user.cbUserStatus === US_LOOKON;

/** What a user's record takes from a score block, and gives to one. */
export function scoreOf(from: Pick<tagUserData, (typeof SCORE_FIELDS)[number]>) {
  return Object.fromEntries(SCORE_FIELDS.map((name) => [name, from[name]]));
}
const SCORE_FIELDS = ['lGold', 'lScore', 'lWinCount', 'lLostCount', 'lDrawCount', 'lFleeCount', 'lExperience'] as const;

export class class_game_table {
  /** By chair, and so walked in chair order. */
  readonly _map_table_user_data = new KeyedMap<tagUserData>();
  /** In order of arrival. */
  _list_table_look_user_data: tagUserData[] = [];
  _bool_lock = false;
  _int_play_count = 0;

  sit_down(chair: number, user: tagUserData) {
    this._map_table_user_data.add(chair, user);
  }

  stand_up(chair: number) {
    this._map_table_user_data.remove(chair);
  }

  get_user_data(chair: number) {
    return this._map_table_user_data.find(chair);
  }

  add_look_user(user: tagUserData) {
    this.del_look_user(user.dwUserID);
    this._list_table_look_user_data.push(user);
  }

  del_look_user(userId: number) {
    this._list_table_look_user_data = this._list_table_look_user_data.filter((user) => user.dwUserID !== userId);
  }

  set_lock(locked: boolean) {
    this._bool_lock = locked;
  }

  is_lock() {
    return this._bool_lock;
  }

  /** The players in chair order, then the watchers. */
  everybody() {
    return [...this._map_table_user_data.values(), ...this._list_table_look_user_data];
  }

  clear() {
    this._map_table_user_data.clear();
    this._list_table_look_user_data = [];
  }
}

const BLANK = new tagUserData();

/** A record that leaves `records` is reused for a later arrival, so no table may keep it. */
export class RoomUsers {
  readonly records = new KeyedMap<tagUserData>();
  readonly names = new KeyedMap<tagUserDataEx>();
  readonly dress = new KeyedMap<gameUserBlessMemberOrder>();
  tables: class_game_table[] = [];
  private readonly spare: tagUserData[] = [];

  setTableCount(length: number) {
    this.tables = Array.from({ length }, () => new class_game_table());
  }

  /** A record with every field zero. */
  blank() {
    return Object.assign(this.spare.pop() ?? new tagUserData(), BLANK);
  }

  /** A user who is announced again gives up the place of the former record. */
  insert(user: tagUserData, name: tagUserDataEx, dress: gameUserBlessMemberOrder) {
    const former = this.records.find(user.dwUserID);
    if (former) this.unseat(former);
    this.records.add(user.dwUserID, user);
    this.names.add(user.dwUserID, name);
    this.dress.add(user.dwUserID, dress);
  }

  delete(user: tagUserData) {
    this.unseat(user);
    this.spare.push(user);
    for (const map of [this.records, this.names, this.dress]) map.remove(user.dwUserID);
  }

  /** Puts the user where the record says. */
  seat(user: tagUserData) {
    if (!isAtTable(user)) return;
    const table = this.tables[user.wTableID];
    if (!table) throw new RangeError(`the room has no table ${user.wTableID}`);
    if (isWatching(user)) table.add_look_user(user);
    else table.sit_down(user.wChairID, user);
  }

  unseat({ dwUserID, wTableID, wChairID }: tagUserData) {
    const table = this.tables[wTableID];
    if (table?.get_user_data(wChairID)?.dwUserID === dwUserID) table.stand_up(wChairID);
    table?.del_look_user(dwUserID);
  }

  /** Empties the tables and forgets every record but `kept`. Names and dress stay: a table may still show them. */
  forgetAll(kept?: tagUserData) {
    for (const user of this.records.values()) if (user !== kept) this.spare.push(user);
    this.records.clear();
    if (kept) this.records.add(kept.dwUserID, kept);
    for (const table of this.tables) table.clear();
  }

  clear() {
    this.forgetAll();
    this.names.clear();
    this.dress.clear();
    this.tables = [];
  }
}

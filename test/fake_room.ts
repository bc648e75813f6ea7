/** The real room client on a line whose server the test plays by hand. */
import { expect, onTestFinished } from 'vitest';
import * as Game from '../src/base/CMD_Game.ts';
import { g_the_game_room } from '../src/base/class_game_room.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import type { Init } from '../src/base/codec.ts';
import { INVALID_CHAIR, INVALID_TABLE, tagUserInfoHead, US_FREE, US_SIT } from '../src/base/GlobalDef.ts';
import { type TailItem, withTail } from '../src/base/GlobalField.ts';
import { struct_game_data, struct_room_data } from '../src/base/lobby_define.ts';
import type { Body } from '../src/base/packet_stream.ts';
import { type PlatformKind, platform } from '../src/platform/index.ts';
import { useFakeClient } from './fake_client.ts';
import { Witness } from './witness.ts';

export const OWN = 1;
export const OWN_TABLE = 3;

export type Place = [table: number, chair: number, status?: number];
export const NOWHERE: Place = [INVALID_TABLE, INVALID_CHAIR, US_FREE];
export type Message = [main: number, sub: number, body?: Body, size?: number];

export function arrival(
  dwUserID: number,
  [wTableID, wChairID, cbUserStatus = US_SIT]: Place,
  items: TailItem[] = [],
  more: Init<tagUserInfoHead> = {},
): Message {
  const head = new tagUserInfoHead({ dwUserID, wTableID, wChairID, cbUserStatus, ...more });
  return [Game.MDM_GR_USER, Game.SUB_GR_USER_COME, withTail(head, items)];
}

export function status(dwUserID: number, [wTableID, wChairID, cbUserStatus = US_SIT]: Place): Message {
  const body = new Game.CMD_GR_UserStatus({ dwUserID, wTableID, wChairID, cbUserStatus });
  return [Game.MDM_GR_USER, Game.SUB_GR_USER_STATUS, body];
}

/** What opens every visit, before the own arrival. */
export const greeting = (wChairCount = 4): Message[] => [
  [Game.MDM_GR_LOGON, Game.SUB_GR_LOGON_SUCCESS, new Game.CMD_GR_LogonSuccess({ dwUserID: OWN })],
  [Game.MDM_GR_INFO, Game.SUB_GR_SERVER_INFO, new Game.CMD_GR_ServerInfo({ wTableCount: 10, wChairCount })],
];
export const LOGON_FINISH: Message = [Game.MDM_GR_LOGON, Game.SUB_GR_LOGON_FINISH];

/**
 * The room catches whatever its handlers and hooks throw, a failed `expect` too, and shows it in a box.
 * A box that the test has not taken out of this list by its end fails it.
 */
export function watchAlerts() {
  const alerts: string[] = [];
  platform.alert = (text) => void alerts.push(text);
  onTestFinished(() => expect(alerts).toEqual([]));
  return alerts;
}

export function useFakeRoom(kind: PlatformKind = 'web') {
  const client = useFakeClient(OWN, kind);
  const witness = new Witness();
  const alerts = watchAlerts();
  onTestFinished(() => {
    g_the_game_room.stop_play_socket();
    g_the_game_room.close_room();
    g_the_game_room.set_action_type(0);
    g_the_global_data._bool_replay = false;
  });

  const send = (...messages: Message[]) => {
    for (const message of messages) client.line().answer(...message);
  };
  function enter(room: Partial<struct_room_data> = {}) {
    g_the_game_room.set_game_room_callback(witness);
    g_the_game_room.init_game_room2(
      new struct_game_data(),
      Object.assign(new struct_room_data(), { _int_port: 7000 }, room),
    );
  }
  /** Goes through a logon that finds the own user at a chair, and registers the frame. Nothing of it is kept as news. */
  function sitDown({ chair = 0, chairs = 4, state = US_SIT, others = [] as Message[] } = {}) {
    enter();
    client.line().open();
    send(...greeting(chairs), arrival(OWN, [OWN_TABLE, chair, state]), ...others, LOGON_FINISH);
    witness.register();
    witness.news();
    client.sent();
  }
  return { ...client, witness, alerts, send, enter, sitDown };
}

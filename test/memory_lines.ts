/** Joins the real client to the local room servers by lines in memory. It needs no test runner, so looks can use it. */
import type { Account } from '../localserver/accounts.ts';
import { Channel } from '../localserver/channel.ts';
import type { roomServers } from '../localserver/room/room_server.ts';
import { roomInfo } from '../localserver/room/rooms.ts';
import type { World } from '../localserver/world.ts';
import { g_config } from '../src/base/class_config.ts';
import { class_game_room_callback, g_the_game_room } from '../src/base/class_game_room.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import { struct_game_data, struct_room_data } from '../src/base/lobby_define.ts';
import { comingScene, loadScene } from '../src/engine/index.ts';
import { httpReply } from '../src/platform/http.ts';
import { type SocketEvents, usePlatform, WebPlatform } from '../src/platform/index.ts';
import { sceneArrives, settle, step } from './stage.ts';

/** The arguments of the room client's pending action. */
export type Action = [type?: number, param?: number, data?: string];

/** Loads the table once the room has found a seat, as the lobby does. */
export class Door extends class_game_room_callback {
  constructor(private readonly scene: string) {
    super();
  }

  override StartGame() {
    loadScene(this.scene);
  }
}

/** Lets everything that is on its way arrive: packets in both directions, and a scene that has been asked for. */
export async function flow() {
  await settle();
  while (comingScene()) {
    await sceneArrives();
    await settle();
  }
  step();
}

/** Makes `me` the own user. Gives the server's ends of the client's connections, a list that grows. */
export function connectInMemory(world: World, servers: ReturnType<typeof roomServers>, me: Account) {
  const lines: Channel[] = [];

  function openSocket(address: string, events: SocketEvents) {
    const accept = servers.find(([[port]]) => address.endsWith(`/${port}`))?.[1];
    const send = (bytes: Uint8Array) => queueMicrotask(() => events.message(new Uint8Array(bytes).buffer));
    const close = () => queueMicrotask(() => events.close('close'));
    const line = new Channel({ send, close }, world.clock, world.report);
    if (accept) lines.push(line);
    accept?.(line);
    queueMicrotask(() => (accept ? events.open({}) : events.close('error')));
    return { send: (bytes: Uint8Array) => line.receive(bytes), close: () => line.close() };
  }

  g_the_game_room.close_room();
  usePlatform(Object.assign(new WebPlatform(), { openSocket, request: async () => httpReply(0) }));
  g_config.init_parameter(298);
  g_the_global_data.init();
  g_the_global_data._the_user_data.reset();
  Object.assign(g_the_global_data._the_user_data, {
    _int_user_id: me.id,
    _str_password_md5: me.digest,
    _int_diamond: me.diamonds,
  });
  g_the_global_data.setMemberOverTime(me.memberOrder, me.memberOrder ? 86_400 : 0);
  return lines;
}

/** Enters a room as the lobby does, and waits for its table's scene. */
export function visitRoom(scene: string, kind: number, roomId: number, ...[type = 0, param, data]: Action) {
  const { port, station, mode } = roomInfo(kind, roomId);
  const room = {
    _int_game_id: kind,
    _int_room_id: roomId,
    _int_port: port,
    _int_station: station,
    _int_room_mode: mode,
  };
  g_the_game_room.set_game_room_callback(new Door(scene));
  g_the_game_room.init_game_room2(new struct_game_data(), Object.assign(new struct_room_data(), room));
  g_the_game_room.set_action_type(type, param, data);
  return flow();
}

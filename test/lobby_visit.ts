/** A player in the real lobby, headless: through the real logon at the local server, or without any connection. */
import { onTestFinished } from 'vitest';
import type { Account } from '../localserver/accounts.ts';
import { g_the_game_room } from '../src/base/class_game_room.ts';
import { g_the_global_data } from '../src/base/class_global_data.ts';
import { g_the_web_socket } from '../src/base/class_web_socket.ts';
import { struct_room_data } from '../src/base/lobby_define.ts';
import { canvas, registerScenes, sceneName } from '../src/engine/index.ts';
import { g_pRoomScene } from '../src/Lobby/LobbyScene.ts';
import type { PlatformKind } from '../src/platform/index.ts';
import { scenes } from '../src/scenes/index.ts';
import { startClient } from './fresh_client.ts';
import { listLocalRooms } from './lobby_data.ts';
import { useVisit } from './logon_visit.ts';
import { isShown, openScene, pass, show, shown, tap, texts, until } from './stage.ts';

function forgetRoom() {
  g_the_game_room.close_room();
  g_the_game_room._the_room_data = new struct_room_data();
}

/** Waits for a scene, and lets it start and fade in. */
export async function reaches(scene: string) {
  await until(() => sceneName() === scene);
  pass(0.6);
}

/** The server's clock stands, so its bots move only when a test advances it. */
export async function logOnToLobby(wealth: Partial<Account> = {}, kind: PlatformKind = 'web') {
  const visit = await useVisit(kind, { speed: 0 });
  const account = visit.server.world.accounts.byName('player2');
  if (!account) throw new Error('No such account');
  Object.assign(account, wealth);
  registerScenes(scenes);
  onTestFinished(forgetRoom);
  await visit.launch(() => g_the_global_data.set_local_accout('player2', '123456'));
  await reaches('LobbyScene');
  // The last of the lobby's own questions.
  await until(() => g_the_web_socket.m_bIsAuthSuccess && g_the_global_data.get_gameloadingmsg_value(318));
  return { ...visit, account };
}

/** A new lobby, for the global data as they are. */
export async function openLobby() {
  await openScene('LobbyScene');
  pass(0.6);
  return g_pRoomScene;
}

/** A fresh client with the local server's room list. `prepare` runs before the scene. */
export async function offlineLobby(prepare?: () => unknown, kind: PlatformKind = 'web', edition = 298) {
  show(canvas([]));
  forgetRoom();
  await startClient(kind, undefined, edition);
  listLocalRooms();
  prepare?.();
  return openLobby();
}

/** Taps one after the other, and lets the fades end. */
export function go(...paths: string[]) {
  for (const path of paths) {
    tap(path);
    pass(0.5);
  }
}

/** The names of the tiles or cards, in their order. */
export const pieces = () => shown('RoomList/view/content').children.map(({ name }) => name);

export const boxText = () => (isShown('TipNode') ? texts('public_bg/content').join('') : undefined);

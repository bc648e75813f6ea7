/** Moves every connection on by a frame. One that is at rest costs nothing. */
import { g_the_game_aux } from './auxServer/class_game_aux.ts';
import { g_the_web_socket } from './gate/class_web_socket.ts';
import { g_the_game_lobby } from './logon/class_game_lobby.ts';
import { g_the_game_room } from './room/class_game_room.ts';

/** Once a frame, from the root of every scene. */
export function pump(dt: number) {
  g_the_game_lobby.update();
  g_the_game_room.update(dt);
  g_the_game_aux.update(dt);
  g_the_web_socket.update(dt);
}

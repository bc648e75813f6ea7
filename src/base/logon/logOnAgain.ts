/** The way back to the logon scene, after a change that the servers must see. */

import { loadScene } from '../../engine/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_web_socket } from '../gate/class_web_socket.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { HINTKICKUSERMESSAGE, SCENE_ROOM } from '../vocabulary/index.ts';

export const isGateUp = () => g_the_web_socket._the_game_socket.get_connect_status();

/** At the logon nobody is logged on, whoever it was before. */
export function logOff() {
  if (isGateUp()) g_the_web_socket.close();
  g_the_global_data.log_off();
  g_the_web_socket.init();
  g_the_web_socket.isAtLogon = true;
}

/** For what only a logon tells of. At a table it would end the game, so the next lobby sees to it. */
export function reviewByLogon() {
  if (g_the_global_data.get_curr_scene() === SCENE_ROOM) logOnAgain();
  else g_the_global_data.isLogonDue = true;
}

/** The scene logs on with the saved account; when `switching`, it offers the logon kinds instead. */
export function logOnAgain({ switching = false } = {}) {
  g_the_global_data.m_bIsSwitching = switching;
  g_the_global_data.isLogonDue = false;
  const tell = () => NotificationCenter.postNotification(HINTKICKUSERMESSAGE, '登录页加载失败，请检查网络后重试');
  loadScene('LogonScene', (error) => error && tell());
}

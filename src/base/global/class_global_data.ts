/**
 * The global data object: the fields of `global/state.ts` with the operations of the modules beside it. Only what
 * needs the gate or the avatar manager stands here.
 */
import type { Sprite } from '../../engine/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_web_socket } from '../gate/class_web_socket.ts';
import { tell } from '../host/class_tools.ts';
import { HTTP_LOGON_GETFACE, type struct_receive_web_msg, USER_RIGHT_FACE_URL } from '../lobby_define.ts';
import { builtInFace, FACE_FOLDER } from '../pictures/builtInFaces.ts';
import { g_the_face_manager, type Head } from '../pictures/class_face_manager.ts';
import { loadCharmTexture, loadTexture } from '../pictures/pictureLoader.ts';
import { asNumber, parseObject, textOf } from '../text/json.ts';
import { withCode } from '../text/texts.ts';
import { MSG_UPDATE_SELF_POSITION, SCENE_GAME } from '../vocabulary/index.ts';
import * as addresses from './addresses.ts';
import * as device from './device.ts';
import * as identity from './identity.ts';
import * as lifecycle from './lifecycle.ts';
import * as ownUser from './ownUser.ts';
import * as preferences from './preferences.ts';
import * as scenes from './scenes.ts';
import { state } from './state.ts';
import * as store from './store.ts';

export * from '../vocabulary/index.ts';
export type { SQLData } from './tables.ts';

/** 0 outside a table, else kind × 1000 + room id. The gate hears of a change first. */
function set_self_position(position: number): void {
  const changed = position !== state.m_nIsInGame;
  state.m_nIsInGame = position;
  if (changed) g_the_web_socket.ReportPosition();
  NotificationCenter.postNotification(MSG_UPDATE_SELF_POSITION, 0);
}

/** Asks the service to register the player's uploaded face again. */
function update_user_face(): void {
  g_the_web_socket.sendWeb(addresses.make_url3(HTTP_LOGON_GETFACE, { pthread: '1' }), state, on_http_user_face);
}

/** The same for another user's face that does not load: only at a table, and once in a run. */
function update_user_face2(userId: number): void {
  if (state._int_curr_scene !== SCENE_GAME || state.m_bGetSlefFaceUrl) return;
  g_the_web_socket.sendWeb(addresses.make_url4(HTTP_LOGON_GETFACE, { pthread: '1' }, userId), null, null);
  state.m_bGetSlefFaceUrl = true;
  g_the_face_manager.m_mapUserFace.remove(userId);
}

function on_http_user_face(_: unknown, { flag, result }: struct_receive_web_msg): void {
  const reply = parseObject(result);
  if (flag !== 0) tell(`同步头像失败(${flag})`);
  else if (!reply) tell('同步头像失败（解析错误）');
  else if (asNumber(reply.rescode) !== 0) tell(withCode(textOf(reply.resmsg), reply.rescode));
}

/** Shows the picture at an address, or a user's head. An uploaded face that is not known yet changes nothing. */
function loadHeadImg(sprite: Sprite, source: string | Head): void {
  if (typeof source === 'string') loadCharmTexture(sprite, false, source);
  else if (source.right & USER_RIGHT_FACE_URL) g_the_face_manager.loadHeadImg(sprite, source);
  else if (source.faceid) loadTexture(sprite, true, FACE_FOLDER + builtInFace(source.faceid));
  else loadTexture(sprite, true, source.sex === 0 ? 'textures/lobby/woman' : 'textures/lobby/man');
}

export const g_the_global_data = Object.assign(state, {
  ...addresses,
  ...device,
  ...identity,
  ...lifecycle,
  ...ownUser,
  ...preferences,
  ...scenes,
  ...store,
  set_self_position,
  update_user_face,
  update_user_face2,
  on_http_user_face,
  loadHeadImg,
});

export type class_global_data = typeof g_the_global_data;

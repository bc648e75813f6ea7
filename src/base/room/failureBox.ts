// Tells the player that a packet of the room could not be handled.
import { isIOS } from '../../platform/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { showModal } from '../host/class_tools.ts';
import { HINTKICKUSERMESSAGE, MSG_SHOW_TIP_MESSAGE, SCENE_GAME } from '../vocabulary/index.ts';

/** In the host's box, which works whatever state the scene is in. The iOS host has none: there the scene shows it. */
export function showFailure(numbers: string, error: unknown) {
  console.error(`Room packet ${numbers} failed`, error);
  const text = `数据处理异常，请及时截图联系客服！(${numbers}), e=${error}`;
  if (!isIOS()) return showModal(text);
  const isAtTable = g_the_global_data.get_curr_scene() === SCENE_GAME;
  NotificationCenter.postNotification(isAtTable ? MSG_SHOW_TIP_MESSAGE : HINTKICKUSERMESSAGE, text);
}

// Tells the player that a packet of the room could not be handled.
import { now } from '../../engine/component.ts';
import { isIOS } from '../../platform/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { showModal } from '../host/class_tools.ts';
import { HINTKICKUSERMESSAGE, SCENE_GAME } from '../vocabulary/index.ts';

/** The latest failure, and how often it has come in a row, with no more than so much time between. */
const last = { packet: '', times: 0, at: 0 };
const ROW_MS = 30_000;

/**
 * In the host's box, which works whatever state the scene is in. The iOS host has none: there the scene shows it.
 * A table enters its room anew, which mends most. So it tells only of a packet that fails again, and of that once.
 */
export function showFailure(packet: string, numbers: string, error: unknown) {
  console.error(`Room packet ${numbers} failed`, error);
  const isAgain = packet === last.packet && now() - last.at < ROW_MS;
  Object.assign(last, { packet, times: isAgain ? last.times + 1 : 1, at: now() });
  const isAtTable = g_the_global_data.get_curr_scene() === SCENE_GAME;
  if (isAtTable && last.times !== 2) return;
  const text = `数据处理异常，请及时截图联系客服！(${numbers}), e=${error}`;
  if (isIOS()) NotificationCenter.postNotification(HINTKICKUSERMESSAGE, text);
  else showModal(text);
}

// What ends a visit when the application comes back from the background.
import { now, sound } from '../../engine/index.ts';
import { isIOS, isWeChatGame, platform } from '../../platform/index.ts';
import { g_the_web_socket } from '../gate/class_web_socket.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { logOnAgain } from '../logon/logOnAgain.ts';
import { SCENE_GAME } from '../vocabulary/index.ts';
import type { class_game_frame } from './class_game_frame.ts';

/** As usual: a visit ends with too long an absence. */
export const RELOAD_IF_LONG = 0;
/** The user is away choosing a picture, and may take as long as they like. */
export const RELOAD_NEVER = 1;
/** The user is away paying: what they bought shows only after a new logon. */
export const RELOAD_ALWAYS = 2;

/** These hosts cannot reload the application; there the logon scene starts it over. */
const logsOnAgain = () => isWeChatGame() || isIOS();

/** In milliseconds. */
export const allowedAbsence = () => (logsOnAgain() ? 600_000 : 60_000);

export function goToBackground(this: class_game_frame) {
  this.lastTime = now();
  sound.pauseAll();
}

export function comeBack(this: class_game_frame, absence: number) {
  console.debug(`重新返回游戏, reloadFlag=${this.reloadFlag}`);
  sound.resumeAll();
  // A new logon would throw out the other device in turn. The player is asked instead.
  if (g_the_web_socket.isElsewhere) return;
  const tooLong = this.lastTime !== 0 && absence * 1000 > this.backTime;
  if (tooLong ? this.reloadFlag === RELOAD_NEVER : this.reloadFlag !== RELOAD_ALWAYS) return;
  if (!logsOnAgain()) {
    this.isOver = true;
    return platform.restart();
  }

  if (!tooLong) this.reloadFlag = RELOAD_IF_LONG;
  else if (g_the_global_data.get_curr_scene() === SCENE_GAME) this.close_game();
  logOnAgain();
}

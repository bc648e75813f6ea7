/** A table without a screen, which writes down every call of the room and what it could see at that moment. */
import { class_game_frame } from '../src/base/class_game_frame.ts';
import { g_the_game_room } from '../src/base/class_game_room.ts';
import type { tagUserData } from '../src/base/GlobalDef.ts';
import { GBK2UTF8 } from '../src/base/text_codings.ts';

/**
 * The position is the value of cbUserStatus, so the order must stay: 0 reads "gone" and 3 reads
 * "ready".
 */
const STATUS = ['gone', 'free', 'sitting', 'ready', 'watching', 'playing', 'offline'];

/** A user's line reads: hook, user id, "@" and the chair ("~" for a watcher), and the status in the record. */
export class Witness extends class_game_frame {
  readonly heard: string[] = [];

  /** What was heard since the last call. */
  news() {
    // Empties the one shared array in place and hands out what it held, so a second call right
    // after gives an empty list.
    return this.heard.splice(0);
  }

  register() {
    // The room calls the hooks of the frame that is set here, so register before whatever a test
    // wants to hear.
    g_the_game_room.set_game_frame_callback(this);
  }

  override on_enter_room_start() {
    this.heard.push('entering');
  }

  override on_enter_room_finish(code: number, text: string, error: number) {
    // Code 0 is success and drops the other two values. Code 3 with error 7 and the text "full"
    // gives "failed 3 7 full".
    this.heard.push(code === 0 ? 'entered' : `failed ${code} ${error} ${text}`);
  }

  override StartGame() {
    this.heard.push('StartGame');
  }

  override on_game_user_enter(user: tagUserData, chair: number, watching: boolean) {
    this.note('enter', user, chair, watching);
  }

  override on_game_user_left(user: tagUserData, chair: number, watching: boolean) {
    this.note('left', user, chair, watching);
  }

  override on_game_user_status(user: tagUserData, chair: number, watching: boolean) {
    this.note('status', user, chair, watching);
  }

  override on_game_user_data(user: tagUserData, chair: number, watching: boolean) {
    // The base class handles the record first, and the gold is read from it afterwards.
    super.on_game_user_data(user, chair, watching);
    this.heard.push(`gold ${user.dwUserID} ${user.lGold}`);
  }

  override on_game_scene_message(status: number, watching: boolean) {
    return this.hear(`scene ${status}${watching ? ' watching' : ''}`);
  }

  override on_game_message(sub: number, data: DataView, size: number) {
    // As hear returns true, the base class is reached each time and its answer is the one
    // returned. The line is written before it acts.
    return this.hear(`game ${sub} ${size}`) && super.on_game_message(sub, data, size);
  }

  override on_game_user_chat(sender: tagUserData, text: Uint8Array) {
    return this.hear(`chat ${sender.dwUserID} ${GBK2UTF8(text)}`);
  }

  override on_system_message(type: number, text: Uint8Array) {
    return this.hear(`system ${type} ${GBK2UTF8(text)}`);
  }

  override on_game_close(text: string) {
    this.heard.push(`closed ${text}`);
  }

  /**
   * Returns true so that a hook can write its line and give the room its answer in one expression.
   */
  private hear(line: string) {
    this.heard.push(line);
    return true;
  }

  /**
   * User 7 on chair 2 with status 3 gives "enter 7@2 ready", or "enter 7~2 ready" when watching.
   * The status becomes text at once, so later changes to the record leave the line as it was.
   */
  private note(hook: string, user: tagUserData, chair: number, watching: boolean) {
    this.heard.push(`${hook} ${user.dwUserID}${watching ? '~' : '@'}${chair} ${STATUS[user.cbUserStatus]}`);
  }
}

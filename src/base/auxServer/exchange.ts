// One request to the aux server, on a connection of its own, with its own listener and values.

import { dispatch } from '../codec/dispatch.ts';
import { MDM_GP_AUXI, MDM_GP_LOGON, SUB_GP_MESSAGEBOX } from '../messages/plaza/CMD_Plaza.ts';
import type { SocketOwner } from '../wire/class_game_socket.ts';
import { addressesFor, FailOver } from '../wire/failOver.ts';
import { living, NO_CONNECTION, RESULT_UNKNOWN, TIMED_OUT } from '../wire/listeners.ts';
import { actions } from './actions.ts';
import type { class_game_aux_callback } from './callback.ts';
import type { class_game_aux } from './class_game_aux.ts';
import { auxReplies, ERROR_CODE_SIZE } from './replies.ts';

const PUMPS_PER_ADDRESS = 60;
/** How long the server may be silent: first when it is called, then when it is asked. */
const PATIENCE_SECONDS = 10;

export class Exchange implements SocketOwner {
  private readonly link = new FailOver(this, PUMPS_PER_ADDRESS);
  readonly isDeed;
  private readonly request;
  private readonly replies;
  private isSent = false;
  private silence = 0;

  constructor(
    private readonly aux: class_game_aux,
    action: number,
    public listener: class_game_aux_callback | null,
  ) {
    this.isDeed = actions[action]?.isDeed ?? false;
    this.request = actions[action]?.request(aux);
    this.replies = auxReplies(aux, this);
  }

  /** None once its scene has ended. */
  get callback() {
    return living(this.listener);
  }

  /** A question ends with the window that asks it. */
  get isWanted() {
    return this.isDeed || !this.listener || this.callback !== null;
  }

  /** A deed is the same whoever wants it. */
  equals(other: Exchange) {
    const isOneAsker = this.isDeed || this.listener === other.listener;
    return isOneAsker && JSON.stringify(this.request) === JSON.stringify(other.request);
  }

  /** A window wants only what it has asked last. */
  replaces(other: Exchange) {
    return !this.isDeed && !other.isDeed && this.listener === other.listener;
  }

  /** Calls the server. An exchange that was begun always ends, by an answer or with a text for its listener. */
  begin() {
    const isCalling = this.link.start(addressesFor(this.aux._str_address), this.aux._int_port);
    if (!isCalling) this.fail(NO_CONNECTION);
    return isCalling;
  }

  tellError(text: string) {
    this.callback?.on_notice_error?.(text, this.isDeed);
  }

  /** Nothing more is heard of it. */
  close() {
    this.link.socket.socket_close();
  }

  update(dt: number) {
    this.link.update(dt);
    this.silence += dt;
    if (this.silence > PATIENCE_SECONDS) this.lose(TIMED_OUT);
  }

  on_socket_connect(code: number) {
    if (code !== 0) return this.fail(NO_CONNECTION);
    this.isSent = true;
    this.silence = 0;
    if (this.request) this.link.socket.send_data2(MDM_GP_AUXI, ...this.request);
    else this.aux.onEnd(this);
  }

  on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    if (main !== MDM_GP_LOGON) return;
    // Whoever hears the answer may ask the next thing at once.
    if (sub === SUB_GP_MESSAGEBOX ? size > ERROR_CODE_SIZE : this.isAnswer(sub)) this.aux.onEnd(this);
    dispatch(this.replies, sub, data, size);
  }

  /** A browser reports a failed call as a close too. */
  on_socket_close() {
    if (this.isSent || !this.link.next()) this.lose(NO_CONNECTION);
  }

  /** An answer has the number of its request or the next. Others only bring news of the purse and the dress. */
  private isAnswer(sub: number) {
    const asked = this.request?.[0];
    return sub === asked || sub - 1 === asked;
  }

  private lose(text: string) {
    this.fail(this.isSent && this.isDeed ? RESULT_UNKNOWN : text);
  }

  private fail(text: string) {
    // Called again, it would still be asked.
    if (!this.isSent) this.close();
    if (this.aux.onEnd(this)) this.tellError(text);
  }
}

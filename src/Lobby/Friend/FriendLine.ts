/** Sends the friend service's requests, and pairs each reply with the oldest unanswered request of its command. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type JsonObject, textOf, wholeOf } from '../../base/text/json.ts';
import { UnicodeToUtf8 } from '../../base/text/textCodings.ts';

type User = { userid: number };
type Nothing = Record<string, never>;

/** By command, the keys that travel. */
export interface Requests {
  findid: User;
  find4num: { num: string; action: number };
  add4num: { num: string };
  addid: User;
  opreq: User & { opcode: number };
  delf: User;
  flist: Nothing;
  finfo: User;
  goodbad: User & { opcode: number };
  fchat: User & { msg: string };
  fsound: User & { url: string; time: number };
  fstat: Nothing;
  reqchat: Nothing;
  reqgamedata: User;
  sendgift: User & { pid: number };
}

export interface Outcomes {
  granted(reply: JsonObject): unknown;
  refused(reason: string): unknown;
  /** It did not go out, or the connection went before its reply. */
  lost?(): unknown;
}

/** With the zero that ends the text. */
const MOST_BYTES = 1024;

export const refusalIn = ({ rescode, resmsg }: JsonObject) => (wholeOf(rescode) ? textOf(resmsg) : undefined);

const NONE = -1;

const currentLogOn = () =>
  g_the_web_socket.m_bIsAuthSuccess && !g_the_web_socket.m_bAutoRecon ? g_the_web_socket.logOns : NONE;

export class FriendLine {
  private logOn = NONE;
  private awaited: { cmd: string; outcomes: Outcomes }[] = [];

  SendFriendWSMessage<Cmd extends keyof Requests>(cmd: Cmd, keys: Requests[Cmd], outcomes?: Outcomes) {
    const text = JSON.stringify({ cmd, type: 'friend', ...keys });
    this.watchGate();
    if (this.logOn === NONE || UnicodeToUtf8(text).length >= MOST_BYTES) return void outcomes?.lost?.();
    if (outcomes) this.awaited.push({ cmd, outcomes });
    g_the_web_socket.send(text);
  }

  /** A reply that nobody awaits is dropped. */
  answer(cmd: string, reply: JsonObject) {
    const index = this.awaited.findIndex((request) => request.cmd === cmd);
    if (index < 0) return;
    const [{ outcomes }] = this.awaited.splice(index, 1);
    const refusal = refusalIn(reply);
    if (refusal === undefined) outcomes.granted(reply);
    else outcomes.refused(refusal);
  }

  /** Call it every frame. In the background a log-on can be lost and made anew between two frames. */
  watchGate() {
    const logOn = currentLogOn();
    if (logOn === this.logOn) return;
    const wasOn = this.logOn !== NONE;
    this.logOn = logOn;
    if (wasOn) this.onLogOnLost();
  }

  protected onLogOnLost() {
    for (const { outcomes } of this.awaited.splice(0)) outcomes.lost?.();
  }
}

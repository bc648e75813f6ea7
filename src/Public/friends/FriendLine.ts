/** Sends the friend service's requests, and watches over the log-on that carries them. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { encodeField, FIELD_BYTES } from '../../base/gate/pieces.ts';
import { type JsonObject, textOf, wholeOf } from '../../base/text/json.ts';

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
  /** By the service or, with one of its own codes, by the client. */
  refused(reason: string, code: number): unknown;
}

const TOO_LONG = 1;

export const refusalIn = ({ rescode, resmsg }: JsonObject) => (wholeOf(rescode) ? textOf(resmsg) : undefined);

const NONE = -1;

const currentLogOn = () => (g_the_web_socket.m_bIsAuthSuccess ? g_the_web_socket.logOns : NONE);

export abstract class FriendLine {
  private logOn = NONE;

  protected abstract onLogOnLost(): void;

  /** What a panel asks for itself ends with that `asker`. */
  SendFriendWSMessage<Cmd extends keyof Requests>(
    cmd: Cmd,
    keys: Requests[Cmd],
    outcomes?: Outcomes,
    asker: object = this,
  ) {
    const command = { cmd, type: 'friend', ...keys };
    if (!outcomes) return g_the_web_socket.ask(command);
    const { granted, refused } = outcomes;
    if (encodeField(JSON.stringify(command)).length >= FIELD_BYTES) return void refused('内容太长，无法发送', TOO_LONG);
    g_the_web_socket.ask(command, asker, (reply) => {
      const refusal = refusalIn(reply);
      if (refusal === undefined) granted(reply);
      else refused(refusal, wholeOf(reply.rescode));
    });
  }

  /** Call it every frame. In the background a log-on can be lost and made anew between two frames. */
  watchGate() {
    const logOn = currentLogOn();
    if (logOn === this.logOn) return;
    const wasOn = this.logOn !== NONE;
    this.logOn = logOn;
    if (wasOn) this.onLogOnLost();
  }
}

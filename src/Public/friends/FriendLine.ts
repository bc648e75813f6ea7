/** Sends the friend service's requests, and watches over the log-on that carries them. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { commandText, type FriendCommand, type Heard, type Keys, type Refusal } from '../../base/gate/commands.ts';
import { encodeField, FIELD_BYTES } from '../../base/gate/pieces.ts';
import { type Suspect, textOf, wholeOf } from '../../base/text/json.ts';

export interface Outcomes<Cmd extends FriendCommand> {
  granted(reply: Heard<Cmd>): unknown;
  /** By the service or, with one of its own codes, by the client. */
  refused(reason: string, code: number): unknown;
}

const TOO_LONG = 1;

export const refusalIn = ({ rescode, resmsg }: Suspect<Refusal>) => (wholeOf(rescode) ? textOf(resmsg) : undefined);

const NONE = -1;

const currentLogOn = () => (g_the_web_socket.m_bIsAuthSuccess ? g_the_web_socket.logOns : NONE);

export abstract class FriendLine {
  private logOn = NONE;

  protected abstract onLogOnLost(): void;

  /** What a panel asks for itself ends with that `asker`. */
  SendFriendWSMessage<Cmd extends FriendCommand>(
    cmd: Cmd,
    keys: Keys<Cmd>,
    outcomes?: Outcomes<Cmd>,
    asker: object = this,
  ) {
    if (!outcomes) return g_the_web_socket.ask(cmd, keys);
    const { granted, refused } = outcomes;
    if (encodeField(commandText(cmd, keys)).length >= FIELD_BYTES) return void refused('内容太长，无法发送', TOO_LONG);
    g_the_web_socket.ask(cmd, keys, asker, (reply) => {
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

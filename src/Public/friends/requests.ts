/** Asks the friend service, and tells its refusals from its answers. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { FriendCommand, Heard, Keys, Refusal } from '../../base/gate/commands.ts';
import { type Suspect, textOf, wholeOf } from '../../base/text/json.ts';

interface Outcomes<Cmd extends FriendCommand> {
  granted(reply: Heard<Cmd>): unknown;
  /** By the service or, with one of its own codes, by the client. */
  refused(reason: string, code: number): unknown;
}

export const refusalIn = ({ rescode, resmsg }: Suspect<Refusal>) => (wholeOf(rescode) ? textOf(resmsg) : undefined);

/** What a panel asks for itself ends with that `asker`. */
export function SendFriendWSMessage<Cmd extends FriendCommand>(
  cmd: Cmd,
  keys: Keys<Cmd>,
  outcomes: Outcomes<Cmd>,
  asker: object = outcomes,
) {
  g_the_web_socket.ask(cmd, keys, asker, (reply) => {
    const refusal = refusalIn(reply);
    if (refusal === undefined) outcomes.granted(reply);
    else outcomes.refused(refusal, wholeOf(reply.rescode));
  });
}

/** What a service is: answers on any of the four roads by which a client asks. */
import type { CommandName, Keys } from '../src/base/gate/commands.ts';
import type { Suspect } from '../src/base/text/json.ts';
import type { Handlers } from './channel.ts';
import type { Session } from './gate/presence.ts';
import type { Account } from './people/accounts.ts';
import type { World } from './world.ts';

export interface RelayCall {
  /** Decoded, and covered by the signature. */
  params: URLSearchParams;
  /** The player who is logged on at this gate connection. Trust this, never the `numid` of the address. */
  account: Account | undefined;
  /** Settles with the next log-in at this gate connection. */
  nextLogIn(): Promise<Account>;
  /** For what must reach the client after the reply, as the notice of a reward that it adds by itself. */
  afterReply(fn: () => void): void;
}

export interface WebReply {
  rescode: number;
  resmsg?: string;
  [key: string]: unknown;
}

type Answer<Call> = (call: Call) => WebReply | Promise<WebReply>;

export interface Roads {
  /** Web requests that the gate relays, by path without the version prefix: "/game/notice". */
  relay?: Record<string, Answer<RelayCall>>;
  /** JSON commands of players who are logged on at the gate, by `cmd`. */
  gate?: { [Cmd in CommandName]?: (message: Suspect<Keys<Cmd>>, session: Session) => void };
  /** Requests to the aux server, by sub command. */
  aux?: Handlers;
  /** Direct HTTP, by method and path: "GET /mobile/getip.php". A path that ends in "/" takes the files in it. */
  direct?: Record<string, (request: Request) => Response | Promise<Response>>;
}

export type Service = (world: World) => Roads;

/** An answer that needs the player. The lobby may ask before the gate's log-in is through: the call then waits. */
export const forPlayer =
  (answer: Answer<RelayCall & { account: Account }>): Answer<RelayCall> =>
  ({ account, ...call }) =>
    account ? answer({ ...call, account }) : call.nextLogIn().then((account) => answer({ ...call, account }));

export const granted = (resdata?: unknown) => ({ rescode: 0 as const, resdata });
export const refused = (rescode: number, resmsg: string) => ({ rescode, resmsg });

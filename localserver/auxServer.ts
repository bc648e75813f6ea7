/** The aux server: one request a connection, answered by the service that takes its sub command. */

import type { RecordClass, WireRecord } from '../src/base/codec/index.ts';
import {
  CMD_GP_LogonError,
  MDM_GP_AUXI,
  MDM_GP_LOGON,
  SUB_GP_MESSAGEBOX,
} from '../src/base/messages/plaza/CMD_Plaza.ts';
import { type Channel, type Handlers, on } from './channel.ts';
import type { Account, Accounts } from './people/accounts.ts';
import { gbk } from './texts.ts';

export const auxServer = (handlers: Handlers) => (channel: Channel) => channel.route(MDM_GP_AUXI, handlers);

/** How a service answers. */
export interface AuxCall {
  account: Account;
  reply(sub: number, record: WireRecord): void;
  /** The client shows the text in a box. */
  refuse(text: string): void;
}

export function refuse(channel: Channel, text: string) {
  const box = new CMD_GP_LogonError({ lErrorCode: 1, szErrorDescribe: gbk(text, 127) });
  channel.send(MDM_GP_LOGON, SUB_GP_MESSAGEBOX, box);
}

/** The requests spell the user id in three ways. */
type WithDigest = WireRecord & { szPassWord1: string; userid?: number; userId?: number; dwUserID?: number };

/** A handler of a request that carries a digest. It runs only when that is the user's. */
export function onVerified<R extends WithDigest>(
  accounts: Accounts,
  Record: RecordClass<R>,
  handle: (request: R, call: AuxCall) => void,
) {
  return on(Record, (request, channel) => {
    const account = accounts.verify(request.userid ?? request.userId ?? request.dwUserID ?? 0, request.szPassWord1);
    if (!account) return refuse(channel, '账号验证失败，请重新登录');
    handle(request, {
      account,
      reply: (sub, record) => channel.send(MDM_GP_LOGON, sub, record),
      refuse: (text) => refuse(channel, text),
    });
  });
}

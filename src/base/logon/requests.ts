// The request with which each kind of logon introduces the user. No password or token leaves but as its digest.

import type { WireRecord } from '../codec/index.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { logonInfo } from '../global/identity.ts';
import { LOGON_TYPE } from '../lobby_define.ts';
import * as Plaza from '../messages/plaza/CMD_Plaza.ts';
import { toDigest } from '../text/password.ts';
import { md5 } from '../text/textCodings.ts';

/** Through another service's account: the chat platform's, or a phone number. */
const isOutsideKind = (kind: number) => kind > LOGON_TYPE.LOGON_KIND_3RD_START;

/** No screen registers an account by itself, so that kind has no request. */
export const canLogOnAs = (kind: number) =>
  kind === LOGON_TYPE.LOGON_KIND_TEMP || kind === LOGON_TYPE.LOGON_KIND_LOCAL || isOutsideKind(kind);

/** A guest's password is the visitor token. */
export function logonRequest(kind: number, szAccounts: string, password: string): [sub: number, request: WireRecord] {
  const client = { logoninfo: logonInfo(), dwClientIP: g_the_global_data._dw_real_ip };
  if (kind === LOGON_TYPE.LOGON_KIND_TEMP) {
    const guest = { szPassWord: md5(password), szLocalMac: g_the_global_data.m_strVisitorOpenId };
    return [Plaza.SUB_GP_AUTOREG2, new Plaza.CMD_GP_AutoReg2({ ...client, ...guest })];
  }
  const user = { ...client, szAccounts, szLocalMac: g_the_global_data.get_client_serial() };
  if (isOutsideKind(kind)) {
    const usertype = kind - LOGON_TYPE.LOGON_KIND_3RD_START;
    return [Plaza.SUB_GP_LOGIN3RD, new Plaza.CMD_GP_Login3rd({ ...user, szToken: md5(password), usertype })];
  }
  return [Plaza.SUB_GP_LOGON_ACCOUNTS2, new Plaza.CMD_GP_LogonByAccounts2({ ...user, szPassWord: toDigest(password) })];
}

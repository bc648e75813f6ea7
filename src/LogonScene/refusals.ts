/** The words for the logon server's refusals. */
import {
  ERC_GP_ACCOUNTS_NOT_EXIST,
  ERC_GP_AUTOREG_ERROR,
  ERC_GP_LONG_NULLITY,
  ERC_GP_PASSWORD_ERCOR,
} from '../base/messages/plaza/CMD_Plaza.ts';
import { withCode } from '../base/text/texts.ts';

/** From here on a code speaks of the server, not of the account. */
const FIRST_SERVER_CODE = 100;

/** `switches` where another account or password may help. */
export function wordRefusal(code: number, reason: string) {
  const switches = code < FIRST_SERVER_CODE && code !== ERC_GP_AUTOREG_ERROR;
  if (code === ERC_GP_ACCOUNTS_NOT_EXIST || code === ERC_GP_PASSWORD_ERCOR)
    return { switches, text: '请检查账号或者密码' };
  if (code === ERC_GP_LONG_NULLITY) return { switches, text: reason };
  return { switches, text: withCode(reason, code) };
}

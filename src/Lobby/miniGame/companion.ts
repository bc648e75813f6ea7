/** Hands the player over to the companion mini-program, where gifts are exchanged and purchases made. */
import { sha256 } from '@noble/hashes/sha2.js';
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js';
import { state } from '../../base/global/state.ts';
import { gettimestamp } from '../../base/util/time.ts';
import type { MiniGameRuntime } from '../../platform/index.ts';
import { settings } from '../../settings.ts';

export type CompanionPage = 'exchange' | 'recharge';

/** Proves the user to the servers, and tells neither the password nor its digest. */
export function handOverSign() {
  const time = gettimestamp();
  const { _int_user_id: id, _str_password_md5: digest } = state._the_user_data;
  return `${time}-${bytesToHex(sha256(utf8ToBytes(`${id}${time}${digest}${state._str_app_sign}`)))}`;
}

export function openCompanion(runtime: MiniGameRuntime, jump?: CompanionPage) {
  const record = JSON.stringify({
    kindid: 298,
    numid: `${state._the_user_data._int_user_id}`,
    sign: handOverSign(),
    jump,
  });
  const path = `pages/index/index?gameCustom=${record}`;
  return runtime.navigateToMiniProgram({ appId: settings.companionAppId, path, envVersion: 'trial' });
}

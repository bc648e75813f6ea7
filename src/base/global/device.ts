/** The device: its serial, battery and calendar day, and sharing a picture through the Android host. */
import { bytesToHex } from '@noble/hashes/utils.js';
import { AndroidHelper, sharedThrough } from '../../android/AndroidHelper.ts';
import { now } from '../../engine/component.ts';
import { platform } from '../../platform/index.ts';
import { md5 } from '../text/textCodings.ts';
import { state } from './state.ts';
import { get_uuid_value, set_uuid_value } from './store.ts';

const DAY = 86_400_000;
const PACKAGED_SHARE_PICTURE = 'assets/local/share.jpg';

/** Whole days since 1970 in UTC, for what happens once a day. */
export const get_day = () => Math.floor(now() / DAY);

export const get_dl = () => state.m_fDL;

export function JavaDLCallBack(level: string) {
  state.m_fDL = Number.parseFloat(level) || 0;
}

/** The machine id of a logon. It stays the same for a whole run, even when the stored one changes. */
export function get_client_serial() {
  state._str_client_serial ||= get_uuid_value('uuid');
  if (!state._str_client_serial) {
    state._str_client_serial = newSerial();
    set_uuid_value('uuid', state._str_client_serial);
  }
  return state._str_client_serial;
}

function newSerial() {
  const given = platform.android?.genDeviceID() || platform.ios?.get_udid();
  return given || md5(platform.miniGame ? String(now()) : timeBasedUuid());
}

/** Version 1, with a random node as there is no network address to be had. */
function timeBasedUuid() {
  const ticksSince1582 = (BigInt(Math.floor(now())) + 12_219_292_800_000n) * 10_000n;
  const time = ticksSince1582.toString(16).padStart(15, '0');
  const tail = crypto.getRandomValues(new Uint8Array(8));
  tail[0] = (tail[0] & 0x3f) | 0x80;
  tail[2] |= 1;
  const hex = bytesToHex(tail);
  return [time.slice(7), time.slice(3, 7), `1${time.slice(0, 3)}`, hex.slice(0, 4), hex.slice(4)].join('-');
}

export const get_wx_share_path = (name: string) => (name && platform.android?.getWxSharePath(name)) || '';

/** Shares the downloaded picture, or else the one that came with the application. True when it went through. */
export async function share_pic_to_wx(target = '0') {
  const { android, files } = platform;
  if (!android) return false;
  const path = get_wx_share_path(state._str_share_local_path);
  if (!files.exists(path)) {
    if (!files.exists(PACKAGED_SHARE_PICTURE)) return false;
    android.copyFile(PACKAGED_SHARE_PICTURE, path);
  }
  return sharedThrough((record) => AndroidHelper.wxShareImg(path, target, record));
}

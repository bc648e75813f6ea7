// How a client introduces itself.
import { i32, record } from '../../codec/index.ts';

export const CLIENT_PC = 1;
/** What this client sends, wherever it runs. */
export const CLIENT_MOBILE = 2;

export const AREA_ANDROID = 1;
export const AREA_IOS = 2;
export const AREA_ANDROID_H5 = 3;
/** What browsers of every system report. */
export const AREA_IOS_H5 = 4;
export const AREA_WECHAT_GAME = 5;

export const CHANNEL_APPSTORE = 1;
export const CHANNEL_APPLE_APPSTORE = 2;
export const CHANNEL_SET = 99;

export class tagUserLogonInfo extends record(20, {
  clienttype: i32(0),
  areaid: i32(4),
  channel: i32(8),
  kindid: i32(12), // the edition
  version: i32(16),
}) {}

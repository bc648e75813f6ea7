/** Who the client is to the servers: edition, platform, version and keys. */
import { type PlatformKind, platform } from '../../platform/index.ts';
import { editionSettings, isEditionKind } from '../../settings.ts';
import { AREA_ANDROID, AREA_IOS, AREA_IOS_H5, AREA_WECHAT_GAME } from '../messages/def/GlobalDef.ts';
import { state } from './state.ts';

/**
 * Typed by `PlatformKind`, so a new kind of platform does not compile until it has an area here. A
 * browser counts as `AREA_IOS_H5` on whatever device it runs.
 */
const areas: Record<PlatformKind, number> = {
  android: AREA_ANDROID,
  minigame: AREA_WECHAT_GAME,
  ios: AREA_IOS,
  web: AREA_IOS_H5,
};

/**
 * These getters read at the moment of the call, so `logonInfo` carries the values of the time a
 * request is built.
 */
export const get_area_id = () => areas[platform.kind];
export const get_kind_id = () => state._int_kindid;
export const get_client_mobile = () => state._int_client_mobile;
export const get_channel_id = () => state._int_channelid;
export const get_game_version = () => state._int_game_version;
export const get_game_sub_version = () => state._str_game_sub_version;
/**
 * The same function under a second name; `logonInfo` sends its number as `version`.
 */
export const get_version = get_game_version;
export const get_keyword = () => state._str_game_name;
export const get_app_key = () => state._str_app_key;
export const get_app_sign = () => state._str_app_sign;
export const get_comment_address = () => state._str_comment_url;

/**
 * Changes only the memory: nothing is stored or announced, and the next `logonInfo` has the new
 * channel.
 */
export function set_channel_id(channel: number) {
  state._int_channelid = channel;
}

/** The edition's id at the reporting service. */
export const getAppid = () => (isEditionKind(state._int_kindid) ? editionSettings(state._int_kindid).reportId : '');

/** The `logoninfo` member of every logon and gate request. */
export const logonInfo = () => ({
  clienttype: get_client_mobile(),
  areaid: get_area_id(),
  channel: get_channel_id(),
  kindid: get_kind_id(),
  version: get_version(),
});

/** The settings that are mirrored between the global data and the store's `config` table. */
import { settings } from '../../settings.ts';
import { class_tools } from '../host/class_tools.ts';
import { struct_active_info } from '../lobby_define.ts';
import { type JsonObject, parseObject, rowsIn, textOf, wholeOf, wholesOf } from '../text/json.ts';
import { base64_decode, base64_encode } from '../text/textCodings.ts';
import { state } from './state.ts';
import { get_config_value, set_config_value } from './store.ts';

/** The key and the default of each number. */
const numbers = {
  _float_music_volume: ['music_volume', state._str_default_music_volume],
  _float_effects_volume: ['effects_volume', state._str_default_effects_volume],
  _int_dub: ['dub', state._str_default_dub],
  _int_room_default: ['room_default', '1'],
  _int_active_version: ['active_version', '0'],
  _int_pop_up_time: ['pop_up_time', '0'],
  _int_share_today: ['share_today', '0'],
  _int_protocol_id: ['protocol_id', '1'],
  _int_share_day: ['share_day', '0'],
  _int_notice_day: ['notice_day', '0'],
  _int_cache_clear_day: ['cache_clear_day', '0'],
  _int_mission_id: ['mission_id', '0'],
  _int_gameloadingmsg_day: ['loadingmsg_day', '0'],
} as const;

type Mirrored = keyof typeof numbers;

const store = (field: Mirrored) => set_config_value(numbers[field][0], state[field]);

/** A getter, and a setter that changes only the memory. */
const remembered = (field: Mirrored | '_int_pop_up_location') =>
  [
    () => state[field],
    (value: number) => {
      state[field] = value;
    },
  ] as const;

/** A getter, and a setter that stores at once. */
const stored = (field: Mirrored) =>
  [
    () => state[field],
    (value: number) => {
      state[field] = value;
      store(field);
    },
  ] as const;

export const [get_music_volume, set_music_volume] = remembered('_float_music_volume');
export const [get_effects_volume, set_effects_volume] = remembered('_float_effects_volume');
export const [get_dub, set_dub] = remembered('_int_dub');
export const [get_pop_up_location, set_pop_up_location] = remembered('_int_pop_up_location');
export const [get_room_default, set_room_default] = stored('_int_room_default');
export const [get_active_version, set_active_version] = stored('_int_active_version');
export const [get_pop_up_time, set_pop_up_time] = stored('_int_pop_up_time');
export const [get_share_today, set_share_today] = stored('_int_share_today');
export const [get_curr_protocol_id, set_curr_protocol_id] = stored('_int_protocol_id');
export const [get_share_day, set_share_day] = stored('_int_share_day');
export const [get_notice_day, set_notice_day] = stored('_int_notice_day');
export const [get_cache_clear_day, set_cache_clear_day] = stored('_int_cache_clear_day');
export const [get_mission_id, set_mission_id] = stored('_int_mission_id');
export const [get_gameloadingmsg_day, set_gameloadingmsg_day] = stored('_int_gameloadingmsg_day');

/** Stores the sound settings, which change too often to be stored by their setters. */
export function save() {
  for (const field of ['_float_music_volume', '_float_effects_volume', '_int_dub'] as const) store(field);
}

/** Reads all of them from the store. */
export function load_preferences() {
  for (const field of Object.keys(numbers) as Mirrored[]) {
    const [key, fallback] = numbers[field];
    const value = Number.parseFloat(get_config_value(key, fallback));
    if (!Number.isFinite(value)) state[field] = Number(fallback);
    else state[field] = field.startsWith('_int_') ? Math.trunc(value) : value;
  }
  loadActivities();
  loadRoomList();
  loadIpList();
}

/** The released version: features stay hidden while the client's own is greater. */
export function get_business_version() {
  if (state._int_game_version >= 1000) return state._int_game_version;
  return wholeOf(state._str_release_server_version || get_config_value('business_version', '0'));
}

export function set_business_version(version: string) {
  state._str_release_server_version = version;
  set_config_value('business_version', version);
}

export const isUnreleased = () => state._int_game_version > get_business_version();

// The lobby's game order

export const get_room_list = () => state._str_room_list;

export function set_room_list(kinds: string) {
  state._str_room_list = kinds;
  set_config_value('room_list', kinds);
}

/** Games new in the edition come first, dropped ones go, and the rest keep the user's order. */
function loadRoomList() {
  state._str_room_list = get_config_value('room_list', state._str_default_room_list);
  const [own, offered] = [wholesOf(state._str_room_list), wholesOf(state._str_default_room_list)];
  const added = offered.filter((kind) => !own.includes(kind));
  const kept = own.filter((kind) => offered.includes(kind));
  if (added.length || kept.length < own.length) set_room_list([...added, ...kept].join(','));
}

// The server addresses

/** Scrambles a text, and unscrambles a scrambled one. */
function scramble(text: string) {
  const codes = text.split('').map((sign) => sign.charCodeAt(0));
  class_tools.Makecode(codes, settings.listKey, codes.length);
  return codes.map((code) => String.fromCharCode(code)).join('');
}

export function set_ip_list(addresses: string) {
  state._str_ip_list = addresses;
  set_config_value('iplist', base64_encode(scramble(addresses)));
}

function loadIpList() {
  state._str_ip_list = scramble(base64_decode(get_config_value('iplist')));
  if (!state._str_ip_list) set_ip_list(state._str_default_ip_list);
}

// Activities

/** The members of an activity, from the server's list or the store. */
export const activityOf = ({ id, index, title, img, url, imgver, flag, isdown }: JsonObject | struct_active_info) => ({
  id: wholeOf(id),
  index: wholeOf(index),
  title: textOf(title),
  img: textOf(img),
  url: textOf(url),
  imgver: wholeOf(imgver),
  flag: wholeOf(flag),
  isdown: wholeOf(isdown),
});

export const get_active_info = (index: number) => state.m_MapActiveInfo.find(index) ?? new struct_active_info();

export function add_active_info(index: number, activity: struct_active_info) {
  state.m_MapActiveInfo.add(index, activity);
}

/** Stores the whole list. */
export const set_active_info = () =>
  set_config_value('active_info', JSON.stringify({ info: state.m_MapActiveInfo.values().map(activityOf) }));

function loadActivities() {
  const kept = parseObject(get_config_value('active_info'));
  if (!Array.isArray(kept?.info)) return;
  state.m_MapActiveInfo.clear();
  for (const activity of rowsIn(kept.info).map(activityOf))
    add_active_info(activity.index, Object.assign(new struct_active_info(), activity));
}

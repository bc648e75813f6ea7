/** Which games get a tile and which rooms a card. The records are the room list's own: read them, never write. */
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { isUnreleased } from '../../base/global/preferences.ts';
import type { struct_room_data } from '../../base/lobby_define.ts';
import { ROOMMODE_NOCHEAT, STATION_FRIEND } from '../../base/messages/def/GlobalDef.ts';
import { asNumber, asObject, parseJson, wholesOf } from '../../base/text/json.ts';
import { gameHas } from '../../base/vocabulary/games.ts';
import { hasScene } from '../../engine/index.ts';
import { DRUMLOW, isHomeMahjong } from '../../Public/edition.ts';
import { isWeChatGame } from '../../platform/index.ts';

export const GASHAPON = 314;
export const CHARM_CONTEST = 318;
export const LANDLORD = 106;
export const TWO_LANDLORD = 110;
const DRUMLOW_LANDLORD = 102;
/** Its rooms may have any station. */
const BOMB_GAME = 115;

/** The landlord games each show the first room of a sibling. */
const COMPANIONS: Partial<Record<number, number>> = { [LANDLORD]: TWO_LANDLORD, [TWO_LANDLORD]: DRUMLOW_LANDLORD };
const HIDDEN_FROM_ALL = 999;
/** Below it a player is a beginner, unless the hide list names another for the game. */
const USUAL_EXPERIENCE = 10;
/** A room's "maxversion" hides it from the versions between that and this one. */
const LAST_CAPPED_VERSION = 110;

/** On a game that has no table here. */
export const SOON = '敬请期待';
export const NO_TABLE = `该游戏暂未开放，${SOON}`;

export const FIRST_SPECIAL_STATION = 100;
export const isSpecial = ({ _int_station: station }: struct_room_data) =>
  station >= FIRST_SPECIAL_STATION && station < FIRST_SPECIAL_STATION + 10;

export const isGameKind = (selector: number) => selector >= 100 && selector <= 999;

/** The scene of a game's table; none where this client does not have it. */
export function tableSceneOf(kind: number) {
  const scene = g_config.m_MapGameScene.find(kind);
  return scene && hasScene(scene) ? scene : undefined;
}

/** Where the game for three has no table, its page starts with the one for two. */
export const openableKind = (kind: number) => (kind === DRUMLOW_LANDLORD && !tableSceneOf(kind) ? TWO_LANDLORD : kind);

export const roomsOf = (kind: number) =>
  g_the_global_data._vector_room_data.filter((room) => room._int_game_id === kind);

/** A position is kind × 1000 + room id. */
export const positionOf = (room: struct_room_data) => room._int_game_id * 1000 + room._int_room_id;
export const roomAt = (position: number) =>
  g_the_global_data._vector_room_data.find((room) => positionOf(room) === position);

/** What the server says about a room's card; nothing where that is no JSON. */
export function ruleOf({ _str_rule }: struct_room_data) {
  const rule = _str_rule ? parseJson(_str_rule) : {};
  return rule === undefined ? undefined : (asObject(rule) ?? {});
}

/** Whether the game gets a tile. */
export function find_room_list(kind: number) {
  if (!g_the_global_data.find_room_list(kind)) return false;
  const leastExperience = g_the_global_data.m_MapHideList.find(kind);
  if (leastExperience === null) return true;
  if (leastExperience === HIDDEN_FROM_ALL) return false;
  if (isWeChatGame() && g_the_global_data.get_kind_id() === DRUMLOW && kind !== DRUMLOW && isUnreleased()) return false;
  return g_the_global_data._the_user_data._int_experience >= leastExperience;
}

export const gameOrder = () => wholesOf(g_the_global_data.get_room_list());
export const listedGames = () => gameOrder().filter(find_room_list);

/** The games for which the player may open a friend room. A beginner is offered only the edition's own mahjong. */
export const creatableGames = () =>
  g_config.m_vSelectGame.filter((kind) => {
    if (kind === TWO_LANDLORD) return false;
    const { _the_user_data: user, m_MapHideList: hideList } = g_the_global_data;
    const isBeginner = user._int_experience < (hideList.find(kind) ?? USUAL_EXPERIENCE);
    return isBeginner ? isHomeMahjong(kind) : g_the_global_data.find_room_list(kind, true);
  });

function hasListedStation(room: struct_room_data) {
  if (room._int_game_id === BOMB_GAME) return room._int_station !== STATION_FRIEND;
  return room._int_station < STATION_FRIEND || isSpecial(room) || room._int_room_mode === ROOMMODE_NOCHEAT;
}

function suitsVersion(room: struct_room_data) {
  const [rule, version] = [ruleOf(room), g_the_global_data.get_version()];
  const hiddenFrom = asNumber(rule?.maxversion) ?? Infinity;
  return rule !== undefined && (version < hiddenFrom || version > LAST_CAPPED_VERSION);
}

export const listedRooms = (kind: number) => roomsOf(kind).filter(hasListedStation).filter(suitsVersion);

export function companionRoom(kind: number) {
  const sibling = COMPANIONS[kind] ?? 0;
  if (!tableSceneOf(sibling)) return undefined;
  const room = roomsOf(sibling).findLast(({ _int_station }) => _int_station === 1);
  return room?._int_room_id ? room : undefined;
}

/** The game whose create-room form the friend-room card opens; 0 for a game without that card. */
export function friendRoomKind(kind: number) {
  if (isWeChatGame() || !gameHas(kind, 'friendRooms')) return 0;
  return kind === TWO_LANDLORD && g_the_global_data.get_kind_id() === DRUMLOW ? DRUMLOW_LANDLORD : kind;
}

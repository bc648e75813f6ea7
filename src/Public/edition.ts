/** Which edition and which build this is, for the screens that differ by it. */
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { MARKECT_TYPE } from '../base/lobby_define.ts';
import { isAndroid, platform } from '../platform/index.ts';

// The editions, as `get_kind_id` names them
export const CORVALE = 298;
export const DRUMLOW = 205;
export const ELMSBY = 299;

/** An edition has the number of its own mahjong. */
export const isHomeMahjong = (kind: number) => [CORVALE, DRUMLOW, ELMSBY].includes(kind);

export const isMarketBuild = () => isAndroid() && g_the_global_data.m_MarkectType === MARKECT_TYPE.MT_HUAWEI;

/** The mini-game runtime allows no payment on iOS, nor a word about one. */
export const maySell = () => platform.miniGame?.system !== 'ios';

/** The rules of one table: those of the gold rooms, or what a friend room's owner chose. */
import {
  PLAY_FOUR_PEOPLE,
  PLAY_GENNERAL_RULE,
  PLAY_MI_YI_RULE,
  PLAY_THREE_PEOPLE,
  PLAY_TWO_PEOPLE,
} from '../../../src/mahjong/common/GameData.ts';
import { GET_MAH_TYPE, g_pAllMahs, MT_SUO, MT_TONG, MT_WAN } from '../../../src/mahjong/MJDef.ts';
import type { GameTable } from '../../room/game.ts';

/** Whether a winner has to lack a suit: not at all, for a fan, or always. */
export const Lack = { never: 0, forFan: 1, always: 2 } as const;

export interface Rules {
  chairs: readonly number[];
  suits: readonly number[];
  lack: number;
  /** Edge, gap and single waits are worth a fan. */
  paysNarrowWaits: boolean;
  /** The highest multiple of a win, before the factors of singing and dancing. */
  cap: number;
  playStyle: number;
}

export const GOLD_RULES: Rules = {
  chairs: [0, 1, 2, 3],
  suits: [MT_TONG, MT_WAN, MT_SUO],
  lack: Lack.always,
  paysNarrowWaits: false,
  cap: 16,
  playStyle: PLAY_GENNERAL_RULE,
};

/** With two suits only, no discard row outgrows its places. */
const SMALL_TABLE = { suits: [MT_TONG, MT_SUO], lack: Lack.never };
const STYLES: Record<number, Partial<Rules>> = {
  [PLAY_THREE_PEOPLE]: { ...SMALL_TABLE, chairs: [0, 1, 2] },
  [PLAY_TWO_PEOPLE]: { ...SMALL_TABLE, chairs: [0, 2] },
};
const TWO_PLAYER_ROOM = 6;
const HIGHEST_CAP = 1024;

export function rulesOf({ series, info }: Pick<GameTable, 'series' | 'info'>): Rules {
  if (!series) return { ...GOLD_RULES, ...(info.id === TWO_PLAYER_ROOM ? STYLES[PLAY_TWO_PEOPLE] : {}) };
  const playStyle = series.option('mj', PLAY_GENNERAL_RULE, PLAY_MI_YI_RULE, PLAY_GENNERAL_RULE);
  return {
    ...GOLD_RULES,
    lack: series.option('que', GOLD_RULES.lack, Lack.always, Lack.never),
    paysNarrowWaits: playStyle === PLAY_GENNERAL_RULE && series.option('bkd', 0, 1) === 1,
    cap: series.option('fd', GOLD_RULES.cap, HIGHEST_CAP),
    playStyle,
    ...STYLES[series.option('style', PLAY_FOUR_PEOPLE, PLAY_TWO_PEOPLE)],
  };
}

export const deckOf = ({ suits }: Rules) => g_pAllMahs.filter((tile) => suits.includes(GET_MAH_TYPE(tile)));
export const allowsSinging = ({ playStyle }: Rules) => playStyle !== PLAY_MI_YI_RULE;
export const showsKongTile = ({ playStyle }: Rules) => playStyle === PLAY_MI_YI_RULE;

export function ruleText(rules: Rules, { series, base }: Pick<GameTable, 'series' | 'base'>) {
  const terms = [
    `${'二三四'[rules.chairs.length - 2]}人`,
    rules.suits.length < 3 ? '两房牌' : ['不缺', '选缺', '必缺'][rules.lack],
    rules.paysNarrowWaits && '边卡吊翻倍',
    !allowsSinging(rules) && '亮杠牌 不唱歌',
    `${rules.cap}倍封顶`,
    series && `${series.length}局 底注${base} ${series.isForGold ? '金币结算' : '积分结算'}`,
  ];
  return terms.filter(Boolean).join(' ');
}

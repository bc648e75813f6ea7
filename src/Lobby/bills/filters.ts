/** What the bill list can be narrowed to, and who may look how far back. */
import { getVIPLevel } from '../../base/global/ownUser.ts';
import { gameHas, games } from '../../base/vocabulary/games.ts';

export interface Choice {
  /** Of its node. */
  name: string;
  data: string;
  text: string;
  value: number;
}

export const DATES: Choice[] = [
  { name: 'today', data: 'today', text: '今天', value: 1 },
  { name: 'yestoday', data: 'yestoday', text: '昨天', value: 2 },
  { name: '7day', data: '7day', text: '近7天', value: 3 },
  { name: '15day', data: '15day', text: '近15天', value: 4 },
];

/** Where games share a heading, the last one stands for all. */
const headings = new Map(
  games.flatMap(({ kind, name = '', billedAs = name }) => (gameHas(kind, 'bills') ? [[billedAs, kind]] : [])),
);

export const GAMES: Choice[] = [
  { name: 'all', data: 'allGame', text: '全部游戏', value: 0 },
  ...Array.from(headings, ([text, value]) => ({ name: `${value}`, data: `${value}`, text, value })),
];

const PROMPTS: Record<'none' | 'month' | 'year', Partial<Record<number, string>>> = {
  none: {
    2: '您还不是会员，昨日账单需要月会员才能查看，是否立即成为会员？',
    3: '您还不是会员，近7天账单需要月会员才能查看，是否立即成为会员？',
    4: '您还不是会员，近15天账单需要年会员才能查看，是否立即成为年会员？',
  },
  month: { 4: '您还不是年会员，近15天账单需要年会员才能查看，是否立即成为年会员？' },
  year: {},
};

/** What the player is asked in place of a range that is locked for them. */
export function promptFor(dateType: number) {
  const membership = getVIPLevel();
  return PROMPTS[membership ? membership.vipType : 'none'][dateType];
}

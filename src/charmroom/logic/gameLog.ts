// The game log: how much charm each kind of game has brought.
import { TASKS_KIND } from '../../base/vocabulary/contest.ts';
import { gameNames } from '../../base/vocabulary/games.ts';

const NAMES: Partial<Record<number, string>> = { ...gameNames, [TASKS_KIND]: '福袋任务', 106: '四川斗地主' };

/** From "298,120|0,-30", the highest first. An entry that cannot be read is left out. */
export function readGameLog(text: string) {
  const entries = text.split('|').flatMap((entry) => {
    const [, kind, charm] = entry.match(/^(\d{1,9}),([-+]?\d{1,15})$/)?.map(Number) ?? [];
    return charm === undefined ? [] : { kind, charm, name: NAMES[kind] ?? '其它游戏' };
  });
  return entries.sort((a, b) => b.charm - a.charm);
}

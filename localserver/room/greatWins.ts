/** Tells all tables of a room of a great win. */
import { SMT_BROADCAST_INFO } from '../../src/base/messages/game/CMD_Game.ts';
import type { GameTable } from './game.ts';

const GREAT_MULTIPLE = 32;

/** `multiples` are by chair, and negative for a loser. The highest winner is named. */
export function announceGreatWin({ world, seats, present }: GameTable, multiples: readonly number[]) {
  const best = Math.max(...multiples);
  const winner = seats[multiples.indexOf(best)];
  if (!world.company || !winner || best < GREAT_MULTIPLE) return;
  for (const viewer of present)
    viewer.notify(`恭喜${winner.account.nickname}以${best}倍赢下一局！`, SMT_BROADCAST_INFO);
}

/** How much one player may do to another's charm in a day, and where a player's charm came from. */

import type { World } from '../world.ts';
import type { Account } from './accounts.ts';
import { isPlayed } from './cast.ts';
import { accountShare } from './shares.ts';

/** Up and down count alike. */
const DAILY_LIMIT = 10_000;
const DAY = 86_400;
/** The players' day begins eight hours before that of the clock. */
const ZONE = 8 * 3600;

export const dayOf = (now: number) => Math.floor((now + ZONE) / DAY);

/** By receiver. */
const changesOf = accountShare('charmChanges', () => ({ day: 0, made: {} as Partial<Record<number, number>> }));

/** Books the change and gives it: in full, or 0 once the giver has reached the day's limit for this receiver. */
export function changeCharm({ accounts, clock }: World, giver: Account, receiver: Account, charm: number) {
  const changes = changesOf(giver);
  const day = dayOf(clock.now());
  if (changes.day !== day) Object.assign(changes, { day, made: {} });
  const made = changes.made[receiver.id] ?? 0;
  if (made >= DAILY_LIMIT) return 0;
  changes.made[receiver.id] = made + Math.abs(charm);
  accounts.book(receiver, { charm });
  return charm;
}

/** `byKind` is what tables and tasks brought; `throws` what others threw in the contest's room, newest first. */
export const charmLogOf = accountShare('charmLog', () => ({
  byKind: {} as Record<number, number>,
  throws: [] as { from: number; charm: number }[],
}));

export function logCharm(account: Account, kind: number, charm: number) {
  if (!charm || isPlayed(account.id)) return;
  const { byKind } = charmLogOf(account);
  byKind[kind] = (byKind[kind] ?? 0) + charm;
}

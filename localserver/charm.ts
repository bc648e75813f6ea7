/** How much one player may do to another's charm in a day. */
import type { Account } from './accounts.ts';
import { accountShare } from './shares.ts';
import type { World } from './world.ts';

/** Up and down count alike. */
const DAILY_LIMIT = 10_000;
const DAY = 86_400;
/** The players' day begins eight hours before that of the clock. */
const ZONE = 8 * 3600;

/** By receiver. */
const changesOf = accountShare('charmChanges', () => ({ day: 0, made: {} as Partial<Record<number, number>> }));

/** Books the change and gives it: in full, or 0 once the giver has reached the day's limit for this receiver. */
export function changeCharm({ accounts, clock }: World, giver: Account, receiver: Account, charm: number) {
  const changes = changesOf(giver);
  const day = Math.floor((clock.now() + ZONE) / DAY);
  if (changes.day !== day) Object.assign(changes, { day, made: {} });
  const made = changes.made[receiver.id] ?? 0;
  if (made >= DAILY_LIMIT) return 0;
  changes.made[receiver.id] = made + Math.abs(charm);
  accounts.book(receiver, { charm });
  return charm;
}

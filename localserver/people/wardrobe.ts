/** The items that a player owns, and the dress that they wear. */
import { membershipOfOrder } from '../../src/base/model/membership.ts';
import { DRESS_FAMILIES, DRESSES, type Source } from '../../src/base/vocabulary/dress.ts';
import { itemFamily, TXK_MOREN } from '../../src/base/vocabulary/items.ts';
import { type Account, membership, wear } from './accounts.ts';

/** So many of the longest entries fit the reply's 1024 bytes. */
const PAGE = 32;
/** In place of the seconds left. */
const NO_END = -999;

/** What a membership brings for as long as it runs. */
function membersDress(account: Account, now: number): Account['items'] {
  const { order, secondsLeft } = membership(account, now);
  const { vipType, level } = membershipOfOrder(order);
  const isYear = vipType === 'year';
  const brings: Partial<Record<Source, boolean>> = { month: true, year: isYear, year5: isYear && level >= 5 };
  const held = { count: 1, until: account.memberUntil };
  return Object.fromEntries(DRESSES.filter(({ source }) => secondsLeft && brings[source]).map(({ id }) => [id, held]));
}

/** What is neither used up nor run out. */
export const ownedItems = (account: Account, now: number) =>
  Object.entries<Account['items'][number]>({ ...membersDress(account, now), ...account.items })
    .map(([id, held]) => ({ id: Number(id), ...held }))
    .filter(({ count, until }) => count > 0 && (!until || until > now));

/** One item of each family. What has run out is taken off here, and the default is worn again. */
export function wornDress(account: Account, now: number) {
  const owned = ownedItems(account, now).map(({ id }) => id);
  for (const {
    items: [plain],
  } of DRESS_FAMILIES)
    if (!account.dress.some((id) => itemFamily(id) === itemFamily(plain.id) && owned.includes(id)))
      wear(account, plain.id);
  return account.dress;
}

export const wornFrame = (account: Account, now: number) =>
  wornDress(account, now).find((item) => itemFamily(item) === itemFamily(TXK_MOREN)) ?? 0;

/** Adds to what is left of an item that runs out. One without an end keeps none. */
export function addTime(account: Account, item: number, seconds: number, now: number) {
  const left = ownedItems(account, now).find(({ id }) => id === item);
  if (left?.until !== 0) account.items[item] = { count: 1, until: Math.floor(left?.until ?? now) + seconds };
}

/** The owned items, each as id, count and seconds left, in the pieces in which the aux and room servers list them. */
export function itemPages(account: Account, now: number) {
  const entries = ownedItems(account, now).map(({ id, count, until }) => [
    id,
    count,
    until ? Math.ceil(until - now) : NO_END,
  ]);
  const sendCount = Math.max(1, Math.ceil(entries.length / PAGE));
  return Array.from({ length: sendCount }, (_, index) => {
    const page = entries.slice(index * PAGE, (index + 1) * PAGE);
    return { nUserID: account.id, size: page.length, sendCount, index, items: page.join('|') };
  });
}

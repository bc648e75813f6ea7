/** Lists of people as the servers' replies carry them. */

import { memberMonths } from '../room/messages.ts';
import { base64 } from '../texts.ts';
import type { World } from '../world.ts';
import type { Account } from './accounts.ts';
import { portraitOf } from './cast.ts';
import { wornFrame } from './wardrobe.ts';

/** What every message about a person in a list tells. */
export const looksOf = ({ clock }: World, account: Account) => ({
  frameItemId: wornFrame(account, clock.now()),
  memberOrder: memberMonths(account, clock.now()),
  nickName: base64(account.nickname),
  faceUrl: account.faceUrl || portraitOf(account.id),
});

/** A page beyond either end gives the nearest one. */
export function pageOf<Row>(all: readonly Row[], wanted: number, size: number) {
  const pages = Math.ceil(all.length / size);
  const page = Math.max(1, Math.min(wanted, pages));
  return { page, pages, rows: all.slice((page - 1) * size, page * size) };
}

/** The members of each row under their names with its number: `nickName0`, `nickName1`. */
export const numbered = <Row>(rows: readonly Row[], membersOf: (row: Row) => object): object =>
  Object.fromEntries(
    rows.flatMap((row, i) => Object.entries(membersOf(row)).map(([name, value]) => [name + i, value])),
  );

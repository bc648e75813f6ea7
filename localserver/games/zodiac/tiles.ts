/** The tiles that a player has collected, which stay with the account. */
import { MALLET_COUNT, SET_SIZE, struct_game_mah_data } from '../../../src/zodiac/logic/GameMessage315.ts';
import type { Account, Accounts } from '../../people/accounts.ts';
import { accountShare } from '../../people/shares.ts';

const collectionsOf = accountShare('zodiacTiles', (): Partial<Record<number, number[][]>> => ({}));

/** A list for each mallet, to be changed in place. */
export function tilesOf(account: Account, room: number) {
  const collections = collectionsOf(account);
  collections[room] ??= Array.from({ length: MALLET_COUNT }, () => []);
  return collections[room];
}

export function seedTiles(accounts: Accounts) {
  accounts.seedOnce('zodiacTiles', () =>
    tilesOf(accounts.ready('player1'), 1).splice(0, 2, [0x23, 0x23, 0x23], [0x22, 0x25]),
  );
}

/** With a `hole`, the newest tile flies in from there. */
export const tileRecord = (rows: readonly number[][], hole?: number) =>
  new struct_game_mah_data({
    nCount: rows.map(({ length }) => length),
    bMah: rows.map((row) => Array.from({ length: SET_SIZE }, (_, place) => row[place] ?? 0)),
    nIndex: hole ?? 0,
    isAni: +(hole !== undefined),
  });

/** Counting, removing, sorting and shuffling. Every list comes with the number of its entries that count. */
import {
  GET_MAH_TYPE,
  INVALID_MAH,
  IS_VALID_MAH,
  MAH_BAI_BAN,
  MAH_INDEX_COUNT,
  MT_SUO,
  MT_TONG,
  MT_WAN,
} from '../MJDef.ts';

export type Tiles = readonly number[];

const SHUFFLE_SWAPS = 1000;

function countOf(tiles: Tiles, count: number, counts: (tile: number) => boolean) {
  let found = 0;
  for (let i = 0; i < count && i < tiles.length; i++) if (counts(tiles[i])) found++;
  return found;
}

function sortBy(tiles: number[], count: number, key: (tile: number) => number) {
  tiles.splice(0, count, ...tiles.slice(0, count).sort((a, b) => key(a) - key(b)));
}

function tally(tiles: Tiles, count: number, table: number[], slotOf: (tile: number) => number) {
  for (let slot = 0; slot < MAH_INDEX_COUNT; slot++) table[slot] = 0;
  for (let i = 0; i < count; i++) table[slotOf(tiles[i])]++;
  return table;
}

export class Gamelogic {
  /** The wildcard. */
  m_bCaiShen = INVALID_MAH;

  SetCaiShen(tile: number) {
    this.m_bCaiShen = tile;
  }

  /** The wildcard counts as 0, and the white dragon stands in for the tile that became the wildcard. */
  GetLogicValue(tile: number) {
    if (!IS_VALID_MAH(this.m_bCaiShen)) return tile;
    if (tile === this.m_bCaiShen) return 0;
    return tile === MAH_BAI_BAN ? this.m_bCaiShen : tile;
  }

  RandMah(tiles: number[], count: number) {
    const anywhere = () => Math.floor(Math.random() * count);
    for (let swap = 0; swap < SHUFFLE_SWAPS; swap++) {
      const [a, b] = [anywhere(), anywhere()];
      [tiles[a], tiles[b]] = [tiles[b], tiles[a]];
    }
  }

  SortMah(tiles: number[], count: number) {
    sortBy(tiles, count, (tile) => this.GetLogicValue(tile));
  }

  /** The wildcard keeps the place of its own kind. */
  SortMah2(tiles: number[], count: number) {
    sortBy(tiles, count, (tile) => (tile === this.m_bCaiShen ? tile : this.GetLogicValue(tile)));
  }

  /** The tiles of this type come last. */
  SortMah3(tiles: number[], count: number, type: number) {
    sortBy(tiles, count, (tile) => this.GetLogicValue(tile) + (GET_MAH_TYPE(tile) === type ? 0x100 : 0));
  }

  DeleteMah(tiles: number[], count: number, tile: number) {
    const at = tiles.indexOf(tile);
    if (at < 0 || at >= count) return false;
    tiles.splice(at, 1);
    return true;
  }

  /** What was removed before a tile turned out to be missing stays removed. */
  DeleteMahs(tiles: number[], count: number, remove: Tiles, removeCount: number) {
    return (
      removeCount <= count && remove.slice(0, removeCount).every((tile, k) => this.DeleteMah(tiles, count - k, tile))
    );
  }

  GetMahCount(tiles: Tiles, count: number, tile: number) {
    return countOf(tiles, count, (each) => each === tile);
  }

  GetMahCountByValue(tiles: Tiles, count: number, value: number) {
    return countOf(tiles, count, (tile) => this.GetLogicValue(tile) === value);
  }

  GetMahCountByType(tiles: Tiles, count: number, type: number) {
    return countOf(tiles, count, (tile) => GET_MAH_TYPE(tile) === type);
  }

  /** How many of the three suits occur. */
  GetMahTypeCount(tiles: Tiles, count: number) {
    return [MT_TONG, MT_WAN, MT_SUO].filter((type) => this.GetMahCountByType(tiles, count, type) > 0).length;
  }

  /** Counts by tile byte into `table`, and returns it. */
  SwitchToIndex(tiles: Tiles, count: number, table: number[]) {
    return tally(tiles, count, table, (tile) => tile);
  }

  /** The same by logic value. */
  SwitchToIndex2(tiles: Tiles, count: number, table: number[]) {
    return tally(tiles, count, table, (tile) => this.GetLogicValue(tile));
  }

  /** The kinds that occur four times. */
  GetGangNum(tiles: Tiles, count: number) {
    return countOf(this.SwitchToIndex(tiles, count, []), MAH_INDEX_COUNT, (copies) => copies === 4);
  }

  /** The kinds that occur at least twice. */
  GetDoubleCount(tiles: Tiles, count: number) {
    return countOf(this.SwitchToIndex(tiles, count, []), MAH_INDEX_COUNT, (copies) => copies >= 2);
  }
}

export const m_Logic = new Gamelogic();

/** The patterns that a hand can show. Each takes its lists with their counts. */
import {
  GET_MAH_TYPE,
  GET_MAH_VALUE,
  IS_FENGMAH,
  IS_JIANMAH,
  IS_NUMMAH,
  MAH_BAI_BAN,
  MAH_BEI_FENG,
  MAH_DONG_FENG,
  MAH_FA_CAI,
  MAH_HONG_ZHONG,
  MAH_NAN_FENG,
  MAH_XI_FENG,
  MAKE_MAH,
  MT_ZI,
} from '../MJDef.ts';
import { CMF_AKONG, CMF_BKONG, CMF_MKONG, CMF_PUNG, type ComboMah } from './GameData.ts';
import { m_Logic, type Tiles } from './GameLogic.ts';
import { type FanMah, FMT_JIANG, FMT_KE, FMT_SHUN, sizeOf } from './splits.ts';

/**
 * Just the flag and the tiles of a meld are read, so plain objects with these two fields will do.
 */
export type Combos = readonly Pick<ComboMah, 'enFlag' | 'bMahs'>[];
type Sets = readonly FanMah[];

/** A meld or a set; a kong counts as a triplet. */
interface Group {
  /**
   * FMT_SHUN, FMT_KE or, from a set alone, FMT_JIANG; a meld never yields a pair.
   */
  kind: number;
  first: number;
  /**
   * Slot 2 for a meld, which skips the fourth tile of a kong; slot 1 for a pair and slot 2 for
   * other sets.
   */
  last: number;
  /**
   * Among melds true for a concealed kong alone. Sets have it whatever tile completed them, for
   * the winning tile is not looked at here.
   */
  isConcealed: boolean;
}
type Groups = readonly Group[];

const WINDS = [MAH_DONG_FENG, MAH_NAN_FENG, MAH_XI_FENG, MAH_BEI_FENG];
const DRAGONS = [MAH_HONG_ZHONG, MAH_FA_CAI, MAH_BAI_BAN];
const OPEN_KONGS = [CMF_MKONG, CMF_BKONG];
const KONGS = [...OPEN_KONGS, CMF_AKONG];

/**
 * Cuts the list to its count first, so a test can rely on `length` and on the last element; slots
 * past the count have no say.
 */
const ofTiles =
  <T>(test: (tiles: Tiles) => T) =>
  (tiles: Tiles, count: number) =>
    test(tiles.slice(0, count));

/**
 * Puts melds before sets in one list. The choice of kind needs the flags of sequences to be
 * numbered below CMF_PUNG and those of triplets and kongs from it upwards.
 */
const ofGroups =
  (test: (groups: Groups) => boolean) => (combos: Combos, comboCount: number, sets: Sets, setCount: number) =>
    test([
      ...combos.slice(0, comboCount).map(({ enFlag, bMahs }) => ({
        kind: enFlag < CMF_PUNG ? FMT_SHUN : FMT_KE,
        first: bMahs[0],
        last: bMahs[2],
        isConcealed: enFlag === CMF_AKONG,
      })),
      ...sets
        .slice(0, setCount)
        .map((set) => ({ kind: set.bType, first: set.bMah[0], last: set.bMah[sizeOf(set) - 1], isConcealed: true })),
    ]);

/** By the first tiles of the sequences, and the tile that won. */
const ofWait = (test: (starts: Tiles, tile: number) => boolean) => (sets: Sets, count: number, tile: number) =>
  IS_NUMMAH(tile) &&
  test(
    sets.slice(0, count).flatMap(({ bType, bMah }) => (bType === FMT_SHUN ? bMah[0] : [])),
    tile,
  );

/**
 * The number must match exactly: two concealed kongs satisfy IsShuangAnGang and fail IsAnGang.
 */
const meldsOf = (flags: readonly number[], wanted: number) => (combos: Combos, count: number) =>
  combos.slice(0, count).filter(({ enFlag }) => flags.includes(enFlag)).length === wanted;

const copies = (tiles: Tiles, tile: number) => m_Logic.GetMahCount(tiles, tiles.length, tile);
const isHonour = (tile: number) => GET_MAH_TYPE(tile) === MT_ZI;
const isOuter = (tile: number) => isHonour(tile) || GET_MAH_VALUE(tile) === 1 || GET_MAH_VALUE(tile) === 9;
/**
 * Leaves 2, 5 and 8. The upper bound is needed because 11 also leaves a remainder of 2.
 */
const isJiang = (tile: number) => GET_MAH_VALUE(tile) % 3 === 2 && GET_MAH_VALUE(tile) <= 8;
/**
 * An empty list passes, as nothing is compared.
 */
const isOneType = (tiles: Tiles) => tiles.every((tile) => GET_MAH_TYPE(tile) === GET_MAH_TYPE(tiles[0]));
/**
 * The length is tested first, so that an empty list is refused without reading a tile from it.
 */
const beginsWithNumber = (tiles: Tiles) => tiles.length > 0 && IS_NUMMAH(tiles[0]);
const isOneSuit = (tiles: Tiles) => beginsWithNumber(tiles) && isOneType(tiles);
/**
 * Four of a kind passes as two pairs.
 */
const isSevenPairs = (tiles: Tiles) => tiles.length === 14 && tiles.every((tile) => copies(tiles, tile) % 2 === 0);
/** Of a hand in one suit: how many it has of each value from 1 to 9. */
const spread = (tiles: Tiles) =>
  Array.from({ length: 9 }, (_, at) => copies(tiles, MAKE_MAH(GET_MAH_TYPE(tiles[0]), at + 1)));

/**
 * Equal tiles stay in the list; equalChows and IsYiBanGao depend on these repeats.
 */
const firsts = (groups: Groups, wanted: number) =>
  groups.filter(({ kind }) => kind === wanted).map(({ first }) => first);
const chows = (groups: Groups) => firsts(groups, FMT_SHUN);
const pungs = (groups: Groups) => firsts(groups, FMT_KE);
/**
 * Dropping the suit lets sequences of different suits match, unlike the tests that work on
 * `chows`.
 */
const chowValues = (groups: Groups) => chows(groups).map(GET_MAH_VALUE);
/** Whether the list holds `length` numbers that rise by `step`. */
const climbs = (list: Tiles, length: number, step: number) =>
  list.some((from) => Array.from({ length }, (_, at) => from + at * step).every((next) => list.includes(next)));

const concealedPungs = (wanted: number) =>
  ofGroups((groups) => pungs(groups.filter(({ isConcealed }) => isConcealed)).length === wanted);
const pungsOf = (test: (tile: number) => boolean, wanted: number) =>
  ofGroups((groups) => pungs(groups).filter(test).length === wanted);
/**
 * Honours are left out first, so that a run consists of number tiles.
 */
const risingPungs = (length: number) => ofGroups((groups) => climbs(pungs(groups).filter(IS_NUMMAH), length, 1));
/**
 * Exactly `wanted` equal sequences: four of them do not also count as three.
 */
const equalChows = (wanted: number) =>
  ofGroups((groups) => chows(groups).some((first, _, all) => copies(all, first) === wanted));
/**
 * Starts may rise by 1 or by 2: 123 234 345 passes for a length of 3, and so does 123 345 567.
 */
const risingChows = (length: number) =>
  ofGroups((groups) => [1, 2].some((step) => climbs(chows(groups), length, step)));

/**
 * Answers 0 for no match, 1 when wildcards have to complete pairs and 2 when none has to.
 */
function eightPairs(tiles: Tiles) {
  const plain = tiles.filter((tile) => tile !== m_Logic.m_bCaiShen);
  // Counts the kinds held in odd number, less the one tile that 17 tiles leave over beside eight
  // pairs. Two wildcards and 15 plain tiles with three odd kinds give 2, which the wildcards can
  // just cover. Eight plain pairs and a wildcard would give -1, hence the floor of 0.
  const odd = Math.max(0, new Set(plain.filter((tile) => copies(plain, tile) % 2)).size - 1);
  if (tiles.length !== 17 || odd > tiles.length - plain.length) return 0;
  return odd ? 1 : 2;
}

/**
 * Tells whether the wildcards in a set do no more than stand for their own kind.
 */
function wildcardsAreThemselves(set: FanMah) {
  const wildcard = m_Logic.m_bCaiShen;
  const tiles = set.bMah.slice(0, sizeOf(set));
  // A pair or triplet is of one kind, so its first tile speaks for the whole set.
  if (set.bType !== FMT_SHUN) return !tiles.includes(wildcard) || m_Logic.GetLogicValue(tiles[0]) === wildcard;
  // Works out from each other tile which kind belongs in this slot. If the wildcard is a 5, then 4
  // _ 6 fits in slot 1: 4 + 1 - 0 and 6 + 1 - 2 are both 5. In 7 8 _ slot 2 asks for a 9, so it
  // fails.
  const fits = (slot: number) =>
    tiles.every((tile, at) => tile === wildcard || m_Logic.GetLogicValue(tile) + slot - at === wildcard);
  // Two wildcards in one sequence fail, for the remaining tile places the wildcard's kind in one
  // slot at most.
  return tiles.every((tile, slot) => tile !== wildcard || fits(slot));
}

export class Recognisers {
  IsBaDui = ofTiles(eightPairs);
  IsQiDui = ofTiles(isSevenPairs);
  IsLianQiDui = ofTiles((tiles) => isSevenPairs(tiles) && climbs(tiles, 7, 1));
  IsZiYiSe = ofTiles((tiles) => tiles.every(isHonour));
  IsAllJiang = ofTiles((tiles) => beginsWithNumber(tiles) && tiles.every(isJiang));
  IsQingYiSe = ofTiles(isOneSuit);
  /**
   * Both pure cases are excluded first; without that, a hand of honours would pass, as its
   * filtered list is empty.
   */
  IsHunYiSe = ofTiles(
    (tiles) => !isOneSuit(tiles) && !tiles.every(isHonour) && isOneType(tiles.filter((tile) => !isHonour(tile))),
  );
  IsSiGuiYi = ofTiles((tiles) => m_Logic.GetGangNum(tiles, tiles.length) > 0);
  IsDuanYao = ofTiles((tiles) => !tiles.some(isOuter));
  IsDaSiXi = ofTiles((tiles) => WINDS.every((wind) => copies(tiles, wind) >= 3));
  IsDaSanYuan = ofTiles((tiles) => DRAGONS.every((dragon) => copies(tiles, dragon) >= 3));
  /**
   * Three triplets and a pair make 3 * 3 + 2 = 11. The count is exact, so 12 winds fail.
   */
  IsXiaoSiXi = ofTiles((tiles) => tiles.filter(IS_FENGMAH).length === 11);
  IsXiaoSanYuan = ofTiles((tiles) => tiles.filter(IS_JIANMAH).length === 8);
  /**
   * Asks for three each of 1 and 9 and one of each value between, 13 tiles in all. The last tile
   * must have a twin: a final 5 needs another 5. The suit test comes first because `spread` takes
   * its suit from the first tile.
   */
  IsJiuLianBaoDeng = ofTiles(
    (tiles) =>
      isOneSuit(tiles) &&
      spread(tiles).every((held, at) => held >= (at % 8 ? 1 : 3)) &&
      copies(tiles, tiles[tiles.length - 1]) >= 2,
  );
  IsYiSeShuangLongHui = ofTiles(
    (tiles) => isOneSuit(tiles) && [1, 2, 3, 5, 7, 8, 9].every((value) => spread(tiles)[value - 1] === 2),
  );

  IsSiGang = meldsOf(KONGS, 4);
  IsSanGang = meldsOf(KONGS, 3);
  IsShuangAnGang = meldsOf([CMF_AKONG], 2);
  IsAnGang = meldsOf([CMF_AKONG], 1);
  IsShuangMingGang = meldsOf(OPEN_KONGS, 2);
  IsMingGang = meldsOf(OPEN_KONGS, 1);
  /**
   * A concealed kong is a meld too, and ends this as any other does.
   */
  IsMenQing = (_combos: Combos, count: number) => count === 0;

  IsSiAnKe = concealedPungs(4);
  IsSanAnKe = concealedPungs(3);
  IsShuangAnKe = concealedPungs(2);
  IsSanFengKe = pungsOf(IS_FENGMAH, 3);
  IsShuangJianKe = pungsOf(IS_JIANMAH, 2);
  IsJianKe = pungsOf(IS_JIANMAH, 1);
  IsYiSeSiJieGao = risingPungs(4);
  IsYiSeSanJieGao = risingPungs(3);
  IsYaoJiuKe = ofGroups((groups) => pungs(groups).some(isOuter));
  IsPengPengHu = ofGroups((groups) => !chows(groups).length);
  /**
   * Without sequences each group is of one kind, so `first` stands for all its tiles; the pair is
   * tested as well.
   */
  IsJiangDui = ofGroups((groups) => !chows(groups).length && groups.every(({ first }) => isJiang(first)));
  IsHunYaoJiu = ofGroups((groups) => !chows(groups).length && groups.every(({ first }) => isOuter(first)));

  IsYiSeSiTongShun = equalChows(4);
  IsYiSeSanTongShun = equalChows(3);
  IsYiSeSiBuGao = risingChows(4);
  IsYiSeSanBuGao = risingChows(3);
  IsQingLong = ofGroups((groups) => climbs(chows(groups), 3, 3));
  IsYiBanGao = ofGroups((groups) => new Set(chowValues(groups)).size < chows(groups).length);
  IsLianLiu = ofGroups((groups) => climbs(chowValues(groups), 2, 3));
  /**
   * Starts that lie 6 apart can be only 1 and 7, since no sequence starts above 7.
   */
  IsLaoShaoFu = ofGroups((groups) => climbs(chowValues(groups), 2, 6));
  IsPingHu = ofGroups((groups) => !pungs(groups).length && firsts(groups, FMT_JIANG).every(IS_NUMMAH));

  /**
   * The first tile is taken as the lowest of its group, and in the next test the last as the
   * highest.
   */
  IsDaYuWu = ofGroups((groups) => groups.every(({ first }) => GET_MAH_VALUE(first) > 5));
  IsXiaoYuWu = ofGroups((groups) => groups.every(({ last }) => GET_MAH_VALUE(last) < 5));
  IsQuanDaiYao = ofGroups((groups) => groups.every(({ first, last }) => isOuter(first) || isOuter(last)));

  IsKanZhang = ofWait((starts, tile) => starts.includes(tile - 1));
  IsKaWuXing = ofWait((starts, tile) => GET_MAH_VALUE(tile) === 5 && starts.includes(tile - 1));
  IsBianZhang = ofWait((starts, tile) => {
    // The sequences that could hold the winning tile. For a 3 these start at 1, 2 or 3; a 345
    // beside the 123 therefore rules the edge wait out.
    const around = starts.filter((first) => first <= tile && tile <= first + 2);
    // `every` is true of an empty list, so the length has to be tested too.
    const isAtEdge = around.length > 0 && around.every((first) => [1, 7].includes(GET_MAH_VALUE(first)));
    return isAtEdge && [3, 7].includes(GET_MAH_VALUE(tile));
  });
  /**
   * The last counted tile is taken as the one that won.
   */
  IsDanDiaoJiang = (tiles: Tiles, count: number, sets: Sets, setCount: number) =>
    sets.slice(0, setCount).some(({ bType, bMah }) => bType === FMT_JIANG && bMah[0] === tiles[count - 1]);
  IsYingPai = (_tiles: Tiles, _count: number, sets: Sets, setCount: number) =>
    sets.slice(0, setCount).every(wildcardsAreThemselves);
}

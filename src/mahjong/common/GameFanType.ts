/** Judges a complete hand: finds its best split, and the fans that its tiles alone give. */
import { type Fan, type FanMask, isEmptyMask, maskOf, withFans } from './fanMask.ts';
import { FixFanType, fanCount, GetFanName, GetFanNum, g_pFanTypes } from './fanTable.ts';
import { m_Logic, type Tiles } from './GameLogic.ts';
import { type Combos, Recognisers } from './Recognisers.ts';
import { allSplits, type FanMah, FMT_JIANG, firstSplit } from './splits.ts';

export { type FanMah, FanMahType, FMT_GANG, FMT_JIANG, FMT_KE, FMT_SHUN } from './splits.ts';

/**
 * Limits the length of the list, including what stands before `index`. All splits are worked out
 * before the cut.
 */
const MAX_SPLITS = 3125;
/** By how many kinds are there four times: partly in melds, or all concealed. */
const OPEN_FOURS: readonly Fan[] = ['HT_HU_MSG1', 'HT_HU_MSG2', 'HT_HU_MSG3', 'HT_HU_MSG4'];
const CONCEALED_FOURS: readonly Fan[] = ['HT_HU_ASG1', 'HT_HU_ASG2', 'HT_HU_ASG3', 'HT_HU_ASG4'];

/**
 * Keeps a mask with the very sets that earned it, so the caller gets the split that was judged.
 */
interface Reading {
  mask: FanMask;
  sets: FanMah[];
}

/**
 * GetFanType is the main way in: it reads the hand as seven pairs or as its best split, then adds
 * the fans for four of a kind. The recognisers are inherited, and the wildcard comes from m_Logic.
 */
export class CGameFanType extends Recognisers {
  readonly g_pFanTypes = g_pFanTypes;
  /** How many splits the last search with wildcards has left in its list. */
  splitCount = 0;

  GetFanNum = GetFanNum;
  GetFanName = GetFanName;
  FixFanType = FixFanType;

  Test3N2(counts: number[], hasPair = false) {
    return firstSplit(counts, hasPair) !== undefined;
  }

  /** Writes the first split into `sets`, from `index` on. */
  Test3N2Fan(counts: number[], sets: FanMah[], index: number, hasPair = false) {
    const split = firstSplit(counts, hasPair);
    // Without a split nothing is written. Entries beyond the split's length keep their old
    // content, so pass a fresh list.
    for (const [at, set] of split?.entries() ?? []) sets[index + at] = set;
    return split !== undefined;
  }

  /** Writes every split into `splits`, from `index` on. The answer says nothing. */
  Test3N2FanEx(
    counts: number[],
    splits: FanMah[][],
    setCounts: number[],
    hasPair: boolean,
    wildcards: number,
    index: number,
  ) {
    // Counting starts at `index`, so splitCount ends as the length of the filled list, not as the
    // number of splits added.
    this.splitCount = index;
    for (const split of allSplits(counts, hasPair, wildcards).slice(0, MAX_SPLITS - index)) {
      splits[this.splitCount] = split;
      setCounts[this.splitCount++] = split.length;
    }
    return false;
  }

  GetFanMah(tiles: Tiles, count: number, sets: FanMah[]) {
    // Counts by tile byte, so unlike IsPiHu it gives the wildcard and the white dragon no special
    // part.
    return this.Test3N2Fan(m_Logic.SwitchToIndex(tiles, count, []), sets, 0);
  }

  /** Leaves its result in `splitCount`. */
  GetMaxFanCount(tiles: Tiles, count: number) {
    this.IsPiHu(tiles, count, [], []);
    return 0;
  }

  IsPiHu(tiles: Tiles, count: number, splits: FanMah[][], setCounts: number[]) {
    // Sets of three and one pair leave a remainder of two, as with 14, 11 or 2 tiles.
    if (count % 3 !== 2) return false;
    const plain = tiles.slice(0, count).filter((tile) => tile !== m_Logic.m_bCaiShen);
    // The wildcards are out already, as their logic value would put them into slot 0. The white
    // dragon counts as the wildcard's kind.
    const counts = m_Logic.SwitchToIndex2(plain, plain.length, []);
    if (counts.some((copies) => copies > 4)) return false;
    this.Test3N2FanEx(counts, splits, setCounts, false, count - plain.length, 0);
    return this.splitCount > 0;
  }

  /** `hand` is the concealed part of `all`, the winning tile last. The mask is empty for no win; `sets` gets the split. */
  GetFanType(
    all: Tiles,
    allCount: number,
    hand: Tiles,
    handCount: number,
    combos: Combos,
    comboCount: number,
    sets: FanMah[],
  ) {
    if (allCount % 3 !== 2) return maskOf();
    const [whole, concealed] = [all.slice(0, allCount), hand.slice(0, handCount)];
    // Pairs come first: 11223355778899d also splits into sequences and a pair, but is read as
    // seven pairs.
    const best = this.IsQiDui(hand, handCount)
      ? this.readPairs(whole, concealed)
      : this.readBest(whole, concealed, combos.slice(0, comboCount));
    if (isEmptyMask(best.mask)) return best.mask;
    Object.assign(sets, best.sets);
    const hidden = m_Logic.GetGangNum(hand, handCount);
    // A kind held four times in the hand is also four times in the whole, so the difference is the
    // kinds that need a meld to reach four.
    const open = m_Logic.GetGangNum(all, allCount) - hidden;
    // One kind reads entry 0. No kind reads entry -1, which is undefined and filtered out.
    return withFans(best.mask, ...[OPEN_FOURS[open - 1], CONCEALED_FOURS[hidden - 1]].filter(Boolean));
  }

  private readPairs(all: Tiles, hand: Tiles): Reading {
    const last = hand[hand.length - 1];
    const fans: Fan[] = ['HT_HU_QIDUI'];
    if (this.IsQingYiSe(all, all.length)) fans.push('HT_HU_QINGYISE');
    else if (this.IsAllJiang(all, all.length)) fans.push('HT_HU_ALLJIANG');
    // Only the pair of the winning tile is reported, not all seven.
    return { mask: maskOf(...fans), sets: [{ bMah: [last, last, 0, 0], bType: FMT_JIANG }] };
  }

  private readBest(all: Tiles, hand: Tiles, combos: Combos): Reading {
    const splits: FanMah[][] = [];
    if (!this.IsPiHu(hand, hand.length, splits, [])) return { mask: maskOf(), sets: [] };
    // A win means at least one split, which reduce needs as it has no starting value. On equal
    // counts the earlier split stays.
    return splits
      .map((sets) => ({ mask: this.fansOf(all, combos, sets, hand[hand.length - 1]), sets }))
      .reduce((best, next) => (fanCount(next.mask) > fanCount(best.mask) ? next : best));
  }

  private fansOf(all: Tiles, combos: Combos, sets: FanMah[], winning: number) {
    const groups = [combos, combos.length, sets, sets.length] as const;
    const fans: Fan[] = ['HT_HU_PIHU'];
    // The two fans inside are looked for only when all sets are triplets or kongs.
    if (this.IsPengPengHu(...groups)) {
      fans.push('HT_HU_PENGPENGHU');
      if (this.IsJiangDui(...groups)) fans.push('HT_HU_JIANGDUI');
      if (this.IsSiGang(combos, combos.length)) fans.push('HT_HU_18XUESHI');
    }
    if (this.IsQuanDaiYao(...groups)) fans.push('HT_HU_DAIYAOJIU');
    if (this.IsQingYiSe(all, all.length)) fans.push('HT_HU_QINGYISE');
    // Looks at the concealed sets alone, since the winning tile belongs to the hand and not to a
    // meld.
    if (this.IsKaWuXing(sets, sets.length, winning)) fans.push('HT_HU_KAWUXIN');
    return maskOf(...fans);
  }
}

/**
 * Shared by all importers, so a later search overwrites splitCount.
 */
export const m_FanType = new CGameFanType();

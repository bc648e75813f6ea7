/** Whether tiles win, what they wait on, and what that is worth at a table. */
import { type Fan, type FanMask, isEmptyMask, withFans, withoutFans } from '../../../src/mahjong/common/fanMask.ts';
import { fanCount } from '../../../src/mahjong/common/fanTable.ts';
import { type ComboMah, DANCED, MAH_COMBO_COUNT, SUNG, ULS_TIANTING } from '../../../src/mahjong/common/GameData.ts';
import { type FanMah, m_FanType } from '../../../src/mahjong/common/GameFanType.ts';
import { m_Logic, type Tiles } from '../../../src/mahjong/common/GameLogic.ts';
import { g_pTingMahs } from '../../../src/mahjong/MJDef.ts';
import { Lack, type Rules } from './rules.ts';

/** What a player has. */
export interface Holding {
  /** Concealed, the winning tile last. */
  tiles: Tiles;
  melds: readonly ComboMah[];
  /** Sung or danced. */
  declared: number;
  /** The `ULS_` bits. */
  status: number;
}

export interface Wait {
  tile: number;
  mask: FanMask;
}

/** A discard that leaves the hand ready. */
export interface Hint {
  discard: number;
  waits: Wait[];
}

export const copies = (tiles: Tiles, tile: number) => m_Logic.GetMahCount(tiles, tiles.length, tile);
export const kindsOf = (tiles: Tiles) => [...new Set(tiles)];
export const sorted = (tiles: Tiles) => tiles.toSorted((a, b) => a - b);
export const meldTiles = (melds: readonly ComboMah[]) => melds.flatMap(({ bMahs, nCount }) => bMahs.slice(0, nCount));

export function without(tiles: Tiles, ...gone: Tiles) {
  const rest = [...tiles];
  m_Logic.DeleteMahs(rest, rest.length, gone, gone.length);
  return rest;
}

export function hasThreeSuits({ tiles, melds }: Pick<Holding, 'tiles' | 'melds'>) {
  const all = [...tiles, ...meldTiles(melds)];
  return m_Logic.GetMahTypeCount(all, all.length) === 3;
}

function isNarrowWait(tiles: Tiles, sets: FanMah[]) {
  const wait = [sets, sets.length, tiles[tiles.length - 1]] as const;
  return (
    m_FanType.IsBianZhang(...wait) ||
    m_FanType.IsKanZhang(...wait) ||
    m_FanType.IsDanDiaoJiang(tiles, tiles.length, sets, sets.length)
  );
}

/** The fans of a win, with those of the moment at which it is made. None when the tiles do not win. */
export function winMask(holding: Holding, rules: Rules, moment: readonly Fan[] = []) {
  const { tiles, melds, declared, status } = holding;
  const all = [...melds.flatMap(({ bMahs }) => bMahs.slice(0, 3)), ...tiles];
  const sets: FanMah[] = [];
  const mask = m_FanType.GetFanType(all, all.length, tiles, tiles.length, melds, melds.length, sets);
  if (isEmptyMask(mask) || (rules.lack === Lack.always && hasThreeSuits(holding))) return undefined;
  const fans = [...moment];
  if (melds.length === MAH_COMBO_COUNT) fans.push('HT_HU_JINGOUDIAO');
  if (status & ULS_TIANTING) fans.push('HT_HU_TIANTING');
  if (declared === SUNG) fans.push('HT_HU_CHANGGE');
  if (declared === DANCED) fans.push('HT_HU_TIAOWU');
  if (rules.lack === Lack.forFan && !hasThreeSuits(holding)) fans.push('HT_HU_QUEMEN');
  if (rules.paysNarrowWaits && isNarrowWait(tiles, sets)) fans.push('HT_HU_BKD');
  return m_FanType.FixFanType(withFans(mask, ...fans));
}

/** Singing and dancing count as factors instead. */
export const multipleOf = (mask: FanMask, { cap }: Rules) =>
  Math.min(cap, 2 ** (fanCount(withoutFans(mask, 'HT_HU_CHANGGE', 'HT_HU_TIAOWU')) - 1));

export const factorOf = ({ declared }: Holding) => 2 ** declared;

/** Empty for a hand that is not ready. */
export function waitsOf(holding: Holding, rules: Rules): Wait[] {
  const { tiles, melds } = holding;
  if (rules.lack === Lack.always && hasThreeSuits(holding)) return [];
  const held = [...tiles, ...meldTiles(melds)];
  return g_pTingMahs.flatMap((tile) => {
    // A tile that completes anything has a copy or a neighbour in the hand.
    if (!tiles.some((other) => Math.abs(other - tile) <= 1) || copies(held, tile) === 4) return [];
    const mask = winMask({ ...holding, tiles: [...tiles, tile] }, rules);
    return mask ? { tile, mask } : [];
  });
}

export function hintsOf(holding: Holding, discards: Tiles, rules: Rules): Hint[] {
  return kindsOf(discards)
    .map((discard) => ({ discard, waits: waitsOf({ ...holding, tiles: without(holding.tiles, discard) }, rules) }))
    .filter(({ waits }) => waits.length);
}

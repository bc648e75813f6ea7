/** The tiles of one seat: its hand, melds, open rows and discards. */
import { state } from '../base/global/state.ts';
import { act, Component, ease, inBackground, type Node, type Sprite, times } from '../engine/index.ts';
import { g_GameData } from './common/GameClientData.ts';
import { type ComboMah, ComboMahFlag, MAH_HAND_COUNT, SELF_DRAWN } from './common/GameData.ts';
import { STAND_MAH_BLANK } from './MJDef.ts';
import { DRAWN_SLOT, firstSlot, from, standingSlots } from './slots.ts';
import { showTile, type TileRow } from './TileRow.ts';

/** A meld has four places, of which only a kong fills the last. */
export const MELD_PLACES = 4;
const KONGS: number[] = [ComboMahFlag.CMF_MKONG, ComboMahFlag.CMF_AKONG, ComboMahFlag.CMF_BKONG];

/** A pile is drawn larger while it has no more than two lines. */
const SMALL_PILE = { count: 20, scale: 1.18 };

export const meldTiles = (melds: readonly ComboMah[]) =>
  melds.flatMap(({ enFlag, nCount, bMahs }) => {
    const shown = Math.min(nCount, KONGS.includes(enFlag) ? 4 : 3);
    return times(MELD_PLACES, (i) => (i < shown ? bMahs[i] : undefined));
  });

export class PlayMahUI extends Component {
  static override id = 'PlayMahUI';

  m_phandMahsNode!: TileRow;
  m_pComboMahNode!: TileRow;
  /** The hand as it is shown at a win and at the end. */
  m_pMingMahNode!: TileRow;
  /** What a dancer has laid open. */
  m_pJiaoMahNode!: TileRow;
  m_pPlayedMahNode!: TileRow;
  m_pImgPlayingMah!: Sprite;
  m_pImgArrow!: Sprite;
  fanPicture!: Sprite;

  /** A dancer's `laidOpen` tiles are not among the standing `tiles`. */
  HandMahSet(tiles: readonly number[], laidOpen: readonly number[] = []) {
    this.m_phandMahsNode.lay(standingSlots(tiles, laidOpen.length));
    this.m_pJiaoMahNode.lay(from(DRAWN_SLOT - laidOpen.length, laidOpen));
  }

  /** A hand of which only the size is known; `count` includes what is laid open. */
  HandMahSet2(count: number, laidOpen: readonly number[]) {
    if (count > MAH_HAND_COUNT || count < laidOpen.length) return;
    this.HandMahSet(Array(count - laidOpen.length).fill(STAND_MAH_BLANK), laidOpen);
  }

  ComboMahSet(melds: readonly ComboMah[]) {
    this.m_pComboMahNode.lay(meldTiles(melds));
  }

  MingMahSet(tiles: readonly number[]) {
    const first = state._bool_replay ? firstSlot(tiles.length) : MAH_HAND_COUNT - tiles.length;
    this.m_pMingMahNode.lay(from(first, tiles));
  }

  /** The whole hand face up, in place of the standing and the laid-open row. */
  reveal(tiles: readonly number[]) {
    this.HandMahSet([]);
    this.MingMahSet(tiles);
  }

  /** Gives the place of the newest discard. */
  PlayedMahSet(tiles: readonly number[]): Node | undefined {
    const pile = this.m_pPlayedMahNode;
    pile.lay(tiles);
    pile.node.scale = tiles.length > SMALL_PILE.count ? 1 : SMALL_PILE.scale;
    return pile.places[tiles.length - 1]?.node;
  }

  showPlaying(tile?: number) {
    const { node } = this.m_pImgPlayingMah;
    const isNew = !node.active;
    showTile(this.m_pImgPlayingMah, tile);
    if (!isNew || !node.active) return;
    node.stopActions();
    node.scale = inBackground() ? 1 : 1.35;
    node.run(act.scaleTo(0.14, 1, ease.in));
  }

  SetMahColor(tile: number) {
    this.m_pPlayedMahNode.mark(tile);
    this.m_pComboMahNode.mark(tile);
  }

  /** Points at the seat whose discard has won. */
  ShowHu(hu: number) {
    const view = hu && hu !== SELF_DRAWN ? g_GameData.GetDirectionFromChair(hu - 1) : -1;
    this.m_pImgArrow.node.active = view >= 0;
    if (view >= 0) this.m_pImgArrow.load(`mahjong/Arrows${view}`);
  }

  showFan(name: string) {
    const { node } = this.fanPicture;
    this.fanPicture.load(`mahjong/fan/${name}`);
    node.setSize(this.fanPicture.frame?.width ?? 0, node.height);
    node.active = true;
    node.scale = inBackground() ? 1 : 10;
    node.stopActions();
    node.run(act.scaleTo(0.5, 1, ease.soft));
  }

  Clear() {
    this.reveal([]);
    this.ComboMahSet([]);
    this.PlayedMahSet([]);
    this.showPlaying();
    this.ShowHu(0);
    this.fanPicture.node.active = false;
  }
}

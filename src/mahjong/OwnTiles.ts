/** The tiles of the player's own seat, which are raised, greyed, marked and played by touch. */
import { act, ease, type Node, type Point, type Sprite, type Touch } from '../engine/index.ts';
import { AudioUtils } from './AudioUtils.ts';
import { g_GameData } from './common/GameClientData.ts';
import { PlayMahUI } from './PlayMahUI.ts';
import { CanPlayMah } from './rights.ts';
import { DRAWN_SLOT, firstSlot, from } from './slots.ts';
import { showTile } from './TileRow.ts';

/** Of a tile's height. */
const RISE = 0.25;
const RISE_SECONDS = 0.07;

export interface HandListener {
  /** With 0 when no tile is raised any more. */
  onRaised(tile: number): void;
  ActionPlayMah(tile: number, index: number): void;
  /** A tile was touched while a kong is being chosen. */
  OnClickMah(): void;
}

interface HandSlot {
  node: Node;
  /** Where it stands in the row. */
  x: number;
  cover: Node;
  hintMark: Node;
}

export class OwnTiles extends PlayMahUI {
  listener!: HandListener;
  touchArea!: Node;
  slots!: HandSlot[];
  kongTile!: Sprite;

  /** Raising a tile leaves the others raised. */
  m_bMulSelect = false;
  private m_nStart = 0;
  private raised: number[] = [];
  private readonly covered = new Set<number>();
  /** `wasRaised`: letting go on the same slot plays its tile. */
  private touch?: { finger: number; slot: number; wasRaised: boolean; isDragging: boolean };

  private get tiles() {
    return this.m_phandMahsNode.tiles;
  }

  private get held() {
    return [...this.slots.keys()].filter((slot) => this.slots[slot].node.active);
  }

  override onLoad() {
    this.touchArea.takesAllFingers = true;
    this.touchArea.on('touchstart', ({ detail }) => this.onTouchStart(detail));
    this.touchArea.on('touchmove', ({ detail }) => this.onTouchMove(detail));
    for (const end of ['touchend', 'touchcancel'] as const)
      this.touchArea.on(end, ({ detail }) => detail.id === this.touch?.finger && this.onTouchEnd(detail));
  }

  override HandMahSet(tiles: readonly number[], laidOpen: readonly number[] = []) {
    super.HandMahSet(tiles, laidOpen);
    this.m_nStart = firstSlot(tiles.length + laidOpen.length);
    this.HandMahUpdate();
  }

  /** The player's own hand stays standing; only the tile that has won lies down. */
  showWinningTile(tile: number) {
    this.m_phandMahsNode.lay(this.tiles.with(DRAWN_SLOT, undefined));
    this.m_pMingMahNode.lay(from(DRAWN_SLOT, [tile]));
  }

  /** Lowers all tiles, and greys those that may not be discarded. */
  HandMahUpdate() {
    const { held, tiles } = this;
    const own = g_GameData.GetMyChair();
    const barred = held.filter((slot) => !CanPlayMah(own, tiles[slot] ?? 0));
    const playsDrawn = barred.length === held.length && !g_GameData.m_bTing[own];
    this.HandMahDownAll();
    this.cover(barred.filter((slot) => !playsDrawn || slot !== DRAWN_SLOT));
    this.markHints();
  }

  /** Marks the discards that leave the hand ready. */
  markHints() {
    const { m_bCanPlay, m_bTing, m_bHu, m_bMyChair: own, m_tJiaoInfo2: hints } = g_GameData;
    const discards = m_bCanPlay && !m_bTing[own] && !m_bHu[own] ? hints.bMah.slice(0, hints.nJiao) : [];
    const marked = discards.map((tile) => this.tiles.lastIndexOf(tile));
    for (const [slot, { hintMark }] of this.slots.entries()) hintMark.active = marked.includes(slot);
  }

  /** Leaves one copy of each of these tiles to be touched. */
  HandMahEnable(choices: readonly number[]) {
    const free = choices.map((tile) => this.tiles.indexOf(tile));
    this.cover(this.held.filter((slot) => !free.includes(slot)));
  }

  HandMahDownAll() {
    // The tile under a dragging finger may be another one by now.
    if (this.touch) Object.assign(this.touch, { wasRaised: false, isDragging: false });
    this.raise([]);
  }

  /** The first raised tile, or 0. */
  GetUpMah() {
    return this.tiles[Math.min(...this.raised)] ?? 0;
  }

  ShowGangMah(tile?: number) {
    showTile(this.kongTile, tile);
  }

  override Clear() {
    super.Clear();
    this.touch = undefined;
    this.m_bMulSelect = false;
  }

  private cover(slots: number[]) {
    this.covered.clear();
    for (const slot of slots) this.covered.add(slot);
    for (const [slot, { cover }] of this.slots.entries()) cover.active = this.covered.has(slot);
  }

  /** These slots and no others. Whatever has left its place goes back. */
  private raise(slots: number[]) {
    const moved = new Set([...this.raised, ...slots]);
    this.raised = slots;
    for (const slot of moved) {
      const { node, x, hintMark } = this.slots[slot];
      const rises = slots.includes(slot);
      // A raised tile would lift its mark under the buttons.
      hintMark.opacity = rises ? 0 : 255;
      node.stopActions();
      node.order = 0;
      node.setPosition(x, rises ? Math.min(node.y, node.height * RISE) : 0);
      if (rises) node.run(act.moveTo(RISE_SECONDS, { y: node.height * RISE }, ease.out));
    }
    this.listener.onRaised(this.GetUpMah());
  }

  private pick(slot: number) {
    if (this.raised.includes(slot)) return;
    AudioUtils.playMusic('select');
    this.raise([slot]);
  }

  /** A raised tile also answers where it stood, so that a second tap on the same spot finds it. */
  private touchTest(world: Point) {
    const { x, y } = this.m_phandMahsNode.node.toLocal(world);
    return this.held.findLast((slot) => {
      const { node, x: middle } = this.slots[slot];
      const isUnder = Math.abs(x - middle) <= node.width / 2 + 1 && y <= node.height * (0.5 + RISE);
      return isUnder && !this.covered.has(slot);
    });
  }

  /** The latest finger counts, unless the one before drags a tile. That one plays nothing any more. */
  private onTouchStart(touch: Touch) {
    if (this.touch?.isDragging) return;
    this.touch = undefined;
    const slot = this.touchTest(touch);
    if (slot === undefined) return;
    const wasRaised = this.raised.includes(slot);
    if (this.m_bMulSelect) {
      this.raise(wasRaised ? this.raised.filter((other) => other !== slot) : [...this.raised, slot]);
      return this.listener.OnClickMah();
    }
    this.touch = { finger: touch.id, slot, wasRaised, isDragging: false };
    this.pick(slot);
  }

  private onTouchMove(point: Touch) {
    const { touch } = this;
    if (point.id !== touch?.finger) return;
    const under = touch.isDragging ? undefined : this.touchTest(point);
    if (under !== undefined) this.pick(under);
    if (touch.slot !== this.raised[0] || !g_GameData.m_bCanPlay) return;
    const { node } = this.slots[touch.slot];
    const at = this.m_phandMahsNode.node.toLocal(point);
    const wasDragging = touch.isDragging;
    touch.isDragging = at.y > node.height;
    if (touch.isDragging) {
      node.stopActions();
      node.order = 1;
      node.position = at;
    } else if (wasDragging) this.raise(this.raised);
  }

  private onTouchEnd({ isLost }: Touch) {
    const { touch } = this;
    this.touch = undefined;
    if (!touch || touch.slot !== this.raised[0]) return;
    if (touch.isDragging) this.raise(this.raised);
    if (!isLost && (touch.wasRaised || touch.isDragging))
      this.listener.ActionPlayMah(this.GetUpMah(), touch.slot - this.m_nStart);
  }
}

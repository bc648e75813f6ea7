/** Moves a content node behind a clipping window, by finger, wheel or code. */
import { type Point, pixelsPerUnit, type Size } from './app.ts';
import { Component } from './component.ts';
import type { NodeEvent, Touch } from './events.ts';
import type { Node } from './node.ts';
import { clamp } from './numbers.ts';
import { type TouchWatcher, watchers } from './touch.ts';
import { guarded, now } from './world.ts';

/** How far, in the page's pixels, a finger goes along the axis before the view takes it from the node that it pressed. */
const takeOver = 10;
/** The share of its speed that a glide keeps after a second, the speed up to which one can aim at a row, and its last. */
const glide = { keeps: 0.04, slow: 60, least: 12 };
/** The milliseconds over which the finger's speed is smoothed. */
const smoothing = 33;

export class ScrollView extends Component implements TouchWatcher {
  /** Its parent is the window. */
  content!: Node;
  axis: 'x' | 'y' = 'y';
  /** Reports moves by the user, the glide included, and never those by code. */
  onScroll: ((view: ScrollView) => void) | undefined;
  /** The size that the content had at first. */
  firstSize: Size = { width: 0, height: 0 };
  #speed = 0;
  /** How far the finger has moved the content since its speed was last reckoned; `undefined` while none holds it. */
  #dragged: number | undefined;
  #reckonedAt = 0;
  #knownEnd = 0;

  /** How far the content is scrolled from its top or left. */
  get offset() {
    const { content } = this;
    const frame = this.#window.rect;
    if (this.axis === 'x') return frame.x - (content.x + content.rect.x);
    return content.y + content.rect.y + content.height - (frame.y + frame.height);
  }
  set offset(value) {
    this.#speed = 0;
    this.#moveTo(value);
  }

  get maxOffset() {
    const length = this.axis === 'x' ? 'width' : 'height';
    return Math.max(0, this.content[length] - this.#window[length]);
  }

  get atEnd() {
    return this.offset >= this.maxOffset - 0.5;
  }

  scrollToStart() {
    this.offset = 0;
  }

  scrollToEnd() {
    this.offset = this.maxOffset;
  }

  override onAttach() {
    this.firstSize = { width: this.content.width, height: this.content.height };
    this.#window.clip ||= true;
    watchers.set(this.node, this);
    // Listening makes the gaps between the rows take touches too.
    this.node.on('touchstart', this.began, this);
    this.node.on('wheel', this.#wheel, this);
    this.scrollToStart();
  }

  override onDisable() {
    this.#speed = 0;
  }

  override update(dt: number) {
    const end = this.maxOffset;
    if (end < this.#knownEnd) this.#moveTo(this.offset);
    this.#knownEnd = end;
    if (this.#dragged !== undefined) {
      this.#reckonSpeed(this.#dragged);
    } else if (this.#speed) {
      const moved = this.#scrollBy(this.#speed * dt);
      this.#speed = moved && Math.abs(this.#speed) > glide.least ? this.#speed * glide.keeps ** dt : 0;
    }
  }

  began() {
    const isCaught = this.#dragged === undefined && Math.abs(this.#speed) > glide.slow;
    this.#speed = 0;
    return isCaught;
  }

  wants(touch: Touch) {
    return Math.abs(this.#along(touch.start, touch)) * pixelsPerUnit() >= takeOver;
  }

  moved(touch: Touch) {
    const way = this.#along({ x: touch.x - touch.delta.x, y: touch.y - touch.delta.y }, touch);
    // How long the first way has taken is not known.
    if (this.#dragged === undefined) this.#reckonedAt = now() - smoothing;
    this.#dragged = (this.#dragged ?? 0) + way;
    this.#scrollBy(way);
  }

  released() {
    this.#dragged = undefined;
  }

  /** By the clock: a slow display runs several steps at once, and hears of the finger only between them. */
  #reckonSpeed(way: number) {
    const time = now();
    const passed = time - this.#reckonedAt;
    if (passed <= 0) return;
    const kept = Math.exp(-passed / smoothing);
    this.#speed = this.#speed * kept + ((way * 1000) / passed) * (1 - kept);
    this.#dragged = 0;
    this.#reckonedAt = time;
  }

  get #window() {
    return this.content.parent ?? this.node;
  }

  /** The change of offset that a way in the world stands for. */
  #along(from: Point, to: Point) {
    const way = this.node.toLocal(to)[this.axis] - this.node.toLocal(from)[this.axis];
    return this.axis === 'x' ? -way : way;
  }

  #wheel(event: NodeEvent<Point>) {
    const { x, y } = event.detail;
    this.#speed = 0;
    if (this.#scrollBy(this.axis === 'x' && Math.abs(x) > Math.abs(y) ? -x : y)) event.stop();
  }

  #scrollBy(way: number) {
    const moved = this.#moveTo(this.offset + way);
    if (moved) guarded(this.onScroll, undefined, this);
    return moved;
  }

  #moveTo(offset: number) {
    const way = clamp(offset, 0, this.maxOffset) - this.offset;
    this.content[this.axis] += this.axis === 'x' ? -way : way;
    return Math.abs(way) > 1e-6;
  }
}

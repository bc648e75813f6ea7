/** Moves a content node behind a clipping window, by finger, wheel or code. */
import type { Point, Size } from './app.ts';
import { Component } from './component.ts';
import type { NodeEvent, Touch } from './events.ts';
import type { Node } from './node.ts';
import { clamp } from './numbers.ts';
import { type TouchWatcher, watchers } from './touch.ts';
import { guarded } from './world.ts';

/** How far a finger goes along the axis before the view takes it from the node that it pressed. */
const takeOver = 8;
/** The share of its speed that a glide keeps after a second, and the speed at which it ends. */
const glide = { keeps: 0.04, least: 12 };

export class ScrollView extends Component implements TouchWatcher {
  /** Its parent is the window. */
  content!: Node;
  axis: 'x' | 'y' = 'y';
  /** Reports moves by the user, the glide included, and never those by code. */
  onScroll: ((view: ScrollView) => void) | undefined;
  /** The size that the content had at first. */
  firstSize: Size = { width: 0, height: 0 };
  #speed = 0;
  /** How far the finger has moved the content since the last step; `undefined` while none holds it. */
  #dragged: number | undefined;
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
      this.#speed = this.#speed * 0.6 + (this.#dragged / dt) * 0.4;
      this.#dragged = 0;
    } else if (this.#speed) {
      const moved = this.#scrollBy(this.#speed * dt);
      this.#speed = moved && Math.abs(this.#speed) > glide.least ? this.#speed * glide.keeps ** dt : 0;
    }
  }

  began() {
    this.#speed = 0;
  }

  wants(touch: Touch) {
    return Math.abs(this.#along(touch.start, touch)) >= takeOver;
  }

  moved(touch: Touch) {
    const way = this.#along({ x: touch.x - touch.delta.x, y: touch.y - touch.delta.y }, touch);
    this.#dragged = (this.#dragged ?? 0) + way;
    this.#scrollBy(way);
  }

  released() {
    this.#dragged = undefined;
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
    if (this.#scrollBy(this.axis === 'x' && x ? -x : y)) event.stop();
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

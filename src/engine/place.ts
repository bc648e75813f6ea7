/** Where a node is and how it looks. y grows upwards, and a child's position counts from its parent's anchor point. */
import type { Point, Rect } from './app.ts';
import type { Color } from './color.ts';
import type { Drawn } from './drawn.ts';
import { clamp } from './numbers.ts';

/** What has to be drawn anew: bits. */
export const Change = { pose: 1, picture: 2, children: 4, all: 7 } as const;

/** Set by every move that went straight to PixiJS. */
export const moves = { any: false };

export abstract class Place {
  /** The engine's own: the node's counterpart in PixiJS, for as long as it has one. */
  drawn: Drawn | undefined;
  /** Its position there. Moves are so many that they go straight through. */
  drawnAt: Point | undefined;
  #x = 0;
  #y = 0;
  #scaleX = 1;
  #scaleY = 1;
  #angle = 0;
  #width: number | undefined;
  #height: number | undefined;
  #anchorX = 0.5;
  #anchorY = 0.5;
  #opacity = 255;
  #color: Color = '#FFFFFF';
  #clip: boolean | number = false;
  #frozen = false;

  abstract readonly parent: Place | undefined;
  /** Size or anchor have changed. */
  protected abstract reshaped(): void;
  /** The node may have come into sight, or left it. */
  protected abstract reshown(): void;

  /** A destroyed node cannot come back. Look-ups on it still answer; nothing done to it has an effect. */
  get destroyed() {
    return this.#frozen;
  }
  protected freeze() {
    this.#frozen = true;
  }

  get x() {
    return this.#x;
  }
  set x(value) {
    if (this.#frozen || value === this.#x) return;
    this.#x = value;
    if (!this.drawnAt) return;
    this.drawnAt.x = value;
    moves.any = true;
  }
  get y() {
    return this.#y;
  }
  set y(value) {
    if (this.#frozen || value === this.#y) return;
    this.#y = value;
    if (!this.drawnAt) return;
    this.drawnAt.y = 0 - value;
    moves.any = true;
  }
  /** A copy. */
  get position(): Point {
    return { x: this.#x, y: this.#y };
  }
  set position({ x, y }) {
    this.setPosition(x, y);
  }
  setPosition(x: number, y: number) {
    this.x = x;
    this.y = y;
  }

  /** Negative mirrors; 0 hides and takes no touch. */
  get scaleX() {
    return this.#scaleX;
  }
  set scaleX(value) {
    if (value !== this.#scaleX && this.#changes(Change.pose)) this.#scaleX = value;
  }
  get scaleY() {
    return this.#scaleY;
  }
  set scaleY(value) {
    if (value !== this.#scaleY && this.#changes(Change.pose)) this.#scaleY = value;
  }
  /** Sets both axes, and reads x. */
  get scale() {
    return this.#scaleX;
  }
  set scale(value) {
    this.scaleX = value;
    this.scaleY = value;
  }

  /** Degrees counter-clockwise, never normalised. */
  get angle() {
    return this.#angle;
  }
  set angle(value) {
    if (value !== this.#angle && this.#changes(Change.pose)) this.#angle = value;
  }

  /** 0 to 255; it multiplies down to the children. */
  get opacity() {
    return this.#opacity;
  }
  set opacity(value) {
    if (value === this.#opacity || !this.#changes(Change.pose)) return;
    if (!this.#opacity) this.reshown();
    this.#opacity = clamp(value, 0, 255);
  }

  /** The tint of the node's own picture or the colour of its text; children keep theirs. */
  get color() {
    return this.#color;
  }
  set color(value) {
    if (value !== this.#color && this.#changes(Change.picture)) this.#color = value;
  }

  /** Shows, and lets touches reach, only what lies inside the node. A number rounds the corners by that radius. */
  get clip() {
    return this.#clip;
  }
  set clip(value) {
    if (value !== this.#clip && this.#changes(Change.all)) this.#clip = value;
  }

  get width() {
    return this.#width ?? 0;
  }
  set width(value) {
    this.#resize(value, this.#height);
  }
  get height() {
    return this.#height ?? 0;
  }
  set height(value) {
    this.#resize(this.#width, value);
  }
  setSize(width: number, height: number) {
    this.#resize(width, height);
  }
  /** Takes a size for those axes that have never had one. */
  suggestSize(width: number, height: number) {
    this.#resize(this.#width ?? width, this.#height ?? height);
  }

  /** From 0 at the left to 1 at the right. */
  get anchorX() {
    return this.#anchorX;
  }
  /** From 0 at the bottom to 1 at the top. */
  get anchorY() {
    return this.#anchorY;
  }
  setAnchor(x: number, y: number) {
    if ((x === this.#anchorX && y === this.#anchorY) || !this.#changes(Change.picture)) return;
    this.#anchorX = x;
    this.#anchorY = y;
    this.reshaped();
  }

  /** The node's rectangle in its own space. */
  get rect(): Rect {
    const { width, height } = this;
    return { x: 0 - this.#anchorX * width, y: 0 - this.#anchorY * height, width, height };
  }

  /** The middle of that rectangle. */
  get middle(): Point {
    const { x, y, width, height } = this.rect;
    return { x: x + width / 2, y: y + height / 2 };
  }

  /** Whether a point of the node's own space lies in its rectangle. */
  holds({ x, y }: Point) {
    const fromLeft = x + this.#anchorX * this.width;
    const fromBottom = y + this.#anchorY * this.height;
    return fromLeft >= 0 && fromLeft <= this.width && fromBottom >= 0 && fromBottom <= this.height;
  }

  /** Whether a point of the world lies in the node's rectangle. */
  hits(world: Point) {
    return this.holds(this.toLocal(world));
  }

  /** World space has its origin at the lower left of the visible area. Without a point: the node's anchor. */
  toWorld({ x, y }: Point = { x: 0, y: 0 }): Point {
    const turned = turn(x * this.#scaleX, y * this.#scaleY, this.#angle);
    const inParent = { x: turned.x + this.#x, y: turned.y + this.#y };
    return this.parent ? this.parent.toWorld(inParent) : inParent;
  }

  toLocal(world: Point): Point {
    return this.fromParent(this.parent ? this.parent.toLocal(world) : world);
  }

  fromParent({ x, y }: Point): Point {
    const point = turn(x - this.#x, y - this.#y, -this.#angle);
    point.x /= this.#scaleX;
    point.y /= this.#scaleY;
    return point;
  }

  #resize(width: number | undefined, height: number | undefined) {
    if ((width === this.#width && height === this.#height) || !this.#changes(Change.picture)) return;
    this.#width = width;
    this.#height = height;
    this.reshaped();
  }

  /** Announces a change, and says whether it may be made. */
  #changes(change: number) {
    this.drawn?.mark(change);
    return !this.#frozen;
  }
}

function turn(x: number, y: number, degrees: number): Point {
  if (!degrees) return { x, y };
  const sin = Math.sin((degrees * Math.PI) / 180);
  const cos = Math.cos((degrees * Math.PI) / 180);
  return { x: x * cos - y * sin, y: x * sin + y * cos };
}

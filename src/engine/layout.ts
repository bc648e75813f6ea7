/** Components that place nodes: rows, columns and grids of children, and nodes that keep to a screen edge. */
import { designSize, onApp, type Rect, visibleSize } from './app.ts';
import { Component } from './component.ts';
import type { Node } from './node.ts';
import { clamp } from './numbers.ts';

/**
 * Lines up the active children by their unscaled sizes, in the same call that adds, removes, shows, hides or resizes
 * one. A row sets only x, a column only y; a grid fills the node's width line by line.
 */
export class Layout extends Component {
  kind: 'row' | 'column' | 'grid' = 'column';
  /** Between children; it may be negative. */
  gap = 0;
  /** Between the lines of a grid; unless set, the gap. */
  lineGap: number | undefined;
  /** Before the first child and after the last; around a grid. */
  padding = 0;
  /** A row from the right, a column from the bottom. */
  reverse = false;
  /** Whether the node takes the length of what it holds. */
  fit = true;
  #arranging = false;

  override onAttach() {
    this.node.layout = this;
    this.arrange();
  }

  override onDestroy() {
    this.node.layout = undefined;
  }

  /** Needed only after changing a member of the layout itself. */
  arrange() {
    if (this.#arranging) return;
    this.#arranging = true;
    const children = this.node.children.filter((child) => child.active);
    if (this.kind === 'grid') this.#grid(children);
    else this.#line(children, this.kind === 'row');
    this.#arranging = false;
  }

  #line(children: Node[], row: boolean) {
    const { node, gap, padding } = this;
    const [at, length, anchor] = row ? (['x', 'width', 'anchorX'] as const) : (['y', 'height', 'anchorY'] as const);
    const gaps = gap * Math.max(0, children.length - 1);
    if (this.fit) node[length] = children.reduce((sum, child) => sum + child[length], gaps + 2 * padding);
    const rising = row !== this.reverse;
    let edge = node.rect[at] + (rising ? padding : node[length] - padding);
    for (const child of children) {
      child[at] = edge + (child[anchor] - (rising ? 0 : 1)) * child[length];
      edge += (child[length] + gap) * (rising ? 1 : -1);
    }
  }

  #grid(children: Node[]) {
    const { node, gap, padding, lineGap = gap } = this;
    let [left, top, bottom] = [padding, padding, padding];
    const corners = children.map(({ width, height }) => {
      if (left > padding && left + width > node.width - padding + 0.01) [left, top] = [padding, bottom + lineGap];
      const corner = { left, top };
      left += width + gap;
      bottom = Math.max(bottom, top + height);
      return corner;
    });
    if (this.fit) node.height = bottom + padding;
    const { x, y, height } = node.rect;
    for (const [i, child] of children.entries()) {
      child.x = x + corners[i].left + child.anchorX * child.width;
      child.y = y + height - corners[i].top - (1 - child.anchorY) * child.height;
    }
  }
}

type Side = 'left' | 'right' | 'top' | 'bottom';
/** Sides to keep to, such as "top left". Opposite sides stretch the node; "all" is all four. */
export type Edges = 'none' | Side | `${Side} ${Side}` | `${Side} ${Side} ${Side}` | 'all' | 'cover';

/**
 * Keeps the distance to screen edges that its node has at the design size; "cover" scales it evenly until it would fill
 * the screen. It is placed at load and at each resize, and free to move between. Its ancestors stay in the middle.
 */
export class Edge extends Component {
  edges: Edges = 'all';
  /** The node grows with the screen's width up to this, and so does its distance from a side edge or the middle. */
  widest = 1;
  #home!: Rect & { scale: number };

  override onAttach() {
    const { x, y, width, height, scale } = this.node;
    this.#home = { x, y, width, height, scale };
    this.#place();
  }

  override onLoad() {
    this.#place();
    onApp('resize', this.#place, this);
  }

  #place() {
    if (this.edges === 'cover') {
      const { width, height, scale } = this.#home;
      const needed = (seen: number, own: number) => (own ? seen / own : 0);
      this.node.scale = Math.max(scale, needed(visibleSize.width, width), needed(visibleSize.height, height));
      return;
    }
    const growth = clamp(visibleSize.width / designSize.width, 1, this.widest);
    if (this.widest > 1) this.node.scale = this.#home.scale * growth;
    this.#keep('left', 'right', 'x', 'width', this.node.anchorX, growth);
    this.#keep('bottom', 'top', 'y', 'height', this.node.anchorY, 1);
  }

  #keep(lowSide: Side, highSide: Side, at: 'x' | 'y', length: 'width' | 'height', anchor: number, growth: number) {
    const [low, high] = [lowSide, highSide].map((side) => this.edges === 'all' || this.edges.includes(side));
    const extra = visibleSize[length] - designSize[length];
    if (low && high) {
      this.node[length] = this.#home[length] + extra;
      this.node[at] = this.#home[at] + (anchor - 0.5) * extra;
    } else if (low || high || this.widest > 1) {
      const side = Number(high) - Number(low);
      const border = (side * designSize[length]) / 2;
      this.node[at] = border + (this.#home[at] - border) * growth + (side * extra) / 2;
    }
  }
}

/** A tree of points that narrows the hit test. It is refilled ten times a second, so its cells are kept for reuse. */
import type { Point, Size } from './GameDefine311.ts';

type Rect = Point & Size;

class Cell<Item extends Point> {
  /** Only the first `count` are in the cell: a shortened list would give up its room. */
  private readonly children: Item[] = [];
  private count = 0;
  private isSplit = false;
  /** The smaller y first, and of those the smaller x. */
  private nodes: Cell<Item>[] | undefined;

  constructor(
    private readonly bounds: Rect,
    private readonly splitsLeft: number,
    private readonly maxChildren: number,
  ) {}

  insert(item: Item) {
    const leaf = this.leafAt(item);
    leaf.children[leaf.count++] = item;
    if (leaf.splitsLeft > 0 && leaf.count > leaf.maxChildren) leaf.split();
  }

  retrieve(point: Point) {
    const { children, count } = this.leafAt(point);
    return children.slice(0, count);
  }

  clear() {
    this.count = 0;
    this.isSplit = false;
  }

  /** A point on a midline belongs to the side of the smaller numbers; one outside, to the nearest edge. */
  private leafAt(point: Point): Cell<Item> {
    if (!this.isSplit || !this.nodes) return this;
    const { x, y, width, height } = this.bounds;
    return this.nodes[(point.x > x + width / 2 ? 1 : 0) + (point.y > y + height / 2 ? 2 : 0)].leafAt(point);
  }

  private split() {
    this.nodes ??= this.quadrants();
    for (let i = 0; i < 4; i++) this.nodes[i].clear();
    this.isSplit = true;
    for (let i = 0; i < this.count; i++) this.insert(this.children[i]);
    this.count = 0;
  }

  private quadrants() {
    const [width, height] = [this.bounds.width / 2, this.bounds.height / 2];
    return [0, 1, 2, 3].map((i) => {
      const bounds = { x: this.bounds.x + (i % 2) * width, y: this.bounds.y + (i >> 1) * height, width, height };
      return new Cell<Item>(bounds, this.splitsLeft - 1, this.maxChildren);
    });
  }
}

export class QuadTree<Item extends Point> {
  private readonly root: Cell<Item>;

  /** It stores points only. A limit of 0 keeps the usual 4. */
  constructor(bounds: Rect, _pointMode: true, maxDepth = 0, maxChildren = 0) {
    this.root = new Cell(bounds, maxDepth || 4, maxChildren || 4);
  }

  insert(items: Item | readonly Item[]) {
    if ('x' in items) this.root.insert(items);
    else for (let i = 0; i < items.length; i++) this.root.insert(items[i]);
  }

  /** A new list of what shares the point's cell. */
  retrieve(point: Point) {
    return this.root.retrieve(point);
  }

  clear() {
    this.root.clear();
  }
}

/** A list of keyed rows of one height. Only the rows in sight exist, so its length costs nothing. */
import {
  Component,
  type Node,
  noteChange,
  noteMove,
  type ScrollProps,
  ScrollView,
  scroll,
} from '../../engine/index.ts';
import { emptyNote } from '../kit/index.ts';

export interface Row<Item> {
  readonly node: Node;
  /** A row is used again for other items. */
  SetValue(item: Item): void;
}

export interface RowPlan<Item> {
  /** From one row to the next. */
  pitch: number;
  /** Names the item's row. */
  keyOf(item: Item): number;
  make(): Row<Item>;
  /** What an empty list says. */
  empty?: string;
}

export class RowList<Item> extends Component {
  view!: ScrollView;
  emptyNote?: Node;
  private items: readonly Item[] = [];
  /** By the item's position. */
  private readonly shown = new Map<number, Row<Item>>();
  private readonly spare: Row<Item>[] = [];
  private first = 0;
  private end = 0;

  constructor(private readonly plan: RowPlan<Item>) {
    super();
  }

  /** Also for items that have changed in place. A list that has yet to come is not called empty. */
  show(items: readonly Item[], hasCome = true) {
    const { view } = this;
    const { offset } = view;
    this.items = items;
    if (this.emptyNote) this.emptyNote.active = hasCome && !items.length;
    view.content.height = items.length * this.plan.pitch;
    if (offset > view.maxOffset) view.scrollToEnd();
    // Shorter now, the list has slid down under the finger.
    if (view.offset < offset - 1) noteMove(view.content);
    this.follow(true);
  }

  override update() {
    this.follow(false);
  }

  private follow(isStale: boolean) {
    const { pitch, keyOf, make } = this.plan;
    const { offset, content } = this.view;
    const first = Math.max(0, Math.floor(offset / pitch));
    const end = Math.min(this.items.length, Math.ceil((offset + this.node.height) / pitch));
    if (!isStale && first === this.first && end === this.end) return;
    [this.first, this.end] = [first, end];
    for (const [index, row] of this.shown) {
      if (index >= first && index < end) continue;
      this.shown.delete(index);
      this.spare.push(row);
      row.node.active = false;
    }
    for (let index = first; index < end; index++) {
      if (!isStale && this.shown.has(index)) continue;
      const present = this.shown.get(index);
      const row = present ?? this.spare.pop() ?? make();
      const name = `${keyOf(this.items[index])}`;
      if (!row.node.parent) content.add(row.node);
      if (present && name !== row.node.name) noteChange(row.node);
      this.shown.set(index, row);
      Object.assign(row.node, { name, y: -(index + 0.5) * pitch, active: true });
      row.SetValue(this.items[index]);
    }
  }
}

/** Put its `node` into the tree. */
export function rowList<Item>(name: string, props: ScrollProps, plan: RowPlan<Item>) {
  const tree = scroll(name, { ...props, layout: 'none' });
  const empty = plan.empty ? tree.add(emptyNote('Empty', plan.empty, { y: 30 })) : undefined;
  return tree.addComponent(new RowList(plan), { view: tree.need(ScrollView), emptyNote: empty });
}

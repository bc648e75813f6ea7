/** What the pages of the shop window have in common. */
import { type Children, type Node, node } from '../../engine/index.ts';

export interface ShopPage {
  readonly node: Node;
  setVisible(visible: boolean): void;
}

/** The room beside the tabs. */
export const PAGE = { x: 80, y: -43, w: 704, h: 408 };

/** A hidden page. The children are measured from the middle of its room; what is added to it later, from the screen's. */
export const shopPage = (name: string, children: Children) =>
  node(name, { active: false }, [node('Room', PAGE, children)]);

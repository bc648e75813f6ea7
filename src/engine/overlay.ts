/** Lays elements of the page over nodes of the canvas. */
import { pixelsPerUnit, visibleSize } from './app.ts';
import type { Node } from './node.ts';
import { nodeAt } from './touch.ts';

/** In the page's pixels, from its upper left corner. */
export interface ScreenBox {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Where a node lies, for what a host lays over it. */
export function screenBoxOf(node: Node): ScreenBox {
  const { x, y, width, height } = node.rect;
  const [low, high] = [node.toWorld({ x, y }), node.toWorld({ x: x + width, y: y + height })];
  const scale = pixelsPerUnit();
  return {
    left: low.x * scale,
    top: (visibleSize.height - high.y) * scale,
    width: (high.x - low.x) * scale,
    height: (high.y - low.y) * scale,
  };
}

/** What lies above the whole canvas must go while a dialog covers its node, which has to take touches itself. */
export function isCovered(node: Node) {
  let top = node;
  while (top.parent) top = top.parent;
  const hit = nodeAt(top, node.toWorld(node.middle));
  return !!hit && !node.subtree().includes(hit);
}

/** Puts an element on a node's rectangle, through rotation and scale. Call it each step, so that it follows. */
export function layOver({ style }: HTMLElement, node: Node) {
  const { x, y, width, height } = node.rect;
  const k = pixelsPerUnit();
  const corner = node.toWorld({ x, y: y + height });
  const right = node.toWorld({ x: x + 1, y: y + height });
  const down = node.toWorld({ x, y: y + height - 1 });
  const matrix = [right.x - corner.x, corner.y - right.y, down.x - corner.x, corner.y - down.y];
  Object.assign(style, {
    position: 'fixed',
    left: '0',
    top: '0',
    width: `${width}px`,
    height: `${height}px`,
    transformOrigin: '0 0',
    transform: `matrix(${[...matrix, corner.x, visibleSize.height - corner.y].map((value) => value * k)})`,
  });
}

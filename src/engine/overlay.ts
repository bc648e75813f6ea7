/** Lays elements of the page over nodes of the canvas. */
import { pixelsPerUnit, visibleSize } from './app.ts';
import type { Node } from './node.ts';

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

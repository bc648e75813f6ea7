/** Lays elements of the page over nodes of the canvas. */
import { visibleSize } from './app.ts';
import type { Node } from './node.ts';
import { pixelsPerUnit } from './renderer.ts';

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

/** The mini-game runtime lays its own menu over the upper right corner, and no touch gets through it. */
import { type Point, visibleSize } from '../../engine/index.ts';
import { isWeChatGame } from '../../platform/index.ts';

const MENU = { w: 164, h: 66 };

/** How much of the top edge's right end the host keeps for itself. */
export const hostCorner = () => (isWeChatGame() ? MENU.w : 0);

/** A place at the top edge's right end, moved left of the host's menu. */
export const topRight = (x: number, y: number) => ({ x: x - hostCorner(), y, edge: 'top right' }) as const;

/** Of a point that is measured from the middle of the screen. */
export const isUnderHostMenu = ({ x, y }: Point) =>
  isWeChatGame() && x > visibleSize.width / 2 - MENU.w && y > visibleSize.height / 2 - MENU.h;

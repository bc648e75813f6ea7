/** The mini-game runtime lays its own menu over the upper right corner, and no touch gets through it. */
import { isWeChatGame } from '../../platform/index.ts';

/** How much of the top edge's right end the host keeps for itself. */
export const hostCorner = () => (isWeChatGame() ? 164 : 0);

/** A place at the top edge's right end, moved left of the host's menu. */
export const topRight = (x: number, y: number) => ({ x: x - hostCorner(), y, edge: 'top right' }) as const;

/** Where the shared buttons and bars stand at a table. A scene with another layout binds `places` of its own. */
import type { NodeProps } from '../../engine/index.ts';
import { topRight } from '../kit/index.ts';

export type Place = Required<Pick<NodeProps, 'x' | 'y'>> & Pick<NodeProps, 'edge' | 'widest'>;

/** The buttons' size. */
export const TABLE_BUTTON = 52;

/** The landlord tables': a row along the top, a group above the hand's right end, and two lines below the top bar. */
export const USUAL_PLACES = {
  friend: { x: -368, y: 274, edge: 'top left' },
  look: { x: -310, y: 274, edge: 'top left' },
  counterBadge: { x: -252, y: 274, edge: 'top left' },
  get blessing(): Place {
    return topRight(368, 276);
  },
  ranking: { x: 374, y: -12, edge: 'bottom right' },
  voice: { x: 432, y: -12, edge: 'bottom right' },
  chat: { x: 432, y: -74, edge: 'bottom right' },
  banner: { x: 0, y: 220, edge: 'top' },
  counter: { x: 0, y: 180, edge: 'top' },
  vote: { x: 4, y: 238, edge: 'top' },
} satisfies Record<string, Place>;

export type TablePlaces = Record<keyof typeof USUAL_PLACES, Place>;

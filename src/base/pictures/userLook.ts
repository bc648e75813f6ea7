/** What dress and membership do to a user's head and name, in the lobby and at a table. */

import type { ClipPlayer, Sprite } from '../../engine/index.ts';
import { getUsedDressByType } from '../global/ownUser.ts';
import type { Membership } from '../model/membership.ts';
import { setTXKView } from './dressDisplay.ts';

const HEAD_FRAMES = 1;
const RED_FROM_LEVEL = 5;

export const hasRedName = (membership: Membership | 0 | null) =>
  !!membership && membership.vipType === 'year' && membership.level >= RED_FROM_LEVEL;

/** Shows the frame among all that is `worn`, and gives its item id. Without one both nodes are hidden, and it is 0. */
export function showWornFrame(worn: string, picture: Sprite, animation: ClipPlayer) {
  const frame = getUsedDressByType(HEAD_FRAMES, worn);
  picture.node.active = animation.node.active = false;
  setTXKView(picture, animation, frame);
  return frame;
}

/** What dress and membership do to a user's head and name, in the lobby and at a table. */

import type { ClipPlayer, Sprite } from '../../engine/index.ts';
import { DRESS_TYPE, getUsedDressByType } from '../global/ownUser.ts';
import { state } from '../global/state.ts';
import type { Membership } from '../model/membership.ts';
import { setTXKView } from './dressDisplay.ts';

const RED_FROM_LEVEL = 5;

export function ownHead() {
  const user = state._the_user_data;
  return { userid: user._int_user_id, faceid: user._int_face_id, sex: user._int_sex, right: user._int_user_right };
}

export const hasRedName = (membership: Membership | 0 | null) =>
  !!membership && membership.vipType === 'year' && membership.level >= RED_FROM_LEVEL;

/** Shows the frame among all that is `worn`, and gives its item id. Without one both nodes are hidden, and it is 0. */
export function showWornFrame(worn: string, picture: Sprite, animation: ClipPlayer) {
  const frame = getUsedDressByType(DRESS_TYPE.frame, worn);
  picture.node.active = animation.node.active = false;
  setTXKView(picture, animation, frame);
  return frame;
}

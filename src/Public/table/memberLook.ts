/** A user's membership badge and name colour, as a seat and the result panel both show them. */
import { getVIPLevel } from '../../base/global/ownUser.ts';
import { state } from '../../base/global/state.ts';
import { membershipOfMonths } from '../../base/model/membership.ts';
import { setGameVipInfo, setVipInfo } from '../../base/pictures/dressDisplay.ts';
import { hasRedName } from '../../base/pictures/userLook.ts';
import { type Color, type Label, rgb, type Sprite } from '../../engine/index.ts';
import { palette } from '../kit/index.ts';
import { memberOrderOf } from './index.ts';

export const isOwnUser = (userId: number) => userId === state._the_user_data._int_user_id;

/** `months` is for a message that brings them along; otherwise the room, or the player's own record, is asked. */
export function showMembership(
  userId: number,
  badge: Sprite,
  level: Label,
  name: Label,
  usual: Color,
  months?: number,
) {
  const isOwn = months === undefined && isOwnUser(userId);
  const order = months ?? memberOrderOf(userId);
  const membership = isOwn ? getVIPLevel() : membershipOfMonths(order);
  const isRed = hasRedName(membership);
  badge.node.active = !!membership;
  name.color = isRed ? rgb(255, 0, 0) : usual;
  // Pure red needs an edge to be read on jade or plum.
  name.style = { outline: isRed ? { color: palette.ivory, width: 2 } : undefined };
  if (isOwn) setVipInfo(badge, level);
  else setGameVipInfo(badge, level, order);
}

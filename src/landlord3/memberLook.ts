/** A user's head frame and membership badge, as a seat and the result panel both show them. */

import { getUsedDressByType, getVIPLevel } from '../base/global/ownUser.ts';
import { state } from '../base/global/state.ts';
import { setGameVipInfo, setTXKView, setVipInfo } from '../base/pictures/dressDisplay.ts';
import { membershipOfMonths } from '../base/shared/membership.ts';
import { type ClipPlayer, type Color, type Label, rgb, type Sprite } from '../engine/index.ts';
import { palette } from '../Public/kit/index.ts';
import { dressOf, memberOrderOf } from '../Public/table/index.ts';

const HEAD_FRAMES = 1;
/** A yearly membership of this level or more turns the name red. */
const RED_FROM_LEVEL = 5;

export const isOwnUser = (userId: number) => userId === state._the_user_data._int_user_id;

/** Without a worn frame both are hidden, and the plain one below them shows. */
export function showHeadFrame(userId: number, picture: Sprite, animation: ClipPlayer) {
  picture.node.active = false;
  animation.node.active = false;
  setTXKView(picture, animation, getUsedDressByType(HEAD_FRAMES, dressOf(userId)));
}

export function showMembership(userId: number, badge: Sprite, level: Label, name: Label, usual: Color) {
  const membership = isOwnUser(userId) ? getVIPLevel() : membershipOfMonths(memberOrderOf(userId));
  const isSenior = !!membership && membership.vipType === 'year' && membership.level >= RED_FROM_LEVEL;
  badge.node.active = !!membership;
  name.color = isSenior ? rgb(255, 0, 0) : usual;
  // Pure red needs an edge to be read on jade.
  name.style = { outline: isSenior ? { color: palette.ivory, width: 2 } : undefined };
  if (isOwnUser(userId)) setVipInfo(badge, level);
  else setGameVipInfo(badge, level, memberOrderOf(userId));
}

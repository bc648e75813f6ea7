/** Shows a user's membership badge, chat bubble and head frame. Whatever is not in the tables changes nothing. */
import { rgb } from '../../engine/color.ts';
import type { ClipPlayer, Label, Sprite } from '../../engine/index.ts';
import { getVIPLevel } from '../global/ownUser.ts';
import { type Membership, membershipOfMonths } from '../model/membership.ts';
import * as item from '../vocabulary/items.ts';
import * as picture from '../vocabulary/pictures.ts';
import { g_the_face_manager } from './class_face_manager.ts';

const DRESS_FOLDER = 'textures/sprite_public/dress/';
/**
 * Counts for years only: a level 5 month membership keeps the month plate.
 */
const PURPLE_FROM_LEVEL = 5;
const OUTLINE_WIDTH = 2;

/**
 * The keys month and year are the values of vipType; purple is no membership type but is picked in
 * showBadge by level.
 */
const badges = {
  month: { sign: '月', plate: picture.VIP_LEVEL_MONTH_PATH, ink: rgb(255, 243, 205), edge: rgb(186, 72, 20) },
  year: { sign: '年', plate: picture.VIP_LEVEL_YEAR_PATH, ink: rgb(255, 202, 211), edge: rgb(129, 5, 29) },
  purple: { sign: '年', plate: picture.VIP_LEVEL_YEAR_PUR_PATH, ink: rgb(253, 226, 255), edge: rgb(172, 10, 172) },
};

/**
 * Parts of file names, completed in setGameChat. Arrow and bubble are named apart because some
 * bubbles borrow the arrow of another.
 */
const bubbles: Partial<Record<number, { arrow: string; bubble: string }>> = {
  [item.CHAT_BUBBLE_MONTH]: { arrow: 'yue', bubble: 'yue' },
  [item.CHAT_BUBBLE_YEAR]: { arrow: 'nian_red', bubble: 'nian_red' },
  [item.CHAT_BUBBLE_YEAR_5]: { arrow: 'nian', bubble: 'nian' },
  [item.CHAT_BUBBLE_LONG]: { arrow: 'yue', bubble: 'long' },
  [item.CHAT_BUBBLE_2025]: { arrow: '2025', bubble: '2025' },
  [item.CHAT_BUBBLE_ML_KING]: { arrow: 'meilizhiwang', bubble: 'mlking' },
  [item.CHAT_BUBBLE_CAISHEN]: { arrow: '2025', bubble: 'caishen' },
  [item.CHAT_BUBBLE_MOON]: { arrow: '2025', bubble: 'huahaoyueyuan' },
};

/**
 * These paths are relative to the face folder, which loadHeadImg puts in front of them; those of
 * the lively frames are used as they stand.
 */
const stillFrames: Partial<Record<number, string>> = {
  [item.TXK_MONTH]: picture.TXK_MONTH_PATH,
  [item.TXK_YEAR]: picture.TXK_YEAR_PATH,
  [item.TXK_LONG]: picture.TXK_LONG_PATH,
  [item.TXK_2025]: picture.TXK_2025_PATH,
  [item.TXK_CAISHEN]: picture.TXK_CAISHEN_PATH,
};

const livelyFrames: Partial<Record<number, string>> = {
  [item.TXK_ML_KING]: picture.SPINE_MLZW_PATH,
  [item.TXK_MOON]: picture.SPINE_MOON_PATH,
  [item.TXK_YEAR_5]: picture.SPINE_YEAR_5_PATH,
  [item.TXK_RICH_SOON]: picture.SPINE_RICH_PATH,
};

/**
 * A year membership of level 4 gets the red plate and the text 年4, one of level 5 the purple plate
 * and 年5.
 */
export function showBadge(badge: Sprite, label: Label, { vipType, level }: Membership) {
  const { sign, plate, ink, edge } = badges[vipType === 'year' && level >= PURPLE_FROM_LEVEL ? 'purple' : vipType];
  label.text = sign + level;
  label.color = ink;
  // The order of the spread matters: a width the label already has wins over the default of 2,
  // while colour and opacity are overwritten, so a reused label doesn't keep the edge of its
  // former badge.
  label.style = { outline: { width: OUTLINE_WIDTH, ...label.style.outline, color: edge, opacity: 255 } };
  g_the_face_manager.getGameLocalImg(badge, plate);
}

/** The player's own badge. */
export function setVipInfo(badge: Sprite, label: Label) {
  // Without a membership the badge and label keep what they showed, so hiding a reused badge is
  // left to the caller.
  const membership = getVIPLevel();
  if (membership) showBadge(badge, label, membership);
}

/** Another user's badge, whose membership is a count of months. */
export function setGameVipInfo(badge: Sprite, label: Label, months: number) {
  const membership = membershipOfMonths(months);
  if (membership) showBadge(badge, label, membership);
}

/** The caller sizes the bubble to its text afterwards. */
export function setGameChat(bubble: Sprite, arrow: Sprite, itemId: number, isLeft: boolean) {
  const look = bubbles[itemId];
  if (!look) return;
  // Arrows have one picture for both sides and bubbles one for each: CHAT_BUBBLE_LONG on the left
  // takes arrow_yue and qipao_long_left.
  g_the_face_manager.getGameLocalImg(arrow, `${DRESS_FOLDER}arrow_${look.arrow}`);
  g_the_face_manager.getGameLocalImg(bubble, `${DRESS_FOLDER}qipao_${look.bubble}_${isLeft ? 'left' : 'right'}`);
}

/** Shows one of the two nodes; the caller has hidden both. */
export function setTXKView(sprite: Sprite, skeleton: ClipPlayer, itemId: number) {
  // An id in neither table leaves both nodes hidden. Nothing here switches a node off, so without
  // the caller's hiding a reused head could show its old frame beside the new one.
  const [still, lively] = [stillFrames[itemId], livelyFrames[itemId]];
  if (still) {
    sprite.node.active = true;
    // The true marks a built-in picture; without it, and with no user given, loadHeadImg would do
    // nothing.
    g_the_face_manager.loadHeadImg(sprite, still, true);
  } else if (lively) {
    skeleton.node.active = true;
    // Replaces the player's clips before playing, so the same player can change from one lively
    // frame to another.
    g_the_face_manager.getSkeletonRes(skeleton, lively);
  }
}

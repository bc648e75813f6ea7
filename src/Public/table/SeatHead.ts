/** Who sits at a seat: face, name and purse. An empty seat shows its button instead. */

import { addObservers, removeObservers } from '../../base/events/observers.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { DEFAULT_FACE } from '../../base/pictures/builtInFaces.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { showWornFrame } from '../../base/pictures/userLook.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { MSG_UPDATE_FACE_URL, MSG_UPDATE_SELF_MEMBER_INFO } from '../../base/vocabulary/index.ts';
import {
  type ClipPlayer,
  Component,
  type Figures,
  type Label,
  type Node,
  rgb,
  type Sprite,
} from '../../engine/index.ts';
import { HN_MODE_INVITE, HN_MODE_NORMAL, HN_MODE_SIT } from '../Constant.ts';
import { ToolUtils } from '../ToolUtils.ts';
import { showMembership } from './memberLook.ts';
import { dressOf, handsPlayed, isFriendRoom, isMatchRoom, isNoCheatRoom, nicknameOf } from './room.ts';

const NAME_COLOR = rgb(239, 242, 242);
const NAME_WIDTH = 110;
/** Of a name that shares its line with a badge. */
const [CLOSE_NAME_WIDTH, NAME_GIVES_WAY] = [101, 14];
/**
 * Heights that differ by 9 are still one line, by 10 no longer.
 */
const SAME_LINE = 10;
const FEE_SCORE = 1;

const BUTTON_PICTURES: Partial<Record<number, string>> = {
  [HN_MODE_SIT]: 'textures/sprite_public/seat_sitdown',
  [HN_MODE_INVITE]: 'textures/sprite_public/seat_invite',
};

/**
 * Decides the purse's text and its icon together, and whether the seat sets the master's flag by
 * itself.
 */
const playsForScore = () =>
  (isFriendRoom() || isMatchRoom()) && g_the_game_room._the_table_info2.nFeeType === FEE_SCORE;

/** What the player has at this table. */
export const purseText = ({ lGold, lScore }: tagUserData) =>
  playsForScore() ? `${lScore}` : convert_gold_tostring2(lGold);

export class SeatHead extends Component {
  viewChair = 0;
  /** Stands beside this node, which an empty seat hides. */
  m_btn!: Sprite;
  m_pImgHead!: Sprite;
  m_pImgTKX!: Sprite;
  m_pTKXAni!: ClipPlayer;
  m_offLine!: Node;
  /** The plate with name and purse. */
  headFrame!: Node;
  m_pTextNick!: Label;
  m_pTextGold!: Label | Figures;
  purseIcon!: Sprite;
  m_pVipInfoBg!: Sprite;
  m_pTxtVipLevel!: Label;
  m_pRoomerFlag!: Node;
  /** Stands in for the seat buttons where the room chooses the company. */
  waitingHint: Node | undefined;

  m_nMode = HN_MODE_NORMAL;
  m_nUserID = 0;
  /**
   * The whole name. The label holds a shortened one, so each new fitting has to start from here.
   */
  private name = '';

  /**
   * These methods are not bound, so `this` goes to `addObservers` beside them. Every seat hears of
   * every user, and each handler drops the ids that are not its own.
   */
  private readonly observers = {
    [MSG_UPDATE_FACE_URL]: this.OnFaceUrl,
    [MSG_UPDATE_SELF_MEMBER_INFO]: this.setMemberInfo,
  };

  override onEnable() {
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  SetMode(mode: number) {
    this.m_nMode = mode;
    const picture = BUTTON_PICTURES[mode];
    // A mode without a picture is remembered, but changes nothing on the screen unless it is the
    // normal one.
    if (!picture && mode !== HN_MODE_NORMAL) return;
    // With a hint bound, a room of this kind shows neither head nor button at an empty seat.
    // Without one the button appears as elsewhere.
    const waitingHint = picture && isNoCheatRoom() ? this.waitingHint : undefined;
    this.m_pImgHead.node.active = !picture;
    this.headFrame.active = !picture;
    this.m_btn.node.active = !!picture && !waitingHint;
    if (picture) this.m_btn.load(picture);
    if (waitingHint) waitingHint.active = true;
    // This also happens in the normal mode, so `SetUserData` has to come after `SetMode` for the
    // player's own face to replace the default one.
    g_the_face_manager.loadHeadImg(this.m_pImgHead, DEFAULT_FACE, true, 0, this.viewChair);
  }

  SetUserData(user: tagUserData, name = nicknameOf(user.dwUserID)) {
    const { dwUserID: userid, wFaceID: faceid, cbGender: sex, dwUserRight: right } = user;
    // Who has left is still named, but a newcomer never gets the name of who sat here before.
    if (name || userid !== this.m_nUserID) this.name = name;
    // Has to follow the comparison above, which needs the former id, and precede `setMemberInfo`,
    // which ignores any id but the stored one.
    this.m_nUserID = userid;
    this.showPurse(user);
    this.m_offLine.active = false;
    g_the_face_manager.loadHeadImg(this.m_pImgHead, { userid, faceid, sex, right });
    this.setGameTXKView(userid);
    this.setMemberInfo(userid);
  }

  /** Until the next `SetUserData`. */
  SetOffline() {
    this.m_pImgHead.node.active = false;
    this.m_offLine.active = true;
  }

  SetRoomMaster(isMaster: boolean) {
    this.m_pRoomerFlag.active = isMaster;
  }

  setGameTXKView(userId: number) {
    showWornFrame(dressOf(userId), this.m_pImgTKX, this.m_pTKXAni);
  }

  setMemberInfo(userId: number) {
    // An id of 0 is refused as well, since it would match a seat that has had no user yet.
    if (!userId || userId !== this.m_nUserID) return;
    // The badge comes first, because `fitName` reads whether it is showing.
    showMembership(userId, this.m_pVipInfoBg, this.m_pTxtVipLevel, this.m_pTextNick, NAME_COLOR);
    this.fitName();
  }

  /** It makes way for a badge on its own line. */
  private fitName() {
    const [badge, name] = [this.m_pVipInfoBg.node, this.m_pTextNick.node];
    // Positions can be compared only under the same parent. A badge elsewhere, or a hidden one,
    // leaves the name centred at its full width.
    const isBeside = badge.active && badge.parent === name.parent && Math.abs(badge.y - name.y) < SAME_LINE;
    // The name moves to the side away from the badge: with the badge at x = -40 it goes to 14,
    // with the badge at 40 to -14. Its width shrinks from 110 to 101 at the same time.
    name.x = isBeside ? -Math.sign(badge.x) * NAME_GIVES_WAY : 0;
    ToolUtils.nameToShort(this.name, this.m_pTextNick, isBeside ? CLOSE_NAME_WIDTH : NAME_WIDTH);
  }

  private showPurse(user: tagUserData) {
    const isScore = playsForScore();
    this.m_pTextGold.text = purseText(user);
    this.purseIcon.load(isScore ? 'table/score' : 'ui/coin');
    // In a score game chair 0 has the flag until the first hand has been counted, and the next
    // call after that takes it away. In other games the flag is left as `SetRoomMaster` last put
    // it.
    if (isScore) this.SetRoomMaster(user.wChairID === 0 && handsPlayed() === 0);
  }

  private OnFaceUrl(userId: number, address: string) {
    if (userId !== this.m_nUserID) return;
    g_the_face_manager.loadHeadImg(this.m_pImgHead, address, false, userId, this.viewChair);
  }
}

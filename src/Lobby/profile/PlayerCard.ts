/** Draws the player's own record on the profile page. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { hasBoundPhone } from '../../base/global/ownUser.ts';
import { UR_REALNAME } from '../../base/lobby_define.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { setVipInfo } from '../../base/pictures/dressDisplay.ts';
import { hasRedName, ownHead, showWornFrame } from '../../base/pictures/userLook.ts';
import { dateTextIn } from '../../base/util/time.ts';
import { type ClipPlayer, Component, type Label, type Node, type Sprite, type Toggle } from '../../engine/index.ts';
import { palette, RED_ON_DARK } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';

/**
 * Copies the player's record into the labels, toggles and pictures of the page. `fill` writes
 * everything in one go and ends with membership, face and worn frame; `OnFaceChange` and
 * `OnFaceUrl` renew just the head. Nothing is kept between calls, so after a change to the record
 * `fill` has to run again.
 */
const NAME_WIDTH = 224;
const ACCOUNT_WIDTH = 270;

const ownUser = () => g_the_global_data._the_user_data;
/**
 * 12345678901 becomes 12****8901: the first two digits and those from the eighth on remain.
 * Numbers of ten characters or fewer are shown whole.
 */
const masked = (number: string) => (number.length > 10 ? `${number.slice(0, 2)}****${number.slice(7)}` : number);

export class PlayerCard extends Component {
  m_pTxtID!: Label;
  m_pTxtAccount!: Label;
  m_pTxtNickName!: Label;
  m_pTxtGender!: Label;
  m_pTxtGold!: Label;
  m_pTxtDiamond!: Label;
  m_pTxtGift!: Label;
  m_pTxtCharm!: Label;
  m_pTxtMobile!: Label;
  m_pTxtVip!: Label;
  /** Beside the nickname, and in the membership line. */
  badges: [plate: Sprite, level: Label][] = [];
  m_pImgHead!: Sprite;
  stillFrame!: Sprite;
  livelyFrame!: ClipPlayer;
  m_pBtnCertifitate!: Node;
  m_pImgPass!: Node;
  m_pBtnOpenVip!: Node;
  m_pBtnAddVip!: Node;
  m_pBtnBindMobile!: Node;
  m_pCBMan!: Toggle;
  m_pCBWoman!: Toggle;

  fill() {
    const user = ownUser();
    this.m_pTxtID.text = `编号：${user._int_user_id}`;
    ToolUtils.nameToShort(`账号：${user._str_account}`, this.m_pTxtAccount, ACCOUNT_WIDTH);
    ToolUtils.nameToShort(user._str_nick_name_utf8, this.m_pTxtNickName, NAME_WIDTH);
    this.m_pTxtGender.text = user._int_sex === 0 ? '性别：女' : '性别：男';
    // Zero stands for a woman and any other value for a man, the same split as in the label above.
    (user._int_sex === 0 ? this.m_pCBWoman : this.m_pCBMan).setSilently(true);
    this.m_pTxtGold.text = user._long_gold;
    this.m_pTxtDiamond.text = user._int_diamond;
    this.m_pTxtGift.text = user._int_gift;
    this.m_pTxtCharm.text = user._int_charm;

    // One bit among the user's rights. The pass mark and the button to get verified exclude each
    // other.
    const isVerified = (user._int_user_right & UR_REALNAME) !== 0;
    this.m_pImgPass.active = isVerified;
    this.m_pBtnCertifitate.active = !isVerified;

    // Empty both without a bound phone and where the record holds no number, so label and button
    // agree in either case.
    const number = hasBoundPhone() ? user._str_mobile : '';
    this.m_pTxtMobile.text = number ? `手机：${masked(number)}` : '手机：未绑定';
    // Visitors are not offered the binding, even though they have no number.
    this.m_pBtnBindMobile.active = !number && !g_the_global_data.isVisitorPlayer();

    this.showMembership();
    this.OnFaceChange();
    showWornFrame(g_the_global_data.getSelfUseingDress(), this.stillFrame, this.livelyFrame);
  }

  OnFaceChange() {
    g_the_face_manager.loadHeadImg(this.m_pImgHead, ownHead());
  }

  OnFaceUrl(userId: number, address: string) {
    // Addresses of other players' faces, and empty ones, leave the head as it is.
    if (address && userId === ownUser()._int_user_id)
      g_the_face_manager.loadHeadImg(this.m_pImgHead, address, false, userId);
  }

  private showMembership() {
    // Level 0 means no membership: it hides both badges and offers to open one, while any other
    // level offers to extend it.
    const member = g_the_global_data.getVIPLevel();
    for (const [plate, level] of this.badges) {
      plate.node.active = member !== 0;
      setVipInfo(plate, level);
    }
    this.m_pBtnOpenVip.active = member === 0;
    this.m_pBtnAddVip.active = member !== 0;
    this.m_pTxtNickName.color = hasRedName(member) ? RED_ON_DARK : palette.ivory;
    // The badge stands in the blanks.
    this.m_pTxtVip.text = member
      ? `会员等级：            到期日${dateTextIn(ownUser()._int_member_over_time)}`
      : '会员：您还不是会员';
  }
}

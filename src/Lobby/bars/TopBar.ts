/** The player in the lobby: head, name, membership and purse. */
import { g_config } from '../../base/global/class_config.ts';
import {
  g_the_global_data,
  PLAZA_DIAMOND,
  PLAZA_GOLD,
  PLAZA_MATCH,
  TXK_MOREN,
} from '../../base/global/class_global_data.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { setVipInfo } from '../../base/pictures/dressDisplay.ts';
import { hasRedName, ownHead, showWornFrame } from '../../base/pictures/userLook.ts';
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { ClipPlayer, Component, finder, type Label, type Node, rgb, Sprite } from '../../engine/index.ts';
import { RED_ON_DARK } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';

const NICK_WIDTH = 170;

export class TopBar extends Component {
  m_pTextNick!: Label;
  m_pTextGold!: Label;
  m_pTextDiamond!: Label;
  m_pTextCharm!: Label;
  m_pImgGoldLogo!: Node;
  m_pImgDiamondLogo!: Node;
  m_pImgCharmLogo!: Node;
  /** The gold again, above the room list. */
  roomListGold!: Label;
  /** Its parent holds the frames. */
  m_pImgFace!: Sprite;
  vipNode!: Node;
  notVipNode!: Node;
  m_pVipInfoBg!: Sprite;
  m_pTxtVipLevel!: Label;

  /**
   * Needs the user data to be there already. It fills every display once but leaves the choice of
   * counter to showCounterOf; later changes come in through the other methods.
   */
  init() {
    const user = g_the_global_data._the_user_data;
    ToolUtils.nameToShort(user._str_nick_name_utf8, this.m_pTextNick, NICK_WIDTH);
    this.OnGoldChange();
    this.SetDiamond(user._int_diamond);
    this.SetCharm(user._int_charm);
    g_the_face_manager.loadHeadImg(this.m_pImgFace, ownHead());
    this.setLobbyTXK();
    this.OnMemberInfoChange();
  }

  /** Each plaza shows the money that it is played for. */
  showCounterOf(plaza: number) {
    // Logo and figures are switched together, so a plaza that is none of the three leaves all the
    // counters hidden.
    this.m_pTextGold.node.active = this.m_pImgGoldLogo.active = plaza === PLAZA_GOLD;
    this.m_pTextDiamond.node.active = this.m_pImgDiamondLogo.active = plaza === PLAZA_DIAMOND;
    this.m_pTextCharm.node.active = this.m_pImgCharmLogo.active = plaza === PLAZA_MATCH;
  }

  /**
   * Both labels are written here, which keeps the bar and the room list from showing different
   * amounts.
   */
  SetGold(gold: number) {
    this.m_pTextGold.text = this.roomListGold.text = convert_gold_tostring2(gold);
  }

  /**
   * Written as the plain number, while gold and charm go through convert_gold_tostring2.
   */
  SetDiamond(diamonds: number) {
    this.m_pTextDiamond.text = diamonds;
  }

  SetCharm(charm: number) {
    this.m_pTextCharm.text = convert_gold_tostring2(charm);
  }

  OnGoldChange() {
    this.SetGold(g_the_global_data.get_self_gold());
  }

  /** The player has chosen a built-in face, which an uploaded one must not hide. */
  OnFaceChange() {
    g_the_global_data.loadHeadImg(this.m_pImgFace, { ...ownHead(), right: 0 });
  }

  /**
   * The id may be another player's, so only the player's own picture is reloaded.
   */
  OnFaceUrl(userId: number, address: string) {
    if (userId === g_the_global_data._the_user_data._int_user_id)
      g_the_face_manager.loadHeadImg(this.m_pImgFace, address, false, userId);
  }

  setLobbyTXK() {
    // The frames are siblings of the face, so the search starts at its parent, or at the bar
    // itself if the face has none.
    const at = finder(this.m_pImgFace.node.parent ?? this.node);
    const worn = g_the_global_data.getSelfUseingDress();
    const frame = showWornFrame(worn, at('ImageTXK', Sprite), at('ImageTXKAni', ClipPlayer));
    // The plain back shows only when showWornFrame returns 0 or TXK_MOREN; with any other frame it
    // is hidden.
    at('ImageHeadBack').active = frame === 0 || frame === TXK_MOREN;
  }

  /**
   * A member value of 0 means no membership. While the config flag is on, exactly one of the two
   * entry buttons shows; while it is off, neither does. The badge follows the membership alone.
   */
  OnMemberInfoChange() {
    const member = g_the_global_data.getVIPLevel();
    const isOffered = g_config.m_bIsWXMinniGameIosOpen;
    this.vipNode.active = isOffered && member !== 0;
    this.notVipNode.active = isOffered && member === 0;
    this.m_pVipInfoBg.node.active = member !== 0;
    // Without a membership autoRecord is set back to '0' on every call, the one from init
    // included.
    if (member) setVipInfo(this.m_pVipInfoBg, this.m_pTxtVipLevel);
    else g_the_global_data.set_config_value('autoRecord', '0');
    this.m_pTextNick.color = hasRedName(member) ? RED_ON_DARK : rgb(239, 242, 242);
  }
}

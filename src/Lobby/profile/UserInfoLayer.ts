/** The profile page: how it comes and goes, and what its buttons do. */

import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { addObservers, type Observers, removeObservers } from '../../base/events/observers.ts';
import { RELOAD_IF_LONG } from '../../base/frame/background.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { isUnknown } from '../../base/gate/questions.ts';
import { readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_CHANGE_NICK, USER_RIGHT_FACE_URL } from '../../base/lobby_define.ts';
import { reviewByLogon } from '../../base/logon/logOnAgain.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { act, type Button, Component, ease, type Node, visibleSize } from '../../engine/index.ts';
import type { CertificateLayer } from '../../Public/account/CertificateLayer.ts';
import { THEN_BIND, THEN_EDIT } from '../../Public/settings/SettingLayer.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { settings } from '../../settings.ts';
import { DRESS_PRODUCT, VIP_PRODUCT } from '../LobbyWindows.ts';
import type { ChatSynchro } from './ChatSynchro.ts';
import type { FaceChoice } from './FaceChoice.ts';
import type { ProfileHost } from './host.ts';
import type { PlayerCard } from './PlayerCard.ts';

const SLIDE_SECONDS = 0.5;
const WORDS = {
  relay: '获取修改回馈失败({flag})',
  parse: '解析回馈失败...',
  shape: '解析修改回馈时发生错误...',
};

/**
 * Writes the gender into the shared user data and, for a plain face, posts the event that this
 * page's own observer turns into `card.OnFaceChange`. It serves both the early display and the
 * taking back.
 */
function showGender(gender: number) {
  const user = g_the_global_data._the_user_data;
  user._int_sex = gender;
  // Only the plain face follows it. This event would hide an uploaded one.
  if (!(user._int_user_right & USER_RIGHT_FACE_URL)) NotificationCenter.postNotification(Words.MSG_UPDATE_SELF_FACE);
}

export default class UserInfoLayer extends Component {
  static override id = 'UserInfoLayer';

  /**
   * These four are filled by `bind` in `profilePrefab`; the two `declare` members below emit no
   * field and get their values through `bindLater`.
   */
  lobby!: ProfileHost;
  card!: PlayerCard;
  faceChoice!: FaceChoice;
  synchro!: ChatSynchro;
  declare m_pRaseNode: { node: Node };
  declare m_pCertificateLayer: CertificateLayer;
  /** The gender chosen on the page; −1 while none is. */
  m_iSex = -1;

  /**
   * The last entry is a bare method, not an arrow, so it depends on the page being handed to
   * `addObservers` for its `this`.
   */
  private readonly observers: Observers = {
    [Words.MSG_UPDATE_SELF_FACE]: () => this.card.OnFaceChange(),
    [Words.MSG_UPDATE_FACE_URL]: (userId: number, address: string) => this.card.OnFaceUrl(userId, address),
    [Words.MSG_EDIT_NICKNAME_JUMP_TO_SHOP]: this.OnHideUserinfoLayer,
  };

  /**
   * Keyed by the `data` string of the buttons in page.ts. A key renamed on one side alone leaves a
   * button that does nothing, since `onClick` passes over unknown names.
   */
  private readonly deeds: Partial<Record<string, () => unknown>> = {
    // The one way out that saves the gender: leaving for the shop slides the page away without
    // sending it. The slide does not wait for the reply, which may come when the page is already
    // hidden.
    return: () => {
      this.OnHideUserinfoLayer();
      this.HttpChangeUserNickWordSex();
    },
    OnClickUpload: () => {
      if (isWeChatGame()) return;
      if (g_the_global_data.getVIPLevel()) this.faceChoice.begin();
      else this.offerMembership('只有会员才能修改头像，是否立即成为会员？');
    },
    // Visitors pass here as well as members, unlike the upload above, which asks for a VIP level
    // other than 0.
    wxsame: () => {
      if (g_the_global_data.getVIPLevel() || g_the_global_data.isVisitorPlayer()) this.synchro.begin();
      else this.offerMembership('只有会员才能同步微信头像和昵称，是否立即成为会员？');
    },
    OnClickCertificate: () => {
      this.m_pCertificateLayer.setTipNode(this.lobby.m_pTIpNodeComponent);
      this.m_pCertificateLayer.ShowLayer(true);
    },
    shop: () => this.jumpToShop(Words.PLAZA_GOLD),
    shopDiamond: () => this.jumpToShop(Words.PLAZA_DIAMOND),
    myDress: () => this.jumpToShop(DRESS_PRODUCT),
    openVip: () => this.jumpToShop(VIP_PRODUCT),
    addVip: () => this.jumpToShop(VIP_PRODUCT),
    edit: () => this.lobby.m_pSetLayer.ShowLayer(true, false, THEN_EDIT),
    bindMobile: () => this.lobby.m_pSetLayer.ShowLayer(true, false, THEN_BIND),
    exchangeGift: () => this.lobby.m_pTIpNodeComponent.notice(`关注微信公众号${settings.officialAccount}兑换礼品`),
    addCharm: () => (this.m_pRaseNode.node.active = true),
    closeRiseNode: () => (this.m_pRaseNode.node.active = false),
  };

  /**
   * Parks the page one screen width to the left, so that `show` has somewhere to slide in from.
   */
  override onEnable() {
    this.node.x = -visibleSize.width;
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  /**
   * Stopping the actions first matters when the page is still sliding out: otherwise that slide
   * would go on to hide the node and run its follow-up, such as opening the shop.
   */
  show() {
    this.node.stopActions();
    this.node.active = true;
    this.node.run(act.moveTo(SLIDE_SECONDS, { x: 0 }, ease.soft));
  }

  /**
   * Forgets the choice of an earlier visit, so that leaving without touching the radios sends
   * nothing.
   */
  Update() {
    this.m_iSex = -1;
    this.card.fill();
  }

  onClick(_event: Button | null, data: string) {
    this.deeds[data]?.();
  }

  /**
   * Both radios report here, and the man's state alone decides: checked gives 1, otherwise 0.
   */
  OnEventToggSex() {
    this.m_iSex = this.card.m_pCBMan.checked ? 1 : 0;
  }

  OnHideUserinfoLayer() {
    this.slideOut(SLIDE_SECONDS);
  }

  /**
   * The shop opens as the last step of the slide, once the page is hidden.
   */
  jumpToShop(page: number) {
    this.slideOut(0.3, () => this.lobby.openShop(page));
  }

  /** The change is shown at once, and taken back if it fails. */
  HttpChangeUserNickWordSex() {
    // Kept now, because `showGender` overwrites the stored value before the reply can ask for it.
    const { _int_sex: before } = g_the_global_data._the_user_data;
    const gender = this.m_iSex;
    // With 1 stored, choosing the man gives 1 and ends here; choosing the woman gives 0, which is
    // sent and shown, and a fault puts 1 back.
    if (gender === -1 || gender === before) return;
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_CHANGE_NICK, { gender }), this, (_, message) => {
      const reply = readWebReply(message, WORDS);
      if (!reply.fault) return;
      showGender(before);
      // After an unknown outcome the service may have stored the change all the same, so the box
      // also gets `reviewByLogon`; a definite fault is only told.
      this.lobby.m_pTIpNodeComponent.notice(reply.text, isUnknown(reply.code) ? reviewByLogon : undefined);
    });
    // Comes after the send, so the callback must not run inside `sendWeb`: its return to `before`
    // would be overwritten here.
    showGender(gender);
  }

  private offerMembership(question: string) {
    this.lobby.m_pTIpNodeComponent.confirm(question, () => this.jumpToShop(VIP_PRODUCT));
  }

  /**
   * Shared by every way out. The steps run in order: move, hide, then `then`. Stopping earlier
   * actions keeps a slide-in from pulling at the same x, and a `show` in the meantime cancels both
   * the hiding and `then`.
   */
  private slideOut(seconds: number, then = () => {}) {
    this.lobby.reloadFlag = RELOAD_IF_LONG;
    this.node.stopActions();
    this.node.run([act.moveTo(seconds, { x: -visibleSize.width }, ease.soft), act.hide(), act.call(then)]);
  }
}

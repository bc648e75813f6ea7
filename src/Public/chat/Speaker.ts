/** Who a row is about: face, frame, name and badge. */
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { state } from '../../base/global/state.ts';
import type { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import type { CMD_GF_UserRankChatResp } from '../../base/messages/frame/GlobalFrame.ts';
import { type struct_friend_info, USER_RIGHT_FACE_URL } from '../../base/model/users.ts';
import { builtInFace } from '../../base/pictures/builtInFaces.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { withHttps } from '../../base/pictures/pictureLoader.ts';
import { showWornFrame } from '../../base/pictures/userLook.ts';
import { base64_decode } from '../../base/text/textCodings.ts';
import { MSG_UPDATE_CHARM_FACE_URL, MSG_UPDATE_FACE_URL } from '../../base/vocabulary/index.ts';
import { bind, type ClipPlayer, type Color, Component, Label, type Node, Sprite } from '../../engine/index.ts';
import { ToolUtils } from '../ToolUtils.ts';
import { dressMembers } from '../table/headParts.ts';
import { showMembership } from '../table/memberLook.ts';
import { dressOf, nicknameOf } from '../table/room.ts';

const NAME_WIDTH = 150;
const WOMAN = 0;

/**
 * One user at a time is drawn on the parts bound here. Each public entry that starts with "show"
 * goes through show(), which replaces the former user's face, frame, name and badge, and then
 * looks for a better picture than the built-in one.
 */
export class Speaker extends Component {
  m_pImgHead!: Sprite;
  m_pImgTKX!: Sprite;
  m_pTKXAni!: ClipPlayer;
  m_pTextName!: Label;
  m_pVipInfoBg!: Sprite;
  m_pTxtVipLevel!: Label;
  nameColor!: Color;
  nameWidth = NAME_WIDTH;

  m_iNumid = 0;
  /**
   * Promises an uploaded picture for the current user. show() clears it, so an entry must set it
   * after that call, never before.
   */
  private hasUploadedFace = false;
  /** The address that a line of the charm room has brought along. */
  private charmFace = '';

  /**
   * Both messages carry a user id to the same handler, which picks out the row's own user.
   */
  private readonly observers = {
    [MSG_UPDATE_FACE_URL]: this.OnFaceUrl,
    [MSG_UPDATE_CHARM_FACE_URL]: this.OnFaceUrl,
  };

  /** The address may have come while the row was hidden. */
  override onEnable() {
    addObservers(this, this.observers);
    this.showUploadedFace();
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  showUser({ dwUserID: id, wFaceID, cbGender, dwUserRight }: tagUserData) {
    this.show(id, nicknameOf(id), builtInFace(wFaceID, cbGender), dressOf(id));
    // The right is one bit among others, so the masked number is turned into a boolean.
    this.hasUploadedFace = !!(dwUserRight & USER_RIGHT_FACE_URL);
    this.showUploadedFace();
  }

  showFriend(friend: struct_friend_info) {
    const { _int_numid: id, _str_nickname, _int_faceid, _int_txk_id, _int_member_order } = friend;
    this.show(id, _str_nickname, builtInFace(_int_faceid), `${_int_txk_id}`, _int_member_order);
    this.hasUploadedFace = !!(friend._int_right & USER_RIGHT_FACE_URL);
    this.showUploadedFace();
  }

  /** The charm room's lines bring their sender along. */
  showSender({ dwSendUserID: id, nickName, faceUrl, frameItemId, memberOrder }: CMD_GF_UserRankChatResp) {
    this.show(id, base64_decode(nickName), builtInFace(0, WOMAN), `${frameItemId}`, memberOrder);
    // With the state at 0 the address stays empty. As show() has cleared the flag too,
    // showUploadedFace then changes nothing and the built-in face stays.
    this.charmFace = state.m_nShowUrlFace === 0 ? '' : withHttps(faceUrl);
    this.showUploadedFace();
  }

  /** A row of a server's list, which brings the address of its face along. */
  showListed(id: number, name: string, faceUrl: string, frame = 0, months = 0) {
    this.show(id, name, builtInFace(0), `${frame}`, months);
    // The flag serves later calls: on enabling or on a face message, showUploadedFace can ask the
    // manager for this id again. The first load goes straight to the address from the list.
    this.hasUploadedFace = faceUrl !== '';
    g_the_face_manager.loadListedFace(this.m_pImgHead, id, withHttps(faceUrl));
  }

  OnFaceUrl(userId: number) {
    if (userId === this.m_iNumid) this.showUploadedFace();
  }

  /**
   * The id is set first, since OnFaceUrl and showUploadedFace go by it. The built-in face is drawn
   * at once, so a picture stands there while no address is known. showUser passes no months, so
   * showMembership gets undefined from it.
   */
  private show(id: number, name: string, face: string, worn: string, months?: number) {
    this.m_iNumid = id;
    this.hasUploadedFace = false;
    g_the_face_manager.getUserLocalFaceImg(this.m_pImgHead, face);
    showWornFrame(worn, this.m_pImgTKX, this.m_pTKXAni);
    ToolUtils.nameToShort(name, this.m_pTextName, this.nameWidth);
    showMembership(id, this.m_pVipInfoBg, this.m_pTxtVipLevel, this.m_pTextName, this.nameColor, months);
  }

  /**
   * The charm room's address wins over the uploaded face, which needs both the flag and a face
   * known to the manager. If neither is there, the picture is left as it is; a later message or
   * enabling tries again.
   */
  private showUploadedFace() {
    if (this.charmFace) g_the_face_manager.getCharmUrlFaceImg(this.m_pImgHead, this.m_iNumid, this.charmFace);
    else if (this.hasUploadedFace && g_the_face_manager.GetUserFace(this.m_iNumid))
      g_the_face_manager.getUserUrlFaceImg(this.m_pImgHead, this.m_iNumid);
  }
}

/** For a tree with a `portrait`, a `memberBadge` and the label "Name". */
export const withSpeaker = (tree: Node, nameColor: Color, nameWidth = NAME_WIDTH) =>
  bind(tree, Speaker, (at) => ({
    ...dressMembers(at),
    m_pImgHead: at('ImageHead', Sprite),
    m_pTextName: at('Name', Label),
    nameColor,
    nameWidth,
  }));

/** Shows one table user's head, and follows when their uploaded face becomes known. */

import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { DEFAULT_FACE } from '../base/pictures/builtInFaces.ts';
import { g_the_face_manager } from '../base/pictures/class_face_manager.ts';
import { MSG_UPDATE_FACE_URL } from '../base/vocabulary/index.ts';
import { Component, finder, Sprite } from '../engine/index.ts';

/**
 * Ties one picture to one user id: SetUserData records the id and starts loading, and OnFaceUrl
 * later swaps in the uploaded face if it is for that same id.
 */
export class baseHeadNodeImgUI extends Component {
  static override id = 'baseHeadNodeImgUI';

  /**
   * Stays 0 until SetUserData runs; OnFaceUrl compares against it to pass over news about other
   * users.
   */
  m_nUserID = 0;

  get m_pImgHead() {
    return finder(this.node)('ImageHead');
  }

  override onLoad() {
    this.observe();
  }

  override onEnable() {
    this.observe();
  }

  override onDisable() {
    this.stopObserving();
  }

  override onDestroy() {
    this.stopObserving();
  }

  /**
   * The default face goes up only when the id changes, so a repeated call for the same user keeps
   * the present picture until loadHeadImg replaces it.
   */
  SetUserData(user: Pick<tagUserData, 'dwUserID' | 'wFaceID' | 'cbGender' | 'dwUserRight'>) {
    const sprite = this.m_pImgHead.need(Sprite);
    const head = { userid: user.dwUserID, faceid: user.wFaceID, sex: user.cbGender, right: user.dwUserRight };
    // An uploaded face may be slow to come, or never come.
    if (head.userid !== this.m_nUserID) g_the_face_manager.getUserLocalFaceImg(sprite, DEFAULT_FACE);
    this.m_nUserID = head.userid;
    g_the_face_manager.loadHeadImg(sprite, head);
  }

  /**
   * An empty address is passed over, which leaves the present picture in place.
   */
  OnFaceUrl(uid: number, where: string) {
    if (uid === this.m_nUserID && where)
      g_the_face_manager.loadHeadImg(this.m_pImgHead.need(Sprite), where, false, uid);
  }

  private observe() {
    NotificationCenter.addObserver(MSG_UPDATE_FACE_URL, this, this.OnFaceUrl);
  }

  private stopObserving() {
    NotificationCenter.removeObserver(MSG_UPDATE_FACE_URL, this);
  }
}

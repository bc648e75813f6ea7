/** A head at the mahjong table, with the marks of its seat. */
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { type Node, Sprite } from '../engine/index.ts';
import { nicknameOf } from '../Public/table/index.ts';
import { SeatHead } from '../Public/table/SeatHead.ts';
import { DANCED, SUNG, ULS_MODA, ULS_TIANTING } from './common/GameData.ts';

export const NAMELESS = 'OskPlayer';
/**
 * A state without an entry looks up as undefined, and `showMark` then hides the mark.
 */
const DECLARED: Partial<Record<number, string>> = { [SUNG]: 'mahjong/logo_cg', [DANCED]: 'mahjong/logo_tw' };

export class HeadNodeUI extends SeatHead {
  static override id = 'HeadNodeUI';

  m_pImgBanker!: Node;
  m_pImgTing!: Sprite;
  m_pImgStatus!: Sprite;

  Clear() {
    this.m_pImgBanker.active = false;
    this.SetTing(0);
    this.SetUserStatus(0);
    this.SetRoomMaster(false);
  }

  override SetUserData(user: tagUserData, name = nicknameOf(user.dwUserID)) {
    // The default name covers only a missing argument; `||` also replaces an empty nickname.
    super.SetUserData(user, name || NAMELESS);
  }

  SetBanker() {
    this.m_pImgBanker.active = true;
  }

  SetTing(state: number) {
    showMark(this.m_pImgTing, DECLARED[state]);
  }

  SetUserStatus(bits: number) {
    // One sprite serves both bits, so `ULS_TIANTING` wins when both are set.
    showMark(this.m_pImgStatus, bits & ULS_TIANTING ? 'mahjong/tj' : bits & ULS_MODA ? 'mahjong/moda' : undefined);
  }

  /**
   * Shares its sprite with `SetTuGuan`, so the later of the two calls decides the picture.
   */
  override SetOffline() {
    showMark(this.m_offLine.need(Sprite), 'textures/sprite_public/offline');
  }

  /** Like the offline mark, until the next `SetUserData`. */
  SetTuGuan() {
    showMark(this.m_offLine.need(Sprite), 'mahjong/robot');
  }
}

/** At the picture's own size. */
export function showMark(mark: Sprite, picture: string | undefined) {
  mark.node.active = !!picture;
  // The size is read in the callback, because the frame belongs to the new picture only once it
  // has loaded. Without a frame the mark shrinks to 0 by 0.
  if (picture) mark.load(picture, () => mark.node.setSize(mark.frame?.width ?? 0, mark.frame?.height ?? 0));
}

/** The picture on an invitation in the mini-game runtime: the player's cloth, and up to three who sit at the table. */
import { CopyAndOpenWX } from '../../base/host/interfaceHelpers.ts';
import { Component, type Label, loadSheets, rgb, type Sprite, screenBoxOf } from '../../engine/index.ts';
import { showMembership } from '../../Public/table/memberLook.ts';
import { platform } from '../../platform/index.ts';
import type { CVLMJScene } from '../CVLMJScene.ts';
import { wearCloth } from '../cloth.ts';
import { ViewDirection } from '../common/GameData.ts';
import { gameName } from '../gameName.ts';
import type { HeadNodeUI } from '../HeadNodeUI.ts';

/**
 * Five to four, like the 750 by 600 cloth of the prefab, so the photographed area is not
 * distorted.
 */
const PICTURE = { width: 500, height: 400 };
const NAME_COLOR = rgb(255, 255, 0);

export class WXShareLayer298 extends Component {
  static override id = 'WXShareLayer298';

  table!: CVLMJScene;
  /** What is photographed. */
  bg_sprite!: Sprite;
  title!: Label;
  /** The player, and two others. */
  heads!: HeadNodeUI[];

  async wxShareFriend(title: string, query: string) {
    await Promise.all([loadSheets(['mahjongPanels']), wearCloth(this.bg_sprite)]);
    // The layer may have gone during the loading, or a second call may have opened it. An active
    // node thus means that a picture is under way, and the later call gives up.
    if (this.destroyed || this.node.active) return;
    this.showLayer();
    // Lets the scheduler run once between showing the layer and capturing it.
    await new Promise((resolve) => this.scheduleOnce(resolve));
    const taken = platform.miniGame?.canvasToTempFile(screenBoxOf(this.bg_sprite.node), PICTURE);
    // Hides the layer again whether the capture succeeds or fails; a failure still goes on to the
    // caller.
    const file = await taken?.finally(() => this.clearLayer());
    if (file) CopyAndOpenWX(title, query, file);
  }

  /** Of three others, the opposite one is left out. */
  showLayer() {
    const { enDirectionWest, enDirectionNorth, enDirectionEast } = ViewDirection;
    const [west, north, east] = [enDirectionWest, enDirectionNorth, enDirectionEast].map((view) =>
      this.table.seats.playerAt(view),
    );
    // With all three present, west and east are taken. If east is free, north fills the last
    // place, but only when west is there: otherwise north already stands in the second place and
    // would appear twice.
    const users = [this.table.get_self_user_data(), west ?? north, east ?? (west && north)];
    this.node.active = true;
    this.title.text = gameName();
    for (const [slot, head] of this.heads.entries()) {
      const user = users[slot];
      // A hidden head uncovers the free seat behind it.
      head.node.active = !!user;
      if (!user) continue;
      head.SetUserData(user);
      head.Clear();
      showMembership(user.dwUserID, head.m_pVipInfoBg, head.m_pTxtVipLevel, head.m_pTextNick, NAME_COLOR);
    }
  }

  clearLayer() {
    this.node.active = false;
  }
}

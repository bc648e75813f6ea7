/** The settings page of the lobby and of every table: volumes, voice, the account, and the ways to its panels. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { hasBoundPhone } from '../../base/global/ownUser.ts';
import { isUnreleased } from '../../base/global/preferences.ts';
import { logOnAgain } from '../../base/logon/logOnAgain.ts';
import { GLOBAL_MAX_GAME_VERSION } from '../../base/vocabulary/codes.ts';
import { MSG_EDIT_NICKNAME_JUMP_TO_SHOP, MSG_MUSIC_VOLUME_UPDATE, SCENE_GAME } from '../../base/vocabulary/index.ts';
import { act, type Button, type Label, type Node, now, type Slider, type Toggle } from '../../engine/index.ts';
import { isAndroid, isWeChatGame } from '../../platform/index.ts';
import { type ContentServiceLayer, TERMS_PAGE } from '../account/ContentServiceLayer.ts';
import type { FindPwdLayer } from '../account/FindPwdLayer.ts';
import { openCustomerService } from '../customerService.ts';
import { SlideLayer } from '../dialogs/SlideLayer.ts';
import { DRUMLOW } from '../edition.ts';
import type { BindMobileLayer } from './BindMobileLayer.ts';
import type { ChatBinding } from './ChatBinding.ts';
import type { GameSetLayer } from './GameSetLayer.ts';
import type { SettingsHost } from './host.ts';
import type { InfoEditLayer } from './InfoEditLayer.ts';
import type { SoftwareCopyrightLayer } from './SoftwareCopyrightLayer.ts';

// What follows the opening
export const THEN_EDIT = 1;
/**
 * Passed to ShowLayer as followUp. The default there is 0, which equals neither constant, so a
 * plain opening leads no further.
 */
export const THEN_BIND = 2;

const data = g_the_global_data;

/**
 * Buttons send command names to OnClickEvent, which looks them up in `commands`. The sliders and
 * the voice switch change `data` at once, while data.save() stores the changes later, on the Space
 * command or when the page is disabled.
 */
export class SettingLayer extends SlideLayer {
  static override id = 'SettingLayer';

  protected override readonly sound = 'click';
  /**
   * settingsPrefab fills these fields through bind after the constructor has run, so no
   * initialiser in this class may read them.
   */
  host!: SettingsHost;
  chatBinding!: ChatBinding;
  m_pSlMusic!: Slider;
  m_pSlEffect!: Slider;
  m_pCBNormal!: Toggle;
  m_pCBSiChuan!: Toggle;
  m_pTouchSwitchBtn!: Node;
  m_pBtnBindMobile!: Button;
  m_pTxtBindMobile!: Label;
  m_pImgAward!: Node;
  m_pGameSetBtn!: Node;
  editButton!: Node;
  version!: Label;

  // Built at their first use
  declare m_pInfoEditLayer: InfoEditLayer;
  /**
   * `declare` gives the name a type without emitting a property, so the value comes from bindLater
   * in settingsPrefab.
   */
  declare m_pBindMobileLayer: BindMobileLayer;
  declare m_pSoftwareCopyrightLayer: SoftwareCopyrightLayer;
  declare m_pContentServiceLayer: ContentServiceLayer;
  declare m_pFindPwdComponent: FindPwdLayer;
  declare m_pGameSetLayer: GameSetLayer;

  /** When the latest touch on the account switch began. */
  m_nTouchBtnOKTick = 0;

  /**
   * The keys must match the `data` strings that settingsPrefab gives its entries. infoEditPrefab
   * receives the same press handler, so its controls can send commands here too.
   */
  private readonly commands: Partial<Record<string, () => unknown>> = {
    // Saves as soon as the closing is asked for, without waiting for onDisable.
    Space: () => {
      this.ShowLayer(false);
      data.save();
    },
    EditInfo: () => {
      // A mini game has no profile editor behind this entry, but the password panel. That one
      // needs a bound phone, so a player without one is first asked to bind it.
      if (!isWeChatGame()) this.m_pInfoEditLayer.ShowLayer(true);
      else if (hasBoundPhone()) this.m_pFindPwdComponent.node.active = true;
      else this.host.box.confirm('您还未绑定手机号，是否立即绑定？', () => this.OnBtnBindMobile());
    },
    SetPass: () => (this.m_pFindPwdComponent.node.active = true),
    gameset: () => this.ShowGameSetLayer(true),
    closeGameSet: () => this.ShowGameSetLayer(false),
    SoftVersion: () => this.m_pSoftwareCopyrightLayer.ShowLayer(true),
    SoftService: () => this.m_pContentServiceLayer.ShowLayer(true, TERMS_PAGE),
    BindWeixin: () => this.OnBtnBindWeixin(),
    BindMobile: () => this.OnBtnBindMobile(),
    kefu: () => openCustomerService(),
    SwitchAccount: () => logOnAgain({ switching: true }),
    MusicOpen: () => data.set_music_volume(1),
    MusicClose: () => data.set_music_volume(0),
    EffectOpen: () => data.set_effects_volume(1),
    EffectClose: () => data.set_effects_volume(0),
  };

  /**
   * Paired with onDisable, so a disabled page does not react to the jump to the shop.
   */
  override onEnable() {
    NotificationCenter.addObserver(MSG_EDIT_NICKNAME_JUMP_TO_SHOP, this, this.onHideSettingLayer);
  }

  override onDisable() {
    NotificationCenter.removeObserver(MSG_EDIT_NICKNAME_JUMP_TO_SHOP, this);
    // What leads the player away does not close it first.
    data.save();
  }

  override ShowLayer(show: boolean, mustBindPhone = false, followUp = 0) {
    super.ShowLayer(show);
    // Drops the waits left by an earlier call. A page opened with THEN_BIND and closed after 0.1 s
    // therefore does not bring up the binding panel at 0.3 s.
    this.node.stopActions();
    if (!show) return NotificationCenter.postNotification(MSG_MUSIC_VOLUME_UPDATE);
    this.UpdateVolume();
    this.showEntries();
    const after = (seconds: number, deed: () => void) => this.node.run([act.wait(seconds), act.call(deed)]);
    // The two arguments are independent: with mustBindPhone and THEN_EDIT together, the editor
    // comes at 0.2 s and the binding panel at 0.5 s.
    if (mustBindPhone) after(0.5, () => this.m_pBindMobileLayer.show(false));
    if (followUp === THEN_EDIT) after(0.2, () => this.m_pInfoEditLayer.ShowLayer(true));
    if (followUp === THEN_BIND) after(0.3, () => this.OnBtnBindMobile());
  }

  ShowGameSetLayer(show: boolean) {
    this.m_pGameSetLayer.ShowLayer(show);
  }

  onHideSettingLayer() {
    this.ShowLayer(false);
  }

  override OnClickSpace() {
    this.OnClickEvent(null, 'Space');
  }

  OnClickEvent(_event: Button | null, command: string) {
    this.commands[command]?.();
  }

  OnBtnBindMobile() {
    this.m_pBindMobileLayer.show(true);
  }

  OnBtnBindWeixin() {
    this.chatBinding.begin();
  }

  OnEventSliderMusic(volume: number) {
    data.set_music_volume(volume);
    // Posted after the volume is set, so that an observer reading it from `data` gets the new
    // value.
    NotificationCenter.postNotification(MSG_MUSIC_VOLUME_UPDATE);
  }

  OnEventSliderEffect(volume: number) {
    data.set_effects_volume(volume);
  }

  OnEventToggleVoice() {
    // Both voice buttons share this handler, so it reads the state and not the sender: 0 is
    // m_pCBNormal, 1 is m_pCBSiChuan.
    data.set_dub(this.m_pCBNormal.checked ? 0 : 1);
  }

  /** Held for long, the switch also changes between the real servers and the test servers. */
  OnBtnSwitchUser() {
    // The tick is set by the touchstart handler in settingsPrefab. Ticks are milliseconds and
    // _int_switch_time is in seconds, hence the factor 1000.
    if (now() - this.m_nTouchBtnOKTick >= data._int_switch_time * 1000) {
      g_config.m_bIsTestLogin = !data._bool_TestLogin;
      this.host.box.notice(g_config.m_bIsTestLogin ? '切换到测试环境成功' : '切换到正式环境成功');
      data._vector_room_data = [];
    }
    // Runs after a short press and a long hold alike, and last, so that the new logon starts with
    // the chosen servers already set.
    this.OnClickEvent(null, 'SwitchAccount');
  }

  UpdateVolume() {
    this.m_pSlMusic.value = data.get_music_volume();
    this.m_pSlEffect.value = data.get_effects_volume();
    // A stored 0 ticks m_pCBNormal, and whatever else is stored ticks m_pCBSiChuan.
    (data.get_dub() === 0 ? this.m_pCBNormal : this.m_pCBSiChuan).setSilently(true);
    this.version.text = `版本:${data.get_game_version()}${data.get_game_sub_version()}`;
    // The version is hidden once it reaches GLOBAL_MAX_GAME_VERSION.
    this.version.node.active = data.get_game_version() < GLOBAL_MAX_GAME_VERSION;
  }

  /** Which entries there are depends on the scene, the build and the account. */
  private showEntries() {
    const [atTable, isBound, isMiniGame] = [data.get_curr_scene() === SCENE_GAME, hasBoundPhone(), isWeChatGame()];
    this.m_pTxtBindMobile.text = isBound ? '已绑定' : '绑定手机';
    // With a phone bound the entry stays as a mere statement: no award picture, and not to be
    // pressed.
    this.m_pImgAward.active = this.m_pBtnBindMobile.enabled = !isBound;
    // In the lobby a visitor without a phone does not get this entry, while a visitor with one
    // does.
    this.m_pBtnBindMobile.node.active = !atTable && (isBound || !data.isVisitorPlayer());
    this.m_pGameSetBtn.active = atTable;
    this.m_pTouchSwitchBtn.active = !atTable && !isMiniGame && !(isAndroid() && isUnreleased());
    // Outside a mini game the entry is always there. Inside one, DRUMLOW shows it once released,
    // at a table too; the other kinds show it in the lobby, and at a table only with a bound
    // phone.
    this.editButton.active = !isMiniGame || (data.get_kind_id() === DRUMLOW ? !isUnreleased() : !atTable || isBound);
  }
}

/** The root of the first scene. Every visit brings up the services of the whole application, in their order. */
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { addObservers, removeObservers } from '../base/events/observers.ts';
import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../base/gate/webReply.ts';
import { g_config } from '../base/global/class_config.ts';
import { g_the_global_data, SCENE_LOGON } from '../base/global/class_global_data.ts';
import { class_tools } from '../base/host/class_tools.ts';
import type { struct_receive_web_msg } from '../base/lobby_define.ts';
import { logOff } from '../base/logon/logOnAgain.ts';
import { g_the_face_manager } from '../base/pictures/class_face_manager.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { asText, asWhole } from '../base/text/json.ts';
import { MSG_KEY_BACK_PRESS, MSG_PLAY_CLICK_BTN } from '../base/vocabulary/index.ts';
import { Component, exitInReach, type Label, pressExit } from '../engine/index.ts';
import { LogonAudio } from '../Public/account/LogonAudio.ts';
import { INTERCEPT_MODE } from '../Public/Constant.ts';
import { openCustomerService } from '../Public/customerService.ts';
import type { LoadingLayer } from '../Public/dialogs/LoadingLayer.ts';
import type { TipNode } from '../Public/dialogs/TipScript.ts';
import { cardsOf } from '../Public/SharedCards.ts';
import { followBack, isH5, platform } from '../platform/index.ts';
import type { AccountLoginLayer } from './AccountLoginLayer.ts';
import { prefetchLobby } from './HandOver.ts';
import type { LogonLayer } from './LogonLayer.ts';
import { fetchVisitorToken, keepOpenId, offerSharing } from './miniGame.ts';
import type { PhoneLoginLayer } from './PhoneLoginLayer.ts';
import type { PhoneLoginPassLayer } from './PhoneLoginPassLayer.ts';
import type { SwitchUserLayer } from './SwitchUserLayer.ts';

/**
 * Texts by kind of fault, picked by readWebReply; `shape` is also told by hand below, when a
 * readable reply holds no openid.
 */
const MINI_LOGON_WORDS: ReplyWords = {
  relay: '获取openid失败({flag})',
  parse: '微信登录回馈失败({flag})',
  shape: '解析微信登录回馈时发生错误...',
};

/** What it gives tells whether the question that came up is still open: only a question brings a way out of its own. */
function pressBackKey() {
  NotificationCenter.postNotification(MSG_KEY_BACK_PRESS);
  // Read after the message has gone out, so that a question raised in answer to it is the one
  // found here.
  const wayOut = exitInReach();
  // Compared by identity: a different way out that has come up since gives false. Without
  // `!!wayOut`, two missing ones would count as the same open question.
  return () => !!wayOut && exitInReach() === wayOut;
}

/**
 * The layers reach one another through this component: each asks sceneOf for it and takes the
 * overlay, the tip or a neighbouring panel from its fields.
 */
export class LogonScene extends Component {
  static override id = 'LogonScene';

  m_pLogonLayer!: LogonLayer;
  m_pAccountLoginLayer!: AccountLoginLayer;
  m_pPhoneLoginLayer!: PhoneLoginLayer;
  m_pPhoneLoginPassLayer!: PhoneLoginPassLayer;
  m_pSwitchLayer!: SwitchUserLayer;
  m_pLoadingLayer!: LoadingLayer;
  m_pTIpNodeComponent!: TipNode;
  /**
   * May be missing. Its text is the number by which loadEdition picks the configuration.
   */
  m_pLableKindID: Label | undefined;
  version!: Label;

  /**
   * Kept in a field so that onLoad and onDestroy hand over the same functions: an arrow written
   * anew for the removal would be another function. OnKeyBackPress stands here unbound, and its
   * owner is passed along with the table.
   */
  private readonly observers = {
    [MSG_KEY_BACK_PRESS]: this.OnKeyBackPress,
    [MSG_PLAY_CLICK_BTN]: () => LogonAudio.playMusic('button'),
  };

  override onLoad() {
    LogonAudio.init();
    addObservers(this, this.observers);
    // On H5 a step back is turned into the message that OnKeyBackPress hears, so both kinds of
    // back key end in the same method.
    if (isH5()) followBack(pressExit, pressBackKey);
  }

  override onDestroy() {
    removeObservers(this, this.observers);
  }

  /**
   * Sets up the overlay, then the edition and the shared services, and only then begins to wait.
   * The saved account is read last, after the global data has been initialised.
   */
  override start() {
    g_the_global_data.m_nStartTick = class_tools.get_current_time();
    g_the_web_socket.m_bGetConfig = true;
    this.m_pLoadingLayer.setParentCom(this);
    this.m_pLoadingLayer.setMode(INTERCEPT_MODE);

    this.loadEdition();
    g_the_global_data.init();
    g_the_face_manager.init();
    logOff();
    g_the_game_room.close_room();
    g_the_global_data.set_curr_scene(SCENE_LOGON);

    // Not awaited, so the start does not depend on it. Whoever needs the token must reckon with
    // its not being there yet.
    void fetchVisitorToken();
    if (platform.miniGame) {
      offerSharing(platform.miniGame);
      cardsOf(platform.miniGame);
    }
    // Until the start goes on, which it does without the configuration in the end.
    this.m_pLogonLayer.wait(Infinity);
    g_the_global_data.m_bFromLogonToLobby = g_the_global_data.isHandUntold = true;
    // A saved account leaves no time of typing in which the lobby could travel.
    if (g_the_global_data.get_local_accout()[0]) prefetchLobby();
  }

  /**
   * Must run before the version is shown or the configuration is used. A missing label, or a text
   * that asWhole cannot read, gives 0.
   */
  loadEdition() {
    g_config.init_parameter(asWhole(this.m_pLableKindID?.text) ?? 0);
    // The two parts are joined with nothing between them, so a dot has to come with one of them:
    // "1.0" and ".3" would show as 1.0.3.
    this.version.text = `版本:${g_the_global_data.get_game_version()}${g_the_global_data.get_game_sub_version()}`;
  }

  /**
   * Worked out anew at every reading, so nothing has to be kept in step when a panel opens or
   * closes. The switch layer is not among them: neither closePanels nor the back key touches it.
   */
  private get openPanels() {
    const panels = [this.m_pAccountLoginLayer, this.m_pPhoneLoginLayer, this.m_pPhoneLoginPassLayer];
    return panels.filter((panel) => panel.isOpen);
  }

  closePanels() {
    // The filter has made an array of its own, so closing a panel does not disturb the loop.
    for (const panel of this.openPanels) panel.ShowLayer(false);
  }

  /**
   * One press does one thing: with a panel open it closes what is open and stays, and only a press
   * with none open quits.
   */
  OnKeyBackPress() {
    if (this.openPanels.length) this.closePanels();
    else platform.quit();
  }

  OnClickService() {
    openCustomerService({ anonymous: true });
  }

  /** For a mini-game logon that goes through the gate. */
  on_http_mini_logon(_: null, message: struct_receive_web_msg) {
    const reply = readWebReply(message, MINI_LOGON_WORDS);
    if (reply.fault) return this.m_pTIpNodeComponent.notice(reply.text);
    // A reply without a fault may still lack the openid; then nothing is kept, and the player is
    // told.
    const openId = asText(reply.data.openid);
    if (openId) keepOpenId(openId);
    else this.m_pTIpNodeComponent.notice(MINI_LOGON_WORDS.shape);
  }
}

/** The root, for a component on one of its children. */
export function sceneOf({ node }: Component) {
  // Looks exactly one level up, so it serves components on direct children of the root only. The
  // check names the node, where a plain access to the missing parent would not.
  if (!node.parent) throw new Error(`"${node.name}" is in no scene`);
  return node.parent.need(LogonScene);
}

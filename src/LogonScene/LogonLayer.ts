/** From the configured start to a user who is logged on: consent, the logon kinds, and the logon server's answers. */

import { dispatch, type MessageTable, on } from '../base/codec/dispatch.ts';
import { addObservers, removeObservers } from '../base/events/observers.ts';
import { g_the_web_socket } from '../base/gate/class_web_socket.ts';
import { g_config } from '../base/global/class_config.ts';
import { g_the_global_data } from '../base/global/class_global_data.ts';
import { class_tools, tell as tellOnHost } from '../base/host/class_tools.ts';
import { LOGON_TYPE, UR_REALNAME } from '../base/lobby_define.ts';
import { g_the_game_lobby } from '../base/logon/class_game_lobby.ts';
import { isGateUp, logOff, logOnAgain } from '../base/logon/logOnAgain.ts';
import * as Plaza from '../base/messages/plaza/CMD_Plaza.ts';
import { pump } from '../base/pump.ts';
import { asNumber, asObject } from '../base/text/json.ts';
import { gbkText } from '../base/text/textCodings.ts';
import {
  MSG_CONFIG_REFUSED,
  MSG_GET_CONFIG_FINISH,
  MSG_SHOW_LOGON_TYPE,
  MSG_SHOW_LOGON_TYPE_BY_ZTY,
} from '../base/vocabulary/index.ts';
import { TIMED_OUT } from '../base/wire/listeners.ts';
import { type Button, type Node, onApp, type Sprite, type Toggle } from '../engine/index.ts';
import type { CertificateLayer } from '../Public/account/CertificateLayer.ts';
import type { ContentServiceLayer } from '../Public/account/ContentServiceLayer.ts';
import { LogonAudio } from '../Public/account/LogonAudio.ts';
import { ProfileButton } from '../Public/account/ProfileButton.ts';
import { isMarketBuild } from '../Public/edition.ts';
import { friendCommands } from '../Public/friends/FriendCommands.ts';
import { isAndroid, isH5, isIOS, isWeChatGame, platform } from '../platform/index.ts';
import type { UserProfile } from '../platform/miniGame.ts';
import { type HandOver, prefetchLobby } from './HandOver.ts';
import type { HotUpdate } from './HotUpdate.ts';
import { fetchVisitorToken } from './miniGame.ts';
import { wordRefusal } from './refusals.ts';
import { Start } from './Start.ts';
import { refreshPicture, showKeptPicture } from './startupPicture.ts';
import { WebLogonLayer } from './WebLogonLayer.ts';

/**
 * Holds '1' once the player has agreed. Without a value the consent prompt appears at the start.
 */
const CONSENT_KEY = 'agree_service';
const CHAT_TAP_SECONDS = 2;
const IOS_REVIEW_CHANNEL = 2;
const ERROR_CODE_SIZE = 4;

/**
 * Time and news drive the layer. update() calls goOn() each frame, and whatever happens is
 * reported to `course`, whose stage decides what still matters. A saved account goes straight to
 * the logon server; otherwise the player picks a kind. Both ways meet in connect(), and the socket
 * callbacks end either in onLoggedOn(), which leads to the lobby, or in fail(), which leads back
 * to the kinds.
 */
export class LogonLayer extends WebLogonLayer {
  static override id = 'LogonLayer';

  m_pImageBack!: Sprite;
  m_pTypeLayer!: Node;
  m_pTypeImageBack!: Node;
  m_pBtnWeiXin!: Node;
  m_pBtnMobile!: Node;
  m_pBtnPasswd!: Node;
  m_pVisitorBtnNode!: Node;
  m_pChkSelect!: Toggle;
  serviceStrip!: Node;
  /** The consent prompt. */
  m_pTipNode!: Node;
  m_pContentServiceLayer!: ContentServiceLayer;
  m_pCertificateNode!: CertificateLayer;
  handOver!: HandOver;
  hotUpdate!: HotUpdate;

  /**
   * Set when the host is asked for a logon. on_login_callback ignores a code that comes without
   * such a request.
   */
  private m_strLogin3rdType = '';
  /**
   * Begins at the limit, so that the very first tap is accepted.
   */
  private m_fWXBtnTick = CHAT_TAP_SECONDS;
  /**
   * Exists only where the platform has a mini-game runtime. OnClickWeiXin tells its two ways of
   * logging on apart by it.
   */
  private profileButton: ProfileButton | undefined;
  private readonly course = new Start();

  /**
   * The methods are listed unbound, and addObservers gets the layer beside them. The table is kept
   * in a field so that onDisable can take off the same one that onEnable put on.
   */
  private readonly observers = {
    [MSG_GET_CONFIG_FINISH]: this.OnGetConfigFinish,
    [MSG_CONFIG_REFUSED]: this.onConfigurationRefused,
    [MSG_SHOW_LOGON_TYPE]: this.OnShowLogonType,
    [MSG_SHOW_LOGON_TYPE_BY_ZTY]: this.OnShowLogonTypeByZYT,
  };

  override onLoad() {
    this.scene.m_pLoadingLayer.onTimeout = () => this.fail('unanswered');
    // Stands before the early return, because Android has no mini-game button to set up and yet
    // waits for this check.
    this.hotUpdate.checkUpdate();
    if (!platform.miniGame) return;
    const { m_pLoadingLayer, m_pTIpNodeComponent, m_pSwitchLayer } = this.scene;
    const panels = [m_pLoadingLayer, m_pTIpNodeComponent, m_pSwitchLayer, this.m_pContentServiceLayer];
    const covers = [this.m_pTipNode, ...panels.map(({ node }) => node)];
    const tapped = this.alive((profile: UserProfile) => {
      LogonAudio.playMusic('button');
      return this.OnClickWeiXin(profile);
    });
    this.profileButton = new ProfileButton(platform.miniGame, this.m_pBtnWeiXin, covers, tapped);
    onApp('resize', () => this.profileButton?.destroy(), this);
  }

  override onEnable() {
    addObservers(this, this.observers);
    // The defaults by platform: an Android app begins with the password button alone. A message
    // handled by OnShowLogonTypeByZYT may add the mobile or the WeiXin button later, but hides
    // none.
    this.m_pBtnWeiXin.active = this.m_pVisitorBtnNode.active = this.serviceStrip.active = isWeChatGame();
    this.m_pBtnPasswd.active = !isWeChatGame();
    this.m_pBtnMobile.active = isH5() || isIOS();
    class_tools.check_zyt();
    showKeptPicture(this.m_pImageBack);
    this.m_pCertificateNode.setTipNode(this.scene.m_pTIpNodeComponent);
  }

  override onDisable() {
    removeObservers(this, this.observers);
    this.profileButton?.destroy();
  }

  override update(dt: number) {
    this.m_fWXBtnTick += dt;
    // The pump runs before goOn(), so that news it delivers in this frame already counts in the
    // decision.
    pump(dt);
    this.goOn(dt);
    this.profileButton?.update();
  }

  // The start

  /** What comes next without any news. */
  private goOn(dt: number) {
    const { course } = this;
    // It is given the frame's time, so it is asked once per frame and the answer kept. A second
    // call would hand in the same time twice.
    const isOverdue = course.isOverdue(dt);
    // The configuration must be settled first. On Android the update check must have ended as
    // well, unless the time is up; elsewhere nobody waits for it.
    if (course.m_bGetConfigFinished && (isOverdue || !isAndroid() || this.hotUpdate.getUpdateInfoFinished))
      return this.begin();
    if (!isOverdue) return;
    // Tries the saved account again without the loading layer, once the time is up and the gate
    // can be reached.
    if (course.stage === 'waiting' && course.account && isGateUp()) this.connect(...course.account);
    if (course.stage !== 'asking') return;
    // The configuration has not come in time. With a saved account that passes in silence. Either
    // way the start goes on as if it had come.
    if (!course.account) this.tell(TIMED_OUT);
    this.OnGetConfigFinish();
  }

  private onConfigurationRefused(words: string) {
    // News that no longer matters at the present stage is dropped here. Unlike a configuration
    // that is merely missing, a refusal stops the start and shows the player the logon kinds.
    if (!this.course.hears('refused')) return;
    this.endWait();
    this.ShowLayer(true);
    this.tell(words);
  }

  /** Also when it cannot be had, for the start goes on without it. */
  OnGetConfigFinish(fault?: string) {
    if (!this.course.hears(g_the_web_socket.m_bGetConfig ? 'late' : 'configured')) return;
    this.endWait();
    if (fault) tellOnHost(fault);
  }

  private begin() {
    const data = g_the_global_data;
    refreshPicture(this.m_pImageBack);
    if (isIOS() && data.get_channel_id() === IOS_REVIEW_CHANNEL && data.isUnreleased())
      this.m_pVisitorBtnNode.active = true;
    // The logon or the choice comes first, and the lobby is fetched ahead behind it. Without the
    // gate that would be in vain, and HandOver loads the lobby later anyway.
    this.OnClickButtonStart();
    if (isGateUp()) prefetchLobby();
  }

  /**
   * A saved account logs on at once, without the consent prompt. Otherwise the kinds are shown,
   * with the prompt above them if the player is switching accounts or has no consent on record.
   */
  OnClickButtonStart() {
    const { account } = this.course;
    const asksConsent = g_the_global_data.m_bIsSwitching || !g_the_global_data.get_config_value(CONSENT_KEY);
    this.course.hears(account ? 'known' : 'unknown');
    if (account) return this.logOn(...account);
    if (asksConsent) this.m_pTipNode.active = true;
    this.ShowLayer(true);
  }

  // The logon kinds, behind the consent

  ShowLayer(show: boolean) {
    // Hiding takes away only this backing. The layer of the kinds itself stays active until
    // PreloadRes() puts it away.
    this.m_pTypeImageBack.active = show;
    if (!show) return;
    this.m_pTypeLayer.active = true;
    this.refreshCode();
  }

  /** The identity check has been closed, without which nobody plays. */
  OnShowLogonType() {
    // The logged-on session ends first. Then the course is told that there is no known account,
    // and the player chooses again.
    logOff();
    this.course.hears('unknown');
    this.ShowLayer(true);
  }

  OnShowLogonTypeByZYT(answer: string) {
    (answer === '1' ? this.m_pBtnMobile : this.m_pBtnWeiXin).active = true;
  }

  OnClickService(_event: Button | null, page: string) {
    this.m_pContentServiceLayer.ShowLayer(true, Number(page));
  }

  OnClickTip(_event: Button | null, choice: string) {
    if (choice === 'agree') {
      this.m_pTipNode.active = false;
      // Both are needed: choose() looks at the tick, while OnClickButtonStart looks at the saved
      // value at the next start.
      this.m_pChkSelect.checked = true;
      g_the_global_data.set_config_value(CONSENT_KEY, '1');
    } else if (isMarketBuild()) {
      // A market build quits after a refusal. Other builds only say that it bars the way, and
      // leave the prompt open for another answer.
      this.tell('拒绝以后您将退出应用！');
      platform.quit();
    } else this.tell('拒绝以后您将无法进入游戏，请您重新选择！');
  }

  OnClickPasswd() {
    if (this.choose()) this.scene.m_pAccountLoginLayer.ShowLayer(true);
  }

  OnClickMobile() {
    if (this.choose()) this.scene.m_pPhoneLoginLayer.ShowLayer(true);
  }

  /** In the mini-game runtime only a tap on the runtime's own button brings the profile that the logon needs. */
  OnClickWeiXin(profile?: UserProfile) {
    // False means that consent is missing. True means only that the tap was taken, also when it
    // started no logon.
    if (!this.choose()) return false;
    if (!this.profileButton) {
      this.wait();
      this.m_strLogin3rdType = 'weixin';
      class_tools.login_3rd('weixin', '', '', this, this.on_login_callback);
    } else if (!profile) void this.profileButton.refreshCode();
    else if (this.m_fWXBtnTick >= CHAT_TAP_SECONDS) {
      this.m_fWXBtnTick = 0;
      this.HttpWeiXinLogon(this.profileButton.m_iCode, profile);
    }
    return true;
  }

  /** The host may answer when the player has long come in by another way. */
  on_login_callback(result: string) {
    if (this.course.stage === 'loggedOn') return;
    // The result is one of three things: 'cancel', 'ok' for a host that logs on as a guest with
    // the device's serial, or else a code that goes to the web logon.
    if (result === 'cancel') this.fail('rejected', '登录失败或者取消');
    else if (result === 'ok') {
      // Android has no exchange that would tell its guests apart.
      g_the_global_data.m_strVisitorToken = g_the_global_data.m_strVisitorOpenId =
        g_the_global_data.get_client_serial();
      this.logOn(LOGON_TYPE.LOGON_KIND_TEMP);
    } else if (this.m_strLogin3rdType) this.HttpWeiXinLogon(result);
  }

  /**
   * Without a token no logon is tried. A new one is asked for, and the player has to tap again.
   */
  OnClickVisitor() {
    if (!this.choose()) return;
    if (g_the_global_data.m_strVisitorToken) return this.logOn(LOGON_TYPE.LOGON_KIND_TEMP);
    this.tell('尚未收到token，请稍后再试！');
    void fetchVisitorToken();
  }

  /** The player has chosen a kind of logon. False without their consent, which is then asked for. */
  private choose() {
    // Reported before the consent is looked at, so the course knows of the choice even when the
    // prompt still has to be answered.
    this.course.hears('chosen');
    this.m_pTipNode.active = !this.m_pChkSelect.checked;
    return this.m_pChkSelect.checked;
  }

  protected override refreshCode() {
    void this.profileButton?.refreshCode();
  }

  // The logon server

  protected override logOn(kind: number, account = '', password = '') {
    this.wait();
    this.connect(kind, account, password);
  }

  private connect(kind: number, account = '', password = '') {
    const { _str_login_addr, _int_login_port } = g_the_global_data;
    // The way that leads in leads to the rooms too, while the gate may still try either.
    g_the_global_data._bool_OpenAntiAttack = g_config.m_bIsOpenAntiAttack;
    // The layer passes itself as the listener, so the outcome comes back through the on_socket
    // methods and on_check_version below.
    g_the_game_lobby.init_game_lobby(_str_login_addr, _int_login_port, account, password, kind, this);
  }

  private readonly messages: MessageTable = {
    [Plaza.SUB_GP_LOGON_ERROR]: on(Plaza.CMD_GP_LogonError, (error) => this.onRefused(error), ERROR_CODE_SIZE),
    // This message needs no body, its arrival is enough.
    [Plaza.SUB_GP_LOGON_FINISH]: () => this.onLoggedOn(),
  };

  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    // Messages of other main groups are passed over here.
    if (main === Plaza.MDM_GP_LOGON) dispatch(this.messages, sub, data, size);
  }

  override on_socket_connect(code: number) {
    const { m_pLoadingLayer } = this.scene;
    if (code !== 0) return this.fail('unanswered', `请检查网络或稍后重试:${code}`, () => this.on_btn_relink_ok());
    // A saved account is also tried unseen.
    this.course.hears('connected');
    // A wait in view now goes on for the logon server's answer. An unseen attempt has no wait to
    // prolong.
    if (m_pLoadingLayer.node.active) m_pLoadingLayer.awaitNext();
  }

  /** A player who has chosen another kind may have left the saved account, and chooses again. */
  on_btn_relink_ok() {
    const switching = g_the_game_lobby._int_logon_type !== LOGON_TYPE.LOGON_KIND_LOCAL;
    // The player may confirm the notice after having come in by another way, and then no new logon
    // must start.
    if (this.course.stage !== 'loggedOn') logOnAgain({ switching });
  }

  /** A web socket reports an event, which has a code only when it is a close. */
  override on_socket_close(report: unknown) {
    // A plain 1006 and an object { code: 1006 } both give 1006. A report without a code gives an
    // empty text. `??` is used rather than `||` so that a code of 0 is kept.
    const code = asNumber(report) ?? asNumber(asObject(report)?.code) ?? '';
    this.fail('unanswered', `与服务器连接断开...:${code}`);
  }

  override on_check_version() {
    this.fail('rejected', '当前版本过低，请更新后再登录');
  }

  private onRefused({ lErrorCode, szErrorDescribe }: Plaza.CMD_GP_LogonError) {
    // A guest's token may be too old.
    void fetchVisitorToken();
    // wordRefusal also says whether this refusal calls for another account. If so, confirming the
    // notice opens the switch panel; if not, it just closes.
    const { text, switches } = wordRefusal(lErrorCode, gbkText(szErrorDescribe));
    this.fail('rejected', text, switches ? () => this.on_btn_pwderr_ok() : undefined);
  }

  on_btn_pwderr_ok() {
    this.scene.m_pSwitchLayer.node.active = true;
  }

  /**
   * The course hears of the success before the waits and panels are cleared, since
   * on_login_callback and on_btn_relink_ok go by its stage to ignore what arrives late.
   */
  private onLoggedOn() {
    console.debug(`Logged on ${class_tools.get_current_time() - g_the_global_data.m_nStartTick} ms after the start`);
    friendCommands.listen();
    this.course.hears('admitted');
    g_the_web_socket.ConnectWS();
    this.endWait();
    this.scene.closePanels();
    this.m_pTipNode.active = false;
    // `&` binds tighter than `||`, so this tests the single real-name bit in the user's rights. In
    // WeChat the bit is not asked for. Others without it stay here with a notice that leads to the
    // identity form, and the lobby is not begun.
    if (isWeChatGame() || g_the_global_data._the_user_data._int_user_right & UR_REALNAME) return this.PreloadRes();
    this.tell('根据国家规定，未完成实名认证或未成年玩家，禁止进行游戏！是否立即认证？', () => this.on_success_ok());
  }

  on_success_ok() {
    this.m_pCertificateNode.node.active = true;
  }

  PreloadRes() {
    this.m_pTypeLayer.active = false;
    // The second argument is a question, not a value: HandOver asks it again at each check. The
    // lobby therefore waits while the hot update panel is open and follows soon after it is
    // closed.
    this.handOver.begin(this.scene.m_pTIpNodeComponent, () => this.hotUpdate.node.active);
  }

  OnClickJump() {
    this.handOver.skip();
  }

  doReload() {
    if (isH5()) platform.restart();
  }

  /** Leaves the player with the logon kinds. What is tried unseen stays unanswered unseen. */
  private fail(news: 'rejected' | 'unanswered', text?: string, onOk?: () => void) {
    // In the stage 'waiting' the saved account is being tried out of sight, so a missing answer
    // shows nothing and goOn() tries again later. A rejection is still told, because trying again
    // would not help.
    if (news === 'unanswered' && this.course.stage === 'waiting') return;
    this.course.hears(news);
    this.endWait();
    // Once the hand-over has begun its bar is in view, and the kinds must not come up beside it.
    // The text is told all the same.
    if (!this.handOver.node.active) this.ShowLayer(true);
    if (text) this.tell(text, onOk);
  }
}

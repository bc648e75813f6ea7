/** Asks a visitor to tie the guest account to the chat platform's, and does it. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_LOGON_YK_WX, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { logOnAgain } from '../../base/logon/logOnAgain.ts';
import { asObject, textOf } from '../../base/text/json.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { type Button, bind, Component, type Node, onApp, sprite } from '../../engine/index.ts';
import { ProfileButton } from '../../Public/account/ProfileButton.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';
import { button, dialog, label, note, type } from '../../Public/kit/index.ts';
import type { MiniGameRuntime, UserProfile } from '../../platform/index.ts';
import type { ButtonText } from '../buttons.ts';

/**
 * Closing goes through the lobby: the dialog's close button calls `onClickBtn` with "closeSyncWX"
 * and does not hide the tip by itself.
 */
interface Host extends BusyHost {
  onClickBtn(sender: Button, text: ButtonText): void;
}

/**
 * The texts for `readWebReply`; `shape` is also shown directly when a reply can be read but lacks
 * the account or the token.
 */
const FAULTS = {
  relay: '获取微信登录信息失败({flag})',
  parse: '解析微信登录信息失败({flag})',
  shape: '解析微信登录信息时发生错误',
};

/**
 * A tap on the `ProfileButton` brings the profile to `onProfile`, which sends it with a fresh
 * login code; the reply then replaces the stored account and logs on again. The button has a life
 * of its own, so this component has to pass on each update and destroy it in time.
 */
export class SyncTip extends Component {
  lobby!: Host;
  closeBtn!: Node;
  button!: ProfileButton;

  override onLoad() {
    onApp('resize', () => this.button.destroy(), this);
  }

  /**
   * Without the close button the visitor has no way in this dialog to put the tip off. The code is
   * fetched on showing alone, and nothing here waits for it.
   */
  show(show: boolean, isClosable: boolean) {
    this.node.active = show;
    this.closeBtn.active = isClosable;
    if (show) void this.button.refreshCode();
  }

  override update() {
    this.button.update();
  }

  /**
   * Hiding the tip through `show(false)` leads here too, so the button does not outlast the dialog
   * on the screen.
   */
  override onDisable() {
    this.button.destroy();
  }

  /** A login code serves once, so each tap takes a new one. */
  async onProfile({ encryptedData, iv }: UserProfile) {
    await this.button.refreshCode();
    // The tip may have been destroyed while the code was on its way; then nothing is sent.
    if (!this.destroyed) this.HttpWeiXinLogon(this.button.m_iCode, encryptedData, iv);
  }

  /**
   * Both profile values are encoded because they may hold characters such as "+", "/" and "=",
   * which have a meaning of their own in a URL.
   */
  HttpWeiXinLogon(token: string, encryptedData = '', iv = '') {
    const params = { token, 'ext[encryptedData]': UrlEncodeString(encryptedData), 'ext[iv]': UrlEncodeString(iv) };
    this.lobby.m_pLoadingLayer.ShowLoading(true);
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_LOGON_YK_WX, params), this, this.on_http_wx_logon);
  }

  /**
   * The busy overlay that the request put up is taken down before the first return, so no kind of
   * failure leaves it standing.
   */
  on_http_wx_logon(_sender: unknown, message: struct_receive_web_msg) {
    const { m_pLoadingLayer: busy, m_pTIpNodeComponent: box } = this.lobby;
    const reply = readWebReply(message, FAULTS);
    busy.ShowLoading(false);
    if (reply.fault) return box.notice(reply.text);
    const user = asObject(reply.data.userInfo);
    const [account, token] = [textOf(user?.userid), textOf(user?.token)];
    if (!account || !token) return box.notice(FAULTS.shape);
    // The account and token have to be in place before `logOnAgain`, with automatic logon switched
    // on. A reply with either of them empty has returned above and changes nothing.
    g_the_global_data.m_strAutoAccount = account;
    g_the_global_data.m_strAutoPassword = token;
    g_the_global_data.m_bIsAutoLogin = true;
    logOnAgain({ switching: true });
  }
}

export function syncTipPrefab(lobby: Host, runtime: MiniGameRuntime) {
  const tip = new SyncTip();
  const frame = { w: 600, h: 430, title: '同步微信', panelName: 'qiangweisai_goumaidi', order: 98, active: false };
  const tree = dialog(
    'syncWXTip',
    { ...frame, closeName: 'closeBtn', sound: 'button', onClose: (sender) => lobby.onClickBtn(sender, 'closeSyncWX') },
    [
      sprite('Picture', { picture: 'rooms/sync', y: 100 }),
      label('Text', { y: 6, size: type.label, text: '您正在使用游客账号，数据容易丢失' }),
      note('More', { y: -34, size: type.body, text: '同步到微信后，金币、钻石和战绩都会保留' }),
      button('btn1', { y: -128, w: 280, mark: 'talk', text: '微信登录' }),
    ],
  );
  const covers = [lobby.m_pLoadingLayer.node, lobby.m_pTIpNodeComponent.node];
  // The `ProfileButton` can be made only here, as it needs the finished `btn1` node. Its callback
  // does not wait for `onProfile`, which runs on by itself.
  return bind(tree, tip, (at) => ({
    lobby,
    closeBtn: at('closeBtn'),
    button: new ProfileButton(runtime, at('btn1'), covers, (profile) => void tip.onProfile(profile)),
  }));
}

/** Binds the chat-platform account that is signed in on an Android phone. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { ReplyWords } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import { HTTP_BIND_3RD, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { Component } from '../../engine/index.ts';
import { answerBinding } from './binding.ts';
import type { SettingsHost } from './host.ts';

const CHAT_PLATFORM = 7;

const WORDS: ReplyWords = {
  relay: '获取微信强制绑定回馈失败: {flag}',
  parse: '解析微信强制绑定回馈失败...',
  shape: '解析微信强制绑定回馈时发生错误...',
};

export class ChatBinding extends Component {
  host!: SettingsHost;
  /**
   * The token of the last login, kept so that a forced binding can send it again without a second
   * login.
   */
  m_strWeixinCode = '';

  /**
   * The overlay raised here stays up through the login and the first request, which is why
   * HttpWeiXinBind raises none.
   */
  begin() {
    this.host.overlay.ShowLoading(true);
    class_tools.login_3rd('weixin', '', '', this, this.on_login_callback);
  }

  /**
   * 'ok' carries no token and changes nothing, so the overlay stays. 'cancel' ends the attempt
   * with a notice. Any other result is taken for the token itself and sent on.
   */
  on_login_callback(result: string) {
    if (result === 'ok') return;
    if (result !== 'cancel') return this.HttpWeiXinBind(result);
    this.host.overlay.ShowLoading(false);
    this.host.box.notice('登录失败或者取消');
  }

  HttpWeiXinBind(code: string) {
    this.m_strWeixinCode = code;
    this.request({}, this.on_http_wx_bind);
  }

  /**
   * Reached through the `force` callback in `answer`. It uses the stored token and raises the
   * overlay again for the second request.
   */
  HttpWeiXinBindForce() {
    this.request({ change: 1 }, this.on_http_wx_bind_force);
    this.host.overlay.ShowLoading(true);
  }

  on_http_wx_bind(_: null, message: struct_receive_web_msg) {
    this.answer(message, false);
  }

  on_http_wx_bind_force(_: null, message: struct_receive_web_msg) {
    this.answer(message, true);
  }

  /**
   * The target and the method go to sendWeb separately, so the handler is passed unbound.
   */
  private request(more: { change?: 1 }, answer: ChatBinding['on_http_wx_bind']) {
    const values = { token: UrlEncodeString(this.m_strWeixinCode), sdkid: CHAT_PLATFORM, ...more };
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_BIND_3RD, values), this, answer);
  }

  /**
   * Both answers end here with the same words; `isForced` tells answerBinding which of the two
   * requests it was.
   */
  private answer(message: struct_receive_web_msg, isForced: boolean) {
    const force = () => this.HttpWeiXinBindForce();
    answerBinding(this.host, message, { words: WORDS, success: () => '微信绑定成功，请重新登录', force, isForced });
  }
}

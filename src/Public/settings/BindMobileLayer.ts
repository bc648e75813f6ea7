/** Binds a phone number to the account, or changes to the account that has the number. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_BIND_MOBILE, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { textOf } from '../../base/text/json.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { bind, type Node } from '../../engine/index.ts';
import { CODE_WORDS, CodeForm, codeFormMembers, codeFormRows } from '../account/CodeForm.ts';
import { dialog, note, type } from '../kit/index.ts';
import { answerBinding } from './binding.ts';
import type { SettingsHost } from './host.ts';

const BINDING_CODE = 0;

const BIND_WORDS: ReplyWords = {
  relay: '获取手机绑定回馈失败: {flag}',
  parse: '解析手机绑定回馈失败...',
  shape: '解析手机绑定回馈时发生错误...',
};
const FORCE_WORDS: ReplyWords = {
  relay: '获取手机强制绑定回馈失败: {flag}',
  parse: '解析手机强制绑定回馈失败...',
  shape: '解析手机强制绑定回馈时发生错误...',
};

export class BindMobileLayer extends CodeForm {
  static override id = 'BindMobileLayer';

  host!: SettingsHost;
  closeButton!: Node;

  /**
   * With `mayClose` false the close button is hidden. It is set on each call, so an earlier choice
   * does not linger.
   */
  show(mayClose: boolean) {
    this.closeButton.active = mayClose;
    this.node.active = true;
  }

  /**
   * A faulty number ends in a notice, with no request and no loading overlay. Otherwise the
   * overlay stays up until on_http_get_code lowers it.
   */
  OnClickGetCode() {
    const fault = this.numberFault;
    if (fault) return this.host.box.notice(fault);
    this.HttpGetBindCode();
    this.host.overlay.ShowLoading(true);
  }

  /**
   * Asks for more than OnClickGetCode, which looks at the number alone because the code is still
   * to come.
   */
  OnClickOK() {
    const fault = this.formFault;
    if (fault) this.host.box.notice(fault);
    else this.HttpBindMobile();
  }

  HttpGetBindCode() {
    this.requestCode(this.m_pTFMobile.text, BINDING_CODE);
  }

  HttpBindMobile() {
    this.request({}, this.on_http_bind_mobile);
  }

  /**
   * Sends the binding again with `change: 1`. answerBinding gets this as its `force` callback.
   * Phone and code are read from the fields anew, so they are what stands there at that moment.
   */
  HttpBindMobileForce() {
    this.request({ change: 1 }, this.on_http_bind_mobile_force);
  }

  /**
   * The overlay goes down before the reply is read, so a fault ends the wait too. The countdown is
   * given the reply in both cases.
   */
  on_http_get_code(_: null, message: struct_receive_web_msg) {
    this.host.overlay.ShowLoading(false);
    const reply = readWebReply(message, CODE_WORDS);
    this.endCountdownAfter(reply);
    if (reply.fault) this.host.box.notice(reply.text);
    else this.host.toast.ShowMsg('验证码已经发送至手机');
  }

  /**
   * answerBinding reads the message and picks the words; this handler only supplies them, and then
   * gives the reply to the countdown.
   */
  on_http_bind_mobile(_: null, message: struct_receive_web_msg) {
    const reply = answerBinding(this.host, message, {
      words: BIND_WORDS,
      // Whatever textOf makes of `changegold` is put straight after the sentence, with no space
      // between.
      success: ({ changegold }) => `手机绑定成功，点击确定重新登录${textOf(changegold)}`,
      force: () => this.HttpBindMobileForce(),
    });
    this.endCountdownAfter(reply);
  }

  /**
   * Differs from the first answer in its words and in `isForced`, and leaves the countdown alone.
   */
  on_http_bind_mobile_force(_: null, message: struct_receive_web_msg) {
    answerBinding(this.host, message, {
      words: FORCE_WORDS,
      success: () => '手机绑定成功，请重新登录',
      force: () => this.HttpBindMobileForce(),
      isForced: true,
    });
  }

  /**
   * Shared by both bindings: `{}` sends phone and code, `{ change: 1 }` adds the change. Both
   * raise the overlay here. Neither answer handler lowers it itself; each passes the host on to
   * answerBinding.
   */
  private request(more: { change?: 1 }, answer: BindMobileLayer['on_http_bind_mobile']) {
    const values = {
      phone: UrlEncodeString(this.m_pTFMobile.text),
      code: UrlEncodeString(this.m_pTFCode.text),
      ...more,
    };
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_BIND_MOBILE, values), this, answer);
    this.host.overlay.ShowLoading(true);
  }
}

export function bindMobilePrefab(host: SettingsHost) {
  const layer = new BindMobileLayer();
  const sound = 'click';
  const onClose = () => layer.onClickEvent(null, 'close');
  // `closeName` has to match the at('ButtonClose') below, for `show` needs that node.
  const names = { panelName: 'ImagePopBack', closeName: 'ButtonClose' };
  const tree = dialog(
    'BindMobileLayer',
    { w: 640, h: 420, title: '手机绑定', order: 97, active: false, sound, onClose, ...names },
    [
      note('Lead', { y: 132, size: type.body, text: '绑定后可以用手机号登录，换了手机账号也不会丢' }),
      codeFormRows(layer, 66, [], sound),
    ],
  );
  return bind(tree, layer, (at) => ({ ...codeFormMembers(at), host, closeButton: at('ButtonClose') }));
}

/** Password reset by phone code. It brings its own message box and busy overlay, so it works in any scene. */

import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data, SCENE_LOGON } from '../../base/global/class_global_data.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import { HTTP_CHANGE_PWD, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { logOnAgain } from '../../base/logon/logOnAgain.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { bind, EditBox } from '../../engine/index.ts';
import { INTERCEPT_MODE } from '../Constant.ts';
import { LoadingLayer, loadingPrefab } from '../dialogs/LoadingLayer.ts';
import { TipNode, tipPrefab } from '../dialogs/TipScript.ts';
import { dialog } from '../kit/index.ts';
import { CODE_WORDS, CodeForm, codeFormMembers, codeFormRows } from './CodeForm.ts';
import { passwordField } from './form.ts';

/**
 * Resets a password in two requests, the first for a phone code and the second with that code and
 * the new password. Each request is preceded by checks whose first fault goes to the message box,
 * and puts up the busy overlay. Both replies pass through `isGranted`, which takes the overlay
 * down and words a failure. After a successful reset, confirming the box leads to a new logon. The
 * countdown and the checks of number and code come from `CodeForm`.
 */
const RESET_CODE = 1;
/**
 * Inclusive: 6 characters pass, 5 do not.
 */
const LEAST_PASSWORD = 6;

const RESET_CODE_WORDS = { ...CODE_WORDS, shape: '解析验证码回馈时发生错误' };
const RESET_WORDS: ReplyWords = {
  relay: '获取修改密码回馈失败: {flag}',
  parse: '解析修改密码回馈失败...',
  shape: '解析修改密码回馈时发生错误...',
};

export class FindPwdLayer extends CodeForm {
  static override id = 'FindPwdLayer';

  m_pTFPwd1!: EditBox;
  m_pTFPwd2!: EditBox;
  m_pLoadingComponent!: LoadingLayer;
  m_pTIpNodeComponent!: TipNode;

  override onLoad() {
    this.m_pLoadingComponent.setParentCom(this);
    // A second request would find the code used up, and its refusal would replace the box of the success.
    this.m_pLoadingComponent.setMode(INTERCEPT_MODE);
  }

  OnClickGetCode() {
    const phone = this.m_pTFMobile.text;
    // In the logon scene any number may ask for a code. Elsewhere it must equal the mobile number
    // held in the user's data.
    const isOwn =
      g_the_global_data.get_curr_scene() === SCENE_LOGON || phone === g_the_global_data._the_user_data._str_mobile;
    // The form of the number is judged first, so a mistyped number is reported as such and not as
    // a mismatch.
    const fault = this.numberFault || (!isOwn && '该手机号与绑定的手机号不一致');
    if (fault) return this.m_pTIpNodeComponent.notice(fault);
    this.HttpGetPwdCode(phone);
    this.m_pLoadingComponent.ShowLoading(true);
  }

  OnClickOK() {
    const [phone, code, password] = [this.m_pTFMobile.text, this.m_pTFCode.text, this.m_pTFPwd1.text];
    // The first fault wins, in the order number, code, length, repetition. A password of 5
    // characters gets the length message even if its repetition differs too.
    const fault =
      this.formFault ||
      (password.length < LEAST_PASSWORD && '请输入至少6位密码') ||
      (password !== this.m_pTFPwd2.text && '两次密码输入不一致');
    if (fault) return this.m_pTIpNodeComponent.notice(fault);
    this.HttpChangePwd(phone, code, password);
    this.m_pLoadingComponent.ShowLoading(true);
  }

  HttpGetPwdCode(phone: string) {
    this.requestCode(phone, RESET_CODE);
  }

  HttpChangePwd(phone: string, code: string, password: string) {
    // The password leaves as its MD5 digest. The code is free text from a field and so is encoded
    // for the address.
    const values = { phone, code: UrlEncodeString(code), password: class_tools.md5(password) };
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_CHANGE_PWD, values), this, this.on_http_change_pwd);
  }

  on_http_get_code(_: null, message: struct_receive_web_msg) {
    if (this.isGranted(message, RESET_CODE_WORDS)) this.m_pTIpNodeComponent.notice('验证码发送成功');
  }

  on_http_change_pwd(_: null, message: struct_receive_web_msg) {
    if (this.isGranted(message, RESET_WORDS))
      this.m_pTIpNodeComponent.notice('修改密码成功，请重新用新密码登录', () => this.on_success_ok());
  }

  on_success_ok() {
    logOnAgain({ switching: true });
  }

  /** Words a failure. */
  private isGranted(message: struct_receive_web_msg, words: ReplyWords) {
    // Stands before any judgement of the reply: the overlay swallows touches, and a failure that
    // left it up would block the form.
    this.m_pLoadingComponent.ShowLoading(false);
    const reply = readWebReply(message, words);
    if (!reply.fault) return true;
    // This holds for a failed reset as well. If the service refuses it with 42 seconds left, the
    // countdown drops to 0 and a new code can be asked for at once. After a fault that leaves open
    // whether the request arrived, the seconds run on.
    this.endCountdownAfter(reply);
    this.m_pTIpNodeComponent.notice(reply.text);
    return false;
  }
}

/** Hidden until its host switches it on. */
export function findPwdPrefab(order = 99) {
  const layer = new FindPwdLayer();
  const onClose = () => layer.onClickEvent(null, 'close');
  // Four rows start at 160 and go down by 72, to 88, 16 and -56. The button follows at 160 - 72 *
  // 4.5 = -164, so a further row needs a taller dialog.
  const tree = dialog('FindPwdLayer', { w: 640, h: 520, title: '重置密码', order, active: false, onClose }, [
    codeFormRows(layer, 160, [
      ['Password', '新密码：', { ...passwordField, hint: '请输入新密码' }],
      ['Again', '确认新密码：', { ...passwordField, hint: '请确认新的密码' }],
    ]),
  ]);
  // The overlay and the box must be in the tree before `bind` looks them up by name. As children
  // of the dialog they also vanish with it.
  tree.add(loadingPrefab());
  tree.add(tipPrefab());
  return bind(tree, layer, (at) => ({
    ...codeFormMembers(at),
    m_pTFPwd1: at('Password', EditBox),
    m_pTFPwd2: at('Again', EditBox),
    m_pLoadingComponent: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
  }));
}

/** Password reset by phone code. It brings its own message box and busy overlay, so it works in any scene. */

import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data, SCENE_LOGON } from '../../base/global/class_global_data.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import { HTTP_CHANGE_PWD, HTTP_GET_CODE, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { logOnAgain } from '../../base/logon/logOnAgain.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { type Button, bind, Component, EditBox, Label, type Node } from '../../engine/index.ts';
import { INTERCEPT_MODE } from '../Constant.ts';
import { LoadingLayer, loadingPrefab } from '../dialogs/LoadingLayer.ts';
import { TipNode, tipPrefab } from '../dialogs/TipScript.ts';
import { button, dialog, type FieldProps, field, figures, label, palette, type } from '../kit/index.ts';
import { codeField, form, passwordField, phoneField } from './form.ts';

const RESET_CODE = 1;
const COUNTDOWN = 60;
const LEAST_PASSWORD = 6;
const BAD_NUMBER = '手机号输入有误';

const CODE_WORDS: ReplyWords = {
  relay: '获取验证码回馈失败: {flag}',
  parse: '解析验证码回馈失败...',
  shape: '解析验证码回馈时发生错误',
};
const RESET_WORDS: ReplyWords = {
  relay: '获取修改密码回馈失败: {flag}',
  parse: '解析修改密码回馈失败...',
  shape: '解析修改密码回馈时发生错误...',
};

export class FindPwdLayer extends Component {
  static override id = 'FindPwdLayer';

  m_pTFMobile!: EditBox;
  m_pTFCode!: EditBox;
  m_pTFPwd1!: EditBox;
  m_pTFPwd2!: EditBox;
  m_pBtnGetCode!: Node;
  m_pTextTick!: Label;
  m_pLoadingComponent!: LoadingLayer;
  m_pTIpNodeComponent!: TipNode;
  /** Seconds left until another code may be asked for. */
  m_nTick = 0;

  override onLoad() {
    this.m_pLoadingComponent.setParentCom(this);
    // A second request would find the code used up, and its refusal would replace the box of the success.
    this.m_pLoadingComponent.setMode(INTERCEPT_MODE);
  }

  onClickEvent(_event: Button | null, data: string) {
    if (data === 'GetCode') this.OnClickGetCode();
    if (data === 'Submit') this.OnClickOK();
    if (data === 'close') this.node.active = false;
  }

  OnClickGetCode() {
    const phone = this.m_pTFMobile.text;
    const isOwn =
      g_the_global_data.get_curr_scene() === SCENE_LOGON || phone === g_the_global_data._the_user_data._str_mobile;
    if (!class_tools.is_phone_characters(phone)) return this.m_pTIpNodeComponent.notice(BAD_NUMBER);
    if (!isOwn) return this.m_pTIpNodeComponent.notice('该手机号与绑定的手机号不一致');
    this.HttpGetPwdCode(phone);
    this.m_nTick = COUNTDOWN;
    this.on_update();
    this.schedule(this.on_update, 1);
    this.m_pLoadingComponent.ShowLoading(true);
  }

  on_update() {
    this.m_pTextTick.text = `${this.m_nTick}s`;
    this.m_nTick -= 1;
    const counts = this.m_nTick > 0;
    this.m_pTextTick.node.active = counts;
    this.m_pBtnGetCode.active = !counts;
    if (!counts) this.unschedule(this.on_update);
  }

  OnClickOK() {
    const [phone, code, password] = [this.m_pTFMobile.text, this.m_pTFCode.text, this.m_pTFPwd1.text];
    const fault =
      (!class_tools.is_phone_characters(phone) && BAD_NUMBER) ||
      (!code && '请输入手机短信收到的验证码') ||
      (password.length < LEAST_PASSWORD && '请输入至少6位密码') ||
      (password !== this.m_pTFPwd2.text && '两次密码输入不一致');
    if (fault) return this.m_pTIpNodeComponent.notice(fault);
    this.HttpChangePwd(phone, code, password);
    this.m_pLoadingComponent.ShowLoading(true);
  }

  HttpGetPwdCode(phone: string) {
    const address = g_the_global_data.make_url3(HTTP_GET_CODE, { phone, type: RESET_CODE });
    g_the_web_socket.sendWeb(address, this, this.on_http_get_code);
  }

  HttpChangePwd(phone: string, code: string, password: string) {
    const values = { phone, code: UrlEncodeString(code), password: class_tools.md5(password) };
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_CHANGE_PWD, values), this, this.on_http_change_pwd);
  }

  on_http_get_code(_: null, message: struct_receive_web_msg) {
    if (this.isGranted(message, CODE_WORDS)) this.m_pTIpNodeComponent.notice('验证码发送成功');
  }

  on_http_change_pwd(_: null, message: struct_receive_web_msg) {
    if (this.isGranted(message, RESET_WORDS))
      this.m_pTIpNodeComponent.notice('修改密码成功，请重新用新密码登录', () => this.on_success_ok());
  }

  on_success_ok() {
    logOnAgain({ switching: true });
  }

  /** Words a failure. After the service's own no, another code may be asked for at once. */
  private isGranted(message: struct_receive_web_msg, words: ReplyWords) {
    this.m_pLoadingComponent.ShowLoading(false);
    const reply = readWebReply(message, words);
    if (!reply.fault) return true;
    if (reply.fault === 'refused' || reply.fault === 'shape') this.m_nTick = 0;
    this.m_pTIpNodeComponent.notice(reply.text);
    return false;
  }
}

/** Hidden until its host switches it on. */
export function findPwdPrefab(order = 99) {
  const layer = new FindPwdLayer();
  const onClick = layer.onClickEvent.bind(layer);
  const rowY = (row: number) => 160 - 72 * row;
  const entry = (name: string, row: number, { w = 420, ...props }: FieldProps) =>
    field(name, { x: w / 2 - 138, y: rowY(row), w, ...props });
  const onClose = () => onClick(null, 'close');
  const tree = dialog('FindPwdLayer', { w: 640, h: 520, title: '重置密码', order, active: false, onClose }, [
    ['手机号：', '验证码：', '新密码：', '确认新密码'].map((text, row) =>
      label(`Caption${row}`, { x: -282, y: rowY(row), align: 'left', size: type.label, text }),
    ),
    form(
      () => layer.OnClickOK(),
      [
        entry('Mobile', 0, phoneField),
        entry('Code', 1, { ...codeField, w: 252 }),
        entry('Password', 2, { ...passwordField, hint: '请输入新密码' }),
        entry('Again', 3, { ...passwordField, hint: '请确认新的密码' }),
      ],
    ),
    button('GetCode', {
      x: 204,
      y: rowY(1) - 4,
      w: 156,
      h: 64,
      size: type.body,
      kind: 'secondary',
      text: '获取验证码',
      data: 'GetCode',
      onClick,
    }),
    figures('Tick', { x: 204, y: rowY(1), text: `${COUNTDOWN}s`, color: palette.inkSoft, active: false }),
    button('Submit', { y: -164, w: 280, text: '确定', data: 'Submit', onClick }),
  ]);
  tree.add(loadingPrefab());
  tree.add(tipPrefab());
  return bind(tree, layer, (at) => ({
    m_pTFMobile: at('Mobile', EditBox),
    m_pTFCode: at('Code', EditBox),
    m_pTFPwd1: at('Password', EditBox),
    m_pTFPwd2: at('Again', EditBox),
    m_pBtnGetCode: at('GetCode'),
    m_pTextTick: at('Tick', Label),
    m_pLoadingComponent: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
  }));
}

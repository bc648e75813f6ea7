/** A form with a phone number and the code of a text message, which may be asked for once a minute. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { isUnsent } from '../../base/gate/questions.ts';
import type { ReplyWords, WebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import { HTTP_GET_CODE, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { type Button, Component, EditBox, type Finder, Label, type Node } from '../../engine/index.ts';
import { Countdown } from '../Countdown.ts';
import { button, type FieldProps, field, figures, label, type PressProps, palette, type } from '../kit/index.ts';
import { codeField, form, phoneField } from './form.ts';

const COUNTDOWN = 60;

export const CODE_WORDS: ReplyWords = {
  relay: '获取验证码回馈失败: {flag}',
  parse: '解析验证码回馈失败...',
  shape: '解析验证码回馈时发生错误...',
};

export abstract class CodeForm extends Component {
  m_pTFMobile!: EditBox;
  m_pTFCode!: EditBox;
  m_pBtnGetCode!: Node;
  m_pTextTick!: Label;
  private readonly countdown = new Countdown(this);

  abstract OnClickGetCode(): void;
  abstract OnClickOK(): void;
  abstract on_http_get_code(_: null, message: struct_receive_web_msg): void;

  onClickEvent(_event: Button | null, data: string) {
    if (data === 'GetCode') this.OnClickGetCode();
    if (data === 'Submit') this.OnClickOK();
    if (data === 'close') this.node.active = false;
  }

  /** Seconds left until another code may be asked for. They go on while the player reads the message. */
  get m_nTick() {
    return this.countdown.left;
  }

  protected get numberFault() {
    return !class_tools.is_phone_characters(this.m_pTFMobile.text) && '手机号输入有误';
  }

  protected get formFault() {
    return this.numberFault || (!this.m_pTFCode.text && '请输入手机短信收到的验证码');
  }

  /** Asks for a code of that purpose, and starts the countdown. */
  protected requestCode(phone: string, type: number) {
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_GET_CODE, { phone, type }), this, this.on_http_get_code);
    this.hold(COUNTDOWN);
  }

  /** Where no code can have been sent, another may be asked for at once. */
  protected endCountdownAfter(reply: WebReply) {
    if (!reply.fault) return;
    if (reply.fault === 'refused' || reply.fault === 'shape' || isUnsent(reply.code)) this.hold(0);
  }

  private hold(seconds: number) {
    this.countdown.start({
      seconds,
      show: (left) => {
        this.m_pTextTick.text = `${left}s`;
        this.m_pTextTick.node.active = left > 0;
        this.m_pBtnGetCode.active = !left;
      },
    });
  }
}

type Row = [name: string, caption: string, field: FieldProps];

/** The rows of a dialog 640 wide, from `top` down: number, code, any further ones, and the button. */
export function codeFormRows(layer: CodeForm, top: number, more: Row[] = [], sound?: PressProps['sound']) {
  const onClick = layer.onClickEvent.bind(layer);
  const rows: Row[] = [['Mobile', '手机号：', phoneField], ['Code', '验证码：', { ...codeField, w: 252 }], ...more];
  const rowY = (row: number) => top - 72 * row;
  const getCode = { x: 204, w: 156, h: 64, size: type.body, text: '获取验证码', data: 'GetCode', sound, onClick };
  return [
    rows.map(([, text], row) =>
      label(`Caption${row}`, { x: -282, y: rowY(row), align: 'left', size: type.label, text }),
    ),
    form(
      () => layer.OnClickOK(),
      rows.map(([name, , { w = 420, ...props }], row) => field(name, { x: w / 2 - 138, y: rowY(row), w, ...props })),
    ),
    button('GetCode', { y: rowY(1) - 4, kind: 'secondary', ...getCode }),
    figures('Tick', { x: 204, y: rowY(1), text: `${COUNTDOWN}s`, color: palette.inkSoft, active: false }),
    button('Submit', { y: rowY(rows.length + 0.5), w: 280, text: '确定', data: 'Submit', sound, onClick }),
  ];
}

export const codeFormMembers = (at: Finder) => ({
  m_pTFMobile: at('Mobile', EditBox),
  m_pTFCode: at('Code', EditBox),
  m_pBtnGetCode: at('GetCode'),
  m_pTextTick: at('Tick', Label),
});

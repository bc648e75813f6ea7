/** The second step of the phone logon: the code of the text message. */
import { isGateUp } from '../base/logon/logOnAgain.ts';
import { TIMED_OUT } from '../base/wire/listeners.ts';
import { Button, bind, EditBox, Label, node } from '../engine/index.ts';
import { codeField, form } from '../Public/account/form.ts';
import { LogonAudio } from '../Public/account/LogonAudio.ts';
import { Countdown } from '../Public/Countdown.ts';
import { slidePanel } from '../Public/dialogs/SlideLayer.ts';
import { button, field, figures, note, palette, smallButton, type } from '../Public/kit/index.ts';
import { adviser, COLUMN, LogonPanel } from './LogonPanel.ts';

export class PhoneLoginPassLayer extends LogonPanel {
  static override id = 'PhoneLoginPassLayer';

  m_pTFVerifyCode!: EditBox;
  m_pTxtPhoneNum!: Label;
  m_pTxtTime!: Label;
  m_pBtnReSend!: Button;
  readonly m_iTimeCount = 59;
  private readonly countdown = new Countdown(this);

  override ShowLayer(...args: [show: boolean] | [number: string, show: boolean]) {
    const [number, show] = args.length === 2 ? args : [this.m_pTxtPhoneNum.text, args[0]];
    super.ShowLayer(show);
    if (!show) return;
    this.m_pTxtPhoneNum.text = number;
    this.m_pTFVerifyCode.text = '';
    this.StartCountDown();
  }

  /** The shade closes nothing: whoever comes back from the message with a tap would need a new code. */
  override OnClickSpace() {}

  override OnClickReturn() {
    this.OnBtnFBack();
  }

  OnBtnFBack() {
    this.ShowLayer('', false);
  }

  StartCountDown() {
    this.countdown.start({
      seconds: this.m_iTimeCount,
      show: (left) => {
        this.m_pTxtTime.text = `00:${String(left).padStart(2, '0')}`;
        this.m_pBtnReSend.enabled = left === 0;
      },
    });
  }

  OnBtnReSend() {
    LogonAudio.playMusic('click');
    if (!isGateUp()) return this.scene.m_pTIpNodeComponent.notice(TIMED_OUT);
    this.StartCountDown();
    this.scene.m_pLogonLayer.HttpGetLogonCode(this.m_pTxtPhoneNum.text);
  }

  OnBtnOK() {
    LogonAudio.playMusic('click');
    const { m_pLogonLayer, m_pTIpNodeComponent } = this.scene;
    const code = this.m_pTFVerifyCode.text;
    if (!code) return m_pTIpNodeComponent.notice('请输入手机短信收到的验证码');
    m_pLogonLayer.HttpMobileLogon(this.m_pTxtPhoneNum.text, code);
    m_pLogonLayer.wait();
  }
}

export function codePanel() {
  const layer = new PhoneLoginPassLayer();
  const submit = () => layer.OnBtnOK();
  const onClick = () => layer.OnBtnReSend();
  const tree = slidePanel('PhoneLoginPassLayer', { title: '输入验证码' }, [
    node('Form', { edge: 'top' }, [
      note('Lead', { x: -180, y: 172, align: 'left', size: type.body, text: '接收验证码的手机' }),
      figures('Number', { x: 180, y: 172, align: 'right', color: palette.jade }),
      form(submit, [field('Code', { ...codeField, y: 96, w: COLUMN, h: 60, size: type.label })]),
      button('OK', { y: 2, w: COLUMN, h: 76, text: '登录', onClick: submit }),
      note('Missing', { x: -180, y: -76, align: 'left', size: type.body, text: '没有收到？' }),
      figures('Time', { x: 44, y: -76, align: 'right', size: type.body, color: palette.inkSoft, isolated: true }),
      smallButton('ReSend', { x: 124, y: -80, w: 128, kind: 'secondary', text: '重新发送', onClick }),
    ]),
    adviser('验证码请自己收好，\n别告诉任何人'),
  ]);
  return bind(tree, layer, (at) => ({
    m_pTFVerifyCode: at('Code', EditBox),
    m_pTxtPhoneNum: at('Number', Label),
    m_pTxtTime: at('Time', Label),
    m_pBtnReSend: at('ReSend', Button),
  }));
}

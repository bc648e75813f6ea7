/** The first step of the phone logon: the number. */
import { isGateUp } from '../base/logon/logOnAgain.ts';
import { TIMED_OUT } from '../base/wire/listeners.ts';
import { bind, EditBox, node } from '../engine/index.ts';
import { form, phoneField } from '../Public/account/form.ts';
import { LogonAudio } from '../Public/account/LogonAudio.ts';
import { slidePanel } from '../Public/dialogs/SlideLayer.ts';
import { button, field, note, type } from '../Public/kit/index.ts';
import { adviser, COLUMN, LogonPanel } from './LogonPanel.ts';

/**
 * Gives the text to show, or undefined for a number that may be sent. The order decides the
 * message: "1380013800a" has 11 characters but is told that only digits will do, while ten digits
 * are told that the length is wrong.
 */
function faultOf(number: string) {
  if (!number) return '手机号不能为空';
  if (/\D/.test(number)) return '手机号只能为数字';
  return number.length === 11 ? undefined : '手机号位数不对';
}

export class PhoneLoginLayer extends LogonPanel {
  static override id = 'PhoneLoginLayer';

  m_pTFPhoneNum!: EditBox;

  OnBtnGetVerifyCode() {
    LogonAudio.playMusic('click');
    const { scene } = this;
    const number = this.m_pTFPhoneNum.text;
    // Nothing waits for this request, so one that cannot leave would count a minute down for no message.
    const fault = faultOf(number) ?? (isGateUp() ? undefined : TIMED_OUT);
    // Leaves before the next panel opens, so the player stays at the field with what was typed.
    if (fault) return scene.m_pTIpNodeComponent.notice(fault);
    // The panel comes first: on_http_get_code compares the number shown there with the one asked
    // for, and closes the panel when the service refuses. Opening it also starts the countdown.
    scene.m_pPhoneLoginPassLayer.ShowLayer(number, true);
    scene.m_pLogonLayer.HttpGetLogonCode(number);
  }
}

/**
 * The layer is made before the tree so that the handlers can hold it. Its field is filled only by
 * `bind` at the end, so `submit` must not run earlier.
 */
export function phonePanel() {
  const layer = new PhoneLoginLayer();
  const submit = () => layer.OnBtnGetVerifyCode();
  const tree = slidePanel('PhoneLoginLayer', { title: '手机登录' }, [
    node('Form', { edge: 'top' }, [
      note('Lead', { y: 172, size: type.body, text: '我们会给这个号码发一条短信验证码' }),
      form(submit, [field('Phone', { ...phoneField, y: 96, w: COLUMN, h: 60, size: type.label })]),
      button('GetCode', { y: 2, w: COLUMN, h: 76, text: '获取验证码', onClick: submit }),
    ]),
    adviser('第一次来？\n验证后就有账号啦'),
  ]);
  return bind(tree, layer, (at) => ({ m_pTFPhoneNum: at('Phone', EditBox) }));
}

/** Identity verification by name and card number, in the logon scene and on the profile page. */

import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import {
  g_the_global_data,
  MSG_SHOW_LOGON_TYPE,
  SCENE_LOGON,
  SCENE_ROOM,
} from '../../base/global/class_global_data.ts';
import { HTTP_CERTIFICATION, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { logOnAgain } from '../../base/logon/logOnAgain.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { Button, bind, Component, EditBox } from '../../engine/index.ts';
import type { TipNode } from '../dialogs/TipScript.ts';
import { button, dialog, field, note } from '../kit/index.ts';
import { form } from './form.ts';
import { LogonAudio } from './LogonAudio.ts';

/**
 * Takes a real name and a card number, sends them to the certification service, and words the
 * outcome in a message box that the host lends. A press on the button or a submit in the form
 * leads through the empty checks to the web request, and its reply comes back to the same layer. A
 * failure leaves the layer open for another try. A success hides it, and the confirmed box then
 * starts a new logon, so the host must call `setTipNode` first: without a box, faults stay
 * unworded and that logon does not follow.
 */
const WORDS: ReplyWords = {
  relay: '获取实名认证信息失败...',
  parse: '解析实名认证信息失败...',
  shape: '解析实名认证信息时发生错误...',
};

/**
 * Each of the two scenes has its own player. In any other scene this stays silent.
 */
function playSound(name: string) {
  const scene = g_the_global_data.get_curr_scene();
  if (scene === SCENE_LOGON) LogonAudio.playMusic(name);
  if (scene === SCENE_ROOM) g_the_global_data.playMusic(name);
}

export class CertificateLayer extends Component {
  static override id = 'CertificateLayer';

  m_pTxtFieldName!: EditBox;
  m_pTxtFieldID!: EditBox;
  submit!: Button;
  m_pTipNode: TipNode | undefined;
  m_strName = '';
  m_strCardID = '';

  setTipNode(tip: TipNode) {
    this.m_pTipNode = tip;
  }

  ShowLayer(show: boolean) {
    this.node.active = show;
    playSound(show ? 'slide_open' : 'slide_close');
  }

  /**
   * Closing by hand switches the node off directly instead of through `ShowLayer`, and posts the
   * message about the logon types. A successful verification goes through `ShowLayer` and posts
   * nothing.
   */
  onClickBtn(_event: Button | null, data: string) {
    if (data === 'OnBtnOk') this.OnClickOk();
    if (data !== 'OnClickClose') return;
    this.node.active = false;
    NotificationCenter.postNotification(MSG_SHOW_LOGON_TYPE, 0);
  }

  OnClickOk() {
    this.m_strName = this.m_pTxtFieldName.text;
    if (!this.m_strName) return this.m_pTipNode?.notice('名字不能为空！');
    this.m_strCardID = this.m_pTxtFieldID.text;
    // Only emptiness is tested here. A card number of 3 characters is sent as it is, and the
    // service decides on it.
    if (!this.m_strCardID) return this.m_pTipNode?.notice('身份证号码不能为空！');
    playSound('button');
    this.HttpCertification();
  }

  HttpCertification() {
    // Off until the reply arrives. The form's own callback tests the same flag, so a submit from a
    // field cannot send a second request meanwhile.
    this.submit.enabled = false;
    const values = { username: UrlEncodeString(this.m_strName), cardid: UrlEncodeString(this.m_strCardID) };
    g_the_web_socket.sendWeb(g_the_global_data.make_url3(HTTP_CERTIFICATION, values), this, this.on_http_certification);
  }

  on_http_certification(_: null, message: struct_receive_web_msg) {
    // Comes before the reply is read, so that every outcome, a failure too, leaves the button
    // usable.
    this.submit.enabled = true;
    const reply = readWebReply(message, WORDS);
    if (reply.fault) return this.m_pTipNode?.notice(reply.text);
    this.ShowLayer(false);
    this.m_pTipNode?.notice('认证成功，点击确定重新登录', () => this.on_success_ok());
  }

  on_success_ok() {
    logOnAgain();
  }
}

/** Hidden; the host hands it a message box with `setTipNode`. */
export function certificatePrefab() {
  // The layer exists before its tree because the callbacks below close over it. Its members are
  // filled only by `bind` at the end, so the form's callback must read `layer.submit` when it
  // runs, not while the tree is built.
  const layer = new CertificateLayer();
  const onClick = layer.onClickBtn.bind(layer);
  const onClose = () => onClick(null, 'OnClickClose');
  const remark = (name: string, y: number, text: string) => note(name, { x: -232, y, align: 'left', text });
  const tree = dialog(
    'CertificateNode',
    { w: 560, h: 460, title: '防沉迷认证', active: false, sound: 'scene', onClose },
    [
      form(
        () => layer.submit.enabled && layer.OnClickOk(),
        [
          field('Name', { y: 130, w: 480, mark: 'user', hint: '请输入真实姓名', maxLength: 20 }),
          field('CardID', { y: 16, w: 480, mark: 'edit', hint: '请输入身份证号码', maxLength: 18 }),
        ],
      ),
      remark('NameNote', 82, '真实姓名是您权益的重要保证，请务必正确填写'),
      remark('CardNote', -32, '请如实填写您的15或18位身份证号码'),
      button('Submit', { y: -132, w: 280, text: '提交认证', data: 'OnBtnOk', onClick }),
    ],
  );
  return bind(tree, layer, (at) => ({
    m_pTxtFieldName: at('Name', EditBox),
    m_pTxtFieldID: at('CardID', EditBox),
    submit: at('Submit', Button),
  }));
}

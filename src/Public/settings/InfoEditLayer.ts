/** Edits nickname, signature and gender, and saves them when it is closed. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { Heard } from '../../base/gate/commands.ts';
import { isUnknown, isUnsent } from '../../base/gate/questions.ts';
import { type ReplyWords, readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { hasBoundPhone } from '../../base/global/ownUser.ts';
import { class_tools } from '../../base/host/class_tools.ts';
import { HTTP_CHANGE_NICK, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { logOnAgain, reviewByLogon } from '../../base/logon/logOnAgain.ts';
import { asNumber, textOf } from '../../base/text/json.ts';
import { MSG_CLOSE_GAME, MSG_EDIT_NICKNAME_JUMP_TO_SHOP } from '../../base/vocabulary/index.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { bind, Component, EditBox, type Node, node, Toggle } from '../../engine/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { INTERCEPT_MODE } from '../Constant.ts';
import { LoadingLayer, loadingPrefab } from '../dialogs/LoadingLayer.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { TipNode, tipPrefab } from '../dialogs/TipScript.ts';
import { field, label, listRow, note, type Press, radio } from '../kit/index.ts';
import type { SettingsHost } from './host.ts';
import { COLUMN, line, PANEL, wayRow } from './rows.ts';

const WORDS: ReplyWords = {
  relay: '获取修改回馈失败({flag})',
  parse: '解析回馈失败...',
  shape: '解析修改回馈时发生错误...',
};

/** The panel alone goes off when it has slid out; the editor's boxes and its ear at the gate stay. */
class EditorPanel extends SlideLayer {
  editor!: InfoEditLayer;

  /**
   * Sends the step back to the editor, which decides whether to save, ask or refuse, and closes
   * this panel itself through ShowLayer.
   */
  override OnClickSpace() {
    this.editor.OnClickSpace();
  }
}

export class InfoEditLayer extends Component {
  static override id = 'InfoEditLayer';

  host!: SettingsHost;
  panel!: SlideLayer;
  m_pTxtNick!: EditBox;
  m_pTxtWord!: EditBox;
  m_pCBMan!: Toggle;
  m_pCBWoman!: Toggle;
  m_pImgBindPhoneBack!: Node;
  m_pLoadingLayer!: LoadingLayer;
  m_pTIpNodeComponent!: TipNode;

  // What the fields were filled with
  m_strNickName = '';
  /**
   * Empty until the gate has answered 'reqsig'; UpdateWord then sets it together with the field.
   */
  m_strWord = '';
  m_iLastSex = -1;
  /** A request has changed the user's record, which only a logon hands out. */
  m_bNeedReLogon = false;
  /** The changes whose answer has been lost: they may have been made. */
  private unsure: Record<string, string> = {};

  /**
   * Looks at one radio only, so it relies on the two excluding each other. The numbers match
   * `_int_sex`, where 0 picks the woman.
   */
  get m_iSex() {
    return this.m_pCBMan.checked ? 1 : 0;
  }

  /**
   * Fills the form from the user's record and asks the gate for the signature, which OnWSMessage
   * receives. The callback is added before the question goes out, so the answer finds a listener.
   */
  override onLoad() {
    this.m_pLoadingLayer.setParentCom(this);
    this.m_pLoadingLayer.setMode(INTERCEPT_MODE);
    const { _str_nick_name_utf8, _int_sex } = g_the_global_data._the_user_data;
    this.m_pTxtNick.text = _str_nick_name_utf8;
    (_int_sex === 0 ? this.m_pCBWoman : this.m_pCBMan).setSilently(true);
    // The gender is read back from the radios, not from the record. A record with, say, 2 checks
    // the man and is remembered as 1, so it does not look like an edit.
    [this.m_strNickName, this.m_iLastSex] = [_str_nick_name_utf8, this.m_iSex];
    g_the_web_socket.AddCallback('reqsig', this);
    this.SendSettingWSMessage('reqsig');
  }

  override onDestroy() {
    g_the_web_socket.DelCallback('reqsig', this);
  }

  SendSettingWSMessage(cmd: 'reqsig') {
    g_the_web_socket.ask(cmd, {});
  }

  OnWSMessage(_cmd: string, { rescode, resmsg, sig }: Heard<'reqsig'>) {
    if (asNumber(rescode) === 0) this.UpdateWord(textOf(sig));
    else this.m_pTIpNodeComponent.notice(textOf(resmsg));
  }

  /**
   * Field and remembered value change together; otherwise the signature that has just arrived
   * would count as an edit and be sent back.
   */
  UpdateWord(signature: string) {
    this.m_strWord = signature;
    this.m_pTxtWord.fill(signature);
  }

  /**
   * The password row is looked at anew on each call, so a phone bound in the meantime shows it at
   * the next opening.
   */
  ShowLayer(show: boolean) {
    this.m_pImgBindPhoneBack.active = hasBoundPhone();
    this.panel.ShowLayer(show);
  }

  /**
   * Members may type at once, and so may anyone where the host has no `toMembership`. Others are
   * asked to join first.
   */
  onNickBegan() {
    const { box, toMembership } = this.host;
    if (!toMembership || g_the_global_data.getVIPLevel()) return;
    box.confirm('只有会员才能修改昵称，是否立即成为会员？', () => {
      // Closes directly instead of through OnClickSpace, so nothing is saved on the way to the
      // membership page.
      this.ShowLayer(false);
      NotificationCenter.postNotification(MSG_EDIT_NICKNAME_JUMP_TO_SHOP);
      toMembership();
    });
  }

  /**
   * In the WeChat game each step back refuses one edit and leaves the panel open. With all three
   * changed, the first restores the nickname, the second the signature, and the third saves the
   * gender. Elsewhere a new nickname has to be confirmed first, because it costs gold.
   */
  OnClickSpace() {
    const { nickname, signature } = this.changes();
    const box = this.m_pTIpNodeComponent;
    if (isWeChatGame() && nickname) {
      this.m_pTxtNick.text = this.m_strNickName;
      box.notice('小游戏版本不允许修改昵称');
    } else if (isWeChatGame() && signature !== undefined) {
      this.m_pTxtWord.text = this.m_strWord;
      box.notice('小游戏版本不允许修改个性签名');
    } else if (nickname) {
      // Saying no closes the panel without sending the other edits either.
      box.confirm(
        '是否确定修改昵称？修改成功将扣除1000金币',
        () => this.on_edit_ok(),
        () => this.on_edit_cancel(),
      );
    } else this.on_edit_ok();
  }

  /**
   * A nickname with special characters keeps the panel open for another try. With no changes at
   * all it just closes, without a request.
   */
  on_edit_ok() {
    const changes = this.changes();
    if (class_tools.have_special_characters(changes.nickname ?? ''))
      this.m_pTIpNodeComponent.notice('昵称包含 ! @ # > ? 空格 等特殊字符，请重新填写');
    else if (!Object.keys(changes).length) this.on_edit_cancel();
    else this.HttpChangeUserNickWordSex(changes);
  }

  /**
   * Closes without saving. An earlier save may still have left a logon due, and it is taken up
   * here.
   */
  on_edit_cancel() {
    this.ShowLayer(false);
    if (g_the_global_data.isLogonDue) reviewByLogon();
  }

  /**
   * A nickname goes out twice, as typed and in base64 as `utf8nick`. Every value is then encoded
   * for the address.
   */
  HttpChangeUserNickWordSex(changes: Record<string, string>) {
    const { nickname, gender } = changes;
    const values = Object.entries(nickname ? { ...changes, utf8nick: class_tools.base64_encode(nickname) } : changes);
    const encoded = Object.fromEntries(values.map(([key, value]) => [key, UrlEncodeString(value)]));
    // Once set, it stays set through later requests. A signature alone does not call for a new
    // logon.
    this.m_bNeedReLogon ||= nickname !== undefined || gender !== undefined;
    this.m_pLoadingLayer.ShowLoading(true);
    const address = g_the_global_data.make_url3(HTTP_CHANGE_NICK, encoded);
    g_the_web_socket.sendWeb(address, this, this.on_http_change_user_nick_word_sex);
  }

  on_http_change_user_nick_word_sex(_: null, message: struct_receive_web_msg) {
    this.m_pLoadingLayer.ShowLoading(false);
    const reply = readWebReply(message, WORDS);
    // Only saving closes the editor, which would hold the player while the gate or the service is away. The edits stay.
    const isSecondTry = Object.keys(this.unsure).length > 0;
    // A first answer lost at the gate leaves the panel open for another try. If the second is lost
    // too, `unsure` already holds something and the panel closes. A request that was never sent
    // closes it at once, as does any reply that got past the relay.
    if (reply.fault !== 'relay' || isUnsent(reply.code) || isSecondTry) this.ShowLayer(false);
    // Has to stay after isSecondTry is read: filled earlier, it would make the first lost answer
    // look like a second try.
    if (reply.fault === 'relay' && isUnknown(reply.code)) Object.assign(this.unsure, this.changes());
    // After a fault only the changes that may have been made count; after a success, all that were
    // sent. `gender` is the text '0' or '1', and both are truthy, so a change to 0 is not missed.
    const { nickname, gender } = reply.fault ? this.unsure : this.changes();
    // The player may be led away before the box is read, and never come back to the editor.
    if (nickname || gender) g_the_global_data.isLogonDue = true;
    // A fault ends with its own text and without on_success_ok, so `unsure` is kept for the next
    // try.
    if (reply.fault) return this.m_pTIpNodeComponent.notice(reply.text);
    const text = this.m_bNeedReLogon ? '修改信息成功，点击确定重新登录' : '修改信息成功';
    this.m_pTIpNodeComponent.notice(text, () => this.on_success_ok());
  }

  /**
   * Runs from the notice's callback. Only the signature gets a new remembered value, because a
   * changed nickname or gender leads on to a new logon.
   */
  on_success_ok() {
    this.m_strWord = this.m_pTxtWord.text;
    this.unsure = {};
    if (!this.m_bNeedReLogon) return;
    g_the_global_data.save();
    NotificationCenter.postNotification(MSG_CLOSE_GAME, 0);
    logOnAgain();
  }

  /** What differs from the fields as they were filled, or may by now. An emptied nickname is no change. */
  private changes() {
    // Unchanged fields are left out, for spreading false or '' adds no key. A gender in `unsure`
    // is sent even when it looks unchanged: if the switch from 1 to 0 was lost and the player goes
    // back to 1, '1' still goes out, since 0 may have been stored. An emptied signature counts as
    // a change, which is why OnClickSpace compares it with undefined.
    const { unsure } = this;
    const [nickname, signature] = [this.m_pTxtNick.text, this.m_pTxtWord.text];
    return {
      ...(nickname && nickname !== this.m_strNickName && { nickname }),
      ...((this.m_iSex !== this.m_iLastSex || 'gender' in unsure) && { gender: `${this.m_iSex}` }),
      ...((signature !== this.m_strWord || 'signature' in unsure) && { signature }),
    };
  }
}

/** The password row belongs to the settings page, which hands in its handler. */
export function infoEditPrefab(host: SettingsHost, press: Press) {
  const editor = new InfoEditLayer();
  // Both radios get this same `group` array.
  const sex = { group: [], sound: press.sound };
  const heading = (name: string, y: number, text: string, hint: string) => [
    label(name, { x: 8 - COLUMN / 2, y, align: 'left', text }),
    note(`${name}Hint`, { x: COLUMN / 2 - 8, y, align: 'right', text: hint }),
  ];
  const panel = slidePanel('个人信息编辑', { w: PANEL, title: '个人信息编辑' }, [
    node('Form', { edge: 'top' }, [
      listRow('Gender', { y: 180, w: COLUMN, h: 64 }, [
        line('Line', { sign: 'gender', text: '修改性别' }, [
          radio('Man', { x: 50, text: '男', ...sex }),
          radio('Woman', { x: 156, text: '女', ...sex }),
        ]),
      ]),
      heading('NickTitle', 116, '更改昵称', '会员专享，每次1000金币'),
      field('Nick', {
        y: 66,
        w: COLUMN,
        mark: 'user',
        hint: '请输入昵称',
        maxLength: 10,
        onBegan: () => editor.onNickBegan(),
      }),
      heading('WordTitle', 6, '个性签名', '最多30个字'),
      field('Word', { y: -62, w: COLUMN, h: 92, kind: 'lines', hint: '写一句话，让牌友认识您', maxLength: 30 }),
      wayRow('SetPass', { y: -160, sign: 'password', text: '设置账号密码', data: 'SetPass', ...press }),
    ]),
    note('Saving', { y: -284, edge: 'bottom', text: '返回时保存修改' }),
  ]);
  // Comes before the bind below, whose need(EditorPanel) looks for this component on the panel.
  // The two then hold each other: the panel reports the step back, and the editor opens and closes
  // the panel.
  bind(panel, EditorPanel, { editor });
  return bind(node('InfoEditLayer', { order: 10 }, [panel, loadingPrefab(), tipPrefab()]), editor, (at) => ({
    host,
    panel: panel.need(EditorPanel),
    m_pTxtNick: at('Nick', EditBox),
    m_pTxtWord: at('Word', EditBox),
    m_pCBMan: at('Man', Toggle),
    m_pCBWoman: at('Woman', Toggle),
    m_pImgBindPhoneBack: at('SetPass'),
    m_pLoadingLayer: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
  }));
}

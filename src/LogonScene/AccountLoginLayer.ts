/** The panel for account and password. */
import { bind, EditBox, node } from '../engine/index.ts';
import { FindPwdLayer, findPwdPrefab } from '../Public/account/FindPwdLayer.ts';
import { accountField, form, passwordField } from '../Public/account/form.ts';
import { LogonAudio } from '../Public/account/LogonAudio.ts';
import { slidePanel } from '../Public/dialogs/SlideLayer.ts';
import { button, field, link } from '../Public/kit/index.ts';
import { adviser, COLUMN, LogonPanel } from './LogonPanel.ts';

/**
 * Collects what the player types and hands it to the scene's logon layer, which does the rest. No
 * result of the logon comes back to this panel.
 */
export class AccountLoginLayer extends LogonPanel {
  static override id = 'AccountLoginLayer';

  m_pTFUserid!: EditBox;
  m_pTFPassword!: EditBox;
  m_pFindPwdComponent!: FindPwdLayer;

  /**
   * Runs for the login button and for a submit of the form alike. The texts go on as typed, even
   * when empty, since nothing is checked here. The wait begins before the request is sent.
   */
  OnBtnLogin() {
    LogonAudio.playMusic('click');
    const { m_pLogonLayer } = this.scene;
    m_pLogonLayer.wait();
    m_pLogonLayer.HttpTestUserLogin(this.m_pTFUserid.text, this.m_pTFPassword.text);
  }

  /** Nobody registers here: an account is made at the first logon of another kind, as the host's advice says. */
  OnBtnRegister() {
    LogonAudio.playMusic('click');
  }

  OnBtnForgetPwd() {
    this.m_pFindPwdComponent.node.active = true;
  }
}

/**
 * The layer is made first, because the handlers refer to it, but its fields are filled only by the
 * bind at the end. The password field has a name of its own since two places need the same node:
 * the form and the adviser.
 */
export function accountPanel() {
  const layer = new AccountLoginLayer();
  const submit = () => layer.OnBtnLogin();
  const password = field('Password', { ...passwordField, y: 96, w: COLUMN, h: 60 });
  const tree = slidePanel('AccountLoginLayer', { title: '账号登录' }, [
    node('Form', { edge: 'top' }, [
      form(submit, [field('Account', { ...accountField, y: 172, w: COLUMN, h: 60 }), password]),
      button('Login', { y: 2, w: COLUMN, h: 76, text: '登录', onClick: submit }),
      link('Register', { x: -180, y: -72, align: 'left', text: '注册账号', onClick: () => layer.OnBtnRegister() }),
      link('Forget', { x: 180, y: -72, align: 'right', text: '忘记密码', onClick: () => layer.OnBtnForgetPwd() }),
    ]),
    adviser('第一次来？不用注册，\n换种方式登录就有账号', password),
  ]);
  // Has to be in the tree before bind, which looks up FindPwdLayer there.
  tree.add(findPwdPrefab());
  return bind(tree, layer, (at) => ({
    m_pTFUserid: at('Form/Account', EditBox),
    m_pTFPassword: at('Form/Password', EditBox),
    m_pFindPwdComponent: at('FindPwdLayer', FindPwdLayer),
  }));
}

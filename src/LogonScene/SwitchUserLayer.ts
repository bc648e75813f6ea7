/** After a refused logon: another account, or the password once more. The scene then starts anew with it. */

import { g_the_global_data } from '../base/global/class_global_data.ts';
import { logOnAgain } from '../base/logon/logOnAgain.ts';
import { type Button, bind, Component, EditBox, loadScene } from '../engine/index.ts';
import { FindPwdLayer, findPwdPrefab } from '../Public/account/FindPwdLayer.ts';
import { accountField, form, passwordField } from '../Public/account/form.ts';
import { INTERCEPT_MODE } from '../Public/Constant.ts';
import { LoadingLayer, loadingPrefab } from '../Public/dialogs/LoadingLayer.ts';
import { TipNode, tipPrefab } from '../Public/dialogs/TipScript.ts';
import { button, dialog, field } from '../Public/kit/index.ts';
import { sceneOf } from './LogonScene.ts';
import { adoptAccount, WORDS } from './webLogons.ts';

/**
 * The OK button sends the account to the web service through adoptAccount. Without a fault the
 * logon begins again; with one the dialog stays open for another try.
 */
export class SwitchUserLayer extends Component {
  static override id = 'SwitchUserLayer';

  m_pTFAccount!: EditBox;
  m_pTFPassword!: EditBox;
  m_pFindPwdComponent!: FindPwdLayer;
  m_pLoadingLayer!: LoadingLayer;
  /** Only for the overlay's time-out. */
  m_pTIpNodeComponent!: TipNode;

  /**
   * The overlay gets this layer as its parent, and so finds the layer's own tip when it times out.
   */
  override onLoad() {
    this.m_pLoadingLayer.setMode(INTERCEPT_MODE);
    this.m_pLoadingLayer.setParentCom(this);
  }

  /**
   * Fills the form afresh whenever the layer is switched on: the saved account is put in, and a
   * password left from an earlier try is wiped.
   */
  override onEnable() {
    [this.m_pTFAccount.text] = g_the_global_data.get_local_accout();
    this.m_pTFPassword.text = '';
  }

  /**
   * Buttons tell themselves apart by `data`. The event is not used, which is why the form and the
   * close handler can pass null.
   */
  OnClickEvent(_event: Button | null, data: string) {
    if (data === 'close') this.node.active = false;
    if (data === 'findPwd') this.m_pFindPwdComponent.node.active = true;
    if (data !== 'OK') return;
    // An empty field stands for the digest already held in the user data, so the player can press
    // OK without typing the password again.
    const password = this.m_pTFPassword.text || g_the_global_data._the_user_data._str_password_md5;
    this.HttpTestUserLogin(this.m_pTFAccount.text, password);
    // Taken down again in the callback of HttpTestUserLogin, whichever way the answer turns out.
    this.m_pLoadingLayer.ShowLoading(true);
  }

  /**
   * The callback gets a text for a fault and nothing for success. The overlay goes first in both
   * cases, so it does not lie over the notice.
   */
  HttpTestUserLogin(account: string, password: string) {
    adoptAccount(this, account, password, WORDS.switching, (fault) => {
      this.m_pLoadingLayer.ShowLoading(false);
      // Told by the tip of the scene, not by the one of this layer, which is kept for the
      // time-out.
      if (fault) sceneOf(this).m_pTIpNodeComponent.notice(fault);
      else logOnAgain();
    });
  }

  on_success_ok() {
    loadScene('LobbyScene');
  }
}

/**
 * Built inactive; OnClickEvent is bound once and shared by the buttons, the form and the close
 * handler.
 */
export function switchPanel() {
  const layer = new SwitchUserLayer();
  const onClick = layer.OnClickEvent.bind(layer);
  const onClose = () => onClick(null, 'close');
  const tree = dialog('SwitchUserLayer', { w: 560, h: 380, title: '切换账号', active: false, onClose }, [
    form(
      () => onClick(null, 'OK'),
      [
        field('Account', { ...accountField, y: 92, w: 460, h: 60 }),
        field('Password', { ...passwordField, y: 14, w: 460, h: 60 }),
      ],
    ),
    button('Forget', { x: -120, y: -98, w: 220, kind: 'secondary', text: '忘记密码', data: 'findPwd', onClick }),
    button('OK', { x: 120, y: -98, w: 220, text: '登录', data: 'OK', onClick }),
  ]);
  // The overlays hang on the root beside the panel, not inside it. That is why their paths below
  // have no "Panel/" in front, while those of the two fields do.
  for (const overlay of [findPwdPrefab(), loadingPrefab(), tipPrefab()]) tree.add(overlay);
  return bind(tree, layer, (at) => ({
    m_pTFAccount: at('Panel/Account', EditBox),
    m_pTFPassword: at('Panel/Password', EditBox),
    m_pFindPwdComponent: at('FindPwdLayer', FindPwdLayer),
    m_pLoadingLayer: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
  }));
}

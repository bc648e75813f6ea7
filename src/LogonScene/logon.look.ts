/** The logon scene and each of its panels, without a server. */
import type { Looks } from '../../test/looks.ts';
import { drag, pass, show, tap, type } from '../../test/stage.ts';
import { LogonScene } from './LogonScene.ts';
import { build } from './scene.ts';

/**
 * Every look begins with this scene: the kinds on show, consent given, and 0.3 seconds passed.
 */
function offline() {
  const scene = build().need(LogonScene);
  // Set on the instance, it shadows the class's own start for this one scene. It has to come
  // before `show`, so that a start called from then on already runs loadEdition.
  scene.start = scene.loadEdition;
  show(scene.node);
  scene.m_pLogonLayer.ShowLayer(true);
  // The box starts ticked, so `phone` and `account` get straight to their panels, while the tap on
  // Select in `consent` unticks it and ButtonMobile then brings up the prompt.
  scene.m_pLogonLayer.m_pChkSelect.checked = true;
  pass(0.3);
  return scene;
}

/** A look that is reached by tapping these, one after the other. */
const after =
  (...paths: string[]) =>
  () => {
    // Built anew at each call, so no look inherits what another has tapped.
    const scene = offline();
    for (const path of paths) {
      tap(path);
      pass(0.3);
    }
    return scene;
  };

export default {
  kinds: after(),
  miniGame() {
    const layer = offline().m_pLogonLayer;
    for (const node of [layer.m_pBtnWeiXin, layer.m_pVisitorBtnNode, layer.serviceStrip]) node.active = true;
    layer.m_pBtnMobile.active = layer.m_pBtnPasswd.active = false;
  },
  consent: after('Select', 'ButtonMobile'),
  terms: after('Consent/Terms'),
  privacy() {
    after('Consent/Privacy')();
    drag('ProtectScroll', { y: 200 });
  },
  account() {
    after('ButtonPasswd')();
    type('Form/Account', 'player1');
  },
  reset: after('ButtonPasswd', 'Form/Forget'),
  phone: after('ButtonMobile'),
  // ShowLayer is called directly, so no code has to be asked for.
  code: () => after('ButtonMobile')().m_pPhoneLoginPassLayer.ShowLayer('13800000001', true),
  switching: () => offline().m_pLogonLayer.on_btn_pwderr_ok(),
  identity: () => offline().m_pLogonLayer.on_success_ok(),
  update() {
    const { hotUpdate } = offline().m_pLogonLayer;
    hotUpdate.checkCb({ type: 'newVersion' });
    hotUpdate.updateCb({ type: 'progress', files: 12, totalFiles: 40, bytes: 456, totalBytes: 1000 });
  },
  loading() {
    const { m_pTypeLayer, handOver } = offline().m_pLogonLayer;
    m_pTypeLayer.active = false;
    handOver.node.active = true;
    handOver.m_pLBLoad.fill = 0.62;
  },
} satisfies Looks;

/** The logon scene's tree. */
import { bind, canvas, column, finder, Label, node, row, Sprite, sprite, Toggle, text } from '../engine/index.ts';
import { CertificateLayer, certificatePrefab } from '../Public/account/CertificateLayer.ts';
import {
  ContentServiceLayer,
  contentServicePrefab,
  PRIVACY_PAGE,
  TERMS_PAGE,
} from '../Public/account/ContentServiceLayer.ts';
import { logonAudio } from '../Public/account/LogonAudio.ts';
import { LoadingLayer, loadingPrefab } from '../Public/dialogs/LoadingLayer.ts';
import { TipNode, tipPrefab } from '../Public/dialogs/TipScript.ts';
import * as kit from '../Public/kit/index.ts';
import { settings } from '../settings.ts';
import { AccountLoginLayer, accountPanel } from './AccountLoginLayer.ts';
import { HandOver, handOverPrefab } from './HandOver.ts';
import { HotUpdate, updatePrefab } from './HotUpdate.ts';
import { LogonLayer } from './LogonLayer.ts';
import { LogonScene } from './LogonScene.ts';
import { PhoneLoginLayer, phonePanel } from './PhoneLoginLayer.ts';
import { codePanel, PhoneLoginPassLayer } from './PhoneLoginPassLayer.ts';
import { SwitchUserLayer, switchPanel } from './SwitchUserLayer.ts';
import { AXIS, scenery } from './scenery.ts';

const { button, label, palette, type } = kit;

export const sheets = ['common', 'lake', 'logon'];

/**
 * The page number travels as text in the press's data and comes back to OnClickService, so the
 * links and the prompt's documents share one handler and differ only in that value.
 */
const opening = (layer: LogonLayer, page: number): kit.PressProps => ({
  data: `${page}`,
  sound: 'scene',
  onClick: (event, data) => layer.OnClickService(event, data),
});

function logonKinds(layer: LogonLayer) {
  const key = { w: 330, h: 80 };
  // `press` is spread last, so each kind brings its own handler and sound. Without a tip, `!!tip`
  // puts false in the list of children in place of a chip.
  const kind = (name: string, text: string, icon: string, look: kit.Kind, press: kit.Press, tip?: string) =>
    button(name, { ...key, text, icon, kind: look, ...press }, [
      !!tip && kit.chip('tip', { x: 138, y: 34, text: tip }),
    ]);
  const sound = 'scene';
  const onGlass = { size: type.small, color: palette.gold };
  const panel = column('TypeImageBack', { x: AXIS, y: 92, anchor: [0.5, 1], gap: 12 }, [
    kind('ButtonWeiXin', '微信登录', 'logon/chat', 'primary', { sound, onClick: () => layer.OnClickWeiXin() }, '推荐'),
    kind('ButtonMobile', '手机登录', 'logon/phone', 'primary', { sound, onClick: () => layer.OnClickMobile() }),
    kind('ButtonPasswd', '账号登录', 'logon/account', 'plain', { sound, onClick: () => layer.OnClickPasswd() }),
    kind('ButtonVisitor', '游客登录', 'logon/guest', 'plain', { onClick: () => layer.OnClickVisitor() }),
    kit.glassPill('Consent', { w: 448, h: 50 }, [
      kit.checkbox('Select', { x: -192, text: '我已阅读并同意', size: type.small, ink: palette.ivory }),
      kit.link('Terms', { ...onGlass, ...opening(layer, TERMS_PAGE), x: 14, text: '《服务条款》' }),
      label('And', { x: 78, text: '和', size: type.small, color: palette.ivory }),
      kit.link('Privacy', { ...onGlass, ...opening(layer, PRIVACY_PAGE), x: 142, text: '《隐私指引》' }),
    ]),
    kit.glassPill('Image_service_list', { w: 270, h: 40 }, [
      kit.link('Read', { ...onGlass, ...opening(layer, TERMS_PAGE), text: '进入前请阅读游戏服务条款' }),
    ]),
  ]);
  // The pop-in sits on the panel, while the layer switches the TypeLayer node around it. That node
  // starts hidden, so no kind can be tapped before the scene offers them.
  panel.addComponent(kit.PopIn);
  return node('TypeLayer', { active: false }, [panel]);
}

function consentPrompt(layer: LogonLayer) {
  const words =
    '感谢您使用本游戏，您使用本游戏前应当阅读并同意Oskane游戏服务条款和Oskane隐私保护指引；如您拒绝，将无法进入游戏。';
  // These rows bear the same names as the links in the Consent pill, so a path has to name the
  // parent as well, as in 'Consent/Terms'.
  const document = (name: string, page: number, picture: string, text: string) =>
    kit.pressable(
      kit.listRow(name, { w: 250, h: 64 }, [
        sprite('Icon', { picture, x: -90, w: 36, h: 36 }),
        label('Label', { x: -62, align: 'left', text, color: palette.jade }),
        kit.lineMark('Mark', { mark: 'next', x: 98, size: 22, color: palette.inkSoft }),
      ]),
      opening(layer, page),
    );
  // The name is also the data that OnClickTip receives, so 'refuse' and 'agree' are more than
  // labels: a new name here changes what the handler is given.
  const choice = (name: string, text: string, kind: kit.Kind) =>
    button(name, { w: 250, text, kind, data: name, onClick: (event, data) => layer.OnClickTip(event, data) });
  return kit.dialog('ConsentPrompt', { w: 600, h: 420, title: '欢迎光临', active: false }, [
    label('Words', { y: 96, text: words, wrap: 520, align: 'left', anchor: [0.5, 0.5], size: 22, lineHeight: 34 }),
    row('Documents', { y: -14, gap: 20 }, [
      document('Terms', TERMS_PAGE, 'logon/terms', '游戏服务条款'),
      document('Privacy', PRIVACY_PAGE, 'logon/privacy', '隐私保护指引'),
    ]),
    row('Choices', { y: -122, gap: 20 }, [choice('refuse', '拒绝', 'secondary'), choice('agree', '同意', 'primary')]),
  ]);
}

const serviceButton = (scene: LogonScene) =>
  node('Help', { x: 428, y: 50, edge: 'right' }, [
    kit.roundButton('ButtonService', {
      kind: 'secondary',
      icon: 'logon/service',
      sound: 'scene',
      // This press goes to the scene, unlike those of the kinds and the prompt, which go to the
      // layer.
      onClick: () => scene.OnClickService(),
    }),
    kit.lettering('Label', { y: -46, text: '客服', size: type.label, rim: palette.jadeDeep }),
  ]);

/**
 * Works in three steps. The two components come first, since the buttons' handlers close over
 * them; then the nodes are put together; last, `bind` fills the components' fields with nodes
 * found by name. Until then those fields are not set, so no handler may run during the building.
 */
export function build() {
  const [scene, layer] = [new LogonScene(), new LogonLayer()];
  const layerNode = node('LogonLayer', {}, [
    scenery(),
    serviceButton(scene),
    logonKinds(layer),
    handOverPrefab({ x: AXIS, y: -40, onSkip: () => layer.OnClickJump() }),
    consentPrompt(layer),
    contentServicePrefab(),
    certificatePrefab(),
  ]);
  // The panels for account, phone, code and switching stand beside the logon layer, not in it. The
  // layer can thus be hidden without them, and the scene, not the layer, holds the references to
  // them.
  const tree = canvas([
    logonAudio(),
    text('KindID', { text: settings.edition, active: false }),
    layerNode,
    accountPanel(),
    phonePanel(),
    codePanel(),
    switchPanel(),
    updatePrefab(),
    loadingPrefab(),
    tipPrefab(),
  ]);
  // The names must match those given to the nodes above, or those in the prefabs, so a renamed
  // node needs its line here changed too. `hotUpdate` is the exception in where it is sought: the
  // update panel lies outside this layer, so it takes a finder over the whole tree, and the
  // binding has to wait until `tree` exists.
  bind(layerNode, layer, (at) => ({
    m_pImageBack: at('ImageStartup', Sprite),
    m_pTypeLayer: at('TypeLayer'),
    m_pTypeImageBack: at('TypeImageBack'),
    m_pBtnWeiXin: at('ButtonWeiXin'),
    m_pBtnMobile: at('ButtonMobile'),
    m_pBtnPasswd: at('ButtonPasswd'),
    m_pVisitorBtnNode: at('ButtonVisitor'),
    m_pChkSelect: at('Select', Toggle),
    serviceStrip: at('Image_service_list'),
    m_pTipNode: at('ConsentPrompt'),
    m_pContentServiceLayer: at('ContentServiceLayer', ContentServiceLayer),
    m_pCertificateNode: at('CertificateNode', CertificateLayer),
    handOver: at('HandOver', HandOver),
    hotUpdate: finder(tree)('update', HotUpdate),
  }));
  // The layer is handed over as it is, already bound, so the scene and the buttons speak to the
  // same object. What comes back is the tree with the scene on it, from which a caller takes the
  // component, as with `build().need(LogonScene)`.
  return bind(tree, scene, (at) => ({
    m_pLogonLayer: layer,
    m_pAccountLoginLayer: at('AccountLoginLayer', AccountLoginLayer),
    m_pPhoneLoginLayer: at('PhoneLoginLayer', PhoneLoginLayer),
    m_pPhoneLoginPassLayer: at('PhoneLoginPassLayer', PhoneLoginPassLayer),
    m_pSwitchLayer: at('SwitchUserLayer', SwitchUserLayer),
    m_pLoadingLayer: at('LoadingLayer', LoadingLayer),
    m_pTIpNodeComponent: at('TipNode', TipNode),
    m_pLableKindID: at('KindID', Label),
    version: at('Version', Label),
  }));
}

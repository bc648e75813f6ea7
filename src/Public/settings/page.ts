/** The nodes of the settings page. */
import { g_config } from '../../base/global/class_config.ts';
import { Button, bind, bindLater, column, grid, Label, node, now, Slider, sprite, Toggle } from '../../engine/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { ContentServiceLayer, contentServicePrefab } from '../account/ContentServiceLayer.ts';
import { FindPwdLayer, findPwdPrefab } from '../account/FindPwdLayer.ts';
import { slidePanel } from '../dialogs/SlideLayer.ts';
import { button, listRow, note, type Press, palette, radio, rule, slider, type } from '../kit/index.ts';
import { BindMobileLayer, bindMobilePrefab } from './BindMobileLayer.ts';
import { ChatBinding } from './ChatBinding.ts';
import { GameSetLayer, gameSetPrefab } from './GameSetLayer.ts';
import type { SettingsHost } from './host.ts';
import { InfoEditLayer, infoEditPrefab } from './InfoEditLayer.ts';
import { COLUMN, line, PANEL, wayRow } from './rows.ts';
import { SettingLayer } from './SettingLayer.ts';
import { copyrightPrefab, SoftwareCopyrightLayer } from './SoftwareCopyrightLayer.ts';

/**
 * Two entries and the gap fill the column: (472 - 10) / 2 = 231 for each, and 231 + 10 + 231 =
 * 472.
 */
const GAP = 10;

/**
 * The three lines are 56 high and stand at 62, 0 and -62, which leaves 6 between them. The upper
 * gap runs from 28 to 34, so its rule lies in the middle at 31, and the lower one at -31.
 */
function soundGroup(page: SettingLayer) {
  const volume = (onChange: (value: number) => void) => [slider('Slider', { x: 58, w: 284, onChange })];
  // Spreading copies the reference, so both radios hold the same `group` array. An array for each
  // would make two groups of one, and choosing one voice would not release the other.
  const voice = { group: [], sound: 'click' as const, onChange: () => page.OnEventToggleVoice() };
  return listRow('Sound', { w: COLUMN, h: 192 }, [
    line(
      'Music',
      { y: 62, sign: 'music', text: '音乐' },
      volume((value) => page.OnEventSliderMusic(value)),
    ),
    line(
      'Effect',
      { sign: 'effects', text: '音效' },
      volume((value) => page.OnEventSliderEffect(value)),
    ),
    line('Image_Voice', { y: -62, sign: 'voice', text: '配音' }, [
      radio('Normal', { x: -70, text: '普通话', ...voice }),
      radio('TextSiChuan', { x: 70, text: g_config.m_strLocal, ...voice }),
    ]),
    [31, -31].map((y) => rule(`Rule${y}`, { y, w: COLUMN - 32, color: palette.ivory })),
  ]);
}

/**
 * The page object is made before its nodes because their handlers refer to it. Its fields are
 * filled by bind at the end, so nothing may call those handlers while the tree is being built.
 */
export function settingsPrefab(host: SettingsHost) {
  const page = new SettingLayer();
  // Bound to the page, since the handler is passed on as a bare function.
  const press: Press = { sound: 'click', onClick: page.OnClickEvent.bind(page) };
  // `more` is spread last and so can override what comes before it, as the chat entry does with
  // `active`.
  const entry = (name: string, data: string, sign: string, text: string, more = {}) =>
    wayRow(name, { w: (COLUMN - GAP) / 2, sign, text, data, ...press, ...more });
  const phone = entry('Button_BindMobile', 'BindMobile', 'phone', '绑定手机');
  phone.add(sprite('Image_Award', { picture: 'settings/award', x: 54, y: 24 }));
  const switchUser = button('Button_SwitchAccount', {
    y: -240,
    w: 260,
    h: 64,
    size: type.label,
    kind: 'danger',
    text: '切换账号',
    edge: 'bottom',
    sound: 'click',
    // Does not go through `press`: OnBtnSwitchUser has to measure the hold before it sends the
    // command itself.
    onClick: () => page.OnBtnSwitchUser(),
  });
  // Notes the beginning of the touch, from which the click handler counts the length of the hold.
  switchUser.on('touchstart', () => (page.m_nTouchBtnOKTick = now()));

  // The chat entry starts inactive and SettingLayer.showEntries does not turn it on, though its
  // command still works through OnClickEvent. The other entries are shown or hidden at each
  // opening.
  const tree = slidePanel('SettingLayer', { w: PANEL, title: '设置', order: 95 }, [
    column('Groups', { y: 214, w: COLUMN, anchor: [0.5, 1], gap: 14, edge: 'top' }, [
      soundGroup(page),
      grid('Entries', { w: COLUMN, gap: GAP, lineGap: GAP }, [
        isWeChatGame()
          ? entry('Button_changeinfo', 'EditInfo', 'password', '设置密码')
          : entry('Button_changeinfo', 'EditInfo', 'edit', '编辑资料'),
        phone,
        entry('Button_BindWeixin', 'BindWeixin', 'chat', '绑定微信', { active: false }),
        entry('Button_GameSet', 'gameset', 'display', '界面显示'),
        entry('Button_Kefu', 'kefu', 'service', '联系客服'),
        entry('Button_SoftVersion', 'SoftVersion', 'copyright', '软件版权'),
        entry('Button_SoftService', 'SoftService', 'terms', '服务条款'),
      ]),
    ]),
    switchUser,
    node('Foot', { y: -294, edge: 'bottom' }, [note('Text_Version')]),
  ]);
  // Both volume lines have a child named Slider, and each entry its own TextNormal, so these need
  // the parent's name in the path.
  bind(tree, page, (at) => ({
    host,
    chatBinding: tree.addComponent(ChatBinding, { host }),
    m_pSlMusic: at('Music/Slider', Slider),
    m_pSlEffect: at('Effect/Slider', Slider),
    m_pCBNormal: at('Normal', Toggle),
    m_pCBSiChuan: at('TextSiChuan', Toggle),
    m_pTouchSwitchBtn: switchUser,
    m_pBtnBindMobile: phone.need(Button),
    m_pTxtBindMobile: at('Button_BindMobile/TextNormal', Label),
    m_pImgAward: at('Image_Award'),
    m_pGameSetBtn: at('Button_GameSet'),
    editButton: at('Button_changeinfo'),
    version: at('Text_Version', Label),
  }));
  // Functions, not finished panels, so that opening the page does not build them all. The editor
  // also gets `press`, which lets its controls send commands to this page.
  bindLater(page, {
    m_pInfoEditLayer: () => infoEditPrefab(host, press).need(InfoEditLayer),
    m_pBindMobileLayer: () => bindMobilePrefab(host).need(BindMobileLayer),
    m_pSoftwareCopyrightLayer: () => copyrightPrefab().need(SoftwareCopyrightLayer),
    m_pContentServiceLayer: () => contentServicePrefab(10).need(ContentServiceLayer),
    m_pFindPwdComponent: () => findPwdPrefab(98).need(FindPwdLayer),
    m_pGameSetLayer: () => gameSetPrefab(host).need(GameSetLayer),
  });
  return tree;
}

/** The announcement panel: the latest announcement and four policy texts, a tab each. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { Button, bind, Component, finder, Label, type Node, ScrollView, Toggle } from '../../engine/index.ts';
import { dialog, emptyNote, label, list, note, palette, rule, tab, type, well } from '../../Public/kit/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { type DotHost, setDot } from '../services.ts';
import { POLICIES } from './policies.ts';

/**
 * Serves as the tab's text, its node name and the data that onClick receives.
 */
const LATEST = '最新公告';
/**
 * While this number is in the hide list, the tab with the fishing odds is hidden too.
 */
const FISHING = 311;
/**
 * Keeps the order of the keys in POLICIES, which is the order of the tabs below the first.
 */
const TEXTS = new Map(Object.entries(POLICIES));

export class NoticeLayer extends Component {
  static override id = 'NoticeLayer';

  lobby!: DotHost;
  m_pDetailTitleLable!: Label;
  m_pDetailContentLable!: Label;
  m_pScrollDetailNotcie!: ScrollView;
  m_pTipNode!: Node;
  m_pNoticeToggle!: Toggle;
  m_pFishToggleNode!: Node;

  /**
   * Opening clears the lobby's notice dot and goes back to the latest announcement, whichever tab
   * was open before. Hiding leaves the dot and the text alone.
   */
  setVisible(show: boolean) {
    this.node.active = show;
    if (!show) return;
    setDot(this.lobby, 'notice', false);
    // Set without running onChange, hence the UpdateNotice call that follows.
    this.m_pNoticeToggle.setSilently(true);
    this.UpdateNotice();
    this.m_pFishToggleNode.active = !g_the_global_data.m_MapHideList.has(FISHING);
  }

  /**
   * The last announcement in the list counts as the latest. An empty list gives undefined, and
   * SetNotice then shows the empty mark.
   */
  UpdateNotice() {
    const latest = g_the_global_data.get_all_notice().at(-1);
    this.SetNotice(latest && { title: latest._str_title, content: latest._str_content });
  }

  /**
   * A name that has no text also ends at the empty mark.
   */
  onClick(_event: Toggle | null, name: string) {
    if (name === LATEST) this.UpdateNotice();
    else this.SetNotice(TEXTS.get(name));
  }

  OnClickButtonClose() {
    this.setVisible(false);
  }

  OnClickSpace() {
    this.setVisible(false);
  }

  /** Without a text the empty mark shows. */
  private SetNotice(text?: { title: string; content: string }) {
    // Just one of the empty mark and the scrolling text is active at a time.
    this.m_pTipNode.active = !text;
    this.m_pScrollDetailNotcie.node.active = !!text;
    this.m_pDetailTitleLable.text = text?.title ?? '';
    this.m_pDetailContentLable.text = text?.content ?? '';
    // Otherwise a new text would open as far down as the last one had been scrolled.
    this.m_pScrollDetailNotcie.scrollToStart();
  }
}

export function noticePrefab(lobby: DotHost) {
  const layer = new NoticeLayer();
  const wrap = 560;
  // Spread into each tab, so that all of them hold the same group array and act as one choice. At
  // 72 high and 76 apart they leave gaps of 4; the five stand at 184, 108, 32, -44 and -120.
  const shared = {
    w: 188,
    h: 72,
    group: [] as Toggle[],
    sound: 'button',
    onChange: layer.onClick.bind(layer),
  } as const;
  const tree = dialog(
    'NoticeLayer',
    {
      w: 860,
      h: 540,
      title: '公 告',
      order: 45,
      active: false,
      panelName: 'Image_Active_Back',
      closeName: isWeChatGame() ? 'ButtonCloseWX' : 'ButtonClose',
      sound: 'button',
      onClose: () => layer.OnClickButtonClose(),
    },
    [
      well('Tabs', { x: -310, y: -6, w: 196, h: 452 }, [
        [LATEST, ...TEXTS.keys()].map((text, i) => tab(text, { ...shared, y: 184 - 76 * i, text, data: text })),
      ]),
      list('Detail', { x: 108, y: -6, w: 600, h: 452, gap: 12, padding: 6 }, [
        label('Heading', { size: type.button, color: palette.jade, wrap }),
        rule('Rule', { w: wrap }),
        note('Content', {
          align: 'left',
          anchor: [0.5, 0.5],
          wrap,
          size: type.body,
          lineHeight: 30,
          color: palette.ink,
        }),
      ]),
      emptyNote('Empty', '暂无公告', { picture: 'daily/noNotice', x: 108, active: true }),
    ],
  );
  // A press on the shade beside the panel closes it, as the close button does.
  finder(tree)('Shade').addComponent(Button, { onClick: () => layer.OnClickSpace() });
  // Two tabs are looked up by their text. Renaming the fishing key in POLICIES means renaming it
  // here as well.
  return bind(tree, layer, (at) => ({
    lobby,
    m_pDetailTitleLable: at('Heading', Label),
    m_pDetailContentLable: at('Content', Label),
    m_pScrollDetailNotcie: at('Detail', ScrollView),
    m_pTipNode: at('Empty'),
    m_pNoticeToggle: at(LATEST, Toggle),
    m_pFishToggleNode: at('捕鱼概率'),
  }));
}

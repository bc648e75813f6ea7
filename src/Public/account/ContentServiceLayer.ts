/** The service terms and the privacy guide, for the logon scene and the settings page. */
import { bind, node, ScrollView, Toggle } from '../../engine/index.ts';
import { Document, documentPage } from '../dialogs/Document.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { rule, tabs } from '../kit/index.ts';
import { PRIVACY_GUIDE, SERVICE_TERMS } from './terms.ts';

/**
 * Shows two long texts in one sliding panel, one under each tab. The two toggles hold the state:
 * opening the panel sets one of them, a tab change by the player sets them too, and both ways end
 * in `onToggleEvent`, which shows or hides the documents to match.
 */
export const TERMS_PAGE = 1;
export const PRIVACY_PAGE = 2;

const WIDTH = 680;
const COLUMN = WIDTH - 80;

export class ContentServiceLayer extends SlideLayer {
  static override id = 'ContentServiceLayer';

  m_pServiceToggle!: Toggle;
  m_pProtectToggle!: Toggle;
  terms!: Document;
  guide!: Document;

  /**
   * Any page other than `PRIVACY_PAGE` opens the terms. Hiding returns early and leaves tabs and
   * texts as they are.
   */
  override ShowLayer(show: boolean, page = TERMS_PAGE) {
    super.ShowLayer(show);
    if (!show) return;
    (page === PRIVACY_PAGE ? this.m_pProtectToggle : this.m_pServiceToggle).setSilently(true);
    // The toggle was set silently, so the documents have to be brought into line by hand.
    this.onToggleEvent();
  }

  onToggleEvent() {
    this.terms.show(this.m_pServiceToggle.checked);
    this.guide.show(this.m_pProtectToggle.checked);
  }

  /** Its hosts play the sound. */
  protected override playSound() {}
}

export function contentServicePrefab(order?: number) {
  const layer = new ContentServiceLayer();
  const page = (name: string) => documentPage(name, { y: -87, w: WIDTH - 32, h: 466 });
  const tree = slidePanel('ContentServiceLayer', { w: WIDTH, title: '服务条款', order }, [
    node('Top', { y: 190, edge: 'top' }, [
      tabs('Tabs', {
        w: COLUMN,
        h: 56,
        tabs: [
          ['Service', '游戏服务条款'],
          ['Protect', '隐私保护指引'],
        ],
        onChange: () => layer.onToggleEvent(),
      }),
      rule('Rule', { y: -43, w: WIDTH }),
    ]),
    page('ServiceScroll'),
    page('ProtectScroll'),
  ]);
  // The names must be those given in the tree above. Each document pairs a scroll view with its
  // text.
  return bind(tree, layer, (at) => ({
    m_pServiceToggle: at('Service', Toggle),
    m_pProtectToggle: at('Protect', Toggle),
    terms: new Document(at('ServiceScroll', ScrollView), SERVICE_TERMS),
    guide: new Document(at('ProtectScroll', ScrollView), PRIVACY_GUIDE),
  }));
}

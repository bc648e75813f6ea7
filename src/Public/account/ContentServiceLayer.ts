/** The service terms and the privacy guide, for the logon scene and the settings page. */
import { bind, column, node, ScrollView, Toggle } from '../../engine/index.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { label, list, note, palette, rule, tabs, type } from '../kit/index.ts';
import { type Clause, PRIVACY_GUIDE, SERVICE_TERMS } from './terms.ts';

export const TERMS_PAGE = 1;
export const PRIVACY_PAGE = 2;

const WIDTH = 680;
const COLUMN = WIDTH - 80;

function piece(name: string, [heading, ...paragraphs]: Clause) {
  const set = { align: 'left', anchor: [0.5, 0.5], wrap: COLUMN } as const;
  return column(name, { gap: 10 }, [
    label('Heading', { ...set, text: heading, size: type.label, color: palette.jade }),
    paragraphs.map((text, i) =>
      note(`Text${i}`, { ...set, text, size: type.body, lineHeight: 32, color: palette.ink }),
    ),
  ]);
}

/** A long text that is set piece by piece as it is read, for setting all of it would hold up the slide. */
class Document {
  constructor(
    private readonly view: ScrollView,
    private readonly clauses: readonly Clause[],
  ) {
    view.onScroll = () => this.reveal();
  }

  show(shown: boolean) {
    this.view.node.active = shown;
    // A text that ends inside the window could not be scrolled, and would never go on.
    while (shown && this.view.maxOffset === 0 && this.reveal());
  }

  private reveal() {
    const { content } = this.view;
    const count = content.children.length;
    const next = this.clauses.at(count);
    if (next) content.add(piece(`item${count + 1}`, next));
    return next !== undefined;
  }
}

export class ContentServiceLayer extends SlideLayer {
  static override id = 'ContentServiceLayer';

  m_pServiceToggle!: Toggle;
  m_pProtectToggle!: Toggle;
  terms!: Document;
  guide!: Document;

  override ShowLayer(show: boolean, page = TERMS_PAGE) {
    super.ShowLayer(show);
    if (!show) return;
    (page === PRIVACY_PAGE ? this.m_pProtectToggle : this.m_pServiceToggle).setSilently(true);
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
  const page = (name: string) =>
    list(name, { y: -87, w: WIDTH - 32, h: 466, gap: 26, padding: 14, edge: 'top bottom', active: false });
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
  return bind(tree, layer, (at) => ({
    m_pServiceToggle: at('Service', Toggle),
    m_pProtectToggle: at('Protect', Toggle),
    terms: new Document(at('ServiceScroll', ScrollView), SERVICE_TERMS),
    guide: new Document(at('ProtectScroll', ScrollView), PRIVACY_GUIDE),
  }));
}

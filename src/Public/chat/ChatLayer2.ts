/** The chat panel: it slides in, and shows one of its pages. */
import { bind, type Node, Toggle } from '../../engine/index.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { tabs } from '../kit/index.ts';

export class ChatLayer2 extends SlideLayer {
  protected override readonly miniGameForm = 'small';
  protected override readonly sound = 'click';
  pages: readonly Node[] = [];
  /** Of the first pages. */
  tabs: readonly Toggle[] = [];

  override onAttach() {
    super.onAttach();
    // What is sent shows at the seats, while the panel stays open.
    this.m_pImgBack.opacity = 50;
    this.SwitchPage(0);
  }

  SwitchPage(index: number) {
    for (const [i, page] of this.pages.entries()) page.active = i === index;
    for (const [i, tab] of this.tabs.entries()) tab.setSilently(i === index);
  }

  /** A page without a tab is never turned to. */
  openAt(index: number) {
    if (index < this.tabs.length) this.SwitchPage(index);
    this.ShowLayer(true);
  }
}

interface ChatPage {
  page: Node;
  /** Its tab's name and words. A page without one is reached only as the first. */
  tab?: readonly [name: string, text: string];
}

export function chatPanel(title: string, entries: readonly ChatPage[]) {
  const [panel, pages] = [new ChatLayer2(), entries.map(({ page }) => page)];
  const names = entries.flatMap(({ tab }) => (tab ? [tab] : []));
  const onChange = (_tab: unknown, index: string) => panel.SwitchPage(Number(index));
  const tree = slidePanel('ChatLayer2', { title, order: 70 }, [
    names.length > 0 && tabs('Tabs', { y: 188, w: 412, edge: 'top', tabs: names, sound: 'scene', onChange }),
    pages,
  ]);
  return bind(tree, panel, (at) => ({ pages, tabs: names.map(([name]) => at(`Tabs/${name}`, Toggle)) }));
}

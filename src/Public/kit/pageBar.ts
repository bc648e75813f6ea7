/** The two keys and the "2/5" below a list that comes in pages. */
import { bind, Component, Label, type Node, type NodeProps, node } from '../../engine/index.ts';
import { type PressProps, smallButton } from './buttons.ts';
import { figures } from './words.ts';

export class PageBar extends Component {
  m_pUpBtn!: Node;
  m_pNextBtn!: Node;
  m_pPageTxt!: Label;
  /** From 1: the page that is shown, or asked for. */
  page = 0;
  pages = 0;

  /** For each answer. A key that leads nowhere is hidden. */
  show(page: number, pages: number) {
    this.node.active = true;
    this.m_pUpBtn.active = page > 1;
    this.m_pNextBtn.active = page < pages;
    this.pages = pages;
    this.turnTo(page);
  }

  /** The label goes ahead; the keys wait for the answer. */
  turnTo(page: number) {
    this.page = page;
    this.m_pPageTxt.text = `${page}/${this.pages}`;
    return page;
  }
}

interface PageBarProps extends NodeProps, Pick<PressProps, 'sound'> {
  /** Asks for the page. */
  onTurn(page: number): void;
  /** False keeps the label as it is until the answer. */
  goesAhead?: boolean;
}

/** name/Up, name/Page and name/Next, 340 x 48 unless set. It is hidden until its `PageBar` first shows a page. */
export function pageBar(name: string, { w = 340, goesAhead = true, sound, onTurn, ...props }: PageBarProps) {
  const bar = new PageBar();
  const key = (key: string, text: string, by: number) =>
    smallButton(key, {
      x: by * (w / 2 - 54),
      w: 108,
      kind: 'secondary',
      text,
      sound,
      onClick: () => {
        const page = Math.min(Math.max(bar.page + by, 1), bar.pages);
        if (goesAhead) bar.turnTo(page);
        onTurn(page);
      },
    });
  const tree = node(name, { w, h: 48, active: false, ...props }, [
    key('Up', '上一页', -1),
    figures('Page', { y: 4 }),
    key('Next', '下一页', 1),
  ]);
  return bind(tree, bar, (at) => ({ m_pUpBtn: at('Up'), m_pNextBtn: at('Next'), m_pPageTxt: at('Page', Label) }));
}

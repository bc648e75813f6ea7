/** A long text that is set piece by piece as it is read, for setting all of it would hold up a panel's slide. */
import { act, column, type NodeProps, onApp, type ScrollView } from '../../engine/index.ts';
import { label, list, note, palette, type } from '../kit/index.ts';

export type Clause = readonly [heading: string, ...paragraphs: string[]];

const MARGIN = 24;
const PIECE_SECONDS = 0.02;

function piece(name: string, [heading, ...paragraphs]: Clause, wrap: number) {
  const set = { align: 'left', anchor: [0.5, 0.5], wrap } as const;
  return column(name, { gap: 10 }, [
    label('Heading', { ...set, text: heading, size: type.label, color: palette.jade }),
    paragraphs.map((text, i) =>
      note(`Text${i}`, { ...set, text, size: type.body, lineHeight: 32, color: palette.ink }),
    ),
  ]);
}

/** The scroll view for a `Document` in a sliding panel; hidden at first. */
export const documentPage = (name: string, props: NodeProps & { w: number; h: number }) =>
  list(name, { gap: 26, padding: 14, edge: 'top bottom', active: false, ...props });

export class Document {
  constructor(
    private readonly view: ScrollView,
    private readonly clauses: readonly Clause[],
  ) {
    view.onScroll = () => this.reveal();
    onApp('resize', () => this.show(this.isShown), view);
  }

  get isShown() {
    return this.view.node.active;
  }

  show(shown: boolean) {
    this.view.node.active = shown;
    this.view.node.stopActions();
    if (shown) this.fillWindow();
  }

  /** A piece a frame, while the panel slides in. A text that ended inside the window could never be scrolled on. */
  private fillWindow() {
    const next = () => this.view.maxOffset === 0 && this.reveal() && this.fillWindow();
    this.view.node.run([act.wait(PIECE_SECONDS), act.call(next)]);
  }

  private reveal() {
    const { content, node } = this.view;
    const count = content.children.length;
    const next = this.clauses.at(count);
    if (next) content.add(piece(`item${count + 1}`, next, node.width - 2 * MARGIN));
    return next !== undefined;
  }
}

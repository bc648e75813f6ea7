/** The last twenty entries of a chat, the oldest on top. */
import { bind, type Color, Component, type Node, type NodeProps, node, ScrollView } from '../../engine/index.ts';
import { emptyNote, list, palette, patch } from '../kit/index.ts';
import { ChatNode2, chatRowPrefab, ROW_WIDTH } from './ChatNode2.ts';

const KEPT = 20;

export class History extends Component {
  m_pSVChat!: ScrollView;
  nameColor!: Color;
  silence!: Node;

  override onEnable() {
    this.m_pSVChat.scrollToEnd();
  }

  /** The row for a new entry: the oldest, once there are twenty. */
  nextRow() {
    this.silence.active = false;
    const { content } = this.m_pSVChat;
    return content
      .add(content.children.length < KEPT ? chatRowPrefab(this.nameColor) : content.children[0])
      .need(ChatNode2);
  }
}

/** "History", on the dark ground that light names need. */
export function history({ y, h }: Required<Pick<NodeProps, 'y' | 'h'>>, nameColor: Color) {
  const edge = 'top bottom';
  const tree = node('History', { y }, [
    patch('Ground', { w: 412, h, edge, color: palette.jadeDeep }),
    emptyNote('Silence', '还没有人说话', { dark: true, active: true }),
    list('List', { w: ROW_WIDTH + 16, h: h - 8, edge, gap: 10, padding: 10 }),
  ]);
  return bind(tree, History, (at) => ({ m_pSVChat: at('List', ScrollView), silence: at('Silence'), nameColor }));
}

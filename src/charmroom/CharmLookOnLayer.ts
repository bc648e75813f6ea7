/** The users who are in the room, page by page. */
import type { CMD_GF_RankRoomUserListResp } from '../base/messages/frame/GlobalFrame.ts';
import { bind, finder, Label, ScrollView } from '../engine/index.ts';
import { CLICKTYPE } from '../Public/Constant.ts';
import { CharmHead, nameLine, portrait } from '../Public/charm/CharmHead.ts';
import { charmUser } from '../Public/charm/charmUser.ts';
import { listInk, WHITE } from '../Public/charm/inks.ts';
import { slidePanel } from '../Public/dialogs/SlideLayer.ts';
import { figures, list, note, PageBar, pageBar, palette, piece, pill, type } from '../Public/kit/index.ts';
import { CharmSlide } from './CharmSlide.ts';
import type { GameScene318 } from './GameScene318.ts';
import { tappableHead } from './heads.ts';

/** More rows on one page are nonsense. */
const MOST_ROWS = 50;

/**
 * Rows start hidden, and AddItem shows each one when its data comes.
 */
function rowPrefab(index: number) {
  const tree = piece(`User${index}`, { look: 'plum', w: 404, h: 86, active: false }, [
    figures('Index', { x: -172, y: 4, color: palette.gold }),
    portrait({ x: -112, y: 4, size: 60 }),
    nameLine({ x: -70, y: 23, color: palette.cream }),
    pill('Ground', { x: 30, y: -11, w: 204, h: 30, color: palette.ivory }),
    note('Caption', { x: -58, y: -11, align: 'left', text: '魅力值：' }),
    figures('Charm', { x: 14, y: -11, align: 'left', size: type.label }),
  ]);
  return tappableHead(tree, { nameWidth: 256, memberColor: WHITE, ink: listInk }, CLICKTYPE.onlineScroll);
}

/**
 * Rows arrive one at a time, each carrying its index and the page it belongs to. AddItem creates
 * row nodes as higher indexes turn up and reuses them for later pages, so the list holds as many
 * nodes as the longest page so far has needed.
 */
export class CharmLookOnLayer extends CharmSlide {
  pageBar!: PageBar;
  /** They serve every page. */
  readonly heads: CharmHead[] = [];
  /** The first page tells it, and is always asked for first. */
  private pageSize = 0;

  /**
   * Index 0 starts a page: the rows of the page before are hidden, and then each message shows its
   * own.
   */
  AddItem(row: CMD_GF_RankRoomUserListResp) {
    const { index, pageNum } = row;
    this.pageBar.show(pageNum, row.allPageCount);
    if (pageNum === 1) this.pageSize = row.pageTotal;
    // A negative index clears the list too, but returns below without showing a row, which leaves
    // the page empty.
    if (index < 1) {
      for (const { node } of this.heads) node.active = false;
      this.list.scrollToStart();
    }
    // pageTotal is the number of rows on this page, so an index at or past it is dropped.
    if (index < 0 || index >= Math.min(row.pageTotal, MOST_ROWS)) return;
    while (this.heads.length <= index)
      this.heads.push(this.list.content.add(rowPrefab(this.heads.length)).need(CharmHead));
    const head = this.heads[index];
    head.node.active = true;
    head.SetValue(charmUser({ ...row, online: 1 }));
    // The page size of page 1 is used because a later page may be shorter. With 20 rows on page 1,
    // index 3 on page 2 gives 3 + 1 + 20 * 1 = 24.
    finder(head.node)('Index', Label).text = index + 1 + this.pageSize * (pageNum - 1);
  }
}

export function userListPrefab(room: GameScene318) {
  const tree = slidePanel('CharmLookOnLayer', { title: '在线玩家', order: 70 }, [
    list('List', { y: -10, w: 412, h: 460, gap: 6, edge: 'top bottom' }),
    pageBar('Pages', { y: -280, edge: 'bottom', sound: 'scene', onTurn: (page) => room.send_rankRoomUserData(page) }),
  ]);
  // The class is enough here, as no handler in the tree refers to the component.
  return bind(tree, CharmLookOnLayer, (at) => ({ list: at('List', ScrollView), pageBar: at('Pages', PageBar) }));
}

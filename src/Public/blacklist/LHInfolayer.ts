/** The blacklist at a table: its explanation, and the two lists that the room server keeps. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { getVIPLevel } from '../../base/global/ownUser.ts';
import { BARRED_BY_ME, BARRING_ME, type CMD_GF_ManageListResp } from '../../base/messages/frame/GlobalFrame.ts';
import { MSG_LAHEI_MANAGE_LIST, MSG_LAHEI_MANAGE_USER, MSG_UPDATE_FACE_URL } from '../../base/vocabulary/index.ts';
import { bind, Component, column, Label, type Node, node, row, ScrollView, Toggle } from '../../engine/index.ts';
import { Document, documentPage } from '../dialogs/Document.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { emptyNote, figures, label, note, type Press, palette, smallButton, tabs, type } from '../kit/index.ts';
import { BlacklistRow, blacklistRow } from './BlacklistRow.ts';
import { EXPLANATION } from './explanation.ts';

/**
 * The literal tuple keeps each index typed as 0 to 3, which `BlacklistRow.show` needs to form
 * field names such as `nickName3`.
 */
const ROWS = [0, 1, 2, 3] as const;

/**
 * Only the lists get this form. The explanation is bound to a plain `SlideLayer`.
 */
class ListsPage extends SlideLayer {
  protected override readonly miniGameForm = 'small';
}

/**
 * Clicks and tabs never change the rows themselves. They post a request through `askFor` or
 * `pardon`, and the rows, counts and page buttons change when an answer is handed to `setValue`.
 * The chosen tab and its page numbers are the state that ties requests to answers.
 */
export class LHInfoLayer extends Component {
  smNode!: SlideLayer;
  lhNode!: SlideLayer;
  explanation!: Document;
  rows!: BlacklistRow[];
  WLHToggle!: Toggle;
  WLHBottomNode!: Node;
  LHWBottomNode!: Node;
  blackCount!: Label;
  blackLimit!: Label;
  txtPage!: Label;
  lastYe!: Node;
  nextYe!: Node;
  tipNode!: Node;
  emptyNote!: Node;

  /** 0 until the chosen tab's first answer. */
  curPage = 0;
  private totalPage = 0;
  /** Of the chosen tab. */
  private curType = BARRED_BY_ME;

  /**
   * One object serves both `addObservers` and `removeObservers`, so what is taken off is just what
   * was put on.
   */
  private readonly events = { [MSG_UPDATE_FACE_URL]: (userId: number, url: string) => this.OnFaceUrl(userId, url) };

  /**
   * The keys are the `data` strings of the buttons, and an unknown string does nothing. The rows
   * are looked up at the click, because `bind` fills them in only after this object is made.
   */
  private readonly commands: Partial<Record<string, () => unknown>> = {
    // Before the first answer both page numbers are 0, so neither command asks for anything.
    // `curPage` does not move here but in `setValue`, so two quick clicks ask for the same page
    // twice.
    lastpage: () => this.curPage > 1 && this.askFor(this.curType, this.curPage - 1),
    nextpage: () => this.curPage < this.totalPage && this.askFor(this.curType, this.curPage + 1),
    ...Object.fromEntries(ROWS.map((n) => [`delete${n}`, () => this.pardon(this.rows[n].userId)])),
  };

  override onEnable() {
    addObservers(this, this.events);
  }

  override onDisable() {
    removeObservers(this, this.events);
  }

  /**
   * The two modes open different panels, and any other mode opens none. Hiding needs no mode, as
   * it closes whichever panel is open.
   */
  ShowLayer(show: boolean, mode = '') {
    if (!show) [this.smNode, this.lhNode].find(({ isOpen }) => isOpen)?.ShowLayer(false);
    else if (mode === 'shuoming') {
      this.smNode.ShowLayer(true);
      this.explanation.show(true);
    } else if (mode === 'xiangqing') {
      this.lhNode.ShowLayer(true);
      // Set silently, so that the tab's change handler does not ask for the list a second time
      // beside `openList`.
      this.WLHToggle.setSilently(true);
      this.openList(BARRED_BY_ME);
    }
  }

  /** The other tab's list comes too late. */
  setValue(page: CMD_GF_ManageListResp) {
    const { type, pageNum, totalPage } = page;
    if (type !== this.curType) return;
    const isOwn = type === BARRED_BY_ME;
    // The numbers come from the answer and not from the request, so later page turns start from
    // the page that is really shown.
    [this.curPage, this.totalPage] = [pageNum, totalPage];
    for (const n of ROWS) {
      this.rows[n].show(page, n);
      // Only the user's own list can be shortened, so the other tab shows no remove buttons.
      this.rows[n].deleteBtnNode.active = isOwn;
    }
    this.blackCount.text = page.blackCount;
    this.blackLimit.text = `/${page.blackLimit}`;
    this.txtPage.text = `${pageNum}/${totalPage}`;
    // On page 2 of 3 both buttons show, on page 1 of 1 neither. An empty list with 0 pages shows
    // neither as well.
    this.lastYe.active = pageNum > 1 && pageNum <= totalPage;
    this.nextYe.active = pageNum >= 1 && pageNum < totalPage;
    // The tip is for an empty own list of a user without a year's membership. A falsy level
    // becomes undefined, which also differs from 'year', so users without any membership see the
    // tip too.
    this.tipNode.active = isOwn && totalPage === 0 && (getVIPLevel() || undefined)?.vipType !== 'year';
    // Must follow the line above, whose result it reads: the tip and the empty note would
    // otherwise overlap.
    this.emptyNote.active = !page.count && !this.tipNode.active;
  }

  OnClickEvent(_event: unknown, data: string) {
    this.commands[data]?.();
  }

  onTab(isOwn: boolean) {
    this.openList(isOwn ? BARRED_BY_ME : BARRING_ME);
  }

  /**
   * Empty rows hold user 0, so they match no real user.
   */
  private OnFaceUrl(userId: number, url: string) {
    for (const row of this.rows) if (row.userId === userId) row.showFace(url);
  }

  /**
   * The page numbers go back to 0, which keeps page turning idle until the new tab answers. The
   * bottom part switches at once, while the rows keep the former list until then.
   */
  private openList(type: number) {
    [this.curType, this.curPage, this.totalPage] = [type, 0, 0];
    this.WLHBottomNode.active = type === BARRED_BY_ME;
    this.LHWBottomNode.active = type !== BARRED_BY_ME;
    this.askFor(type, 1);
  }

  private askFor(type: number, page: number) {
    NotificationCenter.postNotification(MSG_LAHEI_MANAGE_LIST, { type, page });
  }

  /**
   * An empty row has user 0 and asks for nothing. The current page goes along with the request,
   * and the row itself stays until a new list arrives.
   */
  private pardon(userid: number) {
    if (userid) NotificationCenter.postNotification(MSG_LAHEI_MANAGE_USER, { userid, page: this.curPage });
  }
}

const WIDTH = 540;
const COLUMN = WIDTH - 48;

/**
 * The layer is made before its tree, because the handlers inside the tree refer to it. Its members
 * exist only after the last `bind`, which is early enough since the handlers read them when they
 * run.
 */
export function blacklistPrefab() {
  const layer = new LHInfoLayer();
  const press: Press = { sound: 'scene', onClick: (event, data) => layer.OnClickEvent(event, data) };
  // Both page buttons start hidden, as `setValue` alone knows whether there is a page to turn to.
  const turn = { kind: 'secondary', w: 112, active: false, ...press } as const;
  const lists = slidePanel('Lists', { w: WIDTH, title: '黑名单' }, [
    node('Top', { y: 190, edge: 'top' }, [
      tabs('Tabs', {
        w: COLUMN,
        h: 56,
        tabs: [
          ['WLH', '我拉黑的人'],
          ['LHW', '拉黑我的人'],
        ],
        sound: 'scene',
        // The handler gets the chosen toggle, and comparing it with the first tab's tells which
        // list is wanted.
        onChange: (tab) => layer.onTab(tab === layer.WLHToggle),
      }),
      column(
        'Users',
        { y: -40, anchor: [0.5, 1], gap: 8 },
        ROWS.map((n) => blacklistRow(n, COLUMN, press)),
      ),
    ]),
    label('Tip', { text: '只有年会员才能拉黑他人！', size: type.label, color: palette.inkSoft, active: false }),
    emptyNote('Empty', '名单上还没有人'),
    node('Bottom', { y: -250, edge: 'bottom' }, [
      smallButton('lastYe', { ...turn, x: -190, text: '上一页', data: 'lastpage' }),
      smallButton('nextYe', { ...turn, x: 190, text: '下一页', data: 'nextpage' }),
      node('WLHBottom', {}, [
        row('Count', { y: 3, gap: 3 }, [
          label('word1', { text: '已拉黑人数:' }),
          figures('word2', { color: palette.lacquer }),
          figures('word3'),
        ]),
        note('Tips', { y: -44, text: 'TIPS:年会员等级越高，拉黑总人数容量越大' }),
      ]),
      node('LHWBottom', { active: false }, [figures('Page', { y: 3 })]),
    ]),
  ]);
  const explanation = slidePanel('Explanation', { w: WIDTH, title: '使用说明' }, [
    documentPage('Text', { y: -44, w: WIDTH - 32, h: 544 }),
  ]);
  const tree = node('LHInfoLayer', { order: 96 }, [bind(lists, ListsPage), bind(explanation, SlideLayer)]);
  // The rows must come in the order of `ROWS`: `rows[n]` shows entry `n` of a page, and `delete`
  // with that number pardons the user in it.
  return bind(tree, layer, (at) => ({
    smNode: at('Explanation', SlideLayer),
    lhNode: at('Lists', SlideLayer),
    explanation: new Document(at('Text', ScrollView), EXPLANATION),
    rows: tree.getComponentsBelow(BlacklistRow),
    WLHToggle: at('WLH', Toggle),
    WLHBottomNode: at('WLHBottom'),
    LHWBottomNode: at('LHWBottom'),
    blackCount: at('word2', Label),
    blackLimit: at('word3', Label),
    txtPage: at('Page', Label),
    lastYe: at('lastYe'),
    nextYe: at('nextYe'),
    tipNode: at('Tip'),
    emptyNote: at('Empty'),
  }));
}

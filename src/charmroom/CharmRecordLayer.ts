/** The two logs: what others threw at the player, page by page, and what the games and tasks brought in. */
import {
  type CMD_GF_CharmLogResp,
  type CMD_GF_CharmUserLogResp,
  type Data,
  FLAG,
} from '../base/messages/frame/GlobalFrame.ts';
import { TASKS_KIND } from '../base/vocabulary/index.ts';
import { bind, Component, column, frameOf, Label, type Node, node, ScrollView, sprite } from '../engine/index.ts';
import { CLICKTYPE } from '../Public/Constant.ts';
import { CharmHead, nameLine, portrait } from '../Public/charm/CharmHead.ts';
import { charmUser } from '../Public/charm/charmUser.ts';
import { BROWN, logInk, showChange } from '../Public/charm/inks.ts';
import * as kit from '../Public/kit/index.ts';
import type { GameScene318 } from './GameScene318.ts';
import { openCard, tappableHead } from './heads.ts';
import { readGameLog } from './logic/gameLog.ts';

/**
 * Turns the total number of entries into a number of pages: 9 entries make 3.
 */
const PAGE_SIZE = 4;
const ROW = { w: 640, h: 76 };
const LUCKY_BAG = 'textures/lobby/friend/qiangweisai_icon_fudai';
const { type } = kit;

function change(x: number, charm: number) {
  const made = kit.figures('Change', { x, align: 'right', size: type.button });
  showChange(made.need(Label), charm);
  return made;
}

/**
 * An entry has two figures: charm is what this throw changed, and selfCharm is the standing of the
 * user who threw. The sign of charm picks the button, and zero counts as a reason for thanks.
 */
function itemRow(entry: Data, index: number) {
  const answer = {
    x: 244,
    y: -2,
    w: 124,
    sound: 'scene',
    // The tree is declared further down, which works because this runs only on a click, when the
    // row has long been built.
    onClick: () => openCard(tree, CLICKTYPE.onRecodClick),
  } as const;
  const tree: Node = kit.listRow(`Entry${index}`, ROW, [
    portrait({ x: -274, size: 58 }),
    nameLine({ x: -232, y: 16 }),
    kit.note('Caption', { x: -232, y: -16, align: 'left', text: '魅力值：' }),
    kit.figures('Charm', { x: -160, y: -16, align: 'left', size: type.body }),
    change(160, entry.charm),
    entry.charm >= 0
      ? kit.smallButton('ThankBtn', { ...answer, text: '答谢', icon: 'props/hua' })
      : kit.smallButton('RevengeBtn', { ...answer, text: '复仇', icon: 'props/tuoxie', kind: 'secondary' }),
  ]);
  const head = tappableHead(tree, { nameWidth: 280, memberColor: BROWN, ink: logInk }, CLICKTYPE.onRecodClick).need(
    CharmHead,
  );
  // charmUser reads the standing from charm, so selfCharm takes its place; otherwise the row would
  // show the change twice.
  head.SetValue(charmUser({ ...entry, charm: entry.selfCharm }));
  return head;
}

/**
 * A kind without a picture of its own falls back to the lucky bag for tasks and to the table for
 * the rest. Its own picture is drawn wider, 74 against 58.
 */
function gameRow({ kind, name, charm }: ReturnType<typeof readGameLog>[number]) {
  const token = frameOf(`textures/lobby/friend/Icon_${kind}`);
  const other = kind === TASKS_KIND ? LUCKY_BAG : 'gala/door/table';
  return kit.listRow(`Game${kind}`, ROW, [
    sprite('Icon', { picture: token ?? other, x: -274, w: token ? 74 : 58, h: 58 }),
    kit.label('Name', { x: -222, align: 'left', text: name, size: type.label }),
    change(296, charm),
  ]);
}

/**
 * Two pages share one dialog and one total label. showTab picks the page and asks the room for its
 * data; AddItem and AddGameItem fill in the answers, each rebuilding its own rows and writing the
 * shared total.
 */
export class CharmRecordLayer extends Component {
  room!: GameScene318;
  itemPage!: Node;
  itemRows!: Node;
  noItems!: Node;
  gamePage!: Node;
  m_pLogGamecroll!: ScrollView;
  noGames!: Node;
  pageBar!: kit.PageBar;
  m_pCharmTotal!: Label;
  heads: CharmHead[] = [];

  /**
   * Opens on the tab last shown and asks for its data afresh. The games page starts inactive, so
   * the first opening shows the items.
   */
  open() {
    this.node.active = true;
    this.showTab(this.gamePage.active);
  }

  /**
   * Exactly one page is active afterwards. Returning to the items starts again at page 1,
   * whichever page was shown before.
   */
  showTab(ofGames: boolean) {
    this.gamePage.active = ofGames;
    this.itemPage.active = !ofGames;
    if (ofGames) this.room.send_use_charm_user_log();
    else this.room.send_use_charmitem_log(1);
  }

  /**
   * The total comes from the answer, since the rows are only one page of the log. An answer
   * without FLAG.OK sets the total to 0 and leaves the rows alone, so the empty note goes by the
   * rows held and not by the flag.
   */
  AddItem({ flag, pageIndex, total, size, totalUserCharm, logs }: CMD_GF_CharmUserLogResp) {
    if (flag === FLAG.OK) {
      this.itemRows.destroyChildren();
      // Only the first size entries count; whatever follows them in logs is ignored.
      this.heads = logs.filter((_, i) => i < size).map(itemRow);
      for (const { node } of this.heads) this.itemRows.add(node);
      this.pageBar.show(pageIndex, Math.ceil(total / PAGE_SIZE));
      showChange(this.m_pCharmTotal, totalUserCharm, '');
    } else this.m_pCharmTotal.text = '0';
    this.noItems.active = !this.heads.length;
  }

  /**
   * This log comes without a sum, so the total is added up from the entries: changes of 30 and -10
   * give 20. With size 0 the logs are not read at all.
   */
  AddGameItem({ size, logs }: CMD_GF_CharmLogResp) {
    const entries = size ? readGameLog(logs) : [];
    const total = entries.reduce((sum, { charm }) => sum + charm, 0);
    const { content } = this.m_pLogGamecroll;
    content.destroyChildren();
    for (const entry of entries) content.add(gameRow(entry));
    this.m_pLogGamecroll.scrollToStart();
    this.noGames.active = !entries.length;
    if (size) showChange(this.m_pCharmTotal, total, '');
    else this.m_pCharmTotal.text = '0';
  }
}

export function logPrefab(room: GameScene318) {
  // Made first because the close and tab handlers refer to it.
  const log = new CharmRecordLayer();
  const onClose = () => (log.node.active = false);
  const tree = kit.dialog(
    'CharmRecordLayer',
    { w: 704, h: 556, order: 70, active: false, title: '魅力记录', sound: 'scene', onClose },
    [
      kit.tabs('Tabs', {
        y: 202,
        w: 420,
        h: 56,
        tabs: [
          ['ItemTab', '魅 力 道 具'],
          ['GameTab', '其 它'],
        ],
        sound: 'scene',
        // The index comes as a string, and '1' is the second tab, the games.
        onChange: (_tab, index) => log.showTab(index === '1'),
      }),
      node('Items', {}, [
        column('Rows', { y: 164, w: ROW.w, anchor: [0.5, 1], gap: 8 }),
        kit.emptyNote('Empty', '还没有人对您使用过魅力道具'),
        kit.pageBar('Pages', { x: 150, y: -208, sound: 'scene', onTurn: (page) => room.send_use_charmitem_log(page) }),
      ]),
      node('Games', { active: false }, [
        kit.list('List', { y: -10, w: ROW.w, h: 348 }),
        kit.emptyNote('Empty', '牌桌上的道具和福袋任务会记在这里'),
      ]),
      kit.label('Sum', { x: -312, y: -206, align: 'left', text: '总计：', size: type.label }),
      kit.figures('Total', { x: -240, y: -206, align: 'left', size: type.button }),
    ],
  );
  // Both pages have a node named Empty, so those two are looked up by path.
  return bind(tree, log, (at) => ({
    room,
    itemPage: at('Items'),
    itemRows: at('Rows'),
    noItems: at('Items/Empty'),
    gamePage: at('Games'),
    m_pLogGamecroll: at('List', ScrollView),
    noGames: at('Games/Empty'),
    pageBar: at('Pages', kit.PageBar),
    m_pCharmTotal: at('Total', Label),
  }));
}

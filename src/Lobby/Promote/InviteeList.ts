/** The players whom the user has brought, a page at a time. */
import type { CMD_AUXI_InviterListResp } from '../../base/messages/plaza/CMD_Plaza.ts';
import { base64_decode } from '../../base/text/textCodings.ts';
import { CHARM_GOAL, INVITEES_A_PAGE } from '../../base/vocabulary/promotion.ts';
import { bind, Component, Label, type Node, sprite, times } from '../../engine/index.ts';
import {
  chip,
  dialog,
  emptyNote,
  figures,
  label,
  listRow,
  note,
  PageBar,
  pageBar,
  palette,
  type,
} from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';

/**
 * Names begin at x -286, so one cut to this width ends at -66, short of the rose at -30.
 */
const NAME_WIDTH = 220;
/** By the invitee's state. */
const MARKS = [
  { look: 'stone', text: '未达成' },
  { look: 'gold', text: '已达成' },
  { look: 'jade', text: '已领取' },
] as const;

/**
 * The rows are built once and filled again for each page; turning a page creates no nodes.
 */
export class InviteeList extends Component {
  tatolPlayer!: Label;
  gotPlayer!: Label;
  pageButtomNode!: PageBar;
  nobody!: Node;
  rows: { node: Node; name: Label; meiliNum: Label; marks: Node[] }[] = [];

  /**
   * The list message covers a single page, so the caller supplies both totals, which PromoteLayer2
   * keeps from the promotion info.
   */
  show(list: CMD_AUXI_InviterListResp, all: number, reached: number) {
    // The message has a separate field for each name. Gathering them lets a row find its own by
    // index, and also means that INVITEES_A_PAGE can't go above three without another field.
    const names = [list.nickName0, list.nickName1, list.nickName2];
    this.tatolPlayer.text = `总推广人数：${all}人`;
    this.gotPlayer.text = `达成总人数：${reached}人`;
    this.pageButtomNode.show(list.pageNum, list.totalPage);
    this.pageButtomNode.node.active = list.totalPage > 0;
    this.nobody.active = list.size <= 0;
    for (const [i, { node, name, meiliNum, marks }] of this.rows.entries()) {
      // On a short page the rows from size onwards are hidden. They are still filled, with
      // whatever the message holds at their index.
      node.active = i < list.size;
      ToolUtils.nameToShort(base64_decode(names[i]), name, NAME_WIDTH);
      // Charm is capped in the text, and only above the goal: with a goal of 10000, 24000 reads
      // 10000+, 10000 reads 10000 and 860 reads 860.
      meiliNum.text = list.charm[i] > CHARM_GOAL ? `${CHARM_GOAL}+` : `${list.charm[i]}`;
      // The state is an index into MARKS, so 1 shows the gold mark alone, and a state outside 0 to
      // 2 shows none.
      for (const [state, mark] of marks.entries()) mark.active = state === list.states[i];
    }
  }
}

export function inviteeListPrefab(onTurn: (page: number) => void, onClose: () => void) {
  // Rows lie 82 apart from the top: 76, -6, -88. Their names count from 1, though the index counts
  // from 0.
  const invitee = (i: number) =>
    listRow(`playerNode${i + 1}`, { y: 76 - 82 * i, w: 620, active: false }, [
      label('name', { x: -286, y: 2, align: 'left', size: type.label }),
      sprite('Rose', { picture: 'ui/charm', x: -30, y: 2, w: 32, h: 32 }),
      note('Caption', { x: -8, y: 2, align: 'left', text: '魅力值：' }),
      figures('meiliNum', { x: 66, y: 2, align: 'left', color: palette.plum }),
      MARKS.map((mark, state) => chip(`State${state}`, { x: 248, ...mark })),
    ]);
  const tree = dialog(
    'Invitees',
    { w: 700, h: 460, title: '推广详情', order: 10, active: false, sound: 'button', onClose },
    [
      label('tatolPlayer', { x: -300, y: 150, align: 'left' }),
      label('gotPlayer', { x: 300, y: 150, align: 'right', color: palette.jade }),
      times(INVITEES_A_PAGE, invitee),
      emptyNote('Nobody', '还没有好友绑定您的推广码', { picture: 'promotion/nobody', y: -14 }),
      pageBar('Pages', { y: -168, goesAhead: false, sound: 'button', onTurn }),
    ],
  );
  return bind(tree, InviteeList, (at) => ({
    tatolPlayer: at('tatolPlayer', Label),
    gotPlayer: at('gotPlayer', Label),
    pageButtomNode: at('Pages', PageBar),
    nobody: at('Nobody'),
    rows: times(INVITEES_A_PAGE, (i) => {
      // Has to match the row names made above. The path is needed because every row repeats the
      // same names for its parts.
      const row = `playerNode${i + 1}`;
      const marks = MARKS.map((_, state) => at(`${row}/State${state}`));
      return { node: at(row), name: at(`${row}/name`, Label), meiliNum: at(`${row}/meiliNum`, Label), marks };
    }),
  }));
}

/** What the user has taken from packets, a page at a time. */
import type { CMD_AUXI_PacketRecvListResp } from '../../base/messages/plaza/CMD_Plaza.ts';
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { base64_decode } from '../../base/text/textCodings.ts';
import { dateText } from '../../base/util/time.ts';
import { bind, Label, type Node, node } from '../../engine/index.ts';
import { Speaker, withSpeaker } from '../../Public/chat/Speaker.ts';
import { SlideLayer, slidePanel } from '../../Public/dialogs/SlideLayer.ts';
import {
  amount,
  emptyNote,
  figures,
  label,
  listRow,
  note,
  PageBar,
  pageBar,
  palette,
  type,
  well,
} from '../../Public/kit/index.ts';
import { memberBadge, portrait } from '../../Public/table/headParts.ts';

/**
 * The tuple of literals lets the compiler check built field names such as nickName0. These four
 * indices set the page size on screen, for the nodes and the replies alike.
 */
const ROWS = [0, 1, 2, 3] as const;
/** By the state of the player's own packet. */
const STATES = ['未完成', '未领取', '已领取'];

/**
 * The layer asks for a page through listRecords, and the reply comes back to setRecordInfo.
 * Turning a page repeats the same round.
 */
export class Records extends SlideLayer {
  protected override readonly sound = 'button';
  historyRecvGoldLabel!: Label;
  packetStateLabel!: Label;
  noRecordFlag!: Node;
  pages!: PageBar;
  userItemNode: { who: Speaker; txtGold: Label; getTime: Label }[] = [];

  /**
   * The list comes from the reply, while the total and the packet state are those the layer last
   * heard.
   */
  setRecordInfo(list: CMD_AUXI_PacketRecvListResp, historyRecvGold: number, packetState: number) {
    // No pages at all means no records: the page bar and the rows hide and the empty note shows.
    const hasPages = list.totalPage > 0;
    this.pages.show(list.pageNum, list.totalPage);
    this.pages.node.active = hasPages;
    this.noRecordFlag.active = !hasPages;
    this.historyRecvGoldLabel.text = `${historyRecvGold}`;
    // A state outside 0 to 2 shows an empty text instead of 'undefined'.
    this.packetStateLabel.text = STATES[packetState] ?? '';
    for (const i of ROWS) {
      const { who, txtGold, getTime } = this.userItemNode[i];
      // A short last page leaves rows over. With five records, page 2 has size 1, so row 0 stays
      // and rows 1 to 3 are hidden, along with what the page before wrote in them.
      who.node.active = hasPages && i < list.size;
      if (!who.node.active) continue;
      // Each reply has numbered fields for names and faces but arrays for the rest, hence the two
      // ways of reading row i. The nickname arrives as Base64.
      const name = base64_decode(list[`nickName${i}`]);
      who.showListed(list.userIds[i], name, list[`faceUrl${i}`], list.headFrames[i], list.memberOrder[i]);
      txtGold.text = convert_gold_tostring2(list.claimGold[i]);
      getTime.text = dateText(list.claimTime[i]);
    }
  }
}

/**
 * Rows are 80 high and 86 apart, so their centres are at 74, -12, -98 and -184. They start hidden
 * and setRecordInfo shows those in use.
 */
function record(i: number) {
  const row = listRow(`Record${i}`, { y: 74 - 86 * i, w: 400, h: 80, active: false }, [
    node('Head', { x: -154, y: 2 }, portrait(64)),
    label('Name', { x: -110, y: 17, align: 'left' }),
    note('Date', { x: -110, y: -13, align: 'left' }),
    memberBadge({ x: 30, y: -14 }),
    amount('Gold', { x: 134, y: 2, size: type.label, color: palette.lacquer }),
  ]);
  return withSpeaker(row, palette.ink);
}

/**
 * The page bar only reports the wanted page to onTurn. The rows change when the reply arrives, not
 * at the press.
 */
export function recordsPrefab(onTurn: (page: number) => void) {
  // A box with a caption and a value. The value keeps the name 'Value' in both boxes, so its path
  // must begin with the box's own name.
  const total = (name: string, x: number, caption: string) =>
    well(name, { x, y: 170, w: 194, h: 88 }, [
      note('Caption', { y: 22, text: caption }),
      figures('Value', { y: -14, size: type.button, color: palette.jade }),
    ]);
  const tree = slidePanel('Records', { title: '我的记录', order: 10 }, [
    total('Received', -103, '累计领取金币'),
    total('State', 103, '我的红包奖励'),
    ROWS.map(record),
    emptyNote('Nothing', '还没有领过红包', { picture: 'redbag/nobody', y: -54 }),
    pageBar('Pages', { y: -268, goesAhead: false, sound: 'button', onTurn }),
  ]);
  // The gold text sits one level deeper than the date, in the Label node inside Gold, and its path
  // says so.
  return bind(tree, Records, (at) => ({
    historyRecvGoldLabel: at('Received/Value', Label),
    packetStateLabel: at('State/Value', Label),
    noRecordFlag: at('Nothing'),
    pages: at('Pages', PageBar),
    userItemNode: ROWS.map((i) => ({
      who: at(`Record${i}`, Speaker),
      txtGold: at(`Record${i}/Gold/Label`, Label),
      getTime: at(`Record${i}/Date`, Label),
    })),
  }));
}

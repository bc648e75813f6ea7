/** One row of a history of tickets and gift vouchers. No screen shows one. */
import { convert_gold_tostring2 } from '../../base/text/moneyText.ts';
import { bind, Component, Label } from '../../engine/index.ts';
import { label, listRow } from '../../Public/kit/index.ts';

const TICKET = 1;
/**
 * From left to right. historyRow looks the labels up by these same names.
 */
const COLUMNS = ['ID', 'Name', 'Item', 'Count', 'Gold', 'Time'];

export class HistoryNode extends Component {
  m_pTextID!: Label;
  m_pTextnnp!: Label;
  m_pTextitem!: Label;
  m_pTextCount!: Label;
  m_pTextgold!: Label;
  m_pTextTime!: Label;

  /**
   * Kind 1 reads as a ticket and any other kind as a gift voucher. Only the gold is formatted; the
   * rest is written as it comes.
   */
  SetValue(name: string, itemKind: number, count: number, gold: number, time: string, id: number) {
    this.m_pTextID.text = id;
    this.m_pTextnnp.text = name;
    this.m_pTextitem.text = itemKind === TICKET ? '门票' : '礼券';
    this.m_pTextCount.text = count;
    this.m_pTextgold.text = convert_gold_tostring2(gold);
    this.m_pTextTime.text = time;
  }

  /** Another row like this one, under the same parent. */
  CreateHistoryNode() {
    // The new row has empty cells and no place of its own yet, and without a parent it is returned
    // unattached.
    const row = historyRow();
    this.node.parent?.add(row);
    return row;
  }
}

export function historyRow() {
  // The columns stand 140 apart, from -370 for ID to 330 for Time.
  const cells = COLUMNS.map((name, i) => label(name, { x: -370 + i * 140 }));
  return bind(listRow('HistoryNode', { w: 864, h: 56 }, cells), HistoryNode, (at) => ({
    m_pTextID: at('ID', Label),
    m_pTextnnp: at('Name', Label),
    m_pTextitem: at('Item', Label),
    m_pTextCount: at('Count', Label),
    m_pTextgold: at('Gold', Label),
    m_pTextTime: at('Time', Label),
  }));
}

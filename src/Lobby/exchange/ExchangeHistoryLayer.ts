/** What the player has exchanged, newest first. The next page is asked for at the end of the list. */
import type { Heard } from '../../base/gate/commands.ts';
import { rowsIn, textOf, wholeOf } from '../../base/text/json.ts';
import { type ExchangeEntry, goodsName } from '../../base/vocabulary/goods.ts';
import { bind, Component, Label, node, type ScrollView } from '../../engine/index.ts';
import { type RowList, rowList } from '../../Public/dialogs/RowList.ts';
import { label, listRow, note, type } from '../../Public/kit/index.ts';
import { ToolUtils } from '../../Public/ToolUtils.ts';
import { PAGE } from '../pay/page.ts';
import type { MissionLayer } from './MissionLayer.ts';

/**
 * The place in the whole list serves as the row's key, because id names the goods and may occur
 * many times in one history.
 */
type Line = ExchangeEntry & { place: number };

const COLUMNS: { title: string; x: number; w: number; textOf(entry: ExchangeEntry): string }[] = [
  { title: '时间', x: -256, w: 170, textOf: ({ date }) => date },
  { title: '礼品', x: -100, w: 120, textOf: ({ id }) => goodsName(id) },
  { title: '礼券', x: 8, w: 80, textOf: ({ price }) => `${price}` },
  { title: '手机', x: 128, w: 136, textOf: ({ phone }) => phone },
  { title: '状态', x: 276, w: 130, textOf: ({ state }) => state },
];

export class ExchangeHistoryLayer extends Component {
  m_pExChangeHisScroll!: RowList<Line>;
  /** The last page that has come. */
  curpage = -1;
  /** The entries of all pages, as the server counts them. */
  allcnt = 0;
  private lines: Line[] = [];

  /**
   * With 20 lines loaded of 45 there is more to ask for; at 45 of 45 the scrolling stops asking.
   */
  get hasMore() {
    return this.lines.length < this.allcnt;
  }

  /**
   * Setting curpage to -1 makes page 0 the next one that takePage accepts, so a reset has to come
   * before the list is asked for from the start.
   */
  ResetData() {
    [this.curpage, this.allcnt, this.lines] = [-1, 0, []];
    this.m_pExChangeHisScroll.show([], false);
  }

  /** Only the page that comes next is taken: any other answers an older question. */
  takePage({ all, page, list }: Heard<'dhhis'>) {
    // After page 0 has been taken, just page 1 fits. A second answer for page 0 is dropped, so
    // asking twice at the end of the list adds no row twice.
    if (wholeOf(page) !== this.curpage + 1) return;
    const rows = rowsIn<ExchangeEntry>(list);
    for (const { date, id, price, phone, state } of rows) {
      const texts = { date: textOf(date), phone: textOf(phone), state: textOf(state) };
      this.lines.push({ place: this.lines.length, id: wholeOf(id), price: wholeOf(price), ...texts });
    }
    this.curpage++;
    // An empty page sets the total to 0, which makes hasMore false. Otherwise a total larger than
    // what the server delivers would have the list ask for the same page without end.
    this.allcnt = rows.length ? wholeOf(all) : 0;
    this.m_pExChangeHisScroll.show(this.lines);
  }
}

function createHisNode() {
  const cells = COLUMNS.map(({ x }, i) => (i === 1 ? label : note)(`Cell${i}`, { x, size: type.small }));
  return {
    node: listRow('Row', { w: PAGE.w, h: 52 }, cells),
    SetValue(entry: Line) {
      // Here textOf is the column's own reader and hides the imported function of that name. Each
      // text is fitted to the width of its column, so a long one does not run into the next.
      for (const [i, { w, textOf }] of COLUMNS.entries()) ToolUtils.nameToShort(textOf(entry), cells[i].need(Label), w);
    },
  };
}

export function historyPrefab(exchange: MissionLayer) {
  const history = new ExchangeHistoryLayer();
  // Asks just at the end of the list and while entries are outstanding. The number is derived from
  // the last page taken, so it matches what takePage expects.
  const onScroll = ({ atEnd }: ScrollView) => atEnd && history.hasMore && exchange.askHistory(history.curpage + 1);
  const list = rowList<Line>(
    'HistoryList',
    { y: -20, w: PAGE.w, h: PAGE.h - 40, onScroll },
    { pitch: 58, keyOf: ({ place }) => place, make: createHisNode, empty: '还没有兑换记录' },
  );
  const heading = COLUMNS.map(({ title, x }) => label('Heading', { x, y: PAGE.h / 2 - 16, text: title }));
  return bind(node('ExchangeHistoryLayer', {}, [heading, list.node]), history, () => ({ m_pExChangeHisScroll: list }));
}

/** The list of the player's bills, three to a page, by room sort, days and game. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import type { Heard } from '../../base/gate/commands.ts';
import { g_the_global_data, PLAZA_DIAMOND, PLAZA_GOLD } from '../../base/global/class_global_data.ts';
import { rowsIn, wholeOf } from '../../base/text/json.ts';
import { MSG_SHOW_VIP_TIP_NODE } from '../../base/vocabulary/index.ts';
import { act, Component, type Label, type Node, type Toggle, visibleSize } from '../../engine/index.ts';
import type { BoxHost, LoadingLayer } from '../../Public/dialogs/LoadingLayer.ts';
import type { PageBar } from '../../Public/kit/index.ts';
import { LobbyAudioUtils } from '../LobbyAudioUtils.ts';
import type { DropDown } from './DropDown.ts';
import { DATES, GAMES, promptFor } from './filters.ts';
import type { PaymentNode } from './PaymentNode.ts';
import { FRIEND_BILLS, GOLD_BILLS } from './paymentData.ts';

const LIST = 'frecordlistNew';
/**
 * There should be as many paymentNodes as this, because showPage walks the rows and would leave
 * surplus entries out.
 */
export const PAGE_SIZE = 3;
const SLIDE_SECONDS = 0.2;

export interface BillsHost extends BoxHost {
  goShopLayer(): void;
}

/**
 * Presses arrive at onClick as data strings. A changed filter calls request(0), and the reply goes
 * to showPage, which refills the same rows for each page.
 */
export class PaymentLayer extends Component {
  static override id = 'PaymentLayer';

  lobby!: BillsHost;
  m_pGodToggle!: Toggle;
  m_pDiamondToggle!: Toggle;
  dates!: DropDown;
  games!: DropDown;
  paymentNodes!: PaymentNode[];
  noDataLabelNode!: Node;
  billTotalCount!: Label;
  totalScore!: Label;
  pageBar!: PageBar;
  m_pLoadingLayer!: LoadingLayer;

  /**
   * These three filters go out with every request and outlast a closing of the list, except that
   * ShowLayer chooses the sort anew.
   */
  m_nGameType = FRIEND_BILLS;
  m_nDateType = 1;
  m_nKindId = 0;
  /**
   * Kept for non-members too, though showTotal hides it from them, so that it can appear without
   * another request once they join.
   */
  allScore = 0;
  /** What was asked for last; nothing once the list is closed. */
  private wanted: object | undefined;

  private readonly commands: Partial<Record<string, () => void>> = {
    gold: () => this.chooseSort(GOLD_BILLS),
    diamond: () => this.chooseSort(FRIEND_BILLS),
    date: () => {
      // A membership can be bought without leaving the list.
      for (const range of DATES) this.dates.lock(range, !!promptFor(range.value));
      this.dates.toggle();
    },
    game: () => this.games.toggle(),
    lookallscore: () => {
      this.showTotal();
      if (!g_the_global_data.getVIPLevel()) NotificationCenter.postNotification(MSG_SHOW_VIP_TIP_NODE);
    },
  };

  /**
   * With nothing wanted, a reply that arrives after closing fails the comparison in request and is
   * dropped.
   */
  override onDisable() {
    this.wanted = undefined;
    this.m_pLoadingLayer.ShowLoading(false);
  }

  ShowLayer(show: boolean, plaza = PLAZA_DIAMOND) {
    this.dates.close();
    this.games.close();
    if (!show) return this.slideOut();
    this.node.active = true;
    // A slide out that is still running would otherwise carry on and hide the list just opened.
    this.node.stopActions();
    this.node.run(act.moveTo(SLIDE_SECONDS, { x: 0, y: 0 }));
    LobbyAudioUtils.playMusic('slide_open');
    // Takes the same path as a press, which sets the toggle and asks for page 0. Any plaza but
    // gold opens the diamond bills.
    this.onClick(null, plaza === PLAZA_GOLD ? 'gold' : 'diamond');
    this.showTotal();
  }

  OnClickReturn() {
    this.ShowLayer(false);
    LobbyAudioUtils.playMusic('slide_close');
  }

  /**
   * The string is looked up among the ranges, the games and the commands in turn. A range's
   * caption changes only if changeDayEvent accepts it; data found nowhere does nothing.
   */
  onClick(_event: unknown, data: string) {
    const [range, game] = [DATES, GAMES].map((choices) => choices.find((choice) => choice.data === data));
    if (range && this.changeDayEvent(range.value)) this.dates.show(range);
    if (game) {
      this.games.show(game);
      this.changeGameEvent(game.value);
    }
    this.commands[data]?.();
  }

  /** False for a range that needs a membership, which is then offered. */
  changeDayEvent(dateType: number) {
    const prompt = promptFor(dateType);
    if (prompt) {
      // The chosen range stays as it was, and the drop-down stays open. The shop opens only after
      // the slide has ended.
      this.lobby.m_pTIpNodeComponent.confirm(prompt, () => this.slideOut(() => this.lobby.goShopLayer()));
      return false;
    }
    this.dates.close();
    // Still true, so that the caption is refreshed, but the same bills are not fetched again.
    if (dateType === this.m_nDateType) return true;
    this.m_nDateType = dateType;
    this.request(0);
    return true;
  }

  changeGameEvent(kind: number) {
    this.games.close();
    if (kind === this.m_nKindId) return;
    this.m_nKindId = kind;
    this.request(0);
  }

  /** `pageNum` counts from 0. */
  request(pageNum: number) {
    this.m_pLoadingLayer.ShowLoading(true);
    const filter = { gameType: this.m_nGameType, dateType: this.m_nDateType, gameKindId: this.m_nKindId };
    const wanted = { pageNum, pageSize: PAGE_SIZE, ...filter };
    // The object doubles as a token. If page 1 is asked for and then page 2, the reply for page 1
    // carries the older object, no longer equals this.wanted and is ignored.
    this.wanted = wanted;
    g_the_web_socket.ask(LIST, wanted, this, (reply) => wanted === this.wanted && this.showPage(reply));
  }

  showPage(reply: Heard<typeof LIST>) {
    const count = Math.max(0, wholeOf(reply.totalCount));
    const entries = count ? rowsIn(reply.list) : [];
    this.m_pLoadingLayer.ShowLoading(false);
    this.noDataLabelNode.active = !count;
    this.billTotalCount.text = count;
    this.allScore = wholeOf(reply.totalScore);
    this.showTotal();
    // Page numbers are shown from 1: seven bills with pageNum 0 give page 1 of 3, and no bills
    // give 0 of 0.
    this.pageBar.show(count && wholeOf(reply.pageNum) + 1, Math.ceil(count / PAGE_SIZE));
    for (const [index, row] of this.paymentNodes.entries()) {
      // Every row is cleared and hidden first, so a short last page shows nothing left over from a
      // full one.
      row.resetPaymentData();
      if (!entries[index]) continue;
      row.m_pPaymentData.read(entries[index], index, wholeOf(reply.gameType));
      row.node.active = true;
      row.SetValue();
    }
  }

  private chooseSort(gameType: number) {
    // Set here as well, since ShowLayer gets here without a press on the toggle.
    (gameType === GOLD_BILLS ? this.m_pGodToggle : this.m_pDiamondToggle).setSilently(true);
    this.m_nGameType = gameType;
    this.request(0);
  }

  private showTotal() {
    this.totalScore.text = g_the_global_data.getVIPLevel() ? this.allScore : '???';
  }

  /**
   * Hiding comes before `then`, so the callback runs with the list already out of the way.
   */
  private slideOut(then = () => {}) {
    this.node.stopActions();
    this.node.run([act.moveTo(SLIDE_SECONDS, { x: 0, y: visibleSize.height }), act.hide(), act.call(then)]);
  }
}

/** What is spent over the room's line: blessings, days of the card counter, kick cards. Nothing goes out twice at once. */
import { MSG_UPDATE_SELF_DIAMOND, MSG_UPDATE_SELF_PROPS } from '../../base/vocabulary/index.ts';
import { RESULT_UNKNOWN } from '../../base/wire/listeners.ts';
import type { TableService } from './service.ts';
import type { TableScene } from './TableScene.ts';

const PATIENCE_SECONDS = 10;

export class Spending implements TableService {
  /** The requests, and whom each is to kick, if anybody. */
  private readonly out = new Map<string, number | undefined>();

  constructor(private readonly table: TableScene) {}

  readonly events = {
    [MSG_UPDATE_SELF_PROPS]: () => this.answered(),
    [MSG_UPDATE_SELF_DIAMOND]: () => this.answered(),
  };

  get isUnanswered() {
    return this.out.size > 0;
  }

  /** False if nothing goes out. The same does not while it is unanswered, and shows the wait in its place. */
  begin(request: string, target: number | undefined, send: () => boolean) {
    if (this.out.has(request)) this.showWait();
    else if (send()) {
      this.out.set(request, target);
      this.table.scheduleOnce(this.halt, PATIENCE_SECONDS);
      return true;
    }
    return false;
  }

  /** The busy overlay, for what shows nothing by itself. It lasts as long as the wait. */
  showWait() {
    this.table.m_pLoadingLayer.ShowLoading(true, Infinity);
  }

  /** The server answers with the new stock or purse, or with a word. */
  answered() {
    if (!this.isUnanswered) return;
    this.out.clear();
    this.table.unschedule(this.halt);
    this.table.m_pLoadingLayer.ShowLoading(false);
  }

  /** A kick may be answered only by its target's going. */
  userLeft(userId: number) {
    if ([...this.out.values()].includes(userId)) this.answered();
  }

  /** No answer will come: the line is lost, or the wait is over. */
  readonly halt = () => {
    if (this.isUnanswered) this.table.m_pTastLayer.ShowMsg(RESULT_UNKNOWN);
    this.answered();
  };
}

/** Shows the players' blessings at their seats. */
import { type MessageTable, onWhole } from '../../base/codec/dispatch.ts';
import { CMD_GF_OpenBlessing, SUB_GF_OPEN_BLESSING } from '../../base/messages/frame/GlobalFrame.ts';
import { BLESSING_STEP } from '../../base/vocabulary/blessings.ts';
import { MSG_PLAY_CLICK_BTN, MSG_SHOW_TOOLBAR } from '../../base/vocabulary/index.ts';
import { onApp, type Point } from '../../engine/index.ts';
import { enteredKind } from './room.ts';
import type { TableService } from './service.ts';
import type { TableScene } from './TableScene.ts';

/** By then the seats stand in their places. */
const SETTLE_SECONDS = 0.1;

/**
 * Messages from the server lead to `show`, which plays at the seat of any player. The place for
 * the player's own blessing goes to the panel separately and in advance, through `locateOwn`.
 */
export class Blessings implements TableService {
  constructor(private readonly table: TableScene) {}

  readonly messages: MessageTable = {
    [SUB_GF_OPEN_BLESSING]: onWhole(CMD_GF_OpenBlessing, (blessing) => this.show(blessing)),
  };

  readonly events = {
    [MSG_PLAY_CLICK_BTN]: (data?: string) => {
      // The toolbar does the opposite of what the button says: 'open' hides it and 'close' brings
      // it back. Other data leaves it alone.
      if (data === 'open' || data === 'close') this.table.showToolbar(data === 'close');
    },
    [MSG_SHOW_TOOLBAR]: () => this.table.showToolbar(true),
  };

  start() {
    this.table.m_pGameBlessLayer?.setGameIdAndPos(enteredKind());
    // The seats keep to the screen's edges.
    onApp('resize', this.onOwnArrival, this.table);
  }

  /** Tells the panel where to play the player's own blessing. */
  readonly onOwnArrival = () => this.table.scheduleOnce(this.locateOwn, SETTLE_SECONDS);

  /**
   * The seat is looked up when the delay is over, not when it begins, so a change of chair in
   * between counts. Without a seat of their own the panel keeps the place it had.
   */
  private readonly locateOwn = () => {
    const { table } = this;
    const seat = table.seats.find(table.get_self_chair_id());
    if (seat) table.m_pGameBlessLayer?.setSelfUseAniPosition(this.below(seat.at), seat.view);
  };

  /**
   * Lowers the point by the table's `blessingDrop`, or leaves it where it is when the table has
   * none. Endings and the player's own blessing use it; a beginning plays at the seat itself.
   */
  private below({ x, y }: Point) {
    return { x, y: y - (this.table.traits.blessingDrop ?? 0) };
  }

  private show({ chairId, userId, type }: CMD_GF_OpenBlessing) {
    // The player's own may be answered only by this.
    if (type === BLESSING_STEP.ends && userId === this.table._int_user_id) this.table.spending.answered();
    // Looked up only after the spending has been answered, so that a missing seat cannot leave
    // that spending open.
    const seat = this.table.seats.find(chairId);
    const panel = this.table.m_pGameBlessLayer;
    if (!seat) return;
    if (type === BLESSING_STEP.begins) panel?.showPlayerBlessing(userId, seat.view, seat.at);
    // The player's own ending is left out here; the panel has the place for that one from
    // `locateOwn`.
    if (type === BLESSING_STEP.ends && !seat.isOwn) panel?.showBlessingFinishAni(seat.view, this.below(seat.at));
  }
}

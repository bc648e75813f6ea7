/** Asking to see a hand, and allowing it. */
import { type MessageTable, onWhole } from '../../base/codec/dispatch.ts';
import { CMD_GF_ApplyLook, SUB_GF_APPLYLOOK } from '../../base/messages/frame/GlobalFrame.ts';
import { LOOKONMESSAGE } from '../../base/vocabulary/index.ts';
import type { Toggle } from '../../engine/index.ts';
import { hintDot, roundButton } from '../kit/index.ts';
import type { TableScene, TableService } from '../table/index.ts';
import { TABLE_BUTTON } from '../table/places.ts';
import { LookOnLayer, type LookOnNode, lookOnPrefab } from './LookOnLayer.ts';

/**
 * How long the tick stays after a request has gone out.
 */
const APPLY_SECONDS = 5;

export class Watching implements TableService {
  readonly messages: MessageTable = {
    [SUB_GF_APPLYLOOK]: onWhole(CMD_GF_ApplyLook, () => {
      this.redDot.active = true;
    }),
  };

  readonly events = {
    // Sends the state after the change, so one message serves both for giving leave and for taking
    // it back.
    [LOOKONMESSAGE]: (row: LookOnNode) => this.table.send_allow_look(row.m_iNumID, row.m_bIsAllowLookOn),
  };

  private readonly redDot = hintDot('ImageLookRedPoint', { x: 20, y: 22, active: false });
  private m_pLookLayer: LookOnLayer | undefined;

  constructor(private readonly table: TableScene) {
    const place = { ...table.places.look, size: TABLE_BUTTON, order: 10 };
    table.node.add(
      roundButton('LookBtn', { ...place, mark: 'eye', sound: 'scene', onClick: () => this.openList() }, [this.redDot]),
    );
    // The box is there only on some tables, hence the check here and the `?.` in OnApplyTimeout.
    if (table.m_applyLookBtn) table.m_applyLookBtn.onChange = (box) => this.apply(box);
  }

  /**
   * The dot survives a return to the same table, but leave to see the hand is taken back on every
   * arrival. Without a layer nothing has been allowed yet.
   */
  onOwnArrival(isNewTable: boolean) {
    if (isNewTable) this.redDot.active = false;
    this.m_pLookLayer?.untickAll();
  }

  private openList() {
    const { table } = this;
    this.redDot.active = false;
    // Built at the first opening and kept, because the layer holds the set of those allowed.
    this.m_pLookLayer ??= table.node.add(lookOnPrefab(table)).need(LookOnLayer);
    this.m_pLookLayer.ShowLayer(true);
  }

  /** The tick goes after a while, whatever the answer. */
  private apply(box: Toggle) {
    const { table } = this;
    // Taking the tick away asks for nothing.
    if (!box.checked) return;
    const chair = table.get_self_chair_id();
    const watched = table._ptr_user_data[chair];
    // If nobody sits at the watched chair, or the request is not sent, the tick goes at once
    // instead of after five seconds.
    if (watched && table.send_appply_look(chair, watched.dwUserID))
      table.scheduleOnce(this.OnApplyTimeout, APPLY_SECONDS);
    else this.OnApplyTimeout();
  }

  /**
   * An arrow function, so that `this` is still right when the scheduler calls it.
   */
  private readonly OnApplyTimeout = () => this.table.m_applyLookBtn?.setSilently(false);
}

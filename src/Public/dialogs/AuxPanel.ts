/** The base of the windows that ask the aux server: their host is busy until the answer, and its box tells of a failure. */

import { auxFor, class_game_aux_callback } from '../../base/auxServer/class_game_aux.ts';
import { RESULT_UNKNOWN } from '../../base/wire/listeners.ts';
import type { BusyHost } from './LoadingLayer.ts';

export abstract class AuxPanel extends class_game_aux_callback {
  abstract readonly host: BusyHost;
  /** The overlay is one for all: an answer that nobody waits for must leave it to the others. */
  protected isWaiting = false;

  /** A question that the player does not wait for fails unheard. */
  override on_notice_error(text: string, isDeed = false) {
    if (!this.isWaiting && !isDeed) return;
    this.answered();
    this.host.m_pTIpNodeComponent.notice(text, text === RESULT_UNKNOWN ? () => this.review() : undefined);
  }

  /** Gives the aux client for one request. Each of them ends, some after a wait for others, so no time-out runs here. */
  protected ask() {
    this.isWaiting = true;
    this.host.m_pLoadingLayer.ShowLoading(true, Infinity);
    return auxFor(this);
  }

  protected answered() {
    if (this.isWaiting) this.host.m_pLoadingLayer.ShowLoading(false);
    this.isWaiting = false;
  }

  /** Asks for what an unanswered request may have changed. */
  protected review() {}
}

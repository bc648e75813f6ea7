/** The base of every window that sells membership: it asks the aux server, and reports in its host's overlay and box. */

import { reviewByLogon } from '../../base/logon/logOnAgain.ts';
import type { Term } from '../../base/model/membership.ts';
import { gbkText } from '../../base/text/textCodings.ts';
import { VIP_DAY_GOLD } from '../../base/vocabulary/index.ts';
import { AuxPanel } from '../dialogs/AuxPanel.ts';
import type { BusyHost } from '../dialogs/LoadingLayer.ts';

export const DAY_GOLD_TEXT = `${VIP_DAY_GOLD / 10_000}万`;
const DAY_PAID_WITH = { diamond: 1, gold: 2 };

export class MembershipBuyer extends AuxPanel {
  host!: BusyHost;

  buyDay(money: keyof typeof DAY_PAID_WITH) {
    const aux = this.askFor(1);
    aux._vip_day_exchange_type = DAY_PAID_WITH[money];
    aux.exchange_vip_day();
  }

  buyMonth(count = 1) {
    this.askFor(count).exchange_vip_month();
  }

  buyYear(count = 1) {
    this.askFor(count).exchange_vip_year();
  }

  override on_notice_exchange_vip(result: number, _type: number, count: number, errMsg: string, term: Term) {
    this.answered();
    if (result === 0) this.onBought(term, count);
    else this.host.m_pTIpNodeComponent.notice(gbkText(errMsg));
  }

  /** The new membership is stored by then. */
  protected onBought(_term: Term, _count: number) {
    this.host.m_pTIpNodeComponent.notice('购买成功');
  }

  protected override review() {
    reviewByLogon();
  }

  private askFor(count: number) {
    const aux = this.ask();
    aux._cur_choose_vip_cnt = count;
    return aux;
  }
}

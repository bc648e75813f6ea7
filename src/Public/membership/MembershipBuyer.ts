/** The base of every window that sells membership: it asks the aux server, and reports in its host's overlay and box. */

import { auxFor, class_game_aux_callback } from '../../base/auxServer/class_game_aux.ts';
import type { Term } from '../../base/model/membership.ts';
import { gbkText } from '../../base/text/textCodings.ts';
import { VIP_DAY_GOLD } from '../../base/vocabulary/index.ts';
import type { BoxHost, LoadingLayer } from '../dialogs/LoadingLayer.ts';

export interface BusyHost extends BoxHost {
  m_pLoadingLayer: LoadingLayer;
}

export const DAY_GOLD_TEXT = `${VIP_DAY_GOLD / 10_000}万`;
const DAY_PAID_WITH = { diamond: 1, gold: 2 };

export class MembershipBuyer extends class_game_aux_callback {
  host!: BusyHost;
  /** The reply cannot tell: a day's `type` is the way of paying. */
  private term: Term = 'day';

  buyDay(money: keyof typeof DAY_PAID_WITH) {
    const aux = this.begin('day', 1);
    aux._vip_day_exchange_type = DAY_PAID_WITH[money];
    aux.exchange_vip_day();
  }

  buyMonth(count = 1) {
    this.begin('month', count).exchange_vip_month();
  }

  buyYear(count = 1) {
    this.begin('year', count).exchange_vip_year();
  }

  override on_notice_exchange_vip(result: number, _type: number, count: number, errMsg: string) {
    this.host.m_pLoadingLayer.ShowLoading(false);
    if (result === 0) this.onBought(this.term, count);
    else this.host.m_pTIpNodeComponent.notice(gbkText(errMsg));
  }

  override on_notice_error(text: string) {
    this.host.m_pLoadingLayer.ShowLoading(false);
    this.host.m_pTIpNodeComponent.notice(text);
  }

  /** The new membership is stored by then. */
  protected onBought(_term: Term, _count: number) {
    this.host.m_pTIpNodeComponent.notice('购买成功');
  }

  private begin(term: Term, count: number) {
    this.term = term;
    this.host.m_pLoadingLayer.ShowLoading(true);
    const aux = auxFor(this);
    aux._cur_choose_vip_cnt = count;
    return aux;
  }
}

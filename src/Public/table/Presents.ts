/** Charm props: giving them to a player or to the whole table, and showing those that anybody gives. */

import { type MessageTable, onWhole } from '../../base/codec/dispatch.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import * as Frame from '../../base/messages/frame/GlobalFrame.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { DIAMONDS, GOLD, type Purse } from './purses.ts';
import { isWatching } from './room.ts';
import type { TableService } from './service.ts';
import type { TableScene } from './TableScene.ts';

export interface PresentRequest {
  /** The receiver's user id; 0 for everybody else at the table. */
  m_iNumID: number;
  /** The prop's item id. */
  m_nSelIndex: number;
  m_nSendTimes: number;
}

const PROPS: Partial<Record<number, { animation: number; purse: Purse; price: number }>> = {
  [Words.MLDJ_CUPID_1_TIME]: { animation: 0, purse: DIAMONDS, price: Words.MLDJ_CUPID_DIAMOND },
  [Words.MLDJ_MONEY_1_TIME]: { animation: 1, purse: DIAMONDS, price: Words.MLDJ_MONEY_DIAMOND },
  [Words.MLDJ_CHICKEN_1_TIME]: { animation: 7, purse: DIAMONDS, price: Words.MLDJ_CHICKEN_DIAMOND },
  [Words.MLDJ_GUN_1_TIME]: { animation: 4, purse: DIAMONDS, price: Words.MLDJ_GUN_DIAMOND },
  [Words.MLDJ_ROSE_1_TIME]: { animation: 2, purse: GOLD, price: Words.MLDJ_ROSE_GOLD },
  [Words.MLDJ_BOLT_1_TIME]: { animation: 3, purse: GOLD, price: Words.MLDJ_BOLT_GOLD },
  [Words.MLDJ_WATER_1_TIME]: { animation: 5, purse: GOLD, price: Words.MLDJ_WATER_GOLD },
  [Words.MLDJ_SLIPPER_1_TIME]: { animation: 6, purse: GOLD, price: Words.MLDJ_SLIPPER_GOLD },
};

export class Presents implements TableService {
  constructor(private readonly table: TableScene) {}

  readonly events = {
    [Words.GAMEPROPSEND]: (request: PresentRequest) => this.OnSendGiftNotify(request),
    [Words.GAMEPROPSENDALL]: (request: PresentRequest) => this.OnSendGiftNotify(request),
  };

  readonly messages: MessageTable = {
    [Frame.SUB_GF_SEND_TABLE_ITEM]: onWhole(Frame.CMD_GF_SendTableItem, (present) => this.PlayGift(present)),
    [Frame.SUB_GF_BROAD_CHARM]: onWhole(Frame.CMD_GF_BroadCharm, (change) => this.showCharm(change)),
  };

  OnSendGiftNotify(request: PresentRequest) {
    const own = this.table.get_self_user_data();
    if (!own) return;
    if (isWatching(own)) this.table.m_pTastLayer.ShowMsg('旁观不能赠送礼物');
    else this.startCountdown(request, request.m_iNumID ? 1 : this.table.othersAtTable(own).length);
  }

  PlayGift({ fromChairId, toChairId, itemId, charmAdd, fromUserId }: Frame.CMD_GF_SendTableItem) {
    const { table } = this;
    if (charmAdd === 0 && fromUserId === table.get_self_user_data()?.dwUserID) {
      table.m_pTastLayer.ShowMsg('单用户魅力值加减已达今日上限');
    }
    const [from, to] = [table.seats.find(fromChairId), table.seats.find(toChairId)];
    if (from && to) table.m_pGameAnimationLayer?.PlayAnim(from.at, to.at, PROPS[itemId]?.animation ?? itemId, charmAdd);
  }

  /** Props that the player does not own are bought on the way, so he must afford the whole burst beforehand. */
  private startCountdown(
    { m_iNumID: receiver, m_nSelIndex: item, m_nSendTimes: times }: PresentRequest,
    receivers: number,
  ) {
    const { table } = this;
    if (receivers === 0) return;
    const prop = PROPS[item];
    const missing = receivers * times - Math.max(0, g_the_global_data.getPropCntEndTimeByID(item));
    if (prop && missing > 0 && prop.purse.holds() < missing * prop.price) {
      table.m_pTIpNodeComponent.notice(prop.purse.tooLittle);
      return;
    }
    const send = () => table.send_Charm_gift(receiver, item);
    send();
    if (times > 2) table.schedule(send, 1, { times: times - 1 });
  }

  private showCharm({ chairId, charm }: Frame.CMD_GF_BroadCharm) {
    const seat = this.table.seats.find(chairId);
    if (seat) this.table.m_pGameAnimationLayer?.playCharmAni(charm, seat.at, seat.view);
  }
}

/** Charm props between seats: giving them to a player or to the whole table, and showing those that anybody gives. */

import { type MessageTable, onWhole } from '../../base/codec/dispatch.ts';
import * as Frame from '../../base/messages/frame/GlobalFrame.ts';
import { GAMEPROPSEND, GAMEPROPSENDALL } from '../../base/vocabulary/index.ts';
import { flightOf, type PresentRequest, tellDailyLimit, throwProps } from './props.ts';
import { isWatching } from './room.ts';
import type { TableService } from './service.ts';
import type { TableScene } from './TableScene.ts';

/**
 * A request runs from a local event through the watcher check to `give`, which only asks the
 * server. The flight is drawn by `PlayGift`, which the subclasses call from their message
 * handlers, so what the table shows follows the server's word and not the player's click.
 */
abstract class Giving implements TableService {
  constructor(protected readonly table: TableScene) {}

  /**
   * One gift and a gift to the whole table take the same path. What sets them apart has to be in
   * the request itself, as the event's name is not passed on.
   */
  readonly events = {
    [GAMEPROPSEND]: (request: PresentRequest) => this.OnSendGiftNotify(request),
    [GAMEPROPSENDALL]: (request: PresentRequest) => this.OnSendGiftNotify(request),
  };

  protected abstract give(request: PresentRequest): void;

  /**
   * Without own user data nothing is sent or told. A watcher never reaches `give`.
   */
  private OnSendGiftNotify(request: PresentRequest) {
    const { table } = this;
    const own = table.get_self_user_data();
    if (!own) return;
    if (!isWatching(own)) this.give(request);
    else if (!table.traits.refusesGiftsSilently) table.m_pTastLayer.ShowMsg('旁观不能赠送礼物');
  }

  /**
   * `seats.find` has no place for a chair out of range or without a head, and then no flight is
   * drawn. `charm` stays undefined for plain gifts.
   */
  protected PlayGift(fromChair: number, toChair: number, item: number, charm?: number) {
    const { table } = this;
    const [from, to] = [table.seats.find(fromChair), table.seats.find(toChair)];
    if (from && to) table.m_pGameAnimationLayer.PlayAnim(from.at, to.at, flightOf(item), charm);
  }
}

/** Paid for, and changing the receiver's charm. */
export class Presents extends Giving {
  readonly messages: MessageTable = {
    [Frame.SUB_GF_SEND_TABLE_ITEM]: onWhole(Frame.CMD_GF_SendTableItem, (present) => {
      tellDailyLimit(this.table, present);
      this.PlayGift(present.fromChairId, present.toChairId, present.itemId, present.charmAdd);
    }),
    [Frame.SUB_GF_BROAD_CHARM]: onWhole(Frame.CMD_GF_BroadCharm, (change) => this.showCharm(change)),
  };

  protected give(request: PresentRequest) {
    throwProps(this.table, request, () => this.table.send_Charm_gift(request.m_iNumID, request.m_nSelIndex));
  }

  private showCharm({ chairId, charm }: Frame.CMD_GF_BroadCharm) {
    const { table } = this;
    const seat = table.seats.find(chairId);
    // A chair that stays empty at this table may still have a head, so it is sorted out by
    // `isPlayingChair`.
    if (seat && table.isPlayingChair(chairId)) table.m_pGameAnimationLayer.playCharmAni(charm, seat.at, seat.view);
  }
}

/** Only the flight: no price, no charm and no burst. */
export class PlainGifts extends Giving {
  readonly messages: MessageTable = {
    [Frame.SUB_GF_SENDGIFT]: onWhole(Frame.CMD_GF_SendGift, ({ from, to, gift }) => this.PlayGift(from, to, gift)),
  };

  protected give({ m_iNumID, m_nSelIndex }: PresentRequest) {
    this.table.send_gift(m_iNumID, m_nSelIndex);
  }
}

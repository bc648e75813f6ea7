/** Kicking and blacklisting with kick cards, and the pages of the blacklist. The server has the last word. */

import { type MessageTable, onWhole } from '../../base/codec/dispatch.ts';
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import * as Frame from '../../base/messages/frame/GlobalFrame.ts';
import { MSG_HIDE_FRIEND_INFO_LAYER, TRK_1_TIME, TRK_1_TIME_DIAMOND } from '../../base/vocabulary/index.ts';
import { DIAMONDS } from './purses.ts';
import { memberOrderOf } from './room.ts';
import type { TableService } from './service.ts';
import type { TableScene } from './TableScene.ts';

export interface KickRequest {
  /** 1 kicks, 2 blacklists. */
  type: number;
  userid: number;
}

export interface ListRequest {
  /** `BARRED_BY_ME` or `BARRING_ME`. */
  type: number;
  page: number;
}

const KICK = { verb: '踢', cards: 1, cardsInWords: '一' };
const BLACKLIST = { verb: '拉黑', cards: 3, cardsInWords: '三' };
type Deed = typeof KICK;
/**
 * A type without an entry makes `kick` do nothing.
 */
const DEEDS: Partial<Record<number, Deed>> = { 1: KICK, 2: BLACKLIST };

/**
 * Yearly levels are turned into months, so that both kinds of membership can be compared on one
 * scale.
 */
const YEAR = 12;
const [OUTRANKS, EQUAL, OUTRANKED] = [0, 1, 2];

const closePlayerCard = () => NotificationCenter.postNotification(MSG_HIDE_FRIEND_INFO_LAYER);

/**
 * A request passes the checks in `kick`, then `spendCards` pays for it through the table. The
 * server's reply comes back through `messages`, which either reloads the blacklist or closes the
 * player's card.
 */
export class Kicks implements TableService {
  constructor(private readonly table: TableScene) {}

  readonly messages: MessageTable = {
    [Frame.SUB_GF_MANAGE_LIST_RESP]: onWhole(Frame.CMD_GF_ManageListResp, (page) => {
      // Ends the loading sign that `askForList` put up.
      this.table.m_pLoadingLayer.ShowLoading(false);
      this.table.m_pLHInfoLayer?.setValue(page);
    }),
    [Frame.SUB_GF_MANAGE_USER_RESP]: onWhole(Frame.CMD_GF_ManageUserResp, ({ falg, pageNum }) => {
      // The list is asked for again at the page that the server names, so the panel shows the
      // server's state and not a local guess.
      if (falg === 0) this.askForList({ type: Frame.BARRED_BY_ME, page: pageNum });
      else closePlayerCard();
    }),
  };

  kick({ type, userid }: KickRequest) {
    const { table } = this;
    const box = table.m_pTIpNodeComponent;
    const deed = DEEDS[type];
    if (!deed) return;
    if (userid === table._int_user_id) return box.notice(`不能${deed.verb}自己！`);

    const membership = g_the_global_data.getVIPLevel() || undefined;
    // Tested before the membership itself, so a player without any who tries to blacklist is told
    // of the yearly one and not shown the general offer.
    if (deed === BLACKLIST && membership?.vipType !== 'year') return box.notice('只有年会员才能拉黑他人！');
    if (!membership) {
      if (!table.has('membershipOffer')) return box.notice('只有会员才能踢人！');
      closePlayerCard();
      return table.OnShowVipTipNode();
    }
    const standing = this.checkTiRenMemberOrder(userid);
    // Equal rank is not enough; both other results end in a notice, and no cards are spent.
    if (standing === OUTRANKS) return this.spendCards(deed, userid);
    box.notice(`该用户会员等级${standing === EQUAL ? '与您相同' : '比您高'}，只能${deed.verb}比自己会员等级低的用户！`);
  }

  /** 0 when the player's membership ranks above the user's, 1 if equal, 2 if below. Yearly ones compare by years. */
  checkTiRenMemberOrder(userId: number) {
    // Not from the room's record of the arrival: the membership may have been bought at this table.
    const { vipType, level } = g_the_global_data.getVIPLevel() || { vipType: 'month', level: 0 };
    const [own, other] = [vipType === 'year' ? level * YEAR : level, memberOrderOf(userId)];
    // Against a yearly member only whole years count. A yearly level 2 gives 24; against 30 both
    // come to 2 years and are equal. Against a monthly 5 the plain difference of 19 decides, and a
    // monthly 11 against 12 loses by 0 to 1.
    const lead = other >= YEAR ? Math.floor(own / YEAR) - Math.floor(other / YEAR) : own - other;
    if (lead === 0) return EQUAL;
    return lead > 0 ? OUTRANKS : OUTRANKED;
  }

  askForList({ type, page }: ListRequest) {
    const { m_pLHInfoLayer: panel, m_pLoadingLayer, questions } = this.table;
    if (!panel) return;
    const request = new Frame.CMD_GF_ManageList({ type, pageNum: page });
    // Tells whether the panel has come to show the page that was asked for.
    const isShown = () => panel.curPage === page;
    // The loading sign goes up only if the question was accepted, since it is the reply that takes
    // it down.
    if (questions.ask(panel.lhNode, Frame.SUB_GF_MANAGE_LIST, request, isShown)) m_pLoadingLayer.ShowLoading(true);
  }

  /** The server takes diamonds for missing cards, so the player is asked first. */
  private spendCards(deed: Deed, target: number) {
    const box = this.table.m_pTIpNodeComponent;
    const spend = () => this.table.spend(TRK_1_TIME, deed.cards, target);
    const owned = g_the_global_data.getPropCntEndTimeByID(TRK_1_TIME);
    if (owned >= deed.cards) return spend();
    // A negative count is taken as 0. Blacklisting with 1 card in hand is priced at the 2 that are
    // missing, with none at all 3.
    const price = (deed.cards - Math.max(0, owned)) * TRK_1_TIME_DIAMOND;
    const question =
      deed === BLACKLIST && owned >= 0
        ? `拉黑用户需要3张踢人卡，是否花${price}颗钻石补齐3张踢人卡？`
        : `踢人卡不足，是否花${price}颗钻石购买${deed.cardsInWords}张踢人卡？`;
    // The purse is checked when the player agrees, not when the question is put, so diamonds
    // gained in the meantime count.
    box.confirm(question, () => (DIAMONDS.holds() < price ? box.notice(DIAMONDS.tooLittle) : spend()));
  }
}

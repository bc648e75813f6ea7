/** The membership fund: a ladder of levels, each with a reward for every member and one for who has bought the fund. */
import { g_the_web_socket } from '../../../base/gate/class_web_socket.ts';
import { isUnknown } from '../../../base/gate/questions.ts';
import { type ReplyWords, readWebReply } from '../../../base/gate/webReply.ts';
import { g_the_global_data } from '../../../base/global/class_global_data.ts';
import {
  HTTP_BUY_FUND,
  HTTP_GET_FUND,
  HTTP_GET_FUND_CONFIG,
  type struct_receive_web_msg,
} from '../../../base/lobby_define.ts';
import { asObject, asWhole, type JsonObject, textOf, wholeOf } from '../../../base/text/json.ts';
import { FUND_SLOTS, type FundSlot, type FundType, hasReached } from '../../../base/vocabulary/fund.ts';
import { VIP_FUND_DIAMOND } from '../../../base/vocabulary/index.ts';
import { Component, type Label, type Node, rgb, type ScrollView } from '../../../engine/index.ts';
import type { ShopLayer } from '../ShopLayer.ts';

/**
 * The shape text has two uses: it is handed to readWebReply with the others, and takeInfo shows it
 * itself when a reply can be read but lacks the fund flag or a list of claims.
 */
const INFO_WORDS = {
  relay: '获取礼包基金信息失败({flag})',
  parse: '解析礼包基金信息失败',
  shape: '解析礼包基金信息时发生错误...',
};
const BUY_WORDS = {
  relay: '购买礼包基金失败({flag})',
  parse: '解析购买基金礼包失败({flag})',
  shape: '解析购买礼包基金信息时发生错误...',
};
const CLAIM_WORDS = {
  relay: '获取礼包基金失败({flag})',
  parse: '解析获取礼包基金失败',
  shape: '解析获取礼包基金时发生错误...',
};

const [LOCKED, UNLOCKED] = [rgb(208, 208, 208), rgb(255, 195, 33)];
/**
 * The order matters to claim, which takes the first type that is still unclaimed: the free reward
 * goes before the fund's.
 */
const TYPES = ['free', 'vip'] as const;
/**
 * The distance from one rung to the next; takeInfo scrolls by multiples of it, so the ladder must
 * be laid out with the same value.
 */
export const RUNG_PITCH = 84;

/** The nodes of one slot. */
export interface Rung extends Record<FundType, { lock: Node; claimed: Node; word: Label }> {
  rim: Node;
  claim: Node;
  claimText: Label;
  idle: Node;
  idleText: Label;
}

/**
 * Requests go out through ask and come back through read, which lifts the overlay and tells
 * failures. What a good reply says is kept in fundVip and logs, and showFundInfo redraws the
 * ladder from these two and the player's level. A new kind of reply should update them first and
 * redraw afterwards.
 */
export class FundPanel extends Component {
  shop!: ShopLayer;
  buyFundNode!: Node;
  unBuyFundNode!: Node;
  ladder!: ScrollView;
  /** In the order of `FUND_SLOTS`. */
  rungs: Rung[] = [];

  /**
   * Taken from the server's information, and set at once when a purchase succeeds.
   */
  private fundVip = false;
  /** The keys of the claimed slots. */
  private readonly logs = { free: new Set<number>(), vip: new Set<number>() };

  private get busy() {
    return this.shop.m_pParentComponent.m_pLoadingLayer;
  }

  private get box() {
    return this.shop.m_pParentComponent.m_pTIpNodeComponent;
  }

  /** The panel opens when the answer comes. */
  HttpGetFundInfo() {
    this.ask(HTTP_GET_FUND_CONFIG, this.on_http_fund_info);
  }

  close() {
    this.node.active = false;
  }

  offerFund() {
    // The order of the tests matters: an owner is told so even with too few diamonds. When the
    // player agrees to buy diamonds, this panel closes before the shop turns to their page.
    if (this.fundVip) this.box.notice('您已购买了基金礼包，无需重复购买');
    else if (g_the_global_data.get_self_diamond() < VIP_FUND_DIAMOND) this.shop.offerDiamonds(() => this.close());
    else this.box.confirm('是否立即购买基金？', () => this.HttpBuyFund());
  }

  claim({ key }: FundSlot) {
    // One press claims one reward. With the free one taken, the next press on the same slot finds
    // 'vip'; with both taken nothing is found and the press does nothing.
    const type = TYPES.find((type) => !this.logs[type].has(key));
    if (!type) return;
    if (type === 'vip' && !this.fundVip)
      return this.box.confirm('您还未购买基金！是否立即购买？', () => this.HttpBuyFund());
    // The URL is made from a template alone, so the slot and the type have to be in the global
    // data before ask is called.
    g_the_global_data.m_nFundKey = key;
    g_the_global_data.m_nFundType = type;
    this.ask(HTTP_GET_FUND, this.on_http_get_fund);
  }

  private HttpBuyFund() {
    this.ask(HTTP_BUY_FUND, this.on_http_buy_fund);
  }

  private ask(template: string, handler: (_: unknown, message: struct_receive_web_msg) => void) {
    // The overlay goes up before the request leaves, and read takes it down when the reply comes.
    // It also serves on_http_fund_info as the sign that the player is still waiting.
    this.busy.ShowLoading(true);
    g_the_web_socket.sendWeb(g_the_global_data.make_url(template), this, handler);
  }

  private on_http_fund_info(_: unknown, message: struct_receive_web_msg) {
    // The player was told that it takes too long, and may be elsewhere.
    if (this.busy.node.active) this.takeInfo(message);
  }

  private takeInfo(message: struct_receive_web_msg) {
    const data = this.read(message, INFO_WORDS);
    if (!data) return;
    // Zero is a proper answer, meaning no fund, so the missing value is told by undefined and not
    // by being falsy.
    const isVip = asWhole(data.isVip);
    // setLogsValue does more than test: it stores the claims. It stands second so that a reply
    // without a usable flag leaves them untouched.
    if (isVip === undefined || !this.setLogsValue(data)) return this.box.notice(INFO_WORDS.shape);
    this.fundVip = isVip !== 0;
    this.node.active = true;
    // One rung above the next reward stays in view: for index 5 the offset is 4 * 84 = 336. Index
    // 0, and -1 when nothing is left, both give 0, the top.
    this.ladder.offset = Math.max(0, this.showFundInfo() - 1) * RUNG_PITCH;
  }

  private on_http_buy_fund(_: unknown, message: struct_receive_web_msg) {
    if (!this.read(message, BUY_WORDS)) return;
    this.box.notice('购买成功');
    // The purchase is noted here without asking for the information again, and the redraw then
    // opens the fund's rewards on the levels already reached.
    this.fundVip = true;
    this.showFundInfo();
  }

  private on_http_get_fund(_: unknown, message: struct_receive_web_msg) {
    const data = this.read(message, CLAIM_WORDS);
    if (!data) return;
    const reward = asObject(data.fundConfig);
    // The reward is checked before the claims are stored, because the || stops at a missing one.
    // The ladder is redrawn before the success card appears, so the slot is already marked behind
    // it.
    if (!reward || !this.setLogsValue(data)) return this.box.notice(CLAIM_WORDS.shape);
    this.showFundInfo();
    this.shop.successCard.showSuccessNode(wholeOf(reward.itemid), wholeOf(reward.itemcnt), textOf(reward.itemname));
  }

  /** Asks for what an unanswered request may have changed. It may wait for a new line, and so without an overlay. */
  private review() {
    // The answer counts only while the panel is still on show, since no overlay tells whether
    // anyone waits for it. Without this test a late answer would open a closed panel again through
    // takeInfo.
    const take = (_: unknown, message: struct_receive_web_msg) => this.node.activeInTree && this.takeInfo(message);
    g_the_web_socket.sendWeb(g_the_global_data.make_url(HTTP_GET_FUND_CONFIG), this, take);
  }

  /** The reply's data. A failure is told, and gives none. */
  private read(message: struct_receive_web_msg, words: ReplyWords) {
    this.busy.ShowLoading(false);
    const reply = readWebReply(message, { refused: '{msg}', ...words });
    // A failure that leaves the outcome unknown gives the notice a follow-up that asks for the
    // current state; with a plain refusal nothing has changed and there is none.
    if (reply.fault) this.box.notice(reply.text, isUnknown(reply.code) ? () => this.review() : undefined);
    return reply.fault ? undefined : reply.data;
  }

  /** A claim is never taken back. False when a list is missing. */
  private setLogsValue({ freeLog, vipLog }: JsonObject) {
    // Both lists are checked before either is stored, so a half reply changes nothing. As the
    // claims are sets, keys that come again with later replies do no harm.
    if (!Array.isArray(freeLog) || !Array.isArray(vipLog)) return false;
    for (const key of freeLog) this.logs.free.add(wholeOf(key));
    for (const key of vipLog) this.logs.vip.add(wholeOf(key));
    return true;
  }

  /** Gives the slot of the next reward to be had, or -1. */
  private showFundInfo() {
    const { logs, fundVip } = this;
    const member = g_the_global_data.getVIPLevel();
    // Without the fund only free rewards count: with the first two slots claimed the result is
    // index 2. Once the fund is bought, the unclaimed fund reward of the first slot brings it back
    // to 0. The player's level plays no part, so the slot found may still be out of reach.
    const next = FUND_SLOTS.findIndex(({ key }) => !logs.free.has(key) || (fundVip && !logs.vip.has(key)));
    this.buyFundNode.active = !fundVip;
    this.unBuyFundNode.active = fundVip;
    for (const [i, slot] of FUND_SLOTS.entries()) {
      // Rungs and slots are paired by index, so the ladder must hold a rung for every entry of
      // FUND_SLOTS.
      const [rung, isReached] = [this.rungs[i], hasReached(member, slot)];
      for (const type of TYPES) {
        const isOpen = isReached && (type === 'free' || fundVip);
        rung[type].lock.active = !isOpen;
        rung[type].claimed.active = isOpen && logs[type].has(slot.key);
        rung[type].word.color = isOpen ? UNLOCKED : LOCKED;
      }
      rung.rim.active = i === next;
      // An unclaimed fund reward keeps the button alive even for a player without the fund;
      // pressing it then makes claim offer the purchase.
      rung.claim.active = isReached && TYPES.some((type) => !logs[type].has(slot.key));
      rung.claimText.text = logs.free.has(slot.key) ? '继续领取' : '领  取';
      rung.idle.active = !rung.claim.active;
      rung.idleText.text = isReached ? '已领取' : '未达成';
    }
    return next;
  }
}

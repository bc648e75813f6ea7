/** The referral promotion: a player passes on their code, binds a friend's, and claims membership for both. */

import { g_config } from '../../base/global/class_config.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { CopyAndOpenWX } from '../../base/host/interfaceHelpers.ts';
import type * as Plaza from '../../base/messages/plaza/CMD_Plaza.ts';
import { INVITEE_STATE, MILESTONES } from '../../base/vocabulary/promotion.ts';
import type { Button, Label, Node, Toggle } from '../../engine/index.ts';
import { CORVALE } from '../../Public/edition.ts';
import { ownId } from '../../Public/friends/friendState.ts';
import { MembershipBuyer } from '../../Public/membership/MembershipBuyer.ts';
import type { SuccessCard } from '../../Public/rewards/SuccessCard.ts';
import { isWeChatGame } from '../../platform/index.ts';
import type { LobbyHost } from '../host.ts';
import type { CheckPage } from './CheckPage.ts';
import type { InviteeList } from './InviteeList.ts';
import { showPrizes } from './prizes.ts';
import type { Track } from './track.ts';

/**
 * A click arrives as an action name and is looked up in actions. Requests go out through ask, and
 * the answers come back in the on_notice overrides, which call answered before they update the
 * pages. One of the two pages is active at a time, and review uses that to decide what to request.
 */
export class PromoteLayer2 extends MembershipBuyer {
  static override id = 'PromoteLayer2';

  declare host: LobbyHost;
  charmToggle!: Toggle;
  goTuiGuangNode!: Node;
  myNumberID!: Label;
  promotePlayerCnt!: Label;
  track!: Track;
  checkTuiGunagNode!: CheckPage;
  promoteSMNode!: Node;
  promoteXQNode!: InviteeList;
  getSuccessNode!: SuccessCard;

  /**
   * Both counts are kept from the last promotion info, because the answers for the list and for a
   * reward don't carry them.
   */
  nPromoteAllCnt = 0;
  nPromoteSucessCnt = 0;
  /** The milestones that have been paid. */
  private claimed = new Set<number>();

  /**
   * The keys are the data strings of the buttons and must match them exactly; onClick ignores a
   * name it doesn't find. The functions read the layer's fields only when clicked, so the map can
   * be made before those fields are bound.
   */
  private readonly actions = new Map<string, () => unknown>(
    Object.entries({
      goTG: () => this.showPage('go'),
      checkTG: () => this.showPage('check'),
      tuiguangSM: () => (this.promoteSMNode.active = true),
      closeTGSM: () => (this.promoteSMNode.active = false),
      tuiguangXQ: () => this.listInvitees(1),
      closeTGXQ: () => (this.promoteXQNode.node.active = false),
      inputNumber: () => {
        const { nOtherPromoteId, keyboardNode } = this.checkTuiGunagNode;
        // Once an inviter is bound the pad stays shut; until then each tap on the field opens or
        // closes it.
        if (!nOtherPromoteId) this.checkTuiGunagNode.showPad(!keyboardNode.active);
      },
      ok: () => this.checkTuiGunagNode.showPad(false),
      reinput: () => this.checkTuiGunagNode.setCode(''),
      check: () => this.checkCode(),
      lingquAward: () => this.ask().add_invitee_award(),
      close: () => (this.node.active = false),
      ...Object.fromEntries([...'0123456789'].map((digit) => [digit, () => this.typeDigit(digit)])),
      ...Object.fromEntries(MILESTONES.map(({ count }) => [`getReward${count}`, () => this.claim(count)])),
    }),
  );

  /**
   * Closing comes this way too, through onBought, so the window is put back to its first page and
   * its figures are requested again. The tab is set silently, which is why the page is switched by
   * a call of its own. As showPage requests nothing for the first page, review follows.
   */
  showNode(show: boolean) {
    this.node.active = show;
    this.charmToggle.setSilently(true);
    this.showPage('go');
    this.myNumberID.text = `${ownId()}`;
    this.review();
  }

  onClick(_event: Button | null, action: string) {
    this.actions.get(action)?.();
  }

  OnBtnWeiXin() {
    const text = `推广码：${ownId()}，免费领会员！`;
    if (!isWeChatGame())
      return CopyAndOpenWX(`${text}游戏下载地址：${data.HTTP_H5_SHARE_URL}`, this.host.m_pToastLayer);
    // The picture listed for CORVALE is used when that is the current kind, otherwise the one
    // under 0. If there is no picture, nothing is sent.
    const picture = g_config.m_strShareImgUrl.find(data.get_kind_id() === CORVALE ? CORVALE : 0);
    if (picture) CopyAndOpenWX(text, `type=2&userid=${ownId()}`, picture);
  }

  /**
   * The list opens at once and keeps its former rows until the answer arrives. The page number
   * travels in a field of the aux, since add_inviter_list takes no argument, so it has to be set
   * first.
   */
  listInvitees(page: number) {
    this.promoteXQNode.node.active = true;
    const aux = this.ask();
    aux._promote_inviter_list_page = page;
    aux.add_inviter_list();
  }

  // The aux server's answers

  override on_notice_promotion_info(info: Plaza.CMD_AUXI_PromotionInfoResp) {
    this.answered();
    this.nPromoteAllCnt = info.promotionCount;
    this.nPromoteSucessCnt = info.sucessCount;
    // Built anew from the answer rather than added to, so the server's word replaces what was
    // noted here. With reward1 at 1 and the others at 0, the set holds just 1.
    this.claimed = new Set(MILESTONES.map(({ count }) => count).filter((count) => info[`reward${count}`] === 1));
    this.promotePlayerCnt.text = `已累计推广达成: ${info.sucessCount}人`;
    this.track.setProgressBar(this.nPromoteSucessCnt, this.claimed);
  }

  override on_notice_invitee_info(info: Plaza.CMD_AUXI_InviteeInfoResp) {
    this.answered();
    this.checkTuiGunagNode.show(info);
  }

  override on_notice_add_inviter(result: number) {
    // Anything but 0 is a failure. Success brings no details, so review then requests the info of
    // whichever page is active.
    if (result !== 0) return this.on_notice_error('绑定失败，请重试', true);
    this.answered();
    this.review();
  }

  override on_notice_inviter_list(list: Plaza.CMD_AUXI_InviterListResp) {
    this.answered();
    this.promoteXQNode.show(list, this.nPromoteAllCnt, this.nPromoteSucessCnt);
  }

  /** The invitee's reward, 0, is the same day of membership as the first milestone's. */
  override on_notice_promotion_reword(count: number) {
    this.answered();
    // An answer of 0 becomes 1 for the lookup, while 20 stays 20. A count that matches no
    // milestone shows no prizes.
    const milestone = MILESTONES.find((one) => one.count === (count || 1));
    if (!milestone) return;
    // Only the page concerned changes, with no new request. In the other case add returns the set
    // itself, so the track gets the new count along with the old ones.
    if (count === 0) this.checkTuiGunagNode.showReward(INVITEE_STATE.rewarded);
    else this.track.setProgressBar(this.nPromoteSucessCnt, this.claimed.add(count));
    showPrizes(this.getSuccessNode, milestone);
  }

  protected override onBought() {
    this.tell('购买成功');
    this.showNode(false);
  }

  /** The page on show tells what has been claimed or bound. */
  protected override review() {
    if (this.goTuiGuangNode.active) this.ask().get_promotion_info();
    else this.ask().get_invitee_info();
  }

  /**
   * The pad is folded away at every switch. Only the invitee's page requests fresh info; going
   * back to the inviter's page by its tab shows what was last received.
   */
  private showPage(page: 'go' | 'check') {
    this.goTuiGuangNode.active = page === 'go';
    this.checkTuiGunagNode.node.active = page === 'check';
    this.checkTuiGunagNode.showPad(false);
    if (page === 'check') this.review();
  }

  private typeDigit(digit: string) {
    if (!this.checkTuiGunagNode.UpdateNum(digit)) this.tell('推广码最多八位数字！');
  }

  private checkCode() {
    const { code } = this.checkTuiGunagNode;
    // Has to come first, because Number turns an empty text into 0.
    if (code === '') return this.tell('推广码不能为空，请重新输入');
    // Compared as numbers, so leading zeros don't hide the player's own code.
    if (Number(code) === ownId()) {
      // Marks the refused code as finished, so the next digit replaces it instead of being added
      // to it.
      this.checkTuiGunagNode.isJudged = true;
      return this.tell('不能输入自己的推广码，请重新输入');
    }
    // The code was read before the question is asked, so the number sent is the one the player was
    // shown. The flag is set only on confirmation; a player who backs out can go on typing the
    // same code.
    this.host.m_pTIpNodeComponent.confirm(`您输入的推广码为：${code}，确认后就不能再修改了！`, () => {
      const aux = this.ask();
      aux._promote_inviter_id = Number(code);
      aux.add_invitee();
      this.checkTuiGunagNode.isJudged = true;
    });
  }

  /**
   * Doesn't check that the milestone is reached or unpaid: the track offers the chest's press only
   * in that state. The count must be set before the request that uses it.
   */
  private claim(count: number) {
    const aux = this.ask();
    aux._promote_inviter_count = count;
    aux.add_inviter_award();
  }

  private tell(text: string) {
    this.host.m_pTIpNodeComponent.notice(text);
  }
}

/** The referral promotion: who has brought whom, and the rewards of both. */
import * as Plaza from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { JPQ_1_DAY } from '../../src/base/vocabulary/items.ts';
import { CHARM_GOAL, INVITEE_STATE, INVITEES_A_PAGE, MILESTONES } from '../../src/base/vocabulary/promotion.ts';
import { type AuxCall, onVerified } from '../auxServer.ts';
import { crowdOf } from '../games/charm/ranking.ts';
import type { Account } from '../people/accounts.ts';
import { idsOf } from '../people/cast.ts';
import { giveItem, giveMembership, membershipFields } from '../people/grants.ts';
import { numbered, pageOf } from '../people/pages.ts';
import { accountShare } from '../people/shares.ts';
import type { Service } from '../service.ts';
import { base64 } from '../texts.ts';

/**
 * An `inviter` of 0 means that nobody is bound yet. `invitees` holds user ids, while `claimed`
 * holds the counts of milestones, such as 4, and not their positions in the list.
 */
const promotionOf = accountShare('promotion', () => ({
  inviter: 0,
  /** The reward for reaching the goal has been paid. */
  rewarded: false,
  invitees: [] as number[],
  /** The milestones that have been paid. */
  claimed: [] as number[],
}));

const hasReached = ({ charm }: Account) => charm >= CHARM_GOAL;

/**
 * The paid reward is asked first, so an invitee who has had it stays "rewarded" whatever their
 * charm is later.
 */
function stateOf(invitee: Account) {
  if (promotionOf(invitee).rewarded) return INVITEE_STATE.rewarded;
  return hasReached(invitee) ? INVITEE_STATE.reached : INVITEE_STATE.below;
}

/**
 * Writes both sides of the bond, which must agree: the inviter's id bars a second binding, and the
 * list is what milestones count. It neither checks nor saves; `bind` does both.
 */
function tie(invitee: Account, inviter: Account) {
  promotionOf(invitee).inviter = inviter.id;
  promotionOf(inviter).invitees.push(invitee.id);
}

export const service: Service = (world) => {
  const { accounts, clock } = world;

  accounts.seedOnce('promotion', () => {
    const [player1, player2] = [accounts.ready('player1'), accounts.ready('player2')];
    // By their places in the contest: the first 250 are well above the goal, and those from 400 on below it.
    const crowd = (from: number, count: number) =>
      idsOf('crowd')
        .slice(from, from + count)
        .flatMap((id) => accounts.byId(id) ?? []);
    // The slices do not overlap (20, 21 to 38, 40 to 44, 400 and 401), so nobody from the crowd is
    // tied to two inviters. player1 gets up to 21 of them besides king and player3, two of whom
    // lie below the goal.
    const [keen, others] = [crowd(20, 1), [...crowd(400, 2), ...crowd(21, 18)]];
    for (const one of [accounts.ready('king'), accounts.ready('player3'), ...keen, ...others]) tie(one, player1);
    for (const one of keen) promotionOf(one).rewarded = true;
    for (const one of crowd(40, 5)) tie(one, player2);
    promotionOf(player2).claimed.push(1);
  });

  // Read invitees through this and not from the share directly: without the contest's charm,
  // `hasReached` would misjudge the crowd.
  function inviteesOf(account: Account) {
    // The contest gives the crowd its charm.
    crowdOf(world);
    // Ids without an account are dropped, so the result can be shorter than the stored list.
    return promotionOf(account).invitees.flatMap((id) => accounts.byId(id) ?? []);
  }

  function tellProgress(_: unknown, { account, reply }: AuxCall) {
    const invitees = inviteesOf(account);
    // Field names are built from the milestones: a count of 4 fills `reward4` with 1 if it is
    // claimed and 0 if not. A new milestone needs a field of that name in the message.
    const paid = MILESTONES.map(({ count }) => [`reward${count}`, +promotionOf(account).claimed.includes(count)]);
    const counts = { promotionCount: invitees.length, sucessCount: invitees.filter(hasReached).length };
    const info = new Plaza.CMD_AUXI_PromotionInfoResp({ ...counts, ...Object.fromEntries(paid) });
    reply(Plaza.SUB_AUXI_PROMOTION_INFO_RESP, info);
  }

  // Tells the player's own side of the bond; an inviter of 0 says that there is none.
  function tellBinding(_: unknown, { account, reply }: AuxCall) {
    const info = { inviterUserId: promotionOf(account).inviter, charm: account.charm, state: stateOf(account) };
    reply(Plaza.SUB_AUXI_INVITEE_INFO_RESP, new Plaza.CMD_AUXI_InviteeInfoResp(info));
  }

  // Charm and states are parallel columns, and the numbered nicknames come from the same rows, so
  // all must keep the order of `rows`. The reply carries the page that `pageOf` settled on, not
  // the one requested.
  function listInvitees({ pageNum }: Plaza.CMD_AUXI_InviterList, { account, reply }: AuxCall) {
    const { rows, page, pages } = pageOf(inviteesOf(account), pageNum, INVITEES_A_PAGE);
    const list = new Plaza.CMD_AUXI_InviterListResp({
      pageNum: page,
      totalPage: pages,
      size: rows.length,
      userId: account.id,
      charm: rows.map(({ charm }) => charm),
      states: rows.map(stateOf),
      ...numbered(rows, ({ nickname }) => ({ nickName: base64(nickname) })),
    });
    reply(Plaza.SUB_AUXI_INVITER_LIST_RESP, list);
  }

  // An account binds once. The existing bond is tested first, so a bound player hears of it even
  // when the new number is wrong.
  function bind(request: Plaza.CMD_AUXI_AddInviter, { account, reply, refuse }: AuxCall) {
    const inviter = accounts.byId(request.inviter);
    if (promotionOf(account).inviter) return refuse('您已经绑定过推广码了');
    if (!inviter) return refuse('推广码不存在，请重新输入');
    if (inviter === account) return refuse('不能绑定自己的推广码');
    tie(account, inviter);
    // One save after `tie` keeps both sides of the bond together.
    accounts.save();
    reply(Plaza.SUB_AUXI_ADD_INVITER_RESP, new Plaza.CMD_AUXI_AddInviterResp());
  }

  // Needs a bond, an unpaid reward and enough charm, in this order. The mark is set before the
  // membership is given, and one save covers both.
  function rewardInvitee(_: unknown, { account, reply, refuse }: AuxCall) {
    const promotion = promotionOf(account);
    if (!promotion.inviter) return refuse('请先绑定好友的推广码');
    if (promotion.rewarded) return refuse('您已经领取过该奖励');
    if (!hasReached(account)) return refuse(`魅力值达到${CHARM_GOAL}才能领取`);
    promotion.rewarded = true;
    giveMembership(account, 'day', 1, clock.now());
    accounts.save();
    // Read after the membership is given, so that the client sees the new state.
    const reward = new Plaza.CMD_AUXI_InviteeRewardResp(membershipFields(account, clock.now()));
    reply(Plaza.SUB_AUXI_INVITEE_REWARD_RESP, reward);
  }

  // `inviteCnt` is both the milestone's key and the amount of each reward: milestone 4 gives 4 of
  // the "day" membership and, where the milestone has them, 4 of each item.
  function rewardInviter({ inviteCnt }: Plaza.CMD_AUXI_InviterReward, { account, reply, refuse }: AuxCall) {
    const [{ claimed }, now] = [promotionOf(account), clock.now()];
    const milestone = MILESTONES.find(({ count }) => count === inviteCnt);
    // Only listed counts get past this, so no other number from the client can become an amount.
    if (!milestone) return refuse('没有这个奖励');
    if (claimed.includes(inviteCnt)) return refuse('您已经领取过该奖励');
    // Claiming uses up no invitees. With 20 who have reached the goal, milestones 4 and 20 can
    // both be claimed, each once.
    if (inviteesOf(account).filter(hasReached).length < inviteCnt) return refuse('达成人数还不够');
    claimed.push(inviteCnt);
    giveMembership(account, 'day', inviteCnt, now);
    if (milestone.hasCounter) giveItem(account, JPQ_1_DAY, inviteCnt, now);
    if (milestone.blessing) giveItem(account, milestone.blessing.item, inviteCnt, now);
    accounts.save();
    const reward = new Plaza.CMD_AUXI_InviterRewardResp({ inviteCnt, ...membershipFields(account, now) });
    reply(Plaza.SUB_AUXI_INVITER_REWARD_RESP, reward);
  }

  // The handlers take the player from the `AuxCall` that comes through `onVerified`, and read from
  // the request only page, inviter or milestone.
  return {
    aux: {
      [Plaza.SUB_AUXI_ADD_INVITER]: onVerified(accounts, Plaza.CMD_AUXI_AddInviter, bind),
      [Plaza.SUB_AUXI_INVITER_LIST]: onVerified(accounts, Plaza.CMD_AUXI_InviterList, listInvitees),
      [Plaza.SUB_AUXI_INVITEE_INFO]: onVerified(accounts, Plaza.CMD_AUXI_InviteeInfo, tellBinding),
      [Plaza.SUB_AUXI_INVITER_REWARD]: onVerified(accounts, Plaza.CMD_AUXI_InviterReward, rewardInviter),
      [Plaza.SUB_AUXI_INVITEE_REWARD]: onVerified(accounts, Plaza.CMD_AUXI_InviteeReward, rewardInvitee),
      [Plaza.SUB_AUXI_PROMOTION_INFO]: onVerified(accounts, Plaza.CMD_AUXI_PromotionInfo, tellProgress),
    },
  };
};

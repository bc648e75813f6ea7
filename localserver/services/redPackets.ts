/** The aux requests about red packets. */
import * as Plaza from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { CLAIMERS_A_PAGE, CLAIMS_A_PAGE, PACKET, PACKET_TYPE } from '../../src/base/vocabulary/promotion.ts';
import { type AuxCall, onVerified } from '../auxServer.ts';
import { hasClaimed, isEmpty, type Packet, Packets, stateOf } from '../packets/Packets.ts';
import type { Account } from '../people/accounts.ts';
import { giveMembership, membershipFields } from '../people/grants.ts';
import { looksOf, numbered, pageOf } from '../people/pages.ts';
import { GUEST } from '../people/passes.ts';
import type { Service } from '../service.ts';
import { gbk } from '../texts.ts';

/**
 * Gives 0 for an empty list, so callers need no case for a packet that nobody has claimed from.
 */
const goldOf = (claims: readonly { gold: number }[]) => claims.reduce((sum, { gold }) => sum + gold, 0);

export const service: Service = (world) => {
  const { accounts, clock } = world;
  const packets = new Packets(world);

  // Summed anew at each call, so it includes a claim made just before.
  const received = (account: Account) => goldOf(packets.claimsOf(account));

  // The ids come from stored claims and packets, not from the request. An unknown one is therefore
  // an inner fault and throws instead of refusing.
  function person(id: number) {
    const account = accounts.byId(id);
    if (!account) throw new Error(`A packet names the unknown user ${id}`);
    return looksOf(world, account);
  }

  function nameAndFace(id: number) {
    const { nickName, faceUrl } = person(id);
    return { nickName, faceUrl };
  }

  // Takes only `otherPacketId`, so that `send` and `reward` can call it too, with 0 for no other
  // packet. Guests are answered here, though they can neither send nor claim.
  function tellState({ otherPacketId }: { otherPacketId: number }, { account, reply }: AuxCall) {
    // May be undefined for a player without a packet; the id then goes out as 0.
    const own = packets.ownOf(account);
    const state = new Plaza.CMD_AUXI_PacketDataResp({
      packetId: own?.id ?? 0,
      rewardState: stateOf(own),
      historyRecvGold: received(account),
      otherPacketId,
      isRecved: +hasClaimed(packets.byId(otherPacketId), account),
      leftSecond: packets.secondsLeft(own),
    });
    reply(Plaza.SUB_AUXI_PACKET_DATA_RESP, state);
  }

  /** Without a packet it is the list of the next one, which is yet to be sent. */
  function listClaimers(packet: Packet | undefined, type: number, { account, reply }: AuxCall) {
    const claims = packet?.claims ?? [];
    // The first page goes out even without claims, or the client would get no answer. Later pages
    // follow while their first row exists: at a page size of 10, 25 claims would start pages at 0,
    // 10 and 20, and stop before 30.
    for (let curPage = 1; curPage === 1 || (curPage - 1) * CLAIMERS_A_PAGE < claims.length; curPage++) {
      const { rows, pages: totalPage } = pageOf(claims, curPage, CLAIMERS_A_PAGE);
      // Without a packet the full gold is shown as left. `rewardState` is about the asking
      // player's own packet, even when the list belongs to somebody else's.
      const list = new Plaza.CMD_AUXI_SendPacketInfoResp({
        type,
        packetId: packet?.id ?? 0,
        totalGold: PACKET.gold,
        leftGold: PACKET.gold - goldOf(claims),
        claimedCount: claims.length,
        totalPage,
        curPage,
        curCount: rows.length,
        rewardState: stateOf(packets.ownOf(account)),
        ...numbered(rows, ({ user, gold }) => ({ userid: user, claimedGold: gold, ...nameAndFace(user) })),
      });
      reply(Plaza.SUB_AUXI_PACKET_SEND_INFO_RESP, list);
    }
  }

  const listOwn = (_: unknown, call: AuxCall) => listClaimers(packets.ownOf(call.account), PACKET_TYPE.own, call);

  /** A lobby opened by an invitation has not asked for the player's own packet, and may have one all the same. */
  function send(_: unknown, call: AuxCall) {
    const { account, reply, refuse } = call;
    if (account.userType === GUEST) return refuse('游客用户不能分享红包');
    // A packet that the player already has is used again; a new one is made only when there is
    // none.
    const packet = packets.ownOf(account) ?? packets.send(account);
    // Goes out before the refusal or the answer below, so the client knows the packet's state in
    // either case.
    tellState({ otherPacketId: 0 }, call);
    // An emptied packet cannot be shared. If its reward is paid, the player has to wait for the
    // next one; if not, the reward must be fetched first.
    if (isEmpty(packet)) return refuse(packet.rewarded ? '还没到发新红包的时间' : '请先领取上一个红包的奖励');
    reply(Plaza.SUB_AUXI_PACKET_SEND_RESP, new Plaza.CMD_AUXI_PacketSendResp({ packetId: packet.id }));
  }

  function claim({ packetId, packetOwnerId }: Plaza.CMD_AUXI_PacketRecv, call: AuxCall) {
    const { account, reply, refuse } = call;
    const packet = packets.byId(packetId);
    if (account.userType === GUEST) return refuse('游客用户不能领取红包');
    // A missing packet has no owner and fails here too, so the lines below can rely on `packet`.
    if (packet?.owner !== packetOwnerId) return refuse('红包不存在');
    // Asked before emptiness: whoever has claimed from a packet since emptied is told of their
    // claim, not that they came too late.
    if (hasClaimed(packet, account)) return refuse('您已经领取过该红包');
    if (isEmpty(packet)) return refuse('手慢了，红包已经被领完');
    // Must come before the reply, whose total is meant to include this gold.
    const gold = packets.claim(packet, account);
    const claimed = new Plaza.CMD_AUXI_PacketRecvResp({ gold, historyRecvGold: received(account) });
    reply(Plaza.SUB_AUXI_PACKET_RECV_RESP, claimed);
    // A second message after the answer: the claimers, with the new claim among them.
    listClaimers(packet, PACKET_TYPE.card, call);
  }

  function reward(_: unknown, call: AuxCall) {
    const { account, reply } = call;
    const own = packets.ownOf(account);
    // Refusals travel in the reward message itself, as result 1 with a GBK text, and not through
    // `refuse`. The membership is read at the moment of the call, so a successful answer has to
    // wait until it has been given.
    const answer = (refusal = '') => {
      const outcome = { result: refusal ? 1 : 0, errMsg: gbk(refusal), ...membershipFields(account, clock.now()) };
      reply(Plaza.SUB_AUXI_PACKET_REWARDS_RESP, new Plaza.CMD_Auxi_PacketRewardsResp(outcome));
    };
    // Having no packet and having one that is not yet empty get the same words.
    if (!own || !isEmpty(own)) return answer('红包还没有被领完');
    if (own.rewarded) return answer('您已经领取过该奖励');
    // Set before the membership is given, and saved with it, so that a repeated request ends at
    // the line above.
    own.rewarded = true;
    giveMembership(account, 'day', 1, clock.now());
    accounts.save();
    // Nothing else tells the window how long to wait.
    tellState({ otherPacketId: 0 }, call);
    answer();
  }

  function listClaims({ pageNum }: Plaza.CMD_AUXI_PacketRecvList, { account, reply }: AuxCall) {
    const { rows, page, pages } = pageOf(packets.claimsOf(account), pageNum, CLAIMS_A_PAGE);
    // The columns and the numbered names all come from the same `rows`, so entry n of each
    // describes one claim. Looks are those of the packet's owner, not of the claimer, and times
    // are cut to whole numbers.
    const list = new Plaza.CMD_AUXI_PacketRecvListResp({
      pageNum: page,
      totalPage: pages,
      size: rows.length,
      claimGold: rows.map(({ gold }) => gold),
      claimTime: rows.map(({ time }) => Math.floor(time)),
      memberOrder: rows.map(({ owner }) => person(owner).memberOrder),
      userIds: rows.map(({ owner }) => owner),
      headFrames: rows.map(({ owner }) => person(owner).frameItemId),
      ...numbered(rows, ({ owner }) => nameAndFace(owner)),
    });
    reply(Plaza.SUB_AUXI_PACKET_RECV_LIST_RESP, list);
  }

  return {
    aux: {
      [Plaza.SUB_AUXI_PACKET_SEND]: onVerified(accounts, Plaza.CMD_AUXI_PacketSend, send),
      [Plaza.SUB_AUXI_PACKET_SEND_INFO]: onVerified(accounts, Plaza.CMD_AUXI_SendPacketInfo, listOwn),
      [Plaza.SUB_AUXI_PACKET_DATA]: onVerified(accounts, Plaza.CMD_AUXI_PacketData, tellState),
      [Plaza.SUB_AUXI_PACKET_RECV]: onVerified(accounts, Plaza.CMD_AUXI_PacketRecv, claim),
      [Plaza.SUB_AUXI_PACKET_RECV_LIST]: onVerified(accounts, Plaza.CMD_AUXI_PacketRecvList, listClaims),
      [Plaza.SUB_AUXI_PACKET_REWARDS]: onVerified(accounts, Plaza.CMD_Auxi_PacketRewards, reward),
    },
  };
};

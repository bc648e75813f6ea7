/** Red packets, in the mini-game runtime only: sending one as a chat card, opening another's, and who took what. */
import { g_the_game_aux as aux, auxFor, type PacketReply } from '../../base/auxServer/class_game_aux.ts';
import { g_the_global_data as data } from '../../base/global/class_global_data.ts';
import { CopyAndOpenWX } from '../../base/host/interfaceHelpers.ts';
import * as Plaza from '../../base/messages/plaza/CMD_Plaza.ts';
import { g_the_face_manager } from '../../base/pictures/class_face_manager.ts';
import { PACKET_STATE, PACKET_TYPE } from '../../base/vocabulary/promotion.ts';
import type { Button, Node } from '../../engine/index.ts';
import { AuxPanel } from '../../Public/dialogs/AuxPanel.ts';
import type { SuccessCard } from '../../Public/rewards/SuccessCard.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { editionSettings, isEditionKind } from '../../settings.ts';
import type { LobbyHost } from '../host.ts';
import type { ClaimList, NextStep } from './ClaimList.ts';
import { cardQuery, struct_packet_info_data } from './packet.ts';
import type { Records } from './Records.ts';
import type { Sender } from './Sender.ts';

/**
 * The calls take no arguments. What a request needs, such as the card's ids or the page of
 * records, must be on aux before doConnectAux runs.
 */
const REQUESTS: Partial<Record<number, () => unknown>> = {
  [Plaza.SUB_AUXI_PACKET_DATA]: () => aux.get_packet_info(),
  [Plaza.SUB_AUXI_PACKET_SEND]: () => aux.send_packet(),
  [Plaza.SUB_AUXI_PACKET_RECV]: () => aux.send_packet_recv(),
  [Plaza.SUB_AUXI_PACKET_SEND_INFO]: () => aux.packet_send_info(),
  [Plaza.SUB_AUXI_PACKET_REWARDS]: () => aux.packet_reward(),
  [Plaza.SUB_AUXI_PACKET_RECV_LIST]: () => aux.packet_recv_list(),
};

export interface PacketHost extends LobbyHost {
  setRedBagAni(on: boolean): void;
}

type Page = 'send' | 'open' | 'claims';

/**
 * Control goes in a circle: a click or a card leads to a request, the reply comes to
 * on_notice_packet_info, and the handler for its class updates the fields and picks the page. The
 * envelopes can show at once, but the claim list waits for its reply.
 */
export class RedBagLayer extends AuxPanel {
  static override id = 'RedBagLayer';

  host!: PacketHost;
  sendNode!: Node;
  openNode!: Node;
  cardSender!: Sender;
  getNode!: ClaimList;
  shuoMingNode!: Node;
  recordNode!: Records;
  getSuccessNode!: SuccessCard;

  /**
   * Gathers the replies of one claim list, so it may be half filled between two of them.
   */
  readonly packetInfoData = new struct_packet_info_data();
  /** Of the player's own packet. */
  packetState = PACKET_STATE.open;
  historyRecvGold = 0;
  /** Seconds until a new packet may be sent, as last told. */
  leftTime = 0;
  /**
   * True after the first state reply. Until then a packet id of the player's own cannot be relied
   * on for a claim list, and showNode asks for the state first.
   */
  private isStateTold = false;
  // As the opened card says.
  otherPlayerName = '';
  otherPlayerFaceUrl = '';
  otherPlayerId = 0;
  /**
   * The page on show, or 'claims' while showNode still waits for the state that will open it.
   * Undefined means that no page is wanted.
   */
  private page: Page | undefined;

  /**
   * Keys are the data strings of the buttons. A string without an entry does nothing.
   */
  private readonly actions: Partial<Record<string, () => unknown>> = {
    share: () => this.share(),
    // Without a card's packet id there is nothing to claim, so no request goes out.
    open: () => aux._other_packet_id !== 0 && this.doConnectAux(Plaza.SUB_AUXI_PACKET_RECV),
    getOneDayVip: () => this.doConnectAux(Plaza.SUB_AUXI_PACKET_REWARDS),
    // Page 1 is asked for before the list slides in, and the rows are filled when the reply comes.
    myRecord: () => {
      this.listRecords(1);
      this.recordNode.ShowLayer(true);
    },
    shuoming: () => (this.shuoMingNode.active = true),
    closeSM: () => (this.shuoMingNode.active = false),
    close: () => this.showNode(false),
  };

  /** `mode` is whose packet: the player's own shows only with its list, so a failed request leaves no empty window. */
  showNode(show: boolean, mode = PACKET_TYPE.own) {
    if (!isWeChatGame()) return;
    // The records close first whichever way the call goes on, so they do not stay over the page
    // that follows.
    if (this.recordNode.isOpen) this.recordNode.ShowLayer(false);
    if (!show) this.showPage(undefined);
    else if (mode === PACKET_TYPE.card) {
      this.cardSender.showCard(this.otherPlayerName, this.otherPlayerFaceUrl);
      this.showPage('open');
    } else if (aux._my_packet_id === 0) this.showPage('send');
    else if (this.isStateTold) this.doConnectAux(Plaza.SUB_AUXI_PACKET_SEND_INFO);
    else {
      // The lobby's question may be lost, or still under way. The answer opens the page.
      this.page = 'claims';
      this.review();
    }
  }

  /**
   * Kept apart from the ids on aux: these say who sent the card, for the envelope and for the
   * owner's test in takeClaims.
   */
  setOtherPlayerInfo(name: string, faceUrl: string, userId: number) {
    [this.otherPlayerName, this.otherPlayerFaceUrl, this.otherPlayerId] = [name, faceUrl, userId];
  }

  /**
   * Sets the card that the next state or claim request speaks of. Two zeros mean no card.
   */
  checkRecvOrNot(packetId: number, ownerId: number) {
    [aux._other_packet_id, aux._other_packet_own_user_id] = [packetId, ownerId];
  }

  /**
   * The state question goes through auxFor and the others through ask, in both cases before the
   * request itself is made.
   */
  doConnectAux(request: number) {
    if (request === Plaza.SUB_AUXI_PACKET_DATA) auxFor(this);
    else this.ask();
    REQUESTS[request]?.();
  }

  onClick(_event: Button | null, action: string) {
    this.actions[action]?.();
  }

  listRecords(page: number) {
    aux._packet_record_list_page = page;
    this.doConnectAux(Plaza.SUB_AUXI_PACKET_RECV_LIST);
  }

  /**
   * Replies are told apart by class, and the last branch takes whatever is left as a page of
   * records. A new kind of reply needs its own test above that branch.
   */
  override on_notice_packet_info(reply: PacketReply) {
    this.answered();
    if (reply instanceof Plaza.CMD_AUXI_PacketDataResp) this.takeState(reply);
    else if (reply instanceof Plaza.CMD_AUXI_SendPacketInfoResp) this.takeClaims(reply);
    else if (reply instanceof Plaza.CMD_AUXI_PacketSendResp) this.sendOut(reply.packetId);
    else if (reply instanceof Plaza.CMD_AUXI_PacketRecvResp) this.takeGold(reply);
    else if (reply instanceof Plaza.CMD_Auxi_PacketRewardsResp) this.takeReward();
    else this.recordNode.setRecordInfo(reply, this.historyRecvGold, this.packetState);
  }

  /** The state tells whether the card was opened, or what became of the player's own packet. */
  protected override review() {
    // The card's ids are kept only while its envelope is open. Otherwise an earlier card would be
    // asked about again and its answer could replace the page.
    if (this.page !== 'open') this.checkRecvOrNot(0, 0);
    this.ask().get_packet_info();
  }

  /** Without a page the window closes. */
  private showPage(page: Page | undefined) {
    // The only place that sets the page and its three nodes together, so at most one of them
    // shows.
    this.page = page;
    this.node.active = page !== undefined;
    this.sendNode.active = page === 'send';
    this.openNode.active = page === 'open';
    this.getNode.node.active = page === 'claims';
  }

  /**
   * A visitor is refused before any request. A player without a packet asks the server for one,
   * and sendOut shares it on reply; a player with one shares the same id again.
   */
  private share() {
    if (data.isVisitorPlayer()) this.host.m_pTIpNodeComponent.notice('游客用户不能分享红包');
    else if (aux._my_packet_id === 0) this.doConnectAux(Plaza.SUB_AUXI_PACKET_SEND);
    else this.shareToWX(aux._my_packet_id);
  }

  /** Its list of claims shows that it is out. */
  private sendOut(packetId: number) {
    // This must come first, as it stores the new packet id. With the id still 0, showNode would
    // bring back the envelope for sending instead of the claims.
    this.shareToWX(packetId);
    this.showNode(true);
  }

  private shareToWX(packetId: number) {
    const [{ _int_user_id: id, _str_nick_name_utf8: name }, edition] = [data._the_user_data, data.get_kind_id()];
    // An edition that is not known has no picture to share, so the card goes without one.
    const picture = isEditionKind(edition) ? editionSettings(edition).sharePicture('redbag') : '';
    aux._my_packet_id = packetId;
    const query = cardQuery(id, name, g_the_face_manager.GetUserFace(id), packetId);
    // The toast depends on the result of sharing and comes later than the claims request that
    // sendOut makes.
    const tell = this.alive((isSent: boolean) => isSent && this.host.m_pToastLayer.ShowMsg('红包已发出'));
    CopyAndOpenWX('天天红包，快来一起瓜分游戏红包！', query, picture).then(tell);
  }

  private takeState(state: Plaza.CMD_AUXI_PacketDataResp) {
    // Set before showNode is called below. Otherwise showNode would ask for the state again, and
    // each answer would raise the same question.
    this.isStateTold = true;
    [this.packetState, this.historyRecvGold, this.leftTime] = [
      state.rewardState,
      state.historyRecvGold,
      state.leftSecond,
    ];
    aux._my_packet_id = state.packetId;
    // The lobby's red packet animation stays on in every state but the rewarded one.
    this.host.setRedBagAni(state.rewardState !== PACKET_STATE.rewarded);
    if (state.otherPacketId === 0) {
      // A state that arrives while no page is wanted only updates the fields and opens nothing.
      // The 'claims' set by showNode passes this test, and the second call then asks for the list.
      if (this.page && this.page !== 'open') this.showNode(true);
    } else if (state.isRecved) {
      // The envelope of a card already used is closed, but another open page is left as it is.
      if (this.page === 'open') this.showPage(undefined);
      this.host.m_pToastLayer.ShowMsg('您已经领取过该红包');
    } else this.showNode(true, PACKET_TYPE.card);
  }

  private takeClaims(reply: Plaza.CMD_AUXI_SendPacketInfoResp) {
    const isOwn = reply.type === PACKET_TYPE.own;
    // Only the player's own list may change this id. A list from a friend's card carries the
    // friend's packet.
    if (isOwn) aux._my_packet_id = reply.packetId;
    this.packetState = reply.rewardState;
    // A list may come in two replies. Nothing is drawn after the first, so the rows never show
    // half a list.
    if (!this.packetInfoData.take(reply)) return;
    if (isOwn) this.getNode.sender.showSelf();
    else this.getNode.sender.showCard(this.otherPlayerName, this.otherPlayerFaceUrl);
    this.getNode.setPacketInfo(this.packetInfoData);
    // Owners can open their own card, and then they are offered the owner's steps too. Anybody
    // else is invited to send a packet.
    this.getNode.offer(
      isOwn || this.otherPlayerId === data._the_user_data._int_user_id ? this.ownersStep() : 'shareMine',
    );
    this.showPage('claims');
  }

  /**
   * With 4 of 6 shares taken the step is 'share'. With 6 taken it is 'reward' while the state is
   * complete, and after that the seconds left, for example 3600.
   */
  private ownersStep(): NextStep {
    if (!this.packetInfoData.isEmpty) return 'share';
    return this.packetState === PACKET_STATE.complete ? 'reward' : this.leftTime;
  }

  /** The gate's notice brings the gold to the purse. */
  private takeGold({ gold, historyRecvGold }: Plaza.CMD_AUXI_PacketRecvResp) {
    this.historyRecvGold = historyRecvGold;
    // Clears the page before the success card shows, so closing the card closes the window too,
    // unless a claim list has arrived in the meantime.
    this.showPage(undefined);
    this.showSuccessNode('redbag/gold', `+${gold}`);
  }

  private takeReward() {
    // The page stays as it is, with the waiting time in place of the reward button. The state is
    // set here because this reply is handled without reading one from it.
    this.packetState = PACKET_STATE.rewarded;
    this.getNode.offer(this.leftTime);
    this.showSuccessNode('rewards/month', '1天月会员');
  }

  private showSuccessNode(picture: string, words: string) {
    // The card lies inside the window, which takeGold has just hidden, so the window must be made
    // active again.
    this.node.active = true;
    // The page is read when the card closes, not now. Claims that came while it was open therefore
    // remain on show.
    this.getSuccessNode.show(picture, words, () => this.showPage(this.page));
  }
}

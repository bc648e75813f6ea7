/** What the lobby does in the mini-game runtime alone: shared cards, the visitor's tip, and the pages of others. */
import { RELOAD_ALWAYS } from '../../base/frame/background.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { SUB_AUXI_PACKET_DATA } from '../../base/messages/plaza/CMD_Plaza.ts';
import { comingScene, inBackground, onApp } from '../../engine/index.ts';
import { cardsOf, type SharedCards } from '../../Public/SharedCards.ts';
import type { LaunchOptions, MiniGameRuntime, RecommendPage } from '../../platform/index.ts';
import { editionSettings, isEditionKind } from '../../settings.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { type CompanionPage, openCompanion } from './companion.ts';
import { SyncTip, syncTipPrefab } from './SyncTip.ts';

type Query = LaunchOptions['query'];

const INVITATION_KEYS = ['gameid', 'roomid', 'userid', 'tableid', 'chairid', 'invitechair', 'pass'];
/** The experience from which a visitor is asked to tie the account, and from which they must. */
const SYNC = { askedFrom: 2, forcedFrom: 5 };

/** Anybody can write a card. 0 for what is no whole number, or would not fit a request. */
const idOf = (text = '') => (/^\d+$/.test(text) && Number(text) < 2 ** 31 ? Number(text) : 0);

export class MiniGameLobby {
  private recommendPageManager: RecommendPage | undefined;
  private syncTip: SyncTip | undefined;
  private readonly cards: SharedCards;

  constructor(
    private readonly lobby: LobbyScene,
    private readonly runtime: MiniGameRuntime,
  ) {
    this.cards = cardsOf(runtime);
  }

  /** A new window knows nothing of the player's own packet. */
  start() {
    const { runtime, lobby } = this;
    runtime.onShow(this.doWXOnShow);
    onApp('show', this.followCard, lobby);
    this.askAboutPackets(0, 0);
    // One that was opened at a table is out of date by now.
    const card = this.cards.take();
    if (g_the_global_data.m_nStartTick !== 0) this.follow(card.type === undefined ? this.takeRefused() : card);
    const experience = g_the_global_data._the_user_data._int_experience;
    if (g_the_global_data.isVisitorPlayer() && experience >= SYNC.askedFrom)
      this.showSyncWXNode(true, experience < SYNC.forcedFrom ? 1 : 0);
  }

  end() {
    this.runtime.offShow(this.doWXOnShow);
  }

  /** It may come before the page is back, and so before it is known whether the visit ends. */
  readonly doWXOnShow = (options: LaunchOptions) => {
    this.cards.keep(options);
    if (!inBackground()) this.followCard();
  };

  /** After too long an absence the first lobby of the new logon does it. */
  private readonly followCard = () => {
    if (comingScene() !== 'LogonScene') this.follow(this.cards.take());
  };

  showSyncWXNode(show: boolean, closable: number) {
    this.syncTip ??= this.lobby.node.add(syncTipPrefab(this.lobby, this.runtime)).need(SyncTip);
    this.syncTip.show(show, closable === 1);
  }

  /** What is bought over there shows only after a new logon. */
  jumpToMiniProgram(page?: CompanionPage) {
    const onOpened = () => {
      if (page === 'recharge') this.lobby.reloadFlag = RELOAD_ALWAYS;
    };
    return openCompanion(this.runtime, page).then(onOpened, console.debug);
  }

  loadRecommend() {
    const page = this.runtime.createRecommendPage?.();
    const edition = g_the_global_data.get_kind_id();
    if (!page) return this.lobby.m_pTIpNodeComponent.notice('当前基础库版本暂不支持。');
    this.recommendPageManager = page;
    page.onShow(() => console.debug('the recommendation page shows'));
    page.onDestroy((followed) => g_the_global_data.set_config_value('recommend', followed ? '1' : '0'));
    if (isEditionKind(edition)) page.load(editionSettings(edition).recommendLink).catch(console.debug);
  }

  showRecommend() {
    this.recommendPageManager?.show().catch(console.debug);
  }

  private follow(card: Query) {
    if (card.type === '1' && card.host === 'kavlen')
      this.lobby.friendRoads.doEnterRoomByParams(...INVITATION_KEYS.map((key) => card[key] ?? ''));
    if (card.type === '3') this.openRedPacket(card);
  }

  /** Once the account is tied. */
  private takeRefused() {
    const { cards } = this;
    if (g_the_global_data.isVisitorPlayer()) return {};
    const { refused } = cards;
    cards.refused = {};
    return refused;
  }

  private openRedPacket(card: Query) {
    const { name = '', faceurl = '', userid, packetid } = card;
    const [owner, packet] = [idOf(userid), idOf(packetid)];
    if (!owner || !packet) return;
    if (g_the_global_data.isVisitorPlayer()) {
      this.cards.refused = card;
      return this.lobby.m_pTIpNodeComponent.notice('游客用户不能领取红包');
    }
    this.lobby.m_pRedBagLayer.setOtherPlayerInfo(name, faceurl, owner);
    this.askAboutPackets(packet, owner);
  }

  /** About the player's own packet, and a card's unless that is 0. */
  private askAboutPackets(packet: number, owner: number) {
    this.lobby.m_pRedBagLayer.checkRecvOrNot(packet, owner);
    this.lobby.m_pRedBagLayer.doConnectAux(SUB_AUXI_PACKET_DATA);
  }
}

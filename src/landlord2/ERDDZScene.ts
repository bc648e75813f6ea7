/** The two-player landlord table. */

import { type MessageTable, onWhole } from '../base/codec/dispatch.ts';
import { MSG_MUSIC_VOLUME_UPDATE } from '../base/vocabulary/index.ts';
import type { Node } from '../engine/index.ts';
import { LandlordScene } from '../landlord/LandlordScene.ts';
import { OWN_NOOK, otherNook } from '../landlord/nooks.ts';
import type { Move } from '../landlord/PlayTurn.ts';
import type { Scenes } from '../landlord/restore.ts';
import type { ButtonBar } from '../Public/table/ButtonBar.ts';
import { FULL_CARD_TABLE, handsPlayed, type TableTraits } from '../Public/table/index.ts';
import { AudioUtils } from './AudioUtils110.ts';
import { type Bid, Bidding110 } from './Bidding110.ts';
import type { CardMgr110 } from './CardMgr110.ts';
import { HandCycle110 } from './HandCycle110.ts';
import { HintData } from './HintData110.ts';
import { g_GameData } from './logic/GameClientData110.ts';
import { GameLogic } from './logic/GameLogic110.ts';
import * as M from './logic/GameMessage110.ts';
import { PlayTurn110 } from './PlayTurn110.ts';
import type { SettlementLayer } from './SettlementLayer110.ts';
import { Stakes } from './Stakes.ts';
import { scenesOf } from './scenes.ts';

/**
 * Joins the parts of a two-player hand and routes the server's messages to them. A decoded record
 * goes to the part that owns that step: the hand cycle for the deal and the end, the bidding for
 * calls and robs, the tricks for play, the stakes for the multiple. The parts hold the scene and
 * reach one another, the cards and the shared client data through it.
 */
export class ERDDZScene extends LandlordScene {
  static override id = 'ERDDZScene';

  /**
   * Takes the full card table's features minus two, so a feature added to that list is on here too
   * unless this filter names it.
   */
  readonly traits: TableTraits = {
    has: FULL_CARD_TABLE.filter((feature) => feature !== 'ranking' && feature !== 'topUp'),
    closingTextIn: 'lobby',
    unspokenNotice: '不想和你同桌',
    reentryShows: 'toast',
    hidesLostTable: true,
    shareWords: { name: '二人斗地主', room: '房号：', onCard: '', addressEverywhere: false },
    blessingDrop: 10,
    nooks: [otherNook(1), OWN_NOOK],
  };

  /**
   * Only narrows the inherited type. A plain field would be initialised after the base constructor
   * and could wipe what that had set.
   */
  declare cardMgr: CardMgr110;
  declare buttons: ButtonBar<Bid | Move>;
  declare m_pSettlementLayer: SettlementLayer;
  /** Leads to the bill when no result panel is open to do so. */
  billButton!: Node;

  readonly beforeRoomNumber = ',';
  /**
   * One object for the whole process, so what it holds outlives this scene.
   */
  readonly client = g_GameData;
  readonly hints = HintData;
  readonly gameLogic = new GameLogic();
  /**
   * Fields are set from top to bottom, so each part is handed a scene whose later fields are still
   * undefined. A part's constructor may store the scene, as that of Stakes does, but must not read
   * its siblings.
   */
  readonly hands: HandCycle110 = new HandCycle110(this);
  readonly bidding: Bidding110 = new Bidding110(this);
  readonly tricks: PlayTurn110 = new PlayTurn110(this);
  readonly stakes: Stakes = new Stakes(this);
  protected readonly scenes: Scenes = scenesOf(this);

  /**
   * The shared handlers come first, so an entry below replaces one with the same message number.
   */
  protected override gameMessages: MessageTable = {
    ...this.commonMessages,
    [M.SUB_S_GAMESTART]: () => this.hands.OnSubGamestart(),
    [M.SUB_S_FIRSTACTIONDATA]: onWhole(M.CMD_S_FirstActionData, (m) => this.hands.OnSubFirstAct(m)),
    [M.SUB_S_SEND_CARD]: onWhole(M.CMD_S_SendCard, (m) => this.hands.OnSubSendCard(m)),
    [M.SUB_S_GAME_START]: onWhole(M.CMD_S_GameStart, (m) => this.hands.OnSubGameStart(m)),
    [M.SUB_S_BASEPOINT]: onWhole(M.CMD_S_BasePoint, (m) => this.hands.OnSubBasePoint(m)),
    [M.SUB_S_DETAILGAMEMUL]: onWhole(M.CMD_S_DetailGameMul, (m) => this.hands.OnSubDetailGameMul(m)),
    [M.SUB_S_GAME_END]: onWhole(M.CMD_S_GameEnd, (m) => this.hands.OnSubGameEnd(m)),
    [M.SUB_S_GAMEEND2]: onWhole(M.CMD_S_GameEnd2, (m) => this.hands.OnSubGameEnd2(m)),

    [M.SUB_S_JIAO_LAND]: onWhole(M.CMD_S_JiaoLand, (m) => this.bidding.OnSubJiaoLand(m)),
    [M.SUB_S_QIANG_LAND]: onWhole(M.CMD_S_QiangLand, (m) => this.bidding.OnSubQiangLand(m)),
    [M.SUB_S_GAMEMULINFO]: onWhole(M.CMD_S_GameMulInfo, (m) => this.stakes.OnSubGameMulinfo(m)),

    [M.SUB_S_HANDCARDCOUNT]: onWhole(M.CMD_S_HandCardCount, (m) => this.tricks.OnSubHandCount(m)),
    [M.SUB_S_TUOGUAN]: onWhole(M.CMD_S_TuoGuan, (m) => this.tricks.OnSubTuoGuan(m)),
    [M.SUB_S_REFRESHHANDDATA]: onWhole(M.CMD_S_RefreshHandData, (m) => this.tricks.on_game_S_refreshhanddata(m)),
    [M.SUB_S_MING_CARDS]: onWhole(M.struct_ming_cards, (m) => this.tricks.on_event_ming_cards(m)),
    [M.SUB_S_REPLY_FEI_CARDS]: onWhole(M.CMD_S_FeiCards, (m) => this.cardMgr.setFreeHandCards(m.bCardData)),

    [M.SUB_S_JIPAIQI_DATA]: onWhole(M.struct_jipaiqi_data, (m) => this.m_pJPQInfo.onCounts(m)),
    [M.SUB_S_RECD_CARDS]: onWhole(M.struct_spec_recdcards, (m) => this.m_pJPQInfo.setRecdCardsData(m)),
  };

  override onAttach() {
    super.onAttach();
    this.use({ events: { [MSG_MUSIC_VOLUME_UPDATE]: () => AudioUtils.playBgMusic() } });
  }

  override onLoad() {
    super.onLoad();
    // Set after the inherited loading, since cardMgr must be in place by then. The cards can call
    // back into the tricks without knowing them.
    this.cardMgr.afterDeal = () => this.tricks.guardHand();
    AudioUtils.playBgMusic();
  }

  /**
   * Before any hand has been played the count is 0 and the rule stands alone. After three hands
   * the rule is followed by /第3局.
   */
  override sharedRule() {
    return handsPlayed() ? `${this.rule}/第${handsPlayed()}局` : this.rule;
  }
}

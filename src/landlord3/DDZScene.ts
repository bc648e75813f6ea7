/** The three-player landlord table. */

import { type MessageTable, onWhole } from '../base/codec/dispatch.ts';
import { LandlordScene } from '../landlord/LandlordScene.ts';
import { OWN_NOOK, otherNook } from '../landlord/nooks.ts';
import type { Move } from '../landlord/PlayTurn.ts';
import type { Scenes } from '../landlord/restore.ts';
import type { ButtonBar } from '../Public/table/ButtonBar.ts';
import { FULL_CARD_TABLE, type TableTraits } from '../Public/table/index.ts';
import { type Bid, Bidding } from './Bidding.ts';
import type { CardMgr } from './CardMgr.ts';
import { HandCycle106 } from './HandCycle106.ts';
import { HintData } from './HintData.ts';
import { g_GameData } from './logic/GameClientData106.ts';
import { GameLogic } from './logic/GameLogic106.ts';
import * as M from './logic/GameMessage106.ts';
import { PlayTurn106 } from './PlayTurn106.ts';
import type { SettlementLayer } from './SettlementLayer.ts';
import { scenesOf } from './scenes.ts';

/**
 * Builds the three-player table on top of the shared landlord scene. It supplies the pieces that
 * differ here and routes each server message in its table to the helper that owns it: `hands` for
 * deal, stakes and result, `bidding` for the calls, `tricks` for play, and the card counter for
 * its own two messages. The helpers hold a reference back to this scene and reach one another
 * through it. Round data lives in the shared `g_GameData`, which the scene exposes as `client`.
 */
export class DDZScene extends LandlordScene {
  static override id = 'DDZScene';

  /**
   * The own nook stands in the middle, just as the own seat is view 1 between the neighbours at
   * views 0 and 2.
   */
  readonly traits: TableTraits = {
    has: FULL_CARD_TABLE,
    closingTextIn: 'table',
    showsDissolveQuestion: true,
    blessingDrop: 10,
    nooks: [otherNook(1), OWN_NOOK, otherNook(-1)],
  };

  /**
   * `declare` only narrows the inherited type. A plain field here could overwrite with undefined
   * what the base constructor has set.
   */
  declare cardMgr: CardMgr;
  declare buttons: ButtonBar<Bid | Move>;
  declare m_pSettlementLayer: SettlementLayer;

  readonly beforeRoomNumber = '|';
  readonly client = g_GameData;
  readonly hints = HintData;
  readonly gameLogic = new GameLogic();
  /**
   * The helpers receive the scene while it is still being built: when `hands` is made, `bidding`,
   * `tricks` and `scenes` are not set yet. Their constructors may keep the reference but must not
   * read those fields.
   */
  readonly hands: HandCycle106 = new HandCycle106(this);
  readonly bidding: Bidding = new Bidding(this);
  readonly tricks: PlayTurn106 = new PlayTurn106(this);
  protected readonly scenes: Scenes = scenesOf(this);

  /**
   * The common entries are spread first, so an entry below wins over a common one with the same
   * key. The arrows look up the helper when a message arrives, not when the table is built.
   */
  protected override gameMessages: MessageTable = {
    ...this.commonMessages,
    [M.SUB_S_SEND_CARD]: onWhole(M.CMD_S_SendCard, (m) => this.hands.OnSubSendCard(m)),
    [M.SUB_S_GAME_START]: onWhole(M.CMD_S_GameStart, (m) => this.hands.OnSubGameStart(m)),
    [M.SUB_S_BASEPOINT]: onWhole(M.CMD_S_BasePoint, (m) => this.hands.OnSubBasePoint(m)),
    [M.SUB_S_GAMEMULINFO]: onWhole(M.CMD_S_GameMulInfo, (m) => this.hands.OnSubGameMulinfo(m)),
    [M.SUB_S_DETAILGAMEMUL]: onWhole(M.CMD_S_DetailGameMul, (m) => this.hands.OnSubDetailGameMul(m)),
    [M.SUB_S_GAME_END]: onWhole(M.CMD_S_GameEnd, (m) => this.hands.OnSubGameEnd(m)),
    [M.SUB_S_GAMEEND2]: onWhole(M.CMD_S_GameEnd2, (m) => this.hands.OnSubGameEnd2(m)),

    [M.SUB_S_KANPAI_MENZHUA]: onWhole(M.CMD_S_KanPai_MenZhua, (m) => this.bidding.OnSubKanPaiMenZhua(m)),
    [M.SUB_S_ZHUALAND]: onWhole(M.CMD_S_ZhuaLand, (m) => this.bidding.OnSubZhuaLand(m)),
    [M.SUB_S_DAO]: onWhole(M.CMD_S_Dao, (m) => this.bidding.OnSubSDao(m)),
    [M.SUB_S_LA]: onWhole(M.CMD_S_La, (m) => this.bidding.OnSubLa(m)),
    [M.SUB_S_ZHUADAOSTATUS]: onWhole(M.CMD_S_ZhuaDaoStatus, (m) => this.bidding.OnSubZhaoDaoStatus(m)),

    [M.SUB_S_HANDCARDCOUNT]: onWhole(M.CMD_S_HandCardCount, (m) => this.tricks.OnSubHandCount(m)),
    [M.SUB_S_TUOGUAN]: onWhole(M.CMD_S_TuoGuan, (m) => this.tricks.OnSubTuoGuan(m)),
    [M.SUB_S_REFRESHHANDDATA]: onWhole(M.CMD_S_RefreshHandData, (m) => this.tricks.on_game_S_refreshhanddata(m)),
    [M.SUB_S_MING_CARDS]: onWhole(M.CMD_S_MingPai, (m) => this.tricks.OnSubMingPai(m)),

    [M.SUB_S_JIPAIQI_DATA]: onWhole(M.struct_jipaiqi_data, (m) => this.m_pJPQInfo.onCounts(m)),
    [M.SUB_S_RECD_CARDS]: onWhole(M.struct_spec_recdcards, (m) => this.m_pJPQInfo.setRecdCardsData(m)),
  };

  override onSeatReady() {
    this.cardMgr.resetCardTopback();
  }
}

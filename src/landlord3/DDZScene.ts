/** The three-player landlord table. It hands each message and each button to the part whose job it is. */
import { type MessageTable, on, onWhole } from '../base/codec/dispatch.ts';
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { GS_FREE } from '../base/messages/frame/GlobalFrame.ts';
import type { Node, Toggle } from '../engine/index.ts';
import { TOUCH_CARDS } from '../Public/cards/CardHand.ts';
import type { PlayEffects } from '../Public/cards/PlayEffects.ts';
import type { ButtonBar } from '../Public/table/ButtonBar.ts';
import { CardTable, type ChatGame, FULL_CARD_TABLE, type TableTraits } from '../Public/table/index.ts';
import { AudioUtils } from './AudioUtils106.ts';
import { type Bid, Bidding, isBid } from './Bidding.ts';
import type { CardMgr } from './CardMgr.ts';
import type { JPQInfo } from './counter/JPQInfo.ts';
import { GameData } from './GameData106.ts';
import { HandCycle } from './HandCycle.ts';
import type { HeadNodeUI } from './HeadNodeUI106.ts';
import { g_GameData } from './logic/GameClientData106.ts';
import { GameLogic } from './logic/GameLogic106.ts';
import * as M from './logic/GameMessage106.ts';
import { type Move, PlayTurn } from './PlayTurn.ts';
import type { SeriesBill } from './panels.ts';
import { restoreTable } from './restore.ts';
import type { SeatMarks } from './SeatMarks.ts';
import type { SettlementLayer } from './SettlementLayer.ts';
import type { ClockFace, TableClock } from './TableClock.ts';
import { TableStatus } from './TableStatus.ts';

export class DDZScene extends CardTable {
  static override id = 'DDZScene';

  readonly traits: TableTraits = {
    kind: M.KIND_ID,
    has: FULL_CARD_TABLE,
    closingTextIn: 'table',
    reloadsOnReconnect: true,
    showsDissolveQuestion: true,
    blessingDrop: 10,
  };

  // By view seat
  declare headNode: HeadNodeUI[];
  marks!: SeatMarks[];
  clockFaces!: ClockFace[];

  cardMgr!: CardMgr;
  buttons!: ButtonBar<Bid | Move>;
  clock!: TableClock;
  effects!: PlayEffects;
  m_pJPQInfo!: JPQInfo;
  m_pSettlementLayer!: SettlementLayer;
  /** Ends the trusteeship. */
  m_pBtnTuo!: Node;
  /** Says that nothing in the hand beats the last play. */
  m_noCardBig!: Node;
  declare m_applyLookBtn: Toggle;

  m_pEndLayer: SeriesBill | null = null;

  readonly gameLogic = new GameLogic();
  readonly gameData = new GameData();
  readonly hands: HandCycle = new HandCycle(this);
  readonly bidding: Bidding = new Bidding(this);
  readonly tricks: PlayTurn = new PlayTurn(this);
  readonly status: TableStatus = new TableStatus(this);

  override readonly chatGame: ChatGame = {
    sendEmotion: (bEmotionID) => this.send_data4(M.SUB_C_EMOTION, new M.CMD_C_Emotion({ bEmotionID })),
    sendPhrase: (bSoundChatID) => this.send_data4(M.SUB_C_SOUNDCHAT, new M.CMD_C_SoundChat({ bSoundChatID })),
    speak: AudioUtils.PlayTalkEffect,
  };

  protected override gameMessages: MessageTable = {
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

    [M.SUB_S_OUT_CARD]: onWhole(M.CMD_S_OutCard, (m) => this.tricks.OnSubOutCard(m)),
    [M.SUB_S_PASS_CARD]: onWhole(M.CMD_S_PassCard, (m) => this.tricks.OnSubPassCard(m)),
    [M.SUB_S_CLOCK]: onWhole(M.CMD_S_Clock, (m) => this.tricks.OnSubGameClock(m)),
    [M.SUB_S_HANDCARDCOUNT]: onWhole(M.CMD_S_HandCardCount, (m) => this.tricks.OnSubHandCount(m)),
    [M.SUB_S_TUOGUAN]: onWhole(M.CMD_S_TuoGuan, (m) => this.tricks.OnSubTuoGuan(m)),
    [M.SUB_S_LOOKONDATA]: onWhole(M.CMD_S_LookOnData, (m) => this.tricks.OnSubLookData(m)),
    [M.SUB_S_REFRESHHANDDATA]: onWhole(M.CMD_S_RefreshHandData, (m) => this.tricks.on_game_S_refreshhanddata(m)),
    [M.SUB_S_MING_CARDS]: onWhole(M.CMD_S_MingPai, (m) => this.tricks.OnSubMingPai(m)),

    [M.SUB_S_EMOTION]: onWhole(M.CMD_S_Emotion, (m) => this.chat?.PlayEmotion(m.Chair, m.bEmotionID)),
    [M.SUB_S_SOUNDCHAT]: onWhole(M.CMD_S_SoundChat, (m) => this.chat?.PlayChat(m.Chair, m.bSoundChatID)),
    [M.SUB_S_GAMERULEMESSAGE]: on(M.CMD_S_Message, (m) => this.status.OnSubGameRule(m)),
    [M.SUB_S_JIPAIQI_DATA]: onWhole(M.struct_jipaiqi_data, (m) => this.m_pJPQInfo.onCounts(m)),
    [M.SUB_S_RECD_CARDS]: onWhole(M.struct_spec_recdcards, (m) => this.m_pJPQInfo.setRecdCardsData(m)),
  };

  /** The buttons, but for the bids. */
  private readonly commands: Partial<Record<string, () => void>> = {
    out: () => this.tricks.play(),
    pass: () => this.tricks.pass(),
    hint: () => this.tricks.hint(),
    cancelTuo: () => this.askTrusteeship(0),
    ready: () => this.hands.ready(),
    change: () => this.changeTable(),
    disroom: () => this.onDissroomEvent(),
    dismatch: () => this.vote.proposeForMatch(),
    ...Object.fromEntries([0, 1, 2].map((view) => [`invite${view}`, () => this.OnClickSeat(view)])),
    ...Object.fromEntries([0, 1, 2].map((view) => [`head${view}`, () => this.OnClickHead(view)])),
  };

  override onLoad() {
    super.onLoad();
    AudioUtils.init();
    this.node.on(TOUCH_CARDS, this.tricks.seleceCard, this.tricks);
  }

  override onDestroy() {
    super.onDestroy();
    AudioUtils.freeAudios();
    AudioUtils.stopBgMusic();
  }

  onClickBtns(_sender: unknown, name: string) {
    AudioUtils.playBtnClick();
    if (isBid(name)) this.bidding.send(name);
    else this.commands[name]?.();
  }

  // For the parts of the table

  get isWatching() {
    return this.is_look_mode();
  }

  /** A watcher's own chair is the one that he watches. */
  isOwnChair(chair: number) {
    return chair === g_GameData.GetMyChair();
  }

  /** Whether the chair's turn is the own player's to take. */
  mayAct(chair: number) {
    return this.isOwnChair(chair) && !this.isWatching && !g_GameData.m_bIsTuoGuan;
  }

  /** None for a chair that the table does not have. */
  seatOf(chair: number): SeatMarks | undefined {
    return this.marks[this.seats.find(chair)?.view ?? -1];
  }

  removeClock() {
    this.clock.remove();
  }

  // For the room and the table services

  override on_game_scene_message(status: number, _watching: boolean, data: DataView, size: number) {
    restoreTable(this, status, data, size);
    return true;
  }

  override on_game_user_status(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_status(user, chair, watching);
    this.status.UpdateButton(false);
  }

  override onOwnArrival(chair: number, isNewTable: boolean) {
    g_GameData.SetMyChair(chair);
    if (isNewTable) g_GameData.Reset();
  }

  override changeTable() {
    if (this.get_game_status() === GS_FREE) super.changeTable();
  }

  override clearForNewTable() {
    this.hands.ClearTableFlag();
  }

  override haltPlay() {
    this.removeClock();
    this.tricks.stop();
    this.status.withdrawButtons();
    this.cardMgr.setSelfHandCardCanTouch(false);
    this.m_pBtnTuo.active = false;
    this.m_pSettlementLayer.readyBtn.active = false;
  }

  override handOverPlay() {
    this.askTrusteeship(1);
  }

  override OnPlayBtnSound() {
    AudioUtils.playBtnClick();
  }

  UpdateUserInfo() {
    this.status.UpdateUserInfo();
  }

  isInHand() {
    return this.get_game_status() === M.GS_WK_PLAYING;
  }

  override sharedRule() {
    return this.status.rule.text.split('|')[0];
  }

  override isSeriesOver() {
    return g_GameData.m_bDiss;
  }

  private askTrusteeship(bTuoGuan: number) {
    this.send_data4(M.SUB_C_TUOGUAN, new M.CMD_C_TuoGuan({ bTuoGuan }));
  }
}

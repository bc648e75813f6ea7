/** What both landlord tables are. It hands each message and each button to the part whose job it is. */
import { type MessageTable, on, onWhole } from '../base/codec/dispatch.ts';
import { state } from '../base/global/state.ts';
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { act, type Node, type Toggle } from '../engine/index.ts';
import { TOUCH_CARDS } from '../Public/cards/CardHand.ts';
import type { PlayEffects } from '../Public/cards/PlayEffects.ts';
import type { ButtonBar } from '../Public/table/ButtonBar.ts';
import { CardTable, type ChatGame, handsPlayed, isFriendRoom } from '../Public/table/index.ts';
import type { Auction } from './Auction.ts';
import { AudioUtils } from './AudioUtils.ts';
import type { JPQInfo } from './counter/JPQInfo.ts';
import type { EndLayer } from './EndLayer.ts';
import { GameData } from './GameData.ts';
import type { HandCycle } from './HandCycle.ts';
import type { HeadNodeUI } from './HeadNodeUI.ts';
import type { ClientData } from './logic/ClientData.ts';
import type { HintList } from './logic/HintList.ts';
import * as M from './logic/messages.ts';
import type { Rules } from './logic/rules.ts';
import type { PlayTurn } from './PlayTurn.ts';
import type { ResultPanel } from './ResultPanel.ts';
import { restoreTable, type Scenes } from './restore.ts';
import type { SeatMarks } from './SeatMarks.ts';
import type { TableCards } from './TableCards.ts';
import type { ClockFace, TableClock } from './TableClock.ts';
import { TableStatus } from './TableStatus.ts';

export abstract class LandlordScene extends CardTable {
  // By view seat
  declare headNode: HeadNodeUI[];
  marks!: SeatMarks[];
  clockFaces!: ClockFace[];

  cardMgr!: TableCards;
  buttons!: ButtonBar;
  clock!: TableClock;
  effects!: PlayEffects;
  m_pJPQInfo!: JPQInfo;
  m_pSettlementLayer!: ResultPanel;
  /** Ends the trusteeship. */
  m_pBtnTuo!: Node;
  /** Says that nothing in the hand beats the last play. */
  m_noCardBig!: Node;
  declare m_applyLookBtn: Toggle;
  declare freeButtons: Node;

  m_pEndLayer!: EndLayer;

  readonly gameData = new GameData();
  readonly status: TableStatus = new TableStatus(this);

  // What each game brings
  abstract readonly client: ClientData;
  abstract readonly hints: HintList;
  abstract readonly gameLogic: Rules;
  abstract readonly hands: HandCycle;
  abstract readonly bidding: Auction;
  abstract readonly tricks: PlayTurn;
  protected abstract readonly scenes: Scenes;

  /** What joins a friend room's rule and its number. */
  abstract readonly beforeRoomNumber: string;
  /** A seat is being drawn whose player is ready. */
  onSeatReady() {}

  override readonly chatGame: ChatGame = {
    sendEmotion: (bEmotionID) => this.send_data4(M.SUB_C_EMOTION, new M.CMD_C_Emotion({ bEmotionID })),
    sendPhrase: (bSoundChatID) => this.send_data4(M.SUB_C_SOUNDCHAT, new M.CMD_C_SoundChat({ bSoundChatID })),
    speak: AudioUtils.PlayTalkEffect,
  };

  /** A game adds those whose number or record is its own. */
  protected readonly commonMessages: MessageTable = {
    [M.SUB_S_OUT_CARD]: onWhole(M.CMD_S_OutCard, (m) => this.tricks.OnSubOutCard(m)),
    [M.SUB_S_PASS_CARD]: onWhole(M.CMD_S_PassCard, (m) => this.tricks.OnSubPassCard(m)),
    [M.SUB_S_CLOCK]: onWhole(M.CMD_S_Clock, (m) => this.tricks.OnSubGameClock(m)),
    [M.SUB_S_LOOKONDATA]: onWhole(M.CMD_S_LookOnData, (m) => this.tricks.OnSubLookData(m)),
    [M.SUB_S_EMOTION]: onWhole(M.CMD_S_Emotion, (m) => this.chat?.PlayEmotion(m.Chair, m.bEmotionID)),
    [M.SUB_S_SOUNDCHAT]: onWhole(M.CMD_S_SoundChat, (m) => this.chat?.PlayChat(m.Chair, m.bSoundChatID)),
    [M.SUB_S_GAMERULEMESSAGE]: on(M.CMD_S_Message, (m) => this.status.OnSubGameRule(m)),
  };

  private readonly commands: Partial<Record<string, () => void>> = {
    out: () => this.tricks.play(),
    pass: () => this.tricks.pass(),
    hint: () => this.tricks.hint(),
    cancelTuo: () => this.askTrusteeship(0),
    ready: () => this.hands.ready(),
    change: () => this.changeTable(),
    bill: () => this.hands.showBill(),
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
    const command = this.commands[name];
    // What the player has decided rests until the server announces it. A hint decides nothing.
    if (name !== 'hint') this.buttons.enable(name, false);
    if (command) command();
    else this.bidding.send(name);
  }

  // For the parts of the table

  get isWatching() {
    return this.is_look_mode();
  }

  /** From the deal on, for the hand is played out whoever leaves. */
  isInHand() {
    return this.get_game_status() >= M.GS_WK_CONFIRMLAND;
  }

  /** Whether tricks are being played. */
  isPlaying() {
    return this.get_game_status() === M.GS_WK_PLAYING;
  }

  /** A watcher's own chair is the one that they watch. */
  isOwnChair(chair: number) {
    return chair === this.client.GetMyChair();
  }

  /** Whether the chair's turn is the player's to take. */
  mayAct(chair: number) {
    return this.isOwnChair(chair) && !this.isWatching && !this.client.m_bIsTuoGuan && !state._bool_replay;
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
    restoreTable(this, this.scenes, status, data, size);
    return true;
  }

  override on_game_user_status(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_status(user, chair, watching);
    this.status.UpdateButton(false);
  }

  /** The room has counted a hand, or its end. */
  protected override setPlayersStatus(status: number) {
    super.setPlayersStatus(status);
    this.status.showRule();
  }

  override onOwnArrival(chair: number, isNewTable: boolean) {
    // A watcher who takes a seat sees the table turned.
    const isTurned = chair !== this.client.GetMyChair();
    this.client.SetMyChair(chair);
    if (isNewTable || isTurned) this.hands.ClearTableFlag();
  }

  override clearForNewTable() {
    this.hands.ClearTableFlag();
  }

  override clearForReentry() {
    this.hands.clearTable();
    this.effects.aniClose();
  }

  override haltPlay() {
    this.removeClock();
    this.tricks.stop();
    this.status.withdrawButtons();
    this.cardMgr.setSelfHandCardCanTouch(false);
    this.m_pBtnTuo.active = false;
    this.m_pSettlementLayer.readyBtn.active = false;
  }

  /** The rule moves on to the counter's line, and is away while the counter is open there. */
  override giveWay(toBanner: boolean, seconds: number) {
    const { banner, counter } = this.places;
    const { m_RuleBack: rule } = this.status;
    const hasRoom = !toBanner || !this.m_pJPQInfo.cardLeftNode.active;
    rule.stopActions();
    rule.run(act.moveTo(seconds, { y: toBanner ? counter.y - banner.y : 0 }));
    rule.run(act.fadeTo(seconds, hasRoom ? 255 : 0));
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

  override isSeriesOver() {
    return this.client.m_bDiss;
  }

  /** No hand follows. The bill may still be on its way. */
  isSeriesPlayed() {
    const { nJS } = g_the_game_room._the_table_info2;
    const isLastHand = isFriendRoom() && !this.isInHand() && nJS > 0 && handsPlayed() >= nJS;
    return this.isSeriesOver() || isLastHand;
  }

  private askTrusteeship(bTuoGuan: number) {
    this.send_data4(M.SUB_C_TUOGUAN, new M.CMD_C_TuoGuan({ bTuoGuan }));
  }
}

/** The staring table. It keeps the seats and the free table's buttons, and hands the game itself to its parts. */
import { type MessageTable, onWhole } from '../base/codec/dispatch.ts';
import { type tagUserData, US_PLAY, US_READY } from '../base/messages/def/GlobalDef.ts';
import { GS_FREE, GS_PLAYING } from '../base/messages/frame/GlobalFrame.ts';
import type { Node, Toggle } from '../engine/index.ts';
import { HN_MODE_INVITE, HN_MODE_NORMAL, HN_MODE_SIT } from '../Public/Constant.ts';
import { TOUCH_CARDS } from '../Public/cards/CardHand.ts';
import type { PlayEffects } from '../Public/cards/PlayEffects.ts';
import { CardTable, type ChatGame, isFriendRoom, isWatching, type TableTraits } from '../Public/table/index.ts';
import { AudioUtils } from './AudioUtils107.ts';
import type { CardMgr107 } from './CardMgr107.ts';
import { type ClockNode, TIMEEVENTID } from './ClockNode107.ts';
import type { EndPanelNode } from './EndPanelNode.ts';
import { HandCycle } from './HandCycle.ts';
import type { HeadNodeUI } from './HeadNodeUI107.ts';
import { SELFLCOAL } from './logic/CardDefine107.ts';
import { g_GameData107 } from './logic/GameData107.ts';
import { g_GameLogic107 } from './logic/GameLogic107.ts';
import * as M from './logic/GameMessage107.ts';
import { OwnTurn } from './OwnTurn.ts';
import { Tricks } from './Tricks.ts';

const READY_SECONDS = 15;

/**
 * Messages enter through `gameMessages` and buttons through `commands`; both lead on to `hands`,
 * `tricks` or `ownTurn`. These share `g_GameData107` and reach each other through this scene, so a
 * change to a method here can affect them all.
 */
export class GameScene107 extends CardTable {
  static override id = 'GameScene107';

  readonly traits: TableTraits = {
    has: ['friends', 'invitations', 'chat', 'watchers', 'plainGifts', 'banner', 'settings'],
    closingTextIn: 'lobby',
    reentryShows: 'overlay',
    hidesLostTable: true,
    shareWords: { name: '干瞪眼', addressEverywhere: false },
    rightHandViews: [0, 4, 5],
    hasPlainBubbles: true,
    chatsBySeat: true,
  };

  // By view seat
  declare headNode: HeadNodeUI[];
  m_pPass!: Node[];

  m_pPKuiLayer!: CardMgr107;
  m_pClockNode!: ClockNode;
  m_pEndPanelNode!: EndPanelNode;
  effects!: PlayEffects;
  m_pBtnStart!: Node;
  m_pBtnChange!: Node;
  /** Ends the trusteeship. */
  m_pTrustImage!: Node;
  /** For a watcher who holds an empty chair. */
  lookWait!: Node;
  declare m_applyLookBtn: Toggle;

  /**
   * The parts receive the scene while its fields are still being set, so their constructors may
   * keep the reference but cannot count on fields declared further down.
   */
  readonly hands: HandCycle = new HandCycle(this);
  readonly tricks: Tricks = new Tricks(this);
  readonly ownTurn: OwnTurn = new OwnTurn(this);

  /** The chair from which the table was last drawn. */
  private viewpoint = -1;

  override readonly chatGame: ChatGame = {
    sendEmotion: (index) => this.send_data4(M.CMD_C_PLAY_EMOTION, new M.struct_play_emotion(this.said(index))),
    sendPhrase: (index) => this.send_data4(M.CMD_C_PLAY_CHAT, new M.struct_play_chat(this.said(index))),
    speak: AudioUtils.PlayTalkEffect,
  };

  /**
   * `onWhole` stands before the handlers that read a body. The entries without it are bare
   * signals, and act on the data that earlier messages have stored.
   */
  protected override gameMessages: MessageTable = {
    [M.CMD_CONFIG_MSG]: onWhole(M.CMD_S_ConfigMsg, (m) => this.configure(m)),
    [M.CMD_RESETGAME]: onWhole(M.CMD_S_ResetGame, (m) => this.hands.OnResetGame(m)),
    [M.CMD_GAME_STEP]: onWhole(M.CMD_S_GameStep, (m) => this.hands.OnGameStep(m)),
    [M.CMD_BANK_MSG]: onWhole(M.CMD_S_BankMsg, (m) => this.hands.OnBankMsg(m)),
    [M.CMD_PLAY_BANK_ANI]: () => this.hands.OnPlayBankAni(),
    [M.CMD_HAND_CARDS]: onWhole(M.CMD_S_HandCards, (m) => this.hands.OnHandCardsMsg(m)),
    [M.CMD_HAND_BACKS]: onWhole(M.CMD_S_HandBacks, (m) => this.hands.OnHandCardBackMsg(m)),
    [M.CMD_TAKE_FIRST]: () => this.hands.OnTakeFirstAniMsg(),
    [M.CMD_RELIN_ENTER]: () => this.hands.OnRelinkEnter(),
    [M.CMD_BASE_SCORE]: onWhole(M.CMD_S_BaseScore, (m) => this.hands.count({ _baseScore: m.baseScore })),
    [M.CMD_BOMB_TIMES]: onWhole(M.CMD_S_BombTimes, (m) => this.hands.count({ _beishu: m.bombTimes })),
    [M.CMD_NOW_TURNS]: onWhole(M.CMD_S_Turns, (m) => this.hands.count({ _turns: m.nowTurn })),
    [M.CMD_LESS_CARDS]: onWhole(M.CMD_S_Less_Cards, (m) => this.hands.OnLessCards(m)),
    [M.CMD_SPRING]: onWhole(M.CMD_S_Spring, (m) => this.hands.OnSpring(m)),
    [M.CMD_GAME_END]: onWhole(M.CMD_GameEnd, (m) => this.hands.OnGameEnd(m)),

    [M.CMD_POWER]: onWhole(M.CMD_S_Power, (m) => this.tricks.OnPowerMsg(m)),
    [M.CMD_C_OUT_CARDS]: onWhole(M.CMD_C_PlayOutCard, (m) => this.tricks.OnPlayOutCards(m)),
    [M.CMD_C_NOT_PLAY]: onWhole(M.CMD_C_NotPlay, (m) => this.tricks.OnNotPlaySign(m)),
    [M.CMD_CLEAR_NOT_SIGN]: () => this.tricks.OnTurnEnd(),
    [M.CMD_SINGLE_CARD]: onWhole(M.CMD_S_Single_Card, (m) => this.tricks.OnSingleCard(m)),
    [M.CMD_OUT_CARDS]: onWhole(M.CMD_S_OutCards, (m) => this.tricks.OnOutCards(m)),
    [M.CMD_RELIN_TURN_DATA]: onWhole(M.CMD_S_RelinTurnData, (m) => this.tricks.OnRelinkTurnData(m)),

    [M.CMD_TRUST]: onWhole(M.CMD_S_Trust, (m) => this.OnTrust(m)),
    [M.CMD_C_PLAY_EMOTION]: onWhole(M.struct_play_emotion, (m) =>
      this.chat?.PlayEmotion(m._int_chair_id, m._int_index),
    ),
    [M.CMD_C_PLAY_CHAT]: onWhole(M.struct_play_chat, (m) => this.chat?.PlayChat(m._int_chair_id, m._int_index)),
  };

  /**
   * Keyed by the string that a button sends with its click. A string without an entry does
   * nothing.
   */
  private readonly commands: Partial<Record<string, () => void>> = {
    准备: () => this.ready(),
    换桌: () => this.changeTable(),
    out: () => this.ownTurn.play(),
    pass: () => this.ownTurn.AutoPass(),
    hint: () => this.ownTurn.hint(),
    cancelTuo: () => this.SendTrust(false),
  };

  /**
   * The parent's loading comes first, and the clearing last, because that already works on the
   * clock, the cards, the heads and the result panel.
   */
  override onLoad() {
    super.onLoad();
    AudioUtils.init();
    this.node.on(TOUCH_CARDS, this.ownTurn.onTestTouchCards, this.ownTurn);
    // Completes the step that `OnTakeFirstAniMsg` begins: once the cards are dealt, the server is
    // told that this player's reveal is over.
    this.m_pPKuiLayer.onDealt = () => this.hands.SendTakeFirstOver();
    this.clearForNewTable();
  }

  onClickEvent(_sender: unknown, data: string) {
    this.commands[data]?.();
  }

  // For the parts of the table

  /** A watcher's own chair is the one that they watch. */
  get ownChair() {
    // Because of this, a message about the watched chair counts as one about the own chair. Where
    // only a real player may act, check `isPlaying` as well.
    return this.get_self_chair_id();
  }

  /** The player has cards in this hand, as against watching them. */
  get isPlaying() {
    return this.get_self_user_data()?.cbUserStatus === US_PLAY;
  }

  /** None for a chair that takes no part in the hand. */
  seatOf(chair: number) {
    return g_GameData107._bActive[chair] ? this.seats.find(chair) : undefined;
  }

  /**
   * The data is reset first, because `count` then writes all four numbers to their labels, not
   * just the multiple of 1. `endPlay` also stops the clock, so a caller that wants one running
   * must set it afterwards.
   */
  clearTable() {
    g_GameData107.Reset();
    this.endPlay();
    this.hands.count({ _beishu: 1 });
    this.tricks.OnTurnEnd();
    this.m_pPKuiLayer.Clear();
    this.effects.aniClose();
    this.m_pEndPanelNode.onClickClose();
    for (const head of this.headNode) head.Clear();
  }

  /**
   * `isWaiting` means a watcher who is the very user found in their chair, not someone behind a
   * player. Such a watcher may change tables even during a hand. One behind a player sees the
   * request to look, and only while a hand runs.
   */
  UpdateButton() {
    const own = this.get_self_user_data();
    if (!own) return;
    const isWaiting = isWatching(own) && this.get_user_data(own.wChairID) === own;
    const isFree = this.get_game_status() === GS_FREE;
    this.m_pBtnStart.active = this.isAwaited;
    this.m_pBtnChange.active = isWaiting || (isFree && !isWatching(own));
    this.lookWait.active = isWaiting;
    this.m_applyLookBtn.node.active = isWatching(own) && !isWaiting && !isFree;
    this.m_pTrustImage.active = g_GameData107.isTrusted && !isFree && this.isPlaying;
  }

  /** Whoever keeps a gold table waiting is sent to the lobby. */
  awaitReady() {
    // Stopped before the early return, so that friend rooms and watchers are not left with a clock
    // from the hand.
    this.m_pClockNode.KillClock();
    if (isFriendRoom() || this.is_look_mode()) return;
    this.m_pClockNode.SetClock(SELFLCOAL, TIMEEVENTID.Event_autLeave, READY_SECONDS, () => this.closeUnready());
  }

  /**
   * Only asks: `isTrusted` changes when the server's answer reaches `OnTrust`. Outside a hand, or
   * for a watcher, nothing is sent.
   */
  SendTrust(isOn: boolean) {
    if (!this.isInHand() || !this.isPlaying) return;
    this.send_data4(M.CMD_TRUST, new M.CMD_S_Trust({ chair: this.ownChair, btrust: +isOn }));
  }

  // For the room and the table services

  override on_game_scene_message(status: number) {
    // A watcher who has taken another chair sees the table turned.
    if (this.viewpoint !== this.ownChair) this.clearTable();
    // As it starts at −1, the first scene message clears the table too. Later ones do so only if
    // the own chair has changed, so a scene for the same chair keeps what is on display.
    this.viewpoint = this.ownChair;
    // The status must be stored before the updates below, since both the heads and the buttons
    // depend on whether a hand is running.
    this.set_game_status(status);
    if (status === GS_FREE) g_GameData107.isTrusted = false;
    this.UpdateUserInfo();
    this.UpdateButton();
    if (status === GS_FREE) this.awaitReady();
    return true;
  }

  override on_game_user_status(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_status(user, chair, watching);
    this.UpdateButton();
  }

  /**
   * Goes by view, so the heads are right from whichever chair the table is seen. A watcher in a
   * chair counts as an empty seat here.
   */
  UpdateUserInfo() {
    if (!this.get_self_user_data()) return;
    this.headNode.forEach((head, view) => {
      const user = this.get_user_data(this.seats.chairAt(view));
      if (user && !isWatching(user)) {
        head.SetMode(HN_MODE_NORMAL);
        head.SetUserData(user);
        head.showReady(user.cbUserStatus === US_READY);
      } else this.onSeatVacated(view);
      // Comes after the branch above, because `onSeatVacated` clears the head and the waiting sign
      // has to be set on top of that.
      head.ShowLookWait(!!user && isWatching(user) && this.isInHand());
    });
  }

  /**
   * A watcher may sit down at an empty seat, while a player may invite someone to it. The player's
   * own view gets no invitation.
   */
  override onSeatVacated(view: number) {
    const own = this.get_self_user_data();
    this.headNode[view].Clear();
    if (own && isWatching(own)) this.headNode[view].SetMode(HN_MODE_SIT);
    else if (own && view !== SELFLCOAL) this.headNode[view].SetMode(HN_MODE_INVITE);
  }

  /**
   * Also hides the two buttons that `endPlay` leaves alone. The next `UpdateButton` may bring them
   * back.
   */
  override haltPlay() {
    this.endPlay();
    this.m_pBtnStart.active = this.m_pBtnChange.active = false;
  }

  /** No more moves in this hand. */
  endPlay() {
    // Only the display is stopped. `isTrusted` keeps its value, so `UpdateButton` can show the
    // trustee again if the hand goes on.
    this.m_pClockNode.KillClock();
    this.ownTurn.ShowActionPanle(false);
    this.m_pPKuiLayer.setSelfHandCardCanTouch(false);
    this.m_pTrustImage.active = false;
  }

  /**
   * Keeps the base score and the trusteeship, which `clearForNewTable` drops.
   */
  override clearForReentry() {
    this.clearTable();
  }

  /**
   * The base score is set to 0 before the clearing, so that `count` writes the 0 to its label.
   */
  override clearForNewTable() {
    g_GameData107._baseScore = 0;
    g_GameData107.isTrusted = false;
    this.clearTable();
  }

  override handOverPlay() {
    this.SendTrust(true);
  }

  override OnPlayBtnSound() {
    AudioUtils.playBtnClick();
  }

  /**
   * Steps with a status above GS_PLAYING count as part of the hand.
   */
  isInHand() {
    return this.get_game_status() >= GS_PLAYING;
  }

  /**
   * Clearing stops the leave clock and closes the last result, so a ready player is not sent away
   * when the 15 seconds end. The button goes before the server answers, which prevents a second
   * press.
   */
  private ready() {
    this.clearTable();
    this.m_pBtnStart.active = false;
    this.send_ready_data();
  }

  /**
   * The setting affects which cards make a play, so cards already raised have to be judged again.
   */
  private configure({ m_nErCanStead }: M.CMD_S_ConfigMsg) {
    g_GameLogic107.setErCanStead(m_nErCanStead);
    this.ownTurn.review();
  }

  /**
   * The trusteeship of other chairs is not shown. For the own chair this is where a request from
   * `SendTrust` takes effect.
   */
  private OnTrust({ chair, btrust }: M.CMD_S_Trust) {
    if (chair !== this.ownChair) return;
    g_GameData107.isTrusted = !!btrust;
    this.UpdateButton();
  }

  private said(_int_index: number) {
    return { _int_chair_id: this.ownChair, _int_index };
  }
}

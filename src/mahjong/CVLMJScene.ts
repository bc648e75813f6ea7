/** The mahjong table. It hands each message and each button to the part whose job it is. */
import { type MessageTable, on, onWhole } from '../base/codec/dispatch.ts';
import { decodeBody, type RecordClass, type WireRecord } from '../base/codec/index.ts';
import { state } from '../base/global/state.ts';
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { CMD_GF_DiamondFee, GS_PLAYING, SUB_GF_DIAMOND_FEE } from '../base/messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { gbkText } from '../base/text/textCodings.ts';
import { act, ifBuilt, type Node, type Sprite, setFrameRate, type Toggle } from '../engine/index.ts';
import type { ButtonBar } from '../Public/table/ButtonBar.ts';
import {
  CardTable,
  type ChatGame,
  FULL_CARD_TABLE,
  handsPlayed,
  isFriendRoom,
  isMatchRoom,
  type TableTraits,
} from '../Public/table/index.ts';
import type { ActionNode } from './ActionNode.ts';
import type { AnimNodeUI } from './AnimNodeUI.ts';
import { AudioUtils } from './AudioUtils.ts';
import type { ClockNode } from './ClockNode.ts';
import { wearCloth } from './cloth.ts';
import { g_GameData } from './common/GameClientData.ts';
import { ViewDirection } from './common/GameData.ts';
import * as M from './common/GameMessage.ts';
import { GAME_NAME } from './gameName.ts';
import { HandEnd } from './HandEnd.ts';
import { HandFlow } from './HandFlow.ts';
import type { HeadNodeUI } from './HeadNodeUI.ts';
import type { HuTips } from './HuTips.ts';
import type { InfoNode } from './InfoNode.ts';
import type { MissionNode } from './missions/MissionNode.ts';
import type { OwnTiles } from './OwnTiles.ts';
import { type Declaration, PlayerActions } from './PlayerActions.ts';
import type { PlayerUI } from './PlayerUI.ts';
import { NOOKS } from './prefabs/plan.ts';
import type { EndLayer } from './series/EndLayer.ts';
import type { WXShareLayer298 } from './share/WXShareLayer298.ts';
import { TableEffects } from './TableEffects.ts';
import { TableStatus } from './TableStatus.ts';
import type { WinLoseNode } from './WinLoseNode.ts';

const FRAME_RATE = 30;

/**
 * Messages enter through gameMessages and buttons through commands. Both pass the work to flow,
 * ending, actions, effects or status, which hold the scene and reach its parts through it. Chairs
 * come from the server, views are places on the screen, and seatOf turns one into the other. What
 * the hand has come to lies in the shared g_GameData, which Clear resets together with the
 * picture.
 */
export class CVLMJScene extends CardTable {
  static override id = 'CVLMJScene';

  readonly traits: TableTraits = {
    has: FULL_CARD_TABLE,
    closingTextIn: 'lobby',
    reentryShows: 'overlay',
    hidesLostTable: true,
    shareWords: { name: GAME_NAME, onCard: ':' },
    blessingDrop: 20,
    rightHandViews: [ViewDirection.enDirectionNorth, ViewDirection.enDirectionEast],
    nooks: NOOKS,
  };

  // By view direction
  declare headNode: HeadNodeUI[];
  /**
   * A chair number must not be used as an index here; seatOf does the conversion.
   */
  seatViews!: PlayerUI[];

  ownTiles!: OwnTiles;
  m_pActionNode!: ActionNode;
  m_pTingNode!: ButtonBar<Declaration>;
  m_pImgHuTipBack!: HuTips;
  m_pAniNode!: AnimNodeUI;
  m_pInfoNode!: InfoNode;
  m_pClockNode!: ClockNode;
  m_pWinLoseNode!: WinLoseNode;
  m_pToolbarLayer!: Node;
  bg_sprite_298!: Sprite;
  /**
   * Only the type is declared here and for freeButtons. A real field would be initialised after
   * the base class and could wipe what it had set.
   */
  declare m_applyLookBtn: Toggle;
  declare freeButtons: Node;

  // Built at their first use
  m_pEndLayer!: EndLayer;
  /**
   * Reading one of these fields builds the part. Code that merely tidies up has to ask through
   * ifBuilt, as Clear does, or it would build a part just to empty it.
   */
  m_pMissionNode!: MissionNode;
  m_pWXShareLayer!: WXShareLayer298;

  /**
   * These five are made while the scene itself is still being constructed. Their constructors may
   * keep the reference, but the fields declared further down, such as gameMessages, have no value
   * yet.
   */
  readonly flow: HandFlow = new HandFlow(this);
  readonly ending: HandEnd = new HandEnd(this);
  readonly actions: PlayerActions = new PlayerActions(this);
  readonly effects: TableEffects = new TableEffects(this);
  readonly status: TableStatus = new TableStatus(this);

  /**
   * The senders go through arrow functions to keep the scene as their receiver. PlayTalkEffect
   * uses no receiver and can be handed over bare.
   */
  override readonly chatGame: ChatGame = {
    sendEmotion: (index) => this.express(M.SUB_C_PLAY_EMOTION, index),
    sendPhrase: (index) => this.express(M.SUB_C_PLAY_CHAT, index),
    speak: AudioUtils.PlayTalkEffect,
  };

  /**
   * The table is built once, with the scene, but its handlers look up flow, ending and the rest
   * only when a message comes. atSeat is called during the building, so it has to stay a method:
   * an arrow field declared below would still be undefined here. Messages about one seat use
   * atSeat, which leaves out those whose chair has no seat.
   */
  protected override gameMessages: MessageTable = {
    [M.SUB_S_GAMESTART]: () => this.flow.OnSubHandStart(),
    [M.ASS_DICE]: onWhole(M.CMD_S_GameDice, (m) => this.flow.OnSubGameStart(m)),
    [M.ASS_PLAY_STYLE]: onWhole(M.CMD_S_PlayStyle, (m) => this.flow.OnSubPlayStyle(m)),
    [M.ASS_PLAYTING_USER]: onWhole(M.CMD_S_PlayingUser, (m) => this.flow.OnSubPlayingUser(m)),
    [M.ASS_BASE_POINT]: onWhole(M.CMD_S_BasePoint, (m) => this.flow.OnSubBasePoint(m)),
    [M.ASS_BANKER]: onWhole(M.CMD_S_Banker, (m) => this.flow.OnSubBanker(m)),
    [M.ASS_WALL_MAH]: onWhole(M.CMD_S_WallMah, (m) => this.flow.OnSubWallMah(m)),
    [M.ASS_MISSION_INFO]: onWhole(M.CMD_S_MissionInfo, (m) => this.flow.OnSubMissionInfo(m)),

    [M.ASS_HAND_MAH]: onWhole(M.CMD_S_HandMah, (m) => this.flow.OnSubHandMah(m)),
    [M.ASS_HAND_MAH2]: this.atSeat(M.CMD_S_HandMah2, (m, seat) => this.flow.OnSubHandMah2(m, seat)),
    [M.ASS_PLAYED_MAH]: this.atSeat(M.CMD_S_PlayedMah, (m, seat) => this.flow.OnSubPlayedMah(m, seat)),
    [M.ASS_COMBO_MAH]: this.atSeat(M.CMD_S_ComboMah, (m, seat) => this.flow.OnSubComboMah(m, seat)),
    [M.ASS_MING_MAH]: onWhole(M.CMD_S_MingMah, (m) => this.flow.OnSubMingMah(m)),
    [M.ASS_MING_MAH2]: this.atSeat(M.CMD_S_MingMah2, (m, seat) => this.flow.OnSubMingMah2(m, seat)),
    [M.ASS_HU_MAH]: this.atSeat(M.CMD_S_HuMah, (m, seat) => this.flow.OnSubHuMah(m, seat)),
    [M.ASS_GANG_MAH]: onWhole(M.CMD_S_Gang_Mah, (m) => this.flow.OnSubGangMah(m)),

    [M.SUB_S_CLOCK]: onWhole(M.CMD_S_Clock, (m) => this.flow.OnSubGameClock(m)),
    [M.ASS_PLAYING_MAH]: this.atSeat(M.CMD_S_PlayingMah, (m, seat) => this.flow.OnSubPlayingMah(m, seat)),
    [M.ASS_PLAYING_MAH_ACTION]: this.atSeat(M.CMD_S_PlayingMahAction, (m, seat) =>
      this.flow.OnSubPlayingMahAction(m, seat),
    ),
    [M.ASS_ACTION_TYPE]: this.atSeat(M.CMD_S_ActionType, (m, seat) => this.flow.OnSubActionType(m, seat)),
    [M.ASS_ACTION_POWER]: onWhole(M.CMD_S_ActionPower, (m) => this.actions.OnSubActionPower(m)),
    [M.ASS_TUOGUAN_STATE]: onWhole(M.CMD_S_TuoGuan, (m) => this.flow.OnSubTuoGuanState(m)),
    [M.ASS_USER_STATUS]: onWhole(M.CMD_S_UserStatus, (m) => this.flow.OnSubUserStatus(m)),
    [M.ASS_TING_STATE]: onWhole(M.CMD_S_TingState, (m) => this.flow.OnSubTingState(m)),
    [M.ASS_JIAO_MAH]: this.atSeat(M.CMD_S_JiaoMah, (m) => this.flow.OnSubJiaoMah(m)),
    [M.ASS_JIAO_INFO2]: onWhole(M.CMD_S_JiaoInfo2, (m) => this.flow.OnSubJiaoInfo2(m)),

    [M.ASS_HU_STATE]: onWhole(M.CMD_S_HuState, (m) => this.ending.OnSubHuState(m)),
    [M.ASS_WIN_LOSE]: onWhole(M.CMD_S_WinLose, (m) => this.ending.OnSubWinLose(m)),
    [M.SUB_S_GAMEEND]: onWhole(M.CMD_S_GameEnd, (m) => this.ending.OnSubGameEnd(m)),
    [M.SUB_S_GAMEEND2]: onWhole(M.CMD_S_GameEnd2, (m) => this.ending.OnSubGameEnd2(m)),
    [M.SUB_S_GAMEEND3]: onWhole(M.CMD_S_GameEnd3, (m) => this.ending.OnSubRoundEnd(m)),
    [M.ASS_RESP_HULOG]: onWhole(M.CMD_S_RespHuLog, (m) => this.ending.OnSubHuLog(m)),
    [M.ASS_RESP_HULOG2]: onWhole(M.CMD_S_RespHuLog2, (m) => this.ending.OnSubHuLog2(m)),
    [M.ASS_GET_GIFT]: onWhole(M.CMD_S_GetGift, (m) => this.seatOf(m.chair)?.gift.ShowGetGift(m.gift)),

    [M.SUB_C_PLAY_EMOTION]: onWhole(M.struct_play_emotion, (m) =>
      this.chat?.PlayEmotion(m._int_chair_id, m._int_index),
    ),
    [M.SUB_C_PLAY_CHAT]: onWhole(M.struct_play_chat, (m) => this.chat?.PlayChat(m._int_chair_id, m._int_index)),
    [M.SUB_S_MESSAGE]: on(M.CMD_S_Message, (m) => this.m_pTastLayer.ShowMsg(gbkText(m.szMessage))),
    [M.SUB_S_GAMERULEMESSAGE]: on(M.CMD_S_GameRuleMessage, (m) => this.status.showRule(gbkText(m.szMessage))),
  };

  /**
   * The keys are the data strings that the buttons send, some of them the Chinese labels. A button
   * whose string is changed must have its key changed too, or its press does nothing.
   */
  private readonly commands: Partial<Record<string, () => void>> = {
    准备: () => this.getReady(),
    换桌: () => this.changeTable(),
    查看详情: () => this.actions.ActionReqHuLog(),
    // The 0 asks for trusteeship to end.
    取消托管: () => this.actions.askTrusteeship(0),
    disroom: () => this.onDissroomEvent(),
    dismatch: () => this.vote.proposeForMatch(),
  };

  override onAttach() {
    super.onAttach();
    // The end layer is read inside the handler, so it is built when the first fee arrives and not
    // on attaching.
    const showFee = onWhole(CMD_GF_DiamondFee, (fee) => this.m_pEndLayer.ShowDiamondFee(fee));
    // This fee is a message of the room's frame and not of the game, so it is registered beside
    // gameMessages instead of in it.
    this.use({ messages: { [SUB_GF_DIAMOND_FEE]: showFee } });
  }

  override onLoad() {
    super.onLoad();
    setFrameRate(FRAME_RATE);
    // Until this call AudioUtils drops every sound. onDestroy undoes it with freeAudios.
    AudioUtils.init();
    g_GameData.Reset();
    // Every chair counts as playing until something says otherwise. isPlayingChair reads these
    // flags, and clearForNewTable sets them again.
    g_GameData.m_bPlayingUser.fill(true);
  }

  override onEnable() {
    super.onEnable();
    this.update_game_dress();
  }

  override onDestroy() {
    super.onDestroy();
    // From here on a late message or timer can no longer make the table heard, until another init.
    AudioUtils.freeAudios();
  }

  OnClickEvent(_sender: unknown, data: string) {
    // Data without a command is ignored.
    this.commands[data]?.();
  }

  // For the parts of the table

  /** None for a chair that the table does not have, and while the player's own chair is not known. */
  seatOf(chair: number): PlayerUI | undefined {
    // The range is tested before the conversion, so -1 or GAME_PLAYER itself never reaches it.
    // Callers have to expect undefined, as the gift message does with its question mark.
    return chair >= 0 && chair < M.GAME_PLAYER ? this.seatViews[g_GameData.GetDirectionFromChair(chair)] : undefined;
  }

  /** Takes the hand off the table. */
  Clear() {
    // The data goes first and the picture follows, so nothing below is redrawn from the hand that
    // is being removed.
    g_GameData.Reset();
    // Offers are withdrawn and the clock is stopped before the parts are emptied, so that the
    // player cannot answer for a hand that is gone.
    this.actions.withdraw();
    this.m_pClockNode.KillClock();
    const { effects, m_pInfoNode, m_pAniNode, m_pWinLoseNode, seatViews } = this;
    for (const part of [effects, m_pInfoNode, m_pAniNode, m_pWinLoseNode, ...seatViews]) part.Clear();
    ifBuilt(this, 'm_pMissionNode')?.Clear();
    this.status.readyButton.active = false;
    this.status.detailButton.active = false;
    // The players are drawn again last, after both the data and the parts have been reset.
    this.status.UpdateUser();
  }

  /** A clock has run out. In a series it stays in view. */
  OnClock() {
    // Only the clock for getting ready can send a player away, and only while the table is waiting
    // for them. In a replay the same clock merely goes out of view, unless the room is a friend or
    // match room.
    const isIdle = this.m_pClockNode._int_id === M.IDC_START && this.isAwaited;
    if (isIdle && !state._bool_replay) this.closeUnready();
    else this.m_pClockNode.node.active = isFriendRoom() || isMatchRoom();
  }

  // For the room and the table services

  /** Whatever lay on the table may be stale; the messages that follow bring all of it anew. */
  override on_game_scene_message(status: number, _watching: boolean, data: DataView, size: number) {
    this.set_game_status(status);
    // What has to outlast the sweep is remembered here, ahead of Clear, which resets g_GameData.
    // In a series between hands there are no players of a running hand to keep, but the series
    // itself.
    if (status === GS_PLAYING) this.status.rememberPlayers();
    else if (isFriendRoom() && handsPlayed() > 0) this.status.rememberSeries();
    this.Clear();
    this.status.UpdateButton();
    // An empty body brings no rule. Any other is decoded as the free scene, whatever the status,
    // because only its room text is wanted here.
    if (size) this.status.showRule(gbkText(decodeBody(M.CMD_S_StatusFree, data, size).szRoomInfo));
    // The hand itself is not in this message. For a running hand only the users are refreshed and
    // an end layer from the hand before is put away; tiles and offers come with the messages that
    // follow.
    if (status === GS_PLAYING) {
      this.status.UpdateUserEx();
      // The hand may have begun during a cut, and its dice do not come again.
      ifBuilt(this, 'm_pEndLayer')?.hide();
    }
    return true;
  }

  override on_game_user_status(user: tagUserData, chair: number, watching: boolean) {
    super.on_game_user_status(user, chair, watching);
    // The buttons are refreshed after the base class has dealt with the new status.
    this.status.UpdateButton();
  }

  override onOwnArrival(chair: number, isNewTable: boolean) {
    // All views are counted from the player's own chair, so seatOf finds the right seats only
    // after this.
    g_GameData.SetMyChair(chair);
    // On coming back to the same table the known players are kept; only a new table forgets them.
    if (isNewTable) g_GameData.forgetPlayers();
  }

  /** The room has counted a hand, or its end. */
  protected override setPlayersStatus(status: number) {
    super.setPlayersStatus(status);
    // The count of hands is redrawn after the base class has taken in the new status.
    this.m_pInfoNode.showHands();
  }

  override onSeatVacated(view: number, chair: number) {
    // The view finds the seat on the screen, while the chair is passed on for the server's
    // numbering. The two are seldom interchangeable.
    this.seatViews[view].m_pHeadNode.Clear();
    this.status.showEmptySeat(this.seatViews[view], chair);
  }

  override isPlayingChair(chair: number) {
    // A chair beyond the array has no flag and counts as not playing.
    return !!g_GameData.m_bPlayingUser[chair];
  }

  override clearForNewTable() {
    g_GameData.m_bPlayingUser.fill(true);
    this.Clear();
  }

  /**
   * Unlike Clear, this leaves the tiles and the data where they are and takes away only what the
   * player could still act on: the clock, the offers and the buttons.
   */
  override haltPlay() {
    this.m_pClockNode.KillClock();
    this.actions.withdraw();
    this.status.withdrawButtons();
  }

  /** There is no other room for the rule. */
  override giveWay(toBanner: boolean, seconds: number) {
    const { ruleLine } = this.status;
    // A fade still under way would pull against the new one. With it stopped, a banner that goes
    // while the rule is still fading out leaves the line at 255, not somewhere between.
    ruleLine.stopActions();
    ruleLine.run(act.fadeTo(seconds, toBanner ? 0 : 255));
  }

  override showToolbar(shown: boolean) {
    this.m_pToolbarLayer.active = shown;
  }

  override update_game_dress() {
    wearCloth(this.bg_sprite_298);
  }

  override shareCard(title: string, query: string) {
    // Nobody waits for the sharing, so a failure is caught here and only logged; otherwise it
    // would be an unhandled rejection.
    this.m_pWXShareLayer.wxShareFriend(title, query).catch(console.warn);
  }

  override OnPlayBtnSound() {
    AudioUtils.playMusic('btn');
  }

  UpdateUserInfo() {
    this.status.UpdateUser();
  }

  /** A winner is out of the hand, and free to go. */
  isInHand() {
    // The status alone is not enough: the hand goes on for the others after a player has won, and
    // the flag at the own chair tells the two cases apart.
    return this.get_game_status() === GS_PLAYING && !g_GameData.m_bHu[g_GameData.GetMyChair()];
  }

  override isSeriesOver() {
    return g_GameData.m_bDiss;
  }

  /** Before the first hand of a series, a guest confirms the owner's rules. */
  private getReady() {
    const isGuest = g_the_game_room._the_table_info2.dwTableOwner !== this._int_user_id;
    // The question is put only to a guest in a friend or match room with no hand played yet. The
    // owner, anybody in an ordinary room, and a guest from the second hand on get ready at once.
    if (!(isFriendRoom() || isMatchRoom()) || handsPlayed() > 0 || !isGuest) return this.on_btn_ready_ok();
    const question = `${this.rule}，是否确定继续游戏`;
    // Refusing goes through the vote and not straight out of the room.
    this.m_pDialogLayer.ask(question, ['继续游戏', this.on_btn_ready_ok], ['退出游戏', this.vote.on_btn_diss_ok]);
  }

  /**
   * An arrow field, because the dialog receives it as a bare function and a method would lose the
   * scene. The old hand is cleared before the ready message goes out, so the sweep cannot touch
   * what the server sends in answer.
   */
  private readonly on_btn_ready_ok = () => {
    this.Clear();
    this.send_ready_data();
  };

  /**
   * Emotions and phrases go out in the same record of chair and index; the sub-command alone tells
   * them apart.
   */
  private express(sub: number, _int_index: number) {
    this.send_data4(sub, new M.struct_play_emotion({ _int_chair_id: this.get_self_chair_id(), _int_index }));
  }

  /** For a message about one chair. An unknown chair skips it. */
  private atSeat<R extends WireRecord & { nChair: number }>(
    type: RecordClass<R>,
    handle: (m: R, seat: PlayerUI) => void,
  ) {
    // The seat is looked up for each message and not when the table is built, because the own
    // chair, and with it every view, may change later. The record needs an nChair; a message that
    // names its chair otherwise has to call seatOf itself.
    return onWhole(type, (message) => {
      const seat = this.seatOf(message.nChair);
      if (seat) handle(message, seat);
    });
  }
}

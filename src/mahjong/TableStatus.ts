/** What the table shows apart from the tiles: who is there, the buttons between hands, and the rule. */
import { state } from '../base/global/state.ts';
import { type tagUserData, US_OFFLINE, US_READY } from '../base/messages/def/GlobalDef.ts';
import { GS_FREE } from '../base/messages/frame/GlobalFrame.ts';
import { USER_RIGHT_ROBOT } from '../base/model/users.ts';
import { Button, Component, type Label, type Node, onApp, visibleSize } from '../engine/index.ts';
import { HN_MODE_INVITE, HN_MODE_NORMAL, HN_MODE_SIT } from '../Public/Constant.ts';
import { handsPlayed, isFriendRoom, isMatchRoom, isWatching, nicknameOf } from '../Public/table/index.ts';
import { isWeChatGame } from '../platform/index.ts';
import type { CVLMJScene } from './CVLMJScene.ts';
import { g_GameData } from './common/GameClientData.ts';
import { fitBetween } from './fitBetween.ts';
import type { PlayerUI } from './PlayerUI.ts';

/**
 * Added to the measured text width to size the backing, so a text 200 wide gets a backing of 230.
 */
const RULE_MARGIN = 30;
/** The rule's room from the west tiles, which keep to the screen's edge, to the north head. */
const RULE = { home: -16, fromEdge: 183, right: 150 };

/**
 * Buttons and heads are worked out afresh from `table` and `g_GameData`, so a change there shows
 * after the matching update method has run again. The rule's place is also renewed on each resize.
 */
export class TableStatus extends Component {
  readyButton!: Node;
  changeButton!: Node;
  detailButton!: Node;
  /** Ends the trusteeship. */
  takeOverButton!: Node;
  dissolveButton!: Node;
  dissolveMatchButton!: Node;
  /** Says where the dissolve button has gone in the mini-game runtime. */
  dissolveTip!: Node;
  ruleLine!: Node;
  ruleBack!: Node;
  rule!: Label;

  constructor(private readonly table: CVLMJScene) {
    super();
  }

  override onLoad() {
    onApp('resize', this.fitRule, this);
  }

  /**
   * Until the own user is known the buttons stay as they were. In a replay the six of
   * `withdrawButtons` go, while the dissolve tip and the look button are left untouched.
   */
  UpdateButton() {
    const { table } = this;
    const own = table.get_self_user_data();
    if (!own) return;
    if (state._bool_replay) return this.withdrawButtons();
    const isTrustee = !!g_GameData.m_bTuoGuan[g_GameData.GetMyChair()];
    // A friend room counts as a series from the start, a match room only once a hand has been
    // played. Before its first hand a match room can therefore still show the change button,
    // though disabled.
    const isSeries = isFriendRoom() || (isMatchRoom() && handsPlayed() > 0);
    const plays = !isWatching(own);
    // While the record of a series' hand is on its way the button is held back, even if
    // `isAwaited` is set.
    this.readyButton.active = table.isAwaited && !g_GameData.isRecordDue;
    this.changeButton.active = plays && table.get_game_status() === GS_FREE && !isSeries;
    this.changeButton.need(Button).enabled = !isMatchRoom();
    this.detailButton.active = (g_GameData.m_bEnd || g_GameData.m_bEnd2) && !isSeries;
    this.takeOverButton.active = isTrustee && plays;
    // This button and the tip below exclude each other: a player in a friend room gets one of
    // them, depending on the runtime.
    this.dissolveButton.active = plays && isFriendRoom() && !isWeChatGame();
    this.dissolveTip.active = plays && isFriendRoom() && isWeChatGame();
    this.dissolveMatchButton.active = plays && isMatchRoom() && !isFriendRoom();
    // For watchers, and not before the status has passed `GS_FREE`.
    table.m_applyLookBtn.node.active = !plays && table.get_game_status() > GS_FREE;
    if (isTrustee) table.actions.forgetHints();
  }

  withdrawButtons() {
    const { readyButton, changeButton, detailButton, takeOverButton, dissolveButton, dissolveMatchButton } = this;
    for (const button of [readyButton, changeButton, detailButton, takeOverButton, dissolveButton, dissolveMatchButton])
      button.active = false;
  }

  /**
   * A chair held by a watcher is drawn as empty, since `playerOn` leaves watchers out. Chairs
   * without a seat view are skipped.
   */
  UpdateUser() {
    const { table } = this;
    for (const chair of table.seats.chairs) {
      const [seat, player] = [table.seatOf(chair), this.playerOn(chair)];
      if (seat && player) showPlayer(seat, player, chair);
      else if (seat) this.showEmptySeat(seat, chair);
    }
  }

  /** Nobody can be invited into a hand that has begun. */
  UpdateUserEx() {
    for (const chair of this.table.seats.chairs) {
      const seat = this.table.seatOf(chair);
      // This asks for any user instead of going through `playerOn`, so a watcher's chair keeps its
      // head.
      if (seat && !this.table.get_user_data(chair)) seat.m_pHeadNode.node.active = false;
    }
  }

  showEmptySeat({ m_pHeadNode: head, m_pImgReady }: PlayerUI, chair: number) {
    const own = this.table.get_self_user_data();
    m_pImgReady.active = false;
    // What an empty chair offers depends on whether the own user plays or watches, so the head
    // stays hidden until that user is known.
    head.node.active = !!own && this.table.isPlayingChair(chair) && !state._bool_replay;
    if (own) head.SetMode(isWatching(own) ? HN_MODE_SIT : HN_MODE_INVITE);
  }

  /** For the results, which also name those who have left by then. */
  rememberPlayers() {
    for (const chair of this.table.seats.chairs) {
      const player = this.playerOn(chair);
      // An empty chair keeps what was stored for it before, which is how somebody who has left can
      // still be named.
      if (!player) continue;
      g_GameData.m_UserData[chair] = player;
      g_GameData.m_strNickName[chair] = nicknameOf(player.dwUserID);
    }
  }

  /** A series that has begun is played by those who sit at it. */
  rememberSeries() {
    for (const chair of this.table.seats.chairs) {
      const user = this.table.get_user_data(chair);
      // A player's chair becomes true and a vacant one false; a watcher's chair keeps its earlier
      // value.
      if (!user || !isWatching(user)) g_GameData.m_bPlayingUser[chair] = !!user;
    }
    this.rememberPlayers();
  }

  showRule(text: string) {
    this.table.rule = this.rule.text = text;
    // The text must be set before its width is read, and the backing is sized before `fitRule`
    // places it.
    this.ruleBack.width = this.rule.textWidth + RULE_MARGIN;
    this.ruleBack.active = !!text;
    this.fitRule();
    if (isFriendRoom()) this.table.m_pGameRankLayer?.showRankBtnNode(text.includes('金币') && !state._bool_replay);
  }

  private fitRule() {
    // The left limit moves with the screen, since x counts from the middle: at a width of 1280 it
    // is 183 - 640 = -457, while the right limit stays at 150.
    fitBetween(this.ruleBack, RULE.home, RULE.fromEdge - visibleSize.width / 2, RULE.right);
  }

  private playerOn(chair: number) {
    const user = this.table.get_user_data(chair);
    return user && !isWatching(user) ? user : undefined;
  }
}

function showPlayer({ m_pHeadNode: head, m_pImgReady }: PlayerUI, player: tagUserData, chair: number) {
  head.node.active = true;
  head.SetMode(HN_MODE_NORMAL);
  head.SetUserData(player);
  head.SetTing(g_GameData.m_bTing[chair]);
  m_pImgReady.active = player.cbUserStatus === US_READY;
  // Users with the robot right get neither of the signs below.
  if (player.dwUserRight & USER_RIGHT_ROBOT) return;
  // One sign at most is set, and being offline goes before trusteeship.
  if (player.cbUserStatus === US_OFFLINE) head.SetOffline();
  else if (g_GameData.m_bTuoGuan[chair]) head.SetTuGuan();
}

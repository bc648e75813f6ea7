/** The messages of a running hand. Each brings a whole list or state, so they also restore and replay a table. */
import { state } from '../base/global/state.ts';
import { GS_PLAYING } from '../base/messages/frame/GlobalFrame.ts';
import { ifBuilt } from '../engine/index.ts';
import { AudioUtils } from './AudioUtils.ts';
import type { CVLMJScene } from './CVLMJScene.ts';
import { maskText } from './common/fanMask.ts';
import { g_GameData } from './common/GameClientData.ts';
import { DANCED, PLAY_MI_YI_RULE } from './common/GameData.ts';
import { m_Logic } from './common/GameLogic.ts';
import type * as M from './common/GameMessage.ts';
import type { PlayerUI } from './PlayerUI.ts';
import { mustDiscard } from './slots.ts';

/** What a chair shows apart from its hand. */
const laidOpenBy = (chair: number) =>
  g_GameData.m_bTing[chair] === DANCED ? g_GameData.m_bJiaoMah[chair].slice(0, g_GameData.m_nJiaoCount[chair]) : [];

/**
 * Handlers store what the message says in `g_GameData` before they have the table draw it, because
 * later messages and redraws read it from there. Those that take a `PlayerUI` rely on the caller
 * to have found the seat; the others look it up with `seatOf` and skip a chair that has none.
 */
export class HandFlow {
  constructor(private readonly table: CVLMJScene) {}

  // The deal

  /** Comes before all else of a hand. A player has cleared the table by getting ready; who only looks on has not. */
  OnSubHandStart() {
    const { table } = this;
    table.set_game_status(GS_PLAYING);
    // `ifBuilt` leaves the layer alone if no result has been opened yet.
    ifBuilt(table, 'm_pEndLayer')?.hide();
    if (state._bool_replay || table.is_look_mode()) table.Clear();
    if (state._bool_replay) table.m_pInfoNode.SetBase(g_GameData.m_wBasePoint);
  }

  OnSubGameStart({ nDice1, nDice2 }: M.CMD_S_GameDice) {
    const { table } = this;
    table.status.UpdateUserEx();
    table.status.rememberPlayers();
    table.status.UpdateButton();
    // Stored because `OnDiceEnd` runs only when the animation is over and reads the throw from
    // here.
    g_GameData.m_bDice1 = nDice1;
    g_GameData.m_bDice2 = nDice2;
    table.m_pAniNode.PlayAnimate('ShaiZiClip', () => this.OnDiceEnd());
  }

  OnSubPlayStyle({ nPlayStyle }: M.CMD_S_PlayStyle) {
    g_GameData.m_nPlayStyle = nPlayStyle;
  }

  OnSubPlayingUser({ bPlaying }: M.CMD_S_PlayingUser) {
    g_GameData.m_bPlayingUser = bPlaying.map(Boolean);
    this.table.status.UpdateUser();
  }

  OnSubBasePoint({ wBasePoint }: M.CMD_S_BasePoint) {
    // Outside a hand the new base is only shown. The stored one stays that of the hand, by which
    // `HandEnd` measures how great a loss is.
    if (this.table.get_game_status() === GS_PLAYING) g_GameData.m_wBasePoint = wBasePoint;
    this.table.m_pInfoNode.SetBase(wBasePoint);
  }

  OnSubBanker({ nBanker }: M.CMD_S_Banker) {
    g_GameData.m_nBanker = nBanker;
    // A number without a seat, such as 255, is stored but marks nobody.
    this.table.seatOf(nBanker)?.m_pHeadNode.SetBanker();
  }

  OnSubWallMah({ nStart, nEnd, nWall }: M.CMD_S_WallMah) {
    g_GameData.m_nStart = nStart;
    g_GameData.m_nEnd = nEnd;
    g_GameData.m_nWallCount = nWall;
    // Takes no arguments, so the three values above must be in place first.
    g_GameData.UpdateWall();
    this.table.m_pInfoNode.SetWallCount(nWall);
  }

  OnSubMissionInfo(mission: M.CMD_S_MissionInfo) {
    const { nFanTypeGift, nFanCount, nFanCountGift, nMahType, nMahTypeGift } = mission;
    const rewards = { nFanTypeGift, nFanCount, nFanCountGift, nMahType, nMahTypeGift };
    // The stored object is changed in place rather than replaced. The fan mask is turned from its
    // wire form into text on the way.
    Object.assign(g_GameData.m_tMissionInfo, rewards, { dwFanType: maskText(mission.dwFanType) });
    this.table.m_pMissionNode.announce(g_GameData.m_tMissionInfo);
  }

  // Hands, melds and discards

  OnSubHandMah({ bMah, nCount }: M.CMD_S_HandMah) {
    const { ownTiles, m_pActionNode } = this.table;
    const own = g_GameData.GetMyChair();
    if (!this.table.seatOf(own) || nCount > bMah.length) return;
    // Read from `g_GameData`, so the ready state and the open tiles must have arrived before the
    // hand they belong to.
    const laidOpen = laidOpenBy(own);
    // The message counts the open tiles as part of the hand. They are taken out of `bMah` itself:
    // of 13 tiles with 4 laid open, 9 remain to stand.
    m_Logic.DeleteMahs(bMah, nCount, laidOpen, laidOpen.length);
    // If the count is smaller than the number laid open, the hand is empty rather than negative.
    const tiles = g_GameData.setHand(own, bMah, Math.max(0, nCount - laidOpen.length));
    ownTiles.HandMahSet(tiles, laidOpen);
    // Brings a winner's last tile back to its place when the hand is sent again. The test uses the
    // full count, with the open tiles included.
    if (g_GameData.m_bHu[own] && mustDiscard(nCount)) ownTiles.showWinningTile(tiles[tiles.length - 1]);
    m_pActionNode.refresh();
  }

  /** A replay shows the others' hands open instead, and a winner's stays open. */
  OnSubHandMah2({ nChair, nCount }: M.CMD_S_HandMah2, { m_pMahNode }: PlayerUI) {
    if (state._bool_replay || nChair === g_GameData.GetMyChair() || g_GameData.m_bHu[nChair]) return;
    // The count still includes the open tiles: 7 with 4 laid open shows three backs.
    m_pMahNode.HandMahSet2(nCount, laidOpenBy(nChair));
  }

  OnSubPlayedMah({ nChair, bMah, nCount }: M.CMD_S_PlayedMah, { m_pMahNode }: PlayerUI) {
    g_GameData.m_bPlayedMah[nChair] = bMah;
    g_GameData.m_nPlayedCount[nChair] = nCount;
    // An empty result means there is no tile to point at, and the pointer is not called.
    const newest = m_pMahNode.PlayedMahSet(bMah.slice(0, nCount));
    if (newest) this.table.effects.pointAt(newest);
  }

  OnSubComboMah({ nChair, bMah, nCount }: M.CMD_S_ComboMah, { m_pMahNode }: PlayerUI) {
    g_GameData.m_comboMah[nChair] = bMah;
    g_GameData.m_nComboCount[nChair] = nCount;
    m_pMahNode.ComboMahSet(bMah.slice(0, nCount));
  }

  OnSubMingMah({ bMah, nCount }: M.CMD_S_MingMah) {
    for (const [chair, tiles] of bMah.entries())
      this.table.seatOf(chair)?.m_pMahNode.reveal(g_GameData.setHand(chair, tiles, nCount[chair]));
  }

  OnSubMingMah2({ nChair, bMah, nCount }: M.CMD_S_MingMah2, { m_pMahNode }: PlayerUI) {
    // Outside a replay the message is dropped before anything is stored.
    if (!state._bool_replay) return;
    const tiles = g_GameData.setHand(nChair, bMah, nCount);
    if (nChair !== g_GameData.GetMyChair()) m_pMahNode.reveal(tiles);
  }

  OnSubHuMah({ nChair, bMah, nCount }: M.CMD_S_HuMah, { m_pMahNode }: PlayerUI) {
    const tiles = g_GameData.setHand(nChair, bMah, nCount);
    // The player's own hand stays standing and only its last tile is shown as the winning one, so
    // the order of `bMah` matters.
    if (nChair === g_GameData.GetMyChair()) this.table.ownTiles.showWinningTile(tiles[tiles.length - 1]);
    else m_pMahNode.reveal(tiles);
  }

  OnSubGangMah({ nGangMah }: M.CMD_S_Gang_Mah) {
    // Depends on `OnSubPlayStyle` having come first.
    if (g_GameData.m_nPlayStyle === PLAY_MI_YI_RULE) this.table.ownTiles.ShowGangMah(nGangMah);
  }

  // Turns

  OnSubGameClock({ nChair, nID, nSec }: M.CMD_S_Clock) {
    const { table } = this;
    // A chair without a seat gives −1, which matches no arrow: the clock runs with no side lit.
    table.m_pClockNode.SetClock(table.seatOf(nChair)?.view ?? -1, nID, nSec, () => table.OnClock());
  }

  OnSubPlayingMah({ nChair, bMah }: M.CMD_S_PlayingMah, { view }: PlayerUI) {
    this.table.effects.PlayMahSound(nChair, bMah);
    g_GameData.m_bPlayingMah = bMah;
    this.table.effects.PlayingMahSet(view, bMah);
    this.table.m_pActionNode.refresh();
  }

  OnSubPlayingMahAction({ dwAction, nPos }: M.CMD_S_PlayingMahAction, seat: PlayerUI) {
    this.table.effects.PlayingMahAction(seat, dwAction, nPos);
  }

  OnSubActionType({ nChair, dwActionType }: M.CMD_S_ActionType, seat: PlayerUI) {
    const user = this.table.get_user_data(nChair);
    // Without user data the voice is left out, but the animation still plays.
    if (user) AudioUtils.PlayActionEffect(user.cbGender, dwActionType);
    this.table.effects.PlayActionAnim(seat, dwActionType);
  }

  OnSubTuoGuanState({ bTuoGuan }: M.CMD_S_TuoGuan) {
    g_GameData.m_bTuoGuan = bTuoGuan.map(Boolean);
    this.table.status.UpdateButton();
    this.table.status.UpdateUser();
  }

  // Declarations and hints

  OnSubUserStatus({ dwUserStatus }: M.CMD_S_UserStatus) {
    g_GameData.m_dwUserStatus = dwUserStatus;
    for (const [chair, bits] of dwUserStatus.entries()) this.table.seatOf(chair)?.m_pHeadNode.SetUserStatus(bits);
  }

  OnSubTingState({ bState }: M.CMD_S_TingState) {
    g_GameData.m_bTing = bState;
    // Redraws only the player's own tiles. `laidOpenBy` uses the new state for another chair when
    // its next count arrives.
    this.table.ownTiles.HandMahUpdate();
    this.table.status.UpdateUser();
  }

  /** The row itself is drawn with the chair's next hand. */
  OnSubJiaoMah({ nChair, bMah, nCount, bTingMah, nTingCount }: M.CMD_S_JiaoMah) {
    g_GameData.m_bJiaoMah[nChair] = bMah;
    g_GameData.m_nJiaoCount[nChair] = nCount;
    g_GameData.m_bTingMah[nChair] = bTingMah;
    g_GameData.m_nTingCount[nChair] = nTingCount;
    this.table.ownTiles.HandMahUpdate();
  }

  OnSubJiaoInfo2(hints: M.CMD_S_JiaoInfo2) {
    g_GameData.m_tJiaoInfo2 = hints;
    this.table.ownTiles.HandMahUpdate();
  }

  private OnDiceEnd() {
    this.table.m_pInfoNode.SetDice(g_GameData.m_bDice1, g_GameData.m_bDice2);
  }
}

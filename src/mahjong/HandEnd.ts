/** Wins and payments, and the end of a hand and of a series. */
import { state } from '../base/global/state.ts';
import { GS_FREE } from '../base/messages/frame/GlobalFrame.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import { ifBuilt, inBackground } from '../engine/index.ts';
import { isFriendRoom } from '../Public/table/index.ts';
import { AudioUtils, type Noise } from './AudioUtils.ts';
import type { CVLMJScene } from './CVLMJScene.ts';
import { maskText } from './common/fanMask.ts';
import { GetFanNum } from './common/fanTable.ts';
import { g_GameData } from './common/GameClientData.ts';
import type * as M from './common/GameMessage.ts';
import { END, FANGPAO, GUAFENG, XIAYU, ZIMO } from './common/GameMessage.ts';

/** A loss of so many bases is a great win. */
const GREAT_MULTIPLE = 8;
const FINAL_SCORE_SECONDS = 5;
/** The result waits so long for the hand's record. */
const RECORD_SECONDS = 5;

function paymentNoise(kind: number, amounts: number[]): Noise | undefined {
  if (kind === GUAFENG || kind === XIAYU) return 'windy_rainy';
  if (kind !== FANGPAO && kind !== ZIMO) return undefined;
  const loss = -(amounts.findLast((amount) => amount < 0) ?? 0);
  if (loss / g_GameData.m_wBasePoint >= GREAT_MULTIPLE) return 'special_win';
  return kind === FANGPAO ? 'win_normal' : 'win_self';
}

const starsFor = (fans: number) => (fans >= 5 ? 3 : fans >= 3 ? 2 : 1);

export class HandEnd {
  constructor(private readonly table: CVLMJScene) {}

  OnSubHuState({ bHu }: M.CMD_S_HuState) {
    g_GameData.m_bHu = bHu;
    for (const [chair, hu] of bHu.entries()) this.table.seatOf(chair)?.ShowHu(hu);
    this.table.ownTiles.HandMahUpdate();
  }

  /** The payment that ends the hand shows no amounts: the hand's sums follow. */
  OnSubWinLose({ llWinLose, type }: M.CMD_S_WinLose) {
    const { effects } = this.table;
    const kind = type >= END ? type - END : type;
    for (const [chair, amount] of llWinLose.entries()) if (amount > 0) effects.announceWin(chair, kind);
    if (type >= END) return AudioUtils.playMusic('triplet');
    const noise = paymentNoise(kind, llWinLose);
    if (!inBackground()) effects.ShowWinLose(llWinLose);
    if (noise) AudioUtils.playMusic(noise);
  }

  OnSubGameEnd(end: M.CMD_S_GameEnd) {
    g_GameData.m_bEnd = true;
    g_GameData.m_tEnd = end;
    this.awaitRecord();
    this.closeHand();
  }

  OnSubGameEnd2(settlement: M.CMD_S_GameEnd2) {
    const { effects, actions, m_pWinLoseNode } = this.table;
    g_GameData.m_bEnd2 = true;
    g_GameData.m_tEnd2 = settlement;
    this.awaitRecord();
    this.closeHand();
    if (isFriendRoom()) return actions.ActionReqHuLog();

    const own = g_GameData.GetMyChair();
    const masks = settlement.dwHuType.map(maskText);
    const hasWon = settlement.nWinLoseGold[own] > 0;
    effects.fadeMiddle();
    effects.ShowWinLose(settlement.nWinLoseGold, FINAL_SCORE_SECONDS);
    effects.showCharges(settlement);
    effects.ShowFanType(masks);
    AudioUtils.playMusic(hasWon ? 'Winner' : 'Lost');
    m_pWinLoseNode.ShowWinLose(hasWon, hasWon ? starsFor(GetFanNum(masks[own])) : 0);
  }

  OnSubHuLog(log: M.CMD_S_RespHuLog) {
    const { table } = this;
    const own = table.get_self_user_data();
    if (!this.takesRecord()) return;
    if (isFriendRoom()) table.m_pEndLayer.ShowWinLoseDetail(log);
    else if (own) table.m_pWinLoseNode.ShowWinLoseDetailResHu(log, own);
  }

  OnSubHuLog2(log: M.CMD_S_RespHuLog2) {
    if (this.takesRecord()) this.table.m_pEndLayer.ShowWinLoseDetail2(log);
  }

  OnSubRoundEnd(totals: M.CMD_S_GameEnd3) {
    const { table } = this;
    if (table.is_look_mode()) return;
    g_GameData.m_bDiss = true;
    g_GameData.m_tEnd3 = totals;
    this.closeHand();
    // In a replay nobody presses on from the last hand's result to the bill.
    if (g_GameData.m_bEnd2 && !state._bool_replay) this.openResult();
    else {
      table.m_pDissRoomLayer.node.active = false;
      table.m_pEndLayer.ShowRoundEnd(totals);
    }
    g_the_game_room.finish_record_socket();
  }

  /** For what comes beside the record. Shown before it, the result could be pressed away unseen. */
  openResult() {
    if (this.isOnTable && !g_GameData.isRecordDue) this.table.m_pEndLayer.show();
  }

  /** The hand has ended, and neither the next one nor the bill has taken its place. */
  private get isOnTable() {
    return (g_GameData.m_bEnd || g_GameData.m_bEnd2) && this.table.get_game_status() === GS_FREE;
  }

  /** The end and the settlement may come apart. */
  private awaitRecord() {
    g_GameData.isRecordDue = isFriendRoom();
    if (g_GameData.isRecordDue) this.table.scheduleOnce(this.giveRecordUp, RECORD_SECONDS);
  }

  private readonly giveRecordUp = () => {
    // Without a connection nothing can be pressed, and the return clears the table.
    if (!g_GameData.isRecordDue || this.table.visit.reentry.isCutOff) return;
    this.endWait();
    if (g_GameData.m_bDiss || ifBuilt(this.table, 'm_pEndLayer')?.fee.box.active) this.openResult();
  };

  private endWait() {
    g_GameData.isRecordDue = false;
    this.table.status.UpdateButton();
  }

  /** A record that comes later would lie over what the player has gone on to. */
  private takesRecord() {
    const isTaken = this.isOnTable;
    if (isTaken) this.endWait();
    return isTaken;
  }

  private closeHand() {
    g_GameData.m_bTuoGuan[g_GameData.GetMyChair()] = false;
    this.table.set_game_status(GS_FREE);
    this.table.status.UpdateButton();
  }
}

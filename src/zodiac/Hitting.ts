/** The player's taps and mallet, and how everybody's blows, kills and gold look. The server alone decides a kill. */
import { MSG_CLICK_ANI_EVENT } from '../base/vocabulary/index.ts';
import {
  act,
  Component,
  type Figures,
  inBackground,
  noteMove,
  type Point,
  type Prefab,
  type Sprite,
} from '../engine/index.ts';
import { isWatching } from '../Public/table/index.ts';
import { AudioUtils } from './AudioUtils315.ts';
import { CoinUI, malletPicture } from './effects.ts';
import type { GameScene315 } from './GameScene315.ts';
import { g_GameData, ViewDirection } from './logic/GameClientData315.ts';
import * as M from './logic/GameMessage315.ts';
import { rankOf } from './logic/odds.ts';
import { announce } from './TileTray.ts';

const OWN_SEAT = ViewDirection.enDirectionSouth;
const SOUND_GAP = 0.1;
/** A blow's price and its winnings may be told apart. */
const SETTLING_SECONDS = 0.3;
/** The gold shows once the coins have landed. */
const SCORE_SHOW = [act.wait(1.5), act.fadeIn(1), act.wait(1), act.fadeOut(1)];

/** The seat of a blow that names nothing out of range, if this screen shows its chair. */
function seatOf(blow: M.struct_game_hit_mark | M.struct_game_hit_ani, mallet: number) {
  const seat = g_GameData.GetDirectionFromChair(blow.int_chair_id);
  const isSound = M.isHole(blow.int_index) && M.isAnimal(blow.int_mark_id) && M.isMallet(mallet);
  return isSound && seat !== ViewDirection.enDirectionError ? seat : undefined;
}

export class Hitting extends Component {
  table!: GameScene315;
  m_pImageHammer!: Sprite;
  m_pTextFontHammer!: Figures;
  /** By seat: the gold of its last kill. */
  m_pBfontScore!: Figures[];
  m_pCoinPrefab!: Prefab;
  /** From the middle of any hole. */
  m_pCoinPos!: Point[];

  readonly events = {
    [MSG_CLICK_ANI_EVENT]: (animal: number, hole: number) => this.OnClickAniEvent(animal, hole),
  };

  // The player's own seat

  OnClickAniEvent(animal: number, hole: number) {
    const { table } = this;
    const own = table.get_self_user_data();
    if (!g_GameData.m_bAutoPlay) table.autoHit.closeAim();
    if (g_GameData.m_bStopAni[hole][animal] || !own || table.visit.reentry.isCutOff) return;
    // A watcher's tap is seen by nobody else, and costs nothing.
    if (this.isSeated && own.lGold < g_GameData.price) return this.tellShortage();
    this.PlayHitAction(OWN_SEAT, animal, hole, g_GameData.m_nMalletType);
    this.sendHitAction(animal, hole);
  }

  OnClickLeft() {
    this.turnMallet(M.MALLET_COUNT - 1);
  }

  OnClickRight() {
    this.turnMallet(1);
  }

  /** Tells nobody. */
  takeMallet(mallet: number) {
    g_GameData.m_nMalletType = mallet;
    this.m_pImageHammer.load(malletPicture(mallet));
    this.m_pTextFontHammer.text = g_GameData.price;
  }

  private get isSeated() {
    const own = this.table.get_self_user_data();
    return !!own && !isWatching(own);
  }

  private turnMallet(steps: number) {
    if (!this.isSeated) return;
    this.takeMallet(((g_GameData.m_nMalletType - 1 + steps) % M.MALLET_COUNT) + 1);
    this.table.tray.ChangeMahDataByChui();
    this.SendChangeChui();
  }

  private SendChangeChui() {
    const change = { int_chair_id: this.table.get_self_chair_id(), int_chuizi_style: g_GameData.m_nMalletType };
    this.table.send_data4(M.SUB_C_CHANGE_CHUIZI, new M.struct_change_chuizi(change));
  }

  private sendHitAction(int_mark_id: number, int_index: number) {
    if (!this.isSeated) return;
    const own = { int_chair_id: this.table.get_self_chair_id(), int_MalletType: g_GameData.m_nMalletType };
    this.table.send_data4(M.SUB_C_GAME_HIT_MARK, new M.struct_game_hit_mark({ ...own, int_mark_id, int_index }));
  }

  private tellShortage() {
    const { table } = this;
    table.m_pTIpNodeComponent.notice('金币不足，请前往商城充值', () => table.LeaveGame());
    // It opens under a hammering finger.
    noteMove(table.m_pTIpNodeComponent.node);
    table.autoHit.closeAim();
  }

  // Every seat

  /** The player's own blow was shown at the tap. */
  OnGameHitMark(mark: M.struct_game_hit_mark) {
    const seat = seatOf(mark, mark.int_MalletType);
    if (seat === undefined) return;
    // The kill hides every arrow, and may be told first.
    if (!g_GameData.m_bStopAni[mark.int_index][mark.int_mark_id])
      this.table.board.holes[mark.int_index].showArrow(seat);
    if (seat !== OWN_SEAT) this.PlayHitAction(seat, mark.int_mark_id, mark.int_index, mark.int_MalletType);
  }

  OnGameHitAni(kill: M.struct_game_hit_ani) {
    const seat = seatOf(kill, kill.int_mallet_type);
    if (seat === undefined) return;
    this.table.board.holes[kill.int_index].PlayDieAction(kill.int_mark_id);
    if (seat !== OWN_SEAT) AudioUtils.playMusic(`fire${kill.int_mallet_type}`);
    AudioUtils.playMusic('coin');
    this.PlayCoinAni(seat, kill.int_index, kill.int_mark_id);
    announce(this.m_pBfontScore[seat], `+${kill.int_gold}`, SCORE_SHOW);
  }

  on_event_sub_score({ chair_id: chair, sub_score }: M.CMD_S_Sub_Score) {
    const seat = this.table.seats.find(chair);
    if (!seat) return;
    g_GameData.playerGold[chair] += sub_score;
    this.table.headNode[seat.view].setPlayerGold(g_GameData.playerGold[chair]);
    if (seat.isOwn) this.scheduleOnce(this.reviewPurse, SETTLING_SECONDS);
  }

  private reviewPurse() {
    if (g_GameData.playerGold[g_GameData.GetMyChair()] < g_GameData.price) this.tellShortage();
  }

  private PlayHitAction(seat: number, animal: number, hole: number, mallet: number) {
    this.table.board.holes[hole].showHit(seat, animal, mallet);
    if (seat !== OWN_SEAT || !g_GameData.m_bPlayEffect) return;
    AudioUtils.playMusic(`fire${mallet}`);
    g_GameData.m_bPlayEffect = false;
    this.scheduleOnce(this.allowSound, SOUND_GAP);
  }

  private allowSound() {
    g_GameData.m_bPlayEffect = true;
  }

  private PlayCoinAni(seat: number, hole: number, animal: number) {
    // They would wait for the page to show again, and then fly all at once.
    if (inBackground()) return;
    const { node, table } = this;
    const head = node.toLocal(table.headNode[seat].node.toWorld());
    for (const spot of g_GameData.GetArrNumber(rankOf(animal).coins)) {
      const start = node.toLocal(table.board.holes[hole].node.toWorld(this.m_pCoinPos[spot]));
      const coin = node.add(this.m_pCoinPrefab()).need(CoinUI);
      coin.PlayAnimate(start, head, 0.01 * spot);
    }
  }
}

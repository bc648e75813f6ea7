/** The result panel of a series: after each hand its rows, at the end the bill, and once the owner's fee. */
import { state } from '../../base/global/state.ts';
import type { CMD_GF_DiamondFee } from '../../base/messages/frame/GlobalFrame.ts';
import { rankWinLose } from '../../base/model/rankWinLose.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { Component, type Label, type Node, now, type Sprite } from '../../engine/index.ts';
import { billText } from '../../Public/bill/billText.ts';
import { keepResult } from '../../Public/bill/keepResult.ts';
import { material, RED_ON_DARK } from '../../Public/kit/index.ts';
import { isMatchRoom } from '../../Public/table/index.ts';
import { isIOS } from '../../platform/index.ts';
import type { CVLMJScene } from '../CVLMJScene.ts';
import { type FanMask, hasFan, isEmptyMask, maskText } from '../common/fanMask.ts';
import { fanCount, GetFanName } from '../common/fanTable.ts';
import { g_GameData } from '../common/GameClientData.ts';
import {
  type CMD_S_GameEnd3,
  type CMD_S_RespHuLog,
  type CMD_S_RespHuLog2,
  GAME_PLAYER,
} from '../common/GameMessage.ts';
import { gameName } from '../gameName.ts';
import { NAMELESS, showMark } from '../HeadNodeUI.ts';
import type { EndNode } from './EndNode.ts';

export type Page = 'hand' | 'bill';

const GREEN = material.leaf.light;
const MEDALS = ['first', 'second', 'third', 'fourth'];

const isPlaying = (chair: number) => !!g_GameData.m_bPlayingUser[chair];
/** The previous player, the next, the opposite one, and the player's own chair. */
const seatOrder = () => [1, 3, 2, 0].map((step) => (g_GameData.GetMyChair() + step) % GAME_PLAYER).filter(isPlaying);
const scoreOf = (chair: number) => g_GameData.m_tEnd2.nWinLoseGold[chair];

function logoOf(mask: FanMask) {
  if (hasFan(mask, 'HT_HU_ZIMO')) return 'mahjong/rezimo';
  if (hasFan(mask, 'HT_HU_CHAHUAZHU')) return 'mahjong/chz';
  return hasFan(mask, 'HT_HU_CHAJIAO') ? 'mahjong/cdj' : 'mahjong/rehu';
}

export class EndLayer extends Component {
  static override id = 'EndLayer';

  table!: CVLMJScene;
  m_pImgBack!: Node;
  /** Keeps the table out of the bill's picture. */
  backdrop!: Node;
  logo!: Sprite;
  info!: Label;
  buttons!: Node;
  fee!: { box: Node; paid: Label; usual: Label; line: Node };
  erweima!: Node;
  gamename!: Label;
  /** Replaces the rows by empty ones for these chairs, and fits the panel to them. */
  layRows!: (page: Page, chairs: number[]) => EndNode[];

  m_strBill = '';

  /** A sheet of two rows would leave the lower edge of the table's own button in view. */
  override onEnable() {
    this.table.freeButtons.active = false;
  }

  override onDisable() {
    this.table.freeButtons.active = true;
  }

  /** In seat order. The player's own row, if without a mark, tells how those who paid for the win had declared. */
  ShowWinLoseDetail(log: CMD_S_RespHuLog) {
    const counts = log.nHuType.map((mask) => (isEmptyMask(mask) ? undefined : fanCount(mask)));
    const rows = this.showHands(log, seatOrder(), counts, log.nWinLose);
    const own = g_GameData.GetMyChair();
    for (const [, factor] of payersOf(log)) rows.get(own)?.mark(g_GameData.m_bTing[own] || factor / 2, GREEN);
  }

  /** In the server's order. Who paid for the player's win is marked on their own row. */
  ShowWinLoseDetail2(log: CMD_S_RespHuLog2) {
    const chairs = [...new Set(log.bHuOrder)].filter(isPlaying);
    const counts = log.nFanNum.map((count) => count || undefined);
    const rows = this.showHands(log, chairs, counts, scoreOf(g_GameData.GetMyChair()));
    for (const [chair, factor] of payersOf(log)) rows.get(chair)?.mark(factor / 2, GREEN);
  }

  ShowRoundEnd({ nWinLose, nTime }: CMD_S_GameEnd3) {
    const { dwTableOwner, pass } = g_the_game_room._the_table_info2;
    // It takes the place of the hand's end, whose record may still be on the way.
    g_GameData.m_bEnd = g_GameData.m_bEnd2 = false;
    const [chairs, ranking] = [seatOrder(), rankWinLose(nWinLose, g_GameData.m_bPlayingUser)];
    for (const [at, row] of this.layRows('bill', chairs).entries()) {
      const chair = chairs[at];
      row.showPlayer(chair);
      row.m_pHeadNodeUI.SetRoomMaster(g_GameData.m_UserData[chair].dwUserID === dwTableOwner);
      row.showScore(nWinLose[chair]);
      row.showLogo(`textures/lobby/rank/${MEDALS[ranking.indexOf(chair)]}`);
    }
    const names = chairs.map((chair) => g_GameData.m_strNickName[chair] || NAMELESS);
    const totals = chairs.map((chair) => nWinLose[chair]);
    this.m_strBill = billText(gameName(), new Date(now()), names, totals);
    this.info.text = `${isMatchRoom() ? '小组赛编号' : '房号'}：${pass}局号：${nTime}`;
    this.gamename.text = `${gameName()}战绩：`;
    this.fee.box.active = false;
    showMark(this.logo, 'textures/scmj/roundEnd');
    if (isMatchRoom()) this.offer('ButtonDissMatch', 'ButtonCopyBillMatch');
    else this.offer('ButtonDiss', isIOS() ? 'ButtonCopyBillH5' : 'ButtonCopyBill');
  }

  /** It comes with a hand's result, whenever it is told. The bill has no room for it. */
  ShowDiamondFee({ diamond, orig }: CMD_GF_DiamondFee) {
    const { box, paid, usual, line } = this.fee;
    box.active = !this.m_strBill;
    paid.text = `x${diamond}`;
    usual.text = `x${orig}`;
    usual.node.active = line.active = diamond !== orig;
    if (!this.node.active) this.table.ending.openResult();
  }

  /** With the one way on from a hand. Getting ready would wipe the bill, so a finished series never offers it. */
  show() {
    // A replay goes on by itself, and lets no touch through.
    if (state._bool_replay) this.offer();
    else if (this.table.isSeriesOver()) this.offer(isMatchRoom() ? 'ButtonBillMatch' : 'ButtonBill');
    else this.offer(this.table.is_look_mode() ? 'ButtonWatch' : 'ButtonReady');
  }

  /** The rows go too: the fee or the series' end may show the panel without the next hand's record. */
  hide() {
    // A fee that nobody has seen yet waits on.
    if (!this.node.active) return;
    this.node.active = this.fee.box.active = this.logo.node.active = false;
    this.layRows('hand', []);
  }

  OnClickEvent(_sender: unknown, data: string) {
    const { table } = this;
    if (data === '准备' || data === '继续观看') this.hide();
    if (data === '准备') return table.OnClickEvent(null, data);
    if (data === '查看账单' || data === '查看比赛账单') this.ShowRoundEnd(g_GameData.m_tEnd3);
    if (data === '解散房间' || data === '解散小组赛') table.on_btn_return_ok();
    if (data === '复制账单' || data === '复制比赛账单')
      keepResult(table, { panel: this.m_pImgBack, pose: this.pose, text: this.m_strBill });
  }

  /** In the picture, the code and its caption stand where the buttons are. */
  readonly pose = (isPosing: boolean) => {
    this.erweima.active = this.gamename.node.active = this.backdrop.active = isPosing;
    this.buttons.active = !isPosing;
  };

  private offer(...names: string[]) {
    for (const button of this.buttons.children) button.active = names.includes(button.name);
    this.node.active = true;
  }

  /** What both views of a hand have. Gives the rows by chair. */
  private showHands(log: CMD_S_RespHuLog, chairs: number[], counts: (number | undefined)[], ownResult: number) {
    const own = g_GameData.GetMyChair();
    const rows = new Map(this.layRows('hand', chairs).map((row, at) => [chairs[at], row]));
    for (const [chair, row] of rows) {
      const [mask, ting] = [log.nHuType[chair], g_GameData.m_bTing[chair]];
      // The record is the player's account: another chair's fans are below 0 where the player paid it.
      const hasWon = chair === own ? log.nHuFan[own] > 0 : log.nHuFan[chair] < 0;
      row.showPlayer(chair);
      row.showFans(GetFanName(maskText(mask)), counts[chair]);
      row.showScore(scoreOf(chair));
      row.ComboMahSet(g_GameData.m_comboMah[chair].slice(0, g_GameData.m_nComboCount[chair]));
      row.MingMahSet(g_GameData.handOf(chair));
      if (hasWon) row.showLogo(logoOf(mask));
      if (chair === own) row.mark(ting);
      else if (hasWon) row.mark(ting, RED_ON_DARK);
    }
    this.info.text = '';
    showMark(this.logo, `textures/scmj/mission/${ownResult >= 0 ? 'win' : 'lost'}`);
    this.show();
    return rows;
  }
}

/** Who paid for the player's win, in seat order, each with the factor of their declaration. */
function payersOf({ nHuFan, bTing }: CMD_S_RespHuLog) {
  const own = g_GameData.GetMyChair();
  const others = nHuFan[own] > 0 ? seatOrder().filter((chair) => chair !== own) : [];
  return others.map((chair) => [chair, bTing[own][chair]]).filter(([, factor]) => factor > 0);
}

/** The bill that closes a series at either landlord table. */
import { state } from '../base/global/state.ts';
import { rankWinLose } from '../base/model/rankWinLose.ts';
import { showWornFrame } from '../base/pictures/userLook.ts';
import { g_the_game_room } from '../base/room/class_game_room.ts';
import type { baseHeadNodeImgUI } from '../baseHeadImg/baseHeadNodeImgUI.ts';
import { type ClipPlayer, Component, type Label, type Node, now, rgb, type Sprite } from '../engine/index.ts';
import { billText, signed } from '../Public/bill/billText.ts';
import { keepResult } from '../Public/bill/keepResult.ts';
import { palette } from '../Public/kit/index.ts';
import { ToolUtils } from '../Public/ToolUtils.ts';
import { dressOf, enteredKind } from '../Public/table/index.ts';
import { showMembership } from '../Public/table/memberLook.ts';
import { isIOS } from '../platform/index.ts';
import type { LandlordScene } from './LandlordScene.ts';

/** One chair's part of the bill. */
export interface EndPanel {
  name: Label;
  total: Label;
  win: Sprite;
  /**
   * Lit only behind the highest total, and only if that is a gain.
   */
  rays: Node;
  head: baseHeadNodeImgUI;
  /**
   * The plain frame, for a head that wears neither a picture nor an animation.
   */
  headFrameNode: Node;
  m_pImgTKX: Sprite;
  m_pTKXAni: ClipPlayer;
  m_pVipInfoBg: Sprite;
  m_pTxtVipLevel: Label;
}

const NAME_COLOR = rgb(255, 255, 0);
const NAME_WIDTH = 210;
/**
 * By rank, best first. The length also tells the table for three from the table for two.
 */
const MEDALS = ['textures/lobby/rank/first', 'textures/lobby/rank/second', 'textures/lobby/rank/third'];
/** More digits than these are set smaller. */
const WIDEST_TOTAL = 7;

/** By chair: a medal for each of three, or the mark of the one who has won most of two. */
function marksOf(totals: number[]) {
  const ranking = rankWinLose(
    totals,
    totals.map(() => true),
  );
  // `ranking` lists chairs by place, so a chair's position in it picks the medal. With totals of
  // -20, 50 and -30 it is 1, 0, 2: chair 1 gets the first medal, chair 0 the second.
  if (totals.length === MEDALS.length) return totals.map((_, chair) => MEDALS[ranking.indexOf(chair)]);
  // At 0 to 0 nobody is marked.
  return totals.map((total, chair) => (chair === ranking[0] && total > 0 ? 'bill/winner' : undefined));
}

export class EndLayer extends Component {
  table!: LandlordScene;
  /** By chair. */
  endPanel!: EndPanel[];
  panel!: Node;
  info!: Label;
  buttons!: Node;
  copyBtn!: Node;
  copyBtnH5!: Node;
  erweima!: Node;
  gamename!: Label;
  /** Only the table for three has one. */
  m_strBill: string | undefined;

  /**
   * Fills and opens the bill from the final scores, by chair. The number of panels decides which
   * table this is, and with it the caption, the marks and whether there is a text to copy.
   */
  ShowRoundEnd({ nWinLoseScore, nTime }: { nWinLoseScore: number[]; nTime: number }) {
    const { table, endPanel } = this;
    const isForThree = endPanel.length === 3;
    const gameName = state.m_MapGameName.find(enteredKind()) ?? (isForThree ? '三人斗地主' : '二人斗地主');
    // Scores beyond the panels are cut off here, so that they count neither for the marks nor for
    // the highest total.
    const totals = nWinLoseScore.slice(0, endPanel.length);
    const names = totals.map((_, chair) => table.client.m_strNickName[chair] ?? '');
    const marks = marksOf(totals);
    this.node.active = true;
    for (const [chair, part] of endPanel.entries()) {
      ToolUtils.nameToShort(names[chair], part.name, NAME_WIDTH);
      // Equal winners share the rays: 30, 30 and -60 light chairs 0 and 1. If all have 0, none is
      // lit.
      showTotal(part, totals[chair], marks[chair], totals[chair] > 0 && totals[chair] === Math.max(...totals));
      this.showUser(part, chair);
    }
    this.m_strBill = isForThree ? billText(gameName, new Date(now()), names, totals) : undefined;
    this.info.text = isForThree ? gameName : `房号: ${g_the_game_room._the_table_info2.pass}, 局号: ${nTime}`;
    this.gamename.text = `${gameName}战绩：`;
    // Exactly one of the two copy buttons shows; this one needs both the table for three and iOS.
    this.copyBtnH5.active = isForThree && isIOS();
    this.copyBtn.active = !this.copyBtnH5.active;
  }

  OnClickEvent(_event: unknown, tag: string) {
    if (tag === 'delete') this.table.on_btn_return_ok();
    // `pose` is handed over so that the layer can be rearranged for the picture and put back. The
    // text is undefined at the table for two.
    if (tag === 'copy') keepResult(this.table, { panel: this.panel, pose: this.pose, text: this.m_strBill });
  }

  /** In the picture, the code and its caption stand where the buttons are. */
  readonly pose = (isPosing: boolean) => {
    // An arrow function, because `keepResult` receives it detached from the layer and `this` must
    // still hold.
    this.erweima.active = this.gamename.node.active = isPosing;
    this.buttons.active = !isPosing;
  };

  private showUser(part: EndPanel, chair: number) {
    const user = this.table._ptr_user_data[chair];
    part.name.node.color = NAME_COLOR;
    // With no user data for the chair the head stays as it was; name, colour and total are set
    // regardless.
    if (!user) return;
    part.head.SetUserData(user);
    showWornFrame(dressOf(user.dwUserID), part.m_pImgTKX, part.m_pTKXAni);
    // Has to follow `showWornFrame`, since it reads which of the two nodes are active.
    part.headFrameNode.active = !part.m_pImgTKX.node.active && !part.m_pTKXAni.node.active;
    showMembership(user.dwUserID, part.m_pVipInfoBg, part.m_pTxtVipLevel, part.name, NAME_COLOR);
  }
}

function showTotal({ total: label, win, rays }: EndPanel, total: number, mark: string | undefined, isBest: boolean) {
  label.text = signed(total);
  label.node.color = total >= 0 ? palette.lacquer : palette.jade;
  // The length includes any sign. Up to seven characters keep full size, and eight shrink to 7/8,
  // or 0.875.
  label.node.scale = Math.min(1, WIDEST_TOTAL / label.text.length);
  rays.active = isBest;
  win.node.active = !!mark;
  if (mark) win.load(mark);
}

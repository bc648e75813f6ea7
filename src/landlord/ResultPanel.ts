/** The result of a hand: who won what, and why it was so much. */

import { state } from '../base/global/state.ts';
import { CopyAndOpenWX } from '../base/host/interfaceHelpers.ts';
import type { tagUserData } from '../base/messages/def/GlobalDef.ts';
import { showWornFrame } from '../base/pictures/userLook.ts';
import type { baseHeadNodeImgUI } from '../baseHeadImg/baseHeadNodeImgUI.ts';
import { type ClipPlayer, Component, type Label, type Node, rgb, type Sprite } from '../engine/index.ts';
import { ToolUtils } from '../Public/ToolUtils.ts';
import { dressOf, enteredKind, isFriendRoom } from '../Public/table/index.ts';
import { showMembership } from '../Public/table/memberLook.ts';
import { isWeChatGame } from '../platform/index.ts';
import { AudioUtils } from './AudioUtils.ts';
import type { LandlordScene } from './LandlordScene.ts';
import { starsOf } from './logic/result.ts';
import type { ClockFace } from './TableClock.ts';

const [GAIN, LOSS, NAME_COLOR] = [rgb(250, 216, 0), rgb(166, 252, 155), rgb(255, 255, 255)];
/** What a line has for the name, the badge behind it and the figure. */
const [LINE_WIDTH, BADGE_WIDTH] = [290, 54];

/** One player's line. */
export interface ResultRow {
  nickName: Label;
  score: Label;
  scoreIcon: Node;
  goldIcon: Node;
  landlordHat: Node;
  baseHeadNodeUI: baseHeadNodeImgUI;
  m_pImgTKX: Sprite;
  m_pTKXAni: ClipPlayer;
  m_pVipInfoBg: Sprite;
  m_pTxtVipLevel: Label;
}

/** The mini-game's card is a link itself. */
function share({ client, m_pTastLayer }: LandlordScene) {
  const game = state.m_MapGameName.find(enteredKind()) ?? '斗地主';
  const address = isWeChatGame() ? '' : `\n${state.HTTP_H5_SHARE_URL}`;
  CopyAndOpenWX(`我在${game}打了一局${client.m_nGameMul}倍的牌，快来一起玩！${address}`, m_pTastLayer);
}

function showUser({ baseHeadNodeUI, nickName, ...row }: ResultRow, user: tagUserData) {
  baseHeadNodeUI.SetUserData(user);
  showWornFrame(dressOf(user.dwUserID), row.m_pImgTKX, row.m_pTKXAni);
  showMembership(user.dwUserID, row.m_pVipInfoBg, row.m_pTxtVipLevel, nickName, NAME_COLOR);
}

export class ResultPanel extends Component {
  /** By view seat. */
  rows!: ResultRow[];
  imgWin!: Node;
  imgLose!: Node;
  /** One, two and three stars. */
  imgStars!: Node[];
  /** Rays and confetti. */
  celebration!: Node[];
  /** The names and values of the breakdown's lines. */
  textm!: Label[];
  textmul!: Label[];
  basePoint!: Label;
  beiNum!: Label;
  /** What the player has left, and its signs for gold and for score. */
  shengNum!: Label;
  shengGold!: Node;
  shengFen!: Node;
  shareBtn!: Node;
  readyBtn!: Node;
  /** In the place of the two others after the last hand of a series. */
  billBtn!: Node;
  closeBtn!: Node;
  /** Repeats the player's clock, which the panel covers. */
  clock!: ClockFace;

  scene: LandlordScene | undefined;

  /** The table's own buttons lie where the play button was, and must not catch a late tap. */
  override onEnable() {
    if (this.scene) this.scene.freeButtons.active = false;
  }

  override onDisable() {
    if (this.scene) this.scene.freeButtons.active = true;
  }

  /** Also when the series ends while the panel is open. */
  showButtons(scene: LandlordScene) {
    const isSeriesPlayed = scene.isSeriesPlayed();
    this.readyBtn.active = !scene.isWatching && !isSeriesPlayed && !state._bool_replay;
    this.billBtn.active = isSeriesPlayed && !state._bool_replay;
    this.closeBtn.active = !isSeriesPlayed;
  }

  /** `lines` are the names and values of what made the multiple. */
  protected show(lines: string[][], offersSharing: boolean, scene: LandlordScene) {
    const stars = starsOf(scene.client);
    this.scene = scene;
    this.node.active = true;
    for (const [view, row] of this.rows.entries()) this.showPlayer(row, view, scene);
    this.showBreakdown(lines, scene);
    this.showStars(stars);
    this.showButtons(scene);
    this.shengGold.active = !isFriendRoom();
    this.shengFen.active = isFriendRoom();
    this.shareBtn.active = offersSharing && !scene.isWatching && !state._bool_replay;
    AudioUtils.playWinOrLose(stars > 0);
  }

  OnClickEvent(_sender: unknown, data: string) {
    if (data === 'close') this.node.active = false;
    if (data === 'ready') this.scene?.hands.playOn();
    if (data === 'share' && this.scene) share(this.scene);
  }

  private showPlayer(row: ResultRow, view: number, scene: LandlordScene) {
    const player = scene.seats.playerAt(view);
    const name = scene.client.m_strNickName[scene.switch_to_chair_id(view)] ?? '';
    const result = (isFriendRoom() ? scene.client.m_nWinLoseScore : scene.client.m_nWinLoseGold)[view];
    row.score.text = result;
    row.score.color = result > 0 ? GAIN : LOSS;
    row.scoreIcon.active = isFriendRoom();
    row.goldIcon.active = !isFriendRoom();
    row.landlordHat.active = scene.seatOf(scene.client.m_nBanker)?.view === view;

    if (player) showUser(row, player);
    const room = LINE_WIDTH - row.score.textWidth - (row.m_pVipInfoBg.node.active ? BADGE_WIDTH : 0);
    ToolUtils.nameToShort(name, row.nickName, room);
  }

  private showBreakdown(lines: string[][], scene: LandlordScene) {
    for (const slot of this.textm.keys()) [this.textm[slot].text, this.textmul[slot].text] = lines[slot] ?? ['', ''];
    this.beiNum.text = scene.client.m_nGameMul;
    this.basePoint.text = scene.client.m_nBasePoint;
  }

  private showStars(stars: number) {
    this.imgLose.active = stars === 0;
    for (const node of [this.imgWin, ...this.celebration]) node.active = stars > 0;
    for (const [i, node] of this.imgStars.entries()) node.active = i + 1 === stars;
  }
}

/** Taps the chosen animals at a steady pace, for as long as the player's membership allows. */
import { getVIPLevel } from '../base/global/ownUser.ts';
import { MSG_CLICK_AUTO_SURE } from '../base/vocabulary/index.ts';
import { Component, type Figures, type Node, type Sprite } from '../engine/index.ts';
import type { AutoCollectionLayer } from './AutoCollectionLayer.ts';
import type { Hitting } from './Hitting.ts';
import { autoHitSeconds, g_GameData } from './logic/GameClientData315.ts';

const PACE_SECONDS = 0.3;
const TENTHS = 10;

export class AutoHit extends Component {
  hitting!: Hitting;
  m_pAutoColletionLayer!: AutoCollectionLayer;
  /** The badge, with the clock on it. */
  m_pZdzNode!: Node;
  aim_clock!: Sprite;
  aim_clock_label!: Figures;
  explanation!: Node;

  private sfTimer = 0;
  /** Whole seconds left, and the tenths that are gone of the running one. */
  private clockTotalTime = 0;
  private clockRunTime = 0;

  readonly events = { [MSG_CLICK_AUTO_SURE]: () => this.onClickAutoSure() };

  /** One tap at most, however long the frame was. */
  override update(dt: number) {
    if (!g_GameData.m_bAutoPlay) return;
    this.sfTimer += dt;
    if (this.sfTimer < PACE_SECONDS) return;
    this.sfTimer %= PACE_SECONDS;
    if (g_GameData.aim()) this.hitting.OnClickAniEvent(g_GameData.m_nMarkId, g_GameData.m_nHoleId);
  }

  /** The table's button. */
  open() {
    if (g_GameData.m_bAutoPlay) this.explanation.active = true;
    else this.m_pAutoColletionLayer.ShowLayer(true);
  }

  closeAim() {
    this.unschedule(this.onUpdateAimClock);
    this.m_pZdzNode.active = this.explanation.active = g_GameData.m_bAutoPlay = false;
    g_GameData.m_nVecAutoAni = [];
    g_GameData.dropTarget();
  }

  private onClickAutoSure() {
    this.closeAim();
    g_GameData.m_nVecAutoAni = this.m_pAutoColletionLayer.chosen;
    g_GameData.aimKeepTime = autoHitSeconds(getVIPLevel());
    if (!g_GameData.m_nVecAutoAni.length) return;
    this.m_pZdzNode.active = g_GameData.m_bAutoPlay = true;
    this.clockTotalTime = g_GameData.aimKeepTime;
    this.clockRunTime = 0;
    this.showClock();
    this.schedule(this.onUpdateAimClock, 1 / TENTHS);
  }

  private onUpdateAimClock() {
    this.clockRunTime = (this.clockRunTime + 1) % TENTHS;
    if (!this.clockRunTime) this.clockTotalTime -= 1;
    this.showClock();
    if (!this.clockTotalTime) this.closeAim();
  }

  private showClock() {
    this.aim_clock_label.text = this.clockTotalTime;
    this.aim_clock_label.node.scale = this.clockTotalTime >= 1000 ? 0.8 : 1;
    this.aim_clock.fill = (this.clockTotalTime - this.clockRunTime / TENTHS) / g_GameData.aimKeepTime;
  }
}

/** Taps the chosen animals at a steady pace, for as long as the player's membership allows. */
import { getVIPLevel } from '../base/global/ownUser.ts';
import { MSG_CLICK_AUTO_SURE } from '../base/vocabulary/index.ts';
import { Component, type Node } from '../engine/index.ts';
import type { AimClock } from '../Public/table/AimClock.ts';
import type { AutoCollectionLayer } from './AutoCollectionLayer.ts';
import type { Hitting } from './Hitting.ts';
import { autoHitSeconds, g_GameData } from './logic/GameClientData315.ts';

const PACE_SECONDS = 0.3;

export class AutoHit extends Component {
  hitting!: Hitting;
  m_pAutoColletionLayer!: AutoCollectionLayer;
  /** On the badge, which shows while it runs. */
  aim_clock!: AimClock;
  explanation!: Node;

  private sfTimer = 0;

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
    this.aim_clock.stop();
    this.explanation.active = g_GameData.m_bAutoPlay = false;
    g_GameData.m_nVecAutoAni = [];
    g_GameData.dropTarget();
  }

  private onClickAutoSure() {
    this.closeAim();
    g_GameData.m_nVecAutoAni = this.m_pAutoColletionLayer.chosen;
    g_GameData.aimKeepTime = autoHitSeconds(getVIPLevel());
    if (!g_GameData.m_nVecAutoAni.length) return;
    g_GameData.m_bAutoPlay = true;
    this.aim_clock.run(g_GameData.aimKeepTime, () => this.closeAim());
  }
}

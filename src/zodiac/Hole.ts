/** One hole: its animal rises, stands, is hit, and dies or sinks. */
import { act, Component, inBackground, type Node } from '../engine/index.ts';
import { type AniNode, type AniNodeDown, type AniNodeUp, hitClip, type OneShot, standClip } from './AniNodes.ts';
import type { ChuiZiUI } from './effects.ts';
import { g_GameData } from './logic/GameClientData315.ts';

const FLASH = [act.fadeOut(0.2), act.fadeIn(0.4), act.fadeOut(0.2)];

export class Hole extends Component {
  number = 0;
  animals!: AniNode[];
  up!: AniNodeUp;
  down!: AniNodeDown;
  die!: OneShot;
  /** By seat. */
  arrows!: Node[];
  mallets!: ChuiZiUI[];

  PlayStandAction(animal: number) {
    this.animals[animal].PlayAnimate(standClip(animal));
    g_GameData.m_bStandAni[this.number][animal] = true;
  }

  PlayUpAction(animal: number) {
    this.vacate();
    this.up.carry(animal);
  }

  PlayDownAction(animal: number) {
    this.vacate();
    this.down.carry(animal);
  }

  /** Whatever the animal was doing, also before it has risen. */
  PlayDieAction(animal: number) {
    g_GameData.m_bStopAni[this.number][animal] = true;
    this.vacate();
    this.die.PlayAnimate();
    this.showArrow();
  }

  /** The animal that the hole holds by then rises. */
  riseAfter(pause: number) {
    if (inBackground()) this.rise();
    else this.scheduleOnce(this.rise, pause);
  }

  showHit(seat: number, animal: number, mallet: number) {
    this.mallets[seat].ChangeChuiZiStyle(mallet);
    this.mallets[seat].PlayAnimate();
    this.animals[animal].PlayAnimate(hitClip(animal));
  }

  /** Flashes that of one seat, and hides the others. */
  showArrow(seat?: number) {
    for (const [owner, arrow] of this.arrows.entries()) {
      arrow.active = owner === seat && !inBackground();
      arrow.stopActions();
      arrow.opacity = 150;
      if (arrow.active) arrow.run(FLASH);
    }
  }

  clear() {
    this.vacate();
    this.showArrow();
    for (const { node } of [this.die, ...this.mallets]) node.active = false;
  }

  /** No animal shows, and none is on its way. */
  private vacate() {
    this.unschedule(this.rise);
    for (const { node } of [...this.animals, this.up, this.down]) node.active = false;
    g_GameData.m_bStandAni[this.number].fill(false);
  }

  private rise() {
    this.PlayUpAction(g_GameData.m_nTotalData[this.number]);
  }
}

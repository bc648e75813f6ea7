/** The bullets of all four cannons: the others' shots, stepping, the hit test, and the nets. */
import { Component, type Node, onApp, times, visibleSize } from '../engine/index.ts';
import type { Bullet } from './Bullet.ts';
import type { Cannon } from './Cannon.ts';
import type { Fish } from './Fish.ts';
import { FishAudioUtils } from './FishAudioUtils.ts';
import type { GameScene311 } from './GameScene311.ts';
import { GameData } from './logic/GameData311.ts';
import { isChair, isLevel, PRESTRAIN_EACH_BULLET_CNT } from './logic/GameDefine311.ts';
import * as M from './logic/GameMessage311.ts';
import { HitTest } from './logic/HitTest.ts';
import { type Shot, STEP_SECONDS } from './logic/shots.ts';
import { handBack } from './pools.ts';
import { bulletPrefab } from './prefabs/pooled.ts';

/**
 * Seconds between two hit tests. The bullets step on their own clock, STEP_SECONDS.
 */
const TEST_SECONDS = 0.1;

export class Battery extends Component {
  table!: GameScene311;
  bulletLayer!: Node;

  /** Those that were fired straight, in the order of firing, and their places. */
  readonly keepBullets: Bullet[] = [];
  /**
   * Runs parallel to keepBullets: shots[i] belongs to keepBullets[i], so both must be pushed and
   * spliced together. The hit test is filled from this list.
   */
  private readonly shots: Shot[] = [];
  private hitTest = new HitTest<Fish>(visibleSize);
  private isStepping = false;
  private sinceStep = 0;

  override onLoad() {
    for (const cannon of this.table.cannons)
      cannon.bulletPool = times(PRESTRAIN_EACH_BULLET_CNT, () => bulletPrefab(this.bulletLayer, cannon.cannonId));
    onApp('resize', this.onResize, this);
  }

  /** From the first playing scene on. */
  begin() {
    // Before this the time for steps does not grow and no hit is tested, though update already
    // draws.
    this.isStepping = true;
    this.schedule(this.checkCollide, TEST_SECONDS);
  }

  /** Straight on, or with a fish at the place where that is now. Says whether a bullet has gone. */
  fire(cannon: Cannon, fish?: Fish) {
    // The turn comes first, because doFire takes the bullet's bearing from the barrel.
    if (fish) cannon.setCannonByPoint(fish);
    // The aim is a copy of the place and the id. The bullet flies to that point even if the fish
    // swims on, and the pooled object may carry another id when it arrives.
    if (!cannon.doFire(fish && { x: fish.x, y: fish.y, fishId: fish.fishId })) return false;
    if (fish) return true;
    // doFire has just put the bullet at the end of the list. Aimed ones are left out of
    // keepBullets, as they neither step nor collide.
    const bullet = cannon.runningBullet[cannon.runningBullet.length - 1];
    this.keepBullets.push(bullet);
    this.shots.push(bullet.shot);
    return true;
  }

  /**
   * An angle that is not a finite number is dropped, since the barrel and the bullet's path would
   * take it over.
   */
  on_event_sub_fire(shot: M.CMD_S_UserFire) {
    const cannon = this.cannonOfOther(shot);
    if (!cannon || shot.nFlag === 1 || !Number.isFinite(shot.angle)) return;
    cannon.setCannonRotation(shot.angle);
    this.fire(cannon);
  }

  on_event_sub_fire2(shot: M.CMD_S_UserFire_2) {
    const cannon = this.cannonOfOther(shot);
    const fish = shot.fishId > 0 && this.table.sea.fishById(shot.fishId);
    if (cannon && fish) this.fire(cannon, fish);
  }

  clearBullets(cannon: Cannon) {
    // Goes through a copy, because handing a bullet back shortens the list itself.
    for (const bullet of [...cannon.runningBullet]) this.reclyeBullet(bullet);
  }

  override update(dt: number) {
    if (this.isStepping) this.sinceStep += dt;
    // Whole steps are used up and the rest is kept. After 2.5 steps' worth of time the bullets
    // move twice, and draw shows them half a step further on.
    for (; this.sinceStep >= STEP_SECONDS; this.sinceStep -= STEP_SECONDS) this.updateBulletsPosition();
    const { cannons } = this.table;
    for (let chair = 0; chair < cannons.length; chair++) {
      const bullets = cannons[chair].runningBullet;
      // Backwards, since draw may take the bullet at i out of this list.
      for (let i = bullets.length - 1; i >= 0; i--) this.draw(bullets[i], dt);
    }
  }

  /**
   * The cannon for a told shot, or undefined if the chair is out of range or the player's own, or
   * if the level is not the one known for that chair.
   */
  private cannonOfOther({ chair_id, bulletLevel }: M.CMD_S_UserFire | M.CMD_S_UserFire_2) {
    const isOther = isChair(chair_id) && chair_id !== GameData.selfSeatId;
    const isHisLevel = isLevel(bulletLevel) && bulletLevel === GameData.playerBulletLevel[chair_id];
    return isOther && isHisLevel ? this.table.cannons[chair_id] : undefined;
  }

  private draw(bullet: Bullet, dt: number) {
    if (bullet.caughtFish) {
      if (bullet.spreadNet(dt)) this.reclyeBullet(bullet);
    } else if (!bullet.aim) bullet.drawAhead(this.sinceStep / STEP_SECONDS);
    else if (bullet.flyTo(bullet.aim, dt)) this.aimContactFish(bullet, bullet.aim.fishId);
  }

  private updateBulletsPosition() {
    const { keepBullets } = this;
    for (let i = 0; i < keepBullets.length; i++) if (!keepBullets[i].caughtFish) keepBullets[i].shot.step(visibleSize);
  }

  private checkCollide() {
    // Bullets that show their nets stay in both lists until they are handed back, so the indexes
    // still match, and the loop passes over them.
    const { keepBullets, hitTest } = this;
    if (!keepBullets.length) return;
    hitTest.fill(this.table.sea.keepFishes, this.shots);
    for (let i = 0; i < keepBullets.length; i++) {
      const fish = !keepBullets[i].caughtFish && hitTest.fishAt(keepBullets[i].shot);
      if (!fish) continue;
      // Takes back the drawing ahead, so that the net opens where the hit was found.
      keepBullets[i].drawAhead(0);
      this.strike(keepBullets[i], fish);
    }
  }

  /** It counts only while the lock follows a fish, and only for the fish that was shot at. */
  private aimContactFish(bullet: Bullet, fishId: number) {
    const { sea, gunner } = this.table;
    // Looked up by the id from the shot. If that fish has gone, the net still opens but nothing is
    // reported.
    const fish = sea.fishById(fishId);
    this.strike(bullet, gunner.aimFish && fish && !fish.bCaught ? fish : undefined);
  }

  /** Each client reports the hits of its own bullets alone. */
  private strike(bullet: Bullet, fish: Fish | undefined) {
    bullet.showNet();
    if (bullet.belongCannonId !== GameData.selfSeatId) return;
    FishAudioUtils.playUnlessHushed('net');
    if (!fish) return;
    fish.contactFish();
    // The bullet's own level, as the cannon's may have changed during the flight.
    const hit = { nFishID: fish.fishId, fishType: fish.fishType, bulletLevel: bullet.fireLevel };
    this.table.send_data4(M.SUB_C_CATCH_FISH, new M.CMD_C_CatchFish(hit));
  }

  private reclyeBullet(bullet: Bullet) {
    const cannon = this.table.cannons[bullet.belongCannonId];
    // Gives -1 for an aimed bullet, which is in neither list.
    const at = this.keepBullets.indexOf(bullet);
    if (at >= 0) {
      this.keepBullets.splice(at, 1);
      this.shots.splice(at, 1);
    }
    bullet.node.active = false;
    handBack(bullet, cannon.runningBullet, cannon.bulletPool);
    if (cannon.cannonId === GameData.selfSeatId) GameData.selfBulletCnt = cannon.runningBullet.length;
  }

  private onResize() {
    // checkCollide fills the test anew before it asks, so nothing is lost with the old one.
    this.hitTest = new HitTest(visibleSize);
  }
}

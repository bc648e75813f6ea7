/** A seat's cannon, with its forty bullets. */
import { act, Component, ease, type Figures, type Node, type Point, type Sprite } from '../engine/index.ts';
import type { Aim, Bullet } from './Bullet.ts';
import { GameData } from './logic/GameData311.ts';
import { FireLevel } from './logic/GameDefine311.ts';
import { DEGREES, getVectorRadians, isUpperSeat } from './logic/shots.ts';

/** From the pivot. */
const MUZZLE = 72;
/**
 * The barrel's kick back, in seconds and in units of length.
 */
const RECOIL = { seconds: 0.16, way: 9 };

const barrelPicture = (level: number) => `textures/fish/image/pao${level}`;

export class Cannon extends Component {
  cannonId = -1;
  /** Turns. The barrel in it recoils. */
  fireAnimNode!: Node;
  barrel!: Sprite;
  flash!: Node;
  bulletScore!: Figures;
  levelButtons!: Node;
  anim_lvUp!: Sprite;

  lv_cannon = FireLevel.FL_ONE;
  bulletPool: Bullet[] = [];
  /** In flight, or showing their nets. */
  readonly runningBullet: Bullet[] = [];
  /**
   * Seconds of recoil still to play. At 0 update has nothing to do.
   */
  private recoilLeft = 0;

  /**
   * Clockwise from straight up, the opposite sense to the node's angle. setCannonRotation turns
   * the sign the same way.
   */
  get bearing() {
    return -this.fireAnimNode.angle;
  }

  setLvCannon(level: number) {
    this.lv_cannon = level;
    this.barrel.load(barrelPicture(level));
    this.setBulletScore(level);
  }

  /** Blank until the room has told what a shot costs. */
  setBulletScore(level: number) {
    // With a price of 200 at level 2 and a base of 3 it shows 600. A missing price counts as 0,
    // which turns into the blank text.
    this.bulletScore.text = (GameData.bulletScore[level - 1] ?? 0) * GameData.basePoint || '';
  }

  playChangeCannonAni() {
    const { node } = this.anim_lvUp;
    // Takes the picture of the present level, so the level must be set before this is called.
    this.anim_lvUp.load(barrelPicture(this.lv_cannon));
    // An earlier run may have been cut short, so its actions are stopped and size and opacity put
    // back.
    node.stopActions();
    Object.assign(node, { scale: 1, opacity: 230, active: true });
    node.run([act.together(act.scaleTo(0.35, 1.8, ease.out), act.fadeOut(0.35)), act.hide()]);
  }

  setCannonRotation(bearing: number) {
    this.fireAnimNode.angle = -bearing;
  }

  /** A point of the game layer. */
  setCannonByPoint({ x, y }: Point) {
    this.setCannonRotation(getVectorRadians(this.node.x, this.node.y, x, y));
  }

  /** With no bullet left it only recoils. Says whether one has gone. */
  doFire(aim?: Aim) {
    const { bearing, node } = this;
    // Set before the pool is asked, so that an empty cannon recoils too.
    this.recoilLeft = RECOIL.seconds;
    const bullet = this.bulletPool.pop();
    if (!bullet) return false;
    this.runningBullet.push(bullet);
    // At bearing 0 the muzzle is 72 above the pivot, at 90 it is 72 to the right.
    const muzzle = {
      x: node.x + MUZZLE * Math.sin(bearing / DEGREES),
      y: node.y + MUZZLE * Math.cos(bearing / DEGREES),
    };
    bullet.shootTo(muzzle, bearing, this.lv_cannon, aim);
    return true;
  }

  rest() {
    this.setCannonRotation(isUpperSeat(this.cannonId) ? 180 : 0);
    this.setLvCannon(FireLevel.FL_ONE);
  }

  override update(dt: number) {
    if (!this.recoilLeft) return;
    // Stops at exactly 0, so the last frame puts the barrel home and the flash out. With 0.08 s
    // left the share is 0.5: the barrel is 4.5 back and the flash at half opacity.
    this.recoilLeft = Math.max(0, this.recoilLeft - dt);
    const share = this.recoilLeft / RECOIL.seconds;
    this.barrel.node.y = -RECOIL.way * share;
    this.flash.opacity = 255 * share;
    this.flash.scale = 1.2 - 0.5 * share;
  }
}

/** One pooled fish. Its place and its pose follow from its age, so one that is announced in mid-swim needs no replay. */
import { act, Component, clamp, mix, rgb, type Sprite, times, visibleSize } from '../engine/index.ts';
import type { Badge } from './Badge.ts';
import { GameData } from './logic/GameData311.ts';
import { FishType } from './logic/GameDefine311.ts';
import type { Target } from './logic/HitTest.ts';
import { type BossWalk, bossPointOn, type FishPath, pointOn } from './logic/paths.ts';
import { DEGREES } from './logic/shots.ts';
import { isMirrored, SPECIES } from './logic/species.ts';
import { type Stroke, strokeOf } from './strokes.ts';

const { FT_NULL, FT_PANGXIE, FT_JUCHI_SHARK, FT_GOLD_SHUANGJI_SHARK, FT_BLOOD_ZHANGYU, FT_BOSS_JINCHAN } = FishType;

const FACING_SECONDS = 0.1;
/** A fish in mid-swim runs up to its place unseen, at so many times its speed. */
const SKIP_SPEED = 40;
/** Ready-made, for a colour is a text: from white to the red of a hit. */
const FLUSH = times(16, (i) => rgb(mix(255, 250, i / 15), mix(255, 50, i / 15), mix(255, 50, i / 15)));
const FLUSH_SECONDS = 0.5;
/** A caught fish struggles. */
const STRUGGLE = 3;

export interface Waters {
  /** The late sheets have come. */
  readonly hasAllPoses: boolean;
  reclyeFish(fish: Fish): void;
  /** It has reached the end of its path. */
  swamOff(fish: Fish): void;
}

interface Arrival {
  fishId: number;
  fishType: number;
  path: FishPath;
  runTime: number;
  giftNum: number;
}

export class Fish extends Component implements Target {
  waters!: Waters;
  body!: Sprite;
  shadow!: Sprite;
  badge: Badge | undefined;

  /** 0 while pooled. */
  fishId = 0;
  fishType = FT_NULL;
  giftNum = 0;
  bCaught = false;
  x = 0;
  y = 0;
  /** As the rules see it. The body is drawn on its way there. */
  facing = 0;

  private path!: FishPath;
  private walk: BossWalk | undefined;
  private stroke!: Stroke;
  private seconds = 0;
  private age = 0;
  /** Of the way, still to be made up for. */
  private skipLeft = 0;
  private fadeSeconds = 0;
  private shownFor = 0;
  private poseTime = 0;
  private flushLeft = 0;
  private steers = false;
  private sinceFacing = 0;
  private readonly prePosition = { x: 0, y: 0 };

  get isOnScreen() {
    return Math.abs(this.x) <= visibleSize.width / 2 && Math.abs(this.y) <= visibleSize.height / 2;
  }

  addFishByType({ fishId, fishType, path, runTime, giftNum }: Arrival) {
    const species = SPECIES[fishType - 1];
    const isLate = runTime > 0;
    Object.assign(this, { fishId, fishType, giftNum, path, stroke: strokeOf(species), poseTime: fishId * 5 });
    this.bCaught = false;
    this.seconds = GameData.fishMoveTime[fishType - 1];
    this.age = this.shownFor = this.flushLeft = this.sinceFacing = 0;
    this.skipLeft = isLate ? runTime + GameData.addSecond : 0;
    this.fadeSeconds = isLate ? 2 : 0.05;
    this.walk = undefined;
    if (fishType === FT_BOSS_JINCHAN && (isLate || path.points.length === 1)) this.beginWalk(isLate);
    this.steers = !this.walk && path.points.length > 1 && fishType !== FT_BLOOD_ZHANGYU;
    this.facing = this.firstFacing(isLate);
    Object.assign(this.prePosition, path.start);

    for (const { node } of [this.body, this.shadow]) {
      node.setSize(species.width, species.height);
      node.scale = species.scale;
    }
    this.body.node.angle = this.facing;
    this.badge?.show(fishType, giftNum);
    // The small swim over the large, which would hide them; the three specials and the koi over all.
    this.node.order = fishType < FT_BLOOD_ZHANGYU ? -fishType : fishType;
    this.node.active = true;
    this.update(0);
  }

  setBar(percent: number) {
    if (this.badge) this.badge.bar.fill = percent / 100 || 0;
  }

  /** It goes on from the tint of the last hit, or steady fire would never turn it red. */
  contactFish() {
    this.flushLeft = Math.max(this.flushLeft, 2 * FLUSH_SECONDS - this.flushLeft);
  }

  showCaught() {
    if (this.bCaught) return;
    this.bCaught = true;
    const end = act.call(() => this.stopFishDirection());
    const spins = this.fishType >= FT_JUCHI_SHARK && this.fishType <= FT_GOLD_SHUANGJI_SHARK;
    if (spins) this.body.node.run([act.scaleTo(0.25, { x: 1.5 }), act.rotateTo(1, 1080)]);
    this.node.run(spins ? [act.wait(1.25), act.fadeOut(0.5), end] : [act.wait(0.5), act.fadeOut(0.3), end]);
  }

  /** Back to the pool, at once. */
  stopFishDirection() {
    this.node.stopActions();
    this.body.node.stopActions();
    this.node.active = this.bCaught = false;
    this.fishId = this.giftNum = 0;
    this.fishType = FT_NULL;
    this.waters.reclyeFish(this);
  }

  override update(dt: number) {
    if (!this.bCaught) this.swim(dt);
    if (this.fishType !== FT_NULL) this.pose(dt);
  }

  private beginWalk(isLate: boolean) {
    const { start, points } = this.path;
    const percent = this.seconds / 100;
    const walk = {
      move1: percent * GameData.bossMove1TimePer,
      stay: percent * GameData.bossStayTimePer,
      move2: percent * GameData.bossMove2TimePer,
      middleY: isLate ? start.y : points[0].y,
    };
    this.walk = walk;
    this.seconds = walk.move1 + walk.stay + walk.move2;
    if (!isLate) return;
    // He is put where he is, and does not end before he has faded in.
    this.age = this.skipLeft;
    this.skipLeft = 0;
    this.fadeSeconds = 1;
    this.seconds = Math.max(this.seconds, this.age + this.fadeSeconds);
  }

  private firstFacing(isLate: boolean) {
    const { start, points } = this.path;
    const end = points[points.length - 1];
    const goesLeft = start.x > end.x;
    if (this.walk && isLate) return goesLeft ? -180 : 0;
    if (points.length > 1) return 0;
    const direction = Math.atan2(end.y - start.y, end.x - start.x) * DEGREES;
    return this.fishType === FT_PANGXIE && goesLeft ? direction - 180 : direction;
  }

  private swim(dt: number) {
    const skipped = Math.min(this.skipLeft, dt * SKIP_SPEED);
    this.skipLeft -= skipped;
    this.age += Math.max(dt, skipped);
    if (this.age >= this.seconds && dt > 0) return this.waters.swamOff(this);
    if (this.walk) bossPointOn(this.path, this.walk, this.age, this);
    else pointOn(this.path, this.age / this.seconds, this);
    this.node.setPosition(this.x, this.y);
    if (!this.skipLeft) this.shownFor += dt;
    this.node.opacity = 255 * clamp(this.shownFor / this.fadeSeconds);
    if (this.steers) this.steer(dt);
  }

  private steer(dt: number) {
    const { prePosition } = this;
    const { node } = this.body;
    this.sinceFacing += dt;
    if (this.sinceFacing >= FACING_SECONDS) {
      this.sinceFacing -= FACING_SECONDS;
      this.facing = Math.atan2(this.y - prePosition.y, this.x - prePosition.x) * DEGREES;
      prePosition.x = this.x;
      prePosition.y = this.y;
    }
    const behind = this.facing - node.angle;
    const turn = behind - 360 * Math.round(behind / 360);
    // The first facing is taken at once: turning about would bring its tail onto the screen.
    node.angle += Math.abs(turn) > 90 ? turn : turn * clamp(dt / (FACING_SECONDS - this.sinceFacing + dt));
  }

  private pose(dt: number) {
    const { body, shadow, stroke } = this;
    this.poseTime += dt * stroke.posesASecond * (this.bCaught ? STRUGGLE : 1);
    const species = SPECIES[this.fishType - 1];
    const pose = species.lateSheet && !this.waters.hasAllPoses ? 0 : Math.floor(this.poseTime) % stroke.frames.length;
    const size = body.node.scaleX;
    body.frame = shadow.frame = stroke.frames[pose];
    body.node.scaleY = shadow.node.scaleY = isMirrored(species, pose) ? -size : size;
    shadow.node.scaleX = size;
    shadow.node.angle = body.node.angle;
    this.badge?.follow(this.node);
    this.flushLeft = Math.max(0, this.flushLeft - dt);
    body.node.color = FLUSH[Math.round((FLUSH.length - 1) * (1 - Math.abs(this.flushLeft / FLUSH_SECONDS - 1)))];
  }
}

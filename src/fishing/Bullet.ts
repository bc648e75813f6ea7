/** One pooled bullet: a shell, and after its hit a net. The rules move `shot` in steps; the node is drawn between them. */
import { Component, clamp, frameOf, mix, type Point, type Sprite, times, visibleSize } from '../engine/index.ts';
import { between } from '../Public/kit/posing.ts';
import { GameData } from './logic/GameData311.ts';
import { FireLevel } from './logic/GameDefine311.ts';
import { Shot, STEP_LENGTH } from './logic/shots.ts';

const SHELLS = times(FireLevel.FL_SIX, (i) => `textures/fish/image/fire${i + 1}`);
const NET = { open: 0.2, seconds: 0.3 };

/** Where an aimed bullet flies, and the id that its fish had at the shot. */
export interface Aim extends Point {
  fishId: number;
}

export class Bullet extends Component {
  picture!: Sprite;
  belongCannonId = -1;
  fireLevel = FireLevel.FL_NULL;
  /** It shows its net, and is neither moved nor tested. */
  caughtFish = false;
  aim: Aim | undefined;
  readonly shot = new Shot();

  /** Of an aimed flight, or of the net. */
  private time = 0;
  private flightSeconds = 0;

  shootTo(from: Point, bearing: number, level: number, aim: Aim | undefined) {
    this.wear(SHELLS[level - 1]);
    this.fireLevel = level;
    this.aim = aim;
    this.time = 0;
    this.flightSeconds = aim ? Math.hypot(aim.x - from.x, aim.y - from.y) / GameData.bulletSpeed[level - 1] : 0;
    this.shot.x = from.x;
    this.shot.y = from.y;
    this.shot.turnTo(bearing);
    this.caughtFish = false;
    this.node.scale = 1;
    this.node.opacity = 255;
    this.node.active = true;
    this.drawAhead(0);
  }

  /** A straight bullet, so far into its next step. */
  drawAhead(share: number) {
    const { shot } = this;
    const right = visibleSize.width / 2;
    const top = visibleSize.height / 2;
    this.node.x = clamp(shot.x + share * STEP_LENGTH * shot.cosX, -right, right);
    this.node.y = clamp(shot.y + share * STEP_LENGTH * shot.sinY, -top, top);
    this.node.angle = -shot.bearing;
  }

  /** Says whether it has arrived. One without a usable speed arrives at once. */
  flyTo(aim: Aim, dt: number) {
    this.time += dt;
    const share = this.flightSeconds > 0 && this.flightSeconds < Infinity ? clamp(this.time / this.flightSeconds) : 1;
    this.node.setPosition(mix(this.shot.x, aim.x, share), mix(this.shot.y, aim.y, share));
    return share === 1;
  }

  showNet() {
    this.caughtFish = true;
    this.wear('sea/net');
    this.time = 0;
    this.spreadNet(0);
  }

  /** Says whether the net is done. */
  spreadNet(dt: number) {
    this.time += dt;
    const closing = between(this.time, NET.open, NET.seconds);
    this.node.scale = mix(0.6, 1.25, between(this.time, 0, NET.open)) - 0.25 * closing;
    this.node.opacity = 255 - 180 * closing;
    return closing === 1;
  }

  private wear(path: string) {
    const frame = frameOf(path);
    this.picture.frame = frame;
    if (frame) this.node.setSize(frame.width, frame.height);
  }
}

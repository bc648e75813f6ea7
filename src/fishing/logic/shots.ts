/** Where the cannons stand and how a straight bullet flies. A bearing is in degrees clockwise from straight up. */
import type { Point, Size } from './GameDefine311.ts';

export const STEP_SECONDS = 0.025;
export const STEP_LENGTH = 25;
export const DEGREES = 180 / Math.PI;

export const isUpperSeat = (chair: number) => chair >= 2;
export const isLeftSeat = (chair: number) => chair === 0 || chair === 3;

/** The barrel's pivot. */
export const cannonPlace = (chair: number, { height }: Size): Point => ({
  x: isLeftSeat(chair) ? -200 : 200,
  y: (isUpperSeat(chair) ? 1 : -1) * (height / 2 - 40),
});

/** The bearing from the first point to the second, from −180 to 180. */
export const getVectorRadians = (fromX: number, fromY: number, toX: number, toY: number) =>
  Math.atan2(toX - fromX, toY - fromY) * DEGREES;

export class Shot {
  x = 0;
  y = 0;
  bearing = 0;
  cosX = 0;
  sinY = 1;

  turnTo(bearing: number) {
    this.bearing = bearing;
    this.cosX = Math.sin(bearing / DEGREES);
    this.sinY = Math.cos(bearing / DEGREES);
  }

  /** One wall a step: in a corner the side comes first. */
  step({ width, height }: Size) {
    this.x += STEP_LENGTH * this.cosX;
    this.y += STEP_LENGTH * this.sinY;
    if (Math.abs(this.x) > width / 2) {
      this.x = (Math.sign(this.x) * width) / 2;
      this.turnTo(360 - this.bearing);
    } else if (Math.abs(this.y) > height / 2) {
      this.y = (Math.sign(this.y) * height) / 2;
      this.turnTo(180 - this.bearing);
    }
  }
}

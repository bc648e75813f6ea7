/** Seconds that run out by the wall clock, so that a hidden page or a stalled frame leaves them true. */
import { type Component, comingScene, now, onApp } from '../engine/index.ts';

/** Steps and the wall clock never quite agree: a second that is this nearly over counts as over. */
const SLACK_MS = 5;

export interface Count {
  seconds: number;
  /** At the start, and with every new number. After an absence the numbers between are skipped. */
  show(left: number): void;
  /** After every new number, 0 included: for the sound of the last seconds. */
  onTick?(left: number): void;
  /** Never for a count that begins at 0. It may start the next count. */
  onZero?(): void;
}

export class Countdown {
  /** Whole seconds, as last shown. */
  left = 0;
  private running: Count | undefined;
  private deadline = 0;

  /** It ends with its owner. While the owner's node is inactive, time passes unshown. */
  constructor(private readonly owner: Component) {}

  /** In place of the one that runs. */
  start(count: Count) {
    this.stop();
    this.left = Math.max(0, count.seconds);
    count.show(this.left);
    if (!this.left) return;
    this.running = count;
    this.deadline = now() + this.left * 1000;
    this.owner.scheduleOnce(this.tick, 1);
    onApp('show', this.catchUp, this.owner);
  }

  stop() {
    this.running = undefined;
    this.owner.unschedule(this.tick);
  }

  private readonly catchUp = () => this.running && this.owner.scheduleOnce(this.tick);

  private readonly tick = () => {
    const { running, left: before } = this;
    if (!running) return;
    // A device whose clock is put back gains no time.
    this.deadline = Math.min(this.deadline, now() + before * 1000);
    const rest = (this.deadline - now() - SLACK_MS) / 1000;
    const left = Math.max(0, Math.ceil(rest));
    this.left = left;
    if (left) this.owner.scheduleOnce(this.tick, rest - (left - 1));
    else this.stop();
    if (left === before) return;
    running.show(left);
    running.onTick?.(left);
    // A long absence ends in a new logon, which a clock that has run out meanwhile must not overtake.
    if (!left && !comingScene()) running.onZero?.();
  };
}

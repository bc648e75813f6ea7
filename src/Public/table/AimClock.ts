/** The time that an aim lock or auto-hit has left: a ring that empties, around whole seconds. */
import { Component, type Figures, type Sprite } from '../../engine/index.ts';
import { Countdown } from '../Countdown.ts';

/**
 * The label changes by whole seconds, so the ring is moved on ten times a second in between.
 */
const TICK = 0.1;

export class AimClock extends Component {
  ring!: Sprite;
  aim_clock_label!: Figures;

  private readonly countdown = new Countdown(this);
  private total = 1;

  run(seconds: number, onZero: () => void) {
    // At least 1, since every fill is divided by it. A call with 0 seconds therefore runs for one
    // second.
    this.total = Math.max(1, seconds);
    this.node.active = true;
    this.countdown.start({ seconds: this.total, show: (left) => this.show(left), onZero });
    this.schedule(this.onUpdateAimClock, TICK);
  }

  stop() {
    this.countdown.stop();
    this.node.active = false;
  }

  private show(left: number) {
    this.aim_clock_label.text = left;
    this.aim_clock_label.node.scale = left >= 1000 ? 0.8 : 1;
    this.ring.fill = left / this.total;
  }

  private onUpdateAimClock() {
    // The second term is where the ring will stand at the next whole second, and it must not fall
    // below that. With a total of 10 and 7 left, `show` sets 0.7, ten ticks of 0.01 bring it to
    // 0.6, and there it waits for the count.
    this.ring.fill = Math.max(this.ring.fill - TICK / this.total, (this.countdown.left - 1) / this.total);
  }
}

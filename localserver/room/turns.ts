/** Whose turn it is and for how long, and when the server moves: for a bot, for a trustee, and when the clock runs out. */
import { seeded } from '../chance.ts';
import type { GameTable } from './game.ts';

/** A bot takes at least the first to think, and up to the second more. */
const THINK_SECONDS = [0.9, 1.1];
/** After so many clocks in a row have run out, the server goes on playing for the chair. */
const MISSES_ALLOWED = 2;

export class Turns {
  /** By chair: whether the server plays for it. */
  readonly trusted: boolean[];
  /** The bots' chance is apart from the deals', so that a seed deals the same however the hands are played. */
  readonly whim: () => number;
  private readonly misses: number[];
  /** By the chairs that are waited for: what cancels the wait. */
  private readonly awaited = new Map<number, () => void>();
  private moveFor: (chair: number) => void = () => {};
  private deadline = 0;
  private cancelPause: (() => void) | undefined;

  /** `tellTrust` sends the game's own message on trusteeship. */
  constructor(
    private readonly table: GameTable,
    private readonly tellTrust: (chair: number) => void,
  ) {
    this.whim = seeded(table.random() * 2 ** 32);
    this.trusted = table.seats.map(() => false);
    this.misses = table.seats.map(() => 0);
  }

  get secondsLeft() {
    return Math.max(0, Math.round((this.deadline - this.table.now()) / this.table.world.patience));
  }

  /** Waits for the chair, until the next `begin` or `pause`. */
  begin(chair: number, seconds: number, moveFor: () => void) {
    this.beginAll([chair], seconds, () => moveFor());
  }

  /** The same for several chairs on one clock. Who has answered is to be `release`d. */
  beginAll(chairs: readonly number[], seconds: number, moveFor: (chair: number) => void) {
    this.stop();
    this.moveFor = moveFor;
    this.deadline = this.table.now() + seconds * this.table.world.patience;
    for (const chair of chairs) this.awaitMove(chair);
  }

  release(chair: number) {
    this.awaited.get(chair)?.();
    this.awaited.delete(chair);
  }

  /** A while in which it is nobody's turn. */
  pause(seconds: number, then: () => void) {
    this.stop();
    this.cancelPause = this.table.after(seconds, then);
  }

  /** The player has tried a move of their own, so they are there. */
  heardFrom(chair: number) {
    this.misses[chair] = 0;
  }

  trust(chair: number, isOn: boolean) {
    const isChange = this.trusted[chair] !== isOn;
    this.trusted[chair] = isOn;
    this.misses[chair] = 0;
    this.tellTrust(chair);
    if (isChange && this.awaited.has(chair)) this.awaitMove(chair);
  }

  /** The hand is over, and with it every trusteeship. */
  reset() {
    this.stop();
    this.trusted.fill(false);
    this.misses.fill(0);
  }

  private awaitMove(chair: number) {
    const moveFor = () => this.moveFor(chair);
    const left = this.deadline - this.table.now();
    if (this.table.seats[chair]?.isBot || this.trusted[chair])
      return this.wait(chair, Math.min(left, THINK_SECONDS[0] + THINK_SECONDS[1] * this.whim()), moveFor);
    this.wait(chair, left, () => {
      this.misses[chair] += 1;
      if (this.misses[chair] >= MISSES_ALLOWED || this.table.seats[chair]?.isOffline) this.trust(chair, true);
      moveFor();
    });
  }

  private wait(chair: number, seconds: number, then: () => void) {
    this.release(chair);
    this.awaited.set(chair, this.table.after(seconds, then));
  }

  /** A hand waits for one thing at a time. */
  private stop() {
    this.cancelPause?.();
    for (const chair of this.awaited.keys()) this.release(chair);
  }
}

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
  private turn: { chair: number; moveFor: () => void } | undefined;
  private deadline = 0;
  private cancel: (() => void) | undefined;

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
    return Math.max(0, Math.round(this.deadline - this.table.now()));
  }

  /** Waits for the chair, until the next `begin` or `pause`. */
  begin(chair: number, seconds: number, moveFor: () => void) {
    this.turn = { chair, moveFor };
    this.deadline = this.table.now() + seconds;
    this.awaitMove(chair, moveFor);
  }

  /** A while in which it is nobody's turn. */
  pause(seconds: number, then: () => void) {
    this.turn = undefined;
    this.wait(seconds, then);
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
    if (isChange && this.turn?.chair === chair) this.awaitMove(chair, this.turn.moveFor);
  }

  /** The hand is over, and with it every trusteeship. */
  reset() {
    this.cancel?.();
    this.turn = undefined;
    this.trusted.fill(false);
    this.misses.fill(0);
  }

  private awaitMove(chair: number, moveFor: () => void) {
    const left = this.deadline - this.table.now();
    if (this.table.seats[chair]?.isBot || this.trusted[chair])
      return this.wait(Math.min(left, THINK_SECONDS[0] + THINK_SECONDS[1] * this.whim()), moveFor);
    this.wait(left, () => {
      this.misses[chair] += 1;
      if (this.misses[chair] >= MISSES_ALLOWED || this.table.seats[chair]?.isOffline) this.trust(chair, true);
      moveFor();
    });
  }

  /** A hand waits for one thing at a time. */
  private wait(seconds: number, then: () => void) {
    this.cancel?.();
    this.cancel = this.table.after(seconds, then);
  }
}

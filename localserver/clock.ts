/** The servers' time: every pause goes through here, so that one factor speeds them all up. */

interface Pause {
  due: number;
  fn: () => void;
}

export class Clock {
  private readonly began = Date.now();
  /** From the process's own time, which may leave out a sleep, to the machine's clock, which may be put back. */
  private lead = 0;
  private skipped = 0;
  /** The earliest first. */
  private pauses: Pause[] = [];
  private timer: NodeJS.Timeout | undefined;
  private stopped = false;

  /** Speed 1 is for players. At 0 the clock stands, and only `advance` moves it. */
  constructor(
    readonly speed: number,
    private readonly report: (error: unknown) => void,
  ) {}

  /** Seconds since 1970, with their fraction. */
  now() {
    this.lead = Math.max(this.lead, Date.now() - performance.now());
    return (this.began + (this.lead + performance.now() - this.began) * this.speed) / 1000 + this.skipped;
  }

  /** Calls `fn` once after a pause. The result cancels it. */
  after(seconds: number, fn: () => void) {
    const pause = { due: this.now() + seconds, fn };
    this.pauses.splice(this.pauses.findLastIndex(({ due }) => due <= pause.due) + 1, 0, pause);
    this.wind();
    return () => {
      this.pauses = this.pauses.filter((other) => other !== pause);
    };
  }

  /** Calls `fn` again and again, with a pause before each call. The result ends it. */
  every(seconds: number, fn: () => void) {
    const tick = () => {
      cancel = this.after(seconds, tick);
      fn();
    };
    let cancel = this.after(seconds, tick);
    return () => cancel();
  }

  /** Skips time, and runs what falls due on the way, each at its own moment. */
  advance(seconds: number) {
    const end = this.now() + seconds;
    for (let next = this.takeDue(end); next; next = this.takeDue(end)) {
      this.skipped += Math.max(0, next.due - this.now());
      try {
        next.fn();
      } catch (error) {
        this.report(error);
      }
    }
    this.skipped += Math.max(0, end - this.now());
    this.wind();
  }

  /** Nothing is called after this. */
  stop() {
    this.stopped = true;
    clearTimeout(this.timer);
  }

  private takeDue(time: number) {
    return !this.stopped && this.pauses[0]?.due <= time ? this.pauses.shift() : undefined;
  }

  private wind() {
    clearTimeout(this.timer);
    if (this.stopped || !this.speed || !this.pauses.length) return;
    // At a busy start the first may be overdue.
    const wait = Math.max(0, ((this.pauses[0].due - this.now()) * 1000) / this.speed);
    this.timer = setTimeout(() => this.advance(0), Math.min(Math.ceil(wait), 60_000));
  }
}

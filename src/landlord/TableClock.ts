/** The table's one countdown, and the faces on which it shows. */
import { act, Component, type Label, type Sprite } from '../engine/index.ts';
import { Countdown } from '../Public/Countdown.ts';
import { playNoise } from '../Public/cards/noises.ts';
import { palette } from '../Public/kit/index.ts';

const LATE_SECONDS = 5;
/** So many pictures show the ring from nearly gone to whole. */
const RING_STEPS = 30;
const RATTLE = [act.repeat(3, act.rotateTo(0.05, 12), act.rotateTo(0.05, -12)), act.rotateTo(0.05, 0)];

/** Its node shows the skin that the player wears. */
export class ClockFace extends Component {
  clockNum!: Label;
  ring!: Sprite;

  /** The last seconds are red, and rattle. */
  show(seconds: number, total: number) {
    const isLate = seconds <= LATE_SECONDS;
    this.node.active = true;
    this.clockNum.text = seconds;
    this.clockNum.color = isLate ? palette.lacquer : palette.ink;
    this.ring.node.color = isLate ? palette.lacquer : palette.leaf;
    if (seconds) this.ring.load(`table/ring/${Math.ceil((RING_STEPS * seconds) / total)}`);
    else this.ring.frame = null;
    this.node.stopActions();
    this.node.angle = 0;
    if (isLate) this.node.run(RATTLE);
  }
}

interface ClockRun {
  seconds: number;
  faces: ClockFace[];
  /** The player's own time: its last seconds tick aloud. */
  isOwn: boolean;
  onZero?: () => void;
}

export class TableClock extends Component {
  /** Where the seconds left are kept. */
  time!: { m_nTime: number };
  running: ClockRun | undefined;
  private readonly countdown = new Countdown(this);

  /** In place of the one that runs. */
  count(run: ClockRun) {
    const { seconds, faces, isOwn, onZero } = run;
    this.remove();
    this.running = run;
    this.countdown.start({
      seconds,
      show: (left) => {
        this.time.m_nTime = left;
        for (const face of faces) face.show(left, seconds);
      },
      onTick: (left) => isOwn && left <= LATE_SECONDS && playNoise('tick'),
      onZero,
    });
  }

  remove() {
    this.countdown.stop();
    for (const face of this.running?.faces ?? []) face.node.active = false;
    this.running = undefined;
  }
}

/** The table's one clock. Its pointer turns to the seat that must act. */
import { act, Component, type Label, type Node } from '../engine/index.ts';
import { Countdown } from '../Public/Countdown.ts';
import { palette } from '../Public/kit/index.ts';
import { AudioUtils } from './AudioUtils107.ts';

export enum TIMEEVENTID {
  Event_autLeave = 10,
  Event_auoPass,
  Event_timeOut,
}

/** By view seat. At 0 the pointer stands upright. */
const POINTER_ANGLES = [-360, -285, -245, -180, -115, -75];
const LATE_SECONDS = 3;

export class ClockNode extends Component {
  m_pClockLable!: Label;
  m_pClockDir!: Node;
  /** By view seat: what lights up with the pointer during a hand. */
  halos: Node[] = [];
  /** Repeats the count where the result covers the clock. */
  echo!: Label;

  /** −1 while it stands. */
  _int_id: TIMEEVENTID | -1 = -1;
  private readonly countdown = new Countdown(this);

  /** In place of the one that runs. Without `onZero` it stays at 0. */
  SetClock(view: number, id: TIMEEVENTID, seconds: number, onZero?: () => void) {
    this.node.active = true;
    this._int_id = id;
    this.pointAt(view);
    this.light(id === TIMEEVENTID.Event_autLeave ? -1 : view);
    this.countdown.start({
      seconds,
      show: (left) => {
        this.m_pClockLable.text = left;
        this.m_pClockLable.color = left <= LATE_SECONDS ? palette.lacquer : palette.ink;
        this.echo.text = id === TIMEEVENTID.Event_autLeave && left ? `请在 ${left} 秒内准备` : '';
      },
      onTick: (left) => left <= LATE_SECONDS && AudioUtils.playDaoJIshi(),
      onZero: () => {
        if (!onZero) return;
        this.KillClock();
        onZero();
      },
    });
  }

  KillClock() {
    this.countdown.stop();
    this.node.active = false;
    this._int_id = -1;
    this.echo.text = '';
    this.light(-1);
  }

  /** By the shorter way. */
  private pointAt(view: number) {
    const pointer = this.m_pClockDir;
    const angle = POINTER_ANGLES[view];
    if (angle === undefined) return;
    pointer.stopActions();
    pointer.angle -= 360 * Math.round((pointer.angle - angle) / 360);
    pointer.run(act.rotateTo(0.2, angle));
  }

  private light(view: number) {
    for (const [each, halo] of this.halos.entries()) halo.active = each === view;
  }
}

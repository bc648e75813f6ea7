/** The turn clock in the middle of the table: the seconds, and a light on the side whose turn it is. */
import { Component, type Label, type Node } from '../engine/index.ts';
import { Countdown } from '../Public/Countdown.ts';
import { palette } from '../Public/kit/index.ts';
import { AudioUtils } from './AudioUtils.ts';

const LATE_SECONDS = 3;
const [USUAL, LATE] = [palette.ivory, '#FF8A66'];

export class ClockNode extends Component {
  static override id = 'ClockNode';

  m_pTextClock!: Label;
  /** By view direction. */
  arrows!: Node[];

  /** One of the `IDC_` values, or −1. It outlasts the count. */
  _int_id = -1;
  private readonly countdown = new Countdown(this);

  /** In place of the one that runs. At 0 it hides before `onZero`. */
  SetClock(view: number, id: number, seconds: number, onZero: () => void) {
    this._int_id = id;
    this.node.active = true;
    for (const [side, arrow] of this.arrows.entries()) arrow.active = side === view;
    this.countdown.start({
      seconds,
      show: (left) => {
        this.m_pTextClock.text = left;
        this.m_pTextClock.color = left <= LATE_SECONDS ? LATE : USUAL;
      },
      onTick: (left) => left <= LATE_SECONDS && AudioUtils.playMusic('timer'),
      onZero: () => {
        this.node.active = false;
        onZero();
      },
    });
  }

  KillClock() {
    this._int_id = -1;
    this.countdown.stop();
    this.node.active = false;
  }
}

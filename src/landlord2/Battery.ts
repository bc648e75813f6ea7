/** The battery's level, where a host reports one. */
import { get_dl } from '../base/global/device.ts';
import { Component, type Node } from '../engine/index.ts';

const READ_SECONDS = 10;
/** From these levels on, the pictures have one bar more. */
const STEPS = [0.2, 0.4, 0.6, 0.8];

export class Battery extends Component {
  /** From empty to full. */
  m_pImgBatteryArr!: Node[];

  override onLoad() {
    this.read();
    this.schedule(this.read, READ_SECONDS);
  }

  private read() {
    const level = get_dl();
    const shown = STEPS.filter((step) => level >= step).length;
    for (const [i, picture] of this.m_pImgBatteryArr.entries()) picture.active = level > 0 && i === shown;
  }
}

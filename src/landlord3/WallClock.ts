/** The time of day, for players who have the whole screen covered. */
import { Component, Label, now } from '../engine/index.ts';

export class WallClock extends Component {
  override onLoad() {
    this.showTime();
    this.schedule(this.showTime, 1);
  }

  private showTime() {
    const time = new Date(now());
    this.node.need(Label).text = `${time.getHours()}:${`${time.getMinutes()}`.padStart(2, '0')}`;
  }
}

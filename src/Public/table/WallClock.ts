/** The time of day, for players who have the whole screen covered. */
import { gethourtime, gettimestamp } from '../../base/util/time.ts';
import { Component, Label } from '../../engine/index.ts';

export class WallClock extends Component {
  override onLoad() {
    this.showTime();
    this.schedule(this.showTime, 1);
  }

  private showTime() {
    this.node.need(Label).text = gethourtime(gettimestamp());
  }
}

/** The network's delay, in a colour that says how bad it is. A table that is cut off shows none. */
import { class_tools } from '../../base/host/class_tools.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { Component, Label, rgb } from '../../engine/index.ts';

const REFRESH_SECONDS = 1;
/** A full red cannot be read on the dark glass. */
const [GOOD, SLOW, BAD] = [rgb(255, 255, 255), rgb(255, 165, 0), rgb(255, 110, 100)];

export class DelayLabel extends Component {
  override onLoad() {
    this.schedule(this.showDelay, REFRESH_SECONDS, { delay: 1 });
  }

  private showDelay() {
    const [label, delay] = [this.node.need(Label), class_tools.get_delay()];
    label.text = g_the_game_room.own ? `${delay}ms` : '';
    label.color = delay < 100 ? GOOD : delay < 200 ? SLOW : BAD;
  }
}

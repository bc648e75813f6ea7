/** The toolbar, which slides in from a side of the screen. */
import { act, type Button, Component, ease, onApp } from '../engine/index.ts';

const WAY = 99;

export class Drawer extends Component {
  /** 1 at the right edge, −1 at the left. */
  side = 1;
  toolbarBtn!: Button;
  toolbarBackBtn!: Button;
  changeTableBtn!: Button;

  override onLoad() {
    onApp('resize', () => this.node.x && this.slide(false, 0.1), this);
  }

  slide(open: boolean, seconds = 0.3) {
    const buttons = [this.toolbarBtn, this.toolbarBackBtn, this.changeTableBtn];
    const arrive = () => {
      for (const button of buttons) button.enabled = true;
      this.toolbarBtn.node.active = !open;
      this.toolbarBackBtn.node.active = open;
    };
    for (const button of buttons) button.enabled = false;
    this.node.stopActions();
    this.node.run([act.moveTo(seconds, { x: open ? -this.side * WAY : 0 }, ease.out), act.call(arrive)]);
  }
}

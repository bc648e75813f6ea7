/** The handbook: what each kind pays at this table, and what is special about three of them. */
import { act, Component, type Label, type Node } from '../engine/index.ts';

export class FishHelp extends Component {
  fishHelpNode!: Node;
  /** By type, less one. */
  ratios: Label[] = [];
  text3!: Label;

  setFishRatio(multiples: readonly number[]) {
    for (const [i, ratio] of this.ratios.entries()) ratio.text = `x${multiples[i]}`;
  }

  setBossText(start: number, rise: number) {
    this.text3.text = `金蟾BOSS倍数=${start - rise}(起始倍数)+${rise}*关卡数\n关卡越高，BOSS倍数越高`;
  }

  showNode() {
    const { fishHelpNode } = this;
    this.node.active = true;
    fishHelpNode.stopActions();
    fishHelpNode.scale = 0;
    fishHelpNode.run([act.scaleTo(0.2, 1.1), act.scaleTo(0.1, 1)]);
  }

  onClickClose() {
    this.node.active = false;
  }
}

/** The choices of the own turn, in bidding and in play. Its node's children are the buttons. */
import { Button, Component } from '../../engine/index.ts';

/** A button goes by the data that it hands to the table. */
export class ButtonBar<Choice extends string = string> extends Component {
  /** Shows these and no others, all enabled. */
  offer(...choices: Choice[]) {
    for (const child of this.node.children) {
      const button = child.need(Button);
      child.active = choices.some((choice) => choice === button.data);
      button.enabled = true;
    }
  }

  withdraw() {
    this.offer();
  }

  enable(choice: Choice, enabled: boolean) {
    for (const button of this.node.getComponentsBelow(Button)) if (button.data === choice) button.enabled = enabled;
  }
}

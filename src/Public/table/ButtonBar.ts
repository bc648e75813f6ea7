/** The choices of the player's turn, in bidding and in play. Its node's children are the buttons. */
import { Button, Component, noteMove } from '../../engine/index.ts';

/** A button goes by the data that it hands to the table. */
export class ButtonBar<Choice extends string = string> extends Component {
  /** Shows these and no others, all enabled. */
  offer(...choices: Choice[]) {
    const buttons = this.node.children.map((child) => child.need(Button));
    const isWanted = ({ data }: Button) => choices.some((choice) => choice === data);
    const hasAny = buttons.some(({ node }) => node.active);
    if (hasAny && buttons.some((button) => button.node.active !== isWanted(button))) noteMove(this.node);
    for (const button of buttons) {
      button.node.active = isWanted(button);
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

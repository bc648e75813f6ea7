/** Edits the text of a label in a large field, clear of the phone's keyboard. No screen opens it. */
import { Button, bind, Component, EditBox, Label, type Node, node } from '../../engine/index.ts';
import { field, panel, shade } from '../kit/index.ts';

/**
 * Each change in the field is written to the label at once, so closing has nothing left to save
 * and no way to undo.
 */
export class InputDisplayerLayer extends Component {
  static override id = 'InputDisplayerLayer';

  m_inputText!: EditBox;
  /**
   * Null until the first `ShowLayer`, and until then changes go nowhere. Closing does not reset
   * it.
   */
  m_changeNode: Node | null = null;

  /**
   * The node must carry a Label, whose present text is the start of the edit.
   */
  ShowLayer(labelNode: Node) {
    this.node.active = true;
    this.m_inputText.text = labelNode.need(Label).text;
    this.m_changeNode = labelNode;
  }

  ChangeText(text: string) {
    if (this.m_changeNode) this.m_changeNode.need(Label).text = text;
  }

  OnClickSpace() {
    this.node.active = false;
  }
}

export function inputDisplayerPrefab() {
  const layer = new InputDisplayerLayer();
  // The shade is made with `block: false` and gets a Button instead, so that a tap beside the
  // panel closes the layer.
  const back = shade('ImageBack', { block: false });
  back.addComponent(Button, { onClick: () => layer.OnClickSpace() });
  const tree = node('InputDisplayerLayer', { active: false }, [
    back,
    panel('Panel', { y: 236, w: 720, h: 120, edge: 'top' }, [
      field('Input', { y: 8, w: 672, onChanged: (text) => layer.ChangeText(text) }),
    ]),
  ]);
  return bind(tree, layer, (at) => ({ m_inputText: at('Input', EditBox) }));
}

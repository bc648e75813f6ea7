/** Eight gifts of which at most one is chosen. A tap on the chosen one takes the choice back. */
import { type Children, Component, grid, type Node, type NodeProps, node, Toggle } from '../../engine/index.ts';
import { listRow, toggleOf } from '../kit/index.ts';

export class GiftChoice extends Component {
  slots: Toggle[] = [];
  /** Shown only while there is a choice. */
  sendButtons: Node[] = [];

  /** −1 for none. */
  get index() {
    return this.slots.findIndex(({ checked }) => checked);
  }

  choose(index: number) {
    for (const [i, slot] of this.slots.entries()) slot.setSilently(i === index);
    for (const button of this.sendButtons) button.active = index >= 0;
  }

  OnEventGift(slot: Toggle) {
    this.choose(slot.checked ? this.slots.indexOf(slot) : -1);
  }
}

const SLOT_WIDTH = 197;

/** "Slots", with the `GiftChoice`: two columns, 400 wide, of the toggles "CheckBoxGift_<n>". */
export function giftSlots(place: NodeProps & { slotHeight: number }, contents: Children[], sendButtons: Node[]) {
  const choice = new GiftChoice();
  const size = { w: SLOT_WIDTH, h: place.slotHeight };
  const slots = contents.map((content, i) =>
    toggleOf(
      node(`CheckBoxGift_${i}`, size, [
        listRow('Off', size),
        listRow('On', { ...size, picture: 'ui/rowChosen' }),
        content,
      ]),
      { sound: 'click', onChange: (slot) => choice.OnEventGift(slot) },
    ),
  );
  const tree = grid('Slots', { w: 400, gap: 6, lineGap: 5, ...place }, slots);
  tree.addComponent(choice, { slots: slots.map((slot) => slot.need(Toggle)), sendButtons }).choose(-1);
  return tree;
}

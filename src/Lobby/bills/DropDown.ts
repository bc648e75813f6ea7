/** A key that shows the present choice, and the list that drops from it. */
import { bind, Component, Label, type Node, node } from '../../engine/index.ts';
import * as kit from '../../Public/kit/index.ts';
import type { Choice } from './filters.ts';

/**
 * Height of one line, used for the size of the list as well as for the places of its lines.
 */
const LINE = 52;

/**
 * Pressing a line only sends its data: the owner has to call close and show, as PaymentLayer does.
 */
export class DropDown extends Component {
  caption!: Label;
  list!: Node;
  check!: Node;

  toggle() {
    this.list.active = !this.list.active;
  }

  close() {
    this.list.active = false;
  }

  /**
   * The check is a child of the list like the lines, so it can take over a line's y. An unknown
   * name puts it at 0.
   */
  show({ name, text }: Choice) {
    this.caption.text = text;
    this.check.y = this.list.child(name)?.y ?? 0;
  }

  /**
   * Only the mark changes. A locked line still sends its data, so the owner must refuse the choice
   * itself.
   */
  lock({ name }: Choice, isLocked: boolean) {
    const lock = this.list.child(name)?.child('Lock');
    if (lock) lock.active = isLocked;
  }
}

interface Props extends kit.PressProps {
  w: number;
  /**
   * At least one is needed, since the first supplies the caption to begin with.
   */
  choices: Choice[];
}

/** name/Key sends `data`, and each line the data of its choice. */
export function dropDown(name: string, { x, y, w, choices, data, ...press }: Props) {
  // Three choices give a height of 182 and lines at y 57, 5 and -47.
  const h = choices.length * LINE + 26;
  const lineY = (i: number) => h / 2 - 8 - (i + 0.5) * LINE;
  const tree = node(name, { x, y, order: 2 }, [
    kit.smallButton('Key', { w, h: 54, kind: 'secondary', data, ...press }, [
      kit.label('Caption', { x: 20 - w / 2, y: 5, align: 'left', text: choices[0].text, color: kit.palette.ivory }),
      kit.lineMark('Arrow', { x: w / 2 - 26, y: 5, size: 22, mark: 'down', color: kit.palette.ivory }),
    ]),
    kit.piece('List', { look: 'jade', y: -28 - h / 2, w, h, active: false, block: true }, [
      choices.map((choice, i) =>
        kit.pictureButton(choice.name, { y: lineY(i), w, h: LINE + 4, data: choice.data, ...press }, [
          kit.label('Label', { x: 20 - w / 2, align: 'left', text: choice.text, color: kit.palette.ivory }),
          kit.lineMark('Lock', { x: w / 2 - 26, size: 24, mark: 'lock', color: kit.palette.celadon, active: false }),
        ]),
      ),
      kit.lineMark('Check', { x: w / 2 - 26, y: lineY(0), size: 24, mark: 'check', color: kit.palette.gold }),
    ]),
  ]);
  return bind(tree, DropDown, (at) => ({ caption: at('Caption', Label), list: at('List'), check: at('Check') }));
}

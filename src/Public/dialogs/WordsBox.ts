/** The shape of every question to the player: a title, words and a row of buttons, as high as the words need. */
import { bind, type Children, Component, Label, type Node, noteChange, row } from '../../engine/index.ts';
import { dialog, label, type TitledProps, type } from '../kit/index.ts';

const WIDTH = 560;
const ABOVE_WORDS = 62;
const BELOW_WORDS = 134;
const LEAST_ROOM = 96;
const MOST_ROOM = 360;
const SIZES = [type.label, type.body, type.small];
/** Lines to the height of a letter. */
const LEADING = 1.5;

export class WordsBox extends Component {
  words!: Label;
  ribbon!: Node;
  buttons!: Node;

  override onAttach() {
    this.say('');
  }

  /**
   * Call it before the box opens: new words in an open one are another question. However long a server's text is, the
   * buttons stay on the screen: it is set smaller, and at last scaled down.
   */
  say(text: string) {
    const { words } = this;
    if (this.node.activeInTree && text !== words.text) noteChange(this.node);
    words.text = text;
    for (const size of SIZES) {
      words.style = { size, lineHeight: Math.round(size * LEADING) };
      if (words.node.height <= MOST_ROOM) break;
    }
    words.node.scale = Math.min(1, MOST_ROOM / words.node.height);
    const height = ABOVE_WORDS + Math.max(LEAST_ROOM, Math.min(words.node.height, MOST_ROOM)) + BELOW_WORDS;
    this.node.height = height;
    this.ribbon.y = height / 2 - 2;
    this.buttons.y = 72 - height / 2;
    const cross = this.node.child('Close');
    if (cross) cross.y = height / 2 - 14;
  }
}

interface WordsBoxProps extends Pick<TitledProps, 'order' | 'sound' | 'onClose'> {
  title: string;
  panelName: string;
  wordsName: string;
}

/** A dialog that starts hidden. Its panel carries the `WordsBox`. */
export function wordsBox(name: string, props: WordsBoxProps, buttons: Children) {
  const { wordsName, ...frame } = props;
  const tree = dialog(name, { w: WIDTH, h: 0, active: false, ...frame }, [
    label(wordsName, { y: (BELOW_WORDS - ABOVE_WORDS) / 2, wrap: WIDTH - 80, even: true, anchor: [0.5, 0.5] }),
    row('Buttons', { gap: 20 }, buttons),
  ]);
  bind(tree.children[1], WordsBox, (at) => ({
    words: at(wordsName, Label),
    ribbon: at('Ribbon'),
    buttons: at('Buttons'),
  }));
  return tree;
}

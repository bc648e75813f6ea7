/** The yes/no dialog of the tables, whose buttons say what they do. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import type { Handler, Target } from '../../base/host/hostAnswer.ts';
import { type Button, bind, Component, finder, Label, type Node } from '../../engine/index.ts';
import { funCallBack } from '../Constant.ts';
import { button } from '../kit/index.ts';
import { WordsBox, wordsBox } from './WordsBox.ts';

/** A button's caption, and what it does. */
export type Choice = readonly [caption: string, action?: () => unknown];

/**
 * `ShowDialogLayer` stores a handler for each answer with one pair of parameters, and
 * `OnClickEvent` later hands that pair to the handler of the button pressed.
 */
export class DialogLayer extends Component {
  static override id = 'DialogLayer';

  m_pTxtMsg!: Label;
  m_pBtnComfirm!: Node;
  m_pBtnCancel!: Node;
  box!: WordsBox;

  m_iParma = 0;
  m_pParma: unknown = null;
  readonly funYesSender = new funCallBack();
  readonly funNoSender = new funCallBack();

  /**
   * The short form for callers without targets or parameters: the arrows drop the stored pair, so
   * an action is called with no arguments. A choice without an action just closes the dialog.
   */
  ask(message: string, [yes, onYes]: Choice, [no, onNo]: Choice) {
    this.ShowDialogLayer(
      message,
      yes,
      no,
      this,
      () => onYes?.(),
      this,
      () => onNo?.(),
    );
  }

  /** An empty caption keeps the last one. Nobody is asked during a replay. */
  ShowDialogLayer<Param = null>(
    message: string,
    yesCaption = '',
    noCaption = '',
    yesTarget: Target = null,
    yesFn: Handler<[iParam: number, pParam: Param]> = null,
    noTarget: Target = null,
    noFn: Handler<[iParam: number, pParam: Param]> = null,
    iParam = 0,
    pParam: Param | null = null,
  ) {
    // Leaving here changes nothing and calls neither handler, so a caller must not count on an
    // answer.
    if (g_the_global_data._bool_replay) return;
    this.box.say(message);
    this.ShowLayer();
    // After a question with the captions A and B, a call that passes only C for yes shows C and B.
    if (yesCaption) finder(this.m_pBtnComfirm)('Label', Label).text = yesCaption;
    if (noCaption) finder(this.m_pBtnCancel)('Label', Label).text = noCaption;
    this.funYesSender.set(yesTarget, yesFn);
    this.funNoSender.set(noTarget, noFn);
    this.m_iParma = iParam;
    this.m_pParma = pParam;
  }

  ShowLayer() {
    this.node.active = true;
  }

  OnClickEvent(_event: Button | null, data: string) {
    // Hidden before the handler runs, because a handler may ask the next question, and hiding
    // afterwards would close that one.
    this.node.active = false;
    // Any `data` other than 'Yes' counts as a no.
    (data === 'Yes' ? this.funYesSender : this.funNoSender).call(this.m_iParma, this.m_pParma);
  }
}

export function dialogPrefab() {
  const layer = new DialogLayer();
  // Both buttons share this handler and differ by their `data`. It is bound because it is passed
  // on as a bare function and needs its `this`.
  const press = { w: 220, sound: 'button' as const, onClick: layer.OnClickEvent.bind(layer) };
  // Both answers may have consequences.
  const onClose = () => (layer.node.active = false);
  // Closing by way of `onClose` only hides the layer: neither handler is called, so the question
  // ends without an answer.
  const frame = {
    order: 99,
    title: '提示',
    panelName: 'Image_Dialog',
    wordsName: 'Text_Msg',
    sound: 'button',
    onClose,
  } as const;
  const tree = wordsBox('DialogLayer', frame, [
    button('Button_No', { ...press, data: 'No', text: '否', kind: 'secondary' }),
    button('Button_Yes', { ...press, data: 'Yes', text: '是' }),
  ]);
  return bind(tree, layer, (at) => ({
    m_pTxtMsg: at('Text_Msg', Label),
    m_pBtnComfirm: at('Button_Yes'),
    m_pBtnCancel: at('Button_No'),
    box: at('Image_Dialog', WordsBox),
  }));
}

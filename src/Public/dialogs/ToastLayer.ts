/** The toast: a short message that fades in, stays a few seconds and fades out. It takes no touches. */
import { act, bind, type Color, Component, Label, type Node, node, visibleSize } from '../../engine/index.ts';
import { glassPill, label, palette, shownRibbons } from '../kit/index.ts';

const FADE = 0.5;
const MARGIN = 10;
const CLEARANCE = 6;
const LONGEST_LINE = 840;
/** The glass reaches beyond the background by its round ends. */
const GLASS = { width: 48, height: 14 };

export class ToastLayer extends Component {
  static override id = 'ToastLayer';

  m_pToastBack!: Node;
  m_pToastText!: Node;
  panes: Node[] = [];

  /** Replaces the toast that is showing. */
  ShowMsg(text: string, seconds = 5, color: Color = palette.ivory) {
    const back = this.m_pToastBack;
    const words = this.m_pToastText.need(Label);
    if (!this.node.active) back.opacity = 0;
    this.node.active = true;
    words.color = color;
    words.text = text;
    back.setSize(Math.min(text.length * words.style.size, LONGEST_LINE) + MARGIN, words.node.height + MARGIN);
    for (const pane of this.panes) pane.setSize(back.width + GLASS.width, back.height + GLASS.height);
    back.stopActions();
    back.run([act.fadeIn(FADE), act.wait(seconds), act.fadeOut(FADE), act.call(() => this.OnTimeout())]);
  }

  /** Keeps off the newest title: it stands above that where the screen has room, and else just below. */
  override update() {
    const back = this.m_pToastBack;
    const ribbon = [...shownRibbons].at(-1);
    back.y = 0;
    if (!ribbon) return;
    const [usual, title] = [back.toWorld().y, ribbon.toWorld().y];
    const half = (back.height + GLASS.height) / 2;
    const apart = half + ribbon.height / 2 + CLEARANCE;
    const fitsAbove = title + apart + half <= visibleSize.height;
    back.y = fitsAbove ? Math.max(0, title + apart - usual) : Math.min(0, title - apart - usual);
  }

  OnTimeout() {
    this.node.active = false;
  }
}

export function toastPrefab() {
  // Two, so that nothing on a busy screen shows through the words.
  const panes = [glassPill('Glass'), glassPill('Glass')];
  const tree = node('ToastLayer', { order: 101, active: false, isolated: true }, [
    node('Place', { y: 206, edge: 'top' }, [
      node('ImageToastBack', {}, [panes, label('TextToast', { text: '提示', lineHeight: 28, wrap: LONGEST_LINE })]),
    ]),
  ]);
  return bind(tree, ToastLayer, (at) => ({
    m_pToastBack: at('ImageToastBack'),
    m_pToastText: at('TextToast'),
    panes,
  }));
}

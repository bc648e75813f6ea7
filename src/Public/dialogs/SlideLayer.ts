/** Panels that slide in from the right edge over a shade. */
import { playMusic } from '../../base/global/scenes.ts';
import {
  act,
  Button,
  type Children,
  Component,
  designSize,
  finder,
  type Node,
  node,
  onApp,
  solid,
  visibleSize,
} from '../../engine/index.ts';
import { isWeChatGame } from '../../platform/index.ts';
import {
  fadeIn,
  hostCorner,
  lettering,
  type PressProps,
  palette,
  pressMembers,
  roundButton,
  shade,
} from '../kit/index.ts';

const SLIDE_SECONDS = 0.2;
const HEADER = 88;
const MINI_GAME = { scale: 0.88, overhang: 7 };

/** The base of a panel's component; its tree comes from `slidePanel`. */
export class SlideLayer extends Component {
  m_pImgBack!: Node;
  /** Anchored at its right edge. */
  m_pImgInfoBack!: Node;
  /** From the start of the way in to the start of the way out. */
  isOpen = false;
  /** How it keeps clear of the mini-game runtime's own buttons in the upper right corner. */
  protected readonly miniGameForm: 'left' | 'small' | undefined;
  /** Of the two ways out, beside the slide's own. */
  protected readonly sound: PressProps['sound'];

  override onAttach() {
    const at = finder(this.node);
    this.m_pImgBack = at('ImageBack');
    this.m_pImgInfoBack = at('ImageInfoBack');
    const leaving = (onClick: () => void) => pressMembers({ sound: this.sound, onClick }).onClick;
    at('ImageBack', Button).onClick = leaving(() => this.OnClickSpace());
    at('ImageInfoBack/Header/Return', Button).onClick = leaving(() => this.OnClickReturn());
    if (this.takes('small')) {
      this.m_pImgInfoBack.scale = MINI_GAME.scale;
      at('ImageInfoBack/Ends').active = true;
    }
    if (!this.miniGameForm) {
      const title = at('ImageInfoBack/Header/Title');
      title.x = Math.min(0, (this.m_pImgInfoBack.width - title.width) / 2 - hostCorner() - 8);
    }
    if (this.takes('left'))
      for (const rim of [at('ImageInfoBack/Shadow'), at('ImageInfoBack/Edge')])
        rim.x = -rim.x - this.m_pImgInfoBack.width;
    this.settle();
    onApp('resize', this.settle, this);
  }

  /** A running slide stops, and its end never comes. */
  ShowLayer(show: boolean) {
    this.isOpen = show;
    this.m_pImgBack.active = show;
    // The frame that has built a panel has no time left to letter it, and only its edge is in sight yet.
    if (show && !this.node.drawn) fadeIn(finder(this.m_pImgInfoBack)('Image_base'), 0.03, 0.04);
    if (show) this.node.active = true;
    this.m_pImgInfoBack.stopActions();
    this.m_pImgInfoBack.run([
      act.tween(SLIDE_SECONDS, (sheet) => {
        const from = sheet.x;
        return (share) => (sheet.x = from + (this.restingX() - from) * share);
      }),
      act.call(() => this.arrive()),
    ]);
    this.playSound(show ? 'slide_open' : 'slide_close');
  }

  /** A tap on the shade. */
  OnClickSpace() {
    this.ShowLayer(false);
  }

  /** The button in the header. */
  OnClickReturn() {
    this.OnClickSpace();
  }

  /** At the end of the way in. */
  protected onOpened(): void {}

  /** At the end of the way out, when the node is off. */
  protected onClosed(): void {}

  /** For a scene with a sound player of its own. */
  protected playSound(name: 'slide_open' | 'slide_close') {
    playMusic(name);
  }

  private takes(form: SlideLayer['miniGameForm']) {
    return this.miniGameForm === form && isWeChatGame();
  }

  private restingX() {
    if (this.takes('left'))
      return (this.isOpen ? this.m_pImgInfoBack.width - MINI_GAME.overhang : 0) - visibleSize.width / 2;
    return visibleSize.width / 2 + (this.isOpen ? 0 : this.m_pImgInfoBack.width);
  }

  private settle() {
    this.m_pImgInfoBack.x = this.restingX();
  }

  private arrive() {
    this.node.active = this.isOpen;
    if (this.isOpen) this.onOpened();
    else this.onClosed();
  }
}

interface SlideProps {
  w?: number;
  title: string;
  order?: number;
}

/**
 * Hidden at first; 440 wide unless set. The children stand in ImageInfoBack/Image_base, measured from the panel's
 * middle. They have room from y 216 down to -296, and may keep to the top and bottom edges.
 */
export function slidePanel(name: string, { w = 440, title, order }: SlideProps, children: Children) {
  const h = designSize.height;
  const back = shade('ImageBack', { block: false });
  back.addComponent(Button, { exit: '' });
  return node(name, { active: false, order }, [
    back,
    node('ImageInfoBack', { w, h, anchor: [1, 0.5], edge: 'top bottom', block: true }, [
      solid('Shadow', { x: -w - 12, w: 8, h, edge: 'top bottom', color: palette.night, opacity: 90 }),
      solid('Edge', { x: -w - 4, w: 8, h, edge: 'top bottom', color: palette.sand }),
      // Only a sheet that is drawn small shows its upper and lower end.
      solid('Ends', { x: -w / 2 - 4, w: w + 8, h: h + 16, edge: 'top bottom', color: palette.sand, active: false }),
      solid('Sheet', { x: -w / 2, w, h, edge: 'top bottom', color: palette.ivory }),
      solid('Header', { x: -w / 2, y: (h - HEADER) / 2, w, h: HEADER, edge: 'top', color: palette.jade }, [
        solid('Base', { y: 3 - HEADER / 2, w, h: 6, color: palette.jadeDeep }),
        roundButton('Return', { x: 50 - w / 2, size: 52, mark: 'back', isExit: true }),
        lettering('Title', { y: 4, text: title, spacing: 2, rim: palette.jadeDeep }),
      ]),
      node('Image_base', { x: -w / 2, w, h }, children),
    ]),
  ]);
}

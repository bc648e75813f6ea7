/** A tile that sells gold or diamonds: a heap, its amount, the bonus as a tag, and the price as its button. */
import type { Product } from '../../base/vocabulary/products.ts';
import {
  bind,
  type Children,
  Component,
  Label,
  type Node,
  type NodeProps,
  Sprite,
  sprite,
} from '../../engine/index.ts';
import { button, chip, glow, label, type PressProps, type } from '../kit/index.ts';

export class Goods extends Component {
  heap!: Sprite;
  amount!: Label;
  price!: Label;
  bonus!: Node;
  bonusText!: Label;

  /** `size` is that of the heap, from 0 to 4. */
  letter(product: Product, size: number) {
    this.heap.load(`pay/heap/${product._str_type}${size}`);
    this.amount.text = product._str_content;
    this.price.text = product._str_title;
    this.bonus.active = product._str_hint !== '';
    this.bonusText.text = product._str_hint;
    this.bonus.width = this.bonusText.node.width + 22;
    this.bonusText.node.x = -this.bonus.width / 2;
  }
}

interface TileProps extends NodeProps, Pick<PressProps, 'sound' | 'onClick' | 'data'> {
  w: number;
}

/** 202 high, with the button "ButtonBuy" along its lower edge. */
export function tile(
  name: string,
  { sound, onClick, data, text, ...props }: TileProps & { text?: string },
  children: Children,
) {
  return sprite(name, { picture: 'pay/tile', h: 202, ...props }, [
    glow('Light', { y: 44, w: Math.min(props.w, 300), h: 116 }),
    children,
    button('ButtonBuy', {
      y: -60,
      w: Math.min(props.w - 28, 240),
      h: 54,
      size: type.label,
      text,
      data,
      sound,
      onClick,
    }),
  ]);
}

export function goodsTile(name: string, props: TileProps) {
  const tree = tile(name, props, [
    sprite('Heap', { y: 47, w: 180, h: 104 }),
    label('TextContent', { y: -16, size: 22 }),
    chip('ImageHint', { x: props.w / 2 + 4, y: 90, anchor: [1, 0.5], text: '' }),
  ]);
  return bind(tree, Goods, (at) => ({
    heap: at('Heap', Sprite),
    amount: at('TextContent', Label),
    price: at('ButtonBuy/Label', Label),
    bonus: at('ImageHint'),
    bonusText: at('ImageHint/Label', Label),
  }));
}

/** One good with its price and stock, and a page of such cards. */
import { goodsName } from '../../base/vocabulary/goods.ts';
import { Button, bind, Component, Label, sprite } from '../../engine/index.ts';
import { amount, button, glow, label, note, palette, type } from '../../Public/kit/index.ts';
import { PAGE } from '../pay/page.ts';
import type { MissionLayer } from './MissionLayer.ts';

export class GoodsCard extends Component {
  m_pTxtPrice!: Label;
  m_pTxtLeft!: Label;
  button!: Button;
  buttonWord!: Label;
  price = 0;
  private left = 0;

  /**
   * A negative stock counts as 0. At 0 the button is disabled and its word changes to sold out; a
   * later call with stock turns both back, so the card can be refilled at any time.
   */
  SetValue(price: number, left: number) {
    this.price = price;
    this.left = Math.max(0, left);
    this.m_pTxtPrice.text = price;
    this.m_pTxtLeft.text = `剩余 ${this.left}`;
    this.button.enabled = this.left > 0;
    this.buttonWord.text = this.left > 0 ? '兑 换' : '已兑完';
  }

  /**
   * Counts one piece off without new figures from the server. From 1 this gives 0 and locks the
   * button; from 0 the clamp in SetValue keeps it at 0.
   */
  takeOne() {
    this.SetValue(this.price, this.left - 1);
  }
}

/** Its button rests until the price is known. */
function goodsCard(exchange: MissionLayer, id: number, x: number, w: number) {
  const card = new GoodsCard();
  const side = Math.min(w - 16, 180);
  // The price is read at the moment of the press, so the offer carries the latest one and not the
  // 0 that the card was built with.
  const onClick = () => exchange.offerExchange(id, card.price);
  const tree = sprite(`Goods${id}`, { picture: 'pay/tile', x, y: -2, w, h: PAGE.h + 4 }, [
    glow('Light', { y: 96, w, h: 200 }),
    sprite('Picture', { picture: `exchange/goods/${id}`, y: 96, w: side, h: side }),
    label('Name', { y: -16, text: goodsName(id), size: type.label }),
    amount('Price', { y: -58, money: 'ticket', text: '--', size: type.button, color: palette.lacquer }),
    note('Left', { y: -96 }),
    button('Exchange', {
      y: -154,
      w: Math.min(w - 28, 220),
      h: 60,
      size: type.label,
      text: '兑 换',
      enabled: false,
      sound: 'button',
      onClick,
    }),
  ]);
  return bind(tree, card, (at) => ({
    m_pTxtPrice: at('Price/Label', Label),
    m_pTxtLeft: at('Left', Label),
    button: at('Exchange', Button),
    buttonWord: at('Exchange/Label', Label),
  }));
}

export function goodsPage(exchange: MissionLayer, goods: readonly number[]) {
  // The added 12 makes up for the gap that the last card does not need. For a page 788 wide with
  // four goods the pitch is 800 / 4 = 200, the cards are 188 wide and their centres lie at -300,
  // -100, 100 and 300, which fills the page from edge to edge.
  const pitch = (PAGE.w + 12) / goods.length;
  return goods.map((id, i) => goodsCard(exchange, id, (i - (goods.length - 1) / 2) * pitch, pitch - 12));
}

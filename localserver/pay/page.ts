/** The pay page: an order, with nothing to type. */
import { escaped, htmlPage } from '../html.ts';
import type { Order } from './orders.ts';

/** Closes the page's own window. One that has taken the game's place cannot be closed, and opens the game again. */
const BACK = `<form><button type="button" onclick="window.close(); location = '/'">返回游戏</button></form>`;

const STATES = {
  open: [
    '确认订单',
    '<form method="post"><button name="do" value="cancel">取消</button><button name="do" value="pay">确认支付</button></form>',
  ],
  paid: ['订单已支付', `<p>商品已到账，请返回游戏。</p>${BACK}`],
  cancelled: ['订单已取消', `<p>没有产生任何费用，请返回游戏。</p>${BACK}`],
  unknown: ['订单不存在', `<p>请返回游戏重新购买。</p>${BACK}`],
};

function particulars({ product }: Order, nickname: string) {
  const rows = { 玩家: nickname, 商品: `${product._str_content} ${product._str_hint}`, 金额: product._str_title };
  const lines = Object.entries(rows).map(([name, value]) => `<dt>${name}</dt><dd>${escaped(value)}</dd>`);
  return `<dl>${lines.join('')}</dl>`;
}

export function payPage(order: Order | undefined, nickname: string) {
  const [title, ending] = STATES[order?.state ?? 'unknown'];
  const content = (order ? particulars(order, nickname) : '') + ending;
  const style = 'p + form { margin-top: 24px }';
  return htmlPage({ title, notice: '模拟支付，不会扣除任何真实费用', content, style, status: order ? 200 : 404 });
}

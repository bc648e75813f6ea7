/** The quick top-up: one product, sized to what the player lacks. */
import { RELOAD_ALWAYS, RELOAD_IF_LONG } from '../../base/frame/background.ts';
import { g_the_global_data, SCENE_GAME, SCENE_ROOM } from '../../base/global/class_global_data.ts';
import { PAY_TYPE, SHOW_FASTPAY } from '../../base/lobby_define.ts';
import type { Product } from '../../base/vocabulary/products.ts';
import { bind } from '../../engine/index.ts';
import { isAndroid, isH5, isWeChatGame } from '../../platform/index.ts';
import { topUpTier } from '../goldDemand.ts';
import { dialog } from '../kit/index.ts';
import { thisBuild } from './builds.ts';
import { class_payment } from './class_payment.ts';
import { Goods, goodsTile } from './goods.ts';
import { PayTypeNode, payTypePrefab } from './PayTypeNode.ts';
import { type PayHost, Seller } from './Seller.ts';

/** The friend room that the next lobby joins by itself once there is more gold than this; none without arguments. */
export function setPendingRejoin(room = '', gold = '') {
  g_the_global_data.set_config_value('room_id', room);
  g_the_global_data.set_config_value('self_gold', gold);
}

export class FastPayLayer extends Seller {
  goods!: Goods;
  /** For a host that has nothing left to go back to. */
  onClosed = () => {};
  private offer!: Product;

  /** A shortfall decides the offer in place of the code. A code without an offer shows the smallest. */
  ShowLayer(show: boolean, code = SHOW_FASTPAY, shortfall = 0) {
    this.node.active = show;
    if (!show) return;
    class_payment.canTouch = true;
    const { quick } = thisBuild().catalogue();
    this.offer = quick[(shortfall > 0 ? topUpTier(shortfall) : code) - SHOW_FASTPAY] ?? quick[0];
    this.goods.letter(this.offer, this.offer._str_type === 'gold' ? quick.indexOf(this.offer) : 0);
  }

  close() {
    this.m_pParentComponent.reloadFlag = RELOAD_IF_LONG;
    this.ShowLayer(false);
    setPendingRejoin();
    this.onClosed();
  }

  OnClickButtonBuy() {
    const scene = g_the_global_data.get_curr_scene();
    if (isH5() || scene === SCENE_GAME) this.m_pParentComponent.reloadFlag = RELOAD_ALWAYS;
    if (!this.choose(this.offer)) return;
    if (scene === SCENE_ROOM) setPendingRejoin(g_the_global_data._str_room_id, `${g_the_global_data.get_self_gold()}`);
    if (isAndroid()) this.m_pPayTypeNode.showLayer();
    else this.order(isWeChatGame() ? PAY_TYPE.PT_WEIXIN : PAY_TYPE.PT_ZHIFUBAO);
  }
}

export function fastPayPrefab(host: PayHost) {
  const layer = new FastPayLayer();
  const frame = { w: 500, h: 400, title: '快捷充值', active: false, order: 94 };
  const tree = dialog('FastPayLayer', { ...frame, sound: 'button', onClose: () => layer.close() }, [
    goodsTile('Offer', { y: -12, w: 290, scale: 1.42, sound: 'button', onClick: () => layer.OnClickButtonBuy() }),
  ]);
  tree.add(payTypePrefab(host));
  return bind(tree, layer, (at) => ({
    m_pParentComponent: host,
    m_pPayTypeNode: at('PayTypeNode', PayTypeNode),
    goods: at('Offer', Goods),
  }));
}

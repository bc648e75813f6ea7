/** Lets the player choose how to pay for the product that a window has made current. */
import { RELOAD_ALWAYS } from '../../base/frame/background.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { PAY_CHANNEL, PAY_TYPE } from '../../base/lobby_define.ts';
import { type Button, bind, Component, Label, type Node, row, sprite } from '../../engine/index.ts';
import { isIOS } from '../../platform/index.ts';
import { dialog, label, piece, pressable, type } from '../kit/index.ts';
import { class_payment } from './class_payment.ts';

/**
 * The keys double as the buttons' data and labels, so they must equal the words given to method
 * below. The values must not be 0, since onClickBtn takes a falsy one for closing.
 */
const METHODS: Partial<Record<string, number>> = { 微信支付: PAY_TYPE.PT_WEIXIN, 支付宝支付: PAY_TYPE.PT_ZHIFUBAO };
/** The shop's two dearest products, for which the remote configuration may withhold the chat platform's pay. */
const DEAREST = [13, 14];

export class PayTypeNode extends Component {
  host!: { reloadFlag: number };
  chatPay!: Node;
  product!: Label;

  /** Without the shop's product index both methods are offered. */
  showLayer(index = 0) {
    // Reads the shared current product, so the selling window must have set it, as Seller.choose
    // does, before it calls this.
    const { _str_content, _str_title } = class_payment.m_tProductData;
    this.product.text = `${_str_content}  ${_str_title}`;
    // Index 13 with m_nOpenWXPay at 0 hides the button, while index 12 shows it whatever the
    // setting. It is assigned at every showing, so an earlier product leaves no trace.
    this.chatPay.active = !DEAREST.includes(index) || g_the_global_data.m_nOpenWXPay !== 0;
    this.node.active = true;
  }

  onClickBtn(_event: Button | null, data: string) {
    const payType = METHODS[data];
    if (payType) {
      // Raised before the order is created, so that a failure, which lowers the flag in
      // Seller.order_fail, has the last word.
      if (isIOS()) this.host.reloadFlag = RELOAD_ALWAYS;
      class_payment.get_instance().create_order(class_payment.m_tProductData._int_gold, PAY_CHANNEL.PC_WFTPAY, payType);
    } else {
      // Seller.choose has set this to false. Leaving without an order must release it, or the next
      // choose would be refused everywhere but on Android.
      class_payment.canTouch = true;
      this.node.active = false;
    }
  }
}

export function payTypePrefab(host: PayTypeNode['host']) {
  const chooser = new PayTypeNode();
  const method = (name: string, data: string, look: 'jade' | 'sea', picture: string) =>
    pressable(
      piece(name, { w: 220, h: 190, look }, [
        sprite('Sign', { y: 30, picture }),
        label('Label', { y: -48, text: data, size: type.button, color: '#FFFFFF' }),
      ]),
      { data, sound: 'button', onClick: (event) => chooser.onClickBtn(event, data) },
    );
  const frame = { w: 560, h: 380, title: '充值方式', panelName: 'ImageBack', active: false, order: 80 };
  // '关闭' is no key of METHODS, which is what leads the close button into the closing branch.
  const tree = dialog('PayTypeNode', { ...frame, sound: 'button', onClose: () => chooser.onClickBtn(null, '关闭') }, [
    label('Product', { y: 112, size: type.button }),
    row('Methods', { y: -36, gap: 24 }, [
      method('ButtonWX', '微信支付', 'jade', 'pay/chat'),
      method('ButtonAli', '支付宝支付', 'sea', 'pay/wallet'),
    ]),
  ]);
  return bind(tree, chooser, (at) => ({ host, chatPay: at('ButtonWX'), product: at('Product', Label) }));
}

/** Turns diamonds into gold. The new totals come by the gate's push. */
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { readWebReply } from '../../base/gate/webReply.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { HTTP_DIAMOND_2_GOLD, type struct_receive_web_msg } from '../../base/lobby_define.ts';
import { GOLD_PER_DIAMOND } from '../../base/vocabulary/index.ts';
import { bind, EditBox, Label, sprite } from '../../engine/index.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';
import { SlideLayer, slidePanel } from '../../Public/dialogs/SlideLayer.ts';
import { amount, button, field, figures, glow, label, listRow, note, palette, type } from '../../Public/kit/index.ts';

const WORDS = {
  relay: '获取兑换回馈失败({flag})',
  parse: '解析回馈失败...',
  shape: '解析兑换回馈时发生错误...',
};

/**
 * What is typed stays in the edit box, and count reads it from there for both the preview and the
 * request. The layer changes no totals itself.
 */
export class Diamond2GoldLayer extends SlideLayer {
  host!: BusyHost;
  m_pTextDiamond!: EditBox;
  m_pTextGold!: Label;

  /**
   * Gives a whole number of 0 or more. Text that does not start with a number, or none at all,
   * counts as 0, and '012' gives 12.
   */
  private get count() {
    return Math.max(0, Number.parseInt(this.m_pTextDiamond.text, 10) || 0);
  }

  /**
   * Runs at each change of the box, so the result follows the typing. An emptied box shows 0.
   */
  OnEventInput() {
    this.m_pTextGold.text = this.count * GOLD_PER_DIAMOND;
  }

  convert() {
    const { count, host } = this;
    // Nothing is sent for 0 or for more diamonds than the player holds. Spending exactly all of
    // them is allowed.
    if (!count || count > g_the_global_data.get_self_diamond())
      return host.m_pTIpNodeComponent.notice('请输入有效的数字');
    const address = g_the_global_data.make_url3(HTTP_DIAMOND_2_GOLD, { count });
    // The method goes unbound, with the layer beside it as its receiver.
    g_the_web_socket.sendWeb(address, this, this.on_http_diamond2gold);
    // Covers the time until the reply, which takes the loading sign away again.
    host.m_pLoadingLayer.ShowLoading(true);
  }

  /**
   * The loading sign goes first, whether the reply is good or not. After a fault the panel stays
   * open with the number still in it; after a success it closes through the callback given to the
   * notice.
   */
  on_http_diamond2gold(_: unknown, message: struct_receive_web_msg) {
    this.host.m_pLoadingLayer.ShowLoading(false);
    const reply = readWebReply(message, WORDS);
    if (reply.fault) this.host.m_pTIpNodeComponent.notice(reply.text);
    else this.host.m_pTIpNodeComponent.notice('兑换成功', () => this.ShowLayer(false));
  }
}

/**
 * Here the layer is built before the tree, because the handlers of the box and the button refer to
 * it. The box takes up to 7 digits, so at most 9999999 can be asked for.
 */
export function diamond2GoldPrefab(host: BusyHost) {
  const layer = new Diamond2GoldLayer();
  const onChanged = () => layer.OnEventInput();
  const tree = slidePanel('Diamond2GoldNode', { title: '钻石换金币', order: 80 }, [
    glow('Light', { y: 156, w: 300, h: 130, color: palette.gold, opacity: 110 }),
    sprite('Heap', { picture: 'pay/heap/gold3', y: 160 }),
    label('Rate', { y: 82, text: `兑换比例:1钻石=${GOLD_PER_DIAMOND}金币`, size: type.label }),
    note('Tip', { y: 36, text: '请填入兑换钻石的数量', size: type.body }),
    sprite('Diamond', { picture: 'ui/diamond', x: -144, y: -18 }),
    field('Count', { x: 32, y: -18, w: 276, size: type.button, kind: 'digits', maxLength: 7, hint: '0', onChanged }),
    figures('Equals', { y: -70, text: '=', size: type.title, color: palette.inkSoft }),
    listRow('Result', { y: -130, w: 340 }, [amount('Gold', { text: 0, size: type.title })]),
    button('ButtonOk', { y: -232, w: 240, text: '确 定', sound: 'click', onClick: () => layer.convert() }),
  ]);
  // The gold figure is the Label inside the amount, hence the path.
  return bind(tree, layer, (at) => ({
    host,
    m_pTextDiamond: at('Count', EditBox),
    m_pTextGold: at('Gold/Label', Label),
  }));
}

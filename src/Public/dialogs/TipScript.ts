/** The modal message box. On Android the host's own dialog stands in for it. */

import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { class_tools, invitesToShop } from '../../base/host/class_tools.ts';
import type { Handler, Target } from '../../base/host/hostAnswer.ts';
import { MSG_SHOW_SHOP_LAYER } from '../../base/vocabulary/index.ts';
import { Button, bind, Component, finder, Label, type Node } from '../../engine/index.ts';
import { isAndroid } from '../../platform/index.ts';
import { funCallBack } from '../Constant.ts';
import { button, type Kind } from '../kit/index.ts';
import { WordsBox, wordsBox } from './WordsBox.ts';

export const BtnEvent = { MB_TIP_OK: 1, MB_TIP_OKCANCEL: 2, MB_COUNT: 3 } as const;

const NOTICE = '提示';

export class TipNode extends Component {
  static override id = 'TipScript';

  m_pLbTitle!: Label;
  m_pLbConent!: Label;
  box!: WordsBox;
  /** By the set that they belong to. */
  buttons: (readonly [set: number, button: Node])[] = [];
  cancelButton!: Button;

  m_bGoShopLayer = false;
  m_iParma = 0;
  m_pParma: unknown = null;
  readonly funOkSender = new funCallBack();
  readonly funCancelSender = new funCallBack();

  /** The usual one-button box. */
  notice(text: string, onOk?: () => unknown) {
    this.showTipeNode(NOTICE, text, BtnEvent.MB_TIP_OK, true, this, onOk && (() => onOk()));
  }

  /** The usual two-button box. */
  confirm(text: string, onOk: () => unknown, onCancel?: () => unknown) {
    this.cancelButton.exit = 'cancel';
    this.showTipeNode(
      NOTICE,
      text,
      BtnEvent.MB_TIP_OKCANCEL,
      true,
      this,
      () => onOk(),
      this,
      () => onCancel?.(),
    );
  }

  /** A question that the browser's "back" leaves open. */
  insist(text: string, onOk: () => unknown) {
    this.confirm(text, onOk);
    this.cancelButton.exit = undefined;
  }

  /** Replaces a box that is still open, whose callbacks then never come. Either callback gets `iParam` and `pParam`. */
  showTipeNode<Param = null>(
    title: string,
    text: string,
    buttons: number,
    show: boolean,
    okTarget: Target = null,
    okFn: Handler<[iParam: number, pParam: Param]> = null,
    cancelTarget: Target = null,
    cancelFn: Handler<[iParam: number, pParam: Param]> = null,
    iParam = 0,
    pParam: Param | null = null,
  ) {
    console.debug(`${title}: ${text}`);
    this.m_bGoShopLayer = invitesToShop(text);
    if (isAndroid()) {
      class_tools.show_messagebox(text, title, buttons - 1, okTarget, okFn, cancelTarget, cancelFn, iParam, pParam);
      return;
    }
    this.m_pLbTitle.text = title;
    this.box.say(text);
    this.node.active = show;
    this.funOkSender.set(okTarget, okFn);
    this.funCancelSender.set(cancelTarget, cancelFn);
    this.m_iParma = iParam;
    this.m_pParma = pParam;
    for (const [set, node] of this.buttons) node.active = set === buttons;
  }

  OnClickEvent(_event: Button | null, data: string) {
    // Read first: the callback may open the next box.
    const goesToShop = data === 'Sure' && this.m_bGoShopLayer;
    this.m_pLbTitle.text = '';
    this.m_pLbConent.text = '';
    this.node.active = false;
    (data === 'cancel' ? this.funCancelSender : this.funOkSender).call(this.m_iParma, this.m_pParma);
    if (goesToShop) NotificationCenter.postNotification(MSG_SHOW_SHOP_LAYER);
  }
}

export function tipPrefab() {
  const tip = new TipNode();
  const answer = (name: string, data: string, text: string, kind: Kind) =>
    button(name, { w: 220, data, text, kind, sound: 'button', onClick: tip.OnClickEvent.bind(tip) });
  const tree = wordsBox('TipNode', { order: 100, title: NOTICE, panelName: 'public_bg', wordsName: 'content' }, [
    answer('btn_sure', 'Sure', '确定', 'primary'),
    answer('btn_cancel', 'cancel', '取消', 'secondary'),
    answer('btn_ok', 'ok', '确定', 'primary'),
  ]);
  // The browser's "back" takes a notice as read, and never goes on to the shop.
  finder(tree)('btn_sure', Button).exit = 'ok';
  return bind(tree, tip, (at) => ({
    m_pLbTitle: at('Title', Label),
    m_pLbConent: at('content', Label),
    box: at('public_bg', WordsBox),
    buttons: [
      [BtnEvent.MB_TIP_OK, at('btn_sure')] as const,
      [BtnEvent.MB_TIP_OKCANCEL, at('btn_ok')] as const,
      [BtnEvent.MB_TIP_OKCANCEL, at('btn_cancel')] as const,
    ],
    cancelButton: at('btn_cancel', Button),
  }));
}

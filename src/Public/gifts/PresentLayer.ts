/** The panel of presents that are paid in diamonds. The friend hub sends the choice, and hears the answer. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { struct_friend_ws_msg } from '../../base/model/users.ts';
import { convert_gold_tostring } from '../../base/text/moneyText.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { bind, sprite } from '../../engine/index.ts';
import { SlideLayer, slidePanel } from '../dialogs/SlideLayer.ts';
import { button, figures, label, type } from '../kit/index.ts';
import { ownDiamonds } from '../ownDiamonds.ts';
import { GiftChoice, giftSlots } from './slots.ts';

export class PresentLayer extends SlideLayer {
  choice!: GiftChoice;
  /** The receiver. */
  m_iNumID = 0;

  /** The chosen present's id, or −1. It outlasts a closing, but not the sending. */
  get m_nSelIndex() {
    return this.choice.index;
  }

  override ShowLayer(show: boolean, userId = 0) {
    if (show) this.m_iNumID = userId;
    super.ShowLayer(show);
  }

  OnClickSend() {
    if (this.m_nSelIndex < 0) return;
    const gift = Object.assign(new struct_friend_ws_msg(), { userid: this.m_iNumID, presentid: this.m_nSelIndex });
    const news = new Words.NotifyData(Words.NotifyType.PRESENTLAYERONCLICKSEND, gift);
    NotificationCenter.postNotification(Words.FRIENDMESSAGE, news);
    // The next present is chosen anew, so that a second tap pays for nothing.
    this.choice.choose(-1);
  }
}

export function presentPrefab(place: { order?: number; w?: number } = {}) {
  const layer = new PresentLayer();
  const slots = Words.PRESENTS.map(({ name, price }, id) => [
    sprite('ImageLogo', { picture: Words.presentPicture(id), x: -50, w: 80, h: 80 }),
    label('TextName', { text: name, x: -2, y: 17, size: 22, align: 'left' }),
    sprite('Diamond', { picture: 'ui/diamond', x: 10, y: -16, w: 24, h: 24 }),
    figures('TextPrice', { text: convert_gold_tostring(price), x: 26, y: -16, size: type.body, align: 'left' }),
  ]);
  const foot = { y: -266, edge: 'bottom' } as const;
  const send = button('ButtonSend', {
    ...foot,
    x: 104,
    w: 192,
    text: '赠送',
    sound: 'click',
    onClick: () => layer.OnClickSend(),
  });
  const tree = slidePanel('PresentLayer', { title: '赠送礼物', ...place }, [
    giftSlots({ y: 0, slotHeight: 102 }, slots, [send]),
    ownDiamonds({ ...foot, x: -104, y: -262 }),
    send,
  ]);
  return bind(tree, layer, (at) => ({ choice: at('Slots', GiftChoice) }));
}

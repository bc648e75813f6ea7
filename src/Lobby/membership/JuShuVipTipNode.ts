/** Offers a membership to a player who has used up the series of friend rooms. */
import { g_the_global_data, PLAZA_DIAMOND } from '../../base/global/class_global_data.ts';
import { VIP_DAY_DIAMOND, VIP_YEAR_DIAMOND } from '../../base/vocabulary/index.ts';
import { type Button, bind, Label, sprite } from '../../engine/index.ts';
import type { BusyHost } from '../../Public/dialogs/LoadingLayer.ts';
import { button, dialog, label, note, type } from '../../Public/kit/index.ts';
import { MembershipBuyer } from '../../Public/membership/MembershipBuyer.ts';
import { VIP_PRODUCT } from '../LobbyWindows.ts';

/** What the tip offers. */
export type QuotaOffer = 'year' | 'day' | 'mouth' | 'upYear';

/**
 * Shared by `day` and `mouth`, so the offer about the monthly limit also sells a single day.
 */
const A_DAY = { price: VIP_DAY_DIAMOND, caption: '(立即开通日会员)' };

/**
 * The price does more than show: `buy` tells a day from a year by it. Each text holds one blank,
 * which `showNode` turns into the line break, so a second blank before it would move the break.
 */
const OFFERS: Record<QuotaOffer, { price: number; caption: string; text: string }> = {
  day: { ...A_DAY, text: '该账号当日好友房局数超过限制，开通日会员 即可享受每日好友房局数12局以及更多其它特权。' },
  mouth: { ...A_DAY, text: '该账号当月好友房局数超过限制， 开通会员立即解除该限制并享有更多特权。' },
  year: {
    price: VIP_YEAR_DIAMOND,
    caption: '(立即开通年会员)',
    text: '该账号当日好友房局数超过限制，开通年会员 即可享受每日好友房局数24局以及更多其它特权。',
  },
  upYear: {
    price: VIP_YEAR_DIAMOND,
    caption: '(立即升级)',
    text: '该账号当日好友房局数超过限制，升级年会员 最高可享受每日好友房局数30局以及更多特权。',
  },
};

interface Host extends BusyHost {
  openShop(page: number): void;
}

/**
 * `showNode` picks the offer and fills the labels from it; a later tap on the buying button acts
 * on that same offer. The purchase itself is left to the methods of `MembershipBuyer`.
 */
export class JuShuVipTipNode extends MembershipBuyer {
  declare host: Host;
  explanation!: Label;
  caption!: Label;
  m_pCostLabel!: Label;
  /**
   * Set from the start, so `buy` has a price to compare even before `showNode` has run.
   */
  private offer = OFFERS.day;

  showNode(kind: QuotaOffer) {
    this.offer = OFFERS[kind];
    this.node.active = true;
    // The blank is where the line breaks.
    this.explanation.text = this.offer.text.replace(' ', '\n');
    this.caption.text = this.offer.caption;
    this.m_pCostLabel.text = this.offer.price;
  }

  /**
   * Whatever is neither of the two named deeds closes the tip, among them the "close" that the
   * dialog's own button sends.
   */
  OnClickEvent(_event: unknown, data: string) {
    if (data === 'buyYear') this.buy();
    else if (data === 'goShop') this.goShop(VIP_PRODUCT);
    else this.node.active = false;
  }

  /**
   * `buy` leaves the tip open while a purchase runs; it is closed here, before the notice of
   * success.
   */
  protected override onBought() {
    this.node.active = false;
    this.host.m_pTIpNodeComponent.notice('兑换成功');
  }

  /**
   * A balance equal to the price is enough. With less, nothing is bought, and the shop opens on
   * its diamond page if the player agrees. The prices of a day and a year must differ, or an offer
   * of a year would buy a day.
   */
  private buy() {
    const { price } = this.offer;
    if (g_the_global_data.get_self_diamond() < price)
      this.host.m_pTIpNodeComponent.confirm('钻石数量不足！是否立即购买？', () => this.goShop(PLAZA_DIAMOND));
    else if (price === VIP_DAY_DIAMOND) this.buyDay('diamond');
    else this.buyYear();
  }

  private goShop(page: number) {
    this.node.active = false;
    this.host.openShop(page);
  }
}

/**
 * The buying button sends "buyYear" for every offer, that of a day included, and its "000" stands
 * until `showNode` writes the price. The tip starts hidden.
 */
export function quotaTipPrefab(host: Host) {
  const tip = new JuShuVipTipNode();
  const onClick: Button['onClick'] = (event, data) => tip.OnClickEvent(event, data);
  const sound = 'button' as const;
  const frame = { w: 680, h: 440, title: '提示', order: 95, active: false, sound };
  const tree = dialog('JuShuVipTipNode', { ...frame, onClose: (event) => onClick(event, 'close') }, [
    sprite('Picture', { picture: 'rooms/member', y: 106 }),
    label('Text', { y: -4, size: type.label }),
    button('Shop', { x: -122, y: -112, w: 220, kind: 'secondary', text: '前往商城', data: 'goShop', sound, onClick }),
    button('Buy', { x: 122, y: -112, w: 220, icon: 'ui/diamond', text: '000', data: 'buyYear', sound, onClick }),
    note('Caption', { x: 122, y: -164 }),
  ]);
  return bind(tree, tip, (at) => ({
    host,
    explanation: at('Text', Label),
    caption: at('Caption', Label),
    m_pCostLabel: at('Buy/Label', Label),
  }));
}

/** Offers a day of membership to a player who has asked for what only members may do. */
import { g_config } from '../../base/global/class_config.ts';
import type { Term } from '../../base/model/membership.ts';
import { VIP_DAY_DIAMOND } from '../../base/vocabulary/index.ts';
import { bind, Label, type Node, row, sprite } from '../../engine/index.ts';
import type { BusyHost } from '../dialogs/LoadingLayer.ts';
import { button, chip, dialog, label, type Press, type, well } from '../kit/index.ts';
import { isFriendRoom } from '../table/index.ts';
import { DAY_GOLD_TEXT, MembershipBuyer } from './MembershipBuyer.ts';

/**
 * The match in on_notice_error is exact, so a text that differs from this by a single character is
 * passed on unchanged.
 */
const GO_TO_SHOP = '钻石不足，请前往商城充值';

export class vipTipNode extends MembershipBuyer {
  content1!: Label;
  goldBtnNode!: Node;

  /** Unless it keeps its layout, it takes gold only in a friend room: elsewhere gold is what the player sits with. */
  showNode(show: boolean, keepsLayout = true) {
    // With the second argument left out, gold is offered everywhere. showNode(true, false) outside
    // a friend room hides the gold button and also drops the gold clause from the sentence, so the
    // two agree.
    const takesGold = keepsLayout || isFriendRoom();
    this.goldBtnNode.active = takesGold;
    this.content1.text = `是否花${VIP_DAY_DIAMOND}颗钻石${takesGold ? `或${DAY_GOLD_TEXT}金币` : ''}获得：`;
    this.node.active = show;
  }

  onClick(_event: unknown, data: string) {
    // The close handler sends 'close', which like any other word but the two currencies hides the
    // offer. A purchase leaves it open: onBought hides it, so after a refusal the player can try
    // the other currency.
    if (data === 'gold' || data === 'diamond') this.buyDay(data);
    else this.showNode(false);
  }

  override on_notice_error(text: string, isDeed: boolean) {
    // Where the flag is off, the text loses its pointer to the shop and says only that the
    // diamonds are short. Other texts pass through.
    super.on_notice_error(text === GO_TO_SHOP && !g_config.m_bIsWXMinniGameIosOpen ? '钻石不足！' : text, isDeed);
  }

  protected override onBought(term: Term, count: number) {
    super.onBought(term, count);
    this.showNode(false);
  }
}

export function vipTipPrefab(host: BusyHost) {
  // Made before the tree, because the handlers below close over it; its fields are filled only by
  // bind at the end.
  const offer = new vipTipNode();
  const press: Press = { sound: 'scene', onClick: (event, data) => offer.onClick(event, data) };
  const gift = (name: string, text: string) =>
    well(name, { w: 184, h: 168 }, [
      sprite('Picture', { picture: `panels/gift/${name}`, y: 18 }),
      label('Name', { y: -56, text, size: type.label }),
      chip('Time', { x: 62, y: 70, text: '1天' }),
    ]);
  const frame = { w: 560, h: 420, title: '提示', panelName: 'qiangweisai_goumaidi', order: 95, active: false };
  const tree = dialog('vipTipNode', { ...frame, sound: 'scene', onClose: (event) => offer.onClick(event, 'close') }, [
    label('content1', { y: 136, size: type.label }),
    row('Gifts', { y: 10, gap: 28 }, [gift('member', '月会员'), gift('counter', '记牌器')]),
    row('Buttons', { y: -134, gap: 20 }, [
      button('Gold', { w: 196, kind: 'secondary', icon: 'ui/coin', text: DAY_GOLD_TEXT, data: 'gold', ...press }),
      button('Diamond', { w: 196, icon: 'ui/diamond', text: `${VIP_DAY_DIAMOND}`, data: 'diamond', ...press }),
    ]),
  ]);
  return bind(tree, offer, (at) => ({ host, content1: at('content1', Label), goldBtnNode: at('Gold') }));
}

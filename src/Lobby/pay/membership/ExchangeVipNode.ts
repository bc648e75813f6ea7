/** The shop's membership page: what the player has, the three offers, and the ways to privileges, level and fund. */
import { addObservers, type Observers, removeObservers } from '../../../base/events/observers.ts';
import { g_the_global_data } from '../../../base/global/class_global_data.ts';
import type { Term } from '../../../base/model/membership.ts';
import { timeLeftText } from '../../../base/text/timeLeft.ts';
import { dateTextIn } from '../../../base/util/time.ts';
import { MSG_UPDATE_SELF_MEMBER_INFO } from '../../../base/vocabulary/index.ts';
import { bind, bindLater, ifBuilt, Label, type Node, row, sprite } from '../../../engine/index.ts';
import * as kit from '../../../Public/kit/index.ts';
import { MembershipBuyer } from '../../../Public/membership/MembershipBuyer.ts';
import { MEMBERSHIP_ITEMS } from '../../../Public/rewards/pictures.ts';
import { PAGE, type ShopPage, shopPage } from '../page.ts';
import type { ShopLayer } from '../ShopLayer.ts';
import { FundPanel } from './FundPanel.ts';
import { fundPrefab } from './fundPrefab.ts';
import { GradePanel, gradePrefab } from './GradePanel.ts';
import { PurchasePanel, purchasePrefab } from './PurchasePanel.ts';
import { TERMS } from './terms.ts';

const { palette, type } = kit;

/**
 * It adds the shop page's look to the buying that MembershipBuyer does. A card's button goes
 * through offer to the purchase panel, whose buttons call the buy methods inherited here; the
 * answer comes back through on_notice_exchange_vip, and a purchase ends in onBought.
 */
export class ExchangeVipNode extends MembershipBuyer implements ShopPage {
  shop!: ShopLayer;
  vipWordNode!: Node;
  vipLevelLabel!: Label;
  lastDayLabel!: Label;
  leftDayLabel!: Label;
  notVipLabel!: Node;
  /**
   * This panel and the next two are registered with bindLater, so they may not exist yet. Code
   * that merely wants to tidy up should ask ifBuilt first.
   */
  charmBuyNode!: PurchasePanel;
  gradeNode!: GradePanel;
  giftNode!: FundPanel;

  /**
   * The methods are listed unbound, which is why addObservers is also given the component. The
   * same object serves for adding and removing, so the two lists can't drift apart.
   */
  private readonly observers: Observers = { [MSG_UPDATE_SELF_MEMBER_INFO]: this.OnMemberInfo };

  override onEnable() {
    addObservers(this, this.observers);
    // A change that was announced while the page was disabled went unheard, so the texts are
    // brought up to date at once.
    this.OnMemberInfo();
  }

  override onDisable() {
    removeObservers(this, this.observers);
    // The panels are closed with the page, or they would still be open when it is shown again.
    // ifBuilt passes over those that were never opened, so that leaving the page does not build
    // them.
    for (const name of ['charmBuyNode', 'gradeNode', 'giftNode'] as const) ifBuilt(this, name)?.close();
  }

  setVisible(visible: boolean) {
    this.node.active = visible;
  }

  /**
   * No membership means a falsy value from getVIPLevel. Then the whole member row is hidden and
   * its labels keep their old texts unseen; they are rewritten before the row matters again.
   */
  OnMemberInfo() {
    const [member, left] = [g_the_global_data.getVIPLevel(), g_the_global_data.getMemberOverTime()];
    this.notVipLabel.active = !member;
    this.vipWordNode.active = !!member;
    if (!member) return;
    // The type's character is followed by the number: a monthly member of level 3 reads 月3, and a
    // yearly one of level 3 reads 年3. Whatever is not 'month' counts as a year.
    this.vipLevelLabel.text = (member.vipType === 'month' ? '月' : '年') + member.level;
    this.lastDayLabel.text = `, 有效期至${dateTextIn(left)}`;
    this.leftDayLabel.text = `(剩余${timeLeftText(left)})`;
  }

  /** A day can be paid with gold too. */
  offer(term: Term) {
    // The price is that of a single term, which is also the count that the panel opens with.
    // Having exactly the price is enough. Too few diamonds for a month or a year lead to the
    // diamond page instead of the panel.
    if (term !== 'day' && g_the_global_data.get_self_diamond() < TERMS[term].price) this.shop.offerDiamonds();
    else this.charmBuyNode.setCharmBuyContent(term);
  }

  /**
   * The panel closes whatever the reply says, and before the base class handles it, so that what
   * follows does not appear together with a purchase that is over. The parameter type is taken
   * from the base method and follows it when that changes.
   */
  override on_notice_exchange_vip(...reply: Parameters<MembershipBuyer['on_notice_exchange_vip']>) {
    this.charmBuyNode.close();
    super.on_notice_exchange_vip(...reply);
  }

  protected override onBought(term: Term, count: number) {
    this.shop.successCard.showSuccessNode(MEMBERSHIP_ITEMS[term], count);
  }
}

/**
 * The order is that of the screen from left to right: the index gives x as (i - 1) * 239, so month
 * stands at -239, year at 0 and day at 239. A fourth card would need another formula.
 */
const CARDS = [
  { term: 'month', look: 'sea', line: '18项特权 · 30天' },
  { term: 'year', look: 'lacquer', line: '22项特权 · 365天' },
  { term: 'day', look: 'jade', line: '特权和记牌器 · 1天' },
] as const;

/**
 * Name and price come from TERMS, the same table that offer and the purchase panel read, so the
 * card can't show another price than they use. For month and day the last child is false instead
 * of a chip.
 */
function offerCard({ term, look, line }: (typeof CARDS)[number], x: number, onClick: () => void) {
  const { light, base } = kit.material[look];
  const price = { text: `${TERMS[term].price}`, icon: 'ui/diamond', size: type.label };
  return kit.piece(`Card_${term}`, { look, x, y: 4, w: 226, h: 286 }, [
    kit.glow('Light', { y: 68, w: 220, h: 150, color: light }),
    sprite('Emblem', { picture: `rewards/${term}`, y: 72, w: 124, h: 124 }),
    kit.lettering('Name', { y: -12, text: TERMS[term].name, rim: base, spacing: 2 }),
    kit.label('Line', { y: -50, text: line, size: type.small, color: palette.ivory }),
    kit.button('ButtonBuy', { y: -100, w: 198, h: 56, ...price, sound: 'button', onClick }),
    term === 'year' && kit.chip('Best', { look: 'gold', x: 78, y: 126, text: '超值' }),
  ]);
}

export function vipPagePrefab(shop: ShopLayer) {
  const page = new ExchangeVipNode();
  const lobby = shop.m_pParentComponent;
  // The three buttons share one row under the cards, and their x values repeat those of the cards,
  // so a change of the card spacing has to be made here too.
  const way = (name: string, x: number, text: string, icon: string, onClick: () => void) =>
    kit.button(name, {
      x,
      y: -177,
      w: 226,
      h: 60,
      kind: 'secondary',
      size: type.label,
      text,
      icon,
      sound: 'button',
      onClick,
    });
  const showPrivileges = () => lobby.m_pVipIntroduceLayer.showLayer(true);
  const tree = shopPage('ExchangeVipNode', [
    kit.listRow('Summary', { y: 181, w: PAGE.w, h: 48 }, [
      kit.label('notVipLabel', { text: '您还不是会员', color: palette.inkSoft }),
      row('vipWordNode', { gap: 4 }, [
        kit.label('Lead', { text: '您的会员等级' }),
        kit.label('vipLevelLabel', { size: type.label, color: palette.lacquer }),
        kit.label('lastDayLabel'),
        kit.label('leftDayLabel', { color: palette.jade }),
      ]),
    ]),
    CARDS.map((card, i) => offerCard(card, (i - 1) * 239, () => page.offer(card.term))),
    way('tequan', -239, '会员特权', 'shop/tab/vip', showPrivileges),
    way('dengji', 0, '会员等级', 'shop/level', () => page.gradeNode.showGradeNode()),
    way('libao', 239, '会员基金', 'shop/chest', () => page.giftNode.HttpGetFundInfo()),
  ]);
  // The host is not declared in this class but belongs to its base; it is the same lobby that the
  // shop hangs on.
  bind(tree, page, (at) => ({
    shop,
    host: lobby,
    vipWordNode: at('vipWordNode'),
    vipLevelLabel: at('vipLevelLabel', Label),
    lastDayLabel: at('lastDayLabel', Label),
    leftDayLabel: at('leftDayLabel', Label),
    notVipLabel: at('notVipLabel'),
  }));
  // Each function builds its panel when it is first needed. The purchase panel is given this page
  // as its buyer, so its replies arrive at the overrides above; the fund panel gets the shop, for
  // its success card and its offer of diamonds.
  bindLater(page, {
    charmBuyNode: () => purchasePrefab(page).need(PurchasePanel),
    gradeNode: () => gradePrefab().need(GradePanel),
    giftNode: () => fundPrefab(shop).need(FundPanel),
  });
  return tree;
}

/** One panel for the three memberships: count, cost, and the level that the purchase leads to. */
import { g_the_global_data } from '../../../base/global/class_global_data.ts';
import { MOST_TERMS, membershipAfter, type Term } from '../../../base/model/membership.ts';
import { VIP_DAY_DIAMOND } from '../../../base/vocabulary/index.ts';
import { bind, Component, clamp, Label, type Node, row, Sprite, sprite } from '../../../engine/index.ts';
import * as kit from '../../../Public/kit/index.ts';
import { DAY_GOLD_TEXT, type MembershipBuyer } from '../../../Public/membership/MembershipBuyer.ts';
import { stepper } from '../stepper.ts';
import { badge, letterBadge, TERMS } from './terms.ts';

const { palette, type } = kit;

/**
 * The panel holds the choice and shows it, while the buying itself is the buyer's. Whatever
 * changes the choice goes through setCharmBuyContent, which redraws the cost, the count and the
 * preview together.
 */
export class PurchasePanel extends Component {
  emblem!: Sprite;
  name!: Label;
  promise!: Label;
  cost!: Label;
  countText!: Label;
  ownDiamonds!: Label;
  /** What only a day shows, and what only months and years do. */
  dayParts: Node[] = [];
  countParts: Node[] = [];
  /** The first half of the preview: the level now, or that there is none. */
  current!: Node;
  stranger!: Node;
  badgeNow!: Node;
  badgeAfter!: Node;

  /**
   * The term and the count on display. The buttons read them when they are pressed, so they must
   * agree with what the labels say.
   */
  term: Term = 'day';
  count = 1;

  /**
   * It serves both for opening and for the stepper, which calls it again with the same term and a
   * changed count. Left out, the count starts again from 1.
   */
  setCharmBuyContent(term: Term, count = 1) {
    this.term = term;
    // The stepper adds its step without looking at the limits, so they are kept here: a step of -1
    // from 1 gives 0 and is put back to 1, and one past MOST_TERMS stays at MOST_TERMS. The stored
    // count is used from here on, not the argument.
    this.count = clamp(count, 1, MOST_TERMS);
    const { name, promise, price } = TERMS[term];
    this.emblem.load(`rewards/${term}`);
    this.name.text = name;
    this.promise.text = promise;
    // The cost is for the whole count: at a price of 100, say, a count of 3 shows 300.
    this.cost.text = price * this.count;
    this.countText.text = this.count;
    this.ownDiamonds.text = g_the_global_data.get_self_diamond();
    // The two groups are opposites. A day has two ways to pay and no count; months and years have
    // the stepper and one button to buy.
    for (const part of this.dayParts) part.active = term === 'day';
    for (const part of this.countParts) part.active = term !== 'day';

    const member = g_the_global_data.getVIPLevel();
    // A player without membership sees the words for a stranger in place of the current level and
    // its badge.
    this.stranger.active = !member;
    this.current.active = this.badgeNow.active = !!member;
    if (member) letterBadge(this.badgeNow, member);
    // The level after the purchase is reckoned here for the preview, from the present membership,
    // which may be none, and the clamped count. It is drawn anew at each step.
    letterBadge(this.badgeAfter, membershipAfter(member, term, this.count));
    this.node.active = true;
  }

  close() {
    this.node.active = false;
  }
}

/**
 * The buyer is asked for its methods alone, so the panel knows nothing of the page that opened it.
 * Closing after a purchase is left to the buyer's side, as the buttons here do not do it.
 */
export function purchasePrefab(buyer: MembershipBuyer) {
  const panel = new PurchasePanel();
  const press = (onClick: () => void) => ({ sound: 'button' as const, onClick });
  // The term and count are read at the press, not when the tree is built. Anything but a year is
  // bought as months; a day does not come this way, since its panel hides this button.
  const buy = () => (panel.term === 'year' ? buyer.buyYear(panel.count) : buyer.buyMonth(panel.count));
  // The two day buttons differ in the money they pass on, and no count goes with it.
  const dayButton = (name: string, x: number, money: 'diamond' | 'gold', icon: string, text: string) =>
    kit.button(name, { x, y: -174, w: 220, icon, text, ...press(() => buyer.buyDay(money)) });
  const frame = { w: 700, h: 500, title: '购买会员', active: false, onClose: () => panel.close() };
  // Several parts share a place and rely on the two groups never being shown together: the stepper
  // and the tip both stand at y 2, and the single button lies over the gap between the two day
  // buttons at y -174.
  const tree = kit.dialog('charmBuyNode', { ...frame, sound: 'button' }, [
    kit.glow('Light', { x: -236, y: 122, w: 200, h: 180, color: palette.gold, opacity: 130 }),
    sprite('Emblem', { x: -236, y: 122, w: 140, h: 140 }),
    kit.label('Name', { x: -140, y: 168, size: type.title, align: 'left' }),
    kit.note('Promise', { x: -140, y: 124, size: type.body, align: 'left' }),
    row('Prices', { x: -140, y: 78, anchor: [0, 0.5], gap: 12 }, [
      kit.amount('Cost', { money: 'diamond', size: type.button, color: palette.lacquer }),
      kit.note('Or', { text: '或', size: type.body }),
      kit.amount('GoldCost', { text: DAY_GOLD_TEXT, size: type.button, color: palette.lacquer }),
    ]),
    row('Own', { x: 310, y: 168, anchor: [1, 0.5], gap: 6 }, [
      kit.note('Lead', { text: '拥有' }),
      kit.amount('Diamonds', { money: 'diamond' }),
    ]),
    stepper('Stepper', { y: 2, onStep: (by) => panel.setCharmBuyContent(panel.term, panel.count + by) }),
    kit.note('tipLabel', { y: 2, text: '提示：会员用户购买等级不变，到期时间加1天', size: type.body }),
    kit.listRow('Preview', { y: -80, w: 620, h: 68 }, [
      row('Line', { gap: 6 }, [
        kit.label('Stranger', { text: '您还不是会员，' }),
        kit.label('Current', { text: '当前会员等级：' }),
        badge('BadgeNow', { y: -3 }),
        kit.label('After', { text: '购买成功后，会员等级升级为：' }),
        badge('BadgeAfter', { y: -3 }),
      ]),
    ]),
    kit.button('exchangeVip', { y: -174, w: 260, text: '购 买', ...press(buy) }),
    dayButton('btn1', -130, 'diamond', 'ui/diamond', `${VIP_DAY_DIAMOND}`),
    dayButton('btn2', 130, 'gold', 'ui/coin', DAY_GOLD_TEXT),
  ]);
  // Cost/Label and Diamonds/Label reach into what kit.amount builds, and Count is a node of the
  // stepper. A new part that belongs to days alone, or to months and years alone, has to be named
  // in the matching list, or it will be shown for all three terms.
  return bind(tree, panel, (at) => ({
    emblem: at('Emblem', Sprite),
    name: at('Name', Label),
    promise: at('Promise', Label),
    cost: at('Cost/Label', Label),
    countText: at('Count', Label),
    ownDiamonds: at('Diamonds/Label', Label),
    dayParts: ['Or', 'GoldCost', 'tipLabel', 'btn1', 'btn2'].map((name) => at(name)),
    countParts: [at('Stepper'), at('exchangeVip')],
    current: at('Current'),
    stranger: at('Stranger'),
    badgeNow: at('BadgeNow'),
    badgeAfter: at('BadgeAfter'),
  }));
}

/** The prop store: card counters, kick cards, charm props and blessings. */
import { g_the_game_aux } from '../../../base/auxServer/class_game_aux.ts';
import { addObservers, type Observers, removeObservers } from '../../../base/events/observers.ts';
import { PLAZA_GOLD } from '../../../base/global/class_global_data.ts';
import * as own from '../../../base/global/ownUser.ts';
import { gbkText } from '../../../base/text/textCodings.ts';
import { timeLeftText } from '../../../base/text/timeLeft.ts';
import {
  MSG_UPDATE_SELF_DIAMOND,
  MSG_UPDATE_SELF_GOLD,
  MSG_UPDATE_SELF_PROPS,
} from '../../../base/vocabulary/index.ts';
import { lackingFor, MOST_PROPS, STORE_PROPS, type StoreProp } from '../../../base/vocabulary/propStore.ts';
import { clamp, type Label, type Node, type Sprite } from '../../../engine/index.ts';
import { rewardPicture } from '../../../Public/rewards/pictures.ts';
import { VIP_PRODUCT } from '../../LobbyWindows.ts';
import { StorePage } from './StorePage.ts';

/**
 * The `owned` entries are functions, called when a total is needed, so a card or a check sees the
 * present amount and not the one at loading.
 */
export const CURRENCIES = {
  gold: { sign: 'ui/coin', owned: own.get_self_gold },
  diamonds: { sign: 'ui/diamond', owned: own.get_self_diamond },
};

/**
 * The keys are the answers of lackingFor, with which buy looks up the question.
 */
const INVITATIONS = {
  member: '您还不是会员，不能兑换该记牌器，是否立即成为会员？',
  year: '您还不是年会员，不能兑换踢人卡，是否立即成为年会员？',
};

/**
 * The same lookup gives a count for a prop with a unit and an end time for one without. A held
 * value of 50 with the unit 张 reads 已拥有: 50 张, and a negative one is shown as 0.
 */
function ownedText({ stock, unit }: StoreProp) {
  const held = own.getPropCntEndTimeByID(stock);
  if (unit) return `已拥有: ${Math.max(0, held)} ${unit}`;
  if (held === own.NOT_OWNED) return '已拥有: 0';
  return held === own.NO_END ? '永久有效' : `有效期:${timeLeftText(held)}`;
}

export class ExchangePropNode extends StorePage {
  flag!: Sprite;
  charmNodeTitle!: Label;
  charmNodeContent!: Label;
  charmOwnProp!: Label;
  charmExchangeCntLabel!: Label;
  charmExchangeCostLabel!: Label;
  addDecMaxBtnNode!: Node;
  /** The player's total in the currency of the price. */
  txtOwnCount!: Label;
  currencySigns: Sprite[] = [];
  private prop = STORE_PROPS[0];
  private count = 1;

  /**
   * The card shows both what is owned of the prop and the total of its currency, so a change of
   * gold, diamonds or props draws it anew.
   */
  private readonly observers: Observers = {
    [MSG_UPDATE_SELF_GOLD]: this.showCard,
    [MSG_UPDATE_SELF_DIAMOND]: this.showCard,
    [MSG_UPDATE_SELF_PROPS]: this.showCard,
  };

  override onEnable() {
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  /**
   * The count starts again at 1 for each opening. The node must be active before showCard, which
   * does nothing for a closed card.
   */
  setCharmBuyContent(prop: StoreProp) {
    this.prop = prop;
    this.count = 1;
    this.charmBuyNode.active = true;
    this.showCard();
  }

  /**
   * Steps past either end stop there: at 1, a step of -1 leaves 1, and a large step gives
   * MOST_PROPS.
   */
  step(by: number) {
    this.count = clamp(this.count + by, 1, MOST_PROPS);
    this.showCard();
  }

  /**
   * Membership is checked before money, so nobody is sent to buy gold for a prop that would still
   * be refused. The price counts for the whole number: at a price of 10 and a count of 3, 30 is
   * enough and 29 is not.
   */
  buy() {
    const { prop, count, shop } = this;
    const box = this.host.m_pTIpNodeComponent;
    const lacking = lackingFor(prop, own.getVIPLevel());
    if (lacking) return box.confirm(INVITATIONS[lacking], () => shop.ShowPage(VIP_PRODUCT));
    if (CURRENCIES[prop.currency].owned() < prop.price * count) {
      if (prop.currency === 'diamonds') return shop.offerDiamonds();
      return box.confirm('金币数量不足！是否立即购买？', () => shop.ShowPage(PLAZA_GOLD));
    }
    g_the_game_aux._cur_choose_prop_id = prop.id;
    g_the_game_aux._cur_choose_prop_cnt = count;
    // The dress store writes this field of the same shared object and may have left a 1 in it, so
    // it is set back for a prop.
    g_the_game_aux._cur_buy_and_use = 0;
    this.doConnectAux('exchangeProp');
  }

  override on_notice_user_item(result: number, errMsg: string) {
    if (result === 0) this.answered();
    else this.on_notice_error(gbkText(errMsg));
  }

  protected onBought() {
    this.host.m_pTIpNodeComponent.notice('购买成功');
  }

  private showCard() {
    // The observers also call this while the card is closed. The next opening draws it from
    // scratch, so nothing is lost.
    if (!this.charmBuyNode.active) return;
    const { id, title, content, price, currency, size, unit = '天' } = this.prop;
    const { sign, owned } = CURRENCIES[currency];
    const picture = rewardPicture(id);
    if (picture) this.flag.load(picture);
    this.charmNodeTitle.text = title;
    this.charmNodeContent.text = content;
    this.charmOwnProp.text = ownedText(this.prop);
    // A prop of fixed size shows that size, so 30 without a unit reads 30天, and another one shows
    // the chosen count.
    this.charmExchangeCntLabel.text = size ? size + unit : this.count;
    this.charmExchangeCostLabel.text = price * this.count;
    // Without the keys the count of a fixed-size prop stays at 1, so the cost above is the price
    // of one pack.
    this.addDecMaxBtnNode.active = !size;
    this.txtOwnCount.text = owned();
    for (const mark of this.currencySigns) mark.load(sign);
  }
}

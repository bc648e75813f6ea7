/** The dress store: shows what is owned and worn, puts it on, and leads to where the rest comes from. */
import { g_the_game_aux, WORN_WITH_PURCHASE } from '../../../base/auxServer/class_game_aux.ts';
import { addObservers, type Observers, removeObservers } from '../../../base/events/observers.ts';
import * as own from '../../../base/global/ownUser.ts';
import { gbkText } from '../../../base/text/textCodings.ts';
import { timeLeftText } from '../../../base/text/timeLeft.ts';
import {
  DRESS_FAMILIES,
  DRESSES,
  type Dress,
  dressById,
  dressProduct,
  type Source,
} from '../../../base/vocabulary/dress.ts';
import { MSG_UPDATE_SELF_DRESS_INFO, MSG_UPDATE_SELF_PROPS } from '../../../base/vocabulary/index.ts';
import type { Button, Label, Node } from '../../../engine/index.ts';
import { VIP_PRODUCT } from '../../LobbyWindows.ts';
import type { DressPanel } from './DressPanel.ts';
import { DressView, dressView } from './DressView.ts';
import { StorePage } from './StorePage.ts';

/**
 * The view is drawn when the tab of its dress is opened, while setInfoView switches the three
 * flags at each change of selection, of worn dresses or of owned things.
 */
interface DressCell {
  dress: Dress;
  view: DressView;
  usedFlag: Node;
  lockFlag: Node;
  chooseFlag: Node;
}

/** What the button says for a dress that is not owned. */
const WAYS: Record<Source, string> = {
  default: '使 用',
  month: '成为月会员',
  year: '成为年会员',
  year5: '升级会员',
  king: '去抢位赛',
  sale: '购 买',
};

/**
 * Compared within the dress's own tab, so a worn frame says nothing about the worn cloth.
 */
const isWorn = ({ id, tab }: Dress) => own.getUsedDressByType(tab, own.getSelfUseingDress()) === id;
const isOwned = ({ id }: Dress) => own.getPropCntEndTimeByID(id) !== own.NOT_OWNED;

/**
 * A default dress counts as permanent without a look at the owned things. The empty text for a
 * dress that is not owned is what makes setInfoView hide the label.
 */
function timeText({ id, source }: Dress) {
  const left = source === 'default' ? own.NO_END : own.getPropCntEndTimeByID(id);
  if (left === own.NOT_OWNED) return '';
  return left === own.NO_END ? '永久有效' : `剩余时间:${timeLeftText(left)}`;
}

export class ExchangeDressNode extends StorePage {
  cells: DressCell[] = [];
  infoFlag!: DressView;
  infoTitle!: Label;
  infoContent!: Label;
  infoLeftTime!: Label;
  infoBtnWord!: Label;
  infoBuy!: Button;
  /** Beside an owned dress that is on sale. */
  renewal!: Node;
  panel!: DressPanel;
  selected = DRESSES[0];

  /**
   * The handlers are bare method references, so the page is handed over together with the table,
   * and the same table serves to remove them.
   */
  private readonly observers: Observers = {
    [MSG_UPDATE_SELF_DRESS_INFO]: this.refresh,
    [MSG_UPDATE_SELF_PROPS]: this.refresh,
  };

  override onEnable() {
    addObservers(this, this.observers);
  }

  override onDisable() {
    removeObservers(this, this.observers);
  }

  /**
   * The call to super comes first because it sets checkContentId, by which setInfoView picks the
   * cells to mark. Tabs count from 1 and families from 0, hence `tab - 1`. The dress worn in this
   * family is selected, or the first one if none is.
   */
  override showCheckNodes(tab: number) {
    super.showCheckNodes(tab);
    for (const { dress, view } of this.cells) if (dress.tab === tab) view.show(dress);
    const { items } = DRESS_FAMILIES[tab - 1];
    this.setInfoView(items.find(isWorn) ?? items[0]);
  }

  /** Selects a dress, and draws the marks and the information anew. */
  setInfoView(selected: Dress) {
    this.selected = selected;
    for (const { dress, usedFlag, lockFlag, chooseFlag } of this.cells) {
      // Cells of other tabs may keep stale marks, because showCheckNodes ends in this method and
      // so draws them when their tab is opened.
      if (dress.tab !== this.checkContentId) continue;
      usedFlag.active = isWorn(dress);
      lockFlag.active = !isWorn(dress) && !isOwned(dress);
      // Compared by reference and not by id, so the selection has to be the very object with which
      // the cell was built.
      chooseFlag.active = dress === selected;
    }
    const { title, description, source } = selected;
    this.infoFlag.show(selected);
    this.infoTitle.text = title;
    this.infoContent.text = description;
    this.infoContent.node.active = description !== title;
    this.infoLeftTime.text = timeText(selected);
    this.infoLeftTime.node.active = this.infoLeftTime.text !== '';
    // Three cases in order: a worn dress reads 使用中, an owned one 使 用 whatever its source, and
    // another one names the way to get it. A dress on sale thus goes from 购 买 to 使 用 once it is
    // bought.
    this.infoBtnWord.text = isWorn(selected) ? '使用中' : WAYS[isOwned(selected) ? 'default' : source];
    this.infoBuy.enabled = !isWorn(selected);
    this.renewal.active = source === 'sale' && isOwned(selected);
  }

  /**
   * Follows the same cases as the button's words, so the two must change together. The aux request
   * takes no arguments: the id has to stand in g_the_game_aux before doConnectAux is called.
   */
  onInfoBuy() {
    const { id, source } = this.selected;
    if (source === 'default' || isOwned(this.selected)) {
      g_the_game_aux._cur_use_dress_id = id;
      this.doConnectAux('useDress');
    } else if (source === 'sale') this.panel.setCharmBuyContent(this.selected);
    else if (source === 'king') this.shop.close(0.3, () => this.host.OnEventPlaza(null, '比赛场'));
    else this.shop.ShowPage(VIP_PRODUCT);
  }

  /**
   * A lack of diamonds is caught here, before a request goes out. The count stays 1 because the
   * duration is part of the product, from which onBought reads the days.
   */
  buy(product: number, needDiamond: number, useNow: boolean) {
    if (own.get_self_diamond() < needDiamond) return this.shop.offerDiamonds();
    g_the_game_aux._cur_choose_prop_id = product;
    g_the_game_aux._cur_choose_prop_cnt = 1;
    g_the_game_aux._cur_buy_and_use = useNow ? 1 : 0;
    this.doConnectAux('exchangeDress');
  }

  override on_notice_user_item() {
    this.answered();
  }

  /**
   * The text has two uses: with a failure it is the GBK reason, and with success it may be the
   * mark of a dress put on by its purchase, which gets no notice of its own.
   */
  override on_notice_set_item(result: number, errMsg: string, itemId: number) {
    if (result !== 0) return this.on_notice_error(gbkText(errMsg), true);
    const worn = dressById(itemId);
    // The player may have changed the tab while waiting. A dress of another family, or an unknown
    // id, then leaves the selection alone, but the marks are still drawn anew.
    this.setInfoView(worn?.tab === this.checkContentId ? worn : this.selected);
    this.answered();
    if (errMsg !== WORN_WITH_PURCHASE) this.host.m_pTIpNodeComponent.notice('设置成功');
  }

  private refresh() {
    this.setInfoView(this.selected);
  }

  /**
   * Turns the product back into its dress and days. The card gets no picture of its own, since the
   * dress itself is put on its stage, and an unknown product shows no card.
   */
  protected onBought(id: number) {
    const product = dressProduct(id);
    if (!product) return;
    const card = this.shop.successCard;
    card.show(undefined, `${product.days}天后过期`);
    card.stage
      .add(dressView('Dress', { scale: 1.9 }))
      .need(DressView)
      .show(product.dress);
  }
}

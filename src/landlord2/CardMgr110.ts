/** The cards of the two-player table, with the opponent's row and the cards that are out of play. */
import { act, finder, now } from '../engine/index.ts';
import type { Cards } from '../landlord/logic/cards.ts';
import { TableCards } from '../landlord/TableCards.ts';
import type { CardRow } from '../Public/cards/CardRow.ts';
import type { CGameClientData } from './logic/GameClientData110.ts';
import { UNUSED_COUNT } from './logic/GameDefine110.ts';

const DOUBLE_TAP_MS = 250;

export class CardMgr110 extends TableCards {
  static override id = 'CardMgr110';

  override revealSeconds = 0.02;
  /** Knows the marked card. */
  client!: CGameClientData;
  otherHandNode!: CardRow;
  /** The out-of-play cards lie on the table, and again on the result panel, which covers it. */
  freeRows: CardRow[] = [];
  /** Decides whether a hand that has just been dealt out takes touches. */
  afterDeal = () => {};

  private otherCardCount = 0;
  private lastTouchTime = 0;

  override setSelfHandCards(cards: Cards, count = cards.length, animated = false) {
    super.setSelfHandCards(cards, count, animated);
    this.ringMarkedCard();
  }

  ringMarkedCard() {
    for (const [k, card] of this.gethanddata().entries())
      finder(this.selfHandCardArr[k])('yuan').active = card !== 0 && card === this.client.m_bRandCard;
  }

  /** From the last card to the first when `animated`. The grey covers stay as they are. */
  setOtherHandCards(cards: Cards, count: number, animated = false) {
    const shown = cards.slice(0, count);
    this.otherCardCount = count;
    this.otherHandNode.show(shown);
    if (!animated) return;
    const { node } = this.otherHandNode;
    for (const [k, place] of node.children.slice(0, shown.length).entries()) {
      place.opacity = 0;
      node.run([act.wait((shown.length - k) * this.revealSeconds), act.call(() => (place.opacity = 255))]);
    }
  }

  getOtherCardNum() {
    return this.otherCardCount;
  }

  getSelfCardsNum() {
    return this.handCardsData.length;
  }

  /** Shades the first cards of the opponent's row: those that need not be played. */
  setOtherGray(count: number) {
    for (const [k, place] of this.otherHandNode.node.children.entries()) finder(place)('shadow').active = k < count;
  }

  reSetOtherGray() {
    this.setOtherGray(0);
  }

  /** Always nine; what is missing shows its back. */
  setFreeHandCards(cards: Cards) {
    for (const row of this.freeRows) row.show(Array.from({ length: UNUSED_COUNT }, (_, k) => cards[k] ?? 0));
    this.showFreeRows(true);
  }

  hideFreeCard() {
    this.showFreeRows(false);
  }

  override clearTable() {
    super.clearTable();
    this.setOtherHandCards([], 0);
    this.reSetOtherGray();
    this.hideFreeCard();
  }

  protected override onRevealed() {
    this.afterDeal();
  }

  /** Only a double tap lowers the cards. */
  protected override onFeltTap() {
    const isSecond = now() - this.lastTouchTime < DOUBLE_TAP_MS;
    this.lastTouchTime = isSecond ? 0 : now();
    if (isSecond) super.onFeltTap();
  }

  /** Each with its caption. */
  private showFreeRows(isShown: boolean) {
    for (const { node } of this.freeRows) if (node.parent) node.parent.active = isShown;
  }
}

/** All cards of the staring table: the player's hand and six rows of plays. It knows no rule of the game. */
import { act, inBackground, type Point, rgb } from '../engine/index.ts';
import { CardHand } from '../Public/cards/CardHand.ts';
import type { CardRow } from '../Public/cards/CardRow.ts';
import { SELFLCOAL } from './logic/CardDefine107.ts';
import type { Cards } from './logic/cards.ts';

/** From the first card of a long hand to the last. A hand below `SPANNING_COUNT` keeps the step of that many. */
const SPAN = 450;
const SPANNING_COUNT = 4;
const DRAW_SECONDS = 0.2;
const [PLAY_SECONDS, PLAY_STAGGER] = [0.1, 0.01];
const [BEATEN, STANDING] = [rgb(165, 155, 180), rgb(255, 255, 255)];

export class CardMgr107 extends CardHand {
  static override id = 'CardMgr107';

  /** By view seat. */
  outCardNode!: CardRow[];
  /** The deal has shown its last card. */
  onDealt = () => {};
  override revealSeconds = 0.02;

  Clear() {
    this.setCardHide();
    this.clearRows();
  }

  clearRows() {
    for (const row of this.outCardNode) row.clear();
  }

  /** Zeros in `cards` are left out. */
  showOutCard(view: number, show: boolean, cards: Cards = []) {
    const row = this.outCardNode[view];
    if (!row) return console.error('setOutCard，视图座位不合法');
    row.show(show ? cards.filter(Boolean) : []);
    this.tint(row, STANDING);
  }

  /** Puts every play in the shade but the one that is to be beaten. */
  markToBeat(view: number) {
    for (const [each, row] of this.outCardNode.entries()) this.tint(row, each === view ? STANDING : BEATEN);
  }

  /** The cards fly from the hand into the player's own row, and the hand closes up. */
  PlayCardsWithAction(cards: Cards) {
    const row = this.outCardNode[SELFLCOAL].node;
    this.showOutCard(SELFLCOAL, true, cards);
    cards.forEach((card, k) => {
      const [place, from] = [row.children[k], this.getCardNode(card)];
      const { position } = place;
      if (from) place.position = row.toLocal(from.toWorld());
      place.run([act.wait(PLAY_STAGGER * k), act.moveTo(PLAY_SECONDS, position)]);
    });
    this.removeSubCardsWithAction(cards);
  }

  removeSubCardsWithAction(cards: Cards) {
    const held = this.gethanddata();
    const left = held.filter((card) => !card || !cards.includes(card));
    if (left.length < held.length) this.setSelfHandCards(left);
  }

  /**
   * Shows the hand after a draw. Unless the page is hidden, the new card flies in from a point of the world, and no
   * touch counts meanwhile.
   */
  playOneCardAni(card: number, from: Point, hand: Cards) {
    this.setSelfHandCards(hand);
    const place = this.getCardNode(card);
    // A flight that began before the page was hidden has been cut short.
    if (!place || inBackground()) return this.setSelfHandCardCanTouch(true);
    const { position } = place;
    this.setSelfHandCardCanTouch(false);
    place.stopActions();
    place.position = this.selfHandNode.toLocal(from);
    place.opacity = 0;
    place.scale = 0.3;
    const flight = [act.moveTo(DRAW_SECONDS, position), act.fadeIn(DRAW_SECONDS), act.scaleTo(DRAW_SECONDS, 1)];
    place.run([act.together(...flight), act.call(() => this.setSelfHandCardCanTouch(true))]);
  }

  /** A draw's flight may be cut short. */
  override setCardHide() {
    super.setCardHide();
    for (const place of this.selfHandCardArr) {
      place.opacity = 255;
      place.scale = 1;
    }
  }

  getCardNode(card: number) {
    return this.selfHandCardArr.find((_, k) => k === this.gethanddata().indexOf(card));
  }

  protected stepFor(count: number) {
    return SPAN / (Math.max(count, SPANNING_COUNT) - 1);
  }

  protected override onRevealed() {
    this.onDealt();
  }

  private tint({ node }: CardRow, color: typeof BEATEN) {
    for (const place of node.children) for (const paper of [place, ...place.children]) paper.color = color;
  }
}

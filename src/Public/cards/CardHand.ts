/** The player's own hand: a row of cards, raised by tapping and dragging. It knows no rule of the game. */
import {
  type Atlas,
  act,
  Component,
  ease,
  finder,
  type Node,
  type NodeTouch,
  onApp,
  type Point,
  rgb,
  Sprite,
} from '../../engine/index.ts';
import { CARD_SIZE, type Cards, frameName } from './faces.ts';
import { playNoise } from './noises.ts';

/** Bubbles from the view's node whenever other cards are raised than before. */
export const TOUCH_CARDS = 'touchCards';

/** Added to an entry of the hand while its card is raised. */
const RAISED = 0xf00;
const RISE = CARD_SIZE.h / 6;
const RISE_SECONDS = 0.1;
/** How far the cards under the finger give way before it lets go. */
const NUDGE = 8;
const GLIDE_SECONDS = 0.2;
const FAN_SECONDS = 0.5;
const [UNDER_FINGER, PLAIN] = [rgb(150, 150, 150), rgb(255, 255, 255)];
/** From a card's left edge to where its large picture has ended. */
const PICTURE_END = 112;

const byteOf = (entry: number) => entry & 0xff;

export abstract class CardHand extends Component {
  touchArea!: Node;
  selfHandNode!: Node;
  cardAtlas!: Atlas;
  /** Between two cards of an animated draw. */
  revealSeconds = 0.011;
  /** A hand of so many cards is a whole one. */
  protected readonly fansFrom: number = Infinity;

  /** The card of each place, with `RAISED` while it is up. */
  handCardsData: number[] = [];
  /** Nothing is raised or lowered, by finger or by code, unless this is set. */
  bSelfCardCanTouch = false;
  /** By finger: the places at which it came down and at which it is now. */
  private readonly drags = new Map<number, { from: number; to: number }>();

  get selfHandCardArr() {
    return this.selfHandNode.children;
  }

  /** From one card to the next. */
  protected abstract stepFor(count: number): number;

  /** An animated draw has shown its last card. */
  protected onRevealed() {}

  /** A finger has come down beside the cards, and none is on them. */
  protected onFeltTap() {
    this.clearAllCardUp();
  }

  override onLoad() {
    this.touchArea.takesAllFingers = true;
    this.touchArea.on('touchstart', this.onTouchStart, this);
    this.touchArea.on('touchmove', this.onTouchMove, this);
    this.touchArea.on('touchend', this.onTouchEnd, this);
    this.touchArea.on('touchcancel', this.onTouchEnd, this);
    onApp('resize', this.spread, this);
  }

  /** Draws the first `count` cards, lowered. Those that were there before glide to their new places. */
  setSelfHandCards(cards: Cards, count = cards.length, animated = false) {
    const places = this.selfHandCardArr;
    if (cards.length > places.length) return console.error(`No places for a hand of ${cards.length} cards`);
    const before = new Map(this.gethanddata().map((card, k) => [card, places[k].x]));
    this.setCardHide();
    this.handCardsData = cards.slice(0, count).map(byteOf);
    // A whole hand fans out from the middle when it is dealt, and again when it is turned up.
    const fans = this.handCardsData.length >= this.fansFrom && !this.handCardsData.some((card) => before.has(card));
    this.handCardsData.forEach((card, k) => {
      const x = this.xOf(k);
      places[k].need(Sprite).frame = this.cardAtlas.frame(frameName(card));
      places[k].setPosition(fans ? 0 : ((card ? before.get(card) : undefined) ?? x), 0);
      places[k].run(act.moveTo(fans ? FAN_SECONDS : GLIDE_SECONDS, { x }, ease.soft), 'glide');
      places[k].active = !animated;
    });
    this.blankCovered();
    if (animated) this.reveal(cards.length);
  }

  setCardHide() {
    this.endDrags();
    this.selfHandNode.stopActions();
    this.handCardsData = [];
    for (const place of this.selfHandCardArr) {
      place.stopActions();
      place.active = false;
    }
  }

  setSelfHandCardCanTouch(allowed: boolean) {
    if (!allowed) this.endDrags();
    this.bSelfCardCanTouch = allowed;
  }

  /** The raised cards in row order. */
  getSelectCard() {
    return this.handCardsData.filter((entry) => entry & RAISED).map(byteOf);
  }

  gethanddata() {
    return this.handCardsData.map(byteOf);
  }

  clearAllCardUp() {
    if (!this.bSelfCardCanTouch) return;
    this.lowerAll(RISE_SECONDS);
    this.node.emit(TOUCH_CARDS);
  }

  /** At once, and without the event. */
  clearAllCardUpEx() {
    if (this.bSelfCardCanTouch) this.lowerAll(0);
  }

  setCardsUp(cards: Cards, up: boolean, seconds = RISE_SECONDS) {
    if (!this.bSelfCardCanTouch) return;
    for (const card of cards) {
      const k = this.handCardsData.lastIndexOf(up ? card : card | RAISED);
      if (k >= 0) this.toggle(k, seconds);
    }
    this.node.emit(TOUCH_CARDS);
  }

  /** Also while the hand takes no touch. */
  lowerAll(seconds: number) {
    this.handCardsData.forEach((entry, k) => {
      if (entry & RAISED) this.toggle(k, seconds);
    });
  }

  private onTouchStart({ detail }: NodeTouch) {
    if (!this.bSelfCardCanTouch) return;
    const k = this.cardAt(detail);
    if (k >= 0) this.dragOver(detail.id, k, k);
    else if (!this.drags.size) this.onFeltTap();
  }

  private onTouchMove({ detail }: NodeTouch) {
    const [drag, k] = [this.drags.get(detail.id), this.cardAt(detail)];
    if (drag && k >= 0 && k !== drag.to) this.dragOver(detail.id, drag.from, k);
  }

  /** A card under several fingers turns when the last of them leaves it. */
  private onTouchEnd({ detail: { id } }: NodeTouch) {
    const touched = [...this.handCardsData.keys()].filter((k) => this.isUnderFinger(k));
    if (!this.drags.delete(id)) return;
    for (const k of touched) if (!this.isUnderFinger(k)) this.handCardsData[k] ^= RAISED;
    this.poseAll();
    this.node.emit(TOUCH_CARDS);
  }

  /** The topmost card at a point of the world, or -1. */
  private cardAt(point: Point) {
    return this.selfHandCardArr.findLastIndex((place) => place.active && place.hits(point));
  }

  private isUnderFinger(k: number) {
    return [...this.drags.values()].some(({ from, to }) => (k - from) * (k - to) <= 0);
  }

  private dragOver(finger: number, from: number, to: number) {
    this.drags.set(finger, { from, to });
    this.poseAll();
    playNoise('select');
  }

  private endDrags() {
    if (!this.drags.size) return;
    this.drags.clear();
    this.poseAll();
  }

  private toggle(k: number, seconds: number) {
    this.handCardsData[k] ^= RAISED;
    this.pose(k, seconds);
  }

  private poseAll() {
    for (const k of this.handCardsData.keys()) this.pose(k, RISE_SECONDS);
  }

  /** Brings a place to the height and colour that its card and the finger ask for. */
  private pose(k: number, seconds: number) {
    const place = this.selfHandCardArr[k];
    const touched = this.isUnderFinger(k);
    const y = (this.handCardsData[k] & RAISED ? RISE : 0) + (touched ? NUDGE : 0);
    for (const paper of [place, finder(place)('blank')]) paper.color = touched ? UNDER_FINGER : PLAIN;
    place.stopActions('rise');
    if (seconds && place.y !== y) place.run(act.moveTo(seconds, { y }), 'rise');
    else place.y = y;
  }

  private xOf(k: number) {
    const count = this.handCardsData.length;
    return (k - (count - 1) / 2) * this.stepFor(count);
  }

  private spread() {
    this.selfHandCardArr.forEach((place, k) => {
      place.stopActions('glide');
      place.x = this.xOf(k);
    });
    this.blankCovered();
  }

  /** Where the next card would cut a face's large picture, the face shows its index alone: a slice looks like dirt. */
  private blankCovered() {
    const slices = this.xOf(1) - this.xOf(0) < PICTURE_END;
    this.gethanddata().forEach((card, k, cards) => {
      finder(this.selfHandCardArr[k])('blank').active = slices && card !== 0 && k < cards.length - 1;
    });
  }

  /** Shows the cards from the last to the first, and only then lets them be touched. */
  private reveal(listed: number) {
    this.setSelfHandCardCanTouch(false);
    this.spread();
    for (const k of this.handCardsData.keys()) {
      const show = () => {
        this.selfHandCardArr[k].active = true;
        if (k > 0) return;
        this.setSelfHandCardCanTouch(true);
        this.onRevealed();
      };
      this.selfHandNode.run([act.wait((listed - k) * this.revealSeconds), act.call(show)]);
    }
  }
}

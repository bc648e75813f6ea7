/** The card counter of both landlord tables. The server counts; this shows the counts and sells the item. */
import { addObservers, removeObservers } from '../../base/events/observers.ts';
import { getPropCntEndTimeByID, getVIPLevel } from '../../base/global/ownUser.ts';
import { state } from '../../base/global/state.ts';
import { get_config_value } from '../../base/global/store.ts';
import { timeLeftText } from '../../base/text/timeLeft.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { ifBuilt, type Label, type Node } from '../../engine/index.ts';
import { palette } from '../../Public/kit/index.ts';
import { MembershipBuyer } from '../../Public/membership/MembershipBuyer.ts';
import type { TableScene } from '../../Public/table/index.ts';
import type { Movable } from '../../Public/table/Movable.ts';
import { DIAMONDS } from '../../Public/table/purses.ts';
import { getSize, isJoker } from '../logic/cards.ts';
import { NO_COUNTER } from '../logic/counting.ts';
import type { struct_jipaiqi_data, struct_spec_recdcards } from '../logic/messages.ts';

/** The modes of `showJPQInfo`. */
export const COUNTER = { hidden: -1, usual: 0, notOwned: NO_COUNTER };

const [NOT_OWNED, NO_END] = [-1, -999];
const EXHAUSTED_OPACITY = 70;
const BOMB = 4;

const FACES = ['', 'A', '2', '3', '4', '5', '6', '7', '8', '9', '10', 'J', 'Q', 'K'];
const JOKERS = ['', '小', '大'];

/** Nothing for an empty place or an unknown card. */
export const faceLetter = (card: number) => (isJoker(card) ? JOKERS : FACES)[getSize(card)] ?? '';

export const counterTimeText = (seconds: number) => (seconds === NO_END ? '永久' : timeLeftText(seconds));

export class JPQInfo extends MembershipBuyer {
  declare host: TableScene;
  /** The badge of a counter that is owned, and of one to buy. They share one stored place. */
  jpqFlagNode!: Movable;
  noJpqFlagNode!: Movable;
  timeLeftLabel!: Label;
  cardLeftNode!: Node;
  /** Each in a column with its face. */
  cardLeftLabel!: Label[];
  cardInfoNode!: Node;
  /** By the opponents' view seats. */
  outCardsInfoLabel!: Map<number, Label>;

  /** Whether the counts and the plays are open, also while there is no counter to show them. */
  private readonly isOpen = new Map<Node, boolean>();

  /** 1 where the room's rule forbids the counter. */
  notUseJPQFlag = 0;

  private readonly events = Object.fromEntries(
    [Words.MSG_UPDATE_SELF_PROPS, Words.MSG_UPDATE_SELF_MEMBER_INFO, Words.MSG_HIDE_JPQ_UPDATE].map((event) => [
      event,
      () => this.showJPQInfo(),
    ]),
  );

  private readonly commands: Partial<Record<string, () => unknown>> = {
    jqp: () => this.toggleCounts(),
    buyJPQ: () => this.noJpqFlagNode.wasMoved || this.offerDay(),
    cpxq: () => this.showDetails(),
    close: () => this.open(this.cardInfoNode, false),
  };

  override onEnable() {
    addObservers(this, this.events);
    this.showJPQInfo();
  }

  override onDisable() {
    removeObservers(this, this.events);
  }

  showJPQInfo(mode = COUNTER.usual) {
    const isBarred = state._bool_replay || this.notUseJPQFlag === 1 || get_config_value('hideJPQ') === '1';
    const isShown = mode !== COUNTER.hidden && !isBarred;
    const secondsLeft = mode === COUNTER.notOwned ? NOT_OWNED : getPropCntEndTimeByID(Words.JPQ_1_DAY);
    const isOwned = secondsLeft !== NOT_OWNED;
    this.noJpqFlagNode.node.active = isShown && !isOwned;
    this.jpqFlagNode.node.active = isShown && isOwned;
    if (isOwned) this.timeLeftLabel.text = counterTimeText(secondsLeft);
    this.showPanels();
  }

  /** The table's message with the counts, or with the word that the player has no counter. */
  onCounts({ _chair_id, _byte_less_cards }: struct_jipaiqi_data) {
    if (_chair_id === NO_COUNTER) this.showJPQInfo(COUNTER.notOwned);
    else this.setLeftCardNum(_byte_less_cards);
  }

  /** They open the strip for who has come, or bought the counter, since the hand's start. */
  setLeftCardNum(counts: number[]) {
    if (!this.isOpen.has(this.cardLeftNode)) this.showLeftCardNode();
    for (const [n, label] of this.cardLeftLabel.entries()) this.showCount(label, counts[n]);
  }

  setRecdCardsData({ _chair_id, _card_num, _recd_cards }: struct_spec_recdcards) {
    const label = this.outCardsInfoLabel.get(this.host.seats.find(_chair_id)?.view ?? -1);
    const plays = _recd_cards.slice(0, _card_num).map((cards) => `${cards.map(faceLetter).join('')} `);
    if (label) label.text = plays.join('');
  }

  clearLeftAndRecdCards() {
    for (const label of this.outCardsInfoLabel.values()) label.text = '';
    for (const label of this.cardLeftLabel) this.showCount(label, undefined);
  }

  showLeftCardNode() {
    if (this.jpqFlagNode.node.active) this.open(this.cardLeftNode, true);
  }

  onClick(_event: unknown, data: string) {
    this.commands[data]?.();
  }

  private showCount(label: Label, count: number | undefined) {
    const { node } = label;
    node.active = count !== undefined;
    label.text = count ?? '';
    label.color = count === BOMB ? palette.gold : palette.ivory;
    if (node.parent) node.parent.opacity = count === 0 ? EXHAUSTED_OPACITY : 255;
  }

  private toggleCounts() {
    if (!this.jpqFlagNode.wasMoved) this.open(this.cardLeftNode, !this.cardLeftNode.active);
  }

  private open(panel: Node, isOpen: boolean) {
    this.isOpen.set(panel, isOpen);
    this.showPanels();
  }

  private showPanels() {
    for (const panel of [this.cardLeftNode, this.cardInfoNode])
      panel.active = this.jpqFlagNode.node.active && !!this.isOpen.get(panel);
    ifBuilt(this.host, 'm_pGameBroadCast')?.claimRoom();
  }

  private offerDay() {
    if (!getVIPLevel()) return this.host.OnShowVipTipNode();
    const price = Words.JPQ_1_DAY_DIAMOND;
    this.offer(`您还没有记牌器，是否花${price}颗钻石购买一天记牌器？`, price, () =>
      this.host.spend(Words.JPQ_1_DAY, 1),
    );
  }

  private showDetails() {
    const price = Words.VIP_YEAR_DIAMOND;
    if ((getVIPLevel() || undefined)?.vipType === 'year') this.open(this.cardInfoNode, true);
    else this.offer(`年会员才能查看出牌详情，是否花${price}颗钻石购买年会员？`, price, () => this.buyYear());
  }

  private offer(question: string, price: number, buy: () => unknown) {
    const box = this.host.m_pTIpNodeComponent;
    box.confirm(question, () => (DIAMONDS.holds() < price ? box.notice(DIAMONDS.tooLittle) : buy()));
  }
}

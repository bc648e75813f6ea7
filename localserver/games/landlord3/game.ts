/** Three-player landlord at a table: the deal, the bids and what a viewer is told of them. */
import { DECK } from '../../../src/landlord/logic/cards.ts';
import { DEALT_COUNT } from '../../../src/landlord3/logic/GameDefine106.ts';
import * as M from '../../../src/landlord3/logic/GameMessage106.ts';
import { type Handlers, on } from '../../channel.ts';
import type { GameModule, Viewer } from '../../room/game.ts';
import { LandlordTable, type Variant } from '../landlord/table.ts';
import { chooseBid } from './bot.ts';
import { type Bid, CHAIRS, Hand } from './hand.ts';
import * as view from './views.ts';

/**
 * What the shared landlord table needs to know of this game: the wording of the rule, the numbers
 * for the card counter, and the builders that turn a hand into this game's records.
 */
const VARIANT: Variant<Hand> = {
  goldRule: '闷抓、倒、拉、炸弹、春天各翻一倍',
  counter: { deck: DECK, counts: M.SUB_S_JIPAIQI_DATA, plays: M.SUB_S_RECD_CARDS },
  // The last hand's result is read before the bill covers it.
  billSeconds: 3,
  // "settled" and "redouble" give the same number, as do "play" and "over", so the number alone
  // does not tell these steps apart.
  stepOf: ({ step }) => view.STEP_NUMBERS[step],
  counts: view.counts,
  opening: view.opening,
  breakdown: (hand) => new M.CMD_S_DetailGameMul({ detailGameMul: hand.breakdown() }),
  result: view.result,
  trustees: (fields) => new M.CMD_S_TuoGuan(fields),
  bill: ({ totals, key }) => new M.CMD_S_GameEnd2({ nWinLoseScore: totals, nTime: key }),
};

class Landlord3 extends LandlordTable<Hand> {
  /**
   * Deals 17 cards to each chair and 3 to the bottom, 54 in all, and asks the first bidder.
   * Players are told the count without the cards, while the recording gets the open hands. The
   * hand must be stored before the first turn begins, since messages and restores find it there.
   */
  start() {
    const { table } = this;
    const { heaps, first } = table.deal(DECK, [DEALT_COUNT, DEALT_COUNT, DEALT_COUNT, 3]);
    const hand = new Hand(heaps, first);
    this.hand = hand;
    table.tell(M.SUB_S_SEND_CARD, new M.CMD_S_SendCard({ wCurrentUser: first, bCardCount: DEALT_COUNT }));
    table.tell(M.SUB_S_BASEPOINT, new M.CMD_S_BasePoint({ lBasePoint: table.base }));
    this.showCounts(hand);
    this.recordHands(hand);
    this.beginTurn(hand);
  }

  /**
   * Turns a client's four bid messages into calls of `bid`. Whether the bid fits the turn and the
   * step is left to the hand, which refuses without a change. Any look action other than the blind
   * grab counts as a plain look.
   */
  protected bids(chair: number): Handlers {
    const bid = (kind: Bid, yes: boolean) => this.byHand(chair, (hand) => this.bid(hand, chair, kind, yes));
    return {
      [M.SUB_C_KANPAI_MENZHUA]: on(M.CMD_C_KanPai_MenZhua, ({ bAction }) =>
        bid('look', bAction === M.ACTION_GRAB_BLIND),
      ),
      [M.SUB_C_ZHUALAND]: on(M.CMD_C_ZhuaLand, ({ bZhuaLand }) => bid('grab', !!bZhuaLand)),
      [M.SUB_C_DAO]: on(M.CMD_C_Dao, ({ bDao }) => bid('double', !!bDao)),
      [M.SUB_C_LA]: on(M.CMD_C_La, ({ bLa }) => bid('redouble', !!bLa)),
    };
  }

  /**
   * Answers for a chair that does not bid itself. A bot chooses; for a person the answer is no
   * unless the hand obliges to yes. At "look", no means looking at the cards, so an idle player
   * first looks and then declines.
   */
  protected bidFor(hand: Hand, chair: number) {
    const { step } = hand;
    if (step === 'settled' || step === 'play' || step === 'over') return;
    this.bid(
      hand,
      chair,
      step,
      this.table.seats[chair]?.isBot ? chooseBid(hand, chair, this.turns.whim) : hand.obliged,
    );
  }

  protected showState(viewer: Viewer) {
    const { hand, table } = this;
    if (!hand) viewer.showScene(M.GS_WK_FREE, new M.CMD_S_StatusFree({ lBaseScore: table.base }));
    else this.restoreHand(hand, viewer);
    this.showRule(viewer);
    // Also when there are none: the client may remember a trusteeship from before it was cut off.
    viewer.tell(M.SUB_S_TUOGUAN, this.trustees());
  }

  protected showMultiples(hand: Hand) {
    hand.multiples(this.cap).forEach((dwMultiple, MulChair) => {
      this.table.tell(M.SUB_S_GAMEMULINFO, new M.CMD_S_GameMulInfo({ dwMultiple, MulChair, bShow: 1 }));
    });
  }

  /**
   * Skips the recording during the bidding, which is why `start` records the dealt hands itself.
   */
  protected override showCounts(hand: Hand) {
    super.showCounts(hand);
    if (!hand.isBidding) this.recordHands(hand);
  }

  private recordHands(hand: Hand) {
    for (const chair of CHAIRS) this.record(M.SUB_S_MING_CARDS, view.openHand(hand, chair));
  }

  /**
   * Rebuilds the table for one viewer, with the multiples under the same cap as in the running
   * messages. A hand that is over but not yet cleared away takes the playing branch as well.
   */
  private restoreHand(hand: Hand, viewer: Viewer) {
    const multiples = hand.multiples(this.cap);
    if (hand.isBidding) {
      // The scene chooses its buttons by these flags, so they go before it.
      viewer.tell(M.SUB_S_ZHUADAOSTATUS, view.obligations(hand, viewer));
      viewer.showScene(M.GS_WK_CONFIRMLAND, view.biddingScene(hand, viewer, multiples));
    } else {
      viewer.showScene(M.GS_WK_PLAYING, view.playingScene(hand, viewer, multiples));
    }
    viewer.tell(M.SUB_S_BASEPOINT, new M.CMD_S_BasePoint({ lBasePoint: this.table.base }));
    viewer.tell(M.SUB_S_HANDCARDCOUNT, view.counts(hand));
    if (viewer.isWatching) this.showWatcher(viewer);
  }

  /**
   * The hand judges and changes first, so the reports already name the next chair on turn. A
   * refused bid ends here, and nobody hears of it.
   */
  private bid(hand: Hand, chair: number, bid: Bid, yes: boolean) {
    if (!hand.bid(chair, bid, yes)) return;
    const { table } = this;
    // Each viewer gets a report of their own, because cards and obligations differ from viewer to
    // viewer.
    for (const viewer of table.viewers)
      viewer.tell(view.STEP_NUMBERS[bid], view.bidReport(hand, viewer, bid, chair, yes));
    // Either yes makes a landlord: the bottom cards change hands and all three may see their
    // cards, so each hand is sent anew. After a plain look just the looker's is.
    if (yes && (bid === 'look' || bid === 'grab')) {
      for (const each of CHAIRS) this.showHand(hand, each);
      this.showCounts(hand);
    } else if (bid === 'look') {
      this.showHand(hand, chair);
    }
    // Every yes raises a multiple: a grab sets 1 for each farmer, or 2 when blind, and each later
    // yes doubles. A no changes none.
    if (yes) this.showMultiples(hand);
    this.afterBid(hand);
  }
}

export const games: Record<number, GameModule> = {
  [M.KIND_ID]: (table) => new Landlord3(table, VARIANT),
};

export const tips = { [M.KIND_ID]: '王炸最大，炸弹能压其他任何牌型。每出一次炸弹，输赢都会翻倍。' };

/** Two-player landlord at a table: the deal, the bids and what a viewer is told of them. */
import * as D from '../../../src/landlord2/logic/GameDefine110.ts';
import * as M from '../../../src/landlord2/logic/GameMessage110.ts';
import { type Handlers, on } from '../../channel.ts';
import type { GameModule, Viewer } from '../../room/game.ts';
import { gbk } from '../../texts.ts';
import { LandlordTable, type Variant } from '../landlord/table.ts';
import { chooseBid } from './bot.ts';
import { type Bid, DECK, Hand } from './hand.ts';
import * as view from './views.ts';

/** A gold room's hand is played for up to so many times the room's base. */
const MOST_BASES = 3;
/** After so many new deals the first caller has to call. */
const MOST_REDEALS = 3;
/**
 * The wait between the second refusal to call and the new deal.
 */
const REDEAL_SECONDS = 1.2;

const VARIANT: Variant<Hand> = {
  goldRule: '每抢一次，倍数加一，地主多让一张牌',
  counter: { deck: DECK, counts: M.SUB_S_JIPAIQI_DATA, plays: M.SUB_S_RECD_CARDS },
  billSeconds: 0,
  // `settled` shares its number with `rob`, and `over` with `play`, so a viewer cannot tell these
  // steps apart by the number.
  stepOf: ({ step }) => view.STEP_NUMBERS[step],
  counts: view.counts,
  opening: view.opening,
  breakdown: (hand) => new M.CMD_S_DetailGameMul({ detailGameMul: hand.breakdown() }),
  result: view.result,
  trustees: (fields) => new M.CMD_S_TuoGuan(fields),
  bill: ({ totals, key, ending }) =>
    new M.CMD_S_GameEnd2({
      nWinLoseScore: totals,
      nTime: key,
      nReason: ending === 'dissolved' ? D.GER_DISMISS : D.GER_NORMAL,
    }),
};

/**
 * Adds the deal and the bids to the shared table. `start` deals, `bid` takes the calls and robs
 * until there is a landlord, and `afterBid` hands over to the shared course of play; if nobody
 * calls, `bid` goes back to `deal` after a pause.
 */
class Landlord2 extends LandlordTable<Hand> {
  /**
   * How many new deals this hand has needed so far. `deal` sets it and the pause in `bid` counts
   * on from it.
   */
  private redeals = 0;

  start() {
    const { table } = this;
    // Outside a series the base is drawn as one, two or three times the table's: a random 0.5
    // gives 1 + floor(1.5) = 2. It is drawn here and not in `deal`, so new deals keep it.
    if (!table.series) this.base = table.base * (1 + Math.floor(table.random() * MOST_BASES));
    this.deal(0);
  }

  protected bids(chair: number): Handlers {
    // Turn and step need no check here, because `Hand.bid` refuses a bid that is not the chair's
    // to make.
    const bid = (kind: Bid, yes: number) => this.byHand(chair, (hand) => this.bid(hand, chair, kind, !!yes));
    return {
      [M.SUB_C_JIAO_LAND]: on(M.CMD_C_JiaoLand, ({ bJiaoLand }) => bid('call', bJiaoLand)),
      [M.SUB_C_QIANG_LAND]: on(M.CMD_C_QiangLand, ({ bQiangLand }) => bid('rob', bQiangLand)),
    };
  }

  /**
   * A bid that the table makes in a chair's place. A bot weighs its cards; for anybody else the
   * answer is no, so nobody becomes a caller or robs without having asked for it.
   */
  protected bidFor(hand: Hand, chair: number) {
    const yes = !!this.table.seats[chair]?.isBot && chooseBid(hand, chair);
    this.bid(hand, chair, hand.step === 'call' ? 'call' : 'rob', yes);
  }

  /** The scene draws the ring and the handicap hint, so what they need goes before it. */
  protected showState(viewer: Viewer) {
    const { hand, table } = this;
    if (!hand) viewer.showScene(M.GS_WK_FREE, new M.CMD_S_StatusFree({ lReserved: table.base }));
    else {
      viewer.tell(M.SUB_S_FIRSTACTIONDATA, view.markedCard(hand, viewer));
      viewer.tell(M.SUB_S_GAMEMULINFO, view.stakes(hand, this.cap));
      // `isBidding` still holds while the step is `settled`, so whoever looks in before the
      // landlord leads gets the bidding scene.
      if (hand.isBidding) viewer.showScene(M.GS_WK_CONFIRMLAND, view.biddingScene(hand, viewer));
      else viewer.showScene(M.GS_WK_PLAYING, view.playingScene(hand, viewer));
    }
    this.showRule(viewer);
    viewer.tell(M.SUB_S_BASEPOINT, this.basePoint());
    if (hand) viewer.tell(M.SUB_S_HANDCARDCOUNT, view.counts(hand));
    viewer.tell(M.SUB_S_TUOGUAN, this.trustees());
    if (viewer.isWatching) this.showWatcher(viewer);
  }

  protected showMultiples(hand: Hand) {
    this.table.tell(M.SUB_S_GAMEMULINFO, view.stakes(hand, this.cap));
  }

  protected override onOpened(hand: Hand) {
    // Once play is open, `breakdown` also counts the bonus of the bottom cards, so the stakes told
    // after the last bid are out of date. After two robs, a pair at the bottom raises them from 3
    // to 6.
    this.showMultiples(hand);
  }

  protected override showCounts(hand: Hand) {
    super.showCounts(hand);
    // Hands change with the bottom cards and with plays, not with the bids before. `deal` records
    // the first state itself, so recording here as well would put it on the tape twice.
    if (!hand.isBidding) this.recordHands(hand);
  }

  private deal(redeals: number) {
    const { table } = this;
    // The order of the sizes matters: `Hand` takes a heap for each chair, then the bottom cards,
    // then the unused ones.
    const { heaps, first } = table.deal(DECK, [D.DEALT_COUNT, D.DEALT_COUNT, 3, D.UNUSED_COUNT]);
    const hand = new Hand(heaps, first, heaps[first][Math.floor(table.random() * D.DEALT_COUNT)]);
    // This has to come before the messages below, since `basePoint` reads `this.hand` to choose
    // the base and the status.
    this.hand = hand;
    this.redeals = redeals;
    table.tell(M.SUB_S_GAMESTART);
    for (const viewer of table.viewers) viewer.tell(M.SUB_S_FIRSTACTIONDATA, view.markedCard(hand, viewer));
    this.showCounts(hand);
    for (const viewer of table.viewers) viewer.tell(M.SUB_S_SEND_CARD, view.deal(hand, viewer, redeals > 0));
    table.tell(M.SUB_S_BASEPOINT, this.basePoint());
    for (const viewer of table.viewers) this.showRule(viewer);
    for (const chair of hand.chairs) this.showWatchers(chair);
    this.recordHands(hand);
    this.record(M.SUB_S_REPLY_FEI_CARDS, view.unusedCards(hand));
    // Redeals 0, 1 and 2 let the first caller choose. At 3 the call is made in that chair's name,
    // so the round of new deals must end.
    if (redeals < MOST_REDEALS) this.beginTurn(hand);
    else this.bid(hand, first, 'call', true);
  }

  private bid(hand: Hand, chair: number, bid: Bid, yes: boolean) {
    // A refused bid ends here, before anything is told or any turn moves on.
    if (!hand.bid(chair, bid, yes)) return;
    // The report is built for each viewer, because that of a rob may hold the new landlord's
    // cards.
    for (const viewer of this.table.viewers)
      viewer.tell(view.STEP_NUMBERS[bid], view.bidReport(hand, viewer, bid, chair, yes));
    this.showMultiples(hand);
    // Unclaimed means that both have declined; the hand has no turn and no landlord then, so
    // `afterBid` must not see it.
    if (hand.unclaimed) this.turns.pause(REDEAL_SECONDS, () => this.deal(this.redeals + 1));
    else this.afterBid(hand);
  }

  /**
   * Both hands lie open in these records, so they go to the recording and are never told to the
   * viewers.
   */
  private recordHands(hand: Hand) {
    for (const open of view.openHands(hand)) this.record(M.SUB_S_MING_CARDS, open);
  }

  private basePoint() {
    // Between hands the table's own base is shown with the free status; during one it is the base
    // drawn in `start`.
    const { hand, table } = this;
    const running = hand?.isBidding ? M.GS_WK_CONFIRMLAND : M.GS_WK_PLAYING;
    return new M.CMD_S_BasePoint({
      lBasePoint: hand ? this.base : table.base,
      bBaseType: table.series ? D.BASESCORE_FIXED : D.BASESCORE_FLOAT,
      bGameStatus: hand ? running : M.GS_WK_FREE,
      szDesc: gbk(`${table.base}起`),
    });
  }
}

export const games: Record<number, GameModule> = {
  // All tables of this kind share one `VARIANT`, so it must keep nothing of a single hand.
  [M.KIND_ID]: (table) => new Landlord2(table, VARIANT),
};

export const tips = { [M.KIND_ID]: '两个人的较量没有队友：记住出过的大牌，就知道对手还剩什么。' };

/** Either landlord game at a table: takes the moves, runs the clock, and tells everybody in the order they need. */
import { INVALID_CHAIR } from '../../../src/base/messages/def/GlobalDef.ts';
import type { Body } from '../../../src/base/wire/packetStream.ts';
import type { Cards } from '../../../src/landlord/logic/cards.ts';
import * as M from '../../../src/landlord/logic/messages.ts';
import { INVALID_BYTE_CHAIR } from '../../../src/landlord/logic/vocabulary.ts';
import { type Handlers, on } from '../../channel.ts';
import type { Game, GameTable, Viewer } from '../../room/game.ts';
import { announceGreatWin } from '../../room/greatWins.ts';
import type { Series } from '../../room/series.ts';
import { Turns } from '../../room/turns.ts';
import { gbk } from '../../texts.ts';
import { choosePlay } from './bot.ts';
import { type CountedHand, Counter, forbidsCounter } from './counter.ts';
import type { Tricks } from './tricks.ts';
import * as view from './views.ts';

const BID_SECONDS = 15;
const PLAY_SECONDS = 25;
/** The last bid, and the last play, stay in view for so long. */
const OPENING_SECONDS = 0.9;
const RESULT_SECONDS = 1.6;

/** What a game says about itself, and the records that are its own. */
export interface Variant<Hand> {
  /** The rule of a gold room. */
  goldRule: string;
  /**
   * `heldAt` is missing here because it depends on the hand; `open` adds it.
   */
  counter: Omit<CountedHand, 'heldAt'>;
  /** Between the last hand's result and the end of a series. */
  billSeconds: number;
  stepOf(hand: Hand): number;
  counts(hand: Hand): Body;
  opening(hand: Hand): Body;
  breakdown(hand: Hand): Body;
  /**
   * `paid` is what the table's `settle` returned, not the stakes that went in.
   */
  result(hand: Hand, paid: number[]): Body;
  trustees(fields: Partial<M.Trusteeship>): Body;
  bill(series: Series): Body;
}

/**
 * Leads a hand from the bidding to the payment. A subclass handles the bids and calls `afterBid`;
 * once they are settled, `open` shows the cards and starts the counter. From then on `play` and
 * `pass` hand the turn on through `beginTurn`, until a play ends the hand and `finish` pays. Moves
 * by people and by the server meet in the same `play` and `pass`, so the hand checks both alike.
 */
export abstract class LandlordTable<Hand extends Tricks> implements Game {
  protected hand: Hand | undefined;
  protected readonly turns: Turns;
  protected readonly cap: number;
  /** What one multiple is worth in this hand. */
  protected base: number;
  /**
   * Exists from `open` to `finish`, so nothing is counted during the bidding.
   */
  private counter: Counter | undefined;
  /**
   * Set only when the bill is told, and kept for viewers who are restored later.
   */
  private bill: Body | undefined;

  constructor(
    protected readonly table: GameTable,
    private readonly variant: Variant<Hand>,
  ) {
    this.turns = new Turns(table, () => table.tell(M.SUB_S_TUOGUAN, this.trustees()));
    // Without a series the multiples have no cap.
    this.cap = table.series?.option('fd', 32, 1024) ?? Infinity;
    this.base = table.base;
  }

  abstract start(): void;
  /** The messages by which a player bids; each goes through `byHand`. */
  protected abstract bids(chair: number): Handlers;
  /** For a person, the server never raises the stakes unless it has to. */
  protected abstract bidFor(hand: Hand, chair: number): void;
  /** The scene, the rule, the stakes and the trusteeship. */
  protected abstract showState(viewer: Viewer): void;
  protected abstract showMultiples(hand: Hand): void;

  /** The bottom cards are about to be shown. */
  protected onOpened(_hand: Hand) {}

  /** Cards have gone from a hand, or into one. */
  protected showCounts(hand: Hand) {
    this.table.tell(M.SUB_S_HANDCARDCOUNT, this.variant.counts(hand));
  }

  /**
   * The handlers are bound to one chair, so no message can act for another. Bids, plays and passes
   * need a hand; emotions and phrases don't.
   */
  moves(chair: number): Handlers {
    const { table } = this;
    const play = (cards: Cards) => this.byHand(chair, (hand) => this.play(hand, chair, cards));
    return {
      ...this.bids(chair),
      [M.SUB_C_OUT_CART]: on(M.CMD_C_OutCard, ({ bCardData, bCardCount }) => play(bCardData.slice(0, bCardCount))),
      [M.SUB_C_PASS_CARD]: () => this.byHand(chair, (hand) => this.pass(hand, chair)),
      [M.SUB_C_TUOGUAN]: on(M.CMD_C_TuoGuan, ({ bTuoGuan }) => this.trust(chair, !!bTuoGuan)),
      [M.SUB_C_EMOTION]: on(M.CMD_C_Emotion, ({ bEmotionID }) =>
        table.express('emotion', chair, bEmotionID, (Chair, bEmotionID) =>
          table.tell(M.SUB_S_EMOTION, new M.CMD_S_Emotion({ Chair, bEmotionID })),
        ),
      ),
      [M.SUB_C_SOUNDCHAT]: on(M.CMD_C_SoundChat, ({ bSoundChatID }) =>
        table.express('phrase', chair, bSoundChatID, (Chair, bSoundChatID) =>
          table.tell(M.SUB_S_SOUNDCHAT, new M.CMD_S_SoundChat({ Chair, bSoundChatID })),
        ),
      ),
    };
  }

  restore(viewer: Viewer) {
    const { hand } = this;
    this.showState(viewer);
    this.showCounter(viewer);
    if (hand?.turn !== undefined) viewer.tell(M.SUB_S_CLOCK, this.clock(hand.turn));
    if (this.bill) viewer.tell(M.SUB_S_GAMEEND2, this.bill);
  }

  showWatcher(watcher: Viewer) {
    if (this.hand) watcher.tell(M.SUB_S_LOOKONDATA, view.watchedHand(this.hand, watcher));
  }

  showCounter(viewer: Viewer) {
    this.counter?.show(viewer);
  }

  abandon(chair: number) {
    this.trust(chair, true);
  }

  /**
   * Clears the hand and makes the bill at once, but may tell it later. A series that was played to
   * its end leaves `billSeconds` for the last result; any other ending tells the bill immediately.
   */
  endSeries(series: Series) {
    this.hand = this.counter = undefined;
    this.turns.reset();
    const { billSeconds } = this.variant;
    const bill = this.variant.bill(series);
    const tell = () => {
      this.bill = bill;
      this.table.tell(M.SUB_S_GAMEEND2, bill);
    };
    if (series.ending !== 'played' || !billSeconds) return tell();
    // The recording ends now.
    this.record(M.SUB_S_GAMEEND2, bill);
    this.table.billAfter(billSeconds, tell);
  }

  protected record(sub: number, body: Body) {
    for (const player of this.table.seats) player?.record(sub, body);
  }

  /**
   * The chair counts as heard from even when there is no hand to move in.
   */
  protected byHand(chair: number, move: (hand: Hand) => void) {
    this.turns.heardFrom(chair);
    if (this.hand) move(this.hand);
  }

  protected showRule(viewer: Viewer) {
    viewer.tell(M.SUB_S_GAMERULEMESSAGE, new M.CMD_S_Message({ szMessage: gbk(this.ruleText()) }));
  }

  /**
   * A series of 10 hands with base 1 and cap 32, settled in points, reads "10局 底分1 32倍封顶 积分结算".
   */
  private ruleText() {
    const { series, base } = this.table;
    if (!series) return this.variant.goldRule;
    const terms = [
      `${series.length}局`,
      `底分${base}`,
      `${this.cap}倍封顶`,
      series.isForGold ? '金币结算' : '积分结算',
    ];
    return (forbidsCounter(this.table) ? [...terms, '禁用记牌器'] : terms).join(' ');
  }

  /**
   * To be called after each bid: either the next bidder's turn begins or the hand opens.
   */
  protected afterBid(hand: Hand) {
    if (hand.step === 'settled') this.turns.pause(OPENING_SECONDS, () => this.open(hand));
    else this.beginTurn(hand);
  }

  private open(hand: Hand) {
    // Comes first, since the messages below describe the opened hand.
    hand.open();
    this.onOpened(hand);
    this.table.tell(M.SUB_S_GAME_START, this.variant.opening(hand));
    this.showCounts(hand);
    // `heldAt` looks the cards up at each call, so counts follow the hand as it changes.
    this.counter = new Counter(this.table, { ...this.variant.counter, heldAt: (chair) => hand.cards[chair] });
    this.counter.showAll();
    this.beginTurn(hand);
  }

  private play(hand: Hand, chair: number, cards: Cards) {
    const { table } = this;
    // Read before the play, which may raise it; the comparison below tells a bomb by the
    // difference.
    const { bombs } = hand;
    // The client knows no refusal; the hand as it really is puts its cards back.
    if (!hand.play(chair, cards)) return this.showHand(hand, chair);
    // Nobody has the turn once the hand is over.
    const turn = { wOutCardUser: chair, wCurrentUser: hand.turn ?? INVALID_CHAIR };
    table.tell(M.SUB_S_OUT_CARD, new M.CMD_S_OutCard({ ...turn, bCardData: cards, bCardCount: cards.length }));
    this.showCounts(hand);
    this.showWatchers(chair);
    if (hand.bombs > bombs || hand.spring) this.showMultiples(hand);
    // The counter comes after the play itself, so a client never gets a count that includes cards
    // it hasn't seen laid.
    this.counter?.played(chair, cards);
    if (hand.step === 'over') this.turns.pause(RESULT_SECONDS, () => this.finish(hand));
    else this.beginTurn(hand);
  }

  private pass(hand: Hand, chair: number) {
    if (!hand.pass(chair)) return this.showHand(hand, chair);
    // `last` is read after the pass: with no play left to beat, `bNewTurn` is 1 and the next
    // player leads freely.
    const pass = new M.CMD_S_PassCard({ bNewTurn: +!hand.last, wPassUser: chair, wCurrentUser: hand.turn });
    this.table.tell(M.SUB_S_PASS_CARD, pass);
    this.beginTurn(hand);
  }

  private finish(hand: Hand) {
    const { table } = this;
    // Losers get a minus sign. Multiples of 12, 6 and 6 with chair 0 losing become -12, 6 and 6;
    // at base 100 the stakes are -1200, 600 and 600.
    const multiples = hand.multiples(this.cap).map((multiple, chair) => (hand.isWinner(chair) ? multiple : -multiple));
    const stakes = multiples.map((multiple) => multiple * this.base);
    // Cleared before `endHand`, so that nothing it sets off meets the finished hand. The messages
    // below still use the parameter.
    this.hand = this.counter = undefined;
    this.turns.reset();
    table.tell(M.SUB_S_DETAILGAMEMUL, this.variant.breakdown(hand));
    table.tell(M.SUB_S_GAME_END, this.variant.result(hand, table.settle(stakes)));
    // Gets the signed multiples, not the amounts paid.
    announceGreatWin(table, multiples);
    table.endHand();
  }

  /**
   * Sends a chair its cards as the server has them, also after a refused move, and keeps its
   * watchers in step.
   */
  protected showHand(hand: Hand, chair: number) {
    const player = this.table.seats[chair];
    player?.tell(M.SUB_S_REFRESHHANDDATA, view.ownHand(hand, player));
    this.showWatchers(chair);
  }

  protected showWatchers(chair: number) {
    for (const viewer of this.table.viewers) if (viewer.isWatching && viewer.chair === chair) this.showWatcher(viewer);
  }

  private trust(chair: number, isOn: boolean) {
    const { hand, table } = this;
    // Without a hand nothing changes; the player is only told how things stand.
    if (!hand) return table.seats[chair]?.tell(M.SUB_S_TUOGUAN, this.trustees());
    // Must be worked out before `trust` below, which changes `trusted`.
    const takesBack = !isOn && this.turns.trusted[chair] && hand.turn === chair;
    this.turns.trust(chair, isOn);
    // The scene brings the bidding buttons back.
    const player = table.seats[chair];
    if (takesBack && hand.isBidding && player) this.restore(player);
  }

  /**
   * Trusted chairs go out as numbers: only chair 1 trusted gives 0, 1, 0. Without a hand there is
   * no current user and no status.
   */
  protected trustees() {
    const { hand, turns } = this;
    const step = { currentUser: hand?.turn ?? INVALID_BYTE_CHAIR, gameStatus: hand && this.variant.stepOf(hand) };
    return this.variant.trustees({ bTuoGuan: turns.trusted.map(Number), ...step });
  }

  /**
   * Tells the seconds that remain, so a viewer restored in mid-turn doesn't see a full clock.
   */
  private clock(nChair: number) {
    return new M.CMD_S_Clock({ nChair, nSec: this.turns.secondsLeft });
  }

  protected beginTurn(hand: Hand) {
    const { turn } = hand;
    if (turn === undefined) return;
    // The turn begins before the clock is told, because the message reads `secondsLeft` from it.
    this.turns.begin(turn, hand.isBidding ? BID_SECONDS : PLAY_SECONDS, () => this.moveFor(hand, turn));
    this.table.tell(M.SUB_S_CLOCK, this.clock(turn));
  }

  /**
   * Moves for a chair without `byHand`, so the server's own move doesn't count as hearing from the
   * player. No cards from `choosePlay` means a pass.
   */
  private moveFor(hand: Hand, chair: number) {
    if (hand.isBidding) return this.bidFor(hand, chair);
    const cards = choosePlay(hand, chair);
    if (cards.length) this.play(hand, chair, cards);
    else this.pass(hand, chair);
  }
}

/** The course of one hand, from the dice to the last payment: who is asked, and what follows on each answer. */
import type { FanMask } from '../../../src/mahjong/common/fanMask.ts';
import * as D from '../../../src/mahjong/common/GameData.ts';
import * as M from '../../../src/mahjong/common/GameMessage.ts';
import type { GameTable, Viewer } from '../../room/game.ts';
import type { Turns } from '../../room/turns.ts';
import { gbk } from '../../texts.ts';
import { Audience } from './audience.ts';
import { botMove, trusteeMove } from './bot.ts';
import { DECLARATIONS, DISCARD, type Hand, type Move, NO_OFFER, type Offer, type OpenTile } from './hand.ts';
import { balances, checks, type Debt, Ledger, winDebt } from './ledger.ts';
import { allowsSinging } from './rules.ts';
import * as view from './views.ts';

const DICE_SECONDS = 1.6;
/** One who has declared sees the drawn tile for so long before it goes. */
const GLANCE_SECONDS = 0.9;
/** A win has the table to itself for so long. */
const WIN_SECONDS = 1.5;
const RESULT_SECONDS = 2;
/**
 * Seconds by clock id. `ask` uses one figure both for the clock that is shown and for the limit on
 * the answer.
 */
const CLOCKS: Record<number, number> = {
  [M.IDC_PLAYING_MAH]: M.CLOCK_PLAYING,
  [M.IDC_ACTION]: M.CLOCK_ACTION,
  [M.IDC_BAOJIAO]: M.CLOCK_BAOJIAO,
};

/**
 * Called only after the gold has moved: `onWin` for each winner in turn, `onEnd` after the checks
 * at the end are paid.
 */
export interface Listener {
  /** The winner has been paid, and is about to be retired. */
  onWin(chair: number, mask: FanMask): void;
  /** All is paid. */
  onEnd(): void;
}

/**
 * Runs as a chain of callbacks. `turn` and `putUp` put a question through `ask`, which fills
 * `offers` and sets `onAnswer`. A player's move is checked first, one from `moveFor` is not, and
 * both end in `answer`, which removes the offer and calls `onAnswer` to go on. Only one question
 * is open at a time, so every offer must be answered or withdrawn before the next `ask`; otherwise
 * an old offer would be answered under the new callback.
 */
export class Play {
  readonly ledger = new Ledger();
  readonly audience: Audience;
  /** By chair: those who have still to answer. */
  private readonly offers = new Map<number, Offer>();
  /** What an answer leads to. */
  private onAnswer: (chair: number, move: Move) => void = () => {};

  constructor(
    private readonly table: GameTable,
    private readonly turns: Turns,
    readonly hand: Hand,
    private readonly listener: Listener,
  ) {
    this.audience = new Audience(table, hand);
  }

  /** The hands go out when the dice have fallen. */
  begin(afterDeal: () => void) {
    // The hand already holds the banker's extra tile, so nothing is drawn here. `afterDeal` runs
    // between the showing of the tiles and the first question.
    this.turns.pause(DICE_SECONDS, () => {
      this.audience.deal();
      afterDeal();
      this.askDealtReady();
    });
  }

  /** A player's discard, claim, kong, declaration or pass. */
  move(chair: number, move: Move) {
    const offer = this.offers.get(chair);
    // A pass may cross the message that ends its offer.
    if (!offer && move.action === D.AT_NONE) return;
    // Without an offer, `NO_OFFER` makes `refusal` turn down whatever is not a pass, such as a
    // discard out of turn.
    this.judge(chair, move, this.hand.refusal(chair, offer ?? NO_OFFER, move));
  }

  /** A player's answer to the offer for a hand that was dealt ready. */
  report(chair: number, action: number) {
    // Only `dealOffer` gives exactly this value, so an answer that comes during a turn or a claim
    // is refused.
    if (this.offers.get(chair)?.actions !== D.AT_BAOJIAO) return this.refuse(chair, '现在不能报叫');
    const isBarred = action === D.AT_TING && !allowsSinging(this.hand.rules);
    this.judge(chair, { action, tile: 0 }, isBarred ? '本桌不能唱歌' : undefined);
  }

  restore(viewer: Viewer) {
    this.audience.restore(viewer);
    if (!viewer.isWatching) this.showOffer(viewer.chair);
  }

  /** The tiles go with the offer, for the client may have taken one out of the hand already. */
  remind(chair: number) {
    const player = this.table.seats[chair];
    if (player) this.audience.tilesAgain(chair, player);
    this.showOffer(chair);
  }

  /** Ends the hand where it stands. */
  stop() {
    this.audience.land();
    this.withdrawOffers();
  }

  /**
   * A refused move leaves the offer in place, so the player can try again.
   */
  private judge(chair: number, move: Move, refusal: string | undefined) {
    if (refusal) this.refuse(chair, refusal);
    else this.answer(chair, move);
  }

  private refuse(chair: number, reason: string) {
    this.table.seats[chair]?.tell(M.SUB_S_MESSAGE, new M.CMD_S_Message({ szMessage: gbk(reason) }));
    this.remind(chair);
  }

  private showOffer(chair: number) {
    this.audience.offer(chair, this.offers.get(chair));
  }

  /** Asks those of the chairs who have a choice, and answers whether any has. */
  private ask(
    clock: number,
    pointsAt: number,
    chairs: number[],
    offerFor: (chair: number) => Offer,
    onAnswer: Play['onAnswer'],
  ) {
    // Chairs without a choice get no entry. A turn with only a discard to make has no action bits,
    // hence the second test.
    for (const chair of chairs) {
      const offer = offerFor(chair);
      if (offer.actions || offer.discards.length) this.offers.set(chair, offer);
    }
    if (!this.offers.size) return false;
    // Must be set before the turns begin, for any answer goes through it.
    this.onAnswer = onAnswer;
    this.audience.startClock(clock, pointsAt, CLOCKS[clock]);
    for (const chair of this.offers.keys()) this.showOffer(chair);
    this.turns.beginAll([...this.offers.keys()], CLOCKS[clock], (chair) => this.moveFor(chair));
    return true;
  }

  /**
   * The move goes straight to `answer` without `refusal`, so what `botMove` and `trusteeMove`
   * return must fit the offer.
   */
  private moveFor(chair: number) {
    const offer = this.offers.get(chair) ?? NO_OFFER;
    const isBot = this.table.seats[chair]?.isBot;
    this.answer(chair, isBot ? botMove(this.hand, chair, offer, this.turns.whim) : trusteeMove(offer));
  }

  private answer(chair: number, move: Move) {
    const offer = this.offers.get(chair) ?? NO_OFFER;
    const seat = this.hand.seats[chair];
    // Any answer other than the win counts as passing it, a discard or a kong included. The mark
    // then makes `mustDeclare` refuse a plain discard that would leave the hand ready. A locked
    // hand is spared.
    if (offer.actions & D.AT_HU && move.action !== D.AT_HU && !seat.isLocked) {
      seat.status |= D.ULS_MODA;
      this.table.tell(M.ASS_USER_STATUS, view.statuses(this.hand));
    }
    // Passing in one's own turn does not end it, since a discard is still due. The win and the
    // kongs are gone for this turn, but declaring stays possible. `onAnswer` is not called yet.
    if (move.action === D.AT_NONE && offer.discards.length) {
      this.offers.set(chair, { ...offer, actions: offer.actions & (D.AT_TING | D.AT_MTING), kongs: [] });
      return this.remind(chair);
    }
    // The offer goes first, because the callbacks look at `offers` to see who has still to answer.
    this.withdrawOffers([chair]);
    this.onAnswer(chair, move);
  }

  /**
   * Without an argument it clears every open offer. The default is a copy of the keys, so deleting
   * in the loop is harmless.
   */
  private withdrawOffers(chairs = [...this.offers.keys()]) {
    for (const chair of chairs) {
      this.offers.delete(chair);
      this.turns.release(chair);
      this.audience.offer(chair);
    }
  }

  private askDealtReady() {
    const { hand, audience } = this;
    const onAnswer = (chair: number, { action }: Move) => {
      if (action !== D.AT_NONE) {
        // Ready from the deal, even if the action is neither singing nor dancing and the hand
        // stays `UNDECLARED`. From now on the hand is locked.
        hand.seats[chair].status |= D.ULS_TIANTING;
        hand.declare(chair, DECLARATIONS[action] ?? D.UNDECLARED);
        audience.action(chair, action);
        audience.declaration(chair);
      }
      // The banker is not among those asked, and begins only when the last of the others has
      // answered.
      if (!this.offers.size) this.turn(hand.banker, true);
    };
    const offerFor = (chair: number) => hand.dealOffer(chair);
    if (!this.ask(M.IDC_BAOJIAO, hand.banker, hand.after(hand.banker), offerFor, onAnswer))
      this.turn(hand.banker, true);
  }

  /**
   * `from` may have just won and be out; `after` counts from the chair's number all the same. The
   * test comes first because an empty wall leaves nothing to draw.
   */
  private passOn(from: number) {
    if (this.hand.isOver) this.end();
    else this.draw(this.hand.after(from)[0]);
  }

  private draw(chair: number) {
    this.hand.draw(chair);
    this.table.tell(M.ASS_WALL_MAH, view.wall(this.hand));
    this.audience.tiles(chair);
    this.turn(chair, true);
  }

  /**
   * `hasDrawn` is false after a pung, when there is neither a win nor a kong to offer.
   */
  private turn(chair: number, hasDrawn: boolean) {
    const { hand } = this;
    // A drawn tile is last in the hand. It is used only for a player who has declared, who must
    // let it go.
    const [drawn] = hand.seats[chair].tiles.slice(-1);
    const onAnswer = (_: number, { action, tile }: Move) => {
      if (action === D.AT_HU) this.win([chair]);
      else if (action === D.AT_AKONG) this.concealedKong(chair, tile);
      else if (action === D.AT_BKONG) this.addedKong(chair, tile);
      else if (action === D.AT_NONE) this.discard(chair, drawn);
      else this.discard(chair, tile, action);
    };
    // `ask` fails only for one who has declared and cannot win, for all others have a discard to
    // choose. The drawn tile then goes by itself after a glance.
    if (this.ask(M.IDC_PLAYING_MAH, chair, [chair], () => hand.turnOffer(chair, hasDrawn), onAnswer)) return;
    this.audience.startClock(M.IDC_PLAYING_MAH, chair, M.CLOCK_PLAYING);
    this.turns.pause(GLANCE_SECONDS, () => this.discard(chair, drawn));
  }

  private discard(chair: number, tile: number, action = DISCARD) {
    const { hand, audience } = this;
    const declaration = DECLARATIONS[action];
    // The tile must leave before `declare`, which works out the waits from the tiles that remain.
    // The declaration in turn comes before the claims, so a win on this very discard is counted
    // with the discarder's new factor.
    hand.remove(chair, tile);
    if (declaration) {
      hand.declare(chair, declaration);
      audience.action(chair, action);
      audience.declaration(chair);
    }
    this.putUp({ chair, tile, isForKong: false }, () => {
      // The tile joins the discards only when nobody takes it. `push` gives the new length, which
      // is its place counted from 1.
      audience.flight(chair, D.AT_NONE, hand.seats[chair].discards.push(tile));
      audience.landLater(chair);
      this.passOn(chair);
    });
  }

  /** Shows a tile and takes the claims. All wins stand, and go before a meld. */
  private putUp(open: OpenTile, ifUnclaimed: () => void) {
    const { hand } = this;
    const others = hand.after(open.chair);
    const claims = new Map<number, number>();
    // Runs after each answer, and at once if nobody has a claim.
    const decide = () => {
      const winners = others.filter((chair) => claims.get(chair) === D.AT_HU);
      // In the order of turns, though two chairs cannot both want it: two pairs and the open tile
      // would make five copies.
      const melder = others.find((chair) => claims.get(chair));
      // While nobody has won, each open offer is waited for. After a win only those who could win
      // too still matter, and a pending pung is cut off.
      const outranks = ({ actions }: Offer) => !winners.length || actions & D.AT_HU;
      if ([...this.offers.values()].some(outranks)) return;
      this.withdrawOffers();
      if (winners.length) return this.win(winners);
      // Ends the discarder's run of kongs, so that a claimed kong starts again at one. For an
      // added kong the run is kept, and `meld` adds to it.
      hand.close();
      if (melder === undefined) ifUnclaimed();
      else this.claimMeld(melder, claims.get(melder) === D.AT_MKONG, open);
    };
    hand.open = open;
    this.audience.openTile(open.chair, open.tile);
    const onAnswer = (chair: number, { action }: Move) => {
      claims.set(chair, action);
      decide();
    };
    if (!this.ask(M.IDC_ACTION, open.chair, others, (chair) => hand.claimOffer(chair, open), onAnswer)) decide();
  }

  private claimMeld(chair: number, isKong: boolean, { chair: from, tile }: OpenTile) {
    const { hand, audience } = this;
    const action = isKong ? D.AT_MKONG : D.AT_PENG;
    // The open tile is the one that completes the meld, so the hand gives two for a pung and three
    // for a kong.
    hand.remove(chair, ...new Array(isKong ? 3 : 2).fill(tile));
    audience.action(chair, action);
    audience.flight(chair, action, hand.meld(chair, isKong ? D.CMF_MKONG : D.CMF_PUNG, tile, from));
    this.showMelds(chair);
    if (isKong) this.payKong(chair, [from], 2, M.GUAFENG);
    else this.turn(chair, false);
  }

  private concealedKong(chair: number, tile: number) {
    const { hand } = this;
    hand.remove(chair, tile, tile, tile, tile);
    hand.meld(chair, D.CMF_AKONG, tile, chair);
    this.audience.action(chair, D.AT_AKONG);
    this.showMelds(chair);
    // Two bases from each chair still in: with three payers the receiver gets six. Earlier winners
    // do not pay.
    this.payKong(chair, hand.after(chair), 2, M.XIAYU);
  }

  /** Its tile is shown only when somebody could rob it. */
  private addedKong(chair: number, tile: number) {
    const { hand, audience } = this;
    const open = { chair, tile, isForKong: true };
    // Not reached when the tile is robbed: the pung then stays a pung and no kong is paid.
    const complete = (wasShown: boolean) => {
      const place = hand.meld(chair, D.CMF_BKONG, tile, chair);
      if (wasShown) audience.flight(chair, D.AT_MKONG, place);
      this.showMelds(chair);
      this.payKong(chair, hand.after(chair), 1, M.GUAFENG);
    };
    // The tile leaves the hand before the claims, since a robber takes it into the winning hand.
    hand.remove(chair, tile);
    audience.action(chair, D.AT_BKONG);
    if (hand.after(chair).some((other) => hand.claimOffer(other, open).actions)) this.putUp(open, () => complete(true));
    else complete(false);
  }

  private showMelds(chair: number) {
    this.table.tell(M.ASS_COMBO_MAH, view.melds(this.hand, chair));
    this.audience.tiles(chair);
  }

  private payKong(receiver: number, payers: number[], bases: number, type: number) {
    const debts = payers.map((payer) => ({ receiver, payer, bases }));
    this.ledger.kongs.push(...debts);
    this.tellPayment(this.pay(debts), type);
    // `meld` has already counted the kong, so this tile comes from the wall's tail. Kongs are
    // offered only while the wall has tiles. The draw also opens the receiver's next turn.
    this.draw(receiver);
    this.audience.kongTile(this.table);
  }

  private win(chairs: number[]) {
    const { hand, table } = this;
    // Kept here because `hand.win` clears it.
    const { open } = hand;
    // A claimed tile is paid by its owner alone, a drawn one by all others still in. Two winners
    // on one discard make two debts for the same payer.
    const payers = open ? [open.chair] : hand.after(chairs[0]);
    const debts = chairs.flatMap((chair) => {
      // Must come before `hand.win`, which puts the open tile into the hand and resets the run of
      // kongs that the fans depend on.
      const mask = hand.winOf(chair, open);
      return mask ? payers.map((payer) => winDebt(hand, chair, payer, mask)) : [];
    });
    hand.win(chairs);
    this.ledger.wins.push(...debts);
    if (open) this.audience.flight(chairs[0], D.AT_HU);
    table.tell(M.ASS_HU_STATE, view.wins(hand));
    for (const chair of chairs) table.tell(M.ASS_HU_MAH, view.openTiles(hand, chair));
    // `isOver` already leaves out the new winners here, so the last win carries the `END` mark.
    this.tellPayment(this.pay(debts), (open ? M.FANGPAO : M.ZIMO) + (hand.isOver ? M.END : 0));
    for (const chair of chairs) {
      this.listener.onWin(chair, this.ledger.maskOf(chair));
      table.retire(chair);
    }
    // Play goes on from the last winner in turn order. With four chairs, if 0 discards and 3 and 1
    // win, the next to draw is the one after 1, which is 0 again.
    if (hand.isOver) this.end();
    else this.turns.pause(WIN_SECONDS, () => this.passOn(chairs[chairs.length - 1]));
  }

  private end() {
    this.turns.pause(RESULT_SECONDS, () => {
      // Yields nothing when a single chair is left, as no other remains to pay or receive. The
      // debts join `wins`, so `maskOf` and `between` find them too.
      const debts = checks(this.hand);
      this.ledger.wins.push(...debts);
      this.pay(debts);
      this.listener.onEnd();
    });
  }

  private pay(debts: readonly Debt[]) {
    // Debts are netted by chair before they are paid. With a base of 100, three debts of two bases
    // to chair 1 give -200, 600, -200, -200. The ledger adds what the table reports as paid, not
    // what was asked.
    const paid = this.table.pay(balances(debts).map((bases) => bases * this.table.base));
    for (const [chair, gold] of paid.entries()) this.ledger.gold[chair] += gold;
    return paid;
  }

  private tellPayment(llWinLose: number[], type: number) {
    this.table.tell(M.ASS_WIN_LOSE, new M.CMD_S_WinLose({ llWinLose, type }));
  }
}

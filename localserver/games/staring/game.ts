/** The staring game at a table: takes the moves, runs the clock, and tells everybody in the order they need. */
import { GS_FREE, GS_PLAYING, MDM_GF_GAME } from '../../../src/base/messages/frame/GlobalFrame.ts';
import { type Cards, m_bCardListData } from '../../../src/staring/logic/cards.ts';
import * as M from '../../../src/staring/logic/GameMessage107.ts';
import { isBomb } from '../../../src/staring/logic/plays.ts';
import { type Handlers, on } from '../../channel.ts';
import type { Expression, Game, GameModule, GameTable, Seating, Viewer } from '../../room/game.ts';
import { Turns } from '../../room/turns.ts';
import { choosePlay } from './bot.ts';
import { Hand } from './hand.ts';
import { stagedDeal } from './staged.ts';
import * as view from './views.ts';

const { GS_CALL_BANK, GS_TAKE_FIRST, GS_PLAYE_CARD } = M.GameStep;

/**
 * Each taken seat gets five cards; the banker then takes a sixth from what is left.
 */
const DEALT_COUNT = 5;
const TURN_SECONDS = 15;
/** For the clients to show the banker, and then the cards. */
const ANIMATION_SECONDS = 3;
/** The last pass, and the last play, stay in view for so long. */
const TRICK_SECONDS = 1;
/**
 * Runs from the move that ended the hand, a last card or a pass that left everybody stuck, to the
 * settlement.
 */
const RESULT_SECONDS = 1.2;

/** By room. The last has a short stock, because a whole one hardly ever runs out. */
const HOUSE_RULES = [
  { fill: 4, wildTwos: true, stock: Infinity },
  { fill: 6, wildTwos: true, stock: Infinity },
  { fill: 3, wildTwos: false, stock: 3 },
];

class Staring implements Game {
  readonly seating: Seating;
  /**
   * Picked by the room's number, which counts from 1.
   */
  private readonly rules: (typeof HOUSE_RULES)[number];
  private readonly turns: Turns;
  private hand: Hand | undefined;
  /**
   * Sent again to whoever comes in mid-hand, and compared with what clients report, so it has to
   * change together with the hand's progress.
   */
  private step = GS_CALL_BANK;
  /** The chairs whose clients have yet to show this step, and what follows it. */
  private showing: { chairs: Set<number>; next(): void } | undefined;
  /**
   * Kept as the player and not the chair, so that somebody else who sits there later does not
   * inherit the first lead.
   */
  private lastWinner: Viewer | undefined;

  constructor(private readonly table: GameTable) {
    this.rules = HOUSE_RULES[table.info.id - 1];
    this.seating = { least: 2, fill: this.rules.fill, mayWait: true };
    this.turns = new Turns(table, (chair) => this.tellTrust(table, chair));
  }

  start() {
    const { table, rules } = this;
    if (table.world.switches.deals) table.world.fixedDeals.push(stagedDeal(table));
    // The heaps go by chair, with 0 cards for an empty seat, and the rest of the pack comes as one
    // more heap. With four players that is 5 each and the pack less 20.
    const sizes = table.seats.map((player): number => (player ? DEALT_COUNT : 0));
    const rest = m_bCardListData.length - sizes.reduce((sum, size) => sum + size);
    // Undefined for a first hand, or when the last winner has left; who begins is then up to
    // `table.deal`, and `first` is read back from its answer.
    const due = table.seats.find((player) => player && player === this.lastWinner)?.chair;
    const { heaps, first } = table.deal(m_bCardListData, [...sizes, rest], due);
    const [extra, ...stock] = heaps[M.GAME_PLAYER];
    heaps[first].push(extra);
    // The extra card has already gone to the banker, so the limit counts only cards that can still
    // be drawn: 3 leaves three, and Infinity leaves them all.
    const hand = new Hand(heaps.slice(0, M.GAME_PLAYER), stock.slice(0, rules.stock), first, rules.wildTwos);
    this.hand = hand;
    this.step = GS_CALL_BANK;
    view.tellOpening(table, hand, this.step);
    table.tell(M.CMD_PLAY_BANK_ANI, new M.CMD_S_PlayBankAni({ chair: first }));
    // No turn is open yet. The way there goes through `deal` and `open`, each after the clients
    // have shown the step before.
    this.awaitClients(() => this.deal(hand));
  }

  moves(chair: number): Handlers {
    // The chair counts as heard from even when its move is refused or there is no hand. A move
    // answers false if the rules forbid it, and only then is the client put right.
    const byHand = (move: (hand: Hand) => unknown) => {
      this.turns.heardFrom(chair);
      if (this.hand && !move(this.hand)) this.refuse(this.hand, chair);
    };
    return {
      // The step goes along, so that a late word about the banker cannot count towards the deal.
      [M.CMD_C_BANK_ANI_END]: () => this.hasShown(chair, GS_CALL_BANK),
      [M.CMD_C_TAKEFIRST_END_WAIT]: () => this.hasShown(chair, GS_TAKE_FIRST),
      [M.CMD_C_OUT_CARDS]: on(M.CMD_C_PlayOutCard, ({ out_cards, out_count }) =>
        byHand((hand) => this.play(hand, chair, out_cards.slice(0, out_count))),
      ),
      [M.CMD_C_NOT_PLAY]: () => byHand((hand) => this.pass(hand, chair)),
      [M.CMD_TRUST]: on(M.CMD_S_Trust, ({ btrust }) => this.hand && this.turns.trust(chair, !!btrust)),
    };
  }

  /** Whoever waits for an empty chair may speak from it. */
  requests(viewer: Viewer) {
    const { table } = this;
    const express = (kind: Expression, sub: number, Record: typeof M.struct_play_chat) =>
      on(Record, (said) => {
        if (viewer.isWatching && table.seats[viewer.chair]) return;
        table.express(kind, viewer.chair, said._int_index, (_int_chair_id, _int_index) =>
          table.tell(sub, new Record({ _int_chair_id, _int_index })),
        );
      });
    return {
      [MDM_GF_GAME]: {
        [M.CMD_C_PLAY_EMOTION]: express('emotion', M.CMD_C_PLAY_EMOTION, M.struct_play_emotion),
        [M.CMD_C_PLAY_CHAT]: express('phrase', M.CMD_C_PLAY_CHAT, M.struct_play_chat),
      },
    };
  }

  /**
   * The scene and the settings come first, since they are all that a viewer gets between hands.
   * With a hand in progress the table is then rebuilt from it, and the turn comes last, with the
   * seconds that are really left.
   */
  restore(viewer: Viewer) {
    const { hand } = this;
    if (hand) viewer.showScene(GS_PLAYING, new M.CMD_S_StatusPlay());
    else viewer.showScene(GS_FREE, new M.CMD_S_StatusFree());
    viewer.tell(M.CMD_CONFIG_MSG, view.config(this.rules.wildTwos));
    if (!hand) return;
    view.tellOpening(viewer, hand, this.step);
    // The banker's message has made the banker the leader, and the rows are read by who really is.
    view.tellSeats(viewer, hand);
    view.tellRows(viewer, hand);
    view.tellAllHands(viewer, hand);
    for (const tell of [view.tellStock, view.tellTricks, view.tellMultiple]) tell(viewer, hand);
    view.tellBase(viewer, this.table.base);
    viewer.tell(M.CMD_RELIN_ENTER, new M.CMD_S_RelinEnter());
    this.tellTrust(viewer, viewer.chair);
    view.tellTurn(viewer, hand, this.turns.secondsLeft);
  }

  showWatcher(watcher: Viewer) {
    if (this.hand) view.tellHand(watcher, this.hand);
  }

  abandon(chair: number) {
    this.turns.trust(chair, true);
  }

  private tellTrust(to: Pick<Viewer, 'tell'>, chair: number) {
    to.tell(M.CMD_TRUST, new M.CMD_S_Trust({ chair, btrust: +this.turns.trusted[chair] }));
  }

  private awaitClients(then: () => void) {
    // Bots and people who are offline send no word of having shown anything, so nobody waits for
    // them.
    const people = this.table.seats.flatMap((one) => (one && !one.isBot && !one.isOffline ? one.chair : []));
    // `showing` is cleared before `then` runs, because `deal` waits again and sets a new one,
    // which clearing afterwards would wipe out.
    const next = () => {
      this.showing = undefined;
      then();
    };
    this.showing = { chairs: new Set(people), next };
    // The time limit leads to the same `next` as the last client's word. With no people to wait
    // for, the limit is 0.
    this.turns.pause(people.length ? ANIMATION_SECONDS : 0, next);
  }

  private hasShown(chair: number, step: M.GameStep) {
    const { showing } = this;
    // `delete` is true only the first time a chair reports, so a repeated word does nothing. With
    // chairs 0 and 2 awaited, the word from 0 leaves one, and that from 2 goes on at once.
    if (step === this.step && showing?.chairs.delete(chair) && !showing.chairs.size) showing.next();
  }

  private enterStep(stepId: M.GameStep) {
    this.step = stepId;
    this.table.tell(M.CMD_GAME_STEP, new M.CMD_S_GameStep({ stepId }));
  }

  private deal(hand: Hand) {
    this.enterStep(GS_TAKE_FIRST);
    // Viewer by viewer, because each may see different cards.
    for (const viewer of this.table.viewers) view.tellAllHands(viewer, hand);
    this.table.tell(M.CMD_TAKE_FIRST, new M.CMD_S_TakeFirst({ chair: hand.banker }));
    this.awaitClients(() => this.open(hand));
  }

  private open(hand: Hand) {
    const { table } = this;
    this.enterStep(GS_PLAYE_CARD);
    view.tellBase(table, table.base);
    for (const tell of [view.tellMultiple, view.tellTricks, view.tellStock]) tell(table, hand);
    // Until now the hand has no turn, so plays and passes that come early are refused. This gives
    // the turn to the banker, and `goOn` must come after it to find one.
    hand.open();
    this.goOn(hand);
  }

  private play(hand: Hand, chair: number, cards: Cards) {
    // The hand judges and changes itself in one step; nothing is told of a play that it refuses.
    const play = hand.play(chair, cards);
    if (!play) return false;
    this.table.tell(M.CMD_C_OUT_CARDS, new M.CMD_C_PlayOutCard({ chair, ...play }));
    // The player and those who watch the same chair get the hand anew; the others have the play
    // itself.
    for (const viewer of this.table.viewers) if (viewer.chair === chair) view.tellHand(viewer, hand);
    if (isBomb(play.cardType)) view.tellMultiple(this.table, hand);
    this.goOn(hand);
    return true;
  }

  private pass(hand: Hand, chair: number) {
    if (!hand.pass(chair)) return false;
    this.table.tell(M.CMD_C_NOT_PLAY, new M.CMD_C_NotPlay({ nChair: chair }));
    // Nothing to beat after a pass means that a lone joker has handed on the lead, so the clients
    // must learn of the new leader.
    if (!hand.toBeat) view.tellSeats(this.table, hand);
    this.goOn(hand);
    return true;
  }

  /** The client knows no refusal: the hand as it really is puts its cards back, and the turn its buttons. */
  private refuse(hand: Hand, chair: number) {
    const player = this.table.seats[chair];
    if (!player) return;
    view.tellHand(player, hand);
    // A player who moved out of turn gets only the cards back.
    if (hand.turn === chair) view.tellTurn(player, hand, this.turns.secondsLeft);
  }

  private goOn(hand: Hand) {
    const { turn } = hand;
    // With a turn, the clock starts. Without one, a play still to be beaten and no winner mean
    // that all the others have passed, and the trick ends. A last card also leaves a play on the
    // table, hence the look at `winner`; that and a stuck hand lead to the result.
    if (turn !== undefined) {
      this.turns.begin(turn, TURN_SECONDS, () => this.moveFor(hand, turn));
      view.tellTurn(this.table, hand, TURN_SECONDS);
    } else if (hand.toBeat && hand.winner === undefined) this.turns.pause(TRICK_SECONDS, () => this.endTrick(hand));
    else this.turns.pause(RESULT_SECONDS, () => this.finish(hand));
  }

  private moveFor(hand: Hand, chair: number) {
    // Goes through the same checks as a person's move, and passes if the chosen cards are not
    // accepted.
    if (!this.play(hand, chair, choosePlay(hand, chair))) this.pass(hand, chair);
  }

  private endTrick(hand: Hand) {
    const { table } = this;
    // The winner of the trick keeps the lead, so `leader` is also the chair that drew.
    const [drawn, chair] = [hand.endTrick(), hand.leader];
    table.tell(M.CMD_CLEAR_NOT_SIGN, new M.CMD_S_ClearNotSign());
    // With the stock used up nobody is told of a draw. Otherwise only those who may see the hand
    // get the card, and the rest get 0.
    for (const viewer of drawn ? table.viewers : [])
      viewer.tell(M.CMD_SINGLE_CARD, new M.CMD_S_Single_Card({ chair, card: view.maySee(viewer, chair) ? drawn : 0 }));
    view.tellStock(table, hand);
    view.tellTricks(table, hand);
    this.goOn(hand);
  }

  private finish(hand: Hand) {
    const { table } = this;
    // Cleared first, so that moves from here on find no hand; the settlement works on the one
    // passed in.
    this.hand = undefined;
    // A stuck hand has no winner, and its banker is remembered instead.
    this.lastWinner = table.seats[hand.winner ?? hand.banker];
    this.turns.reset();
    // Stakes are in bases. At a multiple of 2, losers left with 3 and 1 cards who have both played
    // stand at -6 and -2 and the winner at +8; a base of 10 makes that -60, -20 and +80.
    view.tellResult(table, hand, table.settle(hand.stakes().map((stake) => stake * table.base)));
    table.endHand();
  }
}

export const games: Record<number, GameModule> = { [M.KIND_ID]: (table) => new Staring(table) };

export const tips = { [M.KIND_ID]: '跟牌要正好大一级，只有2和炸弹例外；接不上就只好干瞪眼。' };

/** Three-player landlord at a table: takes the moves, runs the clock, and tells everybody in the order they need. */
import { INVALID_CHAIR } from '../../../src/base/messages/def/GlobalDef.ts';
import { type Cards, DECK } from '../../../src/landlord3/logic/cards.ts';
import { DEALT_COUNT, INVALID_BYTE_CHAIR } from '../../../src/landlord3/logic/GameDefine106.ts';
import * as M from '../../../src/landlord3/logic/GameMessage106.ts';
import { type Handlers, on } from '../../channel.ts';
import type { Game, GameModule, GameTable, Viewer } from '../../room/game.ts';
import { announceGreatWin } from '../../room/greatWins.ts';
import type { Series } from '../../room/series.ts';
import { Turns } from '../../room/turns.ts';
import { gbk } from '../../texts.ts';
import { Counter, forbidsCounter } from '../landlordCounter.ts';
import { chooseBid, choosePlay } from './bot.ts';
import { type Bid, CHAIRS, Hand } from './hand.ts';
import * as view from './views.ts';

const BID_SECONDS = 15;
const PLAY_SECONDS = 25;
/** The last bid, and the last play, stay in view for so long. */
const OPENING_SECONDS = 0.9;
const RESULT_SECONDS = 1.6;
/** The last hand's result is read before the bill covers it. */
const BILL_SECONDS = 3;

class Landlord3 implements Game {
  private hand: Hand | undefined;
  private counter: Counter | undefined;
  private bill: M.CMD_S_GameEnd2 | undefined;
  private readonly turns: Turns;
  private readonly cap: number;

  constructor(private readonly table: GameTable) {
    this.turns = new Turns(table, () => table.tell(M.SUB_S_TUOGUAN, this.trustees()));
    this.cap = table.series?.option('fd', 32, 1024) ?? Infinity;
  }

  start() {
    const { table } = this;
    const { heaps, first } = table.deal(DECK, [DEALT_COUNT, DEALT_COUNT, DEALT_COUNT, 3]);
    const hand = new Hand(heaps, first);
    this.hand = hand;
    table.tell(M.SUB_S_SEND_CARD, new M.CMD_S_SendCard({ wCurrentUser: first, bCardCount: DEALT_COUNT }));
    table.tell(M.SUB_S_BASEPOINT, new M.CMD_S_BasePoint({ lBasePoint: table.base }));
    table.tell(M.SUB_S_HANDCARDCOUNT, view.counts(hand));
    this.beginTurn(hand);
  }

  moves(chair: number): Handlers {
    const { table } = this;
    const byHand = (move: (hand: Hand) => void) => {
      this.turns.heardFrom(chair);
      if (this.hand) move(this.hand);
    };
    const bid = (kind: Bid, yes: boolean) => byHand((hand) => this.bid(hand, chair, kind, yes));
    const play = (cards: Cards) => byHand((hand) => this.play(hand, chair, cards));
    return {
      [M.SUB_C_KANPAI_MENZHUA]: on(M.CMD_C_KanPai_MenZhua, ({ bAction }) =>
        bid('look', bAction === M.ACTION_GRAB_BLIND),
      ),
      [M.SUB_C_ZHUALAND]: on(M.CMD_C_ZhuaLand, ({ bZhuaLand }) => bid('grab', !!bZhuaLand)),
      [M.SUB_C_DAO]: on(M.CMD_C_Dao, ({ bDao }) => bid('double', !!bDao)),
      [M.SUB_C_LA]: on(M.CMD_C_La, ({ bLa }) => bid('redouble', !!bLa)),
      [M.SUB_C_OUT_CART]: on(M.CMD_C_OutCard, ({ bCardData, bCardCount }) => play(bCardData.slice(0, bCardCount))),
      [M.SUB_C_PASS_CARD]: () => byHand((hand) => this.pass(hand, chair)),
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
    const { hand, table } = this;
    if (!hand) viewer.showScene(M.GS_WK_FREE, new M.CMD_S_StatusFree({ lBaseScore: table.base }));
    else this.restoreHand(hand, viewer);
    viewer.tell(M.SUB_S_GAMERULEMESSAGE, new M.CMD_S_Message({ szMessage: gbk(this.ruleText()) }));
    // At a free table this ends a trusteeship that the client remembers from a hand that it left.
    if (!hand || this.turns.trusted.includes(true)) viewer.tell(M.SUB_S_TUOGUAN, this.trustees());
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

  endSeries({ totals, key, ending }: Series) {
    this.hand = this.counter = undefined;
    this.turns.reset();
    const tell = () => {
      this.bill = new M.CMD_S_GameEnd2({ nWinLoseScore: totals, nTime: key });
      this.table.tell(M.SUB_S_GAMEEND2, this.bill);
    };
    if (ending === 'played') this.table.after(BILL_SECONDS, tell);
    else tell();
  }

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

  private ruleText() {
    const { series, base } = this.table;
    if (!series) return '闷抓、倒、拉、炸弹、春天各翻一倍';
    const terms = [
      `${series.length}局`,
      `底分${base}`,
      `${this.cap}倍封顶`,
      series.isForGold ? '金币结算' : '积分结算',
    ];
    return (forbidsCounter(this.table) ? [...terms, '禁用记牌器'] : terms).join(' ');
  }

  private bid(hand: Hand, chair: number, bid: Bid, yes: boolean) {
    if (!hand.bid(chair, bid, yes)) return;
    const { table } = this;
    for (const viewer of table.viewers)
      viewer.tell(view.STEP_NUMBERS[bid], view.bidReport(hand, viewer, bid, chair, yes));
    if (yes && (bid === 'look' || bid === 'grab')) {
      for (const each of CHAIRS) this.showHand(hand, each);
      table.tell(M.SUB_S_HANDCARDCOUNT, view.counts(hand));
    } else if (bid === 'look') {
      this.showHand(hand, chair);
    }
    if (yes) this.showMultiples(hand);
    if (hand.step === 'settled') this.turns.pause(OPENING_SECONDS, () => this.open(hand));
    else this.beginTurn(hand);
  }

  private open(hand: Hand) {
    hand.open();
    this.table.tell(M.SUB_S_GAME_START, view.opening(hand));
    this.table.tell(M.SUB_S_HANDCARDCOUNT, view.counts(hand));
    const messages = { counts: M.SUB_S_JIPAIQI_DATA, plays: M.SUB_S_RECD_CARDS };
    this.counter = new Counter(this.table, { deck: DECK, heldAt: (chair) => hand.cards[chair], ...messages });
    this.counter.showAll();
    this.beginTurn(hand);
  }

  private play(hand: Hand, chair: number, cards: Cards) {
    const { table } = this;
    const { bombs } = hand;
    // The client knows no refusal; the hand as it really is puts its cards back.
    if (!hand.play(chair, cards)) return this.showHand(hand, chair);
    const turn = { wOutCardUser: chair, wCurrentUser: hand.turn ?? INVALID_CHAIR };
    table.tell(M.SUB_S_OUT_CARD, new M.CMD_S_OutCard({ ...turn, bCardData: cards, bCardCount: cards.length }));
    table.tell(M.SUB_S_HANDCARDCOUNT, view.counts(hand));
    this.showWatchers(chair);
    if (hand.bombs > bombs || hand.spring) this.showMultiples(hand);
    this.counter?.played(chair, cards);
    if (hand.step === 'over') this.turns.pause(RESULT_SECONDS, () => this.finish(hand));
    else this.beginTurn(hand);
  }

  private pass(hand: Hand, chair: number) {
    if (!hand.pass(chair)) return this.showHand(hand, chair);
    const pass = new M.CMD_S_PassCard({ bNewTurn: +!hand.last, wPassUser: chair, wCurrentUser: hand.turn });
    this.table.tell(M.SUB_S_PASS_CARD, pass);
    this.beginTurn(hand);
  }

  private finish(hand: Hand) {
    const { table } = this;
    const isWinner = (chair: number) => (chair === hand.landlord) === hand.landlordWon;
    const multiples = hand.multiples(this.cap).map((multiple, chair) => (isWinner(chair) ? multiple : -multiple));
    const stakes = multiples.map((multiple) => multiple * table.base);
    this.hand = this.counter = undefined;
    this.turns.reset();
    table.tell(M.SUB_S_DETAILGAMEMUL, new M.CMD_S_DetailGameMul({ detailGameMul: hand.breakdown() }));
    table.tell(M.SUB_S_GAME_END, view.result(hand, table.settle(stakes)));
    announceGreatWin(table, multiples);
    table.endHand();
  }

  private showHand(hand: Hand, chair: number) {
    const player = this.table.seats[chair];
    player?.tell(M.SUB_S_REFRESHHANDDATA, view.ownHand(hand, player));
    this.showWatchers(chair);
  }

  private showWatchers(chair: number) {
    for (const viewer of this.table.viewers) if (viewer.isWatching && viewer.chair === chair) this.showWatcher(viewer);
  }

  private showMultiples(hand: Hand) {
    hand.multiples(this.cap).forEach((dwMultiple, MulChair) => {
      this.table.tell(M.SUB_S_GAMEMULINFO, new M.CMD_S_GameMulInfo({ dwMultiple, MulChair, bShow: 1 }));
    });
  }

  private trust(chair: number, isOn: boolean) {
    const { hand, table } = this;
    if (!hand) return table.seats[chair]?.tell(M.SUB_S_TUOGUAN, this.trustees());
    const takesBack = !isOn && this.turns.trusted[chair] && hand.turn === chair;
    this.turns.trust(chair, isOn);
    // Only the scene brings bidding buttons back.
    const player = table.seats[chair];
    if (takesBack && hand.isBidding && player) this.restore(player);
  }

  private trustees() {
    const { hand, turns } = this;
    const step = { currentUser: hand?.turn ?? INVALID_BYTE_CHAIR, gameStatus: hand && view.STEP_NUMBERS[hand.step] };
    return new M.CMD_S_TuoGuan({ bTuoGuan: turns.trusted.map(Number), ...step });
  }

  private clock(nChair: number) {
    return new M.CMD_S_Clock({ nChair, nSec: this.turns.secondsLeft });
  }

  private beginTurn(hand: Hand) {
    const { turn } = hand;
    if (turn === undefined) return;
    this.turns.begin(turn, hand.isBidding ? BID_SECONDS : PLAY_SECONDS, () => this.moveFor(hand, turn));
    this.table.tell(M.SUB_S_CLOCK, this.clock(turn));
  }

  /** For a person, the server never raises the stakes unless it has to. */
  private moveFor(hand: Hand, chair: number) {
    const { step } = hand;
    if (step === 'play') {
      const cards = choosePlay(hand, chair);
      if (cards.length) this.play(hand, chair, cards);
      else this.pass(hand, chair);
    } else if (step !== 'settled' && step !== 'over') {
      this.bid(
        hand,
        chair,
        step,
        this.table.seats[chair]?.isBot ? chooseBid(hand, chair, this.turns.whim) : hand.obliged,
      );
    }
  }
}

export const games: Record<number, GameModule> = {
  [M.KIND_ID]: (table) => new Landlord3(table),
};

/** Mahjong at a table: deals, hands the players' moves to the running hand, and closes the books. */
import { GS_FREE, GS_PLAYING, MDM_GF_GAME } from '../../../src/base/messages/frame/GlobalFrame.ts';
import type { Body } from '../../../src/base/wire/packetStream.ts';
import type { FanMask } from '../../../src/mahjong/common/fanMask.ts';
import * as D from '../../../src/mahjong/common/GameData.ts';
import * as M from '../../../src/mahjong/common/GameMessage.ts';
import { type Handlers, on } from '../../channel.ts';
import type { Expression, Game, GameModule, GameTable, Viewer } from '../../room/game.ts';
import { announceGreatWin } from '../../room/greatWins.ts';
import type { Series } from '../../room/series.ts';
import { Turns } from '../../room/turns.ts';
import { gbk } from '../../texts.ts';
import type { World } from '../../world.ts';
import type { Hearer } from './audience.ts';
import { DISCARD, Hand, NO_OFFER } from './hand.ts';
import { balances } from './ledger.ts';
import { drawMissions, type Missions, missionInfo, ticketsFor } from './missions.ts';
import { Play } from './play.ts';
import { deckOf, type Rules, rulesOf, ruleText } from './rules.ts';
import { fixedDeal, STAGES, type Stage } from './staged.ts';
import * as view from './views.ts';

const READY_SECONDS = 30;
/**
 * The banker's extra tile is taken from the wall by the hand itself, so the deal gives 13 to a
 * chair.
 */
const DEALT_COUNT = D.MAH_HAND_COUNT - 1;
/** The end of the wall is a heap of its own, so that a staged hand can say what kongs draw. */
const TAIL_COUNT = 4;
/**
 * A choice that is not listed, such as declining, is passed on as AT_NONE.
 */
const REPORTS: Record<number, number | undefined> = {
  [M.BAOJIAO_REPORT]: D.AT_BAOJIAO,
  [M.BAOJIAO_SING]: D.AT_TING,
  [M.BAOJIAO_DANCE]: D.AT_MTING,
};

/** Counted over all tables, and from the first again after a restart. */
const nextStage = new WeakMap<World, number>();

/**
 * start() deals and makes a Play, which calls reward() for a win and finish() at the end. While a
 * hand runs `play` is set; afterwards `finished` keeps it for accounts until the next start. The
 * clocks and trustees in `turns` outlive a hand, so clear() has to reset them.
 */
class Mahjong implements Game {
  readonly seating;
  private readonly rules: Rules;
  private readonly turns: Turns;
  /**
   * Set when a series closes. From then on whoever returns is shown this and not a hand.
   */
  private bill: M.CMD_S_GameEnd3 | undefined;
  private play: Play | undefined;
  /** Until the next deal, for those who ask for its account. */
  private finished: Play | undefined;
  /**
   * Stays undefined in a series, where no tickets are given.
   */
  private missions: Missions | undefined;
  /** The last hand's first winner. */
  private nextBanker: Viewer | undefined;

  constructor(private readonly table: GameTable) {
    this.rules = rulesOf(table);
    this.seating = { chairs: this.rules.chairs };
    this.turns = new Turns(table, () => this.tellTrustees(table));
  }

  start() {
    const { table, rules } = this;
    // Comes before deal(), which is to find the staged tiles at the front of the queue.
    const stage = this.queueStage();
    const hand = this.deal();
    // For show: the tiles are already dealt and the banker is known. A random 0 gives 1, and 0.99
    // gives 6.
    const [nDice1, nDice2] = [0, 0].map(() => 1 + Math.floor(6 * table.random()));
    // onEnd refers to the constant being made here, so it must not run before the constructor
    // returns. Play starts with begin(), the last step of start().
    const play: Play = new Play(table, this.turns, hand, {
      onWin: (chair, mask) => this.reward(hand, chair, mask),
      onEnd: () => this.finish(play),
    });
    this.play = play;
    this.finished = undefined;
    this.missions = table.series ? undefined : (stage?.missions ?? drawMissions(rules, table.random));
    table.tell(M.SUB_S_GAMESTART);
    this.tellBase(table);
    this.tellStyle(table);
    table.tell(M.ASS_BANKER, new M.CMD_S_Banker({ nBanker: hand.banker }));
    table.tell(M.ASS_DICE, new M.CMD_S_GameDice({ nDice1, nDice2 }));
    table.tell(M.ASS_WALL_MAH, view.wall(hand));
    table.tell(M.SUB_S_GAMERULEMESSAGE, new M.CMD_S_GameRuleMessage({ szMessage: gbk(ruleText(rules, table)) }));
    play.begin(() => this.tellMissions(table));
  }

  moves(chair: number): Handlers {
    const { table } = this;
    // A move or a report shows that the player is there, even when no hand runs and it has no
    // other effect. Emotions and trusteeship messages do not count.
    const running = () => {
      this.turns.heardFrom(chair);
      return this.play;
    };
    // The chair is the one this handler was made for; the message supplies nothing but the index.
    const echo = (kind: Expression, sub: number) =>
      on(M.struct_play_emotion, (said) =>
        table.express(kind, chair, said._int_index, (_int_chair_id, _int_index) =>
          table.tell(sub, new M.struct_play_emotion({ _int_chair_id, _int_index })),
        ),
      );
    return {
      [M.ASS_PLAYING_MAH]: on(M.CMD_C_PlayingMah, ({ bMah }) =>
        running()?.move(chair, { action: DISCARD, tile: bMah }),
      ),
      [M.ASS_ACTION]: on(M.CMD_C_Action, ({ dwAction, bMah }) =>
        running()?.move(chair, { action: dwAction, tile: bMah }),
      ),
      [M.ASS_BAO_JIAO]: on(M.CMD_C_BAOJIAO, ({ bAction }) => running()?.report(chair, REPORTS[bAction] ?? D.AT_NONE)),
      [M.ASS_TUOGUAN]: on(M.CMD_C_TuoGuan, ({ bTuoGuan }) => this.trust(chair, !!bTuoGuan)),
      [M.SUB_C_PLAY_EMOTION]: echo('emotion', M.SUB_C_PLAY_EMOTION),
      [M.SUB_C_PLAY_CHAT]: echo('phrase', M.SUB_C_PLAY_CHAT),
    };
  }

  requests({ chair }: Viewer) {
    // Past the recording, which gets each account once without asking.
    const answer = on(
      M.CMD_C_ReqHuLog,
      (_, channel) => this.finished && channel.send(MDM_GF_GAME, ...this.account(this.finished, chair)),
    );
    return { [MDM_GF_GAME]: { [M.ASS_REQ_HULOG]: answer } };
  }

  restore(viewer: Viewer) {
    const { play } = this;
    const szRoomInfo = gbk(ruleText(this.rules, this.table));
    // The scene has the same body with or without a hand; what belongs to a running one follows
    // from play.restore().
    viewer.showScene(play ? GS_PLAYING : GS_FREE, new M.CMD_S_StatusFree({ nLen: szRoomInfo.length, szRoomInfo }));
    this.tellStyle(viewer);
    this.tellBase(viewer);
    this.tellTrustees(viewer);
    if (!viewer.isWatching) viewer.tell(M.ASS_ACTION_POWER, view.power(NO_OFFER));
    // The bill comes first, then the call to get ready, and just a running hand is restored tile
    // by tile.
    if (this.bill) return viewer.tell(M.SUB_S_GAMEEND3, this.bill);
    if (!play) return this.urge(viewer);
    play.restore(viewer);
    this.tellMissions(viewer);
  }

  showWatcher(watcher: Viewer) {
    this.play?.audience.tilesAgain(watcher.chair, watcher);
  }

  abandon(chair: number) {
    this.trust(chair, true);
  }

  endSeries({ totals, key }: Series) {
    this.play?.stop();
    this.clear();
    this.bill = new M.CMD_S_GameEnd3({ nWinLose: totals, nTime: key });
    this.table.tell(M.SUB_S_GAMEEND3, this.bill);
  }

  /** The staged hands are made for a full table with a person at it. */
  private queueStage(): Stage | undefined {
    const { world, seats, info } = this.table;
    const person = seats.find((player) => player && !player.isBot);
    // With fewer than four chairs some of the staged tiles would have no owner.
    if (!world.switches.deals || !person || this.rules.chairs.length < D.GAME_PLAYER) return undefined;
    const stages = Object.values(STAGES);
    // An unknown or absent first deal gives -1, which becomes 0, the first stage.
    const at = nextStage.get(world) ?? Math.max(0, Object.keys(STAGES).indexOf(world.switches.firstdeal ?? ''));
    // The number goes on growing, and the remainder brings the stages round again.
    const stage = stages[at % stages.length];
    nextStage.set(world, at + 1);
    // Goes in front of deals already waiting. The person's chair is passed along, so that the
    // stage can be fitted to where they sit.
    world.fixedDeals.unshift({ ...fixedDeal(stage, person.chair), kind: info.kind });
    return stage;
  }

  private deal() {
    const { table, rules, nextBanker } = this;
    const deck = deckOf(rules);
    // Chairs out of play get an empty heap, so that a heap's index stays the chair's number.
    const sizes = D.perChair((chair) => (rules.chairs.includes(chair) ? DEALT_COUNT : 0));
    // Two players with two suits: 72 - 26 = 46, of which 42 are the head and 4 the tail.
    const rest = deck.length - rules.chairs.length * DEALT_COUNT;
    // The winner is remembered as a person, not as a chair: one who changed seats still deals, and
    // one who left does not. With undefined, table.deal() picks who is first.
    const banker = nextBanker && table.seats.includes(nextBanker) ? nextBanker.chair : undefined;
    const { heaps, first } = table.deal(deck, [...sizes, rest - TAIL_COUNT, TAIL_COUNT], banker);
    // splice() also cuts the two wall heaps off, so that `heaps` holds just the four hands
    // afterwards.
    const [head, tail] = heaps.splice(D.GAME_PLAYER);
    // Kongs draw from the end of the wall. Reversed, a tail of 6b 7b ends in 6b, so the first one
    // listed is the first one drawn.
    return new Hand(rules, heaps, [...head, ...tail.reverse()], first);
  }

  private reward(hand: Hand, chair: number, mask: FanMask) {
    const gift = this.missions && ticketsFor(this.missions, hand.seats[chair], mask, this.rules);
    // The table hears of the tickets after they are booked, and not at all if the seat is empty or
    // the booking yields nothing.
    if (gift && this.table.seats[chair]?.book({ gifts: gift }))
      this.table.tell(M.ASS_GET_GIFT, new M.CMD_S_GetGift({ chair, gift }));
  }

  private finish(play: Play) {
    const { table } = this;
    const { hand, ledger } = play;
    this.finished = play;
    // Without a winner the index is undefined and so is the banker, which leaves the choice to the
    // next deal.
    this.nextBanker = table.seats[hand.winners[0]];
    table.settle();
    announceGreatWin(table, balances(ledger.wins));
    table.tell(M.ASS_MING_MAH, view.allTiles(hand));
    table.tell(M.SUB_S_GAMEEND, view.end(hand, ledger));
    table.tell(M.SUB_S_GAMEEND2, view.settlement(ledger));
    // In a series each player's recording gets the account as seen from their own chair.
    if (table.series) for (const player of table.seats) player?.record(...this.account(play, player.chair));
    this.clear();
    table.endHand();
    // Follows clear(), whose stopped playing clock would otherwise reach the client after this
    // one.
    for (const viewer of table.viewers) this.urge(viewer);
  }

  /** No hand runs any more, so no clock does and nobody is played for. */
  private clear() {
    // Read before the reset, which wipes it; the table is told just when there was a trustee.
    const hadTrustees = this.turns.trusted.includes(true);
    this.turns.reset();
    if (hadTrustees) this.tellTrustees(this.table);
    if (this.play) this.table.tell(M.SUB_S_CLOCK, new M.CMD_S_Clock({ nID: M.IDC_PLAYING_MAH, nSec: 0 }));
    this.play = undefined;
  }

  /** The client leaves by itself when this clock runs out. */
  private urge(viewer: Viewer) {
    if (this.table.series || viewer.isWatching || viewer.isReady) return;
    viewer.tell(M.SUB_S_CLOCK, new M.CMD_S_Clock({ nID: M.IDC_START, nSec: READY_SECONDS, nChair: viewer.chair }));
  }

  private account({ hand, ledger }: Play, chair: number): [sub: number, body: Body] {
    return this.table.series && this.rules.playStyle === D.PLAY_GENNERAL_RULE
      ? [M.ASS_RESP_HULOG2, view.orderedAccount(hand, ledger, chair)]
      : [M.ASS_RESP_HULOG, new M.CMD_S_RespHuLog(view.account(ledger, chair))];
  }

  private trust(chair: number, isOn: boolean) {
    const { play, table, turns } = this;
    // Between hands nothing is entrusted, and the table is just told the state as it stands.
    if (!play) return this.tellTrustees(table);
    // Also read before the change, as turns.trust() overwrites it. Someone who was not a trustee
    // needs no reminder.
    const takesBack = !isOn && turns.trusted[chair];
    turns.trust(chair, isOn);
    // A trustee's client has thrown its hints away.
    if (takesBack) play.remind(chair);
  }

  private tellStyle(to: Hearer) {
    const { playStyle, chairs } = this.rules;
    to.tell(M.ASS_PLAY_STYLE, new M.CMD_S_PlayStyle({ nPlayStyle: playStyle }));
    to.tell(M.ASS_PLAYTING_USER, new M.CMD_S_PlayingUser({ bPlaying: D.perChair((chair) => +chairs.includes(chair)) }));
  }

  private tellBase(to: Hearer) {
    to.tell(M.ASS_BASE_POINT, new M.CMD_S_BasePoint({ wBasePoint: this.table.base }));
  }

  private tellTrustees(to: Hearer) {
    to.tell(M.ASS_TUOGUAN_STATE, new M.CMD_S_TuoGuan({ bTuoGuan: this.turns.trusted.map(Number) }));
  }

  private tellMissions(to: Hearer) {
    if (this.missions) to.tell(M.ASS_MISSION_INFO, missionInfo(this.missions));
  }
}

/**
 * Both kinds share one class; what differs between them comes from rulesOf(table).
 */
export const games: Record<number, GameModule> = {
  [M.KIND_ID]: (table) => new Mahjong(table),
  299: (table) => new Mahjong(table),
};

export const tips = {
  [M.KIND_ID]: '可以碰、可以杠，一局可以多家胡牌。听牌时先看看还剩几张，再决定胡哪一边。',
  299: '刮风下雨当场收分。听牌时先看看还剩几张，再决定胡哪一边。',
};

/** The card counter of both landlord games. It knows only what has been played and what the viewer holds. */
import { JPQ_1_DAY } from '../../../src/base/vocabulary/items.ts';
import type { Cards } from '../../../src/landlord/logic/cards.ts';
import { countByFace, NO_COUNTER } from '../../../src/landlord/logic/counting.ts';
import { struct_jipaiqi_data, struct_spec_recdcards } from '../../../src/landlord/logic/messages.ts';
import type { GameTable, Viewer } from '../../room/game.ts';

const YEAR = 12;
const MOST_PLAYS = 20;

export interface CountedHand {
  deck: Cards;
  heldAt(chair: number): Cards;
  /** The numbers of the two messages. */
  counts: number;
  plays: number;
}

/** One for each hand, made when play begins: earlier counts would give away a hand that is still face down. */
export class Counter {
  private readonly plays: { chair: number; cards: Cards }[] = [];
  /** Those who have been told in this hand that they have none. */
  private readonly without = new Set<Viewer>();

  constructor(
    private readonly table: GameTable,
    private readonly hand: CountedHand,
  ) {}

  played(chair: number, cards: Cards) {
    this.plays.push({ chair, cards });
    this.showAll();
  }

  showAll() {
    for (const player of this.table.seats) if (player) this.show(player);
  }

  show(viewer: Viewer) {
    const { hand, table } = this;
    if (viewer.isWatching || viewer.isBot || forbidsCounter(table)) return;
    if (!viewer.holds(JPQ_1_DAY)) {
      if (!this.without.has(viewer)) viewer.tell(hand.counts, new struct_jipaiqi_data({ _chair_id: NO_COUNTER }));
      this.without.add(viewer);
      return;
    }
    const known = new Set([...hand.heldAt(viewer.chair), ...this.plays.flatMap(({ cards }) => cards)]);
    const _byte_less_cards = countByFace(hand.deck.filter((card) => !known.has(card)));
    viewer.tell(hand.counts, new struct_jipaiqi_data({ _chair_id: viewer.chair, _byte_less_cards }));
    if (viewer.memberMonths < YEAR) return;
    for (const other of table.seats) if (other && other !== viewer) viewer.tell(hand.plays, this.playsOf(other.chair));
  }

  private playsOf(_chair_id: number) {
    const own = this.plays.filter(({ chair }) => chair === _chair_id).slice(0, MOST_PLAYS);
    return new struct_spec_recdcards({
      _chair_id,
      _card_num: own.length,
      _recd_cards: own.map(({ cards }) => [...cards]),
    });
  }
}

export const forbidsCounter = ({ series }: GameTable) => !!series?.option('jpq', 0, 1);

/** The rules of a landlord game, made from the little in which the two games differ. */
import * as cardLists from './cards.ts';
import * as hints from './hints.ts';
import * as plays from './plays.ts';
import { CARD_TYPE, Combo } from './vocabulary.ts';

export interface Variant {
  /** Plays that the game does not know. */
  refused: CARD_TYPE[];
  /** Whether the two cards that go with a four may be a pair. */
  fourTakesPair: boolean;
}

/** In the order in which a new trick offers them. */
const generators: [CARD_TYPE, (cards: number[]) => Combo[]][] = [
  [CARD_TYPE.CT_SINGLE, hints.getAllHintSingleCards],
  [CARD_TYPE.CT_DOUBLE, hints.getAllHintDoubleCards],
  [CARD_TYPE.CT_THREE, hints.getAllHintThreeCards],
  [CARD_TYPE.CT_THREE_TAKE_ONE, hints.getAllHintThreeTakeOne],
  [CARD_TYPE.CT_THREE_TAKE_TWO, hints.getAllHintThreeTakeTwo],
  [CARD_TYPE.CT_ONE_LINE, hints.getAllHintOneLine],
  [CARD_TYPE.CT_DOUBLE_LINE, hints.getAllHintDoubleLine],
  [CARD_TYPE.CT_THREE_LINE, hints.getAllHintThreeLine],
  [CARD_TYPE.CT_THREE_LINE_TAKE_ONE, hints.getAllHintThreeLineTakeOne],
  [CARD_TYPE.CT_THREE_LINE_TAKE_TWO, hints.getAllHintThreeLineTakeTwo],
  [CARD_TYPE.CT_BOMB_CARD, hints.getAllHintBombs],
  [CARD_TYPE.CT_FOUR_TAKE_TWO, hints.getAllHintFourTakeTwo1],
  [CARD_TYPE.CT_INVALID, hints.getAllHintFourTakeTwo2],
];

export function rulesOf({ refused, fourTakesPair }: Variant) {
  /** The play that the cards make, if this game admits it. */
  function playOf(cards: cardLists.Cards) {
    const play = plays.cardsToCombo(cards);
    if (!play || refused.includes(play.type)) return null;
    const withPair = play.type === CARD_TYPE.CT_FOUR_TAKE_TWO && cardLists.getNoSameSize([...cards]).length === 2;
    return withPair && !fourTakesPair ? null : play;
  }

  /** Whether the cards may be laid on the previous play; without one, whether they may open a trick. */
  function canPlay(cards: cardLists.Cards, previous?: Combo | null) {
    const play = playOf(cards);
    return !!play && (!previous || plays.compareTwoCombos(play, previous));
  }

  /** The play check: one entry or none, keyed by the lowest card whatever the type. Sorts the cards. */
  function getAllCombs(cards: number[], withoutWings = false) {
    const play = playOf(cardLists.sortCardsBySizeUp(cards));
    if (!play || (withoutWings && play.type === CARD_TYPE.CT_THREE_LINE_TAKE_ONE)) return [];
    return [new Combo(play.type, cards[0], cards)];
  }

  /** Every candidate of the generators, in offering order. Sorts the hand. */
  function hintAllOut(hand: number[], previous?: Combo | null) {
    if (!previous) {
      const whole = getAllCombs(hand);
      return whole.length ? whole : generators.flatMap(([, generate]) => generate(hand));
    }
    const alike =
      previous.type < CARD_TYPE.CT_BOMB_CARD ? generators.find(([type]) => type === previous.type) : undefined;
    const candidates = [...(alike?.[1](hand) ?? []), ...hints.getAllHintBombs(hand)];
    return candidates.filter((candidate) => plays.compareTwoCombos(candidate, previous));
  }

  return {
    ...cardLists,
    ...plays,
    ...hints,
    playOf,
    canPlay,
    getAllCombs,
    hintAllOut,
    isFourTakeTwo: (cards: cardLists.Cards) => playOf(cards)?.type === CARD_TYPE.CT_FOUR_TAKE_TWO,
    /** The hints that can really be played: what the table and the bots choose from. */
    playableHints: (hand: cardLists.Cards, previous?: Combo | null) =>
      hintAllOut([...hand], previous).filter(({ cards }) => canPlay(cards, previous)),
  };
}

/** A base class whose objects offer the functions as their operations. */
export const offering = <Functions extends object>(functions: Functions) =>
  class {
    constructor() {
      Object.assign(this, functions);
    }
  } as new () => Functions;

export type Rules = ReturnType<typeof rulesOf>;

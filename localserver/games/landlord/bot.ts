/** How the server plays a chair. It goes by that chair's own cards and by what everybody can see. */
import { type Cards, getCardSize, getSameSizeCard } from '../../../src/landlord/logic/cards.ts';
import { CARD_TYPE, type Combo, WEIGHT } from '../../../src/landlord/logic/vocabulary.ts';
import type { Tricks } from './tricks.ts';

const CHAIN_BURDEN = 0.5;
const BOMB_BURDEN = -1;
const ROCKET_BURDEN = -1.6;
/** Straight, pair straight, plane: cards of each weight, and the fewest weights. */
const CHAINS = [
  { width: 1, shortest: 5 },
  { width: 2, shortest: 3 },
  { width: 3, shortest: 2 },
];

/** A low card costs a whole turn; from the 2 up a card wins a turn back. */
const burdenAt = (weight: number) => 1 - 1.1 * ((weight - WEIGHT._3) / 12) ** 3;

/** The burden of cards that go group by group. Every triple takes the worst single along. */
function burdenOfGroups(counts: number[], planeTriples: number) {
  const hasRocket = counts[WEIGHT._BJOKER] && counts[WEIGHT._RJOKER];
  let burden = hasRocket ? ROCKET_BURDEN : 0;
  let wings = planeTriples + counts.filter((count) => count === 3).length;
  for (let weight = WEIGHT._3; weight <= (hasRocket ? WEIGHT._2 : WEIGHT._RJOKER); weight++) {
    const count = counts[weight];
    if (count === 4) burden += BOMB_BURDEN;
    else if (count === 1 && wings > 0 && weight < WEIGHT._2) wings -= 1;
    else if (count) burden += burdenAt(weight) - (count - 1) * 0.1;
  }
  return burden;
}

/** Tries every way to take chains out, each starting no lower than the one before. */
function lightest(counts: number[], from: number, planeTriples: number): number {
  let best = burdenOfGroups(counts, planeTriples);
  for (let start = from; start < WEIGHT._A; start++) {
    for (const { width, shortest } of CHAINS) {
      let end = start;
      for (; end <= WEIGHT._A && counts[end] >= width; end++) {
        counts[end] -= width;
        const length = end - start + 1;
        if (length < shortest) continue;
        best = Math.min(best, CHAIN_BURDEN + lightest(counts, start, planeTriples + (width === 3 ? length : 0)));
      }
      for (let weight = start; weight < end; weight++) counts[weight] += width;
    }
  }
  return best;
}

/** About how many turns the cards need beyond those that they win themselves. The less, the better the hand. */
export function burdenOf(cards: Cards, spared = 0) {
  const counts = new Array<number>(WEIGHT._RJOKER + 1).fill(0);
  for (const card of cards) counts[getCardSize(card)] += 1;
  // The cards that need not be played are the lowest loose ones.
  for (let weight = WEIGHT._3, left = spared; weight < WEIGHT._A && left > 0; weight++)
    if (counts[weight] === 1) [counts[weight], left] = [0, left - 1];
  return lightest(counts, WEIGHT._3, 0);
}

interface Choice {
  play: Combo;
  /** The burden of the rest. */
  burden: number;
  /** One more play wins. */
  isNearlyOut: boolean;
}

const weightOf = (play: Combo) => getCardSize(play.key_card);
const isBomb = (play: Combo) => play.type >= CARD_TYPE.CT_BOMB_CARD;
const isPlane = ({ type }: Combo) => type >= CARD_TYPE.CT_THREE_LINE && type <= CARD_TYPE.CT_THREE_LINE_TAKE_TWO;
const isSingle = (play: Combo) => play.type === CARD_TYPE.CT_SINGLE;

function cheapest(choices: Choice[], cost: (choice: Choice) => number) {
  return choices.toSorted((a, b) => cost(a) - cost(b)).at(0);
}

/** Wings are for loose low cards: a plane rather flies without than break up a group or give away a high card. */
function wastesWings(play: Combo, held: Cards) {
  if (!isPlane(play)) return false;
  const { cards, type } = play;
  const width = type === CARD_TYPE.CT_THREE_LINE_TAKE_TWO ? 2 : 1;
  const wings = cards.filter((card) => getSameSizeCard(cards, card).length < 3);
  return wings.some((card) => getSameSizeCard(held, card).length > width || getCardSize(card) >= WEIGHT._10);
}

/** `threat` is the fewest cards that an opponent has yet to play. */
function lead(choices: Choice[], held: Cards, threat: number, partnerWaitsWithOne: boolean) {
  const thrifty = choices.filter(({ play }) => !wastesWings(play, held));
  return cheapest(thrifty, ({ play, isNearlyOut, burden }) => {
    const size = play.cards.length;
    if (partnerWaitsWithOne && isSingle(play)) return weightOf(play) - 100;
    if (size === threat && size <= 2) return 50 - weightOf(play);
    const keepsTheLead = weightOf(play) >= WEIGHT._2 || isBomb(play);
    if (keepsTheLead && isNearlyOut) return -50;
    // A plane is seldom beaten, so it goes first.
    if (isPlane(play)) return burden - 10;
    return burden + (size > 4 ? CHAIN_BURDEN - 0.2 : 0.8) - size * 0.02;
  });
}

function follow(choices: Choice[], burdenNow: number, threat: number) {
  const best = cheapest(choices, ({ play, burden }) => (threat === 1 && isSingle(play) ? -weightOf(play) : burden));
  if (!best || threat <= 2 || best.isNearlyOut) return best;
  // Strong cards are spent the more readily, the nearer either side is to the end.
  const spare = threat <= 6 || best.burden < 1 ? 1.6 : 1.2;
  return best.burden - burdenNow <= spare ? best : undefined;
}

/**
 * What beats a partner's single or pair with good reason, and only just before the landlord: a low one would let it get
 * rid of low cards, and in the end it could go out.
 */
function covers(hand: Tricks, chair: number, partners: Combo) {
  const [next, size] = [hand.nextOf(chair), partners.cards.length];
  if (next !== hand.landlord || size > 2) return [];
  const others = hand.chairs.filter((other) => other !== chair).map((other) => hand.cards[other]);
  const plays = hand.rules.playableHints(hand.cards[chair], partners);
  if (others.every((cards) => cards.length > 2)) {
    const isLow = weightOf(partners) <= WEIGHT._10;
    return plays.filter((play) => isLow && !isBomb(play) && weightOf(play) <= WEIGHT._A);
  }
  if (hand.cards[next].length !== size) return [];
  const unseen = hand.unseenBy(chair);
  const tops = (card: number) => getCardSize(card) > weightOf(partners) && getSameSizeCard(unseen, card).length >= size;
  const dangers = unseen.filter(tops).map(getCardSize);
  return plays.filter((play) => dangers.some((weight) => isBomb(play) || weight <= weightOf(play)));
}

/** What wins for certain: the chair goes out with it, or goes on from there by plays that nothing unseen beats. */
function sureWin(hand: Tricks, chair: number) {
  const { rules } = hand;
  const [goal, unseen] = [hand.goalOf(chair), hand.unseenBy(chair)];
  // The same kinds of play, and the same cards left, come up in one order of plays after another.
  const [tops, tried] = [new Map<string, boolean>(), new Set<string>()];

  function isTop(play: Combo) {
    const kind = [play.type, play.cards.length, weightOf(play)].join();
    if (!tops.has(kind)) tops.set(kind, !rules.playableHints(unseen, play).length);
    return tops.get(kind);
  }

  function wayOut(held: Cards, toBeat?: Combo): Cards | undefined {
    if (rules.canPlay(held, toBeat)) return held;
    if (tried.has(held.join())) return undefined;
    tried.add(held.join());
    const plays = rules.playableHints(held, toBeat);
    const isLast = ({ cards }: Combo) => held.length - cards.length <= goal;
    const leadsOut = (play: Combo) => isTop(play) && wayOut(held.filter((card) => !play.cards.includes(card)));
    return (plays.find(isLast) ?? plays.find(leadsOut))?.cards;
  }
  return wayOut(hand.cards[chair], hand.last?.play);
}

/** The cards to play; none for a pass. */
export function choosePlay(hand: Tricks, chair: number): Cards {
  const winning = sureWin(hand, chair);
  if (winning) return winning;

  const { last, landlord } = hand;
  const held = hand.cards[chair];
  const goal = hand.goalOf(chair);
  const isOpponent = (other: number) => (other === landlord) !== (chair === landlord);
  const threat = Math.min(
    ...hand.chairs.filter(isOpponent).map((other) => hand.cards[other].length - hand.goalOf(other)),
  );
  const next = hand.nextOf(chair);
  const isPartners = last && !isOpponent(last.chair);
  const plays = isPartners ? covers(hand, chair, last.play) : hand.rules.playableHints(held, last?.play);
  const choices = plays.map((play) => {
    const rest = held.filter((card) => !play.cards.includes(card));
    return { play, burden: burdenOf(rest, goal), isNearlyOut: rest.length <= goal + 1 || !!hand.rules.playOf(rest) };
  });
  const partnerWaitsWithOne = !isOpponent(next) && hand.cards[next].length === 1;
  const choice = last
    ? follow(choices, burdenOf(held, goal), threat)
    : lead(choices, held, threat, partnerWaitsWithOne);
  return choice?.play.cards ?? [];
}

/** How the server plays a chair. It goes by that chair's own cards and by what everybody can see. */
import { type Cards, getCardSize, getSameSizeCard } from '../../../src/landlord3/logic/cards.ts';
import { CARD_TYPE, type Combo, WEIGHT } from '../../../src/landlord3/logic/GameDefine106.ts';
import { CHAIRS, type Hand, nextOf, rules } from './hand.ts';

const BLIND_GRAB_CHANCE = 0.1;
/** The heaviest burden with which a bot still says yes. */
const DARES = { grab: 3.9, double: 2.2, redouble: 1.2 };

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
function burdenOf(cards: Cards) {
  const counts = new Array<number>(WEIGHT._RJOKER + 1).fill(0);
  for (const card of cards) counts[getCardSize(card)] += 1;
  return lightest(counts, WEIGHT._3, 0);
}

/** The answer to the bid that the hand asks for. */
export function chooseBid(hand: Hand, chair: number, random: () => number) {
  const { step } = hand;
  if (hand.obliged) return true;
  if (step === 'grab' || step === 'double' || step === 'redouble') return burdenOf(hand.cards[chair]) <= DARES[step];
  return random() < BLIND_GRAB_CHANCE;
}

interface Choice {
  play: Combo;
  rest: Cards;
  /** The burden of the rest. */
  burden: number;
}

const weightOf = (play: Combo) => getCardSize(play.key_card);
const isBomb = (play: Combo) => play.type >= CARD_TYPE.CT_BOMB_CARD;
const isPlane = ({ type }: Combo) => type === CARD_TYPE.CT_THREE_LINE || type === CARD_TYPE.CT_THREE_LINE_TAKE_ONE;
const isSingle = (play: Combo) => play.type === CARD_TYPE.CT_SINGLE;

function cheapest(choices: Choice[], cost: (choice: Choice) => number) {
  return choices.toSorted((a, b) => cost(a) - cost(b)).at(0);
}

/** Wings are for loose low cards: a plane rather flies without than break up a pair or give away a high card. */
function wastesWings({ type, cards }: Combo, held: Cards) {
  if (type !== CARD_TYPE.CT_THREE_LINE_TAKE_ONE) return false;
  const wings = cards.filter((card) => getSameSizeCard(cards, card).length < 3);
  return wings.some((card) => getSameSizeCard(held, card).length > 1 || getCardSize(card) >= WEIGHT._10);
}

/** `threat` is the fewest cards that an opponent holds. */
function lead(choices: Choice[], held: Cards, threat: number, partnerWaitsWithOne: boolean) {
  const thrifty = choices.filter(({ play }) => !wastesWings(play, held));
  return cheapest(thrifty, ({ play, rest, burden }) => {
    const size = play.cards.length;
    if (partnerWaitsWithOne && isSingle(play)) return weightOf(play) - 100;
    if (size === threat && size <= 2) return 50 - weightOf(play);
    const keepsTheLead = weightOf(play) >= WEIGHT._2 || isBomb(play);
    if (keepsTheLead && rules.playOf(rest)) return -50;
    // A plane is seldom beaten, so it goes first.
    if (isPlane(play)) return burden - 10;
    return burden + (size > 4 ? CHAIN_BURDEN - 0.2 : 0.8) - size * 0.02;
  });
}

function follow(choices: Choice[], held: Cards, threat: number) {
  const best = cheapest(choices, ({ play, burden }) => (threat === 1 && isSingle(play) ? -weightOf(play) : burden));
  if (!best || threat <= 2 || rules.playOf(best.rest)) return best;
  // Strong cards are spent the more readily, the nearer either side is to the end.
  const spare = threat <= 6 || best.burden < 1 ? 1.6 : 1.2;
  return best.burden - burdenOf(held) <= spare ? best : undefined;
}

/** A partner's play stands, unless the landlord could go out on it: the plays that leave him fewer cards to do so with. */
function covers(hand: Hand, chair: number, partners: Combo) {
  const next = nextOf(chair);
  if (next !== hand.landlord || hand.cards[next].length > 1 || !isSingle(partners)) return [];
  // Anybody who counts cards knows what the two others hold between them.
  const unseen = CHAIRS.flatMap((other) => (other === chair ? [] : hand.cards[other])).map(getCardSize);
  const dangers = unseen.filter((weight) => weight > weightOf(partners));
  const plays = rules.playableHints(hand.cards[chair], partners);
  return plays.filter((play) => dangers.some((weight) => isBomb(play) || weight <= weightOf(play)));
}

/** The cards to play; none for a pass. */
export function choosePlay(hand: Hand, chair: number): Cards {
  const { last, landlord } = hand;
  const held = hand.cards[chair];
  if (rules.canPlay(held, last?.play)) return held;

  const isOpponent = (other: number) => (other === landlord) !== (chair === landlord);
  const threat = Math.min(...CHAIRS.filter(isOpponent).map((other) => hand.cards[other].length));
  const next = nextOf(chair);
  const isPartners = last && !isOpponent(last.chair);
  const plays = isPartners ? covers(hand, chair, last.play) : rules.playableHints(held, last?.play);
  const choices = plays.map((play) => {
    const rest = held.filter((card) => !play.cards.includes(card));
    return { play, rest, burden: burdenOf(rest) };
  });
  const partnerWaitsWithOne = !isOpponent(next) && hand.cards[next].length === 1;
  const choice = last ? follow(choices, held, threat) : lead(choices, held, threat, partnerWaitsWithOne);
  return choice?.play.cards ?? [];
}

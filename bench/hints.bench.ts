/** The hint search on a new trick, at the hand of twenty that takes it longest. */
import { GameLogic } from '../src/landlord3/logic/GameLogic106.ts';
import { cards, faces } from '../test/fixtures/cards.ts';
import { type Figure, median, timed } from './figure.ts';

const rules = new GameLogic();
const upTo = (most: number) => Array.from({ length: most + 1 }, (_, i) => i);

/** Every mix of triples, fours, pairs and singles. Groups of one size are neighbours, which makes the most lines. */
function* hands() {
  for (const triples of upTo(6))
    for (const fours of upTo(5))
      for (const pairs of upTo(10)) {
        const singles = 20 - 3 * triples - 4 * fours - 2 * pairs;
        if (singles < 0 || triples + fours + pairs + singles > 13) continue;
        const sizes = [
          ...Array(triples).fill(3),
          ...Array(fours).fill(4),
          ...Array(pairs).fill(2),
          ...Array(singles).fill(1),
        ];
        yield cards(sizes.map((size, i) => '3456789TJQKA2'[i].repeat(size)).join(''));
      }
}

export function measure(): Figure[] {
  const timeOf = (hand: number[]) => median(upTo(20).map(() => timed(() => rules.playableHints(hand))));
  const [{ hand, time }] = [...hands()].map((hand) => ({ hand, time: timeOf(hand) })).sort((a, b) => b.time - a.time);
  const detail = `${faces(hand)}: ${rules.playableHints(hand).length} hints`;
  return [{ name: 'hint search at its worst hand', value: time, unit: 'ms', limit: 2, detail }];
}

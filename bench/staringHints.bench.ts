/** The staring game's search, at the position that takes it longest. */
import { getCanOutCardComb } from '../src/staring/logic/hints.ts';
import { cards, faces } from '../test/fixtures/staringCards.ts';
import { allHands, allPlays } from '../test/fixtures/staringPositions.ts';
import { type Figure, median, timed } from './figure.ts';

export function measure(): Figure[] {
  const hands = allHands('345A2').map(cards);
  // Crosses every play to beat with every hand: 10 plays and 20 hands would make 200 positions.
  const positions = allPlays(hands).flatMap((toBeat) =>
    hands.map((hand) => {
      // The median of seven runs keeps a single slow one from choosing the worst position.
      const times = Array.from({ length: 7 }, () => timed(() => getCanOutCardComb(toBeat, hand, true)));
      return { toBeat, hand, time: median(times) };
    }),
  );
  // On equal times the earlier position stays.
  const { toBeat, hand, time } = positions.reduce((worst, each) => (each.time > worst.time ? each : worst));
  const detail = `${faces(hand)} after ${faces(toBeat.out_cards)}`;
  return [{ name: 'staring search at its worst hand', value: time, unit: 'ms', limit: 0.5, detail }];
}

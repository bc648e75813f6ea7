/** All the chance of the zodiac table. */
import { SET_SIZE } from '../../../src/zodiac/logic/GameMessage315.ts';
import { ANIMALS, prizeOf, RANKS, TILES } from '../../../src/zodiac/logic/odds.ts';

/** The share of the stakes that kills pay back. The tiles add some 7 in 100. */
const KILL_RETURN = 0.9;
/** An animal of this multiple always brings a tile. */
const SURE_TILE = 50;

export const pick = <T>(list: readonly T[], random: () => number) => list[Math.floor(random() * list.length)];

/** The animals of each rank, as often as the rank's weight. */
const URN = RANKS.flatMap(({ weight }, rank) =>
  new Array<number[]>(weight).fill([...ANIMALS.keys()].filter((animal) => ANIMALS[animal].rank === rank)),
);

export const drawAnimal = (random: () => number) => pick(pick(URN, random), random);

/** One blow: the multiple that it kills for, or 0, and the mallet's tiles if it has brought one. */
export function strike(animal: number, held: readonly number[], random: () => number) {
  const { multiple } = ANIMALS[animal];
  if (random() >= KILL_RETURN / multiple) return { kill: 0 };
  if (random() >= multiple / SURE_TILE) return { kill: multiple };
  const tiles = [...held, pick(TILES, random)];
  return { kill: multiple, tiles, prize: tiles.length === SET_SIZE ? prizeOf(tiles) : undefined };
}

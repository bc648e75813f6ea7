/** The local server's hints for a mahjong turn, at the hand that takes longest. */
import { Hand } from '../localserver/games/mahjong/hand.ts';
import { GOLD_RULES } from '../localserver/games/mahjong/rules.ts';
import { hints } from '../localserver/games/mahjong/views.ts';
import { GET_MAH_VALUE, MAH_TONG_JIU, MAH_TONG_YI } from '../src/mahjong/MJDef.ts';
import { type Figure, median, timed } from './figure.ts';

/** A single timing is noisy, so this many of the slowest are timed again. */
const FINALISTS = 100;

/** Every hand in one suit, where the most tiles fit together. */
function* hands(size: number, tile = MAH_TONG_YI): Generator<number[]> {
  if (!size) yield [];
  else if (tile <= MAH_TONG_JIU)
    for (let copies = 0; copies <= Math.min(4, size); copies++)
      for (const rest of hands(size - copies, tile + 1)) yield [...Array(copies).fill(tile), ...rest];
}

function hintsFor([drawn, ...held]: number[]) {
  const hand = new Hand(GOLD_RULES, [held, [], [], []], [drawn], 0);
  return hints(hand, 0, hand.turnOffer(0, true));
}

function slowest(candidates: number[][], runs: number) {
  const timeOf = (tiles: number[]) => median(Array.from({ length: runs }, () => timed(() => hintsFor(tiles))));
  return candidates.map((tiles) => ({ tiles, time: timeOf(tiles) })).sort((a, b) => b.time - a.time);
}

export function measure(): Figure[] {
  // Each kind is a discard to try, so hands of few kinds are quick; and a hand takes as long as its mirror image.
  const values = (tiles: number[]) => tiles.reduce((sum, tile) => sum + GET_MAH_VALUE(tile), 0);
  const candidates = [...hands(14)].filter((tiles) => new Set(tiles).size >= 8 && values(tiles) <= 5 * 14);
  const finalists = slowest(candidates, 1)
    .slice(0, FINALISTS)
    .map(({ tiles }) => tiles);
  const [{ tiles, time }] = slowest(finalists, 11);
  const waits = hintsFor(tiles).nTingCount.reduce((a, b) => a + b);
  const detail = `${tiles.map(GET_MAH_VALUE).join('')} of one suit: ${waits} waits`;
  return [{ name: 'mahjong hints at their worst hand', value: time, unit: 'ms', limit: 5, detail }];
}

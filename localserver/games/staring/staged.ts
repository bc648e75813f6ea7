/** Hands that are laid down in advance, to show what chance seldom deals. */
import { BLACK_JOKER, RED_JOKER } from '../../../src/staring/logic/cards.ts';
import { GAME_PLAYER, KIND_ID } from '../../../src/staring/logic/GameMessage107.ts';
import type { FixedDeal } from '../../room/deal.ts';
import type { GameTable } from '../../room/game.ts';

/** The hands go round from the banker's. The stock begins with the banker's sixth card. */
const STAGES = [
  {
    name: 'a sequence, and a chain of singles',
    hands: [
      [0x03, 0x14, 0x25, 0x39, 0x0d],
      [0x08, 0x0c, 0x1c, 0x13, 0x06],
      [0x09, 0x01, 0x11, 0x23, 0x16],
      [0x0a, 0x2c, 0x21, 0x33, 0x26],
    ],
    stock: [0x2d, 0x17],
  },
  { name: 'a bomb of six', hands: [[0x08, 0x18, 0x28, 0x38, BLACK_JOKER]], stock: [RED_JOKER] },
];

/** For the hand that is beginning, with the first person at the table as its banker. */
export function stagedDeal({ seats, hands: count }: GameTable): FixedDeal {
  const { name, hands, stock } = STAGES[(count - 1) % STAGES.length];
  const players = seats.filter((player) => player !== undefined);
  const banker = Math.max(
    0,
    players.findIndex(({ isBot }) => !isBot),
  );
  const round = [...players.slice(banker), ...players.slice(0, banker)];
  const heaps = Array.from(
    { length: GAME_PLAYER },
    (_, chair) => hands[round.findIndex((one) => one.chair === chair)] ?? [],
  );
  return { kind: KIND_ID, name, first: round[0].chair, heaps: [...heaps, stock] };
}

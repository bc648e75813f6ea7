// The charm contest's figures, which the lobby tells and the server pays.
import * as Item from './items.ts';

/** The ranking ends here. Whoever stands lower has the next rank. */
export const LAST_RANK = 500;
export const LAST_AWARDED_RANK = 200;

/** The winner's. */
export const KING_DRESS = [
  Item.TXK_ML_KING,
  Item.CHAT_BUBBLE_ML_KING,
  Item.CLOCK_ML_KING,
  Item.TABLECLOTH_108_ML_KING,
  Item.TABLECLOTH_ML_KING,
];

/** Everybody else's, each from rank `first` to rank `last`. */
export const CONTEST_AWARDS = [
  { first: 2, last: 2, currency: 'diamonds', amount: 500 },
  { first: 3, last: 3, currency: 'diamonds', amount: 300 },
  { first: 4, last: 10, currency: 'gold', amount: 500_000 },
  { first: 11, last: 50, currency: 'gold', amount: 100_000 },
  { first: 51, last: 100, currency: 'gold', amount: 50_000 },
  { first: 101, last: LAST_AWARDED_RANK, currency: 'gold', amount: 10_000 },
] as const;

/** In the game log the tasks count as this kind of game. */
export const TASKS_KIND = 0;
export const TASK_TYPE = { minutes: 1, comments: 2, items: 3 } as const;
export const TASK_STATE = { open: 0, complete: 1, taken: 2 } as const;
export const CHARM_CHAT = { line: 1, bullet: 2 } as const;

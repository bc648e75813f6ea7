/** What the table asks of the panels that it may carry. */
import type { Node } from '../engine/index.ts';
import type { SeriesEnd } from './logic/messages.ts';

export interface SeriesBill {
  readonly node: Node;
  ShowRoundEnd(bill: SeriesEnd): void;
}

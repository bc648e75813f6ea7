/** What the table asks of the panels that it may carry. */
import type { CMD_S_GameEnd2 } from './logic/GameMessage106.ts';

export interface SeriesBill {
  ShowRoundEnd(bill: CMD_S_GameEnd2): void;
}

/** What the table asks of the panels that it may carry. */
import type { CMD_S_GameEnd2, struct_spec_recdcards } from './logic/GameMessage106.ts';

/** For `showJPQInfo`. `notOwned` also comes from the server, in place of a chair. */
export const COUNTER = { hidden: -1, usual: 0, notOwned: 99 };

export interface CardCounter {
  /** 1 where the room's rule forbids it. */
  notUseJPQFlag: number;
  showJPQInfo(mode: number): void;
  showLeftCardNode(): void;
  setLeftCardNum(counts: number[]): void;
  setRecdCardsData(plays: struct_spec_recdcards): void;
  clearLeftAndRecdCards(): void;
}

export interface SeriesBill {
  ShowRoundEnd(bill: CMD_S_GameEnd2): void;
}

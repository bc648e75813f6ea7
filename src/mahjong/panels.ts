/** The windows that only the mahjong table has, each by what the table asks of it. */
import type { Node } from '../engine/index.ts';
import type { MissionInfo } from './common/GameData.ts';
import type { CMD_S_GameEnd3, CMD_S_RespHuLog, CMD_S_RespHuLog2 } from './common/GameMessage.ts';

/** A friend room's result. Each of these shows it. */
export interface ResultPanel {
  readonly node: Node;
  ShowWinLoseDetail(log: CMD_S_RespHuLog): void;
  ShowWinLoseDetail2(log: CMD_S_RespHuLog2): void;
  /** The series is over, and its bill waits behind a button. */
  offerBill(): void;
  ShowRoundEnd(totals: CMD_S_GameEnd3): void;
}

/** The missions of a hand, with the button that opens them again. */
export interface MissionPanel {
  announce(missions: MissionInfo): void;
  Clear(): void;
}

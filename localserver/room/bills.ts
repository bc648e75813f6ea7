/** What is kept of a series or a gold-room hand: its figures, and each person's recording. */
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import * as GR from '../../src/base/messages/game/CMD_Game.ts';
import type { Message } from './user.ts';

/** The oldest beyond these are forgotten. */
const KEPT = 400;

/** By main command: what would stop the viewer, or is about a purse that has long moved on. */
const LEFT_OUT: Partial<Record<number, number[]>> = {
  [GR.MDM_GR_USER]: [GR.SUB_GR_USER_ITEM, GR.SUB_GR_USER_DATA],
  [GF.MDM_GF_FRAME]: [
    GF.SUB_GF_MESSAGE,
    GF.SUB_GF_REQ_DISSTABLE_INFO,
    GF.SUB_GF_PLAYER_DISMISS_STATE,
    GF.SUB_GF_RESP_DISS_TABLE,
  ],
};

export const isRecordable = ([main, sub]: Message) => !LEFT_OUT[main]?.includes(sub);

export interface BilledPlayer {
  id: number;
  nickname: string;
  faceUrl: string;
  memberMonths: number;
  score: number;
}

export interface Bill {
  kind: number;
  station: number;
  /** The two by which a replay is asked for. */
  number: number;
  key: number;
  /** In hands. */
  length: number;
  played: number;
  endedAt: number;
  /** By chair, without gaps. */
  players: BilledPlayer[];
  /** User ids. */
  owner?: number;
  dissolver?: number;
  /** By user id. */
  tapes: Map<number, Message[]>;
}

export class Bills {
  readonly all: Bill[] = [];

  find(number: number, key: number) {
    return this.all.find((bill) => bill.number === number && bill.key === key);
  }

  keep(bill: Bill) {
    while (this.find(bill.number, bill.key)) bill.key += 1;
    if (this.all.push(bill) > KEPT) this.all.shift();
  }

  /** The newest first. */
  of(userId: number) {
    const own = this.all.filter(({ players }) => players.some(({ id }) => id === userId));
    return own.reverse().sort((a, b) => b.endedAt - a.endedAt);
  }
}

/** Records a table's series, or each of its gold-room hands, as a visit of its own, and writes the bill at its end. */
import { STATION_FRIEND } from '../../src/base/messages/def/GlobalDef.ts';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import * as GR from '../../src/base/messages/game/CMD_Game.ts';
import { portraitOf } from '../cast.ts';
import { BILLED_KINDS, type BilledPlayer } from './bills.ts';
import * as say from './messages.ts';
import type { Table } from './table.ts';
import type { Message, User } from './user.ts';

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

/** The four levels of gold rooms are three on a bill. */
const billedStation = (station: number) => (station === STATION_FRIEND ? station : Math.max(1, station - 1));

const entryOf = ({ account: { id, nickname, faceUrl }, memberMonths }: User): BilledPlayer => ({
  id,
  nickname,
  faceUrl: faceUrl || portraitOf(id),
  memberMonths,
  score: 0,
});

export class Recorder {
  /** By chair, while a recording runs. Who leaves early stays on the bill. */
  private players: (BilledPlayer | undefined)[] = [];
  private tapes = new Map<number, Message[]>();

  constructor(private readonly table: Table) {}

  /** Just before a deal, while the table is still free. */
  begin() {
    const { table } = this;
    if (this.players.length || !BILLED_KINDS.includes(table.info.kind)) return;
    this.players = table.seats.map((user) => user && entryOf(user));
    this.tapes = new Map();
    for (const user of table.players.filter(({ isBot, isStandIn }) => !isBot || isStandIn)) {
      user.tape = say.welcome(user, table.viewers).filter(isRecordable);
      this.tapes.set(user.id, user.tape);
      user.onTapeAlone(() => table.game.restore(user));
    }
  }

  count(results: readonly number[]) {
    for (const [chair, player] of this.players.entries()) if (player) player.score += results[chair];
  }

  end(dissolver?: User) {
    const { table } = this;
    const { series, info } = table;
    if (!this.players.length) return;
    table.world.bills.keep({
      kind: info.kind,
      station: billedStation(info.station),
      number: series ? Number(series.number) : info.port,
      key: series?.key ?? Math.floor(table.now()),
      length: series?.length ?? 1,
      played: series ? table.hands : 1,
      endedAt: table.now(),
      players: this.players.filter((player) => player !== undefined),
      owner: series?.owner,
      dissolver: dissolver?.id,
      tapes: this.tapes,
    });
    this.players = [];
    for (const user of table.players) user.tape = undefined;
  }
}

/** Records a table's series, or each of its gold-room hands, as a visit of its own, and writes the bill at its end. */
import { STATION_FRIEND } from '../../src/base/messages/def/GlobalDef.ts';
import { gameHas } from '../../src/base/vocabulary/games.ts';
import { portraitOf } from '../people/cast.ts';
import { type BilledPlayer, isRecordable } from './bills.ts';
import * as say from './messages.ts';
import type { Table } from './table.ts';
import { type Message, User } from './user.ts';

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
  /** Doubles without a connection, who go on listening for those who have left. */
  leavers: User[] = [];

  constructor(private readonly table: Table) {}

  /** Just before a deal, while the table is still free. */
  begin() {
    const { table } = this;
    if (this.players.length || !gameHas(table.info.kind, 'bills')) return;
    this.players = table.seats.map((user) => user && entryOf(user));
    this.tapes = new Map();
    for (const user of table.players.filter(({ isBot, isStandIn }) => !isBot || isStandIn)) {
      user.tape = say.welcome(user, table.viewers).filter(isRecordable);
      this.tapes.set(user.id, user.tape);
      user.onTapeAlone(() => table.game.restore(user));
    }
  }

  /** A winner may leave a gold-room hand early, and still sees its end in the replay. */
  goOnFor({ account, room, chair, state, tape }: User) {
    if (tape) this.leavers.push(Object.assign(new User(account, room), { chair, state, tape }));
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
    this.leavers = [];
    for (const user of table.players) user.tape = undefined;
  }
}

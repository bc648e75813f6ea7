/** The vote by which the players dissolve a friend table. */
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import type { Table } from './table.ts';
import type { User } from './user.ts';

const { STATE_NONE, STATE_REPLYING, STATE_REPLY_DISSMIS, STATE_REPLY_CONTINUE_GAME } = GF.DismissState;
const WAIT_SECONDS = 60;
/** A bot takes its time, so that the vote is seen. */
const BOT_SECONDS = { least: 1, most: 3 };

interface Vote {
  asker: User;
  chair: number;
  until: number;
  agreed: Set<User>;
  /** What cancels the time-out, and each bot's answer. */
  cancel(): void;
  pondering: Map<User, () => void>;
}

export class DissolveVote {
  private running: Vote | undefined;
  private requests = 0;

  constructor(private readonly table: Table) {}

  /** To ask while a vote is running is to agree. */
  ask(asker: User) {
    const { table } = this;
    if (!table.series || table.series.isOver) return;
    if (!this.running) {
      const seconds = WAIT_SECONDS * table.world.patience;
      const cancel = table.after(seconds, () => this.agree(table.players));
      const until = table.now() + seconds;
      this.running = { asker, chair: asker.chair, until, agreed: new Set(), cancel, pondering: new Map() };
      this.requests += 1;
    }
    this.agree([asker]);
  }

  /** An answer cannot be taken back. */
  answer(player: User, agrees: boolean) {
    if (!this.running || this.running.agreed.has(player)) return;
    if (agrees) return this.agree([player]);
    this.fail(player.chair);
    this.table.send([GF.MDM_GF_FRAME, GF.SUB_GF_RESP_DISS_TABLE, new GF.CMD_GF_RespDissTable({ userid: player.id })]);
  }

  /** After an answer, and whenever somebody has come or gone. */
  review() {
    const { running, table } = this;
    if (!running) return;
    if (table.series?.isOver || running.asker.table !== table) return this.fail(running.chair);
    this.show(table.viewers);
    if (this.states().includes(STATE_REPLYING)) return this.askBots(running);
    this.stop();
    table.dissolve(running.asker);
  }

  show(viewers: User[], state = this.states()) {
    if (!this.running) return;
    const curWaitTime = Math.max(0, Math.round((this.running.until - this.table.now()) / this.table.world.patience));
    const info = new GF.CMD_GF_ReqDissTableInfo({
      totalWaitTime: WAIT_SECONDS,
      curWaitTime,
      dissChairID: this.running.chair,
    });
    for (const viewer of viewers) {
      viewer.send([GF.MDM_GF_FRAME, GF.SUB_GF_REQ_DISSTABLE_INFO, info]);
      viewer.send([GF.MDM_GF_FRAME, GF.SUB_GF_PLAYER_DISMISS_STATE, new GF.CMD_GF_PlayerDismissState({ state })]);
    }
  }

  /** They agree, but for an owner, who turns down the first request. */
  private askBots({ pondering }: Vote) {
    const { table } = this;
    for (const bot of table.players.filter((user) => user.isBot && !pondering.has(user))) {
      const seconds = BOT_SECONDS.least + (BOT_SECONDS.most - BOT_SECONDS.least) * table.world.chanceOf('vote')();
      const agrees = bot.id !== table.series?.owner || this.requests > 1;
      pondering.set(
        bot,
        table.after(seconds, () => bot.table === table && this.answer(bot, agrees)),
      );
    }
  }

  private states(): number[] {
    return this.table.seats.map((user) => {
      if (!user) return STATE_NONE;
      return this.running?.agreed.has(user) ? STATE_REPLY_DISSMIS : STATE_REPLYING;
    });
  }

  private agree(players: User[]) {
    for (const player of players) this.running?.agreed.add(player);
    this.review();
  }

  /** One chair that says "play on" is what takes the vote off the screens. */
  private fail(chair: number) {
    this.show(this.table.viewers, this.states().with(chair, STATE_REPLY_CONTINUE_GAME));
    this.stop();
  }

  private stop() {
    this.running?.cancel();
    for (const cancel of this.running?.pondering.values() ?? []) cancel();
    this.running = undefined;
  }
}

/** The JSON channel of one gate connection: opening, log-in, hearts, and commands for the services. */

import { cutSize } from '../../src/base/codec/index.ts';
import type { GateMessage, Heard, Keys } from '../../src/base/gate/commands.ts';
import {
  AT_CLOSE,
  AT_CONNECT,
  AT_MSG,
  AT_MSG_BLOCK,
  AT_MSG_END,
  AT_MSG_START,
  type CMD_GATE_WS,
  CMD_GATE_WSResp,
  MDM_GG_GATE,
  SUB_GG_GATE_WS_RESP,
} from '../../src/base/messages/CMD_Gate.ts';
import { type JsonObject, parseObject, type Suspect } from '../../src/base/text/json.ts';
import type { Channel } from '../channel.ts';
import type { Account } from '../people/accounts.ts';
import { fromUtf8, utf8 } from '../texts.ts';
import type { World } from '../world.ts';
import type { Session } from './presence.ts';

const PIECE = 1024;
const HEART_SECONDS = 10;
/**
 * With a beat every 10 seconds, six hearts go out by second 60, and the beat at second 70 closes
 * the channel if none was echoed.
 */
const MAX_UNANSWERED_HEARTS = 6;

export class JsonChannel {
  private isOpen = false;
  private session: Session | undefined;
  /**
   * Calls that wait for an account. A failed log-in leaves them waiting; the next good one settles
   * them all.
   */
  private readonly awaitingLogIn: ((account: Account) => void)[] = [];
  /**
   * Does nothing until the first log-in, since `logOff` calls it in any state.
   */
  private stopHearts = () => {};
  private unanswered = 0;
  /** The last round trip, in milliseconds. */
  private delay: number | undefined;

  constructor(
    private readonly world: World,
    private readonly channel: Channel,
    private readonly commands: Record<string, (message: JsonObject, session: Session) => void>,
  ) {
    channel.onClose(() => this.logOff());
  }

  /** None before the log-in, and none once the player has logged on elsewhere. */
  get account() {
    return this.current?.account;
  }

  nextLogIn() {
    return new Promise<Account>((resolve) => this.awaitingLogIn.push(resolve));
  }

  receive({ nActionType, szMsg }: CMD_GATE_WS) {
    if (nActionType === AT_CONNECT) {
      this.isOpen = true;
      this.sendAction(AT_CONNECT);
    } else if (nActionType === AT_MSG && this.isOpen) {
      const message = parseObject(fromUtf8(szMsg));
      if (typeof message?.cmd === 'string') this.obey(message.cmd, message);
    }
  }

  private get current() {
    // The session stays in its field after a log-in elsewhere has replaced it, so only the
    // comparison with the gate's own entry tells whether it still counts.
    return this.session && this.world.gate.has(this.session) ? this.session : undefined;
  }

  private obey(cmd: string, message: JsonObject) {
    // Read before the command is obeyed: all but `login` are dropped without a session.
    const session = this.current;
    if (cmd === 'login') this.logIn(message);
    else if (!session) return;
    else if (cmd === 'heart') this.takeEcho(message);
    else if (Object.hasOwn(this.commands, cmd)) this.commands[cmd](message, session);
    else this.world.log(`gate: no service answers the command ${JSON.stringify(cmd)}`);
  }

  private logIn({ userid, passwd }: Suspect<Keys<'login'>>) {
    const { accounts, clock, gate } = this.world;
    // Comes before the check, so even a failed log-in ends the session that this connection had.
    this.logOff();
    const account = typeof userid === 'number' && typeof passwd === 'string' && accounts.verify(userid, passwd);
    if (!account) return this.send({ cmd: 'login', rescode: 1, resmsg: '登录验证失败' });

    this.session = { account, send: (message) => this.send(message) };
    // The order matters: `join` tells an older session of the player, the user data then confirms
    // the log-in, and only after that are the waiting calls let go, so that their replies follow
    // it.
    gate.join(this.session);
    gate.sendUserData(this.session);
    for (const resolve of this.awaitingLogIn.splice(0)) resolve(account);
    // In real seconds: a client hands out few messages a frame, however fast the games run.
    this.stopHearts = clock.every(HEART_SECONDS * Math.max(clock.speed, 1), () => this.beat());
  }

  private logOff() {
    if (this.session) this.world.gate.leave(this.session);
    this.session = undefined;
    this.unanswered = 0;
    this.stopHearts();
  }

  private beat() {
    // After a log-in elsewhere the hearts end here, but the channel stays open.
    if (!this.current) return this.logOff();
    if (this.unanswered < MAX_UNANSWERED_HEARTS) {
      this.unanswered += 1;
      return this.send({ cmd: 'heart', delay: this.delay, sent: Date.now() });
    }
    this.logOff();
    this.isOpen = false;
    this.sendAction(AT_CLOSE);
  }

  private takeEcho({ sent }: Heard<'heart'>) {
    this.unanswered = 0;
    // `sent` is this server's own time, returned by the client, so the two clocks need not agree.
    // The result goes out with the next heart.
    if (typeof sent === 'number') this.delay = Math.max(0, Date.now() - sent);
  }

  private send(message: GateMessage) {
    const bytes = utf8(JSON.stringify(message));
    if (bytes.length <= PIECE) return this.sendAction(AT_MSG, bytes);
    // 2500 bytes go as a start of 1024, a block of 1024 and an end of 452; 2048 as a start and an
    // end. A cut may fall inside a character, so the pieces must be joined before they are
    // decoded.
    for (let at = 0; at < bytes.length; at += PIECE) {
      const later = at + PIECE < bytes.length ? AT_MSG_BLOCK : AT_MSG_END;
      this.sendAction(at ? later : AT_MSG_START, bytes.slice(at, at + PIECE));
    }
  }

  private sendAction(nActionType: number, szMsg = '') {
    const reply = new CMD_GATE_WSResp({ nActionType, nLen: szMsg.length, szMsg });
    this.channel.send(MDM_GG_GATE, SUB_GG_GATE_WS_RESP, reply, cutSize(reply, 'szMsg'));
  }
}

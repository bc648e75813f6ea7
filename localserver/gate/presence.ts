/** Who is logged on at the gate, so that any server can push a message to a player. */
import { EventEmitter } from 'node:events';
import type { GateMessage } from '../../src/base/gate/commands.ts';
import type { Account } from '../people/accounts.ts';

/** A player's JSON channel. */
export interface Session {
  readonly account: Account;
  send(message: GateMessage): void;
}

const wealthOf = ({ gifts, tickets, diamonds, pay }: Account) => ({
  gift: gifts,
  ticket: tickets,
  diamond: diamonds,
  pay,
});

/** What a service can hear of with `gate.on`. */
interface News {
  /** The player has been sent their user data: at the log-in, and whenever they ask for it. */
  userdata: [Session];
  /** The session is over: its connection was lost, or the player has logged on elsewhere. */
  logOff: [Session];
}

export class Presence extends EventEmitter<News> {
  /** By user id, as last reported: kind × 1000 + room id, or 0. It outlasts a lost connection. */
  readonly positions = new Map<number, number>();
  private readonly sessions = new Map<number, Session>();

  constructor(private readonly repeatsPurse = true) {
    super();
  }

  sessionOf(userId: number) {
    return this.sessions.get(userId);
  }

  /**
   * An older session of the same player is told, and then hears nothing more. It is not closed: its client would
   * be back within seconds, and throw out the newer one.
   */
  join(session: Session) {
    const older = this.sessions.get(session.account.id);
    older?.send({ cmd: 'relogin' });
    if (older) this.leave(older);
    this.sessions.set(session.account.id, session);
  }

  has(session: Session) {
    return this.sessions.get(session.account.id) === session;
  }

  leave(session: Session) {
    if (!this.has(session)) return;
    this.sessions.delete(session.account.id);
    this.emit('logOff', session);
  }

  /** Does nothing for a player who is away. */
  push(userId: number, message: GateMessage) {
    this.sessions.get(userId)?.send(message);
  }

  broadcast(message: GateMessage) {
    for (const session of this.sessions.values()) session.send(message);
  }

  /** The first of these confirms the log-in. */
  sendUserData(session: Session) {
    const { account } = session;
    const gold = { BodyGold: account.gold, bankgold: account.safeBox };
    const IsInGame = this.positions.get(account.id) ?? 0;
    session.send({ cmd: 'userdata', userdata: { ...gold, ...wealthOf(account), IsInGame } });
    this.emit('userdata', session);
  }

  noticeWealth(account: Account) {
    if (!this.repeatsPurse) return;
    this.push(account.id, { cmd: 'notice', notice: { gold: account.gold, ...wealthOf(account) } });
  }

  announce(text: string) {
    this.broadcast({ cmd: 'announce', resmsg: text });
  }

  /** A line on everybody's broadcast banner, spoken by the system unless somebody is named. */
  lobbyChat(msg: string, speaker?: Account) {
    const who = speaker ? { userid: speaker.id, nick: speaker.nickname, faceid: speaker.face } : { userid: 0 };
    this.broadcast({ cmd: 'flobbychat', rescode: 0, chat: { ...who, msg } });
  }
}

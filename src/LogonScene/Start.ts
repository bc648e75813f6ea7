/**
 * How far a start has come, from a client that knows nothing to a player who is logged on. Whatever happens on the way
 * is decided here, once: by the stage to which it leads. What a stage does not name changes nothing there.
 */

import { g_the_global_data } from '../base/global/class_global_data.ts';
import { LOGON_TYPE } from '../base/lobby_define.ts';
import { g_the_game_lobby } from '../base/logon/class_game_lobby.ts';

const { LOGON_KIND_LOCAL, LOGON_KIND_3RD_WEIXIN } = LOGON_TYPE;

type Stage = 'asking' | 'refused' | 'held' | 'trying' | 'waiting' | 'offering' | 'loggedOn';

type News =
  // Of the configuration
  | 'configured'
  | 'late'
  | 'refused'
  // Whether there is an account that may play without being asked for
  | 'known'
  | 'unknown'
  // From the logon server
  | 'connected'
  | 'admitted'
  | 'rejected'
  | 'unanswered'
  // The player has chosen a kind of logon.
  | 'chosen';

const ROADS: Record<Stage, Partial<Record<News, Stage>>> = {
  /** The configuration is asked for. */
  asking: { configured: 'held', late: 'held', refused: 'refused' },
  /** Its service has said no, and is asked on. */
  refused: { configured: 'held', chosen: 'offering' },
  /** Android looks for an update first. A try that has gone on unseen may still be answered. */
  held: {
    known: 'trying',
    unknown: 'offering',
    admitted: 'loggedOn',
    rejected: 'offering',
    refused: 'refused',
    chosen: 'offering',
  },
  /** The account is at the logon server. */
  trying: { admitted: 'loggedOn', rejected: 'offering', unanswered: 'waiting', refused: 'refused' },
  /** Nobody has answered. The player may choose, and the account is tried on unseen. */
  waiting: {
    configured: 'held',
    // On a slow line this alone takes long: the answer has the whole time again.
    connected: 'waiting',
    admitted: 'loggedOn',
    rejected: 'offering',
    refused: 'refused',
    chosen: 'offering',
  },
  /** All is up to the player. Until they choose again, a logon that was given up may still be answered. */
  offering: { admitted: 'loggedOn', chosen: 'offering' },
  loggedOn: { unknown: 'offering' },
};

/** After so many seconds in a stage the configuration is late, the update check too, and another try is due. */
const PATIENCE: Partial<Record<Stage, number>> = { asking: 20, held: 5, waiting: 10 };

export class Start {
  stage: Stage = 'asking';
  /** Seconds since the stage began, or since its patience last ended. */
  private m_tickUpdate = 0;

  /** The configuration is there, or not waited for any longer. */
  get m_bGetConfigFinished() {
    return this.stage === 'held';
  }

  /** Who can be logged on without the player: the one whom the lobby has sent here, else the saved account. */
  get account(): [kind: number, account: string, password: string] | undefined {
    const { m_bIsAutoLogin, m_strAutoAccount, m_strAutoPassword, m_bIsSwitching } = g_the_global_data;
    if (m_bIsAutoLogin) return [LOGON_KIND_3RD_WEIXIN, m_strAutoAccount, m_strAutoPassword];
    const [account, digest] = g_the_global_data.get_local_accout();
    return account && digest && !m_bIsSwitching ? [LOGON_KIND_LOCAL, account, digest] : undefined;
  }

  /** False where it changes nothing. */
  hears(news: News) {
    const next = ROADS[this.stage][news];
    if (!next) return false;
    this.stage = next;
    this.m_tickUpdate = 0;
    // An account that is being tried must not get in any more.
    if (next === 'refused' || next === 'offering') g_the_game_lobby._the_game_socket.socket_close();
    if (next === 'offering' || next === 'loggedOn')
      g_the_global_data.m_bIsAutoLogin = g_the_global_data.m_bIsSwitching = false;
    return true;
  }

  /** Once a frame. True when the stage has lasted as long as it should. */
  isOverdue(dt: number) {
    this.m_tickUpdate += dt;
    if (this.m_tickUpdate < (PATIENCE[this.stage] ?? Infinity)) return false;
    this.m_tickUpdate = 0;
    return true;
  }
}

/**
 * The gate's connection, which is made anew for as long as the client runs. When it calls again, and which address, is
 * decided here: the next one when one refuses or stays silent; after a pause all of them once more when none is left; and
 * on a web page and in the mini-game runtime, at once, when a line is lost that had held.
 */
import { ticksOf } from '../../engine/component.ts';
import { isAndroid, isH5, isWeChatGame } from '../../platform/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_config } from '../global/class_config.ts';
import { state } from '../global/state.ts';
import { PORT_GATE_SERVER } from '../messages/def/GlobalDef.ts';
import { MSG_GET_CONFIG_FINISH } from '../vocabulary/index.ts';
import { class_game_socket_callback } from '../wire/class_game_socket.ts';
import { FailOver, logonHost, serverList } from '../wire/failOver.ts';

const PUMPS_PER_ADDRESS = 100;

export class GateConnection extends class_game_socket_callback {
  /** Seconds between two looks at the connection. One finds that no address is left, and only the next begins anew. */
  _int_timeout = 3;
  /** The remote configuration has not come yet, and is asked for until it has. */
  m_bGetConfig = false;
  private readonly link = new FailOver(this, PUMPS_PER_ADDRESS);
  /** In ticks. */
  private sinceCheck = 0;
  private isListUsedUp = false;
  /** A connection was lost, and none since has lasted until a check. */
  private hasJustFailed = false;
  /** A gate has said something since the latest start. An address may also let in and hang up. */
  protected wasReached = false;

  get _the_game_socket() {
    return this.link.socket;
  }

  get m_bIsConnecting() {
    return this.link.socket.isConnecting;
  }

  protected get isConnected() {
    return this.link.socket.get_connect_status();
  }

  /** A new start, for what may be another player. */
  init() {
    this.wasReached = false;
    this.beginPass();
  }

  /** Begins a pass over the addresses. A connection that is up or on its way is kept. */
  protected beginPass() {
    const usesList = g_config.m_bIsOpenAntiAttack && (isAndroid() || !state._bool_TestLogin);
    this.link.load(usesList ? serverList() : [logonHost()], PORT_GATE_SERVER);
    this.start_srs_conn();
  }

  protected check() {
    if (this.isConnected) this.hasJustFailed = false;
    else if (!this.isListUsedUp) this.start_srs_conn();
    else if (this.m_bGetConfig && !this.wasReached) this.goOnElsewhere();
    else {
      this.link.rewind();
      this.start_srs_conn();
    }
  }

  /**
   * While no gate has answered, a start need not wait for the configuration. Android's list and the domain host take
   * turns, for either may be down, or the network may not have been there yet.
   */
  private goOnElsewhere() {
    g_config.m_bIsOpenAntiAttack = isAndroid() && !g_config.m_bIsOpenAntiAttack;
    this.beginPass();
    NotificationCenter.postNotification(MSG_GET_CONFIG_FINISH);
  }

  override update(dt: number) {
    this.link.update(dt);
    this.sinceCheck += ticksOf(dt);
    if (this.sinceCheck < ticksOf(this._int_timeout)) return;
    this.sinceCheck = 0;
    this.check();
  }

  /** The link reports a failure only when no address is left. */
  override on_socket_connect(code: number) {
    if (code !== 0) this.start_srs_conn();
  }

  /** Only the first loss in a row is made good at once. Else the pass would never end while the gate is down. */
  protected renew(wasLoggedOn: boolean) {
    const isFirst = !this.hasJustFailed;
    this.hasJustFailed = true;
    if (!isH5() && !isWeChatGame()) return;
    if (isFirst) this.beginPass();
    else if (wasLoggedOn) this.link.rewind();
  }

  private start_srs_conn() {
    if (this.m_bIsConnecting || this.isConnected) return;
    this.sinceCheck = 0;
    this.isListUsedUp = !this.link.next();
  }
}

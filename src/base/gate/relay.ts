/** Web requests that the gate makes for the client, and what the client asks for by them at its start. */
import { ticksOf } from '../../engine/component.ts';
import { platform } from '../../platform/index.ts';
import { settings } from '../../settings.ts';
import { cutSize } from '../codec/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { make_url2 } from '../global/addresses.ts';
import { g_config } from '../global/class_config.ts';
import { logonInfo } from '../global/identity.ts';
import { state } from '../global/state.ts';
import { tell } from '../host/class_tools.ts';
import { struct_receive_web_msg } from '../lobby_define.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import { UnicodeToUtf8 } from '../text/textCodings.ts';
import { MSG_CONFIG_REFUSED, MSG_GET_CONFIG_FINISH, MSG_LOGGED_ON_ELSEWHERE } from '../vocabulary/index.ts';
import { HTTP_GET_REALIP, readsOnly } from '../web/serviceTemplates.ts';
import { living } from '../wire/listeners.ts';
import { GateConnection } from './connection.ts';
import { decodeField } from './pieces.ts';
import { ELSEWHERE, NOT_SENT, type Question, Questions } from './questions.ts';
import { readConfiguration, readPublicAddress } from './startUp.ts';

const ADDRESS_QUERY_MS = 2000;

/** The first argument is always empty. */
type WebReplyHandler<Target> = (this: Target, unused: null, reply: struct_receive_web_msg) => unknown;

interface WebQuestion extends Question {
  nWebType: number;
  answer(flag: number, result: string): void;
}

/** What every message to the gate tells of its sender. */
export const sender = () => ({ nUserID: state._the_user_data._int_user_id, logoninfo: logonInfo() });

export class GateRelay extends GateConnection {
  /** The player has logged on elsewhere. Until they ask to come back here, nothing is sent for them. */
  isElsewhere = false;
  /** The remote configuration has not come yet, and is asked for until it has. */
  m_bGetConfig = false;
  private hasToldOfConfiguration = false;
  private isAskingAddress = false;
  /** A connection has been made since the latest start. */
  private wasReached = false;
  /** Counts the connections. */
  private connections = 0;
  private readonly relayed = new Questions<WebQuestion>(
    () => (this.isConnected && !this.isElsewhere ? this.connections : undefined),
    ({ text, nWebType }, nAskid) => {
      const szUrl = UnicodeToUtf8(text);
      const request = new Gate.CMD_GATE_Web({ ...sender(), nAskid, nWebType, nLen: szUrl.length, szUrl });
      this._the_game_socket.send_data2(Gate.MDM_GG_GATE, Gate.SUB_GG_GATE_WEB, request, cutSize(request, 'szUrl'));
    },
  );

  /** A new start, for what may be another player. */
  init() {
    this.isElsewhere = this.hasToldOfConfiguration = this.wasReached = false;
    this.beginPass();
    this.askForConfiguration();
  }

  protected override beginPass() {
    if (this.m_bGetConfig || state._dw_real_ip === 0) this.HttpGetRealIP();
    super.beginPass();
  }

  /** While no address has answered, a start goes on with the domain host and without the configuration. */
  protected override endPass() {
    if (this.m_bGetConfig && !this.wasReached) {
      g_config.m_bIsOpenAntiAttack = state._bool_OpenAntiAttack = false;
      this.beginPass();
      NotificationCenter.postNotification(MSG_GET_CONFIG_FINISH);
    }
    super.endPass();
  }

  protected override check() {
    super.check();
    this.askForConfiguration();
  }

  override update(dt: number) {
    super.update(dt);
    this.relayed.update(ticksOf(dt));
  }

  override on_socket_connect(code: number) {
    super.on_socket_connect(code);
    if (code !== 0) return;
    this.connections++;
    this.wasReached = true;
    this.relayed.update(0);
  }

  /** Relays a web request, in the manner that its address tells. `readWebReply` words an answer of the client's own. */
  sendWeb<Target extends object>(
    url: string,
    pTarget: Target | null,
    selector: WebReplyHandler<Target> | null,
    nWebType = Gate.WT_SSL,
    tag = '',
  ) {
    const answer = (flag: number, result = '') => {
      const reply = Object.assign(new struct_receive_web_msg(), { flag, result, tag });
      if (pTarget && living(pTarget)) selector?.call(pTarget, null, reply);
    };
    const manner = readsOnly(url) ? 'reads' : 'acts';
    const fail = (code: number) => answer(this.reasonFor(code));
    this.relayed.ask({ text: url, manner, asker: pTarget, nWebType, answer, fail });
  }

  protected takeWebReply({ nAskid, nFlag, szResult }: Gate.CMD_GATE_WebResp) {
    this.relayed.take(nAskid)?.answer(nFlag, decodeField(szResult));
  }

  /** A player who acts here after all is asked again. */
  protected reasonFor(code: number) {
    if (code !== NOT_SENT || !this.isElsewhere) return code;
    NotificationCenter.postNotification(MSG_LOGGED_ON_ELSEWHERE);
    return ELSEWHERE;
  }

  private askForConfiguration() {
    if (this.m_bGetConfig) this.HttpGetSQL();
  }

  HttpGetSQL() {
    this.sendWeb(make_url2(state._str_config_url), this, this.on_http_sql2, Gate.WT_CONFIG);
  }

  on_http_sql2(_: null, reply: struct_receive_web_msg) {
    const fault = readConfiguration(reply);
    this.m_bGetConfig &&= !!fault;
    if (fault && this.hasToldOfConfiguration) return;
    this.hasToldOfConfiguration = !!fault;
    if (fault?.isRefusal) return NotificationCenter.postNotification(MSG_CONFIG_REFUSED, fault.words);
    if (fault) tell(fault.words);
    NotificationCenter.postNotification(MSG_GET_CONFIG_FINISH);
  }

  async HttpGetRealIP() {
    if (this.isAskingAddress) return;
    this.isAskingAddress = true;
    const url = make_url2(settings.configUrl + HTTP_GET_REALIP);
    this.on_http_sql(await platform.request({ url, timeout: ADDRESS_QUERY_MS }));
  }

  on_http_sql({ status, text }: { status: number; text: string }) {
    this.isAskingAddress = false;
    if (status === 200) readPublicAddress(text);
  }
}

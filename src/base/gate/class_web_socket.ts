/** The gate: the one long-lived connection. It carries the JSON channel and relays the web requests. */
import { inBackground } from '../../engine/app.ts';
import { guarded, ticksOf } from '../../engine/component.ts';
import { isAndroid, isH5, isWeChatGame, platform } from '../../platform/index.ts';
import { settings } from '../../settings.ts';
import { dispatch, type MessageTable, on } from '../codec/dispatch.ts';
import { cutSize, offsetOf } from '../codec/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_config } from '../global/class_config.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { logonInfo } from '../global/identity.ts';
import { tell } from '../host/class_tools.ts';
import { Deque, struct_receive_web_msg } from '../lobby_define.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import { PORT_GATE_SERVER } from '../messages/def/GlobalDef.ts';
import { asNumber, asObject, ifPresent, type JsonObject, parseObject, textOf } from '../text/json.ts';
import { UnicodeToUtf8 } from '../text/textCodings.ts';
import { MSG_CONFIG_REFUSED, MSG_GET_CONFIG_FINISH, MSG_LOGGED_ON_ELSEWHERE } from '../vocabulary/index.ts';
import { HTTP_GET_REALIP, readsOnly } from '../web/serviceTemplates.ts';
import { class_game_socket_callback } from '../wire/class_game_socket.ts';
import { FailOver, logonHost, serverList } from '../wire/failOver.ts';
import { living } from '../wire/listeners.ts';
import {
  BILLS,
  type CommandName,
  commandText,
  EXCHANGE,
  FRIENDS,
  type Heard,
  type Keys,
  MARKET,
  mannerOf,
  RANKS,
} from './commands.ts';
import type { CommandQuestion, GateListener, WebQuestion, WebReplyHandler } from './listeners.ts';
import { decodeField, encodeField, Pieces } from './pieces.ts';
import { applyBroadcast, applyNotice, applyUserData } from './pushes.ts';
import { ELSEWHERE, NOT_SENT, ownWords, Questions } from './questions.ts';
import { readConfiguration, readPublicAddress } from './startUp.ts';

export { IWSCallBack } from './listeners.ts';

const RECONNECT_SECONDS = 3;
const REOPEN_SECONDS = 5;
const ADDRESS_QUERY_MS = 2000;

/** The fixed parts of the two replies; anything shorter is no message. */
const WS_RESP_FIXED = offsetOf(new Gate.CMD_GATE_WSResp(), 'szMsg');
const WEB_RESP_FIXED = offsetOf(new Gate.CMD_GATE_WebResp(), 'szResult');

/** Handles one of the gate's own commands. An answer of false keeps it from the listeners. */
type OwnCommand<Message = JsonObject> = (message: Message, inner: JsonObject | undefined, text: string) => unknown;
type OwnCommands = { [Cmd in CommandName]?: OwnCommand<Heard<Cmd>> };

const sender = () => ({ nUserID: g_the_global_data._the_user_data._int_user_id, logoninfo: logonInfo() });
const hasReached = (ticks: number, seconds: number) => ticks >= ticksOf(seconds);

export class class_web_socket extends class_game_socket_callback {
  /** The gate has confirmed the log-on, and takes JSON commands. */
  m_bIsAuthSuccess = false;
  /** Counts the log-ons asked for. What was asked under an earlier one gets no answer any more. */
  logOns = 0;
  /** The gate has closed the JSON channel, and is asked again and again to open it. */
  m_bAutoRecon = false;
  /** The remote configuration has not come yet, and is asked for until it has. */
  m_bGetConfig = false;
  private hasToldOfConfiguration = false;
  /** A connection has been made since the latest start. */
  private wasReached = false;
  /** Seconds between the end of a pass over the addresses and the next. */
  _int_timeout = 3;

  private readonly link = new FailOver(this);
  // In ticks
  private sinceReconnectCheck = 0;
  private sinceChannelCheck = 0;
  /** Counts only while the address list is used up. */
  private sincePassEnd: number | undefined;
  /** A connection was lost, and none since has lasted until a reconnect check. */
  private hasJustFailed = false;

  private readonly pieces = new Pieces();
  private readonly queue = new Deque<string>();
  private readonly m_mapCallback = new Map<string, GateListener | null>();

  /** The player has logged on elsewhere. Until they ask to come back here, nothing is sent for them. */
  isElsewhere = false;
  private owesPosition = false;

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
  private readonly commands = new Questions<CommandQuestion>(
    () => (this.m_bIsAuthSuccess ? this.logOns : undefined),
    ({ text }) => this.send(text),
  );
  private isAskingAddress = false;

  get _the_game_socket() {
    return this.link.socket;
  }

  get m_bIsConnecting() {
    return this.link.socket.isConnecting;
  }

  private get isConnected() {
    return this.link.socket.get_connect_status();
  }

  /** A new start, for what may be another player. */
  init() {
    this.handOutAll();
    this.isElsewhere = this.owesPosition = this.hasToldOfConfiguration = this.wasReached = false;
    this.beginPass();
  }

  /** Forgets the log-on and begins a pass over the addresses. A connection that is up or on its way is kept. */
  private beginPass() {
    const { _bool_OpenAntiAttack, _bool_TestLogin, _dw_real_ip } = g_the_global_data;
    this.m_bAutoRecon = this.m_bIsAuthSuccess = false;
    if (this.m_bGetConfig || _dw_real_ip === 0) this.HttpGetRealIP();

    const usesList = _bool_OpenAntiAttack && (isAndroid() || !_bool_TestLogin);
    this.link.load(usesList ? serverList() : [logonHost()], PORT_GATE_SERVER);
    this.sincePassEnd = undefined;
    if (this.isConnected) this.requestConfigurationIfDue();
    else if (this.start_srs_conn()) this.sinceReconnectCheck = 0;
  }

  /** The pump. It hands out one message a frame, which spreads a burst. */
  override update(dt: number) {
    this.link.update();
    this.relayed.update(ticksOf(dt));
    this.commands.update(ticksOf(dt));
    this.sinceReconnectCheck += ticksOf(dt);
    if (hasReached(this.sinceReconnectCheck, RECONNECT_SECONDS)) {
      this.sinceReconnectCheck = 0;
      if (this.isConnected) {
        this.hasJustFailed = false;
        this.requestConfigurationIfDue();
      } else this.start_srs_conn();
    }
    if (this.sincePassEnd !== undefined) {
      this.sincePassEnd += ticksOf(dt);
      if (hasReached(this.sincePassEnd, this._int_timeout)) this.endPass();
    }
    this.sinceChannelCheck += ticksOf(dt);
    if (hasReached(this.sinceChannelCheck, REOPEN_SECONDS)) {
      this.sinceChannelCheck = 0;
      if (this.m_bAutoRecon) return this.ConnectWS();
    }
    if (this.queue.Size()) this.handOutNext();
  }

  override on_socket_connect(code: number) {
    // The link reports a failure only when no address is left.
    if (code !== 0) return void this.start_srs_conn();
    this.connections++;
    this.wasReached = true;
    if (g_the_global_data._the_user_data._int_user_id !== 0 && !g_the_global_data.m_bIsSwitching) this.ConnectWS();
    this.requestConfigurationIfDue();
  }

  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    if (main === Gate.MDM_GG_GATE) dispatch(this.replies, sub, data, size);
    // A hidden page has no frames, and may be left or reloaded before the next one.
    if (inBackground()) this.handOutAll();
  }

  override on_socket_close() {
    this.handOutAll();
    const [wasLoggedOn, isFirst] = [this.m_bIsAuthSuccess, !this.hasJustFailed];
    this.m_bIsAuthSuccess = false;
    this.hasJustFailed = true;
    if (!isH5() && !isWeChatGame()) return;
    // Only the first failure in a row begins anew at once. Else the pass would never end while the gate is down.
    if (isFirst) this.beginPass();
    else if (wasLoggedOn) this.link.rewind();
  }

  override on_socket_timeout() {
    this.on_socket_close();
  }

  /** The reconnect check makes a new connection. */
  close() {
    this.m_bIsAuthSuccess = false;
    this._the_game_socket.socket_close();
  }

  on_btn_relogin() {
    this.isElsewhere = false;
    g_the_global_data.isHandUntold = true;
    this.beginPass();
    this.ConnectWS();
  }

  /**
   * Asks under a JSON command, in the manner that `mannerOf` tells. The answer comes to the command's listener, and then
   * to `selector`. One that the client gives itself has a `rescode` and a `resmsg` as a service's refusal has them, and
   * comes only to the one of the two who has asked.
   */
  ask<Cmd extends CommandName, Target extends object>(
    cmd: Cmd,
    keys: Keys<Cmd>,
    pTarget: Target | null = null,
    selector: ((this: Target, reply: Heard<Cmd>) => unknown) | null = null,
  ) {
    const answer = (reply: JsonObject) => pTarget && living(pTarget) && selector?.call(pTarget, reply);
    const fail = (code: number) => {
      const rescode = this.reasonFor(code);
      const refusal = { cmd, rescode, resmsg: ownWords(rescode) };
      if (selector) answer(refusal);
      else living(this.m_mapCallback.get(cmd))?.OnWSMessage(cmd, refusal);
    };
    this.commands.ask({
      text: commandText(cmd, keys),
      manner: mannerOf(cmd),
      topic: cmd,
      asker: pTarget,
      answer,
      fail,
    });
  }

  /** A text must pass `fitsField`. Nothing is sent while the gate is not connected. */
  send(text = '', nActionType = Gate.AT_MSG, by: 'send_data2' | 'send_opening' = 'send_data2') {
    const szMsg = encodeField(text);
    const message = new Gate.CMD_GATE_WS({ ...sender(), nActionType, nLen: szMsg.length, szMsg });
    this._the_game_socket[by](Gate.MDM_GG_GATE, Gate.SUB_GG_GATE_WS, message, cutSize(message, 'szMsg'));
  }

  /** Opens the JSON channel, to log on there. */
  ConnectWS() {
    if (!this.isElsewhere) this.send('', Gate.AT_CONNECT, 'send_opening');
  }

  SendAuthMsg() {
    const { _int_user_id: userid, _str_password_md5: passwd } = g_the_global_data._the_user_data;
    this.logOns++;
    this.send(commandText('login', { userid, passwd }), Gate.AT_MSG, 'send_opening');
  }

  /** A change that the gate has missed is told with the next log-on, and counts more than what the gate remembers. */
  ReportPosition() {
    this.owesPosition = !this.m_bIsAuthSuccess;
    if (this.m_bIsAuthSuccess) this.send(commandText('reportpos', { isingame: g_the_global_data.m_nIsInGame }));
  }

  refreshUserData() {
    if (this.m_bIsAuthSuccess) this.send(commandText('refinfo', {}));
  }

  /** A command has one listener: this replaces the one before. */
  AddCallback(cmd: CommandName, listener: GateListener | null) {
    this.m_mapCallback.set(cmd, listener);
  }

  DelCallback(cmd: CommandName, listener: GateListener) {
    if (this.m_mapCallback.get(cmd) === listener) this.m_mapCallback.delete(cmd);
  }

  ClearCallback() {
    this.m_mapCallback.clear();
  }

  readonly SetWSFriendCallBack = this.registrar(FRIENDS);
  readonly SetWSMissionCallBack = this.registrar(EXCHANGE);
  readonly SetWSRecordListCallBack = this.registrar(BILLS);
  readonly SetWSCallBack = this.registrar(MARKET);
  readonly SetWSRankCallBack = this.registrar(RANKS);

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

  HttpGetSQL() {
    const address = g_the_global_data.make_url2(g_the_global_data._str_config_url);
    this.sendWeb(address, this, this.on_http_sql2, Gate.WT_CONFIG);
  }

  on_http_sql2(_: null, reply: struct_receive_web_msg) {
    const fault = readConfiguration(g_the_global_data, reply);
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
    const url = g_the_global_data.make_url2(settings.configUrl + HTTP_GET_REALIP);
    this.on_http_sql(await platform.request({ url, timeout: ADDRESS_QUERY_MS }));
  }

  on_http_sql({ status, text }: { status: number; text: string }) {
    this.isAskingAddress = false;
    if (status === 200) readPublicAddress(g_the_global_data, text);
  }

  /** Whether an attempt has begun. */
  private start_srs_conn() {
    if (this.m_bIsConnecting || this.isConnected) return false;
    const hasBegun = this.link.next();
    if (hasBegun) this.link.socket.awaitAnswer();
    else this.sincePassEnd = 0;
    return hasBegun;
  }

  private endPass() {
    this.sincePassEnd = undefined;
    if (this.m_bGetConfig && !this.wasReached) {
      // No address has answered since the start, which goes on with the domain host and without the configuration.
      g_config.m_bIsOpenAntiAttack = g_the_global_data._bool_OpenAntiAttack = false;
      this.beginPass();
      NotificationCenter.postNotification(MSG_GET_CONFIG_FINISH);
    }
    this.link.rewind();
  }

  private requestConfigurationIfDue() {
    if (this.m_bGetConfig) this.HttpGetSQL();
  }

  private registrar(commands: object) {
    return (listener: GateListener | null) => {
      for (const cmd of Object.keys(commands) as CommandName[]) this.AddCallback(cmd, listener);
    };
  }

  private readonly replies: MessageTable = {
    [Gate.SUB_GG_GATE_WS_RESP]: on(Gate.CMD_GATE_WSResp, (it) => this.actions[it.nActionType]?.(it), WS_RESP_FIXED),
    [Gate.SUB_GG_GATE_WEB_RESP]: on(
      Gate.CMD_GATE_WebResp,
      ({ nAskid, nFlag, szResult }) => this.relayed.take(nAskid)?.answer(nFlag, decodeField(szResult)),
      WEB_RESP_FIXED,
    ),
  };

  private readonly actions: Partial<Record<number, (reply: Gate.CMD_GATE_WSResp) => unknown>> = {
    [Gate.AT_CONNECT]: ({ nFlag }) => {
      this.m_bAutoRecon = nFlag !== 0;
      if (nFlag === 0) this.SendAuthMsg();
    },
    [Gate.AT_MSG]: ({ nFlag, szMsg }) => {
      this.queue.push_back(decodeField(szMsg));
      if (nFlag !== 0) this.close();
    },
    [Gate.AT_CLOSE]: () => this.loseChannel(),
    [Gate.AT_ERROR]: () => this.loseChannel(),
    [Gate.AT_MSG_START]: ({ szMsg }) => this.pieces.start(szMsg),
    [Gate.AT_MSG_BLOCK]: ({ szMsg }) => this.pieces.add(szMsg),
    [Gate.AT_MSG_END]: ({ szMsg }) => ifPresent(this.pieces.end(szMsg), (text) => this.queue.push_back(text)),
  };

  private loseChannel() {
    this.handOutAll();
    this.m_bIsAuthSuccess = false;
    this.m_bAutoRecon = true;
  }

  /** A player who acts here after all is asked again. */
  private reasonFor(code: number) {
    if (code !== NOT_SENT || !this.isElsewhere) return code;
    NotificationCenter.postNotification(MSG_LOGGED_ON_ELSEWHERE);
    return ELSEWHERE;
  }

  private readonly ownCommands = new Map<string, OwnCommand>(
    Object.entries<OwnCommand>({
      relogin: () => {
        this.isElsewhere = true;
        this.m_bIsAuthSuccess = this.m_bAutoRecon = false;
        NotificationCenter.postNotification(MSG_LOGGED_ON_ELSEWHERE);
      },
      announce: ({ resmsg }) => tell(textOf(resmsg)),
      userdata: (_, values) => {
        if (!values) return false;
        this.m_bIsAuthSuccess = true;
        if (!this.owesPosition) return applyUserData(g_the_global_data, values);
        this.ReportPosition();
        applyUserData(g_the_global_data, { ...values, IsInGame: g_the_global_data.m_nIsInGame });
      },
      notice: (_, values) => (values ? applyNotice(g_the_global_data, values) : false),
      heart: ({ delay }, _, text) => {
        ifPresent(asNumber(delay), (roundTrip) => (g_the_global_data.m_nDelay = roundTrip / 2));
        if (this.m_bIsAuthSuccess) this.send(text);
      },
      flobbychat: ({ rescode, resmsg, chat }) => {
        if (asNumber(rescode) !== 0) return tell(textOf(resmsg));
        const line = asObject(chat);
        return !line || applyBroadcast(g_the_global_data, line);
      },
    } satisfies OwnCommands),
  );

  private handOutAll() {
    while (this.queue.Size()) this.handOutNext();
  }

  private handOutNext() {
    guarded(this.handOut, this, this.queue.pop_front() ?? '');
  }

  /** Takes one message of the JSON channel. */
  handOut(text: string) {
    const message = parseObject(text);
    if (typeof message?.cmd !== 'string') return;
    const { cmd } = message;
    const inner = cmd === 'userdata' || cmd === 'notice' ? asObject(message[cmd]) : undefined;
    if (this.ownCommands.get(cmd)?.(message, inner, text) === false) return;
    const isAnswer = living(this.m_mapCallback.get(cmd))?.OnWSMessage(cmd, message, inner) !== false;
    if (isAnswer) this.commands.takeOldest(cmd)?.answer(message);
  }
}

export const g_the_web_socket = new class_web_socket();

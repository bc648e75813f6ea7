/** The gate: the one long-lived connection. Besides web requests it carries the JSON channel. */
import { inBackground } from '../../engine/app.ts';
import { guarded, ticksOf } from '../../engine/component.ts';
import { dispatch, type MessageTable, on } from '../codec/dispatch.ts';
import { cutSize, offsetOf } from '../codec/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { g_the_global_data } from '../global/class_global_data.ts';
import { tell } from '../host/class_tools.ts';
import { Deque } from '../lobby_define.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import { asNumber, asObject, ifPresent, type JsonObject, parseObject, textOf } from '../text/json.ts';
import { MSG_LOGGED_ON_ELSEWHERE } from '../vocabulary/index.ts';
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
import type { GateListener } from './listeners.ts';
import { decodeField, encodeField, Pieces } from './pieces.ts';
import { applyBroadcast, applyNotice, applyUserData } from './pushes.ts';
import { ownWords, type Question, Questions } from './questions.ts';
import { sender } from './relay.ts';
import { GateStartUp } from './startUp.ts';

export { IWSCallBack } from './listeners.ts';

const REOPEN_SECONDS = 5;
const MOST_IN_A_FRAME = 4;

/** The fixed parts of the two replies; anything shorter is no message. */
const WS_RESP_FIXED = offsetOf(new Gate.CMD_GATE_WSResp(), 'szMsg');
const WEB_RESP_FIXED = offsetOf(new Gate.CMD_GATE_WebResp(), 'szResult');

/** Handles one of the gate's own commands. An answer of false keeps it from the listeners. */
type OwnCommand<Message = JsonObject> = (message: Message, inner: JsonObject | undefined, text: string) => unknown;
type OwnCommands = { [Cmd in CommandName]?: OwnCommand<Heard<Cmd>> };

interface CommandQuestion extends Question {
  /** After the command's listener has heard it. */
  answer(reply: JsonObject): unknown;
}

export class class_web_socket extends GateStartUp {
  /** The gate has confirmed the log-on, and takes JSON commands. */
  m_bIsAuthSuccess = false;
  /** Counts the log-ons asked for. What was asked under an earlier one gets no answer any more. */
  logOns = 0;
  /** The gate has closed the JSON channel, and is asked again and again to open it. */
  m_bAutoRecon = false;
  /** In ticks. */
  private sinceChannelCheck = 0;
  /** Nobody's logon is complete, whatever the player's record says already. */
  isAtLogon = false;

  private readonly pieces = new Pieces();
  private readonly queue = new Deque<string>();
  private readonly m_mapCallback = new Map<string, GateListener | null>();

  private owesPosition = false;

  private readonly commands = new Questions<CommandQuestion>(
    () => (this.m_bIsAuthSuccess ? this.logOns : undefined),
    ({ text }) => this.send(text),
  );

  override init() {
    this.endLogOn();
    this.owesPosition = false;
    super.init();
  }

  /** The pump. It hands out one message a frame, which spreads a burst, and a few where they pile up. */
  override update(dt: number) {
    super.update(dt);
    this.commands.update(ticksOf(dt));
    this.sinceChannelCheck += ticksOf(dt);
    if (this.sinceChannelCheck >= ticksOf(REOPEN_SECONDS)) {
      this.sinceChannelCheck = 0;
      if (this.m_bAutoRecon) return this.ConnectWS();
    }
    for (let due = Math.min(MOST_IN_A_FRAME, Math.ceil(this.queue.Size() / 2)); due > 0; due--) this.handOutNext();
  }

  override on_socket_connect(code: number) {
    super.on_socket_connect(code);
    const isLoggedOn = g_the_global_data._the_user_data._int_user_id !== 0 && !this.isAtLogon;
    if (code === 0 && isLoggedOn) this.ConnectWS();
  }

  override on_socket_receive(main: number, sub: number, data: DataView, size: number) {
    if (main === Gate.MDM_GG_GATE) {
      this.wasReached = true;
      dispatch(this.replies, sub, data, size);
    }
    // A hidden page has no frames, and may be left or reloaded before the next one.
    if (inBackground()) this.handOutAll();
  }

  override on_socket_close() {
    const wasLoggedOn = this.m_bIsAuthSuccess;
    this.endLogOn();
    this.renew(wasLoggedOn);
  }

  override on_socket_timeout() {
    this.on_socket_close();
  }

  /** A new connection follows within seconds. */
  close() {
    this.endLogOn();
    this._the_game_socket.socket_close();
  }

  /** What the line has brought so far is heard, and confirms no later log-on. */
  private endLogOn() {
    this.handOutAll();
    this.m_bIsAuthSuccess = this.m_bAutoRecon = false;
  }

  /** By a new line: where the channel is still open, a gate may not ask for the log-in again. */
  on_btn_relogin() {
    this.close();
    this.isElsewhere = false;
    g_the_global_data.isHandUntold = true;
    this.beginPass();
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
    this.isAtLogon = false;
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

  /** For the lobby, at each arrival. A table that was left meanwhile is no place to tell of: its room has told the gate. */
  refreshUserData() {
    this.owesPosition &&= g_the_global_data.m_nIsInGame === 0;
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

  private registrar(commands: object) {
    return (listener: GateListener | null) => {
      for (const cmd of Object.keys(commands) as CommandName[]) this.AddCallback(cmd, listener);
    };
  }

  private readonly replies: MessageTable = {
    [Gate.SUB_GG_GATE_WS_RESP]: on(Gate.CMD_GATE_WSResp, (reply) => this.takeChannelReply(reply), WS_RESP_FIXED),
    [Gate.SUB_GG_GATE_WEB_RESP]: on(Gate.CMD_GATE_WebResp, (reply) => this.takeWebReply(reply), WEB_RESP_FIXED),
  };

  private takeChannelReply(reply: Gate.CMD_GATE_WSResp) {
    this._the_game_socket.answered();
    this.actions[reply.nActionType]?.(reply);
  }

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
    this.endLogOn();
    this.m_bAutoRecon = true;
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

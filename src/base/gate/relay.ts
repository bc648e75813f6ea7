/** Web requests that the gate makes for the client. */
import { ticksOf } from '../../engine/component.ts';
import { cutSize } from '../codec/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { logonInfo } from '../global/identity.ts';
import { state } from '../global/state.ts';
import { struct_receive_web_msg } from '../lobby_define.ts';
import * as Gate from '../messages/CMD_Gate.ts';
import { UnicodeToUtf8 } from '../text/textCodings.ts';
import { MSG_LOGGED_ON_ELSEWHERE } from '../vocabulary/index.ts';
import { readsOnly } from '../web/serviceTemplates.ts';
import { living } from '../wire/listeners.ts';
import { GateConnection } from './connection.ts';
import { decodeField } from './pieces.ts';
import { ELSEWHERE, NOT_SENT, type Question, Questions } from './questions.ts';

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
  /** Counts the connections. */
  private connections = 0;
  private readonly relayed = new Questions<WebQuestion>(
    () => (this.isConnected && !this.isElsewhere ? this.connections : undefined),
    ({ text, nWebType }, nAskid) => {
      const szUrl = UnicodeToUtf8(text);
      const request = new Gate.CMD_GATE_Web({ ...sender(), nAskid, nWebType, nLen: szUrl.length, szUrl });
      this._the_game_socket.send_question(Gate.MDM_GG_GATE, Gate.SUB_GG_GATE_WEB, request, cutSize(request, 'szUrl'));
    },
  );

  override init() {
    this.isElsewhere = false;
    super.init();
  }

  override update(dt: number) {
    super.update(dt);
    this.relayed.update(ticksOf(dt));
  }

  override on_socket_connect(code: number) {
    super.on_socket_connect(code);
    if (code !== 0) return;
    this.connections++;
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
}

/** Who listens to the gate's JSON commands, and who waits for a relayed reply. */
import { Component } from '../../engine/component.ts';
import type { struct_receive_web_msg } from '../lobby_define.ts';
import type { JsonObject } from '../text/json.ts';

/** The base of the gate's listeners. */
export abstract class IWSCallBack extends Component {
  /** `inner` is the object under the key `userdata` or `notice`, for those two commands only. */
  abstract OnWSMessage(cmd: string, message: JsonObject, inner?: JsonObject): void;
}

export type GateListener = Pick<IWSCallBack, 'OnWSMessage'>;

/** The first argument is always empty. */
export type WebReplyHandler<Target> = (this: Target, unused: null, reply: struct_receive_web_msg) => unknown;

export interface WebCallBack {
  pTarget: object | null;
  selector: WebReplyHandler<never> | null;
  tag: string;
}

/** The commands that one screen takes together. */
export const COMMANDS = {
  friends: [
    ...['find4num', 'findid', 'add4num', 'addid', 'addreq', 'opreq', 'delf', 'flist', 'finfo', 'goodbad'],
    ...['fchat', 'fsound', 'fstat', 'fnew', 'reqchat', 'finvite', 'reqgamedata', 'sendgift'],
  ],
  exchange: ['dhconfig', 'dhgift', 'getaddr', 'modaddr', 'dhhis'],
  bills: ['frecordlistNew'],
  market: ['sellpm', 'buypm', 'pmhis', 'pmlist'],
  ranks: ['rankgold', 'rankweek', 'rankaward', 'getaward'],
};

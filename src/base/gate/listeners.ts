/** Who listens to the gate's JSON commands, and who waits for a relayed reply. */
import { Component } from '../../engine/component.ts';
import type { struct_receive_web_msg } from '../lobby_define.ts';
import type { JsonObject } from '../text/json.ts';
import type { Question } from './questions.ts';

/** The base of the gate's listeners. */
export abstract class IWSCallBack extends Component {
  /**
   * `inner` is the object under the key `userdata` or `notice`, for those two commands only. False says that the message
   * came unasked, or is only a part: whoever has asked under this command still waits.
   */
  abstract OnWSMessage(cmd: string, message: JsonObject, inner?: JsonObject): unknown;
}

export type GateListener = Pick<IWSCallBack, 'OnWSMessage'>;

/** The first argument is always empty. */
export type WebReplyHandler<Target> = (this: Target, unused: null, reply: struct_receive_web_msg) => unknown;

export interface WebQuestion extends Question {
  nWebType: number;
  answer(flag: number, result: string): void;
}

export interface CommandQuestion extends Question {
  /** After the command's listener has heard it. */
  answer(reply: JsonObject): unknown;
}

/** Who listens to the gate's JSON commands, and who waits for a relayed reply. */
import { Component } from '../../engine/component.ts';
import type { struct_receive_web_msg } from '../lobby_define.ts';
import type { JsonObject } from '../text/json.ts';
import type { Manner, Question } from './questions.ts';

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

/** What travels: `cmd`, mostly `type`, and the command's own keys. */
export interface Command {
  cmd: string;
  [key: string]: unknown;
}

export interface CommandQuestion extends Question {
  /** After the command's listener has heard it. */
  answer(reply: JsonObject): unknown;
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

const MANNERS = new Map(
  Object.entries<string[]>({
    reads: [
      ...['findid', 'finfo', 'flist', 'fstat', 'reqchat', 'reqgamedata', 'reqsig', 'req_faceurl', 'frecordlistNew'],
      ...['dhconfig', 'getaddr', 'dhhis', 'pmhis', 'pmlist', 'rankgold', 'rankweek', 'rankaward'],
    ],
    speaks: ['fchat', 'fsound'],
    tells: ['add4num', 'find4num', 'finvite'],
  } satisfies Partial<Record<Manner, string[]>>).flatMap(([manner, commands]) =>
    commands.map((cmd) => [cmd, manner as Manner]),
  ),
);

export const mannerOf = (cmd: string) => MANNERS.get(cmd) ?? 'acts';

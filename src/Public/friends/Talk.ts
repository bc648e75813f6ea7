/** What the player and the friends say to each other. */
import type { Observers } from '../../base/events/observers.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import {
  commandText,
  type Heard,
  type Line,
  type Listening,
  type Refusal,
  type Words,
} from '../../base/gate/commands.ts';
import { fitsField } from '../../base/gate/pieces.ts';
import { ownWords } from '../../base/gate/questions.ts';
import type { struct_history_msg } from '../../base/model/users.ts';
import { asText, rowsIn, type Suspect, wholeOf } from '../../base/text/json.ts';
import { RECORDERRORMESSAGE, RECORDINFOMESSAGE } from '../../base/vocabulary/index.ts';
import type { struct_record_error, struct_record_info } from '../voice/Record.ts';
import type { FriendCommands } from './FriendCommands.ts';
import * as Friends from './friendState.ts';
import { refusalIn, SendFriendWSMessage } from './requests.ts';

function wordsIn({ msg, url, time }: Suspect<Words>): Words | undefined {
  const [text, address] = [asText(msg), asText(url)];
  if (text !== undefined) return { msg: text };
  return address === undefined ? undefined : { url: address, time: wholeOf(time) };
}

/** A friend's line, filed under the sender whom the server names. */
function lineIn(message: Suspect<Line & Refusal>) {
  const [peer, words] = [wholeOf(message.userid), wordsIn(message)];
  return peer && words && refusalIn(message) === undefined ? Friends.lineOf(peer, peer, words) : undefined;
}

export class Talk {
  /** The log-on under which a line was heard or said. */
  private readonly logOnOf = new WeakMap<struct_history_msg, number>();

  constructor(private readonly friends: FriendCommands) {}

  readonly heard = {
    fchat: (message) => this.hear(message),
    fsound: (message) => this.hear(message),
    reqchat: ({ chatlist }) => this.takeWaiting(rowsIn(chatlist).flatMap((entry) => lineIn(entry) ?? [])),
  } satisfies Listening;

  /** What is spoken to a friend outlives the scene. */
  readonly voices: Observers = {
    [RECORDINFOMESSAGE]: ({ to, url, sec }: struct_record_info) => to && this.say(to, { url, time: sec }),
    [RECORDERRORMESSAGE]: ({ to, message }: struct_record_error) => to && this.friends.refused(message),
  };

  /** The line is shown at once, and enters the history with the server's reply. False for one that no message holds. */
  say(userid: number, words: Words) {
    const { friends } = this;
    if ('msg' in words && !fitsField(commandText('fchat', { userid, ...words }))) return false;
    const line = Friends.lineOf(userid, Friends.ownId(), words);
    const refused = (reason: string, code: number) => {
      friends.view?.onLine(line, true);
      if (!ownWords(code)) friends.disagree(reason);
      // For a line that did not get through its mark is enough, where the player sees it.
      else if (!friends.view?.isReading(userid)) friends.refused(reason);
    };
    const outcomes = { granted: () => this.keep(line), refused };
    friends.view?.onLine(line);
    if ('msg' in words) SendFriendWSMessage('fchat', { userid, ...words }, outcomes);
    else SendFriendWSMessage('fsound', { userid, ...words }, outcomes);
    return true;
  }

  private hear(message: Heard<'fchat' | 'fsound'>) {
    const line = lineIn(message);
    if (!line) return;
    this.notice([line._int_numid]);
    this.keep(line);
    return false;
  }

  private takeWaiting(lines: struct_history_msg[]) {
    const isHeardSince = (line: struct_history_msg) => this.logOnOf.get(line) === g_the_web_socket.logOns;
    const peers = [...new Set(lines.map(({ _int_numid }) => _int_numid))];
    this.notice(peers);
    Friends.keepLines(lines, isHeardSince);
    for (const peer of peers) this.friends.view?.onOlderLines(peer);
    this.friends.view?.refresh();
  }

  /** A line from a stranger proves the list stale: nobody has heard them accept. */
  private notice(authors: number[]) {
    Friends.markUnread(authors.filter((author) => !this.friends.view?.isReading(author)));
    if (Friends.isFetched() && authors.some((author) => Friends.statusOf(author) !== Friends.FRIEND))
      this.friends.fetchList();
  }

  private keep(line: struct_history_msg) {
    this.logOnOf.set(line, g_the_web_socket.logOns);
    Friends.keepLines([line]);
    this.friends.view?.onLine(line);
    this.friends.view?.refresh();
  }
}

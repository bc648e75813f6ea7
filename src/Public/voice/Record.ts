/** Voice messages: recording one, storing it where the others can fetch it, and playing theirs. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { readWebReply } from '../../base/gate/webReply.ts';
import { make_url3 } from '../../base/global/addresses.ts';
import { state } from '../../base/global/state.ts';
import type { struct_receive_web_msg } from '../../base/lobby_define.ts';
import { WT_SSL } from '../../base/messages/CMD_Gate.ts';
import { loadableAddress } from '../../base/pictures/pictureLoader.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { isAtTable } from '../../base/room/users.ts';
import { textOf } from '../../base/text/json.ts';
import { RECORDERRORMESSAGE, RECORDINFOMESSAGE, SCENE_LOGON } from '../../base/vocabulary/index.ts';
import { HTTP_ALI_TOKEN, HTTP_WX_ALI_TOKEN } from '../../base/web/serviceTemplates.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { Component, inBackground, now, sound } from '../../engine/index.ts';
import { isWeChatGame, platform } from '../../platform/index.ts';
import { secured } from '../../settings.ts';
import { LOST, MINI_GAME_SECONDS, RECORDERS, type Take, type Upload } from './recorders.ts';

interface Outcome {
  /** Who asked for the recording. */
  src: object;
  /** The friend for whom it was spoken, or 0. */
  to: number;
}

export interface struct_record_info extends Outcome {
  url: string;
  sec: number;
}

export interface struct_record_error extends Outcome {
  message: string;
}

/** Who has spoken a message, and to whom: a friend, or else the company of a table. It is nobody else's. */
interface Owner {
  account: number;
  friend: number;
  /** By the count of tables joined, which a gap leaves as it is. */
  table: number;
}

const ownerNow = (friend: number): Owner => ({
  account: state._the_user_data._int_user_id,
  friend,
  table: g_the_game_room.tablesJoined,
});

/** Whether the player is still who they were and, unless a friend is meant, where they were. */
function isStillThere({ account, friend, table }: Owner) {
  const { own, tablesJoined } = g_the_game_room;
  const hasLeft = tablesJoined !== table || (own && !isAtTable(own));
  return account === state._the_user_data._int_user_id && (friend !== 0 || !hasLeft);
}

const POLICY_WORDS = { relay: '上传录音异常({flag})', parse: '上传录音回馈解析失败', refused: '{msg}', shape: LOST };
/** The policy waits for a gate that is away. After this time the message would come as a surprise. */
const POLICY_SECONDS = 15;

const unixSecond = () => Math.floor(now() / 1000);

/** One message, from the press until it is stored. Several may be on their way at once. */
class Recording extends Component {
  private readonly began = unixSecond();
  private readonly file = `${state._the_user_data._int_user_id}_${this.began}.mp3`;
  private readonly key = state._str_voice_server_path + this.file;
  private sec = 0;
  private take: Take | undefined;
  /** Until the policy has come. */
  private upload: Upload | undefined;
  private readonly owner: Owner;

  constructor(
    private readonly src: object,
    friend: number,
  ) {
    super();
    this.owner = ownerNow(friend);
  }

  begin() {
    this.take = RECORDERS[platform.kind](this.file, {
      recorded: (upload) => this.getToken(upload),
      failed: (message) => this.fail(message),
    });
  }

  stop() {
    if (!this.take) return;
    this.sec = unixSecond() - this.began;
    this.release('stop');
  }

  cancel() {
    this.release('cancel');
  }

  /** Ends the take, if it is still running, and gives the game its sound. */
  private release(how?: keyof Take) {
    const { take } = this;
    this.take = undefined;
    // First, for beside an open microphone a phone plays softly.
    if (how) take?.[how]();
    // Who was interrupted has left a page that must stay silent.
    if (take && !inBackground()) sound.resumeAll();
    return take;
  }

  private getToken(upload: Upload) {
    if (this.release()) this.sec = MINI_GAME_SECONDS;
    const ossObject = UrlEncodeString(this.key);
    const address = isWeChatGame()
      ? make_url3(HTTP_WX_ALI_TOKEN, { ossObject, method: 'POST' })
      : make_url3(HTTP_ALI_TOKEN, { ossObject });
    this.upload = upload;
    this.scheduleOnce(() => this.fail(LOST), POLICY_SECONDS);
    g_the_web_socket.sendWeb(address, this, this.on_http_upload_token, WT_SSL, this.file);
  }

  private async on_http_upload_token(_: null, answer: struct_receive_web_msg) {
    const { upload } = this;
    if (!upload) return;
    this.unscheduleAll();
    const reply = readWebReply(answer, POLICY_WORDS);
    if (reply.fault) return this.fail(reply.text);
    const names = ['key', 'policy', 'accessid', 'signature', 'host', 'token'];
    const [key, policy, accessid, signature, host, token] = names.map((name) => textOf(reply.data[name]));
    if (!(isWeChatGame() ? host : token)) return this.fail(LOST);

    const fault = await upload({ key, policy, accessid, signature, host, token: secured(token) });
    if (fault) this.fail(fault);
    else this.on_upload_finish();
  }

  private on_upload_finish() {
    const url = state._str_file_url + this.key;
    this.report(RECORDINFOMESSAGE, { url: isWeChatGame() ? secured(url) : url, sec: this.sec });
  }

  private fail(message: string) {
    this.upload = undefined;
    this.report(RECORDERRORMESSAGE, { message });
  }

  /** What becomes of it concerns its owner alone. At the logon it is not known yet who comes. */
  private report(event: string, news: object) {
    const { src, owner } = this;
    if (owner.friend && state._int_curr_scene === SCENE_LOGON) this.scheduleOnce(() => this.report(event, news));
    else if (isStillThere(owner)) NotificationCenter.postNotification(event, { ...news, src, to: owner.friend });
  }
}

/** Else one player could make a whole table call any address. */
function addressInStore(url: string) {
  const [address, store] = [url, state._str_file_url].map((each) => loadableAddress(each) ?? '');
  const withoutScheme = (each: string) => each.replace(/^https?:/, '');
  return store && url.includes('.mp3') && withoutScheme(address).startsWith(withoutScheme(store)) ? address : '';
}

let latest: Recording | undefined;
let playing: number | undefined;

export class Record {
  /** The outcome comes as `RECORDINFOMESSAGE` or `RECORDERRORMESSAGE`, with the sender as `src`. */
  static startRecord(sender: object, friend = 0) {
    latest?.cancel();
    latest = new Recording(sender, friend);
    latest.begin();
  }

  static stopRecord() {
    latest?.stop();
  }

  static cancelRecord() {
    latest?.cancel();
  }

  /** Ends the message before. */
  static playRecordByUrl(url: string) {
    const address = addressInStore(url);
    if (!address) return console.log('Not a stored voice message');
    if (playing !== undefined) sound.stop(playing);
    playing = sound.play(secured(address));
  }
}

/** Voice messages: recording one, storing it where the others can fetch it, and playing theirs. */
import { NotificationCenter } from '../../base/events/NotificationCenter.ts';
import { g_the_web_socket } from '../../base/gate/class_web_socket.ts';
import { readWebReply } from '../../base/gate/webReply.ts';
import { make_url3 } from '../../base/global/addresses.ts';
import { state } from '../../base/global/state.ts';
import type { struct_receive_web_msg } from '../../base/lobby_define.ts';
import { WT_SSL } from '../../base/messages/CMD_Gate.ts';
import { loadableAddress } from '../../base/pictures/pictureLoader.ts';
import { textOf } from '../../base/text/json.ts';
import { RECORDERRORMESSAGE, RECORDINFOMESSAGE } from '../../base/vocabulary/index.ts';
import { HTTP_ALI_TOKEN, HTTP_WX_ALI_TOKEN } from '../../base/web/serviceTemplates.ts';
import { UrlEncodeString } from '../../base/web/UrlEncode2.ts';
import { Component, now, sound } from '../../engine/index.ts';
import { isWeChatGame, platform } from '../../platform/index.ts';
import { secured } from '../../settings.ts';
import { MINI_GAME_SECONDS, RECORDERS, type Take, type Upload } from './recorders.ts';

/** `src` is who asked for the recording, and `to` the friend for whom it was spoken, if any. */
export interface struct_record_info {
  url: string;
  sec: number;
  src: object;
  to: number;
}

export interface struct_record_error {
  message: string;
  src: object;
}

const LOST = '语音没有发出，请重试';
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

  constructor(
    private readonly src: object,
    private readonly to: number,
  ) {
    super();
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
    this.release()?.stop();
  }

  cancel() {
    this.release()?.cancel();
  }

  /** Gives the take, if it was still running, and the game its sound. */
  private release() {
    const { take } = this;
    this.take = undefined;
    if (take) sound.resumeAll();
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

    const outcome = await upload({ key, policy, accessid, signature, host, token: secured(token) });
    if (outcome === 'stored') this.on_upload_finish();
    if (outcome === 'failed') this.fail(LOST);
  }

  private on_upload_finish() {
    const url = state._str_file_url + this.key;
    const { sec, src, to } = this;
    const info: struct_record_info = { url: isWeChatGame() ? secured(url) : url, sec, src, to };
    NotificationCenter.postNotification(RECORDINFOMESSAGE, info);
  }

  private fail(message: string) {
    const error: struct_record_error = { message, src: this.src };
    this.upload = undefined;
    NotificationCenter.postNotification(RECORDERRORMESSAGE, error);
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
  static startRecord(sender: object, to = 0) {
    latest?.cancel();
    latest = new Recording(sender, to);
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
    playing = sound.play(address);
  }
}

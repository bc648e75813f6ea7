/** Tool functions for every subsystem. Those that need the Android host do nothing elsewhere. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { now } from '../../engine/component.ts';
import { isAndroid, isH5, platform, staysInside } from '../../platform/index.ts';
import { NotificationCenter } from '../events/NotificationCenter.ts';
import { state } from '../global/state.ts';
import { KeyedMap, structCallback } from '../lobby_define.ts';
import { convert_gold_tostring, convert_gold_tostring2 } from '../text/moneyText.ts';
import { base64_decode, base64_encode, GBK2UTF8, md5, UTF2UTF8, UTF8, UTF82GBK } from '../text/textCodings.ts';
import { MSG_OK_UNHEARD, MSG_SHOW_LOGON_TYPE_BY_ZTY, MSG_SHOW_SHOP_LAYER } from '../vocabulary/index.ts';
import { downloads } from './downloads.ts';
import { callOn, type Handler, type Target } from './hostAnswer.ts';
import { upload } from './uploads.ts';

export { GBK2UTF8, UTF2UTF8, UTF8, UTF82GBK };

export const MB_OK = 0;
export const MB_OKCANCEL = 1;
export const IDOK = 1;
export const IDCANCEL = 2;

type Outcome = Handler<[code: number, text: string]>;

/** Who waits for the end of a recording. */
export class RecordData {
  ptr_callback_object_finish: Target = null;
  ptr_callback_fun_finish: Outcome = null;
}

/** The recordings under way, by file name. */
export const g_mapRecordData = new KeyedMap<RecordData>();

const SHOP_INVITATIONS = ['请前往商城开通会员享受更多特权', '请前往商城开通年会员享受更多特权'];

/** Whether the shop opens once a box with this text is confirmed. */
export const invitesToShop = (text: string) => SHOP_INVITATIONS.some((invitation) => text.includes(invitation));

/** XORs the first bytes with a key of five, in place. Done twice, it undoes itself. */
function xorWithKey(bytes: Uint8Array | number[], key: ArrayLike<number>, count: number) {
  for (let i = 0; i < count; i += 1) bytes[i] ^= key[i % 5];
}

/** The callback gets nothing where the host has not answered in time. */
const uploadOf =
  (cmd: 'face' | 'voice') =>
  (
    path: string,
    address: string,
    fields: KeyedMap<string>,
    _unused1: unknown,
    _unused2: unknown,
    ptr: Target,
    fun: Handler<[code?: number, text?: string]>,
  ) => {
    if (!isAndroid()) return;
    const json = JSON.stringify({ cmd, ...Object.fromEntries(fields.keys().map((key) => [key, fields.find(key)])) });
    // Of a voice the host tells the file's name, of a face what the service has said.
    const isNamedBy = (text: string) => (cmd === 'voice' ? path.endsWith(`/${text}`) : !text.endsWith('.mp3'));
    void upload(path, address, json, isNamedBy).then((answer) => callOn(ptr, fun, ...answer));
  };

export class class_tools {
  /** The callbacks of the latest native message box, until it is answered. */
  static dialogCallBack: structCallback | null = null;
  /** Whether that box invites the user to the shop. */
  static m_bGoShopLayer = false;
  static readonly base64_chars = 'ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/=';

  static md5 = md5;
  static UTF8 = UTF8;
  static GBK2UTF8 = GBK2UTF8;
  static UTF2UTF8 = UTF2UTF8;
  static UTF82GBK = UTF82GBK;
  static base64_encode = base64_encode;
  static base64_decode = base64_decode;
  static convert_gold_tostring = convert_gold_tostring;
  static convert_gold_tostring2 = convert_gold_tostring2;
  static Makecode = xorWithKey;
  static Cutecode = xorWithKey;
  static showModal = showModal;

  static string_replace_key = (text: string, placeholder: string, replacement: string) =>
    text.replaceAll(placeholder, () => replacement);

  static check_emoji_ios = (text: string) => text;
  static check_emoji_android = (text: string) => text;
  /** Any ASCII character that is no letter or digit. */
  static have_special_characters = (text: string) => /[^0-9A-Za-z\u0080-\uffff]/.test(text);
  static is_phone_characters = (text: string) => /^\d{11}$/.test(text);

  /** Milliseconds since the epoch. */
  static get_current_time = () => now();
  static get_delay = () => Math.floor(state.m_nDelay);
  static get_app_version = () => state._int_game_version;

  /** The host's own dialog. Either callback gets `intParam` and `objParam`. */
  static show_messagebox<Param = null>(
    message: string,
    title: string,
    buttons: number = MB_OK,
    okTarget: Target = null,
    okFn: Handler<[intParam: number, objParam: Param]> = null,
    cancelTarget: Target = null,
    cancelFn: Handler<[intParam: number, objParam: Param]> = null,
    intParam = -1,
    objParam: Param | null = null,
  ) {
    // The host shows no empty box, which would leave the one before unheard.
    if (!isAndroid() || !message) return;
    class_tools.dialogCallBack = Object.assign(new structCallback(), {
      ptr: okTarget,
      fun: okFn,
      ptr2: cancelTarget,
      fun2: cancelFn,
      int_param: intParam,
      ptr_param: objParam,
    });
    class_tools.m_bGoShopLayer = invitesToShop(message);
    AndroidHelper.showDialogEx(message, title, buttons, { ptr: class_tools, fun: class_tools.JavaDialogCallBack });
  }

  static JavaDialogCallBack(answer: string) {
    if (!class_tools.dialogCallBack) {
      if (answer === 'ok') NotificationCenter.postNotification(MSG_OK_UNHEARD);
      return;
    }
    const { ptr, fun, ptr2, fun2, int_param, ptr_param } = class_tools.dialogCallBack;
    const goesToShop = class_tools.m_bGoShopLayer;
    // An older box may still lie below, and its OK must not confirm what has just been refused.
    class_tools.dialogCallBack = null;
    class_tools.m_bGoShopLayer = false;
    if (answer === 'cancel') callOn(ptr2, fun2, int_param, ptr_param);
    if (answer !== 'ok') return;
    callOn(ptr, fun, int_param, ptr_param);
    if (goesToShop) NotificationCenter.postNotification(MSG_SHOW_SHOP_LAYER);
  }

  /** A face picture. */
  static upload_file = uploadOf('face');
  /** A voice message. */
  static upload_file2 = uploadOf('voice');

  /** Ends with code 0 and the saved file's path, or another code and a message for the user. Several may run at once. */
  static download_file(
    address: string,
    relativePath: string,
    process_ptr: Target,
    process_fun: Handler<[percent: number, text: string]>,
    ptr: Target,
    fun: Outcome,
  ) {
    if (!isAndroid()) return;
    // File names are cut from addresses that servers and other players give.
    if (!staysInside(relativePath)) return queueMicrotask(() => callOn(ptr, fun, 1, '无法保存下载的文件'));
    downloads()?.start(address, {
      relativePath,
      onProgress: (...progress) => callOn(process_ptr, process_fun, ...progress),
      onEnd: (...outcome) => callOn(ptr, fun, ...outcome),
    });
  }

  static start_record_voice(file: string) {
    if (!isAndroid()) return;
    g_mapRecordData.add(file, new RecordData());
    AndroidHelper.startRecordVoice(file);
  }

  /** Without a callback the recording is cancelled. */
  static stop_record_voice(file: string, target: Target = null, fn: Outcome = null) {
    if (!isAndroid()) return;
    const recording = g_mapRecordData.find(file);
    if (recording) {
      recording.ptr_callback_object_finish = target;
      recording.ptr_callback_fun_finish = fn;
    }
    AndroidHelper.stopRecordVoice(file, { ptr: class_tools, fun: class_tools.JavaRecordCallback });
  }

  static JavaRecordCallback(file: string, result: string) {
    const recording = g_mapRecordData.find(file);
    callOn(recording?.ptr_callback_object_finish, recording?.ptr_callback_fun_finish, result === 'ok' ? 0 : 1, file);
    g_mapRecordData.remove(file);
  }

  /** Asks which logon button to offer. */
  static check_zyt() {
    if (isAndroid()) AndroidHelper.checkZYT({ ptr: class_tools, fun: class_tools.JavaCheckZYTCallback });
  }

  static JavaCheckZYTCallback(answer: string) {
    console.debug(`JavaCheckZYTCallback, result=${answer}`);
    NotificationCenter.postNotification(MSG_SHOW_LOGON_TYPE_BY_ZTY, answer);
  }

  /** The result is "ok", "cancel" or the authorization code. */
  static login_3rd(kind: string, text1: string, text2: string, ptr: Target, fun: Handler<[result: string]>) {
    AndroidHelper.login3rd(kind, text1, text2, { ptr, fun });
  }

  static open_apk(path: string) {
    AndroidHelper.openAPK(path);
    return true;
  }
}

/** A notice that only the Android host shows. */
export const tell = (text: string) => class_tools.show_messagebox(text, '提示');

/** A notice in the platform's own box. iOS has none. */
export function showModal(text: string, showCancel = false) {
  if (isH5()) platform.alert(text);
  tell(text);
  platform.miniGame?.showModal({ title: '提示', content: text, showCancel }).catch(() => {});
}

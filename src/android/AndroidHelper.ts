/** The script's side of the Android host. Of each kind of request, only the latest caller is answered. */

import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { type Answer, callOn, type Handler, type Target } from '../base/host/hostAnswer.ts';
import { MSG_KEY_BACK_PRESS } from '../base/vocabulary/index.ts';
import { webAddress } from '../engine/webAddress.ts';
import { type AndroidEvents, base64ToBytes, bytesToLatin1, platform } from '../platform/index.ts';

/**
 * The host reports these the other way round, text first and both as text. JavaNativeCallBack
 * swaps them and parses the code.
 */
type Outcome = [code: number, text: string];
type SocketReport = [value: string, id: string];
/**
 * `fun` hears of the connect, `fun2` of received data and `fun3` of the close.
 */
type SocketAnswer = Answer<SocketReport, { id: number; fun2: Handler<SocketReport>; fun3: Handler<SocketReport> }>;

/**
 * One place for each kind of request. A record stays after its answer, so a kind that reports
 * repeatedly, such as the battery, goes on reaching the same caller.
 */
interface Slots {
  dialog?: Answer<[answer: string]>;
  battery?: Answer<[level: string]>;
  pay?: Answer<[result: string, json: string]>;
  /**
   * The target is passed to the handler as an argument too, besides being what it is called on.
   */
  photo?: Answer<[target: never, result: string]>;
  share?: Answer<[result: string]>;
  login?: Answer<[result: string]>;
  record?: Answer<[file: string, result: string]>;
  logonKind?: Answer<[answer: string]>;
  upload?: Answer<Outcome>;
  /**
   * The two process members hear the progress; `fun` hears only the end.
   */
  download?: Answer<Outcome, { process_ptr?: Target; process_fun?: Handler<[percent: number, text: string]> }>;
}

const slots: Slots = {};
/**
 * Kept by connection id, as several sockets can be open at once, unlike the slots with their
 * single caller.
 */
const sockets = new Map<number, SocketAnswer>();
let apkPath = '';

/** The host does not know the page. What stands in braces stays, for the host fills it. */
const absolute = (address: string) => webAddress(address, platform.pageAddress) ?? address;

/** Puts the caller into the slot, and gives the host to be asked. */
function expecting<Kind extends keyof Slots>(kind: Kind, record: Slots[Kind]) {
  // Filled before the host is asked, so that even an immediate answer finds its caller. Without an
  // Android host the record is stored all the same, but the request goes nowhere.
  slots[kind] = record;
  return platform.android;
}

export const AndroidHelper = {
  // Null, not undefined, as long as no photo was ever asked for.
  get s_pfPhotoCallback() {
    return slots.photo ?? null;
  },

  showDialogEx(message: string, title: string, buttons: number, record: Slots['dialog']) {
    // The test comes before `expecting`, for a call that does nothing must not replace the caller
    // who waits. The other guarded requests follow the same order. The host takes the title first.
    if (message) expecting('dialog', record)?.showDialogEx(title, message, buttons);
  },

  /** The picture arrives as "face/temp.jpg" in the writable folder. */
  openGallery(record: Slots['photo']) {
    expecting('photo', record)?.openGallery();
  },

  openCamera(record: Slots['photo']) {
    expecting('photo', record)?.openCamera();
  },

  wxInvite(title: string, description: string, address: string, picture: string, record?: Slots['share']) {
    expecting('share', record)?.wxInvite(title, description, address, picture);
  },

  wxShareImg(path: string, target: string, record: Slots['share']) {
    expecting('share', record)?.wxShareImg(path, target);
  },

  login3rd(kind: string, text1: string, text2: string, record: Slots['login']) {
    expecting('login', record)?.login3rd(kind, text1, text2);
  },

  checkZYT(record: Slots['logonKind']) {
    expecting('logonKind', record)?.checkZYT();
  },

  // No caller is stored at the start; the answer belongs to stopRecordVoice.
  startRecordVoice(file: string) {
    platform.android?.startRecordVoice(file);
  },

  stopRecordVoice(file: string, record: Slots['record']) {
    expecting('record', record)?.stopRecordVoice(file);
  },

  uploadFile(path: string, address: string, json: string, record: Slots['upload']) {
    // Only the web address is made absolute; the path is handed on as it is.
    expecting('upload', record)?.uploadFile(path, absolute(address), json);
  },

  downloadFile(address: string, relativePath: string, record: Slots['download']) {
    expecting('download', record)?.downloadFile(absolute(address), relativePath);
  },

  copyStringToClipboard(text: string) {
    if (text) platform.android?.copyStringToClipboard(text);
  },

  wxOpenCustomerServiceChat(corpId: string, address: string) {
    if (corpId) platform.android?.wxOpenCustomerServiceChat(corpId, address);
  },

  /** The first record of an id stays. */
  setSocketCallback(record: NonNullable<SocketAnswer>) {
    // The id -1 is refused. To give an id a new record, close it first.
    if (record.id !== -1 && !sockets.has(record.id)) sockets.set(record.id, record);
  },

  connect(host: string, port: number, id: number) {
    platform.android?.connect(host, port, id);
  },

  send(base64: string, id: number) {
    platform.android?.send(base64, id);
  },

  /** No report of this connection is passed on any more. */
  close(id: number) {
    // Removed before the host closes, so that a report made during the closing finds no record.
    // The id can then be registered again.
    sockets.delete(id);
    platform.android?.close(id);
  },

  // False without a host. In the same way execSQL gives its failure value, an empty string.
  isConnected: (id: number) => platform.android?.isConnected(id) ?? false,

  /** `values` are bound to the statement's question marks, in order. */
  execSQL: (kind: number, statement = '', keys = '', values: readonly (string | number)[] = []) =>
    platform.android?.execSQL(kind, statement, keys, JSON.stringify(values)) ?? '',

  capture(path: string, flag: number) {
    platform.android?.capture(path, flag);
  },

  setUserInfo(userId: string, appKey: string) {
    // Both are needed; with one missing the host is not told.
    if (userId && appKey) platform.android?.setUserInfo(userId, appKey);
  },

  checkProduct(record: Slots['pay']) {
    // Checking, consuming and paying share the 'pay' slot: starting one while another waits sends
    // both answers to the later caller.
    expecting('pay', record)?.queryPurchases();
  },

  consumeProduct(orderId: string, record: Slots['pay']) {
    if (orderId) expecting('pay', record)?.consumeOwnedPurchase(orderId);
  },

  payMoney(productId: string, order: string, extra: string, channel: string, record: Slots['pay']) {
    if (productId) expecting('pay', record)?.payMoney(productId, order, extra, channel);
  },

  verifyAPK: (path: string) => platform.android?.verifyAPK(path) ?? false,

  // The result is a constant and tells nothing about whether the host opened the file.
  openAPK(path: string) {
    platform.android?.openAPK(path);
    return false;
  },

  /** Who hears the battery level. */
  registerCallback(record: Slots['battery']) {
    // Only stored, since the host reports the level without being asked.
    slots.battery = record;
  },

  // Empty until the host has reported a path by nativeSetApkPath.
  getApkPath: () => apkPath,
};

/** Whether the share that `begin` asks of the host went through. */
export const sharedThrough = (begin: (record: Slots['share']) => void) =>
  new Promise<boolean>((end) => begin({ ptr: AndroidHelper, fun: (result: string) => end(result === 'ok') }));

/**
 * Looks the slot up when the answer comes, not when the request was made, which is why the latest
 * caller hears it.
 */
const answer = (kind: keyof Slots, ...args: unknown[]) => callOn(slots[kind]?.ptr, slots[kind]?.fun, ...args);
const answerPhoto = (result: string) => answer('photo', slots.photo?.ptr, result);
const integer = (text: string) => Number.parseInt(text, 10);

/**
 * Makes one host callback for each of the three handlers. The id comes as text: "900" is parsed to
 * 900 to find its record, and for an unknown or closed id nothing is found to call.
 */
const toSocket = (handler: 'fun' | 'fun2' | 'fun3') => (value: string, id: string) => {
  const record = sockets.get(integer(id));
  callOn(record?.ptr, record?.[handler], value, id);
};

/**
 * What the host calls. Each entry puts the host's arguments into the order its caller expects and
 * passes them to the slot of its kind.
 */
export const JavaNativeCallBack: AndroidEvents = {
  nativeDLCallBack: (level) => answer('battery', level),
  nativeKeyBackPressCallBack: (value) => NotificationCenter.postNotification(MSG_KEY_BACK_PRESS, value),
  // The JSON comes as base64 and is turned into text with one character for each byte.
  nativePayCallBack: (result, base64) => answer('pay', result, bytesToLatin1(base64ToBytes(base64))),
  nativeDialogCallBack: (result) => answer('dialog', result),
  nativePhotoCallBack: answerPhoto,
  nativeCameraCallBack: answerPhoto,
  nativeWXCallBack: (result) => answer('share', result),
  nativeLoginCallBack: (result) => answer('login', result),
  nativeRecordCallBack: (file, result) => answer('record', file, result),
  nativeCheckZYTCallBack(result) {
    console.debug(`JavaCheckZYTCallback, result=${result}`);
    answer('logonKind', result);
  },
  nativeUploadCallBack: (text, code) => answer('upload', integer(code), text),
  nativeDownloadCallBack: (text, code) => answer('download', integer(code), text),
  // Goes to the process members of the download's record, so that `fun` is not called before the
  // end.
  nativeDownloadProcessCallBack: (text, percent) =>
    callOn(slots.download?.process_ptr, slots.download?.process_fun, integer(percent), text),
  // Nobody waits for this report; the entry is there because AndroidEvents lists it.
  nativePlaySoundCallBack() {},
  native_socket_on_connect: toSocket('fun'),
  native_socket_on_receive: toSocket('fun2'),
  native_socket_on_close: toSocket('fun3'),
  nativeSetApkPath(path) {
    apkPath = path;
  },
};

// Put on the global object under its own name, where it can be reached without an import. Loading
// this module is what makes the callbacks available.
globalThis.JavaNativeCallBack = JavaNativeCallBack;

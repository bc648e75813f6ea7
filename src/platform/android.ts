/** The driver of the Android build: the host's methods and the events that it sends back. */
import { type HostValue, NativePlatform } from './native.ts';
import { Updater, type UpdaterOptions } from './updater.ts';

/**
 * Five of these answer on the spot: `getWxSharePath`, `isConnected`, `execSQL`, `verifyAPK` and
 * `genDeviceID`. The others return nothing, so a caller cannot take their return for success;
 * outcomes have to come by another way, such as `AndroidEvents`.
 */
export interface AndroidMethods {
  showDialogEx(title: string, message: string, buttons: number): void;
  openGallery(): void;
  openCamera(): void;
  wxInvite(title: string, description: string, address: string, picture: string): void;
  wxShareImg(path: string, target: string): void;
  getWxSharePath(relativePath: string): string;
  wxOpenCustomerServiceChat(corpId: string, address: string): void;
  login3rd(kind: string, text1: string, text2: string): void;
  checkZYT(): void;
  startRecordVoice(file: string): void;
  stopRecordVoice(file: string): void;
  uploadFile(path: string, address: string, json: string): void;
  downloadFile(address: string, relativePath: string): void;
  copyFile(source: string, target: string): void;
  copyStringToClipboard(text: string): void;
  /**
   * The `id` is a number here but a text in the socket events, so whoever matches the two must
   * convert one of them.
   */
  connect(host: string, port: number, id: number): void;
  /**
   * The bytes travel as Base64 because the method takes a text; `native_socket_on_receive` has the
   * same form.
   */
  send(base64: string, id: number): void;
  close(id: number): void;
  isConnected(id: number): boolean;
  /** `values` is the JSON list of what is bound to the statement's question marks. */
  execSQL(kind: number, statement: string, keys: string, values: string): string;
  capture(path: string, flag: number): void;
  setUserInfo(userId: string, appKey: string): void;
  payMoney(productId: string, order: string, extra: string, channel: string): void;
  queryPurchases(): void;
  consumeOwnedPurchase(orderId: string): void;
  /** Whether the file is a package of this application, signed with the certificate of the running one. */
  verifyAPK(path: string): boolean;
  openAPK(path: string): void;
  genDeviceID(): string;
}

/** The functions of the global `JavaNativeCallBack`, which the host calls by name, always with texts. */
export interface AndroidEvents {
  nativeDLCallBack(level: string): void;
  nativeKeyBackPressCallBack(value: string): void;
  nativePayCallBack(result: string, base64: string): void;
  nativeDialogCallBack(answer: string): void;
  nativePhotoCallBack(result: string): void;
  nativeCameraCallBack(result: string): void;
  nativeWXCallBack(result: string): void;
  nativeLoginCallBack(result: string): void;
  nativeRecordCallBack(file: string, result: string): void;
  nativeCheckZYTCallBack(answer: string): void;
  /**
   * The code comes second here and in `nativeDownloadCallBack`, but first in the socket events.
   * Both arguments are texts, so the compiler does not notice a swap. A code of "0" is a text too
   * and counts as true until it is converted.
   */
  nativeUploadCallBack(text: string, code: string): void;
  nativeDownloadCallBack(text: string, code: string): void;
  nativeDownloadProcessCallBack(text: string, percent: string): void;
  nativePlaySoundCallBack(): void;
  native_socket_on_connect(code: string, id: string): void;
  native_socket_on_receive(base64: string, id: string): void;
  native_socket_on_close(code: string, id: string): void;
  nativeSetApkPath(path: string): void;
}

declare global {
  // It must be `var`: a `let` or `const` would not be typed as a property of `globalThis`. It is
  // `undefined` until something assigns it.
  var JavaNativeCallBack: AndroidEvents | undefined;
}

const application = ['application'] as const;
/**
 * `as const` keeps the exact word in the type, where a plain array would widen to `string[]`. Note
 * that `isConnected` is bound here, though `connect`, `send` and `close` belong to `application`.
 */
const activity = ['activity'] as const;

export class AndroidPlatform extends NativePlatform {
  override readonly kind = 'android';

  /**
   * The table holds only where each method is found. The signatures come from `AndroidMethods`,
   * which is gone at run time, so a change there has to be matched by the host.
   */
  readonly android = this.bind<AndroidMethods>({
    showDialogEx: application,
    openGallery: application,
    openCamera: application,
    wxInvite: application,
    wxShareImg: application,
    getWxSharePath: application,
    wxOpenCustomerServiceChat: application,
    login3rd: application,
    checkZYT: application,
    startRecordVoice: application,
    stopRecordVoice: application,
    uploadFile: application,
    downloadFile: application,
    copyFile: application,
    copyStringToClipboard: application,
    connect: application,
    send: application,
    close: application,
    setUserInfo: application,
    payMoney: application,
    verifyAPK: application,
    openAPK: application,
    genDeviceID: application,
    isConnected: activity,
    execSQL: activity,
    capture: activity,
    queryPurchases: activity,
    consumeOwnedPurchase: activity,
  });

  /** Every start creates the tables, also those that are there. */
  protected override mayFail(method: string, [, statement]: HostValue[]) {
    // Skips the first argument, `kind`, and tests the statement. The match is strict: "create
    // table a" may fail, but "CREATE TABLE a" or one with a leading space may not.
    return method === 'execSQL' && /^create /.test(String(statement));
  }

  createUpdater(options: UpdaterOptions) {
    return new Updater(this, options);
  }
}

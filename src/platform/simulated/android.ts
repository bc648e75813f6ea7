/** A simulated Android host. */
import { now } from '../../engine/component.ts';
import type { AndroidEvents, AndroidMethods } from '../android.ts';
import { screenshot } from '../screenshot.ts';
import { APP_CERTIFICATE, isSignedWith } from './appPackage.ts';
import type { HostDatabase } from './database.ts';
import type { Device } from './device.ts';
import { sampleVoice } from './media.ts';
import { SimulatedHost } from './nativeHost.ts';
import { Purchases } from './purchases.ts';
import { TcpSockets } from './tcp.ts';
import { downloadFile, uploadFile } from './transfers.ts';

/**
 * The methods that the client calls on the host class `activity`; the others belong to
 * `application`. Both tables below are typed from this union, so a method moved to the other class
 * must change here too.
 */
type ActivityMethod = 'isConnected' | 'execSQL' | 'capture' | 'queryPurchases' | 'consumeOwnedPurchase';

/**
 * Calls come in through the tables in `classes`, and answers that take time go back through `tell`
 * to the callbacks of `script`. `device.fails` is asked by method name, so a test can plan the
 * failure of a single method.
 */
export class SimulatedAndroid extends SimulatedHost<AndroidEvents> {
  readonly system = 'android';
  private readonly sockets = new TcpSockets(this.device, this.tell);
  private readonly purchases = new Purchases(this.device, this.tell);
  /** When each recording under way began, by file name. */
  private readonly recordings = new Map<string, number>();

  constructor(
    device: Device,
    private readonly database: HostDatabase,
  ) {
    super(device);
    // Paths that the client stored before a restart apply again to the new host. With nothing
    // stored the list is empty.
    device.files.searchPaths = JSON.parse(device.storage.get('HotUpdateSearchPaths') ?? '[]');
    device.atEnd(() => database.close());
    device.screen.show({ kind: 'key', actions: { 返回键: () => this.pressBack() } });
  }

  /**
   * A getter, so that each use finds the global as it is then, even if the client set it after
   * this host was built.
   */
  protected get script() {
    return globalThis.JavaNativeCallBack;
  }

  pressBack() {
    this.tell((script) => script.nativeKeyBackPressCallBack('back'));
  }

  /** From 0 to 1. */
  reportBattery(level: number) {
    this.tell((script) => script.nativeDLCallBack(`${level}`));
  }

  private readonly application: Omit<AndroidMethods, ActivityMethod> = {
    // Without `buttons` there is only 确定 to press. The client hears `ok` or `cancel`, not the
    // label.
    showDialogEx: async (title, message, buttons) => {
      const answer = await this.device.screen.ask(title, message, {
        ...(buttons ? { 取消: 'cancel' } : {}),
        确定: 'ok',
      });
      this.tell((script) => script.nativeDialogCallBack(answer));
    },
    openGallery: async () => {
      const result = this.keepPhoto(await this.device.photo('openGallery', 'album'));
      this.tell((script) => script.nativePhotoCallBack(result));
    },
    openCamera: async () => {
      const result = this.keepPhoto(await this.device.photo('openCamera', 'camera'));
      this.tell((script) => script.nativeCameraCallBack(result));
    },

    wxInvite: (title, description, address, picture) =>
      this.share('wxInvite', [title, description, address].join('\n'), picture),
    // A missing picture is answered with `fail` at once, and no share is offered.
    wxShareImg: (path, target) => {
      if (this.files.exists(path)) void this.share('wxShareImg', target === '0' ? '图片' : '朋友圈图片', path);
      else this.tell((script) => script.nativeWXCallBack('fail'));
    },
    getWxSharePath: (relativePath) => `${this.files.writablePath}shared/${relativePath}`,
    wxOpenCustomerServiceChat: (_corpId, address) => {
      if (!this.device.fails('wxOpenCustomerServiceChat')) this.device.open(address);
    },
    // The code is made only after consent. Every other outcome is told as `cancel`, so the client
    // cannot tell a failure from a refusal.
    login3rd: async () => {
      const outcome = await this.device.consent('login3rd', '授权登录', '允许游戏使用你的账号登录？');
      this.tell((script) => script.nativeLoginCallBack(outcome === 'ok' ? this.device.loginCode() : 'cancel'));
    },
    // Failing stands for a phone without the chat app, where the phone-number logon is offered.
    checkZYT: () => {
      const answer = this.device.fails('checkZYT') ? '1' : '0';
      this.tell((script) => script.nativeCheckZYTCallBack(answer));
    },

    // A planned failure is not told here. It leaves no start time, so `stopRecordVoice` finds none
    // and answers `fail`.
    startRecordVoice: (file) => {
      if (!this.device.fails('startRecordVoice')) this.recordings.set(file, now());
    },
    stopRecordVoice: (file) => {
      const result = this.saveRecording(file) ? 'ok' : 'fail';
      this.tell((script) => script.nativeRecordCallBack(file, result));
    },

    uploadFile: (path, address, json) => uploadFile(this.device, this.tell, path, address, json),
    downloadFile: (address, relativePath) => downloadFile(this.device, this.tell, address, relativePath),
    // Nothing is told in either case: after a failure the target is simply not written.
    copyFile: (source, target) => {
      const bytes = this.files.read(source);
      if (bytes && !this.device.fails('copyFile')) this.files.write(target, bytes);
    },
    copyStringToClipboard: (text) => this.device.copy('copyStringToClipboard', text),

    // The host name is ignored; the port and the client's id are all that the sockets get.
    connect: (_host, port, id) => this.sockets.connect(port, id),
    send: (base64, id) => this.sockets.send(base64, id),
    close: (id) => this.sockets.close(id),

    // The payer is kept between calls, as `payMoney` passes none.
    setUserInfo: (userId, appKey) => {
      this.purchases.payer = { userId, appKey };
    },
    payMoney: (productId, order, _extra, channel) => this.purchases.pay(productId, order, channel),

    verifyAPK: (path) => isSignedWith(APP_CERTIFICATE, this.files.read(path)),
    openAPK: async (path) => {
      // The file is checked first, so nobody is asked about an update that is not there. A missing
      // file and a refusal both end without a callback.
      if (!this.files.exists(path) || (await this.device.consent('openAPK', '安装', '安装这个更新？')) !== 'ok') return;
      this.device.open(path);
      this.tell((script) => script.nativeSetApkPath(path));
    },
    genDeviceID: () => (this.device.fails('genDeviceID') ? '' : this.device.id),
  };

  private readonly activity: Pick<AndroidMethods, ActivityMethod> = {
    isConnected: (id) => this.sockets.isConnected(id),
    execSQL: (...call) => (this.device.fails('execSQL') ? '' : this.database.execute(...call)),
    capture: (path) => {
      // The toast below appears only when the picture was really written; a planned failure takes
      // no picture at all.
      if (this.device.fails('capture') || !this.files.write(path, screenshot())) return;
      this.device.screen.toast('已保存截图'); // the client leaves it to the host to say so
    },
    queryPurchases: () => this.purchases.query(),
    consumeOwnedPurchase: (orderId) => this.purchases.consume(orderId),
  };

  /**
   * Must stay below both tables: fields are set from top to bottom, and further up these would
   * still be undefined.
   */
  protected readonly classes = { application: this.application, activity: this.activity };

  private keepPhoto(photo: Uint8Array | null) {
    // Null, when no photo was given, and a failed write both become `cancel`. Gallery and camera
    // share this one file, so a new photo replaces the one before.
    return photo && this.files.write(`${this.files.writablePath}face/temp.jpg`, photo) ? 'ok' : 'cancel';
  }

  private async share(method: string, title: string, imageUrl: string) {
    const outcome = await this.device.share(method, { title, imageUrl });
    this.tell((script) => script.nativeWXCallBack(outcome));
  }

  private saveRecording(file: string) {
    const began = this.recordings.get(file);
    // Forgotten before the failure is considered, so a second stop of the same file gives false,
    // whatever became of the first.
    this.recordings.delete(file);
    // Compared with undefined, because a recording may have begun at time 0.
    if (began === undefined || this.device.fails('stopRecordVoice')) return false;
    // The length is the time between the two calls: begun at 2 and stopped at 5, the sample is
    // made for 3.
    return this.files.write(`${this.files.writablePath}voice/${file}`, sampleVoice(now() - began));
  }
}

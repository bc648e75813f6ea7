/** A simulated mini-game runtime. */
import { setBackground } from '../../engine/app.ts';
import { preloadScene } from '../../engine/index.ts';
import { bytesToBase64 } from '../bytes.ts';
import type { LaunchOptions, MiniGameRuntime, RewardedVideo, ScreenBox, ShareCard, UserProfile } from '../miniGame.ts';
import { screenshotOfBox } from '../screenshot.ts';
import { openWebSocket } from '../socket.ts';
import type { HttpRequest, KeyValueStorage, Socket, SocketEvents } from '../types.ts';
import { type Device, randomHex } from './device.ts';
import { insist, recommendPage, recorder, rewardedVideo, tempFile } from './miniGameWidgets.ts';
import type { Overlay } from './screen.ts';
import { formUpload } from './transfers.ts';

/**
 * The type of a runtime method's first parameter, so the destructured arguments below follow the
 * interface without repeating it.
 */
type First<Name extends keyof MiniGameRuntime> = MiniGameRuntime[Name] extends (first: infer Argument) => unknown
  ? Argument
  : never;

/**
 * A repeated key keeps its last value: "a=1&a=2" gives { a: '2' }. No query gives an empty object.
 */
const optionsOf = (query = ''): LaunchOptions => ({ query: Object.fromEntries(new URLSearchParams(query)) });

/**
 * Plays the runtime for the mini-game driver. The device decides how calls end: attempt covers
 * those in which the user has no say, agree those in which the user does, and insist turns a bad
 * outcome into a thrown failure. Grants and shared cards live on the device and outlast this
 * object, while sockets, videos, listeners and loaded subpackages belong to one run.
 */
export class SimulatedMiniGame implements MiniGameRuntime {
  system: MiniGameRuntime['system'] = 'android';
  readonly storage: KeyValueStorage;

  private readonly subpackages = new Set<string>();
  private readonly showListeners = new Set<(options: LaunchOptions) => void>();
  private readonly sockets = new Set<Socket>();
  private readonly videos = new Map<string, RewardedVideo>();
  private readonly recorder;
  private menuCard: (() => ShareCard) | null = null;
  private withShareTicket = false;

  private readonly keys: Overlay = {
    kind: 'menu',
    actions: { 转发: () => this.shareFromMenu(), 打开卡片: () => this.openCard(this.device.shared.at(-1)) },
  };

  constructor(
    private readonly device: Device,
    private readonly launchQuery = '',
  ) {
    const { storage } = device;
    // Only writing can be made to fail. It throws before the device's storage is touched, so the
    // old value stays.
    this.storage = {
      get: (key) => storage.get(key),
      remove: (key) => storage.remove(key),
      keys: () => storage.keys(),
      set: (key, value) => {
        this.attempt('setStorage');
        storage.set(key, value);
      },
    };
    this.recorder = recorder(device);
    // The device outlives this run, so sockets left open would go on delivering events to an ended
    // application.
    device.atEnd(() => {
      for (const socket of this.sockets) socket.close();
    });
  }

  get files() {
    return this.device.files;
  }

  /** The user taps a card in a chat, and the running game comes to the front with its query. */
  openCard(card?: ShareCard) {
    // Goes through a copy, so a listener that adds or removes listeners does not change the round
    // in progress.
    for (const listener of [...this.showListeners]) listener(optionsOf(card?.query));
  }

  connectSocket(address: string, events: SocketEvents): Socket {
    // A planned failure swaps the address instead of throwing, so the caller is handed a socket in
    // both cases.
    const socket = openWebSocket(this.device.fails('connectSocket') ? 'unreachable:' : address, {
      ...events,
      // Stands after the spread to replace the caller's close, which it then calls itself. It must
      // not run before openWebSocket has returned, because the socket constant has no value until
      // then.
      close: (event) => {
        this.sockets.delete(socket);
        events.close(event);
      },
    });
    this.sockets.add(socket);
    return socket;
  }

  request(request: HttpRequest) {
    return this.device.request('request', request);
  }

  async uploadFile({ url, filePath, name, formData }: First<'uploadFile'>) {
    const bytes = this.files.read(filePath);
    // A missing file sends no request and ends as a failure, like any status other than 200. An
    // empty file is still sent.
    const reply = bytes && (await this.device.request('uploadFile', formUpload(url, formData, name, filePath, bytes)));
    insist('uploadFile', reply?.status === 200);
  }

  async login() {
    this.attempt('login');
    return this.device.loginCode();
  }

  async getSetting() {
    this.attempt('getSetting');
    return this.device.recall<Record<string, boolean>>('scopes', {});
  }

  async getUserInfo() {
    // The grant is checked first, so a call without it leaves a planned getUserInfo failure for a
    // later call.
    insist('getUserInfo', this.profileGranted && !this.device.fails('getUserInfo'));
    return this.profile();
  }

  createUserInfoButton(_image: string, box: ScreenBox) {
    const { screen } = this.device;
    const listeners: ((profile: UserProfile | null) => void)[] = [];
    // A user who has already agreed is not asked again. A refusal reaches the listeners as null
    // and leaves the button up for another tap.
    const tap = async () => {
      const granted =
        this.profileGranted || (await this.device.consent('authorize', '授权', '允许获取你的昵称？')) === 'ok';
      if (granted) this.device.keep('scopes', { 'scope.userInfo': true });
      for (const listener of listeners) listener(granted ? this.profile() : null);
    };
    const button: Overlay = { kind: 'button', box, actions: { 授权登录: tap } };
    screen.show(button);
    return {
      onTap: (listener: (typeof listeners)[number]) => listeners.push(listener),
      show: () => screen.show(button),
      hide: () => screen.hide(button),
      destroy: () => screen.hide(button),
    };
  }

  async showModal({ title, content, showCancel }: First<'showModal'>) {
    this.attempt('showModal');
    return this.device.screen.ask(title, content, { ...(showCancel ? { 取消: false } : {}), 确定: true });
  }

  showToast({ title, duration }: First<'showToast'>) {
    this.device.screen.toast(title, duration);
  }

  showShareMenu({ withShareTicket }: First<'showShareMenu'>) {
    // Read when a later shareAppMessage succeeds, so it decides whether that share returns a
    // ticket.
    this.withShareTicket = withShareTicket;
    this.device.screen.show(this.keys);
  }

  onShareAppMessage(provider: () => ShareCard) {
    this.menuCard = provider;
  }

  async shareAppMessage(card: ShareCard) {
    insist('shareAppMessage', await this.device.share('shareAppMessage', card));
    return this.withShareTicket ? { shareTickets: [randomHex(8)] } : {};
  }

  getLaunchOptions() {
    return optionsOf(this.launchQuery);
  }

  onShow(listener: First<'onShow'>) {
    this.showListeners.add(listener);
  }

  offShow(listener: First<'onShow'>) {
    this.showListeners.delete(listener);
  }

  async openCustomerServiceConversation({ sessionFrom }: First<'openCustomerServiceConversation'>) {
    // A refusal throws here, before anything is opened.
    await this.agree('openCustomerServiceConversation', '客服', '即将进入客服会话');
    // The service answers a conversation about an order with the link to its pay page.
    const order = /"OrderId":"(\w+)"/.exec(sessionFrom)?.[1];
    // The text {"OrderId":"A17"} leads to /PaySite/weixinPay?orderid=A17 on the page's own server.
    // The pattern admits word characters only, so the number needs no escaping in the address.
    if (order) void this.device.browse(new URL(`/PaySite/weixinPay?orderid=${order}`, this.device.pageAddress).href);
    else this.device.open(`service:${sessionFrom}`);
  }

  async navigateToMiniProgram({ appId, path }: First<'navigateToMiniProgram'>) {
    await this.agree('navigateToMiniProgram', '跳转', '即将打开另一个小程序');
    this.device.open(`${appId}/${path}`);
    // Not awaited: the caller has its answer as soon as the other program opens, not when the user
    // returns.
    void this.visitProgram(appId);
  }

  /** The game waits in the background until the user comes back. */
  private async visitProgram(appId: string) {
    setBackground(true);
    // The background state belongs to the engine, not to this object, so an application that ends
    // during the visit must not leave it set for the next start.
    this.device.atEnd(() => setBackground(false));
    await this.device.screen.ask('另一个小程序', `正在体验 ${appId}`, { 返回游戏: true });
    setBackground(false);
    // Coming back counts as being shown, with an empty query because no card was tapped.
    this.openCard();
  }

  createRecommendPage() {
    return recommendPage(this.device);
  }

  createRewardedVideoAd(adUnitId: string) {
    // One video for each ad unit: asking again gives the same object with its listeners and loaded
    // state, and does not trigger another first load.
    const video = this.videos.get(adUnitId) ?? rewardedVideo(this.device);
    this.videos.set(adUnitId, video);
    return video;
  }

  async requestItemPayment(order: First<'requestItemPayment'>) {
    insist('requestItemPayment', await this.device.pay('requestItemPayment', '确认购买？', 'runtime', order));
  }

  async checkPaymentSupport() {
    return !this.device.fails('checkPaymentSupport');
  }

  getRecorder() {
    return this.recorder;
  }

  async canvasToTempFile(box: ScreenBox, size?: { width: number; height: number }) {
    this.attempt('canvasToTempFile');
    return tempFile(this.device, 'jpg', screenshotOfBox(box, size));
  }

  async saveImageToPhotosAlbum(filePath: string) {
    await this.agree('saveImageToPhotosAlbum', '相册', '允许保存图片到相册？');
    const picture = this.files.read(filePath);
    // Consent comes first, so a missing file is noticed only after the user has agreed.
    insist('saveImageToPhotosAlbum', picture !== null);
    if (picture) this.device.album.push(picture);
  }

  /** The package "Game106" is the code and the pictures of the scene "GameScene106". */
  async loadSubpackage(name: string) {
    // A package that is already loaded returns before attempt and so uses up no planned outcome.
    if (this.subpackages.has(name)) return;
    this.attempt('loadSubpackage');
    // Both "Game106" and "GameScene106" become "GameScene106".
    const scene = `GameScene${name.replace(/^Game(Scene)?/, '')}`;
    // The error arrives as the promise's value. The name is recorded only after success, so a
    // failed package can be requested again.
    const error = await new Promise((done) => preloadScene(scene, undefined, done));
    insist('loadSubpackage', !error);
    this.subpackages.add(name);
  }

  restart() {
    this.device.end('restart');
  }

  quit() {
    this.device.end('quit');
  }

  private get profileGranted() {
    return this.device.recall<Record<string, boolean>>('scopes', {})['scope.userInfo'] === true;
  }

  /** Its "encrypted" data is the Base64 of a JSON text, which the local server can read. */
  private profile(): UserProfile {
    const { openId } = this.device;
    // Uses the first four digits of the device id: an id starting 3fa9 gives 牌友3fa9, the same on
    // every start.
    const nickName = `牌友${openId.slice(1, 5)}`;
    const encryptedData = bytesToBase64(new TextEncoder().encode(JSON.stringify({ openId, nickName })));
    // Sixteen random hex characters, 24 once in Base64, and new on each call.
    return { nickName, encryptedData, iv: btoa(randomHex(8)) };
  }

  private shareFromMenu() {
    // The provider is asked at the moment of the tap, so the card shows the game's state then. The
    // outcome is dropped, since no caller waits for it.
    if (this.menuCard) void this.device.share('shareAppMessage', this.menuCard());
  }

  private attempt(method: string) {
    // Uses up one planned outcome. Here even a planned "cancel" counts as a plain failure with
    // code -1.
    insist(method, !this.device.fails(method));
  }

  private async agree(method: string, title: string, text: string) {
    // Keeps the difference between a user who cancels, code -2, and a call that fails, code -1.
    insist(method, await this.device.consent(method, title, text));
  }
}

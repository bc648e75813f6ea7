/** The driver of the mini-game build, and the services of the chat platform's runtime. */
import type { ScreenBox } from '../engine/overlay.ts';
import type { Files, HttpReply, HttpRequest, KeyValueStorage, Socket, SocketEvents } from './types.ts';
import { WebPlatform } from './web.ts';

/** What the runtime's promises reject with, also when the user cancels. */
export interface RuntimeFailure extends Error {
  code: number;
}

export type { ScreenBox };

export interface UserProfile {
  nickName: string;
  encryptedData: string;
  iv: string;
}

/** The runtime's own button over the game: only a tap on it may ask for the user's profile. */
export interface UserInfoButton {
  /** The profile is null when the user refuses. */
  onTap(listener: (profile: UserProfile | null) => void): void;
  show(): void;
  hide(): void;
  destroy(): void;
}

export interface ShareCard {
  title: string;
  imageUrl?: string;
  /** Becomes the launch query of whoever opens the card. */
  query?: string;
}

export interface LaunchOptions {
  query: Record<string, string | undefined>;
}

interface ServiceConversation {
  sessionFrom: string;
  showMessageCard?: boolean;
  sendMessageTitle?: string;
  sendMessageImg?: string;
}

export interface RewardedVideo {
  load(): Promise<void>;
  /** Rejects when no video is loaded. */
  show(): Promise<void>;
  onClose(listener: (result?: { isEnded: boolean }) => void): void;
  offClose(listener: (result?: { isEnded: boolean }) => void): void;
}

export interface RecommendPage {
  load(openLink: string): Promise<void>;
  show(): Promise<void>;
  onShow(listener: () => void): void;
  onDestroy(listener: (followed: boolean) => void): void;
}

interface RecorderOptions {
  /** Milliseconds after which the recording stops by itself. */
  duration: number;
  sampleRate: number;
  numberOfChannels: number;
  encodeBitRate: number;
  format: string;
}

export interface Recorder {
  start(options: RecorderOptions): void;
  /** Also calls off a recording that still waits for the user's leave, or it would begin after the button's release. */
  stop(): void;
  /** Replaces the listener before. */
  onStop(listener: (tempFilePath: string) => void): void;
}

/** The runtime publishes this as the global `miniGameRuntime` before the client's code runs. */
export interface MiniGameRuntime {
  readonly system: 'android' | 'ios';
  readonly storage: KeyValueStorage;
  readonly files: Files;

  connectSocket(address: string, events: SocketEvents): Socket;
  request(request: HttpRequest): Promise<HttpReply>;
  /** Rejects unless the answer is a 200: the chat app's own takes any answer for a success. */
  uploadFile(upload: { url: string; filePath: string; name: string; formData: Record<string, string> }): Promise<void>;

  /** A fresh one-time login code. */
  login(): Promise<string>;
  /** The scopes that the user has granted, such as "scope.userInfo". */
  getSetting(): Promise<Record<string, boolean>>;
  getUserInfo(): Promise<UserProfile>;
  createUserInfoButton(image: string, box: ScreenBox): UserInfoButton;

  /** True for OK. */
  showModal(box: { title: string; content: string; showCancel: boolean }): Promise<boolean>;
  showToast(toast: { title: string; icon?: 'success' | 'none'; duration: number }): void;

  showShareMenu(menu: { withShareTicket: boolean; menus: string[] }): void;
  /** Asked for a card whenever the user shares from the runtime's own menu. */
  onShareAppMessage(provider: () => ShareCard): void;
  /** Once it resolves, the card counts as sent: the chat app tells nobody. There are tickets when it went to a group. */
  shareAppMessage(card: ShareCard): Promise<{ shareTickets?: string[] }>;
  getLaunchOptions(): LaunchOptions;
  /** Tells of every return, but of a card only once: the chat app repeats the last one each time. */
  onShow(listener: (options: LaunchOptions) => void): void;
  offShow(listener: (options: LaunchOptions) => void): void;

  openCustomerServiceConversation(conversation: ServiceConversation): Promise<void>;
  navigateToMiniProgram(target: { appId: string; path: string; envVersion: string }): Promise<void>;
  /** Older runtimes lack it. */
  createRecommendPage?(): RecommendPage;
  /** The same object for the same unit. */
  createRewardedVideoAd(adUnitId: string): RewardedVideo;
  requestItemPayment(order: { signData: string; paySig: string; signature: string }): Promise<void>;
  /** Older runtimes lack it. */
  checkPaymentSupport?(): Promise<boolean>;

  getRecorder(): Recorder;
  /** Photographs a box of the screen, at its own size or another; gives the file's path. */
  canvasToTempFile(box: ScreenBox, size?: { width: number; height: number }): Promise<string>;
  saveImageToPhotosAlbum(filePath: string): Promise<void>;

  loadSubpackage(name: string): Promise<void>;
  restart(): void;
  quit(): void;
}

export class MiniGamePlatform extends WebPlatform {
  override readonly kind = 'minigame';

  constructor(
    readonly miniGame: MiniGameRuntime,
    pageAddress?: string,
  ) {
    super({ pageAddress, storage: miniGame.storage, files: miniGame.files });
  }

  override openSocket(address: string, events: SocketEvents) {
    return this.miniGame.connectSocket(address, events);
  }

  override request(request: HttpRequest) {
    return this.miniGame.request(request);
  }

  override loadSubpackage(name: string) {
    return this.miniGame.loadSubpackage(name);
  }

  override restart() {
    this.miniGame.restart();
  }

  override quit() {
    this.miniGame.quit();
  }
}

/** What the client may ask of the place where it runs. */
import type { PageOpener } from '../engine/webView.ts';
import type { AndroidMethods } from './android.ts';
import type { IosMethods } from './ios.ts';
import type { MiniGameRuntime } from './miniGame.ts';
import type { Updater, UpdaterOptions } from './updater.ts';

export type PlatformKind = 'web' | 'android' | 'ios' | 'minigame';

/** Texts under keys, kept over a restart. */
export interface KeyValueStorage {
  get(key: string): string | null;
  /** Throws when the host refuses the write. */
  set(key: string, value: string): void;
  remove(key: string): void;
  keys(): string[];
}

/** The host's files, by full path. A write makes the folders that it needs. */
export interface Files {
  /** The application's own folder, ending in "/". */
  readonly writablePath: string;
  /** Folders in which a relative path is looked for, the first that has it winning. */
  searchPaths: string[];
  exists(path: string): boolean;
  read(path: string): Uint8Array | null;
  /** False when the file could not be written. */
  write(path: string, bytes: Uint8Array): boolean;
  remove(path: string): void;
}

export interface SocketEvents {
  open(event: unknown): void;
  /** A text message arrives as a string, a binary one as an `ArrayBuffer`. */
  message(data: string | ArrayBuffer): void;
  /** Also a failed attempt. An error and the close after it come as two calls. */
  close(event: unknown): void;
}

export interface Socket {
  send(bytes: Uint8Array): void;
  close(): void;
}

export interface HttpRequest {
  /** An http(s) address, or one relative to the page. */
  url: string;
  method?: 'GET' | 'POST' | 'PUT';
  headers?: Record<string, string>;
  body?: string | Uint8Array | FormData;
  /** Milliseconds until the request is given up. */
  timeout?: number;
  /** Bytes so far, and in all (0 when the server does not say). */
  progress?(loaded: number, total: number): void;
}

export interface HttpReply {
  /** 0 when no whole answer came. */
  status: number;
  timedOut: boolean;
  bytes: Uint8Array;
  readonly text: string;
}

/** The microphone, from the player's grant until `close`. */
export interface Capture {
  /** Hands over blocks of samples at `CAPTURE_RATE`. A mono microphone fills both channels. */
  start(take: (left: Float32Array, right: Float32Array) => void): void;
  close(): void;
}

export interface Platform {
  readonly kind: PlatformKind;
  /** What relative addresses are resolved against. A headless client sets it to its server. */
  pageAddress: string;
  readonly storage: KeyValueStorage;
  readonly files: Files;

  /** The methods of the Android host; only there. Requests with an answer go through `AndroidHelper`. */
  readonly android?: AndroidMethods;
  /** The methods of the iOS host; only there. Photo requests go through `IosHelper`. */
  readonly ios?: IosMethods;
  /** The services of the mini-game runtime; only there. */
  readonly miniGame?: MiniGameRuntime;

  openSocket(address: string, events: SocketEvents): Socket;
  /** Direct HTTP. It never rejects. */
  request(request: HttpRequest): Promise<HttpReply>;

  /** Asks for the microphone, and rejects when that is refused. Missing where the browser cannot capture. */
  openMicrophone?: () => Promise<Capture>;

  /** Opens the browser's file chooser, inside a tap. `done` gets a data address; the result takes the chooser away. */
  choosePicture(done: (address: string) => void): { remove(): void } | undefined;

  /** The host's own web view; only on Android and iOS. */
  readonly openPage?: PageOpener;
  /** The browser's own notice box. */
  alert(text: string): void;
  /** Copies on the web page, which allows it only inside a tap. */
  copyText(text: string): boolean;
  /**
   * Opens a browser window; without an address a blank one, to be sent somewhere later. Gives null where there can be no
   * second window, as in many applications' web views, and no blank one on touch devices: `navigate` then shows the page
   * in the game's place.
   */
  openWindow(address?: string): Window | null;
  /** Puts a web page in the game's place, from which the way back leads into the game, or opens another application. */
  navigate(address: string): void;

  /** Hot update; only on Android. */
  createUpdater?(options: UpdaterOptions): Updater;
  /** Makes a game's files available. Outside the mini-game runtime they always are. */
  loadSubpackage(name: string): Promise<void>;
  /** Returns at once. The web page goes on until its server answers, and then asks whether this is still wanted. */
  restart(isWanted?: () => boolean): void;
  quit(): void;
}

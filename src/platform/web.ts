/** The driver of the web page. In Node it drives a headless client; the other drivers start from it. */
import { isTouchDevice } from '../engine/lying.ts';
import { webAddress } from '../engine/webAddress.ts';
import { keepFirstVisit, leavePage } from './back.ts';
import { chooseFile } from './fileChooser.ts';
import { MemoryFiles } from './files.ts';
import { fetchReply } from './http.ts';
import { openMicrophone } from './microphone.ts';
import { openWebSocket } from './socket.ts';
import { pageStorage } from './storage.ts';
import type { Files, HttpRequest, KeyValueStorage, Platform, PlatformKind, SocketEvents } from './types.ts';

export interface Surroundings {
  pageAddress?: string;
  storage?: KeyValueStorage;
  files?: Files;
}

/** Undefined in Node. */
export const page = globalThis.location ? globalThis : undefined;

export class WebPlatform implements Platform {
  readonly kind: PlatformKind = 'web';
  pageAddress: string;
  readonly storage: KeyValueStorage;
  readonly files: Files;
  /** A page that is not secure has no media devices. */
  openMicrophone = page?.navigator?.mediaDevices ? openMicrophone : undefined;

  constructor({ pageAddress, storage, files }: Surroundings = {}) {
    this.pageAddress = pageAddress ?? page?.location.href ?? 'http://127.0.0.1/';
    this.storage = storage ?? pageStorage();
    this.files = files ?? new MemoryFiles();
  }

  openSocket(address: string, events: SocketEvents) {
    return openWebSocket(address, events);
  }

  request(request: HttpRequest) {
    return fetchReply(request, this.pageAddress);
  }

  choosePicture(done: (address: string) => void): { remove(): void } | undefined {
    return page && chooseFile('image/*', done);
  }

  alert(text: string) {
    page?.alert(text);
  }

  copyText(text: string) {
    return copyOnPage(text);
  }

  openWindow(address?: string) {
    // An application's web view may have one window, and would put the blank page in the game's place for good.
    if (!page || (address === undefined && isTouchDevice())) return null;
    const target = address === undefined ? 'about:blank' : webAddress(address, this.pageAddress);
    const opened = (target && page.open(target, '_blank')) || null;
    if (opened) opened.opener = null; // the other page must not steer this one
    return opened;
  }

  navigate(address: string) {
    if (!page || !address) return;
    const isPage = !!webAddress(address, this.pageAddress);
    if (!isPage && !isTouchDevice()) return openApplication(address);
    if (isPage) keepFirstVisit();
    page.location.assign(address);
  }

  async loadSubpackage(_name: string) {}

  restart(isWanted = () => true) {
    if (page) void reloadOnAnswer(isWanted);
  }

  quit() {
    // Once the touch that asks for it has ended, for that lays an entry into the history.
    if (page) setTimeout(leavePage);
  }
}

/** A computer that wakes has no network yet, and a reload would put the browser's error page in the game's place. */
async function reloadOnAnswer(isWanted: () => boolean) {
  let asking: ReturnType<typeof setInterval> | undefined;
  await new Promise<unknown>((answered) => {
    // The answer may be another host's, which would not let the page read it.
    const ask = () => fetch(location.href, { mode: 'no-cors', cache: 'no-store' }).then(answered, () => {});
    asking = setInterval(ask, 1000);
    ask();
  });
  clearInterval(asking);
  if (isWanted()) location.reload();
}

let frame: HTMLIFrameElement | undefined;

/** Unseen, for a desktop that has no such application puts an error page there. */
function openApplication(address: string) {
  frame?.remove();
  frame = Object.assign(document.createElement('iframe'), { hidden: true, src: address });
  document.body.append(frame);
}

/** Through a hidden text area: unlike the clipboard interface it answers at once and needs no secure page. */
export function copyOnPage(text: string): boolean {
  if (!page) return false;
  const area = Object.assign(document.createElement('textarea'), { value: text, readOnly: true });
  area.style.cssText = 'position:fixed;left:-9999px;top:0';
  document.body.append(area);
  area.select();
  area.setSelectionRange(0, 9999);
  const copied = document.execCommand('copy');
  area.remove();
  return copied;
}

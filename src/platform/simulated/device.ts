/** A simulated phone: all that outlives the application on it, and what a test or a person can do with it. */
import { bytesToHex, randomBytes } from '@noble/hashes/utils.js';
import { MemoryFiles } from '../files.ts';
import { fetchReply, httpReply } from '../http.ts';
import type { ShareCard } from '../miniGame.ts';
import { MemoryStorage } from '../storage.ts';
import type { Files, HttpRequest, KeyValueStorage } from '../types.ts';
import { copyOnPage, type Surroundings, WebPlatform } from '../web.ts';
import { samplePhoto } from './media.ts';
import { Screen } from './screen.ts';

export type Outcome = 'ok' | 'cancel' | 'fail';

/** The read-only files that come with the application. */
export const packagedFiles = () => new Map([['assets/local/share.jpg', samplePhoto()]]);

export const randomHex = (bytes: number) => bytesToHex(randomBytes(bytes));

export class Device {
  /** The local server: every socket and every relative address leads there. */
  pageAddress: string;
  readonly storage: KeyValueStorage;
  readonly files: Files;
  readonly screen = new Screen();
  /** With a person at the screen, the host asks where a real one would. Otherwise the user agrees to everything. */
  attended = false;

  clipboard = '';
  /** Oldest first. The picker takes the newest. */
  readonly album: Uint8Array[] = [];
  /** What was sent to the chat platform. */
  readonly shared: ShareCard[] = [];
  /** What was opened outside the game: addresses, service chats, other programs, the installer. */
  readonly opened: string[] = [];

  /** Hears the application restart or quit. */
  onEnd: ((how: 'restart' | 'quit') => void) | null = null;
  private readonly plans = new Map<string, Outcome[]>();
  private readonly cleanups: (() => void)[] = [];

  constructor({ pageAddress = 'http://127.0.0.1/', storage, files }: Surroundings = {}) {
    this.pageAddress = pageAddress;
    this.storage = storage ?? new MemoryStorage();
    this.files = files ?? new MemoryFiles(packagedFiles());
  }

  /** Made once for the life of the device. */
  get id() {
    const id = this.recall('id', '') || randomHex(16);
    this.keep('id', id);
    return id;
  }

  /** The chat-platform account that is signed in on this device. */
  get openId() {
    return `o${this.id.slice(0, 15)}`;
  }

  /** A one-time login code. The local server reads the account from what stands before the dot. */
  loginCode() {
    return `${this.openId}.${randomHex(6)}`;
  }

  /** Makes the next calls of a host method fail or be cancelled, one outcome each. */
  plan(method: string, ...outcomes: Outcome[]) {
    this.plans.set(method, [...(this.plans.get(method) ?? []), ...outcomes]);
  }

  /** Whether this call, in which the user has no say, goes wrong. */
  fails(method: string) {
    return (this.plans.get(method)?.shift() ?? 'ok') !== 'ok';
  }

  /** How this call ends, in which the user has a say. */
  async consent(method: string, title: string, text: string): Promise<Outcome> {
    const planned = this.plans.get(method)?.shift();
    if (planned || !this.attended) return planned ?? 'ok';
    return this.screen.ask<Outcome>(title, text, { 模拟失败: 'fail', 取消: 'cancel', 确定: 'ok' });
  }

  async request(method: string, request: HttpRequest) {
    return this.fails(method) ? httpReply(0) : fetchReply(request, this.pageAddress);
  }

  /** Lets the user pick a picture or take one. */
  async photo(method: string, from: 'album' | 'camera') {
    const [title, text] = from === 'album' ? ['相册', '使用最近的一张照片？'] : ['相机', '拍一张照片？'];
    if ((await this.consent(method, title, text)) !== 'ok') return null;
    return (from === 'album' && this.album.at(-1)) || samplePhoto();
  }

  async share(method: string, card: ShareCard) {
    const outcome = await this.consent(method, '发送给朋友', card.title);
    if (outcome === 'ok') this.shared.push(card);
    return outcome;
  }

  copy(method: string, text: string) {
    if (this.fails(method)) return;
    this.clipboard = text;
    copyOnPage(text);
    this.screen.toast('已复制到剪贴板'); // the client leaves it to the host to say so
  }

  open(what: string) {
    this.opened.push(what);
    this.screen.toast(`已打开 ${what.split('?')[0]}`); // a query can hold a credential
  }

  /** The system's browser. A page may open a window only just after a tap, so a person may be asked for one more. */
  async browse(address: string) {
    this.open(address);
    const show = () => new WebPlatform(this).openWindow(address);
    if (this.attended && !show() && (await this.screen.ask('浏览器', '打开网页？', { 取消: false, 打开: true })))
      show();
  }

  /** Asks the user, and then tells the local server's pay site of the payment, as a payment service would. */
  async pay(method: string, text: string, till: 'host' | 'market' | 'runtime', proof: object): Promise<Outcome> {
    const outcome = await this.consent(method, '模拟支付', `${text}\n不会扣除任何真实费用。`);
    if (outcome !== 'ok') return outcome;
    const { status } = await this.request('pay', {
      url: `/PaySite/${till}`,
      method: 'POST',
      body: JSON.stringify(proof),
    });
    return status === 200 ? 'ok' : 'fail';
  }

  /** The host's own notes, kept in a file so that the application's storage stays the application's. */
  recall<Value>(name: string, fallback: Value): Value {
    const bytes = this.files.read(`${this.files.writablePath}host/${name}.json`);
    return bytes ? JSON.parse(new TextDecoder().decode(bytes)) : fallback;
  }

  keep(name: string, value: unknown) {
    this.files.write(`${this.files.writablePath}host/${name}.json`, new TextEncoder().encode(JSON.stringify(value)));
  }

  /** Runs once, when the application that is running now ends. */
  atEnd(cleanup: () => void) {
    this.cleanups.push(cleanup);
  }

  /** Takes from the application what it holds, as the end of its process would. */
  stopApplication() {
    for (const cleanup of this.cleanups.splice(0)) cleanup();
    this.screen.clear();
  }

  end(how: 'restart' | 'quit') {
    this.stopApplication();
    this.onEnd?.(how);
  }
}

/** Android's downloads. The host answers only its latest caller, so all of them end here and are told apart by path. */
import { AndroidHelper } from '../../android/AndroidHelper.ts';
import { platform } from '../../platform/index.ts';

interface Download {
  /** Below the writable folder. */
  relativePath: string;
  onProgress(percent: number, path: string): void;
  /** With code 0 and the saved file's path, or another code and a message for the user. */
  onEnd(code: number, text: string): void;
}

class Downloads {
  private readonly running: { relativePath: string; callers: Download[] }[] = [];
  /** The files that have come since the application started, unless they are being fetched anew. */
  readonly saved = new Set<string>();
  /** A failure names no path. Whose it was is known once all the others have ended. */
  private readonly failures: [code: number, message: string][] = [];

  /** Who asks for a file that is on its way waits for that one. */
  start(address: string, download: Download) {
    const { relativePath } = download;
    const underWay = this.running.find((run) => run.relativePath === relativePath);
    if (underWay) return void underWay.callers.push(download);
    this.saved.delete(relativePath);
    this.running.push({ relativePath, callers: [download] });
    const [fun, process_fun] = [this.onEnd, this.onProgress];
    AndroidHelper.downloadFile(address, relativePath, { ptr: this, fun, process_ptr: this, process_fun });
  }

  isRunning(relativePath: string) {
    return this.running.some((run) => run.relativePath === relativePath);
  }

  private named(path: string) {
    return this.running.find(({ relativePath }) => `/${path}`.endsWith(`/${relativePath}`));
  }

  /** A host may tell another text than the path, and then means the latest. */
  private onProgress(percent: number, text: string) {
    const { callers = [] } = this.named(text) ?? this.running.at(-1) ?? {};
    for (const caller of callers) caller.onProgress(percent, text);
  }

  private onEnd(code: number, text: string) {
    const saved = code === 0 ? this.named(text) : undefined;
    if (saved) {
      this.running.splice(this.running.indexOf(saved), 1);
      this.saved.add(saved.relativePath);
    }
    if (code !== 0) this.failures.push([code, text]);
    const failures = this.failures.length >= this.running.length ? this.failures.splice(0) : [];
    const failed = this.running.splice(0, failures.length);
    for (const caller of saved?.callers ?? []) caller.onEnd(code, text);
    for (const [i, { callers }] of failed.entries()) for (const caller of callers) caller.onEnd(...failures[i]);
  }
}

const byHost = new WeakMap<object, Downloads>();

/** Those of the running host. None outside Android. */
export function downloads() {
  const host = platform.android;
  if (host && !byHost.has(host)) byHost.set(host, new Downloads());
  return host ? byHost.get(host) : undefined;
}

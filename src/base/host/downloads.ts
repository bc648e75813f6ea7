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
  private readonly running: Download[] = [];
  /** A failure names no path. Whose it was is known once all the others have ended. */
  private readonly failures: [code: number, message: string][] = [];

  start(address: string, download: Download) {
    this.running.push(download);
    const [fun, process_fun] = [this.onEnd, this.onProgress];
    AndroidHelper.downloadFile(address, download.relativePath, { ptr: this, fun, process_ptr: this, process_fun });
  }

  private named(path: string) {
    return this.running.find(({ relativePath }) => `/${path}`.endsWith(`/${relativePath}`));
  }

  private onProgress(percent: number, path: string) {
    this.named(path)?.onProgress(percent, path);
  }

  private onEnd(code: number, text: string) {
    const saved = code === 0 ? this.named(text) : undefined;
    if (saved) this.running.splice(this.running.indexOf(saved), 1);
    if (code !== 0) this.failures.push([code, text]);
    const failures = this.failures.length >= this.running.length ? this.failures.splice(0) : [];
    const failed = this.running.splice(0, failures.length);
    saved?.onEnd(code, text);
    for (const [i, download] of failed.entries()) download.onEnd(...failures[i]);
  }
}

const byHost = new WeakMap<object, Downloads>();

/** Those of the running host. None outside Android. */
export function downloads() {
  const host = platform.android;
  if (host && !byHost.has(host)) byHost.set(host, new Downloads());
  return host ? byHost.get(host) : undefined;
}

/** What the Android and iOS drivers share: a native application whose static methods are called by name. */
import type { PageOpener } from '../engine/webView.ts';
import { report } from '../engine/world.ts';
import type { Files, KeyValueStorage } from './types.ts';
import { WebPlatform } from './web.ts';

export type HostValue = string | number | boolean | undefined;

/** A native application publishes this as the global `nativeHost` before the client's code runs. */
export interface NativeHost {
  readonly system: 'android' | 'ios';
  readonly storage: KeyValueStorage;
  readonly files: Files;
  call(hostClass: string, method: string, ...args: HostValue[]): HostValue;
  openPage: PageOpener;
  restart(): void;
  quit(): void;
}

export class NativePlatform extends WebPlatform {
  constructor(
    private readonly host: NativeHost,
    pageAddress?: string,
  ) {
    super({ pageAddress, storage: host.storage, files: host.files });
  }

  readonly openPage: PageOpener = (url, reports) => this.host.openPage(url, reports);

  /** Turns a table of host classes and method names into functions. One that fails, or is missing, gives no answer. */
  protected bind<Methods>(table: Record<keyof Methods, readonly [hostClass: string, method?: string]>): Methods {
    const entries = Object.entries<readonly [string, string?]>(table).map(([name, [hostClass, method = name]]) => [
      name,
      (...args: HostValue[]) => {
        try {
          return this.host.call(hostClass, method, ...args);
        } catch (error) {
          if (!this.mayFail(method, args)) report(error);
          return undefined;
        }
      },
    ]);
    return Object.fromEntries(entries);
  }

  /** Whether a failure of this call is no fault. */
  protected mayFail(_method: string, _args: HostValue[]) {
    return false;
  }

  override restart() {
    this.host.restart();
  }

  override quit() {
    this.host.quit();
  }
}

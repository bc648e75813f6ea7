/** What the simulated Android and iOS hosts share: methods found by class and name, and answers sent later. */
import type { PageReports } from '../../engine/webView.ts';
import type { HostValue, NativeHost } from '../native.ts';
import type { Device } from './device.ts';
import { SimulatedPage } from './webPage.ts';

export abstract class SimulatedHost<Events> implements NativeHost {
  abstract readonly system: NativeHost['system'];
  protected abstract readonly classes: Record<string, object>;
  /** The web view opened last. */
  page: SimulatedPage | undefined;
  private running = true;

  constructor(protected readonly device: Device) {
    device.atEnd(() => {
      this.running = false;
    });
  }

  get storage() {
    return this.device.storage;
  }

  get files() {
    return this.device.files;
  }

  /** The script's published callback object. */
  protected abstract get script(): Events | undefined;

  call(hostClass: string, method: string, ...args: HostValue[]): HostValue {
    const found: unknown = Reflect.get(this.classes[hostClass] ?? {}, method);
    if (typeof found !== 'function') throw new Error(`the host has no method ${hostClass}.${method}`);
    const result = found(...args);
    return result instanceof Promise ? undefined : result;
  }

  /** Calls the script back, never inside its own call and never after its end. */
  protected readonly tell = (event: (script: Events) => void) => {
    queueMicrotask(() => {
      if (this.running && this.script) event(this.script);
    });
  };

  openPage(url: string, reports: PageReports) {
    this.page = new SimulatedPage(this.device, url, reports);
    return this.page;
  }

  restart() {
    this.device.end('restart');
  }

  quit() {
    this.device.end('quit');
  }
}

/** The web view of a simulated native host. */
import type { ScreenBox } from '../../engine/overlay.ts';
import { type OpenPage, openFrame, type PageReports } from '../../engine/webView.ts';
import type { Device } from './device.ts';

/** A person gets the page in a frame, where it posts its links. For a test it is only fetched, and `follow` taps one. */
export class SimulatedPage implements OpenPage {
  box: ScreenBox | undefined;
  closed = false;
  private readonly frame: OpenPage | undefined;

  constructor(
    private readonly device: Device,
    public address: string,
    private readonly reports: PageReports,
  ) {
    if (device.attended) this.frame = openFrame(address, reports);
    else void this.fetch();
    device.atEnd(() => this.close());
  }

  /** Goes to an address as a link of the page would, unless the client takes it. */
  follow(address: string) {
    if (this.closed || this.reports.takes(address)) return;
    this.address = address;
    this.reports.state('loading');
    void this.fetch();
  }

  place(box: ScreenBox | undefined) {
    this.box = box;
    this.frame?.place(box);
  }

  close() {
    this.closed = true;
    this.frame?.close();
  }

  private async fetch() {
    const { address } = this;
    const { status } = await this.device.request('openPage', { url: address });
    if (!this.closed && address === this.address) this.reports.state(status === 200 ? 'loaded' : 'failed');
  }
}

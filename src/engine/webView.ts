/** Shows a web page above the canvas, on the rectangle of a node. */
import { Component } from './component.ts';
import type { Node } from './node.ts';
import { layOver } from './overlay.ts';
import { guarded } from './world.ts';

export type PageState = 'loading' | 'loaded' | 'failed';

export interface PageReports {
  state(state: PageState): void;
  /** An address that the page wants opened. */
  address(address: string): void;
}
export interface OpenPage {
  follow(node: Node): void;
  close(): void;
}
export type PageOpener = (url: string, reports: PageReports) => OpenPage;

/** A browser sees neither the failures nor the links of a foreign page: the page posts such addresses as messages. */
const openFrame: PageOpener = (url, reports) => {
  const frame = document.createElement('iframe');
  const { origin } = new URL(url);
  const hear = ({ source, origin: sender, data }: MessageEvent) => {
    if (source === frame.contentWindow && sender === origin && typeof data === 'string') reports.address(data);
  };
  frame.style.cssText = 'border:0;background:#fff';
  frame.src = url;
  frame.addEventListener('load', () => reports.state('loaded'));
  addEventListener('message', hear);
  document.body.append(frame);
  return {
    follow: (node) => layOver(frame, node),
    close() {
      removeEventListener('message', hear);
      frame.remove();
    },
  };
};

let openPage = openFrame;

/** For a native host, which has a web view of its own. */
export function setPageOpener(opener: PageOpener) {
  openPage = opener;
}

function webAddress(url: string) {
  try {
    const { href, protocol } = new URL(url, document.baseURI);
    return protocol === 'http:' || protocol === 'https:' ? href : undefined;
  } catch {
    return undefined;
  }
}

/** The page is open while the node is active and there is an address. */
export class WebView extends Component {
  /** Addresses of this scheme go whole to `onScheme` instead of being opened. */
  scheme = '';
  onScheme: ((address: string) => void) | undefined;
  onState: ((state: PageState) => void) | undefined;
  #url = '';
  #page: OpenPage | undefined;
  #shown = false;

  /** Anything but http(s) fails. */
  get url() {
    return this.#url;
  }
  set url(value) {
    this.#url = value;
    this.#open();
  }

  override onEnable() {
    this.#shown = true;
    this.#open();
  }

  override onDisable() {
    this.#shown = false;
    this.#open();
  }

  override update() {
    this.#page?.follow(this.node);
  }

  #open() {
    this.#page?.close();
    this.#page = undefined;
    if (!this.#shown || !this.#url) return;
    const url = webAddress(this.#url);
    const state = (reached: PageState) => guarded(this.onState, undefined, reached);
    const address = (wanted: string) => {
      if (this.scheme && wanted.startsWith(`${this.scheme}:`)) guarded(this.onScheme, undefined, wanted);
    };
    if (url) this.#page = openPage(url, { state, address });
    this.update();
    state(url ? 'loading' : 'failed');
  }
}

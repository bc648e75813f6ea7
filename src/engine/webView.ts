/** Shows a web page above the canvas, on the rectangle of a node. This module loads no PixiJS. */
import { Component } from './component.ts';
import { isCovered, type ScreenBox, screenBoxOf } from './overlay.ts';
import { webAddress } from './webAddress.ts';
import { guarded } from './world.ts';

export type PageState = 'loading' | 'loaded' | 'failed';

export interface PageReports {
  state(state: PageState): void;
  /** Is told of an address that the page wants opened. One that it takes must not be opened. */
  takes(address: string): boolean;
}
export interface OpenPage {
  /** Without a box the page goes on unseen, as it begins. */
  place(box: ScreenBox | undefined): void;
  close(): void;
}
/** It reports nothing inside its own call, and nothing after `close`. */
export type PageOpener = (url: string, reports: PageReports) => OpenPage;

/** All but to put another page in the game's place. */
const ALLOWED =
  'allow-scripts allow-forms allow-modals allow-same-origin allow-popups allow-popups-to-escape-sandbox allow-downloads';

/** A browser sees neither the failures nor the links of a foreign page: the page posts such addresses as messages. */
export const openFrame: PageOpener = (url, reports) => {
  const frame = document.createElement('iframe');
  const { origin } = new URL(url);
  const hear = ({ source, origin: sender, data }: MessageEvent) => {
    if (source === frame.contentWindow && sender === origin && typeof data === 'string') reports.takes(data);
  };
  // Not quite opaque: without a GPU, Chromium draws the rest of a canvas white when an opaque frame covers most of it.
  frame.style.cssText = 'position:fixed;border:0;background:#fff;opacity:0.999;visibility:hidden';
  frame.setAttribute('sandbox', ALLOWED);
  frame.src = url;
  frame.addEventListener('load', () => reports.state('loaded'));
  addEventListener('message', hear);
  document.body.append(frame);
  return {
    place(box) {
      frame.style.visibility = box ? 'visible' : 'hidden';
      if (box) for (const side of ['left', 'top', 'width', 'height'] as const) frame.style[side] = `${box[side]}px`;
    },
    close() {
      removeEventListener('message', hear);
      frame.remove();
    },
  };
};

let openPage = openFrame;

/** For a native host, which has a web view of its own. Without one, pages open in a frame. */
export function setPageOpener(opener = openFrame) {
  openPage = opener;
}

/**
 * The page is open while there is an address and the node's parent is active. Switching the node itself off only
 * hides the page, so that a screen can keep it out of sight until it has loaded. A dialog over the node hides it too.
 */
export class WebView extends Component {
  /** Addresses of this scheme go whole to `onScheme` instead of being opened. */
  scheme = '';
  onScheme: ((address: string) => void) | undefined;
  onState: ((state: PageState) => void) | undefined;
  #url = '';
  #page: OpenPage | undefined;
  /** It has no node, so its schedule also runs while this one's node is off. */
  #keeper: Component | undefined;

  /** Setting it loads the page anew. Anything but http(s) fails. */
  get url() {
    return this.#url;
  }
  set url(value) {
    this.#url = value;
    this.#close();
    this.#open();
  }

  override onAttach() {
    this.#keeper = new Component();
    // Or what lies behind it would count as a cover.
    this.node.on('touchstart', (event) => event.stop());
    this.#open();
  }

  override onEnable() {
    if (this.#page) this.#follow();
    else this.#open();
  }

  override onDisable() {
    this.#follow();
  }

  override onDestroy() {
    this.#close();
  }

  get #wanted() {
    return !this.destroyed && !!this.node.parent?.activeInTree;
  }

  readonly #follow = () => {
    const { node } = this;
    if (this.#wanted) this.#page?.place(node.activeInTree && !isCovered(node) ? screenBoxOf(node) : undefined);
    else this.#close();
  };

  #open() {
    if (!this.#keeper || !this.#url || !this.#wanted) return;
    const url = webAddress(this.#url, document.baseURI);
    const state = (reached: PageState) => this.#wanted && guarded(this.onState, undefined, reached);
    const takes = (address: string) => {
      const ours = !!this.scheme && address.startsWith(`${this.scheme}:`);
      if (ours && this.#wanted) guarded(this.onScheme, undefined, address);
      return ours;
    };
    // An address that failed counts as open too, or showing the node would try it again and again.
    this.#page = url ? openPage(url, { state, takes }) : { place() {}, close() {} };
    this.#keeper.schedule(this.#follow);
    this.#follow();
    state(url ? 'loading' : 'failed');
  }

  #close() {
    this.#keeper?.unscheduleAll();
    this.#page?.close();
    this.#page = undefined;
  }
}

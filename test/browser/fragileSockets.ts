import type { Player } from './player.ts';

/** Runs in the page: on the event "cut", the network fails. */
export function fragileSockets() {
  globalThis.WebSocket = class extends WebSocket {
    constructor(address: string | URL) {
      super(address);
      addEventListener('cut', () => this.close());
    }
  };
}

/** Runs in the page: "cut" ends all connections and lets new ones fail, until "mend". */
export function fragileNetwork() {
  let isCut = false;
  addEventListener('cut', () => (isCut = true));
  addEventListener('mend', () => (isCut = false));
  globalThis.WebSocket = class extends WebSocket {
    constructor(address: string | URL) {
      super(isCut ? 'ws://127.0.0.1:1' : address);
      addEventListener('cut', () => this.close());
    }
  };
}

export const raise = ({ page }: Player, event: string) =>
  page.evaluate((event) => dispatchEvent(new Event(event)), event);

/** Runs in the page: on the event "cut", the network fails. */
export function fragileSockets() {
  globalThis.WebSocket = class extends WebSocket {
    constructor(address: string | URL) {
      super(address);
      addEventListener('cut', () => this.close());
    }
  };
}

/** One connection to one of several addresses: what the logon, aux, room, record and gate clients have in common. */

import { state } from '../global/state.ts';
import { random_shuffle } from '../lobby_define.ts';
import { class_game_socket, type SocketOwner } from './class_game_socket.ts';

/** Whether the clients go through the stored address list. Test logon goes past it. */
export const usesServerList = () => state._bool_OpenAntiAttack && !state._bool_TestLogin;

/** The stored addresses, in a new order each time. */
export function serverList() {
  const addresses = state._str_ip_list.split(',');
  random_shuffle(addresses);
  return addresses;
}

/** The logon host, or the test host under test logon. */
export const logonHost = () => (state._bool_TestLogin ? state._str_login_addr_test : state._str_login_addr);
export const logonPort = () => (state._bool_TestLogin ? state._int_login_port_test : state._int_login_port);

/** The server list where it is in use, else just the one host. */
export const addressesFor = (host: string) => (usesServerList() ? serverList() : [host]);

/**
 * Tries addresses in turn. The owner hears only the current socket, and of failed connects only the last.
 * A close is passed on like any other, even one that ends an attempt.
 */
export class FailOver {
  socket = new class_game_socket();
  private addresses: string[] = [];
  private port = 0;
  private keepHost = 0;
  private index = -1;
  private pumps = 0;

  /** An attempt without an answer gives way after `patience` pumps. The last one may still answer later. */
  constructor(
    private readonly owner: SocketOwner,
    private readonly patience = Infinity,
  ) {}

  /** Drops the current connection and begins at the first address; false when there is none. */
  start(addresses: string[], port: number, keepHost = 0) {
    this.load(addresses, port, keepHost);
    return this.next();
  }

  /** Takes a new list, and leaves the current connection alone. */
  load(addresses: string[], port: number, keepHost = 0) {
    this.addresses = addresses;
    this.port = port;
    this.keepHost = keepHost;
    this.index = -1;
  }

  /** Goes over the list once more, in a new order: the last address has the most time to answer. */
  rewind() {
    random_shuffle(this.addresses);
    this.index = -1;
  }

  /** Tries the next address; false, and nothing changes, when the list is used up. */
  next() {
    if (this.index + 1 >= this.addresses.length) return false;
    this.index += 1;
    this.pumps = 0;
    this.socket.socket_close();
    this.socket = new class_game_socket();
    this.socket.set_socket_callback(this.relay);
    return this.socket.connect(this.addresses[this.index], this.port, this.keepHost);
  }

  /** Once a frame. Pumps are counted as at 60 frames a second, for some tables run at fewer. */
  update(dt = 1 / 60) {
    this.socket.update();
    if (!this.socket.isConnecting || this.pumps >= this.patience) return;
    this.pumps += Math.round(dt * 60);
    if (this.pumps >= this.patience) this.next();
  }

  private readonly relay: SocketOwner = {
    on_socket_connect: (code) => (code !== 0 && this.next()) || this.owner.on_socket_connect?.(code),
    on_socket_receive: (main, sub, data, size) => this.owner.on_socket_receive?.(main, sub, data, size),
    on_socket_close: (code) => this.owner.on_socket_close?.(code),
    on_socket_timeout: (code) => this.owner.on_socket_timeout?.(code),
  };
}

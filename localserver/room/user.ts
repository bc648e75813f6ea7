/** One user of a room, and the road to their client. */
import type { WireRecord } from '../../src/base/codec/index.ts';
import { INVALID_CHAIR, US_FREE, US_LOOKON, US_OFFLINE } from '../../src/base/messages/def/GlobalDef.ts';
import {
  CMD_GF_Option,
  MDM_GF_FRAME,
  MDM_GF_GAME,
  SUB_GF_OPTION,
  SUB_GF_SCENE,
} from '../../src/base/messages/frame/GlobalFrame.ts';
import type { Body } from '../../src/base/wire/packetStream.ts';
import type { Account } from '../accounts.ts';
import type { Channel } from '../channel.ts';
import type { Viewer } from './game.ts';
import type { Room } from './room.ts';
import type { Table } from './table.ts';

export type Message = readonly [main: number, sub: number, body?: Body];

export class User implements Viewer {
  channel: Channel | undefined;
  table: Table | undefined;
  /** A watcher's is the watched one. */
  chair = INVALID_CHAIR;
  /** The status, but for being offline. */
  state = US_FREE;
  /** The client's table scene is up and has asked for the table. */
  hasScene = false;
  mayLook = false;
  /** At a friend table: all that the player is sent, for the replay. */
  tape: Message[] | undefined;

  constructor(
    readonly account: Account,
    readonly room: Room,
    readonly isBot = false,
  ) {}

  get id() {
    return this.account.id;
  }

  get isWatching() {
    return this.state === US_LOOKON;
  }

  get isOffline() {
    return !this.isBot && !this.channel;
  }

  get status() {
    return this.isOffline && this.table ? US_OFFLINE : this.state;
  }

  /** A running hand or series holds the seat, whatever the player does. */
  get isBound() {
    return !!this.table?.isBinding && !this.isWatching;
  }

  /** The purse has still to answer for a running hand or series. */
  get hasGoldAtStake() {
    return this.isBound && !!this.table?.isForGold;
  }

  /** What is for the table scene is held back until there is one; its restore makes up for that. */
  send(message: Message) {
    this.tape?.push(message);
    if (this.hasScene || message[0] < MDM_GF_GAME) this.channel?.send(...message);
  }

  tell(sub: number, body?: WireRecord) {
    this.send([MDM_GF_GAME, sub, body]);
  }

  showScene(bGameStatus: number, scene?: WireRecord) {
    this.send([MDM_GF_FRAME, SUB_GF_OPTION, new CMD_GF_Option({ bGameStatus, bAllowLookon: +this.mayLook })]);
    this.send([MDM_GF_FRAME, SUB_GF_SCENE, scene]);
  }
}

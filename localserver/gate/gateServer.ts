/** The gate: one long connection that carries a JSON channel and relayed web requests. */

import { offsetOf } from '../../src/base/codec/index.ts';
import {
  CMD_GATE_Web,
  CMD_GATE_WS,
  MDM_GG_GATE,
  SUB_GG_GATE_WEB,
  SUB_GG_GATE_WS,
} from '../../src/base/messages/CMD_Gate.ts';
import { type Channel, on } from '../channel.ts';
import type { Roads } from '../service.ts';
import type { World } from '../world.ts';
import { JsonChannel } from './jsonChannel.ts';
import { relay } from './relay.ts';

/**
 * Where the text begins in each record. Clients send a record cut off behind its text, so `on` is
 * told this offset.
 */
const WS_FIXED = offsetOf(new CMD_GATE_WS(), 'szMsg');
const WEB_FIXED = offsetOf(new CMD_GATE_Web(), 'szUrl');

export const gateServer = (world: World, services: Required<Roads>) => (channel: Channel) => {
  const json = new JsonChannel(world, channel, services.gate);
  // The account is read anew for each request, so a call sees who is logged on when it arrives.
  // One that comes too early can wait for `nextLogIn`.
  const relayed = (request: CMD_GATE_Web) =>
    relay(world, services.relay, request, channel, { account: json.account, nextLogIn: () => json.nextLogIn() });
  channel.route(MDM_GG_GATE, {
    [SUB_GG_GATE_WS]: on(CMD_GATE_WS, (request) => json.receive(request), WS_FIXED),
    [SUB_GG_GATE_WEB]: on(CMD_GATE_Web, relayed, WEB_FIXED),
  });
};

/*
 * Drives the gate over a guest's connection, as a client would, and checks what comes back and in
 * which order. `connect` opens the JSON channel in a given world; a test then logs in or sends
 * relayed requests, and `heard` reads the commands and replies from the one list of packets. The
 * platform, the config and the global data are set up first, because the relay answers only
 * requests whose address is signed for their kind.
 */
import { setImmediate as nextTurn } from 'node:timers/promises';
import { expect, test } from 'vitest';
import { cutSize, decodeBody } from '../../src/base/codec/index.ts';
import { g_config } from '../../src/base/global/class_config.ts';
import { g_the_global_data } from '../../src/base/global/class_global_data.ts';
import * as Gate from '../../src/base/messages/CMD_Gate.ts';
import { usePlatform, WebPlatform } from '../../src/platform/index.ts';
import { failOnFaults } from '../../test/fixtures/faults.ts';
import { Guest } from '../../test/fixtures/roomGuests.ts';
import { forPlayer, granted, type Roads } from '../service.ts';
import { createWorld, type World } from '../world.ts';
import { gateServer } from './gateServer.ts';

function connect(world: World, relay: Roads['relay'] = {}) {
  usePlatform(new WebPlatform({ pageAddress: 'http://localhost/' }));
  g_config.init_parameter(298);
  g_the_global_data.init();
  const account = world.accounts.ready('player2');
  const guest = new Guest(account, world, gateServer(world, { relay, gate: {}, aux: {}, direct: {} }));
  const act = (nActionType: number, szMsg = '') => {
    const request = new Gate.CMD_GATE_WS({ nActionType, szMsg });
    guest.send(Gate.MDM_GG_GATE, Gate.SUB_GG_GATE_WS, request, cutSize(request, 'szMsg'));
  };
  // `logIn` would be ignored on a channel that is not open. The answer to this is the first packet
  // and holds no JSON, so `heard` leaves it out.
  act(Gate.AT_CONNECT);
  return {
    guest,
    logIn: () => act(Gate.AT_MSG, JSON.stringify({ cmd: 'login', userid: account.id, passwd: account.digest })),
    ask(path: string) {
      const request = new Gate.CMD_GATE_Web({ szUrl: g_the_global_data.make_url3(`${path}?{USERID}`, {}) });
      // The relay looks up the key and the signature by this kind, so it has to be the one that
      // the config was started with.
      request.logoninfo.kindid = 298;
      guest.send(Gate.MDM_GG_GATE, Gate.SUB_GG_GATE_WEB, request, cutSize(request, 'szUrl'));
    },
    /** The commands and the replies' data, in the order in which they came. */
    heard: () =>
      guest.packets
        .slice(1)
        .map(({ sub, data, size }) =>
          sub === Gate.SUB_GG_GATE_WEB_RESP
            ? JSON.parse(decodeBody(Gate.CMD_GATE_WebResp, data, size).szResult).resdata
            : JSON.parse(decodeBody(Gate.CMD_GATE_WSResp, data, size).szMsg).cmd,
        ),
  };
}

test("a player's call waits for the log-in, and what it books after its reply is pushed after it", async () => {
  const world = createWorld({ speed: 0, report: failOnFaults() });
  const client = connect(world, {
    '/gift': forPlayer(({ account, afterReply }) => {
      afterReply(() => world.accounts.book(account, { gold: 1 }));
      return granted(account.name);
    }),
  });
  client.ask('/gift');
  await nextTurn();
  expect(client.heard()).toEqual([]);
  client.logIn();
  await nextTurn();
  // This time the player is logged on, so the reply is there at once, without waiting a turn.
  client.ask('/gift');
  expect(client.heard()).toEqual(['userdata', 'player2', 'notice', 'player2', 'notice']);
});

test('a late answer that fails is reported', async () => {
  const faults: unknown[] = [];
  const world = createWorld({ speed: 0, report: (error) => faults.push(error) });
  connect(world, { '/late': () => Promise.reject('broken') }).ask('/late');
  await nextTurn();
  expect(faults).toEqual(['broken']);
});

test('services hear of user data, and once of each session that ends', () => {
  const world = createWorld({ speed: 0, report: failOnFaults() });
  let ended = 0;
  world.gate.on('userdata', (session) => session.send({ cmd: 'fnew', chat: 1, addf: 0 }));
  world.gate.on('logOff', () => ended++);
  const [older, newer] = [connect(world), connect(world)];
  older.logIn();
  newer.logIn();
  // The newer log-in tells the older session and ends it, which is the first `logOff`. Closing the
  // older connection afterwards must not count again.
  expect({ heard: older.heard(), ended }).toEqual({ heard: ['userdata', 'fnew', 'relogin'], ended: 1 });
  older.guest.channel.close();
  expect(ended).toBe(1);
  newer.guest.channel.close();
  expect(ended).toBe(2);
});

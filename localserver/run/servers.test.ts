/*
 * Starts the local servers for each test and talks to them over real sockets and HTTP, from
 * logging on and moving gold to broken frames. `started` gives a server that stops with its test,
 * `logOn` and `gateClient` bring a client as far as the first answer, and the tests go on from
 * there. Where time matters, a test moves the world's clock itself and polls for what the network
 * brings.
 */
import { once } from 'node:events';
import { connect } from 'node:net';
import { describe, expect, onTestFinished, test } from 'vitest';
import { WebSocket } from 'ws';
import { cutSize, decodeBody, type WireRecord } from '../../src/base/codec/index.ts';
import * as Gate from '../../src/base/messages/CMD_Gate.ts';
import { CMD_KN_DetectSocket } from '../../src/base/messages/def/GlobalDef.ts';
import { DTP_USER_PASS, DTP_USER_REGACCOUNTS, readTail, textItem } from '../../src/base/messages/GlobalField.ts';
import * as Plaza from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { UR_REALNAME, USER_RIGHT_BINDMOBILE } from '../../src/base/model/users.ts';
import { dice } from '../../test/fixtures/dice.ts';
import { failOnFaults } from '../../test/fixtures/faults.ts';
import { poll, wireClient } from '../../test/fixtures/wireClient.ts';
import { digestOf } from '../people/accounts.ts';
import { CHAT_PLATFORM, GUEST, PHONE } from '../people/passes.ts';
import { READY_PASSWORD } from '../people/readyAccounts.ts';
import { ROOMS } from '../room/rooms.ts';
import type { Options } from '../world.ts';
import { type LocalServer, startLocalServer } from './start.ts';

const digest = digestOf(READY_PASSWORD);
/**
 * The id of player1, as the first logon below confirms; the gate tests count on from it to
 * player3.
 */
const PLAYER = 100_001;

async function started(options: Options = {}) {
  // The options come last, so that a test can replace any of these defaults, as the one with a
  // slow line adds its delay.
  const server = await startLocalServer({ broadcasts: false, speed: 0, log() {}, report: failOnFaults(), ...options });
  onTestFinished(() => server.stop());
  return server;
}

/**
 * Gives either a `code` alone, for a refusal, or the user with the rest, so an undefined `code`
 * means success. `packets` is the client's own list and may still grow after the return.
 */
async function logOn({ host }: LocalServer, sub: number, request: WireRecord, path: string | number = 'login') {
  const client = await wireClient(host, path);
  client.send(Plaza.MDM_GP_LOGON, sub, request);
  const [{ sub: answer, data, size }] = await poll(() => client.packets.length > 0 && client.packets);
  if (answer === Plaza.SUB_GP_LOGON_ERROR) return { code: decodeBody(Plaza.CMD_GP_LogonError, data, size).lErrorCode };
  const saved = { szAccounts: '', szPassWord: '' };
  // The tail lies behind the 8 bytes of the head and the fixed fields, and ends with the body. Its
  // items fill `saved` as they are read; one that is not sent leaves its empty string.
  readTail(data, 8 + Plaza.CMD_GP_LogonSuccess.fieldSize, 8 + size, {
    [DTP_USER_REGACCOUNTS]: textItem(32, (text) => (saved.szAccounts = text)),
    [DTP_USER_PASS]: textItem(33, (text) => (saved.szPassWord = text)),
  });
  return { user: decodeBody(Plaza.CMD_GP_LogonSuccess, data, size), saved, packets: client.packets };
}

const byAccount = (server: LocalServer, fields = {}, path?: number) =>
  logOn(server, Plaza.SUB_GP_LOGON_ACCOUNTS2, new Plaza.CMD_GP_LogonByAccounts2(fields), path);

describe('the logon server', () => {
  test('lists every game and room between the success and the finish, also at its port', async () => {
    const { user, packets = [] } = await byAccount(
      await started(),
      { szAccounts: 'player1', szPassWord: digest },
      9002,
    );
    // The success is itself of main 7, so the length has to be checked too, or the wait could end
    // before the lists arrive.
    await poll(() => packets.at(-1)?.main === 7 && packets.length > 1);
    const numbers = packets.map(({ main, sub }) => `${main}/${sub}`);
    // A set keeps the order of first appearance: lists may come in several packets, but no kind
    // may start before its turn.
    expect([...new Set(numbers)]).toEqual(['7/100', '2/101', '2/107', '2/103', '2/108', '2/104', '7/102']);
    // A room takes 64 bytes, so a packet with a body of 640 would count as ten.
    expect(packets.reduce((sum, { sub, size }) => sum + (sub === 103 ? size / 64 : 0), 0)).toBe(ROOMS.length);
    expect(user).toMatchObject({ dwUserID: PLAYER, dwUserRight: UR_REALNAME | USER_RIGHT_BINDMOBILE, cbMember: 1 });
  });

  test.each([
    ['nobody', digest, 1],
    ['', '', 1],
    ['barred', digest, 2],
    ['player1', digestOf('wrong'), 3],
  ])('refuses %j', async (szAccounts, szPassWord, code) => {
    expect(await byAccount(await started(), { szAccounts, szPassWord })).toEqual({ code });
  });

  test.each([GUEST, CHAT_PLATFORM, PHONE])(
    'makes one account for a granted token of type %i, and knows it after a restart',
    async (usertype) => {
      const server = await started();
      const [who, token] = ['13912345678', digestOf('token')];
      const attempt = () =>
        usertype === GUEST
          ? logOn(server, Plaza.SUB_GP_AUTOREG2, new Plaza.CMD_GP_AutoReg2({ szLocalMac: who, szPassWord: token }))
          : logOn(
              server,
              Plaza.SUB_GP_LOGIN3RD,
              new Plaza.CMD_GP_Login3rd({ usertype, szAccounts: who, szToken: token }),
            );
      // Before the grant the same request is refused, which shows that it is the grant that opens
      // the way.
      expect((await attempt()).code).toBe(usertype === GUEST ? 5 : 3);

      server.world.passes.grant(usertype, who, 'token');
      const { user, saved } = await attempt();
      expect(user?.usertype).toBe(usertype);
      // The second attempt must find the account that the first one made, not make another.
      expect((await attempt()).user).toEqual(user);
      await server.stop();
      await server.start();
      // The name and password sent with the first logon are enough now, without the token.
      expect((await byAccount(server, saved)).user).toEqual(user);
    },
  );
});

describe('the aux server', () => {
  const transfer = (fields: object) =>
    new Plaza.CMD_GP_TranGameGold({ dwUserID: PLAYER, szPassWord1: digest, wKindID: 1, lGold: 80_000, ...fields });

  test('moves gold only with the digest, between the two sides, and within the balance', async () => {
    const aux = await wireClient((await started()).host, 'aux');
    // Each breaks one rule. Side 1 holds 880,000 at the start, so 880,001 is one too many; the
    // last two name the same side twice and a side that does not exist.
    const wrongs = [{ szPassWord1: '' }, { lGold: 880_001 }, { lGold: -1 }, { wToKindID: 1 }, { wKindID: 2 }];
    for (const wrong of wrongs) {
      aux.send(4, 132, transfer(wrong));
      await aux.take(7, 103, Plaza.CMD_GP_LogonError);
    }
    aux.send(4, 132, transfer({}));
    // The 80,000 leave 800,000 of 880,000 on side 1 and raise side 0 from 2,000,000, so none of
    // the refused requests moved anything.
    expect(await aux.take(7, 132, Plaza.CMD_GP_TranGameGoldR)).toMatchObject({ lGold1: 800_000, lGold2: 2_080_000 });
    aux.send(4, 116, new Plaza.CMD_GP_AskGold({ dwUserID: PLAYER, wKindID: 0 }));
    expect((await aux.take(7, 116, Plaza.CMD_GP_AskGold)).lGold).toBe(2_080_000);
  });

  test('on a slow line gets everything in its order, also what a client sends before it hangs up', async () => {
    const { host, world } = await started({ delay: 0.3 });
    const account = world.accounts.ready('player1');
    // The opening is delayed by the world's clock as well, so the clock must run while the client
    // connects. It stops afterwards, or the measurement below would be off.
    const passing = setInterval(() => world.clock.advance(0.05));
    const aux = await wireClient(host, 'aux').finally(() => clearInterval(passing));
    const sentAt = world.clock.now();
    aux.send(4, 132, transfer({}));
    // `advance` gives nothing, so `??` goes on to the length. Each poll is a step of 0.05 seconds,
    // and there and back at 0.3 each make 0.6.
    await poll(() => world.clock.advance(0.05) ?? aux.packets.length);
    expect(world.clock.now() - sentAt).toBeGreaterThanOrEqual(0.6);

    // Each transfer needs the one before: side 1 goes from 800,000 to 0, then to 2,880,000, then
    // to 5. In another order one would exceed its balance.
    aux.send(4, 132, transfer({ lGold: 800_000 }));
    aux.send(4, 132, transfer({ wKindID: 0, wToKindID: 1, lGold: 2_880_000 }));
    aux.send(4, 132, transfer({ lGold: 2_879_995 }));
    aux.socket.close();
    await aux.closed();
    // The clock has stood still since the sending, so the requests are still on their way although
    // the client has gone.
    expect(account.gold).toBe(800_000);
    await poll(() => world.clock.advance(0.05) ?? account.gold === 5);
  });

  test('lists the items in pages, and lets a player wear only what is owned and not run out', async () => {
    const { host, world } = await started();
    // Item 0 gets 0, which stands for no end and is listed as -999; the others get an hour, listed
    // as the seconds left.
    const untilOf = (i: number) => i && world.clock.now() + 3600;
    const items = Object.fromEntries(Array.from({ length: 40 }, (_, i) => [5002 + i, { count: 1, until: untilOf(i) }]));
    const account = world.accounts.create({ digest, items: { ...items, 9004: { count: 1, until: 1 } } });
    const user = { userid: account.id, szPassWord1: digest };
    const aux = await wireClient(host, 'aux');

    aux.send(4, 128, new Plaza.CMD_Auxi_ReqUserItem(user));
    const nextPage = () => aux.take(7, 129, Plaza.CMD_Auxi_RespUserItem);
    const pages = [await nextPage(), await nextPage()];
    expect(pages.map(({ index, size, items }) => [index, size, items.split('|')[0]])).toEqual([
      [0, 32, '5002,1,-999'],
      [1, 8, expect.stringMatching(/^5034,1,3[56]\d\d$/)],
    ]);
    // The first has run out and the second is not owned. The first answer is for the third, so
    // neither of them was granted.
    for (const itemid of [9004, 8004, 5004]) aux.send(4, 130, new Plaza.CMD_Auxi_ReqSetItem({ ...user, itemid }));
    expect(await aux.take(7, 131, Plaza.CMD_Auxi_RespSetItem)).toMatchObject({ itemid: 5004, olditemid: 5001 });
    expect(account.dress.toSorted()).toEqual([5004, 6001, 7001, 8001, 9001]);
  });
});

describe('the gate', () => {
  async function gateClient({ host }: LocalServer, passwd = digest) {
    const client = await wireClient(host, 'gate');
    const act = (nActionType: number, szMsg = '') => {
      const request = new Gate.CMD_GATE_WS({ nActionType, szMsg });
      client.send(1, 3, request, cutSize(request, 'szMsg'));
    };
    const send = (message: object) => act(Gate.AT_MSG, JSON.stringify(message));
    const next = () => client.take(1, 103, Gate.CMD_GATE_WSResp);
    const read = async () => JSON.parse((await next()).szMsg);
    /** Opening is always answered, so its answer shows that nothing else was on its way. */
    const isQuiet = async () => act(Gate.AT_CONNECT) ?? (await next()).nActionType === Gate.AT_CONNECT;
    await isQuiet();
    // player3, for whom no news of friends waits.
    send({ cmd: 'login', userid: PLAYER + 2, passwd });
    return { ...client, send, next, read, isQuiet, first: await read() };
  }

  test('serves nobody with a wrong digest', async () => {
    const stranger = await gateClient(await started(), 'guess');
    stranger.send({ cmd: 'refinfo' });
    expect({ code: stranger.first.rescode, isQuiet: await stranger.isQuiet() }).toEqual({ code: 1, isQuiet: true });
  });

  test('hands a player over to the newer connection, and leaves the older one open and silent', async () => {
    const server = await started();
    const older = await gateClient(server);
    older.send({ cmd: 'reportpos', isingame: 106_002 });
    // Two sockets have no order between them, so the report must be known to be handled before the
    // newer one logs on.
    await older.isQuiet();
    const newer = await gateClient(server);
    expect({ older: await older.read(), position: newer.first.userdata.IsInGame }).toEqual({
      older: { cmd: 'relogin' },
      position: 106_002,
    });

    older.send({ cmd: 'refinfo' });
    server.world.gate.announce('hello');
    server.world.clock.advance(300);
    expect({ isQuiet: await older.isQuiet(), heard: (await newer.read()).resmsg }).toEqual({
      isQuiet: true,
      heard: 'hello',
    });
  });

  test('closes the channel when its hearts go unanswered', async () => {
    const server = await started();
    const client = await gateClient(server);
    for (let beat = 0; beat < 10; beat += 1) {
      server.world.clock.advance(10.5);
      client.send(await client.read());
      // The reply has to be handled before the clock moves on, or the beat could count as
      // unanswered.
      await client.isQuiet();
    }
    await client.take(0, 1, CMD_KN_DetectSocket);
    server.world.clock.advance(300);
    // Six hearts still come before the close, so the ten answered ones do not count towards it.
    for (let beat = 0; beat < 6; beat += 1) expect((await client.read()).cmd).toBe('heart');
    expect((await client.next()).nActionType).toBe(Gate.AT_CLOSE);
  });
});

test.each([
  ['no page', true, () => undefined],
  ['their own page', true, (host: string) => `http://${host}`],
  ['their own page over https', true, (host: string) => `https://${host}`],
  ['a foreign page', false, () => 'https://fair.example'],
  ['a page at another port', false, () => 'http://127.0.0.1:1'],
  ['a page without an origin', false, () => 'null'],
])('the servers take sockets and forms from %s: %s', async (_, isServed, originOn) => {
  const { host } = await started();
  const origin = originOn(host);
  const socket = new WebSocket(`ws://${host}/gate`, { origin });
  // A refused upgrade is cut without a reply, which the client sees as an error.
  const opens = await new Promise((end) => socket.on('open', () => end(true)).on('error', () => end(false)));
  socket.terminate();
  const ask = async (method: string) =>
    (await fetch(`http://${host}/mobile/getip.php`, { method, headers: origin ? { origin } : {} })).status;
  // Reading is open to every page. A 404 means that the form got past the check of its origin and
  // found no route; a 403 means that it did not.
  expect({ opens, got: await ask('GET'), posted: await ask('POST') }).toEqual({
    opens: isServed,
    got: 200,
    posted: isServed ? 404 : 403,
  });
});

describe('hostile bytes', () => {
  const { noise } = dice(5);
  const paths = ['login', 'aux', 'gate', 9009, ROOMS[0].port];

  test.each(paths)('end the connection at %s, and nothing else', async (path) => {
    const server = await started();
    // The 70,000 bytes exceed the 65,536 that one message may have, so the socket library refuses
    // them itself. The others fit and get as far as the channel.
    const attacks: ((packet: Uint8Array) => Uint8Array)[] = [
      () => noise(5000),
      () => noise(70_000),
      (packet) => Buffer.concat([packet.subarray(0, -3), noise(3000)]),
      (packet) => Buffer.concat(Array.from({ length: 50 }, () => packet)),
      (packet) => packet.with(0, 8),
      (packet) => packet.with(1, 9),
    ];
    for (const attack of attacks) {
      const client = await wireClient(server.host, path);
      // A text is dropped unread and must not end the connection, so that what follows is still
      // received.
      client.socket.send('a text');
      client.socket.send(attack(client.pack(99, 1, noise(40))));
      await client.closed();
    }
    // The same server must still let a player log on after all six.
    expect((await byAccount(server, { szAccounts: 'player1', szPassWord: digest })).code).toBeUndefined();
  });

  test('in an upgrade that nobody takes leave no socket hanging', async () => {
    // Unless what arrives is read away, the end of the connection might never be noticed.
    const socket = connect((await started()).port, '127.0.0.1').resume();
    onTestFinished(() => void socket.destroy());
    socket.write('GET / HTTP/1.1\r\nHost: a\r\nConnection: Upgrade\r\nUpgrade: websocket\r\n');
    // Such a socket is left to Vite only where a second listener for upgrades exists; here there
    // is none, so the server must end it.
    socket.write('Sec-WebSocket-Protocol: vite-ping\r\n\r\n');
    await once(socket, 'close');
  });

  test.each([
    ['login', 7, [5, 7, 8]],
    ['aux', 4, [116, 128, 130, 132]],
    ['gate', 1, [2, 3]],
    [9009, 9, [1]],
    [ROOMS[0].port, 1, [3]],
  ])('in well-framed requests cause no fault at %s', async (path, main, subs) => {
    const { host } = await started();
    for (const sub of subs) {
      const client = await wireClient(host, path);
      // Makes 65 bodies, from 2048 bytes down to none, so that fields are cut off at many places.
      for (let size = 2048; size >= 0; size -= 32) client.send(main, sub, noise(size));
      // Unframed noise ends the connection, and its close shows that the requests before it have
      // been worked through.
      client.socket.send(noise(5000));
      await client.closed();
    }
  });
});

import { expect, test } from 'vitest';
import type { JsonObject } from '../../src/base/text/json.ts';
import { useLocalServer } from '../../test/fixtures/localServer.ts';
import { service } from '../services/friends.ts';

const [TALKER, GAMBLER] = [901001, 901002];

test('one regular sits at a landlord table, and the other invites to his own and leaves it once no person is there', async () => {
  const { world } = await useLocalServer({ speed: 0, company: false });
  const roads = service({ ...world, company: true }).gate;
  const heard: JsonObject[] = [];
  const session = { account: world.accounts.ready('player1'), send: (message: object) => heard.push({ ...message }) };
  world.gate.join(session);
  world.gate.sendUserData(session);
  roads?.fstat({}, session);
  expect(heard.at(-1)?.slist).toEqual([
    { userid: TALKER, online: 1 },
    { userid: GAMBLER, online: 106_001 },
  ]);

  roads?.fchat({ cmd: 'fchat', userid: TALKER, msg: '来一局' }, session);
  world.clock.advance(2);
  const invitation = heard.find(({ cmd }) => cmd === 'finvite');
  const host = world.roomUsers.get(TALKER);
  const guest = host?.room.bring(session.account);
  expect(guest && host?.room.join(guest, `${invitation?.pwd}`)).toBeUndefined();
  expect([guest?.chair, guest?.table === host?.table]).toEqual([1, true]);
  world.clock.advance(600);
  expect([TALKER, GAMBLER].map((id) => world.roomUsers.has(id))).toEqual([false, true]);
});

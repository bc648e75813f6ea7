/*
 * Checks the two regulars on a local server whose clock stands still, so that their answers come
 * due only when a test advances it. One test drives the circle directly; the other goes through
 * the friend service and the gate, as a player's session would.
 */
import { expect, test } from 'vitest';
import type { JsonObject } from '../../src/base/text/json.ts';
import { useLocalServer } from '../../test/fixtures/localServer.ts';
import type { ReadyName } from '../people/readyAccounts.ts';
import { service } from '../services/friends.ts';
import { Circle } from './Circle.ts';
import { playRegulars } from './regulars.ts';

const [TALKER, GAMBLER] = [901001, 901002];

test('a regular keeps one who is alone in a face-to-face group company, and leaves two', async () => {
  const { world } = await useLocalServer({ speed: 0, company: false });
  const circle = new Circle(world);
  playRegulars(world, circle);
  const membersAfter = (...names: ReadyName[]) => {
    for (const name of names) circle.join(world.accounts.ready(name), '1234');
    world.clock.advance(3);
    return circle.members('1234').length;
  };
  // The talker joins player1 after 3 seconds. With player2 they would be three, so the talker
  // leaves at once; the last call adds nobody and shows that the talker stays away.
  expect([membersAfter('player1'), membersAfter('player2'), membersAfter()]).toEqual([2, 2, 2]);
  expect(circle.members('1234').map(({ id }) => id)).not.toContain(TALKER);
});

test('one regular sits at a landlord table; the other invites to one and leaves it when no person is left', async () => {
  const { world } = await useLocalServer({ speed: 0, company: false });
  const roads = service({ ...world, company: true }).gate;
  const heard: JsonObject[] = [];
  const session = { account: world.accounts.ready('player1'), send: (message: object) => heard.push({ ...message }) };
  world.gate.join(session);
  world.gate.sendUserData(session);
  roads?.fstat?.({}, session);
  // The gambler sits already, though the clock has not moved: that seat is taken on the gate's
  // `userdata` event, without a pause.
  expect(heard.at(-1)?.slist).toEqual([
    { userid: TALKER, online: 1 },
    { userid: GAMBLER, online: 110_001 },
  ]);

  roads?.fchat?.({ userid: TALKER, msg: '来一局' }, session);
  world.clock.advance(2);
  const invitation = heard.find(({ cmd }) => cmd === 'finvite');
  const host = world.roomUsers.get(TALKER);
  const guest = host?.room.bring(session.account);
  expect(guest && host?.room.join(guest, `${invitation?.pwd}`)).toBeUndefined();
  expect({ chair: guest?.chair, isSameTable: guest?.table === host?.table }).toEqual({ chair: 1, isSameTable: true });
  // Time for up to ten of the talker's checks, 60 seconds apart. The gambler makes no such checks
  // and keeps the seat.
  world.clock.advance(600);
  expect([TALKER, GAMBLER].map((id) => world.roomUsers.has(id))).toEqual([false, true]);
});

/** The real client at a table of the local room server, among people who do whatever they like. */
import { expect, test } from 'vitest';
import { g_the_global_data } from '../src/base/global/class_global_data.ts';
import { tagUserInfoHead, US_SIT } from '../src/base/messages/def/GlobalDef.ts';
import * as GF from '../src/base/messages/frame/GlobalFrame.ts';
import * as GR from '../src/base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../src/base/room/class_game_room.ts';
import { SCENE_ROOM } from '../src/base/vocabulary/index.ts';
import { simulate } from '../src/platform/simulated/index.ts';
import { flow, table, useBareTable } from './fixtures/bareTable.ts';
import { dice } from './fixtures/dice.ts';
import { arrival } from './fixtures/fakeRoom.ts';
import type { Guest } from './fixtures/roomGuests.ts';
import { useDevice } from './fixtures/simulatedHost.ts';
import { away, texts } from './stage.ts';

const GOLD_ROOM = 1;
const CHAIRS = [0, 1, 2];

/**
 * Sorted, because the frame and the server may list the same people in different order. Only id,
 * chair and status count.
 */
const places = (users: Pick<tagUserInfoHead, 'dwUserID' | 'wChairID' | 'cbUserStatus'>[]) =>
  users.map(({ dwUserID, wChairID, cbUserStatus }) => `${dwUserID} ${wChairID} ${cbUserStatus}`).sort();

test('whoever comes, goes, watches or drops out, the frame shows the table as a newcomer is told it', async () => {
  const { me, world, visit, enter, line } = useBareTable({ gold: 1e9 });
  // A fixed seed, so a failing turn can be met again.
  const { pick } = dice(1);
  world.bots = true;
  await visit(GOLD_ROOM);
  const guests = [0, 1, 2, 3].map(() => enter(GOLD_ROOM, { gold: 1e9 }));
  const newcomer = enter().account;
  // No deed asks first whether it fits the guest's state: one without a seat may well say it is
  // ready or stand up. The server has to cope with that.
  const theirDeeds: ((guest: Guest) => unknown)[] = [
    (guest) => guest.sit().look(),
    (guest) => guest.sit(pick([0, 1]), pick(CHAIRS)).look(),
    (guest) => guest.watch(me).look(),
    (guest) => {
      // Looked up when the deed is done, since the player may have changed tables by then.
      const seat = { wTableID: g_the_game_room.viewpointUser().wTableID, wChairID: pick(CHAIRS) };
      guest.ask(GR.SUB_GR_USER_SIT_FROM_LOOK, new GR.CMD_GR_UserSitFromLook(seat));
    },
    (guest) => guest.ready(),
    (guest) => guest.ask(GR.SUB_GR_USER_STANDUP_REQ),
    (guest) => guest.channel.close(),
    () => world.clock.advance(pick([1, 5, 300])),
  ];
  // Changing tables is tried only while sitting, not in a hand. The empty deed leaves some turns
  // to the guests alone.
  const ownDeeds = [
    () => {},
    () => table().send_ready_data(),
    () => table().get_self_user_data()?.cbUserStatus === US_SIT && table().re_sit_down(false),
    () => {
      away(3);
      line().close();
    },
  ];

  for (let turn = 0; turn < 200; turn++) {
    // The player's own deed crosses the news of theirs on the line.
    for (const [at, guest] of guests.entries()) {
      // A guest whose channel is closed spends the turn coming back with the same account, so the
      // number of guests stays the same.
      if (guest.channel.closed) guests[at] = enter(GOLD_ROOM, guest.account);
      else pick(theirDeeds)(guest);
    }
    pick(ownDeeds)();
    await flow();
    // Read before the newcomer enters, whose own arrival would otherwise be among the watchers.
    const shown = places([...table().players(), ...table()._list_look_user_data]);

    const watcher = enter(GOLD_ROOM, newcomer);
    watcher.news();
    // The frame has built its list from 200 turns of single changes, while the watcher is told the
    // whole table at once. Any change that was missed or applied twice shows up as a difference
    // between the two.
    expect(shown, `turn ${turn}`).toEqual(places(watcher.watch(me).all(2, GR.SUB_GR_USER_COME, tagUserInfoHead)));
    // Gone again before the next turn, so that the same account can enter anew.
    watcher.channel.close();
  }
  // Without this the test could pass although hardly a hand was ever played.
  expect(me.experience, 'hands played').toBeGreaterThan(3);
});

test('nothing that the server may pass on from a player closes the room, whatever its size and numbers', async () => {
  const { me, visit, enter, line } = useBareTable();
  const { pick } = dice(2);
  await visit(GOLD_ROOM);
  // Real chairs and ids are mixed with numbers out of range, up to the largest that an Int32Array
  // holds, so that some packets get past a first check and fail deeper in.
  const numbers = [...CHAIRS, 3, -1, 99, 3001, 65535, 2 ** 31 - 1, me.id, enter().sit().look().id];
  const serversOwn = [GF.SUB_GF_OPTION, GF.SUB_GF_MESSAGE];
  // Taken from the module's exports, so a new `SUB_GF_` number is tested without an entry here.
  const subs = Object.entries(GF).flatMap(([name, sub]) => (name.startsWith('SUB_GF_') ? Number(sub) : []));
  for (const sub of subs.filter((sub) => !serversOwn.includes(sub))) {
    // A size that is listed more than once gets a fresh draw of numbers each time.
    for (const size of [0, 3, 4, 8, 12, 17, 24, 24, 24, 260, 260, 400, 2044, 2044]) {
      // Rounded up to whole numbers, then cut: size 17 makes 5 numbers, or 20 bytes, of which the
      // first 17 are sent.
      const noise = Int32Array.from({ length: Math.ceil(size / 4) }, () => pick(numbers));
      line().send(GF.MDM_GF_FRAME, sub, new Uint8Array(noise.buffer, 0, size));
    }
    await flow();
  }
  expect(line().closed).toBe(false);
});

test.each(['android', 'minigame', 'ios', 'ios, in the lobby'] as const)(
  'a packet that fails mends itself, and is shown to the player when it fails again: %s',
  async (where) => {
    const { visit, line } = useBareTable();
    await visit(GOLD_ROOM);
    // Long enough after the last of these tests.
    away(31);
    line().send(...arrival(9, [9999, 0]));
    await flow();
    // After the first failure the line is open and the table still has its one player.
    expect({ isClosed: line().closed, players: table().players().length }).toEqual({ isClosed: false, players: 1 });

    const { device } = await useDevice();
    await simulate(where === 'ios, in the lobby' ? 'ios' : where, device);
    // What is posted to the lobby, a table shows as well.
    if (where === 'ios, in the lobby') g_the_global_data.set_curr_scene(SCENE_ROOM);
    // The same packet again, with no `away` in between, counts as a repeated failure.
    line().send(...arrival(9, [9999, 0]));
    await flow();
    const boxes = device.screen.overlays.filter(({ kind }) => kind === 'dialog').map(({ text }) => text);
    // The message may come as a dialog of the host or as the game's own tip. Both go into one
    // list, so showing it twice fails as well.
    if (table().m_pTIpNodeComponent.node.active) boxes.push(...texts('TipNode/public_bg/content'));
    expect(boxes).toEqual([expect.stringMatching(/^数据处理异常，请及时截图联系客服！\(2-100-248-3-9\), e=./)]);
    expect(line().closed).toBe(true);
  },
);

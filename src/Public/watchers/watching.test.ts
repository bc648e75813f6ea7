/*
 * Plays whole sittings against a simulated table to check what watchers may do and what players
 * may allow them. Most cases enter by SittingAt or sitDown, press nodes by name, let time pass and
 * then compare what is on screen with what the table holds. The first cases take the watcher's
 * side; the later ones turn to the player who gives leave, and to a watcher's blessing.
 */
import { expect, test, vi } from 'vitest';
import { sitDown } from '../../../test/fixtures/landlordTable.ts';
import { boxText } from '../../../test/fixtures/messageBox.ts';
import { SittingAt } from '../../../test/fixtures/sitting.ts';
import { isShown, pass, shown, tap } from '../../../test/stage.ts';
import { tagUserData, US_LOOKON } from '../../base/messages/def/GlobalDef.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { Button, sceneName, Toggle } from '../../engine/index.ts';
import { TableScene } from '../table/index.ts';
import { LookOnLayer } from './LookOnLayer.ts';

/**
 * Buttons meant for watchers; those in FOR_ALL serve players too. Any other button a watcher can
 * press fails the first test.
 */
const FOR_WATCHERS = 'SeatBtn CheckBoxApplyLook ButtonWatch';
const FOR_ALL = `Portrait noJPQFlag Leave Toggle Move ChatBtn VoiceBtn FriendBtn LookBtn
  CloseBtn BillBtn ButtonMission MissionBack ButtonWinLose ImageBack Return`;
/**
 * Split on any white space, because FOR_ALL runs over a line break.
 */
const ALLOWED = `${FOR_WATCHERS} ${FOR_ALL}`.split(/\s+/);
const [GOLD_ROOM, FRIEND_ROOM] = [1, 5];

/** The last column is what the end of a hand brings. */
test.each([
  [106, GOLD_ROOM, 'GameScene106', 'CloseBtn'],
  [106, FRIEND_ROOM, 'GameScene106', 'CloseBtn'],
  [110, GOLD_ROOM, 'GameScene110', 'CloseBtn'],
  [110, FRIEND_ROOM, 'GameScene110', 'CloseBtn'],
  [107, GOLD_ROOM, 'GameScene107', 'CloseBtn'],
  [298, GOLD_ROOM, 'GameScene', 'ButtonWinLose'],
  [298, FRIEND_ROOM, 'GameScene', 'ButtonWatch'],
])(
  'at game %i, room %i, a watcher is offered nothing that only a player may press',
  async (kind, room, scene, last) => {
    const sitting = await new SittingAt(scene, kind).watch(room);
    const offered = new Set<string>();
    const look = () => {
      // A button counts only if it is enabled and its whole branch is active. Names are gathered
      // over time, so one that shows up briefly is still caught.
      for (const { node, enabled } of shown('Canvas').getComponentsBelow(Button))
        if (enabled && node.activeInTree) offered.add(node.name);
    };
    // Their own row in the list of watchers has no leave to give.
    await sitting.press('LookBtn');
    // `look` has to run during the wait, for it alone fills `offered`, which the condition reads.
    await sitting.until(() => offered.has(last), 600, look);
    // Some come a moment later, and others with the next hand.
    for (let seconds = 0; seconds < 20; seconds++) {
      await sitting.wait(1);
      look();
    }
    // A row is itself a button and bears the user's id, so no fixed list could name it.
    offered.delete(`${sitting.me.id}`);
    // Compared as a list rather than a count, so that a failure names the buttons at fault.
    expect([...offered].filter((name) => !ALLOWED.includes(name))).toEqual([]);
  },
);

test.each([
  [106, 'GameScene106', { hasBill: true, box: undefined }],
  [110, 'GameScene110', { hasBill: true, box: undefined }],
  [298, 'GameScene', { hasBill: false, box: '玩家都已离开，牌桌已解散' }],
])(
  'once the players of game %i have left a finished series, a watcher has its bill, or hears why to go',
  async (kind, scene, left) => {
    // Only the friend room is tried here, as the title speaks of a series that ends.
    const sitting = await new SittingAt(scene, kind).watch(FRIEND_ROOM);
    const { table } = sitting.user;
    await sitting.until(() => table?.isPlaying);
    table?.dissolve();
    // The players go after the series is dissolved, which leaves the watcher alone at the table.
    for (const player of table?.players ?? []) table?.release(player);
    await sitting.wait(1);
    // Exactly one of the two is expected: games 106 and 110 show the bill and no box, 298 a box
    // and no bill.
    expect({ hasBill: isShown('EndLayer'), box: boxText() }).toEqual(left);
    // Where there is a bill, it has to be closed before the lobby comes.
    if (left.hasBill) await sitting.press('DeleteBtn');
    await sitting.until(() => sceneName() === 'LobbyScene');
  },
);

test.each([
  ['fish', 311, 'GameScene311', 'OpenDrawer', 'AutoFire Aim ChangeTable'],
  ['zodiac', 315, 'GameScene315', 'Button_arrow', 'Button_lefft Button_right ZdBtn Button_exchange'],
])('the %s table offers its ways to play once a watcher has taken a seat', async (_, kind, scene, menu, ways) => {
  const sitting = await new SittingAt(scene, kind).watch(GOLD_ROOM, { gold: 100_000 });
  await sitting.press(menu);
  const offered = () => ways.split(' ').filter((name) => isShown(name));
  // Checked before sitting down, so that the buttons found later can only have come with the seat.
  expect(offered()).toEqual([]);
  const table = shown('Canvas').need(TableScene);
  // The first of chairs 0 to 2 without a player.
  const freeChair = [0, 1, 2].findIndex((chair) => !table._ptr_user_data[chair]);
  g_the_game_room.sit_down_from_look(table.get_self_user_data()?.wTableID ?? -1, freeChair);
  // Waits for the first button only; the next line then demands all of them. The filter keeps the
  // order of `ways`, so the lists can be compared directly.
  await sitting.until(() => offered().length);
  expect(offered()).toEqual(ways.split(' '));
});

test('of 200 watchers only those in sight have a row, and leave to see the hand stays with whom it was given', async () => {
  await new SittingAt('GameScene106', 106).enter();
  const table = shown('Canvas').need(TableScene);
  // Everyone is put behind the player's own chair, since only there does a row have its box.
  const place = { wTableID: table.get_self_user_data()?.wTableID, wChairID: table.get_self_chair_id() };
  const ids = Array.from({ length: 200 }, (_, i) => i + 1);
  table._list_look_user_data = ids.map((dwUserID) => new tagUserData({ ...place, dwUserID, cbUserStatus: US_LOOKON }));
  tap('LookBtn');
  pass(0.4);
  tap('2/Allow');
  const { view, node } = shown('LookOnLayer').need(LookOnLayer).list;
  // Rows are 100 apart, so an offset of 1000 moves user 2 out of sight. The tick must be gone from
  // the rows shown there, and be back at offset 0: it belongs to the user, not to the row.
  const ticked = [0, 1000, 0].map((offset) => {
    view.offset = offset;
    pass(0.1);
    return ids.filter((id) => isShown(`${id}/Allow`) && shown(`${id}/Allow`).need(Toggle).checked);
  });
  expect(ticked).toEqual([[2], [], [2]]);
  // The list is 492 high, room for about five rows, so fewer than ten boxes means that most of the
  // 200 watchers have none.
  expect(node.getComponentsBelow(Toggle).length).toBeLessThan(10);
});

test('a gap takes back the leave to see the hand, and what is given in the same list after it still shows later', async () => {
  const sitting = await sitDown();
  await sitting.playUntilWatched();
  await sitting.press('LookBtn');
  await sitting.wait(0.5);
  // Leave can be given only to a watcher at the player's own chair.
  const watcher = [...(sitting.user.table?.watchers ?? [])].find(({ chair }) => chair === sitting.user.chair);
  // Both sides at once: the tick on screen, and what the simulated table has noted.
  const leave = () => [shown(`${watcher?.id}/Allow`).need(Toggle).checked, watcher?.mayLook];
  await sitting.press(`${watcher?.id}/Allow`);
  await sitting.reconnect();
  await sitting.wait(1);
  expect(leave()).toEqual([false, false]);
  // Ticked in the list that stayed open over the gap. A row still holding the old record would add
  // that one to `allowed`, and the refresh on reopening would throw it out.
  await sitting.press(`${watcher?.id}/Allow`);
  await sitting.press('LookOnLayer/ImageBack');
  await sitting.wait(0.5);
  await sitting.press('LookBtn');
  expect(leave()).toEqual([true, true]);
});

test("a watcher's blessing is for show: it asks for no payment, and ends at nobody's seat", async () => {
  const sitting = await new SittingAt('GameScene106', 106).watch(GOLD_ROOM, { diamonds: 100 });
  // Spied on before the blessing starts, so that no request to pay can slip by.
  const pay = vi.spyOn(shown('Canvas').need(TableScene), 'send_deduct_item');
  await sitting.press('GameBlessLayer/Move');
  await sitting.wait(0.5);
  await sitting.press('Caishen/Take');
  expect(isShown('Ceremony')).toBe(true);
  await sitting.until(() => !isShown('Ceremony'));
  await sitting.wait(0.1);
  // No payment was asked for, and none of the three places at the table keeps the sign of a
  // blessing.
  expect({ paid: pay.mock.calls, blessed: [0, 1, 2].filter((view) => isShown(`Blessed${view}`)) }).toEqual({
    paid: [],
    blessed: [],
  });
});

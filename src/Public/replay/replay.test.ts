/*
 * Watches replays from the bill list to their end and compares what they show with the bills. The
 * fixtures open the list, start a row and play it through; the tests then read the texts on the
 * stage and the fields of the shared room. Series must end at their totals, and gold hands must
 * leave the player's own data as they were. Others look at the cards on view and at the keys of
 * the bar.
 */
import { expect, test } from 'vitest';
import { atBills, billIn, listAfter, playToEnd, startReplay } from '../../../test/fixtures/billVisit.ts';
import { table } from '../../../test/fixtures/landlordPlayer.ts';
import { go, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { isShown, pass, tap, texts, until } from '../../../test/stage.ts';
import { state } from '../../base/global/state.ts';
import { g_the_game_room as room } from '../../base/room/class_game_room.ts';
import { g_the_class_record } from '../../base/room/class_record.ts';
import { sceneName, times } from '../../engine/index.ts';
import { friendCommands } from '../friends/FriendCommands.ts';

/** As the newest three bills of either sort stand. */
const SCENES = ['GameScene', 'GameScene110', 'GameScene106'];
const tip = () => texts('ReplayLayer/ImageBack/Text_Tip')[0];
/**
 * A deep copy, so that later changes to the live state cannot alter it. The membership's end is
 * set to 0 to keep it out of the comparison.
 */
const belongings = () =>
  structuredClone([{ ...state._the_user_data, _int_member_over_time: 0 }, state._vector_room_data]);

test.for([0, 1, 2])('the series in row %i ends with the totals of its bill, which add up to 0', async (row) => {
  await atBills();
  // Copied before the replay starts, so that the end layer is held against the bill as it stood.
  const scores = [...billIn(row).vWinLose];
  expect(scores.reduce((sum, score) => sum + score)).toBe(0);
  await startReplay(row, SCENES[row]);
  await playToEnd();
  expect(texts('EndLayer').map(Number)).toEqual(expect.arrayContaining(scores));
  // Longer than the bar stays by itself. It can still be read because `update_tip` brings it back
  // at 100%.
  pass(8);
  expect(tip()).toBe('进度：100%，速度：X4');
  go('Button_Close');
  await reaches('LobbyScene');
});

// Broken off after three of four rounds. The way out is the bill's own button, which needs no tap
// on the cover first, as that is inactive once a friend series has ended.
test('a dissolved series ends at its bill too', async () => {
  await atBills();
  await listAfter('Pages/Next');
  const scores = [...billIn(0).vWinLose];
  expect({ isDissolved: isShown('Row0/DissFlag'), rounds: texts('Row0/Text_round') }).toEqual({
    isDissolved: true,
    rounds: ['3/4'],
  });
  await startReplay(0, 'GameScene106');
  await playToEnd();
  expect(texts('EndLayer').map(Number)).toEqual(expect.arrayContaining(scores));
  go('DeleteBtn');
  await reaches('LobbyScene');
});

test.for([0, 1, 2])('the gold hand in row %i can be paused, stays when over, and leaves all as it was', async (row) => {
  await atBills();
  await listAfter('Sorts/Gold');
  // Both are taken before the replay, which uses the same user data and room object as live play.
  const [before, record] = [belongings(), room._the_room_data];
  await startReplay(row, SCENES[row]);
  pass(4);
  tap('Button_Pause');
  const played = room._int_cur_byte;
  // A long pause: the count must stand still and the bar must have faded. At 100% it would be back
  // on view.
  pass(60);
  expect({ played: room._int_cur_byte, isOver: isShown('ReplayLayer/ImageBack') }).toEqual({ played, isOver: false });
  // The first tap brings the faded bar back, and the second then reaches its key.
  go('ImageTM', 'Button_Play');
  await playToEnd();
  // The table of a gold hand waits for the player to leave; it does not go to the lobby by itself.
  pass(40);
  expect(sceneName()).toBe(SCENES[row]);
  go('ImageTM', 'Button_Close');
  await reaches('LobbyScene');
  expect({ belongings: belongings(), room: room._the_room_data, isReplay: state._bool_replay }).toEqual({
    belongings: before,
    room: record,
    isReplay: false,
  });
  expect(g_the_class_record._records_all_buff.Size()).toBe(0);
});

test("the two-player table counts the opponent's open cards", async () => {
  await atBills();
  await startReplay(1, SCENES[1]);
  const open = () => times(20, (k) => isShown(`otherHand/card${k}`)).filter(Boolean).length;
  // Waits for a full hand of 17, then for the first play from it, so that the counter is checked
  // after a change and not just after the deal.
  await until(() => open() === 17, { speed: 20 });
  await until(() => open() < 17, { speed: 20 });
  expect(texts('Player_0/Chair/Head/CardBack')).toEqual([`${open()}`]);
});

test.for([1, 2])("the player's hand at the landlord table of row %i stays in view from play to play", async (row) => {
  await atBills();
  await startReplay(row, SCENES[row]);
  const { cardMgr } = table();
  // Cards in the hand less card nodes on view. Anything but 0 is a gap: 17 cards with 16 active
  // nodes give 1.
  const hidden = () => cardMgr.gethanddata().length - cardMgr.selfHandCardArr.filter(({ active }) => active).length;
  await until(() => !g_the_class_record.connecting());
  let framesWithGaps = 0;
  // Runs as the condition of `until`, counting the gaps during play, and ends when the played
  // count passes the total.
  const watch = () => {
    if (table().isPlaying() && hidden()) framesWithGaps += 1;
    return room._int_cur_byte > room._int_total_byte;
  };
  await until(watch, { speed: 200 });
  expect(framesWithGaps).toBe(0);
});

// The invitation arrives in the middle of a replay, and declining it must leave the bar working.
test("a friend's invitation can be declined, and the keys step through every speed", async () => {
  await atBills();
  await startReplay(1, SCENES[1]);
  friendCommands.OnWSMessage('finvite', { userid: 7, nick: '小满', kindid: 106, serverid: 5, pwd: '' });
  pass(0.5);
  go('btn_cancel');
  // The tip ends in '速度：X2', so the piece after the last colon is the speed.
  const speedAfter = (key: string) => {
    go(`Button_${key}`);
    return tip().split('：').at(-1);
  };
  const keys = ['fast', 'fast', 'fast', 'Rew', 'Rew', 'Rew', 'Rew', 'fast'];
  // A third press of the fast key stays at X4, the upper end. X1 comes twice running because
  // speeds outside `SPEED_TEXTS` share that text.
  expect(keys.map(speedAfter).join()).toBe('X2,X4,X4,X2,X1,X1,X0.25,X0.5');
});

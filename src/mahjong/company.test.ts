/** The mahjong table in company: talk, watchers, missions, the ranking, the cloth and the shared picture. */
import { expect, test, vi } from 'vitest';
import { openSeries, watchSeries } from '../../test/fixtures/mahjongSeries.ts';
import { MahjongSitting, read, sitDown, table } from '../../test/fixtures/mahjongTable.ts';
import { listen } from '../../test/fixtures/sitting.ts';
import { PATIENCE_MS } from '../../test/patience.ts';
import { isInReach, isShown, shown, texts } from '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { setSelfUseingDress } from '../base/global/ownUser.ts';
import { COPYROOMNUMMESSAGE } from '../base/vocabulary/index.ts';
import { quickChat } from '../base/vocabulary/quickChat.ts';
import { Device, simulate } from '../platform/simulated/index.ts';
import * as M from './common/GameMessage.ts';

// Listening starts before the bad messages, so the single sound expected at the end also proves
// that these were silent.
test("a phrase comes back to the player's bubble and voice; unknown phrases and chairs show nothing", async () => {
  const sitting = await (await sitDown()).deal();
  const heard = listen(/talk_/);
  // An unknown phrase from a real chair, then two chairs that do not exist. Each goes out both as
  // a phrase and as an emotion.
  for (const [_int_chair_id, _int_index] of [
    [sitting.chair(0), 99],
    [9, 0],
    [-1, -1],
  ])
    for (const sub of [M.SUB_C_PLAY_CHAT, M.SUB_C_PLAY_EMOTION])
      await sitting.hear(sub, new M.struct_play_chat({ _int_chair_id, _int_index }));
  // Bubble nodes may exist while idle, so just the active ones are compared.
  expect(shown('Bubbles').children.filter(({ active }) => active)).toEqual([]);

  for (const path of ['ChatBtn', 'CheckBoxTalk', 'ImageChat_2']) {
    await sitting.press(path);
    await sitting.wait(0.5);
  }
  // The button's number is the phrase's index, and it returns in the name of the sound.
  expect({ words: texts('ChatNode2'), heard }).toEqual({
    words: [quickChat.corvaleMahjong[2]],
    heard: [expect.stringMatching(/^talk_2_/)],
  });
  for (const path of ['CheckBoxEmotion', 'ImageEmotion_1']) {
    await sitting.press(path);
    await sitting.wait(0.5);
  }
  expect(isShown('ChatNode2/Emotion')).toBe(true);
});

test('the missions show what is asked, and go back five seconds after the last opening', async () => {
  const sitting = await (await sitDown()).deal();
  // Bit 9 of the low word is HT_HU_QINGQIDUI.
  const dwFanType = { high: 0, low: 2 ** 9 };
  // There is no gift for a tile type, which is why the third slot is expected to stay hidden.
  const missions = { dwFanType, nFanTypeGift: 5, nFanCount: 48, nFanCountGift: 8 };
  await sitting.hear(M.ASS_MISSION_INFO, new M.CMD_S_MissionInfo(missions));
  const back = shown('MissionBack');
  await sitting.wait(3);
  expect([0, 1, 2].map((slot) => [isShown(`TextGift${slot}`), isShown(`ImageMission${slot}`)])).toEqual([
    [true, true],
    [true, false],
    [false, false],
  ]);
  // Pressed three seconds after the first opening. Four seconds later the five of that opening are
  // over, so a panel that is still open proves that the press began the time anew; at 5.5 seconds
  // it has gone back.
  await sitting.press('ButtonMission');
  await sitting.wait(4);
  expect(back.scale).toBe(1);
  await sitting.wait(1.5);
  expect(back.scale).toBe(0);
});

test('a win that meets all three missions brings their tickets', async () => {
  const sitting = await sitDown();
  // The switches decide the deal, so they have to be set before it.
  Object.assign(sitting.world.switches, { deals: true, firstdeal: 'allMissions' });
  await sitting.deal();
  await sitting.until(() => isShown('ButtonChangGe'));
  await sitting.wait(0.5);
  // The neighbour's head gives way while the missions are shown: opacity 0 now, and 255 once they
  // are gone.
  const neighbour = shown('Player3/Head/HeadBack');
  expect({ tickets: [0, 1, 2].flatMap((slot) => texts(`TextGift${slot}`)), neighbour: neighbour.opacity }).toEqual({
    tickets: ['5', '8', '3'],
    neighbour: 0,
  });
  await sitting.press('ButtonChangGe');
  // The three gifts together: 5 + 8 + 3 = 16.
  await sitting.playUntil(() => texts('Signs2').includes('+16'));
  await sitting.playUntil(() => isInReach('ButtonReady'));
  await sitting.press('ButtonReady');
  expect({ hasMissions: isShown('ButtonMission'), neighbour: neighbour.opacity }).toEqual({
    hasMissions: false,
    neighbour: 255,
  });
});

test('a series for gold has its ranking, and one for score has none', async () => {
  await (await openSeries()).wait(1);
  expect(isShown('RankBtn')).toBe(false);
  // This time the hand is dealt first, since the ranking is opened from a running game.
  const sitting = await (await openSeries({ feetype: 2, style: 2 })).deal();
  await sitting.press('RankBtn');
  await sitting.wait(0.5);
  expect(texts('GameRankLayer')).toContain('小雨点');
});

test('a cloth that is put on at the table covers it, and the plain one changes nothing', async () => {
  await sitDown();
  // Read anew at each call, as the frame is replaced when a cloth is put on.
  const picture = () => table().bg_sprite_298.frame?.label;
  setSelfUseingDress('5001,6001');
  expect(picture()).toBe('table/felt');
  setSelfUseingDress('5001,6016');
  // The new picture has to load first, so this waits where the plain cloth was checked at once.
  await vi.waitFor(() => expect(picture()).toMatch(/dazhuobu_huahaoyueyuan$/), PATIENCE_MS);
});

test('the mini-game runtime shares a picture of the player, the west and the east', async () => {
  const sitting = await (await openSeries()).deal();
  const device = new Device();
  // The runtime must be in place before the notification, so that the share reaches this device.
  await simulate('minigame', device);
  NotificationCenter.postNotification(COPYROOMNUMMESSAGE, table());
  // Each attempt also moves the table on by a tenth of a second; waiting in real time alone would
  // leave its clock standing.
  await vi.waitFor(() => sitting.wait(0.1).then(() => expect(device.shared).toHaveLength(1)), PATIENCE_MS);
  const [{ title, query, imageUrl }] = device.shared;
  expect(title).toMatch(/麻将:房间号：35\d{4},四人 必缺 16倍封顶 4局/);
  expect({ query, picture: imageUrl }).toEqual({
    query: expect.stringMatching(/^type=1&gameid=298&/),
    picture: expect.stringMatching(/\.jpg$/),
  });
  // The order counts: the player in view 2, the west in 3, the east in 1. View 0 is left out.
  const users = [2, 3, 1].map((view) => table().seats.playerAt(view)?.dwUserID);
  expect(table().m_pWXShareLayer.heads.map(({ m_nUserID }) => m_nUserID)).toEqual(users);
  // The layer serves for taking the picture and must be hidden again afterwards.
  expect(isShown('WXShareLayer')).toBe(false);
});

test('a watcher sees backs, then the hand that they have asked for, and no panel over the next hand', async () => {
  const sitting = await watchSeries(new MahjongSitting());
  // A back reads as # and a face with a digit, which is how the steps below tell a hidden hand
  // from a shown one.
  const hand = () => read(table().ownTiles.m_phandMahsNode);
  await sitting.until(() => hand().includes('#'), 60);
  expect({ hand: hand(), mayDissolve: isShown('ButtonDiss') }).toEqual({
    hand: expect.stringMatching(/^[#.]+$/),
    mayDissolve: false,
  });
  await sitting.press('CheckBoxApplyLook');
  await sitting.until(() => /\d/.test(hand()), 10);
  // The hand has to be played to its end, hence the far larger limit.
  await sitting.until(() => isShown('TextWinLose'), 600);
  expect(['ButtonWatch', 'ButtonReady', 'CheckBoxApplyLook'].map(isShown)).toEqual([true, false, false]);
  // The box returns with the next hand, which makes it the sign that the end layer should be gone.
  await sitting.until(() => isShown('CheckBoxApplyLook'), 60);
  expect(isShown('EndLayer')).toBe(false);
});

/*
 * Checks small helpers at their edges: level lookup, stored volume, query parsing and the
 * shortening of text to a width. The volume and query tests each install a fresh `WebPlatform`
 * first, so that stored values and the page address are their own.
 */
import { expect, test, vi } from 'vitest';
import '../../test/stage.ts';
import { NotificationCenter } from '../base/events/NotificationCenter.ts';
import { MSG_MUSIC_VOLUME_UPDATE } from '../base/vocabulary/index.ts';
import { Label, text } from '../engine/index.ts';
import { platform, usePlatform, WebPlatform } from '../platform/index.ts';
import { get_exp_level, get_gold_level, struct_goldlv_data, struct_level_data } from './Constant.ts';
import { SoundUtils } from './SoundUtils.ts';
import { ToolUtils } from './ToolUtils.ts';

// A level's lower bound belongs to it: 1000 gold is already level 2, as is 5 experience. Below the
// first level the first applies, and at the top bound the last. `Object.values` makes the field
// order count.
test.each([
  [-5, [1, 0, 1000, 10, '庶民'], [1, 0, 5]],
  [5, [1, 0, 1000, 10, '庶民'], [2, 5, 40]],
  [1000, [2, 1000, 5000, 100, '秀才'], [6, 600, 1100]],
  [2e8, [23, 16e7, 2e8, 5333000, '天将'], [21, 40000, 2e8]],
])('the levels of %i gold and experience', (value, ofGold, ofExperience) => {
  const [gold, experience] = [new struct_goldlv_data(), new struct_level_data()];
  get_gold_level(value, gold);
  get_exp_level(value, experience);
  expect({ gold: Object.values(gold), experience: Object.values(experience) }).toEqual({
    gold: ofGold,
    experience: ofExperience,
  });
});

test('the music volume is 1 until it is stored, and only a change is announced', () => {
  usePlatform(new WebPlatform());
  const heard = vi.fn();
  NotificationCenter.addObserver(MSG_MUSIC_VOLUME_UPDATE, heard, heard);
  expect({ music: SoundUtils.getMusicVolume(), effects: SoundUtils.getEffectVolume() }).toEqual({
    music: 1,
    effects: 1,
  });
  SoundUtils.setMusic(0);
  // Storing the same value again must not announce it, so one call is expected.
  SoundUtils.setMusic(0);
  expect({ stored: platform.storage.get('music_volume'), heard: heard.mock.calls.length }).toEqual({
    stored: '0',
    heard: 1,
  });
});

test("the page's query is read as it stands", () => {
  usePlatform(new WebPlatform({ pageAddress: 'http://127.0.0.1/?a=0&a=1%20=2&b=&=3&c' }));
  // The later `a` wins, is split at its first `=` and stays undecoded. An entry without a name or
  // without `=` is dropped.
  expect(ToolUtils.getUrlParam()).toEqual({ a: '1%20=2', b: '' });
});

test('names and numbers are shortened until they fit, and never to half a letter', () => {
  const label = text('Label').need(Label);
  const widthOf = (words: string) => text('Measure', { text: words }).width;
  // The middle text only supplies the width allowed. An empty one allows nothing, yet one whole
  // visible letter is kept, and a long joined run is cut to ten.
  for (const [name, room, fitted] of [
    ['竹林小侠', '竹林小侠', '竹林小侠'],
    ['竹林小侠', '竹林..', '竹林..'],
    ['Ann Lee', 'Ann..', 'Ann..'],
    ['🀄林', '', '🀄..'],
    ['🇨🇳林', '', '🇨🇳..'],
    ['👩🏽‍👩🏽‍👦林', '', '👩🏽‍👩🏽‍👦..'],
    ['林\u200d'.repeat(30), '', `${'林\u200d'.repeat(9)}林..`],
  ]) {
    ToolUtils.nameToShort(name, label, widthOf(room));
    expect(label.text).toBe(fitted);
  }
  const write = vi.spyOn(label, 'text', 'set');
  ToolUtils.nameToShort('林'.repeat(150), label, widthOf('竹林..'));
  // Fewer than 12 writes for 150 letters rules out trimming one at a time.
  expect({ text: label.text, isQuick: write.mock.calls.length < 12 }).toEqual({ text: '林林..', isQuick: true });
  write.mockRestore();
  // Decimals are cut, not rounded: 123456.789 becomes 123456.7, and 12.3456 becomes 12 where there
  // is no room.
  for (const [value, room, fitted] of [
    [123456, '123456', '123456'],
    [1234567890, '123456.7万', '123456.7万'],
    [123456, '', '12万'],
  ] as const) {
    ToolUtils.numToShort(value, label, widthOf(room));
    expect(label.text).toBe(fitted);
  }
});

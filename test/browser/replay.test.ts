/** A year member in Chromium watches a hand of each game again, and then sits down at a live table. */
import { expect, test } from 'vitest';
import { openPage, shapes } from './harness.ts';
import { logOn } from './logOn.ts';

test('from the bill list to each table and back', async () => {
  const player = await logOn(await openPage({ viewport: shapes[1] }));
  await player.tap('CheckBoxDiamond');
  const purses = () => player.page.evaluate(() => probe.texts().filter((text) => /^[\d.万]+$/.test(text)));
  const before = await purses();

  for (const [row, scene] of ['GameScene110', 'GameScene106', 'GameScene'].entries()) {
    for (const path of ['CheckBoxDiamond', 'ButtonFBill', 'Sorts/Gold']) await player.tap(path);
    await player.reads('1/3');
    await player.shot('bills');
    await player.tap(`Row${row}/Button_record`);
    await player.reaches(scene);
    await player.tap('Button_fast');
    await player.tap('Button_fast');
    await player.reads('速度：X4');
    await player.page.waitForFunction(() => /进度：([3-9]\d|100)%|^$/.test(probe.texts('ReplayLayer').join()));
    await player.tap('ImageTM');
    await player.shot(`replay-${scene}`);
    await player.tap('Button_Close');
    await player.reaches('LobbyScene');
  }
  expect(await purses()).toEqual(before);

  for (const path of ['CheckBoxDiamond', 'ButtonFJoin', ...[...'450000'].map((digit) => `Key_${digit}`)])
    await player.tap(path);
  await player.reaches('GameScene106');
  await player.tap('FreeButtons/ReadyBtn');
}, 180_000);

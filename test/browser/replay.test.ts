/** A year member in Chromium watches hands again, their own among them, and then sits down at a live table. */
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { openPage, shapes } from './harness.ts';
import { takeTurn } from './landlordHand.ts';
import { logOn } from './logOn.ts';
import type {} from './packetStore.ts';
import { type Player, waitFor } from './player.ts';

// Hoisted above the imports, so that the modules find these values when they are evaluated.
vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '5', LOCAL_PAST: '1' }));

/** The bar fades five seconds after the last touch, which a busy machine can outlast. A touch brings it back. */
async function press(player: Player, ...keys: string[]) {
  // tapIfThere gives false if the key has gone or moved, and waitFor then touches ImageTM and
  // tries again. A key named twice is pressed twice.
  for (const key of keys) await waitFor(key, () => player.tap('ImageTM').then(() => player.tapIfThere(key)));
}

test('from the bill list to each table and back', async () => {
  const player = await logOn(await openPage({ viewport: shapes[1] }));
  await player.tap('CheckBoxDiamond');
  // Keeps texts made up of digits, dots and 万 alone, such as 12.5万. They are compared after the
  // replays, which must not change what the player owns.
  const purses = () => player.page.evaluate(() => probe.texts().filter((text) => /^[\d.万]+$/.test(text)));
  const before = await purses();

  // The index is the row on the bill and the value is the scene that it must open: row 1 leads to
  // GameScene110.
  for (const [row, scene] of ['GameScene', 'GameScene110', 'GameScene106'].entries()) {
    await player.tapAll('CheckBoxDiamond', 'ButtonFBill', 'Sorts/Gold');
    await player.reads('1/3');
    await player.shot('bills');
    await player.tap(`Row${row}/Button_record`);
    await player.reaches(scene);
    await press(player, 'Button_fast', 'Button_fast');
    // The touch on ImageTM brings the bar back before its texts are read, or a faded bar could
    // leave nothing to find.
    const tip = () => player.tap('ImageTM').then(() => player.page.evaluate(() => probe.texts('ReplayLayer').join()));
    await waitFor('the highest speed', tip, (text) => text.includes('速度：X4'));
    // Passes from 30% on: 29% does not match, 30% and 100% do. The empty alternative lets the wait
    // end also when the layer shows no text at all.
    await player.page.waitForFunction(() => /进度：([3-9]\d|100)%|^$/.test(probe.texts('ReplayLayer').join()));
    await player.shot(`replay-${scene}`);
    await press(player, 'Button_Close');
    await player.reaches('LobbyScene');
  }
  expect(await purses()).toEqual(before);

  await player.tapAll('CheckBoxDiamond', 'ButtonFJoin', ...[...'450000'].map((digit) => `Key_${digit}`));
  await player.reaches('GameScene106');
  await player.tap('FreeButtons/ReadyBtn');
});

test('a gold hand just played is on the bill, ends the same in its replay, and leaves the room open', async () => {
  const player = await enterRoom(await logOn(await openPage({ viewport: shapes[1] }), 'monthly'));
  const textsOf = (path: string) => player.page.evaluate((path) => probe.texts(path), path);
  // Takes the first text of each player's result, in the order of the views 0 to 2. The same paths
  // serve the live table and the replay, so both lists can be compared place by place.
  const results = () =>
    Promise.all([0, 1, 2].map(async (view) => (await textsOf(`ImageBack/Player${view}/Result`))[0]));
  await player.tap('FreeButtons/ReadyBtn');
  while (await takeTurn(player));
  // The ready button is waited for before the results are read, since results does not wait by
  // itself.
  await player.spot('Buttons/ReadyBtn');
  const played = await results();
  await player.tapAll('CloseBtn', 'ToolbarLayer/Leave');
  await player.reaches('LobbyScene');

  await player.tapAll('CheckBoxDiamond', 'ButtonFBill', 'Sorts/Gold');
  await player.reads('1/1');
  // The row also holds other texts, so the results need only be among them, in whatever order.
  expect(await textsOf('Row0')).toEqual(expect.arrayContaining(played));
  await player.tap('Row0/Button_record');
  await player.reaches('GameScene106');
  await press(player, 'Button_fast', 'Button_fast');
  await player.sees('SettlementLayer');
  await player.reads('进度：100%');
  await player.shot('replay-own-hand');
  expect(await results()).toEqual(played);
  await press(player, 'Button_Close');
  await player.reaches('LobbyScene');
  // Sitting down again and being dealt cards shows that the replay has not left the live table
  // unusable.
  await player.tap('CheckBoxGold');
  await enterRoom(player);
  await player.tap('FreeButtons/ReadyBtn');
  await player.sees('Player_0/Chair/Head/CardBack');
});

test('the packet store keeps one record for a key, also past a second opening', async () => {
  const { page } = await openPage({ path: 'test/browser/packetStore.html' });
  // The database is not taken to be open when init returns. The wait for db keeps later calls from
  // coming too early.
  const open = async () => {
    await page.evaluate(() => packetStore.init());
    await waitFor('the database', () => page.evaluate(() => !!packetStore.db));
  };
  // The last function is given the callback and the records found, and passes them on, which
  // settles the promise. A key without records gives an empty list.
  const read = (key: number) =>
    page.evaluate((key) => new Promise((done) => packetStore.get('205', key, done, (to, found) => to(found))), key);

  await open();
  await page.evaluate(() => packetStore.set('205', 0, 1, 'first'));
  // The first record must be stored before the second is tried, or it would be open which of the
  // two came first.
  await waitFor('the record', () => page.evaluate(() => packetStore.lastResult === 0));
  await page.evaluate(() => packetStore.set('205', 1, 1, 'second'));
  expect(await read(2)).toEqual([]);
  await page.evaluate(() => packetStore.close());
  await open();
  // Both records were sent with key 1 under the ids 0 and 1. The first stays, and the second
  // neither replaces it nor joins it.
  expect(await read(1)).toEqual([{ id: 0, key: 1, databuffer: 'first' }]);

  await page.evaluate(() => packetStore.startGet());
  // The polling must have moved its index to 1 before endGet stops it, or the test could end it
  // before it has read anything.
  await waitFor('the polling read', () => page.evaluate(() => packetStore.index === 1));
  await page.evaluate(() => packetStore.endGet());
  await page.evaluate(() => packetStore.remove('205', 0));
  expect(await read(1)).toEqual([]);
});

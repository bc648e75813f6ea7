/** Two friends in Chromium: one creates a table, the other joins by its number, and both end at the same bill. */
import { expect, test, vi } from 'vitest';
import { openPage, type Player, shapes } from './harness.ts';
import { logOn } from './logOn.ts';

vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '4' }));

const textsOf = ({ page }: Player, path?: string) => page.evaluate((path) => probe.texts(path), path);

async function atFriendTab(account: string) {
  const player = await logOn(await openPage({ viewport: shapes[1] }), account);
  await player.tap('CheckBoxDiamond');
  return player;
}

test('from the form and the keypad through a dissolve to the bill', async () => {
  const both = await Promise.all(['player1', 'player2'].map(atFriendTab));
  const [owner, guest] = both;
  for (const path of ['ButtonFCreate', 'TabDDZ', 'Sure']) await owner.tap(path);
  await owner.reaches('GameScene106');
  await owner.reads('450');
  const number = /450\d{3}/.exec((await textsOf(owner)).join())?.[0] ?? '';

  await guest.tap('ButtonFJoin');
  for (const digit of number) await guest.tap(`Key_${digit}`);
  await guest.reaches('GameScene106');
  for (const player of both) await player.tap('FreeButtons/ReadyBtn');
  await owner.sees('Player_0/Chair/Head/CardBack');

  for (const path of ['ButtonDiss', 'Button_No']) await owner.tap(path);
  await guest.tap('Button_Yes');
  for (const player of both) await player.spot('DeleteBtn');
  await owner.shot('friend-room-bill');
  expect(await textsOf(guest, 'EndLayer/ImageBack/Players')).toEqual(
    await textsOf(owner, 'EndLayer/ImageBack/Players'),
  );
  await owner.tap('CopyBtn');
  await owner.isTold('请用手机截屏功能保存战绩！');
  await owner.tap('DeleteBtn');
  await owner.reaches('LobbyScene');
}, 120_000);

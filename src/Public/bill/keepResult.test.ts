/** The keep button of both landlord bills on the native hosts. */
import { expect, test, vi } from 'vitest';
import { go, logOnToLobby, reaches } from '../../../test/fixtures/lobbyVisit.ts';
import { isShown, pass, until } from '../../../test/stage.ts';
import { platform } from '../../platform/index.ts';

vi.mock('../../platform/screenshot.ts', () => ({ screenshot: () => Uint8Array.of(1) }));

test.each([
  { host: 'android', kind: 106, button: 'CopyBtn', file: /download\/share\.jpg\d+\.jpg$/, text: /^$/, pictures: 0 },
  {
    host: 'ios',
    kind: 106,
    button: 'CopyBtnH5',
    file: /^$/,
    text: /^.+:\n[\d-]+ [\d:]+(\n\[.+]: \+0){3}$/,
    pictures: 0,
  },
  { host: 'ios', kind: 110, button: 'CopyBtn', file: /zhanji\.jpg$/, text: /^$/, pictures: 1 },
] as const)('$host keeps the bill of kind $kind', async ({ host, kind, button, file, text, pictures }) => {
  const { server, device, account } = await logOnToLobby({}, host);
  go('CheckBoxDiamond', 'ButtonFJoin', ...[...(kind === 106 ? '450000' : '550000')].map((digit) => `Key_${digit}`));
  await reaches(`GameScene${kind}`);
  const user = server.world.roomUsers.get(account.id);
  await until(() => isShown('FreeButtons/ReadyBtn'));
  go('FreeButtons/ReadyBtn');
  // Each poll also moves the server's clock on by 1, so the table reaches play by steps of that
  // clock.
  await until(() => {
    server.world.clock.advance(1);
    return user?.table?.isPlaying;
  });
  // No round has been scored by now, so the copied bill ends in three lines with the total `+0`,
  // which is how `signed` writes a zero.
  user?.table?.dissolve();
  await until(() => isShown('EndLayer'));
  pass(0.4);
  // The spy starts only once the bill is shown, so earlier writes do not count. When nothing is
  // written, `lastCall` is undefined and the empty string stands in for the path.
  const written = vi.spyOn(platform.files, 'write');
  go(button);
  expect(written.mock.lastCall?.[0] ?? '').toMatch(file);
  expect(device.clipboard).toMatch(text);
  expect(device.album).toHaveLength(pictures);
});

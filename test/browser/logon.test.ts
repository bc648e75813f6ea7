/** A new player's way from the first picture into the lobby. */
import { onTestFinished, test, vi } from 'vitest';
import { openPage } from './harness.ts';
import { submitAccount } from './logOn.ts';

test('with a printed account and the keyboard alone, and by itself after a reload', async () => {
  const player = await openPage();
  const { keyboard } = player.page;
  await player.reaches('LogonScene');
  // A wrong password, to be corrected below without touching the panel's button again.
  await submitAccount(player, 'player1', '654321');
  await player.isTold('账号或密码错误');

  await player.tap('Form/Account');
  // Forward, back and forward again, which ends in the password's field and tries both directions.
  for (const key of ['Tab', 'Shift+Tab', 'Tab']) await keyboard.press(key);
  // Selects the wrong password, so that typing replaces it. The line break at the end is the Enter
  // key, which submits.
  await keyboard.press('ControlOrMeta+a');
  await keyboard.type('123456\n');
  await player.reaches('LobbyScene');
  await player.reads('竹林小侠');

  await player.page.reload();
  await player.reaches('LobbyScene');
});

test('with a phone number and the code that the server prints', async () => {
  // The server runs in the test's own process, so its output can be read here. A spy without an
  // implementation still prints.
  const printed = vi.spyOn(console, 'log');
  onTestFinished(() => printed.mockRestore());
  const player = await openPage({ viewport: { width: 844, height: 390 } });
  await player.reaches('LogonScene');
  await player.tap('agree');
  await player.tap('ButtonMobile');
  for (const [number, words] of [
    ['10000000000', '手机号有误，请检查后重试'],
    ['13900001234', '验证码获取成功'],
  ]) {
    await player.type('Form/Phone', number);
    await player.tap('Form/GetCode');
    await player.isTold(words);
  }
  await player.type('Form/Code', '000000');
  await player.tap('Form/OK');
  await player.isTold('验证码错误或已过期');

  // Takes the six digits that follow the number after anything but digits: "13900001234: 482913"
  // would give 482913.
  await player.type('Form/Code', /13900001234\D+(\d{6})/.exec(printed.mock.calls.join())?.[1] ?? '');
  await player.tap('Form/OK');
  await player.reaches('LobbyScene');
});

test('a server that is gone at the last step is told, and the same button works once it is back', async () => {
  let isDown = true;
  const player = await openPage({
    // Only the logon's socket is closed, and the flag is read anew for each connection.
    prepare: (page) => page.routeWebSocket('**/login', (line) => (isDown ? line.close() : line.connectToServer())),
  });
  await player.reaches('LogonScene');
  await submitAccount(player, 'player2');
  await player.isTold('与服务器连接断开...:');
  isDown = false;
  // Account and password are not typed again, so the panel must have kept them.
  await player.tap('ButtonPasswd');
  await player.tap('Form/Login');
  await player.reaches('LobbyScene');
});

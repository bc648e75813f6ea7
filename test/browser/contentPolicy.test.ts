/** All these tests play under the headers that docs/hosting.md names. This one also forbids code made from texts. */
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { enterRoom } from './enterRoom.ts';
import { openPage } from './harness.ts';
import { takeTurn } from './landlordHand.ts';
import { logOn } from './logOn.ts';
import { pay } from './paying.ts';

vi.hoisted(() => Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '5' }));

test("an activity, a payment and a hand are played under a policy without 'unsafe-eval'", async () => {
  const strict = await openPage({
    // Newer browsers take a page that a test has answered for one from outside, and keep it from this machine's servers.
    args: ['--disable-features=LocalNetworkAccessChecks'],
    prepare: (page) =>
      page.route(/:\d+\/$/, async (route) => {
        const response = await route.fetch();
        const headers = response.headers();
        headers['content-security-policy'] = headers['content-security-policy'].replace("'unsafe-eval'", '');
        await route.fulfill({ response, headers });
      }),
  });
  await strict.page.evaluate(() => void setTimeout('code'));
  await expect.poll(() => strict.errors.splice(0).join()).toMatch("'unsafe-eval' is not an allowed source");
  const player = await logOn(strict, 'player3');
  await player.tapAll('ButtonActive', 'Poster');
  await player.page.frameLocator('iframe').getByRole('button', { name: '逛逛商城' }).click();
  await pay(player, 'Tile2/ButtonBuy');
  await player.reaches('LobbyScene');
  await enterRoom(player, 110, 1);
  await player.tap('FreeButtons/ReadyBtn');
  while (await takeTurn(player));
  await player.spot('Buttons/ReadyBtn');
});

test('the example for nginx sends the same headers', () => {
  const guide = readFileSync('docs/hosting.md', 'utf8');
  const sent = guide.matchAll(/add_header (Content\S+|X\S+) "?(.+?)"? always;\n/g);
  const named = /```http\n(.+?)```/s.exec(guide)?.[1];
  expect(Array.from(sent, ([, name, value]) => `${name}: ${value}\n`).join('')).toBe(named);
});

import { afterEach, expect, test, vi } from 'vitest';
import { editionSettings, pointAtServer, settings } from './settings.ts';

afterEach(() => {
  vi.unstubAllEnvs();
  vi.unstubAllGlobals();
  pointAtServer('');
});

const addresses = () => [
  settings.socketScheme + editionSettings(298).socketHost,
  editionSettings(298).logonHost,
  settings.apiUrl,
];

test('the local build talks to the server of its page, or to the one that a test names', () => {
  vi.stubGlobal('location', new URL('https://tunnel.test:8443/play'));
  expect(addresses()).toEqual(['wss://tunnel.test:8443/', 'tunnel.test', 'https://tunnel.test:8443']);
  pointAtServer('127.0.0.1:4000');
  expect(addresses()).toEqual(['ws://127.0.0.1:4000/', '127.0.0.1', 'http://127.0.0.1:4000']);
});

test("a build with a host of its own is secure, and an edition's values reach no other edition", () => {
  vi.stubEnv('VITE_HOST', 'game.test');
  vi.stubEnv('VITE_CORVALE_SOCKET_HOST', 'corvale.test');
  expect(addresses()).toEqual(['wss://corvale.test/', 'game.test', 'https://game.test']);
  expect(editionSettings(205).socketHost).toBe('game.test/');
});

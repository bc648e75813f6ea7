/*
 * Stubs the build's variables row by row and checks which socket scheme the settings then give.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { settings } from './settings.ts';

// A host left over from one row would make the next count as a real server.
afterEach(() => vi.unstubAllEnvs());

test.each([
  [{}, 'ws://'],
  [{ VITE_HOST: 'a.example' }, 'wss://'],
  [{ VITE_CORVALE_SOCKET_HOST: 'a.example' }, 'wss://'],
  [{ VITE_HOST: 'a.example', VITE_SOCKET_SCHEME: 'ws://' }, 'ws://'],
])('only the local build leaves its sockets unencrypted unasked: %o', (variables, scheme) => {
  for (const [name, value] of Object.entries(variables)) vi.stubEnv(name, value);
  expect(settings.socketScheme).toBe(scheme);
});

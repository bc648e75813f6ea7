/** Which browser the tests and benches start, by system. */
import { chromium } from 'playwright-core';
import { afterEach, expect, test, vi } from 'vitest';
import { launchBrowser } from './site.ts';

vi.mock('./unpackBrowser.ts', () => ({ unpackBrowser: async () => 'packaged' }));

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllEnvs();
});

/** Asks for a browser on a system that has these installed, and gives what was started and what was said. */
async function launchOn(platform: string, arch: string, installed: string[]) {
  vi.spyOn(process, 'platform', 'get').mockReturnValue(platform as NodeJS.Platform);
  vi.spyOn(process, 'arch', 'get').mockReturnValue(arch as NodeJS.Architecture);
  // `browsersAtHand` looks at CHROMIUM before it looks at the system, so the machine's own value
  // must not reach these cases.
  vi.stubEnv('CHROMIUM', '');
  // With a real exit the test run would end here. Mocked, `launchBrowser` simply returns.
  vi.spyOn(process, 'exit').mockReturnValue(undefined as never);
  const said = vi.spyOn(console, 'error').mockReturnValue();
  const started: unknown[] = [];
  vi.spyOn(chromium, 'launch').mockImplementation(async ({ channel, executablePath } = {}) => {
    // The wording matters: `launchBrowser` goes on to the next browser only if the message matches
    // its pattern, and throws any other error again. It also tries each browser twice, so only a
    // start that succeeds is recorded.
    if (channel && !installed.includes(channel)) throw new Error(`Chromium distribution '${channel}' is not found`);
    started.push(channel ?? executablePath);
    return {} as never;
  });
  await launchBrowser();
  return { started, said: said.mock.calls.flat() };
}

// The first row shows that the packaged browser wins over an installed Chrome. In the last one
// Chrome fails first, and Edge is tried next.
test.each([
  ['linux', 'x64', ['chrome'], 'packaged'],
  ['linux', 'arm64', ['chrome'], 'chrome'],
  ['darwin', 'x64', ['chrome', 'msedge'], 'chrome'],
  ['win32', 'x64', ['msedge'], 'msedge'],
])('on %s %s with %j', async (platform, arch, installed, started) => {
  expect(await launchOn(platform, arch, installed)).toEqual({ started: [started], said: [] });
});

test('where there is none, one sentence says what to install', async () => {
  const { started, said } = await launchOn('darwin', 'arm64', []);
  expect({ started, said }).toEqual({
    started: [],
    said: [expect.stringMatching(/install Google Chrome or Microsoft Edge/)],
  });
  // The spy from `launchOn` is still in place here, since `afterEach` restores it only once the
  // test is over.
  expect(process.exit).toHaveBeenCalledWith(1);
});

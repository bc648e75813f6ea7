/*
 * Checks how the driver is chosen, and how the web driver restarts, stores, requests and records.
 * The browser's globals are stubbed before the code that reads them runs, and `onTestFinished`
 * restores them even when an expectation fails, so that no stub reaches the next test. `platform`
 * is a live binding: the one import shows whichever driver is in force at that moment.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { useDevice } from '../../test/fixtures/simulatedHost.ts';
import { isAndroid, isH5, isIOS, isWeChatGame, platform, usePlatform, WebPlatform } from './index.ts';
import { openMicrophone } from './microphone.ts';
import { simulate } from './simulated/index.ts';
import { startPlatform } from './start.ts';

test.each([
  ['android', 'nativeHost', isAndroid],
  ['ios', 'nativeHost', isIOS],
  ['minigame', 'miniGameRuntime', isWeChatGame],
] as const)('the start finds a published %s host, whose storage outlives a restart', async (kind, name, question) => {
  const { device } = await useDevice();
  const answeredYes = () => [isAndroid, isIOS, isH5, isWeChatGame].filter((asked) => asked());
  vi.stubGlobal(name, await simulate(kind, device));
  onTestFinished(() => void vi.unstubAllGlobals());
  // Replaces whatever driver `simulate` left in force, so that the later answer can only come from
  // `startPlatform` finding the global.
  usePlatform(new WebPlatform());
  expect(answeredYes()).toEqual([isH5]);
  await startPlatform();
  expect(answeredYes()).toEqual([question]);

  platform.storage.set('config', 'kept');
  device.onEnd = vi.fn();
  platform.restart();
  expect(device.onEnd).toHaveBeenCalledWith('restart');
  // A second host on the same device stands for the application after its restart. What was stored
  // belongs to the device, not to the host.
  await simulate(kind, device);
  expect(platform.storage.get('config')).toBe('kept');
});

test('a page that starts anew asks for itself once a second, and reloads when anything answers, if that is still wanted', async () => {
  vi.useFakeTimers();
  // Makes the import below evaluate `web.ts` afresh, when the fake timers and the stubs are
  // already in place.
  vi.resetModules();
  onTestFinished(() => void vi.useRealTimers().unstubAllGlobals());
  const location = { href: 'https://game.test/', reload: vi.fn() };
  const ask = vi.fn().mockRejectedValue(new TypeError('Failed to fetch'));
  vi.stubGlobal('location', location);
  vi.stubGlobal('fetch', ask);
  const { WebPlatform } = await import('./web.ts');
  const isWanted = vi.fn().mockReturnValueOnce(false).mockReturnValue(true);
  for (const reloads of [0, 1]) {
    ask.mockClear().mockRejectedValue(new TypeError('Failed to fetch'));
    new WebPlatform().restart(isWanted);
    await vi.advanceTimersByTimeAsync(3000);
    // Asked at 0, 1, 2 and 3 seconds, which makes 4. `isWanted` is not consulted while nothing
    // answers: its count is still 0 in the first round, and 1 in the second from the first round's
    // answer.
    expect([ask.mock.calls.length, isWanted.mock.calls.length]).toEqual([4, reloads]);
    // Even an opaque answer that is not `ok` counts. The fifth request gets it and ends the
    // asking, whether or not a reload follows.
    ask.mockResolvedValue({ type: 'opaque', ok: false });
    await vi.advanceTimersByTimeAsync(3000);
    expect([ask.mock.calls.length, location.reload.mock.calls.length]).toEqual([5, reloads]);
  }
});

test('memory takes the place of a browser storage that cannot be read, and not of one that only refuses a write', () => {
  const refuse = () => {
    throw new Error('refused');
  };
  onTestFinished(() => void vi.unstubAllGlobals());
  vi.stubGlobal('localStorage', { getItem: refuse, setItem: refuse });
  const { storage } = new WebPlatform();
  storage.set('config', 'kept');
  expect(storage.get('config')).toBe('kept');
  // Reading works here, so the browser's storage stays in use: the refused write reaches the
  // caller, and the old value remains.
  vi.stubGlobal('localStorage', { getItem: () => 'kept before', setItem: refuse });
  const full = new WebPlatform().storage;
  expect(() => full.set('config', 'new')).toThrow('refused');
  expect(full.get('config')).toBe('kept before');
});

test('a direct request never rejects: it answers, times out or fails', async () => {
  const { pages, stopServer } = await useDevice();
  pages.set('/ip', '你好');
  expect(await platform.request({ url: 'ip' })).toMatchObject({ status: 200, text: '你好' });
  expect(await platform.request({ url: '/other' })).toMatchObject({ status: 404 });
  expect(await platform.request({ url: '/silent', timeout: 20 })).toMatchObject({ status: 0, timedOut: true });
  stopServer();
  // The first address fails because the server has stopped, and the last cannot be parsed. Each
  // gives status 0 rather than an exception, and `timedOut` tells them from a timeout.
  for (const url of ['/ip', 'data:,text', 'http://[']) {
    expect(await platform.request({ url })).toMatchObject({ status: 0, timedOut: false });
  }
});

test.each([16_000, 48_000])('where a microphone connects only at %i Hz, a voice sounds the same', async (own) => {
  const tone = (i: number, rate: number) => Math.sin((2 * Math.PI * 440 * i) / rate);
  // Shared by the fake node and the fake context: `openMicrophone` sets `onmessage` on it, and
  // `resume` sends the blocks there.
  const port: { onmessage?(event: { data: Float32Array[] }): void } = {};
  class Context {
    readonly sampleRate: number;
    readonly audioWorklet = { addModule: async () => {} };
    constructor({ sampleRate = own } = {}) {
      this.sampleRate = sampleRate;
    }
    createMediaStreamSource() {
      if (this.sampleRate !== own) throw new DOMException('Different sample-rate', 'NotSupportedError');
      return { connect: () => ({ connect() {} }) };
    }
    /** A second of the tone, which is louder on the left. */
    resume() {
      // Whole blocks overshoot the second: at 16,000 Hz 4 blocks make 16,384 samples, or about
      // 45,150 once converted, which is enough for the poll below.
      for (let start = 0; start < own; start += 4096) {
        const left = Float32Array.from({ length: 4096 }, (_, i) => tone(start + i, own));
        port.onmessage?.({ data: [left, left.map((value) => value / 2)] });
      }
    }
  }
  onTestFinished(() => void vi.unstubAllGlobals());
  vi.stubGlobal('navigator', { mediaDevices: { getUserMedia: async () => {}, getSupportedConstraints: () => ({}) } });
  vi.stubGlobal('AudioContext', Context);
  // A `function`, since an arrow cannot be called with `new`. The object it returns takes the
  // place of the new node.
  vi.stubGlobal('AudioWorkletNode', function gatherer() {
    return { port };
  });
  const errors: number[] = [];
  (await openMicrophone()).start((left, right) => {
    for (const [i, value] of left.entries()) {
      // `errors.length` counts on across blocks, so a sample lost or doubled at a join shifts all
      // that follow and shows as an error.
      const wanted = tone(errors.length, 44_100);
      errors.push(Math.abs(value - wanted) + Math.abs(right[i] - wanted / 2));
    }
  });
  await expect.poll(() => errors.length).toBeGreaterThan(44_100);
  // Straight lines between samples at 16,000 Hz miss this tone by up to (2π·440/16,000)²/8, about
  // 0.004, or 0.006 over both sides. The limit leaves room for that, but not for a click.
  expect(Math.max(...errors)).toBeLessThan(0.01);
});

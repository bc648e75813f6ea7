/** Chooses the driver at start-up. A plain web page keeps the one it has and loads no other. */
import { usePlatform } from './index.ts';
import type { MiniGameRuntime } from './miniGame.ts';
import type { NativeHost } from './native.ts';

declare global {
  var nativeHost: NativeHost | undefined;
  var miniGameRuntime: MiniGameRuntime | undefined;
}

export async function startPlatform(): Promise<void> {
  // Read as properties of `globalThis`, a host that is absent gives undefined, where a bare
  // undeclared name would throw. A native host wins over a mini-game runtime when both are there.
  const { nativeHost, miniGameRuntime } = globalThis;
  if (nativeHost?.system === 'android') usePlatform(new (await import('./android.ts')).AndroidPlatform(nativeHost));
  else if (nativeHost) usePlatform(new (await import('./ios.ts')).IosPlatform(nativeHost));
  else if (miniGameRuntime) usePlatform(new (await import('./miniGame.ts')).MiniGamePlatform(miniGameRuntime));
  else if (import.meta.env.MODE !== 'production') {
    // Outside production builds, a `platform` parameter in the page's address starts a simulated
    // host; without it the driver stays as it is.
    const parameters = new URLSearchParams(location.search);
    if (parameters.has('platform')) await (await import('./simulated/page.ts')).simulateOnPage(parameters);
  }
}

/** Starts the engine and the logon scene. */
import './polyfills.ts';

import { loadFonts, loadScene, now, preloadScene, registerScenes, report } from './engine/index.ts';
import { startEngine } from './engine/page.ts';
import { platform } from './platform/index.ts';
import { startPlatform } from './platform/start.ts';
import { scenes } from './scenes/index.ts';

const firstScene = 'LogonScene';
/** Under which the storage keeps when lost graphics last had the client start again. */
const RESTART_TIME = 'restart_time';
const MS_BETWEEN_RESTARTS = 60_000;

/** Takes the page's first paint away, or turns it into a note that the start has failed. */
function arrive(error?: unknown) {
  const { dataset } = document.documentElement;
  if (error) dataset.state ??= 'failed';
  else {
    dataset.state = 'running';
    loadFonts('soon');
  }
}

/** Only a new start brings back graphics that are lost for good, and they may soon be lost again. */
function startAgain() {
  const { storage } = platform;
  // The page's history outlasts a reload too, and a storage may be full or missing.
  const last = Math.max(Number(storage.get(RESTART_TIME)), Number(history.state?.restartTime ?? 0));
  if (Math.abs(now() - last) < MS_BETWEEN_RESTARTS) return;
  history.replaceState({ ...history.state, restartTime: now() }, '');
  try {
    storage.set(RESTART_TIME, `${now()}`);
  } catch {}
  platform.restart();
}

async function start() {
  registerScenes(scenes);
  // Pictures and fonts travel side by side. If this fails, `loadScene` tries again and says so.
  preloadScene(firstScene, undefined, () => {});
  const probe = import.meta.env.MODE !== 'production' && import('./engine/probe.ts').then((it) => it.openForTests());
  await Promise.all([loadFonts(), startEngine('#062F2E', startAgain), startPlatform(), probe]);
  loadScene(firstScene, arrive);
}

start().catch((error) => {
  arrive(error);
  report(error);
});

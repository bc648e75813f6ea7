/** Starts the engine and the logon scene. */
import './polyfills.ts';

import { loadFonts, loadScene, preloadScene, registerScenes, report } from './engine/index.ts';
import { startEngine } from './engine/page.ts';
import { startPlatform } from './platform/start.ts';
import { scenes } from './scenes/index.ts';

const firstScene = 'LogonScene';

/** Takes the page's first paint away, or turns it into a note that the start has failed. */
function arrive(error?: unknown) {
  const { dataset } = document.documentElement;
  if (error) dataset.state ??= 'failed';
  else {
    dataset.state = 'running';
    loadFonts('soon').catch(report);
  }
}

async function start() {
  registerScenes(scenes);
  // Pictures and fonts travel side by side. If this fails, `loadScene` tries again and says so.
  preloadScene(firstScene, undefined, () => {});
  const probe = import.meta.env.MODE !== 'production' && import('./engine/probe.ts').then((it) => it.openForTests());
  await Promise.all([loadFonts(), startEngine('#062F2E'), startPlatform(), probe]);
  loadScene(firstScene, arrive);
}

start().catch((error) => {
  arrive(error);
  report(error);
});

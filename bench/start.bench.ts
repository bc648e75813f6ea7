/** Bytes and time from an empty cache to the first usable screen, on this machine and on a phone's line. */
import type { Browser } from 'playwright-core';
import { desktop, inBrowser, mobile } from './browser.ts';
import { type Figure, median } from './figure.ts';

/** Runs in the page: waits for the frame in which the first scene is drawn. */
async function arrival() {
  // Looks once a frame. `performance.now()` counts from the start of the navigation, so it is the
  // arrival time without any subtraction.
  while (document.documentElement.dataset.state !== 'running') await new Promise(requestAnimationFrame);
  const ms = performance.now();
  const files = [...performance.getEntriesByType('navigation'), ...performance.getEntriesByType('resource')];
  // Files that finish after the first scene stands are left out of the download.
  const come = (files as PerformanceResourceTiming[]).filter(({ responseEnd }) => responseEnd <= ms);
  return { ms, files: come.map(({ name, transferSize }) => ({ name, kB: transferSize / 1000 })) };
}

async function visit(browser: Browser, address: string, line?: typeof mobile) {
  // A page opened straight from the browser gets a context of its own, and with it an empty cache.
  const page = await browser.newPage(desktop);
  // The line is slowed before the navigation, or the first requests would run at full speed.
  if (line) await (await page.context().newCDPSession(page)).send('Network.emulateNetworkConditions', line);
  // Returns once the navigation is committed, without waiting for the load event, so that
  // `arrival` is watching before the scene appears.
  await page.goto(address, { waitUntil: 'commit' });
  const arrived = await page.evaluate(arrival);
  await page.close();
  return arrived;
}

export const measure = () =>
  inBrowser('index.html', async (browser, address): Promise<Figure[]> => {
    const near = [];
    const far = [];
    // Near and far visits alternate, three of each, and each kind gives its median time. The sizes
    // come from the first far visit alone.
    for (let i = 0; i < 3; i++) {
      near.push(await visit(browser, address));
      far.push(await visit(browser, address, mobile));
    }
    const { files } = far[0];
    const kB = (ending = '') => files.reduce((sum, file) => sum + (file.name.endsWith(ending) ? file.kB : 0), 0);
    const detail = `pictures ${kB('.webp').toFixed(0)}, fonts ${kB('.woff2').toFixed(0)}, ${files.length} files`;
    return [
      { name: 'downloaded until the first screen', value: kB(), unit: 'kB', limit: 1500, detail },
      { name: 'of that script, compressed', value: kB('.js'), unit: 'kB', limit: 350 },
      { name: 'first screen, same machine', value: median(near.map(({ ms }) => ms)), unit: 'ms', limit: 1500 },
      { name: 'first screen, 10 Mbit/s and 50 ms', value: median(far.map(({ ms }) => ms)), unit: 'ms', limit: 3000 },
    ];
  });

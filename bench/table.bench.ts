/** The landlord table in Chromium: script time in play, what idle frames allocate, and what fifty visits leave behind. */
import type { Browser, CDPSession } from 'playwright-core';
import { enterRoom } from '../test/browser/enter_room.ts';
import { takeTurn } from '../test/browser/landlord_hand.ts';
import { logOn } from '../test/browser/log_on.ts';
import { Player } from '../test/browser/player.ts';
import { inBrowser } from './browser.ts';
import { type Figure, median } from './figure.ts';
import { gaugeFrames, takeFrames } from './gauge.ts';

const [WARM_VISITS, VISITS] = [20, 50];
const SPAN_MS = 200;

declare global {
  /** How many textures and buffers are alive. */
  var graphicsAlive: number;
}

/** Runs in the page. */
function countGraphics() {
  globalThis.graphicsAlive = 0;
  const gl = WebGL2RenderingContext.prototype;
  for (const name of ['createTexture', 'createBuffer', 'deleteTexture', 'deleteBuffer'] as const) {
    const call = gl[name];
    const counted = function (this: WebGL2RenderingContext, ...args: unknown[]) {
      graphicsAlive += name.startsWith('create') ? 1 : -1;
      return Reflect.apply(call, this, args);
    };
    Object.assign(gl, { [name]: counted });
  }
}

async function playHand(player: Player): Promise<Figure[]> {
  await player.tap('FreeButtons/ReadyBtn');
  await takeFrames(player.page);
  while (await takeTurn(player));
  await player.spot('Buttons/ReadyBtn');
  const frames = await takeFrames(player.page);
  const times = frames.map(([, ms]) => ms).sort((a, b) => a - b);
  const at = (share: number) => times[Math.floor(share * (times.length - 1))];
  const rate = (1000 * frames.length) / (frames[frames.length - 1][0] - frames[0][0]);
  const mean = times.reduce((a, b) => a + b) / times.length;
  const detail = `${frames.length} frames, ${rate.toFixed(0)} a second; 99 in 100 under ${at(0.99).toFixed(1)} ms`;
  return [
    { name: 'script time a frame over a hand, mean', value: mean, unit: 'ms', limit: 2, detail },
    { name: 'the same, 95 frames in 100 stay under', value: at(0.95), unit: 'ms', limit: 2 },
  ];
}

interface Sampled {
  selfSize: number;
  callFrame: { url: string };
  children: Sampled[];
}

/** What the client's own files have allocated; the gauge has no address. */
const allocated = ({ selfSize, callFrame, children }: Sampled): number =>
  children.reduce((sum, child) => sum + allocated(child), callFrame.url ? selfSize : 0);

/** At a table that waits for the player. Of many short spans most hold no tick of the clock: the median is idle. */
async function idle(player: Player, devtools: CDPSession): Promise<Figure> {
  const everything = { includeObjectsCollectedByMajorGC: true, includeObjectsCollectedByMinorGC: true };
  const spans: number[] = [];
  await player.sees('Player_0/Ready');
  for (let i = 0; i < 21; i++) {
    await takeFrames(player.page);
    await devtools.send('HeapProfiler.startSampling', { samplingInterval: 8, ...everything });
    await player.page.waitForTimeout(SPAN_MS);
    const { profile } = await devtools.send('HeapProfiler.stopSampling');
    spans.push(allocated(profile.head) / (await takeFrames(player.page)).length);
  }
  // Not 0: the browser boxes the fractions of the clocks, and keeps a record of each request for a frame.
  return { name: 'allocated in an idle frame', value: median(spans), unit: 'B', limit: 600 };
}

/** The bytes of all that is alive but for compiled code, which grows for a long time as the browser warms up. */
async function dataHeld(devtools: CDPSession) {
  const chunks: string[] = [];
  const keep = ({ chunk }: { chunk: string }) => chunks.push(chunk);
  devtools.on('HeapProfiler.addHeapSnapshotChunk', keep);
  await devtools.send('HeapProfiler.takeHeapSnapshot');
  devtools.off('HeapProfiler.addHeapSnapshotChunk', keep);
  const { snapshot, nodes } = JSON.parse(chunks.join(''));
  const { node_fields: fields, node_types: types } = snapshot.meta;
  let bytes = 0;
  for (let i = 0; i < nodes.length; i += fields.length)
    if (types[0][nodes[i]] !== 'code') bytes += nodes[i + fields.indexOf('self_size')];
  return bytes;
}

async function roundTrip(player: Player) {
  await player.tap('Leave');
  await player.reaches('LobbyScene');
  await enterRoom(player);
  await player.sees('RuleBack');
}

async function roundTrips(player: Player, devtools: CDPSession): Promise<Figure[]> {
  async function heldAfter(visits: number) {
    for (let i = 0; i < visits; i++) await roundTrip(player);
    await player.spot('Leave');
    await takeFrames(player.page);
    return { kB: (await dataHeld(devtools)) / 1000, graphics: await player.page.evaluate(() => graphicsAlive) };
  }
  const [before, after] = [await heldAfter(WARM_VISITS), await heldAfter(VISITS)];
  const growth = (key: keyof typeof before) => ({
    value: (after[key] - before[key]) / VISITS,
    detail: `${before[key].toFixed(0)} to ${after[key].toFixed(0)} over ${VISITS} visits`,
  });
  // PixiJS keeps an empty slot for each object that it has drawn, and sweeps them only by the ten thousand.
  return [
    { name: 'memory kept by a visit', unit: 'kB', limit: 10, ...growth('kB') },
    { name: 'textures and buffers kept by a visit', unit: '', limit: 0.2, ...growth('graphics') },
  ];
}

async function figures(browser: Browser, address: string) {
  const page = await browser.newPage({ viewport: { width: 1138, height: 640 } });
  const devtools = await page.context().newCDPSession(page);
  await page.addInitScript(gaugeFrames);
  await page.addInitScript(countGraphics);
  await page.goto(address);
  const player = await enterRoom(await logOn(new Player(page, [])));
  const inPlay = await playHand(player);
  await roundTrip(player);
  return [...inPlay, await idle(player, devtools), ...(await roundTrips(player, devtools))];
}

export function measure() {
  Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '2' });
  return inBrowser('index.html', figures, 'test');
}

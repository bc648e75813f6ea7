/** A table in Chromium: its frame rate, what idle frames allocate, and what fifty visits leave behind. */
import { loadavg } from 'node:os';
import type { Browser, CDPSession } from 'playwright-core';
import { enterRoom } from '../test/browser/enterRoom.ts';
import { logOn } from '../test/browser/logOn.ts';
import { Player } from '../test/browser/player.ts';
import { inBrowser } from './browser.ts';
import { type Figure, median } from './figure.ts';
import { gaugeFrames, takeFrames } from './gauge.ts';

const [WARM_VISITS, VISITS] = [20, 50];
const SPAN_MS = 80;
const RESULT_MS = 3000;
const BANNER_MS = 120_000;
/** Sixty frames a second, of which one may be late. */
const FRAME_MS = 17;

/** How a table is played, by the paths of its nodes. */
export interface TablePlan {
  kind: number;
  /** Unless given, the first. */
  room?: number;
  scene: string;
  ready: string;
  /** Shown once the own hand is dealt. */
  fullHand: string;
  /** Gives nothing once the hand is over. */
  takeTurn(player: Player): Promise<unknown>;
  /** Can be pressed at the result. */
  again: string;
  /** Shown once the table is restored. */
  restored: string;
  /** All shown once the whole company waits for the player. */
  waiting: string[];
  /** What is tapped to leave, where that is not the button "Leave". */
  wayOut?: string[];
}

/** What it takes to come and go. */
type VisitPlan = Pick<TablePlan, 'kind' | 'room' | 'scene' | 'restored' | 'wayOut'>;

declare global {
  /** How many textures and buffers are alive. */
  var graphicsAlive: number;
}

/** Runs in the page. */
export function countGraphics() {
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

export function pace(name: string, frames: [number, number][]): Figure {
  const value = (frames[frames.length - 1][0] - frames[0][0]) / (frames.length - 1);
  const detail = `${(1000 / value).toFixed(1)} a second, at a load of ${loadavg()[0].toFixed(0)}`;
  return { name, value, unit: 'ms', limit: FRAME_MS, detail };
}

/** Most frames of a hand are the same as the last, and are not drawn. A page that is shown anew always draws. */
async function drawEveryFrame(player: Player, plan: TablePlan) {
  await player.tap(plan.ready);
  await player.sees(plan.fullHand);
  await takeFrames(player.page);
  await player.page.evaluate(async () => {
    for (let i = 0; i < 180; i++) {
      document.dispatchEvent(new Event('visibilitychange'));
      await new Promise(requestAnimationFrame);
    }
  });
  return pace('from frame to frame, all drawn, with a full hand', await takeFrames(player.page));
}

export function scriptTime(when: string, frames: [number, number][]): Figure[] {
  const times = frames.map(([, ms]) => ms).sort((a, b) => a - b);
  const at = (share: number) => times[Math.floor(share * (times.length - 1))];
  const mean = times.reduce((a, b) => a + b) / times.length;
  const detail = `${frames.length} frames; 99 in 100 under ${at(0.99).toFixed(1)} ms`;
  return [
    { name: `script time a frame ${when}, mean`, value: mean, unit: 'ms', limit: 2, detail },
    { name: 'the same, 95 frames in 100 stay under', value: at(0.95), unit: 'ms', limit: 2 },
  ];
}

async function playHand(player: Player, plan: TablePlan): Promise<Figure[]> {
  while (await plan.takeTurn(player));
  await player.spot(plan.again);
  const frames = await takeFrames(player.page);
  await player.page.waitForTimeout(RESULT_MS);
  const result = await takeFrames(player.page);
  return [
    pace('from frame to frame over a hand', frames),
    pace('from frame to frame at the result', result),
    ...scriptTime('over a hand', frames),
  ];
}

interface Sampled {
  selfSize: number;
  callFrame: { url: string };
  children: Sampled[];
}

/** By the client's files and what they call. The rest is the sampling's own. */
export function allocated({ selfSize, callFrame, children }: Sampled, callerCounts = false): number {
  const counts = callerCounts || !!callFrame.url;
  return children.reduce((sum, child) => sum + allocated(child, counts), counts ? selfSize : 0);
}

/** At a table that waits for the player. Of many short spans most hold no tick of the clock: the median is idle. */
async function idle(name: string, player: Player, devtools: CDPSession, plan: TablePlan): Promise<Figure> {
  const everything = { includeObjectsCollectedByMajorGC: true, includeObjectsCollectedByMinorGC: true };
  const spans: number[] = [];
  for (const mark of plan.waiting) await player.sees(mark);
  for (let i = 0; i < 41; i++) {
    // A banner that runs has every frame drawn.
    await player.page.waitForFunction(() => !probe.isShown('GameBroadcast'), undefined, { timeout: BANNER_MS });
    await devtools.send('HeapProfiler.startSampling', { samplingInterval: 1, ...everything });
    await player.page.waitForTimeout(SPAN_MS);
    const { profile } = await devtools.send('HeapProfiler.stopSampling');
    spans.push(allocated(profile.head) / (SPAN_MS / FRAME_MS));
  }
  const mean = spans.reduce((a, b) => a + b) / spans.length;
  const detail = `${mean.toFixed(0)} B on average, with the frames in which a clock moves on`;
  return { name, value: median(spans), unit: 'B', limit: 0, detail };
}

/** The bytes of all that is alive but for compiled code, which grows for a long time as the browser warms up. */
export async function dataHeld(devtools: CDPSession) {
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

export async function roundTrip(player: Player, plan: VisitPlan) {
  for (const path of plan.wayOut ?? ['Leave']) await player.tap(path);
  await player.reaches('LobbyScene');
  await enterRoom(player, plan.kind, plan.room, plan.scene);
  await player.sees(plan.restored);
}

/** In a page with `countGraphics`. `visit` leaves the scene by the button `exit` and comes back. */
export async function roundTrips(
  player: Player,
  devtools: CDPSession,
  visit: () => Promise<void>,
  exit = 'Leave',
): Promise<Figure[]> {
  async function heldAfter(visits: number) {
    for (let i = 0; i < visits; i++) await visit();
    await player.spot(exit);
    return { kB: (await dataHeld(devtools)) / 1000, graphics: await player.page.evaluate(() => graphicsAlive) };
  }
  const [before, after] = [await heldAfter(WARM_VISITS), await heldAfter(VISITS)];
  const growth = (key: keyof typeof before) => ({
    value: (after[key] - before[key]) / VISITS,
    detail: `${before[key].toFixed(0)} to ${after[key].toFixed(0)} over ${VISITS} visits`,
  });
  return [
    { name: 'memory kept by a visit', unit: 'kB', limit: 10, ...growth('kB') },
    { name: 'textures and buffers kept by a visit', unit: '', limit: 0.2, ...growth('graphics') },
  ];
}

export async function sitDown(
  browser: Browser,
  address: string,
  account: string,
  prepare: () => void,
  plan: VisitPlan,
) {
  const page = await browser.newPage({ viewport: { width: 1138, height: 640 } });
  await page.addInitScript(prepare);
  await page.goto(address);
  return enterRoom(await logOn(new Player(page, []), account), plan.kind, plan.room, plan.scene);
}

/** The gauge of frames allocates, so memory is measured in a page without it. */
async function figures(browser: Browser, address: string, plan: TablePlan) {
  const player = await sitDown(browser, address, 'player1', gaugeFrames, plan);
  const inPlay = [await drawEveryFrame(player, plan), ...(await playHand(player, plan))];
  await player.page.close();
  const visitor = await sitDown(browser, address, 'player2', countGraphics, plan);
  const devtools = await visitor.page.context().newCDPSession(visitor.page);
  const cold = await idle('allocated in an idle frame', visitor, devtools, plan);
  const kept = await roundTrips(visitor, devtools, () => roundTrip(visitor, plan), plan.wayOut?.[0]);
  await roundTrip(visitor, plan);
  return [...inPlay, cold, await idle('the same, once the code is optimised', visitor, devtools, plan), ...kept];
}

export function measureTable(plan: TablePlan) {
  Object.assign(process.env, { LOCAL_SEED: '3', LOCAL_SPEED: '2' });
  return inBrowser('index.html', (browser, address) => figures(browser, address, plan), 'test');
}

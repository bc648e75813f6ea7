/** What a page allocates, and what it keeps. */
import type { CDPSession, Page } from 'playwright-core';
import type { Player } from '../test/browser/player.ts';
import type { Figure } from './figure.ts';
import type { Place } from './places.ts';

const [WARM_VISITS, VISITS] = [20, 50];
const [SITTINGS, SITTING_MS, SPAN_FRAMES] = [15, 3000, 10];

export const devtoolsOf = (page: Page) => page.context().newCDPSession(page);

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

async function allocatedIn(frames: number, page: Page, devtools: CDPSession) {
  const everything = { includeObjectsCollectedByMajorGC: true, includeObjectsCollectedByMinorGC: true };
  await devtools.send('HeapProfiler.startSampling', { samplingInterval: 1, ...everything });
  await page.evaluate(async (frames) => {
    for (let i = 0; i < frames; i++) await new Promise(requestAnimationFrame);
  }, frames);
  return allocated((await devtools.send('HeapProfiler.stopSampling')).profile.head);
}

/**
 * What an idle frame allocates shows in every span of frames, so the least of them is the figure. The others also hold
 * a clock's tick, a heartbeat or a running banner. A banner can outlast the time that a table gives a player to get
 * ready, so they sit down anew instead of waiting for its end.
 */
export async function idleFrame(name: string, player: Player, place: Place, waiting: string[]): Promise<Figure> {
  const devtools = await devtoolsOf(player.page);
  const spans: number[] = [];
  for (let sitting = 0; sitting < SITTINGS && !spans.includes(0); sitting++) {
    await place.enter(player);
    for (const mark of waiting) await player.sees(mark);
    const end = performance.now() + SITTING_MS;
    while (performance.now() < end && !spans.includes(0))
      spans.push((await allocatedIn(SPAN_FRAMES, player.page, devtools)) / SPAN_FRAMES);
    await place.leave(player);
  }
  const detail = `the least of ${spans.length} spans of ${SPAN_FRAMES} frames`;
  return { name, value: Math.min(...spans), unit: 'B', limit: 0, detail };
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

/** Leaves and comes back fifty times, in a page with `countGraphics`. */
export async function keptByVisits(player: Player, place: Place): Promise<Figure[]> {
  const devtools = await devtoolsOf(player.page);
  async function heldAfter(visits: number) {
    for (let i = 0; i < visits; i++) {
      await place.leave(player);
      await place.enter(player);
    }
    await player.spot(place.exit);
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

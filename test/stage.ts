/**
 * The engine without a browser: put nodes or a scene on stage, step time, touch, and look.
 * Importing it starts the engine. Outside vitest it has to be the first import.
 */
import './headless.ts';
import { setImmediate, setTimeout } from 'node:timers/promises';
import type { Canvas } from '@napi-rs/canvas';
import { seeded } from '../localserver/chance.ts';
import { type Point, setBackground, visibleSize } from '../src/engine/app.ts';
import { loadSheets } from '../src/engine/assets.ts';
import { canvas } from '../src/engine/build.ts';
import { rgb } from '../src/engine/color.ts';
import type { Node } from '../src/engine/node.ts';
import { spot, type Target } from '../src/engine/probe.ts';
import { render, resizeFrame, startRenderer } from '../src/engine/renderer.ts';
import { comingScene, loadScene, registerScenes, replaceScene, sceneIsDue, sceneRoot } from '../src/engine/scenes.ts';
import { frameRate, step as stepEngine } from '../src/engine/steps.ts';
import { touchEnd, touchMove, touchStart } from '../src/engine/touch.ts';
import { setClock, setRandom } from '../src/engine/world.ts';
import { scenes } from '../src/scenes/index.ts';
import { pageElements } from './headless.ts';
import { PATIENCE_MS } from './patience.ts';

export { isShown, shown, texts } from '../src/engine/probe.ts';

const surface = (await startRenderer(['canvas'], '#000000')) as unknown as Canvas;
registerScenes(scenes);

/** The engine's wall clock moves with the steps. */
let clock = Date.now();
setClock(() => Math.round(clock));
setRandom(seeded(1));

/** Gives the frame another shape; `ratio` is pixels of the picture to one of the frame. */
export const resize = (width = 960, height = 640, ratio = 1) => resizeFrame(width, height, ratio);

/** Ends the running scene and shows a tree in a scene of its own: a "Canvas", or anything else inside one. */
export function show(tree: Node) {
  replaceScene('Stage', () => (tree.name === 'Canvas' ? tree : canvas([tree])));
  return tree;
}

/** Like `show`, for a prefab that needs pictures. */
export async function showWith(sheets: readonly string[], prefab: () => Node) {
  await loadSheets(sheets);
  return show(prefab());
}

/** Loads a scene as the game does. */
export async function openScene(name: string) {
  loadScene(name);
  await sceneArrives();
}

/** Waits, without letting time pass, for the scene that has been asked for, and steps into it. */
export async function sceneArrives() {
  while (comingScene() && !sceneIsDue()) await setTimeout(1);
  step();
}

export function step(count = 1) {
  for (let i = 0; i < count; i++) stepAtOnce(1);
}

/** Steps as a display does that is so many times slower: the time passes first. */
export function stepAtOnce(count: number) {
  clock += (1000 * count) / frameRate();
  for (let i = 0; i < count; i++) stepEngine();
}

/** Steps through some seconds at once. */
export function pass(seconds: number) {
  for (let left = seconds; left > 1e-9; left -= 1 / frameRate()) step();
}

/** Spends some seconds in the background. */
export function away(seconds: number) {
  setBackground(true);
  clock += seconds * 1000;
  setBackground(false);
}

/** Lets promises that are settled already run on, without a step. */
export const settle = () => setImmediate();

/**
 * Steps until something holds that depends on sockets or files, and gives it. The steps keep to `speed` times real
 * time at most, for connections count them while they wait.
 */
export async function until<Found>(find: () => Found, { speed = 1, timeout = PATIENCE_MS } = {}) {
  const deadline = performance.now() + timeout;
  const stepsAtOnce = Math.ceil(speed / 4);
  for (;;) {
    const found = find();
    if (found) return found;
    if (performance.now() > deadline) throw new Error(`Waited in vain for ${find}`);
    await setTimeout((1000 * stepsAtOnce) / (frameRate() * speed));
    for (let i = 0; i < stepsAtOnce && !(i && find()); i++) step();
  }
}

/** Whether a finger that comes down on it now touches it. */
export function isInReach(target: Target) {
  try {
    return !!spot(target);
  } catch {
    return false;
  }
}

const pointOf = (at: Target | Point) => (typeof at === 'string' || 'toWorld' in at ? spot(at) : at);

/** Puts a finger down on a node, or on a point of the world. A node that it could not reach fails the test. */
export function press(at: Target | Point, id = 0) {
  let point = pointOf(at);
  touchStart(sceneRoot(), id, point);
  return {
    moveBy({ x = 0, y = 0 }: Partial<Point>) {
      point = { x: point.x + x, y: point.y + y };
      touchMove(id, point);
    },
    release: () => touchEnd(id, point),
  };
}

export const tap = (at: Target | Point) => press(at).release();

/** Drags in ten moves between which no time passes, so nothing glides on. */
export function drag(from: Target | Point, { x = 0, y = 0 }: Partial<Point>) {
  const finger = press(from);
  for (let i = 0; i < 10; i++) finger.moveBy({ x: x / 10, y: y / 10 });
  finger.release();
}

/** Taps an edit box, replaces its text as a player does, and leaves it. */
export function type(box: Target, text: string, leaveBy: 'blur' | 'enter' | 'staying' = 'blur') {
  tap(box);
  const input = [...pageElements].find(({ tag }) => tag === 'input' || tag === 'textarea');
  if (!input) throw new Error('The tap opened no edit box');
  input.value = text;
  input.dispatchEvent(new Event('input'));
  if (leaveBy === 'blur') input.dispatchEvent(new Event('blur'));
  if (leaveBy === 'enter') input.form?.dispatchEvent(new Event('submit'));
}

/** What the screen shows now. */
export function png() {
  render();
  return surface.toBuffer('image/png');
}

/** The colour at a point of the world. */
export function colorAt({ x, y }: Point) {
  render();
  const k = surface.width / visibleSize.width;
  const [red, green, blue] = surface.getContext('2d').getImageData(x * k, (visibleSize.height - y) * k, 1, 1).data;
  return rgb(red, green, blue);
}

/** The running scene, and the change to another. */
import { onApp, visibleSize } from './app.ts';
import { fontsArrived, keepOnlySheets, loadSheets, prefetchSheets, spareSheets } from './assets.ts';
import { Node } from './node.ts';
import { uploads } from './pages.ts';
import { guarded, report } from './world.ts';

/** What a scene's module exports. */
export interface Scene {
  /** The sheets of what it shows itself, never a window's. They are there before it is built. */
  readonly sheets?: readonly string[];
  /** Gives the node "Canvas". */
  build(): Node;
}
export type SceneTable = Record<string, () => Promise<Scene>>;
type Done = (error?: unknown) => void;
type Progress = (completed: number, total: number) => void;

interface Request {
  readonly name: string;
  readonly done: Done | undefined;
  scene?: Scene;
}

const table = new Map<string, () => Promise<Scene>>();
let root = Node.root('');
let request: Request | undefined;
/** The last two scenes that were entered, the running one first. */
let latest: { name: string; sheets: readonly string[] }[] = [];

export function registerScenes(scenes: SceneTable) {
  for (const [name, load] of Object.entries(scenes)) table.set(name, load);
}

export const hasScene = (name: string) => table.has(name);
export const sceneRoot = () => root;
export const sceneName = () => root.name;
/** The name of the scene that has been asked for and does not run yet. */
export const comingScene = () => request?.name;

/** By a path from the running scene: "Canvas/商城/购买". */
export const find = (path: string) => root.find(path);

async function fetchScene(name: string, progress?: Progress) {
  const load = table.get(name);
  if (!load) throw new Error(`There is no scene "${name}"`);
  // No sheets yet, but their catalogue travels beside the code.
  const [scene] = await Promise.all([load(), loadSheets([])]);
  await loadSheets(scene.sheets ?? [], progress);
  await fontsArrived();
  return scene;
}

/** Fetches a scene's code and pictures. Progress can be 0 of 0. A failure without `done` is reported. */
export function preloadScene(name: string, progress?: Progress, done?: Done) {
  fetchScene(name, (completed, total) => guarded(progress, undefined, completed, total)).then(
    (scene) => {
      guarded(done);
      if (comingScene() !== name) holdInReserve(scene);
    },
    (error) => (done ? guarded(done, undefined, error) : report(error)),
  );
}

/**
 * For a scene that may come some time: lets its code and files travel, but spends no time or memory on pixels.
 * Whoever loads it in earnest will meet a failure again, and tell it.
 */
export function prefetchScene(name: string) {
  table
    .get(name)?.()
    .then(({ sheets = [] }) => prefetchSheets(sheets))
    .catch(() => {});
}

/**
 * Returns at once; the old scene runs on until the new one's pictures are there and a step has ended. `done` comes
 * after the new scene's `onEnable`s. The latest call wins, and the `done` of an overtaken one never comes.
 * A failure is reported, leaves the old scene and goes to `done`.
 */
export function loadScene(name: string, done?: Done) {
  const own: Request = { name, done };
  request = own;
  fetchScene(name).then(
    (scene) => {
      own.scene = scene;
    },
    (error) => {
      if (request !== own) return;
      request = undefined;
      fail(error, done);
    },
  );
}

function fail(error: unknown, done: Done | undefined) {
  guarded(done, undefined, error);
  report(error);
}

export const sceneIsDue = () => !!request?.scene && !uploads.size;

export function enterDueScene() {
  if (!request?.scene) return;
  const { name, scene, done } = request;
  request = undefined;
  try {
    replaceScene(name, scene.build);
  } catch (error) {
    return fail(error, done);
  }
  freePixels(name, scene);
  guarded(done);
}

/** The scene before keeps its sheets, so the way back costs nothing. A scene that is only built anew frees none. */
function freePixels(name: string, { sheets = [] }: Scene) {
  if (name === latest[0]?.name) return;
  latest = [{ name, sheets }, ...latest.slice(0, 1)];
  keepOnlySheets(latest.flatMap((scene) => scene.sheets));
  for (const before of latest.slice(1)) holdInReserve(before);
}

function holdInReserve({ sheets = [] }: Pick<Scene, 'sheets'>) {
  spareSheets(sheets.filter((sheet) => !latest[0]?.sheets.includes(sheet)));
}

/** The old scene is destroyed completely before the new one is built. */
export function replaceScene(name: string, build: () => Node) {
  root.destroy();
  root = Node.root(name);
  const canvas = build();
  centre(canvas);
  root.add(canvas);
}

function centre(canvas: Node) {
  canvas.setSize(visibleSize.width, visibleSize.height);
  canvas.setPosition(visibleSize.width / 2, visibleSize.height / 2);
}

onApp('resize', () => root.children.forEach(centre));

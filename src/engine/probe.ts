/** What tests ask of the running scene, headless and in a browser alike. It is no part of a real build. */
import { type Point, pixelsPerUnit, visibleSize } from './app.ts';
import { matches } from './bind.ts';
import { hasJustChanged, isEcho, meansLastScene } from './doubleTap.ts';
import { Figures } from './figures.ts';
import { Label } from './label.ts';
import { inWindow } from './lying.ts';
import type { Node } from './node.ts';
import { timeOf, toWorld } from './page.ts';
import { redraw } from './renderer.ts';
import { comingScene, sceneName, sceneRoot } from './scenes.ts';
import { nodeAt } from './touch.ts';

/** A node, or a path of which the first names may be left out. */
export type Target = Node | string;

const activeAt = (target: Target) =>
  (typeof target === 'string' ? matches(sceneRoot(), target) : [target]).filter((node) => node.activeInTree);

export const isShown = (target: Target) => activeAt(target).length > 0;

/** The one active node that is meant. */
export function shown(target: Target) {
  const found = activeAt(target);
  if (found.length > 1) throw new Error(`"${target}" could be ${found.map((node) => node.path).join(' or ')}`);
  if (!found.length) throw new Error(`"${typeof target === 'string' ? target : target.path}" is not shown`);
  return found[0];
}

/** What the active labels say, in the order of the tree. */
export const texts = (target: Target = sceneRoot()) =>
  shown(target)
    .subtree()
    .filter((node) => node.activeInTree)
    .flatMap((node) => (node.getComponent(Label) ?? node.getComponent(Figures))?.text || []);

/** A point of a node in the world, its middle unless given. It throws where a finger could not reach the node there. */
export function spot(target: Target, at?: Point, time = performance.now()) {
  const node = shown(target);
  if (meansLastScene(time)) throw new Error(`"${node.path}" has only just come up with its scene`);
  const point = at ?? node.toWorld(node.middle);
  if (!(point.x >= 0 && point.x <= visibleSize.width && point.y >= 0 && point.y <= visibleSize.height))
    throw new Error(`"${node.path}" is off the screen`);
  const hit = nodeAt(sceneRoot(), point);
  if (!hit) throw new Error(`"${node.path}" takes no touch`);
  const reached = node.subtree().includes(hit) || (!node.listeners && hit.subtree().includes(node));
  if (!reached) throw new Error(`A touch on "${node.path}" goes to "${hit.path}"`);
  if (hasJustChanged(hit)) throw new Error(`"${node.path}" has only just changed, and takes no touch yet`);
  return point;
}

let aim: { path: string; hasMissed?: boolean } | undefined;

/** The scene goes on while a test's click travels. One that would now hit something else does not reach the engine. */
function guardAim(event: PointerEvent) {
  if (!aim) return;
  try {
    spot(aim.path, toWorld(event), timeOf(event));
  } catch {
    aim.hasMissed = true;
    event.stopPropagation();
  }
}

const pageProbe = {
  isShown,
  texts,
  redraw,
  /** For what no label says: these members of the last component of each active node at the path. */
  members: (path: string, names: string[]): unknown[][] =>
    activeAt(path).map(({ components }) => names.map((name) => Reflect.get(components[components.length - 1], name))),
  /** Asks in each frame, so that nothing brief slips by, until the answer is the wanted one or a second has passed. */
  async soon<Answer>(ask: () => Answer, isWanted: (answer: Answer) => unknown = Boolean) {
    for (const end = performance.now() + 1000; performance.now() < end; await new Promise(requestAnimationFrame)) {
      try {
        const answer = ask();
        if (isWanted(answer)) return answer;
      } catch {
        // The last try throws it again.
      }
    }
    return ask();
  },
  /** The scene that runs, unless another is on its way. */
  scene: () => (comingScene() ? undefined : sceneName()),
  /** In the window's pixels. */
  spot(path: string) {
    const { x, y } = spot(path);
    if (isEcho(sceneRoot(), { x, y })) throw new Error(`A touch on "${path}" so soon counts as a double tap`);
    return inWindow({ x: x * pixelsPerUnit(), y: (visibleSize.height - y) * pixelsPerUnit() });
  },
  aimAt(path: string) {
    aim = { path };
  },
  /** Says whether the click has missed. */
  endAim() {
    const hasMissed = aim?.hasMissed;
    aim = undefined;
    return hasMissed;
  },
};

declare global {
  var probe: typeof pageProbe;
}

export function openForTests() {
  globalThis.probe = pageProbe;
  addEventListener('pointerdown', guardAim, { capture: true });
}

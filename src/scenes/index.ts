/** Every scene, by the name of its file. Each is fetched when it is first wanted, and exports `sheets` and `build`. */
import type { Scene, SceneTable } from '../engine/index.ts';

const files = import.meta.glob<Scene>(['./*.ts', '!./index.ts', '!./windows.ts', '!./*.test.ts', '!./*.look.ts']);

export const scenes: SceneTable = {
  LogonScene: () => import('../LogonScene/scene.ts'),
  ...Object.fromEntries(Object.entries(files).map(([path, load]) => [path.slice('./'.length, -'.ts'.length), load])),
};

/** Every scene, by the name of its file. Each is fetched when it is first wanted, and exports `sheets` and `build`. */
import type { Scene, SceneTable } from '../engine/index.ts';

const files = import.meta.glob<Scene>(['./*.ts', '!./index.ts', '!./windows.ts', '!./*.test.ts', '!./*.look.ts']);

/** The files of each scene's code. A built page has the list. */
const chunks: Partial<Record<string, string[]>> = JSON.parse(
  document.getElementById('scene-chunks')?.textContent ?? '{}',
);

const fetched = new Set<string>();

/**
 * A browser never asks again for a module that it has once failed to fetch, so one lost file would lock a table until
 * a reload. A plain request can be tried again, and leaves the file in the cache for the import.
 */
async function fetchChunk(file: string) {
  if (fetched.has(file)) return;
  const reply = await fetch(file);
  if (!reply.ok) throw new Error(`${file} answered ${reply.status}`);
  await reply.arrayBuffer();
  fetched.add(file);
}

export const scenes: SceneTable = { LogonScene: () => import('../LogonScene/scene.ts') };

for (const [path, load] of Object.entries(files)) {
  const name = path.slice('./'.length, -'.ts'.length);
  scenes[name] = () => Promise.all(chunks[name]?.map(fetchChunk) ?? []).then(load);
}

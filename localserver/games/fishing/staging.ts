/** What a test lays down for the fish tables of a world. */
import type { PathInfo } from '../../../src/fishing/logic/paths.ts';
import type { World } from '../../world.ts';

interface Staging {
  /** They enter next, on a path of the sea's choice where they name none. */
  fish: (Pick<PathInfo, 'fishType'> & Partial<PathInfo>)[];
  /** For the next hits: 0 always catches, 0.99 never. */
  rolls: number[];
  /** No fish comes by itself. */
  isEmpty: boolean;
}

const stagings = new WeakMap<World, Staging>();

export function stagingOf(world: World) {
  const staging = stagings.get(world) ?? { fish: [], rolls: [], isEmpty: false };
  stagings.set(world, staging);
  return staging;
}

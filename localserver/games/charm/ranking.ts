/** The one ranking of the charm contest: every account, and the crowd. */
import type { Account } from '../../people/accounts.ts';
import type { World } from '../../world.ts';

/** Neighbours lie less than a throw apart, so that they change places. */
const LEADERS = [
  3_000_000, 2_680_600, 2_680_000, 986_400, 985_800, 512_600, 512_000, 263_400, 262_800, 94_400, 93_800, 93_200, 92_600,
  92_000,
];
/** From this place in the crowd on, charm is below zero. */
const BROKE_FROM = 520;

function firstCharm(place: number) {
  const ahead = BROKE_FROM - place;
  const share = ahead / (BROKE_FROM - LEADERS.length);
  return LEADERS[place] ?? (ahead > 0 ? Math.round(8630 * share ** 3 + ahead) * 10 : (ahead - 1) * 150);
}

const crowds = new WeakMap<World, Account[]>();

/** In the order of their charm at the start. */
export function crowdOf(world: World) {
  const crowd =
    crowds.get(world) ?? world.accounts.troupe('crowd').map((one, n) => Object.assign(one, { charm: firstCharm(n) }));
  crowds.set(world, crowd);
  return crowd;
}

/** The best first. */
export const ranking = (world: World) =>
  [...crowdOf(world), ...world.accounts.filter(({ refusal }) => !refusal)].sort(
    (a, b) => b.charm - a.charm || a.id - b.id,
  );

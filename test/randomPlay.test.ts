/**
 * Random play in the lobby and at each table, the hosts taking turns. `MOVES=2000` plays longer and each place on every
 * host, `SEED=2` differently. The same switches give the same play.
 */
import { test } from 'vitest';
import { sceneName } from '../src/engine/index.ts';
import { dice } from './fixtures/dice.ts';
import { canTap, Monkey } from './fixtures/monkey.ts';
import { useSteadyVisit } from './fixtures/steadyVisit.ts';
import { drag, resize } from './stage.ts';

const MOVES = Number(process.env.MOVES ?? 60);
const SEED = Number(process.env.SEED ?? 1);
/** After so many moves the monkey has to find its way back to the lobby. */
const LEASH = 80;
const HOSTS = ['web', 'android', 'ios', 'minigame'] as const;
const ACCOUNTS = ['player1', 'player2', 'collector'];
const PENNILESS = ['player4'];

const gold = (kind: number, tile = kind) => ['CheckBoxGold', `Game${tile}`, `Room${kind}_1`];
const PLACES: [name: string, scene: string, road: string[], edition?: number][] = [
  ['the lobby', 'LobbyScene', []],
  ['the Drumlow lobby', 'LobbyScene', [], 205],
  ['the Elmsby lobby', 'LobbyScene', [], 299],
  ['mahjong', 'GameScene', gold(298)],
  ['landlord for three', 'GameScene106', gold(106)],
  ['landlord for two', 'GameScene110', gold(110, 106)],
  ['the staring game', 'GameScene107', gold(107)],
  ['fish shooting', 'GameScene311', gold(311)],
  ['the zodiac table', 'GameScene315', gold(315)],
  ['Elmsby mahjong', 'GameScene', gold(299), 299],
  ['the charm room', 'GameScene318', ['CheckBoxMatch', 'ButtonJoin']],
];

const RUNS = HOSTS.flatMap((host, h) =>
  PLACES.map(([name, scene, road, edition], p) => ({
    host,
    name,
    scene,
    road,
    edition,
    seed: SEED * 100 + h * 20 + p,
  })).filter((_, p) => process.env.MOVES || p % HOSTS.length === h),
);

test.for(RUNS)(
  'on $host $name stands random play',
  { timeout: 300_000 + MOVES * 500 },
  async ({ host, scene, road, edition, seed }) => {
    const account = dice(seed).pick(road.length ? ACCOUNTS : [...ACCOUNTS, ...PENNILESS]);
    const visit = useSteadyVisit(host, { delay: 0.3, seed, edition, signed: road.length > 0 });
    const monkey = new Monkey(visit, seed);

    /** A game that it has left in mid-hand may call it back on the way: then it plays there. */
    async function walk() {
      for (const path of road) {
        if (!path.startsWith('Room')) await monkey.goHome();
        if (path.startsWith('Room') && canTap('RoomList') && !canTap(path)) drag({ x: 800, y: 320 }, { x: -3000 });
        await visit.wait(0.5);
        if (!canTap(path)) return;
        await visit.go(path);
      }
    }

    resize();
    await visit.launch(account);
    await walk();
    await visit.until(() => sceneName() === scene).catch((error) => monkey.fail(error.message));
    for (let moves = 1; moves <= MOVES; moves++) {
      await monkey.move();
      const hasStrayed = visit.isOut() || (road.length > 0 && sceneName() !== scene);
      if (!hasStrayed && moves % LEASH && moves < MOVES) continue;
      await monkey.goHome();
      if (visit.isOut()) await visit.launch(account);
      if (moves < MOVES) await walk().then(() => visit.wait(3));
    }
  },
);

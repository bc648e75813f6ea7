/** Holds the floors of the house: what each folder may take of the others. */
import { readdirSync, readFileSync } from 'node:fs';
import { dirname, join } from 'node:path/posix';
import { expect, test } from 'vitest';
import { filesUnder } from '../tools/files.ts';

const SERVICES = ['base', 'android', 'ios', 'baseHeadImg', 'engine', 'platform', 'settings.ts'];
/** A folder that is not named below is a game's. */
const A_GAME = [...SERVICES, 'Public'];
const EVERYTHING = [''];

/** Beyond a folder's own files. */
const FLOORS: Partial<Record<string, string[]>> = {
  engine: ['pixi.js'],
  platform: ['engine', 'settings.ts', '@noble', 'sql.js'],
  base: [...SERVICES, '@noble'],
  android: SERVICES,
  ios: SERVICES,
  baseHeadImg: SERVICES,
  Public: SERVICES,
  LogonScene: A_GAME,
  Lobby: [...A_GAME, 'fishing/logic', '@noble'],
  scenes: EVERYTHING,
  'settings.ts': ['editions.ts'],
  'main.ts': ['polyfills.ts', 'engine', 'platform', 'scenes'],
  'polyfills.ts': ['core-js'],
};

/** The only games that build on another. */
const BUILT_ON: Partial<Record<string, string>> = { landlord2: 'landlord', landlord3: 'landlord' };

const SERVERS = [
  'base',
  'mahjong/MJDef.ts',
  'settings.ts',
  'editions.ts',
  'engine/soundBank.ts',
  'platform/updater.ts',
  'platform/simulated',
  'Public/kit/palette.ts',
];
/** Of the local servers: each stands on those before it, and all of them on the rest. */
const UPPER_STOREYS = ['services', 'run'];

/** Of a game: its rules and messages, which run without a screen, in the page, in the local servers and in the bots. */
const RULES = ['logic', 'common', 'MJDef.ts'];
const isRules = (path: string) => /^\w+\/(logic|common)\//.test(path);
const lies = (path: string, place: string) => !place || path === place || path.startsWith(`${place}/`);

/** The lines "file takes other" that `floorOf` does not allow. Paths are seen from src/. */
function trespasses(folder: string, floorOf: (path: string) => string[]) {
  return filesUnder(folder)
    .filter((file) => /(?<!\.(test|look|d))\.ts$/.test(file))
    .flatMap((file) => {
      const floor = floorOf(file);
      const names = readFileSync(join(folder, file), 'utf8').matchAll(/\b(?:from|import)\s*\(?\s*'([^']+)'/g);
      return [...names]
        .map(([, name]) => (name.startsWith('.') ? join(folder, dirname(file), name).replace(/^src\//, '') : name))
        .filter((taken) => !floor.some((place) => lies(taken, place)))
        .map((taken) => `${file} takes ${taken}`);
    });
}

test('imports go down the floors of src/, and games take nothing of each other', () => {
  const wrong = trespasses('src', (file) => {
    const [room] = file.split('/');
    const own = [room, BUILT_ON[room] ?? room];
    if (isRules(file)) return ['base', ...own.flatMap((game) => RULES.map((place) => `${game}/${place}`))];
    return [...own, ...(FLOORS[room] ?? A_GAME)];
  });
  expect(wrong).toEqual([]);
});

test('the local servers take no screen of the client, and nothing in them takes the services but what runs them', () => {
  const storeyOf = (place: string) => UPPER_STOREYS.indexOf(place.split('/')[0]);
  const places = readdirSync('localserver');
  const wrong = trespasses('localserver', (file) => [
    ...SERVERS,
    ...places.filter((place) => storeyOf(place) <= storeyOf(file)).map((place) => `localserver/${place}`),
  ]);
  expect(
    wrong.filter((line) => !/ takes (\w+\/(logic|common)\/|(node:|vite$|ws$|@napi-rs|tools\/))/.test(line)),
  ).toEqual([]);
});

/** In the folders of the windows, what the lobby itself is made of. */
const PARTS_OF_THE_LOBBY = [
  'entry',
  'plaza',
  'Active/actions.ts',
  'friendRooms/FriendRoads.ts',
  'miniGame/MiniGameLobby.ts',
];

test('a window of the lobby takes what it needs, and only its binding knows the lobby', () => {
  const wrong = filesUnder('src/Lobby')
    .filter((file) => /\/(?!windows\.)\w+\.ts$/.test(file) && !PARTS_OF_THE_LOBBY.some((part) => lies(file, part)))
    .filter((file) => readFileSync(join('src/Lobby', file), 'utf8').includes("/LobbyScene.ts'"));
  expect(wrong).toEqual([]);
});

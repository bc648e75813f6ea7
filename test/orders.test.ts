/**
 * A hand of each game is recorded, and told again in the other orders and forms that a room may choose. `SEED=2` records
 * and tells others, `TELLINGS=20` tells each so often.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { seeded } from '../localserver/chance.ts';
import type { Account } from '../localserver/people/accounts.ts';
import * as GR from '../src/base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../src/base/room/class_game_room.ts';
import { gameHas } from '../src/base/vocabulary/games.ts';
import { Button, Figures, Label, type Node, Sprite, setRandom, times } from '../src/engine/index.ts';
import { sceneRoot } from '../src/engine/scenes.ts';
import { g_GameData as duelData } from '../src/landlord2/logic/GameClientData110.ts';
import { g_GameData as landlordData } from '../src/landlord3/logic/GameClientData106.ts';
import { TableScene } from '../src/Public/table/index.ts';
import { HOLE_COUNT } from '../src/zodiac/logic/GameMessage315.ts';
import { dice } from './fixtures/dice.ts';
import { NOWHERE, status } from './fixtures/fakeRoom.ts';
import * as landlord from './fixtures/landlordPlayer.ts';
import * as mahjong from './fixtures/mahjongPlayer.ts';
import { type Action, flow } from './fixtures/memoryLines.ts';
import { type Burst, enterMute, enterReplay, isGames, Listener, nameOf, reorder, said } from './fixtures/retelling.ts';
import { SittingAt } from './fixtures/sitting.ts';
import * as staring from './fixtures/staringTable.ts';
import * as zodiac from './fixtures/zodiacTable.ts';
import { away, isShown, pass, settle, shown, tap } from './stage.ts';

const SEED = Number(process.env.SEED ?? 1);
const TELLINGS = Number(process.env.TELLINGS ?? 2);
const [GOLD_ROOM, FRIEND_ROOM] = [1, 5];
const SETTLED_SECONDS = 2.5;
/** For games that know no hands. */
const ENOUGH_MOMENTS = 60;

interface Game {
  name: string;
  kind: number;
  scene: string;
  viewers: string[];
  /** "a → b": in one burst, a goes before b. Equal numbers keep their order, and all else is open. */
  order: string;
  /** What is never told twice. */
  once?: number[];
  /** After a gap the scene may come alone. */
  sceneIsEnough?: boolean;
  /** What counts of the screen; unless given, all but clocks. */
  looksAt?: RegExp;
  /** Does what there is to do. `whim` is from 0 to below 1. */
  play: (whim: number) => void;
}

const playLandlord = (whim: number) => landlord.choices() && landlord.takeTurn(whim);

function whack(whim: number) {
  const holes = times(HOLE_COUNT, (hole) => hole).filter((hole) => zodiac.standing(hole) !== undefined);
  if (holes.length) tap(zodiac.animalAt(holes[Math.floor(whim * holes.length)]));
}

const GAMES: Game[] = [
  {
    name: 'mahjong',
    kind: 298,
    scene: 'GameScene',
    viewers: ['player', 'watcher', 'replay'],
    order: '1 → all; 42 79 → 50 → 78; 79 → 81; 57 67 → 43 60; 51 → 66; 64 → 60 65; 2 8 48 → 9 70 74',
    play: (whim) => mahjong.hasChoice() && mahjong.takeTurn(whim),
  },
  {
    name: 'the staring game',
    kind: 107,
    scene: 'GameScene107',
    viewers: ['player', 'watcher'],
    order: `10 → all but 18 24 29; 9 → 13 15 22 23 26 104; 11 → 12 16 26 27; 13 → 15 26; 13 17 19 22 27 103 → 16;
      103 104 → 17; 25 28 → 21`,
    once: [22, 103],
    play: staring.takeTurn,
  },
  {
    name: 'landlord for three',
    kind: 106,
    scene: 'GameScene106',
    viewers: ['player', 'watcher', 'replay'],
    order: '102 → all but 127; 103 104 105 106 108 109 → 107 115; 107 → 128 129; 120 → 110; 125 → scene',
    sceneIsEnough: true,
    play: playLandlord,
  },
  {
    name: 'landlord for two',
    kind: 110,
    scene: 'GameScene110',
    viewers: ['player', 'watcher', 'replay'],
    order: `102 → 103 104 107 108 109 115 122 128 131; 103 104 108 109 → 107 115; 107 112 → 114; 132 → 129 130;
      120 → 110`,
    once: [107],
    sceneIsEnough: true,
    play: playLandlord,
  },
  // The room's own word on somebody's gold counts what the game has told of it by then.
  {
    name: 'the zodiac table',
    kind: 315,
    scene: 'GameScene315',
    viewers: ['player', 'watcher'],
    order: '2 → 3 4 106; 7 → gold → 7',
    once: [4, 7],
    play: whack,
  },
  {
    name: 'fish shooting',
    kind: 311,
    scene: 'GameScene311',
    viewers: ['player', 'watcher'],
    order: `7 → 106 → 108; 118 → 119; 114 → 115; 107 → 111 116; 108 119 → 109 113 116; 109 110 → gold → 109 110`,
    once: [109, 110],
    looksAt: /(Gold|Cost)$|\/Stage\//,
    play: (whim) => tap({ x: 100 + 760 * whim, y: 400 }),
  },
];

// What the player sees

const CLOCK = /clock|time/i;

const inView = (node: Node): Node[] => (node.active && node.opacity ? [node, ...node.children.flatMap(inView)] : []);

function describe(node: Node) {
  const text = (node.getComponent(Label) ?? node.getComponent(Figures))?.text;
  const isOff = node.getComponent(Button)?.enabled === false && 'disabled';
  return [node.path, node.getComponent(Sprite)?.frame?.label, text, isOff].filter(Boolean).join(' ');
}

const look = ({ looksAt = /./ }: Game) =>
  inView(sceneRoot())
    .filter(({ path }) => !CLOCK.test(path) && looksAt.test(path))
    .map(describe);

/** The lines that one list has more often than the other. */
function surplus(lines: string[], others: string[]) {
  const left = [...others];
  return lines.filter((line) => {
    const at = left.indexOf(line);
    if (at >= 0) left.splice(at, 1);
    return at < 0;
  });
}

const difference = (usual: string[], now: string[]) => [
  ...surplus(usual, now).map((line) => `- ${line}`),
  ...surplus(now, usual).map((line) => `+ ${line}`),
];

// What the player does

/** The way to the recorded room, or to the one that tells it again. */
interface Road {
  enter(): Promise<unknown>;
  cut(): void;
}

const READY = ['FreeButtons/ReadyBtn', 'SettlementLayer/ReadyBtn', 'EndLayer/ButtonReady', 'ButtonReady', 'ReadyBtn'];

/** As a new page does. */
function forget() {
  setRandom(seeded(1));
  landlordData.Reset();
  duelData.Reset();
}

const DEEDS = {
  play(game: Game, whim: number) {
    const ready = READY.find(isShown);
    if (ready) tap(ready);
    else game.play(whim);
  },
  'change table': () => shown('Canvas').need(TableScene).changeTable(),
  gap(_game: Game, _whim: number, road: Road) {
    away(3);
    road.cut();
  },
  'new page'(_game: Game, _whim: number, road: Road) {
    forget();
    return road.enter();
  },
  nothing() {},
};
type Deed = keyof typeof DEEDS;

interface Moment {
  told: readonly Burst[];
  /** Once all has settled. A replay's is that of its first telling. */
  screen?: string[];
  deed: Deed;
  whim: number;
}

interface Recording {
  game: Game;
  viewer: string;
  room: number;
  me: Account;
  action: Action;
  moments: Moment[];
}

/** Up to the second hand. Players and watchers take turns at gold tables and among friends. */
async function record(game: Game, viewer: string): Promise<Recording> {
  const isWatcher = viewer === 'watcher';
  const isAmongFriends = gameHas(game.kind, 'friendRooms') && viewer !== 'replay' && (SEED + +isWatcher) % 2 === 0;
  const room = isAmongFriends ? FRIEND_ROOM : GOLD_ROOM;
  const sitting = new SittingAt(game.scene, game.kind, SEED);
  const listener = new Listener(sitting);
  onTestFinished(() => void vi.restoreAllMocks());
  forget();
  let action: Action = isAmongFriends ? [GR.SUB_GR_USER_REQ_NEW_TABLE] : [];
  await (isWatcher ? sitting.watch(room) : sitting.enter(room, {}, ...action));
  if (isWatcher) action = [GR.SUB_GR_USER_REQ_LOOK_USER, sitting.user.table?.players[0].id];
  const { me } = sitting;
  const road = { enter: () => sitting.enter(room, { id: me.id }, ...action), cut: () => sitting.line.close() };

  const { below } = dice(SEED);
  const moments: Moment[] = [];
  for (let left = 3; left; ) {
    const told = listener.told.splice(0);
    pass(SETTLED_SECONDS);
    const usual = below(10) ? 'play' : below(3) ? 'gap' : 'new page';
    const deed = moments.length === 2 && room === GOLD_ROOM && !isWatcher ? 'change table' : usual;
    const whim = below(1000) / 1000;
    moments.push({ told, screen: look(game), deed, whim });
    const { table } = sitting.user;
    if (table?.game.start ? table.hands === 2 && table.isPlaying : moments.length > ENOUGH_MOMENTS) left -= 1;

    await DEEDS[deed](game, whim, road);
    await flow();
    for (let waited = 0; !listener.told.length; waited += 0.05) {
      if (waited > 100) throw new Error(`The room falls silent after "${deed}"`);
      listener.beginBurst();
      sitting.world.clock.advance(0.05);
      await settle();
    }
    await flow();
  }
  vi.restoreAllMocks();
  const pages = listener.replay.map((burst): Moment => ({ told: [burst], deed: 'nothing', whim: 0 }));
  return { game, viewer, room, me, action, moments: viewer === 'replay' ? pages : moments };
}

/** In another order, and some of it twice. A change of table may be told in two messages; after a gap the scene may do. */
function retell(burst: Burst, { game, me }: Recording, before: Deed, chance: ReturnType<typeof dice>): Burst {
  const { order, once = [], sceneIsEnough } = game;
  const isBack = before === 'gap' && burst.some((word) => nameOf(word) === 'scene');
  if (isBack && sceneIsEnough && chance.below(2)) return burst.filter((word) => !isGames(word));
  return reorder(burst, order, chance).flatMap((word) => {
    const [main, sub] = word;
    const isMove = before === 'change table' && main === GR.MDM_GR_USER && sub === GR.SUB_GR_USER_STATUS;
    if (isMove && chance.below(2)) return [said(status(me.id, NOWHERE)), word];
    return isGames(word) && !once.includes(sub) && !chance.below(8) ? [word, word] : [word];
  });
}

/** The telling with the number 0 is the recorded one. */
async function tell(recording: Recording, telling: number) {
  const { game, viewer, room, me, action, moments } = recording;
  const chance = dice(SEED * 1000 + telling);
  const enter = async () =>
    viewer === 'replay'
      ? enterReplay(game.scene, game.kind, me)
      : enterMute(game.scene, game.kind, room, me, ...action);
  forget();
  let teller = await enter();
  const road = {
    async enter() {
      teller = await enter();
    },
    cut: () => teller.cut(),
  };
  let before: Deed = 'new page';
  for (const moment of moments) {
    const told = telling ? moment.told.map((burst) => retell(burst, recording, before, chance)) : moment.told;
    for (const burst of told) await teller.say(burst);
    pass(SETTLED_SECONDS);
    const screen = look(game);
    moment.screen ??= screen;
    const words = told.map((burst) => burst.map(nameOf).join(' ')).join(' | ');
    const where = `${game.name}, ${viewer}, SEED=${SEED}, telling ${telling}, after "${before}", told as "${words}"`;
    expect(difference(moment.screen, screen), where).toEqual([]);
    await DEEDS[moment.deed](game, moment.whim, road);
    await flow();
    before = moment.deed;
  }
}

const CASES = GAMES.flatMap((game) => game.viewers.map((viewer) => ({ name: game.name, viewer, game })));

test.for(CASES)(
  '$name looks the same in any order: $viewer',
  { timeout: 300_000 + TELLINGS * 5000 },
  async ({ game, viewer }) => {
    onTestFinished(() => g_the_game_room.endReplay());
    const recording = await record(game, viewer);
    if (viewer === 'replay') await tell(recording, 0);
    for (let telling = 1; telling <= TELLINGS; telling++) await tell(recording, telling);
  },
);

/** The game that is played in the rooms of each kind: each folder's `game.ts` names its kinds in `games` and `tips`. */
import { GS_FREE } from '../../src/base/messages/frame/GlobalFrame.ts';
import { mergeOnce } from '../mergeOnce.ts';
import type { GameModule } from '../room/game.ts';

interface GameFile {
  games: Record<number, GameModule>;
  /** What the loader says while the table comes. */
  tips?: Record<number, string>;
}

const FILES = Object.entries(import.meta.glob<GameFile>('./*/game.ts', { eager: true }));
const GAMES = mergeOnce(FILES.map(([file, { games }]) => [file, games]));

export const tips = mergeOnce(FILES.map(([file, { tips }]) => [file, tips]));

/** Where a kind has no game, people can sit and talk, but no hand ever begins. */
const NO_GAME: GameModule = () => ({ seating: { fill: 0 }, restore: (viewer) => viewer.showScene(GS_FREE) });

export const moduleOf = (kind: number) => GAMES[kind] ?? NO_GAME;

/** The game that is played in the rooms of each kind: each folder's `game.ts` names its kinds in `games`. */
import { GS_FREE } from '../../src/base/messages/frame/GlobalFrame.ts';
import { mergeOnce } from '../mergeOnce.ts';
import type { GameModule } from '../room/game.ts';

const FILES = import.meta.glob<Record<number, GameModule>>('./*/game.ts', { eager: true, import: 'games' });
const GAMES = mergeOnce(Object.entries(FILES));

/** Where a kind has no game, people can sit and talk, but no hand ever begins. */
const NO_GAME: GameModule = () => ({ seating: { fill: 0 }, restore: (viewer) => viewer.showScene(GS_FREE) });

export const moduleOf = (kind: number) => GAMES[kind] ?? NO_GAME;

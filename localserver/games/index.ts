/** The game that is played in the rooms of each kind. */
import { GS_FREE } from '../../src/base/messages/frame/GlobalFrame.ts';
import { KIND_ID as LANDLORD3 } from '../../src/landlord3/logic/GameMessage106.ts';
import type { GameModule } from '../room/game.ts';
import { landlord3 } from './landlord3/game.ts';

const GAMES: Record<number, GameModule> = { [LANDLORD3]: landlord3 };

/** Where a kind has no game, people can sit and talk, but no hand ever begins. */
const NO_GAME: GameModule = {
  players: Infinity,
  create: () => ({
    start() {},
    moves: () => ({}),
    restore: (viewer) => viewer.showScene(GS_FREE),
    showWatcher() {},
    abandon() {},
    endSeries() {},
  }),
};

export const moduleOf = (kind: number) => GAMES[kind] ?? NO_GAME;

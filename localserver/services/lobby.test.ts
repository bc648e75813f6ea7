/*
 * Asks the lobby for its game tips page by page, as a client of each edition would. The tips
 * gathered must be those of the edition's own games, in the edition's order, with none missing or
 * repeated.
 */
import { expect, test } from 'vitest';
import { gamesOf } from '../../src/base/vocabulary/editions.ts';
import { tips } from '../games/index.ts';
import { EDITION_ROOMS, ROOMS } from '../room/rooms.ts';
import type { RelayCall } from '../service.ts';
import { createWorld } from '../world.ts';
import { service } from './lobby.ts';

test.each([205, 298, 299])(
  'edition %i is told the tips of its own games alone, in as many pages as its client asks for',
  async (edition) => {
    const { relay = {} } = service(createWorld({ speed: 0 }));
    const rooms = [...ROOMS, ...(EDITION_ROOMS[edition] ?? [])];
    const games = gamesOf(edition).map(({ kind }) => kind);
    // The page count comes from the games that have a room, two to a page: five such games make
    // three pages. The tips must fit into that many.
    const pages = Math.ceil(games.filter((game) => rooms.some(({ kind }) => kind === game)).length / 2);
    const told: number[] = [];
    for (let page = 1; page <= pages; page += 1) {
      const params = new URLSearchParams({ kindid: `${edition}`, page: `${page}` });
      const reply = await relay['/game/gameloadingmsg']({ params } as RelayCall);
      told.push(...(reply.resdata as { gameid: number }[]).map(({ gameid }) => gameid));
    }
    expect(told).toEqual(games.filter((game) => tips[game]));
  },
);

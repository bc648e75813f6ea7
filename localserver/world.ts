/** What all the local servers share while they run. */

import { streams } from './chance.ts';
import { Clock } from './clock.ts';
import { type Files, filesInMemory } from './files.ts';
import { Presence } from './gate/presence.ts';
import { Accounts } from './people/accounts.ts';
import { Passes } from './people/passes.ts';
import { TextCodes } from './people/textCodes.ts';
import { Bills } from './room/bills.ts';
import type { FixedDeal } from './room/deal.ts';
import type { Room } from './room/room.ts';
import type { User } from './room/user.ts';
import type { Switches } from './switches.ts';

/** How often a line is crossed until a web socket is open: TCP's question and answer, then HTTP's. */
export const WAYS_TO_OPEN = 4;

export interface Options extends Switches {
  /** False keeps the lobby's marquee quiet. */
  broadcasts?: boolean;
  /** Whether played people do more than play: write, watch, invite. Unless set, they do with bots and broadcasts. */
  company?: boolean;
  files?: Files;
  /** Further keys of the remote configuration. */
  configuration?: Record<string, unknown>;
  log?: (line: string) => void;
  /** False keeps new totals from the clients, so that a test sees what they have reckoned themselves. */
  repeatsPurse?: boolean;
  /** Takes every fault of a server. */
  report?: (error: unknown) => void;
}

export function createWorld(options: Options = {}) {
  const { seed = Date.now(), speed = 1, files = filesInMemory(), log = console.log, report = console.error } = options;
  const clock = new Clock(speed, report);
  const gate = new Presence(options.repeatsPurse);
  const accounts = new Accounts(files, (account) => gate.noticeWealth(account), clock.now(), report);
  const configuration = { ...options.configuration };
  const { bots = true, broadcasts = true, company = bots && broadcasts } = options;
  const switches: Switches = options;
  return {
    switches,
    bots,
    broadcasts,
    company,
    /** The next deals of each kind, at whichever of its tables deals first. */
    fixedDeals: [] as FixedDeal[],
    bills: new Bills(),
    /** The running rooms. They open after the services have been made. */
    rooms: [] as Room[],
    /** With which edition a user has logged on last. */
    editions: new Map<number, number>(),
    /** Everybody in any room, by id: a user is in one room at a time. */
    roomUsers: new Map<number, User>(),
    clock,
    /** The clock's seconds to each one that a person is given for an answer. */
    patience: options.patient ? options.patient * Math.max(speed, 1) : 1,
    /** Calls `arrive` when what now leaves one end of a line has reached the other. Nothing overtakes. */
    travel(arrive: () => void, ways = 1) {
      if (options.delay) clock.after(ways * options.delay * (speed || 1), arrive);
      else arrive();
    },
    /** Each room and each service draws from a stream of its own, and so leaves the others' chance as it is. */
    chanceOf: streams(seed),
    accounts,
    passes: new Passes(),
    codes: new TextCodes(clock, log),
    gate,
    files,
    configuration,
    log,
    report,
  };
}

export type World = ReturnType<typeof createWorld>;

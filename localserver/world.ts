/** What all the local servers share while they run. */

import { settings } from '../src/settings.ts';
import { Accounts } from './accounts.ts';
import { seeded } from './chance.ts';
import { Clock } from './clock.ts';
import { type Files, filesInMemory } from './files.ts';
import { Presence } from './gate/presence.ts';
import { Passes } from './passes.ts';
import type { FixedDeal } from './room/deal.ts';
import type { Series } from './room/series.ts';
import type { User } from './room/user.ts';
import { TextCodes } from './textCodes.ts';

export interface Options {
  /** Makes deals and draws repeatable. */
  seed?: number;
  /** Divides every pause. At 0 time stands until `clock.advance` moves it. */
  speed?: number;
  /** False leaves the empty chairs empty. */
  bots?: boolean;
  /** False keeps the lobby's marquee quiet. */
  broadcasts?: boolean;
  files?: Files;
  /** Further keys of the remote configuration. */
  configuration?: Record<string, unknown>;
  /** Of the hot update. Unless set, that of the client's own files, so that there is none. */
  publishedVersion?: string;
  log?: (line: string) => void;
  /** Takes every fault of a server. */
  report?: (error: unknown) => void;
}

export function createWorld(options: Options = {}) {
  const { seed = Date.now(), speed = 1, files = filesInMemory(), log = console.log, report = console.error } = options;
  const clock = new Clock(speed, report);
  const gate = new Presence();
  const accounts = new Accounts(files, (account) => gate.noticeWealth(account), clock.now());
  const configuration = { ...options.configuration };
  return {
    bots: options.bots ?? true,
    broadcasts: options.broadcasts ?? true,
    /** The next deals, at whichever table deals first. */
    fixedDeals: [] as FixedDeal[],
    /** The latest friend-room series, for their replays. */
    keptSeries: [] as Series[],
    /** Everybody in any room, by id: a user is in one room at a time. */
    roomUsers: new Map<number, User>(),
    clock,
    random: seeded(seed),
    accounts,
    passes: new Passes(),
    codes: new TextCodes(clock, log),
    publishedVersion: options.publishedVersion ?? settings.hotUpdate.version,
    gate,
    files,
    configuration,
    log,
    report,
  };
}

export type World = ReturnType<typeof createWorld>;

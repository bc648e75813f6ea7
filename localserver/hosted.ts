/**
 * The local servers as the Vite plug-in runs them.
 * The environment may set LOCAL_SEED, LOCAL_SPEED, LOCAL_BOTS=0 and LOCAL_UPDATE (a hot update's version, as 1.0.1).
 */
import type { Server } from 'node:http';
import { filesIn, filesInMemory } from './files.ts';
import { READY_ACCOUNTS, READY_PASSWORD } from './readyAccounts.ts';
import { serve } from './serve.ts';

const numberOf = (text?: string) => (text ? Number(text) : undefined);

export function host(http: Server, mode: string) {
  const { LOCAL_SEED, LOCAL_SPEED, LOCAL_BOTS, LOCAL_UPDATE } = process.env;
  // A browser test neither reads nor spends the developer's own accounts.
  const files = mode === 'test' ? filesInMemory() : filesIn('.local');
  return serve(http, {
    files,
    seed: numberOf(LOCAL_SEED),
    speed: numberOf(LOCAL_SPEED),
    bots: LOCAL_BOTS !== '0',
    publishedVersion: LOCAL_UPDATE,
    log: (line) => console.log(line),
  });
}

export function welcome() {
  const lines = READY_ACCOUNTS.filter(({ note }) => note).map(({ name, note }) => `       ${name.padEnd(10)}${note}`);
  return [
    `\n  ➜  Accounts, all with the password ${READY_PASSWORD}:`,
    ...lines,
    '  ➜  Or log on with any mobile number, such as 13900001234: its code appears here.',
    '',
  ].join('\n');
}

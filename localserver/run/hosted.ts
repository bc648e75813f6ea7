/** The local servers as the Vite plug-in runs them. */
import type { Server } from 'node:http';
import { filesIn, filesInMemory } from '../files.ts';
import { READY_PASSWORD } from '../people/readyAccounts.ts';
import { readSwitches } from '../switches.ts';
import { serve } from './serve.ts';

export function host(http: Server, mode: string) {
  // A browser test neither reads nor spends the developer's own accounts.
  const files = mode === 'test' ? filesInMemory() : filesIn('.local');
  return serve(http, { ...readSwitches(process.env), files, log: (line) => console.log(line) });
}

export const welcome = () => `
  ➜  Log on as player1 with the password ${READY_PASSWORD}, or with any mobile number: its code appears here.
  ➜  To play against yourself, log on as player2 in a second window, which must be a private one.
  ➜  More accounts, and the switches: docs/local-server.md
`;

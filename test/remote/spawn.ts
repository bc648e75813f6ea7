/** Starts clients in processes of their own, for the client's singletons allow only one in each. */
import { fork } from 'node:child_process';
import { once } from 'node:events';
import { inject, onTestFinished } from 'vitest';
import type { Script } from './setup.ts';

export type Commands = Record<string, (...args: never[]) => unknown>;
export type Order = { id: number; name: string; args: unknown[] };
export type Answer = { id: number; result?: unknown; error?: string };

/** The commands of a script, as the test calls them. Arguments and results travel as plain data. */
type Remote<C extends Commands> = {
  [Name in keyof C]: (...args: Parameters<C[Name]>) => Promise<Awaited<ReturnType<C[Name]>>>;
};

/**
 * Runs a script of this folder that ends in `obey(commands)` against the local server at `host`, until the test is over:
 * `const client = spawnClient<typeof commands>('visitor', server.host); await client.logOn('player1')`.
 */
export function spawnClient<C extends Commands>(script: Script, host: string): Remote<C> {
  const child = fork(inject('clients')[script], [host], { execArgv: [], stdio: ['ignore', 'ignore', 'pipe', 'ipc'] });
  const waiting = new Map<number, (answer: Omit<Answer, 'id'>) => void>();
  let complaints = '';
  let count = 0;
  child.stderr?.on('data', (text) => (complaints += text));
  child.on('message', (answer: Answer) => waiting.get(answer.id)?.(answer));
  const ended = once(child, 'close').then(() => ({ error: `The client has ended. ${complaints}` }));
  onTestFinished(async () => {
    child.kill();
    await ended;
  });

  const answerTo = (id: number) =>
    Promise.race<Omit<Answer, 'id'>>([ended, new Promise((resolve) => waiting.set(id, resolve))]);
  // The script speaks first, once it listens.
  const started = answerTo(0);
  async function call(name: string, args: unknown[]) {
    const id = ++count;
    await started;
    if (child.connected) child.send({ id, name, args } satisfies Order);
    const { result, error } = await answerTo(id);
    waiting.delete(id);
    if (error) throw new Error(`${name}: ${error}`);
    return result;
  }
  const command = (name: string | symbol) =>
    typeof name === 'string' && name !== 'then' ? (...args: unknown[]) => call(name, args) : undefined;
  return new Proxy({} as Remote<C>, { get: (_, name) => command(name) });
}

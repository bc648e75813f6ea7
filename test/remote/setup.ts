/** Bundles the spawned clients, once for all tests of a run. */
import type { TestProject } from 'vitest/node';
import { bundle } from '../../tools/bundle.ts';

/**
 * The names double as file names and as the type `Script`, so a new script is entered only here.
 */
const SCRIPTS = ['landlord', 'mahjong', 'visitor'] as const;
export type Script = (typeof SCRIPTS)[number];

declare module 'vitest' {
  interface ProvidedContext {
    clients: Record<string, string>;
  }
}

export default async function setup(project: TestProject) {
  const bundles = await Promise.all(SCRIPTS.map((name) => bundle(`test/remote/${name}.ts`, { mode: 'test' })));
  // `Promise.all` keeps the order, so index i pairs each name with its own bundle.
  project.provide('clients', Object.fromEntries(SCRIPTS.map((name, i) => [name, bundles[i].file])));
  // Vitest calls this after the run.
  return () => Promise.all(bundles.map(({ discard }) => discard()));
}

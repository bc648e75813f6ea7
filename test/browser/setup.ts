/** Makes the one build that all browser tests of a run share. */
import type { TestProject } from 'vitest/node';
import { shareServers } from '../../localserver/run/plugin.ts';
import { buildSite, chromiumPath } from './site.ts';

declare module 'vitest' {
  interface ProvidedContext {
    site: string;
  }
}

export default async function setup(project: TestProject) {
  // The browser is unpacked at its first use, which several test files must not try at once.
  const [site, discardServers] = await Promise.all([
    buildSite(
      [
        'index.html',
        'test/browser/widgets.html',
        'test/browser/sound.html',
        'test/browser/gate.html',
        'test/browser/packetStore.html',
      ],
      'test',
    ),
    shareServers('test'),
    chromiumPath(),
  ]);
  project.provide('site', site.folder);
  return () => Promise.all([site.discard(), discardServers()]);
}

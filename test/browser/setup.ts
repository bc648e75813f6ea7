/** Makes the one build that all browser tests of a run share. */
import type { TestProject } from 'vitest/node';
import { shareServers } from '../../localserver/run/plugin.ts';
import { buildSite, launchBrowser } from './site.ts';

declare module 'vitest' {
  interface ProvidedContext {
    site: string;
  }
}

export default async function setup(project: TestProject) {
  // Unpacks the packaged browser once for all test files, or tells that there is none.
  // Playwright notes the stack at each call, and Vitest's reader of stacks breaks on the modules that it has cached.
  Reflect.deleteProperty(Error, 'prepareStackTrace');
  await (await launchBrowser()).close();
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
  ]);
  project.provide('site', site.folder);
  return () => Promise.all([site.discard(), discardServers()]);
}

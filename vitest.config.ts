import { availableParallelism } from 'node:os';
import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { PATIENCE_MS } from './test/patience.ts';

// As one file PixiJS loads in a quarter of the time.
const pixi = fileURLToPath(import.meta.resolve('pixi.js').replace('lib/index.mjs', 'dist/pixi.mjs'));
const plain = ['src/*/{common,logic}/**/*.test.ts', '{art,localserver}/**/*.test.ts'];
const browser = ['test/browser/**/*.test.ts'];

/** These play whole hands against running clocks. Started late, they would keep the run waiting. */
const LONG = /\/(\w+Hands|randomPlay|replay|staring|friendRoom|mahjongSeries)\.test\.ts$/;

class LongFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const rank = ({ moduleId }: TestSpecification) => (LONG.test(moduleId) ? 0 : 1);
    return (await super.sort(files)).sort((a, b) => rank(a) - rank(b));
  }
}

export default defineConfig({
  resolve: { alias: [{ find: /^pixi\.js(\/.+)?$/, replacement: pixi }] },
  test: {
    pool: 'vmThreads',
    // More than there are cores, for whoever plays spends much of the time waiting.
    maxWorkers: Math.floor(availableParallelism() * 1.25),
    sequence: { sequencer: LongFirst },
    silent: 'passed-only',
    testTimeout: 5 * PATIENCE_MS,
    hookTimeout: PATIENCE_MS,
    expect: { poll: { timeout: PATIENCE_MS, interval: 10 } },
    projects: [
      { extends: true, test: { name: 'rules', include: plain } },
      {
        extends: true,
        test: {
          name: 'client',
          include: ['{src,test}/**/*.test.ts'],
          exclude: [...plain, ...browser],
          setupFiles: ['test/headless.ts'],
        },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          include: browser,
          pool: 'forks',
          globalSetup: ['test/browser/setup.ts'],
        },
      },
    ],
  },
});

import { fileURLToPath } from 'node:url';
import { defineConfig } from 'vitest/config';

// As one file PixiJS loads in a quarter of the time.
const pixi = fileURLToPath(import.meta.resolve('pixi.js').replace('lib/index.mjs', 'dist/pixi.mjs'));
const plain = ['src/*/{common,logic}/**/*.test.ts', '{art,localserver}/**/*.test.ts'];
const browser = ['test/browser/**/*.test.ts'];

export default defineConfig({
  resolve: { alias: [{ find: /^pixi\.js(\/.+)?$/, replacement: pixi }] },
  test: {
    pool: 'vmThreads',
    silent: 'passed-only',
    testTimeout: 120_000,
    expect: { poll: { timeout: 10_000, interval: 10 } },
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
          testTimeout: 300_000,
          // A page draws in software, on several cores, against servers whose clocks run: so after the others, and few at once.
          sequence: { groupOrder: 1 },
          maxWorkers: 8,
        },
      },
    ],
  },
});

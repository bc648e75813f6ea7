import { availableParallelism } from 'node:os';
import { relative } from 'node:path';
import { fileURLToPath } from 'node:url';
import { defineConfig, type Plugin } from 'vitest/config';
import { BaseSequencer, type TestSpecification } from 'vitest/node';
import { PATIENCE_MS } from './test/patience.ts';

// As one file PixiJS loads in a quarter of the time.
const pixi = fileURLToPath(import.meta.resolve('pixi.js').replace('lib/index.mjs', 'dist/pixi.mjs'));
const plain = ['src/*/{common,logic}/**/*.test.ts', '{art,localserver,tools}/**/*.test.ts', 'test/floors.test.ts'];
const browser = ['test/browser/**/*.test.ts'];

/** These play whole hands against running clocks. Started late, they would keep the run waiting. */
const LONGEST = /\/(\w+Hands|staring|friendRoom|mahjongSeries|browser\/replay)\.test\.ts$/;
/** So would these, whose files are small and so come last. Beside the browsers they would hardly get on. */
const LONG =
  /\/(randomPlay|orders|spending|looks|editions|hostMenu|replay|replay\/\w+|mahjong\/(bot|series))\.test\.ts$/;

class LongFirst extends BaseSequencer {
  override async sort(files: TestSpecification[]) {
    const rank = ({ moduleId }: TestSpecification) =>
      [LONGEST, /\/test\/browser\//, LONG, /./].findIndex((kind) => kind.test(moduleId));
    return (await super.sort(files)).sort((a, b) => rank(a) - rank(b));
  }
}

/** In a test file's sandbox each use of a global is a call into Node, which costs loops a third of their time. */
const globalsAtHand: Plugin = {
  name: 'globals-at-hand',
  enforce: 'post',
  transform(code, id) {
    if (!/^(src|localserver)\b.+(?<!\.test)\.ts$/.test(relative('.', id))) return undefined;
    const names = 'Array, DataView, Infinity, Math, Number, Object, String, Symbol, Uint8Array, undefined';
    return { code: `const { ${names} } = globalThis; ${code}`, map: null };
  },
};

/** A module that finds others by their files is transformed anew: its kept form would not know a file that was added. */
const globsStayFresh: Plugin = {
  name: 'globs-stay-fresh',
  configureVitest({ experimental_defineCacheKeyGenerator: keyFor }) {
    keyFor(({ sourceCode }) => (sourceCode.includes('import.meta.glob') ? false : undefined));
  },
};

export default defineConfig({
  // In a Windows folder that was entered as `c:`, `vi.mock` would find no module.
  root: process.cwd().replace(/^[a-z]:/, (drive) => drive.toUpperCase()),
  plugins: [globalsAtHand, globsStayFresh],
  resolve: { alias: [{ find: /^pixi\.js(\/.+)?$/, replacement: pixi }] },
  test: {
    pool: 'vmThreads',
    // More than there are cores, for whoever plays spends much of the time waiting.
    maxWorkers: Math.floor(availableParallelism() * 1.25),
    sequence: { sequencer: LongFirst },
    silent: 'passed-only',
    // A newer Node has a `localStorage` of its own, and warns when the client looks for the browser's.
    execArgv: ['--disable-warning=ExperimentalWarning'],
    experimental: { fsModuleCache: true },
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
          globalSetup: ['test/remote/setup.ts'],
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

/** Bundles a script for Node. Where many processes run it, that costs a fraction of what Vite's runner does. */
import { randomUUID } from 'node:crypto';
import { resolve } from 'node:path';
import { build, type InlineConfig } from 'vite';
import { removeFolder } from './files.ts';

const output = { entryFileNames: 'main.mjs', codeSplitting: false, strictExecutionOrder: true };

export async function bundle(script: string, settings: Pick<InlineConfig, 'mode' | 'envDir'>) {
  // Beside the packages, which it imports.
  const outDir = resolve('node_modules/.cache/bundles', randomUUID());
  await build({
    ...settings,
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    // A package that stays outside runs first of all, and PixiJS needs the headless page before it.
    ssr: { noExternal: ['pixi.js'] },
    build: { ssr: script, outDir, rolldownOptions: { output } },
  });
  return { file: resolve(outDir, 'main.mjs'), discard: () => removeFolder(outDir) };
}

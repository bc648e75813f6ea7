/** Bundles a script for Node. Where many processes run it, that costs a fraction of what Vite's runner does. */
import { randomUUID } from 'node:crypto';
import { rm } from 'node:fs/promises';
import { resolve } from 'node:path';
import { build, type InlineConfig } from 'vite';

export async function bundle(script: string, settings: Pick<InlineConfig, 'mode' | 'envDir'>) {
  // Beside the packages, which it imports.
  const outDir = resolve('node_modules/.cache/bundles', randomUUID());
  await build({
    ...settings,
    configFile: false,
    publicDir: false,
    logLevel: 'error',
    build: { ssr: script, outDir, rolldownOptions: { output: { entryFileNames: 'main.mjs' } } },
  });
  return { file: resolve(outDir, 'main.mjs'), discard: () => rm(outDir, { recursive: true, force: true }) };
}

/** Cuts one web font. */
import { readFileSync } from 'node:fs';
import subsetFont from 'subset-font';
import { once } from '../src/engine/once.ts';
import { write } from './files.ts';
import { serve } from './workers.ts';

/**
 * By path, so that jobs which cut the same face can share one reading.
 */
const fonts = new Map<string, Promise<Buffer>>();

// The name was planned from face and signs.
serve(async ({ ttf, signs, file }: { ttf: string; signs: string; file: string }) =>
  write(
    file,
    await subsetFont(await once(fonts, ttf, async () => readFileSync(ttf)), signs, { targetFormat: 'woff2' }),
  ),
);

/** Cuts one web font. */
import { readFileSync } from 'node:fs';
import subsetFont from 'subset-font';
import { write } from './files.ts';
import { serve } from './workers.ts';

serve(async ({ ttf, signs, file }: { ttf: string; signs: string; file: string }) =>
  write(file, await subsetFont(readFileSync(ttf), signs, { targetFormat: 'woff2' })),
);

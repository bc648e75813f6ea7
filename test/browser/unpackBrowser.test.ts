/*
 * Lets two calls of `unpackBrowser` race over a tiny package in a temporary folder, where a run
 * that broke off has left half a program. Both must give the same path to the whole program.
 */
import { mkdir, mkdtemp, readdir, readFile, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { brotliCompressSync } from 'node:zlib';
import { expect, onTestFinished, test } from 'vitest';
import { removeFolder } from '../../tools/files.ts';
import { hasPackagedChromium } from './site.ts';
import { unpackBrowser } from './unpackBrowser.ts';

test.runIf(hasPackagedChromium())(
  'two runs at once, after one that ended in the middle, share a whole browser',
  async () => {
    const folder = await mkdtemp(join(tmpdir(), 'browser-'));
    onTestFinished(() => removeFolder(folder));
    await mkdir(join(folder, 'bin'));
    await writeFile(join(folder, 'bin/chromium.br'), brotliCompressSync('whole'));
    // 1024 zero bytes are the two empty blocks that end a tar archive, so this one is valid and
    // holds nothing.
    await writeFile(join(folder, 'bin/swiftshader.tar.br'), brotliCompressSync(Buffer.alloc(1024)));
    await mkdir(join(folder, 'unpacking/run-1'), { recursive: true });
    await writeFile(join(folder, 'unpacking/run-1/chromium'), 'wh');

    // As the benches do.
    process.env = { ...process.env };
    const [program, same] = await Promise.all([unpackBrowser(folder), unpackBrowser(folder)]);
    expect(same).toBe(program);
    expect(await readFile(program, 'utf8')).toBe('whole');
    // The leftover goes with the rest of `unpacking`, which is removed whole.
    expect(await readdir(folder)).toEqual(['bin', 'unpacked']);
  },
);

/*
 * Runs the hot update against a simulated Android host and checks how it ends and which files are
 * left. Each test takes a device with its served pages and a log of requests, simulates the host
 * on it, and only then builds an updater, since that comes from the current platform. A served
 * manifest plays the published version, while a text handed to the updater plays the one built
 * into the application. Changing the pages between two calls on one updater shows what a retry
 * keeps.
 */
import { createHash } from 'node:crypto';
import { expect, test, vi } from 'vitest';
import { useDevice } from '../../test/fixtures/simulatedHost.ts';
import { platform, type UpdateEvent, type Updater } from './index.ts';
import { simulate } from './simulated/index.ts';
import type { Files } from './types.ts';

/**
 * The size counts characters, which equals the bytes only for ASCII contents such as those used
 * here.
 */
function manifest(version: string, contents: Record<string, string>) {
  const entry = (text: string) => ({ sha256: createHash('sha256').update(text).digest('hex'), size: text.length });
  const files = Object.fromEntries(Object.entries(contents).map(([name, text]) => [name, entry(text)]));
  return JSON.stringify({ version, manifestUrl: '/manifest', packageUrl: '/package/', files });
}

const builtIn = manifest('1', { same: 'same', 'src/main.js': 'old' });

/**
 * Loading the local manifest may already remove files of an older download, so calling this has an
 * effect on the device.
 */
function updaterOf(local: string, allowsHttp = true) {
  const storagePath = `${platform.files.writablePath}remote-asset`;
  const updater = platform.createUpdater?.({
    storagePath,
    // Versions are compared as numbers here: '1' against '2' gives -1, which means older.
    compare: (a, b) => +a - +b,
    concurrency: 2,
    allowsHttp,
  }) as Updater;
  const events: UpdateEvent[] = [];
  updater.listener = (event) => events.push(event);
  updater.loadLocalManifest(local);
  // An update sends its progress first and its result last, so the last event tells the ending.
  const ending = async (step: 'check' | 'update') => {
    await updater[step]();
    return events.at(-1)?.type;
  };
  return { updater, events, ending };
}

// Null leaves the manifest's address without a page, so the download fails. The manifest with
// `../` in a file name is well formed, but that name leaves the download folder, and so the whole
// manifest is refused.
test.each([
  ['noLocalManifest', '', builtIn],
  ['manifestDownloadFailed', builtIn, null],
  ['manifestUnreadable', builtIn, '<!doctype html>'],
  ['manifestUnreadable', builtIn, manifest('2', { '../databases/store.db': 'x' })],
  ['upToDate', builtIn, builtIn],
  ['newVersion', builtIn, manifest('2', {})],
])('a check ends with %s', async (expected, local, published) => {
  const { device, pages } = await useDevice();
  await simulate('android', device);
  if (published) pages.set('/manifest', published);
  expect(await updaterOf(local).ending('check')).toBe(expected);
});

test('outside the local build, no manifest is fetched without https', async () => {
  const { device, pages, received } = await useDevice();
  await simulate('android', device);
  pages.set('/manifest', manifest('2', {}));
  expect(await updaterOf(builtIn, false).ending('check')).toBe('manifestDownloadFailed');
  // The address is judged before anything is sent, so the log has to be empty and not merely the
  // result a failure.
  expect(received).toEqual([]);
});

test('a forged file spoils the update; a retry fetches only that one, and the restart runs on the new files', async () => {
  const { device, pages, received } = await useDevice();
  await simulate('android', device);
  pages.set('/manifest', manifest('2', { same: 'same', 'src/main.js': 'new', added: 'added' }));
  // No page is served for `same`: its digest equals the local one, so it must not be requested.
  pages.set('/package/src/main.js', 'forged').set('/package/added', 'added');
  const { updater, events, ending } = updaterOf(builtIn);
  expect(await ending('update')).toBe('failed');
  // This file arrived intact, yet it is held only in memory until all changed files are verified.
  expect(platform.files.exists(`${updater.searchPaths[0]}added`)).toBe(false);

  pages.set('/package/src/main.js', 'new');
  // Emptied so that the next check sees the retry's requests alone. The manifest is fetched anew,
  // but `added` is taken from memory.
  received.length = 0;
  expect(await ending('update')).toBe('finished');
  expect(received.map(({ path }) => path)).toEqual(['/manifest', '/package/src/main.js']);
  // The event before the ending is the last progress. A file kept from the first attempt counts
  // too: 'new' and 'added' make 3 + 5 = 8 bytes.
  expect(events.at(-2)).toEqual({ type: 'progress', files: 2, totalFiles: 2, bytes: 8, totalBytes: 8 });

  platform.storage.set('HotUpdateSearchPaths', JSON.stringify(updater.searchPaths));
  // Simulating again on the same device plays a restart. The relative path below then has to lead
  // to the downloaded file.
  await simulate('android', device);
  expect(new TextDecoder().decode(platform.files.read('src/main.js') ?? undefined)).toBe('new');
  // The built-in manifest is still version 1, so this ending shows that the downloaded manifest of
  // version 2 was taken as the local one.
  expect(await updaterOf(builtIn).ending('check')).toBe('upToDate');
});

test('where the storage fills up during an update, the files before it stay in use', async () => {
  const { device, pages } = await useDevice();
  await simulate('android', device);
  const { updater, ending } = updaterOf(builtIn);
  const inUse = () =>
    ['src/main.js', 'added'].map((name) => {
      // A missing file reads as null and stays null in the result, which tells it apart from an
      // empty one.
      const bytes = platform.files.read(updater.searchPaths[0] + name);
      return bytes && new TextDecoder().decode(bytes);
    });
  pages.set('/manifest', manifest('2', { 'src/main.js': 'new' })).set('/package/src/main.js', 'new');
  await ending('update');

  pages.set('/manifest', manifest('3', { 'src/main.js': 'newest', added: 'added' }));
  pages.set('/package/src/main.js', 'newest').set('/package/added', 'added');
  const { write } = platform.files;
  // The updater writes its manifest last, so refusing `.json` fails the update after both files
  // are already replaced. The old `src/main.js` must then be written back, and `added`, which had
  // no earlier version, must be gone.
  const full = vi.spyOn(platform.files, 'write').mockImplementation(function (this: Files, path, bytes) {
    return !path.endsWith('.json') && write.call(this, path, bytes);
  });
  expect([await ending('update'), inUse()]).toEqual(['failed', ['new', null]]);
  full.mockRestore();
  // With writing restored, the same updater succeeds with the verified files it still holds.
  expect([await ending('update'), inUse()]).toEqual(['finished', ['newest', 'added']]);
});

test('a newer application is not shadowed by the files that an older one downloaded', async () => {
  const { device, pages } = await useDevice();
  await simulate('android', device);
  pages.set('/manifest', manifest('2', { 'src/main.js': 'new' })).set('/package/src/main.js', 'new');
  const { updater, ending } = updaterOf(builtIn);
  await ending('update');
  const downloaded = `${updater.searchPaths[0]}src/main.js`;
  expect(platform.files.exists(downloaded)).toBe(true);

  // Creating the updater is enough: version 3 built in is newer than the downloaded version 2, so
  // loading it removes the files which that download's manifest names.
  updaterOf(manifest('3', { 'src/main.js': 'newest' }));
  expect(platform.files.exists(downloaded)).toBe(false);
});

/*
 * Checks that `Accounts` keeps wealth and saved files whole through refused bookings, restarts, a
 * full disk and damaged files. Each test opens `Accounts` on a folder or on files in memory,
 * changes something, and opens it again on the same files to see what was kept. Saves wait for a
 * timer, so a test must flush, close or advance fake time before it reopens.
 */
import { mkdirSync, mkdtempSync, readdirSync, symlinkSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, onTestFinished, test, vi } from 'vitest';
import { removeFolder } from '../../tools/files.ts';
import { filesIn, filesInMemory } from '../files.ts';
import { Accounts, newAccount } from './accounts.ts';

test('bookings are all or nothing, and are there again when the folder is opened anew', () => {
  const folder = mkdtempSync(join(tmpdir(), 'accounts-'));
  onTestFinished(() => removeFolder(folder));
  const noticed: number[] = [];
  const open = () => new Accounts(filesIn(join(folder, 'local')), ({ gold }) => noticed.push(gold), 0);

  const accounts = open();
  const account = accounts.create({ nickname: '阿宝', gold: 100, diamonds: 1 });
  // The first would leave -1 diamonds, so its 5 gold are not booked either; 100.5 and NaN are no
  // whole numbers. The last leaves exactly 0 gold, which is allowed.
  const bookings = [{ gold: 5, diamonds: -2 }, { gold: 0.5 }, { gold: Number.NaN }, { gold: -100, diamonds: 1 }];
  expect(bookings.map((amounts) => accounts.book(account, amounts))).toEqual([false, false, false, true]);
  expect({ noticed, diamonds: account.diamonds }).toEqual({ noticed: [0], diamonds: 2 });
  accounts.flush();

  expect(open().byId(account.id)).toEqual(account);
  // The file does exist at this path, as the reopening has just shown, but a name that leads into
  // a subfolder is not read.
  expect(filesIn(folder).read('local/accounts.json')).toBeUndefined();
});

test('no account is overwritten: not after a gap in the ids, and not by a server that has stopped', () => {
  const files = filesInMemory();
  // Id 100001 stays free. New ids follow the highest one loaded, so the accounts created next
  // cannot land on 100002.
  files.write('accounts.json', Buffer.from(JSON.stringify([newAccount(100_002, { name: 'kept', gold: 7 })])));
  const open = () => new Accounts(files, () => {}, 0);
  const stopped = open();
  stopped.close();

  const next = open();
  next.create({ name: 'later' });
  next.flush();
  // After `close` no save is scheduled, so the flush below finds nothing pending and leaves the
  // file with `later` in it.
  stopped.create();
  stopped.flush();
  expect(['kept', 'later'].map((name) => open().byName(name)?.gold)).toEqual([7, 60_000]);
});

test('a write that the disk refuses is told of once and made up for, and the last one ends no server', () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const disk = filesInMemory();
  let isFull = true;
  const write = (name: string, content: Buffer) => {
    if (isFull) throw new Error('ENOSPC');
    disk.write(name, content);
  };
  const report = vi.fn();
  const accounts = new Accounts({ ...disk, write }, () => {}, 0, report);
  accounts.create({ name: 'patient' });
  // The first write fails after 200 ms and is retried every 10 seconds, so several failures must
  // make one report.
  vi.advanceTimersByTime(60_000);
  expect(report.mock.calls).toEqual([[expect.stringContaining('ENOSPC')]]);
  isFull = false;
  vi.advanceTimersByTime(60_000);
  expect(new Accounts(disk, () => {}, 0).byName('patient')).toBeDefined();

  isFull = true;
  accounts.create();
  // The successful write has reset the reporting, so this failure is told again; being closed, it
  // sets no retry timer.
  accounts.close();
  expect({ told: report.mock.calls.length, waiting: vi.getTimerCount() }).toEqual({ told: 2, waiting: 0 });
});

test.each(['[{"id":100001,', 'null', '{}'])('a damaged file is named, and left as it is: %s', (damaged) => {
  const files = filesInMemory();
  files.write('accounts.json', Buffer.from(damaged));
  expect(() => new Accounts(files, () => {}, 0)).toThrow('accounts.json');
  expect(`${files.read('accounts.json')}`).toBe(damaged);
});

test('a refused write leaves nothing beside the files', () => {
  const folder = mkdtempSync(join(tmpdir(), 'uploads-'));
  onTestFinished(() => removeFolder(folder));
  mkdirSync(join(folder, 'face.jpg'));
  expect(() => filesIn(folder).write('face.jpg', Buffer.from('a face'))).toThrow();
  expect(readdirSync(folder)).toEqual(['face.jpg']);
});

// Windows lets not everybody make a link.
test.skipIf(process.platform === 'win32')('accounts out of reach are named, and never taken for missing ones', () => {
  const folder = mkdtempSync(join(tmpdir(), 'accounts-'));
  onTestFinished(() => removeFolder(folder));
  // A link to itself cannot be resolved. Were that taken for a missing file, the server would
  // start with an empty list and later save over the accounts.
  symlinkSync('accounts.json', join(folder, 'accounts.json'));
  expect(() => new Accounts(filesIn(folder), () => {}, 0)).toThrow('accounts.json cannot be read');
});

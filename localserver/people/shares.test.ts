/*
 * Checks that shares survive being written and read back, with an account share and a world share
 * declared once for the whole module. Each test opens `Accounts` several times over one in-memory
 * folder, so every opening acts as a new start that finds what the last one left.
 */
import { expect, test } from 'vitest';
import { filesInMemory } from '../files.ts';
import { Accounts, newAccount } from './accounts.ts';
import { accountShare, worldShare } from './shares.ts';

const petsOf = accountShare('test pets', ({ nickname }) => ({ names: [`${nickname}的猫`], fed: 0 }));
const shelterOf = worldShare('test shelter', () => ({ cats: 3 }));

/**
 * `saved` is written before the first opening, and the returned function reuses the same `files`.
 */
function folder(saved?: unknown) {
  const files = filesInMemory();
  if (saved) files.write('accounts.json', Buffer.from(JSON.stringify(saved)));
  return () => new Accounts(files, () => {}, 0);
}

test('the shares of accounts, of played people and of the world are written with a booking', () => {
  const open = folder();
  const before = open();
  const [bot] = before.troupe('regulars');
  petsOf(before.ready('player2')).fed = 1;
  petsOf(bot).fed = 2;
  shelterOf(before).cats -= 1;
  // One booking must also write the changes to player2's share and the shelter, made in place
  // beforehand. It empties the bot's purse, yet the last opening expects gold there again, beside
  // the kept `fed` of 2.
  before.book(bot, { gold: -bot.gold });
  before.close();
  // A run that never asks for them must not lose them.
  const between = open();
  between.save();
  between.close();

  const after = open();
  const [again] = after.troupe('regulars');
  const fed = [after.ready('player1'), after.ready('player2'), again].map((account) => petsOf(account).fed);
  expect({ fed, shelter: shelterOf(after), hasGold: again.gold > 0 }).toEqual({
    fed: [0, 1, 2],
    shelter: { cats: 2 },
    hasGold: true,
  });
});

test('a file from before a family, or before a member of its share, is seeded once and loads whole', () => {
  // Without the `shares` key, the first account looks like one from an older file. The second has
  // the share but lacks `fed`.
  const { shares: _, ...old } = newAccount(100_001, { name: 'player1', gold: 7 });
  const open = folder([old, newAccount(100_002, { name: 'player2', shares: { 'test pets': { names: [] } } })]);
  // Were the seed run at both starts, '旺财' would be in the list twice.
  for (let start = 0; start < 2; start += 1) {
    const accounts = open();
    accounts.seedOnce('pets', () => petsOf(accounts.ready('player1')).names.push('旺财'));
    accounts.close();
  }
  const accounts = open();
  const [first, second] = [accounts.ready('player1'), accounts.ready('player2')];
  expect({ gold: first.gold, names: petsOf(first).names }).toEqual({ gold: 7, names: ['玩家100001的猫', '旺财'] });
  // The saved empty list wins over the fresh one with its cat, while the absent `fed` comes from
  // the fresh record.
  expect(petsOf(second)).toEqual({ names: [], fed: 0 });
});

test('two shares cannot have one name', () => {
  // Account and world shares draw on one set of names, and `petsOf` has already taken this one.
  expect(() => worldShare('test pets', () => ({}))).toThrow('test pets');
});

/*
 * Runs the nickname request of the profile service directly, without a server, and compares the
 * account before and after it. `edit` makes a new world for each call, so no case sees the changes
 * of another. Two tests cover granted edits, with the fee and without; the table covers the
 * refusals, which must leave everything as it was.
 */
import { expect, test } from 'vitest';
import { aboutOf } from '../friends/people.ts';
import { nicknameOf } from '../people/nicknames.ts';
import type { ReadyName } from '../people/readyAccounts.ts';
import { base64 } from '../texts.ts';
import { createWorld } from '../world.ts';
import { service } from './profile.ts';

function edit(name: ReadyName, values: Record<string, string>, gold?: number) {
  const world = createWorld({ speed: 0 });
  const account = world.accounts.ready(name);
  account.gold = gold ?? account.gold;
  // Each call copies the values, so `before` does not follow later changes. `shares` is blanked,
  // and what `aboutOf` gives is laid flat beside the account's own fields.
  const state = () => ({ ...account, shares: undefined, ...aboutOf(account) });
  const before = state();
  // The case's values come last and override the defaults. "utf8nick" follows the nickname unless
  // a case sets it, which is how the two names come to differ.
  const params = new URLSearchParams({
    utf8nick: base64(values.nickname ?? ''),
    gender: '0',
    signature: '你好',
    ...values,
  });
  const call = { params, account, nextLogIn: async () => account, afterReply() {} };
  return { reply: service(world).relay?.['/game/editnickname'](call), before, after: state() };
}

test('a nickname costs 1000 gold, and the rest comes with it', () => {
  const { reply, before, after } = edit('player1', { nickname: '新名字7' });
  expect(reply).toMatchObject({ rescode: 0 });
  expect(after).toEqual({ ...before, nickname: '新名字7', gender: 0, signature: '你好', gold: before.gold - 1000 });
});

// The purse is emptied on purpose: with 0 gold any real renaming would end in 1102.
test('the name that one has is free, for a client that has missed the answer asks again', () => {
  const { nickname } = createWorld({ speed: 0 }).accounts.ready('player1');
  const { reply, before, after } = edit('player1', { nickname }, 0);
  expect(reply).toMatchObject({ rescode: 0 });
  expect(after).toEqual({ ...before, gender: 0, signature: '你好' });
});

// After title and code, each row holds the arguments of `edit`. Several sit just past a limit: 999
// gold against a fee of 1000, eleven signs against ten, 31 against 30.
test.each<[string, number, ...Parameters<typeof edit>]>([
  ['no member', 1101, 'player3', { nickname: '新名字' }],
  ['too little gold', 1102, 'player1', { nickname: '新名字' }, 999],
  ['a blank', 1103, 'player1', { nickname: '新 名字' }],
  ['eleven signs', 1103, 'player1', { nickname: '一二三四五六七八九十一' }],
  ['two different names', 1104, 'player1', { nickname: '新名字', utf8nick: base64('另一个') }],
  ["a player's name", 1105, 'player1', { nickname: '桂花糕' }],
  ["a bot's name", 1105, 'player1', { nickname: nicknameOf(1500) }],
  ['a third gender', 1106, 'player1', { nickname: '新名字', gender: '2' }],
  ['a long signature', 1107, 'player1', { nickname: '新名字', signature: '长'.repeat(31) }],
])('%s is refused, and changes nothing', (_, rescode, ...request) => {
  const { reply, before, after } = edit(...request);
  expect(reply).toMatchObject({ rescode });
  expect(after).toEqual(before);
});

/*
 * Checks the text formats of friend rooms without a lobby: rule records as exact JSON, the game
 * that a room number names, the gold needed to open a table, and a bill. The records are compared
 * as strings, so the order of their keys counts as well as their values.
 */
import { expect, test } from 'vitest';
import { billText } from '../../Public/bill/billText.ts';
import { friendRuleText, goldToOpen, kindOfRoomNumber, roomNumberIn } from './formats.ts';

// Some choices are overruled on purpose: `bkd` 1 is written as 0 beside `mj` 11, `pjyf` 1 as 0
// beside `sjrs` 2, and `df` 5 as 1 in form 298's kind 110, but not in form 205's.
test.each([
  [
    298,
    298,
    { mj: 11, style: 1, que: 2, bkd: 1, fd: 32, js: 8, base: 5 },
    '{"que":2,"bkd":0,"fd":32,"js":8,"feetype":1,"base":5,"limit":0,"pwd":3,"style":1,"mj":11}',
  ],
  [298, 110, { df: 5, fd: 8, jpq: 1 }, '{"limit":15000,"df":1,"fd":8,"jpq":1,"pwd":5,"feetype":1}'],
  [205, 110, { df: 5, js: 4, jpq: 0 }, '{"limit":15000,"js":4,"jpq":0,"df":5,"pwd":5,"feetype":1}'],
  [
    205,
    108,
    { pjyf: 1, sjrs: 2, js: 4, df: 2 },
    '{"bwa":0,"jpq":0,"pjyf":0,"syfb":0,"wjcg":0,"sjrs":2,"jl":0,"js":4,"zs":0,"df":2,"pwd":3,"feetype":1}',
  ],
])('form %i writes the rule of kind %i', (form, kind, choices, text) => {
  expect(friendRuleText(form, kind, choices)).toBe(text);
});

test('a room number names its game by the edition, and ends an invitation', () => {
  // Tries each leading digit from 0 to 9, since the first digit alone decides the game.
  const kindsIn = (edition: number) =>
    Array.from({ length: 10 }, (_, digit) => kindOfRoomNumber(edition, `${digit}12345`));
  expect({ 298: kindsIn(298), 299: kindsIn(299), 205: kindsIn(205) }).toEqual({
    298: [121, 298, 106, 298, 106, 110, undefined, undefined, 212, 119],
    299: [121, 299, 106, 299, 106, 110, 199, 197, 212, 119],
    205: [121, 108, 205, 108, 205, 110, 102, 115, 212, 119],
  });
  expect(['123456', '298.12.5001.3.1.2.123456', '106.1.100001.3.1.2', '106.1.5.3.1.2.'].map(roomNumberIn)).toEqual([
    '123456',
    '123456',
    undefined,
    undefined,
  ]);
});

// Without fee digits eight hands cost 4 diamonds: 4 * 5000 + 2 * 2000 = 24000. Kind 106 counts
// `df` and not `base`: 2 * 5000 + 5 * 2000 = 20000.
test.each([
  [298, { js: 8, feetype: 2, base: 2 }, undefined, 24_000],
  [298, { js: 4, feetype: 2, base: 2 }, '12', 9000],
  [106, { js: 8, feetype: 2, base: 2, df: 5 }, '12', 20_000],
  [106, { feetype: 1 }, '12', 0],
])('the gold to open kind %i with %j and the fee digits %s', (kind, rule, digits, gold) => {
  expect(goldToOpen(kind, rule, digits, 2000)).toBe(gold);
});

test('a bill as text', () => {
  expect(billText('斗地主', new Date(2024, 2, 5, 9, 7, 4), ['甲', '乙'], [0, -3])).toBe(
    '斗地主:\n2024-3-5 9:07:4\n[甲]: +0\n[乙]: -3',
  );
});

/** What a page of a create-room form is made of, and the rows that several pages have. */
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { asWhole, type JsonObject } from '../../base/text/json.ts';
import { type Choices, feeOf } from './formats.ts';

type Of<Result> = (choices: Choices) => Result;

export interface Option {
  /** Of its node. */
  name: string;
  key: string;
  /** What it sets its key to. Without one it is a switch between 0 and 1. */
  value?: number;
  text: string | ((choices: Choices, kind: number) => string);
  when?: Of<boolean>;
  /** What its question mark tells. */
  help?: Of<string>;
  forMembers?: boolean;
}

export interface Row {
  title: string;
  options: Option[];
  /** Options to the row's width; four unless given. */
  columns?: number;
  when?: Of<boolean>;
}

export interface Page {
  usual: Choices;
  rows: Row[];
  /** The line under the rows. */
  note?: Of<string>;
  /** What else changes when a key has been chosen. */
  follow?(choices: Choices, key: string): Choices;
  /** The choices that a stored record brings back. */
  restored(record: JsonObject, choices: Choices): Choices;
}

export const oneOf = (key: string, values: number[], text: (value: number) => string): Option[] =>
  values.map((value) => ({ name: `${key}_${value}`, key, value, text: text(value) }));

export const onOrOff = (key: string, text: string, more: Partial<Option> = {}): Option => ({
  name: key,
  key,
  text,
  ...more,
});

export const NO_COUNTER = onOrOff('jpq', '禁用记牌器', { forMembers: true });
export const BASES = [1, 2, 5];
export const baseOptions = (key: string) => oneOf(key, BASES, (base) => `${base}分`);
export const playerOptions = (key: string, counts: number[]) => oneOf(key, counts, (count) => `${'  二三四'[count]}人`);
function handsText(hands: number, kind: number) {
  const fee = feeOf(g_the_global_data.m_MapGameDiamondFee.find(kind), hands);
  return fee ? `${hands}局（${fee}钻石）` : `${hands}局`;
}

/** With what they cost. A match sets the number of its hands itself. */
export const HANDS: Row = {
  title: '局数',
  options: [4, 8].map((hands) => ({
    name: `js_${hands}`,
    key: 'js',
    value: hands,
    text: (_, kind) => handsText(hands, kind),
  })),
  columns: 2,
  when: ({ match }) => !match,
};

/** The stored number, `absent` for none; `otherwise` where it is not one of those on offer. */
export function stored(value: unknown, offered: readonly number[], absent: number, otherwise: number | undefined) {
  const number = asWhole(value) ?? absent;
  return offered.includes(number) ? number : otherwise;
}

export const storedHands = (record: JsonObject, { js }: Choices) => stored(record.js, [4, 8], 4, js);
export const storedSwitch = (value: unknown) => (asWhole(value) ? 1 : 0);

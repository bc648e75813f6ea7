/** The texts by which players and servers speak of a friend room: its rule record and its number. */
import { asNumber, type JsonObject } from '../../base/text/json.ts';
import { gamesOf } from '../../base/vocabulary/editions.ts';
import { gameOf, games } from '../../base/vocabulary/games.ts';
import { CORVALE, ELMSBY } from '../../Public/edition.ts';

/** Chosen numbers, by the keys of a rule record. */
export type Choices = Partial<Record<string, number>>;

export const CMJ = 10;
export const MMJ = 11;
export const FEE_GOLD = 2;
export const ROOM_NUMBER_LENGTH = 6;

interface RuleRecord {
  /** In the order in which they are written. */
  keys: string;
  /** What holds whatever has been chosen. */
  fixed?(choices: Choices): Choices;
}

const HOME_MAHJONG: RuleRecord = {
  keys: 'que bkd fd js feetype base limit pwd style mj',
  fixed: ({ mj, bkd }) => ({ limit: 0, bkd: mj === MMJ ? 0 : bkd }),
};

/** By form and kind. */
const RECORDS: Partial<Record<number, Partial<Record<number, RuleRecord>>>> = {
  298: {
    298: HOME_MAHJONG,
    299: HOME_MAHJONG,
    106: { keys: 'df fd jpq js pwd feetype' },
    110: { keys: 'limit df fd jpq js pwd feetype', fixed: () => ({ limit: 15_000, df: 1 }) },
  },
  205: {
    205: { keys: 'cz wf zm js df pwd style feetype' },
    212: { keys: 'ma js df pwd playcount feetype' },
    108: {
      keys: 'bwa jpq pjyf syfb wjcg sjrs jl js zs df pwd feetype',
      fixed: ({ sjrs, pjyf }) => ({ jl: 0, zs: 0, pjyf: sjrs === 2 ? 0 : pjyf }),
    },
    102: { keys: 'js jpq df pwd feetype' },
    110: { keys: 'limit js jpq df pwd feetype', fixed: () => ({ limit: 15_000 }) },
  },
};

/** Empty for a kind that the form does not make. A match has no `js`. */
export function friendRuleText(form: number, kind: number, choices: Choices) {
  const record = RECORDS[form]?.[kind];
  if (!record) return '';
  const values: Choices = { ...choices, ...record.fixed?.(choices), pwd: gameOf(kind)?.digits?.[0], feetype: 1 };
  const entries = record.keys.split(' ').map((key) => [key, key === 'js' ? values.js : (values[key] ?? 0)]);
  return JSON.stringify(Object.fromEntries(entries));
}

/** The edition's own game comes first. A digit that no other game uses names its game in every edition. */
export function kindOfRoomNumber(edition: number, number: string) {
  const named = games.filter(({ digits }) => digits?.includes(Number(number[0])));
  const own = named.find(({ kind }) => gamesOf(edition).some((game) => game.kind === kind));
  return (own ?? (named.length === 1 ? named[0] : undefined))?.kind;
}

/** Of a room number, or of an invitation that ends in one. */
export function roomNumberIn(joinText: string) {
  const last = joinText.length === ROOM_NUMBER_LENGTH ? joinText : joinText.slice(joinText.lastIndexOf('.') + 1);
  return last.length === ROOM_NUMBER_LENGTH ? last : undefined;
}

export const isGoldNumber = (number: string) => Number(number[2]) % 2 === 1;

export const GOLD_A_DIAMOND = 5000;

const feeColumn = (hands: unknown) => (asNumber(hands) === 8 ? 1 : 0);

/** In diamonds; nothing where the configuration names no fee for the kind. */
export const feeOf = (feeDigits: string | null, hands: number) => asNumber(feeDigits?.[feeColumn(hands)]);

/** The fee and the gold to sit down with; 0 for a table that is not paid in gold. */
export function goldToOpen(kind: number, rule: JsonObject, feeDigits: string | undefined, baseMul: number) {
  if (asNumber(rule.feetype) !== FEE_GOLD) return 0;
  const base = asNumber(kind === CORVALE || kind === ELMSBY ? rule.base : rule.df) ?? 1;
  const column = feeColumn(rule.js);
  const diamonds = asNumber(feeDigits?.[column]) ?? 2 * (column + 1);
  return diamonds * GOLD_A_DIAMOND + base * baseMul;
}

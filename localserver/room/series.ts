/** The series of hands that is played at a friend table, under the rule that its owner chose. */
import { type JsonObject, parseObject } from '../../src/base/text/json.ts';
import { gameOf } from '../../src/base/vocabulary/games.ts';
import type { Wealth } from '../people/accounts.ts';
import { chairsOf, type RoomInfo } from './rooms.ts';

const FOR_SCORE = 1;
const FOR_GOLD = 2;
/** A series that is played for gold asks this much for each point of its base. */
const GOLD_PER_BASE = 2000;

export type Ending = 'played' | 'dissolved' | 'deserted';

export class Series {
  readonly length: number;
  readonly base: number;
  readonly feeType: number;
  /** Six digits. */
  readonly number: string;
  /** By chair. */
  readonly totals: number[];
  /** Why it is over. */
  ending: Ending | undefined;
  /** What its owner has paid. */
  fee: Partial<Wealth> | undefined;
  private readonly rule: JsonObject;

  /** `key` is when it was opened, in seconds; `serial` makes the last three digits of its number. */
  constructor(
    readonly room: RoomInfo,
    public owner: number,
    ruleText: string,
    readonly key: number,
    serial: number,
  ) {
    this.rule = parseObject(ruleText) ?? {};
    this.length = this.option('js', 4, 16);
    this.base = this.option('df', this.option('base', 1, 100), 100);
    this.feeType = this.option('feetype', FOR_SCORE, FOR_GOLD);
    this.number = `${gameOf(room.kind)?.digits?.[0]}${room.id % 10}${+this.isForGold}${String(serial).padStart(3, '0')}`;
    this.totals = new Array(chairsOf(room)).fill(0);
  }

  get isOver() {
    return this.ending !== undefined;
  }

  get isForGold() {
    return this.feeType === FOR_GOLD;
  }

  get minGold() {
    return this.isForGold ? this.base * GOLD_PER_BASE : 0;
  }

  /** A whole number from `least` to `most`; whatever else the rule holds there counts as not given. */
  option(key: string, fallback: number, most: number, least = 1) {
    const value = this.rule[key];
    return typeof value === 'number' && Number.isInteger(value) && value >= least && value <= most ? value : fallback;
  }
}

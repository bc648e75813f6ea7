/** Who owes whom what in a hand, counted in bases, and what was really paid. */
import { type FanMask, maskOf, withFans } from '../../../src/mahjong/common/fanMask.ts';
import { perChair } from '../../../src/mahjong/common/GameData.ts';
import type { Hand } from './hand.ts';
import { factorOf, hasThreeSuits, multipleOf, waitsOf } from './judge.ts';
import { Lack } from './rules.ts';

export interface Debt {
  receiver: number;
  payer: number;
  bases: number;
}

/** For a win, or for a check at the wall's end. */
interface WinDebt extends Debt {
  mask: FanMask;
  multiple: number;
  payerFactor: number;
}

export const balances = (debts: readonly Debt[]) =>
  perChair((chair) =>
    debts.reduce((sum, { receiver, payer, bases }) => sum + bases * (+(chair === receiver) - +(chair === payer)), 0),
  );

export function winDebt({ seats, rules }: Hand, receiver: number, payer: number, mask: FanMask): WinDebt {
  const multiple = multipleOf(mask, rules);
  const payerFactor = factorOf(seats[payer]);
  return { receiver, payer, mask, multiple, payerFactor, bases: multiple * factorOf(seats[receiver]) * payerFactor };
}

/** At the wall's end the unready pay the ready, and a flower pig pays all who are none. */
export function checks(hand: Hand) {
  const { seats, rules, stillIn } = hand;
  const isPig = (chair: number) => rules.lack === Lack.always && hasThreeSuits(seats[chair]);
  const bestWaits = seats.map((seat) =>
    waitsOf(seat, rules)
      .map(({ mask }) => withFans(mask, 'HT_HU_CHAJIAO'))
      .sort((a, b) => multipleOf(b, rules) - multipleOf(a, rules))
      .at(0),
  );
  const unready = stillIn.filter((chair) => !bestWaits[chair]);
  return unready.flatMap((payer) =>
    stillIn.flatMap((receiver) => {
      const wait = bestWaits[receiver];
      const mask = isPig(payer) && !isPig(receiver) ? withFans(wait ?? maskOf(), 'HT_HU_CHAHUAZHU') : wait;
      return mask ? winDebt(hand, receiver, payer, mask) : [];
    }),
  );
}

export class Ledger {
  readonly wins: WinDebt[] = [];
  readonly kongs: Debt[] = [];
  /** By chair. It falls short of the debts where a purse ran out. */
  readonly gold = perChair(() => 0);

  /** The fans for which the receiver was paid: by this payer if that is so, else by anybody. */
  maskOf(receiver: number, payer?: number) {
    const own = this.wins.filter((debt) => debt.receiver === receiver);
    const union = (all: FanMask, { mask }: WinDebt) => ({
      high: (all.high | mask.high) >>> 0,
      low: (all.low | mask.low) >>> 0,
    });
    return own.find((debt) => debt.payer === payer)?.mask ?? own.reduce(union, maskOf());
  }

  between(receiver: number, payer: number) {
    return this.wins.find((debt) => debt.receiver === receiver && debt.payer === payer);
  }
}

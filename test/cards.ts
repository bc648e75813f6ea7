/** Cards written as players say them: "333 T J Q K A 2 w W", where T is the ten and w and W are the jokers. */
import { getCardSize } from '../src/landlord3/logic/cards.ts';

const SIGNS = '3456789TJQKA2wW';

/** Each repeat of a face takes the next suit. */
export function cards(text: string) {
  const signs = [...text.replaceAll(' ', '')];
  return signs.map((sign, i) => {
    if (sign === 'w' || sign === 'W') return sign === 'w' ? 0x41 : 0x42;
    const suit = signs.slice(0, i).filter((other) => other === sign).length;
    return (suit << 4) | ('A23456789TJQK'.indexOf(sign) + 1);
  });
}

export const faces = (list: readonly number[]) => list.map((card) => SIGNS[getCardSize(card) - 3]).join('');

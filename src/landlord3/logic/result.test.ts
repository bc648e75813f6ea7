/*
 * Pins down the stars and the sharing of a finished hand, and the lines that explain its multiple.
 */
import { expect, test } from 'vitest';
import { isWorthSharing, starsOf } from '../../landlord/logic/result.ts';
import { CGameClientData } from './GameClientData106.ts';
import { DetailGameMul } from './GameMessage106.ts';
import { breakdownLines } from './result.ts';

// 3199 is just under 32 times the base and earns one star; 3200 reaches it and earns two.
test.each([
  [0, 2, 256, 0, false],
  [3199, 1, 128, 1, true],
  [3200, 1, 32, 2, false],
  [12_800, 1, 64, 3, false],
  [100, 2, 2, 3, true],
])('a gain of %i at base 100, spring %i, multiple %i: %i stars, shared %s', (gain, spring, multiple, stars, shared) => {
  for (const list of ['m_nWinLoseGold', 'm_nWinLoseScore']) {
    // The player's own result is the middle entry; picking up a neighbour's 9e9 would change the
    // stars.
    const hand = { m_nBasePoint: 100, m_bSpringMul: spring, m_nGameMul: multiple, [list]: [9e9, gain, 9e9] };
    const state = Object.assign(new CGameClientData(), hand);
    expect({ stars: starsOf(state), isWorthSharing: isWorthSharing(state) }).toEqual({ stars, isWorthSharing: shared });
  }
});

test('a factor of 1 is left out, but not a 1 that the landlord adds', () => {
  const detail = new DetailGameMul({ zhuaOrMenZhua: 1, dao: 1, la: 2, bomb: 4, spring: 1 });
  const told = (...how: [boolean, boolean]) => breakdownLines(detail, ...how).join(' ');
  // Doubling at 1 is below a farmer's least of 2 and drops out, while the landlord's least is 1.
  expect(told(false, false)).toBe('抓,x 1 拉,x 2 炸弹,x 4');
  expect(told(true, true)).toBe('闷抓,+ 1 倒,+ 1 拉,+ 2 炸弹,x 4');
});

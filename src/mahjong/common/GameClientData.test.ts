/*
 * Checks how the client's record of a hand places chairs on the screen, lays out the wall, counts
 * unseen tiles and resets. Each test fills a `CGameClientData` of its own, not the shared
 * `g_GameData`, so their order does not matter.
 */
import { expect, test } from 'vitest';
import { INVALID_MAH } from '../MJDef.ts';
import { CGameClientData } from './GameClientData.ts';
import { ComboMah } from './GameData.ts';

test("the player's own chair is in the south, and no chair has a place before it is known", () => {
  const data = new CGameClientData();
  const directions = () => [0, 1, 2, 3].map((chair) => data.GetDirectionFromChair(chair));
  expect([directions(), data.GetChairFromDirection(2)]).toEqual([[-1, -1, -1, -1], 255]);
  data.SetMyChair(1);
  // With own chair 1, chair 0 comes to (0 + 4 - 1 + 2) % 4 = 1.
  expect(directions()).toEqual([1, 2, 3, 0]);
  expect(data.GetChairFromDirection(1)).toBe(data.GetNextChair(1));
});

// From 105 to 3 the wall wraps over seven positions; the odd end then clears 2. An even end, 6,
// adds 7 instead.
test.each([
  [10, 9, []],
  [105, 3, [0, 1, 3, 105, 106, 107]],
  [4, 6, [4, 5, 6, 7]],
  [4, 200, [...Array(108).keys()]],
])('the wall from %i to %i', (m_nStart, m_nEnd, standing) => {
  const data = Object.assign(new CGameClientData(), { m_nStart, m_nEnd });
  data.UpdateWall();
  expect([...data.m_bWallMah.keys()].filter((at) => data.m_bWallMah[at] !== INVALID_MAH)).toEqual(standing);
});

test('copies are counted off in hands, piles and melds, and a reset forgets the hand but not the table', () => {
  const data = Object.assign(new CGameClientData(), { m_bMyChair: 3, m_wBasePoint: 100, m_bEnd: true });
  // Three tiles are given but two count, so with one discard a single copy is left.
  data.setHand(3, [0x11, 0x11, 0x11], 2);
  [data.m_bPlayedMah[0][0], data.m_nPlayedCount[0]] = [0x11, 1];
  expect(data.GetMahLeftCount(0x11)).toBe(1);
  [data.m_comboMah[1][0], data.m_nComboCount[1]] = [new ComboMah({ bMahs: [0x11, 0x11, 0x11], nCount: 3 }), 1];
  expect(data.GetMahLeftCount(0x11)).toBe(0);
  data.Reset();
  expect({
    left: data.GetMahLeftCount(0x11),
    isOver: data.m_bEnd,
    ownChair: data.m_bMyChair,
    base: data.m_wBasePoint,
  }).toEqual({ left: 4, isOver: false, ownChair: 3, base: 100 });
});

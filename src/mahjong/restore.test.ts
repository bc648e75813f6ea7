/*
 * Cuts the connection again and again during staged hands and checks that the client rebuilds the
 * same table each time. A snapshot joins the tiles laid in the scene with the marks and offers in
 * `g_GameData`; it is taken right before and right after each reconnect and the two are compared,
 * the discards more loosely than the rest. The second test follows the players' names over a cut
 * and to another table.
 */
import { expect, test } from 'vitest';
import { seeded } from '../../localserver/chance.ts';
import { STAGES } from '../../localserver/games/mahjong/staged.ts';
import { hasChoice, takeTurn } from '../../test/fixtures/mahjongPlayer.ts';
import { read, sitDown, table } from '../../test/fixtures/mahjongTable.ts';
import { isShown } from '../../test/stage.ts';
import { g_GameData } from './common/GameClientData.ts';

const BUTTONS = ['ButtonHu', 'ButtonPeng', 'ButtonGang0', 'ButtonGang1', 'ButtonBaoJiao', 'ButtonCancelTuoGuan'];

/** The tiles, marks and offers of the table. */
function picture() {
  const { m_bTing, m_bHu, m_dwUserStatus, m_bTuoGuan, m_bCanPlay, m_dwActionPower, m_nWallCount, m_nBanker } =
    g_GameData;
  const rows = table().seatViews.map(({ m_pMahNode: seat }) =>
    [seat.m_phandMahsNode, seat.m_pComboMahNode, seat.m_pJiaoMahNode, seat.m_pMingMahNode, seat.m_pPlayedMahNode].map(
      read,
    ),
  );
  const marks = { m_bTing, m_bHu, m_dwUserStatus, m_bTuoGuan, m_nWallCount, m_nBanker };
  const offer = {
    m_bCanPlay,
    m_dwActionPower,
    hints: g_GameData.m_tJiaoInfo2.nJiao,
    buttons: BUTTONS.filter((name) => isShown(name)),
  };
  // The client's arrays are live, so without a deep copy a reconnect could change the earlier
  // snapshot too and hide a difference.
  return structuredClone({ rows, marks, offer });
}

test.each(['robbedKong', 'twoWinners', 'dancer'] as const)(
  '%s: at every step a cut leaves the table as it was',
  async (stage) => {
    const sitting = await (await sitDown()).deal(STAGES[stage]);
    const whim = seeded(1);
    let compared = 0;
    while (!g_GameData.m_bEnd2) {
      // One who stayed sees a discard in its row only when it has flown there.
      const { rows, ...before } = picture();
      // `pop` takes the discards, the last of the five rows, out of `rows`, so the strict
      // comparison below covers the other four.
      const pilesBefore = rows.map((seat) => seat.pop()?.replaceAll('.', '') ?? '');
      await sitting.reconnect();
      const { rows: restored, ...after } = picture();
      const piles = restored.map((seat) => seat.pop()?.replaceAll('.', '') ?? '');
      expect([restored, after]).toEqual([rows, before]);
      expect(piles.map((pile, view) => pile.slice(0, pilesBefore[view].length))).toEqual(pilesBefore);
      // Over all seats at most one tile, two characters, may be new: '1d3c' may become '1d3c5b'.
      expect(piles.join('').length - pilesBefore.join('').length).toBeLessThanOrEqual('1d'.length);
      compared += 1;
      await sitting.wait(0.3);
      if (hasChoice()) takeTurn(whim());
      await sitting.wait(1.2);
    }
    // Guards against a hand that ends so early that hardly anything was compared.
    expect(compared).toBeGreaterThan(10);
  },
);

test('the results know who played before a cut, and nobody from another table', async () => {
  const sitting = await (await sitDown()).deal();
  const names = [...g_GameData.m_strNickName];
  await sitting.reconnect();
  expect(g_GameData.m_strNickName).toEqual(names);
  await sitDown(2);
  expect(g_GameData.m_strNickName).toEqual(['', '', '', '']);
});

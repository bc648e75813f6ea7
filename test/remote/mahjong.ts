/** A spawned client at the mahjong table, which plays by touching its screen. */
import './obey.ts';
import { seeded } from '../../localserver/chance.ts';
import { g_the_global_data } from '../../src/base/global/class_global_data.ts';
import { g_the_game_room } from '../../src/base/room/class_game_room.ts';
import { sceneName } from '../../src/engine/index.ts';
import { g_GameData } from '../../src/mahjong/common/GameClientData.ts';
import { perChair } from '../../src/mahjong/common/GameData.ts';
import { KIND_ID } from '../../src/mahjong/common/GameMessage.ts';
import { hasChoice, takeTurn } from '../fixtures/mahjongPlayer.ts';
import { table } from '../fixtures/mahjongTable.ts';
import { Door } from '../fixtures/memoryLines.ts';
import { isInReach, isShown, tap, until } from '../stage.ts';
import { obey } from './obey.ts';
import { enterRoom, logOn } from './steps.ts';

/**
 * Stays Math.random only until `sitDown` replaces it with a generator seeded by the user's id, so
 * the same account draws the same numbers again.
 */
let whim = Math.random;

function tilesOf(chair: number) {
  // Tiles beyond a count are cut off, so leftovers in the arrays never reach the result.
  const { m_comboMah, m_nComboCount, m_bPlayedMah, m_nPlayedCount } = g_GameData;
  return {
    hand: g_GameData.handOf(chair),
    melds: m_comboMah[chair].slice(0, m_nComboCount[chair]).flatMap(({ bMahs, nCount }) => bMahs.slice(0, nCount)),
    discards: m_bPlayedMah[chair].slice(0, m_nPlayedCount[chair]),
    won: g_GameData.m_bHu[chair],
  };
}

/** Opens the detail, and works out the player's own result from what it reads there. */
async function readAccount() {
  const { m_pImgEndBack, lines, kongs, base, gold } = table().m_pWinLoseNode;
  await until(() => isInReach('ButtonWinLose'));
  tap('ButtonWinLose');
  // The texts are read only once the detail is active.
  await until(() => m_pImgEndBack.active);
  // Adds up the numbers in a text: "2 + 3" gives 5, and a text without digits gives 0. Signs are
  // ignored.
  const factorsIn = (text: string) => (text.match(/\d+/g) ?? []).reduce((sum, factor) => sum + Number(factor), 0);
  // The kongs are the starting sum, outside the multiples. With kongs 2 and one line of multiple 3
  // and factors "1 2", the bases are 2 + 3 * 3 = 11, and a base of 10 reckons 110.
  const bases = lines.reduce(
    (sum, { multiple, factors }) => sum + Number(multiple.text) * factorsIn(`${factors.text}`),
    Number(kongs.text),
  );
  return { reckoned: bases * Number(base.text), shown: Number(gold.text) };
}

export const commands = {
  async sitDown(account: string) {
    whim = seeded(await logOn(account));
    enterRoom(new Door('GameScene'), KIND_ID, 1);
    await until(() => {
      g_the_game_room.update();
      return sceneName() === 'GameScene' && isShown('ButtonReady');
    });
  },

  /** Gets ready and plays to the result. Gives what this client then knows, and why moves were refused. */
  async playHand(speed: number) {
    const toasts = table().m_pTastLayer;
    const refusals: string[] = [];
    // Set anew for each hand, so the refusals of an earlier one are not given again.
    toasts.ShowMsg = (text: string) => void refusals.push(text);
    tap('ButtonReady');
    // An end still set from the hand before would break the loop at once.
    await until(() => !g_GameData.m_bEnd2);
    for (;;) {
      await until(() => hasChoice() || g_GameData.m_bEnd2, { speed });
      if (g_GameData.m_bEnd2) break;
      // Every answer is followed by a new offer, if only an empty one.
      const offer = g_GameData.m_bTingList;
      // The offer is kept before the turn and compared by identity, so a new list with the same
      // content ends the wait too.
      takeTurn(whim());
      await until(() => g_GameData.m_bTingList !== offer || g_GameData.m_bEnd2, { speed });
    }
    // Gathered before `readAccount` waits and taps.
    const shared = { gains: g_GameData.m_tEnd2.nWinLoseGold, wall: g_GameData.m_nWallCount, seats: perChair(tilesOf) };
    return {
      shared,
      refusals,
      account: await readAccount(),
      chair: g_GameData.GetMyChair(),
      gold: g_the_global_data.get_self_gold(),
    };
  },
};

obey(commands);

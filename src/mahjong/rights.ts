/** What the player may discard and claim, read from the client's state. */
import { g_GameData } from './common/GameClientData.ts';
import { AT_AKONG, AT_BKONG, AT_MKONG, DANCED, ULS_TIANTING } from './common/GameData.ts';
import { m_Logic } from './common/GameLogic.ts';

export const isOffered = (action: number) => !!(g_GameData.m_dwActionPower & action);

/** Whether another chair has danced, is still in, and waits on the tile. */
export function IsJiaoMah(chair: number, tile: number) {
  const { m_bTing, m_bHu, m_bTingMah, m_nTingCount } = g_GameData;
  const waitsOnIt = (other: number) => m_Logic.GetMahCount(m_bTingMah[other], m_nTingCount[other], tile) > 0;
  return m_bTing.some((ting, other) => other !== chair && ting === DANCED && !m_bHu[other] && waitsOnIt(other));
}

export const CanPlayMah = (chair: number, tile: number) =>
  !g_GameData.m_bTing[chair] && !(g_GameData.m_dwUserStatus[chair] & ULS_TIANTING) && !IsJiaoMah(chair, tile);

export function copiesHeld(tile: number) {
  const { m_bHandMah, m_nHandCount, m_bMyChair: own } = g_GameData;
  return m_Logic.GetMahCount(m_bHandMah[own], m_nHandCount[own], tile);
}

export interface Kong {
  action: number;
  tile: number;
}

/** That of the discard first, then those of the player's own hand. */
export function offeredKongs(): Kong[] {
  const { m_bPlayingMah, m_bGangMah, m_nGangCount } = g_GameData;
  const own = isOffered(AT_AKONG | AT_BKONG) ? m_bGangMah.slice(0, m_nGangCount) : [];
  return [
    ...(isOffered(AT_MKONG) ? [{ action: AT_MKONG, tile: m_bPlayingMah }] : []),
    ...own.map((tile) => ({ action: copiesHeld(tile) === 1 ? AT_BKONG : AT_AKONG, tile })),
  ];
}

/** What the server has told the three-player table so far. It outlives the scene, which is loaded anew on a reconnect. */
import { DetailGameMul, GAME_PLAYER } from './GameMessage106.ts';
import { INVALID_BYTE_CHAIR, MAX_HAND_CARD } from './vocabulary.ts';

export const INVALID_BYTECHAIR = INVALID_BYTE_CHAIR;

const threeOf = <T>(make: () => T) => Array.from({ length: GAME_PLAYER }, make);

/** What belongs to one hand. */
class HandState {
  /** The own multiple. */
  m_nGameMul = 0;
  m_nBasePoint = 0;
  /** The landlord's chair. */
  m_nBanker = INVALID_BYTECHAIR;
  /** Seconds left on the running clock. */
  m_nTime = 20;
  /** The friend room's series is over. */
  m_bDiss = false;
  /** The cards of the previous play when the hand was restored. */
  m_bTurnCardCount = 0;
  /** 1 while the own player leads a new trick. */
  m_bIsNewTrunOutCard = 0;
  /** The server plays for the own player. */
  m_bIsTuoGuan = false;
  /** The own player must grab. */
  m_bIsBiZhua = 0;
  /** The own player must double. */
  m_bIsBiDao = 0;
  /** The landlord grabbed blind. */
  m_bIsMenZhua = false;
  /** The last play. */
  m_bOutCard: number[] = [];

  // By chair
  m_cDetailGameMul = threeOf(() => new DetailGameMul());
  m_bTuoGuan = threeOf(() => 0);

  // By view seat. A hand's results are gold, but in friend rooms score.
  m_nWinLoseGold = threeOf(() => 0);
  m_nWinLoseScore = threeOf(() => 0);
  /** Only the own row is filled: the hand as the server last sent it. */
  m_bHandCard = threeOf(() => new Array<number>(MAX_HAND_CARD).fill(0));
}

export class CGameClientData extends HandState {
  m_bMyChair = INVALID_BYTECHAIR;
  /** The bidding step of a restored hand. */
  m_wGameStatus = 0;
  /** 2 when the last hand was a spring. */
  m_bSpringMul = 0;

  /** Before a hand, not after it: the result panel reads what the last one left. */
  Reset() {
    Object.assign(this, new HandState());
  }

  SetMyChair(chair: number) {
    this.m_bMyChair = chair;
  }

  GetMyChair() {
    return this.m_bMyChair;
  }
}

export const g_GameData = new CGameClientData();

/**
 * What the server has told a landlord table so far. It outlives the scene, and is whole for whoever inspects a
 * table: the client itself reads no `m_wGameStatus`, `m_nTime`, `m_bTurnCardCount`, `m_bTuoGuan` or `m_bHandCard`.
 */
import { INVALID_BYTE_CHAIR, MAX_HAND_CARD } from './vocabulary.ts';

export abstract class ClientData {
  m_bMyChair = INVALID_BYTE_CHAIR;
  /** The bidding step of a restored hand. */
  m_wGameStatus = 0;
  /** 2 when the last hand was a spring. */
  m_bSpringMul = 0;
  /** By chair: who sits there or sat there last. A result also names who has left by then. */
  m_strNickName: string[] = [];

  // All that follows belongs to one hand.

  /** The player's own multiple. */
  m_nGameMul = 0;
  m_nBasePoint = 0;
  /** The landlord's chair. */
  m_nBanker = INVALID_BYTE_CHAIR;
  /** Seconds left on the running clock. */
  m_nTime = 20;
  /** The friend room's series is over. */
  m_bDiss = false;
  /** The cards of the previous play when the hand was restored. */
  m_bTurnCardCount = 0;
  /** 1 while the player leads a new trick. */
  m_bIsNewTrunOutCard = 0;
  /** The server plays for the player. */
  m_bIsTuoGuan = false;
  /** The last play. */
  m_bOutCard: number[] = [];
  /** By chair. */
  m_bTuoGuan: number[];

  // By view seat. A hand's results are gold, but in friend rooms score.
  m_nWinLoseGold: number[];
  m_nWinLoseScore: number[];
  /** Only the player's own row is filled: the hand as the server last sent it. */
  m_bHandCard: number[][];

  constructor(chairs: number) {
    const zeros = (count = chairs) => new Array<number>(count).fill(0);
    this.m_bTuoGuan = zeros();
    this.m_nWinLoseGold = zeros();
    this.m_nWinLoseScore = zeros();
    this.m_bHandCard = zeros().map(() => zeros(MAX_HAND_CARD));
  }

  /** As things are before a hand. */
  protected abstract blank(): ClientData;

  /** Before a hand, not after it: the result panel reads what the last one left. */
  Reset() {
    const { m_bMyChair, m_wGameStatus, m_bSpringMul, m_strNickName } = this;
    Object.assign(this, this.blank(), { m_bMyChair, m_wGameStatus, m_bSpringMul, m_strNickName });
  }

  SetMyChair(chair: number) {
    this.m_bMyChair = chair;
  }

  GetMyChair() {
    return this.m_bMyChair;
  }
}

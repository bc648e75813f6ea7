/** What the server has told the two-player table so far. */
import { ClientData } from '../../landlord/logic/ClientData.ts';
import { DetailGameMul, GAME_PLAYER } from './GameMessage110.ts';

export { INVALID_BYTE_CHAIR as INVALID_BYTECHAIR } from '../../landlord/logic/vocabulary.ts';

export class CGameClientData extends ClientData {
  m_cDetailGameMul = new DetailGameMul();
  /** Fixed or floating, and the undecoded words for a floating base score. */
  m_nBaseType = 0;
  m_strBaseDesc = '';
  /** The card that chose the first caller. */
  m_bRandCard = -1;
  /** The farmer has won with so many cards left. */
  m_nBenefitCardCount = 0;
  /** A watcher may see the watched hand. The client itself does not read it. */
  m_allowLook = 0;

  constructor() {
    super(GAME_PLAYER);
  }

  protected blank(): CGameClientData {
    return Object.assign(new CGameClientData(), { m_nBasePoint: this.m_nBasePoint });
  }
}

export const g_GameData = new CGameClientData();

/** What the server has told the three-player table so far. */
import { ClientData } from '../../landlord/logic/ClientData.ts';
import { DetailGameMul, GAME_PLAYER } from './GameMessage106.ts';

export { INVALID_BYTE_CHAIR as INVALID_BYTECHAIR } from '../../landlord/logic/vocabulary.ts';

export class CGameClientData extends ClientData {
  /** The player must grab. */
  m_bIsBiZhua = 0;
  /** The player must double. */
  m_bIsBiDao = 0;
  /** The landlord grabbed blind. */
  m_bIsMenZhua = false;
  /** By chair. */
  m_cDetailGameMul = Array.from({ length: GAME_PLAYER }, () => new DetailGameMul());

  constructor() {
    super(GAME_PLAYER);
  }

  protected blank(): CGameClientData {
    return new CGameClientData();
  }
}

export const g_GameData = new CGameClientData();

/** What the client knows of its zodiac table. */
import type { Membership } from '../../base/model/membership.ts';
import { drawDifferent } from '../../base/util/chance.ts';
import {
  GAME_PLAYER,
  HOLE_COUNT,
  isChair,
  MalletEnum,
  struct_game_config,
  struct_game_mah_data,
  ZodiacEnum,
} from './GameMessage315.ts';

export const INVALID_BYTECHAIR = 255;

/** The player's own seat is always South. */
export const ViewDirection = {
  enDirectionNorth: 0,
  enDirectionSouth: 1,
  enDirectionWest: 2,
  enDirectionCount: 3,
  enDirectionError: -1,
} as const;

export const COIN_SPOTS = 12;
const NO_TARGET = -1;

/** How long auto-hit runs. */
export function autoHitSeconds(membership: Membership | 0) {
  if (!membership) return 30;
  return membership.vipType === 'year' ? 600 + 100 * (membership.level - 1) : 300;
}

const flags = () => Array.from({ length: HOLE_COUNT }, () => new Array<boolean>(ZodiacEnum.Zodiac_count).fill(false));

/** All that a new table forgets. */
class TableState {
  /** None for a watcher. */
  m_bMyChair = INVALID_BYTECHAIR;
  m_nMalletType: number = MalletEnum.MalletOne;
  /** The animal of each hole. */
  m_nTotalData = new Array<number>(HOLE_COUNT).fill(0);
  /** By hole and animal: it has been killed, and may not be hit. */
  m_bStopAni = flags();
  /** By hole and animal: it stands, so auto-hit may aim at it. */
  m_bStandAni = flags();
  /** Its prices are 0 until the server has told them. */
  m_nStructConfig = new struct_game_config();
  m_nMahData = new struct_game_mah_data();
  m_bAutoPlay = false;
  /** The animals chosen for auto-hit, the cheapest first. */
  m_nVecAutoAni: number[] = [];
  /** The animal and the hole that auto-hit keeps hitting. */
  m_nMarkId = NO_TARGET;
  m_nHoleId = NO_TARGET;
  /** The player's own blow may sound. */
  m_bPlayEffect = true;
}

export class CGameClientData extends TableState {
  /** The seconds that auto-hit began with. */
  aimKeepTime = 240;
  /** By chair, as the table shows it. */
  readonly playerGold = new Array<number>(GAME_PLAYER).fill(0);

  Reset() {
    Object.assign(this, new TableState());
  }

  SetMyChair(chair: number) {
    this.m_bMyChair = chair;
  }

  GetMyChair() {
    return this.m_bMyChair;
  }

  GetDirectionFromChair(chair: number): number {
    if (!isChair(this.m_bMyChair) || !isChair(chair)) return ViewDirection.enDirectionError;
    return (chair + GAME_PLAYER - this.m_bMyChair + ViewDirection.enDirectionSouth) % GAME_PLAYER;
  }

  GetChairFromDirection(seat: number) {
    const chair = (seat + GAME_PLAYER + this.m_bMyChair - ViewDirection.enDirectionSouth) % GAME_PLAYER;
    return isChair(this.m_bMyChair) && isChair(seat) ? chair : INVALID_BYTECHAIR;
  }

  /** So many different coin spots, in the order drawn. */
  GetArrNumber(count: number) {
    return drawDifferent(count, COIN_SPOTS);
  }

  /** Of a hit with the mallet in hand. */
  get price() {
    return this.m_nStructConfig.int_Mallet_value[this.m_nMalletType - 1];
  }

  /** Those of the mallet in hand. */
  get tiles() {
    const { bMah, nCount } = this.m_nMahData;
    return bMah[this.m_nMalletType - 1].slice(0, nCount[this.m_nMalletType - 1]);
  }

  /** Nothing stands, and nothing is dead. */
  clearBoard() {
    this.m_bStopAni = flags();
    this.m_bStandAni = flags();
    this.dropTarget();
  }

  dropTarget() {
    this.m_nMarkId = this.m_nHoleId = NO_TARGET;
  }

  /** Keeps the target, or takes the dearest chosen animal that stands, in its first hole. False without any. */
  aim() {
    if (this.m_nHoleId !== NO_TARGET) return true;
    for (const animal of this.m_nVecAutoAni.toReversed()) {
      const hole = this.m_nTotalData.findIndex((held, k) => held === animal && this.m_bStandAni[k][animal]);
      if (hole < 0) continue;
      [this.m_nMarkId, this.m_nHoleId] = [animal, hole];
      return true;
    }
    return false;
  }
}

export const g_GameData = new CGameClientData();

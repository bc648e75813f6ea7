/** All that the client knows of the running hand, and how chairs lie on its screen. */
import { tagUserData } from '../../base/messages/def/GlobalDef.ts';
import { INVALID_MAH, LIE_MAH_BACK } from '../MJDef.ts';
import { GameData, INVALID_BYTECHAIR, MAH_COUNT, perChair, ViewDirection } from './GameData.ts';
import { CMD_S_GameEnd, CMD_S_GameEnd2, CMD_S_GameEnd3, CMD_S_JiaoInfo2, GAME_PLAYER } from './GameMessage.ts';

const CHAIRS = perChair((chair) => chair);
const COPIES = 4;

/** What `Reset` puts back, besides the fields of the base. */
const PER_HAND = [
  'm_nTingList',
  'm_bGangMah',
  'm_nGangCount',
  'm_bCanPlay',
  'm_dwActionPower',
  'm_bDice1',
  'm_bDice2',
  'm_bEnd',
  'm_bEnd2',
  'm_bDiss',
  'isRecordDue',
] as const;

export class CGameClientData extends GameData {
  m_bMyChair = INVALID_BYTECHAIR;
  /** Those who play the hand, by chair. */
  m_UserData = perChair(() => new tagUserData());
  m_strNickName = perChair(() => '');
  m_bPlayingUser = perChair(() => true);
  m_nPlayStyle = 0;
  /** For each discard that leaves the player's hand ready: the tiles that would win. */
  m_tJiaoInfo2 = new CMD_S_JiaoInfo2();
  m_tEnd = new CMD_S_GameEnd();
  m_tEnd2 = new CMD_S_GameEnd2();
  m_tEnd3 = new CMD_S_GameEnd3();
  /** The discards with which the player may declare. */
  m_bTingList: number[] = [];
  m_nTingList = 0;
  /** The tiles of the player's hand that may be konged now. */
  m_bGangMah = perChair(() => INVALID_MAH);
  m_nGangCount = 0;
  /** Not 0 while the player may discard. */
  m_bCanPlay = 0;
  /** The `PlayerAction` bits that the player may use now. */
  m_dwActionPower = 0;
  m_bDice1 = 255;
  m_bDice2 = 255;
  /** The hand has ended; it has been settled; the series is over. */
  m_bEnd = false;
  m_bEnd2 = false;
  m_bDiss = false;
  /** A series' hand has ended, and its record is on the way. */
  isRecordDue = false;

  override Reset() {
    const fresh = new CGameClientData();
    super.Reset();
    for (const field of PER_HAND) Object.assign(this, { [field]: fresh[field] });
  }

  /** The results name those who have left, but nobody from another table. */
  forgetPlayers() {
    const fresh = new CGameClientData();
    this.m_UserData = fresh.m_UserData;
    this.m_strNickName = fresh.m_strNickName;
  }

  SetMyChair(chair: number) {
    this.m_bMyChair = chair;
  }

  GetMyChair() {
    return this.m_bMyChair;
  }

  /** The player's own chair is in the south. */
  GetDirectionFromChair(chair: number): number {
    if (this.m_bMyChair === INVALID_BYTECHAIR) return ViewDirection.enDirectionError;
    return (chair + GAME_PLAYER - this.m_bMyChair + ViewDirection.enDirectionSouth) % GAME_PLAYER;
  }

  GetChairFromDirection(direction: number) {
    return CHAIRS.find((chair) => this.GetDirectionFromChair(chair) === direction) ?? INVALID_BYTECHAIR;
  }

  /** The chair that plays after this one. */
  GetNextChair(chair: number) {
    return (chair + GAME_PLAYER - 1) % GAME_PLAYER;
  }

  handOf(chair: number) {
    return this.m_bHandMah[chair].slice(0, this.m_nHandCount[chair]);
  }

  /** Gives the tiles that count. */
  setHand(chair: number, tiles: number[], count: number) {
    this.m_bHandMah[chair] = tiles;
    this.m_nHandCount[chair] = count;
    return this.handOf(chair);
  }

  /** The wall stands in stacks of two. A position beyond it leaves it as it was. */
  UpdateWall() {
    const { m_nStart: start, m_nEnd: end, m_bWallMah: wall } = this;
    if (start >= MAH_COUNT || end >= MAH_COUNT) return;
    const length = (end - start + 1 + MAH_COUNT) % MAH_COUNT;
    wall.fill(INVALID_MAH);
    if (!length) return;
    for (let i = 0; i < length; i++) wall[(start + i) % MAH_COUNT] = LIE_MAH_BACK;
    if (end % 2) wall[end - 1] = INVALID_MAH;
    else wall[end + 1] = LIE_MAH_BACK;
  }

  /** How many copies of a tile the client has not seen. */
  GetMahLeftCount(tile: number) {
    const seen = CHAIRS.flatMap((chair) => [
      ...this.handOf(chair),
      ...this.m_bJiaoMah[chair].slice(0, this.m_nJiaoCount[chair]),
      ...this.m_bPlayedMah[chair].slice(0, this.m_nPlayedCount[chair]),
      ...this.m_comboMah[chair]
        .slice(0, this.m_nComboCount[chair])
        .flatMap(({ bMahs, nCount }) => bMahs.slice(0, nCount)),
    ]);
    return Math.max(0, COPIES - seen.filter((other) => other === tile).length);
  }
}

export const g_GameData = new CGameClientData();

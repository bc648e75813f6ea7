/** Settling the landlord and the stake: offers the player's choices, sends them, and shows everybody's. */
import { Auction } from '../landlord/Auction.ts';
import type { DDZScene } from './DDZScene.ts';
import { INVALID_BYTE_CHAIR, Opt_Type } from './logic/GameDefine106.ts';
import * as M from './logic/GameMessage106.ts';

const look = (bAction: number) => [M.SUB_C_KANPAI_MENZHUA, new M.CMD_C_KanPai_MenZhua({ bAction })] as const;
const grab = (bZhuaLand: number) => [M.SUB_C_ZHUALAND, new M.CMD_C_ZhuaLand({ bZhuaLand })] as const;
const double = (bDao: number) => [M.SUB_C_DAO, new M.CMD_C_Dao({ bDao })] as const;
const redouble = (bLa: number) => [M.SUB_C_LA, new M.CMD_C_La({ bLa })] as const;

/** What each button sends. "bi" is the one choice of a player who must. */
const BIDS = {
  kanpai: look(M.ACTION_LOOK),
  menzhua: look(M.ACTION_GRAB_BLIND),
  zhualand: grab(1),
  buzhua: grab(0),
  bizhua: grab(1),
  dao: double(1),
  budao: double(0),
  bidao: double(1),
  la: redouble(1),
  bula: redouble(0),
};
export type Bid = keyof typeof BIDS;
const isBid = (name: string): name is Bid => Object.hasOwn(BIDS, name);

/** What a bidder can say. Each names the node that shows it. */
export type Word = 'KanPai' | 'MenZhua' | 'ZhuaLand' | 'BuZhua' | 'Dao' | 'BuDao' | 'La' | 'BuLa';

export class Bidding extends Auction<DDZScene> {
  /** The buttons stay until the server announces the choice, but for the one of a player who must. */
  send(bid: string) {
    if (!isBid(bid)) return;
    const [sub, message] = BIDS[bid];
    this.table.send_data4(sub, message);
    if (bid === 'bizhua' || bid === 'bidao') this.table.buttons.withdraw();
  }

  OnSubKanPaiMenZhua(report: M.CMD_S_KanPai_MenZhua) {
    const { bAction, bActionUser, bCurrentUser } = report;
    if (bAction === M.ACTION_LOOK) {
      this.announce(bActionUser, 'KanPai');
      if (this.table.mayAct(bCurrentUser)) this.offerGrab(report.bIsMustZhuaLand, report.bExceedMaxTimes);
    } else if (bAction === M.ACTION_GRAB_BLIND) {
      this.announce(bActionUser, 'MenZhua');
      this.grabbed(bActionUser, true, report.bHandCardData.slice(0, report.bHandCardCount));
      if (this.table.mayAct(bCurrentUser)) this.offerDouble(report.bIsMustDao);
    }
  }

  OnSubZhuaLand(report: M.CMD_S_ZhuaLand) {
    const { bZhuaLand, bActionUser, bCurrentUser } = report;
    this.announce(bActionUser, bZhuaLand ? 'ZhuaLand' : 'BuZhua', bCurrentUser);
    if (bZhuaLand) this.grabbed(bActionUser, false, report.bHandCardData);
    if (!this.table.mayAct(bCurrentUser)) return;
    if (bZhuaLand) this.offerDouble(report.bIsMustDao);
    else this.offerLook(report.noPlayerCatchLand);
  }

  OnSubSDao({ bDao, bActionUser, bCurrentUser, bBankUser, bIsNextActionLa, bIsMustDao }: M.CMD_S_Dao) {
    this.announce(bActionUser, bDao ? 'Dao' : 'BuDao', bCurrentUser);
    if (!this.table.mayAct(bCurrentUser)) return;
    if (bIsNextActionLa) this.offerRedouble();
    else if (bCurrentUser !== bBankUser) this.offerDouble(bIsMustDao);
  }

  OnSubLa({ bLa, bActionUser, bCurrentUser, bIsMustDao }: M.CMD_S_La) {
    this.announce(bActionUser, bLa ? 'La' : 'BuLa', bCurrentUser);
    if (this.table.mayAct(bCurrentUser)) this.offerDouble(bIsMustDao);
  }

  OnSubZhaoDaoStatus({ bIsMustZhuaLand, bIsMustDao }: M.CMD_S_ZhuaDaoStatus) {
    this.table.client.m_bIsBiZhua = bIsMustZhuaLand;
    this.table.client.m_bIsBiDao = bIsMustDao;
  }

  /** When nobody has taken the landlord's place there is no choice left. */
  offerLook(unclaimed = 0) {
    if (unclaimed) this.send('menzhua');
    else this.table.buttons.offer('kanpai', 'menzhua');
  }

  /** The player's choices in a restored hand. */
  resume({ wGameStatus: step, noPlayerCatchLand, bExceedMaxTimes }: M.CMD_S_StatusScore) {
    if (step === M.SUB_S_KANPAI_MENZHUA) this.offerLook(noPlayerCatchLand);
    else if (step === M.SUB_S_ZHUALAND) this.offerGrab(this.table.client.m_bIsBiZhua, bExceedMaxTimes);
    else if (step === M.SUB_S_DAO) this.offerDouble(this.table.client.m_bIsBiDao);
    else if (step === M.SUB_S_LA) this.offerRedouble();
  }

  private offerGrab(must: number, mayNotDecline: number) {
    const { buttons } = this.table;
    if (must) {
      this.table.client.m_bIsBiZhua = 1;
      buttons.offer('bizhua');
    } else if (mayNotDecline) buttons.offer('zhualand');
    else buttons.offer('buzhua', 'zhualand');
  }

  private offerDouble(must: number) {
    if (must) {
      this.table.client.m_bIsBiDao = 1;
      this.table.buttons.offer('bidao');
    } else this.table.buttons.offer('budao', 'dao');
  }

  private offerRedouble() {
    this.table.buttons.offer('bula', 'la');
  }

  /** `next` is about to speak, so what they said before is taken away. */
  private announce(chair: number, word: Word, next = INVALID_BYTE_CHAIR) {
    this.table.seatOf(next)?.hideTableFlag();
    this.showBid(chair, word, Opt_Type[`Opt_${word}`]);
  }

  private grabbed(chair: number, blind: boolean, hand: number[]) {
    this.table.client.m_bIsMenZhua = blind;
    this.crown(chair, hand);
  }
}

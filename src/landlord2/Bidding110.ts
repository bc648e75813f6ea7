/** Calling and robbing: offers the player's choices, sends them, and shows both players'. */
import { Auction } from '../landlord/Auction.ts';
import type { ERDDZScene } from './ERDDZScene.ts';
import { INVALID_BYTE_CHAIR, Opt_Type } from './logic/GameDefine110.ts';
import * as M from './logic/GameMessage110.ts';

const call = (bJiaoLand: number) => [M.SUB_C_JIAO_LAND, new M.CMD_C_JiaoLand({ bJiaoLand })] as const;
const rob = (bQiangLand: number) => [M.SUB_C_QIANG_LAND, new M.CMD_C_QiangLand({ bQiangLand })] as const;

/** What each button sends and says. Its name is also that of the mark at the seat. */
const BIDS = {
  jiao: { request: call(1), voice: Opt_Type.Opt_Jiao },
  bujiao: { request: call(0), voice: Opt_Type.Opt_BuJiao },
  qiang: { request: rob(1), voice: Opt_Type.Opt_Qiang },
  buqiang: { request: rob(0), voice: Opt_Type.Opt_BuQiang },
};
export type Bid = keyof typeof BIDS;
const isBid = (name: string): name is Bid => Object.hasOwn(BIDS, name);

export class Bidding110 extends Auction<ERDDZScene> {
  /** The buttons stay until the server announces the choice. */
  send(bid: string) {
    if (!isBid(bid)) return;
    const [sub, message] = BIDS[bid].request;
    this.table.send_data4(sub, message);
  }

  /** The choices of a step, if the turn is the player's to take. */
  offer(chair: number, step: number) {
    const { table } = this;
    if (!table.mayAct(chair)) return;
    if (step === M.SUB_S_JIAO_LAND) table.buttons.offer('bujiao', 'jiao');
    if (step === M.SUB_S_QIANG_LAND) table.buttons.offer('buqiang', 'qiang');
  }

  OnSubJiaoLand(report: M.CMD_S_JiaoLand) {
    const { bJiaoLand, bActionUser, bCurrentUser } = report;
    this.announce(bActionUser, bJiaoLand ? 'jiao' : 'bujiao');
    if (bJiaoLand) this.goOn(report, bActionUser);
    else this.offer(bCurrentUser, M.SUB_S_JIAO_LAND);
  }

  OnSubQiangLand(report: M.CMD_S_QiangLand) {
    const { bQiangLand, bQiangCount, bActionUser, bBankerUser } = report;
    this.hideAllTableFlag();
    this.announce(bActionUser, bQiangLand ? 'qiang' : 'buqiang');
    this.table.stakes.showQiangCount(bQiangLand && bActionUser !== INVALID_BYTE_CHAIR ? bQiangCount : 0);
    this.goOn(report, bQiangLand ? bActionUser : bBankerUser);
  }

  hideAllTableFlag() {
    for (const seat of this.table.marks) seat.hideTableFlag();
  }

  private announce(chair: number, bid: Bid) {
    this.showBid(chair, bid, BIDS[bid].voice);
  }

  /** The next player may rob; without one, the place goes to its `holder`. */
  private goOn({ bCurrentUser, bHandCardData, bHandCardCount }: M.CMD_S_JiaoLand | M.CMD_S_QiangLand, holder: number) {
    if (bCurrentUser === INVALID_BYTE_CHAIR) this.crown(holder, bHandCardData.slice(0, bHandCardCount));
    else this.offer(bCurrentUser, M.SUB_S_QIANG_LAND);
  }
}

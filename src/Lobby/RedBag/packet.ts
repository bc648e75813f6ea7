/** A packet's claim list, and the words about a packet. */
import type { CMD_AUXI_SendPacketInfoResp } from '../../base/messages/plaza/CMD_Plaza.ts';
import { hoursText } from '../../base/text/timeLeft.ts';
import { PACKET } from '../../base/vocabulary/promotion.ts';

export class struct_packet_info_data {
  /** One of `PACKET_TYPE`. */
  type = 0;
  packetId = 0;
  totalGold = 0;
  leftGold = 0;
  claimedCount = 0;
  /** In the order of their claims. The nickname is Base64. */
  claimers: { userid: number; nickName: string; faceUrl: string; claimedGold: number }[] = [];

  reset() {
    Object.assign(this, new struct_packet_info_data());
  }

  /** Adds one of the list's one or two replies. True after the last. */
  take(page: CMD_AUXI_SendPacketInfoResp) {
    const { type, packetId, totalGold, leftGold, claimedCount, curPage, totalPage } = page;
    if (curPage === 1) {
      this.reset();
      Object.assign(this, { packetId, totalGold, leftGold, claimedCount });
    }
    this.type = type;
    const rows = ([0, 1, 2] as const)
      .filter((i) => i < page.curCount)
      .map((i) => ({
        userid: page[`userid${i}`],
        nickName: page[`nickName${i}`],
        faceUrl: page[`faceUrl${i}`],
        claimedGold: page[`claimedGold${i}`],
      }));
    this.claimers = [...this.claimers, ...rows].slice(0, PACKET.parts);
    return totalPage <= 1 || curPage === 2;
  }

  get isEmpty() {
    return this.claimedCount >= PACKET.parts;
  }

  /** The row of the first who took the most; -1 until the packet is empty. */
  get luckiest() {
    const golds = this.claimers.map(({ claimedGold }) => claimedGold);
    return this.isEmpty ? golds.indexOf(Math.max(...golds)) : -1;
  }
}

export const waitingText = (seconds: number) => `${hoursText(seconds)}后可发新红包`;

/** Of the name only what could end or begin a value is escaped, for a runtime may hand the rest over undecoded. */
export function cardQuery(userId: number, name: string, faceUrl: string, packetId: number) {
  const safeName = name.replace(/[%&=#+]/g, encodeURIComponent);
  return `type=3&userid=${userId}&name=${safeName}&faceurl=${faceUrl}&packetid=${packetId}`;
}

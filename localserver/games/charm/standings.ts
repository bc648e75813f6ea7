/** What the room says about the ranking, when it is asked and whenever that changes. */
import type { WireRecord } from '../../../src/base/codec/index.ts';
import * as GF from '../../../src/base/messages/frame/GlobalFrame.ts';
import { LAST_RANK } from '../../../src/base/vocabulary/contest.ts';
import type { Account } from '../../people/accounts.ts';
import { charmLogOf } from '../../people/charm.ts';
import { looksOf, pageOf } from '../../people/pages.ts';
import type { GameTable, Viewer } from '../../room/game.ts';
import { crowdOf, ranking } from './ranking.ts';

const [HEADS, USERS_A_PAGE, THROWS_A_PAGE] = [15, 5, 4];
/** By their place in the crowd. */
const PRESENT = [0, 2, 3, 4, 6, 9, 10, 12, 15, 21, 34, 58, 77, 103, 146, 190, 245, 311, 386, 452, 498, 541, 577];

export const crowdPresent = ({ world }: GameTable) => PRESENT.map((place) => crowdOf(world)[place]);

export const tell = (viewer: Viewer, sub: number, body: WireRecord | Uint8Array) =>
  viewer.send([GF.MDM_GF_FRAME, sub, body]);

/** The ranking at one moment. */
export class Standings {
  readonly all: Account[];
  private readonly present: Account[];

  constructor(private readonly table: GameTable) {
    const here = new Set([...crowdPresent(table), ...table.present.map(({ account }) => account)]);
    this.all = ranking(table.world);
    this.present = this.all.filter((account) => here.has(account));
  }

  /** What a client asks for once, by the number of its request: the number of the answer, and its messages. */
  board(own: Account): Record<number, [sub: number, messages: WireRecord[]]> {
    const { all, present } = this;
    const heads = all.slice(0, HEADS).map((one) => new GF.CMD_GF_RankList({ ...this.of(one), totalCount: HEADS }));
    const topData = present.slice(0, 3).map((one) => new GF.Top3Data(this.of(one)));
    return {
      [GF.SUB_GF_RANK_USER_DATA]: [GF.SUB_GF_RANK_USER_DATA, [new GF.CMD_GF_RankUserData(this.of(own))]],
      [GF.SUB_GF_RANK_LIST]: [GF.SUB_GF_RANK_LIST, heads],
      [GF.SUB_GF_CROWD_RANK]: [GF.SUB_GF_CROWD_RANK_RESP, [new GF.CMD_GF_CrowdTopThree({ size: 3, topData })]],
      [GF.SUB_GF_CROWD_COUNT]: [
        GF.SUB_GF_CROWD_COUNT_RESP,
        [new GF.CMD_GF_OnlineCount({ totalCount: present.length })],
      ],
    };
  }

  userList(wanted: number) {
    const { page: pageNum, pages: allPageCount, rows } = pageOf(this.present, wanted, USERS_A_PAGE);
    const page = { pageNum, allPageCount, pageTotal: rows.length };
    return rows.map((one, index) => new GF.CMD_GF_RankRoomUserListResp({ ...this.of(one), ...page, index }));
  }

  holderOf(rank: number) {
    const holder = rank <= LAST_RANK ? this.all[rank - 1] : undefined;
    return new GF.CMD_GF_SearchUserRankDataResp(holder ? this.of(holder) : { flag: GF.FLAG.NO_EXIST_DATA });
  }

  itemLog(own: Account, wanted: number) {
    const { throws } = charmLogOf(own);
    const { page: pageIndex, rows } = pageOf(throws, wanted, THROWS_A_PAGE);
    const logs = rows.flatMap(({ from, charm }) => {
      const other = this.table.world.accounts.byId(from);
      return other ? new GF.Data({ ...this.of(other), selfCharm: other.charm, charm }) : [];
    });
    const totalUserCharm = throws.reduce((sum, { charm }) => sum + charm, 0);
    const flag = throws.length ? GF.FLAG.OK : GF.FLAG.NO_EXIST_DATA;
    const page = { pageIndex, total: throws.length, size: logs.length, logs };
    return new GF.CMD_GF_CharmUserLogResp({ flag, userId: own.id, totalUserCharm, ...page });
  }

  /** The records spell name and face in two ways. */
  private of(account: Account) {
    const looks = looksOf(this.table.world, account);
    const rank = Math.min(this.all.indexOf(account), LAST_RANK) + 1;
    const standing = { userId: account.id, charm: account.charm, rank, online: +this.present.includes(account) };
    return { ...standing, ...looks, nickname: looks.nickName, faceurl: looks.faceUrl };
  }
}

/** By request: the messages that a viewer has last been sent, as texts. */
const lastTold = new WeakMap<Viewer, Map<number, string[]>>();

/** Sends what has changed of all that the viewer has ever asked for, and the whole of what is `asked` now. */
export function updateBoard(viewer: Viewer, standings: Standings, asked?: number) {
  const told = lastTold.get(viewer) ?? new Map<number, string[]>();
  const board = standings.board(viewer.account);
  lastTold.set(viewer, told);
  if (asked) told.set(asked, []);
  for (const [request, texts] of told) {
    const [sub, messages] = board[request];
    for (const [i, message] of messages.entries()) {
      const text = JSON.stringify(message);
      if (text !== texts[i]) tell(viewer, sub, message);
      texts[i] = text;
    }
  }
}

/** Comes after an echo or an award, never before: those add, and these messages set. */
export function publish(table: GameTable) {
  const standings = new Standings(table);
  for (const viewer of table.present) updateBoard(viewer, standings);
}

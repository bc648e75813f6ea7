/** The charm contest in the lobby: its seasons, which never turn, and their awards. */
import * as Plaza from '../../src/base/messages/plaza/CMD_Plaza.ts';
import { CONTEST_AWARDS, KING_DRESS, TASKS_KIND } from '../../src/base/vocabulary/contest.ts';
import { CHARMCHAT_ITEM, CHARMDANCHAT_ITEM, MLDJ_CUPID_1_TIME } from '../../src/base/vocabulary/items.ts';
import { onVerified } from '../auxServer.ts';
import { crowdOf } from '../games/charm/ranking.ts';
import type { Account } from '../people/accounts.ts';
import { charmLogOf } from '../people/charm.ts';
import { giveItem } from '../people/grants.ts';
import { looksOf, pageOf } from '../people/pages.ts';
import { accountShare } from '../people/shares.ts';
import type { Service } from '../service.ts';
import type { World } from '../world.ts';

const SEASON = 11;
const SECONDS_LEFT = 3 * 86_400;
const [RUNNING, SETTLING] = [1, 2];
const [KINGS_A_PAGE, SEASONS_A_PAGE] = [4, 6];
const KINGS_CHARM = 3_280_000;

/** The latest season first. */
const pastOf = accountShare('contest', () => ({
  seasons: [] as { session: number; charm: number; rank: number }[],
  hasClaimed: false,
}));

/** The charm and the rank of each season. */
const PASTS = [
  ['king', [KINGS_CHARM], [1]],
  ['player2', [2_150_000], [3]],
  ['player1', [68_400, 123_456, 31_200, 9800, 256_000, 4200, 600, -1400], [57, 12, 148, 290, 8, 366, 470, 501]],
  ['player3', [12_600], [260]],
] as const;

function seed(world: World) {
  for (const [name, charms, ranks] of PASTS)
    pastOf(world.accounts.ready(name)).seasons = ranks.map((rank, n) => ({
      session: SEASON - 1 - n,
      charm: charms[n],
      rank,
    }));
  const player = world.accounts.ready('player1');
  const log = charmLogOf(player);
  const changes = [1000, -200, 200, -1000, 200, 1000, -200, 200, -200];
  log.throws = changes.map((charm, n) => ({ from: crowdOf(world)[2 + n * n * 3].id, charm }));
  log.byKind = { [TASKS_KIND]: 400, 298: 620, 106: 180, 110: -200, 107: -1000, 311: 200 };
  for (const [item, count] of [
    [MLDJ_CUPID_1_TIME, 2],
    [CHARMCHAT_ITEM, 8],
    [CHARMDANCHAT_ITEM, 2],
  ])
    giveItem(player, item, count, world.clock.now());
}

const awardOf = (rank: number) => CONTEST_AWARDS.find(({ first, last }) => rank >= first && rank <= last);

function rewardText(rank: number) {
  const award = awardOf(rank);
  if (rank === 1) return `diamond:0|item:${KING_DRESS.join()}`;
  return award ? `${award.currency === 'gold' ? 'gold' : 'diamond'}:${award.amount}` : '';
}

export const service: Service = (world) => {
  const { accounts, clock, switches } = world;
  const session = switches.season === 'first' ? 1 : SEASON;
  accounts.seedOnce('contest', () => seed(world));

  const seasonsOf = (account: Account) => pastOf(account).seasons.filter((season) => season.session < session);

  /** 0 for somebody who took no part in the last season, or has had the award. */
  const unclaimedRank = (account: Account) =>
    pastOf(account).hasClaimed ? 0 : (seasonsOf(account).find((season) => season.session === session - 1)?.rank ?? 0);

  const kings = () =>
    Array.from({ length: session - 1 }, (_, ago) => {
      const king = ago ? crowdOf(world)[(ago - 1) * 5] : accounts.ready('king');
      return { id: king.id, matchId: session - 1 - ago, charm: KINGS_CHARM - ago * 273_000, ...looksOf(world, king) };
    });

  function payAward(account: Account) {
    const rank = unclaimedRank(account);
    const award = awardOf(rank);
    if (!rank) return false;
    pastOf(account).hasClaimed = true;
    if (rank === 1) for (const item of KING_DRESS) giveItem(account, item, 1, clock.now());
    return accounts.book(account, award ? { [award.currency]: award.amount } : {});
  }

  return {
    aux: {
      [Plaza.SUB_AUXI_MATCH_INFO]: onVerified(accounts, Plaza.CMD_Auxi_MatchInfo, (_, { account, reply }) => {
        const state = switches.season === 'settling' ? SETTLING : RUNNING;
        const info = { userId: account.id, session, state, endTime: SECONDS_LEFT, charm: account.charm };
        reply(Plaza.SUB_AUXI_MATCH_INFO_RESP, new Plaza.CMD_Auxi_MatchInfoResp(info));
      }),

      [Plaza.SUB_AUXI_KING_LIST]: onVerified(accounts, Plaza.CMD_Auxi_KingList, ({ pageNum }, { account, reply }) => {
        const { page, pages, rows } = pageOf(kings(), pageNum, KINGS_A_PAGE);
        const list = new Plaza.CMD_Auxi_KingListResp({
          userId: account.id,
          pageNum: page,
          totalPage: pages,
          size: rows.length,
          charm: rows.map(({ charm }) => charm),
          memberOrder: rows.map(({ memberOrder }) => memberOrder),
          userIdList: rows.map(({ id }) => id),
          matchId: rows.map(({ matchId }) => matchId),
        });
        for (const [k, { nickName, faceUrl }] of rows.entries())
          Object.assign(list, { [`nickName${k}`]: nickName, [`faceUrl${k}`]: faceUrl });
        reply(Plaza.SUB_AUXI_KING_LIST_RESP, list);
      }),

      [Plaza.SUB_AUXI_MATCH_LOG]: onVerified(accounts, Plaza.CMD_Auxi_MatchLog, ({ pageNum }, { account, reply }) => {
        const { page, pages, rows } = pageOf(seasonsOf(account), pageNum, SEASONS_A_PAGE);
        const log = new Plaza.CMD_Auxi_MatchLogResp({
          userId: account.id,
          pageNum: page,
          totalPage: pages,
          size: rows.length,
          session: rows.map(({ session }) => session),
          charm: rows.map(({ charm }) => charm),
          rank: rows.map(({ rank }) => rank),
        });
        reply(Plaza.SUB_AUXI_MATCH_LOG_RESP, log);
      }),

      [Plaza.SUB_AUXI_MATCH_REWARD_INFO]: onVerified(
        accounts,
        Plaza.CMD_AUXI_MatchRewardInfo,
        (_, { account, reply }) => {
          const rank = unclaimedRank(account);
          const award = { userId: account.id, rank, matchId: session - 1, rewards: rewardText(rank) };
          reply(Plaza.SUB_AUXI_MATCH_REWARD_INFO_RESP, new Plaza.CMD_AUXI_MatchRewardInfoResp(award));
        },
      ),

      [Plaza.SUB_AUXI_GET_MATCH_REWARD]: onVerified(
        accounts,
        Plaza.CMD_AUXI_GetMatchReward,
        (_, { account, reply }) => {
          const outcome = { userId: account.id, result: payAward(account) ? 0 : 1 };
          reply(Plaza.SUB_AUXI_GET_MATCH_REWARD_RESP, new Plaza.CMD_AUXI_GetMatchRewardResp(outcome));
        },
      ),
    },
  };
};

/** The charm room. Its tables mean nothing: everybody in the room sees everything. */
import { offsetOf } from '../../../src/base/codec/index.ts';
import * as GF from '../../../src/base/messages/frame/GlobalFrame.ts';
import { CHARM_CHAT } from '../../../src/base/vocabulary/contest.ts';
import { CHARMCHAT_ITEM, CHARMDANCHAT_ITEM } from '../../../src/base/vocabulary/items.ts';
import { propOf } from '../../../src/base/vocabulary/props.ts';
import { CMD_S_StatusFree } from '../../../src/charmroom/logic/GameMessage318.ts';
import { type Handlers, on } from '../../channel.ts';
import { charmLogOf } from '../../people/charm.ts';
import { giveItem } from '../../people/grants.ts';
import type { GameModule, GameTable, Viewer } from '../../room/game.ts';
import { wallet } from '../../room/messages.ts';
import { NO_DIAMONDS } from '../../room/spending.ts';
import { enliven, returnThrow } from './crowd.ts';
import { land, speak } from './deeds.ts';
import { ranking } from './ranking.ts';
import { publish, Standings, tell, updateBoard } from './standings.ts';
import { claim, progressToday, taskList } from './tasks.ts';

/**
 * The least that a chat request must bring: all that stands before its text. By default `on` asks
 * for the full record, and would close the connection on a text sent cut short.
 */
const CHAT_HEAD = offsetOf(new GF.CMD_GF_UserRankChat(), 'szChatMessage');
/**
 * Room for ten Chinese characters, as GBK takes two bytes for each.
 */
const MAX_BYTES = 20;
/**
 * `forDiamond` is how many one diamond buys: 5 lines, or 1 bullet comment.
 */
const LINES = { item: CHARMCHAT_ITEM, forDiamond: 5 };
const COMMENTS = { item: CHARMDANCHAT_ITEM, forDiamond: 1 };

function throwItem(table: GameTable, viewer: Viewer, { toUserId, itemId }: GF.CMD_GF_SendRoomItem) {
  const [{ world }, { account }] = [table, viewer];
  // Only those in the ranking can be hit; an unknown prop or target ends the request without an
  // answer.
  const [prop, target] = [propOf(itemId), ranking(world).find(({ id }) => id === toUserId)];
  if (!prop || !target) return;
  const price = { currency: prop.currency, amount: prop.price };
  // The throw itself is handed to `spend`. If that fails, no task progress is counted, and nobody
  // throws back.
  if (!viewer.spend(itemId, 1, price, () => land(table, account, target, prop))) return;
  progressToday(world, account).items += 1;
  publish(table);
  if (world.company) returnThrow(table, target, account, prop);
}

function chat(table: GameTable, viewer: Viewer, { type, szChatMessage: text }: GF.CMD_GF_UserRankChat) {
  const [{ world }, { account }] = [table, viewer];
  const isBullet = type === CHARM_CHAT.bullet;
  const { item, forDiamond } = isBullet ? COMMENTS : LINES;
  // Empty and overlong texts are dropped before anything is paid.
  if (!text || text.length > MAX_BYTES) return;
  // Whoever lacks the item first buys a pack for one diamond. If that booking fails, the viewer
  // gets a notice and nothing is said.
  if (!viewer.holds(item)) {
    if (!world.accounts.book(account, { diamonds: -1 })) return viewer.notify(NO_DIAMONDS);
    giveItem(account, item, forDiamond, table.now());
  }
  viewer.spend(item, 1, { currency: 'diamonds', amount: 1 }, () => speak(table, account, type, text));
  // Sent after both the purchase and the use, so one message shows the outcome of the two.
  viewer.send(wallet(viewer));
  if (isBullet) progressToday(world, account).comments += 1;
}

function takeAward(table: GameTable, viewer: Viewer, { taskId }: GF.CMD_GF_TaskReward) {
  // Must run before `taskList` and `wallet` are called, so that both show its effect. They are
  // sent after a failed claim too, behind a reply with the error flag.
  const charm = claim(table.world, viewer.account, taskId);
  const flag = charm ? GF.TASKFLAG.OK : GF.TASKFLAG.ERR;
  tell(viewer, GF.SUB_GF_TASK_REWARD_RESP, new GF.CMD_GF_TaskRewardResp({ flag, taskId, charm }));
  tell(viewer, GF.SUB_GF_TASK_LIST_RESP, taskList(table.world, viewer.account));
  viewer.send(wallet(viewer));
  publish(table);
}

function gameLog({ account }: Viewer) {
  const entries = Object.entries(charmLogOf(account).byKind);
  // `join` turns each pair into text: `{ 110: 500, 318: 20 }` becomes `110,500|318,20`, with a
  // size of 2. An empty log gives size 0 and an empty text.
  return new GF.CMD_GF_CharmLogResp({ userId: account.id, size: entries.length, logs: entries.join('|') });
}

function requestsOf(table: GameTable, viewer: Viewer): Handlers {
  // These four differ only in the sub command that is handed on to `updateBoard`.
  const opening = [GF.SUB_GF_RANK_USER_DATA, GF.SUB_GF_RANK_LIST, GF.SUB_GF_CROWD_RANK, GF.SUB_GF_CROWD_COUNT];
  return {
    ...Object.fromEntries(opening.map((sub) => [sub, () => updateBoard(viewer, new Standings(table), sub)])),
    [GF.SUB_GF_SEND_ROOM_ITEM]: on(GF.CMD_GF_SendRoomItem, (request) => throwItem(table, viewer, request)),
    [GF.SUB_GF_RANK_CHAT]: on(GF.CMD_GF_UserRankChat, (request) => chat(table, viewer, request), CHAT_HEAD),
    [GF.SUB_GF_RANK_ROOM_USER_LIST]: on(GF.CMD_GF_RankRoomUserList, ({ pageNum }) => {
      // One packet for each row of the page. `Standings` is built at each request, not once for a
      // viewer.
      for (const row of new Standings(table).userList(pageNum)) tell(viewer, GF.SUB_GF_RANK_ROOM_USER_LIST_RESP, row);
    }),
    [GF.SUB_GF_SEARCH_USER_RANK_DATA]: on(GF.CMD_GF_SearchUserRankData, ({ rank }) =>
      tell(viewer, GF.SUB_GF_SEARCH_USER_RANK_DATA_RESP, new Standings(table).holderOf(rank)),
    ),
    // Nothing is read from the body, so `on` is not needed and no size is too short.
    [GF.SUB_GF_TASK_LIST]: () => tell(viewer, GF.SUB_GF_TASK_LIST_RESP, taskList(table.world, viewer.account)),
    [GF.SUB_GF_TASK_REWARD]: on(GF.CMD_GF_TaskReward, (request) => takeAward(table, viewer, request)),
    [GF.SUB_GF_CHARM_LOG]: () => tell(viewer, GF.SUB_GF_CHARM_LOG_RESP, gameLog(viewer)),
    [GF.SUB_GF_CHARM_USER_LOG]: on(GF.CMD_GF_CharmUserLog, ({ pageIndex }) =>
      tell(viewer, GF.SUB_GF_CHARM_USER_LOG_RESP, new Standings(table).itemLog(viewer.account, pageIndex)),
    ),
  };
}

/**
 * Sets up one table: a beat each second, the crowd if the world has company, then the hooks for
 * the room.
 */
const charmRoom: GameModule = (table) => {
  table.every(1, () => {
    // Counts for those at this table only, though `publish` also follows what happens elsewhere.
    for (const { account } of table.viewers) progressToday(table.world, account).seconds += 1;
    // Charm changes at the other games' tables too.
    publish(table);
  });
  if (table.world.company) enliven(table);
  return {
    seating: { fill: 0 },
    // The scene is the same for each viewer: a free table, with nothing of a running game to bring
    // back.
    restore: (viewer) => viewer.showScene(GF.GS_FREE, new CMD_S_StatusFree()),
    requests: (viewer) => ({ [GF.MDM_GF_FRAME]: requestsOf(table, viewer) }),
    join: () => publish(table),
    leave() {
      // The beat adds seconds without saving them, so this is where they are kept when a viewer
      // goes.
      table.world.accounts.save();
      publish(table);
    },
  };
};

export const games = { 318: charmRoom };

export const tips = { 318: '收到玫瑰、丘比特就涨魅力，也可以送给自己；每期魅力最高的人成为魅力之王。' };

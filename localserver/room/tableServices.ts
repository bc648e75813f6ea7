/** What the users of a table do besides playing. Who sent a message is the server's word, never the sender's. */
import { offsetOf } from '../../src/base/codec/index.ts';
import * as GF from '../../src/base/messages/frame/GlobalFrame.ts';
import { BLESSING_STEP } from '../../src/base/vocabulary/blessings.ts';
import { JPQ_1_DAY, TRK_1_TIME } from '../../src/base/vocabulary/items.ts';
import type { Body } from '../../src/base/wire/packetStream.ts';
import { type Handlers, on } from '../channel.ts';
import { blacklistPage, kick, pardon } from './blacklist.ts';
import { showBlessing, takeBlessing } from './blessings.ts';
import { buyCounterDay } from './counterDay.ts';
import { givePresent } from './presents.ts';
import { GONE } from './room.ts';
import type { Table } from './table.ts';
import { allowLook, askForCards, isNoCheat, sayLine, sayVoice } from './talk.ts';
import type { User } from './user.ts';

const CHAT_HEAD = offsetOf(new GF.CMD_GF_UserChat(), 'szChatMessage');
const VOICE_HEAD = offsetOf(new GF.CMD_GF_Voice(), 'url');
/**
 * Counted in UTF-16 units, as `length` does: 500 pass, and 501 are dropped without an answer.
 */
const MAX_CHAT = 500;
const MAX_ADDRESS = 255;
/**
 * Bounds only the length that `answerVoice` gets, where -5 becomes 0 and 90 becomes 20; `sayVoice`
 * gets the sender's number as it came.
 */
const MAX_VOICE_SECONDS = 20;

/**
 * A count of 2 is no counter day; from a player it goes on to `takeBlessing`, which refuses it.
 */
const isCounterDay = ({ itemId, cnt }: GF.CMD_GF_DeductItem) => itemId === JPQ_1_DAY && cnt === 1;

function everybodys(user: User, table: Table): Handlers {
  // Goes to the asking user alone, unlike `table.send`.
  const reply = (sub: number, body: Body) => user.send([GF.MDM_GF_FRAME, sub, body]);

  const chat = ({ szChatMessage }: GF.CMD_GF_UserChat) => {
    if (!szChatMessage || szChatMessage.length > MAX_CHAT) return;
    if (isNoCheat(table)) return user.notify('防作弊房间不允许发送文字聊天');
    // Only the text is taken from the message; the sender is the `user` to whom these handlers
    // belong.
    sayLine(table, user, szChatMessage);
    table.company.answerLine();
  };
  const speak = ({ url, sec }: GF.CMD_GF_Voice) => {
    if (!url || url.length > MAX_ADDRESS) return;
    sayVoice(table, user, url, sec);
    table.company.answerVoice(Math.min(Math.max(sec, 0), MAX_VOICE_SECONDS));
  };
  return {
    [GF.SUB_GF_USER_CHAT]: on(GF.CMD_GF_UserChat, chat, CHAT_HEAD),
    [GF.SUB_GF_VOICE]: on(GF.CMD_GF_Voice, speak, VOICE_HEAD),
    [GF.SUB_GF_MANAGE_LIST]: on(GF.CMD_GF_ManageList, (request) =>
      reply(GF.SUB_GF_MANAGE_LIST_RESP, blacklistPage(user, request)),
    ),
    [GF.SUB_GF_MANAGE_USER]: on(GF.CMD_GF_ManageUser, (request) =>
      reply(GF.SUB_GF_MANAGE_USER_RESP, pardon(user, request)),
    ),
  };
}

function watchers(watcher: User, table: Table): Handlers {
  return {
    [GF.SUB_GF_APPLYLOOK]: on(GF.CMD_GF_ApplyLook, (request) => {
      // Looked up on each request, as the seat may have changed hands or be empty. For an empty
      // seat `watched?.id` is undefined, which equals no id, so nothing is asked.
      const watched = table.seats[watcher.chair];
      const isMeant = request.chairid === watcher.chair && request.userid === watched?.id;
      if (isMeant) askForCards(table, watcher, watched);
    }),
    // Watchers see the counter's badge too, and may buy the day for later.
    [GF.SUB_GF_DEDUCT_ITEM]: on(GF.CMD_GF_DeductItem, (request) => {
      if (isCounterDay(request)) buyCounterDay(table, watcher);
      else if (request.itemId === TRK_1_TIME) watcher.notify('旁观玩家不能踢人或拉黑他人');
    }),
  };
}

function players(player: User, table: Table): Handlers {
  /** The id may be the player's own, or of nobody at this table. */
  const toward = (userId: number, act: (other: User) => void, refuse = () => {}) => {
    // Covers seated players and watchers, which ALLOWLOOK needs to find a watcher by id.
    const other = table.othersThan(player).find(({ id }) => id === userId);
    if (other) act(other);
    else refuse();
  };
  return {
    [GF.SUB_GF_USER_READY]: () => table.ready(player),
    [GF.SUB_GF_REQ_DISS_TABLE]: () => table.vote.ask(player),
    [GF.SUB_GF_RESP_DISS_TABLE]: on(GF.CMD_GF_RespDissTable, ({ opcode }) => table.vote.answer(player, opcode !== 0)),
    [GF.SUB_GF_ALLOWLOOK]: on(GF.CMD_GF_AllowLook, ({ userid, look }) =>
      toward(userid, (watcher) => watcher.chair === player.chair && allowLook(table, watcher, !!look)),
    ),
    [GF.SUB_GF_SENDGIFT]: on(GF.CMD_GF_SendGift, ({ gift, touserid }) =>
      toward(touserid, ({ chair }) => {
        // Built anew from the two users, so false chairs or senders go no further: a claimed `to`
        // of 77 goes out as the receiver's real chair.
        const sent = new GF.CMD_GF_SendGift({ from: player.chair, to: chair, gift, fromuserid: player.id, touserid });
        table.send([GF.MDM_GF_FRAME, GF.SUB_GF_SENDGIFT, sent]);
      }),
    ),
    [GF.SUB_GF_SEND_TABLE_ITEM]: on(GF.CMD_GF_SendTableItem, ({ toUserId, itemId }) =>
      toward(toUserId, (receiver) => givePresent(table, player, receiver, itemId)),
    ),
    [GF.SUB_GF_DEDUCT_ITEM]: on(GF.CMD_GF_DeductItem, (request) => {
      const { itemId, cnt, toUserId } = request;
      const kickOut = (target: User) => kick(table, player, target, request);
      // `takeBlessing` must come last, since it gets whatever is neither a kick card nor a single
      // counter day, odd counts such as -1 included.
      if (itemId === TRK_1_TIME) toward(toUserId, kickOut, () => player.notify(GONE));
      else if (isCounterDay(request)) buyCounterDay(table, player);
      else takeBlessing(table, player, itemId, cnt);
    }),
    [GF.SUB_GF_OPEN_BLESSING]: on(GF.CMD_GF_OpenBlessing, ({ type }) => {
      // Other steps are ignored, so a client can't announce a paid blessing itself; that follows
      // from `takeBlessing`.
      if (type === BLESSING_STEP.begins) showBlessing(table, player, type);
    }),
  };
}

/**
 * The role is read once, when the handlers are made. A watcher who takes a seat needs a new set,
 * or they would keep the watcher's.
 */
export const tableServices = (user: User, table: Table): Handlers => ({
  ...everybodys(user, table),
  ...(user.isWatching ? watchers(user, table) : players(user, table)),
});

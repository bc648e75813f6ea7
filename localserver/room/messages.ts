/** What the room says about users, tables and itself. */

import { cutSize, encode, offsetOf } from '../../src/base/codec/index.ts';
import { GAME_GENRE_GOLD, INVALID_TABLE, tagUserInfoHead } from '../../src/base/messages/def/GlobalDef.ts';
import {
  CMD_GF_Message,
  MDM_GF_FRAME,
  SMT_CLOSE_GAME,
  SUB_GF_MESSAGE,
} from '../../src/base/messages/frame/GlobalFrame.ts';
import * as Field from '../../src/base/messages/GlobalField.ts';
import * as GR from '../../src/base/messages/game/CMD_Game.ts';
import { membershipOfOrder } from '../../src/base/model/membership.ts';
import { type Account, membership } from '../people/accounts.ts';
import { itemPages, wornDress } from '../people/wardrobe.ts';
import { base64, gbk } from '../texts.ts';
import { TABLE_COUNT } from './rooms.ts';
import type { Table } from './table.ts';
import type { Message, User } from './user.ts';

/** A membership as other users are told it: in months, twelve for each level of a yearly one. */
export function memberMonths(account: Account, now: number) {
  // Level 2 of a yearly membership goes out as 24, level 2 of any other type as 2.
  const { vipType, level } = membershipOfOrder(membership(account, now).order);
  return vipType === 'year' ? level * 12 : level;
}

/**
 * Shared by `arrival` and `status`, so that both place a user in the same way. Without a table the
 * id is INVALID_TABLE.
 */
const seatOf = (user: User) => ({
  dwUserID: user.id,
  wTableID: user.table?.id ?? INVALID_TABLE,
  wChairID: user.chair,
  cbUserStatus: user.status,
});

/**
 * A watcher sits at a player's chair, so reading the totals by chair would show that player's
 * score as the watcher's; hence the fixed 0. Without a table or a series `lScore` stays undefined.
 */
const scoreOf = ({ account, table, chair, isWatching }: User) => ({
  lGold: account.gold,
  lScore: isWatching ? 0 : table?.series?.totals[chair],
  lWinCount: account.wins,
  lLostCount: account.losses,
  lDrawCount: account.draws,
  lFleeCount: account.flees,
  lExperience: account.experience,
  lBeauty: account.charm,
});

/**
 * Dress and membership are worked out by the world's clock at the moment of the call, so a message
 * that is kept tells of the time it was built. The nickname travels twice in the tail, once as GBK
 * and once as base64.
 */
export function arrival(user: User): Message {
  const { account } = user;
  const looks = { wFaceID: account.face, cbGender: account.gender, dwUserRight: account.rights };
  const head = new tagUserInfoHead({ ...seatOf(user), ...looks, UserScoreInfo: scoreOf(user), lBeauty: account.charm });
  const body = Field.withTail(head, [
    [Field.DTP_USER_NICKNAME, gbk(account.nickname, 32)],
    [Field.DTP_USER_UTF8NICKNAME, base64(account.nickname)],
    [Field.DTP_USER_USE_ITEMS, wornDress(account, user.room.world.clock.now()).join()],
    [Field.DTP_USER_MEMBER_ORDER, memberMonths(account, user.room.world.clock.now())],
  ]);
  return [GR.MDM_GR_USER, GR.SUB_GR_USER_COME, body];
}

/**
 * What a caller may put in place of the user's present seat. `status` spreads it last, so it wins
 * over `seatOf`, and a move can be told before it is made. The user id is not among the fields.
 */
export type Place = Pick<GR.CMD_GR_UserStatus, 'wTableID' | 'wChairID' | 'cbUserStatus'>;

/** Where the user is, or is about to be. */
export const status = (user: User, place?: Place): Message => [
  GR.MDM_GR_USER,
  GR.SUB_GR_USER_STATUS,
  new GR.CMD_GR_UserStatus({ ...seatOf(user), ...place }),
];

/**
 * Reads account and series totals at the call, so it has to be built after the change that it is
 * to show.
 */
export const score = (user: User): Message => [
  GR.MDM_GR_USER,
  GR.SUB_GR_USER_SCORE,
  new GR.CMD_GR_UserScore({ dwUserID: user.id, UserScore: scoreOf(user) }),
];

export const wallet = ({ account: { id, diamonds, gold, charm } }: Pick<User, 'account'>): Message => [
  GR.MDM_GR_USER,
  GR.SUB_GR_USER_DATA,
  new GR.CMD_GR_UserInfo({ userId: id, diamond: diamonds, gold, charm }),
];

/**
 * Gives a list, one message for each page, so callers spread it as `welcome` does.
 */
export const items = ({ account, room }: User) =>
  itemPages(account, room.world.clock.now()).map(
    (page): Message => [GR.MDM_GR_USER, GR.SUB_GR_USER_ITEM, new GR.CMD_GR_UserItem(page)],
  );

/** Blank outside a friend room, which wipes what the client kept of an earlier one. */
export function seriesInfo(table?: Table): Message {
  // At a gold-room table the id and the hands are still told, and only the four values of the
  // series stay undefined.
  const series = table?.series;
  const info = new GR.CMD_GR_TableInfo2({
    wTableID: table?.id ?? INVALID_TABLE,
    wTablePlayRanderTimes: table?.hands,
    nJS: series?.length,
    dwTableOwner: series?.owner,
    pass: series?.number,
    nFeeType: series?.feeType,
  });
  return [GR.MDM_GR_STATUS, GR.SUB_GR_TABLE_INFO2, info];
}

export const tableStatus = ({ id, isPlaying, hands }: Table): Message => [
  GR.MDM_GR_STATUS,
  GR.SUB_GR_TABLE_STATUS,
  new GR.CMD_GR_TableStatus({ wTableID: id, bPlayStatus: +isPlaying, dwTablePlayRanderTimes: hands }),
];

/**
 * Has no body and depends on nobody, so one shared array serves every receiver and must not be
 * changed.
 */
export const openScene: Message = [GR.MDM_GR_STATUS, GR.SUB_GR_START_GAMECLIENT];

/** The answer to a logon. No news of other tables follows: the client forgets their users before it changes place. */
export function welcome(user: User, company = user.room.everybody): Message[] {
  const { room, table } = user;
  const shape = { wKindID: room.info.kind, wTableCount: TABLE_COUNT, wChairCount: room.chairs };
  // The order is part of the protocol: the user's own arrival comes before the others, and the
  // finish closes the list. The user is filtered out of `company`, or they would arrive twice. A
  // caller may pass a smaller company, as `Recorder.begin` does with the viewers of one table.
  return [
    [GR.MDM_GR_LOGON, GR.SUB_GR_LOGON_SUCCESS, new GR.CMD_GR_LogonSuccess({ dwUserID: user.id })],
    [GR.MDM_GR_INFO, GR.SUB_GR_SERVER_INFO, new GR.CMD_GR_ServerInfo({ ...shape, wGameGenre: GAME_GENRE_GOLD })],
    ...[user, ...company.filter((other) => other !== user)].map(arrival),
    seriesInfo(table),
    ...items(user),
    [GR.MDM_GR_LOGON, GR.SUB_GR_LOGON_FINISH],
  ];
}

export const logonRefusal = (lErrorCode: number, text: string): Message => [
  GR.MDM_GR_LOGON,
  GR.SUB_GR_LOGON_ERROR,
  new GR.CMD_GR_LogonError({ lErrorCode, szErrorDescribe: gbk(text, 127) }),
];

export const seatRefusal = (text: string): Message => [
  GR.MDM_GR_USER,
  GR.SUB_GR_SIT_FAILED,
  new GR.CMD_GR_SitFailed({ szFailedDescribe: gbk(text, 255) }),
];

/** The room's and the table's system messages have one layout. */
function systemText(wMessageType: number, text: string) {
  const message = new CMD_GF_Message({ wMessageType, szContent: gbk(text, 1023) });
  // The length counts the text alone: were `szContent` to start at byte 4 and the cut size to be
  // 15, it would be 11. It has to be set before `encode`, which gets the same size, so that the
  // length told and the bytes sent agree.
  const size = cutSize(message, 'szContent');
  message.wMessageLength = size - offsetOf(message, 'szContent');
  return encode(message, size);
}

export const notice = (text: string, type: number): Message => [MDM_GF_FRAME, SUB_GF_MESSAGE, systemText(type, text)];
export const tableClosed = (text: string) => notice(text, SMT_CLOSE_GAME);

/**
 * Shares its body with `notice` but goes under another pair of commands, so the two are told apart
 * before the type is read.
 */
export const roomClosed = (text: string): Message => [
  GR.MDM_GR_SYSTEM,
  GR.SUB_GR_MESSAGE,
  systemText(GR.SMT_CLOSE_ROOM, text),
];

/** The logon server: one logon a connection, answered by the player's record and the lists of games and rooms. */

import { encode, type WireRecord } from '../src/base/codec/index.ts';
import {
  AREA_ANDROID,
  SOCKET_PACKAGE,
  tagGameKind,
  tagGameKindEx,
  tagGameServer,
  tagGameServerEx,
  type tagUserLogonInfo,
} from '../src/base/messages/def/GlobalDef.ts';
import * as Field from '../src/base/messages/GlobalField.ts';
import * as Plaza from '../src/base/messages/plaza/CMD_Plaza.ts';
import { ROOM_LIMIT } from '../src/base/model/rooms.ts';
import { UR_REALNAME, USER_RIGHT_VISITOR } from '../src/base/model/users.ts';
import { type Channel, on } from './channel.ts';
import { type Account, digestOf, membership, rightsOf } from './people/accounts.ts';
import { GUEST, PHONE } from './people/passes.ts';
import { wornDress } from './people/wardrobe.ts';
import { EDITION_ROOMS, KINDS, ROOMS, type RoomInfo } from './room/rooms.ts';
import { base64, gbk } from './texts.ts';
import type { World } from './world.ts';

type Refusal = NonNullable<Account['refusal']>;
/**
 * An account may carry a refusal of its own, in the same shape as a failed check. One test in
 * `answer` therefore covers both, and a right password does not help an account that is refused.
 */
type Verdict = Account | { refusal: Refusal };

const refusal = (code: number, text: string) => ({ refusal: { code, text } });

function byAccount({ accounts }: World, { szAccounts, szPassWord }: Plaza.CMD_GP_LogonByAccounts2): Verdict {
  const account = accounts.byLogonName(szAccounts);
  if (!account) return refusal(Plaza.ERC_GP_ACCOUNTS_NOT_EXIST, '账号不存在');
  // The client sends a digest, not the password. Only the sent one is put in lower case, so the
  // stored one must be so already.
  return account.digest === szPassWord.toLowerCase() ? account : refusal(Plaza.ERC_GP_PASSWORD_ERCOR, '密码错误');
}

function asGuest(world: World, { szLocalMac: openId, szPassWord, logoninfo }: Plaza.CMD_GP_AutoReg2): Verdict {
  // On Android the device's serial is open id and token in one. The prefix keeps it from naming a mini-game guest.
  if (logoninfo.areaid === AREA_ANDROID && openId && szPassWord === digestOf(openId))
    return outsideAccount(world, GUEST, `device:${openId}`);
  // For all other guests, and for an Android one whose digest does not match: these need a pass
  // for this open id.
  if (world.passes.admits(GUEST, openId, szPassWord)) return outsideAccount(world, GUEST, openId);
  return refusal(Plaza.ERC_GP_AUTOREG_ERROR, '游客登录失败，请重试');
}

function byToken(world: World, { usertype, szAccounts, szToken }: Plaza.CMD_GP_Login3rd): Verdict {
  // The type comes from the client, so the pass must hold for the type, the id and the token
  // together before an account is looked up or made.
  if (world.passes.admits(usertype, szAccounts, szToken)) return outsideAccount(world, usertype, szAccounts);
  return refusal(Plaza.ERC_GP_PASSWORD_ERCOR, '登录凭证已失效，请重新登录');
}

/** The account of a guest, a phone number or a chat-platform user, made at its first logon. */
function outsideAccount({ accounts, switches }: World, userType: number, who: string) {
  const isPhone = userType === PHONE;
  // A phone number is looked up by itself. An outside id counts only together with its type, as
  // two types may use the same id.
  const known = isPhone
    ? accounts.byPhone(who)
    : accounts.find((account) => account.userType === userType && account.outsideId === who);
  // The rights and the experience are for a new account only; a known one is returned as it
  // stands.
  const rights = UR_REALNAME | (userType === GUEST ? USER_RIGHT_VISITOR : 0);
  const experience = switches.veteran ? 10 : 0;
  return known ?? accounts.create({ userType, rights, experience, ...(isPhone ? { phone: who } : { outsideId: who }) });
}

function success(account: Account, version: number, now: number) {
  const member = membership(account, now);
  const fixed = new Plaza.CMD_GP_LogonSuccess({
    dwUserID: account.id,
    cbGender: account.gender,
    wFaceID: account.face,
    dwUserRight: rightsOf(account),
    usertype: account.userType,
    dwExperience: account.experience,
    iGold: account.gold,
    cbMember: member.order,
    dbMemberOverTime: member.secondsLeft,
  });
  // The tagged fields follow the fixed record in the same packet. The nickname goes twice, once in
  // GBK with a limit and once in base64.
  return Field.withTail(fixed, [
    // The client saves these two, and logs on with them at its next start.
    [Field.DTP_USER_REGACCOUNTS, account.name],
    [Field.DTP_USER_PASS, account.digest],
    [Field.DTP_USER_NICKNAME, gbk(account.nickname, 31)],
    [Field.DTP_USER_UTF8NICKNAME, base64(account.nickname)],
    [Field.DTP_USER_PHONE, account.phone],
    [Field.DTP_USER_DIAMOND, account.diamonds],
    [Field.DTP_USER_GIFT, account.gifts],
    [Field.DTP_USER_CHARM, account.charm],
    [Field.DTP_USER_USE_ITEMS, wornDress(account, now).join()],
    // A client that is newer than the business version hides features.
    [Field.DTP_BUSINESS_VERSION, version],
  ]);
}

/**
 * Passed straight to `map`, so the sort id is the place in the list. The players online are summed
 * over the common rooms: two rooms of this kind with 12 and 30 make 42. An edition's own rooms are
 * not counted.
 */
const kindEntry = ({ kind, name }: (typeof KINDS)[number], wSortID: number) =>
  new tagGameKind({
    wSortID,
    wKindID: kind,
    szKindName: gbk(name, 31),
    dwOnLineCount: ROOMS.reduce((sum, room) => sum + (room.kind === kind ? room.online : 0), 0),
  });

const roomEntry = (room: RoomInfo, wSortID: number) =>
  new tagGameServer({
    wSortID,
    wKindID: room.kind,
    wServerID: room.id,
    wStationID: room.station,
    wServerPort: room.port,
    dwOnLineCount: room.online,
    szServerName: gbk(room.name, 31),
    cbRoomMode: room.mode,
  });

/**
 * A limit of 0 means none: `&&` then yields 0 and sets no bit. With a least of 1000 and a most of
 * 0, the mask holds only the bit for the minimum.
 */
function roomDetails({ kind, id, minGold, maxGold, rule }: RoomInfo) {
  // Encoded first, because the record also states the length of the text as it is sent, after any
  // cut.
  const szRule = gbk(rule, 255);
  return new tagGameServerEx({
    wKindID: kind,
    wServerID: id,
    dwGameLimitMask: (minGold && ROOM_LIMIT.ROOM_LIMIT_GOLD_MIN) | (maxGold && ROOM_LIMIT.ROOM_LIMIT_GOLD_MAX),
    lGoldLeast: minGold,
    lGoldMost: maxGold,
    szAddr: '127.0.0.1',
    nRuleLen: szRule.length,
    szRule,
  });
}

/** As many records to a packet as fit. */
function sendList(channel: Channel, sub: number, records: WireRecord[]) {
  // With records of 100 bytes and room for 250, two go into each packet. The list must not be
  // empty, its records must be of one size, and each must fit into a packet: a step of 0 would
  // never end the loop.
  const perPacket = Math.floor(SOCKET_PACKAGE / records[0].fieldSize);
  for (let at = 0; at < records.length; at += perPacket) {
    const page = records.slice(at, at + perPacket).map((entry) => encode(entry));
    channel.send(Plaza.MDM_GP_SERVER_LIST, sub, Buffer.concat(page));
  }
}

function sendLists(channel: Channel, logoninfo: tagUserLogonInfo) {
  // The client's own version goes back to it as the greatest one.
  const versions = new tagGameKindEx({ wKindID: logoninfo.kindid, maxversion: logoninfo.version, logoninfo });
  // The common rooms come first, so their sort ids are the same for every edition. An edition
  // without rooms of its own adds nothing.
  const rooms = [...ROOMS, ...(EDITION_ROOMS[logoninfo.kindid] ?? [])];
  sendList(channel, Plaza.SUB_GP_LIST_KIND, KINDS.map(kindEntry));
  channel.send(Plaza.MDM_GP_SERVER_LIST, Plaza.SUB_GP_LIST_KINDEX, versions);
  sendList(channel, Plaza.SUB_GP_LIST_SERVER, rooms.map(roomEntry));
  // Each room's details travel in a packet of their own, after the list that introduces the rooms.
  for (const room of rooms) channel.send(Plaza.MDM_GP_SERVER_LIST, Plaza.SUB_GP_LIST_SERVEREX, roomDetails(room));
  channel.send(Plaza.MDM_GP_SERVER_LIST, Plaza.SUB_GP_LIST_FINISH);
}

/**
 * The outer call binds the world once; the inner one runs for each connection and sets up its
 * routes.
 */
export const logonServer = (world: World) => (channel: Channel) => {
  /** The client ends the connection, either way. */
  function answer(verdict: Verdict, logoninfo: tagUserLogonInfo) {
    // Takes the logon routes away before anything is sent, so a second request on this connection
    // is not answered.
    channel.route(Plaza.MDM_GP_LOGON, {});
    if (verdict.refusal) {
      const { code, text } = verdict.refusal;
      const error = new Plaza.CMD_GP_LogonError({ lErrorCode: code, szErrorDescribe: gbk(text, 127) });
      channel.send(Plaza.MDM_GP_LOGON, Plaza.SUB_GP_LOGON_ERROR, error);
    } else if ('id' in verdict) {
      // Remembers which edition the player came with, by user id. A later logon from another
      // edition replaces it.
      world.editions.set(verdict.id, logoninfo.kindid);
      // The version that the client reported is sent back as the business version, so the client
      // is not newer than it and hides nothing.
      const body = success(verdict, logoninfo.version, world.clock.now());
      channel.send(Plaza.MDM_GP_LOGON, Plaza.SUB_GP_LOGON_SUCCESS, body);
      sendLists(channel, logoninfo);
      // Sent last: by then the client has its record, the kinds, the rooms and their details.
      channel.send(Plaza.MDM_GP_LOGON, Plaza.SUB_GP_LOGON_FINISH);
    }
  }
  // The three ways to log on differ only in how they reach a verdict; `answer` treats the result
  // alike.
  channel.route(Plaza.MDM_GP_LOGON, {
    [Plaza.SUB_GP_LOGON_ACCOUNTS2]: on(Plaza.CMD_GP_LogonByAccounts2, (ask) =>
      answer(byAccount(world, ask), ask.logoninfo),
    ),
    [Plaza.SUB_GP_AUTOREG2]: on(Plaza.CMD_GP_AutoReg2, (ask) => answer(asGuest(world, ask), ask.logoninfo)),
    [Plaza.SUB_GP_LOGIN3RD]: on(Plaza.CMD_GP_Login3rd, (ask) => answer(byToken(world, ask), ask.logoninfo)),
  });
};

/** The room servers: the logon, the seat requests, and the road from a connection to its table. */

import { INVALID_TABLE, US_NULL, US_READY, US_SIT } from '../../src/base/messages/def/GlobalDef.ts';
import { MDM_GF_FRAME, MDM_GF_GAME, SUB_GF_INFO } from '../../src/base/messages/frame/GlobalFrame.ts';
import * as GR from '../../src/base/messages/game/CMD_Game.ts';
import { type Accept, type Channel, type Handler, type Handlers, on } from '../channel.ts';
import { moduleOf } from '../games/index.ts';
import type { World } from '../world.ts';
import * as say from './messages.ts';
import { Room } from './room.ts';
import { ROOMS } from './rooms.ts';
import { tableServices } from './tableServices.ts';
import { type Message, User } from './user.ts';

/**
 * The code of a refusal that names no room. One that does name a room is above ELSEWHERE, so the
 * two kinds cannot be confused.
 */
const REFUSED = 1;
/** A sit request ends before its password. */
const SIT_REQUEST_SIZE = 7;
/** Added to a position, it makes the code of the refusal that names that room. */
const ELSEWHERE = 100;

/**
 * The handlers keep the user, not the table, so they read the user's table when the request comes.
 * A request that succeeds gets no answer from here; a refusal goes back as text.
 */
function seatRequests(user: User): Handlers {
  const { room } = user;
  const answer = (refusal?: string) => refusal && user.channel?.send(...say.seatRefusal(refusal));
  // Naming the table one already sits at counts as asking for a different one, because sitAnywhere
  // passes over the present table.
  const sit = ({ wTableID, wChairID }: GR.CMD_GR_UserSitReq) =>
    wTableID === INVALID_TABLE || wTableID === user.table?.id
      ? room.sitAnywhere(user, US_SIT)
      : room.sitAtNumber(user, wTableID, wChairID);
  // An unbound user is released at once. A bound one in a running hand is handed to the game's
  // abandon, if it has one; bound with no hand running, the request does nothing.
  const leave = () => {
    if (!user.isBound) user.table?.release(user);
    else if (user.table?.isPlaying) user.table.game.abandon?.(user.chair);
  };
  return {
    [GR.SUB_GR_USER_SIT_REQ]: on(GR.CMD_GR_UserSitReq, (request) => answer(sit(request)), SIT_REQUEST_SIZE),
    [GR.SUB_GR_USER_SIT_AND_READY]: () => answer(room.sitAnywhere(user, US_READY)),
    [GR.SUB_GR_USER_SIT_FROM_LOOK]: on(GR.CMD_GR_UserSitFromLook, ({ wTableID, wChairID }) =>
      answer(room.sitFromWatching(user, wTableID, wChairID)),
    ),
    [GR.SUB_GR_USER_REQ_LOOK_USER]: on(GR.CMD_GR_UserReqLookUser, ({ userid }) => answer(room.watch(user, userid))),
    [GR.SUB_GR_USER_REQ_NEW_TABLE]: on(GR.CMD_GR_UserReqNewTable, ({ rule }) =>
      answer(room.openFriendTable(user, rule)),
    ),
    [GR.SUB_GR_USER_REQ_JOIN_TABLE]: on(GR.CMD_GR_UserReqJoinTable, ({ pass }) => answer(room.join(user, pass))),
    [GR.SUB_GR_USER_REQ_ENTER_MATCH_ROOM]: () => answer('比赛尚未开放'),
    [GR.SUB_GR_USER_LEFT_GAME_REQ]: leave,
    [GR.SUB_GR_USER_STANDUP_REQ]: leave,
  };
}

/**
 * The scene request is looked up before the table check, so that it gets an answer even when the
 * table has gone. For other requests the game's own handler comes before the table's service of
 * the same number.
 */
function frameHandler(user: User, sub: number): Handler | undefined {
  const { table } = user;
  // The table may have gone while the client was loading its scene.
  if (sub === SUB_GF_INFO)
    return () => (table ? table.restore(user) : user.channel?.send(...say.tableClosed('牌桌已解散')));
  if (!table) return undefined;
  const games = table.game.requests?.(user)[MDM_GF_FRAME]?.[sub];
  // A scene may send these even before it asks for the table.
  if (games) user.hasScene = true;
  return games ?? (user.hasScene ? tableServices(user, table)[sub] : undefined);
}

/**
 * Someone watching gets no moves but can still use the game's requests. Moves are looked up by the
 * user's present chair, not by one that the packet names.
 */
function gameHandler(user: User, sub: number) {
  const game = user.hasScene ? user.table?.game : undefined;
  const move = user.isWatching ? undefined : game?.moves?.(user.chair)[sub];
  return move ?? game?.requests?.(user)[MDM_GF_GAME]?.[sub];
}

function connect(user: User, channel: Channel) {
  user.channel = channel;
  user.room.users.set(user.id, user);
  // A seated user who logs on again keeps the same User with a new channel. The comparison stops a
  // late close of the old channel from disconnecting them.
  channel.onClose(() => user.channel === channel && user.room.disconnect(user));
  channel.route(GR.MDM_GR_LOGON, {});
  channel.route(GR.MDM_GR_USER, seatRequests(user));
  // The handler is chosen for each packet, since the table, the chair and the scene state change
  // while the connection lasts.
  channel.route(MDM_GF_FRAME, (packet) => frameHandler(user, packet.sub)?.(packet, channel));
  channel.route(MDM_GF_GAME, (packet) => gameHandler(user, packet.sub)?.(packet, channel));
  // Past the tape, which has a welcome of its own.
  for (const message of say.welcome(user)) channel.send(...message);
  // For a kept seat this is the counterpart of the call in Room.disconnect: the table learns that
  // its player has a channel again.
  user.table?.connectionChanged(user);
}

function hangUp(channel: Channel | undefined, lastWord: Message) {
  channel?.send(...lastWord);
  channel?.close();
}

/**
 * All refusals come before the old connection is touched, so a failed logon leaves a game in
 * progress on another connection as it was.
 */
function logOn(room: Room, { dwUserID, szPassWord }: GR.CMD_GR_LogonByUserID2, channel: Channel) {
  const account = room.world.accounts.verify(dwUserID, szPassWord);
  if (!account) return hangUp(channel, say.logonRefusal(REFUSED, '账号或密码不正确，请重新登录'));

  // The map is shared by all rooms, so this also finds somebody who is in another one.
  const known = room.users.get(account.id);
  const seated = known?.room.keepsSeat(known) ? known : undefined;
  const isElsewhere = seated && seated.room !== room;
  if (isElsewhere && !seated.mayGoEarly) {
    const { kind, id, name } = seated.room.info;
    // For a seat in room 5 of kind 106 the code is 106 * 1000 + 100 + 5 = 106105.
    return hangUp(channel, say.logonRefusal(kind * 1000 + ELSEWHERE + id, `您还在${name}中游戏，不能进入其他房间`));
  }
  // Somebody already in this room is let through, full or not. A room whose announced count equals
  // its capacity, 600 of 600, is full for all newcomers.
  if (known?.room !== room && room.isFull)
    return hangUp(channel, say.logonRefusal(REFUSED, '房间已满，请选择其他房间'));

  hangUp(known?.channel, say.roomClosed('您的账号已在别处进入游戏'));
  // Reached only if the seat elsewhere may be left early. It is given up before connect stores a
  // new User under the same id.
  if (isElsewhere) seated.table?.release(seated, US_NULL);
  connect(seated && !isElsewhere ? seated : new User(account, room), channel);
}

/** A server for each room of the list, under its port. */
export function roomServers(world: World, gameOf = moduleOf) {
  return ROOMS.map((info): [number[], Accept] => {
    const room = new Room(info, world, gameOf(info.kind));
    world.rooms.push(room);
    const logon = on(GR.CMD_GR_LogonByUserID2, (request, channel) => logOn(room, request, channel));
    // Before the logon a channel has this one route; connect adds the others.
    return [[info.port], (channel) => channel.route(GR.MDM_GR_LOGON, { [GR.SUB_GR_LOGON_USERID2]: logon })];
  });
}

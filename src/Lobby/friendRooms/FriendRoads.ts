/** The roads into a friend room: by its number, by an invitation, by watching a friend, and by creating it. */
import type { Observers } from '../../base/events/observers.ts';
import { g_the_global_data } from '../../base/global/class_global_data.ts';
import { type KeyedSet, SHOW_BANK, SHOW_DIAMOND2GOLD, type struct_room_data } from '../../base/lobby_define.ts';
import { STATION_FRIEND } from '../../base/messages/def/GlobalDef.ts';
import * as Game from '../../base/messages/game/CMD_Game.ts';
import { g_the_game_room } from '../../base/room/class_game_room.ts';
import { asNumber, asWhole, parseObject } from '../../base/text/json.ts';
import * as Words from '../../base/vocabulary/index.ts';
import { ifBuilt, randomInt } from '../../engine/index.ts';
import { topUpTier } from '../../Public/goldDemand.ts';
import { isWeChatGame } from '../../platform/index.ts';
import { showRoomForm } from '../buttons.ts';
import type { Refusal } from '../entry/refusals.ts';
import type { LobbyScene } from '../LobbyScene.ts';
import { LANDLORD, roomsOf } from '../plaza/roomList.ts';
import * as format from './formats.ts';

/** Where a friend plays. */
interface Place {
  m_iKindID: number;
  m_iServerID: number;
}

interface GameChoice {
  m_iSelectKindID: number;
  m_sSelectNumids: KeyedSet<number>;
}

/** Diamonds that the offer to convert leaves untouched. */
const KEPT_DIAMONDS = 18;
/** So much more gold than before a top-up shows that it has been paid. */
const LEAST_TOP_UP = 10_000;
/** They would hide what is offered to a player who accepts an invitation and lacks the gold. */
const ABOVE_FRIENDS = [
  'm_pRule298Layer',
  'm_pAllRuleLayer',
  'm_pFastPayLayer',
  'm_pSetLayer',
  'm_pJuShuVipTipNode',
  'm_pVipTipNode',
  'm_pRedBagLayer',
] as const;

/**
 * Friend rooms are a subset of a kind's rooms. `roomOf` searches them all, since a friend may be
 * playing elsewhere.
 */
const friendRoomsOf = (kind: number) => roomsOf(kind).filter((room) => room._int_station === STATION_FRIEND);
const roomOf = ({ m_iKindID, m_iServerID }: Place) =>
  roomsOf(m_iKindID).find((room) => room._int_room_id === m_iServerID);

/**
 * Called when the gold in hand falls short, and offers the nearest remedy: the safe first, then
 * diamonds, then a top-up. The safe's gold is not counted together with the diamonds.
 */
function tooLittleGold(needed: number): Refusal {
  const gold = g_the_global_data.get_self_gold();
  const ask = (question: string, offer: number) => ({ text: `至少需要${needed}金币才能创建房间，${question}`, offer });
  // With 20 diamonds two can be converted. Below 18 the value turns negative, so the diamond offer
  // cannot apply.
  const convertible = format.GOLD_A_DIAMOND * (g_the_global_data.get_self_diamond() - KEPT_DIAMONDS);
  if (gold + g_the_global_data.m_nSelfBankGold >= needed) return ask('是否使用保险箱取出金币？', SHOW_BANK);
  if (isWeChatGame()) return { text: `创建房间失败！(${needed})` };
  if (gold + convertible >= needed) return ask('是否去兑换金币？', SHOW_DIAMOND2GOLD);
  // The tier is chosen by what is missing: 50,000 needed and 20,000 in hand gives 30,000.
  return ask('是否去充值？', topUpTier(needed - gold));
}

/**
 * All roads end in `enterTo`, which starts the room client and then records what to do there. The
 * booleans returned say whether connecting has begun, not whether the player has a seat.
 */
export class FriendRoads {
  constructor(private readonly lobby: LobbyScene) {}

  /**
   * The methods are listed unbound, so whoever registers them must supply this object as `this`.
   */
  readonly observers: Observers = {
    [Words.MSG_UPDATE_KEYBOARD_FINISH]: this.OnFriendJoinRoom,
    [Words.OPENROOMMESSAGE]: this.OnFriendOpenRoom,
    [Words.MSG_UPDATE_FRIEND_SEE]: this.OnFriendLook,
    [Words.DIALOGMESSAGE]: this.OnDialogNotify,
  };

  OnFriendJoinRoom({ m_strPassword }: { m_strPassword: string }) {
    this.joinNumber(m_strPassword);
  }

  OnFriendOpenRoom({ m_iSelectKindID: kind, m_sSelectNumids: friends }: GameChoice) {
    if (kind === LANDLORD) this.lobby.m_pFriendLayer.FriendMainLayer.close();
    showRoomForm(this.lobby, kind, friends.values());
  }

  /**
   * A friend in a room that the list does not hold is passed over without a message.
   */
  OnFriendLook(friend: Place & { m_iNumid: number }) {
    const room = roomOf(friend);
    if (room) this.enter_room_look_user(room, friend.m_iNumid);
  }

  OnDialogNotify(answer: Words.NotifyData<Place & { m_strPwd: string }>) {
    // Any answer but yes becomes null, and the invitation is dropped.
    const invitation = answer.GetNotifyID() === Words.NotifyType.DIALOGLAYERONBTNYES ? answer.GetData() : null;
    const room = invitation && roomOf(invitation);
    if (invitation && room) this.enter_room_for_invite(room, invitation.m_strPwd);
  }

  /** From a shared card: game, room, inviter, table, chair, offered chair and room number. */
  doEnterRoomByParams(...fields: string[]) {
    // A missing or unreadable field becomes -1, so that the search simply finds no room.
    const room = roomOf({ m_iKindID: asWhole(fields[0]) ?? -1, m_iServerID: asWhole(fields[1]) ?? -1 });
    if (!room || g_the_global_data._int_curr_scene !== Words.SCENE_ROOM) return;
    // The fields go on as one text joined by dots, from which `roomNumberIn` later takes the
    // number. The flag is touched only if the room is found and the player is in the lobby scene.
    this.lobby.entry.m_bGettingShareParm = this.enter_room_for_invite(room, fields.join('.'));
  }

  /** Back to the room for which an earlier lobby began a quick top-up, once the gate has told the gold. */
  autoEnterFriendRoom() {
    // A function, since the stored number is read twice: now, and again after the delay to see
    // whether it still holds.
    const roomNumber = () => g_the_global_data.get_config_value('room_id', '');
    const before = asNumber(g_the_global_data.get_config_value('self_gold', ''));
    const number = roomNumber();
    if (before === undefined || number.length !== format.ROOM_NUMBER_LENGTH) return;
    this.lobby.scheduleOnce(() => {
      // With 3,000 gold stored before, 13,000 now joins the room and 12,999 does not.
      const isPaid = g_the_global_data.get_self_gold() - before >= LEAST_TOP_UP;
      // It is forgotten when the player goes elsewhere meanwhile.
      if (isPaid && roomNumber() === number) this.joinNumber(number);
    }, 1);
  }

  /** Opens a table with the kind's stored rule, and says whether the room client has begun to connect. */
  enter_friend_room(kind: number, friends: readonly number[]) {
    g_the_global_data._str_room_id = '';
    // Without a stored rule there is nothing to reckon a cost from, and the check is skipped.
    const text = g_the_global_data.get_rule_value(kind, '');
    if (text && !this.canAfford(kind, text)) return false;
    const rooms = friendRoomsOf(kind);
    // The table is opened in a random friend room of the kind. The length is tested first, so that
    // an empty list gives false instead of an undefined room.
    return rooms.length > 0 && this.enter_room_new_table(rooms[randomInt(rooms.length)], friends.join(','));
  }

  enter_room_new_table(room: struct_room_data, invited: string) {
    return this.enterTo(room, Game.SUB_GR_USER_REQ_NEW_TABLE, 0, invited);
  }

  enter_room_look_user(room: struct_room_data, userId: number) {
    return this.enterTo(room, Game.SUB_GR_USER_REQ_LOOK_USER, userId, '');
  }

  enter_room_for_invite(room: struct_room_data, joinText: string) {
    for (const name of ABOVE_FRIENDS) {
      // `ifBuilt` passes over windows that do not exist yet. The others are hidden even if
      // entering then fails.
      const window = ifBuilt(this.lobby, name);
      if (window) window.node.active = false;
    }
    // The shared room number and currency change only once connecting has begun. If the text holds
    // no number, the id becomes empty and the currency flag stays as it was.
    if (!this.enterTo(room, Game.SUB_GR_USER_REQ_JOIN_TABLE, 0, joinText)) return false;
    const number = format.roomNumberIn(joinText) ?? '';
    g_the_global_data._str_room_id = number;
    if (number) g_the_global_data._bool_friend_gold = format.isGoldNumber(number);
    return true;
  }

  private joinNumber(number: string) {
    if (!/^\d/.test(number)) return this.lobby.m_pTIpNodeComponent.notice('密码输入有误，请检查！');
    const kind = format.kindOfRoomNumber(g_the_global_data.get_kind_id(), number);
    // The second digit of the number picks the room by the last digit of its id: in a number
    // beginning 35, the 5 fits room 1235. Without a kind or a fitting room nothing happens.
    const room = kind && friendRoomsOf(kind).find(({ _int_room_id }) => _int_room_id % 10 === Number(number[1]));
    if (room) this.enter_room_for_invite(room, number);
  }

  private canAfford(kind: number, ruleText: string) {
    const rule = parseObject(ruleText);
    // A stored rule that cannot be parsed stops the opening without a message.
    if (!rule) return false;
    // Set before the cost is compared, so it also changes when the player is then turned down.
    g_the_global_data._bool_friend_gold = asNumber(rule.feetype) === format.FEE_GOLD;
    const feeDigits = g_the_global_data.m_MapGameDiamondFee.find(kind) ?? undefined;
    const needed = format.goldToOpen(kind, rule, feeDigits, g_the_global_data.m_nBaseMul);
    if (g_the_global_data.get_self_gold() >= needed) return true;
    this.lobby.entry.tell(tooLittleGold(needed));
    return false;
  }

  private enterTo(room: struct_room_data, action: number, userId: number, text: string) {
    const hasBegun = this.lobby.enter_room(room);
    // A failed attempt leaves the action recorded earlier in place.
    if (hasBegun) g_the_game_room.set_action_type(action, userId, text);
    return hasBegun;
  }
}

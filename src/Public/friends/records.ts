/** Reads the people in the friend service's messages. */
import type { GameCount, Person, PersonCard } from '../../base/gate/commands.ts';
import { DRESS_TYPE, getUsedDressByType, getVIPLevel } from '../../base/global/ownUser.ts';
import { state } from '../../base/global/state.ts';
import { struct_friend_info } from '../../base/model/users.ts';
import { faceNumber } from '../../base/pictures/builtInFaces.ts';
import { asNumber, asWhole, type Suspect, textOf, wholeOf } from '../../base/text/json.ts';
import { clamp } from '../../engine/numbers.ts';

/**
 * Fills a fresh record with what the message tells. The status is not among these fields; enter in
 * friendState sets it when the person is filed. The charm comes under two spellings, and the
 * second is read only where the first is null or missing.
 */
export const personFrom = (wire: Suspect<Person | PersonCard>): struct_friend_info =>
  Object.assign(new struct_friend_info(), {
    _int_numid: wholeOf(wire.userid),
    _int_faceid: wholeOf(wire.faceid),
    _int_right: wholeOf(wire.uright),
    _int_pay: wholeOf(wire.pay),
    _str_nickname: textOf(wire.nick),
    _long_long_gold: wholeOf(wire.gold),
    _int_gift: wholeOf(wire.gift),
    _str_city: textOf(wire.city),
    _int_diamond: wholeOf(wire.diamond),
    _int_txk_id: wholeOf(wire.frameItemId),
    _int_member_order: wholeOf(wire.memberOrder),
    _int_charm: wholeOf(wire.usercharm ?? wire.userCharm),
  });

/**
 * Progress is held between 0 and 1, so 1.4 becomes 1 and a missing value 0. Where pid gives no
 * number, present is -1, which keeps it apart from a pid of 0.
 */
export const cardFrom = (wire: Suspect<PersonCard>) => ({
  person: personFrom(wire),
  signature: textOf(wire.sig),
  level: wholeOf(wire.el),
  progress: clamp(asNumber(wire.gp) ?? 0, 0, 1),
  goldLevel: wholeOf(wire.gl),
  isFriend: wholeOf(wire.isf) === 1,
  present: asWhole(wire.pid) ?? -1,
  ip: textOf(wire.ip),
});
export type Card = ReturnType<typeof cardFrom>;

/**
 * The share of games won, from 0 for none: 10 wins in 40 games give 0.25. With no games played the
 * && stops at 0, where a division would give NaN.
 */
export function gameDetailFrom({ kindid, allcnt, wincnt }: Suspect<GameCount>) {
  const playcnt = wholeOf(allcnt);
  return { kind: wholeOf(kindid), playcnt, winloss: playcnt && wholeOf(wincnt) / playcnt };
}
export type struct_game_detail_info = ReturnType<typeof gameDetailFrom>;

export interface struct_invite_info {
  m_iNumID: number;
  m_iKindID: number;
  m_iServerID: number;
  m_strPwd: string;
}

/** The player, as the others are told of them. */
export function ownPerson() {
  const own = state._the_user_data;
  const membership = getVIPLevel();
  // Going through personFrom gives the player a record of the same shape as everyone else's. A
  // yearly membership counts twelvefold: level 3 gives 36 by the year and 3 otherwise, and no
  // membership gives 0.
  return personFrom({
    userid: own._int_user_id,
    nick: own._str_nick_name_utf8,
    faceid: faceNumber(own._int_face_id, own._int_sex),
    uright: own._int_user_right,
    frameItemId: getUsedDressByType(DRESS_TYPE.frame, own._str_now_useing_dress),
    memberOrder: membership ? membership.level * (membership.vipType === 'year' ? 12 : 1) : 0,
  });
}

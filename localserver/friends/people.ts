/** A user as the friend service describes them. */

import type { Account } from '../people/accounts.ts';
import { accountShare } from '../people/shares.ts';
import { wornFrame } from '../people/wardrobe.ts';
import { memberMonths } from '../room/messages.ts';

/** What the players say about themselves. */
export const aboutOf = accountShare('about', () => ({ signature: '' }));
/** The present that a player's card shows: the latest, or −1. */
export const presentOf = accountShare('present', () => ({ pid: -1 }));

const CITIES = ['', '成都', '绵阳', '杭州', '重庆', '南充', '温州'];
/**
 * Follows from the id: 901001 % 7 is 3, which gives 杭州.
 */
const homeOf = accountShare('home', ({ id }) => ({ city: CITIES[id % CITIES.length] }));

/**
 * A `face` of 0 falls back on the gender: gender 1 gives face 1, and gender 0 gives face 2.
 */
export const described = (account: Account, now: number) => ({
  userid: account.id,
  faceid: account.face || 2 - account.gender,
  uright: account.rights,
  pay: account.pay,
  nick: account.nickname,
  gold: account.gold,
  gift: account.gifts,
  city: homeOf(account).city,
  diamond: account.diamonds,
  frameItemId: wornFrame(account, now),
  memberOrder: memberMonths(account, now),
  usercharm: account.charm,
});

export function cardOf(account: Account, now: number) {
  // Taken out here, so that the card carries the charm under the other spelling alone.
  const { usercharm: userCharm, ...person } = described(account, now);
  // Each level takes more experience than the one before: 0 is level 1, 4 is level 2, 16 is level
  // 3. At 9 the result is 2.5, so `el` is 2 and `gp`, the part of the way to the next, is 0.5.
  // `gl` counts the digits of the gold: 5 for 50000.
  const level = 1 + Math.sqrt(account.experience / 4);
  const levels = { el: Math.floor(level), gp: level % 1, gl: `${account.gold}`.length };
  return {
    ...person,
    ...levels,
    userCharm,
    sig: aboutOf(account).signature,
    pid: presentOf(account).pid,
    ip: '127.0.*.*',
  };
}

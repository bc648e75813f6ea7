/** A user as the friend service describes him. */

import type { Account } from '../accounts.ts';
import { memberMonths } from '../room/messages.ts';
import { presentOf } from '../services/gifts.ts';
import { wornFrame } from '../services/items.ts';
import { aboutOf } from '../services/profile.ts';
import { accountShare } from '../shares.ts';

const CITIES = ['', '成都', '绵阳', '杭州', '重庆', '南充', '温州'];
const homeOf = accountShare('home', ({ id }) => ({ city: CITIES[id % CITIES.length] }));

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
  const { usercharm: userCharm, ...person } = described(account, now);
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

/** What the lobby shows besides its rooms: what a friend room costs, a tip for each game's loader, and broadcasts. */
import { STATION_FRIEND } from '../../src/base/messages/def/GlobalDef.ts';
import { gamesOf } from '../../src/base/vocabulary/editions.ts';
import { tips } from '../games/index.ts';
import { idsOf } from '../people/cast.ts';
import { FEE_DIGITS } from '../room/fee.ts';
import { EDITION_ROOMS, ROOMS } from '../room/rooms.ts';
import { granted, refused, type Service } from '../service.ts';

/** A client asks for as many pages as its edition's games fill. */
const GAMES_A_PAGE = 2;

const BROADCASTS = [
  '欢迎来到棋牌大厅，祝您手气长红！',
  '拿不准出什么牌？点一下“提示”试试。',
  '请勿向任何人透露您的密码和验证码。',
  '打了一阵子，记得起身活动一下。',
];
const CALLS = [
  '斗地主二缺一，等你来！',
  '刚摸到王炸，今天手气真不错～',
  '有没有一起开好友房的？',
  '连赢三局，见好就收啦。',
  '新人报到，请多关照！',
];
export const BROADCAST_SECONDS = 45;

/** The decimals of `exp` are the fees; `exp2` is the experience that a game asks for. */
const FRIEND_GAMES = [...ROOMS, ...Object.values(EDITION_ROOMS).flatMap((rooms = []) => rooms)]
  .filter(({ station }) => station === STATION_FRIEND)
  .map(({ kind }) => ({ kindid: kind, exp: `0.${FEE_DIGITS}`, exp2: 0 }));

export const service: Service = ({ accounts, clock, configuration, gate, broadcasts, company, chanceOf }) => {
  configuration.extrainfo ??= JSON.stringify({ hlist: FRIEND_GAMES });
  let told = 0;
  const any = <T>(list: readonly T[]) => list[Math.floor(chanceOf('broadcasts')() * list.length)];
  const broadcast = () => {
    const turn = told++;
    if (company && turn % 2) gate.lobbyChat(any(CALLS), accounts.byId(any(idsOf('tables'))));
    else gate.lobbyChat(BROADCASTS[(company ? turn / 2 : turn) % BROADCASTS.length]);
  };
  if (broadcasts) clock.every(BROADCAST_SECONDS, broadcast);
  return {
    relay: {
      '/game/gameloadingmsg': ({ params }) => {
        const page = Number(params.get('page'));
        if (!Number.isInteger(page) || page < 1) return refused(1, '页码有误');
        const own = gamesOf(Number(params.get('kindid'))).filter(({ kind }) => tips[kind]);
        const inPage = own.slice((page - 1) * GAMES_A_PAGE, page * GAMES_A_PAGE);
        return granted(inPage.map(({ kind }) => ({ gameid: kind, content: tips[kind] })));
      },
    },
  };
};

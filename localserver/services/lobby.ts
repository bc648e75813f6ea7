/** What the lobby shows besides its rooms: what a friend room costs, a tip for each game's loader, and broadcasts. */
import { STATION_FRIEND } from '../../src/base/messages/def/GlobalDef.ts';
import { idsOf } from '../people/cast.ts';
import { FEE_DIGITS } from '../room/fee.ts';
import { EDITION_ROOMS, ROOMS } from '../room/rooms.ts';
import { granted, refused, type Service } from '../service.ts';

const TIPS = [
  { gameid: 298, content: '可以碰、可以杠，一局可以多家胡牌。听牌时先看看还剩几张，再决定胡哪一边。' },
  { gameid: 299, content: '刮风下雨都算番。听牌时先看看还剩几张，再决定胡哪一边。' },
  { gameid: 106, content: '王炸最大，炸弹能压其他任何牌型。每出一次炸弹，输赢都会翻倍。' },
  { gameid: 110, content: '两个人的较量没有队友：记住出过的大牌，就知道对手还剩什么。' },
  { gameid: 107, content: '只能出比上家正好大一点的牌，接不上就只好干瞪眼。' },
  { gameid: 311, content: '鱼越大奖励越高，也越难捕获。鱼群经过时，正是换大炮的好时机。' },
  { gameid: 315, content: '小动物一探头就敲它！敲出麻将牌，集满四张还有机会赢大奖。' },
  { gameid: 318, content: '送出礼物就能增加魅力，魅力最高的人将成为魅力之王。' },
];
const GAMES_A_PAGE = 2;

const BROADCASTS = [
  '欢迎来到棋牌大厅，祝您手气长红！',
  '拿不准出什么牌？点一下“提示”试试。',
  '请勿向任何人透露您的密码和验证码。',
  '打了一阵子，记得起身活动一下。',
];
const CALLS = [
  '斗地主三缺一，等你来！',
  '刚摸到王炸，今天手气真不错～',
  '有没有一起开好友房的？',
  '连赢三局，见好就收啦。',
  '新人报到，请多关照！',
];
export const BROADCAST_SECONDS = 45;

/** The decimals of `exp` are the fees; `exp2` is the experience that a game asks for. */
const FRIEND_GAMES = [...ROOMS, ...Object.values(EDITION_ROOMS).flatMap((rooms = []) => rooms)]
  .filter(({ station }) => station === STATION_FRIEND)
  .map(({ kind }) => ({
    kindid: kind,
    exp: `0.${FEE_DIGITS}`,
    exp2: 0,
  }));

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
        return granted(TIPS.slice((page - 1) * GAMES_A_PAGE, page * GAMES_A_PAGE));
      },
    },
  };
};

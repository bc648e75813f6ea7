/** The latest announcement. */
import { granted, type Service } from '../service.ts';

/**
 * The announcement shown unless the switch asks for the other one.
 */
const WELCOME = {
  id: 1,
  type: 0,
  title: '欢迎来到熊猫棋牌',
  content: [
    '亲爱的玩家：',
    '斗地主、捕鱼，还有更多游戏，都已摆好桌子等您入座。',
    '想和熟人打几圈，可以到好友场开一个房间，把六位房号告诉他们。',
    '每天签到和分享都有金币可领，连续签到5天，奖励一天比一天多。',
    '文明游戏，适度娱乐。祝您手气长红！',
  ].join('\n\n'),
};

const MAINTENANCE = {
  id: 2,
  type: 1,
  title: '例行维护通知',
  content: [
    '亲爱的玩家：',
    '服务器将于本周四凌晨4点至5点例行维护，届时无法登录，请提前结束牌局。',
    '给您带来不便，敬请谅解。',
  ].join('\n\n'),
};

/**
 * Only a notice switch equal to 2, the id of the maintenance text, selects that text; any other
 * value, or none, gives the welcome.
 */
export const service: Service = ({ switches }) => ({
  relay: { '/game/notice': () => granted(switches.notice === MAINTENANCE.id ? MAINTENANCE : WELCOME) },
});

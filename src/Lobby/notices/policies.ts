/** The four fixed texts beside the latest announcement, by the names of their tabs. */
import { FISH_MULTIPLES, FISH_NAMES } from '../../fishing/logic/handbook.ts';

/**
 * Puts a blank line between greeting, paragraphs and closing words.
 */
const letter = (...paragraphs: string[]) =>
  ['亲爱的玩家：', ...paragraphs, '感谢您的理解与支持，祝您游戏愉快！'].join('\n\n');

/**
 * The paddings keep the columns even: names are filled to 5 with full-width spaces, multiples to 3
 * with figure spaces, which are as wide as a digit. A multiple of 20 gets one.
 */
const odds = FISH_NAMES.map((name, i) => `${name.padEnd(5, '　')} 1/${`${FISH_MULTIPLES[i]}`.padEnd(3, '\u2007')}`);
/**
 * Three entries to a line: those at 2, 5, 8 and so on end it.
 */
const oddsTable = odds.map((entry, i) => entry + (i % 3 === 2 ? '\n' : '　　')).join('');

/**
 * The keys are also the texts and node names of the tabs.
 */
export const POLICIES = {
  充值限额: {
    title: '充值限额公告',
    content: letter(
      '为倡导理性消费，保护您的财产安全，每个账号的充值金额设有上限：',
      '一、每日累计充值不超过700元。\n二、每月累计充值不超过1500元。',
      '请量力而行，合理安排消费。',
    ),
  },
  防沉迷: {
    title: '防沉迷公告',
    content: letter(
      '适度游戏益脑，沉迷游戏伤身。为营造健康的游戏环境，每个账号的金币输赢和对局次数设有上限：',
      '一、每日金币输赢累计不超过1000万。\n二、单局金币输赢不超过200万。\n三、每月金币输赢累计不超过1亿。\n四、好友房每日最多30局。',
    ),
  },
  礼券兑换: {
    title: '礼券兑换公告',
    content: letter(
      '现将礼券的获得与兑换规则说明如下：',
      '一、礼券只能通过金币场的礼券任务获得。\n二、单件兑换物品的价值不超过200元。\n三、每个账号每日兑换的总价值不超过200元。',
    ),
  },
  捕鱼概率: {
    title: '捕鱼概率公示',
    content: letter(
      '捕鱼游戏中，倍数为n的鱼，每次命中的捕获概率为1/n。各鱼种的概率如下：',
      oddsTable.trimEnd(),
      '八爪鱼和机械鱼带有血条：血条被打掉30%时掉落其30%的金币，血条打空时掉落其余70%。',
      'BOSS的捕获概率为1除以它的倍数。',
    ),
  },
};

/** Names for the people whom the server plays. */

/** Women and men in turn. These are the ones met most. */
const FIRST = (
  '小桥流水 半盏清茶 糖醋小排 南山老翁 栀子花开 云游四海 月下海棠 隔壁王叔 红豆汤圆 江畔听风 桃花酿 一苇渡江 ' +
  '杨枝甘露 松间明月 初夏微凉 青石巷 晚风轻轻 老街棋王 芝麻糖 长安少年 荷塘月色 醉卧东篱 橘子汽水 踏雪寻梅'
).split(' ');

const BEGINNINGS = (
  '江南 塞北 巴山 锦城 西湖 洞庭 峨眉 姑苏 临安 蓬莱 春日 盛夏 金秋 暖冬 清晨 午后 黄昏 星夜 听雨 追风 望月 踏浪 ' +
  '采菊 煮酒 抚琴 品茶 快乐 逍遥 自在 淡定 幸运 微笑 爱笑的 贪吃的 早起的 路过的 慢悠悠 笑眯眯 竹溪 梅岭 枫桥 ' +
  '柳岸 云端 海边 山间 巷口 桥头'
).split(' ');

/** By gender. */
const ENDINGS = [
  '小鹿 阿紫 茉莉 丫头 青青 糯米 樱桃 燕子 小雅 布丁 铃铛 姑娘 蔷薇 朵朵 云雀 阿姐 柚子 月牙 豆花 小满 百合 团子 喵喵 仙子',
  '老张 阿福 剑客 书生 掌柜 大叔 小哥 渔夫 船长 石头 阿牛 老李 侠客 公子 棋手 镖师 虎子 木匠 先生 大熊 阿杰 道长 货郎 骑士',
].map((words) => words.split(' '));

/** A woman's for an even number. The lists' lengths share no factor, so the first 2,280 are all different. */
export function nicknameOf(serial: number) {
  const [pair, gender] = [Math.floor(serial / 2), serial % 2];
  const endings = ENDINGS[gender];
  return FIRST[serial] ?? BEGINNINGS[(pair * 10 + gender * 23) % BEGINNINGS.length] + endings[pair % endings.length];
}

/** The 32 common kinds as the handbook and the published odds list them, by type less one. */

export const FISH_NAMES = [
  ...['小绿鱼', '小黄鱼', '小红鱼', '蜜蜂鱼', '鹦哥鱼', '小丑鱼', '小蓝鱼', '霓虹鱼'],
  ...['牛角鱼', '神仙鱼', '蝶尾鱼', '河豚鱼', '金河豚鱼', '安康鱼', '狮子鱼', '红海龟'],
  ...['绿海龟', '鱿鱼', '斗鱼', '鲂鮄鱼', '螃蟹', '龙虾', '符文鱼', '水母'],
  ...['小鲨鱼', '鳗鱼', '金龙鱼', '巨齿鲨', '虎鲸', '大鲨鱼', '双鳍鲨', '金鲨鱼'],
];

/** As published: a fish pays so many times the shot, and falls to one hit in as many. A table shows its server's. */
export const FISH_MULTIPLES = [
  2, 2, 3, 3, 4, 5, 5, 6, 7, 8, 9, 10, 12, 14, 15, 18, 20, 22, 25, 28, 30, 35, 40, 45, 50, 55, 60, 70, 80, 90, 100, 120,
];

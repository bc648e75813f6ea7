/** What players call at a mahjong table. The clip "<stem>_<n>" speaks the n-th wording of a stem. */

/** The wordings of each tile from 1 to 9, parted by blanks. */
const SUITS = {
  tong: [
    '一筒 幺筒 大饼 一个烧饼',
    '二筒 眼镜',
    '三筒 三饼 糖葫芦',
    '四筒 四饼 四个轮子',
    '五筒 五饼 梅花五',
    '六筒',
    '七筒',
    '八筒 八饼',
    '九筒 九饼 满脸麻子',
  ],
  wan: [
    '一万 幺万 万元户',
    '二万 两万',
    '三万 打个三万',
    '四万 四万块 四万拿去',
    '五万',
    '六万',
    '七万',
    '八万',
    '九万 九万最大',
  ],
  tiao: [
    '一条 幺鸡 小鸟 幺鸡飞了',
    '二条 两条 一根棍 二条拿去',
    '三条',
    '四条 两双筷子',
    '五条',
    '六条 六六顺',
    '七条',
    '八条 八索 两座山 八条不要',
    '九条 九索',
  ],
};

export const CALLS: Record<string, readonly string[]> = {
  ...Object.fromEntries(
    Object.entries(SUITS).flatMap(([suit, tiles]) => tiles.map((words, i) => [`${i + 1}${suit}`, words.split(' ')])),
  ),
  peng: ['碰', '我碰', '碰一个', '莫忙，碰起'],
  /** Concealed, added, exposed. */
  gang: ['暗杠，下雨了', '巴杠，刮风了', '杠'],
  cg: ['唱歌'],
  tw: ['跳舞'],
  hu: ['胡了', '不好意思，点炮了哈'],
  zimo: ['自摸', '安逸，自摸了'],
};

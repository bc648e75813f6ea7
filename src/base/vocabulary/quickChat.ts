/** The chat panel has places for seven. An eighth would have a voice and never be seen, so it does not compile. */
type Phrases = [string, string, string, string, string, string, string];

/** The quick-chat phrases. A message carries only the index, which also picks the voice clip. */
export const quickChat = {
  cardTable: [
    '搞快点嘛，等得花都谢了',
    '这把牌巴适得板',
    '你打得太好了，安逸',
    '莫慌莫慌，让我想一下',
    '哦豁，这下遭了',
    '跟你搭伙，硬是舒服',
    '莫走哈，再来一盘',
  ],
  elmsbyMahjong: [
    '搞快点，茶都凉了',
    '刮风下雨，手气来了',
    '上家，喂一张嘛',
    '莫催，我在算番',
    '哦豁，又打错了',
    '这盘硬是要自摸',
    '打得安逸，再搓两圈',
  ],
  staring: [
    '大家好，很高兴见到各位',
    '快点出牌吧，别干瞪眼啦',
    '看我一口气出完',
    '小心哦，我有炸弹',
    '要不起，只能干瞪眼',
    '今天手气真不错',
    '别走，我们再来一局',
  ],
  corvaleMahjong: [
    '搞快点嘛，老码头的船都开了',
    '这手牌，比南门的火锅还巴适',
    '上家，放一张来碰嘛',
    '莫催，我从东街想到西街了',
    '哦豁，点炮点到河对门去了',
    '赢了请你们去钟楼喝茶',
    '莫走哈，打完再去逛夜市',
  ],
  drumlowTable: [
    '快点吧，大家都等着呢',
    '今天手气旺，挡都挡不住',
    '你这牌打得真漂亮',
    '别急，让我再想想',
    '哎呀，一不小心打错了',
    '不好意思，我离开一下',
    '别走，再玩几把',
  ],
  drumlowLandlord: [
    '大家好，请多关照',
    '快点吧，我等得花都谢了',
    '这个地主我当定了',
    '和你合作真是太愉快了',
    '你的牌打得也太好了',
    '别得意，好戏还在后头',
    '再见了，下次再一起玩',
  ],
} satisfies Record<string, Phrases>;

/** What differs between the three regional editions, as data. Their hosts and keys are settings of the build. */
import { type EditionKind, isEditionKind } from '../../settings.ts';
import { quickChat } from './quickChat.ts';

/**
 * Also the keys of each edition's `versions`, so a build added here needs an entry in all three
 * editions before they compile.
 */
export type Build = 'android' | 'miniGame' | 'ios' | 'web';

/**
 * `kind` and `scene` are required. The names are separate because one game may go by different
 * ones: in `drumlow` kind 115 is 'Drumlow过炸' in `select` and `bill` but '过炸' in `profile`.
 */
export interface EditionGame {
  kind: number;
  scene: string;
  /** The package that the mini-game runtime loads before the scene. */
  scripts?: string;
  /** The name among the friend-room games, which are offered in the order of the edition's list. */
  select?: string;
  bill?: string;
  profile?: string;
  match?: string;
  /** Set where friend rooms bar private chat. */
  noChat?: string;
  talk?: string[];
}

interface Edition {
  keyword: string;
  /**
   * The suffix is text, so that '.001' and '.000' keep their zeros, which a number would lose.
   */
  versions: Record<Build, [version: number, suffix: string]>;
  /** The channel of the mini-game runtime on iOS, where it has one of its own. */
  iosMiniGameChannel?: number;
  huaweiMarket?: boolean;
  /**
   * Kinds joined by commas, in an order of their own: `elmsby` puts 197 second here and third in
   * `games`, and leaves out 199 and 110.
   */
  roomList: string;
  replays: number[];
  games: EditionGame[];
  shareTitles: string[];
  sharePictures: number[];
  dialect: string;
  province: string;
  city: string;
}

/**
 * `more` is spread last, so a `scene` in it replaces the default: kind 106 gets 'GameScene106',
 * while 102 brings 'GameSceneSRDDZ'.
 */
const game = (kind: number, more: Partial<EditionGame> = {}): EditionGame => ({
  kind,
  scene: `GameScene${kind}`,
  ...more,
});
/**
 * Adds the package name by the same pattern: 311 gets scene 'GameScene311' and scripts 'Game311'.
 * `more` still wins over both.
 */
const packaged = (kind: number, more: Partial<EditionGame> = {}) => game(kind, { scripts: `Game${kind}`, ...more });
const billed = (name: string) => ({ select: name, bill: name });
const listed = (name: string) => ({ ...billed(name), profile: name });
/**
 * Replaces the numbered scene with plain 'GameScene' and also sets `noChat`, which no other helper
 * does. It works only because `game` spreads it after its defaults.
 */
const homeMahjong = (name: string) => ({ ...listed(name), scene: 'GameScene', match: name, noChat: name });

const { cardTable, staring, drumlowTable, drumlowLandlord } = quickChat;

/**
 * Kind 107 spells out `bill` and `profile` instead of using `listed`, because it has no `select`
 * and so stays out of the friend-room games. These come out as 299, 199, 197, 106, 110.
 */
const elmsby: Edition = {
  keyword: 'EYMJ',
  versions: { android: [210, ''], miniGame: [322, '.001'], ios: [300, '.006'], web: [300, '.006'] },
  huaweiMarket: true,
  roomList: '299,197,311,106,107',
  replays: [299],
  games: [
    game(299, { ...homeMahjong('Elmsby麻将'), talk: quickChat.elmsbyMahjong }),
    game(199, { ...billed('冰水儿'), talk: cardTable }),
    game(197, { ...listed('花牌斗地主'), talk: cardTable }),
    game(106, { ...listed('斗地主'), talk: cardTable }),
    game(110, { ...billed('二人斗地主'), talk: cardTable }),
    game(107, { bill: '干瞪眼', profile: '干瞪眼', talk: staring }),
    packaged(311),
  ],
  shareTitles: [
    '正宗Elmsby麻将-刮风下雨，自摸三家带杠！',
    '正宗Elmsby麻将-还有斗地主，干瞪眼，冰水儿，捕鱼等你来玩！',
    '正宗Elmsby麻将-捕鱼金币场赢礼券，手机，话费等你兑！',
  ],
  sharePictures: [299, 199, 197, 107, 106, 0],
  dialect: 'Tarrow话',
  province: 'Tarrow',
  city: 'Tarrow',
};

/**
 * Kind 298 names its package itself, since `homeMahjong` sets none, and 318 has none at all. Kind
 * 107 has only a `profile`, so unlike in `elmsby` it has no `bill`.
 */
const corvale: Edition = {
  keyword: 'CVLMJ',
  versions: { android: [517, ''], miniGame: [517, '.000'], ios: [517, ''], web: [517, '.000'] },
  iosMiniGameChannel: 2,
  roomList: '298,106,107,311,315',
  replays: [298, 110, 106],
  games: [
    game(298, { ...homeMahjong('Corvale麻将'), scripts: 'GameScene', talk: quickChat.corvaleMahjong }),
    packaged(106, { ...listed('斗地主'), talk: cardTable }),
    packaged(110, { ...billed('二人斗地主'), talk: cardTable }),
    packaged(107, { profile: '干瞪眼', talk: staring }),
    packaged(311),
    packaged(315),
    game(318),
  ],
  shareTitles: [
    '正宗Corvale麻将-唱歌跳舞走起！',
    '正宗Corvale麻将-还有斗地主，抢位赛等你来玩！',
    '正宗Corvale麻将-等你来战！',
  ],
  sharePictures: [298, 106, 107, 110],
  dialect: 'zez',
  province: '四川',
  city: 'Corvale',
};

/**
 * An own `profile` has to follow the spread helper, as for 115 and 110. The arrow around
 * `packaged` at the end of the games keeps the index that `map` passes from arriving as `more`.
 */
const drumlow: Edition = {
  keyword: 'DWMJ',
  versions: { android: [519, ''], miniGame: [519, '.000'], ios: [517, ''], web: [519, '.000'] },
  iosMiniGameChannel: 2,
  roomList: '205,121,108,311,119,212,115,312,110,315',
  replays: [205, 108, 212, 119, 121, 102, 110],
  games: [
    packaged(205, { ...listed('Drumlow麻将'), talk: drumlowTable }),
    game(108, { ...listed('Drumlow双剑'), talk: drumlowTable }),
    packaged(115, { ...billed('Drumlow过炸'), profile: '过炸', talk: drumlowTable }),
    packaged(119, { ...listed('Drumlow打十'), talk: drumlowTable }),
    packaged(121, { ...listed('Drumlow关牌'), talk: drumlowTable }),
    packaged(212, { ...listed('广东麻将'), talk: drumlowTable }),
    game(102, { ...billed('三人斗地主'), scene: 'GameSceneSRDDZ', scripts: 'GameSRDDZ', talk: drumlowLandlord }),
    packaged(110, { ...billed('二人斗地主'), profile: '斗地主', talk: drumlowLandlord }),
    ...[311, 314, 315, 318].map((kind) => packaged(kind)),
  ],
  shareTitles: [
    'OskaneDrumlow棋牌-咱Drumlow人自己的平台，你想要的，咱都有！',
    'OskaneDrumlow棋牌-双剑，Drumlow麻将，广东麻将，斗地主，通通都有！',
    'OskaneDrumlow棋牌-快米几打牌，就等你啦！',
    'OskaneDrumlow麻将- 摊里，七星！',
    'OskaneDrumlow双剑 - 四王，包牌！',
  ],
  sharePictures: [102, 108, 110, 115, 119, 121, 205, 212, 311, 0, 1, 2],
  dialect: 'Drumlow话',
  province: '浙江',
  city: 'Drumlow',
};

/**
 * Each edition goes by the kind of its own mahjong, the first of its `games`. The record type
 * demands an entry for each `EditionKind`.
 */
export const editions: Record<EditionKind, Edition> = { 299: elmsby, 298: corvale, 205: drumlow };

/** None for a number that is no edition. */
export const gamesOf = (edition: number) => (isEditionKind(edition) ? editions[edition].games : []);

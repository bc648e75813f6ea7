/*
 * Checks the judging of mahjong hands, from mask texts up to whole hands. Short texts such as 123d
 * become tile lists, and the helpers turn these into melds, triplets or a split made by the real
 * splitter, which then feed the recognisers. The recogniser tables pair a case that holds with a
 * near miss, so a test fails both when a rule is too strict and when it is too loose. The tests
 * share m_FanType and m_Logic, whose wildcard has to be put back after a test that sets it.
 */
import { afterEach, describe, expect, test } from 'vitest';
import { tilesOf } from '../../../localserver/games/mahjong/staged.ts';
import { INVALID_MAH, MAH_BAI_BAN, MAH_DONG_FENG, MAH_HONG_ZHONG } from '../MJDef.ts';
import { type Fan, maskOf, maskText } from './fanMask.ts';
import { CMF_AKONG, CMF_BKONG, CMF_MKONG, CMF_PUNG, CMF_QCHOW, ComboMah } from './GameData.ts';
import { type FanMah, FMT_JIANG, FMT_KE, m_FanType } from './GameFanType.ts';
import { m_Logic } from './GameLogic.ts';

/**
 * Spread into a call, this fills the two parameters, list and count, that the judging methods take
 * for each list.
 */
const counted = <T>(list: T[]) => [list, list.length] as const;
/**
 * A kong flag still gives three tiles here, so rows that differ in nothing but the flag show that
 * a recogniser goes by enFlag.
 */
const meldsOf = (text: string, enFlag: number = CMF_PUNG) =>
  tilesOf(text).map((tile) => new ComboMah({ enFlag, bMahs: [tile, tile, tile] }));
const thrice = (...tiles: number[]) => tiles.flatMap((tile) => [tile, tile, tile]);

/**
 * Gives the first split alone, counted by tile byte, so no tile acts as a wildcard here.
 */
function splitOf(tiles: number[]) {
  const sets: FanMah[] = [];
  // A text that does not split fails at this point, before an empty list of sets can reach a
  // recogniser and pass as a near miss.
  expect(m_FanType.GetFanMah(...counted(tiles), sets)).toBe(true);
  return sets;
}

// m_Logic is one object for the whole run. Without this reset, the 5b made a wildcard in one test
// would be taken out of the hands of later ones.
afterEach(() => m_Logic.SetCaiShen(INVALID_MAH));

// The two numbers are separate halves: 16777216 names a different fan in each. The 12 in "0,12" is
// 8 + 4, two fans. The last bit may come signed or unsigned, so 2147483648 and its negative must
// read alike. In "0,3" the plain win goes unnamed beside the other fan.
test.each([
  ['0,0', 1, ''],
  [undefined, 1, ''],
  ['0,1', 1, '平胡'],
  ['0,3', 1, '自摸'],
  ['0,12', 4, '大对子 清一色'],
  ['16777216,0', 6, '天和'],
  ['0,16777216', 2, '海底捞月'],
  ['0,2147483648', 5, '将七对'],
  ['0,-2147483648', 5, '将七对'],
  ['12', 1, '查叫'],
])('the mask %s counts %i and is named "%s"', (text, count, name) => {
  expect({ count: m_FanType.GetFanNum(text), name: m_FanType.GetFanName(text) }).toEqual({ count, name });
});

// In the first row the triplets fan goes into HT_HU_JIANGDUI and is then gone, so HT_HU_QINGYISE
// finds no partner and stays. In the last row the seven pairs merge with the single suit, which
// leaves HT_HU_ALLJIANG alone.
test.each<[Fan[], Fan[]]>([
  [
    ['HT_HU_PENGPENGHU', 'HT_HU_QINGYISE', 'HT_HU_JIANGDUI'],
    ['HT_HU_JIANGDUI', 'HT_HU_QINGYISE'],
  ],
  [['HT_HU_PENGPENGHU', 'HT_HU_QINGYISE', 'HT_HU_JINGOUDIAO'], ['HT_HU_QYSSHOUBAYI']],
  [
    ['HT_HU_QIDUI', 'HT_HU_QINGYISE', 'HT_HU_ALLJIANG'],
    ['HT_HU_QINGQIDUI', 'HT_HU_ALLJIANG'],
  ],
])('an earlier merger uses up its fans: %j', (given, fixed) => {
  expect(m_FanType.FixFanType(maskOf(...given))).toEqual(maskOf(...fixed));
});

// The last tile written is the winning one: 465b wins on the 5 between 4 and 6, while 456b wins on
// the 6 and stays plain. 111222333d is read as triplets beside 777b, but as three 123 sequences
// beside 999b and 11b, where that reading gives the better fan. Beside a pung of 1d, the hand
// 123789789d 99d has its fourth 1d, an open four, and four 9d of its own, a concealed four.
test.each([
  ['123456789d 12355b', '', '平胡'],
  ['123456789d 12356b', '', ''],
  ['123456789d 1235b', '', ''],
  ['111222333d 777b 99b', '', '大对子'],
  ['111222333d 999b 11b', '', '带幺九'],
  ['111444777d 99d', '2d', '清对'],
  ['222555d 88b', '8d 2b', '将对'],
  ['123789789d 99d', '1d', '清幺九 明四归*1 暗四归*1'],
  ['123d 99d 465b', '7d 8d', '卡五心'],
  ['123d 99d 456b', '7d 8d', '平胡'],
  ['113355d 22446688b', '', '七对'],
  ['11113355779922d', '', '清龙七对'],
  ['225588d 22225555b', '', '将龙凤对'],
  ['225588d 2255c 2255b', '', '将七对'],
  ['111123d 456b 99b', '7d', '暗四归*1'],
])('%s beside the pungs "%s" is "%s"', (concealed, laid, name) => {
  const [hand, melds] = [tilesOf(concealed), meldsOf(laid)];
  // The laid tiles go first so that the winning tile ends the whole list as well as the hand.
  const all = [...thrice(...tilesOf(laid)), ...hand];
  const mask = m_FanType.GetFanType(...counted(all), ...counted(hand), ...counted(melds), []);
  // GetFanType returns the fans unmerged, so a combined name such as 清对 appears only after
  // FixFanType.
  expect(m_FanType.GetFanName(maskText(m_FanType.FixFanType(mask)))).toBe(name);
});

describe('splitting', () => {
  test('prefers triplets, needs no pair, and runs no sequence past a nine or through honours', () => {
    // The false says that no pair has been taken yet. One pair may then be used but none is
    // required: 555d splits, while the two pairs of 1155d do not.
    const splits = (tiles: number[]) => m_FanType.Test3N2(m_Logic.SwitchToIndex(...counted(tiles), []), false);
    expect(splitOf(tilesOf('11122233344d')).map(({ bType }) => bType)).toEqual([FMT_KE, FMT_KE, FMT_KE, FMT_JIANG]);
    expect([tilesOf('555d'), tilesOf('89d 1c'), tilesOf('1155d'), [0x41, 0x42, 0x43]].map(splits)).toEqual([
      true,
      false,
      false,
      false,
    ]);
  });

  // With 5b as the wildcard, the white dragon counts as 5b and completes 46b. The real 5b is then
  // free to join 23d, as the 4 or as the 1, which gives two splits with the wildcard at place 2
  // and place 0.
  test('a wildcard fills any gap, and the white dragon stands in for its kind', () => {
    const [wildcard] = tilesOf('5b');
    m_Logic.SetCaiShen(wildcard);
    const splits: FanMah[][] = [];
    const tiles = [...tilesOf('23d 99d 46b'), MAH_BAI_BAN, wildcard];
    expect(m_FanType.IsPiHu(...counted(tiles), splits, [])).toBe(true);
    expect(splits.map(([first]) => first.bMah.indexOf(wildcard))).toEqual([2, 0]);
    // The set shows the tile really held, so the white dragon stands where a 5b would, and the
    // unused fourth place is 0.
    expect(splits[0][2].bMah).toEqual([0x34, MAH_BAI_BAN, 0x36, 0]);
    expect(m_FanType.IsYingPai(...counted(tiles), ...counted(splits[0]))).toBe(false);
    // A wildcard used as its own kind, here 5b between 4b and 6b, does not spoil the answer.
    expect(m_FanType.IsYingPai([], 0, [{ bMah: tilesOf('456b'), bType: 1 }], 1)).toBe(true);
  });
});

describe('recognisers', () => {
  // Dropping the first tile leaves a pair of that wind beside three triplets, so one list serves
  // as the big hand's match and the small hand's near miss, and the other way round. The dragons
  // work alike.
  const winds = thrice(MAH_DONG_FENG, 0x42, 0x43, 0x44);
  const dragons = thrice(MAH_HONG_ZHONG, 0x46, 0x47);
  // Four of a kind count as two pairs for IsQiDui, so 2222d passes, while 222d with 333b fails
  // although both hands have 14 tiles. IsBaDui takes 17 tiles, eight pairs and one over.
  test.each([
    ['IsLianQiDui', tilesOf('11223344556677d'), tilesOf('22223344556677d')],
    ['IsJiuLianBaoDeng', tilesOf('11123456789995d'), tilesOf('11123456789955d')],
    ['IsYiSeShuangLongHui', tilesOf('11223355778899d'), tilesOf('11223344778899d')],
    ['IsDuanYao', tilesOf('234d 88b'), tilesOf('234d 99b')],
    ['IsHunYiSe', [0x11, 0x41], [0x11, 0x21, 0x41]],
    ['IsDaSiXi', winds, winds.slice(1)],
    ['IsXiaoSiXi', winds.slice(1), winds],
    ['IsDaSanYuan', dragons, dragons.slice(1)],
    ['IsXiaoSanYuan', dragons.slice(1), dragons],
    ['IsBaDui', tilesOf('11223344556677889d'), tilesOf('11223344556677d 159b')],
    ['IsQiDui', tilesOf('2222d 33557799b 11c'), tilesOf('222d 333557799b 11c')],
    ['IsZiYiSe', [...winds, ...dragons], [...winds, 0x11]],
    ['IsAllJiang', tilesOf('258d 25b'), tilesOf('258d 3b')],
    ['IsQingYiSe', tilesOf('159d'), winds],
    ['IsSiGuiYi', tilesOf('1111d 2b'), tilesOf('111d 1b')],
  ] as const)('%s, of tiles', (name, yes, no) => {
    expect([yes, no].map((tiles) => !!m_FanType[name](tiles, tiles.length))).toEqual([true, false]);
  });

  // The number of sets is exact: 111555d has two concealed triplets, and a third one makes
  // IsShuangAnKe fail. In 123345567d the sequences start at 1, 3 and 5, an even step; 123345678d
  // starts at 1, 3 and 6 and fails.
  test.each([
    ['IsQingLong', '123456789d', '123456d 789b'],
    ['IsYiSeSanBuGao', '123345567d', '123345678d'],
    ['IsYiSeSiBuGao', '123345567789d', '123345567d 789b'],
    ['IsYiSeSanJieGao', '222333444d', '888999d 111c'],
    ['IsYiBanGao', '123d 123b', '123d 234b'],
    ['IsLianLiu', '234d 567b', '234d 678b'],
    ['IsLaoShaoFu', '123d 789b', '123d 678b'],
    ['IsDaYuWu', '66789d', '567d 99b'],
    ['IsXiaoYuWu', '234d 11b', '234d 77b'],
    ['IsHunYaoJiu', '111d 99b', '123d 99b'],
    ['IsPingHu', '123d 99b', '111d 99b'],
    ['IsShuangAnKe', '111555d', '111555999d'],
    ['IsSanAnKe', '111555999d', '111555999d 111b'],
    ['IsSiAnKe', '111555999d 111b', '111555999d 123b'],
    ['IsYiSeSiJieGao', '222333444555d', '222333444666d'],
    ['IsYaoJiuKe', '999d 55b', '123555d 99b'],
    ['IsPengPengHu', '111555d 99b', '111456d 99b'],
    ['IsJiangDui', '222555d 88b', '222555d 99b'],
    ['IsQuanDaiYao', '123789d 99b', '123678d 99b'],
  ] as const)('%s, of sets', (name, yes, no) => {
    expect([yes, no].map((text) => m_FanType[name]([], 0, ...counted(splitOf(tilesOf(text)))))).toEqual([true, false]);
  });

  // Plain objects with a flag and tiles are enough for the recognisers. In chows each tile of the
  // text is the lowest of a sequence, so 2345d means 234, 345, 456 and 567.
  const laid = (enFlag: number, ...melds: number[][]) => melds.map((bMahs) => ({ enFlag, bMahs }));
  const chows = (text: string) => laid(CMF_QCHOW, ...tilesOf(text).map((tile) => [tile, tile + 1, tile + 2]));
  const pungs = (...tiles: number[]) => laid(CMF_PUNG, ...tiles.map((tile) => thrice(tile)));
  // A concealed kong counts as a concealed triplet, yet it already ends IsMenQing. Honours have
  // neighbouring bytes but form no steps, so 0x41 to 0x43 fail.
  test.each([
    ['IsYiSeSiTongShun', chows('2222d'), chows('222d 2b')],
    ['IsYiSeSanTongShun', chows('222d 2b'), chows('2222d')],
    ['IsYiSeSiBuGao', chows('2345d'), chows('2346d')],
    ['IsYiSeSanJieGao', pungs(0x17, 0x18, 0x19), pungs(0x41, 0x42, 0x43)],
    ['IsSanFengKe', pungs(0x41, 0x42, 0x44), pungs(0x41, 0x42, 0x45)],
    ['IsShuangJianKe', pungs(0x45, 0x47), pungs(0x44, 0x47)],
    ['IsJianKe', pungs(0x44, 0x46), pungs(0x45, 0x46)],
    ['IsShuangAnKe', meldsOf('15d', CMF_AKONG), meldsOf('15d', CMF_MKONG)],
    ['IsShuangAnGang', meldsOf('15d', CMF_AKONG), meldsOf('159d', CMF_AKONG)],
    ['IsMingGang', meldsOf('1d', CMF_BKONG), meldsOf('1d', CMF_AKONG)],
    ['IsSiGang', meldsOf('1357d', CMF_BKONG), meldsOf('1357d')],
    ['IsMenQing', [], meldsOf('1d', CMF_AKONG)],
  ] as const)('%s, of melds', (name, yes, no) => {
    expect([yes, no].map((melds) => m_FanType[name](melds, melds.length, [], 0))).toEqual([true, false]);
  });

  // One split is judged against different winning tiles. 5d lies in the middle of 456d and is a
  // five, so two waits hold; 4d sits at the end of its sequence and gives none.
  test.each([
    ['4d', []],
    ['5d', ['gap', 'five']],
    ['2b', ['gap']],
    ['9b', ['pair']],
  ])('%s as the winning tile is the wait %j', (text, expected) => {
    const [sets, [tile]] = [counted(splitOf(tilesOf('456d 12399b'))), tilesOf(text)];
    const waits = {
      gap: m_FanType.IsKanZhang(...sets, tile),
      five: m_FanType.IsKaWuXing(...sets, tile),
      pair: m_FanType.IsDanDiaoJiang([tile], 1, ...sets),
    };
    expect(Object.entries(waits).flatMap(([wait, holds]) => (holds ? wait : []))).toEqual(expected);
  });

  test('kongs count by their kind, and an edge wait is none when another sequence could hold the tile', () => {
    const melds = [...meldsOf('1d', CMF_AKONG), ...meldsOf('23d', CMF_MKONG), ...meldsOf('4d')];
    const names = ['IsSiGang', 'IsSanGang', 'IsAnGang', 'IsMingGang', 'IsShuangMingGang'] as const;
    // There are three kongs, one concealed and two melded, beside a pung. IsMingGang fails because
    // it wants exactly one melded kong.
    expect(names.filter((name) => m_FanType[name](melds, 4))).toEqual(['IsSanGang', 'IsAnGang', 'IsShuangMingGang']);
    const isEdge = (text: string) => m_FanType.IsBianZhang(...counted(splitOf(tilesOf(text))), 0x13);
    // In 123234d the 3 could also have completed 234, so the edge wait is lost. In 345d the 3 is
    // at the low end, and 123b is of another suit.
    expect(['123d', '123234d', '345d', '123b'].map(isEdge)).toEqual([true, false, false, false]);
  });
});

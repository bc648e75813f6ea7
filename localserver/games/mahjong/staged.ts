/** Rare hands, laid down in advance. They count on the bots playing as they do. */
import { GAME_PLAYER, perChair } from '../../../src/mahjong/common/GameData.ts';
import { KIND_ID } from '../../../src/mahjong/common/GameMessage.ts';
import { MAKE_MAH, MT_SUO, MT_TONG, MT_WAN } from '../../../src/mahjong/MJDef.ts';
import type { FixedDeal } from '../../room/deal.ts';
import type { Missions } from './missions.ts';

const SUITS: Record<string, number> = { d: MT_TONG, c: MT_WAN, b: MT_SUO };

/** Values, and then their suit: "123d 55c 9b" is dots, characters and bamboos. */
export const tilesOf = (text = '') =>
  [...text.matchAll(/(\d+)([dcb])/g)].flatMap(([, values, suit]) =>
    [...values].map((value) => MAKE_MAH(SUITS[suit], +value)),
  );

/** Chairs count from the player's: 3 plays after the player, 1 before. What is not given is left to chance. */
export interface Stage {
  name: string;
  banker: number;
  hands: Record<number, string>;
  /** In the order in which they are drawn. The wall's first tile is the banker's fourteenth. */
  wall?: string;
  tail?: string;
  missions?: Missions;
}

/** A banker who has to begin with the five of bamboos. */
const LONE_FIVE = '5b 11447d 2255889c';

export const STAGES = {
  dealtReady: { name: 'ready at the deal, on 1 and 4 of bamboos', banker: 1, hands: { 0: '123456789d 2399b' } },
  heavenly: { name: '天和', banker: 0, hands: { 0: '123456789d 2345b' }, wall: '5b' },
  threeKongs: {
    name: 'three kongs to choose from, and a win on the last',
    banker: 0,
    hands: { 0: '11114444d 77779b' },
    wall: '2b',
    tail: '349b',
  },
  robbedKong: {
    name: 'a robbed kong: discard the 1 of characters',
    banker: 1,
    hands: { 0: '12345678d 4699b 1c', 1: LONE_FIVE, 2: '23478b 13346677c', 3: '115578b 235689d 9c' },
    wall: '32d 3b 9d 5b',
  },
  twoWinners: {
    name: 'two winners on one tile',
    banker: 1,
    hands: { 0: '123456789d 4699b', 1: LONE_FIVE, 2: '123456789c 1146b' },
    wall: '3d',
  },
  nineWaits: { name: 'nine waits: discard the bamboo', banker: 0, hands: { 0: '1112345678999d' }, wall: '5b' },
  dancer: {
    name: "a dancer who waits on the player's tiles",
    banker: 0,
    hands: { 0: '114477b 2468d 135c', 2: '23456b 12355789d' },
    wall: '9c',
  },
  flowerPig: {
    name: 'a flower pig: kong all three suits',
    banker: 0,
    hands: { 0: '1111d 59999c 3333b', 2: '234567d 1255789b' },
  },
  allMissions: {
    name: 'all three missions: sing or dance at the deal',
    banker: 1,
    hands: { 0: '1122334557799d', 1: '5b 123456789c 688d' },
    wall: '9c 4d',
    tail: '555b',
    missions: { fan: 'HT_HU_QINGQIDUI', multiple: 32, suit: MT_TONG },
  },
  pungAndSong: {
    name: 'a pung, a song and a win: discard the 1 of characters',
    banker: 1,
    hands: { 0: '12345678d 1c 5599b', 1: LONE_FIVE, 2: '25d 13467c 123468b', 3: '28d 134679c 12478b' },
    wall: '3d 3b 7b 7c 9d',
  },
} satisfies Record<string, Stage>;

/** The stage, turned so that the player has this chair. */
export function fixedDeal({ name, banker, hands, wall, tail }: Stage, player = 0): FixedDeal {
  const dealt = perChair((chair) => hands[(chair + GAME_PLAYER - player) % GAME_PLAYER]);
  return { kind: KIND_ID, name, first: (player + banker) % GAME_PLAYER, heaps: [...dealt, wall, tail].map(tilesOf) };
}

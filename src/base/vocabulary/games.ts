/** Every game that an edition may offer, one record each: the lobby, the art and the local servers all read it here. */

type Feature =
  /** Friends may open a table of their own. */
  | 'friendRooms'
  /** Its series and hands are kept, each with a replay. */
  | 'bills'
  /** It knows no hands, so nobody plays on for who has left. */
  | 'freeLeaving';

export interface Game {
  kind: number;
  /** Until the logon server sends its own. The contest has only that of its room. */
  name?: string;
  /** Set for the games that have a table here. The others are only announced, and say so. */
  chairs?: number;
  /** The wall of its tile. */
  look: 'jade' | 'lacquer' | 'gold' | 'plum' | 'sea' | 'leaf';
  /** One of art/kit/lobby.ts. Games of one family share it. */
  picture: 'mahjong' | 'landlord' | 'duel' | 'stare' | 'fishing' | 'animals' | 'poker' | 'contest';
  /** With these its friend rooms' numbers begin, in new ones with the first. Each is one game's within an edition. */
  digits?: readonly number[];
  has?: readonly Feature[];
  /** Where several games share a heading among the bills. */
  billedAs?: string;
  /** In src/Public/rules/texts.ts. */
  rules?: 'landlord' | 'mahjong';
}

const billed: Pick<Game, 'has'> = { has: ['friendRooms', 'bills'] };
const landlord: Pick<Game, 'has' | 'billedAs'> = { ...billed, billedAs: '斗地主' };
const homeMahjong: Omit<Game, 'kind'> = {
  ...billed,
  chairs: 4,
  look: 'jade',
  picture: 'mahjong',
  digits: [3, 1],
  rules: 'mahjong',
};

/** In the order of the bills' headings. */
export const games: readonly Game[] = [
  { kind: 205, name: 'Drumlow麻将', look: 'jade', picture: 'mahjong', digits: [4, 2], ...billed },
  { kind: 108, name: 'Drumlow双剑', look: 'leaf', picture: 'poker', digits: [3, 1], ...billed },
  { kind: 212, name: '广东麻将', look: 'jade', picture: 'mahjong', digits: [8], ...billed },
  { kind: 115, name: 'Drumlow过炸', look: 'plum', picture: 'poker', digits: [7], has: ['friendRooms'] },
  { kind: 119, name: 'Drumlow打十', look: 'sea', picture: 'poker', digits: [9], has: ['friendRooms'] },
  { kind: 121, name: 'Drumlow关牌', look: 'gold', picture: 'poker', digits: [0], has: ['friendRooms'] },
  { kind: 102, name: '三人斗地主', look: 'lacquer', picture: 'landlord', digits: [6] },
  { kind: 197, name: '花牌斗地主', look: 'lacquer', picture: 'landlord', digits: [7] },
  { kind: 199, name: '冰水儿', look: 'jade', picture: 'poker', digits: [6] },
  { kind: 106, name: '三人斗地主', chairs: 3, look: 'lacquer', picture: 'landlord', digits: [4, 2], ...landlord },
  {
    kind: 110,
    name: '二人斗地主',
    chairs: 2,
    look: 'gold',
    picture: 'duel',
    digits: [5],
    ...landlord,
    rules: 'landlord',
  },
  { kind: 298, name: 'Corvale麻将', ...homeMahjong },
  { kind: 299, name: 'Elmsby麻将', ...homeMahjong },
  { kind: 107, name: '干瞪眼', chairs: 6, look: 'plum', picture: 'stare' },
  { kind: 311, name: '捕鱼', chairs: 4, look: 'sea', picture: 'fishing', has: ['freeLeaving'] },
  { kind: 315, name: '动物世界', chairs: 3, look: 'leaf', picture: 'animals', has: ['freeLeaving'] },
  { kind: 318, chairs: 100, look: 'plum', picture: 'contest', has: ['freeLeaving'] },
];

export const gameOf = (kind: number) => games.find((game) => game.kind === kind);
export const gameHas = (kind: number, feature: Feature) => !!gameOf(kind)?.has?.includes(feature);

export const gameNames: Record<number, string> = Object.fromEntries(
  games.flatMap(({ kind, name }) => (name ? [[kind, name]] : [])),
);

/** How the server plays. Of the hand a bot reads its own seat, the open tile and the count of unseen copies. */
import * as D from '../../../src/mahjong/common/GameData.ts';
import { m_Logic, type Tiles } from '../../../src/mahjong/common/GameLogic.ts';
import { GET_MAH_TYPE, GET_MAH_VALUE } from '../../../src/mahjong/MJDef.ts';
import { DISCARD, type Hand, type Move, type Offer, type Seat } from './hand.ts';
import { copies, kindsOf, meldTiles, type Wait, waitsOf, without } from './judge.ts';
import { allowsSinging, Lack, type Rules } from './rules.ts';

/** How often a bot declares a good wait. */
const DANCES = 0.1;
const SINGS = 0.25;
/** A wait is good with so many unseen copies, and a dealt one is worth a dance with so many kinds. */
const GOOD_WAIT = 3;
const PASS: Move = { action: D.AT_NONE, tile: 0 };

/** Takes a win, passes all else, and never declares. */
export function trusteeMove({ actions, discards }: Offer): Move {
  if (actions & D.AT_HU) return { action: D.AT_HU, tile: 0 };
  return discards.length ? { action: DISCARD, tile: discards[discards.length - 1] } : PASS;
}

/** A suit's shape has a decimal digit for the copies of each value, the lowest last. These are sets, whole or begun. */
const BLOCKS = [
  { shape: 3, points: 2 },
  { shape: 111, points: 2 },
  { shape: 2, points: 1 },
  { shape: 11, points: 1 },
  { shape: 101, points: 1 },
];
const PAIR = 2;
const knownPoints = new Map<number, number>();

const covers = (shape: number, part: number) =>
  [10, 100, 1000].every((unit) => (shape % unit) - (shape % (unit / 10)) >= (part % unit) - (part % (unit / 10)));

/** The most that `room` sets in one suit are worth, and a point for the pair if it may be here. */
function suitPoints(shape: number, room: number, mayPair: boolean): number {
  if (!shape) return 0;
  const key = shape * 10 + room * 2 + +mayPair;
  let most = knownPoints.get(key);
  if (most !== undefined) return most;
  most = suitPoints(Math.floor(shape / 10), room, mayPair);
  if (mayPair && covers(shape, PAIR)) most = Math.max(most, 1 + suitPoints(shape - PAIR, room, false));
  for (const block of BLOCKS)
    if (room && covers(shape, block.shape))
      most = Math.max(most, block.points + suitPoints(shape - block.shape, room - 1, mayPair));
  knownPoints.set(key, most);
  return most;
}

/** Shares the sets and the pair out among the suits. */
function handPoints([shape, ...others]: number[], room: number, mayPair: boolean): number {
  if (!others.length) return suitPoints(shape, room, mayPair);
  let most = 0;
  for (let here = 0; here <= room; here++)
    for (const pairsHere of mayPair ? [false, true] : [false])
      most = Math.max(
        most,
        suitPoints(shape, here, pairsHere) + handPoints(others, room - here, mayPair && !pairsHere),
      );
  return most;
}

/** How near the tiles are to a win: 8 is ready. */
function progress(tiles: Tiles, melds: number) {
  const shapes = [0, 0, 0];
  for (const tile of tiles) shapes[GET_MAH_TYPE(tile) - 1] += 10 ** (GET_MAH_VALUE(tile) - 1);
  const asPairs = melds ? 0 : 2 + m_Logic.GetDoubleCount(tiles, tiles.length);
  return Math.max(asPairs, 2 * melds + handPoints(shapes, D.MAH_COMBO_COUNT - melds, true));
}

/** Where a suit has to go: the shortest, and never one that is laid down. */
function droppedSuit({ tiles, melds }: Seat, { suits, lack }: Rules) {
  if (lack !== Lack.always) return undefined;
  const laid = meldTiles(melds).map(GET_MAH_TYPE);
  const length = (suit: number) =>
    laid.includes(suit) ? D.MAH_HAND_COUNT : m_Logic.GetMahCountByType(tiles, tiles.length, suit);
  return best(suits, (suit) => -length(suit));
}

function best<T>(choices: readonly T[], worth: (choice: T) => number) {
  const worths = choices.map(worth);
  return choices[worths.indexOf(Math.max(...worths))];
}

/** From 0 to below 1: how easily the tile joins others. */
function promise(tiles: Tiles, tile: number) {
  const company = tiles.reduce((sum, other) => sum + Math.max(0, 3 - Math.abs(other - tile)), 0);
  return (company + 4 - Math.abs(GET_MAH_VALUE(tile) - 5)) / 50;
}

class Bot {
  private readonly seat: Seat;
  private readonly dropped: number | undefined;

  constructor(
    private readonly hand: Hand,
    private readonly chair: number,
    private readonly offer: Offer,
    private readonly whim: () => number,
  ) {
    this.seat = hand.seats[chair];
    this.dropped = droppedSuit(this.seat, hand.rules);
  }

  move(): Move {
    const { hand, offer, seat } = this;
    if (offer.actions & D.AT_HU) return trusteeMove(offer);
    if (offer.actions & D.AT_BAOJIAO)
      return { ...PASS, action: waitsOf(seat, hand.rules).length >= GOOD_WAIT ? D.AT_MTING : D.AT_BAOJIAO };
    return hand.open ? this.claim(hand.open.tile) : (this.kong() ?? this.getReady() ?? this.discard());
  }

  /** What laying down so many of a tile does for the hand. */
  private gain(tile: number, count: number) {
    if (!this.keeps(tile)) return -1;
    const tiles = this.seat.tiles.filter((each) => this.keeps(each));
    const melds = this.seat.melds.length;
    const rest = without(tiles, ...new Array(count).fill(tile));
    return progress(rest, melds + 1) - progress(tiles, melds);
  }

  private keeps(tile: number) {
    return GET_MAH_TYPE(tile) !== this.dropped;
  }

  private claim(tile: number): Move {
    if (this.offer.actions & D.AT_MKONG && this.gain(tile, 3) >= 0) return { action: D.AT_MKONG, tile };
    return this.gain(tile, 2) > 0 ? { action: D.AT_PENG, tile } : PASS;
  }

  private kong(): Move | undefined {
    const held = (tile: number) => copies(this.seat.tiles, tile);
    const tile = this.offer.kongs.find((each) => held(each) === 1 || this.gain(each, 4) >= 0);
    return tile ? { action: held(tile) === 1 ? D.AT_BKONG : D.AT_AKONG, tile } : undefined;
  }

  private getReady(): Move | undefined {
    const { hand, chair, offer } = this;
    const chances = (waits: Wait[]) => waits.reduce((sum, { tile }) => sum + hand.unseen(chair, tile), 0);
    if (!offer.hints.length) return undefined;
    const { discard: tile, waits } = best(offer.hints, (hint) => chances(hint.waits));
    // Only when the wait is new, or it would sooner or later declare every one.
    const mood = chances(waits) >= GOOD_WAIT && tile !== this.seat.tiles.at(-1) ? this.whim() : 1;
    if (mood < DANCES) return { action: D.AT_MTING, tile };
    return { action: mood < DANCES + SINGS && allowsSinging(hand.rules) ? D.AT_TING : DISCARD, tile };
  }

  private discard(): Move {
    const { tiles, melds } = this.seat;
    const allowed = kindsOf(this.offer.discards);
    const unwanted = allowed.filter((tile) => !this.keeps(tile));
    const worthLeft = (tile: number) => progress(without(tiles, tile), melds.length) - promise(tiles, tile);
    return {
      action: DISCARD,
      tile: unwanted.length ? best(unwanted, (tile) => -promise(tiles, tile)) : best(allowed, worthLeft),
    };
  }
}

export const botMove = (hand: Hand, chair: number, offer: Offer, whim: () => number) =>
  new Bot(hand, chair, offer, whim).move();

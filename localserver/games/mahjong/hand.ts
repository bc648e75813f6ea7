/** One hand: where every tile is, who may do what, and what a move does to the tiles. It tells nobody. */
import type { Fan } from '../../../src/mahjong/common/fanMask.ts';
import * as D from '../../../src/mahjong/common/GameData.ts';
import type { Tiles } from '../../../src/mahjong/common/GameLogic.ts';
import {
  copies,
  type Hint,
  type Holding,
  hintsOf,
  kindsOf,
  meldTiles,
  sorted,
  waitsOf,
  winMask,
  without,
} from './judge.ts';
import { allowsSinging, type Rules } from './rules.ts';

export class Seat implements Holding {
  readonly melds: D.ComboMah[] = [];
  /** Those that nobody claimed. */
  readonly discards: number[] = [];
  declared = D.UNDECLARED;
  status = D.ULS_NONE;
  /** 0, `SELF_DRAWN`, or the discarder's chair plus 1. */
  won = 0;
  draws = 0;
  /** Of a dancer: what all can see of the hand, and what they may not discard. */
  laidOpen: Tiles = [];
  waits: Tiles = [];

  /** Sorted, but for a drawn or winning tile, which is last. */
  constructor(public tiles: Tiles) {}

  /** The player keeps the hand as it is, and claims nothing but a win. */
  get isLocked() {
    return this.declared !== D.UNDECLARED || (this.status & D.ULS_TIANTING) !== 0;
  }
}

/** What a chair may do now. */
export interface Offer {
  /** The `AT_` bits. */
  actions: number;
  kongs: Tiles;
  /** In the order of the hand. Empty when no discard is due. */
  discards: Tiles;
  hints: readonly Hint[];
}

export const NO_OFFER: Offer = { actions: D.AT_NONE, kongs: [], discards: [], hints: [] };

/** An action beside the `AT_` bits: the plain discard. */
export const DISCARD = -1;
export const DECLARATIONS: Record<number, number | undefined> = { [D.AT_TING]: D.SUNG, [D.AT_MTING]: D.DANCED };

export interface Move {
  action: number;
  tile: number;
}

/** A tile that the others may claim: a discard, or one on its way into an added kong. */
export interface OpenTile {
  chair: number;
  tile: number;
  isForKong: boolean;
}

/** By the number of kongs in a row. */
const KONG_WINS: readonly Fan[] = ['HT_HU_GANGSHANGHUA', 'HT_HU_GSH2', 'HT_HU_GSH3', 'HT_HU_GSH4'];

export class Hand {
  readonly seats: Seat[];
  /** In the order in which they won. */
  readonly winners: number[] = [];
  open: OpenTile | undefined;
  /** How many tiles have left each end of the wall. */
  readonly taken = { head: 0, tail: 0 };
  /** Of the chair whose turn it is, or whose discard is open. */
  private kongsInRow = 0;
  /** The winners whose last tile is also an earlier winner's. */
  private readonly sharing: number[] = [];

  constructor(
    readonly rules: Rules,
    dealt: readonly Tiles[],
    readonly wall: number[],
    readonly banker: number,
  ) {
    this.seats = dealt.map((tiles) => new Seat(sorted(tiles)));
    this.taken.head = dealt.flat().length;
    this.draw(banker);
  }

  get stillIn() {
    return this.rules.chairs.filter((chair) => !this.seats[chair].won);
  }

  get isOver() {
    return this.stillIn.length < 2 || !this.wall.length;
  }

  /** The other chairs that are still in, in the order of their turns. */
  after(chair: number) {
    return [3, 2, 1].map((step) => (chair + step) % D.GAME_PLAYER).filter((next) => this.stillIn.includes(next));
  }

  /** The copies of a tile that the chair has not seen. */
  unseen(chair: number, tile: number) {
    const seen = this.seats.flatMap(({ tiles, melds, discards, laidOpen, won }, at) => {
      const shown = won || at === chair ? tiles : laidOpen;
      return [...(this.sharing.includes(at) ? shown.slice(0, -1) : shown), ...meldTiles(melds), ...discards];
    });
    return Math.max(0, 4 - copies(seen, tile));
  }

  /** A dancer who is still in waits on the tile. */
  isAwaited(chair: number, tile: number) {
    return this.after(chair).some((other) => this.seats[other].waits.includes(tile));
  }

  /** On an open tile, or else on the drawn one. */
  winOf(chair: number, open?: OpenTile) {
    const seat = this.seats[chair];
    const tiles = open ? [...seat.tiles, open.tile] : seat.tiles;
    return winMask({ ...seat, tiles }, this.rules, open ? this.claimFans(open) : this.drawFans(chair));
  }

  dealOffer(chair: number): Offer {
    return { ...NO_OFFER, actions: waitsOf(this.seats[chair], this.rules).length ? D.AT_BAOJIAO : D.AT_NONE };
  }

  /** After a pung there is only the discard. */
  turnOffer(chair: number, hasDrawn: boolean): Offer {
    const seat = this.seats[chair];
    const { tiles } = seat;
    const win = hasDrawn && this.winOf(chair) ? D.AT_HU : D.AT_NONE;
    if (seat.declared) return { ...NO_OFFER, actions: win };

    const mayKong = hasDrawn && !seat.isLocked && this.wall.length > 0;
    const concealed = mayKong ? kindsOf(tiles).filter((tile) => copies(tiles, tile) === 4) : [];
    const added = mayKong ? tiles.filter((tile) => this.meldOf(chair, tile)) : [];
    const free = seat.isLocked ? [] : tiles.filter((tile) => !this.isAwaited(chair, tile));
    const discards = free.length ? free : tiles.slice(-1);
    const hints = hintsOf(seat, discards, this.rules);
    const kongs = (concealed.length && D.AT_AKONG) | (added.length && D.AT_BKONG);
    return {
      actions: win | kongs | (hints.length && D.AT_TING | D.AT_MTING),
      kongs: [...concealed, ...added],
      discards,
      hints,
    };
  }

  claimOffer(chair: number, open: OpenTile): Offer {
    const seat = this.seats[chair];
    const held = open.isForKong || seat.isLocked || !this.wall.length ? 0 : copies(seat.tiles, open.tile);
    const melds = (held >= 2 ? D.AT_PENG : 0) | (held === 3 ? D.AT_MKONG : 0);
    return { ...NO_OFFER, actions: melds | (this.winOf(chair, open) ? D.AT_HU : 0) };
  }

  /** Who has passed a win gets ready only by declaring it. */
  mustDeclare(chair: number, { hints }: Offer, tile: number) {
    const hasPassedWin = (this.seats[chair].status & D.ULS_MODA) !== 0;
    return hasPassedWin && hints.some(({ discard }) => discard === tile) && !this.isAwaited(chair, tile);
  }

  /** Why the move cannot be made, if it cannot. */
  refusal(chair: number, offer: Offer, { action, tile }: Move) {
    const { tiles, isLocked } = this.seats[chair];
    if (action === D.AT_NONE) return undefined;
    if (action !== DISCARD && (action & (action - 1) || !(action & offer.actions))) return '现在不能这样操作';
    if (action === D.AT_TING && !allowsSinging(this.rules)) return '本桌不能唱歌';
    if (action === D.AT_AKONG || action === D.AT_BKONG) {
      const fits = offer.kongs.includes(tile) && (copies(tiles, tile) === 4) === (action === D.AT_AKONG);
      return fits ? undefined : '这张牌不能杠';
    }
    if (action !== DISCARD && !DECLARATIONS[action]) return undefined;
    if (!offer.discards.length) return '还没有轮到您出牌';
    if (!tiles.includes(tile)) return '您没有这张牌';
    if (!offer.discards.includes(tile)) return isLocked ? '报叫后只能打摸到的牌' : '不能打跳舞玩家要胡的牌';
    if (action === DISCARD) return this.mustDeclare(chair, offer, tile) ? '过胡之后听牌，必须唱歌或跳舞' : undefined;
    return offer.hints.some(({ discard }) => discard === tile) ? undefined : '打出这张牌不能听牌';
  }

  /** After a kong, from the wall's tail. */
  draw(chair: number) {
    const seat = this.seats[chair];
    const end = this.kongsInRow ? 'tail' : 'head';
    seat.tiles = [...seat.tiles, ...this.wall.splice(end === 'tail' ? -1 : 0, 1)];
    seat.draws += 1;
    this.taken[end] += 1;
  }

  remove(chair: number, ...tiles: Tiles) {
    const seat = this.seats[chair];
    seat.tiles = sorted(without(seat.tiles, ...tiles));
  }

  declare(chair: number, how: number) {
    const seat = this.seats[chair];
    seat.declared = how;
    if (how !== D.DANCED) return;
    const triplets = kindsOf(seat.tiles).filter((tile) => copies(seat.tiles, tile) >= 3);
    seat.laidOpen = without(seat.tiles, ...triplets, ...triplets, ...triplets);
    seat.waits = waitsOf(seat, this.rules).map(({ tile }) => tile);
  }

  /** The open tile has found its place. */
  close() {
    if (!this.open?.isForKong) this.kongsInRow = 0;
    this.open = undefined;
  }

  /** Lays down tiles that have left the hand, and gives the meld's number, from 1. */
  meld(chair: number, enFlag: number, tile: number, nFrom: number) {
    const { melds } = this.seats[chair];
    const pung = this.meldOf(chair, tile);
    const at = pung ? melds.indexOf(pung) : melds.length;
    const nCount = enFlag === D.CMF_PUNG ? 3 : 4;
    melds[at] = new D.ComboMah({ enFlag, nCount, bMahs: new Array(nCount).fill(tile), nFrom });
    if (nCount === 4) this.kongsInRow += 1;
    return at + 1;
  }

  win(chairs: readonly number[]) {
    const { open } = this;
    for (const seat of chairs.map((chair) => this.seats[chair])) {
      seat.won = open ? open.chair + 1 : D.SELF_DRAWN;
      if (open) seat.tiles = [...seat.tiles, open.tile];
    }
    this.winners.push(...chairs);
    this.sharing.push(...(open ? chairs.slice(1) : []));
    this.open = undefined;
    this.kongsInRow = 0;
  }

  private meldOf(chair: number, tile: number) {
    return this.seats[chair].melds.find(({ bMahs }) => bMahs[0] === tile);
  }

  private claimFans({ isForKong }: OpenTile) {
    if (isForKong) return ['HT_HU_QIANGGANG'] as const;
    const fans: Fan[] = [];
    if (this.kongsInRow) fans.push('HT_HU_GANGSHANGPAO');
    if (!this.wall.length) fans.push('HT_HU_HAIDIPAO');
    return fans;
  }

  private drawFans(chair: number) {
    const fans: Fan[] = ['HT_HU_ZIMO'];
    const hasClaim = this.seats.some(({ melds, won }) => melds.length || (won && won !== D.SELF_DRAWN));
    if (this.kongsInRow) fans.push(KONG_WINS[this.kongsInRow - 1]);
    if (!this.wall.length) fans.push('HT_HU_HAIDILAO');
    if (this.seats[chair].draws === 1 && !hasClaim) fans.push(chair === this.banker ? 'HT_HU_TIANHU' : 'HT_HU_DIHU');
    return fans;
  }
}

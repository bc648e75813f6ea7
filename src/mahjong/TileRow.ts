/** Places for tiles, each a sprite: a hand, melds, a discard pile, the tiles on a button. */
import { Component, frameOf, type Sprite } from '../engine/index.ts';
import { GET_MAH_TYPE, GET_MAH_VALUE } from './MJDef.ts';
import type { Slots } from './slots.ts';

const [PLAIN, MARKED] = ['#FFFFFF', '#FFE75A'];

/** Gives the path of a tile's picture. */
export type Faces = (tile: number) => string;

const digits = (tile: number) => `${GET_MAH_TYPE(tile)}${GET_MAH_VALUE(tile)}`;

export const GetHandMahResPath: Faces = (tile) => `mahjong/handmah_${digits(tile)}`;
export const GetMingMahResPath: Faces = (tile) => `tiles/mingmah_${digits(tile)}`;
export const facesAcross =
  (side: 'west' | 'east'): Faces =>
  (tile) =>
    `mahjong/${side}/mingmah_${digits(tile)}`;

/** No tile, or one without a picture, hides the sprite. */
export function showTile(place: Sprite, tile: number | undefined, faces = GetMingMahResPath) {
  place.frame = (tile !== undefined && frameOf(faces(tile))) || null;
  place.node.active = !!place.frame;
}

export class TileRow extends Component {
  places!: Sprite[];
  faces!: Faces;
  tiles: Slots = [];
  private marked = 0;

  lay(tiles: Slots) {
    this.tiles = tiles;
    for (const [i, place] of this.places.entries()) showTile(place, tiles[i], this.faces);
    this.mark(this.marked);
  }

  /** Colours the copies of a tile, also those that are laid later; 0 for none. */
  mark(tile: number) {
    this.marked = tile;
    for (const [i, { node }] of this.places.entries()) node.color = tile && this.tiles[i] === tile ? MARKED : PLAIN;
  }
}

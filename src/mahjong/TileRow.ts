/** Places for tiles, each a sprite: a hand, melds, a discard pile, the tiles on a button. */
import { Component, frameOf, type Sprite } from '../engine/index.ts';
import { type Faces, GetMingMahResPath } from '../Public/cards/tilePictures.ts';
import type { Slots } from './slots.ts';

const [PLAIN, MARKED] = ['#FFFFFF', '#FFE75A'];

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

/** Where the pictures of the tiles are. The lying ones have a sheet of their own, which the zodiac table loads too. */
import { GET_MAH_TYPE, GET_MAH_VALUE } from '../../base/vocabulary/tileByte.ts';

/** Gives the path of a tile's picture. */
export type Faces = (tile: number) => string;

const digits = (tile: number) => `${GET_MAH_TYPE(tile)}${GET_MAH_VALUE(tile)}`;
export const GetHandMahResPath: Faces = (tile) => `mahjong/handmah_${digits(tile)}`;
export const GetMingMahResPath: Faces = (tile) => `tiles/mingmah_${digits(tile)}`;
export const facesAcross =
  (side: 'west' | 'east'): Faces =>
  (tile) =>
    `mahjong/${side}/mingmah_${digits(tile)}`;

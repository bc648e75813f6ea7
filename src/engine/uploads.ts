/** Pages of pictures that have come and are not yet on the graphics card. The renderer takes one in each frame. */
import type { TextureSource } from 'pixi.js';

export const uploads: TextureSource[] = [];

/** The mahjong table. */
import { takeTurn } from '../test/browser/mahjongHand.ts';
import { measureTable } from './tables.ts';

export const measure = () =>
  measureTable({
    kind: 298,
    scene: 'GameScene',
    ready: 'ButtonReady',
    fullHand: 'HandMah2_12',
    takeTurn,
    again: 'ButtonReady',
    restored: 'ImageRoomInfoBack',
    waiting: ['Signs1/Ready'],
  });

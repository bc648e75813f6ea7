/** The daily panel, the announcements and the More menu. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { coinHeap } from '../kit/lobby.ts';
import { icon, place } from '../kit/pen.ts';
import { sparkle, stamp, tile } from '../kit/trinkets.ts';
import { centred, each, type Sheet } from '../sheet.ts';

/**
 * Draws the row tiles, menu icons, stamps and larger pictures of the daily panel. Rows pair an
 * icon name with the material of its tile; the const assertion keeps them as pairs, so that the
 * export can take them apart with the right type for each half.
 */
const rows = {
  sign: ['spiral-calendar', material.gold],
  share: ['love-letter', material.jade],
  relief: ['ring-buoy', material.sea],
  follow: ['bell', material.leaf],
  promote: ['money-bag', material.plum],
  packet: ['red-envelope', material.gold],
  task: ['video-game', material.sea],
} as const;

/**
 * These keys share the daily/ prefix with those of rows and are spread after them, so a name used
 * in both would keep only the menu picture. The export looks for the key download by name to give
 * it a scale of 4 instead of 2.
 */
const menu = {
  help: 'headphone',
  list: 'glowing-star',
  rule: 'open-book',
  download: 'mobile-phone-with-arrow',
  update: 'rocket',
};

/**
 * map passes sparkle the triple as one argument, then the index and the list, so a second
 * parameter added to sparkle would receive the index.
 */
export default {
  ...each('daily/', rows, ([name, look]) => centred({ w: 80 }, tile(name, look))),
  ...each('daily/', menu, (name, key) =>
    centred({ w: 56, scale: key === 'download' ? 4 : 2 }, icon({ size: 56, name })),
  ),
  'daily/signed': centred({ w: 130, h: 60 }, place({ scale: 1.25 }, stamp('已签到', palette.lacquer))),
  'daily/done': centred({ w: 130, h: 60 }, place({ scale: 1.25 }, stamp('已完成', palette.leaf))),
  'daily/noneLeft': centred({ w: 130, h: 60 }, place({ scale: 1.25 }, stamp('已领完', material.stone.ink))),
  'daily/present': centred(
    { w: 170, h: 110 },
    icon({ x: -22, y: -4, size: 96, name: 'wrapped-gift', turn: -8 }),
    coinHeap({ x: 42, y: 22, size: 30, count: 3 }),
    [
      [44, -28, 11],
      [70, -8, 7],
      [-76, -34, 8],
    ].map(sparkle),
  ),
  'daily/noNotice': centred({ w: 140 }, icon({ size: 140, name: 'open-mailbox-with-lowered-flag' })),
} satisfies Sheet;

/** The keypad's titles, the privileges of membership, and the sign of a visitor's tip. */
import { palette } from '../../src/Public/kit/palette.ts';
import { disc, glow, icon, lettering } from '../kit/pen.ts';
import { centred, each, type Sheet } from '../sheet.ts';

/**
 * The keys end the pictures' names, and the values are the very words lettered on them.
 */
const titles = { join_room: '加入房间', join_match: '加入比赛' };
const privileges = {
  hyjs: 'house',
  mljc: 'rose',
  qdjc: 'spiral-calendar',
  voice: 'microphone',
  counter: 'joker',
  dress: 'framed-picture',
};

/**
 * The glow's radius of 84 is more than half of the 130 frame, so the light runs on to the edges.
 * The icon comes after it to stay on top.
 */
const shining = (name: string) =>
  centred({ w: 130 }, disc({ r: 84, fill: glow(palette.gold) }), icon({ size: 104, name }));

/**
 * `titles` passes words to draw, while `privileges` passes icon names, hence the two callbacks.
 */
export default {
  ...each('textures/lobby/', titles, (words) =>
    centred({ w: 180, h: 52 }, lettering({ words, spacing: 2, edge: palette.wine })),
  ),
  ...each('rooms/privilege/', privileges, (name) => centred({ w: 68 }, icon({ size: 68, name }))),
  'rooms/member': shining('crown'),
  'rooms/sync': shining('locked-with-key'),
} satisfies Sheet;

/** The friend overlay: lamps, the failure mark and the games' tokens. */
import { material, palette } from '../../src/Public/kit/palette.ts';
import { gameToken, pictured } from '../kit/lobby.ts';
import { disc, shape } from '../kit/pen.ts';
import { centred, picture, type Sheet } from '../sheet.ts';

/**
 * Draws the three status lamps from one drawer that takes the colour, the failure mark, and a
 * token for each game in pictured. The faint wider disc gives a lamp its halo.
 */
const lamp = (fill: string) =>
  centred(
    { w: 18 },
    disc({ r: 9, fill, alpha: 0.25 }),
    disc({ r: 7, fill }),
    disc({ x: -2, y: -2.5, r: 2, fill: '#FFFFFF', alpha: 0.5 }),
  );

/**
 * Pairs of name and picture, ready for Object.fromEntries. A game added to pictured gets its Icon_
 * picture here without further change.
 */
const tokens = Object.entries(pictured).map(([kind, game]) => [
  `textures/lobby/friend/Icon_${kind}`,
  picture({ w: 144, h: 112, scale: 1.1 }, gameToken(game, material.ivory)),
]);

/**
 * The last stroke of the failure path, only 0.01 long, is the dot beneath the bar that runs from
 * -7 to 1.
 */
export default {
  'textures/lobby/friend/light1': lamp(palette.amber),
  'textures/lobby/friend/light2': lamp(palette.leaf),
  'textures/lobby/friend/light3': lamp(material.stone.base),
  'friends/failed': centred(
    { w: 28 },
    disc({ r: 13, fill: palette.lacquer }),
    shape({ d: 'M0 -7 V1 M0 7 H0.01', stroke: '#FFFFFF', width: 4 }),
  ),
  ...Object.fromEntries(tokens),
} satisfies Sheet;

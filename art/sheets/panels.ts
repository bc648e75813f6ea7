/** The signs of a table's shared panels: its buttons, the card counter's badges and the gifts of the membership offer. */
import { type Material, material, palette } from '../../src/Public/kit/palette.ts';
import { box, disc, icon, lettering, piece, place, ramp, ring, shape, text } from '../kit/pen.ts';
import { centred, each, picture, type Sheet } from '../sheet.ts';

/**
 * The key ends the path under panels/, the value is the name of the icon drawn there.
 */
const signs = { ranking: 'trophy', horn: 'loudspeaker', plays: 'magnifying-glass-tilted-left' };

/**
 * The figure is drawn around 0, 0 and only then scaled and moved, so two of them can differ in
 * size and place. The head is a disc of 8.5 in the base tone with one of 6.8 over it, which leaves
 * a rim of 1.7.
 */
const person = (x: number, y: number, scale: number, look: Material) =>
  place(
    { x, y, scale },
    shape({ d: 'M-12 16 Q-12 1 0 1 Q12 1 12 16 Z', fill: look.face, stroke: look.base }),
    disc({ y: -8, r: 8.5, fill: look.base }),
    disc({ y: -8, r: 6.8, fill: look.light }),
  );

/**
 * An outer card sinks a little as it tilts: a turn of 16 or -16 gives y = 2, the upright card
 * stays at 0. The sand box is 1 larger on each side than the ivory one over it and serves as its
 * outline.
 */
const card = (x: number, turn: number, words: string, fill: string) =>
  place(
    { x, y: Math.abs(turn) / 8, turn },
    box({ x: -10, y: -14, w: 20, h: 28, r: 3.5, fill: palette.sand }),
    box({ x: -9, y: -13, w: 18, h: 26, r: 3, fill: palette.ivory }),
    text({ x: -1, y: -4, size: 13, weight: 900, fill, words }),
  );
/**
 * The cards are 20 wide and 14 apart, so neighbours overlap and the order decides which is on top:
 * K lies over A, and 2 over K. The badges use the fan as it is, the counter gift enlarges it to
 * 2.1.
 */
const fan = [card(-14, -16, 'A', palette.night), card(0, 0, 'K', palette.lacquer), card(14, 16, '2', palette.night)];

/** The caption is written on its band. */
const badge = (look: Material) =>
  centred({ w: 60, h: 50 }, place({ y: -9 }, fan), piece({ x: -30, y: 3, w: 60, h: 23, r: 9, look, depth: 2 }));

/**
 * Depth comes from painting order in these signs. In friends the smaller gold figure goes first to
 * stand behind the jade one; in blessing three discs at y 5, 2 and -2 form the shadow, the edge
 * and the face. In the counter gift, n places the digits at -30, 0 and 30, and since 0 counts as
 * false, the first digit is gold and the other two are white.
 */
export default {
  ...each('panels/', signs, (name) => centred({ w: 40 }, icon({ size: 40, name }))),
  'panels/friends': centred({ w: 40 }, person(8, -2, 0.85, material.gold), person(-6, 1, 1, material.jade)),
  'panels/blessing': centred(
    { w: 52 },
    disc({ y: 5, r: 26, fill: palette.ink, alpha: 0.2 }),
    disc({ y: 2, r: 26, fill: palette.wine }),
    disc({ y: -2, r: 26, ry: 25, fill: ramp(material.lacquer.light, palette.lacquer, palette.lacquer) }),
    ring({ y: -2, r: 21, ry: 20, stroke: palette.gold, width: 1.5 }),
    lettering({ y: -3, size: 28, fill: '#FFE27A', words: '福' }),
  ),
  'panels/counter/owned': badge(material.sea),
  'panels/counter/offered': badge(material.lacquer),
  'panels/gift/member': centred({ w: 96 }, icon({ size: 96, name: 'crown' })),
  'panels/gift/counter': centred(
    { w: 110, h: 96 },
    place({ y: -10, scale: 2.1 }, fan),
    piece({ x: -50, y: 14, w: 100, h: 32, r: 10, look: material.sea, depth: 4 }),
    ['4', '2', '3'].map((words, n) =>
      text({ x: (n - 1) * 30, y: 28, size: 22, weight: 900, fill: n ? '#FFFFFF' : palette.gold, words }),
    ),
  ),
  'textures/lobby/wx_share': picture(
    { w: 64, whole: true },
    box({ w: 64, h: 64, r: 14, fill: ramp(...material.jade.scene) }),
    icon({ x: 32, y: 32, size: 46, name: 'loudspeaker' }),
  ),
} satisfies Sheet;

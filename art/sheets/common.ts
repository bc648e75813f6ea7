/** What every scene may use: the pictures of the builders in src/Public/kit, and money. */
import { kinds, material, palette, radius, sinking } from '../../src/Public/kit/palette.ts';
import {
  button,
  GROOVE,
  glass,
  hintDot,
  type KeyState,
  mark,
  marks,
  ribbon,
  spinner,
  tick,
  toggle,
} from '../kit/controls.ts';
import { box, disc, glow, piece, shape, well } from '../kit/pen.ts';
import { charm, coin, diamond, lamp, lamps, ticket } from '../kit/people.ts';
import { centred, each, type Picture, picture, type Sheet } from '../sheet.ts';

/**
 * Draws the shared controls, surfaces, marks and signs of money, and names each by its ui path. A
 * Key turns a state into a picture, and keys runs it over the kinds and depths, so the button,
 * small and round folders hold the same set of names. Surfaces that stretch either go through
 * stretchy, which works out their size from the corner, or carry a slice of their own.
 */
const white = '#FFFFFF';

/** A square that stretches. Smaller than its corners, it keeps them round. */
const stretchy = (corner: number, draw: (field: { w: number; h: number }) => string) => {
  // The extra 2 are the middle that stretches. A corner of 20 gives a field of 42, and a slice of
  // 20 from each side leaves 2 between them.
  const field = { w: 2 * corner + 2, h: 2 * corner + 2 };
  return picture({ ...field, slice: corner }, draw(field));
};

/**
 * One drawer serves every state: keys calls it with a kind alone for rest, with a kind and a depth
 * for pressed, and with disabled alone.
 */
type Key = (how: KeyState) => Picture;

/** Each kind at rest and at every depth on its way down, and the one disabled look. */
function keys(folder: string, key: Key) {
  // The disabled picture sits beside the kinds in the same folder and is spread last, so a kind
  // that was itself named disabled would be replaced by it.
  const sheet: Sheet = {
    ...each(`${folder}/`, kinds, (_, kind) => key({ kind })),
    [`${folder}/disabled`]: key({ disabled: true }),
  };
  // Depths start at 1 because depth 0 is the picture at rest, which has no pressed folder. The
  // loop includes sinking itself, so the deepest folder is named by that number, and each pass
  // adds its pictures to the same sheet.
  for (let pressed = 1; pressed <= sinking; pressed += 1)
    Object.assign(
      sheet,
      each(`${folder}/pressed${pressed}/`, kinds, (_, kind) => key({ kind, pressed })),
    );
  return sheet;
}

/** The lowest 4 of a key's picture are its shadow. */
const wordKey =
  (h: number, r: number): Key =>
  (how) =>
    picture({ w: 2 * r + 2, h: h + 4, slice: [r, r + 4, r, h - r - 1] }, button({ w: 2 * r + 2, h, r, ...how }));

/**
 * The height of 70 is the 66 of the key and the same 4 of shadow that wordKey allows for. There is
 * no slice, so this one is not made to stretch: a radius of 30 on a width of 60 leaves no straight
 * middle.
 */
const roundKey: Key = (how) => picture({ w: 60, h: 70 }, button({ w: 60, h: 66, r: 30, ...how }));

/** A sheet of ivory, like a large tile lying on the table. */
const panel = [
  box({ y: 8, w: 64, h: 76, r: radius.panel, fill: palette.night, alpha: 0.35 }),
  box({ w: 64, h: 78, r: radius.panel, fill: palette.jadeDeep }),
  box({ w: 64, h: 72, r: radius.panel, fill: palette.sand }),
  box({ w: 64, h: 67, r: radius.panel, fill: palette.ivory }),
];

/**
 * Slices of four numbers pair the first with the third across and the second with the fourth down,
 * and each pair must stay below the size of the picture. wordKey(42, 15) draws 32 by 46 and cuts
 * 15, 19, 15 and 26, which leaves 2 across and 1 down to stretch. The lower cut is the deeper one
 * because it also holds the thickness and shadow. For the panel, 30 and 48 out of 84 leave 6.
 */
export default {
  ...keys('ui/button', wordKey(56, radius.control)),
  ...keys('ui/small', wordKey(42, 15)),
  ...keys('ui/round', roundKey),
  ...each('ui/piece/', material, (look) =>
    picture({ w: 42, h: 52, slice: [20, 22, 20, 29] }, piece({ w: 42, h: 48, look })),
  ),
  ...each('ui/chip/', material, (look) =>
    picture({ w: 26, h: 36, slice: [12, 14, 12, 20] }, piece({ w: 26, h: 32, r: radius.chip, look, depth: 4 })),
  ),
  'ui/panel': picture({ w: 64, h: 84, slice: [30, 30, 30, 48] }, panel),
  'ui/ribbon': picture({ w: 164, h: 64, slice: [64, 30, 64, 32] }, ribbon({ x: 82, w: 120 })),
  'ui/well': stretchy(22, (field) => well(field)),
  'ui/glass': stretchy(20, (field) => glass(field)),
  'ui/glassPill': stretchy(30, (field) => glass({ ...field, r: 30 })),
  'ui/row': stretchy(20, (field) => box({ ...field, r: 20, fill: palette.cream })),
  'ui/rowChosen': stretchy(20, (field) => box({ ...field, r: 20, fill: '#FFE9AE' })),
  'ui/groove': stretchy(11, (field) => well({ ...field, r: 11, fill: GROOVE })),
  'ui/bar': picture(
    { w: 22, h: 18, slice: [10, 8, 10, 9] },
    box({ w: 22, h: 18, r: 9, fill: palette.gold }),
    box({ x: 6, y: 3, w: 10, h: 3, r: 1.5, fill: material.gold.light }),
  ),
  'ui/knob': picture({ w: 42, h: 46 }, piece({ w: 42, h: 46, r: 21, look: material.jade })),
  'ui/switch/on': picture({ w: 84, h: 44 }, toggle({ on: true })),
  'ui/switch/off': picture({ w: 84, h: 44 }, toggle({ on: false })),
  'ui/tick/on': picture({ w: 32 }, tick({ on: true })),
  'ui/tick/off': picture({ w: 32 }, tick({ on: false })),
  'ui/radio/on': centred({ w: 32 }, disc({ r: 16, fill: palette.leaf }), disc({ r: 6.5, fill: palette.ivory })),
  'ui/radio/off': picture({ w: 32 }, well({ w: 32, h: 32, r: 16, fill: GROOVE, edge: material.stone.base })),
  'ui/dot': picture({ w: 29, slice: 14 }, hintDot({ w: 29, h: 29 })),
  'ui/spinner': centred({ w: 72 }, spinner({})),
  'ui/tail': picture({ w: 24, h: 18 }, shape({ d: 'M0 0 L12 17 L24 0 Z', fill: palette.ivory })),
  ...each('ui/lamp/', lamps, (_, state) => centred({ w: 18 }, lamp({ state }))),

  // White, to be tinted
  ...each('ui/mark/', marks, (_, name) => centred({ w: 36 }, mark({ size: 36, name, fill: white }))),
  'ui/fill': picture({ w: 4, whole: true }, box({ w: 4, h: 4, fill: white })),
  'ui/rounded': stretchy(radius.chip, (field) => box({ ...field, r: radius.chip, fill: white })),
  'ui/pill': stretchy(40, (field) => box({ ...field, r: 40, fill: white })),
  'ui/glow': centred({ w: 64, whole: true }, disc({ r: 32, fill: glow(white) })),

  'ui/coin': centred({ w: 48 }, coin({ size: 48 })),
  'ui/diamond': centred({ w: 48 }, diamond({ size: 48 })),
  'ui/ticket': centred({ w: 48 }, ticket({ size: 48 })),
  'ui/charm': centred({ w: 48 }, charm({ size: 48 })),
} satisfies Sheet;

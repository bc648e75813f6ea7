/**
 * Where the four seats lie. At 960 x 640 nothing of a seat touches another, whatever it holds; the column under the
 * east head is free for the table's buttons, and the line above the player's own hand for claims.
 */
import type { NodeProps, Point } from '../../engine/index.ts';
import { hostCorner } from '../../Public/kit/index.ts';
import { type Place, type TablePlaces, USUAL_PLACES } from '../../Public/table/index.ts';
import type { Nook } from '../../Public/table/traits.ts';
import { ViewDirection } from '../common/GameData.ts';

export const OWN_VIEW = ViewDirection.enDirectionSouth;
/** The middle of the table lies above that of the screen, for the player's own hand is the largest. */
export const MIDDLE_Y = 18;
/** The line of the player's buttons. */
export const BUTTON_Y = -170;
/** On a wide screen the player's own hand, the discards and the round buttons grow up to this. */
export const WIDEST = 1.13;

/** Two by two in the column under the east head. */
const roundPlace = (fromEdge: number, y: number): Place => ({ x: 480 - fromEdge, y, edge: 'right', widest: WIDEST });

/** The shared buttons stand under the east head and beside the player's own name. */
export const PLACES: TablePlaces = {
  ...USUAL_PLACES,
  friend: roundPlace(100, -27),
  look: roundPlace(40, -27),
  voice: roundPlace(100, -92),
  chat: roundPlace(40, -92),
  blessing: { x: -280, y: -150, edge: 'bottom left' },
  ranking: { x: -222, y: -166, edge: 'bottom left' },
  banner: { x: -60, y: 234, edge: 'top' },
  vote: { x: -61, y: 238, edge: 'top' },
};

/** The order of what the banner must not cross. */
export const ABOVE_BANNER = 16;

/** The north seat leaves the menu button no room beside the host's menu, so it stands below that. */
export const togglePlace = () => (hostCorner() ? ({ x: 448, y: 226, edge: 'top right' } as const) : undefined);

/** Three lines high. */
const COLUMN = { w: 140, h: 86 };

/** By view direction. Only name plates and the signs above the player's head can be covered without hiding a tile. */
export const NOOKS: Nook[] = [
  { side: 'right', w: 158, h: 68, rise: 16, plate: { w: 150, h: 64 } },
  { side: 'below', ...COLUMN },
  { side: 'above', ...COLUMN },
  { side: 'below', ...COLUMN },
];

export interface SeatPlan {
  /** From its owner's left to their right. */
  along: Point;
  /** The side of a seat whose tiles lie across. */
  across?: 'west' | 'east';
  /** The middle of its rows; of the player's own, their foot. */
  rows: NodeProps;
  /** From slot to slot. */
  step: number;
  /** From the middle of the table to its pile. */
  pileFrom: number;
  head: NodeProps;
  /** From the head. */
  plate: Point;
  arrow: Point;
  /** From the plate. */
  badge: Point;
  /** Where its played tile, its calls and its scores are shown, and from there its great fan. */
  signs: NodeProps;
  fan: Point;
  /** From the signs, where the result's banner would hide the word. */
  ready?: Point;
}

/** `side` is 1 in the east and -1 in the west. */
function sideSeat(side: number): SeatPlan {
  const edge = side > 0 ? 'right' : 'left';
  return {
    along: { x: 0, y: side },
    across: side > 0 ? 'east' : 'west',
    rows: { x: side * 314, y: 52, edge },
    step: 26,
    pileFrom: 172,
    head: { x: side * 404, y: 156, edge },
    plate: { x: 0, y: -70 },
    arrow: { x: 0, y: 62 },
    badge: { x: side * -48, y: 72 },
    signs: { x: side * 216, y: MIDDLE_Y - 10 },
    // Below the word for ready, which comes while the fan is still shown.
    fan: { x: 0, y: -52 },
  };
}

/** By view direction. */
export const SEATS: SeatPlan[] = [
  {
    along: { x: -1, y: 0 },
    rows: { x: -76, y: 272, edge: 'top' },
    step: 31,
    pileFrom: 76,
    head: { x: 200, y: 266, edge: 'top' },
    plate: { x: 124, y: 10 },
    arrow: { x: 75, y: -39 },
    badge: { x: 34, y: -39 },
    signs: { x: 0, y: 167, order: ABOVE_BANNER },
    fan: { x: 208, y: 0 },
    ready: { x: 106, y: 10 },
  },
  sideSeat(1),
  {
    along: { x: 1, y: 0 },
    rows: { y: -314, edge: 'bottom', widest: WIDEST },
    step: 63,
    pileFrom: 76,
    head: { x: -404, y: -92, edge: 'bottom left' },
    plate: { x: 0, y: -70 },
    arrow: { x: 82, y: -70 },
    badge: { x: 48, y: 72 },
    signs: { x: 0, y: -116 },
    fan: { x: 0, y: 6 },
  },
  sideSeat(-1),
];

/** Panels, buttons and everything else that a finger meets. */
import { type Kind, kinds, material, palette, radius, sinking } from '../../src/Public/kit/palette.ts';
import { box, disc, type Given, piece, place, shape, well } from './pen.ts';

/** Dark glass for what floats over a scene. Stretches. */
export const glass = ({ x = 0, y = 0, w, h, r = radius.control, alpha = 0.72 }: Given<'w' | 'h'>) =>
  place(
    { x, y },
    box({ w, h, r, fill: palette.celadon, alpha: 0.22 }),
    box({ x: 1.5, y: 1.5, w: w - 3, h: h - 3, r: r - 1.5, fill: palette.night, alpha }),
  );

type Tail = Record<'inner' | 'tip' | 'notch' | 'top' | 'bottom', number>;

/** The forked ends of a band, to both sides of x = 0. */
export const tails = ({ inner, tip, notch, top, bottom }: Tail, fill: string) =>
  [-1, 1].map((side) =>
    shape({
      d: `M${side * inner} ${top} H${side * tip} L${side * notch} ${(top + bottom) / 2} L${side * tip} ${bottom} H${side * inner} Z`,
      fill,
    }),
  );

/** Bears the title of a panel. `x` is its middle; its tails reach 22 further than `w`. Stretches in width. */
export const ribbon = ({ x = 0, y = 0, w, look = material.lacquer }: Given<'w'>) =>
  place(
    { x, y },
    tails({ inner: w / 2 - 30, tip: w / 2 + 22, notch: w / 2 + 8, top: 16, bottom: 58 }, look.base),
    piece({ x: -w / 2, w, h: 60, look }),
  );

export interface KeyState {
  kind?: Kind;
  /** How far it is pressed, up to `sinking`. */
  pressed?: number;
  disabled?: boolean;
}

/** The body of a button, which sinks into its base when pressed. Stretches. */
export function button({ w, h, r, kind = 'primary', pressed = 0, disabled }: Given<'w' | 'h' | 'r'> & KeyState) {
  const look = disabled ? material.stone : kinds[kind];
  const sunk = disabled ? sinking / 2 : pressed;
  const depth = 6 - sunk;
  return place(
    {},
    piece({ y: sunk, w, h: h - sunk, r, look, depth }),
    pressed > 0 && box({ y: sunk, w, h: h - sunk - depth, r, fill: look.base, alpha: (0.22 * pressed) / sinking }),
  );
}

export const marks = {
  back: 'M14.5 5 L7.5 12 L14.5 19',
  close: 'M6 6 L18 18 M18 6 L6 18',
  plus: 'M12 5 V19 M5 12 H19',
  minus: 'M5 12 H19',
  menu: 'M5 7 H19 M5 12 H19 M5 17 H19',
  check: 'M5 12.5 L10 17.5 L19 7',
  next: 'M9.5 5 L16.5 12 L9.5 19',
  up: 'M5 15 L12 8 L19 15',
  down: 'M5 9 L12 16 L19 9',
  more: 'M5 12 H5.01 M12 12 H12.01 M19 12 H19.01',
  edit: 'M5 19 L6 14.5 L15.5 5 L19 8.5 L9.5 18 Z',
  refresh: 'M18.6 14.4 A7 7 0 1 1 17.4 7.6 L19 9.4 M19 4.6 V9.4 H14.2',
  user: 'M12 4 A3.6 3.6 0 1 1 12 11.2 A3.6 3.6 0 1 1 12 4 M5 20 C6 13.6 18 13.6 19 20',
  lock: 'M6 11 H18 V20 H6 Z M8.5 11 V7.5 A3.5 3.5 0 0 1 15.5 7.5 V11',
  phone: 'M7 3.5 H17 V20.5 H7 Z M12 16.6 H12.01',
  talk: 'M5 6 H19 V15.5 H12 L8 19.5 V15.5 H5 Z M9 10.8 H9.01 M12 10.8 H12.01 M15 10.8 H15.01',
  mic: 'M9.2 6.3 A2.8 2.8 0 0 1 14.8 6.3 V10.7 A2.8 2.8 0 0 1 9.2 10.7 Z M5 11 A7 7 0 0 0 19 11 M12 18 V21',
  eye: 'M2.5 12 Q12 0.5 21.5 12 Q12 23.5 2.5 12 Z M12 10.8 A1.2 1.2 0 1 1 11.99 10.8',
  search: 'M10.5 5 A5.5 5.5 0 1 1 10.5 16 A5.5 5.5 0 1 1 10.5 5 M14.6 14.6 L19 19',
  help: 'M8.5 9 A3.5 3.5 0 1 1 12 12.6 V14.4 M12 18.4 H12.01',
};

/** A line mark, drawn in a field of 24. `x`, `y` is its middle. */
export const mark = ({ x = 0, y = 0, size = 28, name, fill = palette.ink }: Given & { name: keyof typeof marks }) =>
  place({ x: x - size / 2, y: y - size / 2, scale: size / 24 }, shape({ d: marks[name], stroke: fill, width: 3 }));

export function toggle({ x = 0, y = 0, on = true }: Given & { on?: boolean }) {
  const look = on ? material.leaf : { face: palette.sand, base: material.stone.base };
  return place(
    { x, y },
    well({ w: 84, h: 44, r: 22, fill: look.face, edge: look.base }),
    piece({ x: on ? 42 : 4, y: 1, w: 38, h: 42, r: 19, depth: 4 }),
  );
}

/** A hollow that shows on a list's row as well as on a panel. */
export const GROOVE = '#E9D9B8';

/** The tick of a consent or a choice. */
export const tick = ({ x = 0, y = 0, size = 32, on = true }: Given & { on?: boolean }) =>
  place(
    { x, y },
    on
      ? [
          piece({ w: size, h: size, r: radius.chip, look: material.leaf, depth: 3 }),
          mark({ x: size / 2, y: size / 2 - 1, size: size * 0.8, name: 'check', fill: palette.ivory }),
        ]
      : well({ w: size, h: size, r: radius.chip, fill: GROOVE, edge: material.stone.base }),
  );

/** The red dot that says: something new. */
export const hintDot = ({ w, h }: Given<'w' | 'h'>) =>
  box({ w, h, r: h / 2, fill: palette.ivory }) +
  box({ x: 3, y: 3, w: w - 6, h: h - 6, r: h / 2 - 3, fill: palette.lacquer });

/** Eight beads that turn while we wait. `x`, `y` is their middle. */
export const spinner = ({ x = 0, y = 0, size = 72 }: Given) =>
  place(
    { x, y },
    Array.from({ length: 8 }, (_, i) =>
      place(
        { turn: i * 45 },
        disc({ y: -size * 0.38, r: size * (0.05 + i * 0.006), fill: palette.gold, alpha: 0.2 + i * 0.11 }),
      ),
    ),
  );

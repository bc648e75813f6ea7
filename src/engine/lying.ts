/** A touch device that is held upright shows the page lying across its screen, with all that lies over the canvas. */
import type { Point, Size } from './app.ts';

let lies = false;
/** Of the window. */
let width = 0;

/** Width to height of the widest window that counts as upright: in a wider one the page gains little by lying. */
const WIDEST = 20 / 23;
const FILLING = { position: 'fixed', inset: '0', margin: '0', width: 'auto', height: 'auto', transform: 'none' };

/** One that is also written on with a pen may tell of that alone, and older browsers call it a fine pointer. */
export const isTouchDevice = () => matchMedia('(pointer: coarse), (hover: none)').matches;

/** Lays the page out for the window as it is now, and gives its size. */
export function layPage(): Size {
  const { body } = document;
  Object.assign(body.style, FILLING);
  // With its fractions, which most windows have where a display enlarges by a quarter or a half.
  const frame = body.getBoundingClientRect();
  // A keyboard takes of the height alone, and may leave an upright window wider than high.
  const isUpright = frame.width / frame.height <= WIDEST || (lies && frame.width === width);
  // Beside another application a window may be upright on a screen that is not. Safari before 16.4 does not tell.
  const isHeldAcross = screen.orientation?.type.startsWith('landscape');
  lies = isUpright && !isHeldAcross && isTouchDevice();
  width = frame.width;
  if (!lies) return frame;
  Object.assign(body.style, {
    width: `${frame.height}px`,
    height: `${width}px`,
    // Its top is at the right, as after a turn of the device to the left.
    transform: `translateX(${width}px) rotate(90deg)`,
    transformOrigin: '0 0',
  });
  return { width: frame.height, height: width };
}

/** A point of the window on the page. */
export const onPage = ({ x, y }: Point): Point => (lies ? { x: y, y: width - x } : { x, y });
/** A point of the page in the window. */
export const inWindow = ({ x, y }: Point): Point => (lies ? { x: width - y, y: x } : { x, y });

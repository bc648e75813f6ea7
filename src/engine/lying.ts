/** A touch device that is held upright shows the page lying across its screen, with all that lies over the canvas. */
import type { Point, Size } from './app.ts';

let lies = false;
/** Of the window. */
let width = 0;

/** Lays the page out for the window as it is now, and gives its size. */
export function layPage(): Size {
  const { clientWidth, clientHeight } = document.documentElement;
  // A keyboard takes of the height alone, and may leave an upright window wider than high.
  const isUpright = clientHeight > clientWidth || (lies && clientWidth === width);
  lies = isUpright && matchMedia('(pointer: coarse)').matches;
  width = clientWidth;
  const size = lies ? { width: clientHeight, height: width } : { width, height: clientHeight };
  Object.assign(document.body.style, {
    position: 'fixed',
    inset: '0 auto auto 0',
    margin: '0',
    transformOrigin: '0 0',
    width: `${size.width}px`,
    height: `${size.height}px`,
    // Its top is at the right, as after a turn of the device to the left.
    transform: lies ? `translateX(${width}px) rotate(90deg)` : 'none',
  });
  return size;
}

/** A point of the window on the page. */
export const onPage = ({ x, y }: Point): Point => (lies ? { x: y, y: width - x } : { x, y });
/** A point of the page in the window. */
export const inWindow = ({ x, y }: Point): Point => (lies ? { x: width - y, y: x } : { x, y });

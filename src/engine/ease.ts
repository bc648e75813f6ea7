/** Easings: how much of the way is done after a share of the time. */

export type Easing = (time: number) => number;

/** The curve of CSS's `cubic-bezier`. */
function bezier(x1: number, y1: number, x2: number, y2: number): Easing {
  const at = (a: number, b: number, t: number) => 3 * (1 - t) * t * ((1 - t) * a + t * b) + t ** 3;
  return (time) => {
    let t = 0.5;
    for (let stride = 0.25; stride > 1e-5; stride /= 2) t += at(x1, x2, t) < time ? stride : -stride;
    return at(y1, y2, t);
  };
}

export const ease = {
  bezier,
  /** Off quickly, with a soft landing. */
  soft: bezier(0.2, 0.9, 0.3, 1),
  in: (t: number) => t * t,
  out: (t: number) => t * (2 - t),
  inOut: (t: number) => (1 - Math.cos(t * Math.PI)) / 2,
  /** Overshoots and comes back. */
  back: (t: number) => 1 + 2.70158 * (t - 1) ** 3 + 1.70158 * (t - 1) ** 2,
};

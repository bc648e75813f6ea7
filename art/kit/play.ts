/** What a table shows besides cards and tiles: the arc of a clock, and results. */
import { material, palette, type } from '../../src/Public/kit/palette.ts';
import { tails } from './controls.ts';
import { box, disc, type Given, glow, lettering, piece, place, shape } from './pen.ts';

/** The path of a part of a circle around (0, 0), clockwise from the top. */
export const arc = ({ r, part }: Given<'r'> & { part: number }) => {
  const end = Math.min(part, 0.999) * 2 * Math.PI;
  return `M0 ${-r} A${r} ${r} 0 ${part > 0.5 ? 1 : 0} 1 ${Math.sin(end) * r} ${-Math.cos(end) * r}`;
};

const starPath = 'M0 -17 L5 -6 L17 -5 L8 4 L11 16 L0 10 L-11 16 L-8 4 L-17 -5 L-5 -6 Z';

function star({ x = 0, y = 0, size = 44, on = true }: Given & { on?: boolean }) {
  const [face, base] = on ? [palette.gold, palette.amber] : ['#5E8F84', palette.night];
  return place(
    { x, y, scale: size / 44 },
    place({ y: 3 }, shape({ d: starPath, fill: base, stroke: base, width: 8 })),
    shape({ d: starPath, fill: face, stroke: face, width: 8 }),
    on && shape({ d: 'M-9 -3 L-3 -4 L0 -10', stroke: material.gold.light, width: 3.5 }),
  );
}

/** `count` of three stars, the middle one largest. `x`, `y` is their middle. */
export const stars = ({ x = 0, y = 0, size = 60, count = 3 }: Given & { count?: number }) =>
  place(
    { x, y },
    star({ x: -size * 1.08, y: size * 0.16, size, on: count > 0 }),
    star({ x: size * 1.08, y: size * 0.16, size, on: count > 2 }),
    star({ size: size * 1.3, on: count > 1 }),
  );

const results = {
  win: { words: '胜利', look: material.lacquer, fill: '#FFE27A' },
  lose: {
    words: '失败',
    look: { light: '#8FB3AA', face: '#55827A', ink: '#EAF4EE', base: '#2F534D' },
    fill: '#EAF4EE',
  },
};

/** The banner over a finished hand. result: win, lose. `x` is its middle. Behind a win, turn `rays`. */
export function resultBanner({ x = 0, y = 0, w = 460, result = 'win' }: Given & { result?: keyof typeof results }) {
  const { words, look, fill } = results[result];
  const seam = (top: number) => box({ x: 14 - w / 2, y: top, w: w - 28, h: 2.5, r: 1, fill: look.light, alpha: 0.6 });
  return place(
    { x, y },
    tails({ inner: w / 2 - 40, tip: w / 2 + 46, notch: w / 2 + 22, top: 34, bottom: 100 }, look.base),
    piece({ x: -w / 2, y: 14, w, h: 88, r: 26, look, depth: 8 }),
    seam(25),
    seam(82),
    lettering({ y: 50, size: type.banner, spacing: 14, fill, edge: look.base, words }),
  );
}

/** Rays behind a moment to celebrate. Turn them slowly. `x`, `y` is their middle. */
export const rays = ({ x = 0, y = 0, r = 300, alpha = 0.5 }: Given) =>
  place(
    { x, y, alpha },
    disc({ r, fill: glow('#FFE9AE') }),
    Array.from({ length: 12 }, (_, i) =>
      place({ turn: i * 30 }, shape({ d: `M0 0 L${-r * 0.11} ${-r} H${r * 0.11} Z`, fill: glow('#FFE9AE') })),
    ),
  );

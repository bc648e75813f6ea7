/** Small ornaments of the lobby's windows. */
import { material } from '../../src/Public/kit/palette.ts';
import { box, icon, lettering, ramp, shape } from './pen.ts';

export const sparkle = ([x, y, r]: number[]) =>
  shape({
    d: `M${x} ${y - r} Q${x} ${y} ${x + r} ${y} Q${x} ${y} ${x} ${y + r} Q${x} ${y} ${x - r} ${y} Q${x} ${y} ${x} ${y - r}`,
    fill: material.gold.light,
  });

/** A rubber stamp of three signs, 104 x 48 around its middle. */
export const stamp = (words: string, ink: string) => [
  shape({
    d: 'M-42 -22 H42 Q50 -22 50 -14 V14 Q50 22 42 22 H-42 Q-50 22 -50 14 V-14 Q-50 -22 -42 -22 Z',
    stroke: ink,
    width: 3.5,
  }),
  shape({ d: 'M-44 -16.5 H44 V16.5 H-44 Z', stroke: ink, width: 1 }),
  lettering({ size: 25, fill: ink, words }),
];

/** An icon on a rounded square, 80 wide. */
export const tile = (name: string, { scene }: typeof material.jade) => [
  box({ x: -40, y: -40, w: 80, h: 80, r: 20, fill: ramp(...scene) }),
  icon({ size: 60, name }),
];

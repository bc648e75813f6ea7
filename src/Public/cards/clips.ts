/** The clips of the plays that all card games have. Their pictures are on the sheet "table". */
import { ease, mix, type Node, times } from '../../engine/index.ts';
import { between, clip, put, seen } from '../kit/posing.ts';

/** Words stand below the cards, which have to stay readable. */
export const WORD_Y = -62;

/** The word slides in on a streak of light, and a trail of things follows it. */
export const sweep = (name: string, trail: string) =>
  clip(name, 1.2, ['table/streak', ...times(7, () => trail), `table/word/${name}`], (time, parts) => {
    const x = 130 * (ease.soft(between(time, 0, 0.4)) - 1) + 40 * ease.in(between(time, 0.9, 1.2));
    put(parts[0], x, WORD_Y, 2.2, seen(time, 0, 1.1) * 0.7);
    for (let i = 1; i <= 7; i++) {
      const age = between(time, i * 0.05, i * 0.05 + 0.8);
      const y = WORD_Y + (i % 2 ? 1 : -1) * mix(14, 44, age);
      put(parts[i], (i - 4) * 36 + 30 * age, y, Math.sin(age * Math.PI) * 1.1, 255, age * 200);
    }
    put(parts[8], x, WORD_Y, 0.72, seen(time, 0, 1.2));
  });

export const SPARKS = 14;
export const BURST_SECONDS = 1.3;
export const burstParts = (word: string) => [
  'table/fire',
  'table/shock',
  'table/shock',
  'table/blast',
  ...times(SPARKS, () => 'table/spark'),
  word,
];

export function burst(time: number, parts: readonly Node[]) {
  const out = ease.soft(between(time, 0, 0.7));
  put(parts[0], 0, 0, mix(1, 7, out), seen(time, -0.01, 0.75));
  put(parts[1], 0, 0, mix(0.2, 3.6, out), seen(time, 0, 0.45));
  put(parts[2], 0, 0, mix(0.2, 2.4, ease.soft(between(time, 0.1, 0.8))), seen(time, 0.1, 0.6));
  put(parts[3], 0, 0, mix(0.4, 2.1, out), seen(time, 0, 0.6), 14 * out);
  for (let i = 0; i < SPARKS; i++) {
    const [angle, reach] = [(i / SPARKS) * 2 * Math.PI + 0.2, (i % 2 ? 170 : 250) * out];
    const y = Math.sin(angle) * reach * 0.8 - 50 * time * time;
    put(parts[4 + i], Math.cos(angle) * reach, y, mix(1.8, 0.7, out), seen(time, 0, 1), time * 300);
  }
  const slam = ease.soft(between(time, 0.08, 0.4));
  put(parts[4 + SPARKS], 0, WORD_Y * between(time, 0.5, 0.8), mix(3, 1.15, slam), seen(time, 0.08, BURST_SECONDS), 6);
}

export const bomb = clip('bomb', BURST_SECONDS, burstParts('table/word/bomb'), burst);

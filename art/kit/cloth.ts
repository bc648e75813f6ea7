/** A tablecloth at full size. Each is a sheet of its own, so that it is fetched only when worn. */
import { palette } from '../../src/Public/kit/palette.ts';
import { picture, type Sheet } from '../sheet.ts';
import type { Theme } from './dress.ts';
import { disc, place, ring, shape } from './pen.ts';
import { type Cloth, tableScene } from './scenes.ts';

/** Between the narrowest screen and the widest, for its middle is stretched. */
const w = 1080;
const middle = { x: w / 2, y: 298 };
const count = (length: number) => Array.from({ length }, (_, i) => i);

/** Tone on tone, and the fainter the nearer to the middle, where the tiles lie. */
function scatter({ ornament }: Theme) {
  return count(7).flatMap((line) =>
    count(10 - (line % 2)).map((i) => {
      const [x, y] = [90 + 100 * i + 50 * (line % 2), 96 + 86 * line];
      const reach = Math.hypot((x - middle.x) / 1.15, y - middle.y);
      const isUnderRim = line === 0 && Math.abs(x - middle.x) > 400;
      const alpha = Math.min(0.36, (reach - 170) / 760);
      return reach > 262 && !isUnderRim && place({ x, y, alpha, scale: 0.9, turn: i % 2 ? 12 : -12 }, ornament());
    }),
  );
}

const wreath = (stroke: string) =>
  place(
    { ...middle, alpha: 0.16 },
    ring({ r: 226, stroke, width: 3 }),
    ring({ r: 196, stroke }),
    count(36).map((i) =>
      place(
        { turn: i * 10 },
        i % 2 ? disc({ y: 211, r: 3, fill: stroke }) : shape({ d: 'M0 202 L9 211 L0 220 L-9 211 Z', stroke }),
      ),
    ),
  );

const seam = shape({
  d: `M44 640 V174 A116 116 0 0 1 160 58 H${w - 160} A116 116 0 0 1 ${w - 44} 174 V640`,
  stroke: palette.gold,
  alpha: 0.35,
});

export const cloth = (name: string, theme: Theme, colours: Omit<Cloth, 'room'>): Sheet => ({
  [`textures/sprite_public/bgs/dazhuobu_${name}`]: picture(
    { w, h: 640, scale: 1.4, slice: [170, 190, 170, 4] },
    tableScene({ w, cloth: { ...colours, room: [colours.seam, colours.seam] } }),
    seam,
    wreath(colours.light),
    scatter(theme),
  ),
});

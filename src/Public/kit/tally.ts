/** Figures that change many times a second: gold under fire, rewards. They need the sheet "figures". */
import { Figures, type Glyphs, type NodeProps, node, sprite, times } from '../../engine/index.ts';
import { type } from './palette.ts';
import { TALLY_CELL, TALLY_SIGNS } from './tallySigns.ts';

const glyphsOf = (face: string, spacing: number): Glyphs =>
  Object.fromEntries(
    TALLY_SIGNS.map(([sign, width], i) => [
      sign,
      { picture: `figures/${face}/${i}`, advance: (width + spacing) / TALLY_CELL },
    ]),
  );
const [PLAIN, GILT] = [glyphsOf('plain', 0), glyphsOf('gilt', 0.04)];

interface TallyProps extends NodeProps {
  /** The most signs that it shows at full size. */
  length: number;
  size?: number;
  /** Gold with a thick edge, for standing on a picture. Plain ones take any `color`. */
  gilt?: boolean;
  align?: Figures['align'];
}

/** Its node carries the engine's `Figures`. */
export function tally(
  name: string,
  { length, size = type.label, gilt, align = 'center', color, ...props }: TallyProps,
) {
  const side = size * TALLY_CELL;
  const cells = times(length, () => sprite('Sign', { w: side, h: side, color, active: false }));
  const made = node(name, props, cells);
  made.addComponent(Figures, { glyphs: gilt ? GILT : PLAIN, align });
  return made;
}

/** What every screen sounds like. */
import { bells, struck, whoosh } from '../instruments.ts';
import { type Bank, effect } from '../recipe.ts';

/**
 * Without a third argument the loudness is -20 dB. The main tone of `button` has sunk to e^-5.5
 * after 0.1 s, so the clip's end cuts off almost nothing.
 */
export default {
  button: effect(0.1, (t) => struck(t, [620, 0.6, 55], [1240, 0.3, 80], [2100, 0.1, 130])),
  click: effect(0.06, (t) => struck(t, [1400, 0.5, 90], [700, 0.5, 70]), -23),
  slide_open: effect(0.22, whoosh(0.22, 0.95, 0.8), -27),
  slide_close: effect(0.2, whoosh(0.2, 0.8, 0.95), -27),
  drop_gold: effect(1, bells(0.06, 1318.5, 1975.5, 1568, 2093, 1760, 2637), -22),
} satisfies Bank;

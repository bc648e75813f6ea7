/** The clips of the great plays, and of a spring. */
import { animation, ease, type NodeProps, times } from '../../engine/index.ts';
import { bomb, sweep } from '../../Public/cards/clips.ts';
import type { Effect } from '../../Public/cards/PlayEffects.ts';
import { between, clip, put, seen } from '../../Public/kit/posing.ts';
import { enCardType } from '../logic/CardDefine107.ts';

const PETALS = 22;
const SPRING_SECONDS = 1.6;

/** The word springs up in the middle of the table, and blossoms whirl away from it. */
const spring = clip(
  'spring',
  SPRING_SECONDS,
  [...times(PETALS, () => 'table/icon/cherry-blossom'), 'staring/spring'],
  (time, parts) => {
    const out = ease.soft(between(time, 0, 1.3));
    for (let i = 0; i < PETALS; i++) {
      // Neighbouring petals start 2.4 radians apart, and `time` in the angle keeps them turning
      // after the spread is over. At full spread the first reaches 130 and the last 130 + 12 * 21
      // = 382; the 0.6 in `y` flattens the circle.
      const [angle, reach] = [i * 2.4 + time, (130 + 12 * i) * out];
      const y = 140 + Math.sin(angle) * reach * 0.6;
      put(
        parts[i],
        Math.cos(angle) * reach,
        y,
        0.8 + (i % 3) * 0.35,
        seen(time, 0, SPRING_SECONDS),
        time * 200 + i * 30,
      );
    }
    // The word is the last picture in the clip's list, right behind the petals, so its index is
    // `PETALS`.
    put(parts[PETALS], 0, 140, 1.2 * ease.back(between(time, 0, 0.4)), seen(time, 0, SPRING_SECONDS));
  },
);

const CLIPS = [sweep('oneline', 'table/spark'), sweep('liandui', 'table/icon/cherry-blossom'), bomb, spring];

/**
 * One object shared by the four bombs and the two jokers: a change here reaches all five entries.
 */
const blast: Effect = { clip: 'bomb', noise: 'bomb', blowAfter: 0 };

/**
 * Partial, so a lookup for a single or a pair gives undefined.
 */
export const PLAY_EFFECTS: Partial<Record<enCardType, Effect>> = {
  [enCardType.CT_SHUN]: { clip: 'oneline' },
  [enCardType.CT_SHUANGSHUN]: { clip: 'liandui' },
  [enCardType.CT_SAN_ZHA]: blast,
  [enCardType.CT_SI_ZHA]: blast,
  [enCardType.CT_WU_ZHA]: blast,
  [enCardType.CT_LIU_ZHA]: blast,
  [enCardType.CT_TIANWANG]: blast,
  [enCardType.CT_SPRING]: { clip: 'spring' },
};

export const playClips = (view: number, props: NodeProps) =>
  animation(`AniNode${view}`, { ...props, clips: CLIPS, isolated: true, active: false });

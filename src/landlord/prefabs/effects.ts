/** The clips of the great plays. Each poses its parts for a moment of its time, around the place of the play. */
import { animation, ease, type NodeProps, node } from '../../engine/index.ts';
import { BURST_SECONDS, bomb, burst, burstParts, SPARKS, sweep, WORD_Y } from '../../Public/cards/clips.ts';
import type { Effect } from '../../Public/cards/PlayEffects.ts';
import { between, clip, put, seen } from '../../Public/kit/posing.ts';
import { CARD_TYPE } from '../logic/vocabulary.ts';

/** How long a rocket climbs before it bursts. */
const ROCKET_SECONDS = 0.5;

const plane: Effect = { clip: 'aircraft', noise: 'plane' };
/**
 * Plays without an entry, such as a pair or a four with two cards, have no effect here. The
 * rocket's blow waits until its climb is over.
 */
export const PLAY_EFFECTS: Partial<Record<CARD_TYPE, Effect>> = {
  [CARD_TYPE.CT_ONE_LINE]: { clip: 'oneline' },
  [CARD_TYPE.CT_DOUBLE_LINE]: { clip: 'liandui' },
  [CARD_TYPE.CT_THREE_LINE]: plane,
  [CARD_TYPE.CT_THREE_LINE_TAKE_ONE]: plane,
  [CARD_TYPE.CT_THREE_LINE_TAKE_TWO]: plane,
  [CARD_TYPE.CT_BOMB_CARD]: { clip: 'bomb', noise: 'bomb', blowAfter: 0 },
  [CARD_TYPE.CT_MISSILE_CARD]: { clip: 'rocket', noise: 'rocket', blowAfter: ROCKET_SECONDS },
};

const aircraft = clip(
  'aircraft',
  1.4,
  ['table/streak', 'table/word/aircraft', 'table/icon/airplane'],
  (time, parts) => {
    const way = between(time, 0, 1.3) * 2 - 1;
    // `way` goes from -1 to 1, and the cube makes the plane rush in from -480, linger near the
    // middle and rush out to 480: at a `way` of 0.5 it is only 116 from the centre.
    const x = 150 * way + 330 * way ** 3;
    put(parts[0], x - 130, 34 + 26 * way, 1.6, seen(time, 0, 1.3) * 0.8, 5);
    put(parts[1], 0, WORD_Y, 0.72 * ease.back(between(time, 0.2, 0.5)), seen(time, 0.2, 1.4));
    put(parts[2], x, 44 + 30 * way, 1.1, seen(time, 0, 1.4), -36);
  },
);

const rocketParts = [...burstParts('table/word/rocket'), 'table/fire', 'table/icon/rocket'];
const rocket = clip('rocket', ROCKET_SECONDS + BURST_SECONDS, rocketParts, (time, parts) => {
  // Climbs from 420 below the place of the play to the place itself, where the burst takes over as
  // the rocket vanishes at 0.5 seconds.
  const y = 420 * (ease.in(between(time, 0, ROCKET_SECONDS)) - 1);
  const opacity = time < ROCKET_SECONDS ? 255 : 0;
  burst(time - ROCKET_SECONDS, parts);
  // The flame and the rocket were added behind the burst's parts, so their indices count on
  // burstParts giving 5 + SPARKS names.
  put(parts[5 + SPARKS], 0, y - 90, 1.6, opacity);
  put(parts[6 + SPARKS], 0, y, 1.2, opacity, 45);
});

const CLIPS = {
  AniNodeOne: [sweep('oneline', 'table/spark')],
  AniNodeLian: [sweep('liandui', 'table/icon/cherry-blossom')],
  AniNodeAir: [aircraft],
  AniNodeBoom: [bomb, rocket],
};

/** "AniNode<view>" with a hidden clip player for each kind of play. */
export const playClips = (view: number, props: NodeProps) =>
  node(
    `AniNode${view}`,
    { isolated: true, ...props },
    Object.entries(CLIPS).map(([name, clips]) => animation(name, { clips, active: false })),
  );

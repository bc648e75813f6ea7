/** The clips of the great plays. Each poses its parts for a moment of its time, around the place of the play. */
import { animation, ease, mix, type Node, type NodeProps, node, times } from '../../engine/index.ts';
import { between, clip, put, seen } from '../../Public/kit/posing.ts';
import { ROCKET_SECONDS } from '../PlayEffects.ts';

/** Words stand below the cards, which have to stay readable. */
const WORD_Y = -62;

/** The word slides in on a streak of light, and a trail of things follows it. */
const sweep = (name: string, trail: string) =>
  clip(name, 1.2, ['table/streak', ...times(7, () => trail), `table/word/${name}`], (time, parts) => {
    // With easings that run from 0 to 1, x goes from -130 to 0 in the first 0.4 s, rests at 0, and
    // drifts on to 40 between 0.9 s and the end.
    const x = 130 * (ease.soft(between(time, 0, 0.4)) - 1) + 40 * ease.in(between(time, 0.9, 1.2));
    put(parts[0], x, WORD_Y, 2.2, seen(time, 0, 1.1) * 0.7);
    for (let i = 1; i <= 7; i++) {
      // Each follower sets out 0.05 s after the one before. The seventh lives from 0.35 s to 1.15
      // s, just inside the 1.2 s of the clip.
      const age = between(time, i * 0.05, i * 0.05 + 0.8);
      const y = WORD_Y + (i % 2 ? 1 : -1) * mix(14, 44, age);
      // The sine makes the scale 0 at both ends of a follower's life, so opacity can stay at 255.
      // The fourth starts at the middle, the others 36 apart on either side.
      put(parts[i], (i - 4) * 36 + 30 * age, y, Math.sin(age * Math.PI) * 1.1, 255, age * 200);
    }
    put(parts[8], x, WORD_Y, 0.72, seen(time, 0, 1.2));
  });

const aircraft = clip(
  'aircraft',
  1.4,
  ['table/streak', 'table/word/aircraft', 'table/icon/airplane'],
  (time, parts) => {
    const way = between(time, 0, 1.3) * 2 - 1;
    // The cube makes the crossing fast at the edges and slow in the middle: way -1, 0, 0.5 and 1
    // give x -480, 0, about 116 and 480.
    const x = 150 * way + 330 * way ** 3;
    put(parts[0], x - 130, 34 + 26 * way, 1.6, seen(time, 0, 1.3) * 0.8, 5);
    put(parts[1], 0, WORD_Y, 0.72 * ease.back(between(time, 0.2, 0.5)), seen(time, 0.2, 1.4));
    put(parts[2], x, 44 + 30 * way, 1.1, seen(time, 0, 1.4), -36);
  },
);

const SPARKS = 14;
const BURST_SECONDS = 1.3;
/**
 * burst finds its parts by position: 0 to 3 are fire, two shocks and blast, 4 to 17 the sparks, 18
 * the word. Anything more must be appended after the word, as rocketParts does.
 */
const burstParts = (word: string) => [
  'table/fire',
  'table/shock',
  'table/shock',
  'table/blast',
  ...times(SPARKS, () => 'table/spark'),
  word,
];

/**
 * The time may be negative, because the rocket clip poses these parts before its impact too.
 */
function burst(time: number, parts: readonly Node[]) {
  const out = ease.soft(between(time, 0, 0.7));
  put(parts[0], 0, 0, mix(1, 7, out), seen(time, -0.01, 0.75));
  put(parts[1], 0, 0, mix(0.2, 3.6, out), seen(time, 0, 0.45));
  put(parts[2], 0, 0, mix(0.2, 2.4, ease.soft(between(time, 0.1, 0.8))), seen(time, 0.1, 0.6));
  put(parts[3], 0, 0, mix(0.4, 2.1, out), seen(time, 0, 0.6), 14 * out);
  for (let i = 0; i < SPARKS; i++) {
    // Even sparks reach 250 and odd ones 170, which gives two rings. The height is flattened to
    // 0.8 and sinks by 50 times the time squared.
    const [angle, reach] = [(i / SPARKS) * 2 * Math.PI + 0.2, (i % 2 ? 170 : 250) * out];
    const y = Math.sin(angle) * reach * 0.8 - 50 * time * time;
    put(parts[4 + i], Math.cos(angle) * reach, y, mix(1.8, 0.7, out), seen(time, 0, 1), time * 300);
  }
  const slam = ease.soft(between(time, 0.08, 0.4));
  // The word shrinks from 3 to 1.15 at the centre, and only from 0.5 s to 0.8 s moves down to its
  // reading place.
  put(parts[4 + SPARKS], 0, WORD_Y * between(time, 0.5, 0.8), mix(3, 1.15, slam), seen(time, 0.08, BURST_SECONDS), 6);
}

const bomb = clip('bomb', BURST_SECONDS, burstParts('table/word/bomb'), burst);

const rocketParts = [...burstParts('table/word/rocket'), 'table/fire', 'table/icon/rocket'];
const rocket = clip('rocket', ROCKET_SECONDS + BURST_SECONDS, rocketParts, (time, parts) => {
  const y = 420 * (ease.in(between(time, 0, ROCKET_SECONDS)) - 1);
  const opacity = time < ROCKET_SECONDS ? 255 : 0;
  // The burst runs on a clock that reads 0 when the rocket arrives, so the clip lasts for the
  // flight and the burst together.
  burst(time - ROCKET_SECONDS, parts);
  put(parts[5 + SPARKS], 0, y - 90, 1.6, opacity);
  put(parts[6 + SPARKS], 0, y, 1.2, opacity, 45);
});

/**
 * The keys become the names of the clip players, and each list holds the clips that one player can
 * show.
 */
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

/** How the blessings move: in the panel, over the whole screen, and at a seat. */
import type { Blessing } from '../../base/vocabulary/blessings.ts';
import { type Clip, ease, mix, type Node, times } from '../../engine/index.ts';
import { between } from '../kit/posing.ts';

const { abs, cos, PI, sin } = Math;
const TURN = 2 * PI;

/** Opacity that rises over the first stretch and sinks over the last. */
const presence = (share: number, rise = 0.12, fall = 0.15) =>
  255 * Math.min(between(share, 0, rise), 1 - between(share, 1 - fall, 1));

const figureOf = ({ stem }: Blessing) => `blessings/${stem}`;
const CARD_SCALE = 0.56;

/**
 * Idling begins at full scale and height 0, just where `show` ends, so the card can pass from one
 * clip to the other without a jump.
 */
export function cardClips(blessing: Blessing): Clip[] {
  const parts = [figureOf(blessing)];
  const stand = (figure: Node, scale: number, y: number) => {
    figure.scale = CARD_SCALE * scale;
    figure.y = y;
  };
  return [
    { name: 'show', length: 0.4, parts, pose: (_, share, [figure]) => stand(figure, ease.back(share), 0) },
    {
      name: 'idle',
      length: 2.4,
      loop: true,
      parts,
      // One whole sine wave per round, so the loop's end meets its beginning. The figure sways 3
      // up and 3 down.
      pose: (_, share, [figure]) => stand(figure, 1, 3 * sin(TURN * share)),
    },
  ];
}

export const highlight: Clip = {
  name: 'show',
  length: 0.5,
  parts: ['blessings/rays'],
  // The opacity follows half a sine wave: 0 at both ends and full in the middle, while the rays
  // grow and turn.
  pose(_, share, [rays]) {
    rays.scale = mix(0.2, 0.42, ease.soft(share));
    rays.angle = -40 * share;
    rays.opacity = 255 * sin(PI * share);
  },
};

/** Places the `n`th of what a blessing gives off, at a share of its own way. */
type Spread = (piece: Node, way: number, n: number) => void;

/** Scattered between −1 and 1. */
const lot = (n: number) => ((n * 0.618) % 1) * 2 - 1;

/**
 * For each blessing, the picture of its pieces and the way they travel. `way` runs from 0 to 1 for
 * each piece by itself, not for the whole clip.
 */
const SPREADS: Record<Blessing['stem'], [picture: string, spread: Spread]> = {
  Xishou: [
    'blessings/drop',
    (drop, way, n) => {
      // A fountain: the rise is linear and the fall quadratic. A drop in the middle reaches about
      // 200 halfway and ends at 90, while one at the far side gets only to 80 by then and ends at
      // −150.
      drop.setPosition(lot(n) * (50 + 230 * way), 30 + (620 - 240 * abs(lot(n))) * way - 560 * way * way);
      drop.angle = lot(n) * mix(150, 20, way);
      drop.scale = 0.6 + 0.2 * (n % 3);
    },
  ],
  Xianglu: [
    'blessings/cloud',
    (cloud, way, n) => {
      // Adding `n` shifts each cloud's sway, so they do not move in step. Clouds near the middle
      // climb to 300 and the outermost to 130.
      cloud.setPosition(lot(n) * 330 * way + 16 * sin(TURN * way + n), 110 + (190 - 170 * abs(lot(n))) * way);
      cloud.scale = mix(0.25, 0.8 + 0.15 * (n % 3), way);
    },
  ],
  Caishen: [
    'blessings/ingot',
    (ingot, way, n) => {
      // Ingots keep at least 130 away from the middle, where the figure stands. They fall from 340
      // to −300 and gain speed: halfway through they are at 84, having done 256 of 640.
      ingot.setPosition(Math.sign(lot(n)) * (130 + 300 * abs(lot(n))), 340 - 640 * way * mix(0.6, 1, way));
      ingot.angle = 50 * sin(TURN * way + n);
      ingot.scale = 0.7 + 0.2 * (n % 3);
    },
  ],
};
const PIECES = 22;

/** The figure rises in turning rays, gives off its luck, and a wish is written below it. */
export function ceremony(blessing: Blessing): Clip {
  const [picture, spread] = SPREADS[blessing.stem];
  return {
    name: 'dianji',
    length: 2.2,
    parts: ['blessings/rays', figureOf(blessing), `blessings/wish/${blessing.stem}`, ...times(PIECES, () => picture)],
    // The nodes arrive in the order of `parts`, so the first three names and the rest must match
    // that list.
    pose(node, share, [rays, figure, wish, ...pieces]) {
      node.opacity = presence(share);
      rays.scale = 1.3 * ease.soft(between(share, 0, 0.3));
      rays.angle = -50 * share;
      // The added sine is a slight breathing in three waves, and it is 0 at the start and the end.
      figure.scale = 1.25 * ease.back(between(share, 0, 0.22)) + 0.03 * sin(3 * TURN * share);
      figure.y = mix(-30, 36, ease.soft(between(share, 0, 0.3)));
      wish.y = -170;
      // The wish waits until the figure has its size, which is at 0.22.
      wish.scale = ease.back(between(share, 0.25, 0.42));
      for (const [n, piece] of pieces.entries()) {
        // The pieces start one after the other, from 0.12 up to about 0.46. Each takes half the
        // clip, so the last is done at about 0.96, before the clip ends.
        const begins = 0.12 + (0.36 * n) / PIECES;
        const way = between(share, begins, begins + 0.5);
        spread(piece, way, n);
        // A piece is invisible at both ends of its way, which hides those that wait for their
        // start and those that have arrived.
        piece.opacity = presence(way, 0.1, 0.3);
      }
    },
  };
}

const SPARKS = times(8, () => 'blessings/spark');

/**
 * Spreads the sparks evenly on a circle, with every second one smaller. `turned` counts whole
 * turns, so eight sparks lie 45° apart and 0.5 moves each to the opposite side.
 */
function circle(sparks: Node[], reach: number, turned: number) {
  for (const [n, spark] of sparks.entries()) {
    const angle = TURN * (n / sparks.length + turned);
    spark.setPosition(reach * cos(angle), reach * sin(angle));
    spark.scale = n % 2 ? 0.6 : 1;
  }
}

/** A player is choosing. */
export const praying: Clip = {
  name: 'animation',
  length: 2.4,
  parts: ['blessings/hands', ...SPARKS],
  pose(node, share, [hands, ...sparks]) {
    node.opacity = presence(share);
    hands.y = -12 + 5 * sin(3 * TURN * share);
    // Half a turn over the whole clip, at a fixed distance from the hands.
    circle(sparks, 52, share / 2);
  },
};

/** Luck is stamped on the player. */
export const blessed: Clip = {
  name: 'animation',
  length: 1.8,
  parts: ['blessings/rays', 'blessings/luck', ...SPARKS],
  // The stamp shrinks from 2.4 to its own size by 0.15, and only then do the rays and sparks burst
  // out from under it, so they look like its impact. The sparks fly straight outwards, as their
  // turn stays at 0.06.
  pose(node, share, [rays, luck, ...sparks]) {
    const burst = ease.soft(between(share, 0.15, 0.8));
    node.opacity = presence(share, 0.08, 0.25);
    rays.scale = 0.36 * burst;
    rays.angle = -60 * share;
    luck.scale = mix(2.4, 1, ease.soft(between(share, 0, 0.15)));
    circle(sparks, 78 * burst, 0.06);
  },
};

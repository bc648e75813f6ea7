/** The ten holes with all that moves in them, and the coin. */
import {
  animation,
  bind,
  type Clip,
  ClipPlayer,
  ease,
  type Finder,
  mix,
  node,
  Sprite,
  sprite,
  times,
} from '../../engine/index.ts';
import { between, clip, put, seen } from '../../Public/kit/posing.ts';
import { AniNode, AniNodeDown, AniNodeUp, animalPicture, hitClip, OneShot, standClip } from '../AniNodes.ts';
import { ChuiZiUI, CoinUI, malletPicture } from '../effects.ts';
import { Hole } from '../Hole.ts';
import { COIN_SPOTS } from '../logic/GameClientData315.ts';
import { GAME_PLAYER } from '../logic/GameMessage315.ts';
import { ANIMALS } from '../logic/odds.ts';

/**
 * Builds the node trees of the holes and the coin, with the clips that move them. A clip's pose is
 * computed from its progress alone, so the clips keep no state between frames. `holes` makes one
 * tree per place, and `bind` then finds the nodes by name and hands them to the components. The
 * index of a place becomes the hole's number, by which the shared game data is read.
 */
const { cos, PI, sin } = Math;

/** From the back row to the front, which is drawn last. */
const PLACES = [3, 4, 3].flatMap((count, row) =>
  times(count, (i) => ({ x: (i - (count - 1) / 2) * 206, y: 72 - row * 124 })),
);
/** Animals stand on this line, behind the lip. */
const FLOOR = -24;
/**
 * The anchor lies at the feet, so a squash leaves them on the floor. `passing` measures against
 * `h` how much of the figure is cut off.
 */
const FIGURE = { w: 150, h: 170, anchor: [0.5, 0] } as const;

/** By seat: each swings from a side of its own, and the player's own mallet is the largest. */
const SWINGS = [
  { x: 92, y: 88, scale: 0.78 },
  { x: 90, y: 98, scale: 1 },
  { x: -76, y: 92, scale: [-0.78, 0.78] },
] as const;

/** No two animals on the board breathe at one rate. */
function motionsOf(animal: number, hole: number): Clip[] {
  // Width gains 0.6 of what height loses: a share of 0.03 gives 1.018 wide and 0.97 high.
  const squash =
    (by: (share: number) => number): Clip['pose'] =>
    (body, share) => {
      body.scaleX = 1 + by(share) * 0.6;
      body.scaleY = 1 - by(share);
    };
  // The breath starts and ends at 0, so it loops without a jump. The exponent brings the flinch's
  // peak forward to about t = 0.28, where the height drops to about 0.71; at the end it is upright
  // again.
  const [breath, flinch] = [
    squash((t) => 0.03 * sin(2 * PI * t)),
    squash((t) => 0.34 * sin(PI * t ** 0.55) * (1 - t / 2)),
  ];
  // As 7 and 10 share no factor, the ten holes get ten different remainders: hole 0 breathes in
  // 1.3 s, hole 1 in about 1.94 s, hole 3 in about 1.39 s.
  return [
    {
      name: standClip(animal),
      length: 1.3 + ((hole * 7) % 10) / 11,
      loop: true,
      frames: [animalPicture(animal)],
      pose: breath,
    },
    { name: hitClip(animal), length: 0.24, frames: [`zodiac/hit/${animal}`], pose: flinch },
  ];
}

/**
 * `depth` is 1 at the bottom, 0 on the floor and negative in an overshoot. At 0.5 the figure is 75
 * down and about 0.56 of it shows; at -0.1 it stays on the floor, stretched to 1.1.
 */
const passing = (name: string, length: number, depth: (share: number) => number): Clip => ({
  name,
  length,
  pose(body, share) {
    body.y = -150 * Math.max(0, depth(share));
    // What is below the floor is cut off.
    body.need(Sprite).fill = 1 + body.y / FIGURE.h;
    // It stretches where it would overshoot, and so never leaves the ground.
    body.scaleY = 1 - Math.min(0, depth(share));
  },
});
const UP = passing('up', 0.3, (t) => 1 - ease.back(t));
/**
 * The rise run backwards: it stretches a little first, and then drops.
 */
const DOWN = passing('donw', 0.25, (t) => 1 - ease.back(1 - t));

const STARS = 8;
const DIE = clip('die', 0.55, ['zodiac/puff', ...times(STARS, () => 'zodiac/star')], (time, [puff, ...stars]) => {
  const out = ease.out(between(time, 0, 0.5));
  put(puff, 0, 14 * out, mix(0.7, 1.35, out), 255 * (1 - between(time, 0.14, 0.42)), 40 * out);
  for (const [i, star] of stars.entries()) {
    // Odd stars are smaller and fly less far, 78 against 106, which makes two rings. The 0.3 turns
    // the whole pattern, so that star 0 leaves at 13.5 degrees.
    const [turn, way] = [((i + 0.3) * 2 * PI) / STARS, out * (i % 2 ? 78 : 106)];
    put(star, cos(turn) * way, sin(turn) * way, i % 2 ? 0.7 : 1.05, seen(time, 0, 0.55), 200 * out);
  }
});

const SWING: Clip = {
  name: 'chuizi_all',
  length: 0.26,
  pose(arm, share) {
    // Lifts from 30 to 96 in the first fifth, holds until 0.35, then strikes down to 52. The fade
    // begins only at 0.75, late in the blow.
    arm.angle = mix(30, 96, between(share, 0, 0.2)) - 44 * ease.inOut(between(share, 0.35, 1));
    arm.opacity = 255 * (1 - between(share, 0.75, 1));
  },
};

const SPIN: Clip = {
  name: 'coin',
  length: 0.6,
  pose(face, share) {
    // Two full turns, ending face on. The two hops reach 30 and then 10, and end at 0, where the
    // flight takes over.
    face.scaleX = cos(4 * PI * share);
    face.y = 40 * Math.abs(sin(2 * PI * share)) * (1 - share);
  },
};

/**
 * Needs a child named `Animation` in the tree that is bound.
 */
const player = (at: Finder) => ({ m_pAnimation: at('Animation', ClipPlayer) });

function animalNode(animal: number, m_pHoleNum: number) {
  const tree = node(`AniNode_${animal}`, { y: FLOOR, w: 136, h: 150, anchor: [0.5, 0.08], active: false }, [
    animation('Animation', { ...FIGURE, clips: motionsOf(animal, m_pHoleNum) }),
  ]);
  return bind(tree, AniNode, (at) => ({ ...player(at), animal, m_pHoleNum }));
}

/**
 * One node serves all animals, so its clip brings no frames, and the component is given the sprite
 * whose picture has to change.
 */
function passage(name: string, kind: typeof AniNodeUp | typeof AniNodeDown, motion: Clip, m_pHoleNum: number) {
  const tree = node(name, { y: FLOOR, active: false }, [
    animation('Animation', { ...FIGURE, fillMode: 'blind', clips: [motion] }),
  ]);
  return bind<AniNodeUp | AniNodeDown>(tree, kind, (at) => ({
    ...player(at),
    m_pHoleNum,
    m_pAniSprite: at('Animation', Sprite),
  }));
}

/**
 * The anchor near the picture's lower end is the point that the arm turns about.
 */
function swing(name: string, seat: number) {
  const tree = node(name, { ...SWINGS[seat], active: false }, [
    animation('Animation', { picture: malletPicture(1), anchor: [0.5, 0.06], clips: [SWING] }),
  ]);
  return bind(tree, ChuiZiUI, (at) => ({ ...player(at), picture: at('Animation', Sprite) }));
}

export const holes = () =>
  PLACES.map((place, k) => {
    // Later children are drawn over earlier ones: the lip must follow the animals to hide their
    // feet, and arrows and mallets come last.
    const tree = sprite(`hole_${k}`, { picture: 'zodiac/hole', ...place }, [
      times(ANIMALS.length, (animal) => animalNode(animal, k)),
      passage('AniNodeUp', AniNodeUp, UP, k),
      passage('AniNodeDown', AniNodeDown, DOWN, k),
      sprite('Lip', { picture: 'zodiac/lip' }),
      bind(node('AniNodeDie', { y: 46, active: false }, [animation('Animation', { clips: [DIE] })]), OneShot, player),
      times(GAME_PLAYER, (seat) => [
        sprite(`arrow${k}_${seat}`, { picture: `zodiac/arrow/${seat}`, x: -62, y: 84, angle: 40, active: false }),
        swing(`chuizi${k}_${seat}`, seat),
      ]),
    ]);
    // `Hole` indexes these arrays by animal number and by seat, so their order matters.
    return bind(tree, Hole, (at) => ({
      number: k,
      animals: times(ANIMALS.length, (animal) => at(`AniNode_${animal}`, AniNode)),
      up: at('AniNodeUp', AniNodeUp),
      down: at('AniNodeDown', AniNodeDown),
      die: at('AniNodeDie', OneShot),
      arrows: times(GAME_PLAYER, (seat) => at(`arrow${k}_${seat}`)),
      mallets: times(GAME_PLAYER, (seat) => at(`chuizi${k}_${seat}`, ChuiZiUI)),
    }));
  });

/** Two rings around a hole. */
export const COIN_PLACES = times(COIN_SPOTS, (spot) => {
  // Even spots lie 86 out, odd ones 52, flattened to 0.55 in height: spot 0 is at (86, 16), spot 3
  // at (0, 44.6).
  const [turn, reach] = [(spot * 2 * PI) / COIN_SPOTS, spot % 2 ? 52 : 86];
  return { x: cos(turn) * reach, y: 16 + sin(turn) * reach * 0.55 };
});

/**
 * The flight moves the outer node and the spin poses the inner one, so neither overwrites the
 * other's position.
 */
export const coinPrefab = () =>
  bind(
    node('CoinNode', {}, [animation('Animation', { picture: 'ui/coin', w: 36, h: 36, clips: [SPIN] })]),
    CoinUI,
    player,
  );

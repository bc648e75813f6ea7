/** Backdrops, and the lake with what stands at it. The lake's things need the sheet "lake". */

import { act, type Children, ease, type Node, type NodeProps, node, sprite } from '../../engine/index.ts';
import { motion } from './palette.ts';

/** A picture that is enlarged evenly until it fills whatever shape the screen has. Its children grow with it. */
export const backdrop = (
  name: string,
  props: NodeProps & { picture: string; w: number; h: number },
  children: Children = [],
) => sprite(name, { edge: 'cover', ...props }, children);

/** Turns to and fro around its anchor. */
function swaying(made: Node, degrees: number, seconds: number) {
  const { angle } = made;
  made.run(act.forever(act.rotateTo(seconds, angle + degrees, ease.inOut), act.rotateTo(seconds, angle, ease.inOut)));
  return made;
}

function cloud([x, y, scale]: number[], i: number) {
  const made = sprite(`Cloud${i}`, { picture: 'lake/cloud', x, y, scale });
  const drift = (way: number) => act.moveBy(22 + i * 5, { x: way }, ease.inOut);
  made.run(act.forever(drift(70), drift(-70)));
  return made;
}

/** The lake at dusk. Its sun stands at x = -250. */
export const lake = () =>
  backdrop(
    'Lake',
    { picture: 'lake/scene', w: 1400, h: 640 },
    [
      [-560, 140, 1],
      [-170, 236, 0.7],
      [470, 140, 0.9],
    ].map(cloud),
  );

/** The wooden shelf along the lower edge. Children are placed from the middle of the screen's edge; its top is at 80. */
export const shelf = (name = 'Shelf', children: Children = []) =>
  sprite(
    name,
    { picture: 'lake/shelf', y: -320, w: 968, h: 88, anchor: [0.5, 0], edge: 'left right bottom' },
    children,
  );

/** Hangs from its `y` on a cord of 100. */
export const lantern = (name: string, props: NodeProps) =>
  swaying(
    sprite(name, { picture: 'lake/lantern', anchor: [0.5, 1], angle: -1.5, ...props }),
    3,
    2.4 + Math.abs(props.x ?? 0) / 900,
  );

/** The panda who runs the house, 380 x 390. Its `y` is where it sits. */
export function host(name: string, props: NodeProps = {}) {
  const arm = sprite('Arm', { picture: 'lake/host/arm', x: 68, y: 140, anchor: [0.2, 0.2], angle: -6 });
  const wave = (degrees: number) => act.rotateTo(0.32, degrees, ease.inOut);
  arm.run(act.forever(act.repeat(3, wave(6), wave(-12)), wave(-6), act.wait(3.5)));
  return node(name, props, [
    arm,
    sprite('Body', { picture: 'lake/host/body', y: 85 }),
    swaying(sprite('Head', { picture: 'lake/host/head', y: 172, anchor: [0.5, 0.15], angle: 1 }), 4, 2.2),
  ]);
}

/** Rays that turn behind a prize, once in so many seconds. */
export function turningRays(props: NodeProps & { picture: string }, degrees = -360, seconds: number = motion.rays) {
  const rays = sprite('Rays', props);
  rays.run(act.forever(act.rotateBy(seconds, degrees)));
  return rays;
}

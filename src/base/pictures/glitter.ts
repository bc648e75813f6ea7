/** The animation of a precious head frame: its picture, with glints that flare up one after another. */
import { now } from '../../engine/component.ts';
import type { Clip } from '../../engine/index.ts';

const GLINT = 'textures/sprite_public/dressAni/glint';
/** On the rim, in halves of the frame's size from its middle. */
const SPOTS = [
  [-0.84, 0.84],
  [0.92, -0.3],
  [-0.5, -0.92],
  [0.84, 0.84],
  [-0.92, 0.1],
];
const SECONDS = 3;
/** All head frames change their pose at the same moments, for each has the whole screen drawn anew. */
const POSE_MS = 50;

/** The frame takes the size of the player's node, or keeps its own where the node has none. */
export const glittering = (picture: string): Clip => ({
  name: 'animation',
  length: SECONDS,
  loop: true,
  parts: [picture, ...SPOTS.map(() => GLINT)],
  pose(node, _, parts) {
    const frame = parts[0];
    const share = (Math.floor(now() / POSE_MS) * POSE_MS) / 1000 / SECONDS;
    if (node.width) frame.setSize(node.width, node.height);
    for (let i = 0; i < SPOTS.length; i++) {
      const glint = parts[i + 1];
      const phase = (share + 1 - i / SPOTS.length) % 1;
      glint.setPosition((SPOTS[i][0] * frame.width) / 2, (SPOTS[i][1] * frame.height) / 2);
      glint.scale = (Math.sin(Math.min(1, phase * 2.5) * Math.PI) * frame.width) / 76;
      glint.angle = phase * 225;
    }
  },
});

/** The poses of a species' stroke. */
import { type Frame, frameOf } from '../engine/index.ts';
import { DRAWN_POSES, pictureIndex, pictureOf, poseCount, type Species } from './logic/species.ts';

export interface Stroke {
  frames: (Frame | null)[];
  posesASecond: number;
}

/**
 * Keyed by the species object itself, so all creatures of one species share one stroke and must
 * not alter it.
 */
const strokes = new Map<Species, Stroke>();

/** The larger the creature, the slower. */
export function strokeOf(species: Species) {
  // Without rows the factor falls with width: 1.7 at 125, and 1 from 300 upwards.
  const stroke = strokes.get(species) ?? {
    frames: Array.from({ length: poseCount(species) }, (_, pose) =>
      frameOf(pictureOf(species, pictureIndex(species, pose))),
    ),
    posesASecond: 2 * DRAWN_POSES * (species.rows ? 0.85 : Math.max(1, 2.2 - species.width / 250)),
  };
  strokes.set(species, stroke);
  return stroke;
}

/** The 36 creatures of the sea, each in the poses of half a stroke. */
import { DRAWN_POSES, pictureOf, SPECIES, type Species } from '../../../src/fishing/logic/species.ts';
import { centred, type Picture, type Sheet } from '../../sheet.ts';
import { count } from './brush.ts';
import { FISHES } from './fishes.ts';
import { ROWERS } from './rowers.ts';

const PLANS = { ...FISHES, ...ROWERS };

function drawPose({ clip, width: w, height: h, rows, anchorY }: Species, pose: number): Picture {
  const turn = pose / (rows ? DRAWN_POSES - 1 : DRAWN_POSES);
  // The three giants would fill two pages at the others' fineness.
  return { ...centred({ w, h, scale: anchorY ? 1 : 1.4 }, PLANS[clip](w, h, turn)), isRough: true };
}

/** Those of one late sheet or, without a name, all that come with the scene: every first pose is among them. */
export const posesOf = (sheet?: Species['lateSheet']): Sheet =>
  Object.fromEntries(
    SPECIES.flatMap((species) =>
      count(DRAWN_POSES)
        .filter((pose) => sheet === (pose ? species.lateSheet : undefined))
        .map((pose) => [pictureOf(species, pose), drawPose(species, pose)]),
    ),
  );

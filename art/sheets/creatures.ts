/** The 36 creatures of the sea, each in the poses of half a stroke. */
import { DRAWN_POSES, pictureOf, SPECIES } from '../../src/fishing/logic/species.ts';
import { count } from '../kit/sea/brush.ts';
import { FISHES } from '../kit/sea/fishes.ts';
import { ROWERS } from '../kit/sea/rowers.ts';
import { centred, type Sheet } from '../sheet.ts';

const PLANS = { ...FISHES, ...ROWERS };

export default Object.fromEntries(
  SPECIES.flatMap((species) =>
    count(DRAWN_POSES).map((pose) => {
      const { clip, width: w, height: h, rows, anchorY } = species;
      const turn = pose / (rows ? DRAWN_POSES - 1 : DRAWN_POSES);
      // The three giants would fill two pages at the others' fineness.
      return [pictureOf(species, pose), centred({ w, h, scale: anchorY ? 1 : 1.4 }, PLANS[clip](w, h, turn))];
    }),
  ),
) satisfies Sheet;

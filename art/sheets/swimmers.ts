/** The strokes of the larger creatures, from the crab to the dragon fish. */
import { posesOf } from '../kit/sea/poses.ts';

export default posesOf('swimmers');

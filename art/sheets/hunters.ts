/** The strokes of the great sharks and the whale. */
import { posesOf } from '../kit/sea/poses.ts';

export default posesOf('hunters');

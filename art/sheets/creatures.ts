/** What the first frame of the sea needs: a pose of each creature, and all poses of the small ones and the giants. */
import { posesOf } from '../kit/sea/poses.ts';

export default posesOf();

/** The charm contest in the lobby. */
import { icon } from '../kit/pen.ts';
import { centred, type Sheet } from '../sheet.ts';

/**
 * Draws the contest's crown and its cheering group from ready icons. The poppers stand 96 to
 * either side of the trophy, the left one flipped to mirror the right.
 */
export default {
  'contest/crown': centred({ w: 128 }, icon({ size: 128, name: 'crown' })),
  'contest/cheers': centred(
    { w: 320, h: 100 },
    icon({ x: -96, y: 14, size: 72, name: 'party-popper', flip: true }),
    icon({ x: 96, y: 14, size: 72, name: 'party-popper' }),
    icon({ y: 4, size: 92, name: 'trophy' }),
  ),
} satisfies Sheet;

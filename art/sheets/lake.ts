/** The lake behind the log-on and the lobby, with its shelf, its lanterns and the host. */
import { cloud, lakeScene } from '../kit/lake.ts';
import { standingTile } from '../kit/mahjong.ts';
import { pandaArm, pandaBody, pandaHead } from '../kit/panda.ts';
import { lantern, shelf } from '../kit/scenes.ts';
import { centred, picture, type Sheet } from '../sheet.ts';

/**
 * Draws the parts of the lake scene as separate pictures: backdrop, cloud, shelf, lantern, and the
 * host in three pieces. This tile is placed relative to the body that holds it, so it belongs to
 * the body picture and not to the arm.
 */
const tile = standingTile({ x: -26, y: -66, w: 52, suit: 'bamboo', rank: 1 });

/**
 * Body and arm share a scale of 1.3; change both or they no longer fit together. The shelf keeps
 * 22 at the top and 2 at the bottom of its 88, so 64 can stretch.
 */
export default {
  'lake/scene': picture({ w: 1400, h: 640, scale: 1.4, whole: true }, lakeScene()),
  'lake/cloud': picture({ w: 180, h: 60 }, cloud({ y: 60, scale: 1.2 })),
  'lake/shelf': picture({ w: 16, h: 88, slice: [4, 22, 4, 2] }, shelf({ w: 16, y: 8, h: 80 })),
  'lake/lantern': picture({ w: 120, h: 220 }, lantern({ x: 60, cord: 100 })),
  'lake/host/body': picture({ w: 360, h: 210 }, pandaBody({ x: 180, y: 190, scale: 1.3, holding: tile })),
  'lake/host/arm': picture({ w: 150, h: 150 }, pandaArm({ x: 30, y: 120, scale: 1.3 })),
  'lake/host/head': centred({ w: 256, h: 240 }, pandaHead({ size: 255 })),
} satisfies Sheet;

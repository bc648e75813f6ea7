/** The mahjong tiles as they lie face up, for every table that shows them. */
import { faces, lyingTile } from '../kit/mahjong.ts';
import { each, picture, type Sheet } from '../sheet.ts';

export default each('tiles/mingmah_', faces, (face) => picture({ w: 60, h: 90 }, lyingTile({ face }))) satisfies Sheet;

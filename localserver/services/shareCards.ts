/** The pictures of the share and follow cards, at the addresses that the settings name unless a build sets others. */
import { editions } from '../../src/editions.ts';
import { servedPicture } from '../builtArt.ts';
import type { Service } from '../service.ts';

const picture = ({ url }: Request) => servedPicture(url.endsWith('/redbag.jpg') ? 'cards/packet' : 'cards/game');

export const service: Service = () => ({
  direct: {
    ...Object.fromEntries(Object.keys(editions).map((kind) => [`GET /storage/SHARE/${kind}/`, picture])),
    'GET /storage/SHARE/follow.jpg': () => servedPicture('cards/follow'),
  },
});

/** The pictures of the share and follow cards, at the addresses that the settings name unless a build sets others. */
import { servedPicture } from '../builtArt.ts';
import type { Service } from '../service.ts';

const EDITIONS = [298, 205, 299];

const picture = ({ url }: Request) => servedPicture(url.endsWith('/redbag.jpg') ? 'cards/packet' : 'cards/game');

export const service: Service = () => ({
  direct: {
    ...Object.fromEntries(EDITIONS.map((kind) => [`GET /storage/SHARE/${kind}/`, picture])),
    'GET /storage/SHARE/follow.jpg': () => servedPicture('cards/follow'),
  },
});
